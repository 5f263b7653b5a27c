/*
 * Sets the smoke rate after each frame to half the squared speed of the root's body: 10 units/s
 * gives 50, 20 gives 200.
 */
#include "vehicles/tankdestroyerParticleManager.h"

#include <glm/geometric.hpp>

#include "platform/physics/rigidBody.h"
#include "platform/render/particleSystem.h"

namespace game {

void tankdestroyerParticleManager::onLateFrame() {
    const auto* body = object().root().get<platform::RigidBody>();
    auto* smoke = get<platform::ParticleSystem>();
    if (!body || !smoke) return;
    const vec3 velocity = body->velocity();
    smoke->rate = 0.5f * glm::dot(velocity, velocity);
}

}  // namespace game
