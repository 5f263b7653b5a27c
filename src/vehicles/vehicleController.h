#pragma once

#include "core/game.h"

namespace game {

class Run;

/// Whoever drives a vehicle, of any kind. The run tells it when the player gets in and out, passes on his keys, and
/// its health tells it when the vehicle is wrecked.
class vehicleController : public Component {
public:
    bool characterInCar = false;  ///< the player drives it
    bool canSteer = true;         ///< the player may steer it
    bool stopTheCar = false;      ///< brakes to a stop and ignores the throttle
    bool isParked = false;        ///< stands beside the road
    float timer = 0;              ///< s of game time: when it came to a standstill, or was entered

    virtual void enter();           ///< the player takes the controls
    virtual void leave();           ///< and lets them go
    virtual void wreck();           ///< the vehicle is wrecked or sinks: its drive is over
    virtual void hitByPlayer() {}   ///< hard, by his vehicle
    virtual void hasHitPlayer() {}  ///< has just knocked down his character

    virtual bool isTraffic() const { return false; }  ///< follows the lanes by itself

    virtual void makeSlip() {}  ///< oil or water under its wheels; only the police mind

    // --- by keys or stick, after the frame calls, so that they win over what the controller has written
    virtual void usePedals(bool gas, bool brake) = 0;
    /// Steers by the sign of the amount, -1 left .. 1 right.
    virtual void steerAlternative(float inputAmount, bool isBraking) = 0;

protected:
    Run* manager() const;  ///< none in scenes without a run
    bool isRunOver() const;
    bool usesKeys() const;  ///< keys or a gamepad drive it, not fingers

private:
    mutable Ref<Run> manager_;
};

}  // namespace game
