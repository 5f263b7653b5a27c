/*
 * Marks entries in the store as owned or new, and checks that counting and drawing keep to those
 * within the given counts.
 */
#include "core/ownedEntries.h"

#include "platform/engine.h"

using namespace game;

TEST(OwnedEntries, AreCountedAndDrawnWithinTheCollection) {
    platform::Engine engine;
    // Entries by rarity: rarity 0 has the numbers 0 to 2, rarity 2 has 0 and 1, and rarity 4 only
    // 0.
    constexpr EntryCounts counts{3, 0, 2, 0, 1};
    EXPECT_EQ(pickByDice(engine, vehicleEntries, counts), CollectionPick{}) << "nothing is owned";

    for (auto [rarity, number] : {std::pair{0, 0}, {2, 1}, {4, 0}, {1, 0}, {0, 3}})  // the last two don't exist
        engine.store.set(keys::vehicleOwned(rarity, number), 1);
    engine.store.set(keys::vehicleNew(4, 0), 1);
    EXPECT_EQ(countOwned(engine.store, vehicleEntries, counts), 3);
    EXPECT_EQ(countNew(engine.store, vehicleEntries, counts), 1);
    EXPECT_EQ(countOwned(engine.store, characterEntries, counts), 0);

    // With 2, 1 as the last draw, only 0, 0 and 4, 0 remain, hence about 500 each in 1000 draws.
    engine.store.set(keys::lastRandomRar, 2);
    engine.store.set(keys::lastRandomNum, 1);
    std::map<int, int> drawn;
    for (int i = 0; i < 1000; ++i) {
        const CollectionPick pick = pickByDice(engine, vehicleEntries, counts);
        EXPECT_EQ(pick.number, 0) << "the last one came again, or none that is owned";
        ++drawn[pick.rarity];
    }
    EXPECT_NEAR(drawn[keys::common], 500, 80);
    EXPECT_NEAR(drawn[keys::mystery], 500, 80);
}
