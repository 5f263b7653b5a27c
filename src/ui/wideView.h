#pragma once

#include "core/game.h"

namespace game {

/// Opens its camera so far that a thing of this size fits on any screen, lying or upright.
class wideView : public Component {
public:
    vec2 room{4};         ///< units: what has to be seen
    float distance = 10;  ///< units in front of the camera

    void onEnable() override { onLateFrame(); }
    void onLateFrame() override;
};

}  // namespace game
