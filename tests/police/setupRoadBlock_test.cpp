/*
 * Follows one road block through its whole use: it is placed, one of its cars is taken, it is left
 * behind, and it is placed again elsewhere. Each step builds on the state that the last one left,
 * so their order can't be changed.
 */
#include "police/setupRoadBlock.h"

#include <gtest/gtest.h>

#include <cmath>

#include "police/copCharacterInput.h"
#include "police/driveCopCar.h"
#include "vehicles/testGround.h"

namespace game {

TEST(RoadBlock, StandsAnewWhereverItIsPlacedAndGoesWhenLeftBehind) {
    TestGround ground;
    ground.run(0.5f);
    ground.body().freeze();
    SceneObject& group = *ground.engine.scene.spawn(ground.engine.resources.load("police/roadBlockPolice"));
    auto& block = *group.get<setupRoadBlock>();
    auto place = [&](const vec3& at) {
        group.setActive(false);
        group.setPosition(at);
        group.setActive(true);
        // Called only when the group is active at its new spot, because the cars are expected
        // around that position.
        block.setupBlock();
    };
    place({40, 0, 60});
    ground.run(1);
    SceneObject &taken = *block.cars[0], &other = *block.cars[1];
    EXPECT_TRUE(taken.get<driveCopCar>()->roadBlockItem);
    EXPECT_LT(glm::distance(taken.position(), group.position()), 5);

    auto& guard = *block.characters[0]->get<copCharacterInput>();
    guard.activateCharacter();
    auto* manager = ground.engine.scene.find<gameManager>("gameManager");
    manager->carPlayer = taken;
    // This is 340 units from the block, so only his driving one of its cars keeps the group
    // active.
    taken.setPosition({40, 0.3f, 400});
    ground.run(0.2f);
    EXPECT_TRUE(group.isActive()) << "the player drives one of its cars";
    vehicleController& driver = *taken.get<driveCopCar>();
    driver.enter();
    driver.usePedals(true, false);
    ground.run(1);
    driver.leave();
    ground.run(3);
    EXPECT_LT(std::abs(taken.get<vehiclePhysics>()->speed()), 1) << "nobody drives it any more";
    manager->carPlayer = *ground.car;
    // Back in his own car he is 140 units away, and now the block may go.
    ground.car->setPosition({40, 0.3f, 200});
    ground.run(0.2f);
    EXPECT_FALSE(group.isActive());
    EXPECT_TRUE(other.isActive()) << "it stays until the block is placed again";
    EXPECT_FALSE(guard.object().isActive()) << "he has left his post, but belongs to it";

    // The taken car and the one left standing must both return to the block.
    place({40, 0, 220});
    ground.run(0.2f);
    for (const auto& car : block.cars) EXPECT_LT(glm::distance(car->position(), group.position()), 10);
    other.setPosition({40, -5.5f, 220});
    ground.run(0.1f);
    EXPECT_FALSE(other.isActive()) << "it sinks for ever";
}

}  // namespace game
