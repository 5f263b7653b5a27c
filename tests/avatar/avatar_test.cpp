/*
 * Lets the player's character live through short scenes and checks his state, place, animation and
 * sounds after given times. The fixture starts a test at the moment he gets out of the car, so he
 * is invulnerable at first; tests that need him running and open to hits wait 1.2 seconds before
 * they begin. Time passes only through `seconds`, `until` and `ground.run`, and what is set
 * between those calls takes effect at one moment. The texts after the checks are shown on failure,
 * so they tell what went wrong and not what is expected.
 */
#include <algorithm>
#include <cmath>
#include <functional>
#include <glm/geometric.hpp>

#include "avatar/rockThrower.h"
#include "avatar/setupPerson.h"
#include "core/extent.h"
#include "core/quests.h"
#include "people/animatorScript.h"
#include "platform/physics/characterController.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "run/runGround.h"
#include "traffic/driveTrafficCar.h"
#include "vehicles/boatInput.h"
#include "vehicles/eventVehicleInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleDoor.h"
#include "weapons/rockScript.h"

/// The player's character on the test ground. No finger and no key touches him: he runs straight on.
namespace game {

namespace {

class Avatar : public RunGround {
protected:
    // Set in `SetUp`; GoogleTest makes a new fixture for a test, so nothing carries over from one
    // to the next.
    characterInput* him = nullptr;

