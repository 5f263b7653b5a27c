/*
 * Checks three parts that act on a panel or camera by themselves: a fade, a fit to the safe area
 * and a view with a least size. The fixture builds one canvas with a panel filling it and steps
 * the engine in frames of a sixtieth of a second, so counts of frames stand for exact times.
 */
#include <gtest/gtest.h>

#include "platform/render/camera.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/layout.h"
#include "services/fadePanel.h"
#include "ui/makeGuiSafe.h"
#include "ui/wideView.h"

using namespace game;

namespace {

struct PanelTest : testing::Test {
    Engine engine;
    SceneObject& canvas = engine.scene.make("canvas");
    SceneObject* panel = nullptr;

    PanelTest() {
        canvas.add<platform::Canvas>();
        panel = &platform::buildElement(canvas, {.name = "panel", .place = platform::fill()});
        // One frame runs before the test adds its own parts, so the canvas and the panel have been
        // through an update by then.
        engine.frame(1 / 60.0f);
    }
    void frames(int count) {
        while (count-- > 0) engine.frame(1 / 60.0f);
    }
};

}  // namespace

TEST_F(PanelTest, AFadedPanelLetsTouchesThroughAndGoes) {
    auto& group = panel->add<platform::CanvasGroup>();
    auto& fader = panel->add<fadePanel>();
    fader.fadeMe();
    frames(6);
    EXPECT_NEAR(group.alpha, 0.45f, 0.1f);
    EXPECT_TRUE(group.blocksTouches);
    // Half a second passes at scale 0 and the fade must not move. It runs on game time and goes on
    // from where it stood.
    engine.clock.setScale("pause", 0);
    frames(30);
    EXPECT_NEAR(group.alpha, 0.45f, 0.1f);
    engine.clock.clearScale("pause");
    frames(8);
    EXPECT_LE(group.alpha, 0);
    EXPECT_FALSE(group.blocksTouches || group.interactable);
    EXPECT_TRUE(panel->isActive());

    fader.defadeMe();
    // Coming back starts with a wait: after 11 frames nothing is seen yet, after 27 the panel is
    // whole.
    frames(11);
    EXPECT_LE(group.alpha, 0);
    frames(16);
    EXPECT_EQ(group.alpha, 1);
    EXPECT_TRUE(group.blocksTouches && group.interactable);

    group.alpha = 0;  // as a panel that has never been open
    fader.defadeMe();
    frames(18);
    EXPECT_TRUE(group.alpha > 0 && group.alpha < 1);
    EXPECT_FALSE(group.interactable) << "nobody presses what he can hardly see";
    frames(12);
    EXPECT_TRUE(group.interactable);

    // The first fade left the panel active. With this flag set it is switched off at the end.
    fader.shouldDeactivate = true;
    fader.defadeMe();
    fader.fadeMe();  // the last wish counts
    frames(16);
    EXPECT_FALSE(panel->isActive());
}

TEST_F(PanelTest, APanelStaysInTheSafeArea) {
    panel->add<makeGuiSafe>();
    auto& rect = *panel->get<platform::RectTransform>();
    engine.device.setScreenSize(1600, 900);  // 2 pixels to a unit
    // The left edge moves in by 100 / 2 = 50 units, then by 60 / 2 = 30. Were the second area
    // taken from the panel already moved, the result would differ from 30.
    for (int cutOut : {100, 60}) {           // a second area counts from the whole canvas again
        engine.device.setSafeArea({cutOut, 0, 1600 - cutOut, 900});
        frames(2);
        EXPECT_NEAR(rect.offsetMin().x, static_cast<float>(cutOut) / 2, 0.01f);
        EXPECT_NEAR(rect.offsetMin().y, 0, 0.01f);
        EXPECT_NEAR(glm::length(rect.offsetMax()), 0, 0.01f);
    }
}

TEST_F(PanelTest, AWideViewHasRoomInWindowsOfAnyShape) {
    SceneObject& eye = engine.scene.make("eye");
    auto& camera = eye.add<platform::Camera>();
    auto& view = eye.add<wideView>();
    view.room = {6, 4};
    // In the wide window a height of 4 already gives a width of 7.1. In the tall one the width
    // decides: 6 / 0.5625 needs a height of about 10.7. The 5.99 allows for rounding.
    for (const auto& [width, height] : {std::pair(1280, 720), {720, 1280}}) {
        engine.device.setScreenSize(width, height);
        frames(2);
        EXPECT_GE(2 * camera.size, 4);
        EXPECT_GE(2 * camera.size * camera.currentAspect(), 5.99f);
    }
}
