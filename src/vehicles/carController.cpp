/*
 * Turns fingers or keys into the inputs of vehiclePhysics: throttle, brakes, steering, grip and
 * handling bias. Touch runs through driveByHand(), keys through usePedals() and then
 * steerAlternative(), and both meet in takeCorner(), which picks a band by speed. Inputs keep
 * their value until something writes them again, so the order of the writes decides which one
 * holds. A standstill timer can override the throttle for a while to back the car out.
 */
#include "vehicles/carController.h"

#include <algorithm>
#include <cmath>

#include "vehicles/vehiclePhysics.h"

namespace game {

namespace {

constexpr float stuckSpeed = 0.5f;  ///< units/s along x and z: it stands still
constexpr float reverseGripDrift = 0.5f;
constexpr float idleBrake = 0.1f;  ///< a car that nobody drives comes to rest by itself

// At 18 units/s the third band holds: full throttle, handbrake 0.4, eager. The last has no upper
// limit, so some band fits any speed.
constexpr CornerBand usualBands[] = {
    {5, 0.7f, 0, true}, {15, 0.7f, 0.2f, true}, {20, 1, 0.4f, true}, {INFINITY, 0.1f, 0.8f, false}};

}  // namespace

void carController::onCreate() {
    physics = get<vehiclePhysics>();
    body = get<platform::RigidBody>();
}

/// What waits by the road is frozen until somebody needs it.
void carController::enter() {
    vehicleController::enter();
    if (body) body->setKinematic(false);
    if (physics) physics->throttleInput = 0;
}

Cornering carController::cornering(float, bool) const {
    return {usualBands};
}

void carController::stand() {
    physics->throttleInput = physics->steerInput = 0;
    if (physics->speed() > 1) physics->brakeInput = 1;
}

// --- by touch: it drives by itself, fingers steer

void carController::driveByHand() {
    if (usesKeys()) {  // they come after this; only a corner asks for the rest, and must not leave it behind
        physics->handbrakeInput = 0;
        physics->handlingBias = handlingBiasBegin;
        return;
    }
    // Comes before the throttle is set, so that a car which has just begun to back out reverses in
    // this same frame.
    checkStandstill(reverseTime);
    physics->throttleInput = turnCar_ ? -1 : 1;
    physics->brakeInput = physics->handbrakeInput = 0;
    physics->handlingBias = handlingBiasBegin;
    const bool isTouched = !engine().interface.freeFingers().empty();
    if (canSteer && isTouched) {
        steerByTouch();
        // The corner has just written its own throttle, so backing out has to claim it again.
        if (turnCar_) physics->throttleInput = -1;
    }
    if (isTouched) return;
    physics->steerInput = 0;
    snapHeading();
}

void carController::steerByTouch() {
    physics->tireFriction = tireFrictionSet;
    if (engine().interface.freeFingers().size() > 1) return slowDown();
    takeCorner(sideOfFinger(), false);
}

float carController::sideOfFinger() const {
    const float x = engine().interface.freeFingers()[0].position.x;
    return x < static_cast<float>(engine().device.screenWidth() / 2) ? -1 : 1;
}

void carController::slowDown() {
    if (glm::length(body->velocity()) < 10) return reverse();
    physics->steerInput = 0;
    // With the default friction of 1.2 and multiplier of 1 this is 1.2 / 1.1 * 0.3, about 0.33;
    // the full handbrake does the rest.
    physics->brakeInput = tireFrictionSet / 1.1f * 0.3f / brakeMultiplier;
    physics->handbrakeInput = 1;
    physics->throttleInput = 0;
}

/// Turns gently onto the street when it is nearly along it.
void carController::snapHeading() {
    // The remainder is the angle past the last multiple of 90 degrees: a heading of 80 leaves 80
    // and steers on towards 90, one of 100 leaves 10 and steers back. Between 15 and 75 the car is
    // left alone.
    const float off = std::fmod(object().angles().y, 90.0f);
    if (off > 75)
        physics->steerInput = 0.01f;
    else if (off > 0 && off < 15)
        physics->steerInput = -0.01f;
}

void carController::checkStandstill(float longest) {
    if (turnCar_) return;
    const vec3 velocity = body->velocity();
    const auto now = static_cast<float>(engine().clock.now());
    // Height is left out, so a car that merely bobs up and down still counts as standing.
    if (std::abs(velocity.x) >= stuckSpeed || std::abs(velocity.z) >= stuckSpeed) {
        counting_ = false;
        return;
    }
    // The time is taken once, in the first slow frame; later slow frames measure from it.
    if (!counting_) timer = now;
    counting_ = true;
    if (now - timer > longest) backOut();
}

void carController::backOut() {
    turnCar_ = true;
    delay(&carController::stopTurn, 1);
}

/// There may be something behind it too, so it tries to go on before it backs out again.
void carController::stopTurn() {
    // Clearing the count as well makes the car stand still for the whole time again before the
    // next attempt.
    turnCar_ = counting_ = false;
}

// --- corners

void carController::takeCorner(float side, bool byKeys) {
    const float speed = physics->speed();
    const Cornering manner = cornering(side, byKeys);
    const auto pushThrottle = [&](float throttle) {  // a released pedal stays released
        if (!byKeys || physics->throttleInput > 0) physics->throttleInput = throttle;
    };
    physics->steerInput = side;
    // Grows with speed: with a factor of 1 and the default 0.2, 22.5 units/s brakes with 0.1.
    if (speed > manner.brakeFrom) physics->brakeInput = cornerBraking * (speed / 45 * manner.brake);
    // A drift car skips the bands: it drops the brake just set, and the handbrake, and slides
    // through under full throttle.
    if (isDrift) {
        physics->handbrakeInput = physics->brakeInput = 0;
        return pushThrottle(1);
    }
    // The search stops before the last band and yields that one when no other fits, so a Cornering
    // needs at least one band.
    const CornerBand& band = *std::find_if(manner.bands.begin(), manner.bands.end() - 1,
                                           [&](const CornerBand& one) { return speed < one.below; });
    pushThrottle(band.throttle);
    if (band.handbrake > 0) physics->handbrakeInput = cornerBraking * band.handbrake;
    if (band.isEager) physics->handlingBias = handlingBiasBegin + handlingBiasExtra;
    // Replaces the full steering set above. By the default formula 60 units/s steers with 45 / 60
    // * 0.8 = 0.6, less the faster it goes.
    if (&band == &manner.bands.back()) physics->steerInput = side * manner.fastSteer(speed);
}

// The changed grip stays after reversing; steerByTouch() and steerAlternative() put the usual one
// back before they do anything else with the car.
void carController::reverse() {
    physics->throttleInput = -1;
    physics->tireFriction = isDrift ? reverseGripDrift : reverseGrip;
}

// --- by keys or stick

void carController::usePedals(bool gas, bool brake) {
    if (!physics) return;
    physics->steerInput = 0;
    if (isRunOver()) {
        physics->throttleInput = 0;
        physics->brakeInput = 1;
        return;
    }
    // One pedal does two jobs: above 1 unit/s it brakes, below that it reverses. It wins over the
    // gas when both are held.
    const bool isStopping = brake && physics->speed() > 1;
    physics->throttleInput = isStopping ? 0.0f : brake ? -1.0f : gas ? 1.0f : 0.0f;
    physics->brakeInput = isStopping ? 1.0f : brake ? 0.0f : idleBrake;
}

void carController::steerAlternative(float inputAmount, bool isBraking) {
    if (!physics || !canSteer || isRunOver()) return;
    physics->tireFriction = tireFrictionSet;
    // An amount of 0 would steer right, so this is for a key or stick that is really in use.
    takeCorner(inputAmount < 0 ? -1 : 1, true);
    if (!isBraking) return;
    // The corner may have pulled the handbrake, which would hold the car against reversing.
    if (physics->speed() < 1) {
        physics->handbrakeInput = 0;
        reverse();
    } else {
        physics->brakeInput = physics->handbrakeInput = 1;
        physics->throttleInput = 0;
    }
}

// --- power-ups

carController* poweredCar(const SceneObject& vehicle) {
    auto* car = vehicle.get<carController>();
    return car && car->takesPowerUps() ? car : nullptr;
}

void carController::setupExtraEnginePower() {
    if (!physics) return;
    // The engine's own values are kept the first time only, so taking the power-up again doesn't
    // multiply an already raised force.
    if (baseForce_ == 0) {
        baseForce_ = physics->maxDriveForce;
        baseSpeed_ = physics->maxSpeedForward;
    }
    physics->maxDriveForce = baseForce_ * extraEnginePower;
    // The top speed grows by the root: a factor of 4 gives four times the force but twice the
    // speed.
    physics->maxSpeedForward = baseSpeed_ * std::sqrt(extraEnginePower);
}

void carController::setEnginePowerToBase() {
    if (!physics || baseForce_ == 0) return;  // else it would be left without an engine
    physics->maxDriveForce = baseForce_;
    physics->maxSpeedForward = baseSpeed_;
}

}  // namespace game
