#include "vehicles/vehicleEnterWaterBehaviour.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void vehicleEnterWaterBehaviour::enteredWater() {}

}  // namespace game
