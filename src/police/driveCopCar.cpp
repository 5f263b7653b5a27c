#include "police/driveCopCar.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void driveCopCar::stepInThisVehicle() {}
void driveCopCar::steerAlternative(float, bool) {}
void driveCopCar::setupExtraEnginePower() {}
void driveCopCar::setEnginePowerToBase() {}

}  // namespace game
