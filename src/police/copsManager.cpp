#include "managers/copsManager.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void copsManager::addStar() {}
void copsManager::startRoyale() {}
void copsManager::nextRoyale() {}
void copsManager::setArmyLevel() {}
void copsManager::setNewVehicleTarget(SceneObject*) {}
void copsManager::moveAllObjects(float, float) {}
void copsManager::disableActiveCops() {}
bool copsManager::isAvailable(std::string_view) const {
    return false;
}
SceneObject* copsManager::getCharacter(std::string_view, bool) {
    return nullptr;
}

}  // namespace game
