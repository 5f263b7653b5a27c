/*
 * Chooses the pieces for roads, village lanes, rivers and railways from the number of neighbours
 * of the same kind. The determine methods settle on a name first, and the rotation methods then
 * look for the turn that fits that name, so a new piece needs a rule in both places. Cells with
 * too few neighbours return without taking a piece. The border code also uses riverRotation and
 * trainRotation, and canRoadBlock tests a finished road on the map without touching a tile.
 */
#include "world/generation/tilePickerRules.h"

namespace game {

/// Roads are two cells wide, so a straight piece is half a road with its kerb at its own -x: three of its neighbours
/// are road.
void TilePicker::determineRoad() {
    constexpr Offset here = {0, 0};
    if (draw(300) <= 9 && conditions_.isGameStarted) spawn(TileSpawn::coin);

    // Looking two cells away tells apart what the direct neighbours cannot. In a bend of a road
    // two cells wide, the inner cell has 4 road neighbours but 2 at distance two, while a crossing
    // has more. Along a straight edge the counts are 3 and 2, and opposite a side road they are 3
    // and 3.
    int sides = roadsAround(here, 1), further = roadsAround(here, 2);
    if (sides < 2) return;
    std::string_view name = "roadStraight";
    if (sides == 4) {
        name = further == 2 ? "roadCornerInside" : "roadCross";
    } else if (sides == 2) {
        name = "roadCornerOutside";
    } else if (further == 3) {
        name = "roadTSplit";
    } else if (region() <= Region::town && map_.checkIfPedestianCross(i_, j_)) {
        name = "roadSidewalk";
    } else if (region() == Region::innerCountryside) {
        auto isVillageRoad = [this](Offset o) { return map_.villageRoad(i_ + o.i, j_ + o.j); };
        auto isEntrance = [this](int r) {  // a large building along the road
            // Both cells must be block, so of the two road cells along a large building just one
            // gets the entrance.
            return area(turned(0, 1, r)) == Area::block2x2 && area(turned(1, 1, r)) == Area::block2x2;
        };
        if (countDirect(isVillageRoad) > 0) {
            name = "sideWalkEntrance";
        } else if (isEntrance(0) || isEntrance(90) || isEntrance(180) || isEntrance(270)) {
            name = "roadEntrance";
        }
    }

    tile_.rotation = roadRotation(name);
    if (isMirrored(name)) {
        tile_.scale = -1;
        tile_.rotation += 180;
    }
    // The bridge sets rotation and scale afresh, so nothing of the mirroring above carries over.
    // The mirror test is asked again because the name has changed.
    if (river(here) && sides == 3 && name != "roadTSplit") {  // only straight roads have a bridge, others lie on a dam
        name = "roadStraightBridge";
        tile_.rotation = roadRotation("roadStraight") - 90;
        tile_.scale = isMirrored(name) ? -1 : 1;
    }
    // The name is final by now, so a bridge, a crossing for pedestrians or an entrance gets no
    // traffic car.
    if (name == "roadStraight") spawn(TileSpawn::trafficCar, tile_.rotation);
    if (name == "roadTSplit") tile_.hasHeli = map_.isNearOcean(i_, j_, 2) || countRivers(2) > 0;
    take(name, region());
}

int TilePicker::roadRotation(std::string_view name) const {
    if (name == "roadCross") {
        return firstRotation({90, 180, 0, 270}, 0, [this](int r) { return !road(turned(1, -1, r)); });
    }
    if (name == "roadCornerInside" || name == "roadCornerOutside") {
        // One search serves both corners. The outer cell, with two road neighbours, wants road at
        // its own (-1, -1); the inner one wants that cell to be the only kind without road.
        bool isOutside = roadsAround({0, 0}, 1) == 2;
        return firstRotation({0, 90, 270, 180}, 0, [&](int r) { return road(turned(-1, -1, r)) == isOutside; });
    }
    int rotation = firstRotation({90, 0, 270, 180}, 0, [this](int r) { return !road(turned(-1, 0, r)); });
    return name == "roadEntrance" ? (rotation + 90) % 360 : rotation;
}

/// A lane one cell wide, which may run into a main road.
void TilePicker::determineVillageRoad() {
    auto lanesAt = [this](int r) { return lane(turned(1, 0, r)) && lane(turned(0, -1, r)); };
    int lanes = countDirect([this](Offset o) { return lane(o); });
    bool isStraight = (lane({1, 0}) && lane({-1, 0})) || (lane({0, 1}) && lane({0, -1}));
    std::string_view name;
    if (lanes == 1) {
        name = "sidewalkEnd";
        tile_.rotation = firstRotation({270, 180, 90}, 0, [this](int r) { return lane(turned(-1, 0, r)); });
    } else if (lanes == 2 && !isStraight) {
        name = "sidewalkCornerOutside";
        tile_.rotation = firstRotation({180, 90, 0}, -90, lanesAt);
    } else if (lanes == 2) {
        name = "sideWalkStraight";
        tile_.rotation = lane({-1, 0}) ? 90 : 0;
        if (!conditions_.isRoyale) spawn(TileSpawn::pedestrian, 90);
    } else if (lanes == 3) {
        name = "sidewalkT";
        tile_.rotation = firstRotation({180, 90, 0}, -90, [this](int r) { return !lane(turned(0, 1, r)); });
    } else if (lanes == 4) {
        // Four lanes look alike from all sides, so the rotation is left as it was.
        name = "sidewalkCross";
    } else {
        return;
    }
    take(name, region());
}

void TilePicker::determineRiver() {
    bool isAtBeach = countDirect([this](Offset o) { return area(o) == Area::beach; }) > 0 ||
                     countDiagonal([this](Offset o) { return area(o) == Area::beach; }) > 0;
    bool hasBoardwalk = draw(100) <= 4 && region() != Region::city;
    auto isWater = [this](Offset o) { return water(o); };
    std::string_view name;
    switch (countDirect(isWater)) {
        case 4:
            name = countDiagonal(isWater) == 4 ? "ocean" : "waterCross";  // a wide mouth has no banks
            break;
        case 3:
            // A jump goes before a boardwalk, and both replace the plain bank with water on three
            // sides.
            name = hasJump() ? "waterStraightVlonderJump" : hasBoardwalk ? "waterStraightVlonder" : "waterStraight";
            break;
        case 2:
            name = "waterCorner";
            break;
        default:
            break;
    }
    // A road beside the river overrides the water piece chosen above, and can name a cell that the
    // switch left without one. Near the sea it stays plain water.
    if (map_.amountRoadsConnectedAll(i_, j_) == 3 && countDirect([this](Offset o) { return border(o); }) <= 1) {
        name = isAtBeach || map_.isNearOcean(i_, j_, 1) ? "waterStraight" : "sidewalkBridge";
    }
    if (name.empty()) return;
    tile_.rotation = riverRotation(name);
    if (isMirrored(name)) tile_.scale = -1;
    take(name, region());
}

int TilePicker::countRivers(int range) const {
    return river({range, 0}) + river({-range, 0}) + river({0, range}) + river({0, -range});
}

/// Ramps over the water stand on a fixed pattern of 24 cells, so that those of one river line up.
bool TilePicker::hasJump() const {
    if (region() == Region::city) return false;
    for (int di : {-2, 0, 2}) {
        for (int dj : {-2, 0, 2}) {
            // Nine points up to two cells away are sampled, so a ramp keeps its distance from
            // cells at ocean level.
            if (map_.continentNumber(i_ + di, j_ + dj) == oceanLevel) return false;
        }
    }
    bool isLowI = i_ % 12 < 6, isLowJ = j_ % 12 < 6;
    bool isSameHalf = (i_ % 24 < 12) == (j_ % 24 < 12);
    // The halves of 12 and quarters of 6 choose which of two patterns applies. Cell (4, 2) is low
    // on both axes in the same half, so the first pattern applies, and a = 4, b = 2 gives a jump.
    // Cell (9, 8) is low on neither, so the second applies, and a = 3, b = 2 gives one too.
    bool isFirstPattern = isSameHalf ? isLowI && isLowJ : isLowI || isLowJ;
    int a = i_ % 6, b = j_ % 6;
    return isFirstPattern ? (a == 4 && b == 2) || (a == 5 && b == 4) : (a == 3 && b == 2) || (a == 5 && b == 3);
}

int TilePicker::riverRotation(std::string_view name) const {
    if (name == "waterStraight" || name == "borderWaterStraight" || name == "waterStraightVlonder" ||
        name == "waterStraightVlonderJump") {
        // The bank goes to the piece's own +x.
        return firstRotation({270, 180, 90}, 0, [this](int r) { return !water(turned(1, 0, r)); });
    }
    if (name == "waterCross" || name == "borderWaterCornerInside") {
        return firstRotation({90, 180, 0, 270}, 0, [this](int r) { return !water(turned(1, -1, r)); });
    }
    if (name == "waterCorner" || name == "borderWaterCornerOutside") {
        return firstRotation({0, 90, 270, 180}, 0, [this](int r) { return water(turned(-1, -1, r)); });
    }
    if (name == "sidewalkBridge") {
        return firstRotation({180, 90, 0, -90}, 0, [this](int r) { return road(turned(0, -1, r)); });
    }
    return 0;
}

void TilePicker::determineRailway() {
    constexpr Offset here = {0, 0};
    int rails = countDirect([this](Offset o) { return rail(o); });
    // The order sets what wins: a rail junction before a level crossing, and that before a bridge.
    // With no rail beside it, a cell on plain ground takes nothing.
    if (rails >= 3) return take("trainCross", region());
    if (street(here)) {
        tile_.rotation = roadRotation("roadStraight") + 180;
        return take("trainStraightRoad", region());
    }
    if (river(here) || ocean(here)) {
        tile_.rotation = trainRotation("trainBridge");
        return take("trainBridge", region());
    }
    if (rails == 2) {
        tile_.rotation = trainRotation("trainStraight");
        return take(area(here) == Area::platform ? "trainStraightPerron" : "trainStraight", region());
    }
    if (rails == 1) {
        tile_.rotation = firstRotation({180, 0, 90}, -90, [this](int r) { return rail(turned(-1, 0, r)); });
        take("perronEnd", region());
    }
}

int TilePicker::trainRotation(std::string_view name) const {
    if (name == "trainStraight") return rail({1, 0}) ? 0 : 90;
    // The bridge turns towards the neighbour that is also river, where its other half lies: for
    // rails along j that is 0 if the river goes on at +j, otherwise 180.
    if (rail({0, 1})) return river({0, 1}) ? 0 : 180;  // a bridge, half of it on this cell
    return river({1, 0}) ? 90 : 270;
}

/// A block stands across the road on a cell of its edge, and the cell beside it has to be as straight.
bool canRoadBlock(const WorldMap& map, int i, int j, int& rotation) {
    if (map.amountRoadsConnected(i, j, 1) != 3) return false;
    struct Side {
        int di, dj, rotation;  // the kerb, and the block's rotation there
    };
    for (Side side : {Side{-1, 0, 0}, Side{1, 0, 180}, Side{0, -1, -90}, Side{0, 1, 90}}) {
        // The side without road is the kerb, so the other lane is on the opposite side: with the
        // kerb at i - 1, cell i + 1 is tested. rotation is written before that test, so it counts
        // only when the result is true.
        if (map.wegMatrix(i + side.di, j + side.dj)) continue;
        rotation = side.rotation;
        return map.amountRoadsConnected(i - side.di, j - side.dj, 1) == 3;
    }
    return false;
}

}  // namespace game
