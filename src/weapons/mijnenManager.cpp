#include "managers/mijnenManager.h"

namespace game {

void mijnenManager::placeMineAt(float, float) {
    notBuilt(*this);
}
void mijnenManager::placeAlienMineAt(float, float) {
    notBuilt(*this);
}

}  // namespace game
