#include "managers/gameManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

void gameManager::enterCar(SceneObject&) {}
void gameManager::exitCar() {}
void gameManager::cancelEnter() {}
void gameManager::setupColliders(SceneObject&, std::string_view) {}
void gameManager::addOnWeapon(SceneObject&) {}
void gameManager::addEnginePower(SceneObject&, float) {}
void gameManager::resetEnginePower(SceneObject&) {}
void gameManager::addBullBar(SceneObject&, float) {}
void gameManager::imReady() {}
void gameManager::addPlayerReady(int) {}
void gameManager::allReady() {}
void gameManager::respawnRoyale(bool, SceneObject*) {}
void gameManager::copRespawnByButton() {}
void gameManager::boostCop() {}
void gameManager::showDisconnectPanel(std::string) {}
void gameManager::showAssist() {}
void gameManager::enableParticlesMP(bool, int) {}
void gameManager::setupRoyaleItem(SceneObject&) {}
void gameManager::setupRoyaleCharacter(SceneObject&) {}
void gameManager::arrestedMP() {}
void gameManager::finishMultiplayer() {}

}  // namespace game
