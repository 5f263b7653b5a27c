#include "progression/battlePassManager.h"

namespace game {

void battlePassManager::goFree() {
    notBuilt(*this);
}
void battlePassManager::goPro() {
    notBuilt(*this);
}
void battlePassManager::translateRankStrings() {
    notBuilt(*this);
}

}  // namespace game
