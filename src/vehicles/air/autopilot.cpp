/*
 * Flies without hands: onEnable() starts it at cruising height with full rotors, and flyTo() turns
 * a goal into forces for one physics step. `brake` makes it hover, and `flyAway` keeps it from
 * turning towards the goal.
 */
#include "vehicles/air/autopilot.h"

#include <glm/geometric.hpp>

#include "core/run.h"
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
    // Without a player to measure from, it stays switched on.
    if (!player || distanceTo(*player) < releaseDistance) return false;
    object().setActive(false);
    return true;
}

/// It races to what is far, and slows down as it comes near.
void autopilot::flyTo(const vec3& place) {
    isTooLow() ? lift(motorForce) : carry();
    const float power = height() / 3 * motorForce;
    if (brake) {
        // The force works against its own speed, so it fades as the aircraft comes to rest.
        push(-power * speedAhead() / 10);
        return tilt(0);
    }
    // The goal is taken at its own height, so only the way on the map counts: 20 units give half
    // of `power`, 80 give double.
    const vec3 way = object().toLocal({place.x, height(), place.z});
    const float force = power * glm::length(way) / fullPull;
    push(force);
    tilt(platform::lerp(heliAngleForward, 3 * force / motorForce, 0.5f * platform::Clock::physicsStep));
    if (!flyAway) turn(platform::normalized(way).x * steerAngle * 1400);
}

}  // namespace game
