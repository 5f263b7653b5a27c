/*
 * Each test builds its own TestGround with a car on it, usually freezes that car so that distances
 * hold, spawns an opponent at a fixed offset and lets the simulation run. The outcome is read from
 * health, speed or the number of objects in the scene. Where a condition is passed to run, it is
 * asked in each step and ends the run early, and the returned time tells whether it was met.
 */
#include <gtest/gtest.h>

#include "police/copsManager.h"
#include "testTown.h"
#include "vehicles/Boombus.h"
#include "vehicles/healthManager.h"
#include "vehicles/testGround.h"
#include "weapons/apacheRocket.h"
#include "weapons/blackHoleScript.h"
#include "weapons/mijnenManager.h"
#include "weapons/officerWeapon.h"

/// What single vehicles and the streets are armed with, on the test ground.
namespace game {

namespace {

using platform::RigidBody;

// The type is a resource path, so the same helper also spawns army jeeps and officers.
SceneObject& addPolice(TestGround& ground, const char* type, const vec3& place) {
    SceneObject& police = *ground.engine.scene.spawn(ground.engine.resources.load(type), place);
    return police;
}

float speedOf(const SceneObject& object) {
    return glm::length(object.get<RigidBody>()->velocity());
}

TEST(Equipment, TheTankTurnsToThePoliceAndFiresAtThem) {
    TestGround ground(4, 11);
    ground.run(1);
    ground.body().freeze();
    SceneObject& police = addPolice(ground, "police/policeCar", ground.car->position() + vec3(-9, 0, 4));
    // The police car needs time to settle after its spawning; any speed it still had would pass
    // for the effect of the shell.
    ground.run(1.5f);
    ASSERT_LT(speedOf(police), 0.5f) << "stands before the shot";
    float fastest = 0;
    // The condition also keeps the highest speed so far, since a car that was thrown may have
    // slowed down again by the last step.
    ground.run(3, 60, [&] {
        fastest = std::max(fastest, speedOf(police));
        return fastest > 3;
    });
    EXPECT_GT(fastest, 3) << "thrown about by the shell";
}

TEST(Equipment, TheJeepsGunFightsForWhoeverDrives) {
    TestGround ground;
    ground.run(1);
    ground.body().freeze();
    auto& health = *ground.car->get<healthManager>();
    auto& run = *ground.engine.scene.find<gameManager>("gameManager");
    auto& force = ground.engine.scene.makeTagged("copsManager").add<copsManager>();
    force.gameManager = run;
    force.disableCops = true;
    SceneObject& jeep = addPolice(ground, "police/armyJeepOpen", ground.car->position() + vec3(-7, 0, 1));
    // Frozen like the player's car, so that neither drifts out of the line of fire while the gun
    // works.
    jeep.get<RigidBody>()->freeze();
    const int full = health.currentHealth;
    ground.run(4);
    EXPECT_LT(health.currentHealth, full);

    // Only the run's idea of the player's car changes here. The same gun that has just hurt the
    // player's first car must now hurt the police.
    run.carPlayer = jeep;
    SceneObject& police = addPolice(ground, "police/policeCar", jeep.position() + vec3(3, 0, 7));
    ground.run(4);
    // Compared with the maximum because no reading was taken before the gun could fire.
    EXPECT_LT(police.get<healthManager>()->currentHealth, police.get<healthManager>()->maxHealth);
}

TEST(Equipment, OfficersShootStraightAheadAndRocketMenAtAircraft) {
    TestGround ground;
    ground.run(1);
    ground.body().freeze();
    auto& health = *ground.car->get<healthManager>();
    const int full = health.currentHealth;
    SceneObject& officer = addPolice(ground, "officers/swat/0", ground.car->position() + vec3(-6, 0, 0));
    // He stands 6 units off on the negative x side, and a yaw of 90 degrees turns him towards the
    // car. The bullet goes where he faces, as no target is set.
    officer.setRotation(platform::yawRotation(90));
    officer.get<officerWeapon>()->shootBullet();
    ground.run(1);
    EXPECT_EQ(health.currentHealth, full - officer.get<officerWeapon>()->damage);

    SceneObject& rocketMan = addPolice(ground, "officers/rocketMan/0", ground.car->position() + vec3(-8, 0, 5));
    rocketMan.get<officerWeapon>()->target = *ground.car;
    auto rockets = [&] { return ground.engine.scene.all<apacheRocket>().size(); };
    // The run lasts its full 6 s only if no rocket appears, so a result above 5.9 means that none
    // was fired although the car is his target.
    EXPECT_GT(ground.run(6, 60, [&] { return rockets() > 0; }), 5.9f) << "never at a car";
    // Nothing but the tag changes, so it is the tag that makes the rocket man fire at the same
    // object.
    ground.car->setTag("helicopter");
    EXPECT_LT(ground.run(6, 60, [&] { return rockets() > 0; }), 5.9f);
}

TEST(Equipment, TheTimeMachineThrowsItsPursuersOff) {
    TestGround ground(3, 3);
    ground.run(1);
    auto& film = ground.engine.scene.findTagged("MainCamera")->get<platform::Camera>()->effects;
    const bool wasOld = film.oldFilm.on;
    int jumps = 0;
    bool isOld = wasOld;
    SceneObject& police = addPolice(ground, "police/policeCar", {40, 0.3f, 24});
    SceneObject& ahead = addPolice(ground, "police/policeCar", {44, 0.3f, 37});
    float lifted = 0, liftedAhead = 0;
    ground.place({40, 0.3f, 30}, 0, 34);
    for (int i = 0; i < 300; ++i) {  // 5 s at full speed, with the police right behind
        // Set anew in every step, so that neither friction nor a bump takes the car below the
        // speed at which it jumps.
        ground.body().setVelocity(ground.car->forward() * 34.0f);
        // Until the first jump both police cars are carried along, one 7 units behind and one
        // ahead to the side. From then on they are left alone, so that the blast can move them.
        if (jumps == 0) {
            police.setPosition(ground.car->position() - ground.car->forward() * 7.0f);
            ahead.setPosition(ground.car->position() + vec3(4, 0, 7));
            // Clears what speed it has gathered, so that only a push from the blast can show up as
            // a rise.
            ahead.get<RigidBody>()->setVelocity(vec3(0));
        }
        ground.run(1.0f / 60);
        liftedAhead = std::max(liftedAhead, ahead.get<RigidBody>()->velocity().y);
        // The old film look flips with each jump, so a change against the last known state counts
        // as one: at 1.2 s and at 4.4 s. Another 3.2 s would end after the 5 s of this loop.
        if (film.oldFilm.on != isOld) ++jumps, isOld = film.oldFilm.on;
        lifted = std::max(lifted, police.get<RigidBody>()->velocity().y);
    }
    EXPECT_EQ(jumps, 2) << "one after 1.2 s, the next one 3.2 s later";
    EXPECT_GT(lifted, 5);
    EXPECT_LT(liftedAhead, 3) << "the blast is behind it";
}

TEST(Equipment, TheBusSurvivesItsOwnDynamite) {
    TestGround ground(3, 7);
    ground.run(1);
    ground.body().freeze();
    SceneObject& traffic = *ground.engine.scene.spawn(ground.engine.resources.load("police/policeSUV"),
                                                      ground.car->position() + vec3(4, 0, 0));
    ground.run(1);
    const int full = traffic.get<healthManager>()->currentHealth;
    ground.car->get<vehicleController>()->stopTheCar = true;  // he was to be arrested
    // The explosion must also clear the flag set just above, hurt the neighbour by more than 500
    // and leave the bus whole.
    ground.car->getInChildren<Boombus>()->explodeBus();
    ground.run(3);
    EXPECT_FALSE(ground.car->get<vehicleController>()->stopTheCar);
    EXPECT_LT(traffic.get<healthManager>()->currentHealth, full - 500);
    EXPECT_FALSE(ground.car->get<healthManager>()->destroyed);
}

TEST(Equipment, MinesLieWhereTheArmyOrTheAliensHunt) {
    TestGround ground;
    auto& map = ground.engine.scene.make("town").add<TestTown>();
    auto& mines = ground.engine.scene.make("streets").add<mijnenManager>();
    mines.armyMine = ground.engine.resources.load("weapons/mine");
    mines.alienMine = ground.engine.resources.load("weapons/alienMine");
    mines.armyMineAmount = mines.alienMineAmount = 40;
    ground.run(0.1f);
    // Below level 9 nobody lays mines, at 9 the army does, and at 10 the aliens do so in its place
    // rather than beside it.
    for (const auto& [level, army, aliens] :
         {std::tuple{1, false, false}, {6, false, false}, {9, true, false}, {10, false, true}}) {
        SCOPED_TRACE(level);
        map.wantedLevel = level;
        // The two remainders run through all 20 cells of a 4 by 5 block, and 200 rounds visit each
        // of them ten times.
        for (int n = 0; n < 200; ++n) mines.onCell(map, {5 + n % 4, 3 + n % 5});
        int byArmy = 0, byAliens = 0;
        for (SceneObject* mine : ground.engine.scene.allTagged("mine")) {
            // The two kinds share the tag "mine"; the black hole script tells the aliens' ones
            // apart.
            ++(mine->get<blackHoleScript>() ? byAliens : byArmy);
            // Switched off once counted, so that the next level starts with no mines in play.
            mine->setActive(false);
        }
        EXPECT_EQ(byArmy > 0, army);
        EXPECT_EQ(byAliens > 0, aliens);
    }
}

TEST(Equipment, MinesComeFromTheirPoolAndGoBackToIt) {
    TestGround ground;
    SceneObject& streets = ground.engine.scene.make("streets");
    auto& mines = streets.add<mijnenManager>();
    mines.armyMine = ground.engine.resources.load("weapons/mine");
    mines.alienMine = ground.engine.resources.load("weapons/alienMine");
    ground.run(0.5f);
    // Counts active objects only, so that a mine which has been switched off doesn't pass for one
    // lying in the street.
    auto laid = [&] {
        int count = 0;
        for (SceneObject* object : ground.engine.scene.allTagged("mine")) count += object->isActive();
        return count;
    };
    const vec3 car = ground.car->position();
    // One more than armyMineAmount is asked for, 3 units apart, and the number lying there must
    // still stop at that amount.
    for (int i = 0; i <= mines.armyMineAmount; ++i) mines.placeMineAt(car.x + 6, car.z + 3 * static_cast<float>(i));
    ground.run(0.1f);
    EXPECT_EQ(laid(), mines.armyMineAmount);

    const int health = ground.car->get<healthManager>()->currentHealth;
    // At 12 units per second the car covers 5.4 units in 0.45 s. From 6 units before the first
    // mine its nose gets there, while the second, 9 units away, stays out of reach.
    ground.place({car.x + 6, 0.3f, car.z - 6}, 0, 12);
    ground.run(0.45f);
    EXPECT_EQ(laid(), mines.armyMineAmount - 1) << "it drove onto the first";
    EXPECT_LT(ground.car->get<healthManager>()->currentHealth, health);
    // No blast is needed for the rest: once the car is 120 units further along, the remaining
    // mines are withdrawn.
    ground.place({car.x, 0.3f, car.z + 120}, 0);
    ground.run(0.1f);
    EXPECT_EQ(laid(), 0);
}

}  // namespace

}  // namespace game
