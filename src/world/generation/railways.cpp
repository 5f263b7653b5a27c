/*
 * Lays straight railways over the map, first those along j, then those along i. determineRailway
 * draws how many there are and gives each a band of its own, in which checkRailwayPosition looks
 * for a line that isRailwayPossible accepts. layRailway then marks track and platforms in the
 * map's layers and records each stretch in trainLines.
 */
#include <algorithm>

#include "world/generation/worldGenerator.h"

namespace game {

namespace {

constexpr int shortestRailway = 100;  // land cells
// Twice this must stay below shortestRailway, or the platforms at the two ends of a stretch could
// meet.
constexpr int platformLength = 5;

}  // namespace

void WorldGenerator::determineRailway() {
    // The whole division drops the remainder: a map 450 wide gives 4, so a draw of 0.5 makes 2 + 2
    // = 4 railways.
    int alongJ = static_cast<int>(2 + getRandom() * static_cast<float>(map_.gridSizeX / 100));
    int alongI = static_cast<int>(2 + getRandom() * static_cast<float>(map_.gridSizeY / 100));
    for (int n = 0; n < alongJ; ++n) layRailway(false, checkRailwayPosition(false, n, alongJ));
    for (int n = 0; n < alongI; ++n) layRailway(true, checkRailwayPosition(true, n, alongI));
}

/// A line for one of several railways that spread evenly over the map, or 0.
int WorldGenerator::checkRailwayPosition(bool alongI, int number, int count) {
    constexpr int tries = 100;
    int across = alongI ? map_.gridSizeY : map_.gridSizeX;
    int band = across / count;
    for (int n = 0; n < tries; ++n) {
        int drawn = random_.range(number * band, std::min((number + 1) * band, across - 10));
        // Lines lie at 2 modulo 3: 99, 100 and 101 all give 101. The smallest is 2, which leaves 0
        // free to mean that no line was found.
        int line = drawn / 3 * 3 + 2;
        if (isRailwayPossible(alongI, line)) return line;
    }
    return 0;
}

/// Enough land, and no harbour, town or city on the whole line.
bool WorldGenerator::isRailwayPossible(bool alongI, int line) const {
    int length = alongI ? map_.gridSizeX : map_.gridSizeY;
    int land = 0;
    for (int along = 0; along < length; ++along) {
        Cell cell = alongI ? Cell{along, line} : Cell{line, along};
        int area = map_.gebied(cell.i, cell.j);
        if (map_.region(cell.i, cell.j) <= Region::town) return false;
        if (area == Area::yachtHarbour || area == Area::industrialHarbour) return false;
        // Adds up land over the whole line, in however many pieces; layRailway measures each
        // stretch by itself.
        land += map_.continentNumber(cell.i, cell.j) != oceanLevel;
    }
    return land >= shortestRailway;
}

/// Lays track on every stretch of land that is long enough, from coast to coast, with a platform at either end.
void WorldGenerator::layRailway(bool alongI, int line) {
    if (line == 0) return;
    int length = alongI ? map_.gridSizeX : map_.gridSizeY;
    auto cell = [&](int along, int lateral) { return alongI ? Cell{along, lateral} : Cell{lateral, along}; };
    auto isLand = [&](int along) {
        Cell c = cell(along, line);
        return !isShore(c.i, c.j);
    };
    auto buildPlatform = [&](int from) {
        for (int along = from; along < from + platformLength; ++along) {
            for (int lateral : {line, alongI ? line + 1 : line - 1}) {
                Cell c = cell(along, lateral);
                map_.gebied.set(c.i, c.j, Area::platform);
            }
        }
    };
    for (int begin = 0; begin < length; ++begin) {
        if (!isLand(begin)) continue;
        int end = begin;
        while (end < length && isLand(end)) ++end;
        // A stretch that runs off the far edge of the map gets no track. From begin 20 to end 130,
        // track covers 21 to 129, with platforms on 21 to 25 and 125 to 129.
        if (end - begin >= shortestRailway && end < length) {
            for (int along = begin + 1; along < end; ++along) {
                Cell c = cell(along, line);
                map_.landMatrix.set(c.i, c.j, false);
                map_.railwayMatrix.set(c.i, c.j, true);
            }
            buildPlatform(begin + 1);
            buildPlatform(end - platformLength);
            map_.trainLines.push_back({cell(begin, line), cell(end, line), alongI});
        }
        // The cell at end is known not to be land, so the loop may step over it.
        begin = end;
    }
}

}  // namespace game
