#pragma once

#include "core/game.h"

namespace game {

/// A vehicle in water: it floats for a while, then sinks, and whoever drives it gets out.
class vehicleEnterWaterBehaviour : public Component {
public:
    bool isInWater = false;

    void enteredWater();
};

}  // namespace game
