#pragma once

#include <array>
#include <vector>

#include "core/game.h"
#include "core/keys.h"

namespace game {

/// Writes what must hold at every launch, fits frame rate and quality to the screen, and loads the game.
class settingsScript : public Component {
public:
    /// Scene value: the first paint of every vehicle, by rarity and number.
    std::array<std::vector<int>, keys::rarities> colorID;

    void onStart() override;

private:
    void getSettings();
    void checkCharacterColors();
};

}  // namespace game
