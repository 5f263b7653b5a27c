#pragma once

#include "core/game.h"

namespace game {

/// Rocks rain down on and around a certain character, wherever he walks.
class rockThrower : public Component {
public:
    Template rockPrefab = nullptr;  ///< scene value

    void onEnable() override;
    void onDisable() override { cancelDelayed(); }

private:
    void throwRock();
};

}  // namespace game
