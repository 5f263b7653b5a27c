
/*
 * Sets ground aside in the layer gebied, beginning with the mission areas unless the game is
 * royale. placeMissionAreas draws a kind and a rectangle, isFree judges the ground, and the
 * generator of that kind fills it. The remaining steps then run over the same map.
 */
#include "world/generation/worldGenerator.h"

namespace game {

void WorldGenerator::setAreasAside() {
    if (!settings_.isRoyale) placeMissionAreas();
    determine2x2AtTowns();
    markSidewalks();
    markPlots();
    settleCorners();
}

/// Lays the race circuit and the industrial zone on free land, in a drawn order.
void WorldGenerator::placeMissionAreas() {
    constexpr int triesAllowed = 1000, margin = 50;
    // Rounds up to an even size, so that half of it is exact for the question mark: 15 gives 16,
    // and 24 stays 24.
    auto drawSize = [this] { return (random_.range(15, 25) + 1) / 2 * 2; };
    size_t placed = 0;
    for (int tries = 0; tries < triesAllowed && placed < map_.gebiedID.size(); ++tries) {
        int& id = map_.gebiedID[placed];
        // A try that fails leaves placed as it was, so the next one draws the kind for the same
        // slot anew.
        do {
            id = random_.range(MissionArea::circuit, MissionArea::industry + 1);
        } while (placed > 0 && id == map_.gebiedID[0]);

        MissionGround ground;
        // The margin also keeps the rectangle on the map, since its sides are far shorter than 50;
        // isFree tests no bounds itself.
        ground.corner.i = random_.range(margin, map_.gridSizeX - margin);
        ground.corner.j = random_.range(margin, map_.gridSizeY - margin);
        if (!map_.landMatrix(ground.corner.i, ground.corner.j)) continue;
        ground.zSize = drawSize();
        ground.xSize = drawSize();
        if (!isFree(ground)) continue;

        ++placed;
        map_.questionMarks.push_back(
            {{ground.corner.i + ground.xSize / 2, ground.corner.j + ground.zSize / 2}, id, true});
        id == MissionArea::circuit ? generateCircuit(ground) : generateIndustrie(ground);
    }
}

bool WorldGenerator::isFree(const MissionGround& ground) const {
    for (int i = ground.corner.i; i < ground.corner.i + ground.xSize; ++i) {
        for (int j = ground.corner.j; j < ground.corner.j + ground.zSize; ++j) {
            if (!map_.landMatrix(i, j) || map_.wegMatrix(i, j) || map_.gebied(i, j) || map_.border(i, j)) return false;
        }
    }
    return true;
}

void WorldGenerator::generateIndustrie(const MissionGround& ground) {
    for (int x = 0; x < ground.xSize; ++x) {
        for (int z = 0; z < ground.zSize; ++z) {
            int i = ground.corner.i + x, j = ground.corner.j + z;
            map_.gebied.set(i, j, Area::industry);
            bool isInside = x > 0 && x < ground.xSize - 1 && z > 0 && z < ground.zSize - 1;
            // Counts in map coordinates, not from the corner. With the corner at (60, 60), cell
            // (61, 63) qualifies, while (60, 63) fits the pattern but lies on the rim.
            bool isBetweenLanes = i % 6 <= 1 && (j % 6 == 3 || j % 6 == 4);
            if (isInside && isBetweenLanes) map_.firePositions.push_back({i, j});
        }
    }
}

}  // namespace game
