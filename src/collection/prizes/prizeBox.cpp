/*
 * Moves a box towards its target while it grows and spins, covering a share of the remaining way
 * each frame, so that it slows down as it arrives. flyTo changes only the target.
 */
#include "collection/prizes/prizeBox.h"

#include <algorithm>

namespace game {

using platform::lerp;

void prizeBox::comeOut(const vec3& place) {
    object().setPosition(begin);
    object().setLocalScale(vec3(0.1f));
    object().setActive(true);
    flyTo(place);
}

void prizeBox::flyTo(const vec3& place) {
    target_ = place;
}

void prizeBox::onFrame() {
    constexpr float turn = 90, size = 0.72f;  // degrees/s, and factor
    // Capped at 1, so a frame longer than 0.25 s lands on the target, not beyond.
    const float time = engine().clock.frameTime(), part = std::min(1.0f, 4 * time);
    object().setPosition(lerp(object().position(), target_, part));
    object().setLocalScale(lerp(object().localScale(), vec3(size), part));
    object().setLocalRotation(platform::yawRotation(turn * time) * object().localRotation());
}

}  // namespace game
