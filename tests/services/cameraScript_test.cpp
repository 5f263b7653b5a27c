/*
 * Plays short scenes frame by frame and measures what the camera then shows. The first tests drive
 * a car on a TestGround and read the camera's place, size and screen coordinates; the later ones
 * build a bare engine with just the objects they need. cameraScript is tried for following, zoom,
 * shaking, counting distance and the old film, cameraProjectionChange for swinging between a
 * tilted orthographic view and a perspective one from straight above. Where a view moves over
 * several frames, time is simulated before it is measured.
 */
#include "services/cameraScript.h"

#include <gtest/gtest.h>

#include "core/quests.h"
#include "listeners.h"
#include "platform/physics/rigidBody.h"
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
        // 3.6 s is a whole number of frames at each rate: 108, 144 and 216.
        ground.run(3.6f, rate);  // glides over, then sits on it
        // Taken once and kept: later frames are compared with this point and not with the frame
        // before, so a slow drift fails as well as a jitter.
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
    // The speed is renewed from within the run, so that the size is measured at a held 20 and not
    // at whatever is left of one push.
    ground.run(1, 60, [&] {
        ground.body().setVelocity({0, 0, 20});
        return false;
    });
    EXPECT_NEAR(view.size, 14, 0.1f);
    ground.engine.scene.makeTagged("mainCharacter").setPosition({100, 0, 100});
    follow.changeCamToPlayer();
    ground.run(1);
    EXPECT_NEAR(view.size, 6, 0.1f);
    // The same car under another tag now gives 12.5 instead of 9.5: the size goes by the tag.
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
    // The camera must have come to rest first, or its own following would be counted as part of
    // the shake.
    ground.run(5);
    const vec3 before = follow.object().position();
    follow.shakeCam(5);
    ground.run(0.12f);
    EXPECT_GT(glm::distance(follow.object().position(), before), 0.3f);
    ground.run(1);
    EXPECT_LT(glm::distance(follow.object().position(), before), 0.01f);
}

TEST(CameraScriptTest, CountsTheWayByWhatThePlayerMovesWith) {
    platform::Engine engine;
    auto& quests = ToldDeeds::in(engine.scene);
    SceneObject& eye = engine.scene.makeTagged("MainCamera");
    eye.add<platform::Camera>();
    auto& follow = eye.add<cameraScript>();
    follow.useThisScript = true;
    follow.audioListener = engine.scene.make("ears");
    SceneObject& player = engine.scene.make("player");
    auto& body = player.add<platform::RigidBody>(100.0f);
    body.gravity = false;
    follow.mainCar = player;
    // One object plays all three parts by changing its tag. Each part moves for 300 frames of 0.01
    // s at 12.5, which is 37.5 units; the vehicles must count 36 give or take 12, the walker only
    // 18 give or take 6.
    const struct {
        const char* tag;
        int quest, speed;
    } ways[] = {{"mainCar", sideQuests::distanceDriven, 12},
                {"yacht", sideQuests::distanceSailed, 12},
                {"mainCharacter", sideQuests::distanceWalked, 6}};
    for (const auto& [tag, quest, speed] : ways) {
        player.setTag(tag);
        quests.progress.clear();
        for (int i = 0; i < 300; ++i) {
            body.setVelocity({0, 0, 12.5f});
            engine.frame(0.01f);
        }
        // A single entry shows that the way was credited to no other quest.
        EXPECT_EQ(quests.progress.size(), 1u) << tag;
        EXPECT_NEAR(quests.progress[quest], 3 * speed, speed) << tag;
        // At 12.5 the player moves 0.125 in a frame, so 0.2 lets the ears lag by one frame but not
        // by two.
        EXPECT_LT(glm::distance(follow.audioListener->position(), player.position()), 0.2f) << "where he hears";
    }
}

TEST(CameraScriptTest, ATimeMachineShowsAnOldFilmUntilTheNextJump) {
    platform::Engine engine;
    auto& camera = engine.scene.make("eye").add<platform::Camera>();
    auto& view = camera.object().add<cameraScript>();
    // changeTime takes no argument and flips the state, and the effect follows within the call,
    // without a frame between.
    for (const bool isPast : {true, false, true}) {
        view.changeTime();
        EXPECT_EQ(camera.effects.oldFilm.on, isPast);
    }
}

