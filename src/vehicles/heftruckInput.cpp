#include "vehicles/heftruckInput.h"

namespace game {

void heftruckInput::onFrame() {
    if (object().position().y < -10) object().setActive(false);
    if (characterInCar && !stopTheCar)
        driveByHand();
    else
        stand();
}

}  // namespace game
