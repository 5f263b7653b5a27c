#include "vehicles/air/planeHandler.h"

#include <cmath>
#include <utility>

#include "core/activities.h"
#include "platform/physics/rigidBody.h"
#include "vehicles/air/rotors.h"
#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {
constexpr float carriedFrom = 12;  // units/s
}  // namespace

void planeHandler::onCreate() {
    pilot::onCreate();
    wheels = get<vehiclePhysics>();
}

// --- in and out

void planeHandler::enter() {
    aircraftHandler::enter();
    if (auto* events = find<Activities>("activityEventManager")) events->doDeed(Activity::plane);
}

// --- each frame

void planeHandler::onFrame() {
    if (!characterInCar && !goingDown) return;
    wasBraking = std::exchange(brake, false);
    steer(0);
    if (inAir && height() < landed) motorForceTarget = motorForce / 4;
    inAir = height() >= landed;
    if (goingDown) return comeDown();
    if (!hasLift && rotors->share() == 1) {
        hasLift = true;
        motorForceTarget = 0;
    }
    if (hasLift && !usesKeys()) steerByTouch();
}

// --- the player's hands

void planeHandler::steerByTouch() {
    const auto touches = engine().interface.freeFingers();
    if (touches.size() > 1) return slowDown(static_cast<float>(touches.size()));
    climb();
    if (touches.empty()) return;
    steer(touches[0].position.x < static_cast<float>(engine().device.screenWidth() / 2) ? -1 : 1);
}

void planeHandler::usePedals(bool, bool isBraking) {
    if (hasLift && !goingDown) isBraking ? slowDown() : climb();
}

void planeHandler::steerAlternative(float inputAmount, bool isBraking) {
    if (!goingDown && !isBraking) steer(inputAmount < 0 ? -1 : 1);
}

void planeHandler::steer(float way) {
    steerSpeed = way;
    wheels->steerInput = way;
}

void planeHandler::slowDown(float fingers) {
    constexpr float slow = 3;  // units/s
    if (!wasBraking) backs = std::abs(speedAhead()) < slow;
    descend(fingers);
    steerSpeed = 0;
}

// --- each physics step

void planeHandler::onPhysicsStep() {
    if (!hasLift || isInWater()) return;
    const float speed = speedAhead();
    if (!isTooLow())
        carry();
    else if (speed > carriedFrom && !brake)
        lift(3000 * speed);
    else if (inAir)
        lift(0);

    const float force = thrust();
    push(force);
    constexpr float surelyFlies = 3;  // units
    const float pitch = platform::lerp(heliAngleForward, force / motorForce - 10, 0.5f * platform::Clock::physicsStep);
    if (speed <= carriedFrom && height() <= surelyFlies) return void(heliAngleForward = pitch);
    tilt(pitch);
    turn(steerSpeed * 15 * 2400);
}

/// On the ground it pulls backwards until the plane stands, and further only for who brakes anew: whoever lands wants
/// to stay there, whoever stands before a wall wants to get away.
float planeHandler::thrust() {
    body->drag = brake ? 1 : 4;
    if (brake && inAir) return motorForce * 0.25f;
    if (brake) return backs || speedAhead() > 0 ? motorForce * -0.5f : 0;
    const float wanted = steerSpeed != 0 ? motorForce / 4 : motorForce;
    motorForceTarget = platform::lerp(motorForceTarget, wanted, 0.5f * platform::Clock::physicsStep);
    return motorForceTarget * 4;
}

}  // namespace game
