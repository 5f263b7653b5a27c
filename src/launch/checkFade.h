#pragma once

#include "core/game.h"

namespace game {

/// On the cover of a fresh scene: tells the run controller when it has cleared.
class checkFade : public Component {
public:
    void onFrame() override;
};

}  // namespace game
