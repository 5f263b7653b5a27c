#pragma once

#include <array>

#include "platform/image/image.h"
#include "platform/random.h"
#include "world/generation/worldMap.h"

namespace game {

/// What the pictures of a world are painted with; the first index is the level theme.
struct TerrainColours {
    using PerLevel = std::array<platform::Colour, levelThemes>;

    PerLevel continentMapColor = {
        {{154, 205, 110}, {226, 196, 128}, {244, 246, 250}, {98, 170, 112}, {196, 140, 100}, {172, 150, 205}}};
    PerLevel continentMapColorReal = {
        {{112, 160, 84}, {204, 170, 104}, {226, 231, 238}, {66, 128, 78}, {170, 104, 70}, {128, 116, 158}}};
    PerLevel waterColor = {
        {{64, 148, 196}, {58, 160, 180}, {92, 150, 190}, {46, 132, 150}, {84, 126, 160}, {84, 104, 180}}};
    platform::Colour beachColor = {240, 214, 150};
    platform::Colour rockColor = {128, 124, 120};
    platform::Colour globeLand = {122, 184, 100};
    platform::Colour globeCity = {196, 194, 188};
    platform::Colour globeLight = {255, 214, 120};
};

inline constexpr platform::Colour mapWater = {174, 225, 245};

/// The pictures have a pixel per cell, x along i and y along j (upwards on a map), with `edge` cells of sea around.
platform::Image paintMap(const WorldMap& map, const TerrainColours& colours, int edge);
/// The streets around a cell, up to `reach` cells away.
platform::Image paintStreets(const WorldMap& map, const TerrainColours& colours, Cell middle, int reach);
platform::Image paintDetailedMap(const WorldMap& map, const TerrainColours& colours, int edge);

/// The globe wears half the edge on every side.
platform::Image paintGlobe(const WorldMap& map, const TerrainColours& colours, int edge);
/// Lit windows and street lamps of the globe's night side, black elsewhere.
platform::Image paintGlobeLights(const WorldMap& map, const TerrainColours& colours, int edge,
                                 platform::Random& random);

}  // namespace game
