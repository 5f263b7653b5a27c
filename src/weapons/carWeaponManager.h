#pragma once

#include "core/game.h"
#include "weapons/keyWeapon.h"

namespace game {

/// The rocket turret that a power-up puts on the player's vehicle: it turns to the nearest police car or UFO.
class carWeaponManager : public Component, public keyWeapon {
public:
    bool weaponActivated = false;  ///< the power-up is held

    // --- scene values
    Ref<SceneObject> activeWeapon;             ///< the turret
    Ref<SceneObject> horPivot, vertPivot;      ///< what turns of it, and what tilts
    Ref<SceneObject> projectileStartPosition;  ///< its muzzle, with smoke
    Template projectile = nullptr;

    void setupWeaponOnVehicle(SceneObject* currentVehicle);
    void disableWeapon();

    bool isMounted() const override;
    bool canShoot() const override;
    void shoot() override;

    void onFrame() override;

private:
    SceneObject* FindClosestEnemy() const;
    void aim();
    void shootWeapon(SceneObject& carrier);

    Ref<SceneObject> targetObject_;
    float recoil_ = 0;  // units by which the barrel has jumped back
};

}  // namespace game
