/*
 * Checks how sharedSettings turns the service's answer into two separate flags, disableMP and
 * versionMPSupported. Each case puts a text in the place of the service's settings, fetches again
 * and reads both flags at once, without a frame between.
 */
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
    // The flags differ on purpose. 1.22 must not pass for 1.2, a disabled version closes the mode
    // yet still counts as supported, and a number where a text belongs gives neither.
    const struct {
        const char* answer;
        bool isOpen, isSupported;
    } cases[] = {{R"({"mpenabled": true, "supportedVersions": "1.1,1.2"})", true, true},
                 {R"({"mpenabled": true, "supportedVersions": "1.1,1.22"})", true, false},
                 {R"({"mpenabled": true, "supportedVersions": "1.2", "disabledVersions": "1.0,1.2"})", false, true},
                 {R"({"mpenabled": false, "supportedVersions": "1.2"})", false, true},
                 {R"({"supportedVersions": 7})", false, false}};
    for (const auto& one : cases) {
        engine.network.settings.own = one.answer;
        settings.fetchAgain();
        EXPECT_EQ(!settings.disableMP, one.isOpen) << one.answer;
        EXPECT_EQ(settings.versionMPSupported, one.isSupported) << one.answer;
    }
    // Opened again first, so that the closing below can only come from the empty answer.
    engine.network.settings.own = cases[0].answer;
    settings.fetchAgain();
    EXPECT_FALSE(settings.disableMP);
    engine.network.settings.own.clear();
    settings.fetchAgain();
    EXPECT_TRUE(settings.disableMP) << "an earlier answer says nothing about now";
}
