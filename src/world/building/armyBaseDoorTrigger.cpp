/*
 * Swings a gate wing through 90 degrees, once per enabling, when a collider under a root tagged
 * "eventVehicle" enters.
 */
#include "world/building/armyBaseDoorTrigger.h"

namespace game {

void armyBaseDoorTrigger::onEnable() {
    isOpen = false;
    if (scharnier) scharnier->setLocalRotation(platform::noRotation);
}

void armyBaseDoorTrigger::onTrigger(Collider& other) {
    if (isOpen || !scharnier || !other.object().root().hasTag("eventVehicle")) return;
    // Set before the routine starts, so that the vehicle's next collider does not start a second
    // swing.
    isOpen = true;
    run(openDoor());
}

Routine armyBaseDoorTrigger::openDoor() {
    constexpr float wide = 90, turning = 20;  // degrees, degrees/s
    for (float turned = 0; turned < wide;) {
        turned += turning * engine().clock.frameTime();
        scharnier->setLocalRotation(platform::yawRotation(-turned));
        co_await endOfFrame();
    }
}

}  // namespace game
