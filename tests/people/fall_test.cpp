/*
 * Knocks people down, pushes them and drives cars into them in a real engine, and checks when they
 * lie, how far they go and when they stand again. The fixture lays a road and puts persons on it;
 * a test then sets off the fall, by makeRagdoll() or by a car, and lets time run with pass(). What
 * it judges by is mostly characterDisabled, which is true while somebody is down, and the place of
 * his hips. The waits within a test add up, so changing one of them moves all the later checks.
 */
#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "content/content.h"
#include "people/impactReceiver.h"
#include "people/person.h"
#include "platform/engine.h"
#include "platform/physics/characterController.h"
#include "platform/physics/physics.h"
#include "platform/render/camera.h"
#include "run/gameManager.h"
#include "run/playerHearts.h"

using namespace game;

namespace {

const std::string pedestrian = "building modules/level1/region0/peasants/0", officer = "officers/police/0",
                  zombie = "gebieden/zombieItems/zombieMan";

struct FallTest : testing::Test {
    Engine engine;

    FallTest() {
        content::addContent(engine);
        // 2 high around y = -1, so the surface is at 0, from which the heights in the tests are
        // counted.
        engine.scene.make("road").add<platform::BoxCollider>(vec3(400, 2, 400), vec3(0, -1, 0));
    }
    // The path must lead to something with a person on its topmost object, as the result is
    // dereferenced unchecked.
    person& stand(const std::string& path, const vec3& place = vec3(0)) {
        return *engine.scene.spawn(engine.resources.load(path), place, platform::noRotation)->get<person>();
    }
    /// The player on foot in a run that can't end, and a camera from which he is seen.
    person& standPlayer() {
        auto& run = engine.scene.makeTagged("gameManager").add<gameManager>();
        run.object().add<playerHearts>();
        run.Person = false;
        run.invinsible = true;
        run.playerCharacter = engine.scene.spawn(engine.resources.load("people/player"));
        run.playerCharacter->setActive(true);
        SceneObject& eye = engine.scene.make("eye");
        eye.setPose({0, 20, 0}, platform::rotationOf(90, 0));
        eye.add<platform::Camera>();
        return *run.playerCharacter->get<person>();
    }
    void pass(float seconds) {
        // The small margin keeps rounding from adding a step: pass(0.1f) is five frames of 0.02 s,
        // not six.
        for (float time = 0; time < seconds - 0.001f; time += 0.02f) engine.frame(0.02f);
    }
    // Tells standing from lying: the tests expect the hips at about 0.4 when he is up and below
    // 0.37 when he is down.
    static vec3 hips(person& who) { return who.object().findTagged("pelvis", true)->position(); }
};

}  // namespace

TEST_F(FallTest, WhoeverIsKnockedDownLiesAndGetsUpInHisTime) {
    const struct {
        std::string path;
        // Both count from the start of the fall, so the second wait is only the difference: 0.9 s
        // and then 1.2 s for the pedestrian.
        float lies, upAgain;  // s
    } all[] = {{pedestrian, 0.9f, 2.1f}, {officer, 1.9f, 3.2f}};
    for (const auto& [path, lies, upAgain] : all) {
        SCOPED_TRACE(path);
        person& who = stand(path);
        // The second round shows that he can fall again after getting up. He goes back to the
        // origin first, because the check on flying measures from there.
        for (int fall = 0; fall < 2; ++fall) {
            who.object().setPosition({0, 0, 0});
            pass(0.1f);
            who.makeRagdoll(false);
            pass(lies);
            EXPECT_TRUE(who.characterDisabled);
            EXPECT_LT(hips(who).y, 0.37f) << "he stands like a statue";
            EXPECT_LT(glm::length(hips(who)), 1.5f) << "he flies";
            pass(upAgain - lies);
            EXPECT_FALSE(who.characterDisabled);
            EXPECT_NEAR(who.object().position().y, 0, 0.05f) << "he stands above the ground, or in it";
            EXPECT_NEAR(hips(who).y, 0.4f, 0.05f);
        }
        who.object().destroy();
    }
}

