#pragma once

#include <vector>

#include "core/game.h"

namespace game {

/// Throws bags of coins from the bank robbers' car, while they are hunted.
class moneyDropper : public Component {
public:
    std::vector<Ref<SceneObject>> dropPosition;  ///< scene value: where it throws from, looking ahead
    Template smallMoneyPrefab = nullptr;         ///< scene value: a bag

    void onEnable() override;
    void onDisable() override { cancelDelayed(); }
    void stopDrop() { canDrop_ = false; }  ///< after the bag that is about to come

private:
    void invokedDrop();  // one now, and one every few seconds
    void throwMoney();

    bool canDrop_ = false;
};

}  // namespace game
