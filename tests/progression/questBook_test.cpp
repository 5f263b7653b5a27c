/*
 * Checks the rules of quests directly through QuestBook and the store, without opening a screen.
 * Some tests inspect the game's real quest, vehicle and character tables; others swap in a small
 * quest table whose numbers can be worked out by hand. Progress and level are written under string
 * keys and read back as a QuestStanding. QuestBook is built anew for nearly every call, so
 * whatever one call leaves for the next has to live in the engine or its store.
 */
#include "progression/questBook.h"

#include <algorithm>
#include <numeric>
#include <set>

#include "core/keys.h"
#include "core/quests.h"
#include "gameFixture.h"
#include "people/characterTable.h"
#include "progression/timedGifts.h"
#include "services/translate.h"
#include "vehicles/vehicleTable.h"

using namespace game;

namespace {

class Quests : public GameTest {
protected:
    // The level is the number of claims made so far and sets the target: with a step of 10, level
    // 0 asks for 10 and level 1 for 20. Writing both keys puts a quest at any point without
    // playing up to it.
    void setSide(int id, int progress, int level) {
        store().set("sideQuestProgress" + std::to_string(id), progress);
        store().set("sideQuestLevel" + std::to_string(id), level);
    }
    QuestStanding side(int id) { return QuestBook(engine).side(id); }
};

TEST_F(Quests, OfTheGameGiveEveryMysteryPrizeOnceAndHaveNamesInAllLanguages) {
    const auto& table = engine.tables.get<QuestTable>();
    ASSERT_EQ(table.mainQuests.size(), 33u);
    ASSERT_EQ(table.sideQuests.size(), 16u);
    std::set<int> vehicles, characters;
    for (const mainQuest& quest : table.mainQuests) {
        const bool isToCome = quest.maxTarget == mainQuest::toCome;
        // Comparing the two booleans works as an exclusive or: a quest either gives a prize or is
        // still to come, and having both or neither fails.
        EXPECT_NE(quest.isVehicle || quest.isCharacter, isToCome) << quest.questName;
        // insert().second is false for an id that is already in the set, so two quests with the
        // same prize fail here. The check of isVehicle comes first to keep ids of quests without a
        // vehicle out of the set, which would spoil the count at the end.
        EXPECT_TRUE(!quest.isVehicle || vehicles.insert(quest.unlockIdVeh).second) << quest.questName;
        EXPECT_TRUE(!quest.isCharacter || characters.insert(quest.unlockIdChar).second) << quest.questName;
        // A quest to come passes its own name as the last argument and so may lack a translation;
        // the others pass "no text", which makes a missing one show up as a difference.
        EXPECT_EQ(translatedNow(engine, quest.languageID, isToCome ? quest.questName : "no text"), quest.questName);
    }
    for (const sideQuest& quest : table.sideQuests)
        EXPECT_EQ(translatedNow(engine, quest.languageID, "no text"), quest.questName);
    // No id is in a set twice, so equal sizes mean that there are as many prizes as mystery
    // entries.
    EXPECT_EQ(vehicles.size(), engine.tables.get<VehicleTable>()[keys::mystery].size());
    EXPECT_EQ(characters.size(), engine.tables.get<CharacterTable>()[keys::mystery].size());
}

TEST_F(Quests, StandWhereTheirNamesSay) {
    const auto& [mainOnes, sideOnes] = engine.tables.get<QuestTable>();
    // The constants are plain positions in the tables. A row that is inserted or moved shifts all
    // behind it, and only the names reveal that.
    EXPECT_EQ(mainOnes[mainQuests::titleLetters].questName, "collect all title letters");
    EXPECT_EQ(mainOnes[mainQuests::livingOnTheEdge].questName, "living on the edge");
    EXPECT_EQ(mainOnes[mainQuests::firstForRubies].questName, "rubies won online");
    EXPECT_EQ(sideOnes[sideQuests::policeBlasted].questName, "police caught in a blast");
    EXPECT_EQ(sideOnes[sideQuests::firstPlacesOnline].questName, "first places online");
}

TEST_F(Quests, AskForNoMoreUpgradesThanThereAre) {
    constexpr int ofEach = 2 + 4 + 6;  // cards to the top
    const EntryCounts vehicles = engine.tables.get<VehicleTable>().counts();
    const EntryCounts characters = engine.tables.get<CharacterTable>().counts();
    // Leaving out the last count relies on mystery being the last rarity in EntryCounts.
    const int entries = std::accumulate(vehicles.begin(), vehicles.end() - 1, 0) +  // a mystery vehicle has none
                        std::accumulate(characters.begin(), characters.end(), 0);
    EXPECT_LE(engine.tables.get<QuestTable>().sideQuests[sideQuests::upgradesMade].maxTarget, ofEach * entries);
    setSide(sideQuests::upgradesMade, 1500, 10);
    EXPECT_EQ(side(sideQuests::upgradesMade).state, QuestStanding::over);
}

TEST_F(Quests, DoubleWithEachClaimUntilTheyEnd) {
    // With a step of 10 and an end at 50 the targets are 10, 20 and 40; the next, 80, lies beyond
    // the end, so at level 3 the quest is over.
    engine.tables.set(QuestTable{{}, {{.stepSize = 10, .maxTarget = 50}}});
    // The last row guards against overflow: 99 doublings do not fit into an int, so the target has
    // to stop at 2147483647 instead of wrapping round.
    const struct {
        int progress, level, target;
        QuestStanding::State state;
    } cases[] = {{0, 0, 10, QuestStanding::counting},  {10, 0, 10, QuestStanding::ready},
                 {18, 1, 20, QuestStanding::counting}, {20, 1, 20, QuestStanding::ready},
                 {90, 3, 80, QuestStanding::over},     {0, 99, 2147483647, QuestStanding::over}};
    for (const auto& expected : cases) {
        setSide(0, expected.progress, expected.level);
        EXPECT_EQ(side(0).target, expected.target) << expected.level;
        EXPECT_EQ(side(0).state, expected.state) << expected.progress << " at " << expected.level;
    }
    // 9 + 5 = 14 passes the target of 10 and is kept whole. The second 5 is refused because the
    // quest is ready and waits for its claim.
    setSide(0, 9, 0);
    for (const int stored : {14, 14}) {  // the last deed may go beyond, and nothing counts after it
        QuestBook(engine).addSide(0, 5);
        EXPECT_EQ(side(0).progress, stored);
    }
}

TEST_F(Quests, ShowSevenThatAreNotOver) {
    QuestTable table;
    // An end of 0 means that the quest goes on for good. An end of 5 lies below the first target
    // of 10, so quests 1 and 7 are over before they begin.
    for (int i = 0; i < 16; ++i) table.sideQuests.push_back({.stepSize = 10, .maxTarget = i == 1 || i == 7 ? 5 : 0});
    engine.tables.set(table);
    for (int id = 0; id < 16; ++id) {
        // Quests that are over take none of the seven places: 0, 2 to 6 and 8 are open, and
        // everything from 9 on stays secret.
        const auto expected = id == 1 || id == 7 ? QuestStanding::over
                              : id < 9           ? QuestStanding::counting
                                                 : QuestStanding::secret;
        EXPECT_EQ(side(id).state, expected) << id;
    }
}

TEST_F(Quests, PayOnceAndMakeWayForOthers) {
    constexpr int blasts = 0, hidden = 7;
    QuestBook(engine).refresh();
    EXPECT_FALSE(QuestBook(engine).claimSide(blasts)) << "nothing is done yet";
    EXPECT_EQ(side(hidden).state, QuestStanding::secret);
    const int first = side(blasts).target;
    // One more than needed, to see that the surplus survives the claim.
    setSide(blasts, first + 1, 0);
    const int pays = QuestBook(engine).drawCoins(blasts);
    // The amount is not fixed, so only its range and its being a multiple of five are checked.
    EXPECT_TRUE(pays >= 40 && pays <= 65 && pays % 5 == 0) << pays;
    EXPECT_TRUE(QuestBook(engine).claimSide(blasts));
    // The first claim has doubled the target, which the progress of first + 1 no longer reaches.
    EXPECT_FALSE(QuestBook(engine).claimSide(blasts));
    QuestBook(engine).refresh();  // as each time that the game starts
    EXPECT_EQ(side(blasts).target, 2 * first);
    EXPECT_EQ(side(blasts).progress, first + 1) << "what was too much counts for the next one";
    EXPECT_EQ(side(blasts).state, QuestStanding::secret) << "it went to the end of the list";
    EXPECT_EQ(side(hidden).state, QuestStanding::counting);

    constexpr int clown = 3;  // gives a vehicle and a character
    const auto& prize = engine.tables.get<QuestTable>().mainQuests[clown];
    EXPECT_FALSE(QuestBook(engine).claimMain(clown));
    EXPECT_EQ(QuestBook(engine).addMain(clown), 1);
    EXPECT_EQ(QuestBook(engine).readyMainQuests(), 1);
    EXPECT_TRUE(QuestBook(engine).claimMain(clown));
    EXPECT_FALSE(QuestBook(engine).claimMain(clown));
    // One claim has to set all four flags, owned and new for the vehicle as well as for the
    // character.
    for (const std::string& key :
         {keys::vehicleOwned(keys::mystery, prize.unlockIdVeh), keys::vehicleNew(keys::mystery, prize.unlockIdVeh),
          keys::characterOwned(keys::mystery, prize.unlockIdChar),
          keys::characterNew(keys::mystery, prize.unlockIdChar)})
        EXPECT_EQ(store().getInt(key), 1) << key;
}

TEST_F(Quests, CountWhatThePlayerOwnsAndHasWon) {
    for (int number = 1; number < 5; ++number) store().set(keys::vehicleOwned(keys::common, number), 1);
    store().set(keys::characterOwned(keys::rare, 1), 1);
    store().set("freeRubyAmount", 77);
    // Nobody reports these as deeds: refresh() works them out from what the store says is owned or
    // won. Vehicles 1 to 4 therefore give 4.
    QuestBook(engine).refresh();
    EXPECT_EQ(side(sideQuests::vehiclesOwned).progress, 4);
    EXPECT_EQ(side(sideQuests::charactersOwned).progress, 1);
    EXPECT_EQ(QuestBook(engine).main(mainQuests::firstForRubies).progress, 77);
}

TEST_F(Quests, CanBeTriedOut) {
    constexpr int race = 1, driving = 6;
    // This switch makes each main quest that has a prize ready, whatever its progress; those to
    // come stay out of the count.
    store().set("allDone", 1);
    const int all = QuestBook(engine).readyMainQuests();
    const auto& quests = engine.tables.get<QuestTable>().mainQuests;
    EXPECT_EQ(all,
              std::ranges::count_if(quests, [](const mainQuest& quest) { return quest.maxTarget != quest.toCome; }));
    EXPECT_TRUE(QuestBook(engine).claimMain(race));
    EXPECT_EQ(QuestBook(engine).readyMainQuests(), all - 1);
    // With this switch a claim succeeds without using up the quest.
    store().set("dontClaimForDebug", 1);
    EXPECT_TRUE(QuestBook(engine).claimMain(race)) << "again and again";

    setSide(driving, 600, 2);
    store().set(dailyGift.taken, 1);
    dailyGift.restart(engine);
    // Longer than the 20 hours that the daily gift takes, so it is ready along with the hourly
    // one. The reset starts its wait again and leaves one.
    engine.device.setClock(engine.device.now() + std::chrono::hours(21));
    EXPECT_EQ(QuestBook(engine).readyGifts(), 2);
    QuestBook(engine).resetSideQuests();
    EXPECT_EQ(QuestBook(engine).readyGifts(), 1) << "a day has to pass";
    EXPECT_EQ(side(driving).progress, 0);
    EXPECT_EQ(side(driving).target, engine.tables.get<QuestTable>().sideQuests[driving].stepSize);
}

}  // namespace
