/*
 * Drains SDL's event queue once a frame and turns it into calls on Input and Device. pump() first
 * matches SDL's text input to what Input wants, then passes the events to State::handle, which
 * picks a translation by type. A change of visibility, the screen width and a waiting haptic
 * follow once the queue is empty. State holds the open controllers and the touching fingers under
 * SDL's ids, with the small numbers the game knows them by. Positions reach the game in pixels
 * counted from the bottom.
 */
#include "platform/input/sdlEvents.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <map>

#include "platform/device/device.h"
#include "platform/input/input.h"

namespace platform {

namespace {

// Goes by scancode, the place of a key on the board, so the keyboard layout doesn't matter. Rows
// of neighbouring keys are computed, others are looked up, and a key found in neither way becomes
// Key::other.
Key keyOf(SDL_Scancode code) {
    // SDL puts 0 after 9, so it is looked up here instead of being counted from digit1.
    static const std::map<SDL_Scancode, Key> named{
        {SDL_SCANCODE_0, Key::digit0},          {SDL_SCANCODE_UP, Key::upArrow},
        {SDL_SCANCODE_DOWN, Key::downArrow},    {SDL_SCANCODE_LEFT, Key::leftArrow},
        {SDL_SCANCODE_RIGHT, Key::rightArrow},  {SDL_SCANCODE_SPACE, Key::space},
        {SDL_SCANCODE_RETURN, Key::enter},      {SDL_SCANCODE_KP_ENTER, Key::enter},
        {SDL_SCANCODE_ESCAPE, Key::escape},     {SDL_SCANCODE_AC_BACK, Key::escape},
        {SDL_SCANCODE_TAB, Key::tab},           {SDL_SCANCODE_BACKSPACE, Key::backspace},
        {SDL_SCANCODE_DELETE, Key::deleteKey},  {SDL_SCANCODE_HOME, Key::home},
        {SDL_SCANCODE_END, Key::end},           {SDL_SCANCODE_LSHIFT, Key::leftShift},
        {SDL_SCANCODE_RSHIFT, Key::rightShift}, {SDL_SCANCODE_LCTRL, Key::leftCtrl},
        {SDL_SCANCODE_RCTRL, Key::rightCtrl},   {SDL_SCANCODE_LALT, Key::leftAlt},
        {SDL_SCANCODE_RALT, Key::rightAlt}};
    // Key must list its letters, digit1 to digit9 and f1 to f12 in unbroken runs, as SDL does:
    // SDL_SCANCODE_C lies 2 after SDL_SCANCODE_A and so becomes Key::a plus 2.
    const auto inRow = [&](SDL_Scancode from, Key first) {
        return static_cast<Key>(static_cast<int>(first) + code - from);
    };
    if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z) return inRow(SDL_SCANCODE_A, Key::a);
    if (code >= SDL_SCANCODE_1 && code <= SDL_SCANCODE_9) return inRow(SDL_SCANCODE_1, Key::digit1);
    if (code >= SDL_SCANCODE_F1 && code <= SDL_SCANCODE_F12) return inRow(SDL_SCANCODE_F1, Key::f1);
    const auto found = named.find(code);
    return found == named.end() ? Key::other : found->second;
}

// handle() drops a button that has no row here, such as the guide button.
constexpr std::pair<SDL_GameControllerButton, PadButton> buttons[]{
    {SDL_CONTROLLER_BUTTON_A, PadButton::south},
    {SDL_CONTROLLER_BUTTON_B, PadButton::east},
    {SDL_CONTROLLER_BUTTON_X, PadButton::west},
    {SDL_CONTROLLER_BUTTON_Y, PadButton::north},
    {SDL_CONTROLLER_BUTTON_START, PadButton::start},
    {SDL_CONTROLLER_BUTTON_BACK, PadButton::select},
    {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, PadButton::leftShoulder},
    {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, PadButton::rightShoulder},
    {SDL_CONTROLLER_BUTTON_LEFTSTICK, PadButton::leftStick},
    {SDL_CONTROLLER_BUTTON_RIGHTSTICK, PadButton::rightStick},
    {SDL_CONTROLLER_BUTTON_DPAD_UP, PadButton::up},
    {SDL_CONTROLLER_BUTTON_DPAD_DOWN, PadButton::down},
    {SDL_CONTROLLER_BUTTON_DPAD_LEFT, PadButton::left},
    {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, PadButton::right}};

/// A stick at rest is never quite in the middle, and worn ones never reach the rim.
glm::vec2 withoutDeadZone(glm::vec2 raw) {
    // Lengths from rest to rim are stretched to 0..1 while the direction stays: (0.525, 0) has
    // length 0.525, (0.525 - 0.125) / 0.8 is 0.5, and the result is (0.5, 0).
    constexpr float rest = 0.125f, rim = 0.925f;
    const float length = std::hypot(raw.x, raw.y);
    // This also keeps a length of zero away from the division below.
    if (length <= rest) return {};
    // The cap holds the result within the unit circle, even for a corner such as (1, 1) with its
    // length of 1.41.
    return raw * (std::min((length - rest) / (rim - rest), 1.0f) / length);
}

float axisOf(SDL_GameController* controller, SDL_GameControllerAxis axis) {
    // SDL's range is -32768..32767, so the lowest value lands a hair below -1. Triggers run from 0
    // to 1.
    return static_cast<float>(SDL_GameControllerGetAxis(controller, axis)) / 32767.0f;
}

}  // namespace

