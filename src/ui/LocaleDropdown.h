#pragma once

#include "core/game.h"

namespace game {

/// The list of languages.
class LocaleDropdown : public Component {
public:
    LocaleDropdown() { offer("setLanguage", &LocaleDropdown::setLanguage); }

    /// The player has chosen an entry of the list of locales.
    void setLanguage(int index);
};

}  // namespace game
