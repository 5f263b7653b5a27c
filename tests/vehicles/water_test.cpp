#include <gtest/gtest.h>

#include "content/content.h"
#include "core/healthManager.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "vehicles/waterTrigger.h"

using namespace game;
using platform::BoxCollider;
using platform::Collider;

namespace {

class WaterTest : public testing::TestWithParam<int> {
protected:
    platform::Engine engine;
    SceneObject* car = nullptr;

    void SetUp() override {
        content::addContent(engine);
        SceneObject& sea = engine.scene.make("sea");
        sea.add<BoxCollider>(vec3(200, 20, 200), vec3(0, -11.2f, 0), Collider::Role::trigger);
        sea.add<waterTrigger>();
        car = engine.scene.spawn(engine.resources.load("cars/extraTraffic"), {0, 1, 0});
    }
    void run(float seconds) {
        for (int i = 0; i < seconds * GetParam(); ++i) engine.frame(1.0f / static_cast<float>(GetParam()));
    }
};

}  // namespace

TEST_P(WaterTest, CarsFloatThenSinkAndComeBackDry) {
    auto& water = *car->get<vehicleEnterWaterBehaviour>();
    const float drag = car->get<platform::RigidBody>()->drag;
    run(1.5f);
    ASSERT_TRUE(water.isInWater);
    EXPECT_TRUE(car->get<healthManager>()->disableEntering);
    run(1);
    EXPECT_GT(car->position().y, -1.6f) << "floats at first, at every frame rate";
    EXPECT_LT(car->position().y, 1);
    run(2.5f);
    EXPECT_TRUE(car->isActive());
    run(2);
    EXPECT_FALSE(car->isActive()) << "gone after six seconds";

    car->setPosition({0, 50, 0});
    car->setActive(true);
    EXPECT_FALSE(water.isInWater);
    EXPECT_EQ(car->get<platform::RigidBody>()->drag, drag);
}

INSTANTIATE_TEST_SUITE_P(FrameRates, WaterTest, testing::Values(30, 60, 120));
