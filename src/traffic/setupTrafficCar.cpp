#include "traffic/setupTrafficCar.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void setupTrafficCar::setupAsDrivable() {}

}  // namespace game
