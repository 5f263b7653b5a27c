/*
 * Holds the fixed tables that say which pieces exist, what is put on them and which special pieces
 * a map needs. The builder asks findPieceName for a single row by name, but walks the dressings
 * and special kinds from end to end. A piece name leads to a pool kind and a coat, and the same
 * name is then compared with the dressings. The tables hold no state and are linked only by their
 * strings, so a spelling has to agree exactly with the other tables, the pools set in the scene
 * and the resource folders.
 */
#include "world/building/pieceTable.h"

#include <map>

#include "world/generation/mapCodes.h"

namespace game {

namespace {

// Each row gives the name asked for, the kind of pool it comes from, its coat and whether it is
// cleaned before it is laid. Name and kind can differ, even by one capital: "sideWalkStraight"
// takes from "sidewalkStraight". Names that share a kind carry the same cleaning flag, and must: a
// "land" copy laid as "perronMain" may come back as "fill", and without the flag it would bring
// its platform along. Names must be unique, because the index keeps one row for each.
constexpr PieceName pieceNames[] = {
    {"roadStraight", "roadStraight", Coat::ground, true},
    {"roadCornerInside", "roadCornerInside", Coat::ground},
    {"roadCornerOutside", "roadCornerOutside", Coat::ground},
    {"roadCross", "roadCross", Coat::ground, true},
    {"roadTSplit", "roadT", Coat::ground},
    {"roadSidewalk", "roadSidewalk", Coat::ground},
    {"roadEntrance", "roadEntrance", Coat::ground},
    {"roadStraightBridge", "roadBridge", Coat::ground},
    {"sidewalkCornerInside", "sidewalkCornerInside", Coat::ground},
    {"sidewalkCornerOutside", "sidewalkCornerOutside", Coat::ground},
    {"sidewalkCross", "sidewalkCross", Coat::ground, true},
    {"sidewalkEnd", "sidewalkEnd", Coat::ground},
    {"sideWalkStraight", "sidewalkStraight", Coat::ground, true},
    {"sideWalkEntrance", "sidewalkEntrance", Coat::ground},
    {"sidewalkT", "sidewalkT", Coat::ground},
    {"sidewalkBridge", "sidewalkBridge", Coat::ground},
    {"parkT", "parkT", Coat::park},
    {"parkStraight", "parkStraight", Coat::park, true},
    {"parkCorner", "parkCorner", Coat::park},
    {"parkX", "parkX", Coat::park},
    {"fill", "land", Coat::ground, true},
    {"fillB", "land", Coat::ground, true},
    {"empty", "land2", Coat::ground, true},
    {"grass", "grass", Coat::ground, true},
    {"perronMain", "land", Coat::ground, true},
    {"perronCorner", "land", Coat::ground, true},
    {"perronEnd", "land", Coat::ground, true},
    {"waterStraight", "waterStraight", Coat::ground},
    {"waterStraightVlonder", "waterStraightVlonder", Coat::boardwalk},
    {"waterStraightVlonderJump", "waterStraightVlonderJump", Coat::boardwalk},
    {"waterCross", "waterCornerInside", Coat::ground},
    {"waterCorner", "waterCornerOutside", Coat::ground},
    {"trainStraight", "trainStraight", Coat::ground, true},
    {"trainStraightPerron", "trainStraight", Coat::ground, true},
    {"trainStraightRoad", "trainStraightRoad", Coat::ground, true},
    {"trainStraightRoadDif", "trainStraightRoadDif", Coat::ground},
    {"trainCross", "trainCross", Coat::ground},
    {"trainBridge", "trainBridge", Coat::ground},
    {"ocean", "ocean", Coat::ground, true},
    {"oceanHaven2", "ocean", Coat::ground, true},
    {"yHavenStraight", "yHavenStraight", Coat::none, true},
    {"yHavenCornerInside", "yHavenCornerInside", Coat::none},
    {"yHavenCornerOutside", "yHavenCornerOutside", Coat::none},
    {"yHavenHutje", "yHavenStraight", Coat::none, true},
    {"yHavenPlantsoen", "yHavenStraight", Coat::none, true},
    {"yHavenVuurtoren", "yHavenStraight", Coat::none, true},
    {"iHavenContainer", "haven2", Coat::none, true},
    {"iHavenStort", "haven2", Coat::none, true},
    {"iHavenVuurToren", "haven2", Coat::none, true},
    {"iHavenEmpty", "haven2", Coat::none, true},
    {"iHavenBuilding", "haven2", Coat::none, true},
    {"iHavenWater", "haven2", Coat::none, true},
    {"iHavenFence", "haven2Fence", Coat::none},
    {"iHavenFenceCorner", "haven2FenceCorner", Coat::none},
    {"beach", "beach", Coat::none, true},
    {"beachStraight", "beachStraight", Coat::none, true},
    {"beachCornerInside", "beachCornerInside", Coat::none},
    {"beachCornerOutside", "beachCornerOutside", Coat::none},
    {"beachEntrance", "beachEntrance", Coat::none},
    {"beachInham", "beachInham", Coat::none},
    {"beachTussen", "beachTussen", Coat::none},
    {"rock", "rock", Coat::none},
    {"rockCorner", "rockCorner", Coat::none},
    {"rockStraight", "rockStraight", Coat::none},
    {"rockLos", "rockLos", Coat::none},
    {"rockEnd", "rockEnd", Coat::none},
    {"rockTussen", "rockTussen", Coat::none},
    {"borderMain", "borderMain", Coat::none},
    {"borderEdge", "borderEdge", Coat::border},
    {"borderRoad", "borderRoad", Coat::none},
    {"borderTrain", "borderTrain", Coat::none},
    {"borderTrainBridge", "borderTrainBridge", Coat::none},
    {"borderTrainCross", "borderTrainCross", Coat::none},
    {"borderWaterCornerInside", "borderWaterCornerInside", Coat::none},
    {"borderWaterCornerOutside", "borderWaterCornerOutside", Coat::none},
    {"borderWaterStraight", "borderWaterStraight", Coat::none},
};

using Chance = Dressing::Chance;
// Each row gives a piece, the object for it, the kind of chance, the percentage, whether a
// helicopter keeps it off, and the first and last region. Rows that stop early take the struct's
// defaults. A piece may have several rows, each tried on its own: "perronMain" asks for its
// platform and for a building. Traffic lights stand on "roadCross" in regions 2 and 3 but on
// "sidewalkCross" in 0 and 1. A piece added here also needs the cleaning flag in pieceNames, or
// objects would pile up each time it is laid again.
constexpr Dressing dressings[] = {
    {"roadStraight", "weg", Chance::steady, 20},
    {"roadCross", "stoplicht", Chance::always, 100, false, 2, 3},
    {"sidewalkCross", "stoplicht", Chance::always, 100, false, 0, 1},
    {"sideWalkStraight", "", Chance::fewer, 50},
    {"parkStraight", "parkLane", Chance::fewer, 40, true},
    {"grass", "land", Chance::fewer, 30, true},
    {"fill", "land", Chance::fewer, 20, true, 2, 3},
    {"beachStraight", "beachEdge", Chance::fewer, 60, true},
    {"beach", "beach", Chance::steady, 30, true},
    {"trainStraightRoad", "spoor"},
    {"perronMain", "perronMain"},
    {"perronMain", "perronBuilding"},
    {"perronCorner", "perronCorner"},
    {"perronEnd", "perronEnd"},
    {"trainStraightPerron", "trainStraightPerron"},
    {"yHavenHutje", "yHavenHutje"},
    {"yHavenPlantsoen", "yHavenPlantsoen"},
    {"yHavenVuurtoren", "yHavenVuurtoren"},
    {"iHavenStort", "iHavenStort"},
    {"iHavenVuurToren", "iHavenVuurToren"},
    {"iHavenBuilding", "iHavenBuilding"},
};

// Each row gives a name, the owner of the area number, that number, the resource path and the
// copies to make. The owner decides whether the number is compared with the mission areas or the
// city specials, so equal numbers in the two do not clash. The amount is also the limit, since
// these pools do not grow: a fifth "tribune" on the map gets none. An amount of 0, as for
// "entItem", makes one copy of each variant found. Names are the keys of the area pools and must
// be unique here, though "fill" may also be a map piece.
constexpr SpecialKind specialKinds[] = {
    {"fill", SpecialKind::everyMap, 0, "gebieden/fill", 64},
    {"finish", SpecialKind::mission, MissionArea::circuit, "gebieden/circuitItems/circuitRoadFinish", 1},
    {"finishTower", SpecialKind::mission, MissionArea::circuit, "gebieden/circuitItems/circuitFinishTower", 1},
    {"gridStraight", SpecialKind::mission, MissionArea::circuit, "gebieden/circuitItems/circuitRoadPositions", 2},
    {"circuitStraight", SpecialKind::mission, MissionArea::circuit, "gebieden/circuitItems/circuitRoadStraight", 60},
    {"circuitCorner", SpecialKind::mission, MissionArea::circuit, "gebieden/circuitItems/circuitRoadCorner", 24},
    {"tribune", SpecialKind::mission, MissionArea::circuit, "gebieden/circuitItems/circuitTribune", 4},
    {"pitRight", SpecialKind::mission, MissionArea::circuit, "gebieden/circuitItems/circuitPitRight", 1},
    {"pitMid", SpecialKind::mission, MissionArea::circuit, "gebieden/circuitItems/circuitPitMid", 1},
    {"pitLeft", SpecialKind::mission, MissionArea::circuit, "gebieden/circuitItems/circuitPitLeft", 1},
    {"iBuilding", SpecialKind::mission, MissionArea::industry, "gebieden/industrieItems/buildings", 20},
    {"zombieBuilding", SpecialKind::citySpecial, Special::zombies, "gebieden/zombieItems/zombieBuilding", 1},
    {"armyWatchTower", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyGuardTower", 4},
    {"armyWall", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyWall", 16},
    {"armyDoor", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyDoor", 8},
    {"runWay", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyRunway", 8},
    {"runWayEnd", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyRunwayEnd", 4},
    {"basketBall", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyBasket", 2},
    {"footBall", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyGoal", 2},
    {"armyHutje", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyHutje", 2},
    {"armyHospital", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyHospital", 1},
    {"tankGarage", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyLoodsOpen", 2},
    {"armyWeapons", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyMissiles", 2},
    {"armyFabriek", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyFabriek", 1},
    {"armyHeliPlatform", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyHeliPlatform", 1},
    {"army2Part", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyBigBuildingHalf", 2},
    {"armyAirTower", SpecialKind::citySpecial, Special::armyBase, "gebieden/armyItems/armyAirportTower", 1},
    {"airportBuilding", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportBuilding", 2},
    {"airportGang", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportGang", 3},
    {"airportGangCorner", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportGangCorner", 1},
    {"airportGangEntrance", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportGangEntrance", 2},
    {"airportGangX", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportGangX", 2},
    {"airportHangar", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportHangar", 4},
    {"airportLights", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportLights", 4},
    {"airportLightsDown", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportLightsDown", 2},
    {"airportRoad", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportRoad", 4},
    {"airportRoadCorner", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportRoadCorner", 2},
    {"airportRoadT", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportRoadT", 4},
    {"airportRunway", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportRunway", 10},
    {"airportRunwayEnd", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportRunwayEnd", 1},
    {"airportTower", SpecialKind::citySpecial, Special::airport, "gebieden/airportItems/airportTower", 1},
    {"entItem", SpecialKind::citySpecial, Special::amusementPark, "gebieden/entertainmentParkItems/entItems", 0},
    {"ferrisWheel", SpecialKind::citySpecial, Special::amusementPark, "gebieden/entertainmentParkItems/ferrisWheel", 1},
    {"entWall", SpecialKind::citySpecial, Special::amusementPark, "gebieden/entertainmentParkItems/entWall", 16},
    {"entWallCorner", SpecialKind::citySpecial, Special::amusementPark, "gebieden/entertainmentParkItems/entWallCorner",
     4},
    {"entDoor", SpecialKind::citySpecial, Special::amusementPark, "gebieden/entertainmentParkItems/entDoor", 8},
    {"clownCarPlatform", SpecialKind::citySpecial, Special::amusementPark,
     "gebieden/entertainmentParkItems/clownCarPlatform", 1},
    {"bank", SpecialKind::citySpecial, Special::bank, "gebieden/bankItems/bank", 1},
};

}  // namespace

// The span points into a table that lives as long as the program, so callers may keep it. It gives
// all rows, in table order, because dress has to see each row that names its piece.
std::span<const Dressing> allDressings() {
    return dressings;
}
// Gives the kinds of every area, whether or not this map has them. The caller has to pick by owner
// and area, as cacheAreas does through isOnMap.
std::span<const SpecialKind> allSpecialKinds() {
    return specialKinds;
}

// Gives none for an unknown name, which getGlobalItem reports in the log. The pointer leads into
// the table itself, so it stays valid and must not be deleted.
const PieceName* findPieceName(std::string_view name) {
    // Built at the first call and kept from then on, so later calls only search. The language
    // makes sure that this happens once, even if several threads call at the same time.
    static const auto byName = [] {
        std::map<std::string_view, const PieceName*> index;
        // Keys and values only refer to the table and its string literals. Both outlive the index,
        // so nothing needs copying. Should a name occur twice, the later row would win.
        for (const PieceName& row : pieceNames) index[row.name] = &row;
        return index;
    }();
    // The comparison is exact, capitals included: "sideWalkStraight" is found, while
    // "sidewalkStraight" is only a kind and gives none.
    auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}

}  // namespace game
