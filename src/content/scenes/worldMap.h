#pragma once

#include "core/game.h"

namespace content {

/// The map of the pause and the globe: the cameras above them, and the marks that lie on them. After the world.
void addWorldMap(game::Scene& scene);

}  // namespace content
