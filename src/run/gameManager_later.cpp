/*
 * Holds entry points of the online match, from the players' readiness through respawning to the
 * finish. Each body only hands this object to notBuilt, and the parameters have no names because
 * their values are not used.
 */
#include "managers/gameManager.h"

namespace game {

void gameManager::imReady() {
    notBuilt(*this);
}
void gameManager::addPlayerReady(int) {
    notBuilt(*this);
}
void gameManager::allReady() {
    notBuilt(*this);
}
void gameManager::respawnRoyale(bool, SceneObject*) {
    notBuilt(*this);
}
void gameManager::copRespawnByButton() {
    notBuilt(*this);
}
void gameManager::boostCop() {
    notBuilt(*this);
}
void gameManager::showDisconnectPanel(std::string) {
    notBuilt(*this);
}
void gameManager::showAssist() {
    notBuilt(*this);
}
void gameManager::enableParticlesMP(bool, int) {
    notBuilt(*this);
}
void gameManager::setupRoyaleItem(SceneObject&) {
    notBuilt(*this);
}
void gameManager::setupRoyaleCharacter(SceneObject&) {
    notBuilt(*this);
}
void gameManager::arrestedMP() {
    notBuilt(*this);
}
void gameManager::finishMultiplayer() {
    notBuilt(*this);
}

}  // namespace game
