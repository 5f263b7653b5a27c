#include "police/copCharacterInput.h"

#include "emptyStreets.h"
#include "platform/physics/physics.h"
#include "police/copsManager.h"
#include "police/driveCopCar.h"
#include "police/policeUnits.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehiclePhysics.h"
#include "weapons/bulletScript.h"
#include "world/building/thunderCloud.h"
#include "worldFixture.h"

using namespace game;

namespace {

/// A run in a street without police but those that a test sends.
class OfficerOnFoot : public WorldTest {
protected:
    copsManager& police() { return *manager->copManager; }

    void SetUp() override {
        loadWorld(12);
        seconds(1);
        manager->startGame();
        emptyStreets(*manager);
        manager->thunderCloud->object().destroy();
        police().disableCops = true;
        car().get<platform::RigidBody>()->freeze();
    }
    /// `ahead` and `right` of the player's car, in units.
    copCharacterInput& officer(const char* force, float ahead, float right = 0) {
        SceneObject* found = police().getCharacter(force, false);
        EXPECT_TRUE(found);
        found->setPosition(car().toWorld({right, 0.1f, ahead}));
        auto* walker = found->get<copCharacterInput>();
        walker->activateCharacter();
        return *walker;
    }
    float gap(const copCharacterInput& walker) { return glm::distance(walker.object().position(), car().position()); }
};

TEST_F(OfficerOnFoot, WalksToTheDoorOfWhoHasStoppedAndArrestsHim) {
    copCharacterInput& walker = officer("police", -7, -3);
    EXPECT_TRUE(until([&] { return walker.isArresting(); }, 4));
    seconds(1);
    EXPECT_FALSE(manager->isGameOver) << "there is time to drive off";
    EXPECT_TRUE(until([&] { return manager->isGameOver; }, 6));
    EXPECT_LT(gap(walker), 3);
    EXPECT_TRUE(until([&] { return car().findTagged("leftDoor")->localRotation() != platform::noRotation; }, 3));
}

TEST_F(OfficerOnFoot, ReachesTheDoorFromBesideItAtARun) {
    copCharacterInput& walker = officer("police", -6, 3);
    walker.object().setRotation(car().rotation());
    EXPECT_TRUE(until([&] { return manager->isGameOver; }, 5));
}

TEST_F(OfficerOnFoot, LeavesTimeToDriveOffInAVehicleThatWasJustTaken) {
    manager->exitCar();
    copCharacterInput& walker = officer("police", 0, -2);
    seconds(1);
    const vec3 door = car().findTagged("leftDoorPoint")->position();
    manager->enterCar(car());
    manager->playerCharacter->setActive(false);
    walker.object().setPosition(door);
    seconds(2.5f);
    EXPECT_FALSE(manager->isGameOver);
    EXPECT_TRUE(until([&] { return manager->isGameOver; }, 4));
}

TEST_F(OfficerOnFoot, ShootsFromADistanceWhileTheNearestArrests) {
    copCharacterInput &first = officer("swat", 20), &second = officer("swat", -9);
    ASSERT_TRUE(until([&] { return second.mainOfficer; }, 2));
    EXPECT_TRUE(until([&] { return !scene().all<bulletScript>().empty(); }, 5));
    EXPECT_GT(gap(first), 1.5f);
    second.makeRagdoll(false);
    EXPECT_TRUE(until([&] { return first.mainOfficer; }, 2)) << "who lies on the ground arrests nobody";
    manager->gameOver("over");
    EXPECT_FALSE(first.isShooting);
}

TEST_F(OfficerOnFoot, GetsUpAfterAFallAndGoesOn) {
    copCharacterInput& walker = officer("police", -12);
    seconds(0.5f);
    walker.makeRagdoll(false);
    seconds(1.5f);
    EXPECT_TRUE(walker.characterDisabled);
    EXPECT_FALSE(manager->isGameOver);
    EXPECT_TRUE(until([&] { return !walker.characterDisabled; }, 3));
    EXPECT_TRUE(until([&] { return manager->isGameOver; }, 8));
}

TEST_F(OfficerOnFoot, GoesOnWhenHeWasKnockedDownAtTheDoorOfHisCar) {
    SceneObject* unit =
        scene().spawn(engine.resources.load("police/policeCar"), car().toWorld({0, 0, -7}), car().rotation());
    ASSERT_TRUE(until([&] { return !unit->get<driveCopCar>()->copInCar; }, 8));
    frames(5);
    scene().find<copCharacterInput>("policeCharacter")->makeRagdoll(false);
    EXPECT_TRUE(until([&] { return manager->isGameOver; }, 12));
}

TEST_F(OfficerOnFoot, ComesNearerWhicheverSideHeKeepsTo) {
    std::vector<SceneObject*> officers;
    const Template swat = engine.resources.loadAll("officers/swat").front();
    for (int i = 0; i < 10; ++i) {
        officers.push_back(scene().spawn(swat, car().toWorld({0.8f * static_cast<float>(i % 5), 0.1f, 12.0f + i / 5})));
        officers.back()->get<copCharacterInput>()->activateCharacter();
    }
    seconds(8);
    for (const SceneObject* one : officers) EXPECT_LT(gap(*one->get<copCharacterInput>()), 9);
}

TEST_F(OfficerOnFoot, LetsTheCarStandWhenTheRunIsOver) {
    SceneObject* unit =
        scene().spawn(engine.resources.load("police/policeCar"), car().toWorld({0, 0, -20}), car().rotation());
    const auto& wheels = *unit->get<vehiclePhysics>();
    ASSERT_TRUE(until([&] { return wheels.speed() > 5; }, 4));
    manager->gameOver("over");
    seconds(2);
    EXPECT_LT(std::abs(wheels.speed()), 0.5f);
}

TEST_F(OfficerOnFoot, IsLeftBehindOutOfSight) {
    copCharacterInput& walker = officer("police", -30);
    car().setPosition(car().position() + car().forward() * 20.0f);
    EXPECT_TRUE(until([&] { return !walker.object().isActive(); }, 2));
}

TEST_F(OfficerOnFoot, FliesOffWithHisRocketsWhenNobodyFlies) {
    const copCharacterInput& rocketMan = officer("rocketMan", 5, 4);
    seconds(0.5f);
    EXPECT_GT(rocketMan.object().position().y, 2);
    EXPECT_TRUE(until([&] { return !rocketMan.object().isActive(); }, 8));
}

TEST_F(OfficerOnFoot, GetsOutOnTheFreeSideAndBackInWhenThePlayerIsGone) {
    const vec3 behind = car().toWorld({0, 0, -7});
    SceneObject* unit = scene().spawn(engine.resources.load("police/policeCar"), behind, car().rotation());
    SceneObject& wall = scene().make("wall");
    wall.add<platform::BoxCollider>(vec3(0.4f, 3, 6));
    wall.setPose(unit->toWorld({-1.6f, 1, 0}), unit->rotation());
    auto& driver = *unit->get<driveCopCar>();

    ASSERT_TRUE(until([&] { return !driver.copInCar; }, 8));
    copCharacterInput* walker = nullptr;
    for (copCharacterInput* one : scene().all<copCharacterInput>()) walker = one;
    ASSERT_TRUE(walker);
    EXPECT_GT(unit->toLocal(walker->object().position()).x, 0.5f);
    seconds(1);
    car().setPosition(car().toWorld({0, 0, 12}));
    EXPECT_TRUE(until([&] { return driver.copInCar; }, 8));
    EXPECT_FALSE(walker->object().isActive());
}

/// A bus behind which he stands, seen from the car: its middle, and its length and breadth; then where he stands.
TEST_F(OfficerOnFoot, TakesAShortWayRoundWhatStandsBetween) {
    const struct {
        vec3 place, size;
        float ahead, right;
    } cases[] = {{{-4, 1, 0}, {2, 2, 5}, 0, -7}, {{-4, 1, 0}, {0.4f, 2, 9}, 0, -7}, {{0, 1, -6}, {5, 2, 2}, -9, 0}};
    for (const auto& one : cases) {
        SceneObject& bus = scene().make("bus");
        bus.add<platform::BoxCollider>(one.size);
        bus.setPose(car().toWorld(one.place), car().rotation());
        copCharacterInput& walker = officer("police", one.ahead, one.right);
        vec3 last = walker.object().position();
        float way = 0;
        EXPECT_TRUE(until(
            [&] {
                way += glm::distance(walker.object().position(), last);
                last = walker.object().position();
                return walker.isArresting() && gap(walker) < 2.2f;
            },
            6));
        EXPECT_LT(way, 20);
        walker.object().setActive(false);
        bus.destroy();
        seconds(1);
    }
}

}  // namespace
