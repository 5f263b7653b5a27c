#include "vehicles/boatInput.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void boatInput::setInput(float, bool) {}

}  // namespace game
