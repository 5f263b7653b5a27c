/*
 * Lets a plane chase the car of a TestGround and checks that it follows, falls and is switched
 * off. Each test places planes with spawn, changes their state or the car's place, and lets
 * ground.run pass the time before it looks.
 */
#include "older/planeBehaviour.h"

#include <gtest/gtest.h>

#include "vehicles/air/propScript.h"
#include "vehicles/air/rotors.h"
#include "vehicles/testGround.h"

using namespace game;

namespace {

class ChasingPlane : public testing::Test {
protected:
    TestGround ground;

    planeBehaviour& spawn(const vec3& place) {
        // Lives until spawn returns, so the plane has its place, body, propeller and rotors before
        // this scope ends.
        const platform::Scene::Birth birth(ground.engine.scene);
        SceneObject& plane = ground.engine.scene.make("plane");
        plane.setPosition(place);
        plane.add<platform::RigidBody>(500, 0.6f, 0.8f).setInertia(vec3(2000));
        ground.engine.scene.make("propeller", &plane).add<propScript>();
        plane.add<rotors>();
        return plane.add<planeBehaviour>();
    }
    // Measured over the ground, so the flying height of 10 does not count.
    float distance(const planeBehaviour& plane) {
        const vec3 way = plane.object().position() - ground.car->position();
        return glm::length(vec2(way.x, way.z));
    }
};

TEST_F(ChasingPlane, TurnsToThePlayerAndStaysBehindHim) {
    planeBehaviour& plane = spawn({110, 10, 20});  // he is to its left, and drives off
    // A result below 15 means that the condition ended the run early.
    EXPECT_LT(ground.run(15, 60, [&] { return distance(plane) < 20; }), 15);
    const float way = ground.car->position().z;
    for (int i = 0; i < 8; ++i) {
        ground.run(1);
        EXPECT_LT(distance(plane), 50);
        EXPECT_NEAR(plane.object().position().y, 10, 1);
    }
    // More than 80 units in 8 s: keeping near a standing car would prove little.
    EXPECT_GT(ground.car->position().z - way, 80) << "he stood still";
}

TEST_F(ChasingPlane, FallsWhenHeldOrWrecked) {
    planeBehaviour &held = spawn({60, 10, 40}), &wrecked = spawn({20, 10, 40});
    held.disableMovement = true;
    wrecked.wreck();
    ground.run(3);
    EXPECT_LT(held.object().position().y, 3);
    EXPECT_LT(wrecked.object().position().y, 3);
}

TEST_F(ChasingPlane, IsSwitchedOffOnceThePlayerIsFarAway) {
    planeBehaviour& plane = spawn({40, 10, 60});
    ground.run(0.5f);
    EXPECT_TRUE(plane.object().isActive());
    // Puts the car some 240 units away from the plane.
    ground.place({40, 0.3f, 300}, 0);
    ground.run(0.1f);
    EXPECT_FALSE(plane.object().isActive());
}

}  // namespace
