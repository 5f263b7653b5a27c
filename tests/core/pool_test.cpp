/*
 * Checks that firstFree() gives the earliest inactive object of a pool and anyFree() draws among
 * the inactive ones, with nothing to give while all four are active.
 */
#include "core/pool.h"

#include <gtest/gtest.h>

#include <map>

using namespace game;

TEST(Pool, GivesOnlyWhatWaitsAndEachItsTurn) {
    Engine engine;
    Pool pool;
    for (int i = 0; i < 4; ++i) pool.emplace_back(engine.scene.make("one"));
    EXPECT_FALSE(firstFree(pool) || anyFree(pool, engine.random)) << "all are out";
    for (const int i : {1, 2}) pool[i]->setActive(false);
    EXPECT_EQ(firstFree(pool), pool[1]);
    std::map<SceneObject*, int> drawn;
    for (int i = 0; i < 200; ++i) ++drawn[anyFree(pool, engine.random)];
    EXPECT_EQ(drawn.size(), 2u);
    // Two candidates get about 100 of the 200 draws each, so 20 leaves ample room for chance.
    for (const auto& [one, times] : drawn) EXPECT_GT(times, 20);
    pool[1]->destroy();
    EXPECT_EQ(firstFree(pool), pool[2]);
}
