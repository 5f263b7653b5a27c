/*
 * Stands a car on open ground, lets it settle for half a second and asks footingAt about points
 * around it. The blocks and the pond stay once placed, so later checks see what earlier ones
 * built.
 */
#include "police/footing.h"

#include "vehicles/testGround.h"

namespace game {

/// Where somebody may get out beside a vehicle.
TEST(Footing, IsOnFreeAndDryGroundOfAboutTheSameHeight) {
    TestGround ground;
    ground.place({40, 0.1f, 20}, 0);
    ground.run(0.5f);
    const auto at = [&](const vec3& place) { return footingAt(*ground.car, place); };
    ASSERT_TRUE(at({43, 0.2f, 20}));
    EXPECT_NEAR(at({43, 0.2f, 20})->y, 0, 0.05f);
    // The point asked for, at 0.2, lies below the kerb's top at 0.3, so the answer has to come out
    // higher than the question.
    ground.block({43, 0, 20}, {2, 0.3f, 2}, content::pavement);
    ASSERT_TRUE(at({43, 0.2f, 20}));
    EXPECT_NEAR(at({43, 0.2f, 20})->y, 0.3f, 0.05f) << "on the kerb, not in it";
    ground.block({37, 0, 20}, {2, 3, 2}, content::brick);
    EXPECT_FALSE(at({37, 0.2f, 20})) << "in a wall";
    SceneObject& pond = ground.engine.scene.makeTagged("water");
    pond.setPosition({40, 0.1f, 30});
    pond.add<platform::BoxCollider>(vec3(6, 0.2f, 6), vec3(0), Collider::Role::trigger);
    EXPECT_FALSE(at({40, 0.2f, 30})) << "on the water";
    EXPECT_FALSE(at({40, 5, 20})) << "in the air";
}

}  // namespace game
