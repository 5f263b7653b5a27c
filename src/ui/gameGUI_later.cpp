#include "managers/gameGUI.h"
#include "managers/gameManager.h"
#include "services/translate.h"

namespace game {

void gameGUI::resetButtonPosition() {
    notBuilt(*this);
}
void gameGUI::checkNewItemsAmount() {
    notBuilt(*this);
}
void gameGUI::giveRewardVideo(int) {
    notBuilt(*this);
}
void gameGUI::generateRandomNameListAndSaveWithScores() {
    notBuilt(*this);
}
void gameGUI::setupLeaderboardGui() {
    notBuilt(*this);
}
void gameGUI::setLeaClaimButton() {
    notBuilt(*this);
}
void gameGUI::enteringVehicle() {
    notBuilt(*this);
}
void gameGUI::swapVehicle() {
    notBuilt(*this);
}
void gameGUI::cancelEnter() {
    notBuilt(*this);
}
/// So far nobody gets out of a car, and only one that sinks asks for it: there the run ends.
void gameGUI::exitVehicle() {
    if (gameManager) gameManager->gameOver(translatedNow(engine(), 71, "soaked"));
}
void gameGUI::running() {
    notBuilt(*this);
}
void gameGUI::hideLine() {
    notBuilt(*this);
}
void gameGUI::showExitCarBtn() {
    notBuilt(*this);
}
void gameGUI::dontShowExitCarBtn() {
    notBuilt(*this);
}
void gameGUI::useShootButton() {
    notBuilt(*this);
}
void gameGUI::spawnInCopCar() {
    notBuilt(*this);
}
void gameGUI::boostCopCar() {
    notBuilt(*this);
}
void gameGUI::almostWrecked() {
    notBuilt(*this);
}
void gameGUI::showStuntGui() {
    notBuilt(*this);
}
bool gameGUI::isNearWantedPickup() const {
    notBuilt(*this);
    return false;
}
void gameGUI::showMessage(std::string) {
    notBuilt(*this);
}
void gameGUI::hideMessage() {
    notBuilt(*this);
}
void gameGUI::openBR() {
    notBuilt(*this);
}
void gameGUI::checkIfMPEnabled() {
    notBuilt(*this);
}
void gameGUI::setRankImg(int) {
    notBuilt(*this);
}
void gameGUI::startMPRoutine() {
    notBuilt(*this);
}

}  // namespace game
