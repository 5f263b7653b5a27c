#pragma once

#include <vector>

#include "core/game.h"

namespace game {

/// The paints, in the order of the selection screen's buttons. Found by the tag "colorHolder".
class setColorHolder : public Component {
public:
    std::vector<Colour> colorID;  ///< by paint index
};

}  // namespace game
