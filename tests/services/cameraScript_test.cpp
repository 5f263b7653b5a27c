#include "services/cameraScript.h"

#include <gtest/gtest.h>

#include "services/cameraProjectionChange.h"
#include "vehicles/testGround.h"

using namespace game;

TEST(CameraScriptTest, FollowsWithoutJitterAtEveryFrameRate) {
    for (int rate : {30, 40, 60}) {
        TestGround ground;
        auto& follow = *ground.engine.scene.find<cameraScript>("MainCamera");
        auto& view = *follow.object().get<platform::Camera>();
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
    ground.run(1, 60, [&] {
        ground.body().setVelocity({0, 0, 20});
        return false;
    });
    EXPECT_NEAR(view.size, 14, 0.1f);
    ground.engine.scene.makeTagged("mainCharacter").setPosition({100, 0, 100});
    follow.changeCamToPlayer();
    ground.run(1);
    EXPECT_NEAR(view.size, 6, 0.1f);
    ground.car->setTag("helicopter");
    follow.changeCamToCar(*ground.car);
    ground.run(1);
    EXPECT_NEAR(view.size, 12.5f, 0.1f);
    follow.changeCamToPlayer();
    ground.run(1);
    EXPECT_NEAR(view.size, 6, 0.1f) << "he still sees as much as from up there";
}

TEST(CameraScriptTest, AShakeLeavesTheViewWhereItWas) {
    TestGround ground;
    auto& follow = *ground.engine.scene.find<cameraScript>("MainCamera");
    ground.car->get<drivingInput>()->stopTheCar = true;
    ground.run(5);
    const vec3 before = follow.object().position();
    follow.shakeCam(5);
    ground.run(0.12f);
    EXPECT_GT(glm::distance(follow.object().position(), before), 0.3f);
    ground.run(1);
    EXPECT_LT(glm::distance(follow.object().position(), before), 0.01f);
}

TEST(CameraProjectionChangeTest, BlendsBetweenTheViewsWithoutAJump) {
    platform::Engine engine;
    SceneObject& eye = engine.scene.make("eye");
    eye.setPose({0, 50, 0}, platform::rotationOf(50, -45));
    auto& camera = eye.add<platform::Camera>();
    camera.orthographic = true;
    camera.size = 9;
    auto& change = eye.add<cameraProjectionChange>();
    auto pixelsOfAUnit = [&] {
        const vec3 ground = eye.position() - eye.forward() * (eye.position().y / eye.forward().y);
        return glm::distance(vec2(camera.toScreen(ground)), vec2(camera.toScreen(ground + eye.right())));
    };
    engine.frame(0.02f);
    for (bool fromAbove : {true, false}) {
        change.alwaysTD = fromAbove;
        change.alwaysAV = !fromAbove;
        float before = pixelsOfAUnit();
        for (int i = 0; i < 30; ++i) {
            engine.frame(0.02f);
            const float now = pixelsOfAUnit();
            EXPECT_LT(std::max(now / before, before / now), 1.35f) << i;
            before = now;
        }
        EXPECT_NE(camera.orthographic, fromAbove);
    }
}
