#pragma once

#include "vehicles/carController.h"

namespace game {

/// Drives a forklift.
class heftruckInput : public carController {
public:
    bool takesPowerUps() const override { return false; }
    void enter() override;
};

}  // namespace game
