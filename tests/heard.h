#pragma once

#include <algorithm>
#include <set>
#include <string>
#include <string_view>

#include "platform/audio/audioSource.h"
#include "platform/engine.h"

/// Whether a sound of this name plays at this moment, wherever it is.
inline bool isHeard(platform::Engine& engine, std::string_view clip) {
    const auto variants = engine.audio.clips(clip);
    return std::ranges::any_of(engine.scene.all<platform::AudioSource>(), [&](const platform::AudioSource* source) {
        return source->isPlaying() && std::ranges::count(variants, source->clip) > 0;
    });
}

/// The names of all clips that sound within that time.
inline std::set<std::string> heard(platform::Engine& engine, float seconds) {
    std::set<std::string> names;
    for (float time = 0; time < seconds; time += 1.0f / 60) {
        engine.frame(1.0f / 60);
        for (const auto* source : engine.scene.all<platform::AudioSource>())
            if (source->isPlaying() && source->clip) names.insert(source->clip->name);
    }
    return names;
}
