#pragma once

#include "core/game.h"
#include "people/ragdoll.h"

namespace platform {
class Animator;
class CharacterController;
}  // namespace platform

namespace game {

/// What it takes to knock somebody down, and how he falls.
struct FallHabits {
    float standsUpTo = 8;    ///< units/s: whom a faster vehicle touches, it knocks down
    float rdForce = 1500;    ///< upward push on each limb
    float touchesAfter = 0;  ///< s until the limbs touch things
    float drag = 1;          ///< of the limbs, 1/s
    float liesFor = 1;       ///< s
    bool liesAnew = false;   ///< hit again while he lies, he lies as long again; others feel nothing
};

/// Whoever goes on foot: the player's character, officers, pedestrians, zombies. It is on the object that moves, with
/// its CharacterController and the tag; the figure with its limbs hangs below.
class person : public Component {
public:
    const FallHabits falls;
    int gender = 0;                  ///< the voice: 0 a man's, else a woman's
    bool characterDisabled = false;  ///< knocked down, until it stands again
    vec3 impactForce{0};             ///< push of the next hit, set by whoever strikes, just before

    virtual void makeRagdoll(bool byBox);                ///< knocked down; `byBox` by a fist, with `impactForce`
    virtual void hitByWeapon() { makeRagdoll(false); }   ///< struck by a mine or a rock
    virtual void hitByVehicle() { makeRagdoll(false); }  ///< too fast for him, with `impactForce`
    virtual void restoreChar();                          ///< gets up where he lies
    virtual void getMoving();                            ///< stands again; the end of getting up tells it
    virtual void triggerWater() {}                       ///< fell into water
    /// A vehicle is about to hit: where it is, how fast (units/s), and where it steers (-1, 0, 1).
    virtual void aboutToGetHit(const vec3& /*fromPosition*/, float /*vehicleSpeed*/, int /*steerDirection*/) {}

    void onDisable() override;

protected:
    explicit person(const FallHabits& falls);

    void letFall(const vec3& push);  ///< now, with a push on each limb
    platform::Animator* animator() const;
    void act(const char* trigger, const char* insteadOf = "") const;  ///< the next move of his figure, if he has one
    platform::CharacterController* controller() const;
    /// The side on which he gets past what stands in his way: 1 right, -1 left, 0 when nothing does. He compares the
    /// two from that many units back.
    float wayAround(float back) const;

    Ragdoll body;

private:
    void touchThings();
    Routine watchForWater();
};

}  // namespace game
