/*
 * Acts only when an `inputReminder` is found and its `lsaInput` is set; otherwise the pop-up
 * neither sets nor clears the interface's selection.
 */
#include "older/popupSetInput.h"

#include "services/inputReminder.h"

namespace game {

bool popupSetInput::controllerMode() const {
    const auto* reminder = find<inputReminder>("inputReminder");
    return reminder && reminder->lsaInput;
}

void popupSetInput::forceSelect() {
    if (controllerMode()) engine().interface.selection.set(objectToSelect);
}

void popupSetInput::onDisable() {
    if (controllerMode()) engine().interface.selection.clear();
}

}  // namespace game
