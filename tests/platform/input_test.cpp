/*
 * Feeds made-up key, stick, touch, mouse and wheel events into an Input and checks what a game
 * gets to see of them. Events are gathered until update() makes a frame of them, so several
 * between two updates belong to the same frame. Player turns the callbacks of an action map into a
 * short text, and phases() does the same for touches, so that one comparison covers both what was
 * reported and in which order. Actions say nothing until their asset is enabled.
 */
#include "platform/input/input.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "platform/input/inputActions.h"

using namespace platform;

namespace {

constexpr float frame = 0.02f;

// Two keys and a trigger share one action, so that holding several of them at once can be tried,
// and "any" overlaps with both the keys and the stick.
constexpr const char* description = R"({"name": "test", "maps": [{"name": "play",
    "actions": [{"name": "gas", "type": "Button"}, {"name": "move", "type": "Value", "initialStateCheck": true},
                {"name": "any", "type": "Button"}],
    "bindings": [{"path": "<Keyboard>/w", "action": "gas"}, {"path": "<Keyboard>/upArrow", "action": "gas"},
                 {"path": "<Gamepad>/rightTrigger", "action": "gas"},
                 {"path": "<Gamepad>/leftStick", "action": "move"},
                 {"path": "<Keyboard>/anyKey", "action": "any"}, {"path": "<Gamepad>/leftStick/up", "action": "any"}]
    }]})";

/// An action map that writes down what it is told.
struct Player {
    // Writes "+" for performed and "-" for canceled; started is left out, since it would only
    // announce the same press twice. The callbacks keep a pointer to this Player, so it must stay
    // where it was made.
    explicit Player(Input& input) : asset(input, description) {
        for (InputAction* action : asset.actions())
            for (ActionEvent* event : {&action->started, &action->performed, &action->canceled})
                event->add([this](const ActionContext& context) {
                    if (context.phase == ActionPhase::started) return;
                    heard += context.action.name + (context.phase == ActionPhase::performed ? "+ " : "- ");
                });
    }
    // Empties the text as it hands it over, so each check sees only what is new since the last
    // one.
    std::string listen() { return std::exchange(heard, ""); }

    InputActionAsset asset;
    std::string heard;
};

class InputTest : public testing::Test {
protected:
    std::string play(Player& player) {
        input.update(frame);
        return player.listen();
    }
    std::string phases() {
        input.update(frame);
        std::string text;
        for (const Touch& touch : input.touches())
            text += std::to_string(touch.finger) + "bmse"[static_cast<int>(touch.phase)] + " ";
        return text;
    }
    Input input;
};

}  // namespace

TEST_F(InputTest, AKeyTappedBetweenTwoFramesCountsForOne) {
    input.pressKey(Key::rightArrow);
    input.releaseKey(Key::rightArrow);
    input.update(frame);
    EXPECT_EQ(input.axis("Horizontal"), 1);
    input.update(frame);
    EXPECT_EQ(input.axis("Horizontal"), 0);
}

TEST_F(InputTest, ActionsFollowTheirControls) {
    Player player(input);
    player.asset.enable();
    input.pressKey(Key::w);
    EXPECT_EQ(play(player), "gas+ any+ ");
    input.pressKey(Key::upArrow);
    EXPECT_EQ(play(player), "any+ ") << "gas is held already, but a further key is news for any key";
    input.releaseKey(Key::w);
    // The arrow still holds the action, so letting go of one of two keys is no news.
    EXPECT_EQ(play(player), "");
    input.releaseKey(Key::upArrow);
    EXPECT_EQ(play(player), "gas- any- ");
    input.pressKey(Key::w);
    input.releaseKey(Key::w);
    EXPECT_EQ(play(player), "gas+ any+ gas- any- ") << "however quick";
    EXPECT_TRUE(input.wentDown(Key::w));
    EXPECT_FALSE(input.isHeld(Key::w));
    input.moveTrigger(0, Trigger::right, 0.6f);
    // Pressing and releasing have different thresholds: 0.45 keeps a trigger pressed that has been
    // at 0.6, and only 0.3 lets it go.
    input.moveTrigger(0, Trigger::right, 0.45f);
    EXPECT_EQ(play(player), "gas+ ") << "a trembling finger presses once";
    input.moveTrigger(0, Trigger::right, 0.3f);
    EXPECT_EQ(play(player), "gas- ");
}

