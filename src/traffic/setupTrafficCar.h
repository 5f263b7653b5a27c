#pragma once

#include "core/game.h"

namespace game {

/// Sets a traffic car up; its presence marks one, whose health is full again each time it comes out.
class setupTrafficCar : public Component {
public:
    /// The player takes the car: it handles like one of the player's, by its kind, and its driver gets out.
    void setupAsDrivable();
};

}  // namespace game
