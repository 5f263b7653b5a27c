#pragma once

#include <cstddef>
#include <functional>
#include <span>
#include <string>

namespace platform {

/// A sound that can be played. Its length is known at once; its samples are made in the background once there is a
/// sound card, those of streamed ones while they play.
struct AudioClip {
    static constexpr int rate = 44100;  ///< frames per second
    /// dB that samples lie lower than they are meant to sound, as room for the few that stand out. The device makes up
    /// for it.
    static constexpr float headroom = 9;

    std::string name;
    size_t samples = 0;     ///< length in frames
    int channels = 1;       ///< only single-channel clips can come from a place
    int takes = 1;          ///< recordings of the same thing, which take turns: nobody tires of it so soon
    bool loops = false;     ///< made to run on without a seam
    bool streamed = false;  ///< read in short blocks while it plays, for music; else once as a whole
    /// Writes frames from `from` on, channels side by side, -1..1. Runs on the audio thread.
    std::function<void(size_t from, std::span<float> frames, int take)> read;

    float length() const { return static_cast<float>(samples) / rate; }  ///< s at pitch 1
};

}  // namespace platform