    // The base comes first, since the car, the ground and the run are there before he is made.
    // Getting out comes last, as it needs a character to put on the street.
    void SetUp() override {
        RunGround::SetUp();
        him = &makeCharacter();
        ground.body().freeze();
        run.exitCar();
    }
    SceneObject& body() { return him->object(); }
    // The animator sits on a figure below the body, so its scale and state are found among the
    // children.
    std::string move() { return body().getInChildren<platform::Animator>()->state(); }
    void putAt(const vec3& place, float yaw = 0) { body().setPose(place, platform::yawRotation(yaw)); }
};

// Follows him through the first seconds on foot. A hit after 0.1 seconds does nothing, as he is
// still invulnerable; after 1.1 seconds that is over, he runs and the door has closed behind him.
TEST_F(Avatar, StepsOutUnhurtAndRunsOn) {
    EXPECT_TRUE(him->animObj->isActive());
    EXPECT_NE(car.findTagged("leftDoor")->localRotation(), platform::noRotation);
    seconds(0.1f);
    EXPECT_EQ(move(), "stepOut");
    EXPECT_TRUE(him->invulnerable);
    him->hitByVehicle();
    EXPECT_FALSE(him->characterDisabled);
    seconds(1);
    EXPECT_FALSE(him->invulnerable);
    const vec3 place = body().position();
    seconds(1);
    // One second at full speed covers `maxSpeed` units; the 0.7 allows for small differences.
    EXPECT_NEAR(glm::distance(body().position(), place), him->maxSpeed, 0.7f);
    EXPECT_EQ(move(), "run");
    EXPECT_EQ(car.findTagged("leftDoor")->localRotation(), platform::noRotation) << "it stays open";
    // Gets out twice, 0.6 seconds apart. At the check he has been out for 0.6 seconds the second
    // time, but for 1.2 since the first, so an end of invulnerability left over from the first
    // time would already have come and let the hit through.
    for (int n = 0; n < 2; ++n) {
        run.enterCar(car);
        body().setActive(false);
        run.exitCar();
        seconds(0.6f);
    }
    him->hitByVehicle();
    EXPECT_FALSE(him->characterDisabled) << "the second before counts";
}

// Walks him to a standing traffic car and follows the steps in order: he arrives slowly, the
// driver's car notes that he is stepping in, the door opens, he turns to it, sits down and the
// door shuts. The shown clips and flags have to change in just that order.
TEST_F(Avatar, GetsIntoATrafficCarThatWaitsForHim) {
    SceneObject& taken = *scene.spawn(engine.resources.load("building modules/level1/traffic/cat1/0"), {200, 0.1f, 230},
                                      platform::noRotation);
    auto& driver = *taken.get<driveTrafficCar>();
    driver.stopTheCar = true;
    seconds(1.2f);
    // Puts him 4 units to the right of the car with a yaw of 90, which faces away from it. He has
    // to turn round, and the right door is the nearer one.
    putAt(taken.position() + vec3(4, 0, 2), 90);
    him->selectCar(&taken);
    EXPECT_TRUE(him->goToSelectedCar && him->isAutoWalking);
    ASSERT_TRUE(until([&] { return !him->isAutoWalking; }, 3));
    // He has to have slowed down by the time the automatic walk ends, or he would overshoot the
    // door.
    EXPECT_LT(him->speed, 0.6f * him->maxSpeed) << "he runs past the door";
    ASSERT_TRUE(until([&] { return driver.steppingIn; }, 1));
    seconds(0.3f);
    EXPECT_EQ(move(), "stepIn");
    EXPECT_NE(taken.findTagged("rightDoor")->localRotation(), platform::noRotation) << "the nearer one";
    EXPECT_EQ(sounds().fxSource->clip, engine.audio.clip("openDoor"));
    EXPECT_LT(body().forward().x, -0.9f) << "he turns his back to it";
    ASSERT_TRUE(until([&] { return run.isInVehicle(); }, 2));
    EXPECT_EQ(sounds().fxSource->clip, engine.audio.clip("closeDoor"));
    EXPECT_FALSE(driver.steppingIn);
    EXPECT_FALSE(body().isActive());
    EXPECT_EQ(run.carPlayer, &taken);
    run.exitCar();
    // His figure is scaled down while he gets in, so leaving has to bring the scale back to 1.
    EXPECT_EQ(body().getInChildren<platform::Animator>()->object().localScale(), vec3(1)) << "he shrank to get in";
    EXPECT_FALSE(him->goToSelectedCar);
}

// Tries six ways of leaning from two sides, twelve entries in all, from a car on its side to one
// on its roof. He must find a way in within 5 seconds.
TEST_F(Avatar, GetsIntoWhateverLeansFromEitherSide) {
    for (const float roll : {-90.0f, -60.0f, -35.0f, 40.0f, 90.0f, 180.0f})
        for (const float side : {-4.0f, 4.0f}) {
            // Frozen, the car keeps its lean instead of tipping over while he walks.
            car.get<platform::RigidBody>()->freeze();
            car.setPose({200, 0, 200}, platform::rotationOf(0, 30, roll));
            // Lifts the car by its reach downwards, which depends on the rotation, so the pose has
            // to be set first. Its lowest point then rests at height 0.
            car.setPosition({200, reachOf(car, {0, -1, 0}), 200});
            // Turned by the same 30 degrees as the car, so that -4 and 4 lie to its left and right
            // and not merely along the world's x.
            putAt(vec3(200, 0, 200) + platform::yawRotation(30) * vec3(side, 0, 1));
            him->selectCar(&car);
            EXPECT_TRUE(until([&] { return run.isInVehicle(); }, 5)) << roll << " degrees, from " << side;
            run.exitCar();
            seconds(0.1f);
        }
}

TEST_F(Avatar, GetsInAgainBetweenTwoWallsWhereNoDoorOpens) {
    car.get<platform::RigidBody>()->freeze();
    for (const float side : {-1.0f, 1.0f}) {
        SceneObject& wall = scene.make("wall");
        // The walls are 1 unit thick and their middles lie 0.6 beyond the car's side, which leaves
        // a gap of 0.1: too little for a door or for him.
        wall.setPose(car.position() + car.right() * side * (reachOf(car, car.right()) + 0.6f), car.rotation());
        wall.add<platform::BoxCollider>(vec3(1, 6, 8));
    }
    // The walls leave only the ends open, so he comes from behind and from the front.
    for (const float end : {-7.0f, 7.0f}) {
        putAt(car.position() + car.forward() * end);
        him->selectCar(&car);
        EXPECT_TRUE(until([&] { return run.isInVehicle(); }, 3)) << "from " << end;
        run.exitCar();
        him->selectCar(&car);
        // He stands where he was let out, so the second entry gets only one second.
        EXPECT_TRUE(until([&] { return run.isInVehicle(); }, 1)) << "where he got out";
        run.exitCar();
    }
}

// Sets an obstacle halfway between him and the door. He has to get round a narrow one, while a
// wall 60 units wide must make him give up within 15 seconds instead of walking against it for
// good.
TEST_F(Avatar, PassesWhatStandsInHisWayAndGivesUpWhatHeCannotGetTo) {
    seconds(1.2f);
    car.get<platform::RigidBody>()->freeze();
    for (const float width : {0.3f, 2.0f, 60.0f}) {  // a lamp post, a bench, a wall
        // The door is looked up anew for each width, from a point 6 units to the car's left, so
        // that the obstacle and he are lined up with it.
        const vec3 door = Entrance::nearest(car, car.position() - car.right() * 6.0f).position();
        SceneObject& obstacle = scene.make("obstacle");
        obstacle.setPose(door - car.right() * 2.0f, car.rotation());
        obstacle.add<platform::BoxCollider>(vec3(0.3f, 6, width));
        putAt(door - car.right() * 4.0f);
        him->selectCar(&car);
        // The flag falls both when he gets in and when he gives up; the next check tells the two
        // apart.
        EXPECT_TRUE(until([&] { return !him->goToSelectedCar; }, 15));
        EXPECT_EQ(run.isInVehicle(), width < 60) << width;
        if (run.isInVehicle()) run.exitCar();
        obstacle.destroy();
        seconds(1.2f);
    }
}

TEST_F(Avatar, GivesUpAWreckAndALockedCar) {
    seconds(1.2f);
    putAt(car.position() - car.right() * 3.0f);
    him->selectCar(&car);
    // Catches the moment between arriving at the door and sitting in the car, when the automatic
    // walk is over but the car is still selected.
    ASSERT_TRUE(until([&] { return him->goToSelectedCar && !him->isAutoWalking; }, 3));
    // Health below zero makes the car a wreck under his hand, which has to call off the entry
    // already begun.
    car.get<healthManager>()->currentHealth = -1;
    seconds(0.1f);
    EXPECT_FALSE(him->goToSelectedCar);
    EXPECT_FALSE(run.isInVehicle());
    car.get<healthManager>()->currentHealth = 1000;
    him->selectCar(&car);
    run.cancelEnter();
    EXPECT_FALSE(him->goToSelectedCar);

    SceneObject& clowns = *scene.spawn(engine.resources.load("gebieden/entertainmentParkItems/clownCar"),
                                       {200, 0.7f, 230}, platform::noRotation);
    clowns.get<platform::RigidBody>()->freeze();
    putAt(clowns.position() - vec3(3, 0.6f, 0));
    him->selectCar(&clowns);
    // Cleared so that the last message can only come from this attempt.
    deeds.told.clear();
    ASSERT_TRUE(until([&] { return !him->goToSelectedCar; }, 4));
    ASSERT_FALSE(deeds.told.empty());
    EXPECT_EQ(deeds.told.back(), "vehicle locked * key needed");
    seconds(1);
    EXPECT_FALSE(run.isInVehicle());
}

// Hits him once by a vehicle and once by a mine and follows him from the fall to his feet. The
// same push along z has to carry him farther with the mine, and he lies longer: he isn't getting
// up yet after 1.3 seconds but is after 1.7, against 0.8 and 1.2 with the vehicle.
TEST_F(Avatar, AHitThrowsHimDownWithTheCameraOnHisBody) {
    seconds(1.2f);
    const int whole = hearts.currentHealth;
    for (const bool byMine : {false, true}) {
        him->impactForce = {0, 0, 9000};
        byMine ? him->hitByWeapon() : him->hitByVehicle();
        EXPECT_TRUE(him->characterDisabled);
        EXPECT_TRUE(isHeard(engine, "hitChar"));
        EXPECT_EQ(camera.get<cameraScript>()->mainCar, him->pelvis);
        // A second hit on the ground must not cost a heart. The count after both rounds shows it:
        // two hearts gone, not four.
        him->hitByVehicle();  // while he lies
        const vec3 from = him->pelvis->position();
        seconds(0.4f);
        EXPECT_GT(him->pelvis->position().z, from.z + 0.5f);
        EXPECT_LT(him->pelvis->position().z, from.z + (byMine ? 5.7f : 3.0f)) << "the strongest hit throws farther";
        seconds(byMine ? 0.9f : 0.4f);
        EXPECT_NE(move(), "getUp");
        seconds(0.4f);
        EXPECT_EQ(move(), "getUp");
        ASSERT_TRUE(until([&] { return !him->characterDisabled; }, 2));
        EXPECT_EQ(camera.get<cameraScript>()->mainCar, &body());
        seconds(1);
    }
    EXPECT_EQ(hearts.currentHealth, whole - 2);
    scene.spawn(engine.resources.load("weapons/mine"), body().position() + body().forward() + vec3(0, 0.7f, 0));
    ASSERT_TRUE(until([&] { return him->characterDisabled; }, 0.5f));
    EXPECT_TRUE(until([&] { return him->pelvis->position().y > 1.2f; }, 0.6f)) << "it throws him up";
}

// Keeps him under way in the water until it costs him hearts, then checks that the swimming state
// is fully undone once he leaves it.
TEST_F(Avatar, SwimsUntilHisBreathIsGone) {
    seconds(1.2f);
    putAt({200, -1.5f, 700});  // beyond the shore
    him->setupInput(4);
    him->triggerWater();
    EXPECT_TRUE(him->isInWater);
    EXPECT_TRUE(isHeard(engine, "diveWater"));
    const int whole = hearts.currentHealth;
    seconds(0.5f);
    EXPECT_TRUE(isShown("swimBalkje"));
    EXPECT_EQ(body().layer(), swimming);
    EXPECT_EQ(move(), "swim");
    EXPECT_TRUE(camera.effects.vignette.on) << "he gasps";
    // Remembered to show that the edge of the picture darkens further as his breath runs out.
    const float dark = camera.effects.vignette.intensity;
    seconds(2);
    EXPECT_GT(camera.effects.vignette.intensity, dark + 0.1f);
    // Four and a half seconds have passed by the next check with his hearts still whole. The first
    // must go within another second and the second at most 2.2 seconds later.
    seconds(2);
    EXPECT_EQ(hearts.currentHealth, whole);
    ASSERT_TRUE(until([&] { return hearts.currentHealth < whole; }, 1));
    EXPECT_TRUE(until([&] { return hearts.currentHealth < whole - 1; }, 2.2f));

    putAt({200, 0.1f, 300});
    him->useJetpack();  // out of the water at once
    seconds(0.6f);
    EXPECT_FALSE(him->isInWater);
    EXPECT_EQ(body().layer(), character);
    EXPECT_FALSE(isShown("swimBalkje"));
    seconds(1.5f);
    EXPECT_FALSE(camera.effects.vignette.on);
    // Somebody else uses the same effect now. Once he has his breath back he must leave it alone,
    // so the value has to survive the next frames.
    camera.effects.vignette = {true, 0.3f};  // the aliens come
    seconds(0.2f);
    EXPECT_EQ(camera.effects.vignette.intensity, 0.3f);
}

// Checks the jetpack near the ground and then the parachute, alone and together with the jetpack.
TEST_F(Avatar, FliesAndComesDownUnderAParachute) {
    seconds(1.2f);
    SceneObject& bystander =
        *scene.spawn(engine.resources.load("cars/extraTraffic"), body().position() + vec3(6, 0, 2));
    seconds(1.1f);
    // He ran on while the bystander settled, so he is put back at the same distance before the
    // blast.
    putAt(bystander.position() - vec3(6, 0, 2));
    him->useJetpack();
    EXPECT_TRUE(isHeard(engine, "jetPackExplosion"));
    seconds(0.1f);
    EXPECT_GT(glm::length(bystander.get<platform::RigidBody>()->velocity()), 1);
    EXPECT_EQ(move(), "fly");
    seconds(1.5f);
    // The jetpack holds him about 2 units up, and half a second then covers half of
    // `jetPackSpeed`.
    EXPECT_NEAR(body().position().y, 2, 0.3f);
    const vec3 place = body().position();
    seconds(0.5f);
    EXPECT_NEAR(glm::distance(body().position(), place), him->jetPackSpeed / 2, 0.6f);
    him->endJetPack();
    ASSERT_TRUE(until([&] { return body().position().y < 0.1f; }, 2));
    seconds(0.3f);
    EXPECT_EQ(move(), "run");

    const SceneObject& back = *body().findTagged("parachuteLocation");
    // Of the two heights only 8 is enough for the parachute to open. The number of children is
    // compared with the flag itself, so it must be 0 when shut and 1 when open.
    for (const float height : {3.0f, 8.0f}) {
        putAt({200, height, 120});
        seconds(0.3f);
        EXPECT_EQ(him->parachuteOpen, height > 3.3f);
        EXPECT_EQ(back.children().size(), him->parachuteOpen);
        if (!him->parachuteOpen) continue;
        EXPECT_EQ(move(), "glide");
        const float before = body().position().y;
        seconds(0.5f);
        // Under the parachute he sinks 1.65 units in half a second, so 3.3 in a second.
        EXPECT_NEAR(before - body().position().y, 1.65f, 0.15f);
        // The jetpack stops the sinking but leaves the parachute open, and gliding has to go on
        // when it ends.
        him->useJetpack();
        const float above = body().position().y;
        seconds(0.5f);
        EXPECT_TRUE(him->parachuteOpen);
        EXPECT_NEAR(body().position().y, above, 0.1f) << "it doesn't carry him";
        him->endJetPack();
        seconds(0.3f);
        EXPECT_EQ(move(), "glide");
        him->hitByVehicle();
        EXPECT_FALSE(him->parachuteOpen);
    }
}

// Covers three places where he can't stay: against a wall, below the ground and far too high above
// it.
TEST_F(Avatar, StepsBackFromAWallAndComesUpFromBelow) {
    seconds(1.2f);
    putAt({200, 0.05f, 120});
    SceneObject& wall = scene.make("wall");
    // The wall is 1 unit thick, so its face lies at z 121.5, one and a half units ahead of him.
    wall.setPosition({200, 0, 122});
    wall.add<platform::BoxCollider>(vec3(20, 6, 1), vec3(0, 3, 0));
    seconds(1);
    const float stands = body().position().z;
    float least = stands;
    // Returning false lets the whole five seconds run, while the callback keeps the farthest point
    // he stepped back to. That must lie 0.7 to 1.5 units behind where he stood.
    ground.run(5, 60, [&] {
        least = std::min(least, body().position().z);
        return false;
    });
    EXPECT_LT(least, stands - 0.7f);
    EXPECT_GT(least, stands - 1.5f);
    // Both times he is set down at the same spot below the ground. The first rescue puts him 8
    // units farther along z, the second 8 along x, so a second fall doesn't bring him back to the
    // place of the first.
    for (const bool again : {false, true}) {
        putAt({120, -4, 120});
        seconds(0.05f);
        EXPECT_GT(body().position().y, 0);
        EXPECT_NEAR(again ? body().position().x : body().position().z, 128, 1) << "where he fell in";
    }
    putAt({120, 30, 120});
    seconds(0.05f);
    // In 0.05 seconds he could fall only about a centimetre from 30, so this shows a limit on his
    // height and not gravity.
    EXPECT_LT(body().position().y, 15.1f);
}

// Once the run is over, a selected car is given up and he stays down, even when `restoreChar` is
// called on him.
TEST_F(Avatar, LiesStillOnceHeIsDead) {
    seconds(1.2f);
    him->selectCar(&car);
    run.gameOver(RunEnd::done);
    EXPECT_TRUE(him->characterDisabled);
    EXPECT_FALSE(him->goToSelectedCar);
    seconds(2.5f);
    him->restoreChar();
    const vec3 hips = him->pelvis->position();
    // At 8 units a second he would slide almost 5 units in 0.6 seconds; less than 0.6 shows that
    // the body is held.
    him->pelvis->get<platform::RigidBody>()->setVelocity({8, 0, 0});  // somebody runs against him
    seconds(0.6f);
    EXPECT_LT(glm::distance(him->pelvis->position(), hips), 0.6f);
    EXPECT_TRUE(him->characterDisabled);
}

// Ends the run while he swims. He has entered the water by his position alone, without a call to
// `triggerWater`, and he must drift where he is instead of falling or running on.
TEST_F(Avatar, DrownsWhereHeSwam) {
    seconds(1.2f);
    putAt({200, -1.5f, 700});
    seconds(0.1f);
    ASSERT_TRUE(him->isInWater);
    const vec3 place = body().position();
    run.gameOver(RunEnd::done);
    seconds(1);
    EXPECT_EQ(move(), "drift");
    EXPECT_LT(glm::distance(body().position(), place), 0.5f);
    EXPECT_FALSE(him->isInWater);
}

/// However his last life ended, he gets out of his vehicle as he did the first time.
TEST_F(Avatar, BeginsAnewWheneverHeGetsOut) {
    // Breaks off ten different situations by putting him straight into the car, then gets him out
    // and checks that nothing of the old one is left. The low obstacle, 0.9 high with its face at
    // z 125.5, is what he climbs when he runs on from z 121.
    SceneObject& wall = scene.makeTagged("Jump");
    wall.setPosition({200, 0, 126});
    wall.setLayer(climb);
    wall.add<platform::BoxCollider>(vec3(20, 0.9f, 1), vec3(0, 0.45f, 0));
    SceneObject& figure = body().getInChildren<platform::Animator>()->object();
    // A row gives a name for the failure text, the place, an action that may be empty, and the
    // condition that marks the moment to break off. Without an action the place alone brings it
    // about.
    const struct {
        const char* until;
        vec3 from;  ///< where it happens to him
        std::function<void()> begin;
        std::function<bool()> happens;
    } lives[] = {
        {"he climbs", {200, 0.05f, 121}, {}, [&] { return him->isClimbing; }},
        {"he is about to climb", {200, 0.05f, 121}, {}, [&] { return him->isPreClimbing; }},
        {"he swims", {200, -1.5f, 700}, {}, [&] { return him->speed < 0.8f * him->maxSpeed; }},
        {"he gasps",
         {200, -1.5f, 700},
         [&] { him->setupInput(4); },
         [&] { return camera.effects.vignette.on && camera.effects.vignette.intensity > 0.35f; }},
        {"he flies", {200, 0, 160}, [&] { him->useJetpack(); }, [&] { return body().position().y > 1.5f; }},
        {"he hangs from a parachute", {200, 8, 160}, {}, [&] { return him->parachuteOpen && move() == "glide"; }},
        {"he lies on his back",
         {200, 0, 160},
         [&] {
             him->impactForce = {0, 0, 9000}, him->hitByVehicle();
         },
         [&] { return him->pelvis->position().y < 0.3f; }},
        {"he gets up", {200, 0, 160}, [&] { him->hitByVehicle(); }, [&] { return move() == "getUp"; }},
        {"he stoops to get in",
         {198, 0, 200},
         [&] { him->selectCar(&car); },
         [&] { return figure.localScale().x < 0.6f; }},
        {"he has died",
         {200, 0, 160},
         [&] { him->makeRagdoll(false); },
         [&] { return !him->isDelayed(&characterInput::restoreChar) && him->pelvis->position().y < 0.3f; }},
    };
    // Skips the walk to the door, so that his current move gets no chance to finish by itself.
    const auto sitIn = [&] {
        run.enterCar(car);
        body().setActive(false);
    };
    // Taken before the first life; a slowdown that stays behind would otherwise lower the measure
    // along with him.
    const float fastest = him->maxSpeed;
    for (const auto& life : lives) {
        SCOPED_TRACE(std::string("in his last life ") + life.until);
        // The wait after it outlasts the step out of the previous round, so that the life begins
        // with him on his feet.
        run.invinsible = true;
        seconds(1.2f);
        putAt(life.from);
        if (life.begin) life.begin();
        ASSERT_TRUE(until(life.happens, 6));
        sitIn();
        seconds(0.5f);
        // Half a second in the car has to be enough to end the effects on screen and the ripples
        // in the water.
        EXPECT_FALSE(camera.effects.vignette.on);
        EXPECT_FALSE(isShown("swimBalkje"));
        EXPECT_TRUE(std::ranges::none_of(scene.all<platform::ParticleSystem>(), [](const auto* drops) {
            return drops->emitting && drops->object().name == "effects/ripples";
        })) << "the water still moves";

        run.exitCar();
        seconds(0.1f);
        EXPECT_EQ(move(), "stepOut");
        EXPECT_GT(layout.findNamed("swimBalkje")->get<platform::Slider>()->value(), 0.9f) << "he is out of breath";
        EXPECT_LT(std::abs(platform::angleBetween(body().angles().y, car.angles().y)), 30);
        EXPECT_GT(figure.localScale().x, 0.9f);
        EXPECT_TRUE(body().findTagged("parachuteLocation")->children().empty());
        EXPECT_EQ(camera.get<cameraScript>()->mainCar, &body());
        seconds(1.5f);
        EXPECT_EQ(move(), "run");
        EXPECT_EQ(body().layer(), character);
        EXPECT_NEAR(body().position().y, 0.05f, 0.1f);
        EXPECT_GT(glm::dot(him->pelvis->up(), vec3(0, 1, 0)), 0.8f) << "he leans";
        const vec3 before = body().position();
        seconds(0.5f);
        const vec3 way = body().position() - before;
        EXPECT_NEAR(glm::length(way), fastest / 2, 0.4f);
        // More than 0.95 means that he runs within about 18 degrees of where he looks.
        EXPECT_GT(glm::dot(platform::normalized(way), body().forward()), 0.95f) << "he doesn't run where he looks";

        const float yaw = body().angles().y;
        // A touch held near the right edge of the screen has to turn him by more than 45 degrees
        // to the right.
        const vec2 right(0.9f * engine.device.screenWidth(), 100);
        engine.input.touch(0, platform::TouchPhase::began, right);
        seconds(0.25f);
        engine.input.touch(0, platform::TouchPhase::ended, right);
        seconds(0.05f);
        EXPECT_GT(platform::angleBetween(yaw, body().angles().y), 45) << "he can't be steered";
        him->hitByVehicle();
        EXPECT_TRUE(him->characterDisabled) << "nothing hurts him";
        ASSERT_TRUE(until([&] { return !him->characterDisabled; }, 4));
        putAt({200, 0.05f, 121});
        EXPECT_TRUE(until([&] { return him->isClimbing; }, 2)) << "he can't climb";
        // Moves him into the water in the middle of a climb, which must end there and give him
        // back his turning.
        putAt({200, -1.7f, 700});  // and falls into the water
        seconds(0.2f);
        EXPECT_TRUE(him->canTurn && !him->isClimbing);
        // One more ride ends the swim, so that the next life starts from a fresh exit.
        sitIn();
        run.exitCar();
    }
}

TEST_F(Avatar, RocksFallAboutHimAsLongAsHeWalks) {
    auto& thrower = *body().get<rockThrower>();
    // Counts the rocks that appear within a time. A rock is destroyed as soon as it is seen, so it
    // is counted once and its height and direction are those it was thrown with: from over 5 units
    // above him, within about 26 degrees of the line to him.
    const auto fallen = [&](float time) {
        int rocks = 0;
        ground.run(time, 60, [&] {
            for (auto* rock : scene.all<rockScript>()) {
                ++rocks;
                EXPECT_GT(rock->object().position().y, body().position().y + 5);
                const vec3 way = platform::normalized(body().position() - rock->object().position());
                EXPECT_GT(glm::dot(platform::normalized(rock->get<platform::RigidBody>()->velocity()), way), 0.9f);
                rock->object().destroy();
            }
            return false;
        });
        return rocks;
    };
    thrower.switchOn(true);
    // Five to seven rocks in 20 seconds, so one in about three to four seconds.
    const int usual = fallen(20);
    EXPECT_GE(usual, 5);
    EXPECT_LE(usual, 7);
    // Switching off has to end the old series; if it went on beside the new one, there would be 10
    // to 14.
    thrower.switchOn(false);
    thrower.switchOn(true);
    EXPECT_LE(fallen(20), 7) << "twice as many";
    // Six seconds would bring at least one rock at the usual pace, so none means that the throwing
    // rests with his body.
    body().setActive(false);
    EXPECT_EQ(fallen(6), 0);
}

TEST_F(Avatar, NoRockOfHisOwnPushesHim) {
    seconds(1);
    // As he doesn't run, moving more than 0.1 units would mean that something pushed him.
    him->switchOn(false);  // he stands
    const vec3 place = body().position();
    body().get<rockThrower>()->switchOn(true);
    seconds(2);
    EXPECT_LT(glm::distance(body().position(), place), 0.1f);
}

// Calls the animation's handlers directly. A stroke has to be heard and to count for both the main
// and the side quest, and a shot has to reach the match.
TEST_F(Avatar, HisStrokesAreHeardAndCountedAndInAMatchHisShots) {
    auto& moves = *body().getInChildren<animatorScript>();
    moves.playSound("water");
    EXPECT_TRUE(isHeard(engine, "swim"));
    EXPECT_EQ(deeds.deeds[mainQuests::swimSwimSwim], 1);
    EXPECT_EQ(deeds.progress[sideQuests::swimmingStrokes], 1);
    auto& match = ToldMatch::in(scene);
    moves.shootMP();
    EXPECT_EQ(match.told, std::vector<std::string>{"shoots"});
    // The same calls on another player's figure must add neither a shot nor a stroke, so both
    // numbers stay at 1.
    moves.royaleNotMine = true;  // another player's
    moves.shootMP();
    moves.playSound("water");
    EXPECT_EQ(match.told.size(), 1u);
    EXPECT_EQ(deeds.progress[sideQuests::swimmingStrokes], 1);
}

}  // namespace

}  // namespace game
