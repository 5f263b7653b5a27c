/*
 * Entering, leaving, wrecking, pedals and steering all just pass this handler to notBuilt,
 * whatever values come in.
 */
#include "avatar/planeHandler.h"

namespace game {

void planeHandler::enter() {
    notBuilt(*this);
}
void planeHandler::leave() {
    notBuilt(*this);
}
void planeHandler::wreck() {
    notBuilt(*this);
}
void planeHandler::usePedals(bool, bool) {
    notBuilt(*this);
}
void planeHandler::steerAlternative(float, bool) {
    notBuilt(*this);
}

}  // namespace game
