/*
 * Moves the selection among the machine's buttons for keys and gamepad, and drops it at a touch.
 * The input callback only sets isNewAtKeys_; the next onFrame turns that into controller mode and
 * a selection. onLateFrame restores a lost selection and links the garage button to the spin
 * button in use.
 */
#include "collection/prizes/inputControllerWin.h"

#include "platform/widgets/selectable.h"
#include "services/inputReminder.h"

namespace game {

using platform::Selectable;

void inputControllerWin::onCreate() {
    inputRouter::onCreate();
    controls->gameplay().startAlternativeInput().performed.add(
        [this](const auto&) { isNewAtKeys_ = !hasUsedController; });
}

void inputControllerWin::onStart() {
    hasUsedController = inputReminder && inputReminder->lsaInput;
}

void inputControllerWin::reselectButton() {
    if (!hasUsedController) return;
    engine().interface.selection.clear();
    // The order is the preference: the first active button gets the selection.
    for (SceneObject* button : {spinBtn.get(), spinBtnAd.get(), playBtn.get()})
        if (button && button->isActive()) return engine().interface.selection.set(button);
}

void inputControllerWin::onFrame() {
    if (std::exchange(isNewAtKeys_, false)) {
        setControllerMode(true);
        reselectButton();
        confirmFound();
    }
    if (engine().input.touches().empty()) return;
    setControllerMode(false);
    engine().interface.selection.clear();
}

void inputControllerWin::onLateFrame() {
    if (hasUsedController && hasNoSelection()) reselectButton();  // a video that was left takes its key along
    if (!connected || !hasUsedController || !garageBtn) return;
    auto* garage = garageBtn->get<Selectable>();
    // The video's spin button goes first while it is active, else the one for coins.
    SceneObject* next = spinBtnAd && spinBtnAd->isActive() ? spinBtnAd : spinBtn;
    garage->navigation.right = next ? next->get<Selectable>() : nullptr;
    for (SceneObject* spin : {spinBtn.get(), spinBtnAd.get()})
        if (spin) spin->get<Selectable>()->navigation.left = garage;
}

}  // namespace game
