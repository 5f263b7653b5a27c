#include <algorithm>
#include <glm/geometric.hpp>

#include "core/match.h"
#include "core/onlinePart.h"
#include "core/run.h"
#include "platform/animation/animator.h"
#include "platform/network/networkView.h"
#include "police/copCharacterInput.h"
#include "police/copsManager.h"
#include "vehicles/setupVehicle.h"
#include "vehicles/vehicleController.h"
#include "vehicles/vehicleDoor.h"
#include "vehicles/vehiclePhysics.h"

/// One officer walks to the door of the player's vehicle, and arrests him.
namespace game {

namespace {

constexpr float reach = 0.5f;      // units from the place at the door
constexpr float slowsFrom = 1.5f;  // units from it
constexpr float fastestPrey = 5;   // units/s: who is faster gets away

}  // namespace

bool copCharacterInput::canArrest(const SceneObject& prey) const {
    return !prey.hasTag("plane") && !prey.hasTag("eventVehicle") && !prey.hasTag("industrialVehicle");
}

void copCharacterInput::walkToArrest(SceneObject& prey) {
    const Entrance door = Entrance::nearest(prey, object().position());
    if (orientCharacter_) return standAtDoor(door);
    vec3 way = door.position() - object().position();
    way.y = 0;
    const float distance = glm::length(way);
    goToSelectedCar = true;
    animator()->setBool("EnteringRight", !door.isLeft);
    take(Stance::runs);
    runTo(door.position(), distance < slowsFrom ? std::max(distance / slowsFrom * targetSpeed, 1.0f) : targetSpeed);
    if (distance < reach && std::abs(prey.get<vehiclePhysics>()->speed()) < fastestPrey) arrest(prey);
}

/// Wedged between parked cars, often their own, or behind a low wall, he would never get there. The nearest one to the
/// player takes over.
void copCharacterInput::leaveToColleague() {
    const SceneObject* prey = police_->hunted();
    if (!prey) return;
    const auto way = [&](const SceneObject& officer) { return glm::distance(officer.position(), prey->position()); };
    copCharacterInput* nearest = nullptr;
    for (SceneObject* officer : scene().allTagged("policeCharacter")) {
        auto* other = officer->get<copCharacterInput>();
        if (other == this || !other->activated_ || other->characterDisabled || other->isRocketMan) continue;
        if (!nearest || way(*officer) < way(nearest->object())) nearest = other;
    }
    if (nearest) std::swap(mainOfficer, nearest->mainOfficer);
}

/// The exploding bus survives its first arrest, and drives on after the blast. This officer leaves the next one to
/// others.
void copCharacterInput::arrest(SceneObject& vehicle) {
    const auto* car = vehicle.get<setupVehicle>();
    const bool bursts = car && car->stats().can(talents::bursts) && !gameManager_->hasUsedBB;
    if (scene().isMatch)
        arrestInMatch(vehicle);
    else
        gameManager_->gameOver(RunEnd::arrested);
    auto* driver = vehicle.get<vehicleController>();
    if (driver && (bursts || gameManager_->isGameOver)) driver->stopTheCar = true;
    if (!scene().isMatch && !gameManager_->isGameOver) {
        mainOfficer = false;
        return;
    }
    orientCharacter_ = true;
    if (gender == 0) delay(&copCharacterInput::invokedArrest, 1);
}

/// Only the game of whoever drives the vehicle ends his part, and his role drops where the officer stands.
void copCharacterInput::arrestInMatch(const SceneObject& vehicle) {
    const auto* view = vehicle.get<platform::NetworkView>();
    if (!view || !view->isMine()) return;
    const platform::RoomPlayer* me = engine().network.rooms.me();  // the service may still name its last driver
    if (!me) return engine().log.warning("no owner?? DCED??");
    gameManager_->gameOver(RunEnd::arrested);
    if (auto* match = onlinePart<Match>(scene())) match->dropWanted(me->userID, object().position());
}

void copCharacterInput::invokedArrest() {
    say("arrest", 0.25f);
}

void copCharacterInput::standAtDoor(const Entrance& door) {
    const float part = std::min(15 * engine().clock.frameTime(), 1.0f);
    const float towards = door.vehicle->angles().y + (door.isLeft ? 90.0f : -90.0f);
    const float yaw = platform::lerpAngle(object().angles().y, towards, part);
    const vec3 from = object().position(), to = door.position();
    object().setPose(glm::mix(from, vec3(to.x, from.y, to.z), part), platform::yawRotation(yaw));
    speed = 0;
    if (canOpen_ || std::abs(platform::angleBetween(yaw, towards)) > 5) return;
    canOpen_ = true;
    animator()->setTrigger("stapIn");
    run(openDoor(door));
}

Routine copCharacterInput::openDoor(Entrance door) {
    constexpr float longEnough = 60;  // s: nobody shuts it again
    co_await seconds(0.2f);
    if (door.vehicle) door.openDoor(longEnough);
}

}  // namespace game
