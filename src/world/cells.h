#pragma once

#include <cmath>

#include "platform/math.h"
#include "world/generation/worldMap.h"

/// From places in the world to cells of its map, and back.
namespace game {

inline Cell cellAt(const platform::vec3& place) {
    return {static_cast<int>(std::lround(place.x / cellSize)), static_cast<int>(std::lround(place.z / cellSize))};
}

inline platform::vec3 middleOf(Cell cell, float height = 0) {
    return {cellSize * cell.i, height, cellSize * cell.j};
}

}  // namespace game
