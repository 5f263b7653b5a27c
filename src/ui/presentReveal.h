#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/layoutFields.h"
#include "core/prize.h"
#include "core/screenCover.h"

namespace game {

class presentBox;

/// What one is given, and what taking it changes.
struct Gift {
    int level = 0;                         ///< 0 to 4: how precious the box looks
    std::string title = {};                ///< what it is for
    int coins = 0;                         ///< they go into the purse
    std::vector<UpgradeCards> cards = {};  ///< or these, one after another, into the workshop
    std::optional<Prize> prize = {};       ///< or this shows; the claim gives it to the player
    std::string name = {};                 ///< of the prize; none: its own
    float stays = 1.5f;                    ///< s that everything shows; 0: until the player goes on
    std::function<bool()> claim = {};      ///< writes all else that changes, together with the coins. False: it was
                                           ///< taken meanwhile, by another game with the same store
    std::function<void()> after = {};      ///< the box is gone, opened
};

/// A present over everything else (tag "presentReveal"): the box slides in, wobbles until it is opened, swells and
/// bursts. Only then is anything written, and all of it at once: a game that is killed finds the present unopened or
/// paid.
class presentReveal : public Component, public LayoutFields {
public:
    // --- scene values
    Ref<presentBox> box;
    std::array<vec4, 4> rewardColor{};  ///< of a card's amount, by its rarity

    void bring(Gift gift);  ///< nothing while there is one
    void open();
    void goOn();     ///< has seen enough
    void select();   ///< keys hold on to the one thing that there is to do; a finger may also tap the box
    void dismiss();  ///< away with it, unopened; nothing once it swells
    bool isThere() const { return phase_ != Phase::away; }

    presentReveal();
    void onFrame() override;
    void onRemove() override { cover_.lift(); }

private:
    enum class Phase { away, waits, opens, shows };

    Routine unpack();
    void tellPrize(const Prize& prize);
    void tellCards(size_t place, const UpgradeCards& cards);
    void pay();
    void close();

    Gift gift_;
    Phase phase_ = Phase::away;
    screenCover cover_;

    LayoutField presentBack{this, "presentBack"};    // what is flat and lies behind the box
    LayoutField presentFront{this, "presentFront"};  // the same before it
    LayoutField presentStage{this, "presentStage"};  // the box with its camera
    LayoutField presentLight{this, "presentLight"};  // behind it, one for each level
    LayoutField presentTitle{this, "presentTitle"};
    LayoutField openGiftButton{this, "openGiftButton"};  // one for each level
    LayoutField presentName{this, "presentName"};        // of the prize
    LayoutField presentMoney{this, "presentMoney"};      // the coins that were in it
    LayoutField presentCards{this, "presentCards"};      // three places for upgrade cards
    LayoutField presentCoins{this, "presentCoins"};      // they fly to the purse
    LayoutField btnGiftRestart{this, "btnGiftRestart"};  // goes on
};

}  // namespace game
