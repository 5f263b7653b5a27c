#pragma once

#include "core/game.h"

namespace game {

/// Makes a car jump in time when it has driven fast for long enough: the world turns into an old film or back, and an
/// explosion behind it throws its pursuers away. On the part that flashes; the rear wheels leave fire while it charges.
class timeMachine : public Component {
public:
    void onFrame() override;

private:
    void travelTime();
    void resetTravelTime() { canTravelTime_ = true; }

    float speedTimer_ = 0;       // s above the speed that it takes
    bool canTravelTime_ = true;  // not right after a jump
};

}  // namespace game
