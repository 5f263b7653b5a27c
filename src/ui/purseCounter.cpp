#include "ui/purseCounter.h"

#include "core/purse.h"
#include "platform/audio/audioSource.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/text.h"

namespace game {

void purseCounter::onFrame() {
    constexpr float pause = 0.1f;  // s between two steps
    const int owned = coins(engine());
    if (owned == shown_) untilNext_ = 0;
    if (owned < shown_ || !isSeen()) return catchUp();
    untilNext_ -= engine().clock.frameTime();
    if (owned == shown_ || untilNext_ > 0) return;
    show(std::min(owned, shown_ + step));
    if (!addCoinSound) addCoinSound = find<platform::AudioSource>("addCoinSound");
    if (addCoinSound) addCoinSound->play();
    untilNext_ += pause;
}

/// Another screen may cover its own.
bool purseCounter::isSeen() const {
    const auto* canvas = object().getInParents<platform::Canvas>();
    return canvas && canvas->isLive();
}

void purseCounter::catchUp() {
    show(coins(engine()));
}

void purseCounter::show(int amount) {
    shown_ = amount;
    if (auto* text = get<platform::Text>()) text->text = std::to_string(amount);
    changed.send(*this, amount);
}

}  // namespace game
