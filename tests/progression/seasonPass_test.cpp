/*
 * Holds the curve from rubies to slider units and slots, and its way back, to fixed values at the
 * bends and at both ends.
 */
#include "core/keys.h"
#include "core/ranks.h"
#include "gameFixture.h"
#include "progression/rubyCurve.h"

using namespace game::rubyCurve;

namespace {

TEST(RubyCurve, LeadsAsFarAsPlayersKnowIt) {
    // A slot takes 200 units, so 24 rubies at 40 units each make 960 and 4 slots. Units go on
    // growing after slot 60, the slots don't.
    const struct {
        int rubies, units, slots;
    } cases[] = {{0, 0, 0},       {24, 960, 4},      {25, 1000, 5},     {75, 2000, 10},   {150, 2999, 14},
                 {151, 3009, 15}, {1950, 11999, 59}, {1951, 12003, 60}, {2275, 13000, 60}};
    for (const auto& expected : cases) {
        EXPECT_EQ(static_cast<int>(setSliderTarget(expected.rubies)), expected.units) << expected.rubies;
        EXPECT_EQ(reachedSlots(expected.rubies), expected.slots) << expected.rubies;
    }
    EXPECT_EQ(targetToRuby(1500), 50);
    // Whatever lies beyond the last slot counts as its 1950 rubies.
    EXPECT_EQ(targetToRuby(99999), 1950);
    EXPECT_EQ(rubiesOfRank(1), 25);
    EXPECT_EQ(rubiesOfRank(game::rankCount - 1), 1950);
}

}  // namespace
