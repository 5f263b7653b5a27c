/*
 * Drops things into a box of water and follows what happens to them at three frame rates:
 * projectiles burst, cars float, sink and vanish, and loose things stay afloat. The fixture builds
 * the sea as a trigger volume with a waterTrigger and puts a car above it. Tests then advance the
 * engine by run or until, and look for sounds, nearby effects and the state of the water
 * components.
 */
#include <gtest/gtest.h>

#include "content/content.h"
#include "content/sounds/soundScene.h"
#include "heard.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "vehicles/waterTrigger.h"
#include "world/building/itemDrijver.h"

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
        // A trigger lets bodies pass through it. The box is 20 high around -11.2, so the surface
        // lies at -1.2 and the car starts 2.2 above it.
        sea.add<BoxCollider>(vec3(200, 20, 200), vec3(0, -11.2f, 0), Collider::Role::trigger);
        sea.add<waterTrigger>();
        car = engine.scene.spawn(engine.resources.load("cars/extraTraffic"), {0, 1, 0});
    }
    // Looks within 3 units of whatever car points to, so that effects elsewhere do not count. A
    // test can point car at another object to look around that one.
    bool isShown(std::string_view effect) {
        const auto all = engine.scene.all<platform::ParticleSystem>();
        return std::ranges::any_of(all, [&](const auto* one) {
            return one->object().name == effect && glm::distance(one->object().position(), car->position()) < 3;
        });
    }
    void run(float seconds) {
        // A fraction is rounded up to a whole frame: 0.05 seconds at 30 frames per second is 1.5,
        // so two frames run.
        for (int i = 0; i < seconds * GetParam(); ++i) engine.frame(1.0f / static_cast<float>(GetParam()));
    }
    template <class Condition>
    bool until(Condition&& holds, float atMost) {
        // Asks before each frame, so a condition that already holds costs no time. It is asked
        // once more for the result and therefore must not change anything.
        for (int i = 0; i < atMost * GetParam() && !holds(); ++i) engine.frame(1.0f / static_cast<float>(GetParam()));
        return holds();
    }
};

}  // namespace

TEST_P(WaterTest, WhatBurstsOnTheGroundBurstsInTheWaterToo) {
    content::makeSoundManager(engine.scene);
    for (const auto& [path, sound] :
         {std::pair{"cannonBall", "explosions"}, {"bomb", "explosions"}, {"rock", "rockExplosion"}}) {
        // A Ref turns false once its object is gone, whereas a plain pointer would be left
        // dangling after the burst.
        const platform::Ref<SceneObject> fallen =
            engine.scene.spawn(engine.resources.load("weapons/" + std::string(path)), {30, 2, 0});
        EXPECT_TRUE(until([&] { return isHeard(engine, sound); }, 1.5f)) << path;
        EXPECT_FALSE(fallen) << path;
        // The first two weapons share a sound; left playing, the first one's would satisfy the
        // wait for the second.
        takeSounds(engine, sound);
    }
}

TEST_P(WaterTest, CarsFloatThenSinkAndComeBackDry) {
    auto& water = *car->get<vehicleEnterWaterBehaviour>();
    content::makeSoundManager(engine.scene);
    // Read before the first dive, because these values must be back after each one.
    const float drag = car->get<platform::RigidBody>()->drag, turns = car->get<platform::RigidBody>()->angularDrag;
    // The same car dives twice, so anything left over from the first dive shows up in the second.
    for (const char* dive : {"new", "used again"}) {
        SCOPED_TRACE(dive);
        EXPECT_FALSE(isShown("effects/splash") || isShown("effects/bubbles"));
        EXPECT_TRUE(until([&] { return water.isInWater; }, 1.5f));
        EXPECT_EQ(takeSounds(engine, "vehEnterWat"), 1);
        EXPECT_TRUE(isShown("effects/splash"));
        EXPECT_TRUE(car->get<healthManager>()->disableEntering);
        run(1.5f);
        const auto* body = car->get<BoxCollider>();
        // World height of the top of the collider, worked out anew at each call as the car sinks.
        auto roof = [&] { return body->centre().y + body->size().y / 2; };
        EXPECT_GT(roof(), water.waterLevel) << "floats at first, at every frame rate";
        EXPECT_LT(car->position().y, water.waterLevel - 0.2f) << "in the water, not on it";
        EXPECT_FALSE(isShown("effects/bubbles")) << "it is full too soon";
        EXPECT_TRUE(until([&] { return sounding(engine.scene, "bubbels").size() == 1; }, 0.7f));
        run(2.2f);
        // At most 4.4 seconds have passed since it touched the water, so it must still be there.
        EXPECT_TRUE(car->isActive());
        EXPECT_TRUE(isShown("effects/bubbles"));
        run(2);
        EXPECT_FALSE(car->isActive()) << "gone after six seconds";
        EXPECT_LT(roof(), water.waterLevel + 0.2f) << "it vanished before everybody's eyes";
        EXPECT_FALSE(isShown("effects/splash") || isShown("effects/bubbles"));

        // Moved above the water before it is switched on, so that it does not wake up in it.
        car->setPosition({0, 1, 0});
        car->setActive(true);
        // No frame has run since, so switching the car on must itself be enough to clear its
        // state.
        EXPECT_FALSE(water.isInWater);
        EXPECT_EQ(car->get<platform::RigidBody>()->drag, drag);
        EXPECT_EQ(car->get<platform::RigidBody>()->angularDrag, turns);
    }
}

TEST_P(WaterTest, LooseThingsFloatForGood) {
    SceneObject& ball = engine.scene.make("ball");
    ball.setPosition({20, 1, 0});
    ball.add<BoxCollider>(vec3(0.5f));
    ball.add<platform::RigidBody>(20.0f, 0.3f, 1.0f);
    auto& item = ball.add<itemDrijver>();
    // Set after the component was added, so a value noted at that moment would not pass the check
    // for 0.7 at the end.
    ball.get<platform::RigidBody>()->angularDrag = 0.7f;
    run(8);
    EXPECT_NEAR(ball.position().y, item.waterLevel, 0.3f);
    // From here on isShown looks around the ball.
    car = &ball;
    EXPECT_TRUE(isShown("effects/splash"));
    ball.setActive(false);
    ball.setActive(true);
    run(0.05f);
    EXPECT_FALSE(isShown("effects/splash"));
    EXPECT_FLOAT_EQ(ball.get<platform::RigidBody>()->angularDrag, 0.7f);
    EXPECT_FALSE(item.isInWater);
    EXPECT_FLOAT_EQ(ball.get<platform::RigidBody>()->drag, 0.3f);
}

TEST_P(WaterTest, LongThingsLieOnTheWater) {
    SceneObject& lamp = engine.scene.make("lamp");
    // Leans by 20 degrees, so that it has a side to fall to instead of balancing upright.
    lamp.setPose({20, 1, 0}, platform::rotationOf(20, 0));
    lamp.add<BoxCollider>(vec3(0.2f, 4, 0.2f), vec3(0, 2, 0));
    lamp.add<platform::RigidBody>(100.0f, 0.3f, 1.0f);
    lamp.add<itemDrijver>();
    run(8);
    // Within about 6 degrees of lying flat; which end is higher does not matter.
    EXPECT_LT(std::abs(lamp.up().y), 0.1f);
}

INSTANTIATE_TEST_SUITE_P(FrameRates, WaterTest, testing::Values(30, 60, 120));
