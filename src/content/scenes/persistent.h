#pragma once

#include "platform/scene/scene.h"

namespace content {

/// What lives as long as the game runs: settings, sound, the online mode, how the player plays. Made by whichever scene
/// comes first.
void addPersistentObjects(platform::Scene& scene);

}  // namespace content
