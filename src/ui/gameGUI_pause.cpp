/*
 * Stops the clock with a scale of 0 under the name "pause" and lifts it by clearing that same
 * name, so scales set under other names stay untouched.
 */
#include "managers/gameGUI.h"
#include "managers/gameManager.h"
#include "services/soundManager.h"

/// The pause: time stands still until the player returns or gives up.
namespace game {

void gameGUI::togglePause() {
    if (gameIsOver || gamePhase == "loading") return;
    pause = !pause;
    // Both ways start with the exit question closed, so a new pause doesn't open on an old
    // question.
    exiting = false;
    exitPanel.show(false);
    pausePanel.show(pause);
    clearPauseBtn.show(!pause && gamePhase == "playing");
    if (gameManager && gamePhase == "waiting") gameManager->isWaiting = !pause;
    if (pause) {
        engine().clock.setScale("pause", 0);
        if (usesController()) pauseReturn.select();
    } else {
        engine().clock.clearScale("pause");
    }
}

void gameGUI::toggleExit() {
    exiting = !exiting;
    exitPanel.show(exiting);
    if (usesController()) (exiting ? cancelExitBtn : pauseReturn).select();
}

}  // namespace game
