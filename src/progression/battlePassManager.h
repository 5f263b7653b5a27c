#pragma once

#include "core/layoutFields.h"

namespace platform {
class ScrollView;
}

namespace game {

/// The season pass, over the lobby of the online mode (tag "seasonPass"): rubies open coins on the free track and
/// upgrade cards on the pro track, and raise the player's rank.
class battlePassManager : public Component, public LayoutFields {
public:
    battlePassManager();
    void open();
    void close();
    bool isOpen() const { return seasonPassPanel.isShown(); }
    void goFree();
    void goPro();
    void openReward(int rewardLevel, bool isPro, int giftID);

    void onEnable() override;
    void onFrame() override;

private:
    static constexpr int ofRank = -1;  // a present that lies in no slot

    void showTrack(bool isPro);
    void buildSlots();
    void markUnclaimed();
    void tellWhatComes();
    void checkIfNewRank();
    void tellRank();
    Routine showRankUpgrade(int rank);
    void showRank(const LayoutField& icon, const LayoutField& text, int rank);
    void placeBar();
    int rubies() const;
    int missingRubies() const;
    platform::ScrollView& view() const;

    bool isPro_ = false;
    bool isMoving_ = false;
    float units_ = 0;  // where the bar ends

    LayoutField seasonPassPanel{this, "seasonPassPanel"};
    LayoutField passBadge{this, "passBadge"};  // on the lobby's button: presents that wait
    LayoutField passSlots{this, "passSlots"};
    LayoutField passFill{this, "passFill"};  // the bar of rubies
    LayoutField passRubyMark{this, "passRubyMark"};
    LayoutField passRubies{this, "passRubies"};
    LayoutField freePassBtn{this, "freePassBtn"};
    LayoutField proPassBtn{this, "proPassBtn"};
    LayoutField freeNotyObj{this, "freeNotyObj"};
    LayoutField proNotyObj{this, "proNotyObj"};
    LayoutField passHolds{this, "passHolds"};  // what the gifts of this track hold
    LayoutField passNext{this, "passNext"};    // rubies to the next one
    LayoutField passRankIcon{this, "passRankIcon"};
    LayoutField passRankText{this, "passRankText"};
    LayoutField rankRewardPanel{this, "rankRewardPanel"};  // a new rank
    LayoutField rankIconNew{this, "rankIconNew"};
    LayoutField rankTextNew{this, "rankTextNew"};
};

}  // namespace game
