#pragma once

#include <array>
#include <bitset>
#include <functional>
#include <glm/vec2.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "platform/input/key.h"

namespace platform {

class InputActionMap;

enum class TouchPhase { began, moved, stationary, ended };

/// A finger on the screen. The mouse button is finger 0.
struct Touch {
    int finger = 0;
    TouchPhase phase = TouchPhase::began;
    glm::vec2 position{};  ///< pixels, origin bottom left
    glm::vec2 delta{};     ///< pixels since this finger's last report
    float deltaTime = 0;   ///< seconds since this finger's last report
};

/// Everything that the player's hands do. Events are fed at any time (by the window's events or by a test) and take
/// effect in update(), once at the beginning of each frame; the action maps call back from there.
class Input {
public:
    Input() = default;
    Input(const Input&) = delete;  // waiting events and action maps hold on to it
    Input& operator=(const Input&) = delete;

    static constexpr int keyboard = -1;  ///< the keyboard in the list of devices; gamepads count from 0

    // ---- What happened, for the rules

    bool isHeld(Key key) const { return keys_[index(key)]; }
    bool wentDown(Key key) const { return keysDown_[index(key)]; }  ///< in this frame
    bool isHeld(int pad, PadButton button) const;
    bool wentDown(int pad, PadButton button) const;
    glm::vec2 stick(int pad, Stick stick) const;    ///< each axis -1..1, up is positive
    float trigger(int pad, Trigger trigger) const;  ///< 0..1

    /// "Horizontal" and "Vertical", -1..1, from arrow keys, WASD and left sticks.
    float axis(std::string_view name) const;
    /// Both axes, and the crosses of the gamepads.
    glm::vec2 way() const;

    /// In the order in which the fingers came down; a finger that ended stays for that frame.
    const std::vector<Touch>& touches() const { return touches_; }
    glm::vec2 pointer() const { return pointer_; }  ///< last place of mouse or finger, pixels, origin bottom left
    float wheel() const { return wheel_; }          ///< notches turned in this frame, away from the player is positive

    /// Keyboard (as long as there is one) and gamepads.
    const std::vector<int>& devices() const { return devices_; }
    int deviceInHand() const { return deviceInHand_; }  ///< whose keys or sticks were used last

    // ---- Text fields

    /// While text input is on, keys write into typedText() and do not reach the action maps.
    void setTextInput(bool on);
    bool textInput() const { return textInput_; }
    /// What was typed in this frame in UTF-8; '\b' takes back a character, '\n' ends the line.
    const std::string& typedText() const { return typed_; }

    // ---- Events, fed by the window or by a test

    void pressKey(Key key);
    void releaseKey(Key key);
    void typeText(std::string_view text);

    void touch(int finger, TouchPhase phase, glm::vec2 position);
    void mouseMoved(glm::vec2 position);
    /// The right button puts down finger 0 and, mirrored across the screen's middle, finger 1: both hands at once.
    void mouseButton(bool right, bool pressed, glm::vec2 position);
    /// Besides wheel(), two fingers pinch around the pointer for some frames.
    void mouseWheel(float notches);

    void connectKeyboard(bool connected);
    void connectPad(int pad);
    void disconnectPad(int pad);
    void pressButton(int pad, PadButton button);
    void releaseButton(int pad, PadButton button);
    void moveStick(int pad, Stick stick, glm::vec2 position);  ///< up is positive
    void moveTrigger(int pad, Trigger trigger, float amount);

    /// The window lost the focus: everything held is let go.
    void loseFocus();

    // ---- For the game loop

    void setScreenWidth(float pixels) { screenWidth_ = pixels; }
    /// Takes in all events since the last frame and calls the action maps back. Real time in seconds.
    void update(float realSeconds);

private:
    friend class InputActionMap;

    using Keys = std::bitset<static_cast<size_t>(Key::count)>;
    struct Pad {
        explicit Pad(int number) : id(number) {}
        int id;
        std::bitset<static_cast<size_t>(PadButton::count)> held, down;
        std::array<glm::vec2, static_cast<size_t>(Stick::count)> sticks{};
        std::array<float, static_cast<size_t>(Trigger::count)> triggers{};
    };
    struct TouchEvent {
        int finger;
        TouchPhase phase;
        glm::vec2 position;
    };

    static constexpr size_t index(auto name) { return static_cast<size_t>(name); }

    Pad& pad(int id);
    const Pad* findPad(int id) const;
    glm::vec2 mirrored(glm::vec2 position) const { return {screenWidth_ - position.x, position.y}; }
    void forgetLastFrame(float realSeconds);
    bool applyTouch(const TouchEvent& event);
    void pinch();
    void refreshMaps();

    Keys keys_, keysDown_;
    Keys actionKeys_;     // held keys that the action maps see: not those that went down while text was typed
    int keyPresses_ = 0;  // so that "any key" tells a further key from the one that is still held
    std::vector<Pad> pads_;
    std::vector<int> devices_{keyboard};
    int deviceInHand_ = keyboard;
    std::vector<Touch> touches_;
    std::vector<TouchEvent> waitingTouches_;  // a finger shows one beginning or end a frame, however fast it is
    glm::vec2 pointer_{};
    bool leftButton_ = false, rightButton_ = false;
    float wheel_ = 0;
    float pinchLeft_ = 0;    // pixels that the wheel's two fingers have still to move apart
    float pinchSpread_ = 0;  // pixels between them; 0: none on the screen
    std::string typed_;
    bool textInput_ = false;
    float screenWidth_ = 1280;
    std::vector<std::function<void()>> events_;
    std::vector<InputActionMap*> maps_;  // the enabled ones
};

}  // namespace platform
