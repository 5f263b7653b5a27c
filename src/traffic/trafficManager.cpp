/*
 * Keeps a pool of traffic cars for the current level theme and puts them on the road as tiles are
 * laid. The map comes first, with its areas and train lines; then the first theme loads templates
 * and fills the pools, and later themes replace them. Each tile may then bring out a pooled car,
 * if the limit and the draws allow. Vehicles that belong to a place and trains are passed on to
 * the components beside this one.
 */
#include "traffic/trafficManager.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <string>

#include "core/pool.h"
#include "core/run.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/placedVehicles.h"
#include "traffic/railways.h"
#include "vehicles/drivingInput.h"
#include "world/Grid.h"
#include "world/cells.h"
#include "world/generation/mapCodes.h"

namespace game {

void trafficManager::onCreate() {
    // These few copies have a list of their own: a change of theme leaves them alone, and
    // limitReached does not count them.
    if (!mainCarItem || scene().isMatch) return;
    for (int i = 0; i < 5; ++i)
        if (SceneObject* car = scene().spawn(mainCarItem)) {
            car->setActive(false);
            mainCarList.push_back(car);
        }
}

void trafficManager::loadInitial() {
    const auto& store = engine().store;
    const bool isSlow = store.getInt("lowSpecDevice") == 1 || store.getInt("battery") == 1;
    // Must be known before loadLevel, which cuts the first category to 4 models by it.
    lowSpec = isSlow && !scene().isMatch;
    loadLevel(activeLevel + 1);
    run(cacheTraffic(false));
    if (auto* vehicles = get<placedVehicles>()) vehicles->load(gebiedID, specialGebiedID);
}

void trafficManager::switchToLevel(int levelNr) {
    deloadObjects();
    loadLevel(levelNr + 1);
    activeLevel = levelNr;
    // An unfinished routine still walks the template lists that loadLevel has just refilled, so it
    // has to end before the next frame resumes it.
    endRoutine(caching_);
    caching_ = run(cacheTraffic(true));
}

void trafficManager::loadLevel(int levelNr) {
    if (lowSpec) resAmountTraf[0] = std::min(resAmountTraf[0], 4);
    for (size_t category = 0; category < levelZones.size(); ++category) {
        auto& templates = levelZones[category].trafficPrefab;
        templates.clear();
        // Levels and categories count from 1 in the folders but from 0 in the code: theme 0 finds
        // its first car at "building modules/level1/traffic/cat1/0".
        const std::string folder =
            "building modules/level" + std::to_string(levelNr) + "/traffic/cat" + std::to_string(category + 1) + "/";
        // Numbers without a resource are skipped, so a list may be shorter than its amount.
        for (int i = 0; i < resAmountTraf[category]; ++i)
            if (Template car = engine().resources.load(folder + std::to_string(i))) templates.push_back(car);
    }
}

/// During play one in each frame, since their models are made when they are first wanted.
Routine trafficManager::cacheTraffic(bool isPlaying) {
    for (TrafficZone& zone : levelZones)
        for (Template recipe : zone.trafficPrefab) {
            if (isPlaying) co_await nextFrame();
            if (SceneObject* car = scene().spawn(recipe, {0, -100, 0})) {
                car->setActive(false);
                zone.trafficList.push_back(car);
            }
        }
}

/// What the player sees or drives stays, but does not come back once it is released.
void trafficManager::deloadObjects() {
    // The car he drives is kept even when its model is not seen at this moment.
    const SceneObject* driven = gameManager ? gameManager->carPlayer.get() : nullptr;
    for (TrafficZone& zone : levelZones) {
        for (SceneObject* car : zone.trafficList) {
            if (!car) continue;
            const auto* body = car->getInChildren<platform::MeshRenderer>();
            if (car != driven && !(body && body->isSeen())) {
                car->destroy();
            } else if (auto* driver = car->get<driveTrafficCar>()) {
                driver->isPooled = false;
            }
        }
        // Cars that were kept leave the list as well, so they no longer count towards the limit.
        zone.trafficList.clear();
    }
}

// Counts the cars that are out in all categories together; the zone only chooses the maximum they
// are held against.
bool trafficManager::limitReached(int zoneNr) const {
    int out = 0;
    for (const TrafficZone& zone : levelZones)
        for (const SceneObject* car : zone.trafficList) out += car && car->isActive();
    return out >= maxTrafficActiveAmount[std::clamp(zoneNr, 0, 3)];
}

SceneObject* trafficManager::getTrafficVehicle(int zoneNr) {
    auto& random = engine().random;
    constexpr int lessCommon[] = {40, 20, 10, 10};
    int category = 0;
    // In the city 3 in 100 draws give the third category. Of the other 97, 41 in 100 give the
    // second, since 40 itself counts, and the rest the first.
    if (random.range(0, 100) < 3)
        category = 2;
    else if (random.range(0, 100) <= lessCommon[std::clamp(zoneNr, 0, 3)])
        category = 1;
    // Two draws in 100 try the main car first; if none is free, the category drawn above still
    // applies.
    if (random.range(0, 100) <= 1)
        if (SceneObject* car = anyFree(mainCarList, engine().random)) return car;
    // No other category is tried when this one has nothing free, so callers must expect null.
    return anyFree(levelZones[category].trafficList, engine().random);
}

/// Where a run begins, nobody drives into him at once.
bool trafficManager::isAtPlayer(Cell cell) const {
    const SceneObject* player = gameManager ? gameManager->carPlayer.get() : nullptr;
    return player && glm::distance(player->position(), middleOf(cell)) < 1.5f * cellSize;
}

void trafficManager::placeTrafficCarWithChance(int i, int j, int rotation, int random, int zoneNr) {
    // Asked once for both cars below, so a tile that brings a parked and a moving one can end one
    // above the limit.
    if (limitReached(zoneNr)) return;
    const bool mayPark = zoneNr == Region::city || zoneNr == Region::town;
    // mayPark is tested first and keeps other regions from being used as an index into
    // parkedChance.
    if (mayPark && engine().random.range(0, 100) < parkedChance[zoneNr]) placeParkedCar(i, j, rotation, zoneNr);
    // The tile's own draw of 0..99 decides: a chance of 30 lets 0 to 29 through.
    if (random >= currentChance[std::clamp(zoneNr, 0, 3)]) return;
    SceneObject* car = getTrafficVehicle(zoneNr);
    // A car refused here was never activated, so it simply stays in the pool.
    if (car && !isAtPlayer({i, j})) place(*car, i, j, rotation, false);
}

void trafficManager::placeParkedCar(int i, int j, int rotation, int zoneNr) {
    if (SceneObject* car = getTrafficVehicle(zoneNr)) place(*car, i, j, rotation, true);
}

/// Puts a car on its lane, or beside the road, and hands it to its driver.
void trafficManager::place(SceneObject& car, int i, int j, int rotation, bool parked) {
    const vec3 cell(cellSize * i, 0, cellSize * j);
    const quat facing = platform::yawRotation(RoadHeading{rotation}.yaw());
    const vec3 right = facing * vec3(1, 0, 0);
    car.setPose(cell + vec3(0, 0.2f, 0) + right * (parked ? 4.5f : 1.8f), facing);
    // Both kinds of driver have these fields under the same names, so one generic lambda serves
    // them. The first target is the car's own cell.
    auto setLane = [&](auto& driver) {
        driver.xPos = i;
        driver.yPos = j;
        driver.currentDirection = rotation;
        driver.currentTarget = cell;
    };
    if (auto* driver = car.get<driveTrafficCar>()) {
        driver->isParked = parked;
        setLane(*driver);
    }
    if (auto* driver = car.get<drivingInput>()) {
        driver->stopTheCar = parked;
        // Once set, this stays set, even when the car is next put out parked.
        driver->driveAsTraffic = driver->driveAsTraffic || !parked;
        setLane(*driver);
    }
    // Only now, so that whatever runs on enabling finds the pose, the lane and the parked state in
    // place.
    car.setActive(true);
    if (auto* body = car.get<platform::RigidBody>()) body->setKinematic(true);
}

void trafficManager::placeOther(std::string_view type, int i, int j, int rotation, int random, int) {
    constexpr int forklifts = 10;  // percent
    // Only forklifts depend on the draw, 0 to 9 of 0..99; other types are always passed on.
    if (type != "heftruck" || random < forklifts) placeGebiedItem(i, j, rotation, type, 1);
}
void trafficManager::placeGebiedItem(int i, int j, int rotation, std::string_view type, int amount) {
    if (auto* vehicles = get<placedVehicles>()) vehicles->place(type, i, j, rotation, amount);
}
void trafficManager::setupTrain(int beginX, int beginY, int endX, int endY, int direction) {
    if (auto* lines = get<railways>()) lines->setupTrain(beginX, beginY, endX, endY, direction);
}

// --- what the Grid tells

void trafficManager::onMap(const Grid& map) {
    // These must be stored before the first theme arrives, because loadInitial hands them to the
    // placed vehicles.
    gebiedID = map.gebiedID;
    specialGebiedID = map.specialArray;
    for (const TrainLine& line : map.trainLines)
        setupTrain(line.begin.i, line.begin.j, line.end.i, line.end.j, line.direction);
}

void trafficManager::onTheme(int level, bool isFirst) {
    if (!isFirst) return switchToLevel(level);
    // loadInitial takes the theme from this field, so it is set first.
    activeLevel = level;
    loadInitial();
}

void trafficManager::onSpawn(const TileSpawn& thing) {
    // The names are bound by position, so they have to follow the order of the fields in
    // TileSpawn.
    const auto& [kind, i, j, rotation, type, amount, random, region] = thing;
    if (kind == TileSpawn::trafficCar) placeTrafficCarWithChance(i, j, rotation, random, region);
    if (kind == TileSpawn::gebiedItem) placeGebiedItem(i, j, rotation, type, amount);
    if (kind == TileSpawn::other) placeOther(type, i, j, rotation, random, region);
}

}  // namespace game
