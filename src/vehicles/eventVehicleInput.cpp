#include "vehicles/eventVehicleInput.h"

#include <cmath>

#include "vehicles/gadgets/presentThrower.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehiclePhysics.h"
#include "weapons/keyWeapon.h"

namespace game {

void eventVehicleInput::onEnable() {
    isRacer = false;
    leave();
    if (body) body->setKinematic(true);
}

void eventVehicleInput::enter() {
    carController::enter();
    isRacer = false;
    if (auto* gun = get<keyWeapon>()) gun->zeroAmmo(engine().clock);
    auto* events = find<Activities>("activityEventManager");
    if (!canActivateEvent || !events || !events->begin(activity, object())) return;
    canActivateEvent = false;
    liven();
}

/// Its event is the best drive of its life.
void eventVehicleInput::liven() {
    physics->maxDriveForce += 1000;
    physics->maxSpeedForward += 4;
    tireFrictionSet += 0.4f;
    physics->tireFriction = tireFrictionSet;
    if (auto* presents = object().getInChildren<presentThrower>()) presents->canThowPresent = true;
}

void eventVehicleInput::onFrame() {
    const auto* health = get<healthManager>();
    if (sign) sign->setActive(canActivateEvent && !characterInCar && !(health && health->destroyed));
    if (isRacer || !physics) return;
    if (characterInCar && !stopTheCar && !isRunOver())
        driveByHand();
    else
        stand();
}

Cornering eventVehicleInput::cornering() const {
    constexpr auto fastSteer = [](float speed) { return speed / 45 * 0.8f; };
    static constexpr CornerBand bands[] = {{15, 0.7f, 0.2f, true}, {20, 1, 0.5f, true}, {INFINITY, 0.1f, 1, false}};
    // The monster truck must not slide past those whom it is to hit.
    static constexpr CornerBand sure[] = {{15, 0.7f, 0, true}, {20, 1, 0, true}, {INFINITY, 0.1f, 1, false}};
    if (activity == Activity::outbreak) return {.bands = sure, .brake = 0, .fastSteer = fastSteer};
    return {.bands = bands, .brake = 0.3f, .fastSteer = fastSteer};
}

}  // namespace game
