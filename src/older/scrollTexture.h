#pragma once

#include "core/game.h"

namespace game {

/// Lets the picture on a surface wander: a conveyor belt, a stream.
class scrollTexture : public Component {
public:
    float xScroll = 0.5f, zScroll = 0.5f;  ///< of its size, per second

    void onFrame() override;
};

}  // namespace game
