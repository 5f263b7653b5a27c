#include "ui/adsManager.h"

// Not written yet: these operations do nothing so far.

namespace game {

bool adsManager::checkIfAdLoaded() {
    return false;
}
void adsManager::showAd() {}

}  // namespace game
