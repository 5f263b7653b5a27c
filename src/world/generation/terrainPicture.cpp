/*
 * Turns a WorldMap into pictures with a pixel per cell. paint walks the grid and asks a colour
 * rule for each cell, while paintStreets cuts out a window by itself. The plain map and the street
 * window share colourOnMap; the detailed map, the globe and its lights bring rules of their own.
 * In every rule the first test that fits wins, so the order of the tests decides what covers what.
 */
#include "world/generation/terrainPicture.h"

namespace game {

using platform::Colour;
using platform::Image;

namespace {

constexpr Colour harbour = {55, 55, 55};
constexpr Colour road = {210, 207, 201};
constexpr Colour grey = {128, 128, 128};
constexpr Colour city = {210, 210, 210};
constexpr Colour town = {230, 230, 230};
constexpr Colour beach = {249, 205, 97};
constexpr Colour black = {0, 0, 0};
constexpr Colour white = {255, 255, 255};

// The image starts out filled with the outside colour, and cell (10, 20) lands on pixel (14, 24)
// when edge is 4. colourOf is called once per cell in a fixed order, on which a rule that draws
// random numbers depends for repeatable results.
template <class ColourOf>
Image paint(const WorldMap& map, int edge, Colour outside, ColourOf colourOf) {
    Image image(map.gridSizeX + 2 * edge, map.gridSizeY + 2 * edge, outside);
    for (int i = 0; i < map.gridSizeX; ++i) {
        for (int j = 0; j < map.gridSizeY; ++j) image.at(i + edge, j + edge) = colourOf(i, j);
    }
    return image;
}

bool isHarbour(const WorldMap& map, int i, int j) {
    int area = map.gebied(i, j);
    return area == Area::yachtHarbour || area == Area::industrialHarbour;
}

bool isWet(const WorldMap& map, int i, int j) {
    return map.riverMatrix(i, j) || map.waterMatrix(i, j);
}

Colour colourOnMap(const WorldMap& map, const TerrainColours& colours, int i, int j) {
    bool isDry = !isWet(map, i, j);
    int area = map.gebied(i, j);
    int level = map.continentNumber(i, j);
    if (isHarbour(map, i, j)) return harbour;
    if (map.railwayMatrix(i, j) && isDry) {
        // Alternates black and white along the line: by i where the next cell along i is rail too,
        // otherwise by j.
        int along = map.railwayMatrix(i + 1, j) ? i : j;
        return along % 2 ? black : white;
    }
    if (map.roadGrid(i, j) || (map.landMatrix(i, j) && map.wegMatrix(i, j))) return road;
    if (map.villageRoad(i, j) && isDry) return grey;
    if (map.cityZoneMatrix(i, j) && isDry) return city;
    if (map.townZoneMatrix(i, j) && isDry) return town;
    if (area == Area::beach) return beach;
    if (area == Area::rock) return city;
    // Has to come before the lookup below: the ocean's level of 10 is no valid index into the
    // colours per theme.
    if (level >= levelThemes) return mapWater;
    if (isDry) return colours.continentMapColor[level];
    // A road over a river is neither dry nor land, so it passes the tests above and is drawn here
    // as a bridge.
    return map.wegMatrix(i, j) ? road : mapWater;
}

}  // namespace

Image paintMap(const WorldMap& map, const TerrainColours& colours, int edge) {
    return paint(map, edge, mapWater, [&](int i, int j) { return colourOnMap(map, colours, i, j); });
}

/// Who drives has only a glance for them, so that all roads are dark, on land of any colour.
Image paintStreets(const WorldMap& map, const TerrainColours& colours, Cell middle, int reach) {
    constexpr Colour asphalt = {62, 68, 104};
    // The middle cell has a pixel row of its own: a reach of 3 gives 7 pixels a side, with the
    // cell at (3, 3).
    const int side = 2 * reach + 1;
    Image image(side, side, mapWater);
    for (int x = 0; x < side; ++x)
        for (int y = 0; y < side; ++y) {
            const int i = middle.i - reach + x, j = middle.j - reach + y;
            // Cells beyond the grid keep the water that the image was filled with.
            if (i < 0 || j < 0 || i >= map.gridSizeX || j >= map.gridSizeY) continue;
            const Colour colour = colourOnMap(map, colours, i, j);
            // Roads are recognised by their colour alone, so no other ground may have exactly the
            // colour of road or grey, or it would turn dark as well.
            image.at(x, y) = colour == road || colour == grey ? asphalt : colour;
        }
    return image;
}

// Unlike the plain map it shows no railways, and a bridge outside roadGrid appears as water. The
// margin has the colour of the ocean cells, so the two merge.
Image paintDetailedMap(const WorldMap& map, const TerrainColours& colours, int edge) {
    return paint(map, edge, colours.waterColor[0], [&](int i, int j) {
        bool isDry = !isWet(map, i, j);
        int area = map.gebied(i, j);
        int level = map.continentNumber(i, j);
        if (isHarbour(map, i, j) || map.roadGrid(i, j) || (map.landMatrix(i, j) && map.wegMatrix(i, j))) return grey;
        if (map.villageRoad(i, j) && isDry) return grey;
        if (map.cityZoneMatrix(i, j) && isDry) return city;
        if (map.townZoneMatrix(i, j) && isDry) return town;
        if (area == Area::beach) return colours.beachColor;
        if (area == Area::rock) return colours.rockColor;
        if (level >= levelThemes) return colours.waterColor[0];
        return isDry ? colours.continentMapColorReal[level] : colours.waterColor[level];
    });
}

Image paintGlobe(const WorldMap& map, const TerrainColours& colours, int edge) {
    return paint(map, edge / 2, mapWater, [&](int i, int j) {
        const int level = map.continentNumber(i, j);
        // Rivers count as land here; only the ocean level and water without a river are painted as
        // sea.
        if (level >= levelThemes || (isWet(map, i, j) && !map.riverMatrix(i, j))) return mapWater;
        return map.cityZoneMatrix(i, j) || map.wegMatrix(i, j) ? colours.globeCity : colours.globeLand;
    });
}

Image paintGlobeLights(const WorldMap& map, const TerrainColours& colours, int edge, platform::Random& random) {
    return paint(map, edge / 2, black, [&](int i, int j) {
        bool mayShine = (map.cityZoneMatrix(i, j) || map.villageRoad(i, j) || map.wegMatrix(i, j)) &&
                        !isWet(map, i, j) && !isHarbour(map, i, j);
        // The draw follows mayShine, so dark cells use no random numbers. Of the values 0 to 99,
        // 49 let a cell shine.
        if (!mayShine || random.range(0, 100) < 51) return black;
        // A second draw darkens 80% of what is left in the outer countryside, so about one cell in
        // ten shines there.
        bool isLonely = map.region(i, j) == Region::outerCountryside && random.range(0, 100) > 19;
        return isLonely ? black : colours.globeLight;
    });
}

}  // namespace game
