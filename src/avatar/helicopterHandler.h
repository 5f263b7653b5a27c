#pragma once

#include "vehicles/vehicleController.h"

namespace game {

/// Flies a helicopter that the player sits in.
class helicopterHandler : public vehicleController {
public:
    bool charInHeli = false;  ///< online: another player sits in it
    bool inAir = false;       ///< 2 units up or more
    bool goingDown = false;   ///< touches down and ignores input
    float targetHeight = 10;  ///< units, height that it steers to

    void enter() override;  ///< lifts off
    void leave() override;  ///< touches down
    void wreck() override;  ///< the rotors run down
    void usePedals(bool gas, bool brake) override;
    void steerAlternative(float inputAmount, bool isBraking) override;
};

}  // namespace game
