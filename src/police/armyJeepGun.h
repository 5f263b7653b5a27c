#pragma once

#include "core/game.h"

namespace game {

/// The machine gun of army jeeps and boats. Its animator fires it, from the trigger "shoot" to the trigger "hold".
class armyJeepGun : public Component {
public:
    Template bullet = nullptr;        ///< scene value
    Ref<SceneObject> bulletPosition;  ///< scene value: the muzzle
    bool isMain = false;              ///< the player drives its vehicle: it hits everybody
    int bulletDamage = 50;

    void shootBullet();  ///< by the animation

    void onCreate() override;
    void onEnable() override;

private:
    int shootcounter = 0;  // a walking player draws only every fourth burst
};

}  // namespace game
