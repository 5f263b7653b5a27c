#pragma once

#include <optional>

#include "world/generation/worldMap.h"

namespace game {

/// A cell of a road that leads straight into the water, on the right one of its two lanes.
struct RoadToSea {
    static constexpr int sight = 5;  ///< cells on which one is warned

    int yaw;        ///< degrees; its +x leads to the water
    int cellsLeft;  ///< until the road ends or sand begins; 0 at the water itself
};

/// None on all other cells, nor where one may drive on: harbours and bridges.
std::optional<RoadToSea> roadToSea(const WorldMap& map, int i, int j);

}  // namespace game
