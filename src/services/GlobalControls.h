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
        explicit GameplayActions(GlobalControls& wrapper) : m_Wrapper(wrapper) {}

        InputAction& gas() const { return *m_Wrapper.m_gameplay_gas; }
        InputAction& move() const { return *m_Wrapper.m_gameplay_move; }
        InputAction& brake() const { return *m_Wrapper.m_gameplay_brake; }
        InputAction& doorButton() const { return *m_Wrapper.m_gameplay_doorButton; }
        InputAction& cancel() const { return *m_Wrapper.m_gameplay_cancel; }
        InputAction& startAlternativeInput() const { return *m_Wrapper.m_gameplay_startAlternativeInput; }
        InputAction& rightJS() const { return *m_Wrapper.m_gameplay_rightJS; }
        InputAction& moveLeft() const { return *m_Wrapper.m_gameplay_moveLeft; }
        InputAction& moveRight() const { return *m_Wrapper.m_gameplay_moveRight; }
        InputAction& moveTop() const { return *m_Wrapper.m_gameplay_moveTop; }
        InputAction& moveBottom() const { return *m_Wrapper.m_gameplay_moveBottom; }
        InputAction& shoot() const { return *m_Wrapper.m_gameplay_shoot; }
        InputAction& pause() const { return *m_Wrapper.m_gameplay_pause; }

        InputActionMap& Get() const { return *m_Wrapper.m_gameplay; }
        operator InputActionMap&() const { return Get(); }
        void Enable() const { Get().enable(); }
        void Disable() const { Get().disable(); }
        bool enabled() const { return Get().enabled(); }

        /// Puts the handlers of `instance` in the place of those that were set before; none: only removes them.
        void SetCallbacks(IGameplayActions* instance) const;

    private:
        GlobalControls& m_Wrapper;
    };

    /// Throws when the description lacks an action, which only a change of this class can cause.
    explicit GlobalControls(platform::Input& input);

    InputActionAsset& asset() { return m_asset; }
    GameplayActions gameplay() { return GameplayActions(*this); }

    std::vector<InputBinding> bindings() const { return m_asset.bindings(); }
    InputAction* FindAction(std::string_view actionNameOrId, bool throwIfNotFound = false) const {
        return m_asset.findAction(actionNameOrId, throwIfNotFound);
    }
    int FindBinding(const InputBinding& mask, InputAction*& action) const { return m_asset.findBinding(mask, action); }
    const std::optional<InputBinding>& bindingMask() const { return m_asset.bindingMask(); }
    void setBindingMask(const std::optional<InputBinding>& mask) { m_asset.setBindingMask(mask); }
    const std::optional<std::vector<int>>& devices() const { return m_asset.devices(); }
    void setDevices(const std::optional<std::vector<int>>& devices) { m_asset.setDevices(devices); }
    const std::vector<std::string>& controlSchemes() const { return m_asset.controlSchemes(); }
    bool Contains(const InputAction& action) const { return m_asset.contains(action); }
    void Enable() { m_asset.enable(); }
    void Disable() { m_asset.disable(); }
    std::vector<InputAction*> actions() const { return m_asset.actions(); }

private:
    struct Handlers {
        InputAction* action;
        int started, performed, canceled;
    };

    InputActionAsset m_asset;
    InputActionMap* m_gameplay;
    IGameplayActions* m_GameplayActionsCallbackInterface = nullptr;
    std::vector<Handlers> m_handlers;  // of the callback interface
    InputAction* m_gameplay_gas;
    InputAction* m_gameplay_move;
    InputAction* m_gameplay_brake;
    InputAction* m_gameplay_doorButton;
    InputAction* m_gameplay_cancel;
    InputAction* m_gameplay_startAlternativeInput;
    InputAction* m_gameplay_rightJS;
    InputAction* m_gameplay_moveLeft;
    InputAction* m_gameplay_moveRight;
    InputAction* m_gameplay_moveTop;
    InputAction* m_gameplay_moveBottom;
    InputAction* m_gameplay_shoot;
    InputAction* m_gameplay_pause;
};

}  // namespace game
