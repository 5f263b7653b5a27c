#include "managers/cowboyManager.h"

namespace game {

void cowboyManager::placeCowboy(float, float) {
    notBuilt(*this);
}

}  // namespace game
