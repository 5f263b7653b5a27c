#include "vehicles/setupVehicle.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void setupVehicle::setupVehicleAfterEnter(bool) {}

}  // namespace game
