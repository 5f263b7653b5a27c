/*
 * Drives a car into a wall at several speeds and compares how the view shakes and how many hubcaps
 * lie about, then lets loose hubcaps hop near a wall and at a height. The crashes share one
 * ground, so hubcaps of earlier ones may still count.
 */
#include "vehicles/crashEffects.h"

#include <gtest/gtest.h>

#include "vehicles/rollingHubcap.h"
#include "vehicles/testDrives.h"

namespace game {

TEST(CrashEffects, ShowHowHardItWas) {
    TestGround ground;
    ground.run(0.5f);
    ground.block({200, 0, 90}, {40, 3, 1}, content::brick);
    const auto hubcaps = [&] { return ground.engine.scene.all<rollingHubcap>().size(); };
    const auto crash = [&](float speed) {
        ground.place({200, 0.1f, 84}, 0, speed);
        return viewShakes(ground, 0.6f);
    };
    crash(0);
    EXPECT_LT(crash(2), 0.1f);
    EXPECT_EQ(hubcaps(), 0u);
    EXPECT_GT(crash(25), 0.1f);
    EXPECT_EQ(hubcaps(), 1u);
    size_t most = 0;
    for (int n = 0; n < 8; ++n) {
        crash(25);
        ground.run(0.5f);
        most = std::max(most, hubcaps());
    }
    EXPECT_LE(most, 4u) << "it has no more";
}

TEST(CrashEffects, AHubcapStaysOnItsSideOfAWall) {
    TestGround ground;
    ground.run(0.5f);
    ground.block({200, 0, 43}, {40, 3, 0.5f}, content::brick);
    SceneObject& cap = *ground.engine.scene.spawn(ground.car->get<crashEffects>()->hubcap, {200, 0, 40});
    // Spawned at height 2, it has to come to rest just above that and not down on the street.
    const SceneObject& onABridge = *ground.engine.scene.spawn(ground.car->get<crashEffects>()->hubcap, {300, 2, 20});
    float farthest = 0, highest = 0;
    ground.run(3, 60, [&] {
        farthest = std::max(farthest, cap.position().z);
        highest = std::max(highest, cap.position().y);
        return false;
    });
    EXPECT_GT(highest, 0.8f) << "it hops";
    EXPECT_NEAR(cap.position().y, 0.05f, 0.1f) << "and lies flat on the street";
    EXPECT_NEAR(onABridge.position().y, 2.05f, 0.1f);
    // The wall's near face is at 42.75, so between 42 and 43 it has reached the wall and not
    // passed it.
    EXPECT_LT(farthest, 43);
    EXPECT_GT(farthest, 42);
}

}  // namespace game
