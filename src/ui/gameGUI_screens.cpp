#include "managers/gameGUI.h"
#include "ui/dailyCompetition.h"
#include "ui/vehicleChoice.h"
#include "ui/worldMapScreen.h"

/// What the interface leaves to the screens beside it.
namespace game {

void gameGUI::togglePause() {
    get<worldMapScreen>()->toggle();
}
void gameGUI::toggleExit() {
    get<worldMapScreen>()->toggleExit();
}

void gameGUI::enteringVehicle() {
    get<vehicleChoice>()->enteringVehicle();
}
void gameGUI::swapVehicle() {
    get<vehicleChoice>()->swapVehicle();
}
void gameGUI::cancelEnter() {
    get<vehicleChoice>()->cancelEnter();
}
void gameGUI::exitVehicle() {
    get<vehicleChoice>()->exitVehicle();
}
void gameGUI::running() {
    get<vehicleChoice>()->running();
}
void gameGUI::hideLine() {
    get<vehicleChoice>()->hideLine();
}
void gameGUI::showExitCarBtn() {
    get<vehicleChoice>()->showExitCarBtn();
}
void gameGUI::dontShowExitCarBtn() {
    get<vehicleChoice>()->dontShowExitCarBtn();
}

void gameGUI::generateRandomNameListAndSaveWithScores() {
    get<dailyCompetition>()->generateRandomNameListAndSaveWithScores();
}
void gameGUI::setupLeaderboardGui() {
    get<dailyCompetition>()->setupLeaderboardGui();
}
void gameGUI::setLeaClaimButton() {
    get<dailyCompetition>()->setLeaClaimButton();
}

}  // namespace game
