#pragma once

#include "platform/scene/scene.h"

namespace game {
class gameManager;
}

namespace content {

/// The police of a scene with a run, and the stars of its screen.
void addPolice(platform::Scene& scene, game::gameManager& manager);

}  // namespace content
