#pragma once

#include "core/game.h"

namespace game {

/// A tank's cannon; its animator's trigger "shoot" fires it.
class shootTank : public Component {
public:
    bool canShoot = false;     ///< fires at all
    bool isEventTank = false;  ///< its balls count as the army event's
};

}  // namespace game
