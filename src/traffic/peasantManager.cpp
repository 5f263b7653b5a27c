#include "managers/peasantManager.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <string>

#include "managers/cameraScript.h"
#include "managers/questManager.h"
#include "platform/render/meshRenderer.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantInput.h"
#include "world/generation/mapCodes.h"

namespace game {

void peasantManager::loadInitial() {
    const auto& store = engine().store;
    if (store.getInt("lowSpecDevice") == 1 || store.getInt("battery") == 1) {
        peasantAmount = 5;
        maxActiveAmount = 3;
    }
    loadLevel(activeLevel);
}

void peasantManager::switchToLevel(int levelNr) {
    for (PeasantZone& zone : levelZones) {
        for (SceneObject* pedestrian : zone.peasantList)
            if (pedestrian) pedestrian->destroy();
        zone.peasantList.clear();
    }
    activeLevel = levelNr;
    loadLevel(levelNr);
}

/// Some of the theme's pedestrians, beginning with any of them.
void peasantManager::loadLevel(int levelNr) {
    constexpr int templates = 20;
    for (size_t region = 0; region < levelZones.size(); ++region) {
        PeasantZone& zone = levelZones[region];
        zone.peasantPrefab.clear();
        const std::string folder =
            "building modules/level" + std::to_string(levelNr + 1) + "/region" + std::to_string(region) + "/peasants/";
        const int first = engine().random.range(0, templates);
        for (int n = 0; n < std::min(peasantAmount, templates); ++n)
            if (Template recipe = engine().resources.load(folder + std::to_string((first + n) % templates)))
                zone.peasantPrefab.push_back(recipe);
        for (Template recipe : zone.peasantPrefab)
            if (SceneObject* pedestrian = scene().spawn(recipe, {0, -100, 0})) {
                pedestrian->setActive(false);
                zone.peasantList.emplace_back(pedestrian);
            }
    }
}

// --- the pools

/// Starts at a random place, so that all of them get their turn.
peasantInput* peasantManager::getPeasant(int zoneNr) const {
    const auto& pool = levelZones[zoneNr].peasantList;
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
    if (zoneNr < 0 || zoneNr >= static_cast<int>(levelZones.size())) return;
    if (rotation == rightDoor || rotation == leftDoor)
        return placeDriver({static_cast<float>(i) / 100, 0.4f, static_cast<float>(j) / 100}, 4.0f * random, zoneNr);
    if (random > 50 && currentlyActiveCount(zoneNr) < maxActiveAmount) placeWalker(i, j, rotation, zoneNr);
}

void peasantManager::placeWalker(int i, int j, int rotation, int zoneNr) {
    peasantInput* pedestrian = getPeasant(zoneNr);
    if (!pedestrian) return;
    auto& random = engine().random;
    RoadHeading heading{rotation % 360};
    pedestrian->inverse = random.range(0, 100) > 50;
    if (pedestrian->inverse) heading = heading.back();
    const quat facing = platform::yawRotation(static_cast<float>(heading.degrees) + 180);
    const float aside = pedestrian->inverse ? random.range(-0.9f, -0.5f) : random.range(1.6f, 2.0f);
    pedestrian->object().setPose(vec3(cellSize * i, 0.4f, cellSize * j) + facing * vec3(aside, 0, 0), facing);
    pedestrian->randomWalk = zoneNr == Region::innerCountryside;
    pedestrian->fromVehicle = false;
    pedestrian->headFor({{i, j}, heading});
    pedestrian->object().setActive(true);
    tryTaxi(*pedestrian, zoneNr);
}

/// He gets out of his car and runs, and whoever sees it makes himself heard.
void peasantManager::placeDriver(const vec3& place, float yaw, int zoneNr) {
    makeRoom(zoneNr);
    peasantInput* driver = getPeasant(zoneNr);
    if (!driver) return;
    driver->object().setPose(place, platform::yawRotation(yaw));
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

/// A driver must get out of a car that has one, so somebody unseen makes room for him.
void peasantManager::makeRoom(int zoneNr) const {
    if (currentlyActiveCount(zoneNr) < maxActiveAmount) return;
    for (SceneObject* pedestrian : levelZones[zoneNr].peasantList) {
        const auto* body = pedestrian ? pedestrian->getInChildren<platform::MeshRenderer>() : nullptr;
        if (body && !body->isSeen()) return pedestrian->setActive(false);
    }
}

// --- taxi

bool peasantManager::playerDrivesTaxi() const {
    const auto* camera = find<cameraScript>("MainCamera");
    const auto* driver = camera && camera->mainCar ? camera->mainCar->get<driveTrafficCar>() : nullptr;
    return driver && driver->isTaxi;
}

/// In the streets one customer at a time waits for the player's taxi.
void peasantManager::tryTaxi(peasantInput& pedestrian, int zoneNr) {
    if (zoneNr > Region::town || performingTaxi || activeTaxiPeasant || !playerDrivesTaxi()) return;
    const auto* quests = find<questManager>("questManager");
    if (!quests || quests->isTransportingTaxi) return;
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

}  // namespace game
