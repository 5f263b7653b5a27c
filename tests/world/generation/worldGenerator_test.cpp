/*
 * Builds whole worlds from fixed seeds and checks what must hold in them, from roads, race track
 * and railways to the places where players begin. World runs the generator once in its constructor
 * and keeps the random source and the log, which several start tests then pass to findStart. The
 * rules are checked on the map's layers, by counting cells that break them or by following a track
 * or road step by step. Exact worlds are compared only through the stored hashes; the other tests
 * ask for properties, so they can still pass after a deliberate change to the generator.
 */
#include "world/generation/worldGenerator.h"

#include <gtest/gtest.h>

#include <fstream>
#include <set>
#include <sstream>

#include "world/building/dryLand.h"
#include "world/generation/startPosition.h"
#include "world/generation/worldSurvey.h"

using namespace game;

namespace {

struct World {
    platform::Random random;
    platform::Log log;
    WorldSettings settings;
    WorldMap map;

    explicit World(int seed, int islands = 0, bool isRoyale = false) {  // 0: as many as the seed has
        settings.uniqueLevelNumber = seed;
        settings.useRandomContinentAmount = islands == 0;
        settings.continents = islands;
        settings.isRoyale = isRoyale;
        map = WorldGenerator(settings, random, log).generate();
    }
};

// Counts the cells whose area lies from one number to the other, both included, so groups of areas
// with adjoining numbers can be counted in one call.
int areaCells(const WorldMap& map, int from, int to) {
    int count = 0;
    for (int area : map.gebied.cells()) count += area >= from && area <= to;
    return count;
}

/// The way that whoever begins at a cell looks, as a step.
Cell aheadOf(const WorldMap& map, Cell start) {
    // Only the yaws 90, -90, 0 and -180 give a step. Any other value, 180 among them, gives {0,
    // 0}, and a caller that walks ahead would stay on the spot.
    const int yaw = checkPlayerOrientation(map, start.i, start.j);
    return {yaw == 90 ? 1 : yaw == -90 ? -1 : 0, yaw == 0 ? 1 : yaw == -180 ? -1 : 0};
}

}  // namespace

/// Players of one match build their worlds apart from each other, so a world must never depend on the machine or the
/// build. When it is changed on purpose, copy the file that this test leaves behind.
TEST(WorldGenerator, SeedsKeepTheirWorlds) {
    std::ifstream file("tests/world/generation/worldHashes.txt");
    std::stringstream expected, actual;
    // If the file cannot be opened, the expected text stays empty, so the test fails and writes a
    // complete new file.
    expected << file.rdbuf();
    for (bool isRoyale : {false, true}) {
        for (int seed : {1, 334867}) {
            World world(seed, 0, isRoyale);
            // The switch to hex lasts beyond the line, so dec has to set it back for the next
            // seed; 334867 would otherwise be written as 51c13.
            actual << std::dec << "seed " << seed << (isRoyale ? " online" : "") << std::hex << "\n";
            for (const LayerHash& layer : layerHashes(world.map)) actual << layer.name << " " << layer.hash << "\n";
        }
    }
    if (expected.str() == actual.str()) return;
    std::string found = "build/worldHashes.txt";
    std::ofstream(found) << actual.str();
    ADD_FAILURE() << "worlds have changed; the new hashes are in " << found;
}

TEST(WorldGenerator, EveryIslandCountGivesAWorldToDriveIn) {
    for (int islands = 1; islands <= 7; ++islands) {
        SCOPED_TRACE(islands);
        World world(islands, islands);
        // There are never more islands than themes, and the set below shows that no two islands
        // share a level.
        ASSERT_EQ(world.map.islands.size(), std::min(islands, levelThemes));
        std::set<int> levels;
        for (const Island& island : world.map.islands) levels.insert(island.level);
        EXPECT_EQ(levels.size(), world.map.islands.size());

        Cell start = findStart(world.map, {}, world.random, world.log);
        EXPECT_TRUE(world.map.wegMatrix(start.i, start.j));
        EXPECT_LE(world.map.region(start.i, start.j), Region::town);
        WorldSurvey found = survey(world.map, start);
        // The world with three islands has to pass a much lower bound, 0.2 instead of 0.9.
        EXPECT_GT(found.reachableRoads, islands == 3 ? 0.2 : 0.9);
        EXPECT_GT(found.towns, 0);
        EXPECT_GT(found.yachtHarbours + found.industrialHarbours, 0);
    }
}

