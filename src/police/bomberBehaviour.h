#pragma once

#include "core/game.h"

namespace game {

/// A bomber or UFO that flies over the player and drops or fires.
class bomberBehaviour : public Component {
public:
    bool flyAway = false;  ///< outdated: flies off and releases itself

    void shootDownUfo();  ///< the player destroyed it: counts for the hunter quest
};

}  // namespace game
