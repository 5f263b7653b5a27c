/*
 * Checks which piece pickTile chooses for a cell from the layers around it. One test runs over
 * whole generated worlds and asks only that the pieces exist; the others paint roads, water or
 * areas on a Ground, a flat map of 60 by 60, and look at chosen cells. A Ground keeps one random
 * source and one set of conditions, so two picks of the same cell may differ, and a changed
 * condition holds until it is set again. Where chance plays a part, the tests draw many times and
 * collect or count the outcomes.
 */
#include "world/generation/tilePicker.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>
#include <sstream>

#include "world/generation/worldGenerator.h"

using namespace game;

namespace {

/// What the module builder has pieces for.
std::set<std::string> namesOf(const char* list) {
    // Words are split at white space, so each string literal in a list has to end in a space
    // before the next one, or two names would run together.
    std::istringstream words(list);
    return {std::istream_iterator<std::string>(words), {}};
}
const std::set<std::string> globalPieces = namesOf(
    "roadStraight roadCornerInside roadCornerOutside roadCross roadTSplit roadSidewalk roadEntrance roadStraightBridge "
    "sidewalkCornerInside sidewalkCornerOutside sidewalkCross sidewalkEnd sideWalkStraight sideWalkEntrance sidewalkT "
    "sidewalkBridge parkT parkStraight parkCorner parkX fill fillB empty grass perronMain perronCorner perronEnd "
    "waterStraight waterStraightVlonder waterStraightVlonderJump waterCross waterCorner trainStraight "
    "trainStraightPerron trainStraightRoad trainStraightRoadDif trainCross trainBridge ocean oceanHaven2 "
    "yHavenStraight "
    "yHavenCornerInside yHavenCornerOutside yHavenHutje yHavenPlantsoen yHavenVuurtoren iHavenContainer iHavenStort "
    "iHavenVuurToren iHavenEmpty iHavenBuilding iHavenWater iHavenFence iHavenFenceCorner beach beachStraight "
    "beachCornerInside beachCornerOutside beachEntrance beachInham beachTussen rock rockCorner rockStraight rockLos "
    "rockEnd rockTussen borderMain borderEdge borderRoad borderTrain borderTrainBridge borderTrainCross "
    "borderWaterCornerInside borderWaterCornerOutside borderWaterStraight");
// Kept apart from the global pieces because a name counts only for its own source: fill is in both
// lists, bank only in this one.
const std::set<std::string> specialPieces = namesOf(
    "fill finish finishTower gridStraight circuitStraight circuitCorner tribune pitRight pitMid pitLeft iBuilding "
    "zombieBuilding armyWatchTower armyWall armyDoor runWay runWayEnd basketBall footBall armyHutje armyHospital "
    "tankGarage armyWeapons armyFabriek armyHeliPlatform army2Part armyAirTower airportBuilding airportGang "
    "airportGangCorner airportGangEntrance airportGangX airportHangar airportLights airportLightsDown airportRoad "
    "airportRoadCorner airportRoadT airportRunway airportRunwayEnd airportTower ferrisWheel entWall entWallCorner "
    "entDoor clownCarPlatform entItem bank");

/// A flat piece of countryside to draw on.
struct Ground {
    WorldMap map;
    platform::Random random;
    TileConditions conditions;

    explicit Ground(int region = Region::outerCountryside) {
        map.allocate(60, 60);
        for (int i = 0; i < 60; ++i) {
            for (int j = 0; j < 60; ++j) {
                map.landMatrix.set(i, j, true);
                map.waterMatrix.set(i, j, false);
                map.continentNumber.set(i, j, 2);
                map.region.set(i, j, static_cast<uint8_t>(region));
            }
        }
    }
    // Both ends are included: 24 to 25 paints a road two cells wide, which is the width the tests
    // use.
    static void fill(Layer& layer, int i0, int i1, int j0, int j1, uint8_t value = 1) {
        for (int i = i0; i <= i1; ++i) {
            for (int j = j0; j <= j1; ++j) layer.set(i, j, value);
        }
    }
    // Each call draws from the shared random source again, so a test that needs several facts
    // about one tile should keep the result.
    Tile pick(int i, int j) { return pickTile(map, i, j, conditions, random); }
    void expect(int i, int j, const std::string& name, int rotation, int scale = 1) {
        Tile tile = pick(i, j);
        EXPECT_EQ(tile.name, name) << i << "," << j;
        EXPECT_EQ(tile.rotation, rotation) << name << " " << i << "," << j;
        EXPECT_EQ(tile.scale, scale) << name << " " << i << "," << j;
    }
};

}  // namespace

