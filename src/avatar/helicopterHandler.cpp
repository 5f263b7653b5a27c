/*
 * Each override only hands the handler itself to notBuilt; the pedal and steering values are
 * unnamed and go unused.
 */
#include "avatar/helicopterHandler.h"

namespace game {

void helicopterHandler::enter() {
    notBuilt(*this);
}
void helicopterHandler::leave() {
    notBuilt(*this);
}
void helicopterHandler::wreck() {
    notBuilt(*this);
}
void helicopterHandler::usePedals(bool, bool) {
    notBuilt(*this);
}
void helicopterHandler::steerAlternative(float, bool) {
    notBuilt(*this);
}

}  // namespace game
