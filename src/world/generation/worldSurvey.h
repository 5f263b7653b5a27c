#pragma once

#include <string>
#include <vector>

#include "world/generation/worldMap.h"

namespace game {

struct LayerHash {
    const char* name;
    unsigned long long hash;
};

/// A hash of every layer, by the layer's name, and of what stands and happens there: two worlds are the same when all
/// of these are.
std::vector<LayerHash> layerHashes(const WorldMap& map);

/// What a world holds, counted to find the worlds that went wrong.
struct WorldSurvey {
    int landCells = 0;
    int towns = 0;   ///< separate built-up areas
    int cities = 0;  ///< separate city cores, without the single crossings
    int yachtHarbours = 0;
    int industrialHarbours = 0;
    int trainLines = 0;  ///< with a station at either end
    int riverCells = 0;
    int villageCells = 0;
    int specials = 0;  ///< city specials that were laid
    int circuitCells = 0;
    int industryCells = 0;
    int roadCells = 0;
    double reachableRoads = 0;  ///< share of the road cells that can be driven to from the start
    Cell start;
};
WorldSurvey survey(const WorldMap& map, Cell start);

}  // namespace game
