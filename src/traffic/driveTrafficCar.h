#pragma once

#include "core/game.h"

namespace game {

/// A traffic car: follows the roads, stands parked, or is driven by the player who took it.
class driveTrafficCar : public Component {
public:
    Ref<SceneObject> objectToReferTo1;   ///< counts as the player, for distances and avoidance
    Ref<SceneObject> jumpTruckCollider;  ///< ramp of a jump truck, hidden while the player drives it
    bool characterInCar = false;         ///< the player drives it
    bool driveAsTraf = true;             ///< follows the lanes by itself
    bool isParked = false;               ///< stands beside the road
    bool stopTheCar = false;             ///< brakes to a stop and ignores the throttle
    bool canSteer = false;               ///< the player may steer it
    bool hitMainChar = false;            ///< it has hit the player on foot
    bool isTaxi = false;                 ///< takes passengers
    bool isVluchtAuto = false;           ///< the bank robbers' getaway car
    bool isJumpTruck = false;            ///< carries a ramp
    float timer = 0;                     ///< s of game time, when the player took it
    float extraEnginePower = 1;          ///< factor of the engine power-up

    int xPos = 0, yPos = 0;    ///< cell it drives to
    int currentDirection = 0;  ///< heading on the grid: 0, 90, 180 or 270
    vec3 currentTarget{0};     ///< that cell's place in the world

    /// Steers by the sign of the amount, -1 left .. 1 right.
    void steerCarAlternative(float inputAmount, bool isBraking);
    void setupExtraEnginePower();
    void setEnginePowerToBase();
};

}  // namespace game
