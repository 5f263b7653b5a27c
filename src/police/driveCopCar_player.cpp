#include "platform/engine.h"
#include "police/driveCopCar.h"
#include "police/policeUnits.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehiclePhysics.h"

/// A police car in the player's hands.
namespace game {

/// All are tamer than with their crew, whatever they are.
void driveCopCar::enter() {
    constexpr float charMotorForce = 5000, charHandlingBias = 0.55f;
    carController::enter();
    roadBlockItem = false;
    if (auto* health = get<healthManager>()) health->setDriversHealth();
    if (!physics || !unit) return;
    tireFrictionSet = unit->driving.tireFriction;
    handlingBiasBegin = charHandlingBias;
    physics->maxDriveForce = charMotorForce;
    physics->maxDriveSlip = copDriveSlip;
    physics->steeringLimit = physics->tractionControl = false;
}

Cornering driveCopCar::cornering(float, bool) const {
    static constexpr CornerBand bands[] = {
        {7, 0.8f, 0, false}, {15, 0.3f, 0, false}, {20, 0.5f, 0, false}, {INFINITY, 0.2f, 0.5f, false}};
    return {.bands = bands, .brake = 0.3f, .fastSteer = [](float) { return 1.0f; }};
}

/// Two fingers bring it to a stop, then it backs out towards the half of the screen where the first one is.
void driveCopCar::steerByTouch() {
    if (engine().interface.freeFingers().size() < 2) return carController::steerByTouch();
    const bool isRolling = physics->speed() > 0.1f;
    physics->tireFriction = reverseGrip;
    physics->brakeInput = isRolling ? 1 : 0;
    physics->throttleInput = isRolling ? 0 : -1;
    physics->steerInput = isRolling ? 0 : sideOfFinger();
}

void driveCopCar::steerAlternative(float inputAmount, bool isBraking) {
    carController::steerAlternative(inputAmount, false);
    if (!isBraking || !physics || !canSteer || isRunOver()) return;
    physics->tireFriction = reverseGrip;
    physics->handbrakeInput = 0;
    physics->throttleInput = -0.5f;
    physics->brakeInput = physics->speed() > 1 ? 1 : 0;
}

}  // namespace game
