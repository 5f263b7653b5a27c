/*
 * Drives vehicles over a TestGround with simulated keys and checks how they speed up, steer,
 * slide, jump, collide, sleep and right themselves. The usual course is to let the car settle for
 * a moment, set its position, heading and speed with place, hold or release keys, and advance time
 * with run. A condition given to run ends it early, and the time it returns is held against a
 * bound shorter than the limit, so a condition that is never met fails too. Heading 0 points along
 * z and heading 90 along x.
 */
#include "vehicles/vehiclePhysics.h"

#include <gtest/gtest.h>

#include <cmath>

#include "content/vehicles/vehicleRow.h"
#include "vehicles/testDrives.h"

using namespace game;
using platform::angleBetween;
using platform::Key;

namespace {

// Rarity comes first and number second, the order in which TestGround and the vehicle table take
// them.
constexpr std::pair<int, int> beetroot{0, 5}, swish{0, 13}, schoolBus{0, 28}, tractor{1, 12}, sideways{2, 4},
    apex{2, 2};

/// Every figure holds at every frame rate that a player may have.
class DrivingTest : public testing::TestWithParam<int> {
protected:
    // Read anew for each test, since googletest builds a fresh fixture per test and parameter.
    // Tests must pass it to run, or they drive at the default rate.
    int rate = GetParam();
};
INSTANTIATE_TEST_SUITE_P(FrameRates, DrivingTest, testing::Values(30, 60, 144));

}  // namespace

TEST_P(DrivingTest, ReachesNineTenthsOfItsSpeedInAboutThreeSecondsAndStopsSoon) {
    TestGround ground(beetroot.first, beetroot.second);
    // The figures below rest on this top speed: 18 is nine tenths of 20. A changed table row
    // therefore stops the test here instead of giving misleading failures later.
    ASSERT_EQ(ground.physics().maxSpeedForward, 20);
    ground.run(0.5f, rate);
    ground.place({40, 0, 20}, 0);
    ground.press(Key::upArrow);
    const float time = ground.run(6, rate, [&] { return ground.speed() >= 18; });
    EXPECT_GT(time, 2);
    EXPECT_LT(time, 3.4f);
    ground.run(3, rate);
    EXPECT_NEAR(ground.speed(), 20, 0.6f);
    EXPECT_NEAR(ground.car->position().x, 40, 0.05f) << "drives straight with hands off";

    const float from = ground.car->position().z;
    ground.release(Key::upArrow);
    ground.press(Key::downArrow);
    // The down arrow brakes first and then reverses, so the run is cut off just above standstill.
    // That way the distance checked next is the braking path alone.
    EXPECT_LT(ground.run(4, rate, [&] { return ground.speed() < 0.2f; }), 1.6f);
    EXPECT_LT(ground.car->position().z - from, 17);
    ground.run(1, rate);
    EXPECT_LT(ground.speed(), -2) << "then it reverses";
    ground.run(3, rate);
    EXPECT_GT(ground.speed(), -11) << "but never as fast as ahead";
}

