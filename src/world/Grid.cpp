#include "world/Grid.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "core/quests.h"
#include "online/arrowManager.h"
#include "online/dontDestroyV2.h"
#include "online/networkMainData.h"
#include "online/networkManagerRooms.h"
#include "online/networkObjectManager.h"
#include "platform/render/meshRenderer.h"
#include "platform/widgets/text.h"
#include "progression/events/ActivityEventManager.h"
#include "run/cameraScript.h"
#include "run/gameManager.h"
#include "services/soundManager.h"
#include "traffic/trafficManager.h"
#include "ui/gameGUI.h"
#include "ui/map/mapObjectManager.h"
#include "world/building/moduleBuilderScript.h"
#include "world/cells.h"
#include "world/roadHeading.h"

namespace game {

void Grid::onStart() {
    if (auto* sounds = find<soundManager>("soundManager")) sounds->atBeach = sounds->atPretPark = false;
    setupPlayer();
    if (useRandom) setUniqueRandomNumber();
    settings.isRoyale = scene().isMatch;

    static_cast<WorldMap&>(*this) = WorldGenerator(settings, engine().mapRandom, engine().log).generate();
    handOver();
    placeMarkers();

    pickPlayerStartPosition();
    if (scene().isMatch && engine().network.rooms.isMaster()) {
        for (int n = 0; n < royaleHeliAmount; ++n) placeHeli();
    }
    const platform::Store& store = engine().store;
    limitMapGeneration = store.getInt("lowSpecDevice") == 1 || store.getInt("battery") == 1;
    buildTerrain();
    dontCheckAround = store.getInt(keys::mainQuestProgress(mainQuests::aroundTheWorld)) == 1;
    if (scene().isMatch && gameManager) gameManager->imReady();
    generateInitial(xPositieOud / cellSize, zPositieOud / cellSize);
}

SceneObject* Grid::player() const {
    SceneObject* controlled = gameManager ? gameManager->controlled() : nullptr;
    return controlled ? controlled : playerStart.get();
}

/// In a match every player brings a vehicle that all can see.
void Grid::setupPlayer() {
    if (!scene().isMatch) return;
    if (playerStart) playerStart->destroy();
    SceneObject* vehicle = engine().network.rooms.make("royale/Royale_Main", vec3(0, 5, 0));
    if (vehicle && gameManager) gameManager->setupRoyaleItem(*vehicle);
}

networkManagerRooms* Grid::room() const {
    return onlinePart<networkManagerRooms>(scene());
}

/// A new world for every run, but the same first one for everybody, and one for all players of a match.
void Grid::setUniqueRandomNumber() {
    constexpr int seeds = 2000000, firstSeed = 334867;
    settings.uniqueLevelNumber = engine().random.range(0, seeds);
    if (engine().store.getInt("firstMap") == 0) {
        settings.uniqueLevelNumber = firstSeed;
        engine().store.set("firstMap", 1);
    }
    if (auto* rooms = scene().isMatch ? room() : nullptr) settings.uniqueLevelNumber = rooms->levelID;
    if (mapInfo) mapInfo->text = "# " + std::to_string(settings.uniqueLevelNumber);
}

/// Tells the others which missions and railways there are and where.
void Grid::handOver() {
    if (moduleBuilder) {
        moduleBuilder->uniqueLevelNumber = settings.uniqueLevelNumber;
        moduleBuilder->gebiedID = gebiedID;
        moduleBuilder->specialGebiedID = specialArray;
    }
    if (!gameManager) return;
    if (trafficManager* traffic = gameManager->trafficManager) {
        traffic->gebiedID = gebiedID;
        traffic->specialGebiedID = specialArray;
        for (const TrainLine& line : trainLines) {
            traffic->setupTrain(line.begin.i, line.begin.j, line.end.i, line.end.j, line.direction);
        }
    }
    if (mapObjectManager* marks = gameManager->mapObjectManager) {
        for (const QuestionMark& mark : questionMarks) {
            marks->addQuestionMark(mark.cell.i, mark.cell.j, mark.missionID, mark.notInCity);
        }
    }
    if (ActivityEventManager* events = gameManager->activityEventManager) {
        for (Cell cell : firePositions) events->firePositionsList.push_back(middleOf(cell));
        for (Cell cell : circuitPoints) events->targetPoints.push_back(vec2(cell.i, cell.j));
    }
}

void Grid::placeMarkers() {
    if (reverbPrefab) {
        for (Cell cell : reverbZones) scene().spawn(reverbPrefab, middleOf(cell));
    }
    if (!gebiedCollider) return;
    for (const MissionGround& ground : missionGrounds) {
        vec3 size = vec3(ground.xSize * cellSize, 1, ground.zSize * cellSize);
        vec3 middle = middleOf(ground.corner) + (size - float(cellSize)) * 0.5f;
        scene().spawn(gebiedCollider, vec3(middle.x, -0.35f, middle.z), platform::noRotation,
                      [&](SceneObject& marker) { marker.setLocalScale(size); });
    }
}

/// A match begins in a town, as a chase: far from one another they would never meet before the time is up. Whoever
/// comes back does so near somebody who is wanted.
std::optional<Cell> Grid::startAmongOthers() const {
    const auto* match = onlinePart<networkMainData>(scene());
    const auto* rooms = room();
    if (!match || !rooms) return std::nullopt;
    Cell middle = islands.front().points.front();  // its town
    const auto* roles = match->isPlaying ? find<arrowManager>("arrowManager") : nullptr;
    for (size_t i = 0; roles && i < roles->wantedIDs.size(); ++i) {
        const std::string& holder = roles->wantedIDs[(rooms->myPosition + i) % roles->wantedIDs.size()];
        const int slot = match->slotOf(holder);
        const SceneObject* wanted = slot < 0 ? match->getWantedItemByID(holder) : match->whereIs(holder);
        if (!wanted || slot == rooms->myPosition) continue;
        middle = {int(wanted->position().x) / cellSize, int(wanted->position().z) / cellSize};
        break;
    }
    constexpr int places = 6;  // for those who come back at the same moment: more would reach far down the street
    return match->isPlaying ? startAround(*this, middle, rooms->myPosition % places)
                            : startAround(*this, middle, rooms->myPosition, rooms->publicWantedIDs);
}

void Grid::pickPlayerStartPosition() {
    StartRules rules;
    rules.regionMin = regionMin;
    rules.regionMax = regionMax;
    rules.isRoyale = scene().isMatch;
    if (auto* rooms = rules.isRoyale ? room() : nullptr) {
        rules.myPosition = rooms->myPosition;
        rules.playersAmount = rooms->playersAmount;
    }
    const std::optional<Cell> among = rules.isRoyale ? startAmongOthers() : std::nullopt;
    const auto [i, j] = among ? *among : findStart(*this, rules, engine().mapRandom, engine().log);
    int yaw = checkPlayerOrientation(*this, i, j);
    xPositie = xPositieOud = i * cellSize + extraPositie;
    zPositie = zPositieOud = j * cellSize + extraPositie;
    SceneObject* vehicle = player();
    if (!vehicle) return;

    vehicle->setPose(middleOf({i, j}, 0.668f), platform::yawRotation(yaw));
    if (auto* driver = vehicle->get<laneFollower>()) driver->headFor({{i, j}, {yaw + 180}});
    if (gameManager && gameManager->cameraPlayer) gameManager->cameraPlayer->setPosition(*vehicle);
}

void Grid::placeHeli() {
    constexpr int failuresAllowed = 100;
    auto* objects = onlinePart<networkObjectManager>(scene());
    if (!objects) return;
    Cell centre = islands.front().points.back();
    int radius = static_cast<int>(std::sqrt(static_cast<double>(islands.front().squaredRadius[1])));
    do {
        int i = engine().mapRandom.range(centre.i - radius, centre.i + radius);
        int j = engine().mapRandom.range(centre.j - radius, centre.j + radius);
        if (canPlaceHeli(*this, i, j)) {
            objects->placeHelicopter(middleOf({i, j}, 1.125f), false);
            return;
        }
    } while (++failHeliCounter_ <= failuresAllowed);
    engine().log.information("failed to place heli 100 times");
}

void Grid::buildTerrain() {
    auto textureOf = [](platform::Image picture) {
        auto texture = std::make_shared<platform::Texture>(std::move(picture));
        texture->smooth = false;
        return texture;
    };
    mapEdgeSize = mapDivFactor ? gridSizeY / mapDivFactor : 0;
    mapTexture = textureOf(paintMap(*this, colours, mapEdgeSize));
    if (!limitMapGeneration) {
        mapTextureReal = textureOf(paintDetailedMap(*this, colours, mapEdgeSize));
        globeTexture = textureOf(paintGlobe(*this, colours, mapEdgeSize));
        globeLights = textureOf(paintGlobeLights(*this, colours, mapEdgeSize, engine().random));
    }

    int edge = mapEdgeSize * cellSize;
    int sizeX = gridSizeX * cellSize, sizeY = gridSizeY * cellSize;
    if (GUIObject) {
        GUIObject->edgeSize = edge;
        GUIObject->mapSizeX = sizeX + 2 * edge;
        GUIObject->mapSizeY = sizeY + 2 * edge;
    }
    // The planes are two worlds wide, so that the map goes on where the player may drive over its edge.
    constexpr int planeSize = 10;
    auto spread = [&](SceneObject* plane, const std::shared_ptr<platform::Texture>& texture) {
        if (!plane) return;
        plane->setLocalScale(vec3(2 * ((sizeX + 2 * edge) / planeSize), 1, (sizeY + 2 * edge) / planeSize));
        plane->setPosition(vec3(edge + sizeX - cellSize / 2, mapPositionY, sizeY / 2 - cellSize / 2));
        if (auto* look = texture ? plane->get<platform::MeshRenderer>() : nullptr) {
            look->material().texture = texture;
            look->material().textureScale = vec2(2, 1);
            look->material().lit = false;
        }
    };
    spread(mapObject, mapTexture);
    spread(mapObjectReal, mapTextureReal);
    if (auto* look = waterExtra ? waterExtra->get<platform::MeshRenderer>() : nullptr) {
        look->material().texture = std::make_shared<platform::Texture>(1, 1, mapWater);
    }
    if (!globe) return;
    globe->setLocal(vec3(0), globe->localRotation(), vec3(sizeY));
    if (auto* look = globeTexture ? globe->get<platform::MeshRenderer>() : nullptr) {
        look->material().texture = globeTexture;
        look->material().emissionTexture = globeLights;
        look->material().emission = vec3(1);
    }
}

}  // namespace game
