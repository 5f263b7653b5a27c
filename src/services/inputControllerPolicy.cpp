/*
 * Turns key presses and stick pushes into one-year steps of the age slider, and keeps a button
 * selected while in controller mode. Keys arrive through the action map, while the stick only
 * stores its position, which the late frame compares with a threshold. Both ways end in the same
 * chain of delayed calls, which runs on for as long as the press is held. A touch brings touch
 * mode back, and the late frame then clears the selection.
 */
#include "services/inputControllerPolicy.h"

#include <algorithm>

namespace game {

namespace {

constexpr float firstDelay = 0.3f;      // s
constexpr float shortestDelay = 0.05f;  // s; each step comes this much sooner than the one before, too
// Of the full push, so a stick that is slightly off centre moves nothing.
constexpr float stickThreshold = 0.8f;

bool shows(const SceneObject* object) {
    return object && object->isActive();
}

}  // namespace

void inputControllerPolicy::onCreate() {
    // Has to come first: it creates the action map that the handlers below are added to.
    inputRouter::onCreate();
    const auto actions = controls->gameplay();
    actions.startAlternativeInput().performed.add([this](const auto&) { anyKey(); });
    actions.move().performed.add([this](const auto& context) { move = context.value; });
    actions.move().canceled.add([this](const auto&) { move = {0, 0}; });
    actions.moveLeft().performed.add([this](const auto&) { moveLeft(true); });
    actions.moveLeft().canceled.add([this](const auto&) { moveLeft(false); });
    actions.moveRight().performed.add([this](const auto&) { moveRight(true); });
    actions.moveRight().canceled.add([this](const auto&) { moveRight(false); });
    if (sliderObj) sliderObj->step = 0;  // a year at a time, from here
}

/// Enter also presses what it selects. It must not take away a tick that the mouse has set.
void inputControllerPolicy::anyKey() {
    if (hasUsedController) return;
    setControllerMode(true);
    engine().interface.selection.set(shows(okButton)       ? okButton
                                     : shows(acceptButton) ? acceptButton
                                                           : sliderSelectObject);
}

void inputControllerPolicy::onFrame() {
    if (!engine().input.touches().empty()) setControllerMode(false);
    if (engine().input.wentDown(platform::Key::escape)) engine().device.quit();
}

void inputControllerPolicy::onLateFrame() {
    if (!hasUsedController) return engine().interface.selection.clear();
    keepSelection();
    // Only the change from released to pushed starts a chain. Letting go cancels nothing here; the
    // next delayed call finds the flag false and ends by itself.
    const auto follow = [&](bool pushed, bool& wasPushed, int years, float& timer, Operation repeat) {
        if (pushed && !wasPushed) {
            cancelDelayed();
            begin(years, timer, repeat);
        }
        wasPushed = pushed;
    };
    follow(move.x < -stickThreshold, leftByJoystick, -1, leftTimer, &inputControllerPolicy::repeatLeft);
    follow(move.x > stickThreshold, rightByJoystick, 1, rightTimer, &inputControllerPolicy::repeatRight);
}

// With nothing selected the age button comes first; when the selected object has been hidden, the
// button of the hint does. If none of the candidates shows, the selection stays as it is.
void inputControllerPolicy::keepSelection() {
    auto& selection = engine().interface.selection;
    if (!selection.get()) {
        for (SceneObject* next : {confirmAgeButton.get(), sliderSelectObject.get(), acceptButton.get()})
            if (shows(next)) return selection.set(next);
    } else if (!selection.get()->isActive()) {
        if (shows(controllerOk))
            selection.set(controllerOk);
        else if (shows(acceptButton))
            selection.set(acceptButton);
    }
}

// ---- The slider

void inputControllerPolicy::moveLeft(bool on) {
    leftOn = on;
    on ? begin(-1, leftTimer, &inputControllerPolicy::repeatLeft) : cancelDelayed();
}

void inputControllerPolicy::moveRight(bool on) {
    rightOn = on;
    on ? begin(1, rightTimer, &inputControllerPolicy::repeatRight) : cancelDelayed();
}

// The first step comes at once, so a short tap moves one year; the repeats start only after the
// longer first delay.
void inputControllerPolicy::begin(int years, float& timer, Operation repeat) {
    step(years);
    timer = firstDelay;
    delay(repeat, timer);
}

void inputControllerPolicy::repeatLeft() {
    repeat(leftOn || leftByJoystick, -1, leftTimer, &inputControllerPolicy::repeatLeft);
}

void inputControllerPolicy::repeatRight() {
    repeat(rightOn || rightByJoystick, 1, rightTimer, &inputControllerPolicy::repeatRight);
}

// The waits shrink from 0.3 s to 0.25, 0.2, 0.15, 0.1 and then stay at 0.05 s, so a held press
// steps at 0, 0.3, 0.55, 0.75, 0.9 and 1 s.
void inputControllerPolicy::repeat(bool held, int years, float& timer, Operation again) {
    if (!held) return;
    step(years);
    timer = std::max(timer - shortestDelay, shortestDelay);
    delay(again, timer);
}

void inputControllerPolicy::step(int years) {
    if (!sliderObj || !sliderObj->object().isActive()) return;
    // At either end of the range a further step leaves the value where it is.
    sliderObj->setValue(std::clamp(sliderObj->value() + static_cast<float>(years), sliderObj->min, sliderObj->max));
}

}  // namespace game
