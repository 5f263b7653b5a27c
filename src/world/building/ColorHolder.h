#pragma once

#include "core/game.h"

namespace game {

/// Tells feet and wheels what ground a collider is.
class ColorHolder : public Component {
public:
    bool isLevelColorGrass = false;   ///< takes the level theme's grass colour
    bool isLevelColorGravel = false;  ///< takes the level theme's gravel colour
    Colour setColor;                  ///< else this one
    int activeLevel = 0;              ///< level theme of the cell that it lies on
    bool isGrass = false, isGravel = false, isBeach = false;
};

}  // namespace game
