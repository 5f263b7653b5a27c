/*
 * Watches a sheep in a loaded world, step by step: at rest, in flight, run over and beside a
 * river. The first test brings the car near or far and counts hops to tell these states apart; the
 * second startles the sheep directly and checks the ground under it.
 */
#include <glm/geometric.hpp>

#include "traffic/animalBehaviour.h"
#include "world/building/dryLand.h"
#include "worldFixture.h"

using namespace game;

TEST_F(WorldTest, AnimalsHopAboutFleeAndGetUpAgain) {
    loadWorld(22);
    SceneObject& place = scene().make("meadow");
    place.setPosition(car().position() + vec3(0, 30, 0));
    auto& sheep = scene().make("sheep", &place).add<animalBehaviour>();
    sheep.animalType = "sheep";
    const auto hopsIn = [&](float time) {
        int hops = 0;
        vec3 spot = sheep.object().position();
        for (float end = 0; end < time; end += platform::Clock::physicsStep) {
            place.setPosition(place.position());
            step();
            // A hop counts once the sheep is a full jumpDistance, less one per cent of slack, from
            // the last counted spot.
            if (glm::distance(spot, sheep.object().position()) < 0.99f * sheep.jumpDistance) continue;
            spot = sheep.object().position();
            ++hops;
        }
        return hops;
    };
    const int atRest = hopsIn(10);
    EXPECT_NEAR(atRest, 10, 2);
    EXPECT_FALSE(sheep.running);

    car().get<platform::RigidBody>()->setKinematic(true);
    car().setPosition(sheep.object().position() + vec3(5, 0, 0));
    step();
    EXPECT_TRUE(sheep.running);
    // More hops in 5 s than in 10 s at rest means over twice the pace.
    EXPECT_GT(hopsIn(5), atRest);

    sheep.onTrigger(*car().getInChildren<Collider>());
    EXPECT_TRUE(sheep.isFlat);
    EXPECT_EQ(hopsIn(1.8f), 0);
    EXPECT_GT(hopsIn(2), 2);

    sheep.onTrigger(*car().getInChildren<Collider>());
    sheep.object().setActive(false);  // its meadow is laid anew
    sheep.object().setActive(true);
    car().setPosition(car().position() + vec3(40, 0, 0));
    EXPECT_NEAR(hopsIn(10), atRest, 2) << "it has calmed down";
}

TEST_F(WorldTest, AnimalsFleeAlongRiversAndNotOverThem) {
    loadWorld(22);
    Cell bank = cellAt(car().position());
    // Finds a dry cell whose neighbour at i + 1 is river and not dry. River cells that pass as dry
    // land are skipped, since a sheep may stand on them.
    while (!isDryLand(*world, bank.i, bank.j) || !world->riverMatrix(bank.i + 1, bank.j) ||
           isDryLand(*world, bank.i + 1, bank.j))
        ++bank.i;
    SceneObject& place = scene().make("meadow");
    place.setPosition(middleOf(bank));
    auto& sheep = scene().make("sheep", &place).add<animalBehaviour>();
    sheep.animalType = "sheep";
    frames(2);
    sheep.beStressy();
    sheep.jump();
    for (float time = 0; time < 30; time += platform::Clock::physicsStep) {
        step();
        ASSERT_TRUE(isDryLand(*world, sheep.object().position())) << "after " << time << " s";
    }
}
