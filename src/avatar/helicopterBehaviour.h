#pragma once

#include "core/game.h"

namespace game {

/// Flies a helicopter that nobody of the players flies: police, army, civil, or the aliens' mothership.
class helicopterBehaviour : public Component {
public:
    Ref<SceneObject> selectCollider;  ///< where the player gets in while it is parked
    bool isCop = false;               ///< a police helicopter
    bool isApache = false;            ///< an attack helicopter
    bool isCopRoyale = false;         ///< online: police fly it
    bool flyAway = false;             ///< outdated: flies off and releases itself
};

}  // namespace game
