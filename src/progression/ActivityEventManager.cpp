/*
 * Each method here passes its own object to notBuilt and does nothing else. The parameters have no
 * names because no body reads them, so a score, a scene object or a text handed in goes no further
 * than the call. No method here touches a field or calls another one, so the order of calls makes
 * no difference to this code. Callers get nothing back, as the methods return void.
 */
#include "managers/ActivityEventManager.h"

namespace game {

void ActivityEventManager::activateZombieEvent(int, int) {
    notBuilt(*this);
}
void ActivityEventManager::activateCircuitEvent() {
    notBuilt(*this);
}
void ActivityEventManager::activateContractEvent() {
    notBuilt(*this);
}
void ActivityEventManager::activateArmyEvent() {
    notBuilt(*this);
}
void ActivityEventManager::activateFireEvent(SceneObject&) {
    notBuilt(*this);
}
void ActivityEventManager::activateClownEvent() {
    notBuilt(*this);
}
void ActivityEventManager::activatePlaneEvent() {
    notBuilt(*this);
}
void ActivityEventManager::activateCowboyEvent() {
    notBuilt(*this);
}
void ActivityEventManager::activateBankEvent() {
    notBuilt(*this);
}
void ActivityEventManager::addScore(int) {
    notBuilt(*this);
}
void ActivityEventManager::loadZombieChars() {
    notBuilt(*this);
}
void ActivityEventManager::smashZombie() {
    notBuilt(*this);
}
void ActivityEventManager::failZombies() {
    notBuilt(*this);
}
void ActivityEventManager::blusFire(int) {
    notBuilt(*this);
}
void ActivityEventManager::addCopDestroyedByTank() {
    notBuilt(*this);
}
void ActivityEventManager::rewardCowboyEvent() {
    notBuilt(*this);
}
void ActivityEventManager::succeedMission(std::string, int) {
    notBuilt(*this);
}
void ActivityEventManager::failMission() {
    notBuilt(*this);
}
void ActivityEventManager::translateStrings() {
    notBuilt(*this);
}

}  // namespace game
