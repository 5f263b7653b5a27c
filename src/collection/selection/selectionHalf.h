#pragma once

#include "collection/selection/modelList.h"
#include "core/layoutFields.h"

namespace game {

/// What the selection screen says and offers beside one of its two columns: who is selected, how good it is, and the
/// ways to choose it and into its workshop. In the workshop the half takes the whole screen.
class selectionHalf : public Component, public LayoutFields {
public:
    selectionHalf();

    Ref<modelList> list;          ///< scene value
    Ref<selectionHalf> other;     ///< scene value
    bool isPopupToggled = false;  ///< the workshop is open
    bool isConfirmed = false;

    void playBtn();             ///< chooses what is selected
    void toggleUpgradePopup();  ///< opens or closes the workshop
    /// Tells everything about the selected entry anew.
    void refresh();
    /// Whether the selected entry can be chosen and worked on.
    bool isOwned() const { return list->owns(list->selected); }

    LayoutField btnPlay{this, "btnPlay"};
    LayoutField notOwned{this, "notOwned"};  ///< a lock in its place
    LayoutField popupToggle{this, "popupToggle"};

    void onStart() override;
    void onFrame() override;

private:
    void keepBelowModel();
    void describe();
    void showWays();
    std::string nameOfRarity() const;

    CollectionPick shown_{-1, 0};

    LayoutField card{this, "card"};
    LayoutField characterName{this, "characterName"};
    LayoutField characterNameDescription{this, "characterNameDescription"};
    LayoutField rarityText{this, "rarityText"};
    LayoutField rarityIcon{this, "rarityIcon"};
    LayoutField unlockedAmount{this, "unlockedAmount"};  // how many of them the player has
    LayoutField unlockedAmountText{this, "unlockedAmountText"};
    LayoutField stats{this, "stats"};
    LayoutField upgradeNotyObj{this, "upgradeNotyObj"};  // how many cards wait
    LayoutField panels{this, "panels"};                  // the workshop
    LayoutField chosen{this, "chosen"};                  // what stands there once it is chosen
    LayoutField chosenName{this, "chosenName"};
    LayoutField chosenRarity{this, "chosenRarity"};
};

}  // namespace game
