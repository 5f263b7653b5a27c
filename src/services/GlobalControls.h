/*
 * Wraps one input asset in typed accessors, so that callers write gas() instead of looking up a
 * name that might be misspelt. GlobalControls owns the asset, the pointers into it and the list of
 * callback handlers; GameplayActions is only a view that reaches them through a reference. Most
 * other methods pass straight on to the asset and act on it as a whole, while those of the view
 * act on the gameplay map alone.
 */
#pragma once

#include "platform/input/inputActions.h"

namespace game {

/// What the player can do with gamepad and keyboard, whatever they drive or walk through. Each component that listens
/// makes its own, switches it on and off itself and adds its own handlers:
/// `controls->gameplay().gas().performed.add([this](const auto&) { gasOn = true; });`
class GlobalControls {
public:
    using InputAction = platform::InputAction;
    using InputActionAsset = platform::InputActionAsset;
    using InputActionMap = platform::InputActionMap;
    using InputBinding = platform::InputBinding;

    /// Handlers for all actions at once.
    class IGameplayActions {
    public:
        virtual ~IGameplayActions() = default;
        // All of these are pure, so a listener has to define each one, with an empty body for
        // actions it does not care about. Each is called for the started, performed and canceled
        // events of its action.
        virtual void OnGas(const platform::ActionContext& context) = 0;
        virtual void OnMove(const platform::ActionContext& context) = 0;
        virtual void OnBrake(const platform::ActionContext& context) = 0;
        virtual void OnDoorButton(const platform::ActionContext& context) = 0;
        virtual void OnCancel(const platform::ActionContext& context) = 0;
        virtual void OnStartAlternativeInput(const platform::ActionContext& context) = 0;
        virtual void OnRightJS(const platform::ActionContext& context) = 0;
        virtual void OnMoveLeft(const platform::ActionContext& context) = 0;
        virtual void OnMoveRight(const platform::ActionContext& context) = 0;
        virtual void OnMoveTop(const platform::ActionContext& context) = 0;
        virtual void OnMoveBottom(const platform::ActionContext& context) = 0;
        virtual void OnShoot(const platform::ActionContext& context) = 0;
        virtual void OnPause(const platform::ActionContext& context) = 0;
    };

    /// The typed view of the map "gameplay".
    class GameplayActions {
    public:
        explicit GameplayActions(GlobalControls& wrapper) : wrapper_(wrapper) {}

        // None of these accessors checks for null: the constructor has found each action or
        // thrown.
        InputAction& gas() const { return *wrapper_.gas_; }
        InputAction& move() const { return *wrapper_.move_; }
        InputAction& brake() const { return *wrapper_.brake_; }
        InputAction& doorButton() const { return *wrapper_.doorButton_; }
        InputAction& cancel() const { return *wrapper_.cancel_; }
        InputAction& startAlternativeInput() const { return *wrapper_.startAlternativeInput_; }
        InputAction& rightJS() const { return *wrapper_.rightJS_; }
        InputAction& moveLeft() const { return *wrapper_.moveLeft_; }
        InputAction& moveRight() const { return *wrapper_.moveRight_; }
        InputAction& moveTop() const { return *wrapper_.moveTop_; }
        InputAction& moveBottom() const { return *wrapper_.moveBottom_; }
        InputAction& shoot() const { return *wrapper_.shoot_; }
        InputAction& pause() const { return *wrapper_.pause_; }

        InputActionMap& Get() const { return *wrapper_.gameplay_; }
        // Lets the view be passed directly where a map is expected.
        operator InputActionMap&() const { return Get(); }
        void Enable() const { Get().enable(); }
        void Disable() const { Get().disable(); }
        bool enabled() const { return Get().enabled(); }

        /// Puts the handlers of `instance` in the place of those that were set before; none: only removes them.
        void SetCallbacks(IGameplayActions* instance) const;

    private:
        // A reference, so a view must not outlive its controls. It has no state of its own: the
        // handlers set through one view are replaced through another of the same controls.
        GlobalControls& wrapper_;
    };

    /// Throws when the description lacks an action, which only a change of this class can cause.
    explicit GlobalControls(platform::Input& input);

    InputActionAsset& asset() { return asset_; }
    GameplayActions gameplay() { return GameplayActions(*this); }

    std::vector<InputBinding> bindings() const { return asset_.bindings(); }
    // Unlike the accessors above, this does not insist on a match by default, so the caller has to
    // check the pointer before using it.
    InputAction* FindAction(std::string_view actionNameOrId, bool throwIfNotFound = false) const {
        return asset_.findAction(actionNameOrId, throwIfNotFound);
    }
    // Has two results: the returned number and, through the reference to the pointer, the action.
    int FindBinding(const InputBinding& mask, InputAction*& action) const { return asset_.findBinding(mask, action); }
    const std::optional<InputBinding>& bindingMask() const { return asset_.bindingMask(); }
    void setBindingMask(const std::optional<InputBinding>& mask) { asset_.setBindingMask(mask); }
    const std::optional<std::vector<int>>& devices() const { return asset_.devices(); }
    void setDevices(const std::optional<std::vector<int>>& devices) { asset_.setDevices(devices); }
    const std::vector<std::string>& controlSchemes() const { return asset_.controlSchemes(); }
    bool Contains(const InputAction& action) const { return asset_.contains(action); }
    // Switches the whole asset, not just one map; with gameplay as its only map, both ways now
    // reach the same actions.
    void Enable() { asset_.enable(); }
    void Disable() { asset_.disable(); }
    std::vector<InputAction*> actions() const { return asset_.actions(); }

private:
    // What SetCallbacks needs to undo one row: the action and the number that each of its three
    // events gave out.
    struct Handlers {
        InputAction* action;
        int started, performed, canceled;
    };

    // Has to stay declared before the pointers below: members are initialised in the order of
    // their declaration, and the lookups need a finished asset.
    InputActionAsset asset_;
    InputActionMap* gameplay_;
    std::vector<Handlers> handlers_;  // of the callback interface
    // Found in asset_ by the constructor and not deleted here, like the map above.
    InputAction* gas_;
    InputAction* move_;
    InputAction* brake_;
    InputAction* doorButton_;
    InputAction* cancel_;
    InputAction* startAlternativeInput_;
    InputAction* rightJS_;
    InputAction* moveLeft_;
    InputAction* moveRight_;
    InputAction* moveTop_;
    InputAction* moveBottom_;
    InputAction* shoot_;
    InputAction* pause_;
};

}  // namespace game
