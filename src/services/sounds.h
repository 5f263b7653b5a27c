#pragma once

#include <string_view>

#include "core/game.h"

/// A single sound by its name, for rules that want nothing else of the `soundManager`. Scenes without one stay silent.
namespace game {

void playSound(const Scene& scene, std::string_view name, float pitch = 1);
void playSoundAt(const Scene& scene, const vec3& place, std::string_view name);
void playSoundAt(const SceneObject& source, std::string_view name);
/// That of a source of its own, which other sounds don't cut off; the scene has an object with this tag.
void playTagged(const Scene& scene, std::string_view tag);

}  // namespace game
