/*
 * Fires shots made from the weapon prefabs into an empty scene without gravity and checks what
 * they do to damage, speed, hearts and their own lifetime. A test usually puts bodies in place,
 * names the player's vehicle through drive, spawns a shot, gives it a velocity and lets simulated
 * time run. The Victim on a body only adds up damage, so nothing breaks and the sums can be
 * compared exactly. A Ref to a shot turns false once the shot is gone, which is how its end is
 * noticed. Velocities and flags are set right after the spawn or in its callback, before time
 * moves on.
 */
#include "content/sounds/soundScene.h"
#include "core/quests.h"
#include "heard.h"
#include "listeners.h"
#include "people/characterTable.h"
#include "people/person.h"
#include "platform/render/particleSystem.h"
#include "police/copCharacterInput.h"
#include "weapons/apacheRocket.h"
#include "weapons/blackHoleScript.h"
#include "weapons/bulletScript.h"
#include "weapons/canonBallScript.h"
#include "weapons/closestPolice.h"
#include "weapons/launch.h"
#include "weapons/legRocket.h"
#include "weapons/presentExploder.h"
#include "weapons/rockScript.h"
#include "weapons/shootTank.h"
#include "weapons/victim.h"

namespace {

using Shots = WeaponTest;
using platform::RigidBody;

// The car slides sideways at 4 a second while the helicopter flies forward, so the target leaves
// the line along which the rocket is fired and the rocket has to turn after it.
TEST_F(Shots, RocketsFollowTheirTargetPastWhoeverFiresThem) {
    Victim& helicopter = put("copParent", vec3(0));
    Victim& car = put("mainCar", {5, 0, 13});
    drive(car);
    helicopter.object().get<RigidBody>()->setVelocity({0, 0, 5});
    car.object().get<RigidBody>()->setVelocity({-4, 0, 0});
    // The rocket starts at the place of the helicopter itself, inside its collider, and must not
    // go off on it. The callback names the target before the launch returns.
    platform::Ref<SceneObject> rocket =
        game::launch(engine.resources.load("weapons/rocket"), helicopter.object(), vec3(0), platform::noRotation,
                     game::speedAlongNose(helicopter.object()),
                     [&](SceneObject& fired) { fired.get<game::apacheRocket>()->target = car.object(); });
    ASSERT_TRUE(rocket);
    ASSERT_TRUE(until([&] { return !rocket; }, 3));
    EXPECT_GE(car.damage, 500) << "a direct hit";
    EXPECT_LT(helicopter.damage, 500) << "no more than the blast";
}

// The two start at x -1 and 1 and fly at 10 a second towards each other, so they meet in the
// middle after about 0.1 seconds. Half a second is therefore well past the meeting, and both must
// still exist.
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

// Each lifetime is bracketed by half a second on either side: a bullet with 2 seconds must be
// there at 1.5 and gone at 2.5, a rock with 3 there at 2.5 and gone at 3.5.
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
        // Two equal vehicles, of which only the first is the player's. They stand 50 apart so that
        // each is struck by its own shot alone.
        const Victim &own = put("trafficParent", {0, 0, 4}), &other = put("trafficParent", {50, 0, 4});
        game::gameManager& run = drive(own);
        for (const float x : {0.0f, 50.0f}) {
            SceneObject& fired = *scene().spawn(engine.resources.load("weapons/" + std::string(path)), {x, 0, 0});
            fired.get<RigidBody>()->setVelocity({0, 0, 20});
            seconds(0.5f);
        }
        // Both shots start 4 away at the same speed, so the blast adds the same to either sum and
        // drops out of the difference. What remains is what the player is let off in a direct hit.
        EXPECT_NEAR(other.damage - own.damage, less, 5) << path;
        run.object().destroy();
        own.object().destroy();
        other.object().destroy();
        frames(1);
    }
}