TEST_P(DrivingTest, TurnsFromStreetToStreetWithoutTouchingTheKerb) {
    for (Key side : {Key::leftArrow, Key::rightArrow}) {
        TestGround ground;
        // Mirrors the checks: a right turn ends at heading 90 and a left one at -90, and both
        // count sideways distance as positive.
        const float way = side == Key::rightArrow ? 1.0f : -1.0f;
        ground.run(0.5f, rate);
        ground.place({200, 0, 180}, 0, 12);
        ground.press(Key::upArrow);
        const auto touchesKerb = [&] {
            for (const auto& wheel : ground.physics().wheels)
                if (wheel.contact.y > 0.03f) return true;
            return false;
        };
        // Holds the speed at 12 although the up arrow is down, so that the turn begins at the same
        // place and speed at each frame rate.
        ground.run(3, rate, [&] {
            ground.body().setVelocity({0, 0, 12});
            return ground.car->position().z >= 190;
        });
        ground.press(side);
        // Kerb contact ends this run as well as a heading within 5 degrees of the goal; the checks
        // after the second run tell the two apart.
        const float time = ground.run(
            3, rate, [&] { return touchesKerb() || std::abs(angleBetween(ground.car->angles().y, way * 90)) < 5; });
        ground.release(side);
        EXPECT_LT(time, 1.4f);
        // Then the player keeps to the street with taps.
        const Key other = way > 0 ? Key::leftArrow : Key::rightArrow;
        ground.run(2, rate, [&] {
            // Positive when the car has turned too far. In a right turn, heading 96 gives 6 and
            // the left arrow is pressed, 84 gives -6 and the right one is pressed, and within 3
            // degrees both are released.
            const float off = angleBetween(way * 90, ground.car->angles().y) * way;
            off > 3 ? ground.press(other) : ground.release(other);
            off < -3 ? ground.press(side) : ground.release(side);
            return touchesKerb();
        });
        // The run above stops in the frame of the first contact, so the wheels still show it here.
        EXPECT_FALSE(touchesKerb()) << ground.car->position().x << " " << ground.car->position().z;
        EXPECT_GT((ground.car->position().x - 200) * way, 25);
    }
}

TEST_P(DrivingTest, SlidesALittleCatchesItselfAndNeverRollsOver) {
    for (auto [rarity, number] : {beetroot, swish, schoolBus, apex, sideways}) {
        TestGround ground(rarity, number);
        SCOPED_TRACE(content::vehicleTable()[rarity][number].name);
        ground.run(0.5f, rate);
        ground.place({200, 0, 30}, 0, 18);
        ground.press(Key::upArrow);
        // up().y is the cosine of the tilt: 1 means upright, and the limit of 0.97 below allows
        // about 14 degrees.
        float drift = 0, lowest = 1;
        // Records the extremes and returns false, so a run that uses it lasts its full time.
        const auto watch = [&] {
            drift = std::max(drift, std::abs(driftOf(ground)));
            lowest = std::min(lowest, ground.car->up().y);
            return false;
        };
        // Four strokes of 0.45 seconds make a slalom of 1.8 seconds with the throttle held, each
        // stroke throwing the car against the slide of the one before.
        for (Key key : {Key::leftArrow, Key::rightArrow, Key::leftArrow, Key::rightArrow}) {
            ground.press(key);
            ground.run(0.45f, rate, watch);
            ground.release(key);
        }
        EXPECT_GT(drift, 2);
        // The vehicle at {2, 4} may slide up to 70 degrees; the others must stay under 30.
        EXPECT_LT(drift, rarity == 2 && number == 4 ? 70 : 30);
        EXPECT_GT(lowest, 0.97f);
        // The steering is let go but the throttle stays down, so the car has to straighten out
        // under power.
        ground.run(1.5f, rate, watch);
        EXPECT_LT(std::abs(driftOf(ground)), 3);
        EXPECT_LT(std::abs(ground.body().angularVelocity().y), 0.1f);
        EXPECT_GT(lowest, 0.97f);
    }
}

TEST_P(DrivingTest, ClimbsKerbsAndLandsJumpsOnItsWheels) {
    TestGround ground;
    ground.run(0.5f, rate);
    ground.place({200, 0, 60}, 60, 8);  // onto the pavement, at an angle
    ground.press(Key::upArrow);
    ground.run(2, rate, [&] { return ground.car->position().x > 212; });
    EXPECT_NEAR(ground.car->position().y, 0.07f, 0.03f);
    EXPECT_GT(ground.speed(), 9);
    EXPECT_NEAR(ground.car->angles().y, 60, 3);

    for (float offset : {0.0f, 1.2f}) {  // the second time only one side meets the ramp
        ground.ramp({200 + offset, 0, 60}, {3, 1.4f, 6}, 0);
        ground.place({200, 0, 30}, 0, 16);
        float highest = 0, lowest = 1;
        ground.run(4, rate, [&] {
            highest = std::max(highest, ground.car->position().y);
            lowest = std::min(lowest, ground.car->up().y);
            return ground.car->position().z > 100;
        });
        EXPECT_GT(highest, 1);
        // Landing is judged more strictly than flight: 0.95 is a tilt of about 18 degrees at the
        // end, while 0.6 allows about 53 degrees on the way.
        EXPECT_GT(ground.car->up().y, 0.95f) << offset;
        EXPECT_GT(lowest, 0.6f) << offset;
        EXPECT_GT(ground.speed(), 10);
    }
}

