// Where roads meet the sea. Long roads are drawn from edge to edge of the map, whatever lies below them.

#include <algorithm>

#include "world/generation/worldGenerator.h"

namespace game {

/// Gives every road an end that one can see coming: it crosses bays on bridges, keeps both its lanes along the coast,
/// and stops at the shore.
void WorldGenerator::settleRoads() {
    bridgeBays();
    widenCoastRoads();
    clearLostRoads();
    for (auto [i, j] : bridgesOverSea_) {
        if (map_.wegMatrix(i, j)) continue;
        map_.continentNumber.set(i, j, oceanLevel);
        map_.riverMatrix.set(i, j, false);
        map_.waterMatrix.set(i, j, true);
    }
}

/// A road that carries: not one that is only drawn on the sea or lost in the sand.
bool WorldGenerator::isFirmRoad(int i, int j) const {
    return map_.wegMatrix(i, j) && !map_.isOpenSea(i, j) && map_.gebied(i, j) != Area::beach;
}

/// Makes a road cell carry as the one does that it continues: over water on a bridge, over sand on land.
void WorldGenerator::firmUp(Cell cell, Cell like) {
    bool isBridge = map_.isOpenSea(cell.i, cell.j);
    backToLand(cell.i, cell.j, map_.continentNumber(like.i, like.j));
    if (!isBridge) return;
    map_.riverMatrix.set(cell.i, cell.j, true);
    map_.landMatrix.set(cell.i, cell.j, false);
    bridgesOverSea_.push_back(cell);
}

void WorldGenerator::bridgeBays() {
    constexpr int longest = 24;  // cells
    for (bool alongI : {true, false}) {
        int length = alongI ? map_.gridSizeX : map_.gridSizeY, across = alongI ? map_.gridSizeY : map_.gridSizeX;
        auto cell = [alongI](int along, int lateral) { return alongI ? Cell{along, lateral} : Cell{lateral, along}; };
        for (int lateral = 0; lateral < across; ++lateral) {
            int firm = -longest - 2;  // the last firm cell, as long as the road goes on
            for (int along = 0; along < length; ++along) {
                Cell here = cell(along, lateral);
                if (!map_.wegMatrix(here.i, here.j)) firm = -longest - 2;
                if (!isFirmRoad(here.i, here.j)) continue;
                if (along - firm - 1 <= longest)
                    for (int gap = firm + 1; gap < along; ++gap) firmUp(cell(gap, lateral), cell(firm, lateral));
                firm = along;
            }
        }
    }
}

/// One lane must not run on beside open water where the other should be.
void WorldGenerator::widenCoastRoads() {
    std::vector<std::pair<Cell, Cell>> missing;
    for (int i = 1; i < map_.gridSizeX - 1; ++i) {
        for (int j = 1; j < map_.gridSizeY - 1; ++j) {
            if (!map_.wegMatrix(i, j) || isFirmRoad(i, j)) continue;
            for (Cell side : {Cell{1, 0}, Cell{-1, 0}, Cell{0, 1}, Cell{0, -1}}) {
                bool runsOn = map_.wegMatrix(i + side.j, j + side.i) && map_.wegMatrix(i - side.j, j - side.i);
                if (!runsOn || !isFirmRoad(i + side.i, j + side.j)) continue;
                missing.push_back({{i, j}, {i + side.i, j + side.j}});
                break;
            }
        }
    }
    for (auto [cell, like] : missing) firmUp(cell, like);
}

/// What is left at sea goes, and with it what is no longer two cells wide. On a beach the first cell stays, as the way
/// down to the sand.
void WorldGenerator::clearLostRoads() {
    auto isWhole = [this](int i, int j) {
        auto isSquare = [&](int k, int l) {
            return isFirmRoad(k, l) && isFirmRoad(k + 1, l) && isFirmRoad(k, l + 1) && isFirmRoad(k + 1, l + 1);
        };
        return isSquare(i, j) || isSquare(i - 1, j) || isSquare(i, j - 1) || isSquare(i - 1, j - 1);
    };
    auto leadsToBeach = [this](int i, int j) {
        return map_.gebied(i, j) == Area::beach && !map_.riverMatrix(i, j) &&
               (isFirmRoad(i + 1, j) || isFirmRoad(i - 1, j) || isFirmRoad(i, j + 1) || isFirmRoad(i, j - 1));
    };
    std::vector<Cell> lost;
    for (int i = 0; i < map_.gridSizeX; ++i) {
        for (int j = 0; j < map_.gridSizeY; ++j) {
            if (map_.wegMatrix(i, j) && !isWhole(i, j) && !leadsToBeach(i, j)) lost.push_back({i, j});
        }
    }
    for (Cell cell : lost) map_.wegMatrix.set(cell.i, cell.j, false);
}

}  // namespace game
