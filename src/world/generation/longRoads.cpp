#include <algorithm>

#include "world/generation/worldGenerator.h"

namespace game {

void WorldGenerator::determineRoadsExtra() {
    float density = 30 + 8 * getRandom();
    int cooldown = 0;  // steps before the next jog; roads share it
    for (bool alongI : {true, false}) {
        int across = alongI ? map_.gridSizeY : map_.gridSizeX;
        int roads = static_cast<int>(density * static_cast<float>(across) / 4000);
        std::vector<int> starts;
        for (int n = 0; n < roads; ++n) {
            starts.push_back(roadStart(across, starts));
            drawLongRoad(alongI, starts.back(), cooldown);
        }
    }
    settleShoreRoads();
}

/// A road from one edge of the map to the other, which now and then jogs sideways, but never far from its start. It is
/// laid in squares of two by two cells, and where one isn't wholly on land, there is none: the road ends at the shore
/// and begins anew on the other side.
void WorldGenerator::drawLongRoad(bool alongI, int start, int& cooldown) {
    constexpr int jogEvery = 6, jogPause = 10, reach = 12;
    int length = alongI ? map_.gridSizeX : map_.gridSizeY;
    int across = alongI ? map_.gridSizeY : map_.gridSizeX;
    auto stamp = [&](int along, int lateral) {
        if (along % 2 || lateral % 2) return;
        layRoadSquare(alongI ? Cell{along, lateral} : Cell{lateral, along});
    };

    int position = start;
    for (int along = 0; along < length - 1; ++along) {
        int chance = static_cast<int>(getRandom() * 100);
        bool mayJog =
            chance >= 71 && along % jogEvery == 0 && cooldown == 0 && position >= 17 && position < across - 18;
        if (!mayJog) {
            if (cooldown > 0) --cooldown;
            stamp(along, position);
            continue;
        }
        int target = position;
        int direction = static_cast<int>(getRandom() * 100);
        if (direction < 50 && position < start + reach) {
            target = static_cast<int>(static_cast<float>(position + 6) + getRandom() * 10);
        } else if (direction > 50 && position > start - reach) {
            target = static_cast<int>(static_cast<float>(position - 16) + getRandom() * 10);
        }
        if (target != position) target = (target + jogEvery - 1) / jogEvery * jogEvery;
        cooldown = jogPause;
        int step = target < position ? -1 : 1;
        for (int lateral = position; lateral != target + step; lateral += step) stamp(along, lateral);
        position = target;
    }
}

bool WorldGenerator::layRoadSquare(Cell corner) {
    auto [i, j] = corner;
    const Cell square[] = {{i, j}, {i + 1, j}, {i, j + 1}, {i + 1, j + 1}};
    auto isLand = [this](Cell cell) { return map_.continentNumber(cell.i, cell.j) != oceanLevel; };
    if (!std::ranges::all_of(square, isLand)) return false;
    for (Cell cell : square) map_.wegMatrix.set(cell.i, cell.j, true);
    return true;
}

/// Where a road jogs along the shore, the square in its corner can be missing: it would seem to end there, though it
/// goes on. The corner on the other side joins it again. A square left alone on a cape is no road.
void WorldGenerator::settleShoreRoads() {
    const Layer& road = map_.wegMatrix;
    for (int i = 2; i < map_.gridSizeX - 2; i += 2)
        for (int j = 2; j < map_.gridSizeY - 2; j += 2) {
            if (!road(i, j)) continue;
            for (int side : {-2, 2}) {
                const Cell ahead{i + 2, j}, beside{i, j + side};
                if (road(i + 2, j + side) && !road(ahead.i, ahead.j) && !road(beside.i, beside.j))
                    layRoadSquare(ahead) || layRoadSquare(beside);
            }
            if (road(i + 2, j) || road(i - 2, j) || road(i, j + 2) || road(i, j - 2)) continue;
            for (Cell cell : {Cell{i, j}, Cell{i + 1, j}, Cell{i, j + 1}, Cell{i + 1, j + 1}})
                map_.wegMatrix.set(cell.i, cell.j, false);
        }
}

/// The line on which a road begins: a drawn one, or the middle of the map when an earlier road of its direction begins
/// near by. The middle is taken from the lattice on which roads lie after their first jog, else two could run side by
/// side.
int WorldGenerator::roadStart(int across, const std::vector<int>& earlier) {
    constexpr int near = 60;  // cells
    int start = static_cast<int>(64 + getRandom() * static_cast<float>(across - 130)) / 4 * 4;
    bool isTaken =
        std::ranges::any_of(earlier, [&](int other) { return other >= start - near && other < start + near; });
    return isTaken ? across / 2 / 6 * 6 : start;
}

}  // namespace game