TEST(TilePicker, EveryCellOfAWorldHasAPieceThatExists) {
    for (int seed : {3, 292}) {
        platform::Random random;
        platform::Log log;
        WorldSettings settings;
        settings.uniqueLevelNumber = seed;
        WorldMap map = WorldGenerator(settings, random, log).generate();
        std::set<std::string> unknown;
        for (int i = 0; i < map.gridSizeX; ++i) {
            for (int j = 0; j < map.gridSizeY; ++j) {
                Tile tile = pickTile(map, i, j, {}, random);
                // Only global and special tiles are looked up by name. Tiles from other sources
                // pass as they are, and a cell without a source fails.
                bool exists = tile.source == Tile::global    ? globalPieces.count(tile.name) > 0
                              : tile.source == Tile::special ? specialPieces.count(tile.name) > 0
                                                             : tile.source != Tile::none;
                if (!exists) unknown.insert(tile.name);
            }
        }
        // The message is put together only when the expectation fails, so begin() is read only
        // when the set holds a name.
        EXPECT_TRUE(unknown.empty()) << "seed " << seed << ": '" << *unknown.begin() << "'";
    }
}

TEST(TilePicker, RoadsTurnTheirKerbsOutwards) {
    Ground ground;
    ground.fill(ground.map.wegMatrix, 0, 59, 24, 25);   // along i
    ground.fill(ground.map.wegMatrix, 30, 31, 0, 25);   // from below into it
    ground.fill(ground.map.riverMatrix, 9, 10, 0, 59);  // a river under it
    // The two halves of a road are the same piece turned by 180 degrees: 90 and 270 for the road
    // along i, 0 and 180 for the one along j.
    ground.expect(20, 25, "roadStraight", 90);
    ground.expect(20, 24, "roadStraight", 270);
    ground.expect(30, 10, "roadStraight", 0);
    ground.expect(31, 10, "roadStraight", 180);
    ground.expect(30, 24, "roadCross", 90);
    ground.expect(31, 24, "roadCross", 0);
    // On the bridge the two river columns share rotation 0 and differ by mirroring, with scale -1
    // on the left. The pavement piece beside the road follows the same rule at column 9.
    ground.expect(9, 25, "roadStraightBridge", 0, -1);
    ground.expect(10, 25, "roadStraightBridge", 0, 1);
    ground.expect(9, 26, "sidewalkBridge", 0, -1);
    ground.expect(9, 40, "waterStraight", 180);
    EXPECT_EQ(ground.pick(20, 24).spawns.size(), 1u);
    EXPECT_EQ(ground.pick(20, 24).spawns[0].kind, TileSpawn::trafficCar);
}

TEST(TilePicker, BuildingsFaceTheStreetAndKeepOffSpecialGround) {
    Ground town(Region::town);
    town.fill(town.map.wegMatrix, 0, 59, 24, 25);
    town.fill(town.map.gebied, 0, 59, 26, 26, Area::sidewalk);
    auto picksOf = [](Ground& ground, int i, int j) {
        std::set<std::string> names;
        // With 200 draws both outcomes of a random choice should turn up, so comparing the set
        // asks two things: nothing else is picked, and neither outcome has disappeared.
        for (int n = 0; n < 200; ++n) names.insert(ground.pick(i, j).name);
        return names;
    };
    town.expect(20, 26, "sideWalkStraight", 90);
    EXPECT_EQ(picksOf(town, 20, 27), (std::set<std::string>{"building", "fill"}));
    EXPECT_EQ(town.pick(20, 27).rotation, 90);
    // Row 40 is far from the street at 24 and 25, and there the town has grass.
    town.expect(20, 40, "grass", 90);

    Ground city(Region::city);
    EXPECT_EQ(picksOf(city, 4, 6), (std::set<std::string>{"building", "fill"}));
    EXPECT_EQ(picksOf(city, 4, 7), std::set<std::string>{"fill"});
    city.fill(city.map.gebied, 13, 24, 25, 36, Area::zombies);
    // Column 12 borders on the marked block, which begins at 13. It must get fill on every draw,
    // so no ordinary building stands right against the special ground.
    EXPECT_EQ(picksOf(city, 12, 30), std::set<std::string>{"fill"});
    EXPECT_EQ(picksOf(city, 18, 30), std::set<std::string>{"zombieBuilding"});
    EXPECT_EQ(city.pick(18, 30).spawns[0].amount, 6);
}

