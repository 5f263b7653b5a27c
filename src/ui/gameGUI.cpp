#include "ui/gameGUI.h"

// Not written yet: these operations do nothing so far.

namespace game {

void gameGUI::translateStrings() {}
void gameGUI::checkPhase() {}
void gameGUI::playGame() {}
void gameGUI::goBack() {}
void gameGUI::settings() {}
void gameGUI::quests() {}
void gameGUI::openReplays() {}
void gameGUI::dailyComp() {}
void gameGUI::selectCharacter() {}
void gameGUI::winNewCharacter() {}
void gameGUI::toggleExit() {}
void gameGUI::togglePause() {}
void gameGUI::playBtnPopSound() {}
void gameGUI::resetButtonPosition() {}
void gameGUI::checkNewItemsAmount() {}
void gameGUI::toggleMute() {}
void gameGUI::toggleNoMusic() {}
void gameGUI::toggleTopDown() {}
void gameGUI::toggleAngleView() {}
void gameGUI::toggleBattery() {}
void gameGUI::toggleClassic() {}
void gameGUI::showCredits() {}
void gameGUI::showLanguage() {}
void gameGUI::withdrawConsent() {}
void gameGUI::gameOver(std::string) {}
void gameGUI::gameOverViaGameManager() {}
void gameGUI::restartLevel() {}
void gameGUI::addScore(int, SceneObject*) {}
void gameGUI::addScoreBig(int, SceneObject*) {}
void gameGUI::addScoreCounting(int) {}
void gameGUI::doubleScore() {}
Routine gameGUI::addExtraScore(int) {
    co_return;
}
void gameGUI::addMoney(int, bool) {}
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
