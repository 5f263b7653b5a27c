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
}

/// A road from one edge of the map to the other, which now and then jogs sideways, but never far from its start. It is
/// laid in squares of two by two cells, and where one isn't wholly on land, there is none: the road ends at the shore
/// and begins anew on the other side.
void WorldGenerator::drawLongRoad(bool alongI, int start, int& cooldown) {
    constexpr int jogEvery = 6, jogPause = 10, reach = 12;
    int length = alongI ? map_.gridSizeX : map_.gridSizeY;
    int across = alongI ? map_.gridSizeY : map_.gridSizeX;
    auto isLand = [this](Cell cell) { return map_.continentNumber(cell.i, cell.j) != oceanLevel; };
    auto stamp = [&](int along, int lateral) {
        if (along % 2 || lateral % 2) return;
        auto [i, j] = alongI ? Cell{along, lateral} : Cell{lateral, along};
        const Cell square[] = {{i, j}, {i + 1, j}, {i, j + 1}, {i + 1, j + 1}};
        if (!std::ranges::all_of(square, isLand)) return;
        for (Cell cell : square) map_.wegMatrix.set(cell.i, cell.j, true);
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

/// The line on which a road begins: a drawn one, or the middle of the map when an earlier road of its direction begins
/// near by.
int WorldGenerator::roadStart(int across, const std::vector<int>& earlier) {
    constexpr int near = 60;  // cells
    int start = static_cast<int>(64 + getRandom() * static_cast<float>(across - 130)) / 4 * 4;
    bool isTaken =
        std::ranges::any_of(earlier, [&](int other) { return other >= start - near && other < start + near; });
    return isTaken ? across / 2 : start;
}

}  // namespace game
