#pragma once

#include "world/building/groundCover.h"

namespace content {

/// What a cell of open land is used for.
enum Plot {
    bare,
    // countryside
    meadowLand,
    flowerLand,
    cornField,
    tilledField,
    vineyard,
    grove,
    orchard,
    sunflowers,
    pumpkins,
    stones,
    landmark,
    // gardens of a town
    lawn,
    flowerBeds,
    shrubs,
    garden,
    // squares of a city
    square,
    lawnSquare,
    planters
};

/// What accompanies a country road for a while.
enum Roadside { openVerge, avenue, fenced, hedged, poles, roadsideKinds };

/// One of several looks of a plot.
game::groundCover::Look drawPlot(int region, Plot plot, int theme, int variant);
/// What stands between a plot and the road, which lies at +x.
game::groundCover::Look drawRoadside(Roadside side, int theme);
/// Only these look different from theme to theme by more than their colours.
bool hasPlants(Plot plot);

}  // namespace content
