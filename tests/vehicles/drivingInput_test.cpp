/*
 * Checks how keys, fingers or no input at all become throttle, brakes and steering of one car.
 * Many tests bring it to a speed with roll(), let a frame pass and read the inputs from
 * vehiclePhysics; others let seconds go by and judge how it moves. A frame works out the inputs
 * from what is held at that moment, so keys and fingers have to be set before it. The driver's
 * switches and held keys last for the rest of a test.
 */
#include "vehicles/drivingInput.h"

#include <gtest/gtest.h>

#include "vehicles/testGround.h"

using namespace game;
using platform::TouchPhase;

namespace {

class DrivingInputTest : public testing::Test {
protected:
    TestGround ground;
    vehiclePhysics& car = ground.physics();
    drivingInput& driver = *ground.car->get<drivingInput>();

    void SetUp() override {
        // With this odd width the middle lies at 640.5, and a finger at 640 is still expected to
        // steer right.
        ground.engine.device.setScreenSize(1281, 720);
        ground.run(0.5f);
    }
    /// Rolls at a speed, with the speed readout up to date.
    void roll(float speed, float yaw = 0) {
        ground.place({200, 0, 30}, yaw, speed);
        ground.engine.frame(0.02f);
        // The frame has updated the readout but also moved the car and changed its speed, so it is
        // put back. Inputs that this frame worked out remain, and some tests read them straight
        // after roll().
        ground.place({200, 0, 30}, yaw, speed);
    }
    void touch(int finger, float x) { ground.engine.input.touch(finger, TouchPhase::began, {x, 300}); }
};

}  // namespace

TEST_F(DrivingInputTest, KeysTakeCornersBySpeed) {
    struct Case {
        float speed, throttle, handbrake, steer, brake;
    };
    driver.cornerBraking = 0.5f;
    // From 8 upwards the expected brake is the speed divided by 450: 17 gives 0.0378. At 4 the
    // brake keeps the -1 that is set before the call, so it has to stay untouched there.
    for (const Case& one : {Case{4, 0.7f, 0, 1, -1},
                            {8, 0.7f, 0.1f, 1, 0.0178f},
                            {17, 1, 0.2f, 1, 0.0378f},
                            {30, 0.1f, 0.4f, 1.2f, 0.0667f}}) {
        SCOPED_TRACE(one.speed);
        roll(one.speed);
        car.throttleInput = 1;
        car.brakeInput = -1;
        driver.steerAlternative(-0.3f, false);
        EXPECT_FLOAT_EQ(car.throttleInput, one.throttle);
        EXPECT_NEAR(car.handbrakeInput, one.handbrake, 1e-4);
        // The call gets only -0.3, yet full steering is expected: the side counts here and not the
        // size.
        EXPECT_NEAR(car.steerInput, -one.steer, 0.05f);
        EXPECT_NEAR(car.brakeInput, one.brake, 0.002f);
    }
    driver.isDrift = true;  // it slides by itself
    roll(17);
    // Halfway values show a change in either direction: the throttle has to rise to 1 and both
    // brakes have to fall to 0.
    car.throttleInput = car.brakeInput = car.handbrakeInput = 0.5f;
    driver.steerAlternative(1, false);
    EXPECT_EQ(car.throttleInput, 1);
    EXPECT_EQ(car.brakeInput, 0);
    EXPECT_EQ(car.handbrakeInput, 0);
    driver.isDrift = false;
    car.throttleInput = 0;  // a released pedal stays released
    driver.steerAlternative(1, false);
    EXPECT_EQ(car.throttleInput, 0);
    EXPECT_GT(car.steerInput, 0);
    car.throttleInput = 1;
    // With true it brakes while the car rolls; from a standstill, as below, the same call gives
    // throttle -1 and so reverses.
    driver.steerAlternative(1, true);
    EXPECT_EQ(car.brakeInput, 1);
    EXPECT_EQ(car.throttleInput, 0);
    roll(0);
    driver.steerAlternative(1, true);
    EXPECT_EQ(car.throttleInput, -1);
    EXPECT_EQ(car.tireFriction, 3);
}

TEST_F(DrivingInputTest, ACornerLeavesNothingBehindForTheStraight) {
    const float handling = car.handlingBias;
    ground.press(platform::Key::upArrow);
    for (const float speed : {12.0f, 25.0f}) {
        ground.press(platform::Key::rightArrow);
        // Its frame runs with both arrows held, which pulls the handbrake. After the release two
        // frames have to restore everything, and the handling exactly.
        roll(speed);
        EXPECT_GT(car.handbrakeInput, 0);
        ground.release(platform::Key::rightArrow);
        ground.engine.frame(0.02f);
        ground.engine.frame(0.02f);
        EXPECT_EQ(car.handbrakeInput, 0);
        EXPECT_EQ(car.handlingBias, handling);
    }
}

TEST_F(DrivingInputTest, FingersSteerAndTwoOfThemBrake) {
    roll(10);
    EXPECT_EQ(car.throttleInput, 1) << "drives by itself";
    touch(0, 640);  // the middle is right
    ground.engine.frame(0.02f);
    EXPECT_EQ(car.steerInput, 1);
    ground.engine.input.touch(0, TouchPhase::ended, {640, 300});
    ground.engine.frame(0.02f);
    ground.engine.input.mouseButton(false, true, {100, 300});
    ground.engine.frame(0.02f);
    EXPECT_EQ(car.steerInput, -1) << "the mouse is a finger";
    // The mouse button is still down on the left, so this is the second finger. Both together pull
    // the handbrake at 15 and reverse at 5.
    touch(1, 1000);
    roll(15);
    ground.engine.frame(0.02f);
    EXPECT_EQ(car.handbrakeInput, 1);
    EXPECT_EQ(car.throttleInput, 0);
    roll(5);
    ground.engine.frame(0.02f);
    EXPECT_EQ(car.throttleInput, -1);
}

