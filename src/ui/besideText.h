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

/// Makes a board as wide as the text that stands on it, which is a neighbour: so the text keeps its room.
class aroundText : public Component {
public:
    float margin = 16;  ///< units, on each side

    void onLateFrame() override;
};

}  // namespace game
