// Answers questions about places in the world.

#include "world/Grid.h"
#include "world/cells.h"

namespace game {

// Each horizontal axis takes its shorter way by itself, so a path may cross one edge and not the
// other; height never wraps.
float Grid::wayBetween(const vec3& from, const vec3& to) const {
    const auto shorter = [this](float way, int cells) {
        // Matches the distance by which wrap() carries the player. With 100 cells and a window of
        // 10 the round is 80 cells, so a way of 70 counts as 10.
        const auto round = static_cast<float>(cellSize * (cells - 2 * gridSizeCar));
        return std::min(std::abs(way), std::abs(round - std::abs(way)));
    };
    return glm::length(vec3(shorter(to.x - from.x, gridSizeX), to.y - from.y, shorter(to.z - from.z, gridSizeY)));
}

bool Grid::isInOcean(Cell cell) const {
    return waterMatrix(cell.i, cell.j);
}

bool Grid::isAboveRocks(Cell cell) const {
    return gebied(cell.i, cell.j) == Area::rock;
}

// Probes just the four cells exactly `range` away; a road closer by or off the axes goes
// unnoticed.
bool Grid::isNearRoadMP(Cell from, int range) const {
    const auto [i, j] = from;
    for (Cell cell : {Cell{i + range, j}, {i - range, j}, {i, j + range}, {i, j - range}}) {
        if (!contains(cell)) return true;
        if (roadGrid(cell.i, cell.j) || (wegMatrix(cell.i, cell.j) && landMatrix(cell.i, cell.j))) return true;
    }
    return false;
}

Cell Grid::getNearesRoadPosition(Cell from, int range) {
    const auto [i, j] = from;
    for (;; ++range) {
        const Cell probes[] = {{i + range, j}, {i - range, j}, {i, j + range}, {i, j - range}};
        // Ends the widening search: once one probe leaves the map, a random inland road is
        // returned, even if another probe lies on a road.
        for (Cell cell : probes)
            if (!contains(cell)) return pickRoadPosMP();
        // At equal distance a roadGrid cell in any direction wins over a wegMatrix cell.
        for (const Layer* roads : {&roadGrid, &wegMatrix})
            for (Cell cell : probes)
                if ((*roads)(cell.i, cell.j) && landMatrix(cell.i, cell.j) &&
                    continentNumber(cell.i, cell.j) != oceanLevel)
                    return cell;
    }
}

Cell Grid::pickRoadPosMP() {
    constexpr int scans = 101, margin = 10;
    platform::Random& random = engine().random;
    auto isFit = [this](int i, int j) {
        const int area = gebied(i, j);
        return wegMatrix(i, j) && continentNumber(i, j) != oceanLevel &&
               (area < Area::yachtHarbour || area > Area::rock) && region(i, j) >= regionMin &&
               region(i, j) <= regionMax && amountRoadsConnected(i, j, 1) <= 3 && !isNearOcean(i, j, margin);
    };
    // A scan runs from its random start to the high edges without wrapping, and may skip rows, so
    // one miss proves little.
    for (int scan = 0; scan < scans; ++scan) {
        const int firstI = random.range(margin, gridSizeX - margin - 1);
        const int firstJ = random.range(margin, gridSizeY - margin - 1);
        const int step = random.range(1, 3);
        for (int i = firstI; i < gridSizeX - margin - 1; i += step)
            for (int j = firstJ; j < gridSizeY - margin - 1; j += step)
                if (isFit(i, j)) return {i, j};
    }
    return {0, 0};
}

vec3 Grid::getTaxiTargetPos() {
    constexpr int tries = 20, distance = 20;
    const int here = xPositie / cellSize, there = zPositie / cellSize;
    for (int n = 0; n < tries; ++n) {
        const int direction = engine().random.range(0, 4);
        const int side = direction % 2 == 0 ? distance : -distance;
        for (int along = -distance; along < distance; ++along) {
            // Directions 0 and 1 fix the column 20 cells to either side, the others the row. From
            // (50, 60), direction 1 walks i = 30, j = 40 to 79, and the first road wins.
            Cell cell = direction < 2 ? Cell{here + side, there + along} : Cell{here + along, there + side};
            if (isRoad(cell.i, cell.j)) return middleOf(cell);
        }
    }
    return vec3(0);
}

int Grid::determineRegionBoat() const {
    constexpr int margin = 3;
    const int firstI = xPositieOud / cellSize - gridSizeCar / 2, firstJ = zPositieOud / cellSize - gridSizeCar / 2;
    // Leaves out the window's outer cells: with a side of 10, offsets 3 to 6 remain, the middle 4
    // by 4.
    for (int a = margin; a < gridSizeCar - margin; ++a)
        for (int b = margin; b < gridSizeCar - margin; ++b)
            if (gebied(firstI + a, firstJ + b) != Area::none) return 2;
    return 0;
}

}  // namespace game
