#pragma once

#include "core/layoutFields.h"

namespace game {

/// The competition of the day against made-up opponents, beside the `gameGUI`.
class dailyCompetition : public Component, public LayoutFields {
public:
    void generateRandomNameListAndSaveWithScores();
    void setupLeaderboardGui();
    void setLeaClaimButton();

private:
    LayoutField leaderboardListObject{this, "leaderboardListObject"};
};

}  // namespace game