/// Between high houses the view goes up, and back behind them.
TEST(CameraProjectionChangeTest, GoesUpAndComesBackWhenItIsTold) {
    platform::Engine engine;
    auto& events = ToldActivities::in(engine.scene);
    SceneObject& eye = engine.scene.make("eye");
    eye.setPose({0, 40, 0}, platform::rotationOf(50, -45));
    auto& camera = eye.add<platform::Camera>();
    camera.orthographic = true;
    auto& moment = eye.add<ToldMoments>();
    auto& change = eye.add<cameraProjectionChange>();
    // Checks that projection, direction and height agree, then tells which view it is. Tilted by
    // 50 degrees, forward.y is about -0.77, which goes with orthographic and height 40; straight
    // down it is -1, which goes with perspective and height 50.
    const auto isAbove = [&] {
        EXPECT_EQ(camera.orthographic, eye.forward().y > -0.99f);
        EXPECT_NEAR(eye.position().y, camera.orthographic ? 40 : 50, 0.01f);
        return !camera.orthographic;
    };
    const auto pass = [&](float time) {
        for (; time > 0; time -= 0.02f) engine.frame(0.02f);
    };
    pass(0.1f);
    for (const bool goesUp : {true, false}) {
        change.changeView();
        pass(1.5f);
        EXPECT_EQ(isAbove(), goesUp) << "and stays there";
    }
    EXPECT_NEAR(eye.angles().x, 50, 0.01f);

    // The request made during the moment is kept: once isRotating is false the view goes up
    // without a second changeView.
    moment.isRotating = true;
    change.changeView();
    pass(1);
    EXPECT_FALSE(isAbove()) << "a special moment has the view";
    moment.isRotating = false;
    pass(1);
    EXPECT_TRUE(isAbove());

    // The view is above by now, so a changeView that was obeyed would bring it down; staying above
    // means that it was ignored.
    events.running = Activity::outbreak;
    change.changeView();
    pass(1);
    EXPECT_TRUE(isAbove()) << "zombies are best seen from where one is";
    events.running = Activity::none;
    for (const char* setting : {"topDown", "angleView"}) {
        engine.store.set(setting, 1);
        change.changeView();
        pass(1);
        EXPECT_TRUE(isAbove()) << "the player has fixed it";
        // Set back within the loop, so that each setting is tried alone.
        engine.store.set(setting, 0);
    }
}

TEST(CameraProjectionChangeTest, BlendsBetweenTheViewsWithoutAJump) {
    platform::Engine engine;
    SceneObject& eye = engine.scene.make("eye");
    eye.setPose({0, 50, 0}, platform::rotationOf(50, -45));
    auto& camera = eye.add<platform::Camera>();
    camera.orthographic = true;
    camera.size = 9;
    auto& change = eye.add<cameraProjectionChange>();
    // How many pixels a unit on the ground takes up, a measure that works for both projections.
    // The line of sight is followed down to y = 0: from height 50 with forward.y at -0.77 that is
    // about 65 units along it.
    auto pixelsOfAUnit = [&] {
        const vec3 ground = eye.position() - eye.forward() * (eye.position().y / eye.forward().y);
        return glm::distance(vec2(camera.toScreen(ground)), vec2(camera.toScreen(ground + eye.right())));
    };
    engine.frame(0.02f);
    for (bool fromAbove : {true, false}) {
        // Exactly one of the two flags is set at a time; they turn the view without any call of
        // changeView.
        change.alwaysTD = fromAbove;
        change.alwaysAV = !fromAbove;
        float before = pixelsOfAUnit();
        for (int i = 0; i < 30; ++i) {
            engine.frame(0.02f);
            const float now = pixelsOfAUnit();
            // The larger of the two quotients is at least 1 whichever way the scale goes: 40 to 50
            // pixels and 50 to 40 both give 1.25 and pass, 40 to 56 gives 1.4 and fails.
            EXPECT_LT(std::max(now / before, before / now), 1.35f) << i;
            before = now;
        }
        EXPECT_NE(camera.orthographic, fromAbove);
    }
}
