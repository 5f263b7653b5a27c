#pragma once

#include <string_view>

#include "platform/lowest.h"

namespace platform {

/// The time of one game. Every rule runs on game time, which the scale slows or stops.
class Clock {
public:
    static constexpr float physicsStep = 0.02f;  ///< s of game time
    static constexpr float longestFrame = 0.1f;  ///< s; a longer frame counts as this much

    double now() const { return now_; }                     ///< s of game time since the start
    double realNow() const { return realNow_; }             ///< s of real time since the start
    float frameTime() const { return frameTime_; }          ///< s of game time in this frame
    float realFrameTime() const { return realFrameTime_; }  ///< s of real time in this frame
    long frame() const { return frame_; }                   ///< frames since the start

    /// Slows time for a reason (a pause, a prompt, a camera effect). The slowest reason that holds wins, so nobody ends
    /// another's pause by accident.
    void setScale(std::string_view reason, float scale) { scale_.set(reason, scale); }
    void clearScale(std::string_view reason) { scale_.clear(reason); }
    void clearScales() { scale_.clear(); }  ///< a fresh scene begins at full speed
    float scale() const { return scale_.value(); }

    void beginFrame(float realSeconds);

private:
    Lowest scale_;
    double now_ = 0, realNow_ = 0;
    float frameTime_ = 0, realFrameTime_ = 0;
    long frame_ = 0;
};

}  // namespace platform
