/*
 * Drives cars through generated worlds, step by step, and measures how far they come, how long
 * they stand still and how long they are off the road. The tests load a world by its number, take
 * away what would spoil the measurement, such as the storm or other traffic, and then sum up
 * distances and seconds while the simulation runs. Most limits are checked after the run and leave
 * room for single mishaps; the ten-minute run instead checks the vehicles once a second and ends
 * at the first that is in trouble. The distance to the road is read from the cell matrices of the
 * loaded world, so loadWorld must come before the first measurement.
 */
#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <map>
#include <optional>
#include <tuple>

#include "content/vehicles/vehicleRow.h"
#include "core/keys.h"
#include "core/layers.h"
#include "police/copsManager.h"
#include "ramps.h"
#include "run/gameManager.h"
#include "services/cameraScript.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/peasantInput.h"
#include "traffic/peasantManager.h"
#include "traffic/trafficManager.h"
#include "vehicles/drivingInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehiclePhysics.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"
#include "world/building/moduleBuilderScript.h"
#include "world/cells.h"
#include "worldFixture.h"

using namespace game;
using platform::Clock;

namespace {

/// The streets of generated worlds, with all that stands and drives there.
class StreetsTest : public WorldTest {
protected:
    /// Units from a place to the nearest road, 0 on it.
    float offRoad(const vec3& place) const {
        // Only the cell of the place and its eight neighbours are searched, so 99 means that none
        // of them is a dry road, not that the road is 99 units away.
        const auto [i, j] = cellAt(place);
        float nearest = 99;
        for (int a = i - 1; a <= i + 1; ++a)
            for (int b = j - 1; b <= j + 1; ++b) {
                // A road cell that is also water does not count, so a place over it is measured to
                // the nearest dry road cell.
                if (!world->wegMatrix(a, b) || world->waterMatrix(a, b)) continue;
                // How far the place lies beyond the cell's edge on each axis, negative inside.
                // With cells of 8 units, a place 6 from the middle along x and 0 along z gives 2
                // and -4; clamped to 2 and 0, that makes 2 units. Beyond a corner both are
                // positive, and hypot measures to the corner itself.
                const float x = std::abs(place.x - cellSize * a) - cellSize / 2,
                            z = std::abs(place.z - cellSize * b) - cellSize / 2;
                nearest = std::min(nearest, std::hypot(std::max(x, 0.0f), std::max(z, 0.0f)));
            }
        return nearest;
    }
    // Probes a small ball one unit above the vehicle's origin, so a car that merely leans against
    // a wall is not counted. The tag may sit on a holder far above the collider that was hit,
    // hence the climb through the parents.
    bool isInHouse(const SceneObject& vehicle) {
        for (const platform::Collider* other : engine.physics.overlapSphere(vehicle.position() + vec3(0, 1, 0), 0.4f))
            for (const SceneObject* part = &other->object(); part; part = part->parent())
                if (part->hasTag(moduleBuilderScript::buildingHolder)) return true;
        return false;
    }
};

/// One world each, so that they are driven through at the same time.
class SelfDriving : public StreetsTest, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Worlds, SelfDriving, testing::Values(334867, 2, 18, 21, 28));

