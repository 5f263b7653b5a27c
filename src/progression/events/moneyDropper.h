#pragma once

#include "core/game.h"

namespace game {

/// Throws coins from the bank robbers' car.
class moneyDropper : public Component {
public:
    bool canDrop = true;

    void onEnable() override;  ///< begins at once when the robbery runs
    void dropMoney();          ///< one at once, then one every few seconds
    void stopDrop();
};

}  // namespace game