TEST_F(DrivingInputTest, ByTouchASlowCarTurnsOnTheSpot) {
    const auto radiusAt = [&](float speed) {
        roll(speed);
        touch(0, 1000);
        ground.run(0.3f);
        const float yaw = ground.car->angles().y;
        const vec3 from = ground.car->position();
        ground.run(0.3f);
        // In radians, so that the way divided by the turn is the radius: 3 units in half a radian
        // make 6. The first 0.3 s let the turn build up before it is measured.
        const float turned = platform::angleBetween(yaw, ground.car->angles().y) * platform::degreesToRadians;
        ground.engine.input.touch(0, TouchPhase::ended, {1000, 300});
        return glm::distance(from, ground.car->position()) / turned;
    };
    // Either call may run first: each places the car anew and lifts its finger at the end.
    EXPECT_LT(1.5f * radiusAt(3), radiusAt(12));
}

TEST_F(DrivingInputTest, ThePoliceBoostTakesCornersAtFullThrottle) {
    driver.isBoosting = true;
    touch(0, 1000);
    roll(30);
    EXPECT_EQ(car.steerInput, 1);
    EXPECT_EQ(car.throttleInput, 1);
    EXPECT_EQ(car.brakeInput, 0);
    EXPECT_EQ(car.handbrakeInput, 0);
}

TEST_F(DrivingInputTest, WithoutAFingerItTurnsGentlyOntoTheStreet) {
    // Streets run at multiples of 90 degrees. 350 and 80 are 10 short of one and steer right, 100
    // is 10 past one and steers left; 45 and 120 are 30 or more away and get no help.
    for (auto [yaw, steer] :
         {std::pair{350.0f, 0.01f}, {80.0f, 0.01f}, {100.0f, -0.01f}, {45.0f, 0.0f}, {120.0f, 0.0f}}) {
        roll(10, yaw);
        ground.engine.frame(0.001f);
        EXPECT_FLOAT_EQ(car.steerInput, steer) << yaw;
    }
}

TEST_F(DrivingInputTest, AStuckCarBacksOutByItself) {
    ground.block({200, 0, 50}, {14, 3, 1}, content::brick);
    ground.place({200, 0, 40}, 0);
    bool backed = false;
    // The assignment keeps the answer after the run, which ends at the first moment that the car
    // goes backwards faster than 2.
    ground.run(6, 60, [&] { return backed = ground.speed() < -2; });
    EXPECT_TRUE(backed);

    ground.block({200, 0, 36}, {14, 3, 1}, content::brick);  // wedged in, it tries both ways
    ground.place({200, 0, 47}, 0);
    // Put up only after the car has moved to 47. Between the faces at 44.5 and 49.5 it has 5 units
    // of room.
    ground.block({200, 0, 44}, {14, 3, 1}, content::brick);
    int changes = 0;
    float last = car.throttleInput;
    ground.run(12, 60, [&] {
        // The product is negative only if the throttle's sign flips from one frame to the next.
        changes += car.throttleInput * last < 0;
        last = car.throttleInput;
        return false;
    });
    EXPECT_GE(changes, 4);
}

TEST_F(DrivingInputTest, TheEnginePowerUpIsTakenBackWhole) {
    const float force = car.maxDriveForce, speed = car.maxSpeedForward;
    driver.setEnginePowerToBase();
    EXPECT_EQ(car.maxDriveForce, force) << "nothing to take back yet";
    driver.extraEnginePower = 4;
    driver.setupExtraEnginePower();
    // Called twice on purpose: the force has to stay at 4 times its base and not become 16 times.
    driver.setupExtraEnginePower();
    EXPECT_FLOAT_EQ(car.maxDriveForce, 4 * force);
    EXPECT_FLOAT_EQ(car.maxSpeedForward, 2 * speed);
    driver.setEnginePowerToBase();
    EXPECT_EQ(car.maxDriveForce, force);
    EXPECT_EQ(car.maxSpeedForward, speed);
}

TEST_F(DrivingInputTest, AfterTheRunItRollsOutWhateverIsPressed) {
    ground.press(platform::Key::upArrow);
    ground.press(platform::Key::rightArrow);
    roll(15);
    ground.engine.scene.find<gameManager>("gameManager")->isGameOver = true;
    const float yaw = ground.car->angles().y;
    ground.run(2.5f);
    EXPECT_LT(std::abs(ground.speed()), 0.3f);
    EXPECT_NEAR(platform::angleBetween(yaw, ground.car->angles().y), 0, 8);
}

TEST_F(DrivingInputTest, ParkedCopiesWakeNearThePlayerAndGoFarFromHim) {
    SceneObject& copy = *ground.engine.scene.spawn(ground.engine.resources.load("cars/extraTraffic"), {200, 0.1f, 100});
    auto& body = *copy.get<platform::RigidBody>();
    copy.get<drivingInput>()->stopTheCar = true;
    body.setKinematic(true);
    // The copy stands at z 100. From 59 the player is 41 away and it sleeps on, from 61 he is 39
    // away and it wakes, and from 19 he is 81 away and it is switched off.
    ground.place({200, 0, 59}, 0);
    ground.engine.frame(0.01f);
    EXPECT_TRUE(body.isKinematic());
    ground.place({200, 0, 61}, 0);
    ground.engine.frame(0.01f);
    EXPECT_FALSE(body.isKinematic());
    ground.place({200, 0, 19}, 0);
    ground.engine.frame(0.01f);
    EXPECT_FALSE(copy.isActive());
}
