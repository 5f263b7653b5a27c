/*
 * Lays blocks of streets on the islands and joins those that are cut off to the other roads.
 * determineRoadGrid chooses size and kind for the blocks near each island point; buildBlock then
 * writes zones, regions and streets cell by cell into map_ and records the rectangle in blocks_.
 * joinTowns reads blocks_, so it has to run after that: it floods the roads from one corner of a
 * block and, where they lead nowhere, looks for the nearest road outside. isShore and backToLand
 * work as a pair that turns sea, beach and rock into ground of the island's level.
 */
#include <algorithm>
#include <unordered_set>

#include "world/generation/lattice.h"
#include "world/generation/worldGenerator.h"

namespace game {

void WorldGenerator::determineRoadGrid() {
    constexpr int blocksPerPoint = 3, specialBlocks = 2;
    int islands = static_cast<int>(map_.islands.size());
    int missing = specialBlocks;
    for (int row = 0; row < islands; ++row) {
        // The threshold rises with the row and reaches 100 at the last island: with 3 islands it
        // is 66, 83 and 100.
        bool isOpen =
            random_.range(0, 100) < 50 + (row + 1) * 50 / islands;  // to a special block, of which it may have one
        bool hasSpecial = false;
        int points = settings_.isRoyale ? 1 : Island::discs + 1;
        for (int k = 0; k < points; ++k) {
            for (int n = 0; n < blocksPerPoint; ++n) {
                bool isMainPoint = k == Island::discs;
                // isOpen is tested after the draw, so a closed island uses up a random number here
                // just as an open one does.
                bool isDrawn = !isMainPoint && random_.range(0, 100) <= 29 && isOpen;
                // Forces the block on the last try before the main point when the islands left,
                // this one included, are no more than the blocks missing. With 2 missing, each of
                // the last two islands has to give one.
                bool isLastChance = k == Island::discs - 1 && n == blocksPerPoint - 1 && islands - row <= missing;
                bool isSpecial = (isDrawn || isLastChance) && !hasSpecial && missing > 0;
                if (isSpecial) {
                    hasSpecial = true;
                    --missing;
                }
                int size = streetPitch * (isMainPoint ? 4 : isSpecial ? 3 : 2);
                buildBlock(map_.islands[row].points[k], size, isSpecial, map_.islands[row].level);
            }
        }
    }
}

/// A rectangle of streets near the point: a city core where it is large enough, town around it.
void WorldGenerator::buildBlock(Cell point, int size, bool isSpecial, int level) {
    // The offset shifts the low edge back by half the size on average terms: at size 40 a
    // getRandom() of 0.5 gives -20, which centres the block on the point before it snaps to the
    // streets.
    auto place = [&](int coordinate) {
        float offset = (getRandom() - 0.5f) * static_cast<float>(size) - static_cast<float>(size / 2);
        return snapToStreets(coordinate + static_cast<int>(offset)) + 1;
    };
    int x0 = place(point.i);
    int y0 = place(point.j);
    int xMin = std::max(x0, 1), xMax = std::min(x0 + size, map_.gridSizeX - 2);
    int yMin = std::max(y0, 1), yMax = std::min(y0 + size, map_.gridSizeY - 2);
    blocks_.push_back({xMin, xMax, yMin, yMax});
    // The core begins one pitch inside each edge. In a block that the map's edge doesn't clip, a
    // size of 2 pitches leaves a core of one cell, 3 pitches a square of one pitch plus 1, and 4
    // pitches two pitches plus 1.
    auto isCore = [&](int i, int j) {
        return i >= xMin + streetPitch && i <= xMax - streetPitch && j >= yMin + streetPitch && j <= yMax - streetPitch;
    };

    // The limits keep buildRim inside the grid, since it reaches from i - 3 to i + 2. Both loops
    // must ascend: buildStreet also writes to i - 1 and j - 1, and those cells have to be cleared
    // before, not after.
    for (int j = std::max(yMin, 3); j <= std::min(yMax, map_.gridSizeY - 4); ++j) {
        for (int i = std::max(xMin, 3); i <= std::min(xMax, map_.gridSizeX - 4); ++i) {
            map_.wegMatrix.set(i, j, false);  // long roads end at the block
            bool isRim = i == xMin || i == xMax || j == yMin || j == yMax;
            if (isRim) buildRim(i, j, level);
            if ((i == xMin || i == xMax) && (j == yMin || j == yMax)) {
                // The rim's street covers xMin - 1 and xMin, or xMax - 1 and xMax, so the first
                // cell outside it is xMin - 2 or xMax + 1. The mark outlasts later calls of
                // buildRim, because backToLand drops only beach and rock.
                map_.gebied.set(i == xMin ? i - 2 : i + 1, j == yMin ? j - 2 : j + 1, Area::corner);
            }

            if (map_.border(i, j)) {
                // the strip between two islands stays as it is, but for its streets
            } else if (isCore(i, j) || map_.cityZoneMatrix(i, j)) {
                bool isMiddle = i == (xMin + xMax) / 2 && j == (yMin + yMax) / 2;
                if (isMiddle && xMax - xMin > 40) map_.reverbZones.push_back({i, j});
                map_.cityZoneMatrix.set(i, j, true);
                map_.townZoneMatrix.set(i, j, false);
                map_.waterMatrix.set(i, j, false);
                backToLand(i, j, level);
                map_.region.set(i, j, Region::city);
                if (isSpecial) {
                    map_.riverMatrix.set(i, j, false);
                    if (i == xMin + streetPitch && j == yMin + streetPitch) generateSpecialAt(i, j);
                }
            } else {
                map_.townZoneMatrix.set(i, j, true);
                if (isShore(i, j)) backToLand(i, j, level);
                map_.region.set(i, j, Region::town);
                // Streets lie on the remainders 0 and 1, and 2 is the cell beside them, so 3 is
                // the first cell behind that strip, met once between two streets.
                if (i % streetPitch == 3 && j % streetPitch == 3 && map_.gebied(i, j) < Area::firstSpecial) {
                    create6x6Matrix(i, j);
                }
            }

            if (i % streetPitch == 1 || j % streetPitch == 1) buildStreet(i, j, level, isRim);
        }
    }
}

/// Makes a margin of town around a cell of the block's edge.
void WorldGenerator::buildRim(int i, int j, int level) {
    // The 2x2 squares together span i - 3 to i + 2, which is two cells of town on either side of
    // the street.
    for (int k = i - 3; k <= i + 1; ++k) {
        for (int l = j - 3; l <= j + 1; ++l) {
            if (map_.cityZoneMatrix(k, l)) continue;
            // Read before the loop, because its first cell is this very one: once that is land,
            // the other three would no longer be converted.
            bool wasShore = isShore(k, l);
            for (Cell cell : {Cell{k, l}, Cell{k + 1, l}, Cell{k, l + 1}, Cell{k + 1, l + 1}}) {
                if (wasShore) backToLand(cell.i, cell.j, level);
                map_.townZoneMatrix.set(cell.i, cell.j, true);
                map_.region.set(cell.i, cell.j, Region::town);
            }
        }
    }
}

void WorldGenerator::buildStreet(int i, int j, int level, bool isRim) {
    bool wasShore = isShore(i, j);
    for (Cell cell : {Cell{i - 1, j - 1}, Cell{i, j - 1}, Cell{i - 1, j}, Cell{i, j}}) {
        map_.wegMatrix.set(cell.i, cell.j, true);
        if (wasShore) backToLand(cell.i, cell.j, level);
        // Streets on the rim stay out of roadGrid, except for the cells where an inner street runs
        // into them.
        if (!isRim) map_.roadGrid.set(cell.i, cell.j, true);
    }
}

/// A canal will run around every town, so a town that no long road happens to cross needs a road out.
void WorldGenerator::joinTowns() {
    for (const Block& block : blocks_) {
        // An empty set means that the roads lead out, or that the corner itself is no road; the
        // block is left alone in both cases.
        std::unordered_set<int> cutOff = cutOffRoads({block.xMin, block.yMin});
        if (cutOff.empty()) continue;
        Cell from, to;
        int shortest = map_.gridSizeX;
        auto search = [&](Cell street, Cell step) {
            // Walks straight out from the block's edge and gives up at the sea or at a road of the
            // same cut-off network. The bound shrinks with each find, so a later ray counts only
            // if it is strictly shorter.
            for (int n = 1; n < shortest; ++n) {
                Cell cell = {street.i + n * step.i, street.j + n * step.j};
                if (cutOff.contains(numberOf(cell)) || map_.continentNumber(cell.i, cell.j) == oceanLevel) return;
                if (!map_.wegMatrix(cell.i, cell.j)) continue;
                from = street;
                to = cell;
                shortest = n;
            }
        };
        for (int i = block.xMin; i <= block.xMax; i += streetPitch) {
            search({i - 1, block.yMin - 1}, {0, -1});
            search({i - 1, block.yMax}, {0, 1});
        }
        for (int j = block.yMin; j <= block.yMax; j += streetPitch) {
            search({block.xMin - 1, j - 1}, {-1, 0});
            search({block.xMax, j - 1}, {1, 0});
        }
        layHarbourRoad(from, to);
    }
}

/// All roads that can be reached from a street, by their cells' numbers. None when a good stretch of them lies outside
/// towns, since then they lead everywhere.
std::unordered_set<int> WorldGenerator::cutOffRoads(Cell street) const {
    constexpr int enough = 2000;
    int outside = 0;
    std::unordered_set<int> seen;
    std::vector<Cell> front = {street};
    // Flood fill with a stack of its own. Cells are tested when they are taken off, so one may
    // wait there several times but is counted once. The search ends early at the 2000th road cell
    // outside towns; with 1999 the network still counts as cut off.
    while (!front.empty()) {
        auto [i, j] = front.back();
        front.pop_back();
        if (!map_.wegMatrix(i, j) || map_.continentNumber(i, j) == oceanLevel) continue;
        if (!seen.insert(numberOf({i, j})).second) continue;
        outside += map_.region(i, j) >= Region::innerCountryside;
        if (outside >= enough) return {};
        front.insert(front.end(), {{i + 1, j}, {i - 1, j}, {i, j + 1}, {i, j - 1}});
    }
    return seen;
}

bool WorldGenerator::isShore(int i, int j) const {
    int area = map_.gebied(i, j);
    return map_.continentNumber(i, j) == oceanLevel || area == Area::beach || area == Area::rock;
}

// Leaves landMatrix alone under a river, and keeps marks other than beach and rock, such as
// corners.
void WorldGenerator::backToLand(int i, int j, int level) {
    map_.continentNumber.set(i, j, static_cast<uint8_t>(level));
    map_.waterMatrix.set(i, j, false);
    if (!map_.riverMatrix(i, j)) map_.landMatrix.set(i, j, true);
    int area = map_.gebied(i, j);
    if (area == Area::beach || area == Area::rock) map_.gebied.set(i, j, Area::none);
}

}  // namespace game
