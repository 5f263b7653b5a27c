#include "vehicles/eventVehicleInput.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void eventVehicleInput::makeDrivable() {}
void eventVehicleInput::alternativeSteer(float, bool) {}
void eventVehicleInput::setupExtraEnginePower() {}
void eventVehicleInput::setEnginePowerToBase() {}
void eventVehicleInput::zeroAmmo() {}
void eventVehicleInput::shootTank() {}

}  // namespace game
