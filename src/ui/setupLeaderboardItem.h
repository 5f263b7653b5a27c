#pragma once

#include "core/layoutFields.h"
#include "ui/dailyCompetition.h"

namespace game {

/// A row of the daily competition. When that is over, the player's own is a key that opens his present.
class setupLeaderboardItem : public Component, public LayoutFields {
public:
    enum class Who { other, player, otherAfterwards };

    setupLeaderboardItem();
    void setupItem(int rankNumber, const dailyCompetition::Opponent& who, Who kind);
    void setupClaim(int rankNumber, const std::string& words);
    void claimReward();

private:
    LayoutField rank{this, "rank"};
    LayoutField vehicle{this, "vehicle"};
    LayoutField name{this, "name"};
    LayoutField score{this, "score"};

    int rewardLevel_ = 0;
};

}  // namespace game
