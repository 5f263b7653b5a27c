#pragma once

#include "core/game.h"

namespace game {

/// Drives a forklift.
class heftruckInput : public Component {
public:
    bool characterInCar = false;  ///< the player drives it
    bool canSteer = true;         ///< the player may steer it
    bool stopTheCar = false;      ///< stands braked
    float timer = 0;              ///< s of game time, when the player entered it

    int xPos = 0, yPos = 0;    ///< cell it was placed at
    int currentDirection = 0;  ///< heading it was placed with: 0, 90, 180 or 270
    vec3 currentTarget{0};     ///< that cell's place in the world

    void makeDrivable();  ///< the player enters it
    /// Steers by the sign of the amount, -1 left .. 1 right.
    void steercarAlternative(float inputAmount, bool isBraking);
};

}  // namespace game
