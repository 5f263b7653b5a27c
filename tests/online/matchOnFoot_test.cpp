#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "avatar/setupPerson.h"
#include "emptyStreets.h"
#include "matchFixture.h"
#include "online/scoreParticles.h"
#include "platform/animation/animator.h"
#include "platform/physics/characterController.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/camera.h"
#include "platform/render/particleSystem.h"
#include "police/copsManager.h"

using namespace game;
using platform::Key;

namespace {

/// By keys, people on foot stand until one is held.
class MatchOnFoot : public MatchTest {
protected:
    void getOut(size_t player) {
        games[player]->input.pressKey(Key::w);
        frames(2);
        games[player]->input.releaseKey(Key::w);
        frames(1);
        run(player).exitCar();
        police(player).disableActiveCops();
        auto& character = *run(player).playerCharacter;
        character.setPosition(character.position() + run(player).carPlayer->forward() * 12.0f);  // onto the free street
    }
    /// Whether a car of that speed knocks him down in so many seconds.
    bool isRunDown(size_t player, float speed, float time) {
        SceneObject& car = *run(player).carPlayer;
        car.setPosition(placeOf(player) - car.forward() * 3.5f);
        return until(
            [&] {
                car.get<platform::RigidBody>()->setVelocity(car.forward() * speed);
                return run(player).playerCharacter->get<characterInput>()->characterDisabled;
            },
            time);
    }
};

}  // namespace

/// The car goes on meanwhile.
TEST_F(MatchOnFoot, WhoeverLeavesARollingCarStandsBehindItAtOnce) {
    host.weather.delay = 0.1;
    startMatch(4);
    leaveAlone();
    const size_t driver = wantedPlayer(), witness = (driver + 1) % 4;  // whose street is free
    games[driver]->input.pressKey(Key::upArrow);
    run(driver).carPlayer->get<platform::RigidBody>()->setVelocity(run(driver).carPlayer->forward() * 40.0f);
    seconds(0.5f);
    run(driver).exitCar();
    const SceneObject& seen = *match(witness).getCharacterWithUserID(userID(driver));
    ASSERT_TRUE(until([&] { return seen.isActive(); }, 1));
    const vec3 place = placeOf(driver);
    EXPECT_LT(glm::distance(place, seen.position()), glm::distance(place, run(driver).carPlayer->position()) / 2);
}

TEST_F(MatchOnFoot, AParachuteOpensForEverybody) {
    startMatch(4);
    leaveAlone();
    run(1).exitCar();
    run(1).playerCharacter->setPosition(placeOf(1) + vec3(0, 8, 0));
    const auto& seen = *match(0).getCharacterWithUserID(userID(1))->get<characterInput>();
    EXPECT_TRUE(until([&] { return seen.parachuteOpen; }, 1)) << "he hangs in the air";
    EXPECT_TRUE(until([&] { return !seen.parachuteOpen; }, 4));
}

TEST_F(MatchOnFoot, OnlyACarThatMovesKnocksAPlayerDown) {
    startMatch(4);
    leaveAlone();
    emptyStreets(run(1));
    getOut(1);
    EXPECT_FALSE(isRunDown(1, 1, 3));
    EXPECT_TRUE(isRunDown(1, 5, 3));
}

/// Nothing hurts him for a second.
TEST_F(MatchOnFoot, ACarPushesNobodyAlongWhoHasJustGotOut) {
    startMatch(4);
    leaveAlone();
    emptyStreets(run(1));
    getOut(1);
    EXPECT_TRUE(isRunDown(1, 5, 1.5f));
}

/// He has run to it as it stood.
TEST_F(MatchOnFoot, ACarThatStartsOffKnocksDownWhoeverIsInItsWay) {
    startMatch(4);
    leaveAlone();
    getOut(1);
    seconds(2);  // nothing hurts him as he gets out
    SceneObject& runner = *run(1).playerCharacter;
    const vec3 ahead = run(2).carPlayer->forward();
    runner.setPosition(placeOf(2) + ahead * 4.0f);
    const auto falls = [&] {
        runner.get<platform::CharacterController>()->move(ahead * -0.1f);
        return runner.get<characterInput>()->characterDisabled;
    };
    EXPECT_FALSE(until(falls, 1));
    games[2]->input.pressKey(Key::upArrow);
    EXPECT_TRUE(until(falls, 2)) << "it pushes him along";
}

