#pragma once

#include "core/game.h"

namespace game {

/// A police, army or special-unit vehicle on wheels: hunts the player, or is driven by the player who took it.
class driveCopCar : public Component {
public:
    Ref<SceneObject> objectToReferTo1;  ///< the player's vehicle, which it hunts
    Ref<SceneObject> objectToReferTo2;  ///< the player on foot
    bool characterInCar = false;        ///< the player drives it
    bool copInCar = false;              ///< an officer sits in it
    bool canSteer = false;              ///< the player may steer it
    bool stopTheCar = false;            ///< brakes to a stop and ignores the throttle
    bool driveAway = false;             ///< outdated: drives off and releases itself
    bool armyTank = false;              ///< a tank: explosions do not push it
    int raritySet = 0;                  ///< 0 common .. 4 mystery; colours the line that leads to it
    float timer = 0;                    ///< s of game time, when the player took it
    float extraEnginePower = 1;         ///< factor of the engine power-up

    void stepInThisVehicle();  ///< the player takes it
    /// Steers by the sign of the amount, -1 left .. 1 right.
    void steerAlternative(float inputAmount, bool isBraking);
    void setupExtraEnginePower();
    void setEnginePowerToBase();
};

}  // namespace game