// Both cars are 3 away from the hole, so distance cannot explain a difference; only shotBy tells
// them apart. Without gravity, any speed they gain comes from the hole.
TEST_F(Shots, ABlackHolePullsAllButWhoeverFiredIt) {
    const Victim &own = put("mainCar", {3, 0, 0}), &police = put("copParent", {-3, 0, 0});
    scene().spawn(engine.resources.load("weapons/blackHole"))->get<game::blackHoleScript>()->shotBy = own.object();
    seconds(0.2f);
    EXPECT_TRUE(isPushed(police));
    EXPECT_FALSE(isPushed(own));
}

// The mine lies at the origin with a car 4 away on either side. The player's car is at positive x,
// so being pulled means a negative x velocity. The mine is asked through a plain reference because
// bursting switches it off while the object can still be read.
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
    // A bullet that is not byMain leaves traffic unhurt, and byMain makes it cost 100. A police
    // car costs 100 when the player sits in it, and the yacht takes 5 though it is nobody's.
    const Case cases[] = {{"trafficParent", false, false, 0},
                          {"trafficParent", false, true, 100},
                          {"copParent", true, false, 100},
                          {"yacht", false, false, 5}};
    for (size_t i = 0; i < std::size(cases); ++i) {
        const Case& c = cases[i];
        // The cases stand 20 apart, at x 0, 20, 40 and 60, because the victims of earlier ones
        // stay in the scene.
        const vec3 place(20.0f * static_cast<float>(i), 0, 0);
        const Victim& victim = put(c.tag, place + vec3(0, 0, 5));
        game::gameManager& manager = drive(victim);
        // drive has just made this vehicle the player's. Clearing it keeps a manager in the scene
        // but leaves the player without a vehicle.
        if (!c.isPlayers) manager.carPlayer = nullptr;
        platform::Ref<SceneObject> bullet =
            scene().spawn(engine.resources.load("weapons/bullet"), place, platform::noRotation,
                          [&](SceneObject& fired) { fired.get<game::bulletScript>()->byMain = c.byMain; });
        bullet->get<RigidBody>()->setVelocity({0, 0, 20});
        seconds(0.5f);
        // The bullet has to be used up by the hit even in the case where it does no damage. It
        // needs about a quarter of a second for the 5 units.
        EXPECT_FALSE(bullet);
        EXPECT_EQ(victim.damage, c.damage) << c.tag;
        // Each case makes its own manager, so the old one has to go or the next case would run
        // with two.
        manager.object().destroy();
    }
}

// The player sits in the traffic car, yet it is the one tagged mainCar that takes the 200. Damage
// by a shell thus follows the tag and not carPlayer; the taken car gets only the push, which shows
// as speed because it stood still.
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

    // Here armyTank on the victim and byTank on the shell are both set, and the damage rises from
    // the 200 above to more than 1000.
    const Victim& tank = put("copParent", {100, 0, 5}, true);
    SceneObject& shell = *scene().spawn(engine.resources.load("weapons/cannonBall"), {100, 0, 0});
    shell.get<game::canonBallScript>()->byTank = true;  // the player fights tanks in one
    shell.get<RigidBody>()->setVelocity({0, 0, 20});
    seconds(0.5f);
    EXPECT_GT(tank.damage, 1000);
}

// The drops start 3 away and move at 10 a second, so within half a second both have reached their
// vehicle. Only the one under the police car may do damage.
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

    // This police car stands 3 beside the player, and its drop is spawned right inside it. The
    // player's sum must stay at 0 although a blast now happens next to him.
    const Victim& beside = put("copParent", {53, 0, 3});
    scene().spawn(engine.resources.load("weapons/oilDrop"), beside.object().position());
    seconds(0.2f);
    EXPECT_GT(beside.damage, 0);
    EXPECT_EQ(player.damage, 0) << "nor does the blast hurt him";
}

