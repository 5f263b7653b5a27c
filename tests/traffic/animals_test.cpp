#include <glm/geometric.hpp>

#include "platform/physics/physics.h"
#include "traffic/animalBehaviour.h"
#include "traffic/trafficManager.h"
#include "vehicles/drivingInput.h"
#include "world/building/dryLand.h"
#include "worldFixture.h"

using namespace game;

/// Chased over the land of every island, they neither run into houses nor into the sea.
TEST_F(WorldTest, AnimalsKeepOutOfHousesAndWaters) {
    loadWorld(22);
    manager->trafficManager->maxTrafficActiveAmount = {};
    car().get<platform::RigidBody>()->setKinematic(true);
    car().get<drivingInput>()->switchOn(false);
    platform::Random random(5);
    std::array<int, levelThemes> met = {};
    for (int tries = 0; tries < 4000 && std::ranges::min(met) < 3; ++tries) {
        const int i = random.range(100, 1900), j = random.range(100, 1900), theme = world->continentNumber(i, j);
        if (theme >= levelThemes || met[theme] >= 3 || world->region(i, j) < Region::innerCountryside ||
            !world->landMatrix(i, j) || world->gebied(i, j))
            continue;
        ++met[theme];
        car().setPosition(vec3(8 * i, 0.5f, 8 * j));
        seconds(3);
        for (const animalBehaviour* animal : scene().all<animalBehaviour>()) {
            const vec3 place = animal->object().position();
            if (glm::distance(place, car().position()) > 60) continue;
            EXPECT_TRUE(isDryLand(*world, place))
                << animal->animalType << " in the water at " << place.x << ", " << place.z;
            for (const Collider* solid : engine.physics.overlapSphere(place + vec3(0, 0.75f, 0), 0.1f))
                if (&solid->object().root() != &car())
                    ADD_FAILURE() << animal->animalType << " in a " << solid->object().tag() << " at " << place.x
                                  << ", " << place.z;
        }
    }
    EXPECT_EQ(std::ranges::min(met), 3);
}
