#pragma once

#include "core/game.h"

namespace platform {
class CanvasGroup;
}

namespace game {

/// Fades the panel that it sits on, through the panel's canvas group. A panel takes touches only while it shows fully.
class fadePanel : public Component {
public:
    bool shouldDeactivate = false;  ///< scene value: switch the panel off when it has faded out

    void fadeMe();    ///< out
    void defadeMe();  ///< in; whoever calls it has switched the panel on

private:
    Routine fade();
    Routine deFade();
    void start(Routine routine);
    platform::CanvasGroup& group();

    platform::RoutineId running_ = 0;
};

}  // namespace game
