/*
 * Decides from the map's layers whether a cell carries. Cells without river or ocean do. For the
 * others the first rule that fits decides, so their order matters: area, street, border, railway,
 * ocean, village road, and last the water around the cell.
 */
#include "world/building/dryLand.h"

namespace game {

bool isDryLand(const WorldMap& map, int i, int j) {
    const bool isRiver = map.riverMatrix(i, j), isOcean = map.waterMatrix(i, j), isRail = map.railwayMatrix(i, j);
    if (!isRiver && !isOcean) return true;
    switch (map.gebied(i, j)) {
        case Area::beach:
            return !isRiver;
        case Area::yachtHarbour:
            return false;
        case Area::rock:
        case Area::industrialHarbour:
            return true;
        default:
            break;
    }
    const bool isStreet = map.wegMatrix(i, j) || map.roadGrid(i, j);
    if (isStreet && !isRail && !isOcean) return true;  // over a river on a bridge, or on a dam
    auto countAround = [=](const auto& layer) {
        return layer(i + 1, j) + layer(i - 1, j) + layer(i, j + 1) + layer(i, j - 1);
    };
    if (map.border(i, j)) return !isRail && countAround(map.riverMatrix) < 2;
    // Without a street, at least three of the four side neighbours must be railway too.
    if (isRail) return isStreet || countAround(map.railwayMatrix) >= 3;  // a railway bridge is narrower than its cell
    if (isOcean) return false;
    if (map.villageRoad(i, j)) return true;
    auto isWater = [&map](int k, int l) { return map.riverMatrix(k, l) || map.isOpenSea(k, l); };
    return countAround(isWater) < 2 && map.amountRoadsConnectedAll(i, j) != 3;
}

// Tests points 1, 2, 3 and so on units away, so way must have length 1. The start itself is not
// tested, and a length below 1 counts as dry.
bool isDryWay(const WorldMap& map, const platform::vec3& place, const platform::vec3& way, float length) {
    constexpr float step = 1;  // units
    for (float distance = step; distance <= length; distance += step)
        if (!isDryLand(map, place + way * distance)) return false;
    return true;
}

}  // namespace game
