/*
 * Leads from the prize scene to the next run or to the garage. Both ways share isLeaving_, so the
 * first one taken wins and later presses do nothing. Only the way into the run draws the curtain
 * first.
 */
#include "collection/prizes/characterWinGui.h"

#include "platform/animation/animator.h"
#include "platform/input/backKey.h"
#include "ui/adsManager.h"

namespace game {

characterWinGui::characterWinGui() {
    offer("playBtn", &characterWinGui::playBtn);
    offer("garageButton", &characterWinGui::garageButton);
}

void characterWinGui::onStart() {
    engine().clock.clearScales();
    moveCurtain("fadeOut");
}

void characterWinGui::moveCurtain(std::string_view way) {
    if (auto* animator = curtain ? curtain->getInChildren<platform::Animator>() : nullptr) animator->setTrigger(way);
}

void characterWinGui::onFrame() {
    const auto* videos = find<adsManager>("adsManager");
    // The back key means play, except while a video covers the screen.
    if (platform::wentBack(engine().input) && !(videos && videos->isShowing())) playBtn();
}

void characterWinGui::playBtn() {
    if (!std::exchange(isLeaving_, true)) run(LoadMainScene());
}

Routine characterWinGui::LoadMainScene() {
    moveCurtain("fadeIn");
    // Gives the curtain time to close before the scene changes.
    co_await seconds(0.6f);
    scene().load("gameScene");
}

void characterWinGui::garageButton() {
    if (!std::exchange(isLeaving_, true)) scene().load("characterSelectScene");
}

}  // namespace game
