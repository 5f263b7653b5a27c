#pragma once

#include <string>

#include "core/game.h"

namespace game {

/// What differs between the places where the game is published, and the view of a first launch (on the object tagged
/// "gameSettings").
class platformSettings : public Component {
public:
    std::string leaderboardID;          ///< of normal runs
    std::string leaderboardIDHardcore;  ///< of classic runs

    void onStart() override;
};

}  // namespace game
