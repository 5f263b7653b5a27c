#include "managers/peasantManager.h"

namespace game {

void peasantManager::loadInitial() {
    notBuilt(*this);
}
void peasantManager::switchToLevel(int) {
    notBuilt(*this);
}
void peasantManager::placePeasant(int, int, int, int, int, SceneObject*) {
    notBuilt(*this);
}

}  // namespace game
