#pragma once

#include <unordered_set>
#include <vector>

#include "platform/log.h"
#include "platform/random.h"
#include "world/generation/worldMap.h"

namespace game {

/// What a scene decides about its world.
struct WorldSettings {
    int uniqueLevelNumber = 0;  ///< the seed
    bool isRoyale = false;      ///< an online match: no specials, no missions, fewer streets
    int gridSizeX = 2000;
    int gridSizeY = 2000;
    int continents = 6;  ///< islands, 1..6, when their number is not drawn
    bool useRandomContinentAmount = true;
    int minContinents = 3;
    int maxContinents = 6;
    int grillChance = 5;  ///< percent; a coast cell loses a bite to the sea up to this draw
    int grillRadiusMin = 3, grillRadiusMax = 20;
    int borderRadiusMin = 2, borderRadiusMax = 5;
    int beachRadiusMin = 2, beachRadiusMax = 5;
};

/// A rectangle of countryside that holds a mission.
struct MissionGround {
    Cell corner;  ///< lowest cell
    int xSize = 0;
    int zSize = 0;
};

/// Builds the world of one seed. The same settings give the same world on every machine: all draws come from the
/// generator handed in, which is seeded here, in a fixed order, and nothing depends on a maths library's last digit.
class WorldGenerator {
public:
    WorldGenerator(const WorldSettings& settings, platform::Random& random, platform::Log& log);

    /// Runs every stage once.
    WorldMap generate();

private:
    struct Harbour;
    struct Block {
        int xMin, xMax, yMin, yMax;  ///< the streets of its edge lie on these lines and on the ones before them
    };

    // Random numbers: a list drawn at the start and read in a cycle, besides direct draws.
    static constexpr int randomNumberListSize = 2000;
    void generateRandomNumberList();
    float getRandom();

    // Islands
    void determineContinents();
    void fillRandomContinentArray(int count);
    void placeContinents();
    Cell recursiveCoordinateAroundPoint(Cell centre, float turn, int island);
    bool cityNear(Cell candidate, int island);
    void determineTerrain();
    int checkClosestCapital(int i, int j) const;

    // Coast
    void grillEdges();
    void addEdgePoint(int i, int j);
    void addBorders();
    void addBeaches();
    void makeWaterBorder();

    // Roads
    void determineRoadsExtra();
    int roadStart(int across, const std::vector<int>& earlier);
    void drawLongRoad(bool alongI, int start, int& cooldown);
    bool layRoadSquare(Cell corner);  ///< of two by two cells; false where one of them isn't land
    void settleShoreRoads();
    void determineRoadGrid();
    void buildBlock(Cell point, int size, bool isSpecial, int level);
    void buildRim(int i, int j, int level);
    void buildStreet(int i, int j, int level, bool isRim);
    void joinTowns();
    std::unordered_set<int> cutOffRoads(Cell street) const;
    int numberOf(Cell cell) const { return cell.i * map_.gridSizeY + cell.j; }
    void backToLand(int i, int j, int level);
    bool isShore(int i, int j) const;  ///< ocean, beach or rock

    // City specials and parks
    void determineCitySpecials();
    void generateSpecialAt(int f, int h);
    void create6x6Matrix(int f, int h);

    // Harbours
    void addHarbours();
    bool isHarbour(Harbour& harbour) const;
    void addHarbourPoint(const Harbour& harbour);
    void roadFromHarbour(const Harbour& harbour);
    void layHarbourRoad(Cell from, Cell to);

    // Rivers and railways
    void determineRivers();
    void drawRiver(bool alongI);
    void determineRailway();
    int checkRailwayPosition(bool alongI, int number, int count);
    bool isRailwayPossible(bool alongI, int line) const;
    void layRailway(bool alongI, int line);

    // Missions and the ground beside streets
    void setAreasAside();
    void placeMissionAreas();
    bool isFree(const MissionGround& ground) const;
    void generateIndustrie(const MissionGround& ground);
    void generateCircuit(const MissionGround& ground);
    void determine2x2AtTowns();
    bool canPlace2x2(int i, int j) const;
    void markSidewalks();
    void markPlots();
    void settleCorners();

    // Villages
    void determineVillages();
    void buildVillage(Cell cell, int size);
    int determineDirection(Cell cell, bool isFirstStep, int previous);
    bool isOpenGround(int i, int j) const;
    void determine2x2AtVillages();
    bool check2x2Possible(int i, int j) const;

    const WorldSettings& settings_;
    platform::Random& random_;
    platform::Log& log_;
    WorldMap map_;

    std::vector<float> randomNumberList_;
    int numberInList_ = 0;
    int ringIslands_ = 0;        ///< islands on the ring about the middle of the map; one more may lie at the middle
    int cityNearIteration_ = 0;  ///< points found too close while one point is being placed
    std::vector<Block> blocks_;  ///< of streets
    int currentGeneratingCounter_ = 0;  ///< city specials laid
};

}  // namespace game
