#pragma once

#include "vehicles/air/pilot.h"

namespace game {

class healthManager;

/// The player flies a helicopter. It goes ahead by itself, the faster the higher it is: one finger turns it, two brake
/// and sink it. On the ground they let him out.
class helicopterHandler : public pilot {
public:
    bool charInHeli = false;        ///< online: another player sits in it
    bool inAir = false;             ///< 2 units up or more
    bool goingDown = false;         ///< touches down and ignores input
    float royaleExtraCopPower = 0;  ///< scene value: more force when the police of a match fly it
    bool isCopRoyale = false;       ///< online: they do

    void enter() override;  ///< lifts off
    void leave() override;  ///< touches down
    void wreck() override;
    void usePedals(bool gas, bool brake) override;
    void steerAlternative(float inputAmount, bool isBraking) override;

    void onEnable() override;
    void onFrame() override;
    void onPhysicsStep() override;

private:
    void canTakeDamage();
    void keepRotorsTurning();
    bool isLeftBehind() const;
    void steerByTouch();
    void climb();
    void descend(float fingers = 1);

    bool hasLift = false;  // the rotors carry it
    bool brake = false;    // this frame
    float steerSpeed = 0;  // this frame: -15 left, 15 right
    float leftAt = 0;      // units: its target height when the player got out
};

}  // namespace game
