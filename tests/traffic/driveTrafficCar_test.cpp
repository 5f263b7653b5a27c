/*
 * Takes over a traffic car as the player would and checks its tyres, weight, pace and braking. The
 * fixture gives the car a kind and enters it, then sets it rolling from a fixed spot, and the
 * tests read the inputs and tuning left on its physics. Where kinds are compared, the car is set
 * up as traffic again before each one, so that the former tuning does not count.
 */
#include "traffic/driveTrafficCar.h"

#include "traffic/setupTrafficCar.h"
#include "vehicles/testGround.h"
#include "vehicles/vehicleBumber.h"

namespace game {

using platform::TouchPhase;

/// A car of the traffic that the player has taken.
class TakenCar : public testing::Test {
protected:
    TestGround ground;
    // Members are initialised in this order: the ground's engine spawns the vehicle, and the two
    // references after it are taken from the vehicle.
    SceneObject& vehicle = *ground.engine.scene.spawn(
        ground.engine.resources.load("building modules/level1/traffic/cat1/0"), {200, 0.1f, 60});
    driveTrafficCar& driver = *vehicle.get<driveTrafficCar>();
    vehiclePhysics& car = *vehicle.get<vehiclePhysics>();

    // The type has to be set before enter, which tunes the car by it. As a parked car it lets out
    // no driver.
    void take(const char* type) {
        vehicle.get<vehicleBumber>()->vehicleType = type;
        driver.isParked = true;
        driver.enter();
    }
    void roll(float speed) {
        vehicle.setPose({200, 0.1f, 60}, platform::noRotation);
        vehicle.get<platform::RigidBody>()->setVelocity({0, 0, speed});
        ground.engine.frame(0.02f);
    }
};

TEST_F(TakenCar, KeepsTheTyresOfItsKindInCorners) {
    const struct {
        const char* type;
        float grip, slip;
    } kinds[] = {{"casual", 1.1f, 5}, {"sport", 1, 10}, {"suv", 1.1f, 5}};
    for (const auto& [type, grip, slip] : kinds) {
        vehicle.get<setupTrafficCar>()->setupAsTraffic();
        take(type);
        const float handling = car.handlingBias;
        for (float speed : {3.0f, 12.0f, 25.0f}) {
            SCOPED_TRACE(testing::Message() << type << " at " << speed);
            roll(speed);
            driver.steerAlternative(1, false);
            EXPECT_GT(car.steerInput, 0);
            EXPECT_EQ(car.tireFriction, grip);
            EXPECT_EQ(car.maxDriveSlip, slip);
            EXPECT_EQ(car.handlingBias, handling);
        }
    }
}

TEST_F(TakenCar, IsHeavyOrQuickAsItsKind) {
    const auto& body = *vehicle.get<platform::RigidBody>();
    // INFINITY lets the first mass pass; after that each kind must be lighter than the one before,
    // and in the second loop more than 1 faster.
    float mass = INFINITY, speed = 0;
    for (const char* type : {"bus", "suv", "casual"}) {
        vehicle.get<setupTrafficCar>()->setupAsTraffic();
        EXPECT_LE(car.maxSpeedForward, 20) << "the traffic races";
        take(type);
        EXPECT_LT(body.mass(), mass) << type;
        mass = body.mass();
    }
    for (const char* type : {"bus", "casual", "sport"}) {
        vehicle.get<setupTrafficCar>()->setupAsTraffic();
        take(type);
        roll(0);
        ground.run(5);
        EXPECT_GT(car.speed(), speed + 1) << type;
        speed = car.speed();
    }
}

TEST_F(TakenCar, StopsAtTheEndOfTheRun) {
    take("casual");
    ground.run(2);
    ASSERT_GT(car.speed(), 5);
    ground.engine.scene.find<gameManager>("gameManager")->isGameOver = true;
    ground.run(0.1f);
    EXPECT_EQ(car.throttleInput, 0);
    ground.run(3);
    EXPECT_NEAR(car.speed(), 0, 0.1f);
}

TEST_F(TakenCar, BrakesStraightOnWhenFastAndTurnsOnTheSpotWhenSlow) {
    take("casual");
    // At 20 braking keeps the wheels straight and the grip at 1.1; at 5 the car steers with grip
    // 3; at -2 the same pedal no longer brakes, as the car already rolls backwards.
    const struct { float speed, brake, steer, grip; } byKeys[] = {{20, 1, 0, 1.1f}, {5, 1, -1, 3}, {-2, 0, -1, 3}};
    for (const auto& [speed, brake, steer, grip] : byKeys) {
        SCOPED_TRACE(speed);
        roll(speed);
        driver.usePedals(false, true);
        driver.steerAlternative(-1, true);
        EXPECT_EQ(car.brakeInput, brake);
        EXPECT_EQ(car.steerInput, steer);
        EXPECT_EQ(car.tireFriction, grip);
    }
    for (int finger : {0, 1}) ground.engine.input.touch(finger, TouchPhase::began, {100.0f + 900 * finger, 300});
    for (float speed : {20.0f, 5.0f, -2.0f}) {
        roll(speed);
        // Gives the input one more frame at this speed, which has just jumped from that of the
        // former case.
        roll(speed);
        EXPECT_EQ(car.steerInput, speed < 0 ? -1 : 0) << "two fingers at " << speed;
    }
}

}  // namespace game
