/*
 * Gives the physics world an upright capsule and passes each move() on to it, since the world does
 * the walking. Setters that change something call reshape(), which does nothing until the collider
 * is live.
 */
#include "platform/physics/characterController.h"

#include <algorithm>

#include "platform/physics/physicsWorld.h"

namespace platform {

CharacterController::CharacterController(float radius, float height)
    : CharacterController(radius, height, vec3(0, height / 2, 0)) {}

CharacterController::CharacterController(float radius, float height, const vec3& centre)
    : Collider(Role::solid), radius_(radius), height_(height), centre_(centre) {}

void CharacterController::move(const vec3& way) {
    worldOf(*this).walk(*this, way);
}

void CharacterController::setRadius(float radius) {
    if (radius == radius_) return;
    radius_ = radius;
    reshape();
}

void CharacterController::setDetectsCollisions(bool detects) {
    if (detects == detects_) return;
    detects_ = detects;
    reshape();
}

std::unique_ptr<CollisionShape> CharacterController::makeShape(const vec3&) const {
    // Bullet measures a capsule between the centres of its round ends, so both radii come off:
    // height 1.2 and radius 0.2 leave 0.8. A height below two radii leaves 0, a ball.
    return std::make_unique<CollisionShape>(
        std::make_unique<btCapsuleShape>(radius_, std::max(height_ - 2 * radius_, 0.0f)), centre_);
}

// The copy is a plain CapsuleCollider, so it has the shape but cannot walk.
Collider& CharacterController::copyTo(SceneObject& object) const {
    return withMaterial(object.add<CapsuleCollider>(radius_, height_, centre_, role()));
}

}  // namespace platform
