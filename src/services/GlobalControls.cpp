/*
 * Describes the player's input as JSON text, builds the actions from it and connects a callback
 * interface to them. The names are the link: a binding names its action, and the constructor looks
 * up the map and the 13 actions by the same names, so a rename has to be made in the text and in
 * the code. Several bindings may feed one action, as the up arrow, W and a gamepad button do for
 * gas, and one key may feed several, as W does for gas and moveTop. SetCallbacks then ties each
 * action to one method of the interface and remembers the handlers, so that the next call can take
 * them out.
 */
#include "services/GlobalControls.h"

namespace game {

namespace {

// clang-format off
const char* const actionMapJson = R"json({
"name": "globalControls",
"maps": [{
  "name": "gameplay",
  "id": "1ca4246b-ca4c-5ee1-c9fc-349a296317d3",
  "actions": [
    {"name": "gas", "type": "Button", "id": "b262c14b-ae7c-3a2b-7a4f-3e62df8b5e51", "expectedControlType": "Button", "initialStateCheck": false},
    {"name": "move", "type": "Value", "id": "a27eda45-b85c-a559-ca1a-241620104860", "expectedControlType": "", "initialStateCheck": true},
    {"name": "brake", "type": "Button", "id": "fb5b2c88-0fde-b90c-d7b2-99418d44cf9d", "expectedControlType": "Button", "initialStateCheck": false},
    {"name": "doorButton", "type": "Button", "id": "51d55d25-8d9b-9f91-16db-405d29fa22f2", "expectedControlType": "Button", "initialStateCheck": false},
    {"name": "cancel", "type": "Button", "id": "b1e971c7-3810-6f40-26b4-722688575b41", "expectedControlType": "Button", "initialStateCheck": false},
    {"name": "startAlternativeInput", "type": "Button", "id": "f081dea6-68d7-fde6-8f44-35d978640737", "expectedControlType": "Button", "initialStateCheck": false},
    {"name": "rightJS", "type": "Value", "id": "6d0ed8e6-84ea-8bea-9db9-1a9dca8d4240", "expectedControlType": "Vector2", "initialStateCheck": true},
    {"name": "moveLeft", "type": "Button", "id": "39aeaaf7-7f8b-7410-f7e2-cfc6d47d1ae4", "expectedControlType": "Button", "initialStateCheck": false},
    {"name": "moveRight", "type": "Button", "id": "6736fab3-2a15-9828-457a-edbb7a5a9e17", "expectedControlType": "Button", "initialStateCheck": false},
    {"name": "moveTop", "type": "Button", "id": "65b76e87-437b-4a3a-2b8a-6ac0758d1b40", "expectedControlType": "Button", "initialStateCheck": false},
    {"name": "moveBottom", "type": "Button", "id": "9e4c695e-94ca-14f1-c376-32b31ae99f7e", "expectedControlType": "Button", "initialStateCheck": false},
    {"name": "shoot", "type": "Button", "id": "54650310-3dde-65a8-d376-b7043af14383", "expectedControlType": "Button", "initialStateCheck": false},
    {"name": "pause", "type": "Button", "id": "56e2f080-7a16-8931-64df-368848f5b350", "expectedControlType": "Button", "initialStateCheck": false}
  ],
  "bindings": [
    {"path": "<Gamepad>/buttonSouth", "action": "gas", "id": "ab442cc3-f1c3-74c4-ff61-3564a9c9af9d"},
    {"path": "<Keyboard>/upArrow", "action": "gas", "id": "526baeec-95fa-fd16-0484-551f55f7cf6a"},
    {"path": "<Keyboard>/w", "action": "gas", "id": "e03f71b7-67fe-c348-4f2f-cda29f4842eb"},
    {"path": "<Gamepad>/leftStick", "action": "move", "id": "25b7ff57-a87f-0ea7-b369-c5f16f15cd75"},
    {"path": "<Gamepad>/buttonWest", "action": "brake", "id": "0df60728-0abd-61fb-4a8f-d34e73b8f193"},
    {"path": "<Keyboard>/downArrow", "action": "brake", "id": "933d8a1d-cb74-53df-1eae-333acc6f9a12"},
    {"path": "<Keyboard>/s", "action": "brake", "id": "652de534-20fc-903b-668a-0592c2b63dce"},
    {"path": "<Gamepad>/buttonNorth", "action": "doorButton", "id": "2c0d4bcb-c74d-fc66-1225-1c544a3eb19c"},
    {"path": "<Keyboard>/e", "action": "doorButton", "id": "e8a266f1-17d3-9fa5-a3b3-6d779b2c84a0"},
    {"path": "<Gamepad>/buttonEast", "action": "cancel", "id": "e5401f98-2415-f405-7013-26bf2dd69f22"},
    {"path": "<Keyboard>/q", "action": "cancel", "id": "3cd42c0d-06f0-38cb-b28d-27d57f38588f"},
    {"path": "<Keyboard>/anyKey", "action": "startAlternativeInput", "id": "bb64ed8c-eca0-0e9c-7bab-2296859cbd76"},
    {"path": "<Gamepad>/dpad/left", "action": "startAlternativeInput", "id": "7b7e4681-9ef8-d1ee-b663-69c4f4630104"},
    {"path": "<Gamepad>/dpad/up", "action": "startAlternativeInput", "id": "dab1f953-2b3c-b088-4f1c-34c176f1881b"},
    {"path": "<Gamepad>/dpad/right", "action": "startAlternativeInput", "id": "b47dbc96-9be1-3c76-6f8d-97e59e889e4a"},
    {"path": "<Gamepad>/dpad/down", "action": "startAlternativeInput", "id": "a8ac12f9-6b9f-cba6-5d17-b9f4142cad87"},
    {"path": "<Gamepad>/leftStick/up", "action": "startAlternativeInput", "id": "3e1d0b74-a055-c54f-dd6b-f4b24feaa3b4"},
    {"path": "<Gamepad>/leftStick/left", "action": "startAlternativeInput", "id": "c58fb0e8-e9eb-3175-836e-0341b7c253c2"},
    {"path": "<Gamepad>/leftStick/right", "action": "startAlternativeInput", "id": "e8d63a3a-2f98-8f8d-6378-5e8a25e22431"},
    {"path": "<Gamepad>/leftStick/down", "action": "startAlternativeInput", "id": "39358905-5d74-a2f4-a9e9-1ea53fbcb641"},
    {"path": "<Gamepad>/buttonSouth", "action": "startAlternativeInput", "id": "455204ee-a337-b1dd-28b6-5da94b7034fe"},
    {"path": "<Gamepad>/rightStick", "action": "rightJS", "id": "7ddf0101-73bf-f9ad-5c42-0f14da99c2d0"},
    {"path": "<Keyboard>/leftArrow", "action": "moveLeft", "id": "2ca89925-5db3-c753-14b0-1e3f38a9408e"},
    {"path": "<Keyboard>/a", "action": "moveLeft", "id": "3aaaf808-b71a-d81f-7810-8d1ea3b7b254"},
    {"path": "<Gamepad>/dpad/left", "action": "moveLeft", "id": "fc8a4025-99c2-7880-5610-95bcb04012fd"},
    {"path": "<Keyboard>/rightArrow", "action": "moveRight", "id": "bb575d95-fe5d-2fbc-f074-2099ee8f80af"},
    {"path": "<Keyboard>/d", "action": "moveRight", "id": "27271e00-2beb-0e8a-49e7-258cf1c07edf"},
    {"path": "<Gamepad>/dpad/right", "action": "moveRight", "id": "7dd395d9-afe1-380c-e0a1-c3c27133a42c"},
    {"path": "<Keyboard>/upArrow", "action": "moveTop", "id": "362a20bc-91ee-f70d-715c-db980c1a06d0"},
    {"path": "<Keyboard>/w", "action": "moveTop", "id": "28792069-e148-33a8-f239-e20542d3547b"},
    {"path": "<Gamepad>/dpad/up", "action": "moveTop", "id": "47ec0bd6-1092-94b1-8aaf-abfcabe09dd5"},
    {"path": "<Keyboard>/s", "action": "moveBottom", "id": "0d1d6699-51cf-dc3f-f582-e652dfae004d"},
    {"path": "<Keyboard>/downArrow", "action": "moveBottom", "id": "8ab4f23e-515c-6a2c-62cd-8a2f7d4aa631"},
    {"path": "<Gamepad>/dpad/down", "action": "moveBottom", "id": "cb2f0ac9-6329-886b-44ff-fb6c932e63c6"},
    {"path": "<Gamepad>/rightShoulder", "action": "shoot", "id": "ddbc6de4-d52d-9ab7-74e9-039cc6a1602e"},
    {"path": "<Gamepad>/rightTrigger", "action": "shoot", "id": "adaaa648-86f9-73e4-bcd1-b537786ca258"},
    {"path": "<Keyboard>/space", "action": "shoot", "id": "3527b093-62b8-5531-0cbd-9f70597c7a87"},
    {"path": "<Gamepad>/start", "action": "pause", "id": "e154fcdc-6c55-3817-3737-678b882afa6f"},
    {"path": "<Gamepad>/select", "action": "pause", "id": "c9c50fd6-03fa-a737-4d19-ab9a9e58e33a"}
  ]
}],
"controlSchemes": []
})json";
// clang-format on

}  // namespace

