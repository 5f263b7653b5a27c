#pragma once

#include "core/game.h"

namespace game {

/// Keeps a panel that is stretched over its canvas clear of notches and rounded corners.
class makeGuiSafe : public Component {
public:
    platform::ScreenArea lastSafeArea;  ///< pixels: the area applied last

    void ApplySafeArea();  ///< at once; otherwise it follows by itself

    void onFrame() override;
};

}  // namespace game
