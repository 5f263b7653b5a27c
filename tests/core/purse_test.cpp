/*
 * Opens two engines on one database file and checks that coins earned or spent through one count
 * for the other: 30 earned, 31 refused, 25 paid, 5 left.
 */
#include "core/purse.h"

#include <gtest/gtest.h>

#include "ownFolder.h"
#include "platform/engine.h"

namespace {

TEST(Purse, TwoGamesPayFromOne) {
    const OwnFolder folder;
    platform::Engine one(folder.path / "purse.db"), other(folder.path / "purse.db");
    game::earn(one, 30);
    EXPECT_FALSE(game::spend(one, 31));
    EXPECT_TRUE(game::spend(other, 25)) << "what the other game earned counts";
    EXPECT_FALSE(game::spend(one, 25)) << "what the other game spent is gone";
    EXPECT_EQ(game::coins(one), 5);
}

}  // namespace
