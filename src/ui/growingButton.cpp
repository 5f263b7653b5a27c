/*
 * Widens the button a little each frame once grow() has been called, and sets it back in one step
 * in shrink().
 */
#include "ui/growingButton.h"

#include <algorithm>

#include "platform/widgets/canvas.h"
#include "platform/widgets/rectTransform.h"

namespace game {

namespace {
constexpr float small = 80, wide = 278;  // units
}

void growingButton::shrink() {
    // A button that isn't wide is left alone, so repeated calls cost nothing.
    if (!std::exchange(isWide_, false)) return;
    get<platform::RectTransform>()->setSize(vec2(small));
    if (SceneObject* words = object().findNamed("words")) words->setActive(false);
}

void growingButton::onFrame() {
    auto& rect = *get<platform::RectTransform>();
    const float width = rect.size().x;
    const auto* canvas = object().getInParents<platform::Canvas>();
    if (!isWide_ || width >= wide || !canvas) return;
    // On a canvas 1080 units wide this is 540 units/s, so the missing 198 units take about 0.37 s.
    const float speed = canvas->size().x / 2;  // units/s
    rect.setSize({std::min(wide, width + speed * engine().clock.frameTime()), small});
    // The width is capped at exactly wide, so the words appear in the frame that reaches it.
    if (SceneObject* words = object().findNamed("words")) words->setActive(rect.size().x >= wide);
}

}  // namespace game
