#include "ui/LocaleDropdown.h"

#include "platform/widgets/dropdown.h"
#include "services/localStrings.h"
#include "ui/gameGUI.h"

namespace game {

void LocaleDropdown::setLanguage(int index) {
    if (index < 0 || index >= static_cast<int>(engine().texts.locales().size())) return;
    engine().store.set("taalID", index + 1);
    engine().texts.select(index);
    if (auto* texts = find<localStrings>("localStrings")) texts->translateStrings();
}

void LocaleDropdown::onFrame() {
    auto* list = get<platform::Dropdown>();
    auto* gui = find<gameGUI>("mainGui");
    if (!list || !gui) return;
    if (!std::exchange(hasOpened_, true)) {
        if (gui->usesController()) engine().interface.selection.set(list);  // then the keys are in it at once
        list->open();
    } else if (!list->isOpen() && engine().input.touches().empty()) {  // a finger may be on the key that leads back
        gui->goBack();
    }
}

}  // namespace game
