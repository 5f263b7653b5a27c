#pragma once

#include <memory>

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

class gameGUI;
class gameManager;
class moduleBuilderScript;
class networkManagerRooms;
class soundManager;

/// The world of a run (tag "gridManager"). It is a WorldMap, so every layer can be asked directly:
/// `grid->wegMatrix(i, j)`, `grid->region(i, j) == Region::city`, `grid->amountRoadsConnected(i, j, 1)`.
/// The map is built in its start step, the last of the scene, and stands from then on.
class Grid : public Component, public WorldMap {
public:
    // --- scene values
    WorldSettings settings;             ///< islands, sizes, and the seed when none is drawn
    bool useRandom = true;              ///< draw a new seed for every run
    int regionMin = 0;                  ///< a run starts in a region from this
    int regionMax = 1;                  ///< to this
    int royaleHeliAmount = 3;           ///< helicopters of an online match
    int extraPositie = 0;               ///< units added to the player's place for the window of tiles; a multiple of 8
    int mapDivFactor = 0;               ///< the picture's margin is the map's height divided by this; 0: none
    float mapPositionY = 0;             ///< units, height of the picture's plane
    TerrainColours colours;             ///< of the pictures
    Template reverbPrefab = nullptr;    ///< for the middles of the largest city blocks
    Template gebiedCollider = nullptr;  ///< a unit box that marks the ground of a mission
    Ref<SceneObject> playerStart;       ///< the player's vehicle in the scene
    Ref<SceneObject>
        mapObject;  ///< plane that shows the map, 10 units across at scale 1; texture u along +x, v along +z
    Ref<SceneObject> mapObjectReal;  ///< the same for the detailed map
    Ref<SceneObject> waterExtra;     ///< the sea around them
    Ref<SceneObject> globe;          ///< sphere, 1 unit across at scale 1
    Ref<game::gameManager> gameManager;
    Ref<moduleBuilderScript> moduleBuilder;
    Ref<gameGUI> GUIObject;
    Ref<platform::Text> mapInfo;  ///< shows the seed

    // --- set here, read by others
    Ref<SceneObject> player;               ///< what the window of tiles follows; others change it with the vehicle
    int xPositie = 0, zPositie = 0;        ///< units, the player's place
    int xPositieOud = 0, zPositieOud = 0;  ///< units, the same when the window was last moved
    int mapEdgeSize = 0;                   ///< cells of sea around the map's pictures
    bool limitMapGeneration = false;       ///< slow device: only the plain map is painted
    bool dontCheckAround = false;          ///< the player has been around the world before
    bool isCowboy = false;                 ///< an event looks for a village road for its cowboy
    bool isGarbageTruck = false;           ///< an event looks for roads for its garbage

    // --- the pictures of the world; the last three are none on a slow device
    std::shared_ptr<platform::Texture> mapTexture, mapTextureReal, globeTexture, globeLights;

    int startPriority() const override { return 100; }  // after everyone who takes a part of the map
    void onStart() override;

    /// Puts the player on a road and tells the vehicle and the camera.
    void pickPlayerStartPosition();
    /// Online: a helicopter somewhere on the first island, if there is room.
    void placeHeli();
    /// Paints the pictures and tells the interface how large they are.
    void buildTerrain();

private:
    void setupPlayer();
    void setUniqueRandomNumber();
    void handOver();
    void placeMarkers();
    networkManagerRooms* room() const;

    int failHeliCounter_ = 0;  ///< places refused so far; all helicopters of a match share them
};

}  // namespace game
