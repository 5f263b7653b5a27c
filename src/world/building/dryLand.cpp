#include "world/building/dryLand.h"

namespace game {

bool isDryLand(const WorldMap& map, int i, int j) {
    const bool isRiver = map.riverMatrix(i, j), isOcean = map.waterMatrix(i, j), isRail = map.railwayMatrix(i, j);
    if (!isRiver && !isOcean && map.gebied(i, j) != Area::yachtHarbour) return true;
    auto riversAround = [&] {
        return map.riverMatrix(i + 1, j) + map.riverMatrix(i - 1, j) + map.riverMatrix(i, j + 1) +
               map.riverMatrix(i, j - 1);
    };
    const bool isStreet = map.wegMatrix(i, j) || map.roadGrid(i, j);
    const bool isDam = isStreet && !(isRiver && map.isNearOcean(i, j, 1));  // roads end where a river meets the sea
    switch (map.gebied(i, j)) {
        case Area::beach:
            return !isRiver;
        case Area::rock:
            return !isStreet || isDam;
        case Area::yachtHarbour:
            return false;
        case Area::industrialHarbour:
            return true;
        default:
            break;
    }
    const int railsAround = map.railwayMatrix(i + 1, j) + map.railwayMatrix(i - 1, j) + map.railwayMatrix(i, j + 1) +
                            map.railwayMatrix(i, j - 1);
    if (map.border(i, j)) return !isRail && riversAround() < 2;
    if (isRail) return isStreet || railsAround >= 3;  // a railway bridge is narrower than its cell
    if (isOcean) return false;
    if (map.villageRoad(i, j)) return true;
    if (isStreet) return isDam;
    return riversAround() < 2 && map.amountRoadsConnectedAll(i, j) != 3;
}

}  // namespace game
