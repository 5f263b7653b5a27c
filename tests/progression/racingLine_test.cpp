/*
 * Builds a line round a square ring of 56 places and checks that a car which left it is given the
 * right distance where it comes back, in the right lap, and that the line is slower in corners and
 * swings from side to side.
 */
#include "progression/events/racingLine.h"

#include <glm/geometric.hpp>

using platform::vec2;
using platform::vec3;

TEST(RacingLine, WhoHasLeftTheTrackGoesOnWhereHeComesBack) {
    std::vector<vec2> ring;
    for (int i = 0; i < 14; ++i) ring.emplace_back(i, 0);
    for (int j = 0; j < 14; ++j) ring.emplace_back(14, j);
    for (int i = 14; i > 0; --i) ring.emplace_back(i, 14);
    for (int j = 14; j > 0; --j) ring.emplace_back(0, j);
    const game::racingLine line(ring);
    const float lap = line.length(), way = lap + 50;
    EXPECT_NEAR(line.follow(way, line.placeAt(way + 12, 2)), way + 12, 3);
    const vec3 field(56, 0, 56);
    EXPECT_EQ(line.follow(way, field), way) << "the middle of the ring is no part of it";
    // Both start in the second lap: 0.6 is a long way ahead, while 0.05 gives about lap + 0.05 *
    // lap, which is behind the known distance and still not counted as a third lap.
    for (const float part : {0.6f, 0.05f})
        EXPECT_NEAR(line.follow(way + 90, line.placeAt(part * lap, 4)), lap + part * lap, 10) << part;

    const auto corner = line.at(lap / 4), straight = line.at(lap / 8);
    EXPECT_LT(corner.speed, 0.7f * straight.speed);
    float widest = 0;
    for (float at = 0; at < lap; at += 2) widest = std::max(widest, std::abs(line.at(at).aside));
    EXPECT_GT(widest, 1) << "it makes no use of the track's width";
}
