/*
 * Takes the interface's calls and passes each one on to the component that does the work, keeping
 * no state of its own. worldMapScreen, vehicleChoice, shootKey and onlineEntry are used without a
 * check, so they have to be there before the first call. menuSignals and policeKeys may be absent.
 */
#include "ui/gameGUI.h"
#include "ui/map/worldMapScreen.h"
#include "ui/menuSignals.h"
#include "ui/onlineEntry.h"
#include "ui/policeKeys.h"
#include "ui/shootKey.h"
#include "ui/vehicleChoice.h"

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
void gameGUI::useShootButton() {
    get<shootKey>()->shoot();
}
void gameGUI::exitVehicle() {
    get<vehicleChoice>()->exitVehicle();
}
void gameGUI::almostWrecked() {
    get<vehicleChoice>()->almostWrecked();
}
void gameGUI::showStuntGui() {
    get<vehicleChoice>()->showStuntGui();
}

void gameGUI::resetButtonPosition() {
    // Without menuSignals this does nothing, so callers needn't ask first.
    if (auto* signals = get<menuSignals>()) signals->shrinkButtons();
}
void gameGUI::checkNewItemsAmount() {
    if (auto* signals = get<menuSignals>()) signals->countNewItems();
}

void gameGUI::spawnInCopCar() {
    if (auto* keys = get<policeKeys>()) keys->respawn();
}
void gameGUI::boostCopCar() {
    if (auto* keys = get<policeKeys>()) keys->boost();
}

void gameGUI::openBR() {
    get<onlineEntry>()->openBR();
}
// Gives the caller no answer; what follows from the check is left to onlineEntry.
void gameGUI::checkIfMPEnabled() {
    get<onlineEntry>()->enableMPInvoked();
}
void gameGUI::setRankImg(int mpRank) {
    get<onlineEntry>()->setRankImg(mpRank);
}
void gameGUI::startMPRoutine() {
    get<onlineEntry>()->startMPRoutine();
}

}  // namespace game
