#pragma once

#include <algorithm>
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
