#pragma once

#include "core/game.h"

namespace game {

/// The view of a first launch (on the object tagged "gameSettings").
class platformSettings : public Component {
public:
    void onStart() override;
};

}  // namespace game
