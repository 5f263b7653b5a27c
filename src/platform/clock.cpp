#include "platform/clock.h"

#include <algorithm>

namespace platform {

void Clock::setScale(std::string_view reason, float scale) {
    for (Reason& known : reasons_)
        if (known.name == reason) {
            known.scale = scale;
            return;
        }
    reasons_.push_back({std::string(reason), scale});
}

void Clock::clearScale(std::string_view reason) {
    std::erase_if(reasons_, [&](const Reason& known) { return known.name == reason; });
}

float Clock::scale() const {
    if (reasons_.empty()) return 1.0f;
    return std::min_element(reasons_.begin(), reasons_.end(), [](const Reason& a, const Reason& b) {
               return a.scale < b.scale;
           })->scale;
}

void Clock::beginFrame(float realSeconds) {
    realFrameTime_ = std::clamp(realSeconds, 0.0f, longestFrame);
    frameTime_ = realFrameTime_ * scale();
    realNow_ += realFrameTime_;
    now_ += frameTime_;
    ++frame_;
}

}  // namespace platform
