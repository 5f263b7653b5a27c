/*
 * Firing needs somebody in the vehicle, ammunition and a cannon among the children; a shot
 * triggers the cannon's animation and uses up the ammunition.
 */
#include "vehicles/tankGun.h"

#include "platform/animation/animator.h"
#include "vehicles/vehicleController.h"
#include "weapons/shootTank.h"

namespace game {

bool tankGun::isMounted() const {
    const auto* driver = get<vehicleController>();
    return driver && driver->characterInCar;
}

bool tankGun::canShoot() const {
    return isMounted() && hasAmmo(engine().clock);
}

void tankGun::shoot() {
    auto* cannon = canShoot() ? object().getInChildren<shootTank>() : nullptr;
    if (!cannon) return;
    cannon->isEventTank = true;
    cannon->get<platform::Animator>()->setTrigger("shoot");
    // Reached after the cannon was found, so a failed attempt costs nothing.
    zeroAmmo(engine().clock);
}

}  // namespace game
