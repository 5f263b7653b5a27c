#pragma once

#include "core/game.h"

namespace game {

/// The list of languages on the language screen.
class LocaleDropdown : public Component {
public:
    /// The player has chosen an entry of the list of locales.
    void setLanguage(int index);
};

}  // namespace game
