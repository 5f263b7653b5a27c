/*
 * Fills a land cell with a building, park, sidewalk, grass or plain ground. determineLand makes
 * its draws and turns the tile to a road first, then branches on area and region; a cell that no
 * branch claims may get an aircraft and goes on to determineSpecial. The helpers rely on that
 * first rotation: determineSidewalk reads it as the direction of the road, and placeAircraft gives
 * it to what it places.
 */
#include "world/generation/tilePickerRules.h"

namespace game {

void TilePicker::determineLand() {
    bool isNearBorder = map_.isNearBorder(i_, j_);
    std::string_view fill = isNearBorder ? "fillB" : "fill";
    bool staysEmpty = draw(100) > 89;  // a gap between buildings
    int code = area({0, 0});
    tile_.rotation = rotationToRoad(90);
    // These draws come before the branches and do not depend on them. The game's state is tested
    // after the draw, so the draw is made before the start of a game too.
    if (draw(500) <= 1 && conditions_.isGameStarted) spawn(TileSpawn::coin);

    if (code == Area::sidewalk) return determineSidewalk();
    if (code == Area::corner) return determineCorner();
    auto takeBuilding = [this] { take("building", region(), Tile::building); };
    bool isPlot = code <= Area::block2x2 && code != Area::circuitGround;

    if (region() == Region::city) {
        auto isSpecial = [this](Offset o) { return area(o) > Area::firstSpecial; };
        // One cell in four may hold a city building: (4, 6) can, (5, 6) and (4, 7) cannot. A
        // special area on the cell or on one of its eight neighbours rules it out.
        bool isOnGrid = i_ % 2 == 0 && j_ % 2 == 0;
        bool isAtSpecial = isSpecial({0, 0}) || countDirect(isSpecial) + countDiagonal(isSpecial) > 0;
        if (isOnGrid && !staysEmpty && !isNearBorder && !isAtSpecial) return takeBuilding();
    } else if (region() == Region::town) {
        if (code == Area::park) return determinePark();
        if (code == Area::block2x2 && !isNearBorder) return determineTownBlock();
        // The fallback is -1 because 0 is a real rotation. Town cells without a sidewalk beside
        // them become grass.
        int toSidewalk =
            firstRotation({90, 0, 270, 180}, -1, [this](int r) { return area(turned(1, 0, r)) == Area::sidewalk; });
        if (toSidewalk >= 0) tile_.rotation = toSidewalk;
        if (toSidewalk < 0) {
            placeAircraft();
            return take("grass", region());
        }
        if (!staysEmpty && !isNearBorder) return takeBuilding();
    } else if (region() == Region::innerCountryside && isPlot) {
        if (code == Area::block2x2 && !isNearBorder) return determineVillageBlock();
        bool isAtLane = map_.villageRoad(i_, j_ - 1) || map_.villageRoad(i_ + 1, j_);
        // The even sum makes a chequerboard, so two neighbours along a lane do not both get a
        // building.
        if (isAtLane && (i_ + j_) % 2 == 0 && !isNearBorder) return takeBuilding();
    }
    placeAircraft();
    determineSpecial(fill);
}

/// Turns a piece's front, its own +x, to a road beside it.
int TilePicker::rotationToRoad(int otherwise) const {
    // With roads on several sides the first rotation in the list wins. Callers that must know
    // whether there is a road at all pass -1.
    return firstRotation({90, 0, 270, 180}, otherwise, [this](int r) {
        Offset side = turned(1, 0, r);
        return street(side) || lane(side);
    });
}

/// One cell of a large building carries the whole of it: the one at the road, on a fixed side of the block. The others
/// stay empty.
void TilePicker::determineTownBlock() {
    int r = rotationToRoad(-1);
    Offset beside = turned(0, 1, r);
    int next = area(beside);
    // Two cells of a block lie at the road. The one whose own +z side is the block's other cell
    // carries the building; the one that meets a sidewalk, corner or water there stays empty.
    if (r < 0 || next == Area::sidewalk || next == Area::corner || river(beside) || ocean(beside)) {
        return take("empty", region());
    }
    tile_.rotation = r + 180;
    take("building2x2", region(), Tile::building2x2);
}

void TilePicker::determineVillageBlock() {
    int r = firstRotation({90, 0, 270, 180}, -1, [this](int r) { return road(turned(1, 0, r)); });
    // Here the main road alone counts, not a lane, and the carrying cell is the one without
    // another block cell at its own -z.
    if (r < 0 || area(turned(0, -1, r)) == Area::block2x2) return take("empty", region());
    tile_.rotation = r + 180;
    take("building2x2", region(), Tile::building2x2);
}

void TilePicker::determinePark() {
    auto park = [this](Offset o) { return area(o) == Area::park; };
    bool east = park({1, 0}), west = park({-1, 0}), north = park({0, 1}), south = park({0, -1});
    int paths = east + west + north + south;
    std::string_view name = "parkStraight";
    if (paths == 4) {
        name = "parkX";
        tile_.rotation = 0;
    } else if (paths == 3) {
        name = "parkT";
        tile_.rotation = firstRotation({90, -90, 180}, 0, [&](int r) { return !park(turned(0, 1, r)); });
    } else if (paths == 2 && east != west) {
        name = "parkCorner";
        tile_.rotation =
            firstRotation({0, -90, 180}, 90, [&](int r) { return park(turned(1, 0, r)) && park(turned(0, 1, r)); });
    } else {
        // Also reached with one path or none. 90 is a path along i.
        tile_.rotation = east || west ? 90 : 0;
        if (!conditions_.isRoyale) spawn(TileSpawn::pedestrian, tile_.rotation);
    }
    take(name, region());
}

void TilePicker::determineSidewalk() {
    int r = tile_.rotation;
    auto isJunction = [&](int z) { return roadsAround(turned(1, z, r), 2) >= 3; };
    // The road cell straight across is not at a junction but one beside it is, so this sidewalk
    // cell is next to the junction.
    if (!isJunction(0) && (isJunction(-1) || isJunction(1))) {
        if (isMirrored("sidewalkT")) {
            tile_.scale = -1;
            tile_.rotation += 180;
        }
        return take("sidewalkT", region());
    }
    if (!conditions_.isRoyale) spawn(TileSpawn::pedestrian, r);
    take("sideWalkStraight", region());
}

void TilePicker::determineCorner() {
    constexpr int outside = -1;
    int r = firstRotation({180, 270, 0, 90}, outside,
                          [this](int r) { return street(turned(1, 0, r)) && street(turned(0, -1, r)); });
    if (r == outside) {
        // No street on two adjoining sides, so the road is looked for across the diagonal.
        tile_.rotation = firstRotation({180, 90, -90}, 0, [this](int r) { return street(turned(1, 1, r)); });
        return take("sidewalkCornerOutside", region());
    }
    tile_.rotation = r;
    take(roadsAround(turned(1, -1, r), 2) >= 3 ? "sidewalkCross" : "sidewalkCornerInside", region());
}

/// The army comes by air when the player is wanted badly.
void TilePicker::placeAircraft() {
    int level = conditions_.wantedLevel;
    if (conditions_.isRoyale || area({0, 0}) > 10 || region() == Region::city) return;
    bool isTown = region() == Region::town;
    if (level < (isTown ? 7 : 6)) return;
    auto place = [this](std::string_view type) {
        placeGebiedItem(type, tile_.rotation);
        tile_.hasHeli = true;
    };
    // The range shrinks as the level rises, which raises the odds: from 1100 at level 6 to 950 at
    // level 7. In town ten results place a heli, elsewhere just 0 does. Both ranges stay above
    // zero up to level 13.
    if (draw(2000 - 150 * level) <= (isTown ? 9 : 0)) place("heli");
    if (!isTown && draw(4000 - 300 * level) == 0) place("apache");
}

}  // namespace game
