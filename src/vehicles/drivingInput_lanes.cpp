#include "vehicles/drivingInput.h"

namespace game {

void drivingInput::driveAsTrafficCar() {}

}  // namespace game
