#pragma once

#include "core/game.h"

namespace game {

/// Keeps its object 50 units above what the player controls.
class mapCameraFollow : public Component {
public:
    void onFrame() override;
};

}  // namespace game
