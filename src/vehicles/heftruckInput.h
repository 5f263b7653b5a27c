#pragma once

#include "vehicles/carController.h"

namespace game {

/// Drives a forklift, which stands braked until the player gets in.
class heftruckInput : public carController {
public:
    bool takesPowerUps() const override { return false; }

    void onFrame() override;
};

}  // namespace game
