#pragma once

#include "core/game.h"

namespace game {

/// Flies a plane that the player sits in.
class planeHandler : public Component {
public:
    bool enabled = false;             ///< the player controls it
    bool inAir = false;               ///< 2 units up or more
    bool goingDown = false;           ///< touches down and ignores input
    Ref<SceneObject> seatTransform;   ///< the seated pilot, shown while the player flies
    Ref<SceneObject> selectCollider;  ///< where the player gets in

    void startLiftOff();
    void startTouchDown();
    /// Turns by the sign of the amount, -1 left .. 1 right; braking descends.
    void steerAlternative(float inputAmount, bool isBraking);
    void brakeAlternative();
    void stijgAlternative();  ///< climbs back to its height
};

}  // namespace game
