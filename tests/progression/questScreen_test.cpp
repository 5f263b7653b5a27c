/*
 * Uses the quest screen as a player does, with its two tabs, claim buttons, presents, keyboard
 * focus and the notices on the main screen. Tests mostly write progress into the store, load the
 * main scene and open the screen, then read the cards that it has built. Claiming a card brings up
 * a present, and the reward reaches the store only after that present is opened. The daily and
 * hourly gifts take the same path and are counted with the quests, so tests that want exact counts
 * mark them as taken first.
 */
#include "progression/questScreen.h"

#include "core/keys.h"
#include "core/quests.h"
#include "gameFixture.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/text.h"
#include "progression/questManager.h"
#include "run/gameManager.h"
#include "ui/gameGUI.h"
#include "ui/presentReveal.h"

using namespace game;

namespace {

class QuestScreen : public GameTest {
protected:
    int coins() { return store().getInt(keys::money); }
    void open() {
        // Gifts that were not taken yet would be ready at once and add two to the side tab. The
        // flags must be set before the scene is loaded.
        for (const char* taken : {"firstFree", "firstFreeHour"}) store().set(taken, 1);
        loadMainScreen();
        find<gameGUI>("mainGui").quests();
        seconds(0.3f);
    }
    std::vector<setupQuestScript*> cards() { return widget("questContentHolder").allInChildren<setupQuestScript>(); }
    int ready() {
        int count = 0;
        for (auto* card : cards()) count += card->canClaimButton.isShown();
        return count;
    }
    /// What the player reads on one of them, and how clearly.
    std::string look(const setupQuestScript* card) {
        const auto text = [&](const char* part) {
            return card->object().findNamed(part)->getInChildren<platform::Text>(true)->text;
        };
        // Puts a card into one line that can be compared, such as "cash earned: 70* 100". An alpha
        // below 0.5 is the sign of a secret quest.
        return text("questName") + ": " + text("sliderProgressText") +
               (card->get<platform::CanvasGroup>()->alpha < 0.5f ? " (dark)" : "");
    }
    setupQuestScript& firstReady() {
        for (auto* card : cards())
            if (card->canClaimButton.isShown()) return *card;
        // Throwing ends the test with a clear message, so callers can use the result without
        // checking for null.
        throw std::runtime_error("nothing is ready");
    }
};

TEST_F(QuestScreen, GivesEachRewardOnceInTheMomentItsPresentBursts) {
    constexpr int race = 1, coinsEarned = 4;
    store().set("mainQuestProgress1", 1);
    // 100 is just the first target of this quest, so a side quest is ready as well, though the
    // main tab that opens first does not show it.
    store().set("sideQuestProgress4", 100);
    open();
    const int prize = engine.tables.get<QuestTable>().mainQuests[race].unlockIdVeh;
    auto& present = find<presentReveal>("presentReveal");
    ASSERT_EQ(ready(), 1) << "main quests come first";

    firstReady().claimQuest();
    seconds(1);
    // A present that is put away unopened must leave the quest ready, which is why the same card
    // can be claimed again below.
    present.dismiss();
    EXPECT_EQ(store().getInt("mainQuestClaimed1"), 0) << "not opened, not taken";
    firstReady().claimQuest();
    present.open();
    // Opening only starts the present; nothing is owned until it bursts.
    EXPECT_EQ(store().getInt(keys::vehicleOwned(keys::mystery, prize)), 0);
    ASSERT_TRUE(until([&] { return store().getInt("mainQuestClaimed1") == 1; }, 3));
    // Looked at as soon as the claim is seen, with no frame in between, so a vehicle that was
    // stored any later would fail.
    EXPECT_EQ(store().getInt(keys::vehicleOwned(keys::mystery, prize)), 1) << "both in one write";
    seconds(4);
    EXPECT_EQ(ready(), 0);
    // A claimed quest moves to the end of the list.
    EXPECT_EQ(look(cards().back()), engine.tables.get<QuestTable>().mainQuests[race].questName + ": claimed");

    scene().all<questScreen>()[0]->goToSideQuests();
    // A secret card shows signs in place of its name and numbers.
    EXPECT_EQ(look(cards().back()), "^ ^ ^: ^ ^ ^ * ^ ^ ^ (dark)");
    const int before = coins();
    firstReady().claimQuest();
    present.open();
    // The second opening must not pay again: twice the smallest reward is 80, which is above the
    // 65 allowed below.
    present.open();
    seconds(5);
    EXPECT_TRUE(coins() >= before + 40 && coins() <= before + 65) << coins() - before;
    EXPECT_EQ(store().getInt("sideQuestLevel4"), 1);
    // One claim doubles the target from 100 to 200.
    EXPECT_EQ(QuestBook(engine).side(coinsEarned).target, 200);
    EXPECT_EQ(find<questManager>("questManager").unclamedAount, 0);
}

TEST_F(QuestScreen, ListsWhatCanBeTakenFirstAndWhatIsToComeLast) {
    for (const char* taken : {"firstFree", "firstFreeHour"}) store().set(taken, 1);
    // Three main quests are done and two of them claimed, which leaves one to take and gives the
    // badge its "1".
    for (const int done : {1, 4, 5}) store().set(keys::mainQuestProgress(done), 1);
    for (const int claimed : {4, 5}) store().set(keys::mainQuestClaimed(claimed), 1);
    store().set(keys::sideQuestProgress(4), 70);
    store().set(keys::sideQuestProgress(5), 1000);
    store().set(keys::sideQuestProgress(15), 1);  // is no secret to the store
    loadMainScreen();
    // After 61 minutes the hourly gift is ready and the daily one is not. Together with side quest
    // 5, at 1000 of 150, that makes the "2" on the other badge.
    engine.device.setClock(engine.device.now() + std::chrono::minutes(61));
    find<gameGUI>("mainGui").quests();
    seconds(0.3f);
    const auto share = [](const setupQuestScript* card) {
        return card->object().getInChildren<platform::Slider>()->value();
    };
    const auto sprite = [&](const SceneObject& object) { return object.get<platform::SpriteImage>()->sprite; };
    // Sums up the list as its sequence of groups. A row without a card is a heading and gives its
    // own text; neighbours of the same kind are merged, so five open cards in a row give one
    // "open". The order of the tests matters: the claim button goes before the mark, and the mark
    // before the darkness.
    const auto outline = [&] {
        std::string all, last;
        for (const SceneObject* row : widget("questContentHolder").children()) {
            const auto* card = row->get<setupQuestScript>();
            const float alpha = card ? card->get<platform::CanvasGroup>()->alpha : 1;
            const bool hasMark = card && sprite(*card->object().findNamed("cantClaimButtons")->findNamed("icon")) ==
                                             engine.interface.sprites.find("toggle.mark");
            const std::string what = !card                            ? row->getInChildren<platform::Text>()->text
                                     : card->canClaimButton.isShown() ? "ready"
                                     : hasMark                        ? "claimed"
                                     : alpha < 0.5f                   ? "secret"
                                                                      : "open";
            if (what != last) all += (all.empty() ? "" : ", ") + what;
            last = what;
        }
        return all;
    };
    const auto waiting = [&](const char* badge) {
        return isShown(badge) ? widget(badge).getInChildren<platform::Text>()->text : "";
    };
    EXPECT_EQ(outline(), "ready, open, coming soon, secret, completed, claimed");
    EXPECT_EQ(waiting("notyMain"), "1");
    EXPECT_EQ(waiting("notySide"), "2");
    EXPECT_EQ(look(cards()[0]), engine.tables.get<QuestTable>().mainQuests[1].questName + ": 1* 1");
    // Run on both tabs: a card that is ready has a background of its own, and a secret one gives
    // away nothing, not even through its bar.
    const auto expectLooks = [&] {
        for (const auto* card : cards()) {
            const bool isReady = card->canClaimButton.isShown(), isSecret = look(card).ends_with(" (dark)");
            EXPECT_EQ(sprite(card->object()), engine.interface.sprites.find(isReady ? "card.mine" : "card"))
                << look(card);
            EXPECT_TRUE(!isSecret || (look(card) == "^ ^ ^: ^ ^ ^ * ^ ^ ^ (dark)" && share(card) == 0)) << look(card);
        }
    };
    expectLooks();
    const auto height = [&](const char* tab) { return widget(tab).get<platform::RectTransform>()->size().y; };
    EXPECT_GT(height("mainQuestButton"), height("sideQuestButton")) << "which one is open?";
    const auto width = [&] { return cards()[0]->get<platform::RectTransform>()->size().x; };
    // Taken on the main tab as the measure for a card that has a row to itself.
    const float wide = width();
    click("sideQuestButton");
    EXPECT_EQ(outline(), "ready, open, secret");
    EXPECT_LT(height("mainQuestButton"), height("sideQuestButton"));
    expectLooks();
    const auto bar = [&](size_t card) { return sprite(*cards()[card]->object().findNamed("sliderFill")); };
    EXPECT_EQ(bar(0), engine.interface.sprites.find("reward.1.bar"));
    EXPECT_EQ(bar(2), engine.interface.sprites.find("reward.3.bar"));
    EXPECT_EQ(look(cards()[0]), "hourly gift: 1#00*1#00");
    EXPECT_EQ(look(cards()[1]), "points from records: 1000* 150");
    EXPECT_EQ(look(cards()[2]), "daily gift: 1#01* 20#00");
    // 61 of 1200 minutes is about 0.051.
    EXPECT_NEAR(share(cards()[2]), 0.05f, 0.01f);
    for (const auto* card : cards())
        if (look(card) == "cash earned: 70* 100") {
            // 70 of 100.
            EXPECT_NEAR(share(card), 0.7f, 0.01f);
        }
    EXPECT_LT(width(), 0.6f * wide) << "they stand in pairs";
    // Now the screen is taller than wide, and the side cards have to go back to one in a row. The
    // frames after it give the layout time to follow.
    engine.device.setScreenSize(720, 1280);
    frames(3);
    EXPECT_GT(width(), 0.9f * wide) << "upright there is room for one";
}

/// Their coins count towards the quest that asks for some.
TEST_F(QuestScreen, BeginsWithGifts) {
    constexpr int coinsEarned = 4, daily = 100;
    loadMainScreen();
    find<gameGUI>("mainGui").quests();
    seconds(0.3f);
    scene().all<questScreen>()[0]->goToSideQuests();
    // Neither gift is marked as taken here, so both are ready.
    EXPECT_EQ(ready(), 2);
    const int before = coins(), waiting = find<questManager>("questManager").unclamedAount;
    firstReady().claimQuest();
    find<presentReveal>("presentReveal").open();
    seconds(5);
    EXPECT_EQ(coins(), before + daily);
    // The 100 coins of the daily gift are also exactly the first target of this quest. One reward
    // goes and another comes, so both counts stay as they were.
    EXPECT_EQ(store().getInt(keys::sideQuestProgress(coinsEarned)), daily);
    EXPECT_EQ(ready(), 2) << "the other gift, and that quest";
    EXPECT_EQ(find<questManager>("questManager").unclamedAount, waiting);
}

TEST_F(QuestScreen, GivesNoGiftBeforeItsTimeHasPassedAnew) {
    loadMainScreen();
    auto& present = find<presentReveal>("presentReveal");
    // Goes to the manager directly, past the claim button, so the manager itself has to refuse a
    // gift whose time has not come.
    const auto bring = [&](int gift) {
        find<questManager>("questManager").questDone(gift);
        return present.isThere();
    };
    // The later rounds show that the wait begins again with each gift taken, not just with the
    // first.
    for (int day = 0; day < 3; ++day) {
        SCOPED_TRACE(day);
        for (const int gift : {dailyGiftCard, hourlyGiftCard}) {
            ASSERT_TRUE(bring(gift)) << gift;
            present.open();
            seconds(5);
            // Clears away whatever is left of the present, or isThere() could be true without a
            // new one.
            present.dismiss();
            EXPECT_FALSE(bring(gift)) << gift;
        }
        // Long enough for both gifts, of which the daily one takes 20 hours.
        engine.device.setClock(engine.device.now() + std::chrono::hours(21));
    }
}

TEST_F(QuestScreen, PutsTheFocusOnWhatIsReadyAndLeadsBack) {
    store().set("mainQuestProgress1", 1);
    store().set("mainQuestProgress5", 1);
    for (const char* taken : {"firstFree", "firstFreeHour"}) store().set(taken, 1);
    loadMainScreen();
    // A key pressed before the screen opens switches the game to keys, and so the screen sets a
    // focus when it appears.
    press(platform::Key::rightArrow);
    ASSERT_TRUE(find<gameGUI>("mainGui").usesController());
    find<gameGUI>("mainGui").quests();
    seconds(0.2f);
    EXPECT_TRUE(engine.interface.selection.is(firstReady().canClaimButton));
    // Two quests are ready, so there is a card below to go to and come back from.
    press(platform::Key::downArrow);
    press(platform::Key::upArrow);
    EXPECT_TRUE(engine.interface.selection.is(firstReady().canClaimButton));
    press(platform::Key::upArrow);
    EXPECT_TRUE(isSelected("sideQuestButton"));
    press(platform::Key::enter);
    // Enter has switched to the side tab. With no claim button to go to, the focus falls back to
    // the button that leads out.
    EXPECT_TRUE(isSelected("returnBtn")) << "nothing is ready there";
    press(platform::Key::downArrow);
    EXPECT_TRUE(isSelected("mainQuestButton"));
    press(platform::Key::escape);
    EXPECT_EQ(find<gameGUI>("mainGui").gamePhase, Phase::waiting);
}

TEST_F(QuestScreen, StaysOnTheTabThatThePlayerHasChosen) {
    // Rubies are the progress of a main quest, and this is enough to make a reward wait on the
    // main tab.
    store().set("freeRubyAmount", 5000);  // won online since he was last here
    open();
    EXPECT_GT(ready(), 0);
    auto& gui = find<gameGUI>("mainGui");
    EXPECT_TRUE(find<questManager>("questManager").isOnMainQuests) << "a reward waits there";
    scene().all<questScreen>()[0]->goToSideQuests();
    gui.goBack();
    gui.quests();
    frames(2);
    // The reward on the main tab is still unclaimed, so 0 shows that the side tab is the one that
    // opened again.
    EXPECT_EQ(ready(), 0) << "on the other tab";
}

TEST_F(QuestScreen, CallsFromTheMainScreenWhileMuchWaits) {
    // The button grows beyond 270 while it calls. Its size changes over time, hence the waiting
    // with until() wherever it should be wide.
    const auto isWide = [&] { return widget("btnQuests").get<platform::RectTransform>()->size().x > 270; };
    for (const int done : {1, 4, 5, 6}) store().set(keys::mainQuestProgress(done), 1);
    open();
    auto& gui = find<gameGUI>("mainGui");
    gui.goBack();
    EXPECT_TRUE(until(isWide, 3));
    press(platform::Key::rightArrow);
    // Using keys stops the calling although four rewards still wait; the click that follows brings
    // the hand back.
    EXPECT_FALSE(isWide()) << "keys have no use for it";

    click("btnQuests");
    firstReady().claimQuest();
    find<presentReveal>("presentReveal").open();
    seconds(5);
    gui.goBack();
    EXPECT_TRUE(until(isWide, 3)) << "three more wait";
    // One of the four was claimed on the screen already, and claimMain() just returns false for
    // it.
    for (const int done : {1, 4, 5, 6}) QuestBook(engine).claimMain(done);
    // Claims made directly through QuestBook go past the manager, so it has to be told to count
    // again before the button can come to rest.
    find<questManager>("questManager").checkNotification();
    frames(2);
    EXPECT_FALSE(isWide());
}

TEST_F(QuestScreen, OpensAPresentByKeysThatAHandHasBrought) {
    store().set("mainQuestProgress1", 1);
    open();
    firstReady().claimQuest();
    seconds(0.5f);
    // The present was brought without keys, so nothing is selected yet. The first Enter only shows
    // the focus and must not open it; the second does.
    press(platform::Key::enter);  // shows what it would press
    EXPECT_TRUE(find<presentReveal>("presentReveal").isThere());
    press(platform::Key::enter);
    EXPECT_TRUE(until([&] { return store().getInt("mainQuestClaimed1") == 1; }, 3));
}

TEST_F(QuestScreen, LeadsKeysThatFollowAHandToWhatIsReady) {
    store().set("mainQuestProgress1", 1);
    open();
    press(platform::Key::enter);
    // Here too the first Enter only moves the focus, to the claim button, and the second one
    // claims.
    EXPECT_TRUE(isSelected("canClaimButton"));
    seconds(0.5f);
    press(platform::Key::enter);
    EXPECT_TRUE(find<presentReveal>("presentReveal").isThere());
}

/// A newcomer opens the book before his first run.
TEST_F(QuestScreen, HasNoLessonOverIt) {
    store().set("bonus-0", 1);
    load("gameScene");
    seconds(4);
    EXPECT_TRUE(isShown("tutMain"));
    find<gameGUI>("mainGui").quests();
    frames(2);
    // The lesson gives way while the book is open and comes back when it is closed; only the start
    // of a run ends it.
    EXPECT_FALSE(isShown("tutMain"));
    find<gameGUI>("mainGui").goBack();
    frames(2);
    EXPECT_TRUE(isShown("tutMain"));
    find<gameManager>("gameManager").startGame();
    frames(2);
    EXPECT_FALSE(isShown("tutMain"));
}

}  // namespace
