/*
 * Runs 1200 simulated seconds of daylight and checks that night comes at least three times, takes
 * less than two thirds of the time of day, and keeps the lamps fully on.
 */
#include "world/building/lightManagerNew.h"

#include <gtest/gtest.h>

#include "platform/engine.h"

using namespace game;

TEST(Daylight, DaysAndNightsFollowEachOtherAndLampsLightUpInTime) {
    platform::Engine engine;
    auto& light = engine.scene.make("light").add<lightManagerNew>();
    engine.frame(0.02f);
    int changes = 0;
    float day = 0, night = 0;  // s
    bool wasNight = light.night, isDarkEarly = false;
    for (float time = 0; time < 1200; time += 0.1f) {
        engine.frame(0.1f);
        const float lamps = engine.stage.lampsOn;
        if (light.night != wasNight) ++changes;
        wasNight = light.night;
        (light.night ? night : day) += 0.1f;
        if (light.night) EXPECT_EQ(lamps, 1);
        // One moment of daylight with the lamps fully on is enough.
        isDarkEarly |= !light.night && lamps == 1;
    }
    EXPECT_GE(changes, 6);
    EXPECT_GT(day, 1.5f * night);
    EXPECT_TRUE(isDarkEarly) << "they wait for the night";
}
