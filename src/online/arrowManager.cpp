#include "managers/arrowManager.h"

namespace game {

void arrowManager::enableArrow(SceneObject*) {
    notBuilt(*this);
}
void arrowManager::setMainObject(SceneObject*) {
    notBuilt(*this);
}
void arrowManager::enableArrowVisuals() {
    notBuilt(*this);
}
void arrowManager::checkIfCurrentlyWanted() {
    notBuilt(*this);
}
SceneObject* arrowManager::getClosestWantedPlayer() const {
    notBuilt(*this);
    return nullptr;
}
bool arrowManager::closestIsWantedItem() const {
    notBuilt(*this);
    return false;
}

}  // namespace game
