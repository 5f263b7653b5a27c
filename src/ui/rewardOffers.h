#pragma once

#include "core/layoutFields.h"

namespace game {

/// What the player can get at the end of a run besides, beside the `gameGUI`: coins for a video, and now and then a
/// gift in its place.
class rewardOffers : public Component, public LayoutFields {
public:
    void show();  ///< whatever there is to offer this time
    void showVideoAd();
    void openGift();

    rewardOffers();

private:
    void offerReward(const LayoutField& bar, const LayoutField& button, std::string_view text);
    void tellEarned(const LayoutField& bar, int coins);
    Routine changeTextColor(const LayoutField& bar);

    LayoutField bar1{this, "bar1"};  // the video
    LayoutField btnVideoAd{this, "btnVideoAd"};
    LayoutField bar2{this, "bar2"};  // the gift
    LayoutField btnGift{this, "btnGift"};
};

}  // namespace game
