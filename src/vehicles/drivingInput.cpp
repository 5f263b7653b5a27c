#include "vehicles/drivingInput.h"

#include <algorithm>

#include "core/run.h"
#include "platform/network/networkView.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float cruisingSpeed = 11;    ///< units/s by itself
constexpr float slidingSpeed = 8;      ///< units/s of a drift car, or it would slide in circles around its target
constexpr float wakeDistance = 40;     ///< units from the player: a parked car comes to life
constexpr float releaseDistance = 80;  ///< units from the player: an extra car is taken away

}  // namespace

void drivingInput::onEnable() {
    if (!physics) return;
    physics->tireFriction = tireFrictionSet;  // the player may have rammed it
    if (!gameStarted) physics->maxSpeedForward = maxSpeedAuto;
}

void drivingInput::onStart() {
    keepTo(leftLane, 2);
}

void drivingInput::startGame() {
    gameStarted = true;
    if (physics) physics->maxSpeedForward = maxSpeedSelf;
}

void drivingInput::enter() {
    carController::enter();
    if (physics) physics->tireFriction = tireFrictionSet;
    driveAsTraffic = false;
}

void drivingInput::onFrame() {
    if (!physics || !body) return;
    if (!platform::isMine(object())) return driveForAnother();
    const SceneObject* player = manager() ? manager()->controlled() : nullptr;
    if (player) wakeWhenNear(*player);
    if (gameStarted) {
        if (stopTheCar || steppingIn || isRunOver() || waitsForMatch()) {
            stand();
        } else if (driveAsTraffic) {
            followLane({.offset = 1.5f, .cruisingSpeed = isDrift ? slidingSpeed : cruisingSpeed, .isCareful = true});
        } else {
            if (!usesKeys()) physics->maxSteerAngle = physics->speed() < 10 ? 50 - 2 * physics->speed() : 30;
            driveByHand();
        }
    }
    if (canDeactivate && player && glm::distance(player->position(), object().position()) > releaseDistance)
        object().setActive(false);
}

void drivingInput::takeCorner(float side, bool byKeys) {
    physics->maxDriveSlip = physics->speed() < 12 && !isDrift ? 2 : driveSlipSet;
    if (isBoosting && !byKeys)
        physics->steerInput = side;
    else
        carController::takeCorner(side, byKeys);
}

/// All begin at the same moment.
bool drivingInput::waitsForMatch() const {
    return scene().isMatch && platform::isShared(object()) && manager() && !manager()->isGameStarted;
}

void drivingInput::wakeWhenNear(const SceneObject& player) {
    if (body->isKinematic() && glm::distance(player.position(), object().position()) < wakeDistance)
        body->setKinematic(false);
}

/// Another player's car: its own game moves it, here it only has to sound right.
void drivingInput::driveForAnother() {
    if (noCharInCar) {
        physics->throttleInput = 0;
        physics->brakeInput = 1;
        return;
    }
    physics->throttleInput = glm::length(body->velocity()) / std::max(physics->maxSpeedForward, 0.1f);
    if (const SceneObject* player = manager() ? manager()->controlled() : nullptr) wakeWhenNear(*player);
}

}  // namespace game
