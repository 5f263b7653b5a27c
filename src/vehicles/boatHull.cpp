/*
 * Turns four float points into forces on one rigid body. lift() works as a spring at each point
 * towards waterLevelTarget, which settle() or ease() first brings to the wanted waterLevel; turn()
 * aims a point and push() then drives the hull along it.
 */
#include "vehicles/boatHull.h"

#include <glm/geometric.hpp>

#include "platform/audio/audioSource.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/particleSystem.h"

namespace game {

void boatHull::onCreate() {
    body_ = get<platform::RigidBody>();
}

bool boatHull::isAground() const {
    constexpr float clear = 0.7f;  // units: higher than any wave it makes
    const SceneObject* stern = floatPositions[sternLeft];
    return stern && stern->position().y > clear;
}

void boatHull::settle() {
    waterLevelTarget = waterLevel;
}

void boatHull::ease(float time) {
    constexpr float rate = 3;  // 1/s
    for (size_t i = 0; i < points; ++i)
        waterLevelTarget[i] = platform::lerp(waterLevelTarget[i], waterLevel[i], rate * time);
}

// Level -1 means height 0, so a target of -1.8 pulls its point down to -0.8. The force acts at the
// point itself, which is why unequal levels tilt the hull.
void boatHull::lift(float spring) {
    for (size_t i = 0; i < points; ++i) {
        if (!floatPositions[i]) continue;
        const vec3 at = floatPositions[i]->position();
        body_->addForceAt({0, (waterLevelTarget[i] - level - at.y) * spring, 0}, at);
    }
}

void boatHull::push(Point point, float force) {
    // Forward points to the stern, hence the minus: positive force sails ahead.
    if (const SceneObject* at = floatPositions[point]) body_->addForceAt(at->forward() * -force, at->position());
}

void boatHull::turn(Point point, float yaw, float pitch) {
    if (SceneObject* at = floatPositions[point]) at->setLocalRotation(platform::rotationOf(pitch, yaw));
}

void boatHull::showWake(float strong, float weak) {
    constexpr float fullPitch = 20;  // units/s
    const float speed = isAground() ? 0 : glm::length(body_->velocity());
    for (size_t i = 0; i < waterParticles.size(); ++i)
        if (waterParticles[i]) waterParticles[i]->rate = speed * (i < 2 ? strong : weak);
    if (engineSound) engineSound->pitch = speed / fullPitch;
}

}  // namespace game
