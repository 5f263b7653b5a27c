#pragma once

#include <span>

#include "vehicles/vehicleController.h"

namespace platform {
class RigidBody;
}

namespace game {

class vehiclePhysics;

/// How a car takes a corner below some speed.
struct CornerBand {
    float below;                ///< units/s
    float throttle, handbrake;  ///< inputs; without a handbrake it stays as it is
    bool isEager;               ///< turns in better than straight on
};

/// How a kind of car takes corners.
struct Cornering {
    std::span<const CornerBand> bands;  ///< the slowest first; the last one holds for all that is faster
    float brake = 0.2f;                 ///< input at 45 units/s, less when slower
    float brakeFrom = 5;                ///< units/s
    float (*fastSteer)(float speed) = [](float speed) { return 45 / speed * 0.8f; };  ///< in the last band
};

/// Drives whatever runs on wheels. With fingers it accelerates by itself: one steers towards its half of the screen,
/// two brake and reverse, and without any the car turns gently onto the street. Keys take the same corners.
class carController : public vehicleController {
public:
    // --- written by the vehicle's set-up
    float tireFrictionSet = 1.2f;     ///< the car's usual tyre friction
    float handlingBiasBegin = 0.7f;   ///< the car's usual handling bias
    float handlingBiasExtra = 0.05f;  ///< added to it in eager corners
    float cornerBraking = 1;          ///< factor of the braking in corners
    float brakeMultiplier = 1;        ///< divisor of the hard brake with two fingers
    float reverseTime = 1;            ///< s of standing still before it reverses by itself
    bool isDrift = false;             ///< drift car: keeps the throttle in corners

    // --- the engine power-up
    float extraEnginePower = 1;  ///< its factor
    void setupExtraEnginePower();
    void setEnginePowerToBase();

    /// May carry the power-ups for cars: turret, engine and bull bar.
    virtual bool takesPowerUps() const { return true; }

    void enter() override;
    void usePedals(bool gas, bool brake) override;
    void steerAlternative(float inputAmount, bool isBraking) override;

    void onCreate() override;

protected:
    static constexpr float reverseGrip = 3;  ///< tyre friction while reversing, so that it turns on the spot

    /// How it turns to that side, -1 left or 1 right.
    virtual Cornering cornering(float side, bool byKeys) const;
    /// Slows, loosens and sharpens the car for that, by its speed, and steers.
    virtual void takeCorner(float side, bool byKeys);
    virtual void steerByTouch();  ///< there is a finger
    void slowDown();              ///< from two fingers: brakes hard, or reverses
    float sideOfFinger() const;   ///< the half of the screen that the first one is on: -1 left or 1 right

    void driveByHand();  ///< one frame of the player's driving, whatever he drives with
    void stand();        ///< brakes to a stop
    /// Backs out after standing still for longer than that (s).
    void checkStandstill(float longest);
    void backOut();  ///< for a second
    bool backsOut() const { return turnCar_; }
    void forgetStandstill() { counting_ = false; }
    void stopTurn();

    Ref<vehiclePhysics> physics;
    Ref<platform::RigidBody> body;

private:
    void snapHeading();
    void reverse();

    bool counting_ = false;                // it stands still, since `timer`
    bool turnCar_ = false;                 // it backs out of a standstill
    float baseForce_ = 0, baseSpeed_ = 0;  // of the engine without the power-up; 0: never had one
};

/// The car that carries power-ups, if this vehicle is one. Boats and aircraft are none.
carController* poweredCar(const SceneObject& vehicle);

}  // namespace game
