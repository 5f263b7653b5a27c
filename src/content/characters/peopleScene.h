#pragma once

#include "platform/scene/scene.h"

namespace game {
class gameManager;
}

namespace content {

/// Those who live in the streets of a scene with a run.
void addPassersBy(platform::Scene& scene, game::gameManager& manager);

}  // namespace content
