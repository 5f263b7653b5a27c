/*
 * Stores the chosen language, selects its texts and has the strings translated.
 */
#include "ui/LocaleDropdown.h"

#include "services/localStrings.h"

namespace game {

void LocaleDropdown::setLanguage(int index) {
    if (index < 0 || index >= static_cast<int>(engine().texts.locales().size())) return;
    // Stored counting from 1: entry 0 becomes 1.
    engine().store.set("taalID", index + 1);
    engine().texts.select(index);
    if (auto* texts = find<localStrings>("localStrings")) texts->translateStrings();
}

}  // namespace game
