#include "managers/networkObjectManager.h"

namespace game {

void networkObjectManager::placeHelicopter(const vec3&, bool) {
    notBuilt(*this);
}

}  // namespace game
