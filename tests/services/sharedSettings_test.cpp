#include "services/sharedSettings.h"

#include <gtest/gtest.h>

#include "platform/engine.h"

using namespace game;

/// Only what the service says now counts.
TEST(SharedSettings, TheServiceOpensTheOnlineModeForSomeVersions) {
    Engine engine;
    engine.device.version = "1.2";
    auto& settings = engine.scene.make("settings").add<sharedSettings>();
    engine.frame(0.02f);
    EXPECT_TRUE(settings.disableMP) << "nobody answers";
    const struct {
        const char* answer;
        bool isOpen, isSupported;
        int roomSize;
    } cases[] = {{R"({"mpenabled": true, "supportedVersions": "1.1,1.2", "mproomsize": 8})", true, true, 8},
                 {R"({"mpenabled": true, "supportedVersions": "1.1,1.22", "mproomsize": 99})", true, false, 16},
                 {R"({"mpenabled": true, "supportedVersions": "1.2", "disabledVersions": "1.0,1.2"})", false, true, 0},
                 {R"({"mpenabled": true, "supportedVersions": "1.2", "mproomsize": -3})", true, true, 0},
                 {R"({"mpenabled": false, "supportedVersions": "1.2"})", false, true, 0},
                 {R"({"supportedVersions": 7})", false, false, 0}};
    for (const auto& one : cases) {
        engine.network.settings.own = one.answer;
        settings.fetchAgain();
        EXPECT_EQ(!settings.disableMP, one.isOpen) << one.answer;
        EXPECT_EQ(settings.versionMPSupported, one.isSupported) << one.answer;
        EXPECT_EQ(settings.roomSize, one.roomSize) << one.answer;
    }
    engine.network.settings.own = cases[0].answer;
    settings.fetchAgain();
    EXPECT_FALSE(settings.disableMP);
    engine.network.settings.own.clear();
    settings.fetchAgain();
    EXPECT_TRUE(settings.disableMP) << "an earlier answer says nothing about now";
}
