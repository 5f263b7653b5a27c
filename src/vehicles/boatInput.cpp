#include "vehicles/boatInput.h"

namespace game {

void boatInput::usePedals(bool, bool brake) {
    isBraking = brake;
    steerAmount = 0;
}

void boatInput::steerAlternative(float inputAmount, bool brake) {
    steerAmount = inputAmount;
    isBraking = brake;
}

}  // namespace game
