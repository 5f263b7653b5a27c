/*
 * Opens and closes the pause, and keeps its panels in step with the flight of the view. toggle()
 * starts either way, and the flights run as routines that hold `animating`, which makes toggle()
 * do nothing until they let go. `pause` falls as soon as the way back begins, while the clock and
 * the sound stay held until driveOn().
 */
#include "ui/map/worldMapScreen.h"

#include "platform/render/camera.h"
#include "run/gameManager.h"
#include "services/keyOrButton.h"
#include "ui/gameGUI.h"
#include "ui/map/mapHands.h"
#include "ui/map/mapObjectManager.h"
#include "ui/map/mapView.h"

namespace game {

void worldMapScreen::onStart() {
    gui_ = get<gameGUI>();
    street_ = find<platform::Camera>("MainCamera");
    marks_ = find<mapObjectManager>("worldMap");
    view_ = marks_ ? marks_->get<mapView>() : nullptr;
}

bool worldMapScreen::canOpen() const {
    const bool hasMap = gui_->gamePhase == Phase::playing || gui_->gamePhase == Phase::waiting;
    return hasMap && !gui_->gameIsOver && view_ && street_;
}

bool worldMapScreen::canGiveUp() const {
    return gui_->gamePhase == Phase::playing || scene().isMatch;
}

void worldMapScreen::toggle() {
    if (gui_->animating) return;
    if (gui_->pause)
        close();
    else if (canOpen())
        open();
}

/// Points, stars and power-ups of a run stay in sight; what acts on it does not.
void worldMapScreen::open() {
    const bool isRunning = canGiveUp();
    gui_->pause = true;
    engine().interface.selection.clear();
    if (!scene().isMatch) engine().clock.setScale("pause", 0);
    // Read before the flight starts, since both flights work out the "pause" volume from this
    // value.
    savedVolume_ = engine().audio.volume.value();
    if (!isRunning && gui_->gameManager) gui_->gameManager->isWaiting = false;
    if (!isRunning)
        for (LayoutField* part : {&score, &gui_->itemObjectsGUI}) part->show(false);
    for (LayoutField* part : {&menu, &acting, &money, &pauseReturn}) part->show(false);
    view_->takeOver(*street_);
    street_->onRequest = true;  // it draws nothing, but what it films still counts as seen
    mapPanel.show(true);
    stopGameBtn.show(isRunning);
    run(animateMapCamera());
}

void worldMapScreen::close() {
    engine().interface.selection.clear();
    hideMap();
    run(animateMapCameraBack());
}

void worldMapScreen::hideMap() {
    gui_->pause = gui_->exiting = false;
    mapPanel.show(false);
    exitPanel.show(false);
    money.show(true);
}

bool worldMapScreen::isAtRest() const {
    return gui_ && gui_->pause && !gui_->animating && !gui_->exiting;
}

void worldMapScreen::onFrame() {
    // Nobody loses a run that he can't see.
    if (isAside_ && !gui_->pause && gui_->gamePhase == Phase::playing && !scene().isMatch) toggle();
    if (!gui_->pause) return;
    // While the view flies, its routine places the cameras anew for each picture.
    if (!gui_->animating) view_->fitScreen();
    mapCross.show(isAtRest() && gui_->usesController() && !view_->showsGlobe() && !scene().isMatch);
    // The key only opens the question; once `exiting` is set, it does nothing here.
    if (!gui_->exiting && wentDown(engine().input, platform::Key::e, platform::PadButton::north)) toggleExit();
}

void worldMapScreen::toggleExit() {
    if (!canGiveUp()) return;
    gui_->exiting = !gui_->exiting;
    exitPanel.show(gui_->exiting);
    if (gui_->usesController()) (gui_->exiting ? cancelExitBtn : pauseReturn).select();
    if (auto* hands = get<mapHands>(); hands && !gui_->exiting) hands->run(hands->resetPointerCR());
}

void worldMapScreen::closeAtOnce() {
    // On the way back `pause` is already false, and only `animating` tells that there is still
    // something to end.
    if (!gui_->pause && !gui_->animating) return;
    // Comes first, or a flight or count-down could go on moving the view after the street has the
    // screen again. What the routine would have done at its end, showStreet() and driveOn() do
    // below.
    endRoutines();
    hideMap();
    transparantLayerPause.show(false);
    showStreet();
    driveOn();
}

}  // namespace game
