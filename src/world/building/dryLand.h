#pragma once

#include "world/cells.h"

namespace game {

/// Whether the ground carries on this cell. On the others there is water, and what stands in it carries by itself.
bool isDryLand(const WorldMap& map, int i, int j);
inline bool isDryLand(const WorldMap& map, const platform::vec3& place) {
    const Cell cell = cellAt(place);
    return isDryLand(map, cell.i, cell.j);
}
/// The same for so many units along a way.
bool isDryWay(const WorldMap& map, const platform::vec3& place, const platform::vec3& way, float length);

}  // namespace game
