#pragma once

#include "core/game.h"

namespace game {

/// Gives a gameplay scene the player's language (tag "localStrings").
class localStrings : public Component {
public:
    /// Asks everything in the scene that holds texts to look them up again.
    void translateStrings();

    void onStart() override;
};

}  // namespace game
