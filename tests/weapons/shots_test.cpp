#include "weapons/apacheRocket.h"
#include "weapons/blackHoleScript.h"
#include "weapons/bulletScript.h"
#include "weapons/canonBallScript.h"
#include "weapons/launch.h"
#include "weapons/rockScript.h"
#include "weapons/victim.h"

namespace {

using Shots = WeaponTest;
using platform::RigidBody;

TEST_F(Shots, RocketsFollowTheirTargetPastWhoeverFiresThem) {
    Victim& helicopter = put("copParent", vec3(0));
    Victim& car = put("mainCar", {5, 0, 13});
    drive(car);
    helicopter.object().get<RigidBody>()->setVelocity({0, 0, 5});
    car.object().get<RigidBody>()->setVelocity({-4, 0, 0});
    platform::Ref<SceneObject> rocket =
        game::launch(engine.resources.load("weapons/rocket"), helicopter.object(), vec3(0), platform::noRotation,
                     game::speedAlongNose(helicopter.object()),
                     [&](SceneObject& fired) { fired.get<game::apacheRocket>()->target = car.object(); });
    ASSERT_TRUE(rocket);
    ASSERT_TRUE(until([&] { return !rocket; }, 3));
    EXPECT_GE(car.damage, 500) << "a direct hit";
    EXPECT_LT(helicopter.damage, 500) << "no more than the blast";
}

TEST_F(Shots, RocketsOfOneSalvoPassThroughEachOther) {
    std::vector<platform::Ref<SceneObject>> salvo;
    for (const float side : {-1.0f, 1.0f}) {
        SceneObject* rocket =
            scene().spawn(engine.resources.load("weapons/rocket"), {side, 0, 0}, platform::yawRotation(-90 * side));
        rocket->get<RigidBody>()->setVelocity({-10 * side, 0, 0});
        salvo.emplace_back(rocket);
    }
    seconds(0.5f);
    for (const auto& rocket : salvo) EXPECT_TRUE(rocket);
}

TEST_F(Shots, EndByThemselvesWhereTheyMeetNobody) {
    for (const auto& [path, lasts] : {std::pair{"alienRocket", 2.0f}, {"bullet", 2.0f}, {"rock", 3.0f}}) {
        platform::Ref<SceneObject> fired = scene().spawn(engine.resources.load("weapons/" + std::string(path)));
        seconds(lasts - 0.5f);
        EXPECT_TRUE(fired) << path;
        seconds(1);
        EXPECT_FALSE(fired) << path;
    }
}

/// Beside what the blast does to both.
TEST_F(Shots, HitThePlayersVehicleLessThanOthers) {
    for (const auto& [path, less] : {std::pair{"rocket", 500}, {"spinningRocket", 200}}) {
        const Victim &own = put("trafficParent", {0, 0, 4}), &other = put("trafficParent", {50, 0, 4});
        game::gameManager& run = drive(own);
        for (const float x : {0.0f, 50.0f}) {
            SceneObject& fired = *scene().spawn(engine.resources.load("weapons/" + std::string(path)), {x, 0, 0});
            fired.get<RigidBody>()->setVelocity({0, 0, 20});
            seconds(0.5f);
        }
        EXPECT_NEAR(other.damage - own.damage, less, 5) << path;
        run.object().destroy();
        own.object().destroy();
        other.object().destroy();
        frames(1);
    }
}

TEST_F(Shots, ABlackHolePullsAllButWhoeverFiredIt) {
    const Victim &own = put("mainCar", {3, 0, 0}), &police = put("copParent", {-3, 0, 0});
    scene().spawn(engine.resources.load("weapons/blackHole"))->get<game::blackHoleScript>()->shotBy = own.object();
    seconds(0.2f);
    EXPECT_TRUE(isPushed(police));
    EXPECT_FALSE(isPushed(own));
}

TEST_F(Shots, AMineOfTheAliensPullsNobodyButThePlayer) {
    const Victim &own = put("mainCar", {4, 0, 0}), &police = put("copParent", {-4, 0, 0});
    drive(own);
    const SceneObject& mine = *scene().spawn(engine.resources.load("weapons/alienMine"));
    seconds(0.1f);
    EXPECT_LT(own.object().get<RigidBody>()->velocity().x, -0.1f);
    EXPECT_FALSE(isPushed(police));
    EXPECT_TRUE(until([&] { return !mine.isActive(); }, 3)) << "it bursts once he is there";
    EXPECT_GT(own.damage, 0);
}

TEST_F(Shots, BulletsOfThePoliceHitNobodyButThePlayer) {
    struct Case {
        const char* tag;
        bool isPlayers, byMain;
        int damage;
    };
    const Case cases[] = {{"trafficParent", false, false, 0},
                          {"trafficParent", false, true, 100},
                          {"copParent", true, false, 100},
                          {"yacht", false, false, 5}};
    for (size_t i = 0; i < std::size(cases); ++i) {
        const Case& c = cases[i];
        const vec3 place(20.0f * static_cast<float>(i), 0, 0);
        const Victim& victim = put(c.tag, place + vec3(0, 0, 5));
        game::gameManager& manager = drive(victim);
        if (!c.isPlayers) manager.carPlayer = nullptr;
        platform::Ref<SceneObject> bullet =
            scene().spawn(engine.resources.load("weapons/bullet"), place, platform::noRotation,
                          [&](SceneObject& fired) { fired.get<game::bulletScript>()->byMain = c.byMain; });
        bullet->get<RigidBody>()->setVelocity({0, 0, 20});
        seconds(0.5f);
        EXPECT_FALSE(bullet);
        EXPECT_EQ(victim.damage, c.damage) << c.tag;
        manager.object().destroy();
    }
}

TEST_F(Shots, ShellsHurtThePlayersOwnCarAndOnlyPushOthers) {
    const Victim &own = put("mainCar", {0, 0, 5}), &taken = put("trafficParent", {50, 0, 5});
    drive(taken);
    for (const Victim* victim : {&own, &taken})
        scene()
            .spawn(engine.resources.load("weapons/cannonBall"), victim->object().position() - vec3(0, 0, 5))
            ->get<RigidBody>()
            ->setVelocity({0, 0, 20});
    seconds(0.5f);
    EXPECT_EQ(own.damage, 200);
    EXPECT_EQ(taken.damage, 0);
    EXPECT_TRUE(isPushed(taken));

    const Victim& tank = put("copParent", {100, 0, 5}, true);
    SceneObject& shell = *scene().spawn(engine.resources.load("weapons/cannonBall"), {100, 0, 0});
    shell.get<game::canonBallScript>()->byTank = true;  // the player fights tanks in one
    shell.get<RigidBody>()->setVelocity({0, 0, 20});
    seconds(0.5f);
    EXPECT_GT(tank.damage, 1000);
}

TEST_F(Shots, OilDropsGoOffUnderAnybodyButThePlayer) {
    const Victim &police = put("copParent", {0, 0, 3}), &player = put("mainCar", {50, 0, 3});
    drive(player);
    for (const Victim* victim : {&police, &player})
        scene()
            .spawn(engine.resources.load("weapons/oilDrop"), victim->object().position() - vec3(0, 0, 3))
            ->get<RigidBody>()
            ->setVelocity({0, 0, 10});
    seconds(0.5f);
    EXPECT_GT(police.damage, 0);
    EXPECT_EQ(player.damage, 0);

    const Victim& beside = put("copParent", {53, 0, 3});
    scene().spawn(engine.resources.load("weapons/oilDrop"), beside.object().position());
    seconds(0.2f);
    EXPECT_GT(beside.damage, 0);
    EXPECT_EQ(player.damage, 0) << "nor does the blast hurt him";
}

TEST_F(Shots, BombsOfALineAllStrikeTheGround) {
    engine.physics.gravity = {0, -9.81f, 0};
    scene().make("ground").add<platform::BoxCollider>(vec3(100, 1, 100), vec3(0, -0.5f, 0));
    std::vector<platform::Ref<SceneObject>> bombs;
    for (int i = 0; i < 6; ++i) {
        bombs.emplace_back(scene().spawn(engine.resources.load("weapons/bomb"), {0, 16, 2.0f * static_cast<float>(i)}));
        seconds(0.2f);
    }
    const auto isOver = [&] { return std::ranges::none_of(bombs, [](const auto& bomb) { return bool(bomb); }); };
    EXPECT_TRUE(until(isOver, 2)) << "the blast of the first must not throw the others up again";
}

TEST_F(Shots, RocksBurstOnThePoliceButNotOnThePlayer) {
    const Victim &police = put("copParent", {0, 0, 3}), &player = put("mainCar", {50, 0, 3});
    drive(player);
    for (float x : {0.0f, 50.0f}) {
        platform::Ref<SceneObject> rock = scene().spawn(engine.resources.load("weapons/rock"), {x, 0, 0});
        rock->get<RigidBody>()->setVelocity({0, 0, 10});
        seconds(1);
        EXPECT_EQ(rock.exists(), x > 0);
        seconds(2.5f);
        EXPECT_FALSE(rock) << "bursts by itself after a while";
    }
    EXPECT_GT(police.damage, 0);
}

}  // namespace
