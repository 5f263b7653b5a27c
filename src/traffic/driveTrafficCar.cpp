#include "traffic/driveTrafficCar.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void driveTrafficCar::steerCarAlternative(float, bool) {}
void driveTrafficCar::setupExtraEnginePower() {}
void driveTrafficCar::setEnginePowerToBase() {}

}  // namespace game
