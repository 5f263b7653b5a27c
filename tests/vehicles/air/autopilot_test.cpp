/*
 * Builds a small craft with a rotor and lets the autopilot fly it to a goal, checking that it
 * tilts on the way, holds its height and loses speed after it arrives.
 */
#include "vehicles/air/autopilot.h"

#include "vehicles/air/propScript.h"
#include "vehicles/air/rotors.h"
#include "vehicles/testGround.h"

namespace game {

namespace {

struct Courier : autopilot {
    // Set by the test and passed to flyTo() at each physics step, so the pilot has no other
    // orders.
    vec3 goal{0};
    void onPhysicsStep() override { flyTo(goal); }
};

}  // namespace

TEST(Autopilot, HurriesToItsGoalNoseDownAndSlowsThere) {
    TestGround ground;
    SceneObject* craft = nullptr;
    {
        const platform::Scene::Birth birth(ground.engine.scene);
        craft = &ground.engine.scene.make("courier");
        craft->setPosition({60, 9, 60});
        craft->add<platform::RigidBody>(2000.0f, 0.6f, 0.8f).setInertia(vec3(2000));
        ground.engine.scene.make("rotor", craft).add<propScript>();
        craft->add<rotors>();
        auto& pilot = craft->add<Courier>();
        pilot.goal = {140, 0, 110};
        pilot.targetHeight = pilot.targetHeightSet = 10;
        pilot.motorForce = 15000;
    }
    const auto isThere = [&] {
        // Only the distance on the ground counts: the goal has y = 0, while the craft is meant to
        // stay 10 above it.
        const vec3 way = craft->position() - craft->get<Courier>()->goal;
        return glm::length(vec2(way.x, way.z)) < 10;
    };
    float steepest = 0, fastest = 0;
    const float time = ground.run(20, 60, [&] {
        steepest = std::max(steepest, platform::angleBetween(0, craft->angles().x));
        fastest = std::max(fastest, glm::length(craft->get<platform::RigidBody>()->velocity()));
        return isThere();
    });
    EXPECT_LT(time, 12);
    EXPECT_GT(steepest, 5);
    EXPECT_NEAR(craft->position().y, 10, 1);
    ground.run(4);
    EXPECT_LT(glm::length(craft->get<platform::RigidBody>()->velocity()), 0.7f * fastest);
}

}  // namespace game
