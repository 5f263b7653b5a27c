#pragma once

#include "core/game.h"

namespace game {

/// The list of languages, which is all that there is on the language screen: it opens with the screen, and the way out
/// of it is the way back to the settings.
class LocaleDropdown : public Component {
public:
    LocaleDropdown() { offer("setLanguage", &LocaleDropdown::setLanguage); }

    /// The player has chosen an entry of the list of locales.
    void setLanguage(int index);

    void onEnable() override { hasOpened_ = false; }
    void onFrame() override;

private:
    bool hasOpened_ = false;
};

}  // namespace game
