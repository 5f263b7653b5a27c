#include "progression/moneyManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

void moneyManager::placeMoneyAt(float, float) {}

}  // namespace game
