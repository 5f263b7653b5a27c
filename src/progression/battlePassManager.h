#pragma once

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

/// The season pass: rubies raise the player's rank and open rewards on a free and a pro track.
class battlePassManager : public Component, public LayoutFields {
public:
    bool canShiftFree = false;  ///< the ruby bar moves when the free track shows next
    bool canShiftPro = false;   ///< the same for the pro track
    LayoutField giftPanel{this, "giftPanel"};

    void goFree();
    void goPro();
    void translateRankStrings();
};

}  // namespace game
