/*
 * Checks vehicle sound on two levels: Gearbox alone, fed with wheel speeds worked out from the
 * vehicle table, and vehicleSound in a running scene. The scene tests drive or park a car, let
 * frames pass so that the sound can settle, and then read the clip, pitch, volume, mute and play
 * state of its audio sources. Those sources sit on named children such as "engineSound" and
 * "skid".
 */
#include "vehicles/vehicleSound.h"

#include <gtest/gtest.h>

#include "content/sounds/soundScene.h"
#include "content/vehicles/vehicleRow.h"
#include "platform/physics/rigidBody.h"
#include "run/gameManager.h"
#include "vehicles/groundTable.h"
#include "vehicles/healthManager.h"
#include "vehicles/testGround.h"

using namespace game;

TEST(Gearbox, EveryEngineClimbsThroughItsGearsAndBackWithoutHunting) {
    for (int rarity = 0; rarity < 5; ++rarity) {
        for (const VehicleStats& stats : content::vehicleTable()[rarity]) {
            SCOPED_TRACE(stats.name);
            vehiclePhysics::EngineSound engine;
            engine.gears = stats.gears;
            // With both limits equal, the gearbox may use the full range of revolutions before it
            // changes up.
            engine.maxRpm = engine.gearUpRpm = static_cast<float>(stats.rpm);
            engine.wheelToEngineRatio = static_cast<float>(stats.rpmRatio);
            Gearbox box;
            int changes = 0;
            // Moves the speed evenly from one value to the other in 401 steps of 0.02 seconds,
            // about 8 seconds. The box is shared between calls, so slowing down starts in the gear
            // that the climb reached.
            auto drive = [&](float from, float to) {
                for (int i = 0; i <= 400; ++i) {
                    const int before = box.gear;
                    const float speed = from + (to - from) * static_cast<float>(i) / 400;
                    // Turns road speed into wheel revolutions per minute for a radius of 0.3:
                    // speed 20 gives 20 / 1.884 * 60, about 637. The throttle is open only while
                    // speeding up.
                    box.turn(engine, speed / (6.28f * 0.3f) * 60, to > from ? 1.0f : 0.0f, 0.02f);
                    changes += box.gear != before;
                    ASSERT_LE(box.rpm, engine.maxRpm * 1.001f);
                }
            };
            drive(0, stats.maxSpeed);
            const int highest = box.gear;
            // From first gear, a climb to fourth takes exactly 3 changes. Hunting between two
            // gears would add more, and the way back down must bring the total to 6.
            EXPECT_EQ(changes, highest - 1);
            EXPECT_GT(box.rpm, 0.4f * engine.maxRpm);
            // Vehicles with one gear must stay in it, and those with more must leave first.
            EXPECT_EQ(highest > 1, stats.gears > 1);
            drive(stats.maxSpeed, 0);
            EXPECT_EQ(box.gear, 1);
            EXPECT_EQ(changes, 2 * (highest - 1));
            // Two seconds at a standstill let the engine fall to idle, about 14 percent of its
            // highest revolutions.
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
        // A kinematic body is what counts as parked here; the motor starts once this is undone.
        car->add<platform::RigidBody>().setKinematic(true);
        car->add<vehiclePhysics>().engineSound.clip = 3;
        car->add<vehicleSound>();
    }
    auto pass = [&] {
        // 60 frames of 0.02 seconds, 1.2 seconds in all, leave time for fades to finish.
        for (int i = 0; i < 60; ++i) engine.frame(0.02f);
    };
    const auto* motor = car->getInChildren<platform::AudioSource>();
    pass();
    EXPECT_FALSE(motor->isPlaying());
    car->get<platform::RigidBody>()->setKinematic(false);
    pass();
    EXPECT_TRUE(motor->isPlaying());
    EXPECT_EQ(motor->clip, engine.audio.clip("engineSound", 3));
    const auto* tyres = car->findNamed("skid")->get<platform::AudioSource>();
    EXPECT_TRUE(motor->loop && tyres->loop) << "it would stop in the middle of a drive";
    EXPECT_EQ(car->get<platform::AudioSource>(), nullptr) << "the vehicle's own source is its siren";

    // A frame without elapsed time is the pause: the source is muted but not stopped.
    engine.frame(0);
    EXPECT_TRUE(motor->mute) << "it runs on through the pause";
    pass();
    EXPECT_FALSE(motor->mute);
    // Measured before there is a run manager, as the reference for the volume once another car is
    // the player's.
    const float own = motor->volume;
    auto& run = engine.scene.makeTagged("gameManager").add<gameManager>();
    run.Person = true;
    run.carPlayer = engine.scene.make("another car");
    pass();
    EXPECT_LT(motor->volume, 0.5f * own) << "the player hears his own";
}

TEST(VehicleSound, TheMotorRisesWithTheSpeedAndDiesWithTheCar) {
    TestGround ground;
    ground.run(0.5f);
    ground.car->get<drivingInput>()->stopTheCar = true;  // it rolls
    const auto& motor = *ground.car->findNamed("engineSound")->get<platform::AudioSource>();
    const auto pitchAt = [&](float speed) {
        ground.place({200, 0, 20}, 0);
        ground.run(1.2f, 60, [&] {
            // Set again in each frame so that drag cannot change the speed while the pitch
            // settles.
            ground.body().setVelocity({0, 0, speed});
            return false;
        });
        return motor.pitch;
    };
    const float slow = pitchAt(0), fast = pitchAt(10);
    EXPECT_GT(fast, slow + 0.1f);
    // The same speed must give the same pitch again after a fast drive.
    EXPECT_NEAR(pitchAt(0), slow, 0.05f);
    EXPECT_TRUE(motor.isPlaying());
    ground.body().freeze();
    ground.car->get<healthManager>()->destroyed = true;
    ground.run(1);
    EXPECT_FALSE(motor.isPlaying());
}

TEST(VehicleSound, TyresSquealOnTheStreetAndRumbleOnGrass) {
    TestGround ground;
    ground.run(0.5f);
    const vec3 street(200, 0.1f, 40), meadow(200, 0.1f, 440);
    ground.block({200, 0, 440}, {60, 0.05f, 60}, content::pavement)
        .get<platform::BoxCollider>()
        ->setMaterial(&ground::grass);
    for (const bool isSoft : {false, true}) {
        SCOPED_TRACE(isSoft);
        // Starts the slide over 40 times, 0.8 seconds in total, because tyre grip would soon end a
        // single one. The car faces along z but moves at 45 degrees to that.
        for (int n = 0; n < 40; ++n) {
            ground.place(isSoft ? meadow : street, 0);
            ground.body().setVelocity({9, 0, 9});
            ground.run(0.02f);
        }
        const auto isHeard = [&](const char* what) {
            // Judged by volume, since a looping source can go on playing without being audible.
            return ground.car->findNamed(what)->get<platform::AudioSource>()->volume > 0.02f;
        };
        EXPECT_EQ(isHeard("skid"), !isSoft);
        EXPECT_EQ(isHeard("offRoad"), isSoft);
        EXPECT_EQ(isHeard("roadNoise"), !isSoft);
    }
}
