/*
 * Checks the vehicles that the map lays at the waterside, and a few harbour objects by themselves.
 * The tests for yachts and beach boats load a world, search the map for a cell that asks for the
 * boat and move the player there, so that the world lays it. They then hand the boat to the player
 * through the manager and measure how far it sails. The crane, the forklift and the kart beside
 * its hut are spawned straight into a scene without a loaded world.
 */
#include "traffic/placedVehicles.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "core/keys.h"
#include "core/quests.h"
#include "platform/physics/rigidBody.h"
#include "services/cameraScript.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantInput.h"
#include "traffic/trafficManager.h"
#include "vehicles/boatInput.h"
#include "vehicles/drivingInput.h"
#include "world/building/havenStortGrijper.h"
#include "world/cells.h"
#include "world/generation/tilePicker.h"
#include "worldFixture.h"

using namespace game;

namespace {

// The helpers need loadWorld to have run: visit reads the map, and go moves the player's car and
// the main camera.
class HarbourTest : public WorldTest {
protected:
    /// Takes the player to the first cell, from a column of the map on, that asks for something to be placed there.
    Cell visit(std::string_view type, int from = 20) {
        platform::Random draws;
        // A margin of 20 cells stays unsearched at the far edges. Columns are scanned in rising
        // order, so a higher start finds another place of the same type.
        for (int i = from; i < world->gridSizeX - 20; ++i)
            for (int j = 20; j < world->gridSizeY - 20; ++j) {
                if (!world->waterMatrix(i, j) && world->gebied(i, j) == Area::none) continue;
                // The comma makes the player travel before the cell is returned, so the caller
                // finds him already there.
                for (const TileSpawn& spawn : pickTile(*world, i, j, {}, draws).spawns)
                    if (spawn.type == type) return goAnew({i, j}), Cell{i, j};
            }
        // Without a match nobody is moved and the caller gets a default Cell.
        return {};
    }
    /// What the first window had laid is free again only when its player has gone.
    void goAnew(Cell cell) {
        // The first round goes 2 * gridSizeCar cells further along i, the second, with offset 0,
        // to the cell itself.
        for (int away : {2 * world->gridSizeCar, 0}) go({cell.i + away, cell.j});
    }
    void go(Cell cell) {
        // With driving off and a kinematic body, neither the controls nor gravity carry the car
        // away from the cell while frames run.
        car().get<drivingInput>()->switchOn(false);
        car().get<platform::RigidBody>()->setKinematic(true);
        // A cell is 8 units wide, so cell 100 lies at 800.
        car().setPosition(vec3(8 * cell.i, 6, 8 * cell.j));
        frames(2);
        find<cameraScript>("MainCamera").setPosition(car());
        frames(2);
    }
};

}  // namespace

TEST_F(HarbourTest, AYachtLiesAtItsJettyOnceAndCanBeTaken) {
    const int id = sideQuests::distanceSailed;  // among those that the player sees, and so counts
    // Both keys are written before loadWorld, so the world is loaded with the quest already set
    // up.
    store().set("questPosition" + std::to_string(id), 0);
    store().set("setupQuest" + std::to_string(id), 1);
    loadWorld(22);
    const Cell berth = visit("yacht");
    const vec3 place(8 * berth.i, -1.2f, 8 * berth.j);
    // The radius of 6 is less than the 8 units of a cell, so a yacht at the next berth does not
    // count, while two lying in each other count as 2.
    const auto boatsHere = [&] {
        std::vector<boatInput*> here;
        for (boatInput* boat : scene().all<boatInput>())
            if (glm::distance(boat->object().position(), place) < 6) here.push_back(boat);
        return here;
    };
    ASSERT_EQ(boatsHere().size(), 1u);
    go({berth.i + 7, berth.j});  // its tile goes, and comes back
    go(berth);
    ASSERT_EQ(boatsHere().size(), 1u) << "one lies in the other";

    SceneObject& boat = boatsHere().front()->object();
    manager->isGameStarted = true;
    scene().findTagged("thunder")->destroy();
    manager->exitCar();
    // He stands 3 units beside the yacht and has to get in by himself; control passes to the boat
    // when he has done so, for which he has 8 s.
    manager->playerCharacter->setPosition(boat.position() + vec3(3, 0.2f, 0));
    manager->playerCharacter->get<characterInput>()->selectCar(&boat);
    ASSERT_TRUE(until([&] { return manager->controlled() == &boat; }, 8)) << "nobody gets in";
    const auto way = [&](int quest) { return store().getInt(keys::sideQuestProgress(quest)); };
    // Taken before the boat moves, so what counts is the gain: more than 10 sailed and nothing
    // driven.
    const int driven = way(sideQuests::distanceDriven), sailed = way(sideQuests::distanceSailed);
    // No key is held yet; the boat must move off without one.
    seconds(4);
    EXPECT_GT(way(sideQuests::distanceSailed), sailed + 10);
    EXPECT_EQ(way(sideQuests::distanceDriven), driven) << "a boat is no car";
    EXPECT_GT(glm::distance(boat.position(), place), 10) << "it does not sail";
    // An upward part above 0.9 allows a list of about 25 degrees.
    EXPECT_GT(boat.up().y, 0.9f);
    const float heading = boat.angles().y;
    hold(platform::Key::leftArrow);
    seconds(1.5f);
    // The difference is signed: turning left has to take more than 10 degrees off the heading.
    EXPECT_LT(platform::angleBetween(heading, boat.angles().y), -10);
}