TEST_F(Shots, BombsOfALineAllStrikeTheGround) {
    // The fixture turns gravity off, but bombs have to fall. The ground is 1 thick and centred at
    // -0.5, which puts its surface at height 0.
    engine.physics.gravity = {0, -9.81f, 0};
    scene().make("ground").add<platform::BoxCollider>(vec3(100, 1, 100), vec3(0, -0.5f, 0));
    std::vector<platform::Ref<SceneObject>> bombs;
    for (int i = 0; i < 6; ++i) {
        bombs.emplace_back(scene().spawn(engine.resources.load("weapons/bomb"), {0, 16, 2.0f * static_cast<float>(i)}));
        seconds(0.2f);
    }
    // From 16 up a free fall takes about 1.8 seconds. The last bomb is dropped at 1.0 and lands
    // near 2.8, and the loop ends at 1.2, so waiting 2 more seconds reaches 3.2. That leaves some
    // 0.4 seconds to spare, too little for a bomb thrown up on the way.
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
        // After one second the rock at x 0 must have burst on the police car, while the one at x
        // 50 has met the player and still exists.
        EXPECT_EQ(rock.exists(), x > 0);
        // Together with the second before, this makes 3.5 seconds, past the 3 after which a rock
        // ends untouched.
        seconds(2.5f);
        EXPECT_FALSE(rock) << "bursts by itself after a while";
    }
    EXPECT_GT(police.damage, 0);
}

/// Whatever ends somewhere is seen and heard there for a while, and then nothing is left of it.
TEST_F(Shots, EndWithABangOfWhichNothingStays) {
    // Sounds are asked for with isHeard below, so the sound manager has to exist before the first
    // shot.
    content::makeSoundManager(scene());
    SceneObject& target = put("copParent", vec3(0)).object();
    const struct {
        const char *path, *sound;
        bool hasTrail;
    } kinds[] = {{"bullet", "bulletImpact", false},     {"rocket", "explosions", true},
                 {"alienRocket", "explodeAlien", true}, {"turretRocket", "explosions", true},
                 {"cannonBall", "explosions", true},    {"spinningRocket", "explosions", true},
                 {"rock", "rockExplosion", false},      {"present", "clownBoom", false},
                 {"bottle", "zombieDmg", false}};
    for (const auto& [path, sound, hasTrail] : kinds) {
        SCOPED_TRACE(path);
        // The shot before has pushed the target, so it is put back and stopped; otherwise later
        // kinds might miss it.
        target.setPose({0, 0, 6}, platform::noRotation);
        target.get<RigidBody>()->setVelocity(vec3(0));
        // Counted before the spawn, so the shot, its trail and whatever its end leaves behind all
        // have to be gone again for the last check to hold.
        const size_t before = scene().objectCount();
        platform::Ref<SceneObject> fired = scene().spawn(engine.resources.load("weapons/" + std::string(path)));
        // get gives null for the kinds without this script, so the mark reaches the bullet alone.
        if (auto* bullet = fired->get<game::bulletScript>()) bullet->byMain = true;
        // The trail is kept in a Ref of its own because it outlives the shot. On impact it must
        // still exist but no longer play, so that smoke already in the air can fade.
        const platform::Ref<SceneObject> trail = fired->get<game::shot>()->particles;
        ASSERT_EQ(bool(trail), hasTrail);
        fired->get<RigidBody>()->setVelocity({0, 0, 20});
        ASSERT_TRUE(until([&] { return isHeard(engine, sound); }, 3));
        if (hasTrail) {
            ASSERT_TRUE(trail) << "its smoke is cut off";
            EXPECT_FALSE(trail->get<platform::ParticleSystem>()->isPlaying());
        }
        // path is a plain character pointer; comparing it with a std::string compares the text and
        // not the addresses.
        const bool isBullet = path == std::string("bullet");
        // The trail is left out, so a playing particle system here belongs to the burst. Every
        // kind but the bullet must show one.
        EXPECT_EQ(std::ranges::any_of(scene().all<platform::ParticleSystem>(),
                                      [&](const auto* one) { return &one->object() != trail && one->isPlaying(); }),
                  !isBullet)
            << "one sees nothing of it";
        seconds(8);
        EXPECT_EQ(scene().objectCount(), before);
    }
}