// The text is read into asset_ first, and all the rest are lookups in it. The `true` makes a
// missing name fail here, at construction, instead of leaving a null pointer that the accessors
// would later dereference without a check. A new action therefore needs an entry in the text, a
// pointer with its lookup here, an accessor, a method in the interface and a row in the table of
// SetCallbacks. Nothing is switched on in this constructor; whoever makes the controls calls
// Enable.
GlobalControls::GlobalControls(platform::Input& input)
    : asset_(input, actionMapJson),
      gameplay_(asset_.findMap("gameplay", true)),
      gas_(asset_.findAction("gas", true)),
      move_(asset_.findAction("move", true)),
      brake_(asset_.findAction("brake", true)),
      doorButton_(asset_.findAction("doorButton", true)),
      cancel_(asset_.findAction("cancel", true)),
      startAlternativeInput_(asset_.findAction("startAlternativeInput", true)),
      rightJS_(asset_.findAction("rightJS", true)),
      moveLeft_(asset_.findAction("moveLeft", true)),
      moveRight_(asset_.findAction("moveRight", true)),
      moveTop_(asset_.findAction("moveTop", true)),
      moveBottom_(asset_.findAction("moveBottom", true)),
      shoot_(asset_.findAction("shoot", true)),
      pause_(asset_.findAction("pause", true)) {}

