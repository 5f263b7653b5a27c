/*
 * Checks the daily competition through the loaded main screen: its opponents, the player's rank
 * and pay, its clock, the claim of the reward and the list that shows it all. A test moves the
 * device clock to an offset from a fixed start and writes the player's score into the store, then
 * asks the component or the widgets what follows. The store outlasts a reload of the screen, so
 * the tests also use reloads to see what is kept and what is made anew.
 */
#include "ui/dailyCompetition.h"

#include <set>

#include "core/keys.h"
#include "gameFixture.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/text.h"
#include "run/gameManager.h"
#include "ui/gameGUI.h"
#include "ui/presentReveal.h"
#include "ui/setupLeaderboardItem.h"

using namespace game;
using std::chrono::hours;
using std::chrono::minutes;

namespace {

class Competition : public GameTest {
protected:
    // Taken once for each test. Offsets count from here and don't add up: wait(hours(21)) means 21
    // hours after this moment, whatever was set before.
    const platform::Moment begin = engine.device.now();

    void SetUp() override {
        wait(minutes(0));
        loadMainScreen();
    }
    void wait(platform::Moment::duration time) { engine.device.setClock(begin + time); }
    // Looked up at each call, so that it finds the component of the screen loaded last.
    dailyCompetition& competition() { return *find<gameGUI>("mainGui").get<dailyCompetition>(); }
};

TEST_F(Competition, HasTheSameHundredOpponentsLater) {
    // A copy, because it is compared with the lists that later reloads bring.
    const auto opponents = competition().opponents();
    ASSERT_EQ(opponents.size(), 100u);
    std::set<std::string> names;
    for (size_t i = 0; i < opponents.size(); ++i) {
        EXPECT_FALSE(opponents[i].name.empty());
        EXPECT_LE(opponents[i].name.size(), 30u);
        names.insert(opponents[i].name);
        // Sorted from best to worst, equals allowed. The test for i == 0 comes first, or i - 1
        // would wrap around.
        EXPECT_TRUE(i == 0 || opponents[i].score <= opponents[i - 1].score) << i;
        EXPECT_TRUE(opponents[i].score >= 200 && opponents[i].score <= 11800) << opponents[i].score;
    }
    // Up to three names may occur twice.
    EXPECT_GE(names.size(), 97u);
    EXPECT_GT(opponents[0].score, 9000);
    EXPECT_LT(opponents[15].score, 2000) << "most are easily beaten";
    loadMainScreen();
    EXPECT_EQ(competition().opponents()[40].name, opponents[40].name);

    wait(minutes(1));
    // One missing entry is enough to have the list made again: the name at index 40 changes and
    // the missing entry is written once more.
    store().remove("nameList99");  // as an earlier version has left it
    loadMainScreen();
    EXPECT_NE(competition().opponents()[40].name, opponents[40].name);
    EXPECT_TRUE(store().has("nameList99"));
}

TEST_F(Competition, RanksBehindEqualsAndPaysByPlace) {
    const auto& opponents = competition().opponents();
    // Ranks count from zero. A score equal to that of opponents[0] gets rank 1, not 0, since
    // equals stand ahead of the player; zero points fall behind the hundred and get rank 100,
    // which still pays 25. The middle rows need the first four opponents to have different scores,
    // as a tie would push the rank further down.
    const struct {
        int score, rank, level, coins;
    } cases[] = {{20000, 0, 4, 200},
                 {opponents[0].score, 1, 3, 100},
                 {opponents[1].score, 2, 2, 75},
                 {opponents[2].score, 3, 1, 50},
                 {0, 100, 0, 25}};
    for (const auto& expected : cases) {
        store().set("dailyScore", expected.score);
        const int rank = competition().currentRank();
        EXPECT_EQ(rank, expected.rank) << expected.score;
        EXPECT_EQ(dailyCompetition::rewardLevel(rank), expected.level);
        EXPECT_EQ(dailyCompetition::reward(dailyCompetition::rewardLevel(rank)), expected.coins);
    }
    EXPECT_EQ(dailyCompetition::rewardLevel(19), 1) << "the twentieth";
    EXPECT_EQ(dailyCompetition::rewardLevel(20), 0);
}

// Rank 100 would be the 101st place, yet the text stops at "100th". Such a player isn't shown the
// finished bar either, even when the 21 hours are over.
TEST_F(Competition, WhoeverIsBehindAllIsTheHundredth) {
    for (const bool isFinished : {false, true}) {
        wait(hours(isFinished ? 21 : 0));
        store().set("dailyScore", 20000);
        competition().checkRank();
        EXPECT_EQ(widget("barDailyCompDone").isSwitchedOn(), isFinished);
        store().set("dailyScore", 0);
        competition().checkRank();
        EXPECT_FALSE(widget("barDailyCompDone").isSwitchedOn());
        EXPECT_EQ(widget("barDailyCompProgressText").get<platform::Text>()->text, "100th");
    }
}

TEST_F(Competition, LastsTwentyHoursWhateverTheClockDoes) {
    // The rows build on each other and must keep their order, because a competition begun again in
    // one row is measured in the next. The time left is 1200 minutes less those gone by: after 655
    // there are 545, which reads 9#05. At the very start it reads 19#59 instead of 20#00.
    const struct {
        platform::Moment::duration at;
        const char* left;
        bool isFinished;
    } cases[] = {{minutes(0), "19#59", false},
                 {minutes(30), "19#30", false},
                 {minutes(655), "9#05", false},
                 {minutes(1199), "0#01", false},
                 {minutes(1200), "0#00", true},
                 {hours(24 * 365 * 20), "0#00", true},     // set forward by years
                 {-hours(24 * 365 * 20), "19#59", false},  // and back: it begins again now
                 {-hours(24 * 365 * 20 - 20), "0#00", true}};
    for (const auto& expected : cases) {
        wait(expected.at);
        EXPECT_EQ(competition().timeLeft(), expected.left);
        EXPECT_EQ(competition().checkCompFinished(), expected.isFinished) << expected.left;
    }
    // A start that can't be read counts as a competition still running, so nothing is paid for it.
    store().set("compString", "rubbish");
    EXPECT_FALSE(competition().checkCompFinished());
}

/// Left before the present bursts, all is as before; opened, it is paid once and the next competition runs.
TEST_F(Competition, PaysItsRewardOnceAndBeginsAnew) {
    store().set("dailyScore", 20000);
    wait(hours(21));
    const int before = store().getInt(keys::money);
    auto& gui = find<gameGUI>("mainGui");
    gui.dailyComp();
    seconds(3);
    press(platform::Key::leftArrow);
    const auto* selected = engine.interface.selection.get();
    EXPECT_TRUE(selected && selected->get<setupLeaderboardItem>()) << "the first key finds it";
    // The row that can be claimed is known by its Selectable. If there is none, the test fails
    // here instead of going on without a claim.
    auto claim = [&] {
        for (auto* row : scene().all<setupLeaderboardItem>())
            if (row->get<platform::Selectable>()) return row->claimReward();
        ADD_FAILURE() << "no reward is offered";
    };
    EXPECT_EQ(widget("timeText").getInChildren<platform::Text>(true)->text, "claim reward");
    auto& present = find<presentReveal>("presentReveal");
    claim();
    // Dismissing the present must leave both the money and the finished state alone, so that the
    // second claim finds the same reward.
    present.dismiss();
    EXPECT_EQ(store().getInt(keys::money), before);
    EXPECT_TRUE(competition().checkCompFinished());
    claim();
    present.open();
    seconds(4);
    // 20000 is above the highest score an opponent can have, 11800, so the player is first and
    // gets 200.
    EXPECT_EQ(store().getInt(keys::money), before + 200);
    EXPECT_FALSE(competition().checkCompFinished());
    EXPECT_EQ(store().getInt("dailyScore"), 0);
}

/// Its bar makes way for the next thing that is ready.
TEST_F(Competition, ARewardThatIsTakenAfterARunLeadsOnToThePrizeMachine) {
    store().set("dailyScore", 20000);
    wait(hours(21));
    auto& gui = find<gameGUI>("mainGui");
    find<gameManager>("gameManager").startGame();
    frames(2);
    find<gameManager>("gameManager").gameOver(RunEnd::done);
    ASSERT_TRUE(until([&] { return isShown("bestText"); }, 8));
    ASSERT_TRUE(isShown("barDailyCompDone"));
    // The two bars take turns: bar3 stays away as long as the reward waits.
    EXPECT_FALSE(isShown("bar3"));
    click("btnCompRew");
    ASSERT_EQ(gui.gamePhase, Phase::dailyComp);
    // The player leads with 20000, so the front row is the player's own.
    scene().all<setupLeaderboardItem>().front()->claimReward();
    find<presentReveal>("presentReveal").open();
    seconds(5);
    press(platform::Key::escape);
    EXPECT_EQ(gui.gamePhase, Phase::gameover);
    EXPECT_FALSE(isShown("barDailyCompDone"));
    EXPECT_TRUE(isShown("bar3") && isShown("btnWinCharacter")) << "200 coins are enough";

    // Escape goes back one screen at a time, from the credits to the settings and from there to
    // the end of the run, not to the main screen.
    click("settingsBtn");
    click("creditsBtn");
    for (const auto phase : {Phase::settings, Phase::gameover}) {
        press(platform::Key::escape);
        EXPECT_EQ(gui.gamePhase, phase);
    }
}

TEST_F(Competition, ListsEachOpponentOnceAroundThePlayer) {
    const auto& opponents = competition().opponents();
    // A tie with index 49 puts the player at rank 50 or, with more equals, further down.
    store().set("dailyScore", opponents[49].score);
    const size_t own = competition().currentRank();
    find<gameGUI>("mainGui").dailyComp();
    frames(2);
    const auto& rows = widget("leaderboardHolder").children();
    ASSERT_EQ(rows.size(), opponents.size() + 1);
    const auto nameIn = [&](size_t row) { return rows[row]->findNamed("name")->getInChildren<platform::Text>(); };
    EXPECT_NE(nameIn(own)->colour, platform::vec4(1)) << "it stands out";
    for (size_t rank = 0; rank < rows.size(); ++rank) {
        if (rank == own) continue;
        EXPECT_EQ(nameIn(rank)->colour, platform::vec4(1));
        const std::string& name = nameIn(rank)->text;
        // The player's row pushes those below it down by one: with own at 50, row 60 shows
        // opponents[59].
        EXPECT_EQ(name, opponents[rank < own ? rank : rank - 1].name) << rank;
    }
    EXPECT_EQ(nameIn(own)->text, "me");
    EXPECT_EQ(widget("timeText").getInChildren<platform::Text>(true)->text, "time left 19#59");
    std::set<platform::SpritePtr> grounds;  // by what the place pays
    // Ranks 0, 1 and 2 have a sprite each, 3 and 10 share one, and so do 60 and 70, which makes
    // five.
    for (const size_t rank : {0, 1, 2, 3, 10, 60, 70}) grounds.insert(rows[rank]->get<platform::SpriteImage>()->sprite);
    EXPECT_EQ(grounds.size(), 5u);
    EXPECT_EQ(rows[5]->findNamed("rank")->getInChildren<platform::Text>()->text, "6");
    EXPECT_EQ(rows[5]->findNamed("score")->getInChildren<platform::Text>()->text, std::to_string(opponents[5].score));
}

TEST_F(Competition, ListMovesByKeysAndStick) {
    store().set("dailyScore", 20000);
    find<gameGUI>("mainGui").dailyComp();
    seconds(4);
    auto& list = *widget("leaderboardHolder").getInParents<platform::ScrollView>();
    EXPECT_LT(list.offset().y, 40) << "it has glided to the first place";
    // The selection starts on a button outside the list, so the keys have to find their way into
    // it.
    engine.interface.selection.set(&widget("returnBtn"));
    press(platform::Key::downArrow);
    press(platform::Key::downArrow);
    const float byKeys = list.offset().y;
    EXPECT_GT(byKeys, 100);
    engine.input.connectPad(1);
    // The stick held down carries on from where the keys have left the list.
    engine.input.moveStick(1, platform::Stick::right, {0, -1});
    seconds(0.3f);
    EXPECT_GT(list.offset().y, byKeys + 100);
}

}  // namespace
