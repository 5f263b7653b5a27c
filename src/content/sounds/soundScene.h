#pragma once

#include <initializer_list>
#include <string_view>

#include "platform/audio/audioSource.h"
#include "platform/scene/scene.h"

namespace content {

/// Makes every sound and song known by name. The samples are made later, in the background.
void addSounds(platform::Audio& audio);

/// A source on an object that plays one sound by name, from its place unless `spatialBlend` is 0. Motors, sirens and
/// the like loop by themselves. It waits for `play()` or `playOnEnable`.
platform::AudioSource& addSource(platform::SceneObject& object, std::string_view sound, float volume = 1,
                                 float spatialBlend = 0.9f);

/// Objects whose sources the rules find by tag and simply play; the tag is also the name of the sound ("tikSound").
void makeTaggedSounds(platform::Scene& scene, std::initializer_list<const char*> tags);

/// The object that carries the sound manager with its sources and song lists. `addSounds` comes first.
platform::SceneObject& makeSoundManager(platform::Scene& scene);

}  // namespace content
