#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// The time of one game. Every rule runs on game time, which the scale slows or stops.
class Clock {
public:
    static constexpr float physicsStep = 0.02f;   ///< s of game time
    static constexpr float longestFrame = 0.1f;   ///< s; a longer frame counts as this much

    double now() const { return now_; }                    ///< s of game time since the start
    double realNow() const { return realNow_; }            ///< s of real time since the start
    float frameTime() const { return frameTime_; }         ///< s of game time in this frame
    float realFrameTime() const { return realFrameTime_; } ///< s of real time in this frame
    long frame() const { return frame_; }                  ///< frames since the start

    /// Slows time for a reason (a pause, a prompt, a camera effect). The slowest reason that holds wins, so nobody ends
    /// another's pause by accident.
    void setScale(std::string_view reason, float scale);
    void clearScale(std::string_view reason);
    void clearScales() { reasons_.clear(); }  ///< a fresh scene begins at full speed
    float scale() const;

    void beginFrame(float realSeconds);

private:
    struct Reason {
        std::string name;
        float scale;
    };
    std::vector<Reason> reasons_;
    double now_ = 0, realNow_ = 0;
    float frameTime_ = 0, realFrameTime_ = 0;
    long frame_ = 0;
};

}  // namespace platform