TEST_F(InputTest, SticksGiveVectorsAndCancelAtRest) {
    Player player(input);
    player.asset.enable();
    const InputAction& move = *player.asset.findAction("move");
    input.moveStick(1, Stick::left, {0.5f, 0.25f});
    EXPECT_EQ(play(player), "move+ ");
    EXPECT_EQ(move.value(), glm::vec2(0.5f, 0.25f));
    // A stick that is held still isn't reported again.
    EXPECT_EQ(play(player), "");
    input.moveStick(0, Stick::left, {0, 1});
    EXPECT_EQ(play(player), "move+ any+ ") << "of two gamepads the one moved further counts";
    EXPECT_EQ(move.value(), glm::vec2(0, 1));
    input.disconnectPad(0);
    input.moveStick(1, Stick::left, {});
    // Without the first gamepad the value falls back to the second one, which is news for move;
    // then that stick comes to rest and cancels it.
    EXPECT_EQ(play(player), "move+ any- move- ");
    EXPECT_EQ(move.value(), glm::vec2());
}

TEST_F(InputTest, HeldActionsAreCanceledWhenThePlayerIsCutOff) {
    const std::pair<const char*, std::function<void(Player&)>> cuts[]{
        {"disabled", [](Player& player) { player.asset.disable(); }},
        {"focus lost", [&](Player&) { input.loseFocus(); }},
        {"typing", [&](Player&) { input.setTextInput(true); }}};
    for (const auto& [name, cut] : cuts) {
        SCOPED_TRACE(name);
        // The second player hears the same input but is never enabled, so it must stay silent.
        Player player(input), other(input);
        player.asset.enable();
        input.pressKey(Key::w);
        EXPECT_EQ(play(player), "gas+ any+ ");
        cut(player);
        EXPECT_EQ(play(player), "gas- any- ");
        EXPECT_EQ(other.heard, "") << "another instance is not enabled by this one";
        // Undoes the cut and lets go of the key, so that the next round begins with nothing held.
        input.setTextInput(false);
        input.releaseKey(Key::w);
        input.update(frame);
    }
}

TEST_F(InputTest, AKeyHeldSinceBeforeDoesNotPressButAStickMoves) {
    Player player(input);
    input.pressKey(Key::w);
    input.moveStick(0, Stick::left, {1, 0});
    input.update(frame);
    player.asset.enable();
    // Only move asks for the initial state in the description, so the stick is reported at once,
    // while the held key needs a new press.
    EXPECT_EQ(play(player), "move+ ");
    input.releaseKey(Key::w);
    input.pressKey(Key::w);
    EXPECT_EQ(play(player), "gas+ any+ ");
}

TEST_F(InputTest, AHandlerMaySwitchItsOwnMapOff) {
    Player player(input);
    player.asset.enable();
    player.asset.findAction("gas")->performed.add([&](const ActionContext&) { player.asset.disable(); });
    input.pressKey(Key::w);
    // The player's own callback was added first and writes "gas+" before the map is switched off.
    // That cancels gas at once, and "any" never hears of the key.
    EXPECT_EQ(play(player), "gas+ gas- ");
}

TEST_F(InputTest, MasksAndDevicesNarrowAnAsset) {
    Player player(input);
    player.asset.enable();
    player.asset.setBindingMask(InputBinding{"<Keyboard>/w", "", ""});
    input.pressKey(Key::upArrow);
    EXPECT_EQ(play(player), "");
    player.asset.setBindingMask({});
    player.asset.setDevices(std::vector{0});
    // The mask is gone and the arrow is still down, but now only gamepad 0 counts.
    EXPECT_EQ(play(player), "");
    input.moveTrigger(0, Trigger::right, 1);
    EXPECT_EQ(play(player), "gas+ ");
}

TEST_F(InputTest, AFaultyDescriptionFailsLoudly) {
    EXPECT_THROW(InputActionAsset(input, "{"), std::runtime_error);
    EXPECT_THROW(InputActionAsset(input, R"({"maps": [{"name": "a", "actions": [], "bindings":
        [{"path": "<Keyboard>/wheel", "action": "a"}]}]})"),
                 std::runtime_error);
    // With true as second argument, an action that isn't there throws.
    EXPECT_THROW(Player(input).asset.findAction("fly", true), std::runtime_error);
}

