/*
 * Lets a car run into people and things and checks what the bump does to its speed, to the person
 * and to the sounds. BumperTest has a bare road and one car; driveInto puts a tagged box in its
 * way, pushes the car until vehicleBumber reports an impactForce and returns the speed that is
 * left. The slow push uses the full TestGround instead, with a real walker.
 */
#include "vehicles/vehicleBumber.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "content/content.h"
#include "content/sounds/soundScene.h"
#include "heard.h"
#include "people/person.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/camera.h"
#include "vehicles/testGround.h"
#include "vehicles/vehicleController.h"
#include "vehicles/vehiclePhysics.h"

using namespace game;

namespace {

class BumperTest : public testing::Test {
protected:
    platform::Engine engine;
    SceneObject* car = nullptr;
    platform::RigidBody* body = nullptr;

    void SetUp() override {
        content::addContent(engine);
        // Two units thick and centred one below zero, so that its upper side lies at y = 0.
        engine.scene.make("road").add<platform::BoxCollider>(vec3(400, 2, 400), vec3(0, -1, 0));
        SceneObject& eye = engine.scene.make("eye");
        eye.setPose({0, 20, 0}, platform::rotationOf(90, 0));
        eye.add<platform::Camera>();
        car = engine.scene.spawn(engine.resources.load("cars/player"), {0, 0.1f, -10});
        body = car->get<platform::RigidBody>();
    }
    /// Drives at a box with this tag and returns the speed afterwards.
    float driveInto(const char* tag, float speed = 12) {
        // The tag is all that differs between the obstacles; size and mass stay the same, so a
        // different result comes from the tag or the speed.
        SceneObject& other = engine.scene.makeTagged(tag);
        other.setPosition({0, 0.6f, 0});
        other.add<platform::BoxCollider>(vec3(0.5f, 1.2f, 0.5f));
        other.add<platform::RigidBody>(400.0f);
        car->get<vehiclePhysics>()->switchOn(false);  // it rolls
        // Fifty frames of 0.02 s make one second, in which even a speed of 10 covers the ten units
        // to the box. The loop stops at the first impact, before another push could hide the speed
        // that was lost.
        for (int i = 0; i < 50 && car->get<vehicleBumber>()->impactForce == vec3(0); ++i) {
            body->setVelocity({0, 0, speed});
            engine.frame(0.02f);
        }
        EXPECT_NE(car->get<vehicleBumber>()->impactForce, vec3(0)) << "missed";
        const float left = body->velocity().z;
        other.destroy();
        // The members car and body point to nothing usable after this. Whoever drives a second
        // time must spawn a car and set both again.
        car->destroy();
        return left;
    }
};

}  // namespace

/// Who is touched gently stays on his feet, out of the way.
TEST(Bumper, ASlowCarPushesPeopleAlong) {
    TestGround ground;
    ground.run(0.2f);
    SceneObject& walker = *ground.engine.scene.spawn(
        ground.engine.resources.load("building modules/level1/region0/peasants/0"), {200, 0, 60});
    // With both switched off, the car moves by the velocity set below and the walker by being
    // pushed, not by a will of their own.
    for (Component* driver :
         {static_cast<Component*>(ground.car->get<vehicleController>()), static_cast<Component*>(walker.get<person>())})
        driver->switchOn(false);
    ground.place({200, 0, 57.5f}, 0, 1.5f);
    float ahead = 0;  // of the car's middle
    ground.run(2, 60, [&] {
        ground.body().setVelocity({0, 0, 1.5f});
        ahead = std::max(ahead, walker.position().z - ground.car->position().z);
        // The gap is 2.5 at the start and would pass the check without any push. It counts once
        // the car has come 0.6 units closer; if it never gets there, ahead stays 0 and the test
        // fails.
        if (ground.car->position().z < 58.1f) ahead = 0;
        return false;
    });
    EXPECT_FALSE(walker.get<person>()->characterDisabled);
    EXPECT_GT(ahead, 1.95f);
}

TEST_F(BumperTest, PeopleDoNotSlowACar) {
    EXPECT_GT(driveInto("peasant"), 11.5f);
}

TEST_F(BumperTest, ThingsDo) {
    EXPECT_LT(driveInto("solid"), 11);
}

TEST_F(BumperTest, OneHearsWhatWasHitAndHowHard) {
    content::makeSoundManager(engine.scene);
    // The car from SetUp stands where the first case spawns its own.
    car->destroy();
    for (const auto& [tag, speed, sound] : {std::tuple{"boom", 12, "boomHit"},
                                            {"trash", 12, "trashHit"},
                                            {"bike", 12, "bikeHit"},
                                            {"lp", 12, "lpHit"},
                                            {"traffic", 12, "carHit"},
                                            {"anything", 20, "carHit"},
                                            {"anything", 10, ""}}) {
        SCOPED_TRACE(testing::Message() << tag << " at " << speed);
        car = engine.scene.spawn(engine.resources.load("cars/player"), {0, 0.1f, -10});
        body = car->get<platform::RigidBody>();
        driveInto(tag, static_cast<float>(speed));
        // All five sounds are counted in every case, so a wrong one beside the right one fails as
        // well.
        for (const char* one : {"boomHit", "trashHit", "bikeHit", "lpHit", "carHit"})
            EXPECT_EQ(takeSounds(engine, one), one == std::string_view(sound)) << one;
    }
}
