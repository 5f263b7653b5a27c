/*
 * Draws prizes straight from PrizeDraw, without the machine that shows them, and checks both what
 * a turn returns and what it leaves in the store. Each paid turn first earns exactly its price, so
 * a purse of 0 afterwards means that nothing was lost or given away. The chances are narrowed
 * where a test needs a certain rarity.
 */
#include "collection/prizes/prizeDraw.h"

#include <gtest/gtest.h>

#include <array>

#include "content/content.h"
#include "core/keys.h"
#include "core/purse.h"
#include "platform/engine.h"

namespace {

using game::Prize;
using game::PrizeDraw;
namespace keys = game::keys;

class PrizeDraws : public testing::Test {
protected:
    platform::Engine engine;
    PrizeDraw draw;

    PrizeDraws() { content::addContent(engine); }
    PrizeDraw::Turn turn() {
        game::earn(engine, game::turnPrice);
        return draw.turn(engine).value();
    }
    // Legendary has no chance of its own here: it gets what the other three leave, so for it all
    // of them are 0.
    void only(int rarity) {
        draw.kansCommon = rarity == keys::common ? 100 : 0;
        draw.kansRare = rarity == keys::rare ? 100 : 0;
        draw.kansEpic = rarity == keys::epic ? 100 : 0;
    }
};

TEST_F(PrizeDraws, AThousandTurnsFollowTheChances) {
    std::array<int, 4> counts{};
    for (int i = 0; i < 1000; ++i) {
        const auto turn = this->turn();
        ++counts[turn.rarity];
        ASSERT_EQ(turn.won.size(), 3u);
        for (const auto& won : turn.won) {
            EXPECT_EQ(won.prize.rarity, turn.rarity);
            // A card isn't owned under a number, so the checks below are for vehicles and
            // characters.
            if (won.prize.kind == Prize::Kind::card) continue;
            const bool isVehicle = won.prize.kind == Prize::Kind::vehicle;
            const auto owned = isVehicle ? keys::vehicleOwned : keys::characterOwned;
            EXPECT_EQ(engine.store.getInt(owned(turn.rarity, won.prize.number)), 1);
            EXPECT_TRUE(turn.rarity > 0 || won.prize.number > 0) << "everybody has the first common ones";
        }
    }
    // Luck comes to whoever waits, so the last kind gains a little from the others. Four deviations to each side.
    EXPECT_NEAR(counts[keys::common], 529, 63);
    EXPECT_NEAR(counts[keys::rare], 269, 57);
    // With a chance of 0.125, one deviation over 1000 turns is the root of 1000 * 0.125 * 0.875,
    // about 10.5, and four make 42.
    EXPECT_NEAR(counts[keys::epic], 125, 42);
    EXPECT_NEAR(counts[keys::legendary], 77, 26);
    EXPECT_EQ(game::coins(engine), 0);
    EXPECT_EQ(engine.store.getInt("spinTimes"), 1000);
}

TEST_F(PrizeDraws, BadLuckEnds) {
    only(keys::common);
    // After 25 turns without a legendary prize the 26th is one, although its chance is 0. The
    // count then starts again, so the next is common.
    for (int i = 0; i < 25; ++i) EXPECT_EQ(turn().rarity, keys::common);
    EXPECT_EQ(turn().rarity, keys::legendary);
    EXPECT_EQ(turn().rarity, keys::common);
    only(keys::legendary);
    turn();
    // The common turn after the forced prize made it 1, and the lucky one left it there.
    EXPECT_EQ(engine.store.getInt("nonLegCounter"), 1) << "luck of one's own doesn't count";
}

TEST_F(PrizeDraws, TheFirstRareOnesAreChosenAndDuplicatesBecomeCards) {
    only(keys::rare);
    engine.store.set(keys::vehicleOwned(keys::rare, 5), 1);
    const auto first = turn().won;
    // The first entry is the card, then come the vehicle and the character. Number 5 is chosen
    // although it is owned already, which makes it the duplicate.
    EXPECT_EQ(first[1].prize.number, 5);
    EXPECT_FALSE(first[1].isNew);
    EXPECT_EQ(first[2].prize.number, 11);
    EXPECT_TRUE(first[2].isNew);
    EXPECT_EQ(engine.store.getInt(keys::vehicleNew(keys::rare, 5)), 0);
    EXPECT_EQ(engine.store.getInt(keys::characterNew(keys::rare, 11)), 1);
    EXPECT_EQ(engine.store.getInt(keys::cards(keys::rare)), 2) << "one won, one for the duplicate";
    EXPECT_EQ(engine.store.getInt("sideQuestProgress13"), 1);

    only(keys::epic);
    // With these chances a turn brings a single character instead of three prizes.
    draw.kansUpgrade = draw.kansVehicle = 0;
    draw.kansPerson = 100;
    const auto epic = turn().won;
    ASSERT_EQ(epic.size(), 1u);
    EXPECT_TRUE(epic[0].prize.number == 0 || epic[0].prize.number == 7);
}

TEST_F(PrizeDraws, OnlyAVideoHelpsThePoor) {
    // One coin short of the price. The refused turn must leave the purse alone, while the video
    // pays for the missing part and the 24 are taken.
    game::earn(engine, 24);
    EXPECT_FALSE(draw.turn(engine));
    EXPECT_EQ(game::coins(engine), 24);
    EXPECT_TRUE(draw.turn(engine, true));
    EXPECT_EQ(game::coins(engine), 0);
}

}  // namespace
