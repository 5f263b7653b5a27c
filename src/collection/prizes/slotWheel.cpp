#include "collection/prizes/slotWheel.h"

#include <algorithm>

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
        ticked.send(*this);
    }
    object().setLocalRotation(platform::rotationOf(angle_, 0));
    if (angle_ - stop_ < nearStop && std::exchange(isFast_, false)) settles.send(*this);
}

}  // namespace game
