#include <algorithm>

#include "world/generation/worldGenerator.h"

namespace game {

void WorldGenerator::determineRoadsExtra() {
    float density = 30 + 8 * getRandom();
    int cooldown = 0;  // steps before the next jog; roads share it
    for (bool alongI : {true, false}) {
        int across = alongI ? map_.gridSizeY : map_.gridSizeX;
        int roads = static_cast<int>(density * static_cast<float>(across) / 4000);
        for (int n = 0; n < roads; ++n) drawLongRoad(alongI, cooldown);
    }
}

/// A road from one edge of the map to the other, which now and then jogs sideways, but never far from its start.
void WorldGenerator::drawLongRoad(bool alongI, int& cooldown) {
    constexpr int jogEvery = 6, jogPause = 10, reach = 12;
    int length = alongI ? map_.gridSizeX : map_.gridSizeY;
    int across = alongI ? map_.gridSizeY : map_.gridSizeX;
    auto cell = [alongI](int along, int lateral) { return alongI ? Cell{along, lateral} : Cell{lateral, along}; };
    auto stamp = [&](int along, int lateral) {
        Cell cells[] = {cell(along, lateral), cell(along + 1, lateral), cell(along, lateral + 1),
                        cell(along + 1, lateral + 1)};
        if (std::any_of(std::begin(cells), std::end(cells), [&](Cell c) { return map_.wegMatrix(c.i, c.j); })) return;
        for (Cell c : cells) map_.wegMatrix.set(c.i, c.j, true);
    };

    int start = roadStart(alongI);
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

/// Where a road leaves the map's edge: away from the earlier ones, or in the middle when there is no room left.
int WorldGenerator::roadStart(bool alongI) {
    constexpr int distance = 60, tries = 20;
    int across = alongI ? map_.gridSizeY : map_.gridSizeX;
    auto isTaken = [&](int start) {
        for (int lateral = start - distance; lateral < start + distance; ++lateral) {
            if (alongI ? map_.wegMatrix(0, lateral) : map_.wegMatrix(lateral, 0)) return true;
        }
        return false;
    };
    for (int n = 0; n < tries; ++n) {
        int start = static_cast<int>(64 + getRandom() * static_cast<float>(across - 130)) / 4 * 4;
        if (!isTaken(start)) return start;
    }
    return across / 2;
}

}  // namespace game
