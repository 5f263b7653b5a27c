/*
 * Keeps a pool of pedestrians for each zone and puts them on the street. A theme fills the pools
 * through loadLevel; after that, tile spawns and abandoned cars take free ones through getPeasant,
 * set their pose and purpose, and only then switch them on. They come back by switching themselves
 * off. At most one of them is the taxi customer, followed here by a marker until he is inactive.
 */
#include "traffic/peasantManager.h"

#include <algorithm>
#include <string>

#include "core/pool.h"
#include "core/run.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantInput.h"
#include "world/cells.h"

namespace game {

void peasantManager::loadInitial() {
    const auto& store = engine().store;
    // Must be settled before loading: peasantAmount limits what is loaded, maxActiveAmount what
    // may be out in one zone.
    if (store.getInt("lowSpecDevice") == 1 || store.getInt("battery") == 1) {
        peasantAmount = 5;
        maxActiveAmount = 3;
    }
    run(loadLevel(activeLevel, false));
}

void peasantManager::switchToLevel(int levelNr) {
    for (PeasantZone& zone : levelZones) {
        for (SceneObject* pedestrian : zone.peasantList)
            if (pedestrian) pedestrian->destroy();
        zone.peasantList.clear();
    }
    activeLevel = levelNr;
    // A load still under way would go on adding the old theme's people, and it walks through the
    // peasantPrefab list that the new one clears.
    endRoutine(loading_);
    loading_ = run(loadLevel(levelNr, true));
}

/// Some of the theme's pedestrians, beginning with any of them. During play one comes in each frame, since their
/// figures are made when they are first wanted.
Routine peasantManager::loadLevel(int levelNr, bool isPlaying) {
    constexpr int templates = 20;
    for (int region = 0; region < zones; ++region) {
        PeasantZone& zone = levelZones[region];
        zone.peasantPrefab.clear();
        const std::string folder =
            "building modules/level" + std::to_string(levelNr + 1) + "/region" + std::to_string(region) + "/peasants/";
        // Counts round from a random start: first 18 and an amount of 5 try 18, 19, 0, 1 and 2. No
        // number comes twice, and missing ones are skipped, so a zone may get fewer.
        const int first = engine().random.range(0, templates);
        for (int n = 0; n < std::min(peasantAmount, templates); ++n)
            if (const std::string path = folder + std::to_string((first + n) % templates); engine().resources.has(path))
                zone.peasantPrefab.push_back(engine().resources.load(path));
        for (Template recipe : zone.peasantPrefab) {
            if (isPlaying) co_await nextFrame();
            // Made far below the ground and switched off at once, to wait in the pool.
            if (SceneObject* pedestrian = scene().spawn(recipe, {0, -100, 0})) {
                pedestrian->setActive(false);
                zone.peasantList.emplace_back(pedestrian);
            }
        }
    }
}

// --- the pools

/// None while enough are out, and none far from any town.
peasantInput* peasantManager::getPeasant(int zoneNr) const {
    // The range is tested before the count, which uses zoneNr as an index unchecked.
    if (zoneNr < 0 || zoneNr >= zones || currentlyActiveCount(zoneNr) >= maxActiveAmount) return nullptr;
    const auto& pool = levelZones[zoneNr].peasantList;
    const SceneObject* pedestrian = pool.empty() ? nullptr : anyFree(pool, engine().random);
    return pedestrian ? pedestrian->get<peasantInput>() : nullptr;
}

int peasantManager::currentlyActiveCount(int zoneNr) const {
    const auto& pool = levelZones[zoneNr].peasantList;
    return static_cast<int>(std::count_if(pool.begin(), pool.end(), [](const Ref<SceneObject>& pedestrian) {
        // Destroyed pedestrians leave empty references, which don't count.
        return pedestrian && pedestrian->isActive();
    }));
}

// --- on the street

void peasantManager::placePeasant(int i, int j, int rotation, int random, int zoneNr) {
    // The roll comes from the caller: at 50 or less nobody is placed, and the pool isn't searched.
    peasantInput* pedestrian = random > 50 ? getPeasant(zoneNr) : nullptr;
    if (!pedestrian) return;
    auto& dice = engine().random;
    const bool isReversed = dice.range(0, 100) > 50;
    const RoadHeading along{rotation % 360}, heading = isReversed ? along.back() : along;
    const quat facing = platform::yawRotation(heading.yaw());
    // The same ranges as in goToSideAmount, so he starts about where he will walk. The offset is
    // turned by his facing, so a positive one lies to his right.
    const float aside = isReversed ? dice.range(-0.9f, -0.5f) : dice.range(1.6f, 2.0f);
    pedestrian->object().setPose(vec3(cellSize * i, 0.4f, cellSize * j) + facing * vec3(aside, 0, 0), facing);
    // These go before setActive, because onEnable reads the target and fromVehicle. Both flags are
    // written each time, as the pool hands back people with their old ones.
    pedestrian->randomWalk = zoneNr == Region::innerCountryside;
    pedestrian->fromVehicle = false;
    pedestrian->headFor({{i, j}, heading});
    pedestrian->object().setActive(true);
    // Only after he is switched on, since onFrame lets go of an inactive customer.
    tryTaxi(*pedestrian, zoneNr);
}

void peasantManager::placeDriver(const vec3& place, float yaw, int zoneNr) {
    constexpr float farAway = 1000;  // units
    peasantInput* driver = getPeasant(zoneNr);
    if (!driver) return;
    driver->object().setPose({place.x, 0.4f, place.z}, platform::yawRotation(yaw));
    driver->randomWalk = false;
    driver->fromVehicle = true;
    // Out of reach in practice: he is switched off 60 units from the player, so he keeps running
    // roughly straight ahead.
    driver->currentTarget = driver->object().position() + driver->object().forward() * farAway;
    driver->object().setActive(true);
    // He must be active by now, with his walker held off by fromVehicle until he has left the car.
    driver->stepOutVehicle();
}

// --- taxi

bool peasantManager::playerDrivesTaxi() const {
    const auto* run = find<Run>("gameManager");
    const SceneObject* vehicle = run ? run->controlled() : nullptr;
    const auto* driver = vehicle ? vehicle->get<driveTrafficCar>() : nullptr;
    // False on foot too, when what the player controls has no driveTrafficCar.
    return driver && driver->isTaxi;
}

/// In the streets one customer at a time waits for the player's taxi.
void peasantManager::tryTaxi(peasantInput& pedestrian, int zoneNr) {
    // performingTaxi is set when a customer boards, and bars new ones as long as it stays set.
    if (zoneNr > Region::town || performingTaxi || activeTaxiPeasant || !playerDrivesTaxi()) return;
    pedestrian.makeTaxiPeasant();
    activeTaxiPeasant = pedestrian.object();
}

void peasantManager::onFrame() {
    // He has boarded or was left behind; either way the place is free for the next.
    if (activeTaxiPeasant && !activeTaxiPeasant->isActive()) activeTaxiPeasant = nullptr;
    if (!taxiPeasantCircle) return;
    const bool isShown = activeTaxiPeasant && !performingTaxi && playerDrivesTaxi();
    // Switches only on a change, not in every frame.
    if (taxiPeasantCircle->isSwitchedOn() != isShown) taxiPeasantCircle->setActive(isShown);
    if (!isShown) return;
    // isShown has already proved that there is a customer.
    const vec3 place = activeTaxiPeasant->position();
    taxiPeasantCircle->setPosition({place.x, 0.3f, place.z});
}

void peasantManager::onTheme(int level, bool isFirst) {
    if (!isFirst) return switchToLevel(level);
    // In a match the first theme loads nobody, and with empty pools getPeasant returns null.
    if (scene().isMatch) return;
    activeLevel = level;
    loadInitial();
}

void peasantManager::onSpawn(const TileSpawn& thing) {
    if (thing.kind == TileSpawn::pedestrian) placePeasant(thing.i, thing.j, thing.rotation, thing.random, thing.region);
}

}  // namespace game
