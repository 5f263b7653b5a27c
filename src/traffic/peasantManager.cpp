#include "managers/peasantManager.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void peasantManager::loadInitial() {}
void peasantManager::switchToLevel(int) {}
void peasantManager::placePeasant(int, int, int, int, int, SceneObject*) {}

}  // namespace game
