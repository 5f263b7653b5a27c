#include "services/inputRouter.h"

#include <algorithm>

#include "services/inputReminder.h"

namespace game {

void inputRouter::onCreate() {
    controls.emplace(engine().input);
    if (!inputReminder) inputReminder = find<game::inputReminder>("inputReminder");
}

void inputRouter::onEnable() {
    run(watchDevices());
    controls->gameplay().Enable();
}

void inputRouter::onDisable() {
    controls->gameplay().Disable();
}

Routine inputRouter::watchDevices() {
    while (true) {
        const bool found = !engine().input.devices().empty();
        if (found != connected) engine().log.information(found ? "Connected" : "Disconnected");
        connected = found;
        co_await realSeconds(1);
    }
}

void inputRouter::setControllerMode(bool on) {
    hasUsedController = on;
    if (inputReminder) inputReminder->lsaInput = on;
}

void inputRouter::confirmFound() {
    const platform::Input& input = engine().input;
    const bool confirms =
        input.wentDown(platform::Key::enter) || std::ranges::any_of(input.devices(), [&](int device) {
            return device != platform::Input::keyboard && input.wentDown(device, platform::PadButton::south);
        });
    if (confirms) engine().interface.selection.submit();
}

bool inputRouter::hasNoSelection() const {
    const SceneObject* selected = engine().interface.selection.get();
    return !selected || !selected->isActive();
}

}  // namespace game
