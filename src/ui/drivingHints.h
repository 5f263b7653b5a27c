#pragma once

#include "core/layoutFields.h"

namespace game {

/// How to drive, and later how to fly, without many words, until the player has done it for a while: two hands for who
/// touches the screen, and keys for who uses these.
class drivingHints : public Component, public LayoutFields {
public:
    void onCreate() override;
    void onFrame() override;

private:
    float drivenFor_ = 0, flownFor_ = 0;  // s

    LayoutField mainLR{this, "mainLR"};  // all of it
    LayoutField handHints{this, "handHints"};
    LayoutField drivingKeys{this, "drivingKeys"};
    LayoutField flyingKeys{this, "flyingKeys"};
    LayoutField sailingKeys{this, "sailingKeys"};
    LayoutField almostWreckedPanel{this, "almostWreckedPanel"};  // says to get out
    LayoutField disconnectPanel{this, "disconnectPanel"};        // lies where the keys are
};

}  // namespace game
