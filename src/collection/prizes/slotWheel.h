#pragma once

#include "core/game.h"
#include "platform/widgets/signal.h"

namespace game {

/// A wheel of the prize machine. It turns about its own x axis towards its stop, ever slower. If its object has a
/// source of sound, that clicks at every quarter turn.
class slotWheel : public Component {
public:
    platform::Signal settles;  ///< once a turn: it can be seen where it will stop

    /// Stops at `stop` degrees after so many on the way.
    void turnTo(float stop, float from);

    void onFrame() override;

private:
    void click();

    float angle_ = 0, stop_ = 0, lastTick_ = 0;  // degrees
    bool isFast_ = false;
};

}  // namespace game
