/*
 * Gathers pushes into one velocity, which moves the character in each frame while it fades.
 */
#include "people/impactReceiver.h"

#include <glm/geometric.hpp>

#include "platform/physics/characterController.h"

namespace game {

void impactReceiver::addImpact(const vec3& direction, float force) {
    vec3 way = platform::normalized(direction);
    way.y = std::abs(way.y);  // nobody is pushed into the ground
    impact_ += way * (force / mass);
}

void impactReceiver::onFrame() {
    if (glm::length(impact_) < 0.2f) return;
    const float time = engine().clock.frameTime();
    if (auto* controller = get<platform::CharacterController>()) controller->move(impact_ * time);
    // At 60 frames a second a twelfth goes per frame: 6 becomes 5.5. Below 0.2 the rest stays,
    // unused, until another push.
    impact_ = platform::lerp(impact_, vec3(0), 5 * time);
}

}  // namespace game
