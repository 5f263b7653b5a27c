#include "ui/map/worldMapScreen.h"

#include "platform/render/camera.h"
#include "progression/questManager.h"
#include "run/gameManager.h"
#include "services/inputReminder.h"
#include "services/keyOrButton.h"
#include "ui/gameGUI.h"
#include "ui/map/mapHands.h"
#include "ui/map/mapObjectManager.h"
#include "ui/map/mapView.h"

namespace game {

void worldMapScreen::onStart() {
    gui_ = get<gameGUI>();
    street_ = find<platform::Camera>("MainCamera");
    if (const auto* run = find<gameManager>("gameManager")) marks_ = run->mapObjectManager;
    view_ = marks_ ? marks_->get<mapView>() : nullptr;
}

bool worldMapScreen::canOpen() const {
    const bool hasMap = gui_->gamePhase == "playing" || gui_->gamePhase == "waiting";
    return hasMap && !gui_->gameIsOver && view_ && street_;
}

bool worldMapScreen::canGiveUp() const {
    return gui_->gamePhase == "playing" || scene().isMatch;
}

void worldMapScreen::toggle() {
    if (gui_->exiting) return toggleExit();
    const bool isOnItsWay = gui_->animating;
    if (!gui_->pause && !isOnItsWay) return canOpen() ? open() : void();
    if (transparantLayerPause.isShown() && !scene().isMatch) return;  // it counts down already; a match does so itself
    gui_->pause = false;
    engine().interface.selection.clear();
    endRoutines();
    run(isOnItsWay ? countDown() : animateMapCameraBack());
}

void worldMapScreen::open() {
    gui_->pause = true;
    engine().interface.selection.clear();
    if (!scene().isMatch) engine().clock.setScale("pause", 0);
    if (gui_->gameManager && gui_->gamePhase == "waiting") gui_->gameManager->isWaiting = false;
    showRun(false);
    view_->takeOver(*street_);
    street_->onRequest = true;  // it draws nothing, but what it films still counts as seen
    mapPanel.show(true);        // at once, for those who only looked for a way out
    stopGameBtn.show(canGiveUp());
    if (gui_->usesController()) pauseReturn.select();
    run(animateMapCamera());
}

/// Whatever the rules switch on or off meanwhile is right when it shows again.
void worldMapScreen::showRun(bool on) {
    hud.show(on);
    menu.show(on && !scene().isMatch);  // a match has no main screen
}

bool worldMapScreen::isAtRest() const {
    return gui_ && gui_->pause && !gui_->animating && !gui_->exiting;
}

void worldMapScreen::onFrame() {
    if (!gui_->pause) return;
    showHints();
    const bool givesUp = wentDown(engine().input, platform::Key::e, platform::PadButton::north);
    if (givesUp && !gui_->exiting) toggleExit();  // nobody has to wait for the view to arrive
}

void worldMapScreen::showHints() {
    const bool usesKeys = gui_->usesController(), isFlat = !view_->showsGlobe();
    const bool canSetPointer = isFlat && !gui_->animating && !scene().isMatch;
    const int quest = marks_->questAhead();
    mapHint.show(canSetPointer && (quest >= 0 || (!usesKeys && !marks_->hasPointer())));
    const auto* hands = find<inputReminder>("inputReminder");
    const auto* quests = find<questManager>("questManager");
    if (quest >= 0 && quests) mapTask.write(quests->taskOf(quest));
    mapHint.showOnly(quest >= 0 ? 2 : !hands || hands->pointsWithMouse);
    mapCross.show(canSetPointer && usesKeys);
}

/// Nobody loses a run that he can't see.
void worldMapScreen::onApplicationPause(bool paused) {
    if (paused && !gui_->pause && gui_->gamePhase == "playing" && !scene().isMatch) toggle();
}

void worldMapScreen::toggleExit() {
    if (!canGiveUp()) return;
    gui_->exiting = !gui_->exiting;
    exitPanel.show(gui_->exiting);
    if (gui_->usesController()) (gui_->exiting ? cancelExitBtn : pauseReturn).select();
    if (auto* hands = get<mapHands>(); hands && !gui_->exiting) hands->run(hands->resetPointerCR());
}

void worldMapScreen::closeAtOnce() {
    if (!gui_->pause && !gui_->animating) return;
    endRoutines();
    returnToStreet();
}

}  // namespace game
