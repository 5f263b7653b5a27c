#include "vehicles/vehicleBumber.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "content/content.h"
#include "people/person.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/camera.h"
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
        engine.scene.make("road").add<platform::BoxCollider>(vec3(400, 2, 400), vec3(0, -1, 0));
        SceneObject& eye = engine.scene.make("eye");
        eye.setPose({0, 20, 0}, platform::rotationOf(90, 0));
        eye.add<platform::Camera>();
        car = engine.scene.spawn(engine.resources.load("cars/player"), {0, 0.1f, -10});
        body = car->get<platform::RigidBody>();
    }
    /// Drives at a box with this tag and returns the speed afterwards.
    float driveInto(const char* tag) {
        SceneObject& other = engine.scene.makeTagged(tag);
        other.setPosition({0, 0.6f, 0});
        other.add<platform::BoxCollider>(vec3(0.5f, 1.2f, 0.5f));
        other.add<platform::RigidBody>(400.0f);
        car->get<vehiclePhysics>()->switchOn(false);  // it rolls
        for (int i = 0; i < 50 && car->get<vehicleBumber>()->impactForce == vec3(0); ++i) {
            body->setVelocity({0, 0, 12});
            engine.frame(0.02f);
        }
        EXPECT_NE(car->get<vehicleBumber>()->impactForce, vec3(0)) << "missed";
        const float speed = body->velocity().z;
        other.destroy();
        car->destroy();
        return speed;
    }
};

}  // namespace

/// Who is touched gently stays on his feet, out of the way.
TEST_F(BumperTest, ASlowCarPushesPeopleAlong) {
    SceneObject& walker = *engine.scene.spawn(engine.resources.load("officers/police/0"), {0, 0, -6});
    walker.get<person>()->switchOn(false);  // he wouldn't stand there
    car->get<vehicleController>()->switchOn(false);
    for (int i = 0; i < 60; ++i) {
        body->setVelocity({0, 0, 3});
        engine.frame(0.02f);
    }
    EXPECT_FALSE(walker.get<person>()->characterDisabled);
    EXPECT_GT(walker.position().z - car->position().z, 2.2f);
}

TEST_F(BumperTest, PeopleDoNotSlowACar) {
    EXPECT_GT(driveInto("peasant"), 11.5f);
}

TEST_F(BumperTest, ThingsDo) {
    EXPECT_LT(driveInto("solid"), 11);
}
