/*
 * Puts a ring where the body will land and narrows it from 3 units to 1.4 as the body comes down.
 */
#include "weapons/strikeMark.h"

#include <algorithm>
#include <cmath>

#include "platform/physics/physics.h"

namespace game {

namespace {
constexpr float widest = 3, narrowest = 1.4f;  // units across
constexpr float aboveGround = 0.15f;           // units: pavements are a little higher than streets
}  // namespace

void strikeMark::onStart() {
    const vec3 place = object().position(), velocity = get<platform::RigidBody>()->velocity();
    // Kept above zero, since onFrame divides by it.
    fallsFrom = std::max(place.y, 0.1f);
    // Time of a fall that starts without vertical speed: 20 units at a gravity of -10 take sqrt(40
    // / 10) = 2 s.
    const float fallsFor = std::sqrt(2 * fallsFrom / -engine().physics.gravity.y);
    mark = scene().spawn(ring, {place.x + velocity.x * fallsFor, aboveGround, place.z + velocity.z * fallsFor});
    onFrame();
}

void strikeMark::onFrame() {
    const float left = std::clamp(object().position().y / fallsFrom, 0.0f, 1.0f);
    if (mark) mark->setLocalScale(vec3(platform::lerp(narrowest, widest, left)));
}

void strikeMark::onDisable() {
    if (mark) mark->destroy();
}

}  // namespace game
