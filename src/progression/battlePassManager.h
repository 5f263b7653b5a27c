#pragma once

#include "core/layoutFields.h"

namespace platform {
class ScrollView;
}

namespace game {

class passRewardBtn;

/// The season pass in the lobby of the online mode (tag "seasonPass"): rubies open coins on the free track and upgrade
/// cards on the pro track, and raise the player's rank. One track shows at a time.
class battlePassManager : public Component, public LayoutFields {
public:
    /// The next time that this track shows, its bar runs up to where the player stands.
    bool canShiftFree = false, canShiftPro = false;

    void goFree();  ///< also gives a new rank, one each time
    void goPro();
    void openReward(int rewardLevel, bool isPro, int giftID);

    battlePassManager();
    void onEnable() override;
    void onFrame() override;
    void onDisable() override;

private:
    static constexpr int ofRank = -1;  // a present that lies in no slot

    void switchTo(bool isPro);
    Routine changeTrack(bool isPro);
    void setSliderValue();
    void buildSlots();
    passRewardBtn* nextPresent() const;
    void selectNext() const;
    void leadKeys() const;
    int checkUnclaimedProAmount() const;
    void placeBar();
    platform::ScrollView& view() const;

    void checkIfNewRank();
    void tellRank();
    Routine showRankUpgrade(int rankFrom);
    void showRank(const LayoutField& icon, const LayoutField& text, int rank);

    bool isPro_ = false;      // the track that shows
    bool switching_ = false;  // to the other one, behind the cover
    int rubies_ = 0;          // as they count for this track
    float units_ = 0;         // where its bar ends

    LayoutField passSlots{this, "passSlots"};
    LayoutField passFill{this, "passFill"};  // the bar of rubies
    LayoutField passRubyMark{this, "passRubyMark"};
    LayoutField rubyAmountText{this, "rubyAmountText"};
    LayoutField freePassBtn{this, "freePassBtn"};  // each leads to its track, and shows on the other one
    LayoutField proPassBtn{this, "proPassBtn"};
    LayoutField btnRandom{this, "btnRandom"}, btnLeave{this, "btnLeave"};  // of the lobby
    LayoutField proNotyObj{this, "proNotyObj"};                            // presents that wait there
    LayoutField lockedOffPanel{this, "lockedOffPanel"};                    // covers the tracks while they change

    LayoutField rankRewardPanel{this, "rankRewardPanel"};  // a new rank
    LayoutField rankIconFrom{this, "rankIconFrom"}, rankTextFrom{this, "rankTextFrom"};
    LayoutField rankIconNew{this, "rankIconNew"}, rankTextNew{this, "rankTextNew"};
    LayoutField particles{this, "particles"};
};

}  // namespace game
