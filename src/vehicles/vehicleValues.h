#pragma once

#include "core/game.h"

namespace game {

/// What a screen that shows a vehicle's model wants to know about it.
class vehicleValues : public Component {
public:
    bool isMystery = false;  ///< a mystery vehicle
    int mysteryID = 0;       ///< which mystery look it has
    float mpMenuScale = 1;   ///< the online lobby shows it this much smaller
};

}  // namespace game
