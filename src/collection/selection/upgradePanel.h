#pragma once

#include "core/layoutFields.h"
#include "core/ownedEntries.h"

namespace game {

class selectionHalf;

/// The workshop's cards and what they are good for: each makes the selected vehicle or character a step better, and
/// a full bar lifts it to the next level. Sits beside the half that it belongs to.
class upgradePanel : public Component, public LayoutFields {
public:
    upgradePanel();

    std::string stepSound = "upgradeVeh", levelSound = "uitbouw";  ///< scene values
    Template burst = nullptr;                                      ///< scene value: flies when a level is reached

    void upgrade();
    void refresh();  ///< cards or a level have changed

    LayoutField upgradeButton{this, "upgradeButton"};

    void onStart() override;
    void onFrame() override;

private:
    void showCards();
    void showStage();
    Routine fill(int from, int steps, int level);
    void celebrate(int level);
    int level() const;

    Ref<selectionHalf> half_;
    CollectionPick shown_{-1, 0};
    bool wasOpen_ = false;  // the workshop, in the last frame

    LayoutField commonUpgradeValue{this, "commonUpgradeValue"};
    LayoutField rareUpgradeValue{this, "rareUpgradeValue"};
    LayoutField epicUpgradeValue{this, "epicUpgradeValue"};
    LayoutField legendaryUpgradeValue{this, "legendaryUpgradeValue"};
    LayoutField Stage{this, "Stage"};    // its picture
    LayoutField stages{this, "stages"};  // a mark for each but the last
    LayoutField currentStageObj{this, "currentStageObj"};
    LayoutField nextStageObj{this, "nextStageObj"};
    LayoutField stageArrow{this, "stageArrow"};
    LayoutField progressSlider{this, "progressSlider"};
    LayoutField maxedOutText{this, "maxedOutText"};
};

}  // namespace game