TEST_P(SelfDriving, KeepsToTheRoadAndStopsAtRed) {
    loadWorld(GetParam());
    const auto& driver = *car().get<drivingInput>();
    float way = 0, off = 0, stands = 0, longestStop = 0, red = 0;
    int turns = 0, redLightsRun = 0;
    // Ends as soon as the car has both its 1000 units and its 10 turns; 1200 simulated seconds are
    // the limit for one that never gets there. The time off the road is therefore summed over a
    // drive of varying length.
    for (float time = 0; time < 1200 && (way < 1000 || turns < 10); time += Clock::physicsStep) {
        const vec3 before = car().position();
        const int heading = driver.currentDirection;
        step();
        const vec3 place = car().position();
        // A step adds at most 1 unit, so a car that is suddenly set down elsewhere does not gain
        // the whole distance as driven way.
        way += std::min(glm::distance(before, place), 1.0f);
        turns += driver.currentDirection != heading;
        if (offRoad(place) > 1) off += Clock::physicsStep;
        stands = glm::distance(before, place) < 0.01f ? stands + Clock::physicsStep : 0;
        longestStop = std::max(longestStop, stands);

        // Opposite headings share the green light, hence the remainder by 180. With 90 allowed,
        // heading 270 differs by 180 and may go, while heading 0 differs by -90 and has red.
        const bool hasGreen = (driver.currentDirection - manager->allowedDirection) % 180 == 0;
        // Counts how long the present heading has had red without a break; green or a change of
        // heading starts it again from 0.
        red = hasGreen || driver.currentDirection != heading ? 0 : red + Clock::physicsStep;
        constexpr float reaction = 2;  // s after the light has changed, or a turn: it still leaves the junction
        if (red < reaction) continue;
        // The ray covers just the stretch of this one step, so a light is hit when the car crosses
        // it and not while the car waits in front of it. Lights are triggers, which the ray has to
        // be told to report.
        const auto line = engine.physics.raycast(before, place - before, glm::distance(before, place),
                                                 platform::layerBit(stoplicht), platform::Triggers::seen);
        // A light counts if its post is mirrored along x; the light of the crossing road is passed
        // without being counted.
        redLightsRun += line && line.collider->object().parent()->localScale().x == -1;
    }
    EXPECT_GE(way, 1000);
    EXPECT_GE(turns, 10);
    EXPECT_LT(off, 20) << "seconds beside the road";
    EXPECT_LT(longestStop, 30);
    EXPECT_LE(redLightsRun, 1) << "somebody may have pushed it once";
}

/// Fingers come and go without a plan, over lawns, into yards and against houses.
TEST_F(StreetsTest, AWildDriverGetsOutOfEveryCorner) {
    loadWorld(11);
    // The car must survive the whole run, and nothing but the fingers may steer it: no storm, no
    // end of the game, and the traffic driver is switched off.
    manager->isGameStarted = true;
    manager->invinsible = true;
    scene().findTagged("thunder")->destroy();
    car().get<drivingInput>()->driveAsTraffic = false;
    const auto isWet = [&](const vec3& place) { return !isDryLand(*world, place); };
    platform::Random random(11);
    vec3 corner = car().position();
    float way = 0, longest = 0, arrived = 0;
    for (float time = 0, next = 0; time < 180; time += Clock::physicsStep) {
        if (time >= next) {
            next = time + random.range(0.3f, 2.5f);
            // The finger lands near the left or the right edge of the screen. The old touch is
            // ended before each new one, as both use finger 0, and in some draws none follows, so
            // there are also stretches without a finger.
            const float side = random.range(0, 2) ? 0.1f : 0.9f;
            engine.input.touch(0, platform::TouchPhase::ended, {});
            if (random.range(0, 5) < 3)
                engine.input.touch(0, platform::TouchPhase::began, {side * engine.device.screenWidth(), 200});
        }
        const vec3 before = car().position(), velocity = car().get<platform::RigidBody>()->velocity();
        // Looks ahead by 0.7 s of travel plus 3 units: at 10 units/s that is 10 units. If it is
        // wet there, the car is turned round on the spot and sent back at half its speed.
        if (isWet(before + velocity * 0.7f + platform::normalized(velocity) * 3.0f)) {  // a swim would end the run
            car().setPose(before, platform::yawRotation(car().angles().y + 180));
            car().get<platform::RigidBody>()->setVelocity(velocity * -0.5f);
        }
        step();
        car().get<healthManager>()->setHealth(1000);
        way += glm::distance(before, car().position());
        // The corner moves along only when the car is more than 4 units away from it. A car that
        // circles in a small yard therefore counts as caught, even though its way keeps growing.
        if (glm::distance(car().position(), corner) > 4) corner = car().position(), arrived = time;
        longest = std::max(longest, time - arrived);
    }
    EXPECT_LT(longest, 75) << "he may steer into the same wall again";
    EXPECT_GT(way, 350);
}

