#pragma once

#include "weapons/shot.h"

namespace game {

/// A rocket that steers at a target: it aims ahead of it, lights its booster once it is on course, and explodes after
/// two seconds at the latest. Who fires it, sets the target.
class homingRocket : public shot {
public:
    Ref<SceneObject> target;    ///< gone: it flies on to where that was last
    bool continueFast = false;  ///< the booster burns

    homingRocket() { damage = 500; }
    void onStart() override;
    void onPhysicsStep() override;
    void onContact(const Contact& contact) override;

protected:
    virtual void strike(SceneObject& struck) = 0;  ///< the direct hit, before it explodes
    virtual void explodeRocket() = 0;
    vec3 accuracyDeviation{0};  // units beside the target

private:
    vec3 aim();

    double startTime_ = 0;  // s of game time
    bool hasAim_ = false;
    vec3 lastPosition_{0}, targetLastPosition_{0};  // one step ago
};

}  // namespace game
