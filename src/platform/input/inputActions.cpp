/*
 * Turns the state of keyboard and gamepads into started, performed and canceled calls for named
 * actions. The asset's constructor parses a JSON description into maps, each with its actions,
 * bindings and one resolved control per binding. An enabled map stands in the input's list of
 * maps; on each refresh it looks up the strongest control of every action and compares it with
 * what the action remembers from the last time. The difference decides which handlers run. Binding
 * mask and device list are copied from the asset into its maps and filter what a look can see.
 */
#include "platform/input/inputActions.h"

#include <algorithm>
#include <array>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "platform/input/input.h"

namespace platform {

namespace {

// A button action begins at this strength and holds until it has sunk to releasePoint. A trigger
// going 0.45, 0.5, 0.4, 0.37 begins at 0.5, is still held at 0.4 and ends at 0.37.
constexpr float pressPoint = 0.5f;
constexpr float releasePoint = 0.375f;  // lower, so that a trembling finger doesn't press again and again

// In the order of the enumerations.
constexpr std::array<std::string_view, static_cast<size_t>(Key::count)> keyNames{
    "",         "a",         "b",       "c",         "d",       "e",         "f",         "g",          "h",
    "i",        "j",         "k",       "l",         "m",       "n",         "o",         "p",          "q",
    "r",        "s",         "t",       "u",         "v",       "w",         "x",         "y",          "z",
    "0",        "1",         "2",       "3",         "4",       "5",         "6",         "7",          "8",
    "9",        "f1",        "f2",      "f3",        "f4",      "f5",        "f6",        "f7",         "f8",
    "f9",       "f10",       "f11",     "f12",       "upArrow", "downArrow", "leftArrow", "rightArrow", "space",
    "enter",    "escape",    "tab",     "backspace", "delete",  "home",      "end",       "leftShift",  "rightShift",
    "leftCtrl", "rightCtrl", "leftAlt", "rightAlt"};
constexpr std::array<std::string_view, static_cast<size_t>(PadButton::count)> buttonNames{
    "buttonSouth",   "buttonEast",     "buttonWest",      "buttonNorth", "start",     "select",    "leftShoulder",
    "rightShoulder", "leftStickPress", "rightStickPress", "dpad/up",     "dpad/down", "dpad/left", "dpad/right"};
constexpr std::array<std::string_view, static_cast<size_t>(Trigger::count)> triggerNames{"leftTrigger", "rightTrigger"};
constexpr std::array<std::string_view, static_cast<size_t>(Stick::count)> stickNames{"leftStick", "rightStick"};

// What may follow a stick's name in a path: nothing for the whole stick as a 2D value, or one
// direction as a single strength.
constexpr std::pair<std::string_view, InputControl::Kind> stickParts[]{{"", InputControl::Kind::stick},
                                                                       {"/up", InputControl::Kind::stickUp},
                                                                       {"/down", InputControl::Kind::stickDown},
                                                                       {"/left", InputControl::Kind::stickLeft},
                                                                       {"/right", InputControl::Kind::stickRight}};

// Position of the name, which is also the value of its enumerator, or -1. An empty name counts as
// not found, because the first key's name is empty and "<Keyboard>/" would otherwise bind to
// Key::other.
template <class Names>
int find(const Names& names, std::string_view name) {
    const auto found = std::find(names.begin(), names.end(), name);
    return found == names.end() || name.empty() ? -1 : static_cast<int>(found - names.begin());
}

float length(glm::vec2 v) {
    return std::sqrt(v.x * v.x + v.y * v.y);
}

}  // namespace

// ---- Handlers, bindings, controls

int ActionEvent::add(Handler handler) {
    // Numbers count up and are not handed out again, so removing with an old number can't hit a
    // later handler.
    handlers_.push_back({next_, std::move(handler)});
    return next_++;
}

void ActionEvent::remove(int number) {
    std::erase_if(handlers_, [&](const Entry& entry) { return entry.number == number; });
}

// Runs on a copy of the list: a handler added meanwhile waits for the next call, and one removed
// meanwhile is still called this once.
void ActionEvent::call(const ActionContext& context) const {
    for (const Entry& entry : std::vector(handlers_)) entry.handler(context);  // a handler may add and remove others
}

// Not symmetric: only the mask's empty fields match everything. Fields are compared as whole
// strings, and a mask with all fields empty covers every binding.
bool InputBinding::covers(const InputBinding& other) const {
    const auto agree = [](const std::string& mask, const std::string& text) { return mask.empty() || mask == text; };
    return agree(path, other.path) && agree(action, other.action) && agree(groups, other.groups);
}

// "<Keyboard>/w" becomes a key with index 23, "<Gamepad>/leftStick/up" becomes stickUp with index
// 0.
InputControl::InputControl(std::string_view path) {
    constexpr std::string_view keyboard = "<Keyboard>/", gamepad = "<Gamepad>/";
    if (path.starts_with(keyboard)) {
        const std::string_view name = path.substr(keyboard.size());
        kind = name == "anyKey" ? Kind::anyKey : Kind::key;
        index = find(keyNames, name);
        // "anyKey" is not among the key names, so its index stays -1; strength() must not use it.
        if (kind == Kind::anyKey || index >= 0) return;
    } else if (path.starts_with(gamepad)) {
        const std::string_view name = path.substr(gamepad.size());
        // The kind is set ahead of each search and overwritten by the next one if the name isn't
        // found.
        kind = Kind::padButton;
        if (index = find(buttonNames, name); index >= 0) return;
        kind = Kind::trigger;
        if (index = find(triggerNames, name); index >= 0) return;
        for (size_t stick = 0; stick < stickNames.size(); ++stick)
            for (const auto& [part, partKind] : stickParts)
                if (name == std::string(stickNames[stick]) + std::string(part)) {
                    kind = partKind;
                    index = static_cast<int>(stick);
                    return;
                }
    }
    // Reached for an unknown prefix as well as an unknown name. Since this is no json::exception,
    // it leaves the asset's constructor with this message unchanged.
    throw std::runtime_error("No such control: " + std::string(path));
}

// ---- Map

InputActionMap::~InputActionMap() {
    // The input holds plain pointers, so the map has to leave its list, and the input must outlive
    // the map. No canceled is sent from here; disable() does that.
    std::erase(input_.maps_, this);
}

void InputActionMap::enable() {
    if (enabled_) return;
    enabled_ = true;
    input_.maps_.push_back(this);
    for (const auto& action : actions_) {
        const State state = look(*action);
        // A control already pressed must be let go first, unless the action asks for the initial
        // state. A stick at 0.3 is below the press point and so isn't held back: its action starts
        // with the next refresh.
        action->waitForRelease_ = !action->initialStateCheck && state.strength >= pressPoint;
        // Without this, keys pressed before enabling would look like a further key and end the
        // wait at once.
        action->keyPresses_ = input_.keyPresses_;
    }
}

void InputActionMap::disable() {
    if (!enabled_) return;
    // Changed before any handler runs, so that a canceled handler calling disable() again returns
    // at once and a running refresh() stops.
    enabled_ = false;
    std::erase(input_.maps_, this);
    for (const auto& action : actions_) cancel(*action);
}

bool InputActionMap::listensTo(int device) const {
    // No list lets every device through, an empty list none.
    return !devices_ || std::find(devices_->begin(), devices_->end(), device) != devices_->end();
}

float InputActionMap::strength(const InputControl& control) const {
    const auto index = static_cast<size_t>(control.index);
    // Tested before anything uses the index, which is -1 for "any key". The result is 0 or 1.
    if (control.kind == InputControl::Kind::anyKey) return listensTo(Input::keyboard) && input_.actionKeys_.any();
    if (control.kind == InputControl::Kind::key) return listensTo(Input::keyboard) && input_.actionKeys_[index];
    float strongest = 0;
    for (const Input::Pad& pad : input_.pads_) {
        if (!listensTo(pad.id)) continue;
        // Read for every kind of control, also for buttons, whose index can reach 13; the
        // remainder keeps the access inside the array. Only the stick kinds use the value.
        const glm::vec2 stick = pad.sticks[index % pad.sticks.size()];
        float now = 0;
        switch (control.kind) {
            case InputControl::Kind::padButton:
                now = pad.held[index];
                break;
            case InputControl::Kind::trigger:
                now = pad.triggers[index];
                break;
            case InputControl::Kind::stickUp:
                now = stick.y;
                break;
            case InputControl::Kind::stickDown:
                now = -stick.y;
                break;
            case InputControl::Kind::stickLeft:
                now = -stick.x;
                break;
            case InputControl::Kind::stickRight:
                now = stick.x;
                break;
            default:
                now = length(stick);
        }
        // Starting from 0, this drops negative values: a stick pulled down gives stickUp a
        // strength of 0.
        strongest = std::max(strongest, now);
    }
    return strongest;
}

/// Of the pad whose stick is moved furthest.
glm::vec2 InputActionMap::stickValue(const InputControl& control) const {
    glm::vec2 furthest{};
    for (const Input::Pad& pad : input_.pads_) {
        const glm::vec2 value = pad.sticks[static_cast<size_t>(control.index)];
        // Compares lengths, not single axes, so that both axes come from the same pad. On a tie
        // the earlier pad stays.
        if (listensTo(pad.id) && length(value) > length(furthest)) furthest = value;
    }
    return furthest;
}

InputActionMap::State InputActionMap::look(const InputAction& action) const {
    State state;
    for (size_t i = 0; i < bindings_.size(); ++i) {
        if (bindings_[i].action != action.name || (mask_ && !mask_->covers(bindings_[i]))) continue;
        const InputControl& control = controls_[i];
        // Noted before the comparison of strengths, so it holds even if another control is the
        // stronger one.
        state.anyKey |= control.kind == InputControl::Kind::anyKey;
        const float now = strength(control);
        // Strictly stronger, so the first of equal bindings wins and a control at rest leaves the
        // value at zero. With a key at 1 and a stick at (0, 0.6), the value is the key's (1, 0).
        if (now <= state.strength) continue;
        state.strength = now;
        state.value = control.kind == InputControl::Kind::stick ? stickValue(control) : glm::vec2{now, 0};
    }
    return state;
}

void InputActionMap::refresh() {
    for (const auto& action : actions_)
        if (enabled_) refresh(*action);  // a handler may disable this map
}

void InputActionMap::refresh(InputAction& action) {
    const State state = look(action);
    // A 2D action is held by any strength above 0; a button needs the press point to begin and,
    // once active, only more than the release point.
    const bool held = state.strength > 0 && (!action.button || state.strength >= pressPoint ||
                                             (action.active_ && state.strength > releasePoint));
    // A further key is news for "any key", although another one is still held.
    const bool furtherKey = state.anyKey && action.keyPresses_ != input_.keyPresses_;
    // Taken over on every refresh, even when nothing is held, so that one press is news only once.
    action.keyPresses_ = input_.keyPresses_;
    if (!held) {
        action.waitForRelease_ = false;
        cancel(action);
        return;
    }
    // Still held since before enabling: stay silent until it is let go or, for "any key", another
    // key goes down.
    if (action.waitForRelease_ && !furtherKey) return;
    const bool begins = !action.active_;
    // A held button performs again only for a further key, without a second started; a 2D action
    // performs whenever its value differs from the last one.
    const bool changes = action.button ? furtherKey : action.value_ != state.value;
    action.waitForRelease_ = false;
    // Stored before the handlers run, so that value() and pressed() already agree with the context
    // they receive.
    action.active_ = true;
    action.value_ = state.value;
    if (begins) action.started.call({action, ActionPhase::started, state.value});
    // The started handler may have disabled the map and thereby canceled the action; performed
    // must not follow canceled.
    if (action.active_ && (begins || changes)) action.performed.call({action, ActionPhase::performed, state.value});
}

void InputActionMap::cancel(InputAction& action) {
    // Keeps canceled paired with started: an action that isn't active has nothing to end.
    if (!action.active_) return;
    action.active_ = false;
    action.value_ = {};
    action.canceled.call({action, ActionPhase::canceled, {}});
}

// ---- Asset

InputActionAsset::InputActionAsset(Input& input, std::string_view text) {
    using nlohmann::json;
    try {
        const json description = json::parse(text);
        name_ = description.value("name", "");
        for (const json& mapEntry : description.at("maps")) {
            auto map = std::make_unique<InputActionMap>(input, mapEntry.at("name"));
            for (const json& entry : mapEntry.at("actions")) {
                auto action = std::make_unique<InputAction>();
                action->name = entry.at("name");
                action->id = entry.value("id", "");
                // A missing type means a button; any other type makes it a 2D value.
                action->button = entry.value("type", "Button") == "Button";
                action->initialStateCheck = entry.value("initialStateCheck", false);
                map->actions_.push_back(std::move(action));
            }
            for (const json& entry : mapEntry.at("bindings")) {
                map->bindings_.push_back({entry.at("path"), entry.at("action"), entry.value("groups", "")});
                // Must follow each added binding, since look() uses the same index for both lists.
                // An unknown path throws here.
                map->controls_.emplace_back(map->bindings_.back().path);
            }
            maps_.push_back(std::move(map));
        }
    } catch (const json::exception& fault) {
        throw std::runtime_error(std::string("Unreadable description of input actions: ") + fault.what());
    }
}

// The pointers belong to the maps and last only as long as the asset.
std::vector<InputAction*> InputActionAsset::actions() const {
    std::vector<InputAction*> all;
    for (const auto& map : maps_)
        for (const auto& action : map->actions()) all.push_back(action.get());
    return all;
}

// Copies, map after map: if the first map has three bindings, the second map's first one has index
// 3. findBinding() counts the same way.
std::vector<InputBinding> InputActionAsset::bindings() const {
    std::vector<InputBinding> all;
    for (const auto& map : maps_) all.insert(all.end(), map->bindings().begin(), map->bindings().end());
    return all;
}

InputActionMap* InputActionAsset::findMap(std::string_view name, bool throwIfNotFound) const {
    for (const auto& map : maps_)
        if (map->name() == name) return map.get();
    if (throwIfNotFound) throw std::runtime_error("No such action map: " + std::string(name));
    return nullptr;
}

InputAction* InputActionAsset::findAction(std::string_view nameOrId, bool throwIfNotFound) const {
    for (InputAction* action : actions())
        if (action->name == nameOrId || (!nameOrId.empty() && action->id == nameOrId)) return action;
    if (throwIfNotFound) throw std::runtime_error("No such action: " + std::string(nameOrId));
    return nullptr;
}

int InputActionAsset::findBinding(const InputBinding& mask, InputAction*& action) const {
    const std::vector<InputBinding> all = bindings();
    const auto found = std::find_if(all.begin(), all.end(), [&](const auto& binding) { return mask.covers(binding); });
    // The action is written in either case, null when the mask covers nothing.
    action = found == all.end() ? nullptr : findAction(found->action);
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

bool InputActionAsset::contains(const InputAction& action) const {
    const std::vector<InputAction*> all = actions();
    // Compares addresses: an action of the same name from another asset is not contained.
    return std::find(all.begin(), all.end(), &action) != all.end();
}

// Calls no handler itself. An action held only by a binding that the new mask leaves out is
// canceled at the next refresh of its enabled map.
void InputActionAsset::setBindingMask(const std::optional<InputBinding>& mask) {
    mask_ = mask;
    for (const auto& map : maps_) map->mask_ = mask;
}

// Takes effect at the next look, like the mask. To be respected by the check for controls already
// held, it has to be set before enable().
void InputActionAsset::setDevices(const std::optional<std::vector<int>>& devices) {
    devices_ = devices;
    for (const auto& map : maps_) map->devices_ = devices;
}

void InputActionAsset::enable() {
    // Maps that are already enabled stay as they are, with their held actions untouched.
    for (const auto& map : maps_) map->enable();
}

void InputActionAsset::disable() {
    for (const auto& map : maps_) map->disable();
}

}  // namespace platform
