#pragma once

#include "core/game.h"

namespace game {

/// A ship that rocks about its own length.
class schipKantel : public Component {
public:
    int direction = 1;      ///< 1 or -1
    float eulerangles = 0;  ///< degrees, the tilt as last measured
    float speed = 2;        ///< 1/s, share of the way to its highest tilt

    void onFrame() override;
};

}  // namespace game