/// The player drives through a city for a long time, and nothing goes wrong for good.
TEST_F(StreetsTest, TrafficFlowsForTenMinutes) {
    loadWorld(22);
    manager->isGameStarted = true;  // but nobody chases the player, and no storm comes up at a red light
    manager->invinsible = true;
    scene().findTagged("thunder")->destroy();
    // What is carried over from one second to the next for a vehicle: the place it was last
    // measured from, and how long it has been standing or lying without a break.
    struct Memory {
        vec3 place{0};
        float stands = 0, lies = 0;  // s
    };
    // An entry stays when its vehicle is no longer among the drivers. If the same object turns up
    // again more than 1 unit from its old place, its standing time starts over.
    std::map<const SceneObject*, Memory> memories;
    int drives = 0, beside = 0;  // s of all together
    size_t most = 0;
    for (int second = 0; second < 600; ++second) {
        for (int i = 0; i < 50; ++i) step();
        car().get<healthManager>()->setHealth(1000);
        const auto drivers = scene().all<driveTrafficCar>();
        most = std::max(most, drivers.size());
        for (const driveTrafficCar* driver : drivers) {
            const SceneObject& vehicle = driver->object();
            const vec3 place = vehicle.position();
            Memory& known = memories[&vehicle];
            const bool isFrozen = vehicle.get<platform::RigidBody>()->isKinematic();
            // Those who stand for a good reason count neither as a jam nor as driving.
            const bool isHeld = isFrozen || driver->isParked || driver->stopTheCar;  // the last: by an officer
            const bool rests = isHeld || glm::distance(place, known.place) > 1;
            known.stands = rests ? 0 : known.stands + 1;
            const bool lies = !driver->isParked && vehicle.up().y < 0.7f;  // some are parked on benches
            known.lies = lies ? known.lies + 1 : 0;
            drives += !isHeld;
            beside += !isHeld && offRoad(place) > 2;
            // Held back while the vehicle is within 1 unit, so that slow creeping adds up: at 0.3
            // units a second it is 1.2 units away after four seconds and counts as moving again.
            if (rests) known.place = place;
            // Built only when a check fails, since the streamed part of an assertion is not
            // evaluated otherwise.
            const auto where = [&] {
                return ::testing::Message() << " at " << place.x << ", " << place.z << " after " << second << " s";
            };
            ASSERT_LT(known.stands, 60) << "a jam" << where();
            ASSERT_LT(known.lies, 10) << "on its side" << where();
            // A low place is accepted where there is no dry land, since a car may sink in the
            // river.
            ASSERT_TRUE(place.y > -1.5f || !isDryLand(*world, place)) << "fell through the ground" << where();
            ASSERT_FALSE(isInHouse(vehicle)) << where();
        }
    }
    EXPECT_GE(most, 8u) << "not busy";
    EXPECT_LT(beside, 0.1f * static_cast<float>(drives)) << "roads end, and corners are cut, but seldom";
}

