/*
 * Tries out the moving and sounding pieces of a fair and a harbour in an otherwise empty engine.
 * Each test hangs its behaviour and parts on one piece, lets simulated time pass with play and has
 * the piece laid anew with layAgain. What matters is how the two work together: some motions go on
 * where they were, others start afresh, and waiting calls must not pile up.
 */
#include <gtest/gtest.h>

#include <glm/geometric.hpp>
#include <set>

#include "platform/audio/audioSource.h"
#include "platform/engine.h"
#include "run/gameManager.h"
#include "world/building/airBaloon.h"
#include "world/building/clownSound.h"
#include "world/building/ferrisWheel.h"
#include "world/building/globalRotator.h"
#include "world/building/schipKantel.h"
#include "world/building/setupContainerShip.h"
#include "world/building/towerBench.h"

using namespace game;

namespace {

class FairgroundBehaviours : public testing::Test {
protected:
    platform::Engine engine;
    // Made from the engine's scene, so it has to be declared after the engine.
    SceneObject& piece = engine.scene.make("piece");

    SceneObject& part(vec3 at) {
        SceneObject& object = engine.scene.make("part", &piece);
        object.setLocalPosition(at);
        return object;
    }
    void play(float seconds) {
        // Taking off 0.05 again and again leaves a rounding remainder; the limit of 0.001 keeps
        // that from adding a frame, so play(1) is 20 frames.
        for (; seconds > 0.001f; seconds -= 0.05f) engine.frame(0.05f);
    }
    void layAgain() {
        piece.setActive(false);
        piece.setActive(true);
    }
};

}  // namespace

TEST_F(FairgroundBehaviours, AWheelTurnsOnePlaceASecondHoweverOftenItIsLaid) {
    const vec3 places[] = {{3, 0, 0}, {0, 3, 0}, {-3, 0, 0}, {0, -3, 0}};
    // Off until all fields are filled, so that the first laying finds its carts and spokes.
    piece.setActive(false);
    auto& wheel = piece.add<ferrisWheel>();
    for (vec3 place : places) wheel.cartObjects.emplace_back(part(place));
    wheel.spokes = part({0, 0, 0});
    auto expectTurnedBy = [&](int turns) {
        for (int n = 0; n < 4; ++n) {
            // A cart moves on to the next place in the list with each turn: after 3 turns cart 2
            // is at place 5 % 4 = 1.
            vec3 there = wheel.cartObjects[n]->localPosition(), wanted = places[(n + turns) % 4];
            EXPECT_NEAR(there.x, wanted.x, 0.3f) << n;
            EXPECT_NEAR(there.y, wanted.y, 0.3f) << n;
        }
        const float along = platform::angleBetween(wheel.spokes->angles().z, 90.0f * static_cast<float>(turns));
        EXPECT_LT(std::abs(along), 6) << "the spokes turn apart from the carts";
    };
    piece.setActive(true);
    // No time has passed yet: the laying itself turns the wheel one place. Two more make 3, and
    // the 60 frames of 0.05 seconds below bring it to 6.
    expectTurnedBy(1);
    layAgain();
    layAgain();
    expectTurnedBy(3);
    float farthest = 0;
    for (int n = 0; n < 60; ++n) {
        const vec3 before = wheel.cartObjects[0]->localPosition();
        play(0.05f);
        farthest = std::max(farthest, glm::distance(before, wheel.cartObjects[0]->localPosition()));
    }
    // A quarter of a circle with radius 3 is about 4.7 long; spread over 20 frames that is some
    // 0.24 a frame, so 0.5 leaves room for uneven steps but not for a jump.
    EXPECT_LT(farthest, 0.5f) << "it jumps";
    expectTurnedBy(6);
}

TEST_F(FairgroundBehaviours, AShipRocksAndTurnsBackBeyond29Degrees) {
    auto& ship = piece.add<schipKantel>();
    float highest = 0, lowest = 0;
    for (int n = 0; n < 400; ++n) {
        engine.frame(0.05f);
        highest = std::max(highest, ship.eulerangles);
        lowest = std::min(lowest, ship.eulerangles);
    }
    EXPECT_GT(highest, 29);
    EXPECT_LT(highest, 31);
    EXPECT_LT(lowest, -29);
    EXPECT_GT(lowest, -31);

    // The frame of 0.01 seconds is so short that the tilt set here decides: at 28.9 the ship goes
    // on, at 29.1 it turns back.
    for (auto [tilt, direction] : {std::pair(28.9f, 1), {29.1f, -1}}) {
        ship.direction = 1;
        piece.setLocalRotation(platform::rotationOf(0, 0, tilt));
        engine.frame(0.01f);
        EXPECT_EQ(ship.direction, direction) << tilt;
    }
}

