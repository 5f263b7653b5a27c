#pragma once

#include "vehicles/vehicleController.h"

namespace game {

/// Drives a boat, whose forward axis points to its stern.
class boatInput : public vehicleController {
public:
    bool isPirate = false;  ///< the pirate steers it: faster
    float steerAmount = 0;  ///< below 0 left, above 0 right
    bool isBraking = false;

    void usePedals(bool gas, bool brake) override;
    void steerAlternative(float inputAmount, bool isBraking) override;
};

}  // namespace game
