#include "world/generation/worldGenerator.h"

namespace game {

namespace {

/// The nearest river line at or above the coordinate's third: rivers keep to 3 modulo 6, clear of the streets.
int snapToRivers(int coordinate) {
    int line = coordinate / 3 * 3;
    return line % 6 == 0 ? line + 3 : line;
}

}  // namespace

void WorldGenerator::determineRivers() {
    int alongJ = static_cast<int>(getRandom() * static_cast<float>(map_.gridSizeX / 50));
    int alongI = static_cast<int>(getRandom() * static_cast<float>(map_.gridSizeY / 50));
    for (int n = 0; n < alongJ; ++n) drawRiver(false);
    for (int n = 0; n < alongI; ++n) drawRiver(true);
}

/// A river from one edge of the map to the other. It skips the sea and special ground, and its sides open into the sea
/// where they touch it, but for those that run under a road.
void WorldGenerator::drawRiver(bool alongI) {
    int length = alongI ? map_.gridSizeX : map_.gridSizeY;
    int across = alongI ? map_.gridSizeY : map_.gridSizeX;
    auto cell = [alongI](int along, int lateral) { return alongI ? Cell{along, lateral} : Cell{lateral, along}; };
    auto isOcean = [&](Cell c) { return map_.waterMatrix(c.i, c.j); };
    auto flood = [&](Cell c, bool isAtSea) {
        bool isRoad = map_.wegMatrix(c.i, c.j);
        bool goesOn = isRoad && map_.amountRoadsConnected(c.i, c.j, 1) > 2;
        if (goesOn && map_.gebied(c.i, c.j) == Area::beach) map_.gebied.set(c.i, c.j, Area::none);  // for its bridge
        map_.landMatrix.set(c.i, c.j, false);
        (isAtSea && !isRoad ? map_.waterMatrix : map_.riverMatrix).set(c.i, c.j, true);
    };
    auto stamp = [&](int along, int lateral, bool isBackward) {
        Cell corner = cell(along, lateral);
        if (isOcean(corner)) return;
        for (int n = 0; n < 3; ++n) {
            Cell ahead = cell(along, isBackward ? lateral - n : lateral + n);
            if (map_.gebied(ahead.i, ahead.j) >= Area::firstSpecial) return;
        }
        Cell beside = isBackward ? cell(along + 1, lateral) : cell(along, lateral + 1);
        Cell before = isBackward ? cell(along - 1, lateral) : cell(along, lateral - 1);
        Cell behind = isBackward ? cell(along + 2, lateral) : cell(along, lateral + 2);
        flood(corner, isOcean(before));
        flood(beside, isOcean(behind));
        flood(isBackward ? cell(along, lateral + 1) : cell(along + 1, lateral), false);
        flood(cell(along + 1, lateral + 1), false);
    };

    int position = snapToRivers(static_cast<int>(getRandom() * static_cast<float>(across - 2)));
    for (int along = 0; along < length - 1; ++along) {
        int chance = static_cast<int>(getRandom() * 100);
        int target = position;
        if (chance >= 86 && along % 6 == 3 && position >= 16 && position < across - 17) {
            target = snapToRivers(static_cast<int>(static_cast<float>(position - 15) + getRandom() * 30));
        }
        int step = target < position ? -1 : 1;
        for (int lateral = position; lateral != target + step; lateral += step) stamp(along, lateral, step < 0);
        position = target;
    }
}

}  // namespace game
