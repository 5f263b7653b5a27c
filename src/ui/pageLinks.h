#pragma once

#include "core/game.h"

namespace game {

/// The buttons below the settings that lead to the game's pages, as far as there are such pages.
class pageLinks : public Component {
public:
    void onFrame() override;
};

}  // namespace game
