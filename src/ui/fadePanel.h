#pragma once

#include "core/game.h"

namespace game {

/// Fades the panel that it sits on. A panel takes touches only while it shows fully.
class fadePanel : public Component {
public:
    bool shouldDeactivate = false;  ///< scene value: switch the panel off when it has faded out

    void fadeMe();    ///< out
    void defadeMe();  ///< in
};

}  // namespace game
