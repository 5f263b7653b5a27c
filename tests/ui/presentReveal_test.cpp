/*
 * Plays presents through from arrival to leaving and checks what the player sees, hears and is
 * paid. A test hands a gift to bring, opens it by a press, a key, a tap or open, and then lets
 * frames or seconds pass, since the burst, the payment and the leaving come in time and not at the
 * call. The callback claim decides whether the coins are paid, and after runs when the window has
 * gone.
 */
#include "ui/presentReveal.h"

#include "core/keys.h"
#include "core/purse.h"
#include "gameFixture.h"
#include "heard.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/text.h"
#include "ui/gameGUI.h"
#include "ui/presentBox.h"
#include "ui/prizeModel.h"

namespace {

using platform::Key;
using platform::SceneObject;

class Presents : public GameTest {
protected:
    void SetUp() override { loadMainScreen(); }

    game::presentReveal& present() { return find<game::presentReveal>("presentReveal"); }
    platform::SceneObject& part(const char* name) { return *present().object().findNamed(name); }
    // Uses the buttons directly, without pointer or keys, so it works whichever of them the level
    // has brought up.
    void pressOpen() {
        for (auto* key : present().object().findNamed("openGiftButton")->allInChildren<platform::Selectable>())
            key->onUse();
    }
};

TEST_F(Presents, PayOnceWhenTheyBurst) {
    const int before = game::coins(engine);
    int claims = 0, ends = 0;
    present().bring(
        {.level = 2, .title = "for you", .coins = 50, .claim = [&] { return ++claims > 0; }, .after = [&] { ++ends; }});
    // Were this gift to take the place of the first, the title and the sum of before + 50 further
    // down would both be wrong.
    present().bring({.coins = 1000});  // one at a time
    frames(2);
    const platform::vec3 begin = present().box->boxes->localPosition();
    seconds(2);
    EXPECT_GT(glm::distance(present().box->boxes->localPosition(), begin), 1) << "it slides in";
    EXPECT_EQ(part("presentTitle").getInChildren<platform::Text>(true)->text, "for you");
    // Each of the three holders has one child for each level, so with level 2 the children 0, 1
    // and 3 have to be off.
    for (int level = 0; level < 4; ++level)
        for (const SceneObject* ofLevel : {&part("presentLight"), &part("openGiftButton"), present().box->boxes.get()})
            EXPECT_EQ(ofLevel->child(level)->isActive(), level == 2) << ofLevel->name << level;
    pressOpen();
    pressOpen();
    press(Key::escape);  // too late to put it away
    EXPECT_EQ(game::coins(engine), before) << "nothing is paid before it bursts";
    Ears& ears = Ears::in(scene());
    seconds(1.2f);
    EXPECT_TRUE(ears.heard("balloonPop"));
    EXPECT_EQ(game::coins(engine), before + 50);
    EXPECT_EQ(claims, 1);
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(part("presentMoney").isActive());
    EXPECT_EQ(part("presentMoney").getInChildren<platform::Text>(true)->text, "50");
    // A coin is active only while it flies, so one active child means the flight has begun and
    // none means that all have landed.
    const auto& coins = part("presentCoins").children();
    EXPECT_TRUE(until([&] { return std::ranges::any_of(coins, &platform::SceneObject::isActive); }, 0.3f))
        << "they fly";
    EXPECT_TRUE(until([&] { return std::ranges::none_of(coins, &platform::SceneObject::isActive); }, 1.4f));
    EXPECT_TRUE(until([&] { return !present().isThere(); }, 4));
    EXPECT_EQ(claims, 1);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(game::coins(engine), before + 50);
}

TEST_F(Presents, ShowHowManyCardsOfEachKindTheyHold) {
    // Kind 2 is missing, so place and kind differ: the third entry shows its 2 on child 2 but is
    // stored under the key of kind 3.
    const std::vector<game::UpgradeCards> cards{{0, 12}, {1, 7}, {3, 2}};
    present().bring({.cards = cards, .stays = 0});
    Ears& ears = Ears::in(scene());
    seconds(1);
    EXPECT_TRUE(ears.heard("slide"));
    pressOpen();
    ears.forget();
    seconds(2.5f);
    for (const char* sound : {"balloon", "getUpgrade"}) EXPECT_TRUE(ears.heard(sound)) << sound;
    for (size_t i = 0; i < cards.size(); ++i) {
        const auto& card = *part("presentCards").child(i);
        EXPECT_TRUE(card.isActive());
        EXPECT_EQ(card.getInChildren<platform::Text>()->text, std::to_string(cards[i].amount));
        EXPECT_EQ(store().getInt(game::keys::cards(cards[i].rarity)), cards[i].amount);
    }
    press(Key::escape);
    EXPECT_FALSE(present().isThere());
}

TEST_F(Presents, ShowNothingOfTheLastOne) {
    const game::Gift gifts[] = {
        {.title = "coins", .coins = 50, .stays = 0},
        {.title = "prize", .prize = game::Prize{{4, 0}, game::Prize::Kind::vehicle}, .stays = 0},
        {.title = "cards", .cards = {{0, 12}, {1, 7}, {3, 2}}, .stays = 0}};
    // Sums up what is visible in one string: the names of the active parts, then the number of
    // active cards. The title alone, without cards, gives "presentTitle 0".
    const auto shown = [&] {
        std::string all;
        for (const char* name : {"presentTitle", "presentMoney", "presentName", "btnGiftRestart"})
            if (part(name).isActive()) all += std::string(name) + " ";
        const auto& cards = part("presentCards").children();
        return all + std::to_string(std::ranges::count_if(cards, &SceneObject::isActive));
    };
    // The second round is needed for the coins, which only then come after another gift, the
    // cards.
    for (int time = 0; time < 2; ++time)
        for (const game::Gift& gift : gifts) {
            SCOPED_TRACE(gift.title);
            present().bring(gift);
            EXPECT_EQ(shown(), "presentTitle 0");
            // The turning model is none of the named parts, so shown would miss one that is left
            // over from the prize.
            EXPECT_TRUE(scene().all<game::turningPrize>().empty());
            present().open();
            ASSERT_TRUE(until([&] { return part("btnGiftRestart").isActive(); }, 4));
            present().dismiss();
        }
}

TEST_F(Presents, PayNothingThatAnotherWindowHasTaken) {
    const int before = game::coins(engine);
    // A claim that returns false still lets the box open and the window leave, but the coins stay
    // out of the purse.
    present().bring({.coins = 50, .claim = [] { return false; }});
    seconds(2);
    pressOpen();
    EXPECT_TRUE(until([&] { return !present().isThere(); }, 6));
    EXPECT_EQ(game::coins(engine), before);
}

TEST_F(Presents, CoverEverythingAndCanBePutAway) {
    auto& menu = *widget("menu").get<platform::Canvas>();
    // One counter for all the presents of this test: 0 after the one that is put away, then 1, 2
    // and 3 as the others are opened.
    int claims = 0;
    present().bring({.prize = game::Prize{{4, 0}, game::Prize::Kind::vehicle}, .claim = [&] { return ++claims > 0; }});
    frames(2);
    EXPECT_FALSE(menu.isLive() || part("presentMoney").isActive() || part("presentName").isActive());
    tap(0.05f, 0.5f);
    EXPECT_EQ(find<game::gameGUI>("mainGui").gamePhase, game::Phase::waiting) << "no run starts behind it";
    press(Key::escape);
    EXPECT_FALSE(present().isThere());
    EXPECT_TRUE(menu.isLive());
    EXPECT_EQ(claims, 0);

    press(Key::enter);  // from now on by keys
    seconds(0.5f);
    present().bring({.prize = game::Prize{{4, 0}, game::Prize::Kind::vehicle}, .claim = [&] { return ++claims > 0; }});
    frames(2);
    press(Key::enter);
    seconds(1.2f);
    EXPECT_EQ(claims, 1);
    EXPECT_TRUE(part("presentName").isActive());
    EXPECT_EQ(part("presentName").getInChildren<platform::Text>(true)->text,
              game::nameOf(engine, {{4, 0}, game::Prize::Kind::vehicle}));
    EXPECT_EQ(scene().all<game::turningPrize>().size(), 1u);
    ASSERT_TRUE(until([&] { return !present().isThere(); }, 4));

    present().bring({.coins = 10, .claim = [&] { return ++claims > 0; }});
    seconds(1);
    tap(0.5f, 0.5f);
    seconds(1.2f);
    EXPECT_EQ(claims, 2) << "the box itself opens too";
    ASSERT_TRUE(until([&] { return !present().isThere(); }, 4));

    present().bring({.coins = 10, .claim = [&] { return ++claims > 0; }});
    seconds(1);
    press(Key::enter);
    seconds(1.2f);
    EXPECT_EQ(claims, 3) << "the first key after a finger counts";
}

TEST_F(Presents, GoWithTheScreenThatTheyCameOn) {
    auto& gui = find<game::gameGUI>("mainGui");
    // Unopened, the present and the screen beneath it go with the same escape: the test neither
    // presses again nor waits before it looks at the phase.
    for (const auto open : {&game::gameGUI::quests, &game::gameGUI::dailyComp}) {
        (gui.*open)();
        present().bring({.coins = 10});
        seconds(1);
        press(Key::escape);
        EXPECT_FALSE(present().isThere());
        EXPECT_EQ(gui.gamePhase, game::Phase::waiting) << "at once";
    }
    gui.quests();
    present().bring({.coins = 10});
    // Once opened, the present is not put away by an escape until its contents have been shown, so
    // the screen under it stays too.
    present().open();
    press(Key::escape);
    EXPECT_EQ(gui.gamePhase, game::Phase::quests) << "one that is opened has to be seen";
}

}  // namespace