/// Nobody comes upon water where his road goes on, or upon half a road or two at once, and from every town he gets out.
TEST(WorldGenerator, RoadsKeepOffTheSeaAndLeadOutOfEveryTown) {
    for (int seed = 1; seed <= 8; ++seed) {
        SCOPED_TRACE(seed);
        World world(seed);
        const WorldMap& map = world.map;
        const Layer& road = map.wegMatrix;
        // True when the cell is the lowest corner of a 2 by 2 block of road.
        auto isSquare = [&](int i, int j) {
            return road(i, j) && road(i + 1, j) && road(i, j + 1) && road(i + 1, j + 1);
        };
        // Looks for a full rectangle of road outside the towns. Two roads of two cells wide that
        // cross never fill 4 by 3 cells, but two that run side by side do.
        auto isSheet = [&](int i, int j, int width, int height) {
            for (int n = 0; n < width * height; ++n) {
                const int k = i + n % width, l = j + n / width;
                if (!road(k, l) || map.region(k, l) <= Region::town) return false;
            }
            return true;
        };
        int wet = 0, narrow = 0, broken = 0, sideBySide = 0, sunken = 0;
        for (int i = 0; i < map.gridSizeX; ++i)
            for (int j = 0; j < map.gridSizeY; ++j) {
                // Counted before the road check, because this rule holds for all land and not just
                // for roads.
                sunken += map.landMatrix(i, j) && map.continentNumber(i, j) == oceanLevel;
                if (!road(i, j)) continue;
                const bool goesOn = map.amountRoadsConnected(i, j, 1) > 2;
                wet += goesOn && !isDryLand(map, i, j) && map.gebied(i, j) != Area::yachtHarbour;
                // A cell is part of a road of full width if one of the four 2 by 2 blocks that
                // contain it is all road.
                narrow += !isSquare(i, j) && !isSquare(i - 1, j) && !isSquare(i, j - 1) && !isSquare(i - 1, j - 1);
                sideBySide += isSheet(i, j, 4, 3) || isSheet(i, j, 3, 4);
                // Finds two road cells that touch only at a corner. Looking towards i + 1 alone
                // meets each such pair once.
                for (int side : {-1, 1}) broken += road(i + 1, j + side) && !road(i + 1, j) && !road(i, j + side);
            }
        EXPECT_EQ(wet, 0);
        EXPECT_EQ(narrow, 0);
        EXPECT_EQ(broken, 0);
        EXPECT_EQ(sideBySide, 0);
        EXPECT_EQ(sunken, 0);

        // A copy that is used up: every piece of connected road is cleared while it is counted, so
        // later cells of the same piece count 0 and pass.
        Layer open = road;
        for (int i = 0; i < map.gridSizeX; ++i)
            for (int j = 0; j < map.gridSizeY; ++j) {
                int inTown = 0, outside = 0;
                for (std::vector<Cell> front = {{i, j}}; !front.empty();) {
                    // The cell is copied before pop_back removes it. Neighbours go in unchecked,
                    // so the walk relies on cells beyond the edge reading as no road.
                    auto [k, l] = front.back();
                    front.pop_back();
                    if (!open(k, l)) continue;
                    open.set(k, l, false);
                    ++(map.region(k, l) <= Region::town ? inTown : outside);
                    front.insert(front.end(), {{k + 1, l}, {k - 1, l}, {k, l + 1}, {k, l - 1}});
                }
                // A connected piece with 200 or more town cells needs over 1000 cells outside; 350
                // in town with 400 outside would fail.
                EXPECT_TRUE(inTown < 200 || outside > 1000) << "town at " << i << ", " << j;
            }
    }
}

TEST(WorldGenerator, ReadingAndWritingOutsideTheMapIsHarmless) {
    WorldMap map;
    map.allocate(20, 10);
    // One cell beyond each side, and one so far away that careless index arithmetic could
    // overflow. Writing there must change nothing, and reading gives open sea in the outer
    // countryside.
    for (Cell cell : {Cell{-1, 0}, Cell{0, -1}, Cell{20, 0}, Cell{0, 10}, Cell{1 << 30, 1 << 30}}) {
        map.landMatrix.set(cell.i, cell.j, true);
        EXPECT_FALSE(map.landMatrix(cell.i, cell.j));
        EXPECT_TRUE(map.waterMatrix(cell.i, cell.j));
        EXPECT_EQ(map.continentNumber(cell.i, cell.j), oceanLevel);
        EXPECT_EQ(map.region(cell.i, cell.j), Region::outerCountryside);
    }
    EXPECT_EQ(areaCells(map, 1, 255), 0);
}

