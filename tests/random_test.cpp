/*
 * Checks that ranges include their lower bound but not the upper one, and that a seed fixes the
 * numbers drawn.
 */
#include "platform/random.h"

#include <gtest/gtest.h>

using platform::Random;

TEST(Random, RangesKeepTheirBoundsAndReversedOnesAreDefined) {
    Random random(7);
    for (int i = 0; i < 100000; ++i) {
        int whole = random.range(-3, 4);
        ASSERT_TRUE(whole >= -3 && whole < 4);
        float part = random.range(0.0f, 1.0f);
        ASSERT_TRUE(part >= 0.0f && part < 1.0f);
    }
    // An empty or reversed range gives its first bound.
    EXPECT_EQ(random.range(5, 5), 5);
    EXPECT_EQ(random.range(5, 2), 5);
}

TEST(Random, OneSeedGivesTheSameDrawsEverywhere) {
    Random random(334867);
    // A fixed number, so that a platform with another sequence is noticed.
    EXPECT_EQ(random.next(), 1816234317u);
}
