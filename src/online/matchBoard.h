#pragma once

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

/// What only a match shows during a run: the player's own points and the best three, and how many play on each side.
class matchBoard : public Component, public LayoutFields {
public:
    void onStart() override;
    void onFrame() override;

private:
    void showScores();

    LayoutField teams{this, "teams"};
    LayoutField copBars{this, "copBars"}, wantedBars{this, "wantedBars"};  // their children are the marks
    LayoutField mpPanel{this, "mpPanel"};
    LayoutField scoreGuiItems{this, "scoreGuiItems"};  // its children are the rows
    LayoutField myScoreMP{this, "myScoreMP"};
    LayoutField crownIcon{this, "crownIcon"};  // beside the leader
};

}  // namespace game
