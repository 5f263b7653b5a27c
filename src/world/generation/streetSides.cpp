/*
 * Decides what stands beside the streets and writes it as marks into map_.gebied.
 * determine2x2AtTowns reserves squares for larger buildings, markSidewalks marks kerbs, corners
 * and crossings, markPlots scatters single plots, and settleCorners turns corners without a proper
 * junction into sidewalk. The passes compete for unmarked cells, so their order matters: the
 * squares need free cells right beside a road, which markSidewalks may claim too, and markPlots
 * looks for the sidewalk marks to find what lies behind them.
 */
#include <algorithm>
#include <iterator>

#include "world/generation/worldGenerator.h"

namespace game {

void WorldGenerator::determine2x2AtTowns() {
    // Looking two cells back keeps blocks in the same row apart. After one on i = 10 and 11, the
    // starts 12 and 13 fail because they find it at i - 2, and 14 is the first that can pass.
    auto isBuildable = [this](int k, int l) {
        return map_.landMatrix(k, l) && map_.gebied(k, l) == Area::none && !map_.wegMatrix(k, l) &&
               map_.gebied(k - 2, l) != Area::block2x2 && map_.gebied(k, l - 2) != Area::block2x2;
    };
    for (int i = 2; i < map_.gridSizeX - 2; ++i) {
        for (int j = 2; j < map_.gridSizeY - 2; ++j) {
            if (!map_.townZoneMatrix(i, j)) continue;
            if (!isBuildable(i, j) || !isBuildable(i, j + 1) || !isBuildable(i + 1, j) || !isBuildable(i + 1, j + 1)) {
                continue;
            }
            if (!canPlace2x2(i, j)) continue;
            // The two draws together give 30% of 80%, so 24% of the places that fit. The second
            // number is drawn only when the first one passes.
            bool isChosen = random_.range(0, 100) <= 29 && random_.range(0, 100) <= 79;
            if (!isChosen) continue;
            for (Cell cell : {Cell{i, j}, Cell{i, j + 1}, Cell{i + 1, j}, Cell{i + 1, j + 1}}) {
                map_.gebied.set(cell.i, cell.j, Area::block2x2);
            }
        }
    }
}

/// A block of 2x2 cells with its lowest cell here has a road along one side, and none around that side's corners.
bool WorldGenerator::canPlace2x2(int i, int j) const {
    const Layer& road = map_.wegMatrix;
    if (road(i, j) || map_.roadGrid(i, j)) return false;
    // The square covers i and i + 1, so this reads the cell next to it on the low side and the
    // second cell beyond it on the high side.
    bool isFreeAlongI = !road(i - 1, j) && !road(i + 3, j);
    bool isFreeAlongJ = !road(i, j - 1) && !road(i, j + 3);
    // One line for each side that the road may be on. On the low sides the row next to the square
    // is enough; on the high sides both rows of a street two cells wide must be there.
    return (isFreeAlongI && road(i, j - 1) && road(i + 1, j - 1)) ||
           (isFreeAlongJ && road(i - 1, j) && road(i - 1, j + 1)) ||
           (isFreeAlongI && road(i, j + 2) && road(i, j + 3) && road(i + 1, j + 2) && road(i + 1, j + 3)) ||
           (isFreeAlongJ && road(i + 2, j) && road(i + 3, j) && road(i + 2, j + 1) && road(i + 3, j + 1));
}

void WorldGenerator::markSidewalks() {
    for (int i = 3; i < map_.gridSizeX - 3; ++i) {
        for (int j = 3; j < map_.gridSizeY - 3; ++j) {
            if (!map_.cityZoneMatrix(i, j) && !map_.townZoneMatrix(i, j)) continue;
            int roads = map_.amountRoadsConnectedAll(i, j);
            bool isRoad = map_.wegMatrix(i, j);
            bool isCorner = roads == 5 && !isRoad && !map_.roadGrid(i, j);
            bool isCrossing = map_.amountRoadsConnected(i, j, 1) == 3 && map_.amountRoadsConnected(i, j, 2) != 3 &&
                              map_.checkIfPedestianCross(i, j);
            // sidewalkMatrix is set whatever the ground or mark is, and from a single road on. The
            // mark in gebied below is stricter: it needs land and at least two roads, a corner or
            // a crossing.
            if ((roads >= 1 && roads <= 3 && !isRoad) || isCorner || isCrossing) map_.sidewalkMatrix.set(i, j, true);

            int area = map_.gebied(i, j);
            // Marks up to and including firstSpecial stay, while higher ones may be overwritten by
            // a sidewalk or corner.
            if (!map_.landMatrix(i, j) || (area != Area::none && area <= Area::firstSpecial)) continue;
            if ((roads == 2 || roads == 3) && !isRoad) {
                map_.gebied.set(i, j, Area::sidewalk);
            } else if (isCorner) {
                map_.gebied.set(i, j, Area::corner);
            } else if (isCrossing) {
                map_.gebied.set(i, j, Area::sidewalk);
            }
        }
    }
}

/// Sets single cells aside by chance, so that what comes later leaves gaps.
void WorldGenerator::markPlots() {
    constexpr Cell directions[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    auto anyDirection = [&](auto test) { return std::any_of(std::begin(directions), std::end(directions), test); };
    // The margin of 2 is what the look at i + 2 * d.i and j + 2 * d.j needs.
    for (int i = 2; i < map_.gridSizeX - 2; ++i) {
        for (int j = 2; j < map_.gridSizeY - 2; ++j) {
            if (!map_.landMatrix(i, j) || map_.gebied(i, j) != Area::none) continue;
            // One number per free land cell serves all the cases below. In a city, 30 gives a plot
            // behind a sidewalk or a plain city plot; 60 gives only the former, and 95 nothing.
            int chance = random_.range(0, 100);
            bool isRoad = map_.wegMatrix(i, j);
            bool isCity = map_.cityZoneMatrix(i, j), isTown = map_.townZoneMatrix(i, j);
            if (chance > (isCity || isTown ? 89 : 9)) continue;  // above all that follow
            // The sidewalk and the road must lie in the same direction, one and two cells away, so
            // a cell at the end of a sidewalk doesn't count.
            bool isBehindSidewalk = anyDirection([&](Cell d) {
                return map_.gebied(i + d.i, j + d.j) == Area::sidewalk && map_.wegMatrix(i + 2 * d.i, j + 2 * d.j);
            });
            uint8_t mark = Area::none;
            // A cell behind a sidewalk that is a road, or lies outside city and town, gets no mark
            // at all: it doesn't go on to the beach or the chances below.
            if (isBehindSidewalk) {
                if (!isRoad && (isCity || isTown)) mark = Area::plotBehindSidewalk;
            } else if (anyDirection([&](Cell d) { return map_.gebied(i + d.i, j + d.j) == Area::beach; })) {
                if (chance <= 9) mark = Area::plotAtBeach;
            } else if (!isRoad) {
                if (isCity && chance <= 49) {
                    mark = Area::plotInCity;
                } else if (isTown && chance <= 29) {
                    mark = Area::plotInTown;
                } else if (!map_.border(i, j) && chance <= 9) {
                    mark = Area::plotElsewhere;
                }
            }
            // Works as a test for "no mark chosen" only as long as Area::none is 0.
            if (mark) map_.gebied.set(i, j, mark);
        }
    }
}

/// Only where two streets meet, or where one ends diagonally across, is there a corner to build.
void WorldGenerator::settleCorners() {
    auto isStreet = [this](int i, int j) { return map_.wegMatrix(i, j) || map_.roadGrid(i, j); };
    for (int i = 0; i < map_.gridSizeX; ++i) {
        for (int j = 0; j < map_.gridSizeY; ++j) {
            if (map_.gebied(i, j) != Area::corner) continue;
            // Needs a street on the i axis and one on the j axis; two on the same axis are a
            // straight road. The tests read only roads, which this pass doesn't change, so the
            // order of the cells has no influence.
            bool streetsMeet = (isStreet(i - 1, j) || isStreet(i + 1, j)) && (isStreet(i, j - 1) || isStreet(i, j + 1));
            if (!streetsMeet && map_.amountRoadsConnectedAll(i, j) != 1) map_.gebied.set(i, j, Area::sidewalk);
        }
    }
}

}  // namespace game