TEST_F(FallTest, WhoeverIsPushedAsideStopsAgain) {
    person& player = standPlayer();
    player.object().get<characterInput>()->cowboyEvent = true;  // stands still
    player.get<impactReceiver>()->addImpact({0, 0, 1}, 35);     // by a car at 7 units/s
    pass(1.5f);
    // The lower bound shows that the push moved him at all, the upper one that it died away.
    EXPECT_GT(player.object().position().z, 1);
    EXPECT_LT(player.object().position().z, 4);
}

TEST_F(FallTest, HitAgainOnlyAnOfficerLiesLonger) {
    // Hits come at 0 and 0.8 s. At 2.1 s the pedestrian is up, just as after a single hit. The
    // officer would be up by 3.2 s after one, but still lies at 3.5 s; counted from the second hit
    // he is due by 4.0 s, and at 4.2 s he stands. The 5 units between them keep their falls apart.
    person &walker = stand(pedestrian), &policeman = stand(officer, {5, 0, 0});
    for (person* who : {&walker, &policeman}) who->makeRagdoll(false);
    pass(0.8f);
    for (person* who : {&walker, &policeman}) who->makeRagdoll(false);
    pass(1.3f);
    EXPECT_FALSE(walker.characterDisabled);
    pass(1.4f);  // without the second hit he would stand by now
    EXPECT_TRUE(policeman.characterDisabled);
    pass(0.7f);
    EXPECT_FALSE(policeman.characterDisabled);
}

TEST_F(FallTest, AFistSendsHimAway) {
    person& who = stand(pedestrian);
    // The force has to be there before makeRagdoll(), which starts the fall.
    who.impactForce = {0, 0, 4000};
    who.makeRagdoll(true);
    pass(0.9f);
    EXPECT_GT(hips(who).z, 0.8f);
    EXPECT_GT(who.object().findNamed("head")->position().z, hips(who).z + 0.1f) << "he falls towards the fist";
    EXPECT_LT(hips(who).z, 6);
}

TEST_F(FallTest, HisLimbsStayWhereTheyBelong) {
    constexpr const char* limbs[][2] = {{"chest", "pelvis"}, {"head", "chest"},  {"armL", "chest"}, {"armR", "chest"},
                                        {"legL", "pelvis"},  {"legR", "pelvis"}, {"shinL", "legL"}, {"shinR", "legR"}};
    person& who = stand(officer);
    pass(0.1f);
    const auto gap = [&](const char* const* limb) {
        return glm::distance(who.object().findNamed(limb[0])->position(), who.object().findNamed(limb[1])->position());
    };
    std::vector<float> before;
    // Taken while he still stands: the distances that the fall must keep to within 0.04.
    for (const auto& limb : limbs) before.push_back(gap(limb));
    const SceneObject &arm = *who.object().findNamed("armL"), &chest = *who.object().findNamed("chest");
    float swings = 0;  // degrees
    who.impactForce = {3000, 0, 3000};
    who.makeRagdoll(true);
    for (int moment = 0; moment < 15; ++moment) {
        pass(0.1f);
        // The angle between the upward directions of arm and chest, of which the largest is kept.
        // swings has to be the first argument: if rounding takes the dot product past 1, acos
        // gives NaN, and std::max then returns the first.
        swings = std::max(swings, glm::degrees(std::acos(glm::dot(arm.up(), chest.up()))));
        for (size_t i = 0; i < before.size(); ++i) EXPECT_NEAR(gap(limbs[i]), before[i], 0.04f) << limbs[i][0];
    }
    EXPECT_GT(swings, 40) << "he falls like a plank";
}

