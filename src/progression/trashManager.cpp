#include "managers/trashManager.h"

namespace game {

void trashManager::placeTrash(float, float) {
    notBuilt(*this);
}

}  // namespace game
