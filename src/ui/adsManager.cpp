#include "ui/adsManager.h"

namespace game {

bool adsManager::checkIfAdLoaded() {
    if (!provider) return false;
    const platform::Store& store = engine().store;
    const bool hasConsent = store.getInt("canCollectPi") == 1 && store.getInt("dontCollectPI") != 1;
    if (!provider->isLoaded()) provider->load(hasConsent);
    return provider->isLoaded();
}

void adsManager::showAd(const std::string& pays, std::function<void()> reward) {
    if (isShowing_ || !checkIfAdLoaded()) return;
    isShowing_ = true;
    if (!provider->usesGameSound()) engine().audio.volume.set("video", 0);
    provider->show(pays, [this, reward = std::move(reward)](bool earned) {
        isShowing_ = false;
        engine().audio.volume.clear("video");
        if (earned) reward();
        checkIfAdLoaded();
    });
}

}  // namespace game