TEST_F(FallTest, ACarThrowsThePlayerAndHeGetsUpUnlessTheRunIsOver) {
    person& player = standPlayer();
    player.object().get<characterInput>()->cowboyEvent = true;  // stands still
    // The run that is over must come second, since he stays down after it.
    for (bool isOver : {false, true}) {
        SCOPED_TRACE(isOver);
        player.object().setPosition({0, 0, 0});
        SceneObject* car = engine.scene.spawn(engine.resources.load("cars/extraTraffic"), {0, 0.1f, -8});
        for (int i = 0; i < 60 && !player.characterDisabled; ++i) {
            // Set anew for each frame, so that nothing slows the car on its way. At 16 units/s it
            // covers the 8 units in about 25 frames, well within the 60 allowed.
            car->get<platform::RigidBody>()->setVelocity({0, 0, 16});
            engine.frame(0.02f);
        }
        ASSERT_TRUE(player.characterDisabled);
        engine.scene.find<gameManager>("gameManager")->isGameOver = isOver;
        pass(0.4f);
        EXPECT_GT(hips(player).z, 0.5f) << "he falls against the car";
        EXPECT_LT(hips(player).y, 2.5f) << "he flies";
        // Gone before he is due to get up, so that it can't stand in his way. By the check on
        // characterDisabled 2.6 s have passed since the hit.
        car->destroy();
        pass(2.2f);
        EXPECT_EQ(player.characterDisabled, isOver);
        EXPECT_LT(hips(player).z, 16) << "he flies";
    }
}

TEST_F(FallTest, NobodyOutrunsACarFromBehind) {
    person& player = standPlayer();
    SceneObject& car = *engine.scene.spawn(engine.resources.load("cars/extraTraffic"), {0.3f, 0.1f, -12});
    // 150 frames are 2.5 s, in which the car drives 32.5 units. It starts 12 behind, so he would
    // have to run more than about 8 units/s to stay ahead.
    for (int i = 0; i < 150 && !player.characterDisabled; ++i) {
        car.get<platform::RigidBody>()->setVelocity({0, 0, 13});
        player.object().setRotation(platform::noRotation);
        engine.frame(1 / 60.0f);  // frames between the steps of the physics, in which he could slip away
    }
    EXPECT_TRUE(player.characterDisabled);
}

TEST_F(FallTest, AZombieShamblesUpToThePlayer) {
    auto& run = engine.scene.makeTagged("gameManager").add<gameManager>();
    run.carPlayer = engine.scene.make("car");
    // The zombie goes after carPlayer, here a bare object about 23 units away. It has 21 s in all
    // to come within 2 units, so about 1 unit/s is enough.
    run.carPlayer->setPosition({20, 0, 12});
    person& who = stand(zombie);
    pass(1);
    EXPECT_GT(glm::length(who.object().position()), 3) << "it waits";
    const auto isThere = [&] { return glm::distance(who.object().position(), run.carPlayer->position()) < 2; };
    for (int second = 0; second < 20 && !isThere(); ++second) pass(1);
    EXPECT_TRUE(isThere());
    // Far out of reach, the zombie is expected to switch itself off within 0.1 s.
    run.carPlayer->setPosition({200, 0, 12});
    pass(0.1f);
    EXPECT_FALSE(who.object().isActive());
}

TEST_F(FallTest, AZombieVanishesAndComesBackWhole) {
    person& who = stand(zombie);
    who.makeRagdoll(false);
    pass(1.2f);
    EXPECT_FALSE(who.object().isActive());
    // The same object is used again: moved while it is off, then switched on. Fall and limbs must
    // leave no trace, so the hips are expected at standing height right above the new place.
    who.object().setPosition({3, 0, 0});
    who.object().setActive(true);
    pass(0.4f);
    EXPECT_FALSE(who.characterDisabled);
    EXPECT_NEAR(glm::distance(hips(who), vec3(3, 0.4f, 0)), 0, 0.06f);
    EXPECT_TRUE(who.get<platform::CharacterController>()->isOn()) << "it can't walk any more";
}
