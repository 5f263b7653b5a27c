#include "managers/pickupManager.h"

namespace game {

void pickupManager::addItem(int) {
    notBuilt(*this);
}
void pickupManager::applyCharacterUpgrades() {
    notBuilt(*this);
}
void pickupManager::applyVehicleUpgrades() {
    notBuilt(*this);
}
void pickupManager::checkActiveItems() {
    notBuilt(*this);
}
void pickupManager::resetItems() {
    notBuilt(*this);
}
void pickupManager::disableArrow() {
    notBuilt(*this);
}
void pickupManager::initialCarePackage() {
    notBuilt(*this);
}
void pickupManager::initiateCarePackage() {
    notBuilt(*this);
}
void pickupManager::instantiateItem(const vec3&) {
    notBuilt(*this);
}

}  // namespace game
