/*
 * Moves the child objects along curves from the middle of the canvas to their parent's origin.
 * fly() starts the clock, or restarts it in mid-flight; onFrame() places the children and stops
 * the clock once the last has arrived.
 */
#include "ui/flyingCoins.h"

#include "platform/widgets/canvas.h"

namespace game {

using platform::lerp;

void flyingCoins::fly() {
    time_ = 0;
}

void flyingCoins::onFrame() {
    constexpr float apart = 0.05f, lasts = 0.75f;  // s
    constexpr float scatter = 120, turn = 137;     // units and degrees: each leaves in a direction of its own
    const auto* canvas = object().getInParents<platform::Canvas>();
    if (time_ < 0 || !canvas) return;
    time_ += engine().clock.realFrameTime();
    const vec3 middle = object().toLocal(canvas->object().position());
    bool isDone = true;
    for (size_t i = 0; i < object().children().size(); ++i) {
        const auto number = static_cast<float>(i);
        float way = (time_ - apart * number) / lasts;
        SceneObject& coin = *object().children()[i];
        // Tested before the squaring below, which would make the negative value of a coin still
        // waiting positive.
        coin.setActive(way > 0 && way < 1);
        isDone &= way >= 1;
        // Squared, so that a coin speeds up: for child 2 at 0.475 s, (0.475 - 0.1) / 0.75 = 0.5
        // becomes 0.25.
        way *= way;
        const vec3 aside = middle + platform::rotationOf(0, 0, turn * number) * vec3(scatter, 0, 0);
        coin.setLocalPosition(lerp(lerp(middle, aside, way), lerp(aside, vec3(0), way), way));
    }
    if (isDone) time_ = -1;
}

}  // namespace game
