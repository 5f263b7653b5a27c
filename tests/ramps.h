#pragma once

#include <optional>

#include "world/generation/tilePicker.h"

namespace game {

/// The yaw, in degrees, with which one drives up the ramp on a cell; none where there is no ramp.
inline std::optional<float> yawUpRamp(const WorldMap& map, Cell cell) {
    if (!map.riverMatrix(cell.i, cell.j)) return {};
    platform::Random draws;  // none of them decides about ramps
    const Tile tile = pickTile(map, cell.i, cell.j, {}, draws);
    if (tile.name != "waterStraightVlonderJump") return {};
    return static_cast<float>(tile.rotation - 90);  // its foot is at its own +x
}

}  // namespace game