TEST_F(FairgroundBehaviours, ABenchFallsWaitsAndRisesAgain) {
    piece.setActive(false);
    auto& tower = piece.add<towerBench>();
    tower.bench = part({0, 7, 0});
    tower.lowTarget = part({0, 0, 0});
    tower.highTarget = part({0, 10, 0});
    piece.setActive(true);
    auto height = [&] { return tower.bench->position().y; };
    // From 7 the bench is halfway down after half a second. It is below 0.2 at 1.5 and still at
    // 2.5 seconds, and has climbed above 4 by 4.5.
    play(0.5f);
    EXPECT_NEAR(height(), 3.5f, 0.1f);
    play(1);
    EXPECT_LT(height(), 0.2f);
    play(1);
    EXPECT_LT(height(), 0.2f) << "it rests";
    play(2);
    EXPECT_GT(height(), 4);
    // The bench is on its way up here, so a lower place shortly afterwards shows that laying
    // starts the fall again.
    layAgain();
    float before = height();
    play(0.2f);
    EXPECT_LT(height(), before) << "it falls whenever it is laid";
}

TEST_F(FairgroundBehaviours, AYardIsNeverFull) {
    auto& yard = piece.add<setupContainerShip>();
    for (int n = 0; n < 4; ++n) yard.containers.emplace_back(part({0, 0, 0}));
    std::set<int> loads;
    for (int n = 0; n < 100; ++n) {
        layAgain();
        // Counts the containers shown from the first one on; the rest must be hidden, so a yard
        // fills in order and without gaps.
        int load = 0;
        while (load < 4 && yard.containers[load]->isActive()) ++load;
        for (int rest = load; rest < 4; ++rest) EXPECT_FALSE(yard.containers[rest]->isActive());
        loads.insert(load);
    }
    // Each load from 0 to 3 has to occur in the 100 layings, and 4 never.
    EXPECT_EQ(loads, (std::set{0, 1, 2, 3}));
}

TEST_F(FairgroundBehaviours, AWindsockKeepsItsDirectionOnATurnedPiece) {
    SceneObject& sock = part({0, 2, 0});
    sock.add<globalRotator>().setRotation = 200;
    layAgain();
    // The sock hangs on the piece and would turn along to 290; within a frame it must be back at
    // 200 in the world.
    piece.setLocalRotation(platform::yawRotation(90));
    engine.frame(0.02f);
    EXPECT_NEAR(sock.angles().y, 200, 0.01f);
}

TEST_F(FairgroundBehaviours, ABalloonDriftsAndStartsAgain) {
    SceneObject& balloon = part({1, 8, 1});
    balloon.add<airBaloon>();
    play(1);
    // In one second the balloon goes 10 back along x and z, from 1 to -9, and keeps its height.
    // Laying it puts it back at once, without a frame in between.
    EXPECT_NEAR(balloon.position().x, -9, 0.01f);
    EXPECT_NEAR(balloon.position().y, 8, 0.01f);
    EXPECT_NEAR(balloon.position().z, -9, 0.01f);
    layAgain();
    EXPECT_NEAR(balloon.position().x, 1, 0.01f);
}

TEST_F(FairgroundBehaviours, AClownNeverRepeatsHimself) {
    // Null clips will do, since getRI deals only in places in the list: -1 for an empty one, 0 for
    // a single sound.
    const platform::AudioClip *one = nullptr, *two = nullptr, *three = nullptr;
    auto& clown = piece.add<clownSound>();
    EXPECT_EQ(clown.getRI(), -1);
    clown.sound = {one};
    EXPECT_EQ(clown.getRI(), 0);
    EXPECT_EQ(clown.getRI(), 0) << "he has nothing else";
    clown.sound = {one, two, three};
    std::set<int> played;
    for (int n = 0; n < 60; ++n) {
        int last = clown.lastInt;
        played.insert(clown.getRI());
        EXPECT_NE(clown.lastInt, last);
    }
    EXPECT_EQ(played.size(), 3u);
}

TEST_F(FairgroundBehaviours, AClownFallsSilentWhenTheGameIsOver) {
    SceneObject& control = engine.scene.make("control");
    control.setTag("gameManager");
    auto& manager = control.add<gameManager>();
    auto& clown = piece.add<clownSound>();
    clown.sound = {nullptr, nullptr, nullptr};
    // Each laying could leave a call of its own waiting; with six at work there would be far more
    // jokes than the 7 to 15 allowed below.
    for (int n = 0; n < 5; ++n) layAgain();
    int jokes = 0;
    for (int n = 0; n < 1200; ++n) {
        const int last = clown.lastInt;
        play(0.05f);
        // As he never tells the same one twice running, each joke shows as a change of lastInt.
        jokes += clown.lastInt != last;
    }
    EXPECT_NEAR(jokes, 11, 4) << "in a minute, however often he is laid";
    EXPECT_TRUE(clown.isDelayed(&clownSound::playSound));
    manager.isGameOver = true;
    // The call that was still waiting comes due within these 8 seconds, and must not arrange
    // another.
    play(8);
    EXPECT_FALSE(clown.isDelayed(&clownSound::playSound));
}
