#include "avatar/planeHandler.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void planeHandler::startLiftOff() {}
void planeHandler::startTouchDown() {}
void planeHandler::steerAlternative(float, bool) {}
void planeHandler::brakeAlternative() {}
void planeHandler::stijgAlternative() {}

}  // namespace game
