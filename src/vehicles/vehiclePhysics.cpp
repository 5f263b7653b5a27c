#include "vehicles/vehiclePhysics.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "platform/engine.h"
#include "platform/physics/physics.h"

// Stands in until tyres, springs and engine are written: the car glides at the height of its wheels.
namespace game {

void vehiclePhysics::onEnable() {}
void vehiclePhysics::stopTireSounds() {}

void vehiclePhysics::onPhysicsStep() {
    auto* body = get<platform::RigidBody>();
    if (!body || body->isKinematic()) return;
    constexpr float step = platform::Clock::physicsStep;
    const vec3 ahead = object().forward();
    speed_ = glm::dot(body->velocity(), ahead);
    const float wanted = std::clamp(throttleInput, -1.0f, 1.0f) * maxSpeedForward;
    const float change = std::max(brakeInput, handbrakeInput) > 0 ? maxBrakeForce : maxDriveForce;
    const float reach = change / body->mass() * step;
    speed_ += std::clamp((brakeInput > 0 ? 0 : wanted) - speed_, -reach, reach);
    const vec3 flat = platform::normalized(vec3(ahead.x, 0, ahead.z));
    const vec3 place = object().position();
    const auto ground = engine().physics.raycast(place + vec3(0, 1, 0), {0, -1, 0}, 1.3f, platform::seenLayers,
                                                 platform::Triggers::hidden, &object());
    if (!ground) return;
    body->setVelocity(flat * speed_ + vec3(0, (ground.point.y - place.y) * 10, 0));
    const float turn = std::clamp(steerInput, -1.0f, 1.0f) * std::clamp(speed_ / 4, -1.0f, 1.0f) * 1.8f;
    body->setAngularVelocity({0, turn, 0});
}

}  // namespace game
