/*
 * Checks the offers around a run: a video or a gift for coins, the bar that counts the way to the
 * prize machine, and the promotion at the start. Most tests load the main screen and end a run of
 * two frames, then read the offers by the names of their widgets. Videos go through adsManager,
 * which pays only when one is seen to its end; its provider can be replaced or taken away.
 */
#include "ui/rewardOffers.h"

#include <set>

#include "core/prize.h"
#include "core/purse.h"
#include "gameFixture.h"
#include "heard.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/text.h"
#include "run/gameManager.h"
#include "services/sharedSettings.h"
#include "ui/adsManager.h"
#include "ui/blinkingButton.h"
#include "ui/gameClip.h"
#include "ui/presentReveal.h"

namespace {

using platform::Key;

class RewardOffers : public GameTest {
protected:
    void endRun() {
        find<game::gameManager>("gameManager").startGame();
        frames(2);
        find<game::gameManager>("gameManager").gameOver(game::RunEnd::done);
        ASSERT_TRUE(until([&] { return isShown("bestText"); }, 8));
    }
};

TEST_F(RewardOffers, CoinsForAVideoThatIsSeenToTheEnd) {
    loadMainScreen();
    endRun();
    ASSERT_TRUE(isShown("btnVideoAd"));
    const auto calls = [&](const char* key) { return widget(key).get<game::blinkingButton>()->calls; };
    EXPECT_TRUE(calls("btnVideoAd") && !calls("restartBtn"));
    const int before = game::coins(engine);
    auto& videos = find<game::adsManager>("adsManager");
    click("bar1");  // anywhere on the offer
    EXPECT_TRUE(videos.isShowing());
    EXPECT_TRUE(
        std::ranges::any_of(scene().all<platform::Text>(), [](const auto* text) { return text->text == "+40"; }));
    auto& film = scene().all<game::gameClip>().front()->object();
    const auto left = [&] {
        return std::stoi(film.findNamed("clipSeconds")->getInChildren<platform::Text>(true)->text);
    };
    const auto ring = [&] { return film.findNamed("clipRing")->get<platform::SpriteImage>()->fillAmount; };
    frames(2);
    const int length = left();
    EXPECT_GT(ring(), 0.95f);
    seconds(3);
    EXPECT_EQ(left(), length - 3);
    // The ring is the share of the time that is still left: for a length of 12 seconds it would be
    // 1 - 3 / 12 = 0.75.
    EXPECT_NEAR(ring(), 1 - 3.0f / static_cast<float>(length), 0.05f);
    // The first press brings the question and the second comes too soon to answer it; the one
    // after half a second closes the video.
    for (int i = 0; i < 2; ++i) press(Key::escape);
    EXPECT_TRUE(videos.isShowing()) << "it asks once, and nobody has read that yet";
    seconds(0.5f);
    press(Key::escape);
    EXPECT_FALSE(videos.isShowing());
    EXPECT_EQ(scene().activeName(), "gameScene");
    EXPECT_EQ(game::coins(engine), before);
    EXPECT_FALSE(isShown("bar1")) << "an offer without a key";

    // This video is cut off by the loading and must not pay: with the full one after it the purse
    // would otherwise end at before + 80.
    find<game::rewardOffers>("mainGui").showVideoAd();
    EXPECT_TRUE(videos.isShowing());
    load("gameScene");  // it goes with its scene
    EXPECT_FALSE(videos.isShowing());
    find<game::rewardOffers>("mainGui").showVideoAd();
    seconds(13);
    EXPECT_FALSE(videos.isShowing());
    EXPECT_EQ(game::coins(engine), before + 40);
}

TEST_F(RewardOffers, CoinsOfAVideoOpenTheWayToThePrizeMachine) {
    // Whatever the purse holds, this leaves it 5 short of a turn. At a price of 25 that is 20
    // coins, and the 40 of the video make it 60.
    game::earn(engine, game::turnPrice - 5 - game::coins(engine));
    loadMainScreen();
    endRun();
    ASSERT_TRUE(isShown("barDailyCompProgress"));
    find<game::rewardOffers>("mainGui").showVideoAd();
    seconds(20);
    EXPECT_TRUE(isShown("btnWinCharacter"));
    EXPECT_FALSE(isShown("barDailyCompProgress")) << "both would lie in one place";
}

/// Classic runs have a best one of their own; the way to the next prize shows in turn with the competition.
TEST_F(RewardOffers, TheResultComparesTheRunAndCountsTheWayToThePrize) {
    // bestOfOthers is the best of the mode that is not played; it must neither show in the text
    // nor be overwritten. With 10 coins and a price of 25 the bar says 15 to go, with 25 coins it
    // offers the prize.
    const struct {
        bool isClassic;
        int best, bestOfOthers, coins;
        const char *text, *bar;
    } runs[] = {{false, 90000, 5, 10, "best# 90000", "15 cash to go"},
                {true, 0, 90000, 10, "new high", "15 cash to go"},
                {true, 90000, 0, 25, "best# 90000", "win a prize"}};
    for (const auto& run : runs) {
        SCOPED_TRACE(&run - runs);
        store().set("classicMode", run.isClassic);
        store().set("alternateComp", 1);
        const char *own = run.isClassic ? "bestScoreHC" : "bestScore",
                   *other = run.isClassic ? "bestScore" : "bestScoreHC";
        store().set(own, run.best);
        store().set(other, run.bestOfOthers);
        store().set("money", run.coins);
        loadMainScreen();
        EXPECT_EQ(isShown("winFromMainBtn"), run.coins >= game::turnPrice);
        endRun();
        EXPECT_EQ(widget("bestText").getInChildren<platform::Text>(true)->text, run.text);
        EXPECT_EQ(widget("bar3").getInChildren<platform::Text>(true)->text, run.bar);
        EXPECT_TRUE(isShown("bar3"));
        EXPECT_EQ(isShown("btnWinCharacter"), run.coins >= game::turnPrice);
        // Whether a gift is due is not set here, so both cases are accepted: with a gift the text
        // is on bar2, otherwise bar1 offers the video.
        const bool isGift = isShown("btnGift");
        EXPECT_EQ(widget(isGift ? "bar2" : "bar1").getInChildren<platform::Text>(true)->text,
                  isGift ? "free gift" : "watch a video");
        EXPECT_EQ(store().getInt(other), run.bestOfOthers);
        // Set to 1 before the run, the turn goes to 0 when the bar has shown the way with 10
        // coins, and stays 1 with 25, where the prize can be had.
        EXPECT_EQ(store().getInt("alternateComp"), run.coins >= game::turnPrice) << "the competition is next";
    }
    // Works on the result of the last row, the one with enough coins for the button; a poorer row
    // at the end of the table would break it.
    click("btnWinCharacter");
    EXPECT_TRUE(until([&] { return scene().activeName() == "winVehicle"; }));
}

TEST_F(RewardOffers, APromotionShowsOnceAfterEachStart) {
    loadMainScreen();
    find<game::sharedSettings>("gameSettings").showStartupAd = true;
    store().set("showStartupAd", 1);
    // The same scene is loaded twice within one start, and the second time must be without the
    // promotion.
    for (const bool isFirst : {true, false}) {
        load("gameScene");
        EXPECT_EQ(isShown("promoAd"), isFirst);
        seconds(1.5f);
        if (isFirst) press(Key::enter);  // keys begin at the way on
        EXPECT_FALSE(isShown("promoAd"));
        EXPECT_TRUE(isShown("btnQuests"));
    }
}

TEST_F(RewardOffers, NewcomersGetOneGift) {
    store().set("gamesPlayed", 3);
    loadMainScreen();
    endRun();
    ASSERT_TRUE(isShown("btnGift"));
    const int before = game::coins(engine);
    click("btnGift");
    Ears& ears = Ears::in(scene());
    seconds(1);
    EXPECT_TRUE(ears.heard("slideInSound"));
    press(Key::enter);  // opens it
    ears.forget();
    seconds(5);
    EXPECT_TRUE(ears.heard("boomSound"));
    const int gift = game::coins(engine) - before;
    EXPECT_TRUE(gift >= 40 && gift <= 140 && gift % 10 == 0) << gift;
    EXPECT_TRUE(find<game::presentReveal>("presentReveal").isThere()) << "until he has seen enough";
    press(Key::enter);
    EXPECT_FALSE(find<game::presentReveal>("presentReveal").isThere());
    EXPECT_FALSE(isShown("btnGift"));
    EXPECT_EQ(widget("bar2Text").get<platform::Text>()->text, std::to_string(gift) + " cash earned");
    // The set keeps each shade of blue once: over 60 frames a still text would leave 1, a smooth
    // fade many, and a change between two colours exactly 2.
    std::set<float> blues;
    for (int i = 0; i < 60; ++i, frames(1)) blues.insert(widget("bar2Text").get<platform::Text>()->colour.b);
    EXPECT_EQ(blues.size(), 2u) << "it shines";
    loadMainScreen();
    endRun();
    EXPECT_FALSE(isShown("btnGift"));
}

/// Shows a video that has a sound of its own, until the test ends it.
struct LoudVideos : game::videoProvider {
    // Empty until show has been called, so a test may call it only after showAd.
    std::function<void(bool earned)> end;

