#pragma once

#include <string>

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

inline constexpr int dailyGiftCard = -1, hourlyGiftCard = -2;  // where quests have their numbers

/// What a card of the quest book shows.
struct QuestCard {
    enum Look { counting, ready, claimed, secret };

    std::string name, progress;
    float share = 0;  ///< 0..1: how much of it is done
    int rewardLevel = 0;
    Look look = counting;
    int id = 0;  ///< of the quest, or of a timed gift
    bool isMain = false;
};

/// A card of the quest book, and the key that opens the quest's present.
class setupQuestScript : public Component, public LayoutFields {
public:
    LayoutField canClaimButton{this, "canClaimButton"};

    setupQuestScript();
    void setupQuest(const QuestCard& card);
    void claimQuest();

private:
    LayoutField questName{this, "questName"};
    LayoutField questSlider{this, "questSlider"};
    LayoutField sliderFill{this, "sliderFill"};
    LayoutField sliderProgressText{this, "sliderProgressText"};
    LayoutField cantClaimButtons{this, "cantClaimButtons"};

    int questID_ = 0;
    bool claimMain_ = false;
};

}  // namespace game
