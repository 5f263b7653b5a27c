#pragma once

#include <memory>

#include "platform/math.h"
#include "platform/physics/rigidBody.h"

namespace platform {

/// Hangs the body of its object on another body, as a limb: it swings inside a cone and twists a little.
class Joint : public Component {
public:
    /// `anchor` and `axis` are in the object's frame; the axis points along the limb, away from the joint.
    Joint(RigidBody& holder, const vec3& anchor, const vec3& axis, float swing = 45, float twist = 20);
    ~Joint() override;

    RigidBody* holder() const { return holder_; }

    void onEnable() override;
    void onDisable() override;

private:
    friend class PhysicsWorld;
    struct State;

    Ref<RigidBody> holder_;
    vec3 anchor_, axis_;
    float swing_, twist_;  // degrees to each side
    std::unique_ptr<State> state_;
};

}  // namespace platform
