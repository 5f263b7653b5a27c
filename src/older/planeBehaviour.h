#pragma once

#include "vehicles/air/autopilot.h"

namespace game {

/// An aircraft that only chases the player: it drops nobody and does not fire.
class planeBehaviour : public autopilot {
public:
    planeBehaviour() { motorForce = 15000; }

    bool disableMovement = false;  ///< scene value: nothing carries it

    void onFrame() override;
    void onPhysicsStep() override;
};

}  // namespace game