TEST_F(HarbourTest, WhoTakesABoatAtABeachSailsOff) {
    for (int from : {690, 1500, 1755}) {  // beaches in bays
        loadWorld(4);
        const Cell beach = visit("boat", from);
        boatInput* boat = nullptr;
        for (boatInput* one : scene().all<boatInput>())
            if (glm::distance(one->object().position(), middleOf(beach)) < 60) boat = one;
        ASSERT_TRUE(boat) << from;
        manager->exitCar();
        manager->enterCar(boat->object());
        const vec3 place = boat->object().position();
        hold(platform::Key::upArrow);
        seconds(4);
        EXPECT_GT(glm::distance(boat->object().position(), place), 10) << from;
    }
}

TEST_F(HarbourTest, ACraneCarriesFromHeapToHeap) {
    SceneObject& foundation = *scene().spawn(engine.resources.load("objects/iHavenGrijper/1"));
    for (vec3 place : {vec3(8, 0, 0), vec3(0, 0, 8)})
        scene().spawn(engine.resources.load("objects/iHavenStort/1"), place);
    const auto& crane = *foundation.get<havenStortGrijper>();
    // Height is left out, as the grab hangs above the heaps. They are about 11.3 units apart, so a
    // radius of 4 cannot fit both at once.
    const auto isOver = [&](const vec3& heap) {
        vec3 grab = crane.grijper->position();
        grab.y = 0;
        return glm::distance(grab, heap) < 4;
    };
    // The cube shows while the crane carries something. Which heap it takes from first is not
    // fixed, so the test notes it and expects the load to end at the other one.
    ASSERT_TRUE(until([&] { return crane.grijperCube->isActive(); }, 20));
    const bool isFirst = isOver({8, 0, 0});
    EXPECT_TRUE(isFirst || isOver({0, 0, 8}));
    ASSERT_TRUE(until([&] { return !crane.grijperCube->isActive(); }, 20));
    EXPECT_TRUE(isOver(isFirst ? vec3(0, 0, 8) : vec3(8, 0, 0))) << "it was dropped beside the heaps";
}

TEST_F(HarbourTest, AForkliftStandsUntilItIsDriven) {
    // The box is 1 high and centred at -0.5, which puts its top at height 0.
    scene().make("quay").add<platform::BoxCollider>(vec3(200, 1, 200), vec3(0, -0.5f, 0));
    SceneObject& forklift = *scene().spawn(engine.resources.load("harbour/forklift"), {0, 0.3f, 0});
    seconds(2);
    EXPECT_LT(glm::length(forklift.position()), 0.5f);
    // Again no key is held: entering alone must send it more than 8 units ahead within 4 s, at
    // less than 7 units/s by then.
    forklift.get<vehicleController>()->enter();
    seconds(4);
    EXPECT_GT(forklift.position().z, 8);
    EXPECT_LT(glm::length(forklift.get<platform::RigidBody>()->velocity()), 7);
}

TEST_F(HarbourTest, SomebodyRunsOffFromAGolfKartThatIsTaken) {
    loadWorld(22);
    manager->isGameStarted = true;
    const Cell here = cellAt(car().position());
    find<trafficManager>("trafficManager").placeOther("golfKart", here.i + 1, here.j, 0, 0, 0);
    const auto cars = scene().all<driveTrafficCar>();
    const auto kart = std::ranges::find_if(cars, [](const driveTrafficCar* one) { return one->isGolfKart; });
    // Guards the dereference below when no kart was laid.
    ASSERT_NE(kart, cars.end());
    manager->exitCar();
    manager->enterCar((*kart)->object());
    // A mere passer-by does not satisfy this; fromVehicle marks one who came out of a vehicle.
    EXPECT_TRUE(std::ranges::any_of(scene().all<peasantInput>(), [](const peasantInput* who) {
        return who->object().isActive() && who->fromVehicle;
    }));
}

TEST_F(HarbourTest, AGolfKartStandsClearOfTheHutOfItsJetty) {
    scene().make("jetty").add<platform::BoxCollider>(vec3(40, 1, 4.8f), vec3(0, -0.5f, 0));
    scene().spawn(engine.resources.load("objects/yHavenHutje/1"));
    const SceneObject& kart =
        *scene().spawn(engine.resources.load("harbour/golfKart"), {0, 0.3f, 0}, platform::yawRotation(90));
    // If the kart overlapped the hut, physics would push it aside during these 2 s and it would
    // end more than 0.2 from where it was put.
    seconds(2);
    EXPECT_NEAR(kart.position().x, 0, 0.2f);
    EXPECT_NEAR(kart.position().z, 0, 0.2f);
}
