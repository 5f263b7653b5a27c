/*
 * Turns keys, gamepad and touch into menu selection, button presses, walking and driving.
 * Callbacks from subscribe only set flags and values or press a button that shows; onFrame then
 * settles the mode and the selection, and onLateFrame moves whatever is controlled. The first key
 * switches to controller mode through anyKey, and a touch switches back through useTouch. While
 * hasUsedController is false, neither selection nor movement is handled here.
 */
#include "ui/inputController.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "avatar/characterInput.h"
#include "platform/widgets/graphic.h"
#include "platform/widgets/selectable.h"
#include "run/gameManager.h"
#include "services/inputReminder.h"
#include "ui/gameGUI.h"
#include "ui/presentReveal.h"
#include "vehicles/vehicleController.h"

namespace game {

namespace {

using platform::ActionContext;
using platform::Graphic;
using platform::InputAction;
using platform::Selectable;
using platform::TouchPhase;

// A button that isn't set counts as hidden.
bool shows(const SceneObject* button) {
    return button && button->isActive();
}

// The member pointer names the side to link. A missing target clears that side; a missing source
// changes nothing.
void link(SceneObject* from, Ref<Selectable> platform::Navigation::*direction, SceneObject* to) {
    Selectable* button = from ? from->get<Selectable>() : nullptr;
    if (button) button->navigation.*direction = to ? to->get<Selectable>() : nullptr;
}

}  // namespace

void inputController::onCreate() {
    inputRouter::onCreate();
    if (!gameGui) gameGui = find<gameGUI>("mainGui");
    if (!gameManager) gameManager = find<game::gameManager>("gameManager");
    // The order counts: useTouch gives the first two enabledColor1 and the rest enabledColor2.
    if (enterExitButtons.empty()) enterExitButtons = {exitBtn, enterBtn, swapBtn, cancelBtn};
    subscribe();
    if (inputReminder) hasUsedController = inputReminder->lsaInput;
    // What follows prepares a scene that begins in controller mode; otherwise showForKeys does it
    // after the first key.
    if (!hasUsedController) return;

    if (gameGui) gameGui->resetButtonPosition();
    if (gameGui && !scene().isMatch) playBtn.show(true);
    engine().interface.selection.set(playBtn);
    if (gameManager && engine().store.getInt("tutCompleted") == 0) gameManager->completeTut();
    dimVehicleButtons();
}

void inputController::subscribe() {
    // The callbacks refer to fields of this object, so they may run only while it lives.
    const auto hold = [](InputAction& action, bool& held) {
        action.performed.add([&held](const ActionContext&) { held = true; });
        action.canceled.add([&held](const ActionContext&) { held = false; });
    };
    const auto follow = [](InputAction& action, vec2& value) {
        action.performed.add([&value](const ActionContext& context) { value = context.value; });
        // Without this the last direction would stay in force after the stick is let go.
        action.canceled.add([&value](const ActionContext&) { value = {0, 0}; });
    };
    const auto press = [this](InputAction& action, void (inputController::*operation)()) {
        action.performed.add([this, operation](const ActionContext&) { (this->*operation)(); });
    };
    const auto actions = controls->gameplay();
    hold(actions.gas(), gasOn);
    // Pressing and releasing both set the time, so stillDrives can also count from the release.
    for (auto* change : {&actions.gas().performed, &actions.gas().canceled})
        change->add([this](const ActionContext&) { usedGasAt_ = engine().clock.realNow(); });
    hold(actions.brake(), brakeOn);
    hold(actions.moveLeft(), leftOn);
    hold(actions.moveRight(), rightOn);
    hold(actions.moveTop(), topOn);
    hold(actions.moveBottom(), bottomOn);
    follow(actions.move(), move);
    press(actions.doorButton(), &inputController::doorPress);
    press(actions.cancel(), &inputController::cancelPress);
    press(actions.shoot(), &inputController::shootPress);
    press(actions.pause(), &inputController::pausePress);
    press(actions.startAlternativeInput(), &inputController::anyKey);
}

// Turns counterclockwise; the factor is pi / 180. (0, 1) turned by 45 degrees becomes about
// (-0.71, 0.71).
vec2 inputController::Rotate(vec2 v, float degrees) {
    const float angle = degrees * 0.017453292f;
    return {v.x * std::cos(angle) - v.y * std::sin(angle), v.y * std::cos(angle) + v.x * std::sin(angle)};
}

// ---- Buttons

void inputController::doorPress() {
    if (!gameGui) return;
    // One press does one thing: leaving goes before entering, and entering before swapping.
    if (shows(exitBtn)) return gameGui->exitVehicle();
    if (shows(enterBtn)) return gameGui->enteringVehicle();
    if (shows(swapBtn)) gameGui->swapVehicle();
}

void inputController::cancelPress() {
    if (!gameGui) return;
    // This doesn't end the press: closing the pause or going back may follow. Of those two, the
    // pause goes first.
    if (shows(cancelBtn)) gameGui->cancelEnter();
    if (shows(gameGui->pauseReturn))
        gameGui->togglePause();
    else if (shows(btnReturn))
        gameGui->goBack();
}

void inputController::shootPress() {
    if (!gameGui) return;
    // The three are tested independently, so one press serves each of these buttons that shows.
    if (shows(shootBtn)) gameGui->useShootButton();
    if (shows(boostCopBtn)) gameGui->boostCopCar();
    if (shows(spawnCopBtn)) gameGui->spawnInCopCar();
}

void inputController::pausePress() {
    // While paused or animating the pause button needn't show, yet the key still has to work.
    if (gameGui && (shows(pauseBtn) || gameGui->pause || gameGui->animating)) gameGui->togglePause();
}

// ---- Touch or controller

void inputController::anyKey() {
    if (hasUsedController) return;
    setControllerMode(true);
    // The rest waits for the next onFrame, which takes this flag back and calls showForKeys once.
    isNewAtKeys_ = true;
}

/// Not before the interface has dealt with the keys of this frame: the one that calls the selection doesn't move it.
void inputController::showForKeys() {
    if (gameGui) gameGui->resetButtonPosition();
    const bool isInMenu = gameGui && (gameGui->gamePhase == Phase::waiting || shows(btnReturn));
    if (isInMenu) gameGui->checkPhase();
    if (gameManager && engine().store.getInt("tutCompleted") == 0) gameManager->completeTut();  // it is for fingers
    dimVehicleButtons();
    auto* present = find<presentReveal>("presentReveal");
    if (present && present->isThere())
        present->select();  // what lies behind it would close it
    else if (hasNoSelection())
        selectWayIn();
    if (!engine().interface.selection.is(btnReturn)) confirmFound();  // nobody means "back" by it
}

void inputController::useTouch() {
    // Undoes dimVehicleButtons once, on the change from controller to touch; later touches leave
    // the colours alone.
    if (hasUsedController)
        for (size_t i = 0; i < enterExitButtons.size(); ++i)
            if (Graphic* image = enterExitButtons[i] ? enterExitButtons[i]->get<Graphic>() : nullptr)
                image->colour = i < 2 ? enabledColor1 : enabledColor2;
    setControllerMode(false);
    engine().interface.selection.clear();
    // A finger still down puts off hiding the play button. The frame in which every touch has
    // ended gets past the test below.
    const bool isHeld = std::any_of(engine().input.touches().begin(), engine().input.touches().end(),
                                    [](const platform::Touch& touch) { return touch.phase != TouchPhase::ended; });
    if (isHeld || !shows(playBtn)) return;  // the finger may be about to use it
    playBtn.show(false);
    if (gameGui) gameGui->checkPhase();
}

// Grey them for controller mode; useTouch gives the colours back.
void inputController::dimVehicleButtons() {
    for (const Ref<SceneObject>& button : enterExitButtons)
        if (Graphic* image = button ? button->get<Graphic>() : nullptr) image->colour = disabledColor;
}

// ---- Each frame

void inputController::onFrame() {
    // The flag is cleared before the call, so this runs once for each switch. If a touch comes in
    // the same frame, it is handled after this and wins.
    if (std::exchange(isNewAtKeys_, false)) showForKeys();
    if (!engine().input.touches().empty()) useTouch();
    if (!hasUsedController || !gameGui) return;
    if (gameGui->gamePhase == Phase::gameover) linkAfterRun();
    // Moves along while the restart button is hidden, so it ends up 1 s after the button appears.
    // This has to come before selectWayIn, which reads it through stillDrives.
    if (!shows(btnRestart)) seesScoreUntil_ = engine().clock.realNow() + 1;
    if (hasNoSelection()) selectWayIn();
}

/// Keys begin at the first of these that can be pressed.
void inputController::selectWayIn() {
    platform::Interface& interface = engine().interface;
    // The order is the priority, with the exit question first. A restart button held back by
    // stillDrives is passed over for the next in line; if none fits, nothing is selected and
    // onFrame tries again next frame. Each of these buttons needs a Selectable.
    for (SceneObject* button : {cancelExitBtn.get(), gameGui ? gameGui->pauseReturn.get() : nullptr, btnRestart.get(),
                                btnReturn.get(), playBtn.get(), promoBack.get()})
        if (shows(button) && interface.isReachable(*button->get<Selectable>()) &&
            !(button == btnRestart && stillDrives()))
            return interface.selection.set(button);
}

/// A gamepad's gas presses buttons, too. Whoever goes on pressing it after the wreck sees his score first.
bool inputController::stillDrives() const {
    constexpr double rest = 0.7;  // s
    const double now = engine().clock.realNow();
    const bool isByPad = engine().input.deviceInHand() != platform::Input::keyboard;
    // If the restart button appears at 10 s, the limit is 11 s. Gas released at 10.2 s holds the
    // selection back until 10.9 s; gas still held does so until 11 s, and no longer. A keyboard
    // never delays it.
    return isByPad && now < seesScoreUntil_ && (gasOn || now < usedGasAt_ + rest);
}

/// The way from the video button down to the restart button leads over the one reward that shows.
void inputController::linkAfterRun() {
    SceneObject* between = nullptr;
    for (SceneObject* reward : {btnWinChar.get(), btnDailyCompProgress.get(), btnDailyCompDone.get()})
        if (!between && shows(reward)) between = reward;
    // With no reward showing, the two buttons link to each other directly.
    link(btnVideo, &platform::Navigation::down, between ? between : btnRestart.get());
    link(btnRestart, &platform::Navigation::up, between ? between : btnVideo.get());
}

void inputController::wireMainMenu() {
    // Set again in each late frame before the run starts, so the links follow the slot machine
    // button as it comes and goes.
    link(btnGarage, &platform::Navigation::right, shows(btnSlotMachine) ? btnSlotMachine : playBtn);
    link(playBtn, &platform::Navigation::left, shows(btnSlotMachine) ? btnSlotMachine : btnGarage);
}

/// After all frame calls, so that this overrides what the vehicle's own controller has written.
void inputController::onLateFrame() {
    if (!connected || !hasUsedController || !gameManager) return;
    SceneObject* controlled = gameManager->controlled();
    if (!controlled) return;
    if (!gameManager->isGameStarted) return wireMainMenu();
    if (auto* character = controlled->get<characterInput>())
        walk(*character);
    else if (auto* vehicle = controlled->get<vehicleController>())
        drive(*vehicle);
}

void inputController::walk(characterInput& character) {
    // Right wins if left is held too, while top and bottom together cancel out.
    const vec2 arrows{rightOn ? 1 : leftOn ? -1 : 0, (topOn ? 1 : 0) - (bottomOn ? 1 : 0)};
    usingArrows = arrows != vec2(0);
    // Up on the stick is up on the screen, which the camera sees along a diagonal of the map.
    const vec2 way = Rotate(usingArrows ? arrows : move, 45);
    character.targetPosition = character.object().position() + vec3(way.x, 0, way.y);
    // The cap keeps diagonals from being faster: right and top give a length of 1.41, which
    // becomes 1. A stick pushed halfway gives 0.5.
    character.inputMultiplier = std::min(glm::length(way), 1.0f);
}

void inputController::drive(vehicleController& vehicle) {
    // Called even with neither pedal held, so that letting go reaches the vehicle.
    vehicle.usePedals(gasOn, brakeOn);
    const float amount = rightOn ? 1 : leftOn ? -1 : move.x;
    // Arrows steer in full and go before the stick. At 0 there is no call, so what the vehicle's
    // own controller has written stays.
    if (amount != 0) vehicle.steerAlternative(amount, brakeOn);
}

}  // namespace game
