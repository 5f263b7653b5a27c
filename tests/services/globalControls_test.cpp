/*
 * Feeds simulated keys and pad buttons into an Input and compares the actions that GlobalControls
 * reports with written lists. A press is taken in by Input, handed on during update to the enabled
 * gameplay group, and from there to the Listener set as its callbacks, which joins the action
 * names into one string. Since whole strings are compared, a missing action, an extra one or a
 * different order fails.
 */
#include "services/GlobalControls.h"

#include <gtest/gtest.h>

#include "platform/input/input.h"

using namespace game;
using platform::ActionContext;
using platform::Input;
using platform::Key;
using platform::PadButton;

namespace {

/// Writes down every press.
struct Listener : GlobalControls::IGameplayActions {
    // Each name is followed by a space, so the expected strings end in one too.
    std::string heard;
    void note(const ActionContext& context) {
        // Other phases are dropped; otherwise one press and its release could write the same name
        // more than once.
        if (context.phase == platform::ActionPhase::performed) heard += context.action.name + " ";
    }
    void OnGas(const ActionContext& context) override { note(context); }
    // No row below expects a name from here or from OnRightJS, but they are noted all the same, so
    // that a control which set them off by mistake would spoil the comparison.
    void OnMove(const ActionContext& context) override { note(context); }
    void OnBrake(const ActionContext& context) override { note(context); }
    void OnDoorButton(const ActionContext& context) override { note(context); }
    void OnCancel(const ActionContext& context) override { note(context); }
    void OnStartAlternativeInput(const ActionContext& context) override { note(context); }
    void OnRightJS(const ActionContext& context) override { note(context); }
    void OnMoveLeft(const ActionContext& context) override { note(context); }
    void OnMoveRight(const ActionContext& context) override { note(context); }
    void OnMoveTop(const ActionContext& context) override { note(context); }
    void OnMoveBottom(const ActionContext& context) override { note(context); }
    void OnShoot(const ActionContext& context) override { note(context); }
    void OnPause(const ActionContext& context) override { note(context); }
};

}  // namespace

TEST(GlobalControls, EachControlDrivesItsActions) {
    Input input;
    // Both instances listen to the same Input, but only the first has its group enabled.
    GlobalControls controls(input), idle(input);
    Listener listener, idleListener;
    controls.gameplay().SetCallbacks(&listener);
    idle.gameplay().SetCallbacks(&idleListener);
    controls.gameplay().Enable();

    // One key may drive several actions: w is gas and moveTop at once. startAlternativeInput comes
    // with all the keys here, even with Key::other, which has no action of its own.
    const std::pair<Key, const char*> keys[]{{Key::w, "gas startAlternativeInput moveTop "},
                                             {Key::upArrow, "gas startAlternativeInput moveTop "},
                                             {Key::s, "brake startAlternativeInput moveBottom "},
                                             {Key::a, "startAlternativeInput moveLeft "},
                                             {Key::rightArrow, "startAlternativeInput moveRight "},
                                             {Key::e, "doorButton startAlternativeInput "},
                                             {Key::q, "cancel startAlternativeInput "},
                                             {Key::space, "startAlternativeInput shoot "},
                                             {Key::other, "startAlternativeInput "}};
    for (const auto& [key, expected] : keys) {
        listener.heard.clear();
        // Pressed and released before the one update: a tap shorter than a frame must still be
        // reported, and just once.
        input.pressKey(key);
        input.releaseKey(key);
        input.update(0.02f);
        EXPECT_EQ(listener.heard, expected);
    }
    // Unlike the keys, only some buttons bring startAlternativeInput: here south and left do,
    // while west, though it brakes like s, does not.
    const std::pair<PadButton, const char*> buttons[]{{PadButton::south, "gas startAlternativeInput "},
                                                      {PadButton::west, "brake "},
                                                      {PadButton::north, "doorButton "},
                                                      {PadButton::east, "cancel "},
                                                      {PadButton::left, "startAlternativeInput moveLeft "},
                                                      {PadButton::rightShoulder, "shoot "},
                                                      {PadButton::select, "pause "}};
    for (const auto& [button, expected] : buttons) {
        listener.heard.clear();
        input.pressButton(0, button);
        input.releaseButton(0, button);
        input.update(0.02f);
        EXPECT_EQ(listener.heard, expected);
    }
    EXPECT_EQ(idleListener.heard, "") << "enabling one instance enables no other";

    // The group stays enabled and only its listener is taken away, so w, which gave three names
    // before, must now give none and do no harm.
    controls.gameplay().SetCallbacks(nullptr);
    listener.heard.clear();
    input.pressKey(Key::w);
    input.update(0.02f);
    EXPECT_EQ(listener.heard, "");
}
