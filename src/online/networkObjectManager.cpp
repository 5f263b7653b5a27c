#include "managers/networkObjectManager.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void networkObjectManager::placeHelicopter(const vec3&, bool) {}

}  // namespace game
