#pragma once

#include "core/game.h"

namespace game {

/// The rocket turret that a power-up puts on the player's vehicle.
class carWeaponManager : public Component {
public:
    bool weaponActivated = false;  ///< the power-up is held
    float reloadTime = 5;          ///< s between rockets

    void setupWeaponOnVehicle(SceneObject* currentVehicle);
    void disableWeapon();
    void shoot();  ///< one homing rocket, when loaded and aimed
};

}  // namespace game
