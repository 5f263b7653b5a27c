/*
 * Lets the player drive by hand while he sits in it and it is not stopped, holds it otherwise, and
 * switches it off below a height of -10.
 */
#include "vehicles/heftruckInput.h"

#include <cmath>

namespace game {

heftruckInput::heftruckInput() {
    reverseTime = INFINITY;
}

void heftruckInput::onFrame() {
    if (object().position().y < -10) object().setActive(false);
    if (characterInCar && !stopTheCar)
        driveByHand();
    else
        hold();
}

Cornering heftruckInput::cornering(float side, bool byKeys) const {
    Cornering manner = sideSteering::cornering(side, byKeys);
    manner.brakeFrom = 0;
    return manner;
}

}  // namespace game
