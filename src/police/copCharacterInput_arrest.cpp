#include <algorithm>
#include <glm/geometric.hpp>

#include "core/match.h"
#include "core/onlinePart.h"
#include "core/run.h"
#include "platform/animation/animator.h"
#include "platform/network/networkView.h"
#include "platform/physics/rigidBody.h"
#include "police/copCharacterInput.h"
#include "services/translate.h"
#include "vehicles/setupVehicle.h"
#include "vehicles/vehicleController.h"
#include "vehicles/vehicleDoor.h"
#include "vehicles/vehiclePhysics.h"

/// One officer walks to the door of the player's vehicle, and arrests him.
namespace game {

namespace {

constexpr float reach = 0.5f;       // units from the place at the door
constexpr float slowsFrom = 1.5f;   // units from it
constexpr float fastestPrey = 5;    // units/s: who is faster gets away
constexpr float longestReach = 3;   // units from the vehicle, for who can't get nearer
constexpr float lastChance = 1.5f;  // s at the door in which the player may still drive off
constexpr float patience = 1.5f;    // s in which he gets no nearer
constexpr float shoutsFrom = 5;     // units from the door

}  // namespace

bool copCharacterInput::canArrest(const SceneObject& prey) const {
    return prey.get<vehiclePhysics>() && !prey.hasTag("eventVehicle") && !prey.hasTag("industrialVehicle");
}

bool copCharacterInput::mayArrest() const {
    return activated && !characterDisabled && !isRocketMan && !ride && !leavesIt;
}

bool copCharacterInput::isArresting() const {
    constexpr double awhile = 0.5;  // s, so that the warning doesn't flicker
    return closeAt >= 0 && engine().clock.now() - closeAt < awhile;
}

void copCharacterInput::walkToArrest(SceneObject& prey) {
    const Entrance door = Entrance::nearest(prey, object().position());
    if (orientCharacter) return standAtDoor(door);
    vec3 way = door.position() - object().position();
    way.y = 0;
    const float distance = glm::length(way);
    if (!goToSelectedCar) nearestYet = INFINITY, holdsFor = 0;
    goToSelectedCar = true;
    animator()->setBool("EnteringRight", !door.isLeft);
    if (stance != Stance::runs) take(Stance::runs, prey);
    runTo(wayRound(prey, door.position()),
          distance < slowsFrom ? std::max(distance / slowsFrom * targetSpeed, 1.0f) : targetSpeed);
    const bool isThere = distance < reach || (isHeldUp(distance) && distance < longestReach);
    const bool isSlow = std::abs(prey.get<vehiclePhysics>()->speed()) < fastestPrey;
    if (isSlow && distance < shoutsFrom) {  // nobody shall be arrested without a warning
        if (!isArresting() && gender == 0) say("runChase", 0.7f);
        closeAt = engine().clock.now();
    }
    const bool isHeld = isThere && isSlow && engine().clock.now() > holdsFrom;
    holdsFor = isHeld ? holdsFor + engine().clock.frameTime() : 0;
    if (holdsFor > lastChance) arrest(prey);
}

/// From before its nose or behind its tail he first comes beside it, and doesn't run against it.
vec3 copCharacterInput::wayRound(const SceneObject& prey, const vec3& door) const {
    const vec3 from = prey.toLocal(object().position()), to = prey.toLocal(door);
    const float side = std::copysign(1.0f, to.x);
    if (from.x * side > to.x * side - 0.3f) return door;
    return prey.toWorld({to.x + 0.3f * side, to.y, from.z * 0.9f});
}

/// Something stands between him and the door, perhaps his own car.
bool copCharacterInput::isHeldUp(float distance) {
    const double now = engine().clock.now();
    if (distance < nearestYet - 0.2f || distance > nearestYet + 1) {
        nearestYet = distance;
        nearerAt = now;
    }
    return now - nearerAt > patience;
}

/// The exploding bus survives its first arrest, and this officer leaves the next one to others.
void copCharacterInput::arrest(SceneObject& vehicle) {
    const auto* car = vehicle.get<setupVehicle>();
    const bool bursts = car && car->stats().can(talents::bursts) && !gameManager->hasUsedBB;
    if (scene().isMatch)
        arrestInMatch(vehicle);
    else
        gameManager->gameOver(bursts ? "boombusArrested" : translatedNow(engine(), 19, "arrested"));
    if (!scene().isMatch && !gameManager->isGameOver) {
        leavesIt = true;
        mainOfficer = false;
        return;
    }
    if (auto* driver = vehicle.get<vehicleController>()) driver->stopTheCar = true;
    orientCharacter = true;
    if (gender == 0) delay(&copCharacterInput::invokedArrest, 1);
}

/// Only the game of whoever drives the vehicle ends his part, and his role drops where the officer stands.
void copCharacterInput::arrestInMatch(const SceneObject& vehicle) {
    const auto* view = vehicle.get<platform::NetworkView>();
    if (!view || !view->isMine()) return;
    const platform::RoomPlayer* owner = view->owner();
    if (!owner) return engine().log.warning("no owner?? DCED??");
    gameManager->gameOver(translatedNow(engine(), 19, "arrested"));
    if (auto* match = onlinePart<Match>(scene())) match->dropWanted(owner->userID, object().position());
}

void copCharacterInput::invokedArrest() {
    say("arrest", 0.25f);
}

void copCharacterInput::standAtDoor(const Entrance& door) {
    const float part = std::min(15 * engine().clock.frameTime(), 1.0f);
    const float towards = door.vehicle->angles().y + (door.isLeft ? 90.0f : -90.0f);
    const float yaw = platform::lerpAngle(object().angles().y, towards, part);
    object().setRotation(platform::yawRotation(yaw));
    speed = 0;
    if (canOpen || std::abs(platform::angleBetween(yaw, towards)) > 5) return;
    canOpen = true;
    animator()->setTrigger("stapIn");
    run(openDoor(door));
}

Routine copCharacterInput::openDoor(Entrance door) {
    constexpr float longEnough = 60;  // s: nobody shuts it again
    co_await seconds(0.2f);
    if (door.vehicle) door.openDoor(longEnough);
}

}  // namespace game
