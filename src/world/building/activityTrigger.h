#pragma once

#include "core/game.h"

namespace game {

/// Ground that is not right: the light changes while the player is on it, on foot or in his own car.
class activityTrigger : public Component {
public:
    vec3 targetColor{0};  ///< scene value: of the light from all sides
    float reach = 30;     ///< scene value, units

    void onFrame() override { cast(isPlayerHere()); }
    void onDisable() override { cast(false); }

private:
    bool isPlayerHere() const;
    void cast(bool on);
};

}  // namespace game
