#include "traffic/peasantManager.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <string>

#include "core/layers.h"
#include "core/run.h"
#include "platform/physics/physics.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/stage.h"
#include "traffic/pastime.h"
#include "traffic/peasantInput.h"
#include "vehicles/vehicleBumber.h"
#include "world/Grid.h"
#include "world/cells.h"

namespace game {

namespace {

constexpr float nearby = 32;  // units from the player: what he may see next

/// How many there are of each: a fair is small and full.
constexpr int copiesOf(int crowd) {
    return crowd == Crowd::fairgoers ? 2 : 1;
}

}  // namespace

void peasantManager::loadInitial() {
    const auto& store = engine().store;
    if (store.getInt("lowSpecDevice") == 1 || store.getInt("battery") == 1) {
        peasantAmount = 5;
        maxActiveAmount = 3;
    }
    run(loadLevel(activeLevel, false));
    delay(&peasantManager::fillStreets, 1);
}

/// Whom the player sees goes on, and is gone once he has walked out of the way.
void peasantManager::switchToLevel(int levelNr) {
    for (PeasantZone& zone : levelZones) {
        for (SceneObject* pedestrian : zone.peasantList) {
            if (!pedestrian) continue;
            const auto* body = pedestrian->getInChildren<platform::MeshRenderer>();
            if (pedestrian->isActive() && body && body->isSeen())
                strangers_.emplace_back(pedestrian);
            else
                pedestrian->destroy();
        }
        zone.peasantList.clear();
    }
    activeLevel = levelNr;
    endRoutine(loading_);
    loading_ = run(loadLevel(levelNr, true));
}

/// Some of the theme's pedestrians, beginning with any of them. During play one comes in each frame, since their
/// figures are made when they are first wanted.
Routine peasantManager::loadLevel(int levelNr, bool isPlaying) {
    constexpr int templates = 20;
    for (size_t crowd = 0; crowd < levelZones.size(); ++crowd) {
        PeasantZone& zone = levelZones[crowd];
        zone.peasantPrefab.clear();
        if (!homes[crowd]) continue;
        const std::string folder =
            "building modules/level" + std::to_string(levelNr + 1) + "/" + homes[crowd] + "/peasants/";
        const int first = engine().random.range(0, templates);
        for (int n = 0; n < std::min(peasantAmount, templates); ++n)
            if (const std::string path = folder + std::to_string((first + n) % templates); engine().resources.has(path))
                zone.peasantPrefab.push_back(engine().resources.load(path));
        for (int copy = 0; copy < copiesOf(static_cast<int>(crowd)); ++copy)
            for (Template recipe : zone.peasantPrefab) {
                if (isPlaying) co_await nextFrame();
                if (SceneObject* pedestrian = scene().spawn(recipe, {0, -100, 0})) {
                    pedestrian->setActive(false);
                    zone.peasantList.emplace_back(pedestrian);
                }
            }
    }
}

// --- the pools

/// Starts at a random place, so that all of them get their turn.
peasantInput* peasantManager::getPeasant(int zoneNr) const {
    const auto& pool = levelZones[zoneNr].peasantList;
    if (pool.empty()) return nullptr;
    const int count = static_cast<int>(pool.size()), start = engine().random.range(0, count - 1);
    for (int i = 0; i < count; ++i) {
        SceneObject* pedestrian = pool[(start + i) % count];
        if (pedestrian && !pedestrian->isActive()) return pedestrian->get<peasantInput>();
    }
    return nullptr;
}

int peasantManager::currentlyActiveCount(int zoneNr) const {
    const auto& pool = levelZones[zoneNr].peasantList;
    return static_cast<int>(std::count_if(pool.begin(), pool.end(), [](const Ref<SceneObject>& pedestrian) {
        return pedestrian && pedestrian->isActive();
    }));
}

// --- on the street

void peasantManager::placePeasant(int i, int j, int rotation, int random, int zoneNr, SceneObject*) {
    constexpr int rightDoor = 2, leftDoor = 3;
    if (zoneNr < 0 || zoneNr >= Crowd::nobody) return;
    if (rotation == rightDoor || rotation == leftDoor)
        return placeDriver({static_cast<float>(i) / 100, 0.4f, static_cast<float>(j) / 100}, 4.0f * random, zoneNr);
    if (random > 50) placeWalkers(i, j, rotation, zoneNr);
}

/// One, or some who know each other.
void peasantManager::placeWalkers(int i, int j, int rotation, int crowd) {
    constexpr int company[] = {1, 1, 2, 2, 3};
    if (isTaken(vec3(cellSize * i, 0, cellSize * j), cellSize / 2)) return;
    peasantInput* friends = nullptr;
    for (int left = company[engine().random.range(0, 5)]; left > 0; --left) {
        peasantInput* next = placeWalker(i, j, rotation, crowd);
        if (next && friends) next->meet(*friends);
        friends = next;
    }
}

peasantInput* peasantManager::placeWalker(int i, int j, int rotation, int crowd) {
    peasantInput* pedestrian = callOut(crowd);
    if (!pedestrian) return nullptr;
    auto& random = engine().random;
    RoadHeading heading{rotation % 360};
    pedestrian->inverse = random.range(0, 100) > 50;
    if (pedestrian->inverse) heading = heading.back();
    const quat facing = platform::yawRotation(static_cast<float>(heading.degrees) + 180);
    const float aside = pedestrian->inverse ? random.range(-0.9f, -0.5f) : random.range(1.6f, 2.0f);
    const vec3 place = vec3(cellSize * i, 0.4f, cellSize * j) + facing * vec3(aside, 0, 0);
    if (!hasRoom(place)) return nullptr;
    pedestrian->object().setPose(place, facing);
    pedestrian->crowd = crowd;
    pedestrian->randomWalk = crowd >= Region::innerCountryside;
    pedestrian->fromVehicle = false;
    pedestrian->headFor({{i, j}, heading});
    pedestrian->object().setActive(true);
    tryTaxi(*pedestrian, crowd);
    return pedestrian;
}

/// No wall, no bench and no car.
bool peasantManager::hasRoom(const vec3& place) const {
    constexpr float girth = 0.25f;
    constexpr auto layers = platform::seenLayers & ~platform::layerBit(peasant);
    return engine().physics.overlapSphere({place.x, 0.8f, place.z}, girth, layers).empty();
}

/// Somebody is there, whom the physics doesn't know while nobody sees him.
bool peasantManager::isTaken(const vec3& place, float radius) const {
    for (const PeasantZone& zone : levelZones)
        for (const SceneObject* other : zone.peasantList)
            if (other && other->isActive() && glm::distance(other->position(), place) < radius) return true;
    return false;
}

peasantInput* peasantManager::callOut(int crowd) const {
    makeRoom(crowd);
    return currentlyActiveCount(crowd) < maxActiveAmount * copiesOf(crowd) ? getPeasant(crowd) : nullptr;
}

void peasantManager::placeGuest(const pastime& place) {
    const auto* grid = find<Grid>("gridManager");
    const SceneObject& spot = place.object();
    if (!grid || !hasRoom(spot.position()) || isTaken(spot.position(), 0.7f)) return;
    const auto [i, j] = cellAt(spot.position());
    const int crowd = place.crowd == Crowd::locals ? grid->region(i, j) : place.crowd;
    peasantInput* guest = callOut(crowd);
    if (!guest) return;
    guest->object().setPose(spot.position(), spot.rotation());
    guest->crowd = crowd;
    guest->randomWalk = crowdAt(*grid, i, j) >= Region::innerCountryside;
    guest->fromVehicle = false;
    guest->headFor({{i, j}, {static_cast<int>(std::lround(spot.angles().y / 90) + 6) % 4 * 90}});
    guest->object().setActive(true);
    guest->spendTime(place.manner);
}

int peasantManager::crowdAt(const Grid& grid, int i, int j) {
    const int area = grid.gebied(i, j), region = grid.region(i, j);
    if (area == Area::beach) return Crowd::bathers;
    if (area >= Area::firstAmusementPark && area <= Area::lastAmusementPark) return Crowd::fairgoers;
    const bool isPavement = area == Area::sidewalk && !grid.wegMatrix(i, j);
    return isPavement || region >= Region::innerCountryside ? region : Crowd::nobody;
}

void peasantManager::dismissStrangers() {
    std::erase_if(strangers_, [](const Ref<SceneObject>& stranger) {
        if (!stranger) return true;
        if (stranger->isActive()) return false;
        stranger->destroy();
        return true;
    });
}

/// Where the player will be in a moment, for whom the streets are filled; nowhere without him.
std::optional<vec3> peasantManager::playersWay() const {
    constexpr float lead = 0.8f, furthest = 14;  // s, units
    const auto* run = find<Run>("gameManager");
    const SceneObject* player = run ? run->controlled() : nullptr;
    if (!player) return {};
    const auto* body = player->get<platform::RigidBody>();
    const vec3 way = body ? body->velocity() * lead : vec3(0);
    return player->position() + way * std::min(1.0f, furthest / std::max(glm::length(way), 0.1f));
}

/// The pools are small, so whoever is left behind comes again around one of the next corners.
void peasantManager::fillStreets() {
    delay(&peasantManager::fillStreets, 0.25f);
    dismissStrangers();
    const auto* grid = find<Grid>("gridManager");
    const auto centre = playersWay();
    if (!centre || !grid) return;
    auto& random = engine().random;
    for (int tries = 0; tries < 12; ++tries) {
        const vec3 place =
            *centre + platform::yawDirection(random.range(0.0f, 360.0f)) * random.range(nearby / 2, nearby);
        const auto [i, j] = cellAt(place);
        const int crowd = crowdAt(*grid, i, j);
        const vec3 cell(cellSize * i, 1, cellSize * j);
        if (crowd == Region::innerCountryside || crowd == Crowd::nobody) continue;
        if (engine().stage.isSeen(cell, cellSize / 2 + 1, peasant)) continue;
        makeRoom(crowd, nearby);
        const bool isAlongZ = grid->wegMatrix(i + 1, j) || grid->wegMatrix(i - 1, j);
        return placeWalkers(i, j, isAlongZ ? 0 : 90, crowd);
    }
}

/// He gets out of his car and runs, and whoever sees it makes himself heard.
void peasantManager::placeDriver(const vec3& place, float yaw, int zoneNr) {
    makeRoom(zoneNr, 0);
    peasantInput* driver = getPeasant(zoneNr);
    if (!driver) return;
    driver->object().setPose(place, platform::yawRotation(yaw));
    driver->crowd = zoneNr;
    driver->randomWalk = driver->inverse = false;
    driver->fromVehicle = true;
    driver->object().setActive(true);
    driver->stepOutVehicle();
    for (const PeasantZone& zone : levelZones)
        for (SceneObject* witness : zone.peasantList) {
            constexpr float sight = 12;  // units
            if (!witness || !witness->isActive() || glm::distance(witness->position(), place) > sight) continue;
            if (auto* passerBy = witness->get<peasantInput>(); passerBy != driver) passerBy->waveAt(place);
        }
}

/// Whoever is out of view and off the laid land makes room, so that those ahead never run short.
void peasantManager::makeRoom(int zoneNr, float from) const {
    const auto centre = playersWay();
    if (!centre || currentlyActiveCount(zoneNr) < maxActiveAmount * copiesOf(zoneNr)) return;
    SceneObject* farthest = nullptr;
    for (SceneObject* pedestrian : levelZones[zoneNr].peasantList) {
        if (!pedestrian || !pedestrian->isActive()) continue;
        const float distance = glm::distance(pedestrian->position(), *centre);
        const auto* body = pedestrian->getInChildren<platform::MeshRenderer>();
        if (distance < from || !body || body->isSeen()) continue;
        from = distance;
        farthest = pedestrian;
    }
    if (farthest) farthest->setActive(false);
}

// --- taxi

bool peasantManager::playerDrivesTaxi() const {
    const auto* run = find<Run>("gameManager");
    const SceneObject* vehicle = run && run->isGameStarted && !scene().isMatch ? run->controlled() : nullptr;
    const auto* bumper = vehicle ? vehicle->get<vehicleBumber>() : nullptr;
    return bumper && bumper->takesPassengers();
}

/// In the streets one customer at a time waits for the player's taxi.
void peasantManager::tryTaxi(peasantInput& pedestrian, int zoneNr) {
    if (zoneNr > Region::town || performingTaxi || activeTaxiPeasant || !playerDrivesTaxi()) return;
    pedestrian.makeTaxiPeasant();
    activeTaxiPeasant = pedestrian.object();
}

void peasantManager::onFrame() {
    if (activeTaxiPeasant && !activeTaxiPeasant->isActive()) activeTaxiPeasant = nullptr;
    if (!taxiPeasantCircle) return;
    const bool isShown = activeTaxiPeasant && !performingTaxi && playerDrivesTaxi();
    if (taxiPeasantCircle->isSwitchedOn() != isShown) taxiPeasantCircle->setActive(isShown);
    if (!isShown) return;
    const vec3 place = activeTaxiPeasant->position();
    taxiPeasantCircle->setPosition({place.x, 0.3f, place.z});
}

void peasantManager::onTheme(int level, bool isFirst) {
    if (!isFirst) return switchToLevel(level);
    if (scene().isMatch) return;
    activeLevel = level;
    loadInitial();
}

void peasantManager::onSpawn(const TileSpawn& thing) {
    if (thing.kind == TileSpawn::pedestrian) placePeasant(thing.i, thing.j, thing.rotation, thing.random, thing.region);
}

}  // namespace game
