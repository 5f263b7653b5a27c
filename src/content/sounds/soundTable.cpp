/*
 * Gathers the sounds of all topics into one table, built on the first call, and turns a row of it
 * into finished samples.
 */
#include "content/sounds/soundTable.h"

#include "platform/audio/audioClip.h"

namespace content {

std::span<const Sound> soundTable() {
    static const std::vector<Sound> table = [] {
        std::vector<Sound> all;
        for (const auto& topic : {interfaceSounds(), rewardSounds(), vehicleSounds(), impactSounds(), weaponSounds(),
                                  natureSounds(), peopleSounds()})
            all.insert(all.end(), topic.begin(), topic.end());
        return all;
    }();
    return table;
}

Wave render(const Sound& sound, int take) {
    Wave wave = sound.make.wave(sound.seconds, take);
    // Readers count on exactly this length, whatever the recipe returned.
    wave.samples().resize(static_cast<size_t>(sound.seconds * sampleRate));
    // A loop keeps its ends, for a fade would be heard at the seam.
    if (!sound.loops) wave.fadeEnds(0.0002f, 0.006f);
    return wave.level(sound.loudness - platform::AudioClip::headroom);
}

}  // namespace content
