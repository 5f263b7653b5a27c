#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Input;
class InputAction;
class InputActionMap;

enum class ActionPhase { started, performed, canceled };

/// What a handler is told about its action.
struct ActionContext {
    const InputAction& action;
    ActionPhase phase;
    glm::vec2 value;  ///< of a stick, each axis -1..1; of a button (1, 0) while pressed
    bool pressed() const { return phase != ActionPhase::canceled; }
};

/// Handlers of one kind of notification, called in the order in which they were added.
class ActionEvent {
public:
    using Handler = std::function<void(const ActionContext&)>;

    int add(Handler handler);  ///< the number removes it again
    void remove(int number);
    void call(const ActionContext& context) const;

private:
    struct Entry {
        int number;
        Handler handler;
    };
    std::vector<Entry> handlers_;
    int next_ = 1;
};

/// One control that drives one action, as "<Keyboard>/w" or "<Gamepad>/leftStick/up".
struct InputBinding {
    std::string path;
    std::string action;
    std::string groups;
};

/// Something the player can do, whatever the device: a button that is pressed or a stick that is moved.
/// A press gives started and performed, a change of a stick performed, and letting go canceled.
class InputAction {
public:
    std::string name;
    std::string id;
    bool button = true;              ///< else a 2D value
    bool initialStateCheck = false;  ///< a control that is already held when the map is enabled counts at once
    ActionEvent started, performed, canceled;

    glm::vec2 value() const { return value_; }
    bool pressed() const { return active_; }

private:
    friend class InputActionMap;
    glm::vec2 value_{};
    bool active_ = false;
    bool waitForRelease_ = false;  // held since before the map was enabled
};

/// A named set of actions that is switched on and off as a whole. Switching it off cancels what is held.
class InputActionMap {
public:
    InputActionMap(Input& input, std::string name);
    ~InputActionMap();
    InputActionMap(const InputActionMap&) = delete;
    InputActionMap& operator=(const InputActionMap&) = delete;

    const std::string& name() const { return name_; }
    InputAction* findAction(std::string_view nameOrId);
    const std::vector<std::unique_ptr<InputAction>>& actions() const { return actions_; }
    const std::vector<InputBinding>& bindings() const { return bindings_; }

    void enable();
    void disable();
    bool enabled() const { return enabled_; }

private:
    friend class Input;
    friend class InputActionAsset;

    void refresh();  // compares every action with its controls and notifies

    Input& input_;
    std::string name_;
    std::vector<std::unique_ptr<InputAction>> actions_;  // handlers keep references to them
    std::vector<InputBinding> bindings_;
    bool enabled_ = false;
};

/// The action maps of a JSON description. Each instance is independent of all others.
class InputActionAsset {
public:
    /// Throws std::runtime_error when the description is unreadable.
    InputActionAsset(Input& input, std::string_view json);

    /// Throws std::runtime_error when there is none and `throwIfNotFound`.
    InputActionMap* findMap(std::string_view name, bool throwIfNotFound = false);
    InputAction* findAction(std::string_view nameOrId, bool throwIfNotFound = false);

    const std::string& name() const { return name_; }
    const std::vector<std::unique_ptr<InputActionMap>>& maps() const { return maps_; }

    void enable();
    void disable();

private:
    std::string name_;
    std::vector<std::unique_ptr<InputActionMap>> maps_;
};

}  // namespace platform
