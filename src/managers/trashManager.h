#pragma once

#include "core/game.h"

namespace game {

/// The garbage that the garbage truck collects, beside the coins (tag "moneyManager").
class trashManager : public Component {
public:
    void placeTrash(float i, float j);  ///< world x and z
};

}  // namespace game
