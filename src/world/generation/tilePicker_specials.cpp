#include "world/generation/tilePickerRules.h"

namespace game {

/// Ground with a purpose: missions, city specials and platforms; plain fill elsewhere.
void TilePicker::determineSpecial(std::string_view fill) {
    int code = area({0, 0});
    auto isBetween = [code](int first, int last) { return code >= first && code <= last; };
    take("fill", region(), Tile::special);  // the specials' own ground, until a rule below names a piece
    if (isBetween(Area::finish, Area::lastCircuit)) return determineCircuit();
    if (isBetween(Area::firstArmy, Area::lastArmy)) return determineArmyBase();
    if (isBetween(Area::firstAirport, Area::lastAirport)) return determineAirport();
    if (isBetween(Area::firstAmusementPark, Area::lastAmusementPark)) return determineAmusementPark();
    if (code == Area::industry) return determineIndustry();
    if (code == Area::zombies) {
        if (i_ % 12 != 6 || j_ % 12 != 6) return;
        tile_.rotation -= 90;
        tile_.name = "zombieBuilding";
        return placeGebiedItem("zombieCar", tile_.rotation, 6);
    }
    if (code == Area::bankBuilding) tile_.name = "bank";
    if (code == Area::bankCop) placeGebiedItem("sportCop", tile_.rotation);
    if (isBetween(Area::bankCop, Area::bankBuilding)) return;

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
    tile_.name = names[code - Area::finish];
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

/// Fences run through the plain ground of their area, so each part turns by the parts beside it: a wall lies along its
/// own x, and the two wings of a door are mirror images.
void TilePicker::determineFence(const Fence& fence) {
    int code = area({0, 0});
    auto isFence = [&](Offset o) { return area(o) == fence.wall || area(o) == fence.corner || area(o) == fence.door; };
    bool runsAlongI = isFence({1, 0}) || isFence({-1, 0});
    tile_.rotation = runsAlongI || code == fence.corner ? 180 : 90;
    if (code == fence.door && area(turned(-1, 0, tile_.rotation)) == code) tile_.scale = -1;
    tile_.name = code == fence.wall ? fence.wallName : code == fence.corner ? fence.cornerName : fence.doorName;
}

void TilePicker::determineArmyBase() {
    int code = area({0, 0});
    int north = area({0, 1}), south = area({0, -1});
    auto place = [this](std::string_view name, int rotation) {
        tile_.name = name;
        tile_.rotation = rotation;
    };
    int toRoad = tile_.rotation;
    switch (code) {
        case 51:
        case 52:
        case 64:
            return determineFence({52, 51, 64, "armyWall", "armyWatchTower", "armyDoor"});
        case 53:  // the runway is two cells wide and ends where a fence crosses it
            place(north == code && south == code ? "runWay" : "runWayEnd", 0);
            tile_.scale = area({-1, 0}) == code ? -1 : 1;
            if (north != code) {
                tile_.rotation = 180;
                tile_.scale *= -1;
            }
            return;
        case 54:
            return place("basketBall", north == code ? 0 : 180);
        case 55:
            return place("footBall", north == code ? 0 : 180);
        case 56:
            return place("armyHutje", toRoad);
        case 57:
            return place("armyHospital", toRoad);
        case 58:
            placeGebiedItem("tank", toRoad);
            return place("tankGarage", toRoad);
        case 59:
            return place("armyWeapons", toRoad);
        case 60:
            return place("armyFabriek", 0);
        case 61:
            return place("armyHeliPlatform", 90);
        case 62:
            return place("army2Part", north == code ? 0 : 180);
        case 63:
            return place("armyAirTower", 180);
        default:
            return take(map_.isNearBorder(i_, j_) ? "fillB" : "fill", region());
    }
}

void TilePicker::determineAirport() {
    int code = area({0, 0});
    int east = area({1, 0}), north = area({0, 1});
    auto place = [this](std::string_view name, int rotation) {
        tile_.name = name;
        tile_.rotation = rotation;
    };
    int toRoad = tile_.rotation;
    switch (code) {
        case 71:
            return place("airportGang", east == 73 ? 0 : toRoad);
        case 72:
            return place("airportGangCorner", 0);
        case 73:
            return place("airportGangX", toRoad);
        case 74:
            return place("airportBuilding", north == 74 ? 180 : 0);
        case 75:
            return place("airportGangEntrance", north == 73 ? 180 : toRoad);
        case 76:
            return place("airportHangar", 0);
        case 77:
            return place("airportRoadCorner", north == 78 ? 0 : toRoad);
        case 78:
            return place("airportRoad", north == 78 || north == 77 ? 0 : toRoad);
        case 79:
            return place("airportLightsDown", toRoad);
        case 80:
            return place("airportTower", toRoad);
        case 82:
            place("airportRunway", 0);
            tile_.scale = east == 82 ? -1 : 1;
            if (area({2, 0}) == 83 && north == 70) placeGebiedItem("smallPlane", 180, 1, {-1, 0});
            return;
        case 83:
            return place("airportLights", 0);
        case 84:
            return place("airportRoadT", toRoad);
        default:
            return;
    }
}

void TilePicker::determineAmusementPark() {
    switch (area({0, 0})) {
        case 87:
        case 88:
        case 89:
            return determineFence({89, 87, 88, "entWall", "entWallCorner", "entDoor"});
        case 90:
            tile_.name = "entItem";
            return;
        case 91:
            tile_.name = "ferrisWheel";
            return;
        case 92:
            tile_.name = "clownCarPlatform";
            tile_.rotation = 0;
            return placeGebiedItem("clownCar", 0);
        default:
            return;
    }
}

void TilePicker::determineIndustry() {
    auto isOutside = [this](Offset o) { return area(o) != Area::industry; };
    int sidesOut = countDirect(isOutside);
    int a = i_ % 6, b = j_ % 6;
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
        if (!isPlatform(turned(1, 0, r)) || !isPlatform(turned(-1, 0, r))) continue;
        bool goesOnLeft = isPlatform(turned(-2, 0, r)), goesOnRight = isPlatform(turned(2, 0, r));
        tile_.name = goesOnLeft && goesOnRight ? "perronMain" : "perronCorner";
        if (!goesOnLeft) tile_.rotation += 90;
    }
}

}  // namespace game
