#include "vehicles/eventVehicleInput.h"

namespace game {

void eventVehicleInput::enter() {
    notBuilt(*this);
}
void eventVehicleInput::zeroAmmo() {
    notBuilt(*this);
}
void eventVehicleInput::shootTank() {
    notBuilt(*this);
}

}  // namespace game
