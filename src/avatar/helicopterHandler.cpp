#include "avatar/helicopterHandler.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void helicopterHandler::startLiftOff() {}
void helicopterHandler::startTouchDown() {}
Routine helicopterHandler::stopWieken() {
    co_return;
}
void helicopterHandler::steerAlternative(float, bool) {}
void helicopterHandler::brakeAlternative() {}

}  // namespace game
