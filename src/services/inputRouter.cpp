/*
 * Creates the action map on creation, switches it on and off with the component, and checks once a
 * second whether a device is there. The input mode is written to the reminder as well, when there
 * is one.
 */
#include "services/inputRouter.h"

#include "services/inputReminder.h"
#include "services/keyOrButton.h"

namespace game {

void inputRouter::onCreate() {
    // Before enabling, which already uses the map.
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
        // Logs changes only; connected starts as false, so a device present from the beginning is
        // logged once.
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
    if (wentDown(engine().input, platform::Key::enter, platform::PadButton::south))
        engine().interface.selection.submit();
}

bool inputRouter::hasNoSelection() const {
    const SceneObject* selected = engine().interface.selection.get();
    return !selected || !selected->isActive();
}

}  // namespace game
