#pragma once

#include "core/game.h"
#include "weapons/keyWeapon.h"

namespace game {

/// The player fires the cannon of the army's tank himself. On the vehicle.
class tankGun : public Component, public keyWeapon {
public:
    bool isMounted() const override;
    bool canShoot() const override;
    void shoot() override;
};

}  // namespace game
