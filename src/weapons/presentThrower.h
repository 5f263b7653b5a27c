#pragma once

#include "core/game.h"

namespace game {

/// Throws presents out of the clown's vehicle.
class presentThrower : public Component {
public:
    bool canThowPresent = false;
};

}  // namespace game
