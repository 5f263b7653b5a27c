#include "vehicles/drivingInput.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void drivingInput::startGame() {}
void drivingInput::steerCarAlternative(float, bool) {}
void drivingInput::setupExtraEnginePower() {}
void drivingInput::setEnginePowerToBase() {}

}  // namespace game
