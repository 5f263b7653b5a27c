#pragma once

#include "core/game.h"

namespace game {

class Grid;
class gameManager;
class inputController;
class vehiclePhysics;

/// Drives a car of the collection: by the player's touches, keys or stick, or by itself along the lanes.
class drivingInput : public Component {
public:
    bool gameStarted = false;           ///< set up for play; before that the car does not drive
    bool canSteer = true;               ///< the player may steer it
    bool driveAsTraffic = true;         ///< follows the lanes by itself
    bool stopTheCar = false;            ///< brakes to a stop and ignores the throttle
    bool canDeactivate = false;         ///< an extra traffic car: switches itself off far from the player
    bool isLocalPlayer = true;          ///< driven from this game's input
    bool noCharInCar = false;           ///< online: nobody sits in it
    bool isBoosting = false;            ///< online: the police boost is on
    bool isDrift = false;               ///< drift car: keeps the throttle in corners
    bool isTankMain = false;            ///< carries a turret that aims by itself
    bool isTimeMachine = false;         ///< travels through time when fast enough
    float maxSpeedAuto = 5.5f;          ///< units/s, top speed before the run starts
    float maxSpeedSelf = 20;            ///< units/s, top speed from then on
    float tireFrictionSet = 0;          ///< the car's usual tyre friction
    float driveSlipSet = 0;             ///< the car's usual drive slip limit
    float handlingBiasBegin = 0;        ///< the car's usual handling bias
    float cornerBraking = 1;            ///< factor of the braking while it steers
    float handlingBiasExtra = 0.05f;    ///< added to the handling bias while steering below 20 units/s
    float brakeMultiplier = 1;          ///< scene value: divisor of the hard brake with two fingers
    float reverseTime = 1;              ///< s of standing still before it reverses by itself
    float timer = 0;                    ///< s of game time: when it came to a standstill, or was entered
    float extraEnginePower = 1;         ///< factor of the engine power-up
    Ref<SceneObject> objectToReferTo1;  ///< the player's vehicle, for distances
    Ref<SceneObject> objectToReferTo2;  ///< the player on foot
    Ref<game::gameManager> gameManager;

    int xPos = 0, yPos = 0;    ///< cell it drives to
    int currentDirection = 0;  ///< heading on the grid: 0, 90, 180 or 270
    vec3 currentTarget{0};     ///< that cell's place in the world

    void startGame();
    /// Steers by the sign of the amount, -1 left .. 1 right.
    void steerCarAlternative(float inputAmount, bool isBraking);
    void setupExtraEnginePower();
    void setEnginePowerToBase();

    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    void onFrame() override;

private:
    const SceneObject* player() const;
    void wakeWhenNear();
    void driveForAnother();
    void stand();

    // --- touch
    void driveCar();
    void steerByTouch();
    void checkStandstill(float longest);
    void stopTurn();
    void snapHeading();
    /// Slows, loosens and sharpens the car for a corner, by its speed; returns how far to steer.
    float takeCorner(bool keepsThrottle);
    void reverse();
    void readyForKeys();

    // --- by itself, along the lanes
    void driveAsTrafficCar();
    void getNextTarget();
    void sensor();
    bool hasGreen() const;
    bool waitsAtRed() const;
    Routine switchLane();

    Ref<vehiclePhysics> target_;
    Ref<platform::RigidBody> body_;
    Ref<inputController> controllerManager_;
    Ref<Grid> gridManager_;
    int laneDirection_ = -1;  // -1 the right lane, 1 the left
    bool canSwitchLane_ = false;
    bool mustBrake_ = false;  // its eyes found a reason to stop
    float newSteer_ = 0;
    bool counting_ = false;  // it stands still, since `timer`
    bool turnCar_ = false;   // it backs out of a standstill
    float lastTurn_ = -100;  // s of game time, when it last did
    int attempts_ = 0;       // how often it did so shortly after another
    bool hasCachedEnginePower_ = false;
    float baseEnginePower_ = 0, baseMaxSpeed_ = 0;
};

}  // namespace game
