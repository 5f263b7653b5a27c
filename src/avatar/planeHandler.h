#pragma once

#include "vehicles/vehicleController.h"

namespace game {

/// Flies a plane that the player sits in.
class planeHandler : public vehicleController {
public:
    bool inAir = false;               ///< 2 units up or more
    bool goingDown = false;           ///< touches down and ignores input
    Ref<SceneObject> seatTransform;   ///< the seated pilot, shown while the player flies
    Ref<SceneObject> selectCollider;  ///< where the player gets in

    void enter() override;  ///< rolls and lifts off
    void leave() override;  ///< touches down
    void wreck() override;
    void usePedals(bool gas, bool brake) override;  ///< descends while braking, else climbs back to its height
    void steerAlternative(float inputAmount, bool isBraking) override;
};

}  // namespace game
