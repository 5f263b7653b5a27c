#include <algorithm>

#include "avatar/characterInput.h"
#include "core/deeds.h"
#include "core/extent.h"
#include "core/layers.h"
#include "core/match.h"
#include "core/onlinePart.h"
#include "people/characterTable.h"
#include "platform/network/networkView.h"
#include "platform/physics/physics.h"
#include "police/copsManager.h"
#include "progression/pickupManager.h"
#include "run/gameManager.h"
#include "run/playerHearts.h"
#include "services/cameraScript.h"
#include "services/soundManager.h"
#include "vehicles/carController.h"
#include "vehicles/healthManager.h"
#include "vehicles/setupVehicle.h"
#include "vehicles/vehicleBumber.h"
#include "vehicles/vehiclePhysics.h"
#include "weapons/bullBar.h"
#include "weapons/carWeaponManager.h"

/// The player changes vehicles. Whoever follows him asks whom he controls; here is what happens in that moment.
namespace game {

// --- getting in

namespace {

/// Whose robot is lost finds it by getting in.
void checkRoboBoy(const SceneObject& enteredCar) {
    const Scene& scene = enteredCar.scene();
    const auto* car = enteredCar.get<setupVehicle>();
    // Both sides must fit: the vehicle has the talent and the chosen character has the knack. Any
    // other pairing leaves the quest alone.
    if (!car || !car->stats().can(talents::lostRobot) || !chosenCan(scene.engine(), knacks::hasLostRobot)) return;
    tellDeed(scene, mainQuests::lookForMyRobocar);
}

}  // namespace

void gameManager::enterCar(SceneObject& carToEnter) {
    // Changing directly from one vehicle to another does nothing here; the old one has to be left
    // first.
    if (isInVehicle()) return;
    // These two come first, so that whatever is called below already finds the new vehicle as the
    // controlled one.
    Person = true;
    carPlayer = carToEnter;
    hearts().showFor(false);
    setVolume(inCarVolume);
    if (auto* character = playerCharacter ? playerCharacter->get<characterInput>() : nullptr)
        if (character->animObj) character->animObj->setActive(false);
    if (auto* camera = find<cameraScript>("MainCamera")) camera->changeCamToCar(carToEnter);
    if (auto* police = find<copsManager>("copsManager")) police->leaveOldVehicle();
    playSongOf(carToEnter);

    if (auto* health = carToEnter.get<healthManager>()) {
        health->currentMainCar = true;
        // Or-ing keeps a protection that the vehicle already has; the test setting can add it but
        // not take it away.
        health->isInvinsible |= invinsible;
    }
    if (auto* driver = carToEnter.get<vehicleController>()) driver->enter();
    setupColliders(carToEnter);
    checkRoboBoy(carToEnter);
    if (scene().isMatch) tellMatch(true, carToEnter);
    addPowerUps(carToEnter);
}

void gameManager::setVolume(float volume) {
    // The target changes along with the volume, since it is where the fade-in ends; otherwise a
    // fade still running would head for the old value.
    volumeTarget = volume;
    engine().audio.volume.set("run", volume);
}

void gameManager::playSongOf(SceneObject& vehicle) {
    auto* sounds = find<soundManager>("soundManager");
    if (!sounds) return;
    // A vehicleBumber decides alone: if its type is empty, the present song plays on, even for a
    // vehicle tagged as yacht or helicopter.
    if (const auto* bumper = vehicle.get<vehicleBumber>()) {
        if (bumper->vehicleType.empty()) return engine().log.error("no type defined, FIX");
        sounds->switchToSong(bumper->vehicleType);
    } else if (vehicle.hasTag("yacht") || vehicle.hasTag("helicopter")) {
        sounds->switchToSong("sport");
    }
}

/// Rays pass through the vehicle that the player drives, so that nothing on board sees it. A stand-in of the same shape
/// shows it to the traffic and carries people.
void gameManager::setupColliders(SceneObject& vehicle) {
    // The last vehicle gets its layer back before the reference moves on, or rays would go on
    // missing it. This also matters when the same vehicle is set up twice: layerBefore_ would
    // otherwise store ignoreRays as its own layer.
    if (standIn_) standIn_->destroy();
    if (seenByRays_) seenByRays_->setLayer(layerBefore_);
    seenByRays_ = nullptr;
    // The order is a ranking: the first tag found wins, so a part tagged vehicleCollider is
    // preferred to one tagged traffic.
    for (const char* tag : {"vehicleCollider", "cop", "traffic", "smallObject"})
        if (!seenByRays_) seenByRays_ = vehicle.findTagged(tag);
    if (!seenByRays_) return;
    layerBefore_ = seenByRays_->layer();
    standIn_ = scene().makeTagged(seenByRays_->tag(), seenByRays_);
    standIn_->setLayer(trainCollider);
    for (const auto& part : seenByRays_->components())
        if (const auto* solid = dynamic_cast<Collider*>(part.get())) solid->copyTo(*standIn_);
    seenByRays_->setLayer(ignoreRays);
}

// --- getting out

void gameManager::exitCar() {
    if (!isInVehicle() || !carPlayer || !playerCharacter) return;
    SceneObject& vehicle = *carPlayer;
    Person = false;
    setVolume(1);
    hearts().showFor(true);
    if (auto* sounds = find<soundManager>("soundManager")) {
        sounds->playSingle("openDoor", 1);
        sounds->switchToSong("ambient");
    }
    // The layer returns as soon as he leaves, so that rays meet the vehicle itself again.
    if (seenByRays_) seenByRays_->setLayer(layerBefore_);
    stepOut(vehicle);
    if (auto* camera = find<cameraScript>("MainCamera")) camera->changeCamToPlayer();
    letGo(vehicle);
    if (scene().isMatch) tellMatch(false, vehicle);
    removePowerUps(vehicle);
}

/// It is no longer his: neither his keys nor its wreck concern him.
void gameManager::letGo(SceneObject& vehicle) {
    // The vehicle stops being the main one and notes the moment he got out. setupRoyaleItem calls
    // this as well, when one vehicle replaces another without stepping out.
    if (auto* health = vehicle.get<healthManager>()) {
        health->currentMainCar = false;
        health->gotOutTimer = static_cast<float>(engine().clock.now());
    }
    if (auto* driver = vehicle.get<vehicleController>()) driver->leave();
    if (auto* car = vehicle.get<vehiclePhysics>()) car->stopTireSounds();
}

/// By the left door, else by the right one, else behind or before the vehicle, and from among walls over its roof.
void gameManager::stepOut(SceneObject& vehicle) {
    struct Exit {
        vec3 way;
        float aside, turned;  // units, degrees
    };
    constexpr float atDoor = 1.15f, width = 0.5f, room = 0.85f, lowest = -1.5f;  // units
    const vec3 right = vehicle.right(), ahead = vehicle.forward(), up(0, 1, 0);
    // Distance from the vehicle's position to a spot clear of its body: with a reach of 2.5 units
    // that way, he stands at 3.
    const auto past = [&](const vec3& way) { return reachOf(vehicle, way) + width; };
    const Exit exits[] = {{-right, atDoor, -20},
                          {right, atDoor, 20},
                          {-ahead, past(-ahead), 180},
                          {ahead, past(ahead), 0},
                          {up, past(up), 0}};
    const auto isFree = [&](const Exit& exit) {
        // The ray starts 1 unit above the vehicle's position and goes 0.85 beyond the spot, which
        // makes 2 units at a door. Colliders on the autos layer are masked out and don't block an
        // exit.
        return !engine().physics.raycast(vehicle.position() + vec3(0, 1, 0), exit.way, exit.aside + room,
                                         platform::allLayers & ~platform::layerBit(autos), platform::Triggers::hidden,
                                         &vehicle);
    };
    // The roof is left out of the search. If the four others are blocked, find_if returns the end
    // of its range, which is the roof's entry, so exit points to a valid place in every case.
    const Exit* exit = std::find_if(std::begin(exits), std::end(exits) - 1, isFree);
    vec3 place = vehicle.position() + exit->way * exit->aside;
    // Keeps him from being set down too deep: a height of -3 becomes -1.5.
    place.y = std::max(place.y, lowest);
    // The turn is added to the vehicle's heading: at 90 degrees he faces 70 after the left door
    // and 270 after leaving behind it.
    playerCharacter->setPose(place, platform::yawRotation(vehicle.angles().y + exit->turned));
    playerCharacter->setActive(true);
    if (auto* character = playerCharacter->get<characterInput>())
        character->stepOut(vehicle.hasTag("helicopter"), exit == exits);
}

void gameManager::cancelEnter() {
    if (auto* character = playerCharacter ? playerCharacter->get<characterInput>() : nullptr)
        character->cancelEntering();
}

// --- what goes along: the power-ups that the player holds

void gameManager::addPowerUps(SceneObject& vehicle) {
    // Stands before the check for the pickupManager because the weapon doesn't depend on it.
    addOnWeapon(vehicle);
    auto* held = find<pickupManager>("pickupManager");
    if (!held) return;
    if (held->hasExtraEngine) addEnginePower(vehicle, held->enginePowerExtra);
    if (held->hasBoolBar) addBullBar(vehicle, held->bullBarPowerExtra);
}

void gameManager::removePowerUps(SceneObject& vehicle) {
    if (auto* gun = find<carWeaponManager>("equipment")) gun->disableWeapon();
    auto* held = find<pickupManager>("pickupManager");
    if (!held) return;
    if (held->hasBoolBar) {
        // The bar has to let go of the vehicle, and the vehicle has to forget the bar; each side
        // keeps its own record.
        if (auto* bar = find<bullBar>("bullBar")) bar->activeObject = nullptr;
        if (auto* health = vehicle.get<healthManager>()) health->hasBullBar = false;
    }
    held->applyCharacterUpgrades();
    if (held->hasExtraEngine) resetEnginePower(vehicle);
}

void gameManager::addOnWeapon(SceneObject& vehicle) {
    auto* gun = find<carWeaponManager>("equipment");
    if (poweredCar(vehicle) && gun && gun->weaponActivated) gun->setupWeaponOnVehicle(&vehicle);
}

void gameManager::addEnginePower(SceneObject& vehicle, float enginePower) {
    auto* car = poweredCar(vehicle);
    if (!car) return;
    // The factor must be stored first, since setupExtraEnginePower takes no argument.
    car->extraEnginePower = enginePower;
    car->setupExtraEnginePower();
}

void gameManager::resetEnginePower(SceneObject& vehicle) {
    if (auto* car = poweredCar(vehicle)) car->setEnginePowerToBase();
}

void gameManager::addBullBar(SceneObject& vehicle, float bullBarPower) {
    auto* health = vehicle.get<healthManager>();
    if (!health || !poweredCar(vehicle)) return;
    health->bullBarPower = bullBarPower;
    health->hasBullBar = true;
    auto* bar = find<bullBar>("bullBar");
    health->bullBar = bar;
    if (!bar) return;
    // More power means a shorter reload: 5 gives 10, 10 gives 5. The power must stay below 15 for
    // the time to remain positive.
    bar->reloadTime = 15 - bullBarPower;
    bar->activeObject = vehicle;
    bar->isActivated = true;
}

// --- the others of a match

void gameManager::tellMatch(bool isIn, SceneObject& vehicle) {
    auto* match = onlinePart<Match>(scene());
    const auto* view = vehicle.get<platform::NetworkView>();
    // Without a network view there is no id by which to name the vehicle in the match, so nothing
    // is told.
    if (!match || !view) return;
    // The character and the vehicle are opposites: getting in switches his character off, getting
    // out switches it on.
    match->enableMyChar(!isIn);
    match->inCar(isIn, view->id);
}

}  // namespace game
