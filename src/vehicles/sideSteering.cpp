/*
 * Touches and keys both end in turnTo, which reduces them to a full turn left or right and passes
 * it to takeCorner; braking goes separately through slowDown. Fingers are handled in sequence, so
 * two on opposite halves cause two turns and two calls of slowDown in one pass.
 */
#include "vehicles/sideSteering.h"

#include <cmath>

#include "vehicles/vehiclePhysics.h"

namespace game {

Cornering sideSteering::cornering(float, bool) const {
    static constexpr CornerBand bands[] = {{15, 0.7f, 0.2f, true}, {20, 1, 0.5f, true}, {INFINITY, 0.1f, 1, false}};
    return {.bands = bands, .brake = 0.3f, .fastSteer = [](float speed) { return speed / 45 * 0.8f; }};
}

void sideSteering::steerByTouch() {
    const auto touches = engine().interface.freeFingers();
    const auto middle = static_cast<float>(engine().device.screenWidth() / 2);
    for (const auto& touch : touches) {
        turnTo(touch.position.x - middle, false);
        if (touches.size() > 1) slowDown();
    }
    if (backsOut()) physics->brakeInput = physics->handbrakeInput = 0;
}

void sideSteering::steerAlternative(float inputAmount, bool isBraking) {
    if (!physics || !canSteer || isRunOver()) return;
    turnTo(inputAmount, true);
    if (isBraking) slowDown();
}

void sideSteering::hold() {
    stand();
    physics->brakeInput = 1;
}

/// A finger in the very middle leaves it as it is.
void sideSteering::turnTo(float side, bool byKeys) {
    // The grip is put back even when no turn follows.
    physics->tireFriction = tireFrictionSet;
    if (side != 0) takeCorner(side < 0 ? -1 : 1, byKeys);
}

}  // namespace game