struct SdlEvents::State {
    struct Controller {
        SDL_GameController* handle;
        int pad;
    };

    Input& input;
    Device& device;
    // Each handle is open from plugIn() until unplug() or the destructor closes it.
    std::map<SDL_JoystickID, Controller> controllers;
    std::map<SDL_FingerID, int> fingers;  // the game's numbers: the smallest free one from 0
    // isAway follows the window events, toldAway is what onAway last heard. pump() compares them
    // after the queue is empty, so a window minimised and restored within one frame causes no
    // call.
    bool isAway = false, toldAway = false;

    // Counts up from 0 until no entry has the number: with 0 and 2 taken it gives 1. The caller
    // says where in an entry the number stands, so controllers and fingers share it.
    template <class Map, class Number>
    static int smallestFree(const Map& taken, const Number& numberOf) {
        int number = 0;
        while (std::any_of(taken.begin(), taken.end(), [&](const auto& entry) { return numberOf(entry) == number; }))
            ++number;
        return number;
    }

    /// Window coordinates count from the top and may be coarser than pixels.
    glm::vec2 pixels(Uint32 windowId, int x, int y) const {
        // A window that no longer exists leaves the size at 0, and the position becomes (0, 0)
        // instead of a division by zero.
        int width = 0, height = 0;
        if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
        if (width <= 0 || height <= 0) return {};
        // Scaled by the share of the window: in a window 600 high on a screen of 1200 pixels, y =
        // 150 gives (1 - 0.25) * 1200 = 900.
        return {static_cast<float>(x) / static_cast<float>(width) * static_cast<float>(device.screenWidth()),
                (1 - static_cast<float>(y) / static_cast<float>(height)) * static_cast<float>(device.screenHeight())};
    }

    void handle(const SDL_Event& event);
    void handleWindow(const SDL_WindowEvent& event);
    void handleFinger(const SDL_TouchFingerEvent& event);
    void plugIn(int joystick);
    void unplug(SDL_JoystickID id);
    void moveAxis(const Controller& controller, Uint8 axis);
    void rumble(Haptic strength);
};

void SdlEvents::State::handleWindow(const SDL_WindowEvent& event) {
    // Losing focus isn't being away: the window may still be in view, so isAway stays as it is.
    if (event.event == SDL_WINDOWEVENT_FOCUS_LOST) input.loseFocus();
    if (event.event == SDL_WINDOWEVENT_MINIMIZED || event.event == SDL_WINDOWEVENT_HIDDEN) isAway = true;
    if (event.event == SDL_WINDOWEVENT_RESTORED || event.event == SDL_WINDOWEVENT_SHOWN) isAway = false;
    if (event.event != SDL_WINDOWEVENT_SIZE_CHANGED) return;
    // The event gives window coordinates, which serve only if the window can't be found; otherwise
    // the drawable size in pixels replaces them.
    int width = event.data1, height = event.data2;
    if (SDL_Window* window = SDL_GetWindowFromID(event.windowID)) SDL_GL_GetDrawableSize(window, &width, &height);
    device.setScreenSize(width, height);
}