// Four cells carry the mark of one 2x2 building. If more than one of them returned the piece,
// copies would stand inside each other; if none did, the plot would stay empty. The test does not
// fix which of the four it is.
TEST(TilePicker, OneCellOfALargeBuildingCarriesIt) {
    Ground ground(Region::town);
    ground.fill(ground.map.wegMatrix, 0, 59, 24, 25);
    ground.fill(ground.map.gebied, 0, 59, 26, 26, Area::sidewalk);
    ground.fill(ground.map.gebied, 20, 21, 26, 27, Area::block2x2);
    int buildings = 0;
    for (int i : {20, 21}) {
        for (int j : {26, 27}) buildings += ground.pick(i, j).source == Tile::building2x2;
    }
    EXPECT_EQ(buildings, 1);
}

TEST(TilePicker, TheCoastMeetsLandAndSea) {
    Ground ground;
    // The water begins at column 30, while beach and rock cover 27 to 31 and so lie across the
    // waterline, three columns on land and two in the water.
    ground.fill(ground.map.waterMatrix, 30, 59, 0, 59);
    ground.fill(ground.map.continentNumber, 30, 59, 0, 59, oceanLevel);
    ground.fill(ground.map.gebied, 27, 31, 0, 30, Area::beach);
    ground.fill(ground.map.gebied, 27, 31, 31, 59, Area::rock);
    ground.conditions.isRoyale = true;
    EXPECT_EQ(ground.pick(27, 10).rotation, 180);  // its inland side
    ground.expect(29, 10, "beach", 0);
    ground.expect(27, 40, "rockStraight", 0);
    ground.expect(29, 40, "rock", 0);
    ground.expect(40, 10, "ocean", 0);
    // The boat is expected only outside a royale match. It belongs to the last beach column, 31,
    // but is placed one cell further out, at 32, which is why a harbour on that cell takes it
    // away.
    ground.conditions.isRoyale = false;
    Tile shore = ground.pick(31, 10);
    ASSERT_EQ(shore.spawns.size(), 1u);
    EXPECT_EQ(shore.spawns[0].type, "boat");
    EXPECT_EQ(shore.spawns[0].i, 32);
    ground.map.gebied.set(32, 10, Area::yachtHarbour);
    EXPECT_TRUE(ground.pick(31, 10).spawns.empty()) << "the boat would stick in a jetty";
}

TEST(TilePicker, AFenceClosesAQuayOnTheLandSideAlsoAcrossItsRoad) {
    Ground ground;
    ground.fill(ground.map.gebied, 20, 26, 20, 26, Area::industrialHarbour);
    ground.fill(ground.map.wegMatrix, 0, 22, 23, 24);
    // Column 20 is the quay's left edge, and the road crosses it at j 23 and 24. Those two cells
    // must have the same fence as the rest.
    for (int j = 21; j < 26; ++j) ground.expect(20, j, "iHavenFence", 180);
    ground.expect(20, 20, "iHavenFenceCorner", 90);
}

TEST(TilePicker, TheWantedAreChasedFromTheAirOverOpenGround) {
    Ground ground(Region::innerCountryside);
    auto aircraft = [&](int level) {
        ground.conditions.wantedLevel = level;
        int count = 0;
        // One pick seldom needs to have a helicopter, so 20000 are drawn to tell a small chance
        // from none. The level set here stays in the conditions after the call.
        for (int n = 0; n < 20000; ++n) count += ground.pick(20, 20).hasHeli;
        return count;
    };
    EXPECT_EQ(aircraft(5), 0);
    EXPECT_GT(aircraft(6), 0);
    // Even at level 10 nothing may fly over a cell of industry, though the ground around it is
    // still open.
    ground.map.gebied.set(20, 20, Area::industry);
    EXPECT_EQ(aircraft(10), 0);
}

TEST(TilePicker, PoliceCloseStraightRoadsOnly) {
    Ground ground;
    ground.fill(ground.map.wegMatrix, 0, 59, 24, 25);
    ground.fill(ground.map.wegMatrix, 30, 31, 0, 59);
    int rotation = 0;
    // The rotation comes back through the last argument: -90 on the road along i, 0 on the one
    // along j. It is looked at only after a true result.
    EXPECT_TRUE(canRoadBlock(ground.map, 20, 24, rotation));
    EXPECT_EQ(rotation, -90);
    EXPECT_TRUE(canRoadBlock(ground.map, 30, 10, rotation));
    EXPECT_EQ(rotation, 0);
    // Refused where the two roads cross, and below on a cell without a road.
    EXPECT_FALSE(canRoadBlock(ground.map, 30, 24, rotation));
    EXPECT_FALSE(canRoadBlock(ground.map, 10, 10, rotation));
}
