#include "collection/prizes/slotWheel.h"

#include <algorithm>

#include "platform/audio/audioSource.h"

namespace game {

using platform::lerp;

void slotWheel::turnTo(float stop, float from) {
    stop_ = stop;
    angle_ = lastTick_ = from;
    isFast_ = true;
}

void slotWheel::onFrame() {
    constexpr float nearStop = 100, quarter = 90;  // degrees
    const float time = engine().clock.frameTime();
    const bool isNear = angle_ - stop_ < nearStop;
    angle_ = lerp(angle_, stop_, std::min(1.0f, (isNear ? 2 : 1) * time));
    if (lastTick_ - angle_ > quarter) {
        lastTick_ = angle_;
        click();
    }
    object().setLocalRotation(platform::rotationOf(angle_, 0));
    if (angle_ - stop_ < nearStop && std::exchange(isFast_, false)) settles.send(*this);
}

/// While the wheel whirls its clicks melt into a soft purr; towards the end each one counts.
void slotWheel::click() {
    constexpr float soft = 0.15f, loud = 0.4f;  // volumes
    constexpr float whirls = 1800;              // degrees before the stop
    auto* source = get<platform::AudioSource>();
    if (!source) return;
    source->volume = lerp(loud, soft, std::clamp((angle_ - stop_) / whirls, 0.0f, 1.0f));
    source->pitch = engine().random.range(0.94f, 1.06f);
    source->play();
}

}  // namespace game
