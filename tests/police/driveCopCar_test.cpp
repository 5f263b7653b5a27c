#include "police/driveCopCar.h"

#include <algorithm>

#include "content/sounds/soundScene.h"
#include "platform/audio/audioSource.h"
#include "police/copsManager.h"
#include "vehicles/testGround.h"

namespace game {

/// What the player's hands do to a police car that he took, as it rolls at some speed.
TEST(TakenPoliceCar, CornersWithLittleThrottleAndBrakesWithoutItsHandbrake) {
    enum Hands { finger, twoFingers, key, keyAndBrake };
    struct {
        float speed;
        Hands with;  // all to the left
        float throttle, brake, handbrake, steer, grip;
    } cases[] = {
        {5, finger, 0.8f, 0, 0, -1, 0},       {12, finger, 0.3f, 0.08f, 0, -1, 0},
        {17, finger, 0.5f, 0.11f, 0, -1, 0},  {22, finger, 0.2f, 0.15f, 0.5f, -1, 0},
        {12, twoFingers, 0, 1, 0, 0, 3},      {-1, twoFingers, -1, 0, 0, -1, 3},
        {12, key, 0.3f, 0.08f, 0, -1, 0},     {22, keyAndBrake, -0.5f, 1, 0, -1, 3},
        {0, keyAndBrake, -0.5f, 0, 0, -1, 3},
    };
    TestGround ground;
    SceneObject& unit = *ground.engine.scene.spawn(ground.engine.resources.load("police/swatBus"), {120, 0.1f, 60});
    vehicleController& driver = *unit.get<driveCopCar>();
    auto& car = *unit.get<vehiclePhysics>();
    const float usualGrip = car.tireFriction;
    driver.enter();
    EXPECT_EQ(car.maxDriveForce, 5000);
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.speed << " units/s, hands " << c.with);
        const bool isTouch = c.with <= twoFingers;
        const auto roll = [&] {
            unit.setPose({120, 0.1f, 60}, platform::noRotation);
            unit.get<platform::RigidBody>()->setVelocity({0, 0, c.speed});
            ground.engine.frame(0.02f);
        };
        const int fingers = isTouch ? c.with + 1 : 0;
        for (int i = 0; i < fingers; ++i)
            ground.engine.input.touch(i, platform::TouchPhase::began, {100.0f + 900.0f * static_cast<float>(i), 300});
        roll();
        roll();
        for (int i = 0; i < fingers; ++i) ground.engine.input.touch(i, platform::TouchPhase::ended, {100, 300});
        if (!isTouch) {
            car.throttleInput = 1;
            car.brakeInput = car.handbrakeInput = 0;
            driver.steerAlternative(-1, c.with == keyAndBrake);
        }
        EXPECT_NEAR(car.throttleInput, c.throttle, 0.01f);
        EXPECT_NEAR(car.brakeInput, c.brake, 0.02f);
        EXPECT_NEAR(car.handbrakeInput, c.handbrake, 0.01f);
        EXPECT_EQ(car.steerInput, c.steer);
        EXPECT_EQ(car.tireFriction, c.grip > 0 ? c.grip : usualGrip);
        ground.run(0.1f);
    }
}

TEST(PoliceCar, ShootsPastNobodyAndTurnsToWhomItHasPassed) {
    TestGround ground;
    auto& police = ground.engine.scene.makeTagged("copsManager").add<copsManager>();
    police.gameManager = *ground.engine.scene.find<gameManager>("gameManager");
    police.disableCops = true;
    ground.place({200, 0.1f, 70}, 0);
    SceneObject& unit = *ground.engine.scene.spawn(ground.engine.resources.load("police/policeCar"), {200, 0.1f, 40});
    ground.run(0.2f);
    for (const auto& [players, its] : {std::pair{5.0f, 20.0f}, {18.0f, 20.0f}}) {
        ground.place({200, 0.1f, 70}, 0, players);
        unit.setPose({200, 0.1f, 40}, platform::noRotation);
        unit.get<platform::RigidBody>()->setVelocity({0, 0, its});
        ground.run(0.05f);
        EXPECT_EQ(unit.get<vehiclePhysics>()->throttleInput > 0, players > 10) << players;
    }
    for (const float side : {-1.0f, 1.0f}) {  // it has passed him
        ground.place({200 + 9 * side, 0.1f, 40}, 0);
        unit.setPose({200, 0.1f, 60}, platform::noRotation);
        unit.get<platform::RigidBody>()->setVelocity({0, 0, 6});
        ground.run(0.05f);
        EXPECT_GT(unit.get<vehiclePhysics>()->steerInput * side, 0) << "it turns away from him";
    }
}

TEST(PoliceCar, FlashesByTurnsAndShoutsAtWhoDrivesOn) {
    for (const char* type : {"police/policeCar", "police/swatSUV"}) {
        SCOPED_TRACE(type);
        TestGround ground;
        platform::Scene& scene = ground.engine.scene;
        auto& police = scene.makeTagged("copsManager").add<copsManager>();
        police.gameManager = *scene.find<gameManager>("gameManager");
        police.disableCops = true;
        content::makeSoundManager(scene);
        ground.place({200, 0.1f, 60}, 0, 14);
        ground.run(0.1f);
        SceneObject& unit = *scene.spawn(ground.engine.resources.load(type), {203, 0.1f, 60});
        const SceneObject &red = *unit.findTagged("redLight", true), &blue = *unit.findTagged("blueLight", true);
        const auto lines = ground.engine.audio.clips("carChase");
        int reds = 0, blues = 0, both = 0, shouts = 0;
        ground.run(20, 60, [&] {
            ground.place({200, 0.1f, 60}, 0, 14);
            unit.setPose({203, 0.1f, 60}, platform::noRotation);
            unit.get<platform::RigidBody>()->setVelocity({0, 0, 14});
            reds += red.isActive();
            blues += blue.isActive();
            both += red.isActive() && blue.isActive();
            for (const auto* source : scene.all<platform::AudioSource>())
                shouts += std::ranges::count(lines, source->clip);
            return false;
        });
        EXPECT_GT(reds, 200);
        EXPECT_GT(blues, 200);
        EXPECT_EQ(both, 0);
        EXPECT_GT(shouts, 0);
    }
}

TEST(TakenPoliceCar, StopsAtTheEndOfTheRun) {
    TestGround ground;
    SceneObject& unit = *ground.engine.scene.spawn(ground.engine.resources.load("police/policeCar"), {120, 0.1f, 60});
    const auto& car = *unit.get<vehiclePhysics>();
    unit.get<driveCopCar>()->enter();
    ground.run(2);
    ASSERT_GT(car.speed(), 8);
    ground.engine.scene.find<gameManager>("gameManager")->isGameOver = true;
    ground.run(3);
    EXPECT_NEAR(car.speed(), 0, 0.1f);
}

}  // namespace game
