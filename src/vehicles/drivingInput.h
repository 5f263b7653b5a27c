#pragma once

#include "vehicles/laneDriver.h"

namespace game {

/// Drives a car of the collection: for the player, or by itself along the lanes.
class drivingInput : public laneDriver {
public:
    bool gameStarted = false;    ///< set up for play; before that the car does not drive
    bool driveAsTraffic = true;  ///< follows the lanes by itself
    bool steppingIn = false;     ///< the player is getting in, so it waits
    bool canDeactivate = false;  ///< an extra traffic car: switches itself off far from the player
    bool noCharInCar = false;    ///< online: nobody sits in it
    bool isBoosting = false;     ///< online: the police boost is on, and takes it through corners at full throttle
    float maxSpeedAuto = 5.5f;   ///< units/s, top speed before the run starts
    float maxSpeedSelf = 20;     ///< units/s, top speed from then on
    float driveSlipSet = 5;      ///< units/s, the car's usual drive slip limit; written by its set-up

    void startGame();
    bool isTraffic() const override { return driveAsTraffic; }
    void enter() override;

    void onEnable() override;
    void onStart() override;
    void onFrame() override;

protected:
    void takeCorner(float side, bool byKeys) override;

private:
    void wakeWhenNear(const SceneObject& player);
    void driveForAnother();
    bool waitsForMatch() const;
};

}  // namespace game