void SdlEvents::State::handleFinger(const SDL_TouchFingerEvent& event) {
    // SDL gives touches as shares of the window from 0 to 1, so no window size is needed here as
    // it is in pixels().
    const glm::vec2 position{event.x * static_cast<float>(device.screenWidth()),
                             (1 - event.y) * static_cast<float>(device.screenHeight())};
    const auto number = [](const auto& entry) { return entry.second; };
    // The free number is worked out before the insertion and is used only for a new finger; a
    // known one keeps what it has.
    const int finger = fingers.try_emplace(event.fingerId, smallestFree(fingers, number)).first->second;
    // The number was copied above, so the end of the touch still carries it. From here it is free:
    // with fingers 0 and 1 down, lifting 0 lets the next finger be 0 while 1 stays 1.
    if (event.type == SDL_FINGERUP) fingers.erase(event.fingerId);
    input.touch(finger,
                event.type == SDL_FINGERDOWN ? TouchPhase::began
                : event.type == SDL_FINGERUP ? TouchPhase::ended
                                             : TouchPhase::moved,
                position);
}

void SdlEvents::State::plugIn(int joystick) {
    // The argument is a device index, good only for opening. Later events name the controller by
    // its instance id, which is therefore the key of the map.
    SDL_GameController* handle = SDL_GameControllerOpen(joystick);
    if (!handle) return;
    const SDL_JoystickID id = SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(handle));
    // SDL counts how often a controller is opened, so this close takes back the extra opening and
    // leaves the stored handle usable.
    if (controllers.contains(id)) return SDL_GameControllerClose(handle);
    // A pad number is used again after unplugging: if pad 0 of two goes, the next controller
    // becomes pad 0 and pad 1 keeps its number.
    const int pad = smallestFree(controllers, [](const auto& entry) { return entry.second.pad; });
    controllers[id] = {handle, pad};
    input.connectPad(pad);
}

void SdlEvents::State::unplug(SDL_JoystickID id) {
    const auto found = controllers.find(id);
    if (found == controllers.end()) return;
    // The pad number and the handle are read from the entry, so it has to be erased last.
    input.disconnectPad(found->second.pad);
    SDL_GameControllerClose(found->second.handle);
    controllers.erase(found);
}

// An event names a single axis, but the dead zone needs the length of both. The current values are
// therefore read from the handle, and the value in the event isn't used.
void SdlEvents::State::moveAxis(const Controller& controller, Uint8 axis) {
    const auto stick = [&](SDL_GameControllerAxis x, SDL_GameControllerAxis y) {
        // SDL's y grows downwards; the minus makes up positive.
        return withoutDeadZone({axisOf(controller.handle, x), -axisOf(controller.handle, y)});
    };
    switch (axis) {
        case SDL_CONTROLLER_AXIS_LEFTX:
        case SDL_CONTROLLER_AXIS_LEFTY:
            input.moveStick(controller.pad, Stick::left, stick(SDL_CONTROLLER_AXIS_LEFTX, SDL_CONTROLLER_AXIS_LEFTY));
            break;
        case SDL_CONTROLLER_AXIS_RIGHTX:
        case SDL_CONTROLLER_AXIS_RIGHTY:
            input.moveStick(controller.pad, Stick::right,
                            stick(SDL_CONTROLLER_AXIS_RIGHTX, SDL_CONTROLLER_AXIS_RIGHTY));
            break;
        case SDL_CONTROLLER_AXIS_TRIGGERLEFT:
            input.moveTrigger(controller.pad, Trigger::left,
                              axisOf(controller.handle, SDL_CONTROLLER_AXIS_TRIGGERLEFT));
            break;
        case SDL_CONTROLLER_AXIS_TRIGGERRIGHT:
            input.moveTrigger(controller.pad, Trigger::right,
                              axisOf(controller.handle, SDL_CONTROLLER_AXIS_TRIGGERRIGHT));
            break;
        default:
            break;
    }
}

// The strength is used as an index, so Haptic's values must be 0, 1 and 2 in the order of these
// tables. Both motors get the same force, where 0xFFFF is the full one.
void SdlEvents::State::rumble(Haptic strength) {
    static constexpr Uint16 force[]{0x3000, 0x7000, 0xFFFF};
    static constexpr Uint32 milliseconds[]{60, 100, 160};
    const auto index = static_cast<size_t>(strength);
    for (const auto& [id, controller] : controllers)
        SDL_GameControllerRumble(controller.handle, force[index], force[index], milliseconds[index]);
}