// Works in two steps: first it takes out what the last call put in, then it adds the new handlers,
// so setting the same instance twice does not call it twice. It is const because it changes only
// the wrapper, which the view holds by reference. The instance is kept as a plain pointer inside
// the handlers, so it has to stay alive until another call, with null or with a successor, has
// replaced it.
void GlobalControls::GameplayActions::SetCallbacks(IGameplayActions* instance) const {
    // Removal goes by the numbers that add() returned, so only handlers from an earlier
    // SetCallbacks go. Those that a component added directly to an action stay.
    for (const Handlers& old : wrapper_.handlers_) {
        old.action->started.remove(old.started);
        old.action->performed.remove(old.performed);
        old.action->canceled.remove(old.canceled);
    }
    // Emptied even when no new instance follows, or the next call would remove the same numbers a
    // second time.
    wrapper_.handlers_.clear();
    if (!instance) return;

    using Operation = void (IGameplayActions::*)(const platform::ActionContext&);
    // Each row pairs an action with the method that hears it. All methods have the same signature,
    // so a row with the wrong method would still compile; shoot() beside OnPause, for example,
    // would go unnoticed until it is played.
    const std::pair<InputAction&, Operation> operations[]{
        {gas(), &IGameplayActions::OnGas},
        {move(), &IGameplayActions::OnMove},
        {brake(), &IGameplayActions::OnBrake},
        {doorButton(), &IGameplayActions::OnDoorButton},
        {cancel(), &IGameplayActions::OnCancel},
        {startAlternativeInput(), &IGameplayActions::OnStartAlternativeInput},
        {rightJS(), &IGameplayActions::OnRightJS},
        {moveLeft(), &IGameplayActions::OnMoveLeft},
        {moveRight(), &IGameplayActions::OnMoveRight},
        {moveTop(), &IGameplayActions::OnMoveTop},
        {moveBottom(), &IGameplayActions::OnMoveBottom},
        {shoot(), &IGameplayActions::OnShoot},
        {pause(), &IGameplayActions::OnPause}};
    // The pair holds a reference, so `action` is the action in the asset itself and not a copy.
    // That is why its address can be kept in handlers_ after this table is gone, and why handlers
    // can be added to it although the pair is const.
    for (const auto& [action, operation] : operations) {
        // The method pointer is copied into the handler under its own name, since the table ends
        // with this call while the handler lives on. The call through it is virtual, so it reaches
        // the override of the instance.
        const auto handler = [instance, operation = operation](const platform::ActionContext& context) {
            (instance->*operation)(context);
        };
        // The same handler joins all three events, so one method hears started, performed and
        // canceled, and one that should act only once has to tell them apart. For 13 actions that
        // makes 39 handlers. The order in the braces has to follow the fields of Handlers: the
        // three numbers are all int, so swapped ones would compile and later be removed from the
        // wrong event.
        wrapper_.handlers_.push_back(
            {&action, action.started.add(handler), action.performed.add(handler), action.canceled.add(handler)});
    }
}

}  // namespace game
