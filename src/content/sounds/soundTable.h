#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "content/sounds/wave.h"

namespace content {

/// One synthesised sound. Rows that share a name are the variants of one list, in their order.
struct Sound {
    std::string_view name;
    float seconds;  ///< length, known without making the sound
    Wave (*make)(float seconds);
    float loudness = -18.0f;  ///< LUFS of its loudest moment
    bool loops = false;       ///< runs on without a seam
};

/// Every sound by name, sorted by topic.
std::span<const Sound> soundTable();

/// The finished sound, levelled and with ends that don't click.
Wave render(const Sound& sound);

// The topics, each in a source of its own.
std::vector<Sound> interfaceSounds();
std::vector<Sound> rewardSounds();
std::vector<Sound> vehicleSounds();
std::vector<Sound> impactSounds();
std::vector<Sound> weaponSounds();
std::vector<Sound> natureSounds();
std::vector<Sound> peopleSounds();

}  // namespace content