TEST(VehiclePhysicsTest, ABusASportsCarAndATractorAreThreeWaysToDrive) {
    const auto drive = [](std::pair<int, int> car) { return testDrive(car.first, car.second); };
    const Feel bus = drive(schoolBus), sport = drive(swish), plough = drive(tractor), hotRod = drive({1, 0});
    // Vehicles are compared with each other rather than with fixed figures, so the whole table may
    // shift as long as the characters stay apart.
    EXPECT_GT(bus.launch, sport.launch * 1.5f);
    EXPECT_GT(bus.turn, sport.turn * 1.4f);
    EXPECT_GT(bus.ram, sport.ram + 2) << "it clears its way";
    EXPECT_LT(plough.launch, sport.launch);
    EXPECT_LT(plough.stopping, sport.stopping * 0.75f);
    EXPECT_GT(hotRod.drift, sport.drift * 1.7f);
}

/// The player sees 25 units ahead, and must get round a corner in whatever he was given.
TEST(VehiclePhysicsTest, NoVehicleIsAPunishment) {
    const VehicleTable& table = content::vehicleTable();
    // Walks the whole table, so a new vehicle has to meet these limits without being added here.
    for (size_t rarity = 0; rarity < table.size(); ++rarity)
        for (size_t number = 0; number < table[rarity].size(); ++number) {
            SCOPED_TRACE(table[rarity][number].name);
            const Feel feel = testDrive(static_cast<int>(rarity), static_cast<int>(number));
            // Leaves 5 of the 25 visible units to spare.
            EXPECT_LT(feel.stopping, 20);
            EXPECT_LT(feel.launch, 1.8f);
            EXPECT_LT(feel.turn, 1.5f);
            EXPECT_GT(feel.ram, 3);
        }
}

TEST(VehiclePhysicsTest, AWallThatIsGrazedDoesNotHoldACar) {
    TestGround ground;
    ground.run(0.5f);
    ground.block({203, 0, 60}, {1, 3, 100}, content::brick);
    // At 15 degrees and speed 18 the car moves about 4.7 units per second sideways, so it meets
    // the wall 3 units away well within the one-second run.
    ground.place({200, 0.1f, 40}, 15, 18);
    ground.run(1);
    EXPECT_GT(ground.speed(), 17);
    EXPECT_LT(std::abs(angleBetween(ground.car->angles().y, 0)), 20);
}

TEST(VehiclePhysicsTest, CarsThatMeetHeadOnStayOnTheGround) {
    for (int other = 0; other < 8; ++other)
        for (float beside : {0.0f, 0.6f, 1.2f}) {
            TestGround ground;
            ground.run(0.3f);
            const std::string path = "building modules/level1/traffic/cat1/" + std::to_string(other);
            // Turned by 180 degrees it faces the player, who comes along z from 14 units away.
            SceneObject& oncoming = *ground.engine.scene.spawn(ground.engine.resources.load(path),
                                                               {200 + beside, 0.1f, 60}, platform::yawRotation(180));
            ground.place({200, 0, 46}, 0, 18);
            ground.run(0.1f);
            // The cars now close at 18 + 15 = 33 units per second over roughly 12 units, so they
            // meet after about 0.4 seconds of the next run.
            oncoming.get<platform::RigidBody>()->setVelocity({0, 0, -15});
            float highest = 0;
            ground.run(2, 60, [&] {
                // Either car may be the one that is thrown up, so the higher of the two counts.
                highest = std::max({highest, ground.car->position().y, oncoming.position().y});
                return false;
            });
            EXPECT_LT(highest, 1.5f) << other << " " << beside;
        }
}

