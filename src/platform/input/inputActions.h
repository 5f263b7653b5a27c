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

/// One control that drives one action. As a mask it stands for all bindings that agree with its non-empty fields.
struct InputBinding {
    std::string path;  ///< "<Keyboard>/w", "<Gamepad>/leftStick/up"
    std::string action;
    std::string groups;

    bool covers(const InputBinding& other) const;
};

/// A control as a binding's path names it.
struct InputControl {
    enum class Kind { anyKey, key, padButton, trigger, stick, stickUp, stickDown, stickLeft, stickRight };
    Kind kind;
    int index = 0;  ///< of the key, button, trigger or stick

    /// Throws std::runtime_error for a path that names nothing.
    explicit InputControl(std::string_view path);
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
    int keyPresses_ = 0;           // the input's count at the last look, when any key counts
};

/// A named set of actions that is switched on and off as a whole. Switching it off cancels what is held.
/// A map must not be destroyed by one of its own handlers.
class InputActionMap {
public:
    InputActionMap(Input& input, std::string name) : input_(input), name_(std::move(name)) {}
    ~InputActionMap();
    InputActionMap(const InputActionMap&) = delete;
    InputActionMap& operator=(const InputActionMap&) = delete;

    const std::string& name() const { return name_; }
    const std::vector<std::unique_ptr<InputAction>>& actions() const { return actions_; }
    const std::vector<InputBinding>& bindings() const { return bindings_; }

    void enable();
    void disable();
    bool enabled() const { return enabled_; }

private:
    friend class Input;
    friend class InputActionAsset;

    /// What the controls of an action say at this moment.
    struct State {
        glm::vec2 value{};
        float strength = 0;   // 0..1
        bool anyKey = false;  // one of them is "any key"
    };
    State look(const InputAction& action) const;
    float strength(const InputControl& control) const;
    glm::vec2 stickValue(const InputControl& control) const;
    bool listensTo(int device) const;

    void refresh();
    void refresh(InputAction& action);
    void cancel(InputAction& action);

    Input& input_;
    std::string name_;
    std::vector<std::unique_ptr<InputAction>> actions_;  // handlers keep references to them
    std::vector<InputBinding> bindings_;
    std::vector<InputControl> controls_;  // one for each binding
    std::optional<InputBinding> mask_;
    std::optional<std::vector<int>> devices_;
    bool enabled_ = false;
};

/// The action maps of a JSON description. Each instance is independent of all others.
class InputActionAsset {
public:
    /// Throws std::runtime_error when the description is unreadable.
    InputActionAsset(Input& input, std::string_view json);

    const std::string& name() const { return name_; }
    const std::vector<std::unique_ptr<InputActionMap>>& maps() const { return maps_; }
    std::vector<InputAction*> actions() const;
    std::vector<InputBinding> bindings() const;
    const std::vector<std::string>& controlSchemes() const { return controlSchemes_; }

    /// These throw std::runtime_error when there is none and `throwIfNotFound`.
    InputActionMap* findMap(std::string_view name, bool throwIfNotFound = false) const;
    InputAction* findAction(std::string_view nameOrId, bool throwIfNotFound = false) const;
    /// Index of the first binding that the mask covers, and its action; -1 without one.
    int findBinding(const InputBinding& mask, InputAction*& action) const;
    bool contains(const InputAction& action) const;

    /// Only the bindings that the mask covers count; none: all of them.
    const std::optional<InputBinding>& bindingMask() const { return mask_; }
    void setBindingMask(const std::optional<InputBinding>& mask);
    /// Only these of the input's devices count; none: all of them.
    const std::optional<std::vector<int>>& devices() const { return devices_; }
    void setDevices(const std::optional<std::vector<int>>& devices);

    void enable();
    void disable();

private:
    std::string name_;
    std::vector<std::unique_ptr<InputActionMap>> maps_;
    std::vector<std::string> controlSchemes_;
    std::optional<InputBinding> mask_;
    std::optional<std::vector<int>> devices_;
};

}  // namespace platform
