#include "managers/pickupManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

void pickupManager::addItem(int) {}
void pickupManager::applyCharacterUpgrades() {}
void pickupManager::applyVehicleUpgrades() {}
void pickupManager::checkActiveItems() {}
void pickupManager::resetItems() {}
void pickupManager::disableArrow() {}
void pickupManager::initialCarePackage() {}
void pickupManager::initiateCarePackage() {}
void pickupManager::instantiateItem(const vec3&) {}

}  // namespace game