    void load(bool) override {}
    bool isLoaded() const override { return true; }
    void show(const game::VideoPay&, std::function<void(bool earned)> closed) override { end = std::move(closed); }
};

TEST_F(RewardOffers, TheGameIsSilentWhileALoudVideoRuns) {
    loadMainScreen();
    auto& videos = find<game::adsManager>("adsManager");
    auto& provider = videos.object().add<LoudVideos>();
    videos.provider = provider;
    const float volume = engine.audio.volume.value();
    for (const bool earned : {false, true}) {
        int paid = 0;
        videos.showAd({}, [&] { ++paid; });
        EXPECT_EQ(engine.audio.volume.value(), 0);
        provider.end(earned);
        EXPECT_EQ(engine.audio.volume.value(), volume);
        EXPECT_EQ(paid, earned);
    }
}

TEST_F(RewardOffers, OnlyWhatCanBeTakenPops) {
    Ears& ears = Ears::in(scene());
    // One purse below the price and one above it. endRun is not used, because forget has to come
    // between gameOver and the six seconds in which the sounds are made.
    for (const int coins : {10, 30}) {
        store().set("money", coins);
        store().set("alternateComp", 1);
        loadMainScreen();
        find<game::adsManager>("adsManager").provider = nullptr;
        find<game::gameManager>("gameManager").startGame();
        frames(2);
        find<game::gameManager>("gameManager").gameOver(game::RunEnd::done);
        ears.forget();
        seconds(6);
        EXPECT_TRUE(ears.heard("gameOverClip"));
        EXPECT_EQ(ears.heard("btnPop"), coins >= game::turnPrice);
    }
}

TEST_F(RewardOffers, NothingWithoutAProvider) {
    loadMainScreen();
    find<game::adsManager>("adsManager").provider = nullptr;
    endRun();
    EXPECT_FALSE(isShown("btnVideoAd"));
    // Gathers the pressed looks over 80 frames: the button's own and the one of the call. An empty
    // one among them would leave a press without a picture.
    std::set<platform::SpritePtr> faces;
    for (int i = 0; i < 80; ++i, frames(1))
        faces.insert(widget("restartBtn").get<platform::Selectable>()->looks.pressed);
    EXPECT_EQ(faces.size(), 2u) << "it calls, as nothing else does";
    EXPECT_FALSE(faces.contains(nullptr));
}

}  // namespace
