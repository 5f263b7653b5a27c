#include "police/policeLightsScript.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void policeLightsScript::fadeSound() {}

}  // namespace game
