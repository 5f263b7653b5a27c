/*
 * Sizes the layers of a world and answers questions about the surroundings of a cell. The counts
 * add up what a test gives for neighbouring cells, and a layer or a lambda can serve as that test.
 * Cells beyond the map need no special case, as a layer gives its empty value there.
 */
#include "world/generation/worldMap.h"

namespace game {

namespace {

template <class Test>
int countDirectNeighbours(int i, int j, int range, const Test& test) {
    // Adds the values themselves, so the sum is a count only as long as the test gives 0 or 1.
    return test(i + range, j) + test(i - range, j) + test(i, j + range) + test(i, j - range);
}

template <class Test>
int countAllNeighbours(int i, int j, const Test& test) {
    return countDirectNeighbours(i, j, 1, test) + test(i + 1, j + 1) + test(i + 1, j - 1) + test(i - 1, j + 1) +
           test(i - 1, j - 1);
}

}  // namespace

void WorldMap::allocate(int sizeX, int sizeY) {
    gridSizeX = sizeX;
    gridSizeY = sizeY;
    for (Layer* layer : {&landMatrix, &wegMatrix, &riverMatrix, &railwayMatrix, &roadGrid, &gebied, &villageRoad,
                         &sidewalkMatrix, &cityZoneMatrix, &townZoneMatrix, &border}) {
        layer->allocate(sizeX, sizeY, 0);
    }
    waterMatrix.allocate(sizeX, sizeY, true);
    continentNumber.allocate(sizeX, sizeY, oceanLevel);
    region.allocate(sizeX, sizeY, Region::outerCountryside);
}

int WorldMap::amountRoadsConnected(int i, int j, int range) const {
    return countDirectNeighbours(i, j, range, wegMatrix);
}

int WorldMap::amountRoadsConnectedAll(int i, int j) const {
    return countAllNeighbours(i, j, [this](int k, int l) { return wegMatrix(k, l) || roadGrid(k, l); });
}

int WorldMap::amountVillageRoadConnected(int i, int j) const {
    return countAllNeighbours(i, j, villageRoad);
}

bool WorldMap::checkIfPedestianCross(int i, int j) const {
    // Looks from the four cells beside this one: a junction there has road on at least three
    // sides, two cells away.
    return countDirectNeighbours(i, j, 1, [this](int k, int l) { return amountRoadsConnected(k, l, 2) >= 3; }) > 0;
}

bool WorldMap::isNearOcean(int i, int j, int range) const {
    return countDirectNeighbours(i, j, range, waterMatrix) > 0;  // outside the map everything is ocean
}

bool WorldMap::isOpenSea(int i, int j) const {
    return waterMatrix(i, j) && (gebied(i, j) < Area::yachtHarbour || gebied(i, j) > Area::rock);
}

bool WorldMap::isNearBorder(int i, int j) const {
    // With a window of 10 this covers 12 by 12 cells, from i - 6 to i + 5.
    constexpr int half = generationWindow / 2;
    for (int k = i - half - 1; k <= i + half; ++k) {
        for (int l = j - half - 1; l <= j + half; ++l) {
            if (border(k, l)) return true;
        }
    }
    return false;
}

}  // namespace game
