#pragma once

#include "core/layoutFields.h"

namespace game {

/// How to drive, without many words, until the player has driven for a while: two hands for who touches the screen, and
/// keys for who uses these.
class drivingHints : public Component, public LayoutFields {
public:
    void onFrame() override;

private:
    float drivenFor_ = 0;  // s

    LayoutField mainLR{this, "mainLR"};  // all of it
    LayoutField handHints{this, "handHints"};
    LayoutField keyHints{this, "keyHints"};
};

}  // namespace game
