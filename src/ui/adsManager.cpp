#include "ui/adsManager.h"

namespace game {

bool adsManager::checkIfAdLoaded() {
    notBuilt(*this);
    return false;
}
void adsManager::showAd() {
    notBuilt(*this);
}

}  // namespace game
