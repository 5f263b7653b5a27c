#include "vehicles/eventVehicleInput.h"

#include <cmath>

#include "vehicles/gadgets/presentThrower.h"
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
    physics->tireFriction += 0.4f;  // until he steers
    if (auto* presents = object().getInChildren<presentThrower>()) presents->canThowPresent = true;
}

void eventVehicleInput::onFrame() {
    if (isRacer || !physics) return;
    if (characterInCar && !stopTheCar && !isRunOver())
        driveByHand();
    else
        hold();
}

/// By keys they slide into a slow corner to the left more than into one to the right. The monster truck hardly slides
/// at all, or it would miss those whom it is to hit.
Cornering eventVehicleInput::cornering(float side, bool byKeys) const {
    static constexpr CornerBand last{INFINITY, 0.1f, 1, false};
    static constexpr CornerBand leftByKeys[] = {{15, 0.7f, 0.5f, true}, {20, 1, 0.5f, true}, last};
    static constexpr CornerBand trucksLeftByKeys[] = {{15, 0.7f, 0, true}, {20, 1, 0.5f, true}, last};
    static constexpr CornerBand trucksRight[] = {{15, 0.7f, 0, true}, {20, 1, 0, true}, last};
    const bool isMonsterTruck = activity == Activity::outbreak, isLeft = side < 0;
    Cornering manner = sideSteering::cornering(side, byKeys);
    if (isMonsterTruck) manner.brakeFrom = INFINITY;
    if (isMonsterTruck && !isLeft)
        manner.bands = trucksRight;
    else if (isLeft && byKeys)
        manner.bands = isMonsterTruck ? trucksLeftByKeys : leftByKeys;
    return manner;
}

}  // namespace game
