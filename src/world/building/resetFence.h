#pragma once

#include "core/game.h"

namespace game {

/// Stands up again the parts that were knocked off, whenever its piece is laid anew.
class resetFence : public Component {
public:
    int maxChild = 0;  ///< most parts that it has had

    void onEnable() override;
};

}  // namespace game
