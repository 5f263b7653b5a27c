#include "managers/ActivityEventManager.h"

namespace game {

void ActivityEventManager::loadZombieChars() {
    notBuilt(*this);
}
void ActivityEventManager::smashZombie() {
    notBuilt(*this);
}
void ActivityEventManager::failZombies() {}

}  // namespace game