TEST(WorldGenerator, SpecialsAndMissionsLieWhereTheirMarksAre) {
    World world(1);
    const WorldMap& map = world.map;
    ASSERT_EQ(map.questionMarks.size(), 4u);
    EXPECT_NE(map.specialArray[0], map.specialArray[1]);
    for (const QuestionMark& mark : map.questionMarks) {
        int area = map.gebied(mark.cell.i, mark.cell.j);
        // Marks outside the city belong to industry or a circuit, the others to areas numbered
        // from zombies upwards.
        EXPECT_TRUE(mark.notInCity ? area == Area::industry || area <= Area::lastCircuit : area >= Area::zombies);
    }
    World online(1, 6, true);
    EXPECT_TRUE(online.map.questionMarks.empty());
    EXPECT_EQ(areaCells(online.map, Area::firstSpecial, 255), 0);
}

TEST(WorldGenerator, TheRaceTrackIsAClosedLoopThatStartsAtTheFinish) {
    for (int seed = 1; seed <= 4; ++seed) {
        SCOPED_TRACE(seed);
        World world(seed);
        const WorldMap& map = world.map;
        const std::vector<Cell>& points = map.circuitPoints;
        ASSERT_GE(points.size(), 24u);
        EXPECT_EQ(map.gebied(points[0].i, points[0].j), Area::finish);
        EXPECT_EQ(map.gebied(points.back().i, points.back().j), Area::startGrid);
        for (size_t k = 0; k < points.size(); ++k) {
            // The modulo makes the first point follow the last, so the step from the start grid to
            // the finish is checked as well.
            Cell next = points[(k + 1) % points.size()];
            EXPECT_EQ(std::abs(points[k].i - next.i) + std::abs(points[k].j - next.j), 1);
        }
        // With as many track cells on the map as points in the list, no stray piece of track lies
        // beside the loop.
        EXPECT_EQ(areaCells(map, Area::finish, Area::trackCorner), static_cast<int>(points.size()));
        EXPECT_EQ(areaCells(map, Area::pitLeft, Area::finishTower), 4);
    }
}

TEST(WorldGenerator, TrainsRunOnTrackFromCoastToCoast) {
    World world(2);
    ASSERT_FALSE(world.map.trainLines.empty());
    for (const TrainLine& line : world.map.trainLines) {
        Cell step = line.direction == 0 ? Cell{0, 1} : Cell{1, 0};
        Cell cell = line.begin;
        EXPECT_FALSE(world.map.railwayMatrix(cell.i, cell.j));
        int length = 0;
        // Steps first and compares afterwards, so neither begin nor end is counted, and begin
        // itself has no track. A gap ends the test at the assertion, which also keeps the walk
        // from running on if it misses the end.
        while (cell = {cell.i + step.i, cell.j + step.j}, cell != line.end) {
            ASSERT_TRUE(world.map.railwayMatrix(cell.i, cell.j));
            ++length;
        }
        EXPECT_GE(length, 99);
    }
}

TEST(StartPosition, PlayersOfAMatchStartApartOnTheFirstIsland) {
    World world(3, 6, true);
    PlayBox box = playBox(world.map);
    StartRules rules;
    rules.isRoyale = true;
    rules.playersAmount = 4;
    int land = 0, inBox = 0;
    for (int i = 0; i < world.map.gridSizeX; ++i)
        for (int j = 0; j < world.map.gridSizeY; ++j) {
            if (world.map.continentNumber(i, j) != world.map.islands.front().level) continue;
            ++land;
            inBox += i >= box.royaleXMin && i <= box.royaleXMax && j >= box.royaleYMin && j <= box.royaleYMax;
        }
    EXPECT_GT(inBox, 0.95 * land);
    // The box is cut into four strips along i, one for each player. If it were 203 wide, a strip
    // would be 50, and a start 120 from the left edge would belong to player 2.
    int width = (box.royaleXMax - box.royaleXMin) / 4;
    for (rules.myPosition = 0; rules.myPosition < 4; ++rules.myPosition) {
        // Every player gets the same seed, so the starts are told apart by myPosition and not by
        // luck.
        platform::Random random(9);
        Cell start = findStart(world.map, rules, random, world.log);
        EXPECT_TRUE(world.map.wegMatrix(start.i, start.j));
        EXPECT_EQ((start.i - box.royaleXMin) / width, rules.myPosition);
    }
}

