/*
 * Picks the map piece for one cell and the things that appear with it. pickTile makes a
 * short-lived TilePicker, whose pick() finds out what kind of ground the cell has and hands over
 * to one rule set. The rule sets fill the shared tile_ through take, spawn and the place helpers,
 * and turned lets them look at neighbours from the piece's own side.
 */
#include "world/generation/tilePicker.h"

#include <utility>

#include "world/generation/tilePickerRules.h"

namespace game {

Tile pickTile(const WorldMap& map, int i, int j, const TileConditions& conditions, platform::Random& random) {
    return TilePicker(map, i, j, conditions, random).pick();
}

TilePicker::TilePicker(const WorldMap& map, int i, int j, const TileConditions& conditions, platform::Random& random)
    : map_(map), conditions_(conditions), random_(random), i_(i), j_(j) {
    tile_.level = map.continentNumber(i, j);
}

// The first kind that fits wins. A bridge in a border strip skips the border rules and ends as a
// road, since street is asked before river. An industrial harbour with rails falls through to the
// border or railway rules.
Tile TilePicker::pick() {
    constexpr Offset here = {0, 0};
    bool isRail = rail(here);
    bool isBridge = river(here) && street(here) && !ocean(here) && !isRail;
    int code = area(here);
    if (code == Area::beach) {
        determineBeach();
    } else if (code == Area::rock) {
        determineRock();
    } else if (code == Area::yachtHarbour) {
        determineYachtHarbour();
    } else if (code == Area::industrialHarbour && !isRail) {
        determineIndustrialHarbour();
    } else if (border(here) && !isBridge) {
        determineBorder();
    } else if (isRail) {
        determineRailway();
    } else if (ocean(here)) {
        determineWater();
    } else if (map_.villageRoad(i_, j_)) {
        if (conditions_.isCowboy && conditions_.activeLevelInt == 0) spawn(TileSpawn::cowboy);
        determineVillageRoad();
    } else if (street(here)) {
        if (conditions_.isGarbageTruck && draw(100) == 0) spawn(TileSpawn::trash);
        determineRoad();
    } else if (river(here)) {
        determineRiver();
    } else {
        determineLand();
    }
    // Moves the result out of the member, so a picker is good for one call.
    return std::move(tile_);
}

/// The neighbour that lies x and z from a piece's middle in the frame of the piece, when it is turned.
TilePicker::Offset TilePicker::turned(int x, int z, int rotation) {
    // The remainder of a negative number is negative in C++, hence the added 360: -90 becomes 270
    // and 450 becomes 90. At 90, turned(1, 0) gives {0, -1}.
    switch ((rotation % 360 + 360) % 360) {
        case 90:
            return {z, -x};
        case 180:
            return {-x, -z};
        case 270:
            return {-z, x};
        default:
            return {x, z};
    }
}

void TilePicker::take(std::string_view name, int region, Tile::Source source) {
    tile_.source = source;
    tile_.name = name;
    tile_.region = region;
}

void TilePicker::spawn(TileSpawn::Kind kind, int rotation) {
    TileSpawn spawn{kind};
    spawn.i = i_;
    spawn.j = j_;
    spawn.rotation = rotation;
    spawn.region = region();
    // Other kinds leave random at 0 and draw nothing.
    if (kind == TileSpawn::trafficCar || kind == TileSpawn::pedestrian) spawn.random = draw(100);
    tile_.spawns.push_back(spawn);
}

// The spawn holds only a view of type, so the text must outlive the tile. With an offset the cell
// moves, but the region is still that of the picker's own cell.
void TilePicker::placeGebiedItem(std::string_view type, int rotation, int amount, Offset at) {
    tile_.spawns.push_back({TileSpawn::gebiedItem, i_ + at.i, j_ + at.j, rotation, type, amount, 0, region()});
}

void TilePicker::placeOther(std::string_view type, int rotation) {
    tile_.spawns.push_back({TileSpawn::other, i_, j_, rotation, type, 1, draw(100), region()});
}

/// Some pieces have their detail on one side. True when the map wants it on the other.
bool TilePicker::isMirrored(std::string_view name) const {
    // tile_.rotation must be final before this is called, because every test looks from the turned
    // piece.
    int r = tile_.rotation;
    if (name == "roadTSplit") return !road(turned(2, 1, r));
    if (name == "roadStraightBridge") return river(turned(1, 0, r));
    if (name == "roadSidewalk") return roadsAround(turned(0, -1, r), 2) > 2;
    if (name == "sidewalkT") return roadsAround(turned(1, -1, r), 2) > 2;
    if (name == "sidewalkBridge") return road(turned(0, -1, r)) && !river(turned(-1, -1, r));
    return false;
}

}  // namespace game
