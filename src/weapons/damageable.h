#pragma once

#include "core/game.h"

namespace game {

/// What weapons wear down: the health of a vehicle, on its root object.
class Damageable : public Component {
public:
    bool destroyed = false;  ///< wrecked
    bool armyTank = false;   ///< scene value: a tank of the police, which most explosions spare

    virtual void doDamage(int amount) = 0;         ///< the damage call of the whole game
    virtual void doDamageDelayed(int amount) = 0;  ///< half a second later, for blasts; spares the player's vehicle
};

}  // namespace game
