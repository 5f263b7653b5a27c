#pragma once

#include <map>

#include "platform/physics/physicsWorld.h"

namespace platform {

/// Finds out after a step what began to touch, and who entered and left triggers. The rules hear of it last of all,
/// since they may then move, make and destroy anything.
class PhysicsWorld::Encounters {
public:
    explicit Encounters(const PhysicsWorld& world) : world_(world) {}

    void collect();
    void deliver();

private:
    struct Touch {
        Ref<Collider> a, b;
        btVector3 impulse{0, 0, 0}, point{0, 0, 0};  // the impulse is given to b
        int steps = 0;
        long lastIn = 0;
        bool reported = false;
    };
    struct TriggerEvent {
        Ref<Collider> trigger, other;
        bool entered;
    };

    void noteTouch(const btPersistentManifold& manifold, const btManifoldPoint& point);
    void pickNewTouches();
    void announce(const Touch& touch);
    void testTrigger(Collider& trigger, const btCollisionObject& other);
    void noteInside(Collider& trigger, Collider& other);
    void pickLeavers(Collider& trigger);
    void tell(const Touch& touch);
    void tell(const TriggerEvent& event);

    const PhysicsWorld& world_;
    std::map<std::pair<unsigned long, unsigned long>, Touch> touches_;  // by the colliders' numbers
    std::vector<Touch> newTouches_;
    std::vector<TriggerEvent> triggerEvents_;
};

}  // namespace platform
