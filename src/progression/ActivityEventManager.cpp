#include "managers/ActivityEventManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

void ActivityEventManager::activateZombieEvent(int, int) {}
void ActivityEventManager::activateCircuitEvent() {}
void ActivityEventManager::activateContractEvent() {}
void ActivityEventManager::activateArmyEvent() {}
void ActivityEventManager::activateFireEvent(SceneObject&) {}
void ActivityEventManager::activateClownEvent() {}
void ActivityEventManager::activatePlaneEvent() {}
void ActivityEventManager::activateCowboyEvent() {}
void ActivityEventManager::activateBankEvent() {}
void ActivityEventManager::addScore(int) {}
void ActivityEventManager::loadZombieChars() {}
void ActivityEventManager::smashZombie() {}
void ActivityEventManager::failZombies() {}
void ActivityEventManager::blusFire(int) {}
void ActivityEventManager::addCopDestroyedByTank() {}
void ActivityEventManager::rewardCowboyEvent() {}
void ActivityEventManager::succeedMission(std::string, int) {}
void ActivityEventManager::failMission() {}
void ActivityEventManager::translateStrings() {}

}  // namespace game
