#pragma once

#include "core/game.h"

namespace game {

/// The cowboy who waits for a duel, beside the coins (tag "moneyManager").
class cowboyManager : public Component {
public:
    void placeCowboy(float xPos, float zPos);  ///< world x and z
};

}  // namespace game