/// The direct hit, and half of it by the blast, which is that far from the middle.
TEST_F(Shots, RocketsSpareThePlayerByWhatHeSitsIn) {
    // Take off 100 for the blast, half of the rocket's 200, and the direct hits remain: a rocket
    // costs a police car 400, or 200 with the player in it, and a helicopter 308 either way. An
    // alien rocket costs the player's car 200 too, but his helicopter only 8.
    const struct {
        const char *path, *tag;
        bool isPlayers;
        int damage;  // of a rocket of 200
    } cases[] = {{"rocket", "copParent", false, 500},     {"rocket", "copParent", true, 300},
                 {"rocket", "helicopter", false, 408},    {"rocket", "helicopter", true, 408},
                 {"alienRocket", "copParent", true, 300}, {"alienRocket", "helicopter", true, 108}};
    for (const auto& [path, tag, isPlayers, damage] : cases) {
        SCOPED_TRACE(testing::Message() << path << " at " << tag << (isPlayers ? " of the player" : ""));
        const Victim& victim = put(tag, {0, 0, 4});
        // A run exists in every case, so the cases differ by carPlayer and not by whether there is
        // a run at all.
        auto& run = scene().makeTagged("gameManager").add<game::ToldRun>();
        if (isPlayers) run.carPlayer = victim.object();
        SceneObject& fired = *scene().spawn(engine.resources.load("weapons/" + std::string(path)));
        // Set before time moves on, so the table holds whatever damage the prefab comes with.
        fired.get<game::apacheRocket>()->damage = 200;
        fired.get<RigidBody>()->setVelocity({0, 0, 20});
        seconds(0.5f);
        EXPECT_NEAR(victim.damage, damage, 25);
        victim.object().destroy();
        run.object().destroy();
    }
}

// The target lies exactly ahead, so a rocket that aims true keeps its nose along z. Only one fired
// by the police at a car may turn away; the same rocket without byCop, or with a plane as target,
// must fly straight.
TEST_F(Shots, RocketsOfThePoliceStrayFromCarsButNotFromAircraft) {
    for (const auto& [tag, byPolice] : {std::pair{"mainCar", true}, {"mainCar", false}, {"plane", true}}) {
        SceneObject& target = scene().makeTagged(tag);
        target.setPosition({0, 0, 30});
        bool strays = false;
        // One straying rocket out of twelve is enough, as a single one may happen to fly nearly
        // straight. For the other two cases this is the stricter test, since none of the twelve
        // may stray.
        for (int n = 0; n < 12; ++n) {
            SceneObject& fired =
                *scene().spawn(engine.resources.load("weapons/rocket"), vec3(0), platform::noRotation, [&](auto& made) {
                    // made is an auto parameter, so its type depends on the call and the compiler
                    // needs the word template before get.
                    made.template get<game::apacheRocket>()->target = target;
                    made.template get<game::apacheRocket>()->byCop = byPolice;
                });
            frames(2);
            // The forward vector has length 1, so z is the cosine of the angle to the target:
            // 0.9995 is about 1.8 degrees.
            strays |= fired.forward().z < 0.9995f;
            fired.destroy();
        }
        EXPECT_EQ(strays, byPolice && tag == std::string("mainCar")) << tag;
        target.destroy();
    }
}

TEST_F(Shots, RocketsLightTheirBoosterOnceTheyAreOnCourse) {
    platform::Ref<SceneObject> target = scene().make("target");
    target->setPosition({0, 0, 90});
    platform::Ref<SceneObject> rocket =
        scene().spawn(engine.resources.load("weapons/rocket"), {0, 0, 50}, platform::noRotation,
                      [&](SceneObject& made) { made.get<game::apacheRocket>()->target = target; });
    rocket->get<RigidBody>()->setVelocity({1, 0, 0});  // out of a helicopter that flies across
    const auto& seeker = *rocket->get<game::apacheRocket>();
    // The sideways speed means the rocket is not on course at first, so the booster must still be
    // off after six frames and has to come on within the next 1.7 seconds.
    frames(6);
    EXPECT_FALSE(seeker.continueFast);
    ASSERT_TRUE(until([&] { return seeker.continueFast; }, 1.7f));
    // The speed is taken once the booster burns and before the target goes, so the gain of more
    // than 2 over ten frames comes from the booster alone.
    const float before = glm::length(rocket->get<RigidBody>()->velocity());
    target->destroy();
    frames(10);
    // The target's end must not end the rocket, and the two checks below may only look into it
    // while it exists.
    ASSERT_TRUE(rocket);
    EXPECT_GT(glm::length(rocket->get<RigidBody>()->velocity()), before + 2);
    EXPECT_GT(rocket->forward().z, 0.9f) << "it flies on to where he was";
}

