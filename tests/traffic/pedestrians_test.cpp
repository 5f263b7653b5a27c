#include <cmath>
#include <glm/geometric.hpp>
#include <map>

#include "managers/peasantManager.h"
#include "managers/trafficManager.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantInput.h"
#include "world/building/moduleBuilderScript.h"
#include "worldFixture.h"

using namespace game;

namespace {

class PedestriansTest : public WorldTest {
protected:
    std::vector<peasantInput*> people() { return scene().all<peasantInput>(); }
    bool isInHouse(const SceneObject& who) {
        for (const Collider* other : engine.physics.overlapSphere(who.position() + vec3(0, 0.8f, 0), 0.1f))
            for (const SceneObject* part = &other->object(); part; part = part->parent())
                if (part->hasTag(moduleBuilderScript::buildingHolder)) return true;
        return false;
    }
    bool isOnRoad(const vec3& place) const {
        return world->wegMatrix(static_cast<int>(std::lround(place.x / 8)), static_cast<int>(std::lround(place.z / 8)));
    }
    static vec3 hips(const peasantInput& who) { return who.object().findTagged("pelvis", true)->position(); }
};

class PedestriansInWorld : public PedestriansTest, public testing::WithParamInterface<int> {};
/// Together they begin on each of the six islands.
INSTANTIATE_TEST_SUITE_P(Worlds, PedestriansInWorld, testing::Values(1, 2, 4, 5, 8, 11));

TEST_P(PedestriansInWorld, WalkWhereOneWalksAndGetOn) {
    loadWorld(GetParam());
    struct Watched {
        vec3 place{0};
        int stands = 0;  // s
    };
    std::map<const peasantInput*, Watched> watched;
    int seen = 0, onRoad = 0;
    for (int second = 0; second < 90; ++second) {
        for (int i = 0; i < 50; ++i) step();
        for (const peasantInput* who : people()) {
            const SceneObject& body = who->object();
            if (!body.getInChildren<platform::MeshRenderer>()->isSeen()) {
                watched.erase(who);
                continue;
            }
            ++seen;
            const vec3 place = body.position();
            onRoad += isOnRoad(place) && !who->isRunning;
            Watched& known = watched[who];
            known.stands = glm::distance(known.place, place) < 0.2f ? known.stands + 1 : 0;
            known.place = place;
            const auto where = [&] { return ::testing::Message() << " at " << place.x << ", " << place.z; };
            ASSERT_FALSE(isInHouse(body)) << where();
            ASSERT_LT(known.stands, 20) << "nobody chats or waits for so long" << where();
        }
    }
    EXPECT_GT(seen, 45) << "empty streets";
    EXPECT_LT(onRoad, 0.15f * static_cast<float>(seen)) << "they may cross, but not stay there";
}

TEST_F(PedestriansTest, ComeOutOfTheirRegionsPoolAndReturnToIt) {
    loadWorld(2);
    peasantManager& crowd = *manager->peasantManager;
    for (auto* who : people()) who->object().setActive(false);
    crowd.maxActiveAmount = 2;
    const auto [i, j] = Cell{static_cast<int>(car().position().x / 8), static_cast<int>(car().position().z / 8)};
    crowd.placePeasant(i, j, 90, 50, Region::town);
    crowd.placePeasant(i, j, 90, 99, Region::outerCountryside);
    EXPECT_TRUE(people().empty()) << "a draw too low, and land where nobody walks";
    for (int n = 0; n < 5; ++n) crowd.placePeasant(i, j, 90, 51, Region::town);
    EXPECT_EQ(people().size(), 2u);
    car().setPosition(car().position() + vec3(70, 0, 0));
    crowd.maxActiveAmount = 0;
    step();
    EXPECT_TRUE(people().empty());
}

TEST_F(PedestriansTest, TheDriverOfATakenCarRunsOffTheRoad) {
    loadWorld(2);
    manager->isGameStarted = true;
    for (int n = 0; n < 200; ++n) step();
    const auto cars = scene().all<driveTrafficCar>();
    const auto taken = std::find_if(cars.begin(), cars.end(), [&](const driveTrafficCar* one) {
        return !one->isParked && isOnRoad(one->object().position());
    });
    ASSERT_NE(taken, cars.end());
    manager->exitCar();
    manager->enterCar((*taken)->object());
    const auto everybody = people();
    const auto driver =
        std::find_if(everybody.begin(), everybody.end(), [](const peasantInput* who) { return who->fromVehicle; });
    ASSERT_NE(driver, everybody.end());
    EXPECT_LT(glm::distance((*driver)->object().position(), car().position()), 3);
    EXPECT_TRUE(until([&] { return !isOnRoad((*driver)->object().position()); }, 5));
    EXPECT_TRUE((*driver)->isRunning) << "for good";
}

/// Cars come straight at somebody, and most get out of their way.
TEST_F(PedestriansTest, DodgeAFastCarInTimeMostly) {
    loadWorld(2);
    manager->trafficManager->maxTrafficActiveAmount = {};
    peasantManager& crowd = *manager->peasantManager;
    crowd.maxActiveAmount = 1;
    const vec3 here = car().position(), ahead = car().forward();
    for (float speed : {9.0f, 20.0f}) {
        int hit = 0;
        for (int n = 0; n < 12; ++n) {
            for (auto* who : people()) who->object().setActive(false);
            car().setPose(here, platform::lookRotation(ahead));
            crowd.placePeasant(0, 0, 90, 99, Region::town);
            ASSERT_EQ(people().size(), 1u);
            peasantInput& who = *people()[0];
            who.object().setPosition(here + ahead * 14.0f);
            for (int i = 0; i < 60 && !who.characterDisabled; ++i) {
                car().get<platform::RigidBody>()->setVelocity(ahead * speed);
                step();
            }
            hit += who.characterDisabled;
        }
        EXPECT_LE(hit, 4) << "of 12 at " << speed << " units/s";
    }
}

}  // namespace
