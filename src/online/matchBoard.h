#pragma once

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

class gameGUI;

/// What the screen shows of a match beside the gameGUI: the best three, the player's own points, and how many play on
/// each side.
class matchBoard : public Component, public LayoutFields {
public:
    void onStart() override;
    void onFrame() override;

private:
    void showScores(const gameGUI& gui);

    float shownScore_ = 0;  // runs after the real one

    LayoutField copBars{this, "copBars"}, wantedBars{this, "wantedBars"};  // their children are the marks
};

}  // namespace game
