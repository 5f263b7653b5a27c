#pragma once

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

/// Tells on the menus what is wrong with the player's progress.
class storeWarning : public Component, public LayoutFields {
public:
    void onFrame() override;

private:
    LayoutField notSaved{this, "notSaved"};
    LayoutField begunAnew{this, "begunAnew"};
};

}  // namespace game
