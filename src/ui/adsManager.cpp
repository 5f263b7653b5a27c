/*
 * Keeps one rewarded video in stock and shows it on request, one at a time. Closing a video ends
 * the silence, pays what was earned and starts loading the next.
 */
#include "ui/adsManager.h"

namespace game {

bool adsManager::checkIfAdLoaded() {
    if (!provider) return false;
    const platform::Store& store = engine().store;
    // Both entries must agree: a refusal outweighs a consent given.
    const bool hasConsent = store.getInt("canCollectPi") == 1 && store.getInt("dontCollectPI") != 1;
    if (!provider->isLoaded()) provider->load(hasConsent);
    return provider->isLoaded();
}

void adsManager::showAd(const VideoPay& pay, std::function<void()> reward) {
    if (isShowing_ || !checkIfAdLoaded()) return;
    isShowing_ = true;
    if (!provider->usesGameSound()) engine().audio.volume.set("video", 0);
    // The reference is checked on closing, since this object may be gone by then; the reward is
    // then dropped.
    provider->show(pay, [videos = Ref<adsManager>(*this), reward = std::move(reward)](bool earned) {
        if (!videos) return;
        videos->isShowing_ = false;
        videos->engine().audio.volume.clear("video");
        if (earned) reward();
        videos->checkIfAdLoaded();
    });
}

}  // namespace game
