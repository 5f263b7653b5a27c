#pragma once

#include "platform/physics/collider.h"

namespace platform {

/// An upright capsule that walks: rules move it by a way, and it slides along walls and climbs kerbs. Rays, triggers
/// and bodies meet it as a collider; a body that runs into it pushes it aside.
class CharacterController : public Collider {
public:
    /// `height` includes both round ends; by default the object's origin is at the feet.
    explicit CharacterController(float radius = 0.2f, float height = 1.2f);
    CharacterController(float radius, float height, const vec3& centre);

    float stepHeight = 0.3f;  ///< kerbs up to this height are climbed
    float slopeLimit = 50;    ///< degrees; steeper ground is a wall
    float mass = 80;          ///< kg, felt by bodies that run into it

    /// Moves by a way, in world units, now.
    void move(const vec3& way);
    bool isGrounded() const { return grounded_; }       ///< the last move ended on ground
    const vec3& velocity() const { return velocity_; }  ///< of the last move, units/s

    float radius() const { return radius_; }
    void setRadius(float radius);
    /// Off: walks through everything, and nothing touches or sees it.
    bool detectsCollisions() const { return detects_; }
    void setDetectsCollisions(bool detects);

    Collider& copyTo(SceneObject& object) const override;

private:
    friend class PhysicsWorld;
    std::unique_ptr<CollisionShape> makeShape(const vec3& scale) const override;
    vec3 localCentre() const override { return centre_; }

    float radius_, height_;
    vec3 centre_, velocity_{0};
    bool detects_ = true, grounded_ = false;
};

}  // namespace platform
