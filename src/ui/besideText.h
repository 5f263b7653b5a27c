#pragma once

#include "core/game.h"

namespace game {

/// Keeps a picture right before the text of its parent, however long that is.
class besideText : public Component {
public:
    float gap = 6;  ///< units

    void onLateFrame() override;
};

}  // namespace game