// The walker is the run's playerCharacter both times and only the tag changes, so the heart must
// depend on the tag. Comparing the count with a bool asks for exactly 1 heart for the main
// character and 0 for the peasant.
TEST_F(Shots, CostWhoWalksAHeart) {
    for (const char* path : {"bullet", "rocket", "turretRocket", "cannonBall", "mine"}) {
        for (const bool isSomebodyElse : {false, true}) {
            SceneObject& walker = scene().makeTagged(isSomebodyElse ? "peasant" : "mainCharacter");
            walker.setPosition({0, 0, 4});
            walker.add<RigidBody>(80.0f);
            walker.add<platform::BoxCollider>(vec3(1));
            auto& run = scene().makeTagged("gameManager").add<game::ToldRun>();
            run.Person = false;
            run.playerCharacter = walker;
            SceneObject& fired = *scene().spawn(engine.resources.load("weapons/" + std::string(path)));
            // A mine has no body to fly with, so it is laid at the walker's place instead of being
            // shot at him from 4 away.
            if (auto* body = fired.get<RigidBody>())
                body->setVelocity({0, 0, 20});
            else
                fired.setPosition({0, 0.5f, 4});
            seconds(0.5f);
            EXPECT_EQ(run.hearts, !isSomebodyElse) << path;
            walker.destroy();
            run.object().destroy();
            frames(1);
        }
    }
}

TEST_F(Shots, MinesThrowOverWhoeverStepsOnThem) {
    const Victim& vehicle = put("copParent", {0, 0.8f, 40});
    game::ToldDeeds& told = game::ToldDeeds::in(scene());
    auto& run = scene().makeTagged("gameManager").add<game::ToldRun>();
    SceneObject& officer = *scene().spawn(engine.resources.load("officers/police/0"), {0, 0, 3});
    auto& victim = *officer.get<game::copCharacterInput>();
    victim.activateCharacter();
    // Both places are worked out before the loop begins, so the blast of the first mine cannot
    // shift where the second is laid. Each mine is dropped 0.7 above its victim and has one second
    // to go off.
    for (const vec3& place : {officer.position(), vehicle.object().position()}) {
        const SceneObject& mine = *scene().spawn(engine.resources.load("weapons/mine"), place + vec3(0, 0.7f, 0));
        ASSERT_TRUE(until([&] { return !mine.isActive(); }, 1));
        seconds(0.1f);
    }
    EXPECT_TRUE(victim.characterDisabled);
    // 120 / 0.7 is about 171, so anything from 111 to 231 passes.
    EXPECT_NEAR(vehicle.damage, 120 / 0.7f, 60);

    // Looks through all rarities for somebody who can defuse and stores him as the selected
    // person. The loop does not stop at a match, so the last one found counts. This has to happen
    // before the walker meets his mine.
    const auto& table = engine.tables.get<game::CharacterTable>();
    for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
        for (size_t number = 0; number < table[rarity].size(); ++number) {
            if (!table[rarity][number].can(game::knacks::defuses)) continue;
            store().set(game::keys::selectedRarityPerson, rarity);
            store().set(game::keys::selectedNumberPerson, static_cast<int>(number));
        }
    SceneObject& walker = scene().makeTagged("mainCharacter");
    walker.setPosition({0, 0, 20});
    walker.add<RigidBody>(80.0f);
    walker.add<platform::BoxCollider>(vec3(1));
    scene().spawn(engine.resources.load("weapons/mine"), {0, 0.7f, 20});
    seconds(0.2f);
    // The deed counts once and no heart is lost, although the same kind of mine costs a walker a
    // heart in the test before.
    EXPECT_EQ(told.deeds[game::mainQuests::theDefuser], 1);
    EXPECT_EQ(run.hearts, 0);
}

