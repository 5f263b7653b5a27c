/*
 * Flies a small plane on the test ground by keys or by touch, lets simulated seconds pass and
 * compares height, heading and speed with ranges. The fixture owns the ground and the plane;
 * board() puts the player into it, and one test leaves that out to ram the empty plane. Pressed
 * keys and fingers stay down until a test lets go, so later steps of a test still feel them. Waits
 * with a condition end as soon as it holds and return the time taken, so a result below the limit
 * means that it happened.
 */
#include "vehicles/air/planeHandler.h"

#include <gtest/gtest.h>

#include <cmath>

#include "vehicles/testGround.h"

using namespace game;
using platform::Key;

namespace {

class Plane : public testing::Test {
protected:
    TestGround ground;
    // Must stay below ground: members are built in the order of their declaration, and this one
    // spawns into ground's scene.
    SceneObject& plane =
        *ground.engine.scene.spawn(ground.engine.resources.load("gebieden/airportItems/smallPlane"), {40, 1.4f, 60});

    // The manager has to know the plane as carPlayer before enter() is called. W is held for a
    // tenth of a second only, so the tests go on with no key down.
    void board() {
        ground.car->setActive(false);
        ground.run(0.1f);
        ground.engine.scene.find<gameManager>("gameManager")->carPlayer = plane;
        plane.get<planeHandler>()->enter();
        ground.press(Key::w);
        ground.run(0.1f);
        ground.release(Key::w);
    }
    float speed() { return glm::length(plane.get<platform::RigidBody>()->velocity()); }
};

TEST_F(Plane, RollsLiftsOffAndStaysUpInItsTurns) {
    board();
    const vec3 start = plane.position();
    const float time = ground.run(10, 60, [&] { return plane.position().y > 9; });
    EXPECT_LT(time, 7);
    EXPECT_LT(glm::distance(start, plane.position()), 60) << "the runway is short";
    ground.run(2);
    EXPECT_NEAR(plane.position().y, 10, 0.4f);

    const float yaw = plane.angles().y;
    ground.press(Key::rightArrow);
    ground.run(1);
    // The remainder brings the difference into -180 to 180: from 350 to 55 degrees is -295, which
    // becomes 65. Between 40 and 90 degrees pass.
    EXPECT_NEAR(std::remainder(plane.angles().y - yaw, 360), 65, 25);
    EXPECT_GT(std::remainder(-plane.angles().z, 360), 10) << "leans into the turn";
    ground.run(6);
    EXPECT_GT(plane.position().y, 9);
}

TEST_F(Plane, ClimbsOverTheHouseThatStopsIt) {
    ground.block({40, 0, 84}, {20, 6, 1}, content::brick);
    board();
    EXPECT_LT(ground.run(10, 60, [&] { return plane.position().z > 90; }), 10);
}

TEST_F(Plane, RollsOffARoofInsteadOfLeapingUp) {
    // The roof's top is at 4 and reaches from z 50 to 90, so 5.4 is the usual 1.4 above what it
    // stands on.
    ground.block({40, 0, 70}, {6, 4, 40}, content::brick);
    plane.setPosition({40, 5.4f, 60});
    board();
    ground.run(5, 60, [&] { return plane.position().z > 62; });
    EXPECT_NEAR(plane.position().y, 5.4f, 0.6f);
}

TEST_F(Plane, FollowsTheFingers) {
    board();
    const platform::vec2 screen(ground.engine.device.screenWidth(), ground.engine.device.screenHeight());
    const auto touch = [&](int finger, float x) {
        ground.engine.input.touch(finger, platform::TouchPhase::began, screen * platform::vec2(x, 0.5f));
        ground.run(1.5f);
    };
    const auto letGo = [&] {
        for (const int finger : {0, 1}) ground.engine.input.touch(finger, platform::TouchPhase::ended, screen / 2.0f);
        ground.run(1);
    };
    touch(0, 0.5f);  // from now on he flies by touch
    letGo();
    ground.run(7);
    ASSERT_GT(plane.position().y, 9);
    for (const float side : {-1.0f, 1.0f}) {
        const float yaw = plane.angles().y;
        // Side -1 puts the finger at 0.1 of the width and 1 at 0.9. Multiplied by side, a turn of
        // -40 to the left also counts as 40.
        touch(0, 0.5f + 0.4f * side);
        EXPECT_GT(platform::angleBetween(yaw, plane.angles().y) * side, 30);
        letGo();
    }
    touch(0, 0.1f);
    touch(1, 0.9f);
    ground.run(3);
    EXPECT_LT(plane.position().y, 6) << "both hands bring it down";
}

TEST_F(Plane, StandsFirmUntilSomebodyFliesIt) {
    ground.place({40, 0.1f, 48}, 0, 16);
    ground.run(1);
    EXPECT_NEAR(plane.position().z, 60, 0.01f);
}

TEST_F(Plane, LandsUnderTheBrakesWhichPullItBackwardsThen) {
    board();
    ground.run(6);
    ground.press(Key::downArrow);
    EXPECT_LT(ground.run(10, 60, [&] { return plane.position().y < 1.6f; }), 8);
    EXPECT_GT(plane.up().y, 0.95f);
    // The limit equals the bound, so this passes only if the plane is slow before the time is up.
    EXPECT_LT(ground.run(4, 60, [&] { return speed() < 1; }), 4);
    ground.press(Key::rightArrow);
    const float yaw = plane.angles().y;
    ground.run(1.5f);
    EXPECT_LT(glm::dot(plane.get<platform::RigidBody>()->velocity(), plane.forward()), -1);
    // Right is held while it rolls backwards, so the nose has to swing to the left, as with a car
    // in reverse.
    EXPECT_LT(platform::angleBetween(yaw, plane.angles().y), -20) << "its wheels don't steer";
}

TEST_F(Plane, GlidesToTheGroundWithoutItsPilot) {
    board();
    ground.run(6);
    plane.get<planeHandler>()->leave();
    EXPECT_LT(ground.run(10, 60, [&] { return plane.position().y < 1.6f; }), 8);
    ground.run(3);
    EXPECT_LT(speed(), 1);
}

TEST_F(Plane, StaysWhereItsPilotLeftIt) {
    board();
    ground.run(6);
    ground.press(Key::downArrow);
    ground.run(10, 60, [&] { return plane.position().y < 1.6f && speed() < 1; });
    // Taken before he leaves, with the down arrow still held: that key mustn't pull the empty
    // plane backwards.
    const vec3 place = plane.position();
    plane.get<planeHandler>()->leave();
    ground.run(6);
    EXPECT_LT(glm::distance(plane.position(), place), 1);
}

TEST_F(Plane, BeginsEachFlightAsGentlyAsTheFirst) {
    board();
    const auto speedAfterStart = [&] {
        ground.run(1.5f);
        return speed();
    };
    const float first = speedAfterStart();
    ground.run(6);
    plane.get<planeHandler>()->leave();
    ground.run(12);
    ASSERT_LT(speed(), 1);
    // The same place and heading as at the first start, so that the two speeds can be compared.
    plane.setPose({40, 1.4f, 60}, platform::noRotation);
    plane.get<planeHandler>()->enter();
    ground.run(0.2f);
    EXPECT_NEAR(speedAfterStart(), first, 1.5f);
}

}  // namespace
