#include "online/arrowManager.h"

// Stands in until the online mode is written: nobody is online, nobody is wanted, messages go nowhere.
namespace game {

void arrowManager::enableArrow(SceneObject*) {}
void arrowManager::setMainObject(SceneObject*) {}
void arrowManager::enableArrowVisuals() {}
void arrowManager::checkIfCurrentlyWanted() {}
SceneObject* arrowManager::getClosestWantedPlayer() const {
    return nullptr;
}
bool arrowManager::closestIsWantedItem() const {
    return false;
}

}  // namespace game
