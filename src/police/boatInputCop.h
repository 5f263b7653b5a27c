#pragma once

#include "core/game.h"
#include "police/hunter.h"

namespace game {

class Damageable;
class boatHull;
class copsManager;
class Run;

/// A police or army boat that hunts the player on the water. Its forward axis points to its stern, and its engines
/// steer it. It comes up ahead of him, each boat on a side of its own, and now and then cuts his way.
class boatInputCop : public Component, public hunter {
public:
    void sendAway() override {}  // whoever leaves the water loses it anyway

    void onCreate() override;
    void onEnable() override;
    void onPhysicsStep() override;

private:
    bool releaseWhenLeft();
    void drive(const SceneObject* prey);
    vec3 leadPoint(const SceneObject& prey) const;
    float keepClear(float steer) const;
    void lean(float steer, float speed);
    void tryFlank();

    Ref<copsManager> police_;
    Ref<Run> gameManager_;
    Ref<platform::RigidBody> body_;
    Ref<boatHull> hull_;
    Ref<Damageable> health_;
    float speedFactor_ = 1;  // some are faster than others
    int sideAmount_ = 0;     // steps beside its prey
    bool flanking_ = false;  // cuts the way
};

}  // namespace game
