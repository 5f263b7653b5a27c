#pragma once

#include "world/generation/worldMap.h"

namespace game {

/// Whether the ground carries on this cell. On the others there is water, and what stands in it carries by itself.
bool isDryLand(const WorldMap& map, int i, int j);

}  // namespace game
