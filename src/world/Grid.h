#pragma once

#include <memory>
#include <vector>

#include "core/game.h"
#include "platform/render/texture.h"
#include "world/generation/startPosition.h"
#include "world/generation/terrainPicture.h"
#include "world/generation/worldGenerator.h"
#include "world/generation/worldMap.h"

namespace platform {
class Text;
}

namespace game {

class GridListener;
class Run;
class moduleBuilderScript;

/// The world of a run (tag "gridManager"). It is a WorldMap, so every layer can be asked directly:
/// `grid->wegMatrix(i, j)`, `grid->region(i, j) == Region::city`, `grid->amountRoadsConnected(i, j, 1)`.
/// The map is built in its start step, the last of the scene, and stands from then on.
class Grid : public Component, public WorldMap {
public:
    // --- scene values
    WorldSettings settings;           ///< islands, sizes, and the seed when none is drawn
    bool useRandom = true;            ///< draw a new seed for every run
    int regionMin = 0;                ///< a run starts in a region from this
    int regionMax = 1;                ///< to this
    int extraPositie = 0;             ///< units added to the player's place for the window of tiles; a multiple of 8
    int mapDivFactor = 0;             ///< the picture's margin is the map's height divided by this; 0: none
    float mapPositionY = 0;           ///< units, height of the picture's plane
    TerrainColours colours;           ///< of the pictures
    Template reverbPrefab = nullptr;  ///< for the middles of the largest city blocks
    Ref<SceneObject> playerStart;     ///< the player's vehicle in the scene
    Ref<SceneObject> mapObject;       ///< plane that shows the map, 10 units across at scale 1; u along +x, v along +z
    Ref<SceneObject> mapObjectReal;   ///< the same for the detailed map
    Ref<SceneObject> globe;           ///< sphere, 1 unit across at scale 1
    Ref<Run> gameManager;
    Ref<moduleBuilderScript> moduleBuilder;
    Ref<platform::Text> mapInfo;  ///< shows the seed

    // --- set here, read by others
    int xPositie = 0, zPositie = 0;        ///< units, the player's place
    int xPositieOud = 0, zPositieOud = 0;  ///< units, the same when the window was last moved
    int mapEdgeSize = 0;                   ///< cells of sea around the map's pictures
    bool limitMapGeneration = false;       ///< slow device: only the plain map is painted
    bool dontCheckAround = false;          ///< the player has been around the world before
    int wantedLevel = 0;                   ///< stars, from the police
    bool isCowboy = false;                 ///< an event looks for a village road for its cowboy
    bool isGarbageTruck = false;           ///< an event looks for roads for its garbage

    // --- the pictures of the world; the last three are none on a slow device
    std::shared_ptr<platform::Texture> mapTexture, mapTextureReal, globeTexture, globeLights;

    // --- the window of tiles around the player
    int gridSizeCar = 10;                      ///< cells, its side; the wide screen gets 12
    bool initialGenerated = false;             ///< the first window stands
    int activeLevelInt = 0;                    ///< level theme whose pieces, traffic and pedestrians are loaded
    bool atBeach = false, atPretPark = false;  ///< what the music follows
    Ref<SceneObject> mainCamera;

    SceneObject* player() const;  ///< what the window of tiles follows

    // --- units, of one copy of the map with its margin, and of that margin
    int mapSizeX() const { return cellSize * (gridSizeX + 2 * mapEdgeSize); }
    int mapSizeY() const { return cellSize * (gridSizeY + 2 * mapEdgeSize); }
    int edgeSize() const { return cellSize * mapEdgeSize; }

    int startPriority() const override { return 100; }  // after everyone who takes a part of the map
    void onCreate() override;
    void onStart() override;
    void onFrame() override;

    /// Loads the theme under a cell, then builds the first window around it.
    void generateInitial(int xPosFirst, int zPosFirst);

    // --- questions about places
    float wayBetween(const vec3& from, const vec3& to) const;  ///< units; over the edge of the map, if that is shorter
    bool isInOcean(Cell cell) const;
    bool isAboveRocks(Cell cell) const;
    /// A road or street that many cells away along an axis, or the edge of the map.
    bool isNearRoadMP(Cell from, int range) const;
    /// The nearest road cell at least `range` cells away along an axis; (0, 0) when there is none.
    Cell getNearesRoadPosition(Cell from, int range);
    Cell pickRoadPosMP();  ///< any road inland; (0, 0) when none was found
    /// Where a passenger wants to go, some 20 cells from the player; (0, 0, 0) when no road leads there.
    vec3 getTaxiTargetPos();
    int determineRegionBoat() const;  ///< 2 near built-up ground, else 0

    /// Puts the player on a road and tells the vehicle and the camera.
    void pickPlayerStartPosition();

protected:
    virtual int drawSeed();
    virtual Cell chooseStart();

private:
    void setUniqueRandomNumber();
    void handOver();
    void placeReverbZones();
    void paintTerrain();  ///< runs while pieces are made: it only reads the map and makes the pictures
    void buildTerrain();  ///< puts the pictures on their planes and on the globe

    platform::Routine buildWindow(int i, int j);
    void maakMatrix(int xPos, int zPos);
    void relay(const std::vector<Cell>& cells);
    void recycleCube(SceneObject& holder);
    void lay(Cell cell);
    void place(SceneObject& piece, SceneObject& holder, int rotation, int scale);
    void layShore(Cell cell, SceneObject& holder);
    SceneObject& holderOf(Cell cell);
    int determineClosestContinent(int i, int j) const;

    float wrap(float place, int cells, bool alongX);
    void followPlayer(float viewOffset);
    void checkContinent(int p, int q);
    void checkIfInCity(int i, int j);
    bool sureToChange(int i, int j) const;
    void checkRegion(int i, int j);
    void checkAroundWorld(int xPos, int yPos);
    bool isRoad(int i, int j) const { return roadGrid(i, j) || wegMatrix(i, j); }

    std::vector<Ref<GridListener>> listeners_;
    std::vector<Ref<SceneObject>> holders_;  ///< one for each cell of the window; carries the cell's piece
    int lastRegion_ = 0;
    double changeViewTime_ = 0;      ///< s of game time of the last switch to the city's view
    int startX_ = 0, startY_ = 0;    ///< the first cell of the run; 0: not yet known
    int roundsX_ = 0, roundsY_ = 0;  ///< times carried over the high edge, less those over the low one
};

}  // namespace game
