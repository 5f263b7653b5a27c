/*
 * Switches the pause on and off: `gui.pause` holds the state, and panels, clock and a waiting game
 * manager follow it. The question whether to give up is a second state, `gui.exiting`, which each
 * toggle() resets.
 */
#include "ui/worldMapScreen.h"

#include "managers/gameGUI.h"
#include "managers/gameManager.h"

namespace game {

void worldMapScreen::toggle() {
    auto& gui = *get<gameGUI>();
    if (gui.gameIsOver || gui.gamePhase == "loading") return;
    gui.pause = !gui.pause;
    gui.exiting = false;
    exitPanel.show(false);
    pausePanel.show(gui.pause);
    clearPauseBtn.show(!gui.pause && gui.gamePhase == "playing");
    if (gui.gameManager && gui.gamePhase == "waiting") gui.gameManager->isWaiting = !gui.pause;
    if (gui.pause) {
        engine().clock.setScale("pause", 0);
        if (gui.usesController()) pauseReturn.select();
    } else {
        engine().clock.clearScale("pause");
    }
}

/// Nobody loses a run that he can't see.
void worldMapScreen::onApplicationPause(bool paused) {
    const auto& gui = *get<gameGUI>();
    // toggle() would close a pause that is already open, hence the check of `gui.pause`.
    if (paused && !gui.pause && gui.gamePhase == "playing" && !scene().isMatch) toggle();
}

void worldMapScreen::toggleExit() {
    auto& gui = *get<gameGUI>();
    gui.exiting = !gui.exiting;
    exitPanel.show(gui.exiting);
    // A controller gets the button that belongs to the new state.
    if (gui.usesController()) (gui.exiting ? cancelExitBtn : pauseReturn).select();
}

}  // namespace game
