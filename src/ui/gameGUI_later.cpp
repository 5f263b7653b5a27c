#include "ui/gameGUI.h"

// Not written yet: these operations do nothing so far.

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
void gameGUI::exitVehicle() {}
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
