#pragma once

#include "core/game.h"

namespace game {

/// The ground of a piece, for the marks that feet leave on it.
class ColorHolder : public Component {
public:
    bool isLevelColorGrass = false;   ///< takes the level theme's grass colour
    bool isLevelColorGravel = false;  ///< takes the level theme's gravel colour
    Colour setColor;                  ///< else this one
};

}  // namespace game
