#include "vehicles/drivingInput.h"

#include <algorithm>
#include <cmath>

#include "managers/gameManager.h"
#include "managers/inputController.h"
#include "vehicles/vehiclePhysics.h"
#include "world/Grid.h"

namespace game {

namespace {

constexpr float wakeDistance = 40;     ///< units from the player: a parked car comes to life
constexpr float releaseDistance = 80;  ///< units from the player: an extra car is taken away
constexpr float stuckSpeed = 0.5f;     ///< units/s along x and z: it stands still
constexpr float reverseGrip = 3;       ///< tyre friction while reversing, so that it turns on the spot
constexpr float reverseGripDrift = 0.5f;

/// How a corner is taken, by speed.
struct CornerBand {
    float below;  ///< units/s
    float throttle, handbrake;
    bool isEager;  ///< turns in better than straight on
};
constexpr CornerBand cornerBands[] = {
    {5, 0.7f, 0, true}, {15, 0.7f, 0.2f, true}, {20, 1, 0.4f, true}, {INFINITY, 0.1f, 0.8f, false}};

}  // namespace

void drivingInput::onCreate() {
    body_ = get<platform::RigidBody>();
}

void drivingInput::onEnable() {
    if (!target_) target_ = get<vehiclePhysics>();
    if (target_ && !gameStarted) target_->maxSpeedForward = maxSpeedAuto;
    if (!gameManager) gameManager = find<game::gameManager>("gameManager");
    if (!gameManager) return;
    objectToReferTo1 = gameManager->carPlayer;
    objectToReferTo2 = gameManager->playerCharacter;
}

void drivingInput::onStart() {
    controllerManager_ = find<inputController>("controllerManager");
    gridManager_ = find<Grid>("gridManager");
    run(switchLane());
}

void drivingInput::startGame() {
    gameStarted = true;
    if (!target_) target_ = get<vehiclePhysics>();
    if (target_) target_->maxSpeedForward = maxSpeedSelf;
}

void drivingInput::onFrame() {
    if (!target_ || !body_) return;
    if (!isLocalPlayer) return driveForAnother();
    wakeWhenNear();
    if (gameStarted) {
        const bool byController =
            controllerManager_ && controllerManager_->connected && controllerManager_->hasUsedController;
        if (stopTheCar || (gameManager && gameManager->isGameOver))
            stand();
        else if (driveAsTraffic)
            driveAsTrafficCar();
        else if (!byController)
            driveCar();
        else
            readyForKeys();
    }
    const SceneObject* near = player();
    if (canDeactivate && near && glm::distance(near->position(), object().position()) > releaseDistance)
        object().setActive(false);
}

/// The player on foot, else the vehicle that the player drives.
const SceneObject* drivingInput::player() const {
    return objectToReferTo2 && objectToReferTo2->isActive() ? objectToReferTo2 : objectToReferTo1;
}

void drivingInput::wakeWhenNear() {
    const SceneObject* near = player();
    if (body_->isKinematic() && near && glm::distance(near->position(), object().position()) < wakeDistance)
        body_->setKinematic(false);
}

/// Another player's car: its own client moves it, here it only has to sound right.
void drivingInput::driveForAnother() {
    if (noCharInCar) {
        target_->throttleInput = 0;
        target_->brakeInput = 1;
        return;
    }
    target_->throttleInput = glm::length(body_->velocity()) / std::max(target_->maxSpeedForward, 0.1f);
    if (!player()) return engine().log.information("no reference! is dit erg?");
    wakeWhenNear();
}

void drivingInput::stand() {
    target_->throttleInput = 0;
    target_->steerInput = 0;
    if (target_->speed() > 1) target_->brakeInput = 1;
}

// --- by touch: it drives by itself, fingers steer

void drivingInput::driveCar() {
    target_->maxSteerAngle = target_->speed() < 10 ? 50 - 2 * target_->speed() : 30;
    checkStandstill(reverseTime);
    target_->throttleInput = turnCar_ ? -1 : 1;
    target_->brakeInput = target_->handbrakeInput = 0;
    target_->handlingBias = handlingBiasBegin;
    const bool isTouched = !engine().input.touches().empty();
    if (canSteer && isTouched) {
        steerByTouch();
        if (turnCar_) target_->throttleInput = -1;
    }
    if (isTouched) return;
    target_->steerInput = 0;
    snapHeading();
}

/// Standing still for longer than that (in s) means that the car is stuck: it backs out.
void drivingInput::checkStandstill(float longest) {
    if (turnCar_) return;
    const vec3 velocity = body_->velocity();
    const auto now = static_cast<float>(engine().clock.now());
    if (std::abs(velocity.x) >= stuckSpeed || std::abs(velocity.z) >= stuckSpeed) {
        counting_ = false;
        return;
    }
    if (!counting_) timer = now;
    counting_ = true;
    if (now - timer <= longest) return;
    constexpr float memory = 12;  // s; stuck again after so short a time, it backs out farther
    attempts_ = now < lastTurn_ + memory ? std::min(attempts_ + 1, 4) : 0;
    turnCar_ = true;
    lastTurn_ = now;
    delay(&drivingInput::stopTurn, 1 + 0.5f * static_cast<float>(attempts_));
}

/// There may be something behind it too, so it tries to go on before it backs out again.
void drivingInput::stopTurn() {
    turnCar_ = counting_ = false;
}

/// Turns gently onto the street when it is nearly along it.
void drivingInput::snapHeading() {
    const float off = std::fmod(object().angles().y, 90.0f);
    if (off > 75)
        target_->steerInput = 0.01f;
    else if (off > 0 && off < 15)
        target_->steerInput = -0.01f;
}

void drivingInput::steerByTouch() {
    target_->tireFriction = tireFrictionSet;
    const auto& touches = engine().input.touches();
    if (touches.size() == 1) {
        const float way = isBoosting ? 1 : takeCorner(false);
        const bool isLeft = touches[0].position.x < static_cast<float>(engine().device.screenWidth() / 2);
        target_->maxDriveSlip = target_->speed() < 12 && !isDrift ? 2 : driveSlipSet;
        target_->steerInput = isLeft ? -way : way;
    } else if (glm::length(body_->velocity()) < 10) {
        reverse();
    } else {
        target_->steerInput = 0;
        target_->brakeInput = tireFrictionSet / 1.1f * 0.3f / brakeMultiplier;
        target_->handbrakeInput = 1;
        target_->throttleInput = 0;
    }
}

float drivingInput::takeCorner(bool keepsThrottle) {
    const float speed = target_->speed();
    const auto pushThrottle = [&](float throttle) {
        if (!keepsThrottle || target_->throttleInput > 0) target_->throttleInput = throttle;
    };
    if (speed > 5) target_->brakeInput = cornerBraking * (speed / 45 * 0.2f);
    if (isDrift) {
        target_->handbrakeInput = target_->brakeInput = 0;
        pushThrottle(1);
        return 1;
    }
    const CornerBand& band = *std::find_if(std::begin(cornerBands), std::end(cornerBands) - 1,
                                           [&](const CornerBand& one) { return speed < one.below; });
    pushThrottle(band.throttle);
    target_->handbrakeInput = cornerBraking * band.handbrake;
    if (band.isEager) target_->handlingBias = handlingBiasBegin + handlingBiasExtra;
    return band.isEager ? 1 : 45 / speed * 0.8f;
}

void drivingInput::reverse() {
    target_->throttleInput = -1;
    target_->tireFriction = isDrift ? reverseGripDrift : reverseGrip;
}

// --- by keys or stick: throttle and brake come from the router

void drivingInput::steerCarAlternative(float inputAmount, bool isBraking) {
    if (!target_) return;
    target_->tireFriction = tireFrictionSet;
    const float way = takeCorner(true);
    const bool isLeft = inputAmount < 0 && gameStarted;
    target_->maxDriveSlip = target_->speed() < 12 && !isDrift ? 2 : driveSlipSet;
    target_->steerInput = isLeft ? -way : way;
    if (!isBraking) return;
    if (target_->speed() < 1) {
        target_->handbrakeInput = 0;
        reverse();
    } else {
        target_->brakeInput = target_->handbrakeInput = 1;
        target_->throttleInput = 0;
    }
}

/// The router writes pedals and steering after this; only a corner asks for the rest, and must not leave it behind.
void drivingInput::readyForKeys() {
    target_->handbrakeInput = 0;
    target_->handlingBias = handlingBiasBegin;
}

// --- engine power-up

void drivingInput::setupExtraEnginePower() {
    if (!target_) return;
    if (!hasCachedEnginePower_) {
        baseEnginePower_ = target_->maxDriveForce;
        baseMaxSpeed_ = target_->maxSpeedForward;
        hasCachedEnginePower_ = true;
    }
    target_->maxDriveForce = baseEnginePower_ * extraEnginePower;
    target_->maxSpeedForward = baseMaxSpeed_ * std::sqrt(extraEnginePower);
}

void drivingInput::setEnginePowerToBase() {
    if (!target_ || !hasCachedEnginePower_) return;  // else it would be left without an engine
    target_->maxDriveForce = baseEnginePower_;
    target_->maxSpeedForward = baseMaxSpeed_;
}

}  // namespace game
