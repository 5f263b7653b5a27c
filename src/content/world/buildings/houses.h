#pragma once

#include <span>

#include "content/world/buildings/buildingBuilder.h"

namespace content {

/// A type of stacked building. Blocks stand on y 0 with their front at -x; heights are in twentieths of a storey of 2.5
/// units.
struct HouseType {
    int bottomHeight;
    int middleHeight;  ///< 0: nothing between bottom and top
    void (*bottom)(BuildingBuilder& m);
    void (*middle)(BuildingBuilder& m);  ///< none where there is nothing in between
    void (*top)(BuildingBuilder& m);
    int variants = 2;  ///< looks of each block
};

std::span<const HouseType> cityHouses();     ///< 16 by 16 units, seen from all sides
std::span<const HouseType> townHouses();     ///< 8 by 8 units with their garden
std::span<const HouseType> villageHouses();  ///< the same

/// A building on two by two cells, drawn from the middle of its plot with the street at +z.
using LargeBuilding = void (*)(BuildingBuilder& m);
std::span<const LargeBuilding> townLandmarks();
std::span<const LargeBuilding> villageLandmarks();

/// On a platform of one cell, with the track at +z.
void trainStation(BuildingBuilder& m);

}  // namespace content
