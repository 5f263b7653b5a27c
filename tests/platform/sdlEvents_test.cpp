/*
 * Feeds made-up SDL events through SdlEvents and checks what arrives in Input and Device. The
 * fixture opens a window on SDL's dummy video driver, and send() queues an event and runs one
 * frame: pump() first, then input.update(), so a test can look at the result right away. Places
 * are expected in pixels of the screen with the origin at the bottom left, while SDL counts from
 * the top left in units of the window or in fractions of it.
 */
#include "platform/input/sdlEvents.h"

#define SDL_MAIN_HANDLED
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "platform/device/device.h"
#include "platform/input/input.h"
#include "platform/log.h"

using namespace platform;

namespace {

/// A window of a driver that shows nothing, and the events that it would send.
class SdlEventsTest : public testing::Test {
protected:
    void SetUp() override {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");  // this window never has the focus
        ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
        window = SDL_CreateWindow("test", 0, 0, 800, 400, 0);
        device.setScreenSize(1600, 800);  // a fine screen: two pixels to each unit of the window
        events = std::make_unique<SdlEvents>(input, device);
        // Takes in whatever the creation of the window has queued before a test sends its own
        // events.
        frame();
    }
    void TearDown() override {
        // Has to go while SDL and the window still exist; as a member it would otherwise outlive
        // this method.
        events.reset();
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    void frame() {
        events->pump();
        input.update(0.02f);
    }
    void send(SDL_Event event, Uint32 type) {
        event.type = type;
        SDL_PushEvent(&event);
        frame();
    }
    void sendKey(SDL_Scancode code, bool down) {
        SDL_Event event{};
        // Only the scancode is set, so a key must be recognized by its place on the keyboard and
        // not by its letter.
        event.key.keysym.scancode = code;
        send(event, down ? SDL_KEYDOWN : SDL_KEYUP);
    }

    Log log;
    Device device{log};
    Input input;
    SDL_Window* window = nullptr;
    std::unique_ptr<SdlEvents> events;
};

}  // namespace

TEST_F(SdlEventsTest, KeysKeepTheirPlaces) {
    const std::pair<SDL_Scancode, Key> keys[]{{SDL_SCANCODE_W, Key::w},           {SDL_SCANCODE_Z, Key::z},
                                              {SDL_SCANCODE_9, Key::digit9},      {SDL_SCANCODE_0, Key::digit0},
                                              {SDL_SCANCODE_F12, Key::f12},       {SDL_SCANCODE_LEFT, Key::leftArrow},
                                              {SDL_SCANCODE_ESCAPE, Key::escape}, {SDL_SCANCODE_VOLUMEUP, Key::other}};
    for (const auto& [code, key] : keys) {
        sendKey(code, true);
        EXPECT_TRUE(input.wentDown(key)) << SDL_GetScancodeName(code);
        sendKey(code, false);
        EXPECT_FALSE(input.isHeld(key)) << SDL_GetScancodeName(code);
    }
}

TEST_F(SdlEventsTest, MouseAndFingersPointFromTheBottomLeftInPixels) {
    SDL_Event event{};
    event.button.windowID = SDL_GetWindowID(window);
    event.button.button = SDL_BUTTON_LEFT;
    // Two pixels to a unit make (200, 100) from the top (400, 200), which is 800 - 200 = 600 from
    // the bottom.
    event.button.x = 200;
    event.button.y = 100;
    send(event, SDL_MOUSEBUTTONDOWN);
    ASSERT_EQ(input.touches().size(), 1u);
    EXPECT_EQ(input.touches()[0].position, glm::vec2(400, 600));
    send(event, SDL_MOUSEBUTTONUP);
    // Gives the lifted button one more frame, so that its touch is gone before the finger comes.
    frame();
    event = {};
    // SDL's number for a finger can be anything; Input counts from 0. A quarter of 1600 by 800 is
    // again (400, 200) from the top.
    event.tfinger.fingerId = 77777;
    event.tfinger.x = 0.25f;
    event.tfinger.y = 0.25f;
    send(event, SDL_FINGERDOWN);
    ASSERT_EQ(input.touches().size(), 1u);
    EXPECT_EQ(input.touches()[0].finger, 0);
    EXPECT_EQ(input.touches()[0].position, glm::vec2(400, 600));
}

TEST_F(SdlEventsTest, WindowAndText) {
    sendKey(SDL_SCANCODE_W, true);
    SDL_Event event{};
    // No key up follows a lost focus, so W has to be released by this event alone.
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    send(event, SDL_WINDOWEVENT);
    EXPECT_FALSE(input.isHeld(Key::w));
    std::vector<bool> told;
    events->onAway = [&](bool isAway) { told.push_back(isAway); };
    // The second minimizing changes nothing and must not be told again.
    for (auto kind : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
        event.window.event = static_cast<Uint8>(kind);
        send(event, SDL_WINDOWEVENT);
    }
    EXPECT_EQ(told, (std::vector<bool>{true, false}));
    input.setTextInput(true);
    // SDL's text input follows the wish in Input only with a frame; switching it off likewise
    // takes effect in the frame that the quit event brings.
    frame();
    EXPECT_TRUE(SDL_IsTextInputActive());
    event = {};
    SDL_strlcpy(event.text.text, "\xC3\xA9", sizeof event.text.text);
    send(event, SDL_TEXTINPUT);
    EXPECT_EQ(input.typedText(), "\xC3\xA9");
    input.setTextInput(false);
    EXPECT_FALSE(device.quitRequested());
    send({}, SDL_QUIT);
    EXPECT_FALSE(SDL_IsTextInputActive());
    EXPECT_TRUE(device.quitRequested());
}

TEST_F(SdlEventsTest, GamepadsComeAndGo) {
    // A joystick without hardware, with as many axes and buttons as a controller has and no hats.
    // The pad becomes device 0 beside the keyboard.
    const int index = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX,
                                                SDL_CONTROLLER_BUTTON_MAX, 0);
    ASSERT_GE(index, 0) << SDL_GetError();
    frame();
    EXPECT_EQ(input.devices(), (std::vector{Input::keyboard, 0}));
    SDL_Joystick* joystick = SDL_JoystickOpen(index);
    SDL_JoystickSetVirtualButton(joystick, SDL_CONTROLLER_BUTTON_A, 1);
    // SDL counts this axis downwards, so its lowest value must read as +1. The 2000 of 32767 on
    // the other stick, about 0.06, must read as exactly 0.
    SDL_JoystickSetVirtualAxis(joystick, SDL_CONTROLLER_AXIS_LEFTY, -32767);
    SDL_JoystickSetVirtualAxis(joystick, SDL_CONTROLLER_AXIS_RIGHTX, 2000);
    frame();
    frame();
    EXPECT_TRUE(input.isHeld(0, PadButton::south));
    EXPECT_NEAR(input.stick(0, Stick::left).y, 1, 0.01f) << "pushed away from the player is up";
    EXPECT_EQ(input.stick(0, Stick::right), glm::vec2(0)) << "nearly at rest";
    SDL_JoystickClose(joystick);
    SDL_JoystickDetachVirtual(index);
    frame();
    EXPECT_EQ(input.devices(), std::vector{Input::keyboard});
}
