/*
 * Builds the world of a run in a fixed order: seed, map, listeners, start position, pictures and
 * the first cells. The generated map is assigned to the base part of this object, so the later
 * steps read it as their own fields. The start is picked before the first cells are made, because
 * they are made from the position it writes. Two sources of chance stay apart: mapRandom serves
 * the map and the start, while the dice of the play draw the seed and the lights of the globe.
 */
#include "world/Grid.h"

#include <future>
#include <string>

#include "core/quests.h"
#include "core/run.h"
#include "platform/render/meshRenderer.h"
#include "platform/widgets/text.h"
#include "services/cameraScript.h"
#include "services/soundManager.h"
#include "world/building/moduleBuilderScript.h"
#include "world/cells.h"
#include "world/gridListener.h"
#include "world/roadHeading.h"

namespace game {

namespace {

std::shared_ptr<platform::Texture> textureOf(platform::Image picture) {
    auto texture = std::make_shared<platform::Texture>(std::move(picture));
    texture->smooth = false;
    return texture;
}

}  // namespace

void Grid::onStart() {
    if (auto* sounds = find<soundManager>("soundManager")) sounds->atBeach = sounds->atPretPark = false;
    if (useRandom) setUniqueRandomNumber();
    settings.isRoyale = scene().isMatch;

    static_cast<WorldMap&>(*this) = WorldGenerator(settings, engine().mapRandom, engine().log).generate();
    // A share of the grid's height: 200 cells with a factor of 4 give 50. A factor of 0 gives no
    // edge instead of a division by zero.
    mapEdgeSize = mapDivFactor ? gridSizeY / mapDivFactor : 0;
    handOver();
    placeReverbZones();

    pickPlayerStartPosition();
    const platform::Store& store = engine().store;
    limitMapGeneration = store.getInt("lowSpecDevice") == 1 || store.getInt("battery") == 1;
    // Only the pause shows the pictures, so they are painted while the pieces of the streets are made.
    auto painting = std::async(std::launch::async, [this] { paintTerrain(); });
    if (!limitMapGeneration)  // here, since it draws from the dice of the play
        globeLights = textureOf(paintGlobeLights(*this, colours, mapEdgeSize, engine().random));
    dontCheckAround = store.getInt(keys::mainQuestProgress(mainQuests::aroundTheWorld)) == 1;
    generateInitial(xPositieOud / cellSize, zPositieOud / cellSize);
    // Waits for the painter and passes on an exception from it; the textures it writes must not be
    // used before this.
    painting.get();
    buildTerrain();
}

SceneObject* Grid::player() const {
    SceneObject* controlled = gameManager ? gameManager->controlled() : nullptr;
    return controlled ? controlled : playerStart.get();
}

/// A new world for every run, but the same first one for everybody.
int Grid::drawSeed() {
    constexpr int seeds = 2000000, firstSeed = 334867;
    // Drawn even when the first map is due, so the dice advance equally in both cases.
    const int drawn = engine().random.range(0, seeds);
    if (engine().store.getInt("firstMap") != 0) return drawn;
    engine().store.set("firstMap", 1);
    return firstSeed;
}

void Grid::setUniqueRandomNumber() {
    settings.uniqueLevelNumber = drawSeed();
    if (mapInfo) mapInfo->text = "# " + std::to_string(settings.uniqueLevelNumber);
}

/// Tells the others which missions and railways there are and where.
void Grid::handOver() {
    // Filled before the listeners are told, so that one which uses the builder in onMap finds the
    // seed and the ids in place.
    if (moduleBuilder) {
        moduleBuilder->uniqueLevelNumber = settings.uniqueLevelNumber;
        moduleBuilder->gebiedID = gebiedID;
        moduleBuilder->specialGebiedID = specialArray;
    }
    for (GridListener* one : scene().all<GridListener>()) {
        listeners_.emplace_back(one);
        one->onMap(*this);
    }
}

void Grid::placeReverbZones() {
    if (!reverbPrefab) return;
    for (Cell cell : reverbZones) scene().spawn(reverbPrefab, middleOf(cell));
}

Cell Grid::chooseStart() {
    StartRules rules;
    rules.regionMin = regionMin;
    rules.regionMax = regionMax;
    return findStart(*this, rules, engine().mapRandom, engine().log);
}

void Grid::pickPlayerStartPosition() {
    const auto [i, j] = chooseStart();
    int yaw = checkPlayerOrientation(*this, i, j);
    // Set before the return below, since the first cells are made from the old position even when
    // there is no vehicle.
    xPositie = xPositieOud = i * cellSize + extraPositie;
    zPositie = zPositieOud = j * cellSize + extraPositie;
    SceneObject* vehicle = player();
    if (!vehicle) return;

    vehicle->setPose(middleOf({i, j}, 0.668f), platform::yawRotation(yaw));
    // Gets the same cell and yaw as the pose, so that the driver sets off the way the vehicle
    // faces.
    if (auto* driver = vehicle->get<laneFollower>()) driver->headFor({{i, j}, RoadHeading::ofYaw(yaw)});
    if (auto* camera = find<cameraScript>("MainCamera")) camera->setPosition(*vehicle);
}

// Runs on another thread beside the making of the first cells, so it draws no dice and itself
// assigns only these textures.
void Grid::paintTerrain() {
    mapTexture = textureOf(paintMap(*this, colours, mapEdgeSize));
    if (limitMapGeneration) return;
    mapTextureReal = textureOf(paintDetailedMap(*this, colours, mapEdgeSize));
    globeTexture = textureOf(paintGlobe(*this, colours, mapEdgeSize));
}

void Grid::buildTerrain() {
    const int sizeX = gridSizeX * cellSize, sizeY = gridSizeY * cellSize;
    // The planes are two worlds wide, so that the map goes on where the player may drive over its edge.
    constexpr int planeSize = 10;
    auto spread = [&](SceneObject* plane, const std::shared_ptr<platform::Texture>& texture) {
        if (!plane) return;
        // With a map 500 units wide the scale is 2 * (500 / 10) = 100, so a plane of 10 units
        // spans 1000, and the picture is repeated twice along it.
        plane->setLocalScale(vec3(2 * (mapSizeX() / planeSize), 1, mapSizeY() / planeSize));
        plane->setPosition(vec3(edgeSize() + sizeX - cellSize / 2, mapPositionY, sizeY / 2 - cellSize / 2));
        // A picture that was not painted, such as the detailed one under limitMapGeneration,
        // leaves the material as it was.
        if (auto* look = texture ? plane->get<platform::MeshRenderer>() : nullptr) {
            look->material().texture = texture;
            look->material().textureScale = vec2(2, 1);
            look->material().lit = false;
        }
    };
    spread(mapObject, mapTexture);
    spread(mapObjectReal, mapTextureReal);
    if (!globe) return;
    globe->setLocal(vec3(0), globe->localRotation(), vec3(sizeY));
    if (auto* look = globeTexture ? globe->get<platform::MeshRenderer>() : nullptr) {
        look->material().texture = globeTexture;
        look->material().emissionTexture = globeLights;
        look->material().emission = vec3(1);
    }
}

}  // namespace game
