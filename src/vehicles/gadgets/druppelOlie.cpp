#include "vehicles/gadgets/druppelOlie.h"

namespace game {

void druppelOlie::onEnable() {
    cancelDelayed();
    delay(&druppelOlie::invokedDrop, 2);
}

void druppelOlie::invokedDrop() {
    delay(&druppelOlie::invokedDrop, 2);
    // It stays where it falls, however fast the car is.
    if (helpsPlayer() && mayWork()) throwOut(oilDropPrefab, object().position(), -carriersVelocity(), "oilDrip");
}

}  // namespace game
