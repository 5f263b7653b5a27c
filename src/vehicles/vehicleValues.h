#pragma once

#include "core/game.h"

namespace game {

/// What others want to know about a vehicle's model.
class vehicleValues : public Component {
public:
    bool isMystery = false;           ///< a mystery vehicle, which has a police look of its own
    int mysteryID = 0;                ///< which: its place in `MysteryLooks`
    float mpMenuScale = 1;            ///< the online lobby shows it this much smaller
    vec3 bodySize{1.6f, 0.9f, 3.5f};  ///< units, the box that it fills above its wheels' middle
    vec3 bodyCentre{0, 0.8f, 0};      ///< seen from the model
};

}  // namespace game
