/*
 * Lets a barrel fall ever faster towards a mark that grows as it comes down, then sets off the
 * blast and removes the whole object.
 */
#include "progression/events/zombieBomb.h"

#include <algorithm>

#include "platform/device/device.h"
#include "weapons/blast.h"

namespace game {

void zombieBomb::onFrame() {
    constexpr float gravity = 22;  // units/s²
    if (!bomb) return;
    const float time = engine().clock.frameTime(), height = bomb->localPosition().y;
    speed_ += gravity * time;
    fallen_ += speed_ * time;
    const float left = height - speed_ * time;
    if (left < 0.4f) return explode();
    bomb->setLocalPosition({0, left, 0});
    // Fallen and left add up to the full drop: 5 of 20 units give 0.25. The floor of 0.05 keeps
    // the mark from starting at next to nothing.
    const float size = std::max(fallen_ / (fallen_ + left), 0.05f);
    if (targetMark) targetMark->setLocalScale({size, 1, size});
}

void zombieBomb::explode() {
    const auto struck = game::explode(scene(), object().position(), blasts::zombieBomb);
    if (!struck.empty()) engine().device.haptic(platform::Haptic::heavy);
    scene().spawn(bombParticles, object().position());
    object().destroy();
}

}  // namespace game
