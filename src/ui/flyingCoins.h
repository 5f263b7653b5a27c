#pragma once

#include "core/game.h"

namespace game {

/// Sends the pictures below its object from the middle of the screen to where the object lies, one after the other.
class flyingCoins : public Component {
public:
    void fly();

    void onFrame() override;

private:
    float time_ = -1;  // s of real time since the start; below 0: none flies
};

}  // namespace game
