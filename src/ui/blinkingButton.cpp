/*
 * Swaps a button between its own face and a red one while it calls. The own face is kept at the
 * start, before the first red one replaces it, and is put back once the red phase or the call
 * ends.
 */
#include "ui/blinkingButton.h"

#include <cmath>

#include "platform/animation/animator.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/spriteImage.h"

namespace game {

void blinkingButton::onStart() {
    ownFace_ = get<platform::SpriteImage>()->sprite;
    ownLooks_ = get<platform::Selectable>()->looks;
}

void blinkingButton::onFrame() {
    constexpr double period = 0.55;  // s of each colour; all buttons blink together
    const bool isRed = calls && std::fmod(engine().clock.realNow(), 2 * period) < period;
    SceneObject* icon = object().findNamed("icon");
    if (auto* wave = icon ? icon->get<platform::Animator>() : nullptr) wave->setBool("setOn", calls);
    // The face is touched only when the colour changes.
    if (isRed == isRed_) return;
    isRed_ = isRed;
    if (isRed) return platform::setFace(*get<platform::Selectable>(), "buttonRed");
    get<platform::SpriteImage>()->sprite = ownFace_;
    get<platform::Selectable>()->looks = ownLooks_;
}

}  // namespace game
