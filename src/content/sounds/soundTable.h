#pragma once

#include <concepts>
#include <functional>
#include <span>
#include <string_view>
#include <vector>

#include "content/sounds/wave.h"

namespace content {

/// How a sound is made. One that is heard all the time also asks which take of it is wanted, and makes each a little
/// different.
struct Recipe {
    template <std::invocable<float> Make>
    Recipe(Make make) : wave([make](float seconds, int) { return make(seconds); }) {}
    template <std::invocable<float, int> Make>
    Recipe(Make make) : wave(make), takes(4) {}

    std::function<Wave(float seconds, int take)> wave;
    int takes = 1;
};

/// One synthesised sound. Rows that share a name are the variants of one list, in their order.
struct Sound {
    std::string_view name;
    float seconds;  ///< length, known without making the sound
    Recipe make;
    float loudness = -18.0f;  ///< LUFS of its loudest moment, as it is heard beside the others
    bool loops = false;       ///< runs on without a seam
};

/// Every sound by name, sorted by topic.
std::span<const Sound> soundTable();

/// The finished sound, levelled and with ends that don't click.
Wave render(const Sound& sound, int take = 0);

// The topics, each in a source of its own.
std::vector<Sound> interfaceSounds();
std::vector<Sound> rewardSounds();
std::vector<Sound> vehicleSounds();
std::vector<Sound> impactSounds();
std::vector<Sound> weaponSounds();
std::vector<Sound> natureSounds();
std::vector<Sound> peopleSounds();

}  // namespace content
