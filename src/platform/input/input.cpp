/*
 * Collects what keyboard, pads, mouse and fingers do, and turns it into a state that holds still
 * for a frame. Most calls only queue an event; update first forgets what was true for one frame,
 * then runs the queue in order of arrival and lets the action maps look after each event. Touches
 * have a queue of their own, since a finger may have to wait a frame. Mouse buttons and the wheel
 * are turned into fingers, so they reach the game as touches.
 */
#include "platform/input/input.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "platform/input/inputActions.h"

namespace platform {

namespace {

// The two fingers that the wheel puts down. They are never seen to begin or end, so they start nothing and drag
// nothing; whoever measures the distance between two fingers sees it change.
constexpr int firstPinchFinger = 100;
constexpr float pinchPerNotch = 0.05f;  // of the screen's width
constexpr float pinchPerFrame = 0.02f;
constexpr float pinchStart = 0.3f;
constexpr float pinchClosest = 0.05f;

constexpr float trembling = 0.5f;  // a stick that is moved less may lie untouched

constexpr char leaveText = '\x1b';  // what the escape key types

template <class List>
void eraseValue(List& list, const typename List::value_type& value) {
    list.erase(std::remove(list.begin(), list.end(), value), list.end());
}

}  // namespace

// ---- What happened

const Input::Pad* Input::findPad(int id) const {
    const auto found = std::find_if(pads_.begin(), pads_.end(), [&](const Pad& pad) { return pad.id == id; });
    return found == pads_.end() ? nullptr : &*found;
}

// A pad that is not connected answers like one that nobody touches; the other queries by pad do
// the same.
bool Input::isHeld(int pad, PadButton button) const {
    const Pad* found = findPad(pad);
    return found && found->held[index(button)];
}

bool Input::wentDown(int pad, PadButton button) const {
    const Pad* found = findPad(pad);
    return found && found->down[index(button)];
}

glm::vec2 Input::stick(int pad, Stick stick) const {
    const Pad* found = findPad(pad);
    return found ? found->sticks[index(stick)] : glm::vec2{};
}

float Input::trigger(int pad, Trigger trigger) const {
    const Pad* found = findPad(pad);
    return found ? found->triggers[index(trigger)] : 0;
}

// Adds the keys and the left sticks of all pads, then limits the sum, so opposite keys cancel out
// and a key with a stick gives no more than 1. While text is typed, keysDown_ is left out, as it
// may still hold a key pressed earlier in the frame. An unknown name gives 0.
float Input::axis(std::string_view name) const {
    // A tap that begins and ends between two frames counts for one.
    const Keys pressed = textInput_ ? actionKeys_ : actionKeys_ | keysDown_;
    const auto held = [&](Key arrow, Key letter) { return pressed[index(arrow)] || pressed[index(letter)]; };
    const bool horizontal = name == "Horizontal";
    if (!horizontal && name != "Vertical") return 0;
    float value = horizontal ? static_cast<float>(held(Key::rightArrow, Key::d) - held(Key::leftArrow, Key::a))
                             : static_cast<float>(held(Key::upArrow, Key::w) - held(Key::downArrow, Key::s));
    for (const Pad& pad : pads_) {
        const glm::vec2 stick = pad.sticks[index(Stick::left)];
        value += horizontal ? stick.x : stick.y;
    }
    return std::clamp(value, -1.0f, 1.0f);
}

// Adds the four direction buttons to the axes and limits again: a stick at 0.6 with the right
// button gives 1, with the left button -0.4.
glm::vec2 Input::way() const {
    glm::vec2 way(axis("Horizontal"), axis("Vertical"));
    for (const Pad& pad : pads_) {
        const auto pressed = pad.held | pad.down;
        const auto towards = [&](PadButton one, PadButton other) {
            return static_cast<float>(pressed[index(one)] - pressed[index(other)]);
        };
        way += glm::vec2(towards(PadButton::right, PadButton::left), towards(PadButton::up, PadButton::down));
    }
    return glm::clamp(way, glm::vec2(-1), glm::vec2(1));
}

// ---- Text fields

void Input::setTextInput(bool on) {
    // Keys held at this moment stop acting, and do so until they are released and pressed anew,
    // because pressKey passes over a key that is already in keys_.
    if (on && !textInput_) actionKeys_.reset();
    textInput_ = on;
}

void Input::typeText(std::string_view text) {
    // Keeps a copy of the text, as the view may no longer be valid when the event runs.
    events_.push_back([this, typed = std::string(text)] {
        if (textInput_) typed_ += typed;
    });
}

// ---- Keys

void Input::pressKey(Key key) {
    events_.push_back([this, key] {
        // These three stand before the check for repeats, so holding backspace goes on deleting.
        if (textInput_ && key == Key::backspace) typed_ += '\b';
        if (textInput_ && key == Key::enter) typed_ += '\n';
        if (textInput_ && key == Key::escape) typed_ += leaveText;
        if (keys_[index(key)]) return;  // only the keyboard's own repeat
        deviceInHand_ = keyboard;
        connectKeyboard(true);
        keys_.set(index(key));
        // The key is noted as held but triggers no action, not even after the text field has
        // closed.
        if (textInput_) return;
        keysDown_.set(index(key));
        actionKeys_.set(index(key));
        ++keyPresses_;
    });
}

void Input::releaseKey(Key key) {
    events_.push_back([this, key] {
        // keysDown_ keeps the key until the next frame, so a tap within one frame is not lost.
        keys_.reset(index(key));
        actionKeys_.reset(index(key));
    });
}

void Input::connectKeyboard(bool connected) {
    // Removing it first keeps the keyboard in the list once at most, and always at the front.
    eraseValue(devices_, keyboard);
    if (connected) devices_.insert(devices_.begin(), keyboard);
}

// ---- Gamepads

Input::Pad& Input::pad(int id) {
    // Finds the first pad whose id is not smaller, which is either the wanted one or the place to
    // insert it. So pads_ stays sorted by id, while devices_ takes pads in the order they
    // appeared. Any event from an unknown pad connects it.
    auto place = std::find_if(pads_.begin(), pads_.end(), [&](const Pad& pad) { return pad.id >= id; });
    if (place != pads_.end() && place->id == id) return *place;
    devices_.push_back(id);
    return *pads_.emplace(place, id);
}

void Input::connectPad(int id) {
    events_.push_back([this, id] { pad(id); });
}

void Input::disconnectPad(int id) {
    events_.push_back([this, id] {
        std::erase_if(pads_, [&](const Pad& pad) { return pad.id == id; });
        if (deviceInHand_ == id) deviceInHand_ = keyboard;
        eraseValue(devices_, id);
    });
}

void Input::pressButton(int id, PadButton button) {
    events_.push_back([this, id, button] {
        deviceInHand_ = id;
        pad(id).held.set(index(button));
        // Releasing clears only `held`, so a press and release in the same frame still shows in
        // `down`.
        pad(id).down.set(index(button));
    });
}

void Input::releaseButton(int id, PadButton button) {
    events_.push_back([this, id, button] { pad(id).held.reset(index(button)); });
}

void Input::moveStick(int id, Stick stick, glm::vec2 position) {
    events_.push_back([this, id, stick, position] {
        // Small movements are stored too, but do not make this the device in hand.
        if (glm::length(position) > trembling) deviceInHand_ = id;
        pad(id).sticks[index(stick)] = position;
    });
}

void Input::moveTrigger(int id, Trigger trigger, float amount) {
    events_.push_back([this, id, trigger, amount] { pad(id).triggers[index(trigger)] = amount; });
}

// ---- Fingers and mouse

void Input::touch(int finger, TouchPhase phase, glm::vec2 position) {
    waitingTouches_.push_back({finger, phase, position});
}

void Input::mouseMoved(glm::vec2 position) {
    pointer_ = position;
    // Finger 0 stands for the mouse while either button is down; the right button adds finger 1 on
    // the mirrored side.
    if (leftButton_ || rightButton_) touch(0, TouchPhase::moved, position);
    if (rightButton_) touch(1, TouchPhase::moved, mirrored(position));
}

void Input::mouseButton(bool right, bool pressed, glm::vec2 position) {
    const bool before = leftButton_ || rightButton_;
    pointer_ = position;
    (right ? rightButton_ : leftButton_) = pressed;
    const bool after = leftButton_ || rightButton_;
    const TouchPhase phase = pressed ? TouchPhase::began : TouchPhase::ended;
    // Pressing the right button while the left is held starts finger 1 alone, and finger 0 ends
    // only when both buttons are up.
    if (before != after) touch(0, phase, position);
    if (right) touch(1, phase, mirrored(position));
}

void Input::mouseWheel(float notches) {
    events_.push_back([this, notches] {
        wheel_ += notches;
        pinchLeft_ += notches * pinchPerNotch * screenWidth_;
    });
}

/// False when the finger has already begun or ended in this frame, so that the event has to wait for the next one.
bool Input::applyTouch(const TouchEvent& event) {
    const auto known = std::find_if(touches_.begin(), touches_.end(),
                                    [&](const Touch& touch) { return touch.finger == event.finger; });
    // A move without a beginning starts the touch, and an end for a finger that is not down is
    // dropped.
    if (known == touches_.end()) {
        if (event.phase != TouchPhase::ended)
            touches_.push_back({event.finger, TouchPhase::began, event.position, {}, 0});
        return true;
    }
    // A quick tap therefore begins in one frame and ends in the next, so that both can be seen.
    if (known->phase == TouchPhase::began || known->phase == TouchPhase::ended) return false;
    if (event.phase == TouchPhase::began) return true;  // it is down already
    // Several moves in one frame add up to one delta.
    known->delta += event.position - known->position;
    known->position = event.position;
    known->phase = event.phase;
    return true;
}

// Works off pinchLeft_ a piece per frame. At a width of 1000 pixels, one notch asks for 50: the
// fingers go down 300 apart, spread by 20, 20 and 10 in the following frames, and are lifted when
// nothing is left.
void Input::pinch() {
    const float step = std::clamp(pinchLeft_, -pinchPerFrame * screenWidth_, pinchPerFrame * screenWidth_);
    const bool wasDown = pinchSpread_ > 0;
    if (!wasDown)
        pinchSpread_ = pinchStart * screenWidth_;
    else if (step == 0 || pinchSpread_ + step < pinchClosest * screenWidth_)
        pinchSpread_ = 0;  // done, or lifted to start anew further apart
    else
        pinchSpread_ += step, pinchLeft_ -= step;
    // Lifted fingers are absent for this frame. If some distance is left, the next call puts them
    // down again at the starting spread.
    if (pinchSpread_ == 0) return;
    for (int side : {-1, 1}) {
        // Each finger takes half the spread and half the step, so the pointer stays in the middle.
        const float away = static_cast<float>(side) * 0.5f;
        touches_.push_back({firstPinchFinger + (side > 0),
                            wasDown ? TouchPhase::moved : TouchPhase::stationary,
                            pointer_ + glm::vec2{away * pinchSpread_, 0},
                            {wasDown ? away * step : 0, 0},
                            0});
    }
}

// ---- The frame

void Input::loseFocus() {
    std::vector<TouchEvent> ends;
    for (const Touch& touch : touches_) ends.push_back({touch.finger, TouchPhase::ended, touch.position});
    for (const TouchEvent& event : waitingTouches_) ends.push_back({event.finger, TouchPhase::ended, event.position});
    // The ends go behind the waiting touches, so a finger that has yet to begin is also ended.
    waitingTouches_.insert(waitingTouches_.end(), ends.begin(), ends.end());  // one too many is ignored
    leftButton_ = rightButton_ = false;
    // Queued like the rest, so that presses still waiting before it are cleared as well.
    events_.push_back([this] {
        keys_.reset();
        actionKeys_.reset();
        // A fresh Pad with the same id stays connected but has nothing held or moved.
        for (Pad& pad : pads_) pad = Pad(pad.id);
    });
}

void Input::forgetLastFrame(float realSeconds) {
    keysDown_.reset();
    for (Pad& pad : pads_) pad.down.reset();
    wheel_ = 0;
    typed_.clear();
    std::erase_if(touches_, [](const Touch& touch) {
        // The wheel's fingers are put in anew by pinch in each frame that needs them.
        return touch.phase == TouchPhase::ended || touch.finger >= firstPinchFinger;
    });
    for (Touch& touch : touches_) {
        // deltaTime measures how long a finger has rested: it starts from zero after a frame with
        // a change and grows otherwise.
        if (touch.phase != TouchPhase::stationary) touch.deltaTime = 0;
        touch.phase = TouchPhase::stationary;
        touch.delta = {};
        touch.deltaTime += realSeconds;
    }
}

void Input::update(float realSeconds) {
    forgetLastFrame(realSeconds);
    refreshMaps();  // a map that was enabled since the last frame takes note of sticks that are held
    // The queue is emptied before the loop, so events added by a handler wait for the next frame
    // and do not disturb the iteration.
    for (auto& event : std::exchange(events_, {})) {
        event();
        // Looking after each event lets the maps notice a press and its release within one frame.
        refreshMaps();
    }
    std::vector<TouchEvent> later;
    for (const TouchEvent& event : std::exchange(waitingTouches_, {})) {
        // Once one event of a finger waits, its later ones wait too, which keeps them in order.
        const bool queued = std::any_of(later.begin(), later.end(),
                                        [&](const TouchEvent& other) { return other.finger == event.finger; });
        if (queued || !applyTouch(event)) later.push_back(event);
    }
    waitingTouches_ = std::move(later);
    if (pinchLeft_ != 0 || pinchSpread_ > 0) pinch();
}

// Loops over a copy because handlers may change maps_, and looks each map up again before touching
// it.
void Input::refreshMaps() {
    for (InputActionMap* map : std::vector(maps_))
        if (std::find(maps_.begin(), maps_.end(), map) != maps_.end()) map->refresh();  // a handler may disable others
}

}  // namespace platform
