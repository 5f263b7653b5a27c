#pragma once

#include "platform/audio/audio.h"
#include "platform/scene/scene.h"

namespace content {

/// Makes every sound and song known by name. Nothing is synthesised before somebody hears it.
void addSounds(platform::Audio& audio);

/// The object that carries the sound manager with its sources and song lists. `addSounds` comes first.
platform::SceneObject& makeSoundManager(platform::Scene& scene);

}  // namespace content