/// At the speed of any car, over the river and on.
TEST_F(StreetsTest, RampsCarryCommonCarsOverTheRiver) {
    constexpr float common = 20;             // units/s
    constexpr int jumps = 10, hindered = 2;  // trees and hay stand about near some
    // Drawn from across the jumps, not anew in each, so the same world is tried at different
    // ramps, and in the same order in every run.
    platform::Random random(3);
    int dry = 0, upright = 0;
    for (int n = 0; n < jumps; ++n) {
        loadWorld(2);
        manager->startGame();
        scene().findTagged("thunder")->destroy();
        find<copsManager>("copsManager").disableCops = true;
        car().get<drivingInput>()->switchOn(false);
        Cell ramp{};
        std::optional<float> yaw;
        // Draws cells until one has a ramp, at least 100 cells from the lower borders; it relies
        // on the world having one in that range.
        while (!yaw) {
            ramp = {random.range(100, world->gridSizeX - 100), random.range(100, world->gridSizeY - 100)};
            yaw = yawUpRamp(*world, ramp);
        }
        const auto facing = platform::yawRotation(*yaw);
        const vec3 start = middleOf(ramp, 0.5f) - facing * vec3(0, 0, cellSize);
        for (int i = 0; i < 75; ++i) {  // until all around is laid
            // Setting the pose again in each of the 75 steps holds the car at the start for 1.5 s,
            // whatever the ground beneath it does meanwhile.
            car().setPose(start, facing);
            step();
        }
        auto& body = *car().get<platform::RigidBody>();
        const auto isHigh = [&] { return car().position().y > 2.5f; };
        for (int i = 0; i < 125 && !isHigh(); ++i) {
            // Renews the speed along the ground but keeps the vertical part, or the ramp could not
            // lift the car. Once it is above 2.5 units it flies on without help.
            if (body.velocity().y < 12) body.setVelocity(facing * vec3(0, 0, common) + vec3(0, body.velocity().y, 0));
            step();
        }
        EXPECT_TRUE(until([&] { return car().position().y < 0.6f; }, 6));
        dry += isDryLand(*world, car().position());
        seconds(2);  // it may have come down among trees
        upright += car().up().y > 0.8f;
    }
    EXPECT_GE(dry, jumps - 1);
    EXPECT_GE(upright, jumps - hindered);
}

// Each vehicle of the table drives the same route from the same start, so a failure points to the
// vehicle and not to the route.
TEST_F(StreetsTest, EveryVehicleKeepsToItsLane) {
    constexpr size_t way = 50;  // cells, with several corners
    loadWorld(9);
    // Without other cars and pedestrians nothing blocks the road, and no one else uses up random
    // numbers that decide the turns.
    find<trafficManager>("trafficManager").maxTrafficActiveAmount = {};
    find<peasantManager>("peasantManager").maxActiveAmount = 0;
    for (auto* pedestrian : scene().all<peasantInput>()) pedestrian->object().destroy();  // they draw lots too
    const vec3 start = car().position();
    const platform::quat facing = car().rotation();
    const auto& first = *car().get<drivingInput>();
    // make_tuple copies the four values. References would dangle, because this first car is
    // destroyed in the first pass below.
    const auto lane = std::make_tuple(first.xPos, first.yPos, first.currentDirection, first.currentTarget);
    for (int rarity = 0; rarity < keys::rarities; ++rarity)
        for (size_t number = 0; number < content::vehicleTable()[rarity].size(); ++number) {
            // The choice is stored before the spawn, since the same resource is loaded each time
            // and only these two numbers tell the vehicles apart.
            store().set(keys::selectedRarity, rarity);
            store().set(keys::selectedNumber, static_cast<int>(number));
            car().destroy();
            SceneObject& next = *scene().spawn(engine.resources.load("cars/player"), start, facing);
            auto& driver = *next.get<drivingInput>();
            std::tie(driver.xPos, driver.yPos, driver.currentDirection, driver.currentTarget) = lane;
            manager->carPlayer = find<cameraScript>("MainCamera").mainCar = next;

            std::vector<Cell> cells{{driver.xPos, driver.yPos}};
            float off = 0;
            for (float time = 0; time < 120 && cells.size() < way; time += Clock::physicsStep) {
                engine.random.reseed(1);  // so that most go around the same block
                step();
                const Cell target{driver.xPos, driver.yPos};
                // Only a change of target adds a cell, at most one per step, so the list stops at
                // exactly 50 when the car gets that far in 120 s. The start is one of them, which
                // leaves 49 moves.
                if (!(target == cells.back())) cells.push_back(target);
                if (offRoad(next.position()) > 1) off += Clock::physicsStep;
            }
            const auto name = ::testing::Message() << keys::rarityWord[rarity] << " " << number + 1;
            EXPECT_EQ(cells.size(), way) << name;
            EXPECT_LT(off, 5) << name << " cuts more than corners";
            EXPECT_GT(next.up().y, 0.9f) << name;
        }
}

}  // namespace
