#pragma once

#include "core/game.h"

namespace game {

/// A police or army boat that hunts the player.
class boatInputCop : public Component {
public:
    bool stopSailing = false;  ///< wrecked: lies still
};

}  // namespace game
