/*
 * Registers the building parts, landmarks and street items of every theme and region under path
 * names, and then fills a moduleBuilderScript with the matching house types, colours, heights and
 * item counts. Both halves walk the same house lists in the same order, which keeps the numbers in
 * the paths in line with the entries in the builder. Houses are registered with the plain look of
 * their theme; their wall and roof colours come from separate materials that the builder receives.
 */
#include "content/world/buildingSets.h"

#include <map>
#include <string>

#include "content/models/palette.h"
#include "content/world/buildings/houses.h"
#include "content/world/items/items.h"
#include "content/world/propWorkshop.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/stage.h"
#include "world/building/moduleBuilderScript.h"

namespace content {

using platform::Material;
using platform::Resources;

namespace {

// Houses stop one region earlier than items, so the last region has street items but no house
// types.
constexpr int buildingRegions = 3, itemRegions = 4;

std::span<const HouseType> housesOf(int region) {
    // Whatever is neither city nor town gets the village houses.
    return region == game::Region::city ? cityHouses() : region == game::Region::town ? townHouses() : villageHouses();
}

std::string pathOf(int theme, int region) {
    // Themes count from 0 in the code but from 1 in the path, while regions stay as they are:
    // theme 0 and region 2 give "building modules/level1/region2".
    return "building modules/level" + std::to_string(theme + 1) + "/region" + std::to_string(region);
}

// --- houses of one street differ in colour

constexpr int houseColours = 5;

// One row for each theme, in the order of the theme numbers. A theme added without a row would get
// zeros, which are black walls.
constexpr uint32_t houseWalls[themeCount][houseColours] = {
    {0xEFDDB9, 0xE9B98A, 0xF3EFE4, 0xC97B5C, 0xB7CBB0},  // meadow: cream, apricot, white, brick, sage
    {0xF0D9AE, 0xE8C08C, 0xF6ECD8, 0xDDA577, 0xEBCBB5},  // desert: clay in all shades
    {0xC9563F, 0x4F7FA3, 0xE3B04B, 0xF1EEE6, 0x5F8F7C},  // winter: red, blue, ochre, white, green
    {0xF6EBD2, 0x7CC4B8, 0xF2B872, 0xF0A79A, 0xA9D1E0},  // jungle: ice-cream colours
    {0xD98B5F, 0xC66B4A, 0xE8C79A, 0x9C5A45, 0xD9A441},  // canyon: rust, brick, sand, mustard
    {0xEDE6F2, 0xD9C4E6, 0xF4D9E2, 0xC3CBEA, 0xF3E6CB},  // heather: lilac, rose, powder blue, cream
};

constexpr int roofColours = 3;

// Three roofs against five walls, so the pairs shift: houses 0 and 3 share a roof colour but not a
// wall colour.
constexpr uint32_t houseRoofs[themeCount][roofColours] = {
    {0xBF5A43, 0xA9503F, 0x6F7C8C},  // meadow: new and old tiles, slate
    {0xE6C48E, 0xDDB880, 0xEACFA0},  // desert: clay
    {0xF3F7FA, 0xF3F7FA, 0xE6EDF3},  // winter: snow
    {0xB08A4E, 0xA67C45, 0xC09A5C},  // jungle: palm leaves, dry and drier
    {0x6E5A58, 0x8A5A48, 0x5C6A6E},  // canyon: tin, rust
    {0x7F6BB8, 0x9A6FA8, 0x6B7CB4},  // heather: violet, plum, blue
};

std::shared_ptr<Material> houseMaterial(platform::Stage& stage, int theme, int number) {
    std::string name = "house" + std::to_string(theme) + "." + std::to_string(number);
    return stage.material(name, [&] {
        // Works on a copy of the theme's palette, or painting one house would recolour everything
        // that uses the theme.
        auto palette = std::make_shared<platform::Texture>(*themeMaterial(stage, theme)->texture);
        // Wraps round at the end of the row: house 4 has colour 4 on its walls and colour 0 on its
        // second walls.
        auto colour = [&](int step) { return rgb(houseWalls[theme][(number + step) % houseColours]); };
        platform::Colour dark = colour(0);
        // Shades the main wall colour by 14 %, channel by channel, with the fraction cut off: 239
        // becomes 205.
        for (uint8_t* channel : {&dark.red, &dark.green, &dark.blue}) *channel = static_cast<uint8_t>(*channel * 0.86f);
        platform::Image& slots = palette->edit();
        slots.at(wall, 0) = colour(0);
        slots.at(wallSecond, 0) = colour(1);
        slots.at(wallDark, 0) = dark;
        slots.at(roof, 0) = rgb(houseRoofs[theme][number % roofColours]);
        // The dark roof slot takes the next roof colour of the row and not a shaded one, so house
        // 4 has roof 1 with roof 2.
        slots.at(roofDark, 0) = rgb(houseRoofs[theme][(number + 1) % roofColours]);
        return platform::makeMaterial(palette);
    });
}

void addHouses(Resources& resources, PropWorkshop& workshop) {
    for (int theme = 0; theme < themeCount; ++theme)
        for (int region = 0; region < buildingRegions; ++region) {
            std::string folder = pathOf(theme, region);
            // Restarts for each region and is raised before use, so the first type is
            // "buildingType1". Its place in the list is thus part of its name, and a new type in
            // the middle renames those after it.
            int number = 0;
            for (const HouseType& type : housesOf(region)) {
                std::string house = folder + "/buildingType" + std::to_string(++number);
                for (int variant = 0; variant < type.variants; ++variant) {
                    const std::string end = "/" + std::to_string(variant + 1);
                    // The look carries the variant from 0, while the path above counts it from 1.
                    const PropWorkshop::Look look{theme, region, variant};
                    workshop.add<BuildingBuilder>(resources, house + "/bottomSym" + end, look, "colorObject",
                                                  type.bottom);
                    // Low houses may have no middle storey, and then no "middleSym" path is
                    // registered for them.
                    if (type.middle)
                        workshop.add<BuildingBuilder>(resources, house + "/middleSym" + end, look, "colorObject",
                                                      type.middle);
                    workshop.add<BuildingBuilder>(resources, house + "/topCommon" + end, look, "colorObject", type.top);
                }
            }
        }
}

void addLandmarks(Resources& resources, PropWorkshop& workshop) {
    for (int theme = 0; theme < themeCount; ++theme) {
        for (int region : {game::Region::town, game::Region::innerCountryside}) {
            // Landmarks are numbered afresh in each region, in the order of their list.
            int number = 0;
            for (LargeBuilding draw : region == game::Region::town ? townLandmarks() : villageLandmarks())
                workshop.add<BuildingBuilder>(resources, pathOf(theme, region) + "/2x2/" + std::to_string(++number),
                                              {theme, region, number}, "", [draw](BuildingBuilder& m) {
                                                  // Set down by the cell at the street, in one corner of the plot.
                                                  m.place({-4, 0, 4}, 90, [&] { draw(m); });
                                              });
        }
        // One station for each theme, outside the region folders, though it is drawn with the look
        // of the town.
        workshop.add<BuildingBuilder>(resources,
                                      "building modules/level" + std::to_string(theme + 1) + "/anyRegion/trainStation",
                                      {theme, game::Region::town, 0}, "smallObject", trainStation);
    }
}

void addItems(Resources& resources, PropWorkshop& workshop) {
    for (int theme = 0; theme < themeCount; ++theme)
        for (int region = 0; region < itemRegions; ++region) {
            // Counts on through all three lists, so rows of the same kind follow one another
            // without a gap: one with 2 variants and one with 3 give 1 to 5. It starts anew for
            // each theme and region.
            std::map<std::string, int> numbers;  // by kind
            for (auto rows : {streetItems(), roadItems(), landItems()})
                for (const ItemRow& row : rows) {
                    // Both region limits are included, and a negative theme means that the item
                    // fits all themes. Skipped rows use up no number.
                    if (region < row.fromRegion || region > row.toRegion || (row.theme >= 0 && row.theme != theme))
                        continue;
                    for (int variant = 0; variant < row.variants; ++variant)
                        workshop.add<PropBuilder>(
                            resources,
                            pathOf(theme, region) + "/veg/" + row.kind + "/" + std::to_string(++numbers[row.kind]),
                            {theme, region, variant}, "smallObject", row.draw);
                }
        }
}

}  // namespace

void addBuildings(Resources& resources) {
    auto workshop = std::make_shared<PropWorkshop>();
    addHouses(resources, *workshop);
    addLandmarks(resources, *workshop);
    addItems(resources, *workshop);
}

// Meant to run once for a builder, because the types are appended and a second call would list
// each of them twice.
void setUpBuildings(game::moduleBuilderScript& builder) {
    platform::Stage& stage = builder.object().engine().stage;
    for (int theme = 0; theme < themeCount; ++theme)
        for (int region = 0; region < buildingRegions; ++region) {
            game::levelRegionValues& values = builder.level[theme][region];
            // Same order as in addHouses, so entry 0 here belongs to "buildingType1" there.
            for (const HouseType& type : housesOf(region)) {
                game::levelRegionValues::Type look{type.middleHeight, type.bottomHeight, {}};
                // Each type gets all five colours of the theme. The materials go by theme and
                // number, not by type, so the types of a theme ask for the same five.
                for (int number = 0; number < houseColours; ++number)
                    look.buildingColor.push_back(houseMaterial(stage, theme, number));
                values.types.push_back(look);
            }
            bool isCity = region == game::Region::city;
            // City houses range from 2 to 7, those of the other regions from 1 to 2.
            values.minBuildingHeight = isCity ? 2 : 1;
            values.buildingHeight = isCity ? 7 : 2;
            values.blockAmount = 6;
        }
    const struct {
        const char* kind;
        // The kinds are those in the "veg" paths, and the place in the array is the region: "land"
        // has 4 copies in region 0 and 26 in regions 2 and 3.
        std::array<int, itemRegions> amount;  // copies made ahead, by region
    } amounts[] = {
        {"stoep", {14, 14, 6, 2}},   {"stoepVB", {14, 14, 6, 2}}, {"land", {4, 10, 26, 26}}, {"parkLane", {2, 6, 2, 2}},
        {"stoplicht", {8, 8, 8, 8}}, {"spoor", {4, 4, 4, 4}},     {"weg", {0, 0, 0, 0}},     {"steeg", {0, 0, 0, 0}},
    };
    // Rows of zeros are written too, so those kinds have their amount set to 0 in every region.
    for (const auto& row : amounts)
        for (int region = 0; region < itemRegions; ++region)
            builder.vegRegion[region][row.kind].amount = row.amount[region];
}

}  // namespace content
