#pragma once

#include "core/game.h"

namespace game {

/// Keeps a picture right before or behind the text of its parent, however long that is.
class besideText : public Component {
public:
    float gap = 6;        ///< units
    bool behind = false;  ///< the text

    void onLateFrame() override;
};

}  // namespace game
