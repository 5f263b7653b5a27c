#include "vehicles/vehicleSound.h"

#include <gtest/gtest.h>

#include "content/sounds/soundScene.h"
#include "content/vehicles/vehicleRow.h"
#include "platform/physics/rigidBody.h"
#include "run/gameManager.h"

using namespace game;

TEST(Gearbox, EveryEngineClimbsThroughItsGearsAndBackWithoutHunting) {
    for (int rarity = 0; rarity < 5; ++rarity) {
        for (const VehicleStats& stats : content::vehicleTable()[rarity]) {
            SCOPED_TRACE(stats.name);
            vehiclePhysics::EngineSound engine;
            engine.gears = stats.gears;
            engine.maxRpm = engine.gearUpRpm = static_cast<float>(stats.rpm);
            engine.wheelToEngineRatio = static_cast<float>(stats.rpmRatio);
            Gearbox box;
            int changes = 0;
            auto drive = [&](float from, float to) {
                for (int i = 0; i <= 400; ++i) {
                    const int before = box.gear;
                    const float speed = from + (to - from) * static_cast<float>(i) / 400;
                    box.turn(engine, speed / (6.28f * 0.3f) * 60, to > from ? 1.0f : 0.0f, 0.02f);
                    changes += box.gear != before;
                    ASSERT_LE(box.rpm, engine.maxRpm * 1.001f);
                }
            };
            drive(0, stats.maxSpeed);
            const int highest = box.gear;
            EXPECT_EQ(changes, highest - 1);
            EXPECT_GT(box.rpm, 0.4f * engine.maxRpm);
            EXPECT_EQ(highest > 1, stats.gears > 1);
            drive(stats.maxSpeed, 0);
            EXPECT_EQ(box.gear, 1);
            EXPECT_EQ(changes, 2 * (highest - 1));
            for (int i = 0; i < 100; ++i) box.turn(engine, 0, 0, 0.02f);
            EXPECT_NEAR(box.rpm, 0.14f * engine.maxRpm, 0.02f * engine.maxRpm);
        }
    }
}

TEST(VehicleSound, RunsWithTheMotorAndIsSilentWhileParked) {
    Engine engine;
    content::addSounds(engine.audio);
    SceneObject* car = nullptr;
    {
        const Scene::Birth birth(engine.scene);
        car = &engine.scene.make("car");
        car->add<platform::RigidBody>().setKinematic(true);
        car->add<vehiclePhysics>().engineSound.clip = 3;
        car->add<vehicleSound>();
    }
    auto pass = [&] {
        for (int i = 0; i < 60; ++i) engine.frame(0.02f);
    };
    const auto* motor = car->getInChildren<platform::AudioSource>();
    pass();
    EXPECT_FALSE(motor->isPlaying());
    car->get<platform::RigidBody>()->setKinematic(false);
    pass();
    EXPECT_TRUE(motor->isPlaying());
    EXPECT_EQ(motor->clip, engine.audio.clip("engineSound", 3));
    EXPECT_EQ(car->get<platform::AudioSource>(), nullptr) << "the vehicle's own source is its siren";

    const float own = motor->volume;
    auto& run = engine.scene.makeTagged("gameManager").add<gameManager>();
    run.Person = true;
    run.carPlayer = engine.scene.make("another car");
    pass();
    EXPECT_LT(motor->volume, 0.5f * own) << "the player hears his own";
}
