#pragma once

#include "core/game.h"

namespace game {

/// A zombie that walks at the player.
class zombieInput : public Component {
public:
    void makeRagdoll(bool byBox);  ///< knocked down, counted, and gone after a second; `byBox` by a fist
    void instantiateParticles();   ///< bursts
};

}  // namespace game
