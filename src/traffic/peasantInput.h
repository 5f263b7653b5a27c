#pragma once

#include "core/game.h"

namespace game {

/// A pedestrian: walks the sidewalks, dodges, flees, and may want a taxi.
class peasantInput : public Component {
public:
    Ref<SceneObject> objectToReferTo1;  ///< counts as the player
    bool jumpAway = false;              ///< is jumping out of a vehicle's way
    bool isTaxiPeasant = false;         ///< waits for a taxi

    /// A vehicle is about to hit: where it is, how fast (units/s), and where it steers (-1, 0, 1).
    void aboutToGetHit(const vec3& fromPosition, float vehicleSpeed, int steerDirection);
    void makeRagdoll(bool byBox);  ///< knocked down; `byBox` by a fist
    void triggerWater();           ///< fell into water
};

}  // namespace game