// The car hovers 2.2 above the mine, and that is near enough for it to burst within 0.1 seconds.
// In the test with the car 4 to the side it first had to pull him in.
TEST_F(Shots, AMineOfTheAliensBurstsBelowWhoFliesOverIt) {
    content::makeSoundManager(scene());
    const Victim& own = put("mainCar", {0, 4.2f, 0});
    drive(own);
    const SceneObject& mine = *scene().spawn(engine.resources.load("weapons/alienMine"), {0, 2, 0});
    seconds(0.1f);
    EXPECT_FALSE(mine.isActive());
    EXPECT_TRUE(isHeard(engine, "explosions"));
    EXPECT_GT(own.damage, 60);
}

TEST_F(Shots, InAMatchRocketsAreWeakerAndPoliceFearNoBullets) {
    auto& match = game::ToldMatch::in(scene());
    for (const auto& [path, damage] : {std::pair{"rocket", 110}, {"alienRocket", 50}}) {
        SceneObject& fired = *scene().spawn(engine.resources.load("weapons/" + std::string(path)));
        // The damage is read only after a frame has run with the match in the scene.
        frames(1);
        EXPECT_EQ(fired.get<game::shot>()->damage, damage);
        fired.destroy();
    }
    auto& run = scene().makeTagged("gameManager").add<game::ToldRun>();
    SceneObject& walker = scene().makeTagged("mainCharacter");
    walker.setPosition({0, 0, 4});
    walker.add<platform::BoxCollider>(vec3(1));
    // Both bullets count into the same run, so the order matters: the first must leave hearts at 0
    // and the second, fired while wanted, must bring it to 1.
    for (const bool isWanted : {false, true}) {
        match.isWanted = isWanted;
        scene().spawn(engine.resources.load("weapons/bullet"))->get<RigidBody>()->setVelocity({0, 0, 20});
        seconds(0.5f);
        EXPECT_EQ(run.hearts, isWanted);
    }
}

TEST_F(Shots, FireworksTumbleEitherWayAndBurstAfterFiveSeconds) {
    content::makeSoundManager(scene());
    std::vector<platform::Ref<SceneObject>> rockets;
    int forwards = 0;
    for (int n = 0; n < 20; ++n) {
        // They are 200 apart so that no rocket disturbs another, and each gets two frames before
        // its spin and speed are read.
        SceneObject* rocket = scene().spawn(engine.resources.load("weapons/spinningRocket"), {200 * n, 0, 0});
        rockets.emplace_back(rocket);
        frames(2);
        const RigidBody& body = *rocket->get<RigidBody>();
        EXPECT_GT(std::abs(body.angularVelocity().x), 0.5f);
        forwards += body.angularVelocity().x > 0;
        EXPECT_GT(glm::length(body.velocity()), 0.2f);
    }
    // The spin may go either way, so among twenty both directions have to turn up. Were both
    // equally likely, all twenty would agree about once in 500,000 runs.
    EXPECT_TRUE(forwards > 0 && forwards < 20);
    const auto flying = [&] { return std::ranges::count_if(rockets, [](const auto& one) { return bool(one); }); };
    // The first rocket is 38 frames older than the last, yet none may have burst by now. The last
    // is only two frames past four seconds and needs most of the 1.6 seconds that follow.
    seconds(4);
    EXPECT_EQ(flying(), 20);
    EXPECT_TRUE(until([&] { return flying() == 0; }, 1.6f));
    EXPECT_TRUE(isHeard(engine, "explosions"));
}

