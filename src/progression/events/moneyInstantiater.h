#pragma once

#include "core/game.h"

namespace game {

/// A bag thrown from the bank robbers' car: turns into a coin where it lands.
class moneyInstantiater : public Component {
public:
    void onContact(const platform::Contact& contact) override;
};

}  // namespace game
