#pragma once

#include "core/game.h"

namespace game {

/// Shows what lies below it on the menus of a game whose progress can't be stored.
class storeWarning : public Component {
public:
    void onFrame() override;
};

}  // namespace game
