/*
 * Offers at most one reward at a time: the gift if it is due, otherwise a video if one is loaded.
 * show() writes the offer on a bar and brings up its key; the constructor binds the names of the
 * keys' actions to showVideoAd() and openGift(). Both hand on a callback that ends in
 * tellEarned(), which puts the coins on the same bar where the offer stood.
 */
#include "ui/rewardOffers.h"

#include "core/purse.h"
#include "run/gameManager.h"
#include "services/sounds.h"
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
    // The gift goes first, even when a video is loaded. With neither, nothing is shown.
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
    get<gameGUI>()->delay(&gameGUI::playBtnPopSound, 0.65f);
}

void rewardOffers::tellEarned(const LayoutField& bar, int coins) {
    bar.write(std::to_string(coins) + " " + get<gameGUI>()->cashEarned);
    run(changeTextColor(bar));
}

Routine rewardOffers::changeTextColor(const LayoutField& bar) {
    constexpr vec4 yellow(1, 0.8f, 0.2f, 1), white(1);
    // The loop has no end of its own: yellow after 0.4 s, white after 0.8 s, and so on.
    for (bool isYellow = true;; isYellow = !isYellow) {
        co_await seconds(0.4f);
        bar.colour(isYellow ? yellow : white);
    }
}

void rewardOffers::showVideoAd() {
    auto* videos = find<adsManager>("adsManager");
    if (!videos) return;
    btnVideoAd.show(false);
    bar1.show(false);  // without its key it says nothing, until there are coins
    // This object may be gone when the callback runs, so it holds a Ref and tests it before use.
    videos->showAd({pays(videoPay), "icon.coin"}, [offers = Ref<rewardOffers>(*this)] {
        if (!offers) return;
        if (auto* run = offers->find<gameManager>("gameManager")) run->addMoney(videoPay, true);
        offers->bar1.show(true);
        offers->tellEarned(offers->bar1, videoPay);
    });
}

void rewardOffers::openGift() {
    auto* present = find<presentReveal>("presentReveal");
    if (!present) return;
    // A draw of 7 makes 70 coins. It is drawn once, so that the present and the bar name the same
    // amount.
    const int coins = 10 * engine().random.range(4, 15);
    playTagged(scene(), "slideInSound");
    present->bring({.level = 2,
                    .title = translatedNow(engine(), "free gift"),
                    .coins = coins,
                    .stays = 0,
                    .claim =
                        [this] {
                            // The mark is set here and not when the present is brought, so a gift
                            // that was opened but not claimed is offered again.
                            if (engine().store.getInt(giftTaken)) return false;
                            engine().store.set(giftTaken, 1);
                            playTagged(scene(), "boomSound");
                            return true;
                        },
                    .after =
                        [this, coins] {
                            btnGift.show(false);
                            tellEarned(bar2, coins);
                        }});
}

}  // namespace game
