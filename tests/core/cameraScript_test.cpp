/*
 * Tests the camera that follows the car: it must keep the car still on the screen at several frame
 * rates, and show more or less of the world depending on speed and on whom it follows. Both tests
 * steer the cameraScript on "MainCamera" and read the outcome from the Camera beside it.
 */
#include "core/cameraScript.h"

#include <gtest/gtest.h>

#include "vehicles/testGround.h"

using namespace game;

TEST(CameraScriptTest, FollowsWithoutJitterAtEveryFrameRate) {
    for (int rate : {30, 40, 60}) {
        TestGround ground;
        auto& follow = *ground.engine.scene.find<cameraScript>("MainCamera");
        auto& view = *follow.object().get<platform::Camera>();
        // Without drive, gravity and angular drag the car glides evenly, so a shift on the screen
        // comes from the following.
        ground.car->get<vehiclePhysics>()->switchOn(false);
        ground.body().gravity = false;
        ground.body().angularDrag = 0;
        ground.place({200, 1, 30}, 0, 12);
        follow.setPosition(*ground.car);
        ground.run(3.6f, rate);  // glides over, then sits on it
        const vec3 middle = view.toScreen(ground.car->position());
        for (int i = 0; i < 50; ++i) {
            ground.engine.frame(1.0f / static_cast<float>(rate));
            EXPECT_LT(glm::distance(view.toScreen(ground.car->position()), middle), 0.5f) << rate;
        }
        EXPECT_NEAR(middle.x, 640, 8);
        EXPECT_NEAR(middle.y, 360, 8);
    }
}

TEST(CameraScriptTest, ShowsMoreAtSpeedAndLessOnFoot) {
    TestGround ground;
    auto& follow = *ground.engine.scene.find<cameraScript>("MainCamera");
    auto& view = *follow.object().get<platform::Camera>();
    ground.car->get<drivingInput>()->stopTheCar = true;
    ground.run(2);
    EXPECT_NEAR(view.size, 8, 0.1f);
    follow.changeCamToCar(*ground.car);
    ground.run(2);
    EXPECT_NEAR(view.size, 9.5f, 0.1f);
    // The velocity is set again and again, so that nothing slows the car while the view widens.
    ground.run(1, 60, [&] {
        ground.body().setVelocity({0, 0, 20});
        return false;
    });
    EXPECT_NEAR(view.size, 14, 0.1f);
    ground.tagged("mainCharacter").setPosition({100, 0, 100});
    follow.changeCamToPlayer();
    ground.run(1);
    EXPECT_NEAR(view.size, 6, 0.1f);
    // The same car gets another view through its tag alone, 12.5 instead of 9.5.
    ground.car->setTag("helicopter");
    follow.changeCamToCar(*ground.car);
    ground.run(1);
    EXPECT_NEAR(view.size, 12.5f, 0.1f);
}
