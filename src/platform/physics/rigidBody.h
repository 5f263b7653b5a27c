#pragma once

#include <memory>

#include "platform/math.h"
#include "platform/scene/component.h"

namespace platform {

class PhysicsWorld;

/// Makes its object and the solid colliders on and below it one moving body. A RigidBody further down starts a body of
/// its own. Bodies below one common object that has a body or a CharacterController never touch each other.
///
/// Forces are continuous: each acts over one physics step, so a call changes the velocity by force * step / mass.
/// Writing a velocity, a force or the kinematic switch wakes a sleeping body.
class RigidBody : public Component {
public:
    explicit RigidBody(float mass = 1, float drag = 0, float angularDrag = 0.05f);
    ~RigidBody() override;

    float drag;         ///< 1/s: each step v *= max(0, 1 - drag * step)
    float angularDrag;  ///< 1/s, the same for spin
    bool gravity = true;

    float mass() const { return mass_; }  ///< kg
    void setMass(float mass);
    /// A kinematic body follows its object and is moved by nothing else. Its velocity reads 0.
    bool isKinematic() const { return kinematic_; }
    void setKinematic(bool kinematic);
    /// Off: touches nothing, and nothing sees or enters it.
    bool detectsCollisions() const { return detects_; }
    void setDetectsCollisions(bool detects);

    vec3 velocity() const;  ///< units/s
    void setVelocity(const vec3& velocity);
    vec3 angularVelocity() const;  ///< radians/s about the world's axes
    void setAngularVelocity(const vec3& velocity);
    vec3 velocityAt(const vec3& point) const;  ///< of a point of the world that moves with the body

    /// 0 holds an axis of the world, 1 leaves it free.
    void setFreedom(const vec3& move, const vec3& turn);
    void freeze() { setFreedom(vec3(0), vec3(0)); }
    void release() { setFreedom(vec3(1), vec3(1)); }

    /// In the object's frame. Until it is set, the colliders give it.
    void setCentreOfMass(const vec3& centre);
    vec3 centreOfMass() const;  ///< in the world
    /// Overrides what the colliders give: kg * units², about the object's axes. Zero goes back to theirs.
    void setInertia(const vec3& inertia);

    void addForce(const vec3& force);
    void addForceAt(const vec3& force, const vec3& point);  ///< at a point of the world
    void addTorque(const vec3& torque);                     ///< about the world's axes
    void addLocalTorque(const vec3& torque);                ///< about the object's axes
    void addImpulse(const vec3& impulse);
    /// Pushes away from a blast, weaker towards its radius. The push points from a centre lowered by `upward`.
    void addExplosionForce(float force, const vec3& centre, float radius, float upward = 0);

    void wake();
    void sleep();  ///< stops it where it stands or is placed next, until something touches or pushes it
    bool isSleeping() const;

    void onEnable() override;
    void onDisable() override;
    void onMoved(SceneObject& origin, Mover mover) override;
    void onNewParent() override;

private:
    friend class PhysicsWorld;
    struct State;  // what the physics keeps of this body while it is live
    void setVelocityNow(const vec3& velocity, const vec3& angularVelocity);
    void push(const vec3& force, const vec3& torque);

    float mass_;
    bool kinematic_ = false, detects_ = true;
    vec3 velocity_{0}, angularVelocity_{0};  // while not in the world
    vec3 moveFreedom_{1}, turnFreedom_{1}, centreOfMass_{0}, inertia_{0};
    bool ownCentre_ = false;
    std::unique_ptr<State> state_;
};

}  // namespace platform
