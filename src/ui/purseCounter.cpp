#include "ui/purseCounter.h"

#include <cstdlib>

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
    tinkle();
    untilNext_ += pause;
}

/// Each coin of a burst rings a step higher than the last, up the scale and down again.
void purseCounter::tinkle() {
    constexpr float scale[] = {1, 9 / 8.0f, 5 / 4.0f, 4 / 3.0f, 3 / 2.0f, 5 / 3.0f, 15 / 8.0f, 2};
    constexpr int octave = 7;       // steps
    constexpr double restsFor = 1;  // s, then a new burst begins
    const double now = engine().clock.now();
    burst_ = now - lastCoin_ > restsFor ? 0 : burst_ + 1;
    lastCoin_ = now;
    if (!addCoinSound_) addCoinSound_ = find<platform::AudioSource>("addCoinSound");
    if (!addCoinSound_) return;
    addCoinSound_->pitch = scale[octave - std::abs(octave - burst_ % (2 * octave))];
    addCoinSound_->play();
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
