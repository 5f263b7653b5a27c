/*
 * Turns its object by 20 degrees a second for each unit of `snelheid`: 50 makes 1000.
 */
#include "vehicles/air/propScript.h"

#include <glm/gtc/quaternion.hpp>

namespace game {

void propScript::onFrame() {
    if (snelheid <= 0) return;
    const float turn = snelheid * 20 * engine().clock.frameTime() * platform::degreesToRadians;
    object().setLocalRotation(object().localRotation() * glm::angleAxis(turn, axis));
}

}  // namespace game
