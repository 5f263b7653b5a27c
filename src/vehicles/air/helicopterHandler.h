#pragma once

#include "vehicles/air/aircraftHandler.h"

namespace game {

/// The player flies a helicopter. It goes ahead by itself, the faster the higher it is: one finger turns it, two brake
/// and sink it. On the ground they let him out.
class helicopterHandler : public aircraftHandler {
public:
    float royaleExtraCopPower = 0;  ///< scene value: more force when the police of a match fly it
    bool isCopRoyale = false;       ///< online: they do

    void enter() override;
    void usePedals(bool gas, bool brake) override;
    void steerAlternative(float inputAmount, bool isBraking) override;

    void onFrame() override;
    void onPhysicsStep() override;

private:
    void canTakeDamage();
    void keepRotorsTurning();
    bool isLeftBehind() const;
    void steerByTouch();
    bool isMatchOver() const;
    void sink(float fingers = 1);  // and lets him out on the ground

    float steerSpeed_ = 0;  // this frame: -15 left, 15 right
};

}  // namespace game
