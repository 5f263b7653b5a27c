#include "vehicles/air/planeHandler.h"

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
    wheels_ = get<vehiclePhysics>();
}

// --- in and out

void planeHandler::enter() {
    aircraftHandler::enter();
    if (auto* events = find<Activities>("activityEventManager")) events->doDeed(Activity::plane);
}

// --- each frame

void planeHandler::onFrame() {
    if (!characterInCar && !goingDown) return;
    brake = false;
    steer(0);
    if (inAir && height() < landed) motorForceTarget_ = motorForce / 4;
    inAir = height() >= landed;
    if (goingDown) return comeDown();
    if (!hasLift && rotors->share() == 1) {
        hasLift = true;
        motorForceTarget_ = 0;
    }
    if (hasLift && !usesKeys()) steerByTouch();
}

// --- the player's hands

void planeHandler::steerByTouch() {
    const auto touches = engine().interface.freeFingers();
    const auto middle = static_cast<float>(engine().device.screenWidth() / 2);
    for (const auto& touch : touches)
        if (touch.position.x != middle) steer(touch.position.x < middle ? -1 : 1);
    touches.size() > 1 ? slowDown(static_cast<float>(touches.size())) : climb();
}

void planeHandler::usePedals(bool, bool isBraking) {
    if (hasLift && !goingDown) isBraking ? slowDown() : climb();
}

/// Who steers as well climbs and sinks twice as fast.
void planeHandler::steerAlternative(float inputAmount, bool isBraking) {
    if (goingDown) return;
    usePedals(false, isBraking);
    steer(inputAmount < 0 ? -1 : 1);
    if (isBraking) steerSpeed_ = 0;
}

void planeHandler::steer(float way) {
    steerSpeed_ = way;
    wheels_->steerInput = way;
}

/// Its wheels still steer.
void planeHandler::slowDown(float fingers) {
    descend(fingers);
    steerSpeed_ = 0;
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
        lift(speed < 1 && isPulled() ? 75000 : 0);  // up the wall that has stopped it

    const float force = thrust();
    push(force);
    constexpr float surelyFlies = 3;  // units
    const float pitch = platform::lerp(heliAngleForward, force / motorForce - 10, 0.5f * platform::Clock::physicsStep);
    if (speed <= carriedFrom && height() <= surelyFlies) return void(heliAngleForward = pitch);
    tilt(pitch);
    turn(steerSpeed_ * 15 * 2400);
}

/// Its engine is up to it, and its pilot wants to get on.
bool planeHandler::isPulled() const {
    return !brake && !goingDown && motorForceTarget_ > motorForce / 4;
}

/// Under the brakes, it pulls backwards on the ground. Left there, it stays where it is while its propeller runs down.
float planeHandler::thrust() {
    body->drag = brake ? 1 : 4;
    if (goingDown && !inAir) return 0;
    if (brake) return motorForce * (inAir ? 0.25f : -0.5f);
    const float wanted = steerSpeed_ != 0 ? motorForce / 4 : motorForce;
    motorForceTarget_ = platform::lerp(motorForceTarget_, wanted, 0.5f * platform::Clock::physicsStep);
    return motorForceTarget_ * 4;
}

}  // namespace game
