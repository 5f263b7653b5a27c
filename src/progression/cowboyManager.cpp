#include "managers/cowboyManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

void cowboyManager::placeCowboy(float, float) {}

}  // namespace game