/// All of a full room begin at the same moment, so each needs a place of his own from which he gets away. The police
/// have somebody who flees before them: near, but not yet in reach.
TEST(StartPosition, SixteenBeginAsAChaseInTown) {
    constexpr int players = 16;
    const std::vector<int> fleeing = {3, 9, 12, 15};
    // The larger of the two differences, so a diagonal step counts as one.
    const auto distance = [](Cell a, Cell b) { return std::max(std::abs(a.i - b.i), std::abs(a.j - b.j)); };
    for (int seed : {1, 7, 42, 1234, 334867, 9981}) {
        SCOPED_TRACE(seed);
        const World world(seed, 0, true);
        const WorldMap& map = world.map;
        const Cell town = map.islands.front().points.front();
        std::vector<Cell> starts;
        for (int player = 0; player < players; ++player) {
            SCOPED_TRACE(player);
            const auto start = startAround(map, town, player, fleeing);
            // The assertion has to stop the test here, since the start is read right after it.
            ASSERT_TRUE(start);
            for (Cell other : starts) EXPECT_GT(distance(other, *start), 2);
            starts.push_back(*start);
        }
        // A second loop, because police player 0 may be chasing player 3 and all starts have to be
        // known first.
        for (int player = 0; player < players; ++player) {
            SCOPED_TRACE(player);
            const Cell start = starts[player];
            const Cell ahead = aheadOf(map, start);
            // The start itself and the three cells ahead of it must be dry road without rails.
            for (int n = 0; n < 4; ++n) {
                const int i = start.i + n * ahead.i, j = start.j + n * ahead.j;
                EXPECT_TRUE(map.wegMatrix(i, j) && !map.waterMatrix(i, j) && !map.railwayMatrix(i, j));
            }
            if (std::ranges::find(fleeing, player) != fleeing.end()) continue;
            const auto isPrey = [&](int n) {
                const Cell way{starts[n].i - start.i, starts[n].j - start.j};
                // Ahead means that the way to the other has a positive part along the view.
                // Looking along {0, 1}, a prey at {5, 10} gives 10 and counts; one at {5, -10}
                // gives -10 and does not.
                return distance(start, starts[n]) < 25 && way.i * ahead.i + way.j * ahead.j > 0;
            };
            EXPECT_TRUE(std::ranges::any_of(fleeing, isPrey));
            for (int n : fleeing) EXPECT_GT(distance(start, starts[n]), 6);
        }
    }
}

/// In bends, too, where every fourth run begins.
TEST(StartPosition, ARunBeginsWithTheRoadAhead) {
    for (const int seed : {1, 7, 42}) {
        World world(seed);
        for (int run = 0; run < 20; ++run) {
            // The random source runs on from one run to the next, so the 20 starts of a seed are
            // separate draws.
            const Cell start = findStart(world.map, {}, world.random, world.log), ahead = aheadOf(world.map, start);
            EXPECT_TRUE(world.map.wegMatrix(start.i + ahead.i, start.j + ahead.j)) << seed << ", run " << run;
        }
    }
}

TEST(StartPosition, AWorldWithoutTownsStillHasAStart) {
    World world(1);
    StartRules rules;
    const Cell middle = world.map.islands.front().points.back();
    world.map.wegMatrix.set(middle.i, middle.j, false);  // no help for whoever finds nothing
    for (const int region : {9, 0}) {                    // no such region at all, then only countryside
        rules.regionMin = rules.regionMax = region;
        Cell start = findStart(world.map, rules, world.random, world.log);
        EXPECT_TRUE(world.map.wegMatrix(start.i, start.j));
        // Turns all towns into countryside after the first search, so that the second one asks for
        // region 0 when no cell has it any more.
        for (int i = 0; i < world.map.gridSizeX; ++i)
            for (int j = 0; j < world.map.gridSizeY; ++j)
                if (world.map.region(i, j) <= Region::town) world.map.region.set(i, j, Region::outerCountryside);
    }
}
