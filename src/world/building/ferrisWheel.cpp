/*
 * Moves carts round a hub from place to place. rotateOne raises turn_ once a second and books
 * itself again, while onFrame slides the carts on by the time since then. Positions are always
 * worked out from places_, so errors do not add up.
 */
#include "world/building/ferrisWheel.h"

#include <cmath>

namespace game {

namespace {
constexpr float secondsPerPlace = 1;

float angleOf(vec3 arm) {
    return std::atan2(arm.y, arm.x) / platform::degreesToRadians;
}
}  // namespace

void ferrisWheel::onEnable() {
    // Taken only once, since later the carts hang wherever the last turn left them.
    if (places_.empty())
        for (const auto& cart : cartObjects) places_.push_back(cart->localPosition());
    cancelDelayed();  // or a wheel that is laid a second time would turn twice as fast
    rotateOne();
}

void ferrisWheel::rotateOne() {
    if (places_.empty()) return;
    turn_ = (turn_ + 1) % places_.size();
    sinceTurn_ = 0;
    show(0);
    if (object().isActive()) delay(&ferrisWheel::rotateOne, secondsPerPlace);
}

void ferrisWheel::onFrame() {
    sinceTurn_ += engine().clock.frameTime();
    // Capped, so the carts wait at their next place if rotateOne comes a little late.
    show(std::min(sinceTurn_ / secondsPerPlace, 1.0f));
}

/// The wheel stands in its own xy plane.
void ferrisWheel::show(float part) {
    const size_t count = places_.size();
    if (count == 0) return;
    vec3 hub(0);
    for (const vec3& place : places_) hub += place / static_cast<float>(count);
    for (size_t n = 0; n < count; ++n) {
        // With 8 places and turn_ at 7, cart 0 goes from place 7 to place 0.
        vec3 from = places_[(n + turn_) % count] - hub, to = places_[(n + turn_ + 1) % count] - hub;
        float turn = part * platform::angleBetween(angleOf(from), angleOf(to));
        vec3 arm = part == 0 ? from : platform::rotationOf(0, 0, turn) * from;
        cartObjects[n]->setLocalPosition(hub + arm);
        if (n == 0 && spokes) {
            // The spokes follow cart 0: its angle away from its first place, plus the current part
            // of the step.
            float whole = angleOf(from) - angleOf(places_[0] - hub);
            spokes->setLocalRotation(platform::rotationOf(0, 0, whole + turn));
        }
    }
}

}  // namespace game
