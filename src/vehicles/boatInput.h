#pragma once

#include "core/game.h"

namespace game {

/// Drives a boat, whose forward axis points to its stern.
class boatInput : public Component {
public:
    bool characterInBoat = false;       ///< the player steers it
    bool isPirate = false;              ///< the pirate steers it: faster
    bool stopTheBoat = false;           ///< wrecked
    Ref<SceneObject> objectToReferTo1;  ///< the player's vehicle, for distances
    Ref<SceneObject> objectToReferTo2;  ///< the player on foot
    float steerAmount = 0;              ///< below 0 left, above 0 right
    bool isBraking = false;

    void setInput(float steerAmountLocal, bool isBrakingLocal);
};

}  // namespace game
