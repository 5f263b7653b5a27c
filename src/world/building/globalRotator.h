#pragma once

#include "core/game.h"

namespace game {

/// Looks the same way however the piece that it stands on is turned.
class globalRotator : public Component {
public:
    float setRotation = 0;  ///< degrees, scene value

    void onEnable() override { run(turn()); }

private:
    Routine turn() {
        object().setRotation(platform::yawRotation(setRotation));
        co_await endOfFrame();  // the piece is switched on before it is laid and turned
        object().setRotation(platform::yawRotation(setRotation));
    }
};

}  // namespace game
