#pragma once

#include <map>
#include <string>

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

class networkMainData;

/// What only a match shows during a run: the player's own points and the best three, how many play on each side, and
/// what the player has to do.
class matchBoard : public Component, public LayoutFields {
public:
    void onStart() override;
    void onFrame() override;

private:
    void showScores();
    void showTask(const networkMainData& match);

    float shownScore_ = 0;               // runs after the real one
    const LayoutField* task_ = nullptr;  // what he has to do
    double taskSince_ = 0;               // s of game time
    bool wasWanted_ = false;
    bool hasLostRole_ = false;  // with his vehicle or by an arrest, until he is back in the match
    std::map<const LayoutField*, int> timesTold_;

    LayoutField teams{this, "teams"};
    LayoutField copBars{this, "copBars"}, wantedBars{this, "wantedBars"};                // their children are the marks
    LayoutField roleOfWanted{this, "roleOfWanted"}, roleOfPolice{this, "roleOfPolice"};  // until he drives
    LayoutField taskAsWanted{this, "taskAsWanted"}, taskAsPolice{this, "taskAsPolice"};
    LayoutField taskToFetch{this, "taskToFetch"};  // a role that lies on the ground
    LayoutField timerIcon{this, "timerIcon"};      // gone in the last seconds, when the clock stands where the cards do
    LayoutField mpPanel{this, "mpPanel"};
    LayoutField scoreGuiItems{this, "scoreGuiItems"};  // its children are the rows
    LayoutField myScoreMP{this, "myScoreMP"};
    LayoutField crownIcon{this, "crownIcon"};  // beside the leader
};

}  // namespace game
