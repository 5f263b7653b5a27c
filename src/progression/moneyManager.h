#pragma once

#include <vector>

#include "core/game.h"

namespace game {

class copsManager;

/// The coins on the streets (tag "moneyManager"), in a pool.
class moneyManager : public Component {
public:
    Ref<SceneObject> mainChar;       ///< what the player controls; coins far from it are taken back
    Template moneyPrefab = nullptr;  ///< scene value
    int moneyAmount = 60;            ///< scene value: size of the pool
    Ref<copsManager> copManager;     ///< the more wanted, the better the coins

    void placeMoneyAt(float i, float j);  ///< world x and z
};

}  // namespace game
