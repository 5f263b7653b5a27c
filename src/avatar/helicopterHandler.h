#pragma once

#include "core/game.h"

namespace game {

class gameManager;

/// Flies a helicopter that the player sits in.
class helicopterHandler : public Component {
public:
    bool enabledSet = false;            ///< the player controls it
    bool charInHeli = false;            ///< online: another player sits in it
    bool inAir = false;                 ///< 2 units up or more
    bool goingDown = false;             ///< touches down and ignores input
    float targetHeight = 10;            ///< units, height that it steers to
    Ref<SceneObject> objectToReferTo1;  ///< the player's vehicle, for distances
    Ref<SceneObject> objectToReferTo2;  ///< the player on foot
    Ref<game::gameManager> gameManager;

    void startLiftOff();
    void startTouchDown();
    Routine stopWieken();  ///< wrecked: the rotors run down; started on this component
    /// Turns by the sign of the amount, -1 left .. 1 right; braking descends.
    void steerAlternative(float inputAmount, bool isBraking);
    void brakeAlternative();
};

}  // namespace game
