#include "services/inputReminder.h"

namespace game {

void inputReminder::onCreate() {
    object().keepAcrossScenes();
    controls_.emplace(engine().input);
    controls_->gameplay().gas().performed.add([this](const auto&) { gas(); });
}

void inputReminder::onEnable() {
    controls_->gameplay().Enable();
}

void inputReminder::onDisable() {
    controls_->gameplay().Disable();
}

void inputReminder::onFrame() {
    // A gamepad that the action map does not know can still press the selected button.
    const bool pressed = engine().input.wentDown(0, platform::PadButton::south);
    if (pressed && !hasUsedNonPrimitiveInput) engine().interface.selection.submit();

    const auto& touches = engine().input.touches();  // the mouse makes them too, where it points
    if (!touches.empty()) pointsWithMouse = touches.front().position == engine().input.pointer();
}

}  // namespace game
