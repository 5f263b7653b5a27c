#pragma once

#include <string>

#include "core/game.h"

namespace game {

/// Shows a special moment: a text, slow motion, and a turn around the player (tag "MainCamera").
class Moments {
public:
    virtual ~Moments() = default;

    bool isRotating = false;   ///< the turn runs; the view does not blend meanwhile
    bool coversStars = false;  ///< its text stands where the police stars are

    virtual void rotateCamEffect(Colour textColor, std::string eventText, bool useScore, int scoreToAdd) = 0;
};

}  // namespace game
