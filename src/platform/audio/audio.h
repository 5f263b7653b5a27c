#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/audio/audioClip.h"
#include "platform/lowest.h"
#include "platform/ref.h"

namespace platform {

class AudioDevice;
class AudioListener;
class AudioSource;
class Log;

/// A channel of the mixing desk that sources are routed to.
struct MixerGroup {
    std::string name;
    float volume = 1;  ///< 0..1
};
struct AudioMixer {
    std::string path;
    std::vector<MixerGroup> groups;

    /// The first group whose name contains `text`; none where there is none.
    const MixerGroup* find(std::string_view text) const;
};

/// The ears of one game: its clips by name, its mixer, its volume, and the sources that play now. Without a device it
/// keeps time and plays nothing.
class Audio {
public:
    explicit Audio(Log& log);
    ~Audio();

    Lowest volume;  ///< of everything that is heard

    /// Clips that share a name are the variants of one list, in the order of their adding.
    void add(AudioClip clip);
    /// None where there is no such clip; logged once.
    const AudioClip* clip(std::string_view name, size_t variant = 0) const;
    std::vector<const AudioClip*> clips(std::string_view name) const;

    const AudioMixer* mixer(std::string_view path) const;  ///< "masterMixer", with its group "Master"

    /// Opens the sound card; false where there is none. Clips are then made in the background.
    bool open();
    /// Moves every playing source on by a frame of real time.
    void update(float realSeconds);

private:
    friend class AudioListener;
    friend class AudioSource;

    float gainOf(const AudioSource& source) const;

    Log& log_;
    std::vector<std::unique_ptr<AudioClip>> clips_;
    AudioMixer mixer_{"masterMixer", {{"Master"}}};
    std::vector<Ref<AudioSource>> playing_;
    Ref<AudioListener> listener_;
    std::unique_ptr<AudioDevice> device_;
};

}  // namespace platform
