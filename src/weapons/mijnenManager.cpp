#include "managers/mijnenManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

void mijnenManager::placeMineAt(float, float) {}
void mijnenManager::placeAlienMineAt(float, float) {}

}  // namespace game
