#pragma once

#include "core/game.h"

namespace game {

/// Whoever goes on foot: the player's character, officers, pedestrians, zombies. It is on the object that moves and has
/// the tag; the body and its limbs hang below.
class person : public Component {
public:
    const float standsUpTo;          ///< units/s: whom a faster vehicle touches, it knocks down
    bool characterDisabled = false;  ///< knocked down, until it stands again
    vec3 impactForce{0};             ///< push of the next hit, set by whoever strikes, just before

    virtual void makeRagdoll(bool byBox) = 0;           ///< knocked down; `byBox` by a fist, with `impactForce`
    virtual void hitByWeapon() { makeRagdoll(false); }  ///< struck by a mine or a rock
    virtual void triggerWater() {}                      ///< fell into water
    /// A vehicle is about to hit: where it is, how fast (units/s), and where it steers (-1, 0, 1).
    virtual void aboutToGetHit(const vec3& /*fromPosition*/, float /*vehicleSpeed*/, int /*steerDirection*/) {}

protected:
    explicit person(float standsUpTo) : standsUpTo(standsUpTo) {}
};

}  // namespace game
