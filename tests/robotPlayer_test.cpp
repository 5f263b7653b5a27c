#include "robotPlayer.h"

#include <gtest/gtest.h>

#include "vehicles/testGround.h"

using namespace game;

namespace {

/// Seconds in a minute that a hunter is close. It flies straight at the car, and comes anew from ahead when it has lost
/// it, as the police do.
float caught(uint64_t seed, bool isTold) {
    TestGround ground;
    RobotPlayer robot(ground.engine, RobotPlayer::good, seed);
    SceneObject& hunter = ground.engine.scene.make("hunter");
    if (isTold) robot.hunters.push_back(hunter);
    ground.place({200, 0.3f, 200}, 0);
    float time = 0;
    ground.run(60, 50, [&] {
        const vec3 car = ground.car->position(), way = car - hunter.position();
        constexpr float speed = 12, frame = 0.02f;
        if (glm::length(way) > 50)
            hunter.setPosition(car + ground.car->forward() * 35.0f);
        else
            hunter.setPosition(hunter.position() + platform::normalized(way) * speed * frame);
        if (glm::length(way) < 5) time += frame;
        robot.play();
        return false;
    });
    return time;
}

}  // namespace

TEST(RobotPlayerTest, FleesFromHuntersItSees) {
    float told = 0, untold = 0;
    for (uint64_t seed = 1; seed <= 6; ++seed) told += caught(seed, true), untold += caught(seed, false);
    EXPECT_LT(told, untold * 0.8f);
}
