#pragma once

#include "core/game.h"

namespace game {

/// Tells feet what ground a collider is. Hard ground has none.
class ColorHolder : public Component {
public:
    bool isLevelColorGrass = false;   ///< takes the level theme's grass colour
    bool isLevelColorGravel = false;  ///< takes the level theme's gravel colour
    Colour setColor;                  ///< else this one
};

}  // namespace game
