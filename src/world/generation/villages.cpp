/*
 * Lays winding lanes from the main roads of the inner countryside and marks plots for large
 * buildings beside them. determineVillages picks a start on a road, buildVillage walks from there
 * and calls itself for branches, and determineDirection chooses each step. All of them work on
 * map_ directly, so a lane already laid limits those that come later. determine2x2AtVillages reads
 * the finished lanes and therefore has to run after determineVillages.
 */
#include <algorithm>
#include <array>

#include "world/generation/worldGenerator.h"

namespace game {

namespace {

constexpr std::array<Cell, 4> directions = {{{1, 0}, {-1, 0}, {0, 1}, {0, -1}}};
// Lies outside the indices 0 to 3 of directions, so it must be tested before it is used as one.
constexpr int noDirection = 5;

}  // namespace

void WorldGenerator::determineVillages() {
    constexpr int villages = 500, margin = 10;
    // Where a village may start, column by column. No village changes that, so one pass serves all of them.
    std::vector<std::vector<int>> starts(map_.gridSizeX);
    for (int i = margin; i < map_.gridSizeX - margin - 1; ++i) {
        for (int j = margin; j < map_.gridSizeY - margin - 1; ++j) {
            if (map_.wegMatrix(i, j) && map_.region(i, j) == Region::innerCountryside && !map_.waterMatrix(i, j) &&
                !map_.riverMatrix(i, j) && !map_.railwayMatrix(i, j) && map_.gebied(i, j) == Area::none) {
                starts[i].push_back(j);
            }
        }
    }
    for (int n = 0; n < villages; ++n) {
        int i = random_.range(margin, map_.gridSizeX - margin - 1);
        int from = random_.range(margin, map_.gridSizeY - margin - 1);
        int size = random_.range(30, 50);
        int step = random_.range(1, 3);
        for (; i < map_.gridSizeX - margin - 1; i += step) {
            // The rows in a column are in rising order, so this finds the lowest that fits. With
            // from = 40 and step = 3 it accepts 40, 43, 46 and so on. If no column has one, this
            // village is left out.
            auto start = std::find_if(starts[i].begin(), starts[i].end(),
                                      [&](int j) { return j >= from && (j - from) % step == 0; });
            if (start == starts[i].end()) continue;
            buildVillage({i, *start}, size);
            break;
        }
    }
}

/// A winding road of at most `size` cells, with branches that take their cells from it.
void WorldGenerator::buildVillage(Cell cell, int size) {
    int direction = 0;
    for (int k = 0; k < size; ++k) {
        direction = determineDirection(cell, k == 0, direction);
        // A dead end stops this road early. In a branch it ends just the branch, and the road it
        // left goes on.
        if (direction == noDirection) return;
        cell = {cell.i + directions[direction].i, cell.j + directions[direction].j};
        map_.villageRoad.set(cell.i, cell.j, true);
        if (random_.range(0, 100) < 20) {
            // The branch takes half of what is left. With size 40 and k = 10, eleven cells are
            // laid, the branch may take 15 and size drops to 25, which leaves 14 here: 40
            // together.
            int branch = (size - k) / 2;
            buildVillage(cell, branch);
            size -= branch;
        }
    }
}

/// The next direction of a village road: mostly straight on, apart from other roads, and never on taken ground.
int WorldGenerator::determineDirection(Cell cell, bool isFirstStep, int previous) {
    // isOpenGround lets a step go onto plotElsewhere, but from such a cell the lane does not go
    // on.
    if (map_.gebied(cell.i, cell.j) != Area::none) return noDirection;
    std::vector<int> left = {0, 1, 2, 3};
    while (!left.empty()) {
        auto chosen = std::find(left.begin(), left.end(), previous);
        // The previous direction is kept in 80 of 100 cases, and the free choice can hit it again.
        // Once it has been tried and erased, the choice is among the rest.
        if (chosen == left.end() || random_.range(0, 100) >= 80) {
            chosen = left.begin() + random_.range(0, static_cast<int>(left.size()));
        }
        int direction = *chosen;
        int i = cell.i + directions[direction].i, j = cell.j + directions[direction].j;
        bool isFree = map_.region(i, j) == Region::innerCountryside && !map_.railwayMatrix(i, j) &&
                      !map_.wegMatrix(i, j) && !map_.roadGrid(i, j) && !map_.villageRoad(i, j) &&
                      !map_.riverMatrix(i, j) && isOpenGround(i, j);
        // The first step leaves a road or lane, so touching a main road is allowed there. Later
        // steps must keep clear of one.
        if (isFree && (isFirstStep || map_.amountRoadsConnectedAll(i, j) == 0) &&
            map_.amountVillageRoadConnected(i, j) < 3) {
            return direction;
        }
        left.erase(chosen);
    }
    return noDirection;
}

/// Ground in the countryside that nothing else has taken.
bool WorldGenerator::isOpenGround(int i, int j) const {
    int area = map_.gebied(i, j);
    return !map_.waterMatrix(i, j) && (area == Area::none || area == Area::plotElsewhere);
}

/// Large buildings in the corners between a village road and the main road.
void WorldGenerator::determine2x2AtVillages() {
    const Layer& road = map_.wegMatrix;
    const Layer& lane = map_.villageRoad;
    auto isBlock = [this](int i, int j) { return map_.gebied(i, j) == Area::block2x2; };
    // (i, j) is the lowest cell of the block, which covers i + 1 and j + 1 as well. The bounds
    // keep the cells around it, from i - 1 to i + 2, on the map.
    for (int i = 2; i < map_.gridSizeX - 2; ++i) {
        for (int j = 2; j < map_.gridSizeY - 2; ++j) {
            if (map_.region(i, j) != Region::innerCountryside || map_.border(i, j)) continue;
            // The main road has to be on one axis and the lane on the other, otherwise the block
            // is not in a corner between them.
            bool isCorner = ((road(i + 2, j) || road(i - 1, j)) && (lane(i, j - 1) || lane(i, j + 2))) ||
                            ((road(i, j - 1) || road(i, j + 2)) && (lane(i + 2, j) || lane(i - 1, j)));
            if (!isCorner || !check2x2Possible(i, j)) continue;
            if (isBlock(i - 1, j) || isBlock(i + 2, j) || isBlock(i, j - 1) || isBlock(i, j + 2)) continue;
            for (Cell cell : {Cell{i, j}, Cell{i, j + 1}, Cell{i + 1, j}, Cell{i + 1, j + 1}}) {
                map_.gebied.set(cell.i, cell.j, Area::block2x2);
            }
        }
    }
}

bool WorldGenerator::check2x2Possible(int i, int j) const {
    const Layer& road = map_.wegMatrix;
    for (Cell cell : {Cell{i, j}, Cell{i, j + 1}, Cell{i + 1, j}, Cell{i + 1, j + 1}}) {
        if (map_.region(cell.i, cell.j) != Region::innerCountryside || map_.railwayMatrix(cell.i, cell.j) ||
            map_.waterMatrix(cell.i, cell.j) || map_.riverMatrix(cell.i, cell.j) || road(cell.i, cell.j) ||
            map_.villageRoad(cell.i, cell.j) || !isOpenGround(cell.i, cell.j)) {
            return false;
        }
    }
    constexpr int half = WorldMap::generationWindow / 2;
    // No other large building may lie in this window, so blocks found earlier in the scan keep
    // later ones at a distance.
    for (int k = i - half; k < i + half; ++k) {
        for (int l = j - half; l < j + half; ++l) {
            if (map_.gebied(k, l) == Area::block2x2) return false;
        }
    }
    // These are the eight cells along the block's four sides. A road along one side gives 2 and
    // passes; roads along two sides give 4 and do not.
    int roadsBesideBlock = road(i, j - 1) + road(i + 1, j - 1) + road(i, j + 2) + road(i + 1, j + 2) + road(i - 1, j) +
                           road(i - 1, j + 1) + road(i + 2, j) + road(i + 2, j + 1);
    return roadsBesideBlock <= 2 && map_.amountRoadsConnectedAll(i, j) > 2;
}

}  // namespace game
