#include "ui/rewardOffers.h"

#include "core/purse.h"
#include "run/gameManager.h"
#include "services/translate.h"
#include "ui/adsManager.h"
#include "ui/gameGUI.h"
#include "ui/presentReveal.h"

namespace game {

namespace {
constexpr std::string_view giftTaken = "freeGiftTaken";  // 1: in the store
constexpr int videoPay = 40;                             // coins

std::string pays(int coins) {
    return "+" + std::to_string(coins);
}
}  // namespace

rewardOffers::rewardOffers() {
    offer("showVideoAd", &rewardOffers::showVideoAd);
    offer("openGift", &rewardOffers::openGift);
}

void rewardOffers::show() {
    constexpr int runsToGift = 4;  // then newcomers are given something, once
    auto* videos = find<adsManager>("adsManager");
    const platform::Store& store = engine().store;
    if (store.getInt("gamesPlayed") >= runsToGift && !store.getInt(giftTaken)) {
        offerReward(bar2, btnGift, "free gift");
    } else if (videos && videos->checkIfAdLoaded()) {
        btnVideoAd.write(pays(videoPay));
        offerReward(bar1, btnVideoAd, "watch a video");
    }
}

void rewardOffers::offerReward(const LayoutField& bar, const LayoutField& button, std::string_view text) {
    bar.write(translatedNow(engine(), text));
    bar.show(true);
    button.show(true);
    bar.trigger("go");
    get<gameGUI>()->playBtnPopSound();
}

std::string rewardOffers::earned(int coins) const {
    return std::to_string(coins) + " " + get<gameGUI>()->cashEarned;
}

void rewardOffers::showVideoAd() {
    auto* videos = find<adsManager>("adsManager");
    if (!videos) return;
    btnVideoAd.show(false);
    bar1.show(false);  // without its key it says nothing, until there are coins
    videos->showAd({pays(videoPay), "icon.coin"}, [offers = Ref<rewardOffers>(*this)] {
        if (!offers) return;
        if (auto* run = offers->find<gameManager>("gameManager")) run->addMoney(videoPay, true);
        offers->bar1.write(offers->earned(videoPay));
        offers->bar1.show(true);
    });
}

void rewardOffers::openGift() {
    auto* present = find<presentReveal>("presentReveal");
    if (!present) return;
    const int coins = 10 * engine().random.range(4, 15);
    present->bring({.level = 2,
                    .title = translatedNow(engine(), "free gift"),
                    .coins = coins,
                    .claim = [this] { engine().store.set(giftTaken, 1); },
                    .after =
                        [this, coins] {
                            btnGift.show(false);
                            bar2.write(earned(coins));
                        }});
}

}  // namespace game
