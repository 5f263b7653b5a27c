/*
 * Moves real and game time on once a frame, game time by the clamped real time times scale().
 */
#include "platform/clock.h"

#include <algorithm>

namespace platform {

void Clock::beginFrame(float realSeconds) {
    realFrameTime_ = std::clamp(realSeconds, 0.0f, longestFrame);
    frameTime_ = realFrameTime_ * scale();
    realNow_ += realFrameTime_;
    now_ += frameTime_;
    ++frame_;
}

}  // namespace platform
