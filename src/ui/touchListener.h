#pragma once

#include "core/game.h"

namespace game {

/// Before a run: turns touches beside the buttons into the steps of the lesson and the start of the run. Sits on the
/// object of the run controller.
class touchListener : public Component {
public:
    bool useLeftTouch = true;   ///< scene value: tell of touches in the left half
    bool useRightTouch = true;  ///< scene value: in the right half
    bool useTouchBegin = true;  ///< scene value: of fingers that come down
    bool mpMenuActive = false;  ///< the menu of the online mode is open

    bool PointIsOverUI(int x, int y) const;

    void onFrame() override;
};

}  // namespace game
