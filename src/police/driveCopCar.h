#pragma once

#include "vehicles/carController.h"

namespace game {

/// A police, army or special-unit vehicle on wheels: hunts the player, or is driven by the player who took it.
class driveCopCar : public carController {
public:
    bool copInCar = false;       ///< an officer sits in it
    bool driveAway = false;      ///< outdated: drives off and releases itself
    bool roadBlockItem = false;  ///< stands in a road block until the player takes it
    int raritySet = 0;           ///< 0 common .. 4 mystery; colours the line that leads to it

    void hitByPlayer() override {}  // hunts on

    void onFrame() override;
};

}  // namespace game
