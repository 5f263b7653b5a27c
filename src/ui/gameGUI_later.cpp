#include "managers/gameGUI.h"
#include "managers/gameManager.h"
#include "services/translate.h"

// Not written yet: these operations do nothing so far, or stand in for what is to come.

namespace game {

void gameGUI::resetButtonPosition() {}
void gameGUI::checkNewItemsAmount() {}
void gameGUI::giveRewardVideo(int) {}
void gameGUI::generateRandomNameListAndSaveWithScores() {}
void gameGUI::setupLeaderboardGui() {}
void gameGUI::setLeaClaimButton() {}
void gameGUI::enteringVehicle() {}
void gameGUI::swapVehicle() {}
void gameGUI::cancelEnter() {}
/// So far nobody gets out of a car, and only one that sinks asks for it: there the run ends.
void gameGUI::exitVehicle() {
    if (gameManager) gameManager->gameOver(translatedNow(engine(), 71, "soaked"));
}
void gameGUI::running() {}
void gameGUI::hideLine() {}
void gameGUI::showExitCarBtn() {}
void gameGUI::dontShowExitCarBtn() {}
void gameGUI::useShootButton() {}
void gameGUI::spawnInCopCar() {}
void gameGUI::boostCopCar() {}
void gameGUI::almostWrecked() {}
void gameGUI::showStuntGui() {}
bool gameGUI::isNearWantedPickup() const {
    return false;
}
void gameGUI::showMessage(std::string) {}
void gameGUI::hideMessage() {}
void gameGUI::openBR() {}
void gameGUI::checkIfMPEnabled() {}
void gameGUI::setRankImg(int) {}
void gameGUI::startMPRoutine() {}

}  // namespace game
