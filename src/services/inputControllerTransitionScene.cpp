/*
 * Takes over the input mode that the reminder holds when the scene starts, and switches to
 * controller mode at the first key. No button is selected in either case.
 */
#include "services/inputControllerTransitionScene.h"

#include "services/inputReminder.h"

namespace game {

void inputControllerTransitionScene::onCreate() {
    inputRouter::onCreate();
    controls->gameplay().startAlternativeInput().performed.add([this](const auto&) { anyKey(); });
}

void inputControllerTransitionScene::onStart() {
    // A second try, for when none was found on creation.
    if (!inputReminder) inputReminder = find<game::inputReminder>("inputReminder");
    if (inputReminder) hasUsedController = inputReminder->lsaInput;
    if (hasUsedController) engine().interface.selection.clear();
}

void inputControllerTransitionScene::anyKey() {
    if (hasUsedController) return;
    setControllerMode(true);
    engine().interface.selection.clear();
}

}  // namespace game
