#pragma once

#include <memory>
#include <vector>

#include "platform/audio/audioClip.h"
#include "platform/math.h"

namespace platform {

/// The sound card. Only audio.cpp talks to it.
class AudioDevice {
public:
    /// What one source sounds like in this frame.
    struct Heard {
        const void* source;  ///< tells sources apart
        const AudioClip* clip;
        unsigned restarts;  ///< a new number starts the clip anew at `position`
        size_t position;    ///< frames
        float gain;         ///< 0..1
        float pitch;
        bool loop;
        vec3 direction;  ///< from the ears: right, up, ahead
    };

    static std::unique_ptr<AudioDevice> open();
    virtual ~AudioDevice() = default;

    /// Makes a clip's samples when nothing more urgent is to be done.
    virtual void prepare(const AudioClip& clip) = 0;
    /// Plays exactly these sources, the most important first; all others fall silent.
    virtual void hear(const std::vector<Heard>& sources) = 0;
    /// How much of the effects comes back from walls, 0..1. Music, which is in stereo, has none.
    virtual void setEcho(float share) = 0;
};

}  // namespace platform