void SdlEvents::State::handle(const SDL_Event& event) {
    // Null for a controller that isn't open here. The pointer leads into the map and holds until
    // that entry is erased.
    const auto padOf = [&](SDL_JoystickID id) {
        const auto found = controllers.find(id);
        return found == controllers.end() ? nullptr : &found->second;
    };
    switch (event.type) {
        case SDL_QUIT:
            device.quit();
            break;
        case SDL_WINDOWEVENT:
            handleWindow(event.window);
            break;
        case SDL_KEYDOWN:
            input.pressKey(keyOf(event.key.keysym.scancode));
            break;
        case SDL_KEYUP:
            input.releaseKey(keyOf(event.key.keysym.scancode));
            break;
        case SDL_TEXTINPUT:
            input.typeText(event.text.text);
            break;
        case SDL_MOUSEMOTION:
            input.mouseMoved(pixels(event.motion.windowID, event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            // Other buttons, such as the middle one, are dropped.
            if (event.button.button == SDL_BUTTON_LEFT || event.button.button == SDL_BUTTON_RIGHT)
                input.mouseButton(event.button.button == SDL_BUTTON_RIGHT, event.type == SDL_MOUSEBUTTONDOWN,
                                  pixels(event.button.windowID, event.button.x, event.button.y));
            break;
        case SDL_MOUSEWHEEL:
            input.mouseWheel(static_cast<float>(event.wheel.y));
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            handleFinger(event.tfinger);
            break;
        case SDL_CONTROLLERDEVICEADDED:
            // Here `which` is a device index, but in the removal below it is an instance id.
            plugIn(event.cdevice.which);
            break;
        case SDL_CONTROLLERDEVICEREMOVED:
            unplug(event.cdevice.which);
            break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            if (const Controller* controller = padOf(event.cbutton.which))
                for (const auto& [theirs, ours] : buttons)
                    if (theirs == event.cbutton.button)
                        event.type == SDL_CONTROLLERBUTTONDOWN ? input.pressButton(controller->pad, ours)
                                                               : input.releaseButton(controller->pad, ours);
            break;
        case SDL_CONTROLLERAXISMOTION:
            if (const Controller* controller = padOf(event.caxis.which)) moveAxis(*controller, event.caxis.axis);
            break;
        default:
            break;
    }
}

SdlEvents::SdlEvents(Input& input, Device& device) : state_(new State{input, device, {}, {}}) {
    // A finger is a finger and the mouse is the mouse: neither plays the other as well.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // Controllers that are already plugged in are announced as added too, so the first pump()
    // opens them and no search is needed here.
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    device.browser = [](const std::string& address) { SDL_OpenURL(address.c_str()); };
    // SDL may begin with text input switched on; from here pump() switches it as Input asks.
    SDL_StopTextInput();
    // A machine that draws keys on its screen has no others, until one is pressed.
    if (SDL_HasScreenKeyboardSupport()) input.connectKeyboard(false);
}

// Handles must be closed while the subsystem still runs. The destructor stands in this file
// because unique_ptr needs the whole State to delete it.
SdlEvents::~SdlEvents() {
    for (const auto& [id, controller] : state_->controllers) SDL_GameControllerClose(controller.handle);
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void SdlEvents::pump() {
    // SDL is called only on a difference, and before polling, so that the switch already holds for
    // the events read below.
    if (state_->input.textInput() != static_cast<bool>(SDL_IsTextInputActive()))
        state_->input.textInput() ? SDL_StartTextInput() : SDL_StopTextInput();
    SDL_Event event;
    while (SDL_PollEvent(&event)) state_->handle(event);
    if (state_->isAway != state_->toldAway) {
        state_->toldAway = state_->isAway;
        if (onAway) onAway(state_->isAway);
    }
    // Comes after the events, so a resize counts in the same frame.
    state_->input.setScreenWidth(static_cast<float>(state_->device.screenWidth()));
    if (const auto haptic = state_->device.takeHaptic()) state_->rumble(*haptic);
}

}  // namespace platform