TEST_F(InputTest, TypedTextStaysInItsField) {
    input.setTextInput(true);
    input.pressKey(Key::w);
    input.typeText("w\xC3\xA9");
    input.pressKey(Key::backspace);
    input.pressKey(Key::backspace);
    input.typeText("x");
    input.pressKey(Key::enter);
    input.update(frame);
    // The two bytes are a single character in UTF-8. Backspace and enter arrive as characters in
    // the order they were typed; nothing is erased here.
    EXPECT_EQ(input.typedText(), "w\xC3\xA9\b\bx\n");
    EXPECT_EQ(input.axis("Vertical"), 0);
    input.pressKey(Key::escape);
    input.update(frame);
    EXPECT_FALSE(input.wentDown(Key::escape)) << "it leaves the text, not the game";
    EXPECT_NE(input.typedText(), "");
    input.setTextInput(false);
    Player player(input);
    player.asset.enable();
    EXPECT_EQ(play(player), "") << "the key that ended the text is still held";
    EXPECT_EQ(input.typedText(), "");
}

TEST_F(InputTest, AQuickTapShowsItsBeginningAndItsEnd) {
    // All three events come before one update but are shown one per frame, so that none of them is
    // lost.
    input.touch(0, TouchPhase::began, {10, 10});
    input.touch(0, TouchPhase::ended, {10, 10});
    input.touch(0, TouchPhase::began, {20, 10});
    EXPECT_EQ(phases(), "0b ");
    EXPECT_EQ(phases(), "0e ");
    EXPECT_EQ(phases(), "0b ");
    EXPECT_EQ(phases(), "0s ");
    input.touch(0, TouchPhase::moved, {25, 10});
    input.touch(0, TouchPhase::moved, {30, 15});
    EXPECT_EQ(phases(), "0m ");
    // The two moves are joined into one, from (20, 10) to (30, 15).
    EXPECT_EQ(input.touches()[0].delta, glm::vec2(10, 5));
    // The finger last reported when it touched down; the frame in which it stood still doesn't
    // count as a report.
    EXPECT_NEAR(input.touches()[0].deltaTime, 2 * frame, 1e-6) << "since the last report, not the last frame";
    input.touch(0, TouchPhase::moved, {40, 15});
    input.loseFocus();
    // Losing the focus ends the touch, and the move just before it is no longer shown.
    EXPECT_EQ(phases(), "0e ");
    EXPECT_EQ(phases(), "");
}

TEST_F(InputTest, TheMousePlaysUpToTwoFingers) {
    input.setScreenWidth(1000);
    input.mouseMoved({100, 50});
    EXPECT_EQ(phases(), "") << "moving alone is no touch";
    input.mouseButton(false, true, {100, 50});
    EXPECT_EQ(phases(), "0b ");
    input.mouseButton(true, true, {100, 50});
    EXPECT_EQ(phases(), "0s 1b ");
    // The second finger mirrors the first across the middle of the screen: 1000 - 100 = 900.
    EXPECT_EQ(input.touches()[1].position, glm::vec2(900, 50));
    input.mouseMoved({110, 50});
    EXPECT_EQ(phases(), "0m 1m ");
    input.mouseButton(false, false, {110, 50});
    // While one button is still held, both fingers stay down; they are lifted together.
    EXPECT_EQ(phases(), "0s 1s ");
    input.mouseButton(true, false, {110, 50});
    EXPECT_EQ(phases(), "0e 1e ");
    EXPECT_EQ(phases(), "");
}

TEST_F(InputTest, TheWheelPinches) {
    input.setScreenWidth(1000);
    for (const float notches : {2.0f, -3.0f, -12.0f}) {
        input.mouseWheel(notches);
        float change = 0, last = 0;
        for (int i = 0; i < 100; ++i) {
            input.update(frame);
            EXPECT_EQ(input.wheel(), i == 0 ? notches : 0);
            const auto& touches = input.touches();
            const float distance = touches.empty() ? 0 : touches[1].position.x - touches[0].position.x;
            // Adds up only changes between two frames that both have fingers down. Without touches
            // the distance is 0, so a pinch that begins anew doesn't count its starting distance.
            if (last > 0 && distance > 0) change += distance - last;
            last = distance;
        }
        // A notch is worth 50 units of distance, so 2 notches spread the fingers by 100 and -12
        // draw them together by 600 in all.
        EXPECT_NEAR(change, notches * 50, 0.1f);
        EXPECT_TRUE(input.touches().empty());
    }
}