/// Police players shoot whoever is wanted as they run beside him. He falls, his role stays there, and he comes back
/// whole, as police.
TEST_F(MatchOnFoot, PoliceOnFootShootAWantedPlayerWhoComesBackAsPolice) {
    startMatch(4);
    size_t prey = 0;
    while (!roles(0).isWanted(userID(prey))) ++prey;
    const size_t hunter = (prey + 1) % 4;
    const std::string lost = userID(prey);
    for (size_t game : {prey, hunter}) {  // nobody else may run him over or arrest him
        emptyStreets(run(game));
        scene(game).find<sharedSettings>("gameSettings")->disableLocalCops = true;
        getOut(game);
    }
    frames(60);
    const SceneObject& witness = *match(hunter).getCharacterWithUserID(lost);
    const vec3 place = witness.position();
    for (float time = 0; time < 6; time += frameTime, frames(1))  // nobody is shot in the first moments of his role
        ASSERT_LT(glm::distance(witness.position(), place), 0.3f) << "he doesn't stand still for the others";
    auto& officer = *run(hunter).playerCharacter;
    const auto* body = officer.getInChildren<platform::Animator>();
    const auto fastest = [&](size_t player) { return run(player).playerCharacter->get<characterInput>()->maxSpeed; };
    const float asPolice = fastest(hunter);
    EXPECT_GT(asPolice, fastest(prey)) << "he always gets away";
    ASSERT_TRUE(run(prey).playerCharacter->isActive());
    const auto sparkles = [&](size_t player) { return run(player).get<scoreParticles>()->sparks->emitting; };
    EXPECT_TRUE(sparkles(prey));
    EXPECT_FALSE(sparkles(hunter));
    EXPECT_LT(glm::distance(run(prey).get<scoreParticles>()->sparks->object().position(), placeOf(prey)), 1);

    const auto* copy = match(prey).getCharacterWithUserID(userID(hunter))->getInChildren<platform::Animator>();
    float pace = 0, paceSeen = 0;
    bool hasAimed = false;
    games[hunter]->input.pressKey(Key::w);
    const bool isShot = until(
        [&] {
            if (glm::distance(placeOf(hunter), placeOf(prey)) > 4)
                officer.setPosition(placeOf(prey) - officer.forward() * 4.0f);
            hasAimed |= body->state() == "hunt";
            pace = std::max(pace, body->value("Speed"));
            paceSeen = std::max(paceSeen, copy->value("Speed"));
            return run(prey).isGameOver;
        },
        12);
    EXPECT_TRUE(hasAimed);
    EXPECT_NEAR(paceSeen, pace, 0.5f) << "his legs move otherwise for the others";
    ASSERT_TRUE(isShot);
    EXPECT_TRUE(until([&] { return !roles(0).isWanted(lost) && !roles(1).isWanted(lost); }, 3));
    EXPECT_EQ(witness.get<setupPerson>()->royaleHealth, 0);

    // The hunter runs over it, and loses it again where nobody is.
    ASSERT_TRUE(until([&] { return sparkles(hunter) && !sparkles(prey); }, 3));
    games[hunter]->input.releaseKey(Key::w);
    match(hunter).dropWanted(userID(hunter), placeOf(hunter) + vec3(0, 0, 12));

    ASSERT_TRUE(until([&] { return !run(prey).isGameOver; }, 8));
    EXPECT_FALSE(scene(prey).find<platform::Camera>("MainCamera")->effects.vignette.on) << "it stays dark around him";
    EXPECT_TRUE(until([&] { return witness.get<setupPerson>()->royaleHealth == 1; }, 3))
        << "he is dead for the others for good";
    EXPECT_FALSE(witness.isActive()) << "his body still lies there, and all hunt it when he is wanted again";
    getOut(prey);
    frames(2);
    EXPECT_EQ(fastest(prey), asPolice);
    const vec3 stood = placeOf(prey);
    games[prey]->input.pressKey(Key::w);
    seconds(1);
    games[prey]->input.releaseKey(Key::w);
    EXPECT_GT(glm::distance(placeOf(prey), stood), 3) << "he is rooted to where he got out";

    // A car runs him over, for all to see, as a role falls on him: it is his when he gets up.
    officer.setPosition(placeOf(prey) + vec3(3, 0, 0));
    seconds(1);  // until he sees him
    auto& fallen = *run(prey).playerCharacter->get<characterInput>();
    EXPECT_TRUE(until([&] { return fallen.hitByVehicle(), fallen.characterDisabled; }, 5));
    frames(10);
    EXPECT_TRUE(witness.get<characterInput>()->characterDisabled) << "the others see him stand";
    run(hunter).isGameOver = true;  // the witness waits for a new car himself
    const SceneObject* role = scene(prey).findTagged("wantedItem");
    ASSERT_TRUE(role);
    ASSERT_FALSE(match(prey).isCurrentlyWanted());
    fallen.object().setPosition(role->position());
    EXPECT_TRUE(until([&] { return match(prey).isCurrentlyWanted(); }, 10)) << "he lies in it";
    EXPECT_TRUE(until([&] { return !witness.get<characterInput>()->characterDisabled; }, 4))
        << "he lies there for good";
    run(hunter).isGameOver = false;
    frames(2);

    // An officer needs no car: the next one rolls to where he stands, and another one somewhat later.
    const auto callsCar = [&] {
        frames(2);  // until his key shows
        games[hunter]->input.pressKey(Key::space);
        const bool comes = until([&] { return run(hunter).isInVehicle(); }, 2);
        games[hunter]->input.releaseKey(Key::space);
        return comes;
    };
    const vec3 stands = placeOf(hunter);
    ASSERT_TRUE(callsCar());
    EXPECT_LT(glm::distance(placeOf(hunter), stands), 3);
    frames(6);
    EXPECT_GT(glm::distance(placeOf(hunter), stands), 0.5f) << "it stands";
    getOut(hunter);
    EXPECT_FALSE(callsCar()) << "they come as fast as he calls";
    seconds(9);
    EXPECT_TRUE(callsCar()) << "it was the last one";
}
