#pragma once

#include "core/game.h"

namespace game {

/// The blast of the exploding bus, on a part of it tagged "boomBus".
class Boombus : public Component {
public:
    void explodeBus();  ///< begins the blast, which the bus survives
};

}  // namespace game
