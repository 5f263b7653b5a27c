/*
 * Builds a world by running its stages in one fixed order on the shared `map_`. The number list
 * comes first, as `getRandom` reads from it; the layers are sized before a stage writes to them,
 * since writes outside a layer are dropped.
 */
#include "world/generation/worldGenerator.h"

#include <utility>

namespace game {

WorldGenerator::WorldGenerator(const WorldSettings& settings, platform::Random& random, platform::Log& log)
    : settings_(settings), random_(random), log_(log) {}

WorldMap WorldGenerator::generate() {
    generateRandomNumberList();
    map_.allocate(settings_.gridSizeX, settings_.gridSizeY);

    determineContinents();
    placeContinents();
    determineTerrain();

    grillEdges();
    addBorders();
    addBeaches();

    determineRoadsExtra();
    if (!settings_.isRoyale) determineCitySpecials();
    determineRoadGrid();
    joinTowns();
    makeWaterBorder();

    addHarbours();
    determineRivers();
    determineRailway();

    setAreasAside();
    determineVillages();
    determine2x2AtVillages();
    return std::move(map_);
}

void WorldGenerator::generateRandomNumberList() {
    random_.reseed(static_cast<uint64_t>(settings_.uniqueLevelNumber));
    randomNumberList_.resize(randomNumberListSize);
    for (float& number : randomNumberList_) number = random_.fraction();
}

float WorldGenerator::getRandom() {
    // Starts over at index 1998, so the last two of the 2000 numbers are not handed out.
    if (numberInList_ >= randomNumberListSize - 2) numberInList_ = 0;
    return randomNumberList_[numberInList_++];
}

}  // namespace game
