#include "core/purse.h"

#include <gtest/gtest.h>

#include "platform/engine.h"

namespace {

TEST(Purse, TwoGamesPayFromOne) {
    const auto file = std::filesystem::path(testing::TempDir()) / "purse.db";
    std::filesystem::remove(file);
    platform::Engine one(file), other(file);
    game::earn(one, 30);
    EXPECT_FALSE(game::spend(one, 31));
    EXPECT_TRUE(game::spend(other, 25)) << "what the other game earned counts";
    EXPECT_FALSE(game::spend(one, 25)) << "what the other game spent is gone";
    EXPECT_EQ(game::coins(one), 5);
}

}  // namespace
