/*
 * Drives a car by key towards a trigger at the edge of the map and checks its pace, its jump to
 * the far side and its halt.
 */
#include "older/vehicleManager.h"

#include <gtest/gtest.h>

#include "platform/engine.h"
#include "platform/physics/physics.h"

using namespace game;

TEST(VehicleManagerTest, DrivesAlongTheAxesAndComesInOnTheFarSide) {
    platform::Engine engine;
    SceneObject& car = engine.scene.make("car");
    car.setPosition({100, 0, 500});
    car.add<platform::BoxCollider>();
    car.add<platform::RigidBody>();
    auto& driver = car.add<vehicleManager>();
    driver.speed = 10;
    driver.gridSize = 2000;
    SceneObject& edge = engine.scene.make("edge");
    edge.setTag("Boundary");
    edge.setPosition({88, 0, 500});
    edge.add<platform::BoxCollider>(vec3(2, 10, 1000), vec3(0), Collider::Role::trigger);

    engine.input.pressKey(platform::Key::leftArrow);
    for (int i = 0; i < 30; ++i) engine.frame(0.02f);
    // At 10 units/s a frame brings 0.2; 29 such steps from 100 give 94.2.
    EXPECT_NEAR(car.position().x, 94.2f, 0.5f);
    // Ends right after the jump, before the car drives on from there.
    for (int i = 0; i < 30 && car.position().x < 200; ++i) engine.frame(0.02f);
    EXPECT_NEAR(car.position().x, 15910, 1);
    engine.input.releaseKey(platform::Key::leftArrow);
    engine.frame(0.02f);
    // Read one frame after the release; a car still driving would move 0.4 in the next two.
    const float x = car.position().x;
    engine.frame(0.02f);
    engine.frame(0.02f);
    EXPECT_NEAR(car.position().x, x, 0.3f) << "stops at once";
}
