#pragma once

#include "vehicles/sideSteering.h"

namespace game {

/// Drives a forklift, which stands braked until the player gets in. Before a wall it waits for him to back out.
class heftruckInput : public sideSteering {
public:
    heftruckInput();

    bool takesPowerUps() const override { return false; }

    void onFrame() override;

protected:
    Cornering cornering(float side, bool byKeys) const override;
};

}  // namespace game
