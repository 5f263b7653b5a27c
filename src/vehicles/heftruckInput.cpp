#include "vehicles/heftruckInput.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void heftruckInput::makeDrivable() {}
void heftruckInput::steercarAlternative(float, bool) {}

}  // namespace game
