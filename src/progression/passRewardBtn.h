#pragma once

#include "core/layoutFields.h"

namespace game {

/// A slot of the season pass with its present; empty once that was taken.
class passRewardBtn : public Component, public LayoutFields {
public:
    enum class State { ahead, ready, claimed };

    LayoutField present{this, "present"};  ///< the button

    passRewardBtn();
    void setUp(int slot, int level, bool ofPro, State state);
    void openReward();
    bool isReady() const;

private:
    int giftID_ = 0, rewardLevel_ = 0;
    bool isPro_ = false;
};

}  // namespace game
