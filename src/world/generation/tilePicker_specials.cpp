/*
 * Gives cells with a special area their piece: race circuit, industry, planned specials and
 * platforms. determineSpecial first takes special ground, then the first rule that matches
 * replaces the name and rotation and returns. Cells that match none are taken again as plain fill,
 * which a platform may rename. The circuit and industry methods read their neighbours' areas to
 * find which way to turn.
 */
#include "world/generation/specialPlans.h"
#include "world/generation/tilePickerRules.h"

namespace game {

/// Ground with a purpose: missions, city specials and platforms; plain fill elsewhere.
void TilePicker::determineSpecial(std::string_view fill) {
    int code = area({0, 0});
    auto isBetween = [code](int first, int last) { return code >= first && code <= last; };
    take("fill", region(), Tile::special);  // the specials' own ground, until a rule below names a piece
    if (isBetween(Area::finish, Area::lastCircuit)) return determineCircuit();
    if (code == Area::industry) return determineIndustry();
    if (const SpecialPiece* piece = specialPieceAt(code, i_, j_)) {
        tile_.name = piece->name;
        tile_.rotation = piece->rotation;
        tile_.scale = piece->scale;
        if (!piece->vehicle.empty()) placeGebiedItem(piece->vehicle, piece->heading, piece->amount);
        return;
    }

    // This replaces the special ground taken above, and has to come before determinePlatform,
    // which changes the name and rotation it leaves.
    take(fill, region());
    if (code == Area::platform) determinePlatform();
    if (draw(10000) <= 5) spawn(TileSpawn::titleLetter);
}

void TilePicker::determineCircuit() {
    auto isTrack = [this](Offset o) { return area(o) >= Area::finish && area(o) <= Area::trackCorner; };
    int code = area({0, 0});
    constexpr std::string_view names[] = {"finish", "gridStraight", "circuitStraight", "circuitCorner", "pitLeft",
                                          "pitMid", "pitRight",     "finishTower",     "tribune"};
    if (code > Area::tribune) return;
    // The areas from finish to tribune must stay consecutive and in the order of these names:
    // finish gives index 0 and pitLeft 4. The caller rules out codes below finish, and the check
    // above those beyond the last name.
    tile_.name = names[code - Area::finish];
    // Pits, tower and tribune stand beside the track and turn their own +z to it.
    if (code >= Area::pitLeft) {
        tile_.rotation = firstRotation({90, -90, 0}, 180, [&](int r) { return isTrack(turned(0, 1, r)); });
    } else if (code == Area::trackCorner) {
        tile_.rotation = firstRotation({0, 90, 180}, -90,
                                       [&](int r) { return isTrack(turned(-1, 0, r)) && isTrack(turned(0, -1, r)); });
    } else {
        tile_.rotation = firstRotation({180, 0, 90}, -90, [&](int r) { return isTrack(turned(-1, 0, r)); });
    }
    if (code == Area::finish) placeGebiedItem("circuitCar", tile_.rotation, 6);
}

void TilePicker::determineIndustry() {
    auto isOutside = [this](Offset o) { return area(o) != Area::industry; };
    int sidesOut = countDirect(isOutside);
    int a = i_ % 6, b = j_ % 6;
    // The ground comes from the outer countryside's set whatever the region is; iBuilding below is
    // taken from the cell's own region instead.
    take("iHavenEmpty", Region::outerCountryside);
    if (sidesOut == 1) {
        tile_.name = "iHavenFence";
        tile_.rotation = firstRotation({90, -90, 180}, 0, [&](int r) { return isOutside(turned(1, 0, r)); });
        if (draw(100) <= 9) placeGebiedItem("fireFightTruck", tile_.rotation);
    } else if (sidesOut == 2) {
        tile_.name = "iHavenFenceCorner";
        tile_.rotation = firstRotation(
            {0, 180, 90}, -90, [&](int r) { return isOutside(turned(1, 0, r)) && isOutside(turned(0, -1, r)); });
    } else if (a <= 1 && b <= 1) {
        tile_.name = "iHavenContainer";
    } else if ((a == 3 || a == 4) && b <= 1) {
        take("iBuilding", region(), Tile::special);
    } else if (a <= 1 && (b == 3 || b == 4)) {
        tile_.name = "iHavenStort";
    } else if (!((a == 3 || a == 4) && (b == 3 || b == 4))) {
        placeOther("heftruck", tile_.rotation);
    }
}

/// A platform has the track at its own +z. Its ends are corners.
void TilePicker::determinePlatform() {
    auto isPlatform = [this](Offset o) { return area(o) == Area::platform; };
    for (int r : {90, -90, 0, 180}) {
        if (!rail(turned(0, 1, r))) continue;
        tile_.rotation = r;
        // The outermost cells keep the fill name and just turn to the track. In a platform of
        // five, the second and fourth cells become perronCorner and the third perronMain. The
        // search does not stop at a match, so with rails on two sides the later rotation in the
        // list wins.
        if (!isPlatform(turned(1, 0, r)) || !isPlatform(turned(-1, 0, r))) continue;
        bool goesOnLeft = isPlatform(turned(-2, 0, r)), goesOnRight = isPlatform(turned(2, 0, r));
        tile_.name = goesOnLeft && goesOnRight ? "perronMain" : "perronCorner";
        if (!goesOnLeft) tile_.rotation += 90;
    }
}

}  // namespace game