// Thrown without any speed, present and bottle lie at the origin and must go off between 0.45 and
// 0.95 seconds. The officer 1.2 away is thrown over and the one 4 away stays on his feet.
TEST_F(Shots, PresentsThrowOverWhoStandsRightBesideThem) {
    for (const char* path : {"present", "bottle"}) {
        std::vector<SceneObject*> officers;
        for (const float away : {1.2f, 4.0f})
            officers.push_back(scene().spawn(engine.resources.load("officers/police/0"), {away, 0, 0}));
        platform::Ref<SceneObject> thrown = scene().spawn(engine.resources.load("weapons/" + std::string(path)));
        seconds(0.45f);
        EXPECT_TRUE(thrown) << "it has hardly been thrown";
        ASSERT_TRUE(until([&] { return !thrown; }, 0.5f));
        EXPECT_TRUE(officers[0]->get<game::person>()->characterDisabled) << path;
        EXPECT_FALSE(officers[1]->get<game::person>()->characterDisabled) << path;
        for (SceneObject* officer : officers) officer->destroy();
    }
}

// Both cars are 4 away, so only the tag can make a difference. One second is enough for either to
// go off, as the test before allows them 0.95 at most.
TEST_F(Shots, OnlyTheBottlesSpareTheTraffic) {
    for (const char* path : {"present", "bottle"}) {
        const Victim &police = put("copParent", {4, 0, 0}), &traffic = put("trafficParent", {-4, 0, 0});
        scene().spawn(engine.resources.load("weapons/" + std::string(path)));
        seconds(1);
        EXPECT_TRUE(isPushed(police)) << path;
        EXPECT_EQ(isPushed(traffic), path == std::string("present"));
        police.object().destroy();
        traffic.object().destroy();
    }
}

TEST_F(Shots, OfATankFlyOnWithItAndShowWhereTheyCameFrom) {
    content::makeSoundManager(scene());
    SceneObject& tank = put("mainCar", vec3(0)).object();
    tank.get<RigidBody>()->setVelocity({0, 0, 10});
    SceneObject& muzzle = scene().make("muzzle", &tank);
    muzzle.setLocalPosition({0, 0, 3});
    auto& cannon = tank.add<game::shootTank>();
    cannon.canonBall = engine.resources.load("weapons/cannonBall");
    cannon.shootParticles = engine.resources.load("effects/smallExplosion");
    cannon.shootPosition = muzzle;
    cannon.damage = 150;
    for (const bool isEvent : {false, true}) {
        const size_t before = scene().objectCount();
        cannon.isEventTank = isEvent;
        cannon.shoot();
        const auto shells = scene().all<game::canonBallScript>();
        ASSERT_EQ(shells.size(), 1u);
        // The tank's own 10 a second are part of the 40, so the cannon adds 30 to them.
        EXPECT_NEAR(shells[0]->get<RigidBody>()->velocity().z, 40, 1);
        EXPECT_EQ(shells[0]->byTank, isEvent);
        EXPECT_EQ(shells[0]->damage, 150);
        EXPECT_TRUE(isHeard(engine, "tankShoot"));
        // The shell is removed at once, so that only what the shot showed and sounded like is left
        // to vanish. It also keeps the count of shells at one in the second round.
        shells[0]->object().destroy();
        seconds(4);
        EXPECT_EQ(scene().objectCount(), before) << "its smoke stays for ever";
    }
}

// The scene fills up step by step and the search is run again each time, always from a car that
// bears the police tag itself and must not find itself.
TEST_F(Shots, AreAimedAtTheNearestOfThePolice) {
    const SceneObject& own = put("copParent", vec3(0)).object();  // he has taken one of their cars
    const auto nearest = [&] { return game::closestPolice(own, 10); };
    EXPECT_EQ(nearest(), nullptr);
    put("trafficParent", {2, 0, 0});
    put("copParent", {0, 0, 11});
    // Traffic at 2 is near but not police, and the police car at 11 lies beyond the range of 10.
    EXPECT_EQ(nearest(), nullptr);
    const SceneObject& middle = put("copParent", {0, 0, 6}).object();
    EXPECT_EQ(nearest(), &middle);
    // Farther away than the one at 6, so being added later must not make it the answer. The next
    // car, at 4, does take over, and the one at 5 again changes nothing.
    put("copParent", {0, 0, -8});
    EXPECT_EQ(nearest(), &middle);
    const SceneObject& near = put("copParent", {-4, 0, 0}).object();
    put("copParent", {5, 0, 0});
    EXPECT_EQ(nearest(), &near);
}

}  // namespace
