/*
 * Chooses the piece, its rotation and the objects beside it for a cell at the sea: beach, rock,
 * island border, jetty, quay and open water. The methods look at the area, water, road and rail of
 * the neighbouring cells, count the sides that match and write the result into tile_. Several call
 * take first and then overwrite tile_.name or tile_.rotation, so take has to come before those
 * lines. A quay cell and the water beside it both ask canMoor, so a crane and its ship follow one
 * rule.
 */
#include "world/generation/tilePickerRules.h"

namespace game {

namespace {

constexpr int coast = Region::outerCountryside;  // whose set all coast pieces come from

}  // namespace

void TilePicker::determineBeach() {
    if (river({0, 0})) {
        tile_.rotation = 90;
        return take("ocean", coast);
    }
    auto isHarbour = [this](Offset o) { return area(o) == Area::yachtHarbour || area(o) == Area::industrialHarbour; };
    auto isSandOrWater = [this](Offset o) { return area(o) == Area::beach || ocean(o); };
    // A harbour counts as inland even where it lies over water, so the beach beside it gets an
    // edge there.
    auto isInland = [&](Offset o) { return !isSandOrWater(o) || isHarbour(o); };
    auto facesShore = [&](Offset o) { return isInland(o) && (!river(o) || isHarbour(o)); };

    // The variant first, so that what is placed beside does not change it.
    bool isDrawnEntrance = draw(100) <= 19;
    // The draw stands left of the &&, so it is made in both modes and the number of draws does not
    // depend on isRoyale.
    if (draw(100) <= 59 && conditions_.isRoyale) isDrawnEntrance = true;
    if (!conditions_.isRoyale) {
        for (int r : {180, 0, 90, 270}) {  // a boat, with its stern to the beach
            Offset sea = turned(-1, 0, r);
            if (!ocean(sea) || area(sea) != Area::none) continue;  // jetties and quays lie over water, too
            placeGebiedItem("boat", r, 1, sea);
            break;
        }
    }

    int inlandSides = countDirect(isInland);
    int inland = inlandSides + countDiagonal(isInland);
    bool isOutsideCorner = (facesShore({1, 0}) || facesShore({-1, 0})) && (facesShore({0, 1}) || facesShore({0, -1}));
    bool isRoad = road({0, 0});
    if (inland == 0) return take("beach", coast);
    if (inland >= 7) return take(map_.isNearBorder(i_, j_) ? "fillB" : "fill", coast);
    // The one inland cell touches just a corner. With one inland side and nothing else, inland is
    // 1 as well, but so is inlandSides, and the cell goes on to the straight piece.
    if (inland == 1 && inlandSides == 0) {
        tile_.rotation = firstRotation({0, 180, -90, 90}, 0, [&](int r) { return !isSandOrWater(turned(1, 1, r)); });
        return take("beachCornerInside", coast);
    }
    // An outside corner needs an inland side on both axes, so sand between two opposite inland
    // sides stays straight. The rotation leaves the piece's own -x and -z free of inland.
    if (inland > 1 && isOutsideCorner && !isRoad) {
        tile_.rotation = firstRotation(
            {180, 90, 0, -90}, 0, [&](int r) { return !isInland(turned(-1, 0, r)) && !isInland(turned(0, -1, r)); });
        return take("beachCornerOutside", coast);
    }
    tile_.rotation = firstRotation({0, 180, -90, 90}, 0, [&](int r) { return isInland(turned(1, 0, r)); });
    take(isRoad || (isDrawnEntrance && !isOutsideCorner) ? "beachEntrance" : "beachStraight", coast);
}

void TilePicker::determineRock() {
    if (street({0, 0})) return determineRoad();
    auto isRock = [this](Offset o) { return area(o) == Area::rock; };
    bool isLine = (isRock({1, 0}) && isRock({-1, 0})) || (isRock({0, 1}) && isRock({0, -1}));
    switch (countDirect(isRock)) {
        case 0:
            return take("rockLos", coast);
        case 1:
            tile_.rotation = firstRotation({90, -90, 180}, 0, [&](int r) { return isRock(turned(1, 0, r)); });
            return take("rockEnd", coast);
        case 2:
            // Two rock neighbours are either opposite each other, which makes a strip, or on
            // different axes, which makes a corner.
            if (isLine) {
                tile_.rotation = isRock({1, 0}) ? 0 : 90;
                return take("rockTussen", coast);
            }
            tile_.rotation = firstRotation(
                {180, 90, 0, -90}, 0, [&](int r) { return !isRock(turned(-1, 0, r)) && !isRock(turned(0, -1, r)); });
            return take("rockCorner", coast);
        case 3:
            tile_.rotation = firstRotation({-90, 90, 0, 180}, 0, [&](int r) { return !isRock(turned(-1, 0, r)); });
            return take("rockStraight", coast);
        default:
            return take("rock", coast);
    }
}

/// The strip where two islands touch. Its edges have their outer side at their own -z.
void TilePicker::determineBorder() {
    auto isOutside = [this](int r) { return !border(turned(0, -1, r)); };
    int sides = countDirect([this](Offset o) { return border(o); });
    take("borderMain", coast);
    if (sides == 2 || sides == 3) {
        // Marks that no rotation was found. The real ones are multiples of 90, with 0 and -90
        // among them, so 1 cannot be one.
        constexpr int none = 1;
        int roadOut = firstRotation({-90, 90, 180, 0}, none, [&](int r) {
            // Seen from an outer side, the cell on at least one hand must not be road. If no outer
            // side fits, a road cell gets borderEdge like the others.
            return isOutside(r) && (!road(turned(1, 0, r)) || !road(turned(-1, 0, r)));
        });
        bool isRoad = road({0, 0}) && roadOut != none;
        tile_.name = isRoad ? "borderRoad" : "borderEdge";
        tile_.rotation = isRoad ? roadOut : firstRotation({-90, 90, 180}, 0, isOutside);
    }
    if (ocean({0, 0}) || river({0, 0})) {
        int rivers = countDirect([this](Offset o) { return river(o); });
        if (rivers == 2) tile_.name = "borderWaterCornerOutside";
        if (rivers == 3) tile_.name = "borderWaterStraight";
        if (rivers == 4) tile_.name = "borderWaterCornerInside";
        if (rail({0, 0})) tile_.name = "borderTrainBridge";
        // riverRotation goes by the name, so the name has to be final here. Names it has no rule
        // for get 0.
        tile_.rotation = rail({0, 0}) ? trainRotation("trainBridge") : riverRotation(tile_.name);
    } else if (rail({0, 0})) {
        int rails = countDirect([this](Offset o) { return rail(o); });
        if (rails == 4) tile_.name = "borderTrainCross";
        if (rails == 2) {
            tile_.name = "borderTrain";
            tile_.rotation = trainRotation("trainStraight");
        }
    }
}

/// Water beside a harbour cell of this kind, with open water on either hand. Sets the direction along the harbour.
bool TilePicker::isNextToHarbour(Offset at, int code, int& rotation) const {
    auto isOpen = [&](int di, int dj) {
        Offset o = {at.i + di, at.j + dj};
        return ocean(o) && area(o) == Area::none;
    };
    auto isHarbour = [&](int di, int dj) { return area({at.i + di, at.j + dj}) == code; };
    // A harbour beside the cell on the i axis is taken to run along j, which is rotation 0. When
    // neither axis fits, rotation keeps the caller's value.
    if ((isHarbour(1, 0) || isHarbour(-1, 0)) && isOpen(0, 1) && isOpen(0, -1)) {
        rotation = 0;
        return true;
    }
    if ((isHarbour(0, 1) || isHarbour(0, -1)) && isOpen(1, 0) && isOpen(-1, 0)) {
        rotation = 90;
        return true;
    }
    return false;
}

/// Room for a ship at a harbour: a yacht takes three cells, a container ship five.
bool TilePicker::canMoor(Offset at, int rotation, int code) const {
    bool isYacht = code == Area::yachtHarbour;
    int reach = isYacht ? 1 : 2, spacing = isYacht ? 3 : 4;
    bool liesAlongI = rotation % 180 != 0;
    // Berths lie at multiples of the spacing: a yacht at j = 6 takes cells 5 to 7, the next one at
    // j = 9 takes 8 to 10. Adding `at` gives the map coordinate, so the quay and the water cell
    // get the same answer for the same berth.
    if ((liesAlongI ? i_ + at.i : j_ + at.j) % spacing != 0) return false;
    auto along = [&](int n) { return liesAlongI ? Offset{at.i + n, at.j} : Offset{at.i, at.j + n}; };
    for (int n = -reach; n <= reach; ++n) {
        if (!ocean(along(n))) return false;
    }
    int unused;
    return isNextToHarbour(along(-1), code, unused) && isNextToHarbour(along(1), code, unused);
}

void TilePicker::determineYachtHarbour() {
    auto isJetty = [this](Offset o) { return area(o) == Area::yachtHarbour; };
    // A quay counts as a side too, so a jetty with one jetty neighbour and one quay neighbour has
    // two sides and is not drawn as a loose end.
    int sides =
        countDirect([this](Offset o) { return area(o) == Area::yachtHarbour || area(o) == Area::industrialHarbour; });
    bool east = isJetty({1, 0}), west = isJetty({-1, 0}), north = isJetty({0, 1}), south = isJetty({0, -1});
    tile_.rotation = east || west ? 0 : 90;
    if (sides > 2) {
        tile_.rotation = 0;
        take("yHavenCornerInside", coast);
    } else if (sides == 1) {
        if (draw(100) <= 49) return take("yHavenVuurtoren", coast);
        placeOther("golfKart", tile_.rotation + 90);
        take("yHavenHutje", coast);
    } else if (sides == 2 && east != west && north != south) {
        // With one jetty on each axis there are four possible corners. If the three listed fail,
        // -90 is the one that remains.
        tile_.rotation = firstRotation({0, 90, 180}, -90,
                                       [&](int r) { return isJetty(turned(-1, 0, r)) && isJetty(turned(0, -1, r)); });
        take("yHavenCornerOutside", coast);
    } else {
        take("yHavenStraight", coast);
    }
}

void TilePicker::determineIndustrialHarbour() {
    auto isQuay = [this](Offset o) { return area(o) == Area::industrialHarbour; };
    auto isEdge = [&](int r) { return !isQuay(turned(1, 0, r)); };
    take("iHavenWater", coast);
    for (int r : {90, -90, 0, 180}) {  // the water lies at the quay's own +z, and a ship beyond it
        Offset water = turned(0, 1, r);
        if (!ocean(water)) continue;
        tile_.rotation = r;
        // The ship lies along the quay, across the quay's own +z, hence r + 90: for r = 0 it lies
        // along i. The first side with room ends the search; without one, the rotation stays at
        // the last water side tried.
        if (canMoor(water, r + 90, Area::industrialHarbour)) return placeOther("containerCraneWater", r);
    }
    // Quay cells can be water themselves, so they are left out of this count, while the check
    // after it does let them count.
    int waters = countDirect([&](Offset o) { return ocean(o) && !isQuay(o); });
    if (countDirect([this](Offset o) { return ocean(o); }) > 0) {
        if (waters == 2) tile_.name = "iHavenVuurToren";
        return;
    }
    int sides = countDirect([&](Offset o) { return isQuay(o) || area(o) == Area::yachtHarbour; });
    // Away from the edges a pattern of 6 by 6 cells sets out groups of 2 by 2 with lanes between
    // them. Cell (15, 7) has a = 3 and b = 1 and becomes iHavenBuilding; (14, 7) has a = 2 and
    // becomes iHavenEmpty with a heftruck.
    int a = i_ % 6, b = j_ % 6;
    if (sides == 3) {
        tile_.name = "iHavenFence";
        tile_.rotation = firstRotation({90, -90, 180}, 0, isEdge);
    } else if (sides == 2) {
        tile_.name = "iHavenFenceCorner";
        tile_.rotation =
            firstRotation({0, 180, 90}, -90, [&](int r) { return isEdge(r) && !isQuay(turned(0, -1, r)); });
    } else if (a <= 1 && b <= 1) {
        tile_.name = "iHavenContainer";
    } else if ((a == 3 || a == 4) && b <= 1) {
        tile_.name = "iHavenBuilding";
    } else if (a <= 1 && (b == 3 || b == 4)) {
        tile_.name = "iHavenStort";
    } else {
        tile_.name = "iHavenEmpty";
        if (!((a == 3 || a == 4) && (b == 3 || b == 4))) placeOther("heftruck", tile_.rotation);
    }
}

void TilePicker::determineWater() {
    constexpr Offset here = {0, 0};
    take("ocean", coast);
    // isNextToHarbour writes straight into tile_.rotation and canMoor then reads it, so the order
    // of the conditions matters.
    if (isNextToHarbour(here, Area::yachtHarbour, tile_.rotation)) {
        if (!conditions_.isRoyale && canMoor(here, tile_.rotation, Area::yachtHarbour)) {
            placeOther("yacht", tile_.rotation);
        }
    } else if (isNextToHarbour(here, Area::industrialHarbour, tile_.rotation) &&
               canMoor(here, tile_.rotation, Area::industrialHarbour)) {
        placeOther("containerShip", tile_.rotation);
    }
}

}  // namespace game
