#include "managers/copsManager.h"

namespace game {

void copsManager::addStar() {
    notBuilt(*this);
}
void copsManager::startRoyale() {
    notBuilt(*this);
}
void copsManager::nextRoyale() {
    notBuilt(*this);
}
void copsManager::setArmyLevel() {
    notBuilt(*this);
}
void copsManager::setNewVehicleTarget(SceneObject*) {
    notBuilt(*this);
}
void copsManager::moveAllObjects(float, float) {
    notBuilt(*this);
}
void copsManager::disableActiveCops() {
    notBuilt(*this);
}
bool copsManager::isAvailable(std::string_view) const {
    notBuilt(*this);
    return false;
}
SceneObject* copsManager::getCharacter(std::string_view, bool) {
    notBuilt(*this);
    return nullptr;
}

}  // namespace game