TEST(VehiclePhysicsTest, TheThrottleBrakesBeforeItDrivesTheOtherWay) {
    TestGround ground;
    ground.run(0.5f);
    // Negative speed: the car rolls backwards while the up arrow asks for forwards.
    ground.place({200, 0, 60}, 0, -9);
    ground.press(Key::upArrow);
    EXPECT_LT(ground.run(3, 60, [&] { return ground.speed() > 0; }), 0.7f);
}

TEST(VehiclePhysicsTest, AParkedCarSleepsUntilItIsHit) {
    TestGround ground;
    SceneObject& parked =
        *ground.engine.scene.spawn(ground.engine.resources.load("cars/extraTraffic"), {200, 0.1f, 60});
    parked.get<drivingInput>()->stopTheCar = true;
    auto& body = *parked.get<platform::RigidBody>();
    ground.place({200, 0, 30}, 0);
    ground.press(Key::upArrow);
    ground.release(Key::upArrow);
    ground.run(4);
    // Both cars must be asleep first, otherwise the rest would not show that the throttle wakes
    // one and the collision the other.
    EXPECT_TRUE(body.isSleeping());
    EXPECT_TRUE(ground.body().isSleeping());
    ground.press(Key::upArrow);
    // The player's car has 30 units to cover before it can push the parked one.
    ground.run(4, 60, [&] { return glm::length(body.velocity()) > 1; });
    EXPECT_GT(glm::length(body.velocity()), 1);
    EXPECT_FALSE(ground.body().isSleeping());
}

TEST_P(DrivingTest, EveryVehicleGetsUpFromItsSideAndItsRoof) {
    const VehicleTable& table = content::vehicleTable();
    for (size_t rarity = 0; rarity < table.size(); ++rarity)
        for (size_t number = 0; number < table[rarity].size(); ++number)
            for (float roll : {90.0f, 180.0f, 270.0f}) {
                TestGround ground(static_cast<int>(rarity), static_cast<int>(number));
                ground.run(0.1f, rate);
                ground.press(Key::downArrow);  // no finger leans it over
                ground.release(Key::downArrow);
                ground.car->setPose({200, 1.2f, 60}, platform::rotationOf(0, 30, roll));
                ground.run(0.2f, rate);
                // Shows that the car is still lying down after 0.2 seconds; without this the
                // recovery time would mean nothing.
                ASSERT_LT(ground.car->up().y, 0.5f);
                EXPECT_LT(ground.run(6, rate, [&] { return ground.car->up().y > 0.95f; }), 4)
                    << table[rarity][number].name << ", rolled by " << roll;
            }
}

TEST(VehiclePhysicsTest, WildInputsDoNoHarm) {
    TestGround ground;
    ground.run(0.5f);
    auto& car = ground.physics();
    // Switched off so that the key handling does not replace the inputs written by hand below.
    ground.car->get<drivingInput>()->switchOn(false);
    car.throttleInput = 7;
    car.steerInput = -40;
    car.handbrakeInput = -3;
    car.tireFriction = 0;
    car.handlingBias = 6.5f;
    car.maxSpeedForward = 0;
    ground.run(2);
    // Friction and top speed return to ordinary values while the three inputs stay far out of
    // range.
    car.tireFriction = 1.2f;
    car.maxSpeedForward = 20;
    ground.run(2);
    // These comparisons also catch a state that has become NaN, since each of them fails on it.
    EXPECT_LT(std::abs(ground.speed()), 25);
    EXPECT_NEAR(ground.car->position().y, 0, 0.2f);
    EXPECT_GT(ground.car->up().y, 0.95f);
}
