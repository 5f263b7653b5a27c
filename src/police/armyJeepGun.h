#pragma once

#include "core/game.h"

namespace game {

/// The machine gun of army jeeps and boats, on the part that recoils, below its mount. It turns to whom its vehicle
/// hunts and fires bursts at him when he is near; when the player has taken the vehicle, it fires all the time, at the
/// nearest police if there are any.
class armyJeepGun : public Component {
public:
    Template bullet = nullptr;        ///< scene value
    Ref<SceneObject> bulletPosition;  ///< scene value: the muzzle
    float reach = 10;                 ///< scene value: units
    int bulletDamage = 0;             ///< scene value

    void shootBullet();  ///< by the animation

    void onCreate() override;
    void onFrame() override;

private:
    bool isMain() const;  // the player drives
    SceneObject* hunted() const;
    void aim();
    bool wantsToShoot() const;
    bool isBetweenBursts() const;

    Ref<SceneObject> target_;
    quat rest_{1, 0, 0, 0};  // of the mount, straight ahead
    double burstsFrom_ = 0;  // s of game time: no two guns fire at the same time
    int shootcounter_ = 0;   // a walking player draws only every fourth burst
};

}  // namespace game
