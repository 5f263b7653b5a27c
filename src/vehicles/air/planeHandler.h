#pragma once

#include "vehicles/air/pilot.h"

namespace game {

class vehiclePhysics;

/// The player flies a plane. It rolls on its wheels until it is fast enough to be carried; turning costs it speed.
class planeHandler : public pilot {
public:
    bool inAir = false;      ///< 2 units up or more
    bool goingDown = false;  ///< touches down and ignores input

    void enter() override;  ///< rolls and lifts off
    void leave() override;  ///< touches down
    void wreck() override;
    void usePedals(bool gas, bool brake) override;
    void steerAlternative(float inputAmount, bool isBraking) override;

    void onCreate() override;
    void onEnable() override;
    void onFrame() override;
    void onPhysicsStep() override;

private:
    void steerByTouch();
    void steer(float way);
    void climb();
    void descend(float fingers = 1);
    float thrust();

    Ref<vehiclePhysics> wheels;
    bool hasLift = false;        // the propellers pull
    bool brake = false;          // this frame
    bool wasBraking = false;     // the frame before
    bool backs = false;          // the brakes were put on where it hardly moved
    float steerSpeed = 0;        // this frame: -1 left, 1 right
    float motorForceTarget = 0;  // how hard the engine works now
    float leftAt = 0;            // units: its target height when the player got out
};

}  // namespace game
