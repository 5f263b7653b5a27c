/*
 * Keeps the flight state that helicopter and plane share, and moves the `targetHeight` that their
 * physics steer to. After leave(), comeDown() ties that height to the rotors as they run down.
 */
#include "vehicles/air/aircraftHandler.h"

#include <algorithm>

#include "vehicles/air/rotors.h"

namespace game {

/// Out of its pool, or new: it waits for somebody.
void aircraftHandler::onEnable() {
    characterInCar = hasLift = goingDown = inAir = false;
    park();
}

void aircraftHandler::enter() {
    pilot::enter();
    goingDown = false;
    takeOff();
    rotors->spinUp();
}

void aircraftHandler::leave() {
    pilot::leave();
    goingDown = true;
    leftAt_ = targetHeight;
    rotors->runDown();
}

void aircraftHandler::wreck() {
    pilot::wreck();
    hasLift = goingDown = false;
}

void aircraftHandler::climb() {
    constexpr float rate = 5;  // units/s
    // Checked before the step, so one frame may carry it slightly past the set height.
    if (targetHeight < targetHeightSet) targetHeight += rate * engine().clock.frameTime();
}

void aircraftHandler::descend(float fingers) {
    constexpr float rate = 2;  // units/s, for each finger
    brake = true;
    if (targetHeight > landed) targetHeight -= rate * std::max(fingers, 1.0f) * engine().clock.frameTime();
}

void aircraftHandler::comeDown() {
    // Left at 10 with the rotors at half speed, it steers to 5.
    targetHeight = leftAt_ * rotors->share();
    // This can only take lift away, never give it back.
    hasLift &= rotors->share() > 0;
}

}  // namespace game
