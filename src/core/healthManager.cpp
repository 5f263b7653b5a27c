#include "core/healthManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

void healthManager::doDamage(int) {}
void healthManager::doDamageDelayed(int) {}
void healthManager::setHealth(int) {}
void healthManager::enterWaterDesroy() {}
void healthManager::disableInstap() {}
void healthManager::setDriversHealth() {}
void healthManager::destroyCar() {}
void healthManager::onCreate() {}
void healthManager::onEnable() {}

}  // namespace game
