#include "vehicles/air/autopilot.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/physics/physics.h"
#include "vehicles/air/rotors.h"

namespace game {

void autopilot::onEnable() {
    stopTheCar = flyAway = brake = false;
    targetHeight = targetHeightSet;
    heliAngleForward = 0;
    takeOff();
    setRotSpeedFull();
}

void autopilot::setRotSpeedFull() {
    rotors->setSpeed(rotors->full);
}

float autopilot::distanceTo(const SceneObject& other) const {
    const vec3 way = other.position() - object().position();
    return glm::length(vec2(way.x, way.z));
}

bool autopilot::releaseWhenLeft() {
    constexpr float releaseDistance = 150;  // units
    const SceneObject* player = manager() ? manager()->controlled() : nullptr;
    if (!player || distanceTo(*player) < releaseDistance) return false;
    object().setActive(false);
    return true;
}

/// Rises in time for the roofs ahead, and comes down again behind them.
void autopilot::lookDown() {
    if (engine().clock.now() < nextLook_) return;
    nextLook_ = engine().clock.now() + 0.2;
    constexpr float sky = 60, above = 4;  // units
    const vec3 velocity = body->velocity();
    float highest = targetHeightSet;
    for (float ahead : {0.0f, 0.6f, 1.2f}) {  // s
        const vec3 place = object().position() + velocity * ahead;
        const auto roof = engine().physics.raycast({place.x, sky, place.z}, {0, -1, 0}, sky, platform::seenLayers,
                                                   platform::Triggers::hidden, &object());
        if (roof) highest = std::max(highest, roof.point.y + above);
    }
    targetHeight = highest;
}

/// It races to what is far, and slows down as it comes near. To what lies behind it, it turns round first: it would
/// only get farther away.
void autopilot::flyTo(const vec3& place) {
    lookDown();
    isTooLow() ? lift(motorForce) : carry();
    const float power = std::min(height(), targetHeightSet) / 3 * motorForce;
    if (brake) {
        push(-power * speedAhead() / 10);
        return tilt(0);
    }
    const vec3 way = object().toLocal({place.x, height(), place.z});
    const float distance = glm::length(way);
    const vec3 direction = platform::normalized(way);
    const float force = power * (flyAway ? 1 : std::min(distance / 40, 1.0f) * std::max(direction.z, 0.0f));
    push(force);
    tilt(platform::lerp(heliAngleForward, 3 * force / motorForce, 0.5f * platform::Clock::physicsStep));
    if (flyAway) return;
    const float sharpness = direction.z < 0 ? std::copysign(1.0f, direction.x) : direction.x;
    turn(sharpness * steerAngle * 1400);
}

}  // namespace game
