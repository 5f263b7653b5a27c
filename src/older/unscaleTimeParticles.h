#pragma once

#include "core/game.h"

namespace game {

/// Keeps the effect that it sits on going while the game is paused.
class unscaleTimeParticles : public Component {
public:
    void onFrame() override;
};

}  // namespace game
