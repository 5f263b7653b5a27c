#include "progression/battlePassManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

void battlePassManager::goFree() {}
void battlePassManager::goPro() {}
void battlePassManager::translateRankStrings() {}

}  // namespace game
