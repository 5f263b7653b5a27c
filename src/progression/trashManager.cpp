#include "managers/trashManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

void trashManager::placeTrash(float, float) {}

}  // namespace game
