#include "avatar/characterInput.h"
#include "avatar/setupPerson.h"
#include "online/matchFlow.h"
#include "police/copsManager.h"
#include "run/gameManager.h"
#include "run/playerHearts.h"
#include "services/cameraScript.h"
#include "vehicles/vehicleController.h"

/// What an online match asks of the player's own run. How a match goes is the matter of the `matchFlow`.
namespace game {

// --- the course of a match

void gameManager::imReady() {
    get<matchFlow>()->imReady();
}
void gameManager::allReady() {
    get<matchFlow>()->allReady();
}
void gameManager::showDisconnectPanel(std::string cause) {
    get<matchFlow>()->showDisconnectPanel(cause);
}
void gameManager::showAssist() {
    get<matchFlow>()->showAssist();
}
void gameManager::respawnRoyale(bool atTransform, SceneObject* locationObj) {
    get<matchFlow>()->respawnRoyale(atTransform, locationObj);
}

// --- what the player has in it

/// He sits in it from the first moment on. Before the start it stands. Who was arrested still sat in the last one.
void gameManager::setupRoyaleItem(SceneObject& royaleMain) {
    if (isInVehicle() && carPlayer) letGo(*carPlayer);
    if (!isInVehicle()) hearts().showFor(false), setVolume(inCarVolume);
    Person = true;
    carPlayer = royaleMain;
    setupColliders(royaleMain);
    if (auto* driver = playerCharacter ? playerCharacter->get<setupPerson>() : nullptr) driver->sitIn(royaleMain);
    if (auto* camera = find<cameraScript>("MainCamera")) camera->changeCamToCar(royaleMain);
    if (auto* police = find<copsManager>("copsManager")) police->leaveOldVehicle();
    if (auto* hands = isGameStarted ? royaleMain.get<vehicleController>() : nullptr) hands->enter();
}

void gameManager::setupRoyaleCharacter(SceneObject& royaleChar) {
    playerCharacter = royaleChar;
}

/// Another player has taken his vehicle, which has already thrown him out.
void gameManager::arrestedMP() {
    setHealthLevel(0);
    gameOver(RunEnd::done);
    auto* character = playerCharacter ? playerCharacter->get<characterInput>() : nullptr;
    if (character) character->makeRagdoll(false);
}

}  // namespace game
