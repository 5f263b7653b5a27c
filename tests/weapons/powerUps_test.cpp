/*
 * Plays with power-ups in the whole game world, mostly through the keys a player would press. The
 * fixture starts a run, clears away the active police and freezes an invincible car, so that the
 * vehicles a test spawns are the targets. Tests take an item, wait with until for an effect that
 * may need some frames, and then check that it also ends. The last test mixes items, vehicles and
 * gadgets at random and looks for anything that stays switched on.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "avatar/characterAddOnManager.h"
#include "avatar/characterInput.h"
#include "core/keys.h"
#include "core/quests.h"
#include "emptyStreets.h"
#include "people/characterTable.h"
#include "platform/animation/animator.h"
#include "platform/audio/audioSource.h"
#include "platform/physics/rigidBody.h"
#include "police/bomberBehaviour.h"
#include "police/copCharacterInput.h"
#include "police/copsManager.h"
#include "police/driveCopCar.h"
#include "progression/pickupManager.h"
#include "vehicles/air/rotors.h"
#include "vehicles/gadgets/slick.h"
#include "vehicles/healthManager.h"
#include "vehicles/tankGun.h"
#include "vehicles/vehiclePhysics.h"
#include "weapons/blackHoleScript.h"
#include "weapons/bullBar.h"
#include "weapons/carWeaponManager.h"
#include "weapons/vehicleWeaponProjectile.h"
#include "worldFixture.h"

using namespace game;
using platform::Key;

namespace {

/// What power-ups and gadgets do to a police car that stands by.
class PowerUps : public WorldTest {
protected:
    // Kept apart from begin, which the soak test calls a second time after it has chosen a gadget.
    void SetUp() override { begin(); }
    void begin() {
        startRun(7);
        find<copsManager>("copsManager").disableActiveCops();
        car().get<platform::RigidBody>()->freeze();
        // Blasts close by would otherwise wear the car down and could end the run. The armour test
        // switches this off again, as it needs real losses.
        car().get<healthManager>()->isInvinsible = true;
        press(Key::w);
    }
    // A negative distance puts the car behind the player's. It appears half a unit higher and
    // drops onto its wheels.
    SceneObject& police(float ahead) {
        const vec3 place = car().position() + car().forward() * ahead + vec3(0, 0.5f, 0);
        return *scene().spawn(engine.resources.load("police/policeCar"), place, car().rotation());
    }
    int health(const SceneObject& vehicle) { return vehicle.get<healthManager>()->currentHealth; }
    pickupManager& pickups() { return find<pickupManager>("pickupManager"); }
    carWeaponManager& gun() { return find<carWeaponManager>("equipment"); }
    characterAddOnManager& addOns() { return find<characterAddOnManager>("equipment"); }
    bullBar& bar() { return find<bullBar>("bullBar"); }
    void take(pickupManager::Item item) { pickups().addItem(item); }
};

TEST_F(PowerUps, TurretFiresAtThePoliceWhenLoaded) {
    SceneObject& target = police(9);
    take(pickupManager::turret);
    seconds(1);
    ASSERT_TRUE(gun().canShoot());
    auto& body = *car().get<platform::RigidBody>();
    body.release();
    // The car drives at 20 while it fires, to show that the projectile's speed is enough for a
    // shot from a moving car.
    body.setVelocity(car().forward() * 20.0f);
    press(Key::space);
    EXPECT_FALSE(gun().canShoot());
    EXPECT_LT(gun().vertPivot->localPosition().z, -0.2f) << "the barrel kicks back";
    const auto fired = scene().all<vehicleWeaponProjectile>();
    ASSERT_EQ(fired.size(), 1u);
    EXPECT_GT(glm::length(fired[0]->get<platform::RigidBody>()->velocity()), 17) << "he would drive into it";
    // Stopped again at once, or the car would run into the target 9 units ahead and the damage
    // might come from that.
    body.freeze();
    EXPECT_EQ(fired[0]->shotBy, &car()) << "its black hole would pull him in";
    const int before = health(target);
    // A target that is gone counts as hit too, since its health may no longer tell anything.
    EXPECT_TRUE(until([&] { return !target.isActive() || health(target) < before - 50; }, 5));
    EXPECT_EQ(scene().all<blackHoleScript>().size(), 1u) << "it flies on after its end";
    manager->gameOver(RunEnd::done);
    // The gun is filled and gets a target, so that the end of the run is the only thing left to
    // keep it from shooting.
    gun().ammoFilled();
    police(9);
    seconds(0.5f);
    EXPECT_FALSE(gun().canShoot());
}

TEST_F(PowerUps, TurretTurnsToWhoeverIsNearest) {
    SceneObject& ahead = police(11);
    ahead.get<platform::RigidBody>()->freeze();
    take(pickupManager::turret);
    // The cosine of the angle between turret and car: 1 is straight ahead, -1 straight back, and
    // 0.95 allows about 18 degrees.
    const auto offTheNose = [&] { return glm::dot(gun().horPivot->forward(), car().forward()); };
    EXPECT_TRUE(until([&] { return offTheNose() > 0.95f; }, 3));
    EXPECT_GT(gun().activeWeapon->position().y, car().position().y + 0.8f) << "inside the car";
    // At 7 units it is nearer than the one at 11 ahead, so the turret has to turn right round.
    SceneObject& behind = police(-7);
    behind.get<platform::RigidBody>()->freeze();
    EXPECT_TRUE(until([&] { return offTheNose() < -0.95f; }, 3));
    for (SceneObject* gone : {&ahead, &behind}) gone->destroy();
    EXPECT_TRUE(until([&] { return offTheNose() > 0.95f; }, 3)) << "it rests with its barrel ahead";
}

TEST_F(PowerUps, OnePressFiresTheTanksCannonAndTheTurretOnIt) {
    SceneObject& tank =
        *scene().spawn(engine.resources.load("gebieden/armyItems/tank"), car().position() + car().right() * 5.0f);
    manager->exitCar();
    manager->enterCar(tank);
    manager->playerCharacter->setActive(false);
    take(pickupManager::turret);
    police(9);
    // Both weapons load at their own pace. The press has to come when both are ready, or it
    // couldn't show that one key fires the two.
    ASSERT_TRUE(until([&] { return tank.get<tankGun>()->canShoot() && gun().canShoot(); }, 8));
    press(Key::space);
    EXPECT_FALSE(tank.get<tankGun>()->canShoot());
    EXPECT_FALSE(gun().canShoot());
}

TEST_F(PowerUps, TurretBringsDownOneSaucerAfterTheOther) {
    // They hover 3 units apart at a height of 13, close enough for one rocket to take them all.
    std::vector<SceneObject*> swarm;
    for (int i = 0; i < 3; ++i) {
        const vec3 place = car().position() + vec3(3 * i, 13, 0);
        swarm.push_back(scene().spawn(engine.resources.load("police/alienUfo"), place, car().rotation()));
        swarm.back()->get<bomberBehaviour>()->joinSwarm(i);
    }
    take(pickupManager::turret);
    seconds(0.5f);
    ASSERT_TRUE(gun().canShoot());
    press(Key::space);
    const auto flying = [&] { return std::ranges::count_if(swarm, &SceneObject::isActive); };
    EXPECT_TRUE(until([&] { return flying() < 3; }, 4));
    // A few frames after the first is gone at least one must still fly; the others follow within 2
    // s.
    frames(5);
    EXPECT_GT(flying(), 0) << "all at once";
    EXPECT_TRUE(until([&] { return flying() == 0; }, 2));
    // Each of the three counts for the quest, though only one shot was fired.
    EXPECT_EQ(store().getInt(keys::mainQuestProgress(mainQuests::alienHunter)), 3);
}

TEST_F(PowerUps, ArmourSparesThePlayersVehicleTheMoreTheBetterItIs) {
    // Deals 300 and returns what was really taken off the health, so that armour shows as a
    // smaller number.
    const auto lost = [&](SceneObject& vehicle) {
        const int before = health(vehicle);
        vehicle.get<healthManager>()->doDamage(300);
        return before - health(vehicle);
    };
    car().get<healthManager>()->isInvinsible = false;
    SceneObject& other = police(7);
    seconds(0.5f);
    int least = lost(car());
    EXPECT_EQ(least, 300);
    // Taking the item again makes it better: each of the three must take more off the loss than
    // the one before, and some loss above 50 has to remain.
    for (int level = 0; level < 3; ++level) {
        take(pickupManager::armour);
        const int now = lost(car());
        EXPECT_LT(now, least) << level;
        least = now;
    }
    EXPECT_GT(least, 50);
    // The same blow at a vehicle that isn't the player's costs the full 300, so the armour isn't
    // shared.
    EXPECT_EQ(lost(other), 300);
}

TEST_F(PowerUps, BullBarThrowsAwayWhatItHits) {
    SceneObject& target = police(6);
    // Held in place while the bar loads, so that it is still 6 units ahead when the burst comes.
    target.get<platform::RigidBody>()->freeze();
    take(pickupManager::bullBar);
    seconds(3);
    target.get<platform::RigidBody>()->release();
    // Only the speed along the ground counts; a car that merely drops or bounces isn't thrown.
    const auto speed = [&] {
        const vec3 velocity = target.get<platform::RigidBody>()->velocity();
        return std::hypot(velocity.x, velocity.z);
    };
    // The condition sets the bar off itself, each time it is asked. If an earlier burst has left
    // the bar empty, this goes on until it has recovered enough.
    const auto isThrown = [&] {
        bar().explode();
        return speed() > 2;
    };
    EXPECT_TRUE(until(isThrown, 5)) << "it may have struck somebody else before";
    const float before = speed();
    // Straight after a burst this must do nothing; the allowance of 1 covers what the car's own
    // motion adds in two frames.
    bar().explode();  // hasn't recovered
    frames(2);
    EXPECT_LE(speed(), before + 1);
    // Asked again and again, the bar goes off as soon as it may, long before it is full, and so
    // has to be quieter.
    const auto strikesSoftly = [&] {
        bar().explode();
        return bar().bullBarSound->volume < 0.9f;
    };
    EXPECT_TRUE(until(strikesSoftly, 5)) << "half loaded, it is as loud as ever";
    manager->exitCar();
    frames(2);
    EXPECT_FALSE(bar().bar->isActive());
}

TEST_F(PowerUps, JetpackLiftsForFourSecondsAndFallsSilentWithItsOwner) {
    manager->exitCar();
    take(pickupManager::jetpack);
    seconds(1);
    auto& character = *manager->playerCharacter->get<characterInput>();
    const SceneObject& flames = *addOns().jetPackParticles;
    press(Key::space);
    EXPECT_TRUE(until([&] { return character.object().position().y > 1.9f; }, 3));
    EXPECT_TRUE(flames.isActive());
    // Rising under the jetpack must not open the parachute as a fall from that height would.
    EXPECT_FALSE(character.parachuteOpen);
    EXPECT_TRUE(until([&] { return !character.hasJetPack; }, 5));
    frames(2);
    EXPECT_FALSE(flames.isActive());

    // He needs a second charge, because the next check is about leaving while the jetpack still
    // burns.
    ASSERT_TRUE(until([&] { return addOns().canShoot(); }, 7));
    press(Key::space);
    EXPECT_TRUE(character.hasJetPack);
    manager->enterCar(car());
    // With the character switched off, flames and flag must be cleared all the same, and not wait
    // until he is on foot again.
    character.object().setActive(false);
    frames(2);
    EXPECT_FALSE(flames.isActive());
    EXPECT_FALSE(character.hasJetPack);
}

TEST_F(PowerUps, JetpackFliesOnOnceItsOwnerIsUpAgain) {
    manager->exitCar();
    take(pickupManager::jetpack);
    seconds(1.5f);
    auto& character = *manager->playerCharacter->get<characterInput>();
    // Both are needed: the jetpack may still be on while he lies there, but he flies only when he
    // is up and the animation says so.
    const auto flies = [&] {
        return !character.characterDisabled && character.object().getInChildren<platform::Animator>()->state() == "fly";
    };
    press(Key::space);
    ASSERT_TRUE(until(flies, 1));
    character.getHitByObject(false);
    ASSERT_TRUE(character.characterDisabled);
    // Being knocked down interrupts the flight without ending it: once up, he flies again with
    // what is left.
    EXPECT_TRUE(until(flies, 3));
    EXPECT_TRUE(until([&] { return !character.hasJetPack; }, 4));

    character.getHitByObject(true);
    // A fresh charge, used while he lies on the ground: it is spent although he can't take off.
    addOns().ammoFilled();
    press(Key::space);
    EXPECT_FALSE(addOns().canShoot()) << "who lies wastes it";
    EXPECT_TRUE(until([&] { return !character.characterDisabled; }, 4));
}

TEST_F(PowerUps, GlovesThrowOverWhomTheyTouch) {
    manager->exitCar();
    take(pickupManager::boxing);
    seconds(1);
    ASSERT_TRUE(addOns().boxingAddOnR->isActive());
    const auto passers = engine.resources.loadAll("building modules/level1/region0/peasants");
    // One passer-by and one officer, since the gloves must work on both kinds of people.
    for (const Template kind : {passers.front(), engine.resources.load("officers/swat/0")}) {
        SceneObject& victim = *scene().spawn(kind, manager->playerCharacter->position() + vec3(0.5f, 0.1f, 0));
        // Passers-by have no such component; officers do, and have to be activated before they
        // take part.
        if (auto* officer = victim.get<copCharacterInput>()) officer->activateCharacter();
        ASSERT_TRUE(until([&] { return victim.get<person>()->characterDisabled; }, 3));
        victim.destroy();
        seconds(1.2f);  // until the glove strikes again
    }
}

TEST_F(PowerUps, PoliceSlipOnOil) {
    SceneObject& target = police(12);
    seconds(1);
    // Spilled right under the standing car, whose tyres must lose all their grip within a second.
    // The oil itself has to be gone again within 8 s.
    scene().spawn(engine.resources.load("effects/olieVlek"), target.position());
    EXPECT_TRUE(until([&] { return target.get<vehiclePhysics>()->tireFriction == 0; }, 1));
    EXPECT_TRUE(until([&] { return scene().all<slick>().empty(); }, 8));
}

TEST_F(PowerUps, ParachuteOpensUpThereAndIsGoneOnTheGround) {
    manager->exitCar();
    auto& character = *manager->playerCharacter->get<characterInput>();
    character.object().setPosition(character.object().position() + vec3(0, 10, 0));
    seconds(1);
    EXPECT_TRUE(character.parachuteOpen);
    EXPECT_GT(character.object().position().y, 5);
    EXPECT_TRUE(until([&] { return !character.parachuteOpen; }, 5));
    frames(1);
    // The flag is cleared first; a frame later nothing may hang at the place of the parachute any
    // more.
    EXPECT_TRUE(character.object().findTagged("parachuteLocation")->children().empty());

    const auto& epic = engine.tables.get<CharacterTable>()[keys::epic];
    const auto stuntWoman = std::ranges::find_if(epic, [](const auto& one) { return one.can(knacks::doesStunts); });
    // Chooses a character in the store, lifts the one in play by 30 units and measures how far he
    // gets over the ground in one second. The half second before it lets him open the parachute
    // and gather speed, so that the start isn't measured.
    const auto glides = [&](bool stunts) {  // units in a second
        store().set(keys::selectedRarityPerson, stunts ? int(keys::epic) : int(keys::common));
        // The store wants the place in the table, which is the distance of the found entry from
        // the beginning.
        store().set(keys::selectedNumberPerson, stunts ? static_cast<int>(stuntWoman - epic.begin()) : 0);
        character.object().setPosition(character.object().position() + vec3(0, 30, 0));
        hold(Key::upArrow);
        seconds(0.5f);
        const vec3 from = character.object().position();
        seconds(1);
        engine.input.releaseKey(Key::upArrow);
        const vec3 way = character.object().position() - from;
        return glm::length(platform::vec2(way.x, way.z));
    };
    const float usual = glides(false);
    EXPECT_GT(usual, 1);
    // Who does stunts glides twice as far; the tolerance accepts 1.7 to 2.3 times the usual way.
    EXPECT_NEAR(glides(true), 2 * usual, 0.3f * usual);
}

/// Whatever the player does with all of it: nothing stays switched on that nobody uses.
TEST_F(PowerUps, SoakInRandomUse) {
    // With --gtest_shuffle --gtest_repeat=40 it takes other turns each time.
    const int turns = testing::UnitTest::GetInstance()->random_seed();
    // Without shuffling, the framework's seed is 0 and the test takes the same turns each time. A
    // failure in a shuffled run can be repeated with the seed it prints.
    platform::Random dice(static_cast<uint64_t>(turns));
    constexpr std::array<int, 2> gadgets[] = {{keys::legendary, 5}, {keys::epic, 5}, {keys::legendary, 6},
                                              {keys::legendary, 1}, {keys::epic, 3}, {keys::mystery, 6}};
    const auto& [rarity, number] = gadgets[dice.range(0, static_cast<int>(std::size(gadgets)))];
    store().set(keys::selectedRarity, rarity);
    store().set(keys::selectedNumber, number);
    // SetUp has already begun a run with the former choice; this one starts with the gadget just
    // stored.
    begin();
    RobotPlayer robot(engine, RobotPlayer::good, static_cast<uint64_t>(turns) + 1);
    car().get<platform::RigidBody>()->release();
    const vec3 start = car().position();
    // Kept because the player changes vehicles: this is the car to which he returns, and the one
    // to be put away at the end.
    SceneObject& first = car();
    const char* craft[] = {"aircraft/heli", "aircraft/apache", "gebieden/airportItems/smallPlane"};
    for (int step = 0; step < 400 && !manager->isGameOver; ++step) {
        // Set in every step, so that no accident on foot ends the run; the vehicles he gets are
        // invincible too.
        manager->playerCharacter->get<characterInput>()->invulnerable = true;
        // The numbers go from 0 to 7, and 6 and 7 both fall to the default: a quarter of the steps
        // press the key that fires.
        switch (dice.range(0, 8)) {
            case 0:
                take(static_cast<pickupManager::Item>(dice.range(0, 8)));
                break;
            case 1:
                pickups().resetItems();
                break;
            case 2:
                manager->exitCar();
                break;
            case 3:
                // Only somebody on foot may get in; in a vehicle this turn just lets time pass.
                if (manager->isInVehicle()) break;
                if (SceneObject* found = scene().spawn(engine.resources.load(craft[dice.range(0, 3)]),
                                                       manager->controlled()->position() + vec3(0, 1.5f, 0))) {
                    found->get<healthManager>()->isInvinsible = true;
                    manager->enterCar(*found);
                    manager->playerCharacter->setActive(false);
                }
                break;
            case 4:
                if (manager->isInVehicle()) break;
                // The car may have been left anywhere and in any position, so it is set upright at
                // its start before he gets in.
                first.setPose(start, platform::noRotation);
                manager->enterCar(first);
                manager->playerCharacter->setActive(false);
                break;
            case 5:
                pickups().initiateCarePackage();
                break;
            default:
                press(Key::space);
        }
        play(robot, 0.5f);
        const SceneObject* player = manager->controlled();
        const vec3 place = player->position();
        // One sum is enough for three coordinates: if any of them is infinite or not a number, so
        // is the sum.
        ASSERT_TRUE(std::isfinite(place.x + place.y + place.z)) << "step " << step;
        ASSERT_LT(place.y, 40) << "step " << step;
        const carWeaponManager& gun = this->gun();
        // A turret that is up must sit on the vehicle he controls; none may be left on a car he
        // has abandoned.
        EXPECT_TRUE(!gun.isMounted() || (manager->isInVehicle() && &gun.activeWeapon->root() == player))
            << "step " << step;
        const bool flies = manager->playerCharacter->get<characterInput>()->hasJetPack;
        // Holds both ways: no flames without a jetpack or inside a vehicle, and none missing while
        // he flies on foot.
        EXPECT_EQ(addOns().jetPackParticles->isActive(), flies && !manager->isInVehicle());
    }
    // The loop also stops at the end of a run, so this makes sure that it wasn't cut short.
    EXPECT_FALSE(manager->isGameOver);

    if (manager->isInVehicle()) manager->exitCar();
    first.setActive(false);  // its launcher goes on, and so do others on the street
    // Everything that could fire again is removed first. Whatever was already in the air then has
    // 12 s to end by itself.
    emptyStreets(*manager);
    find<copsManager>("copsManager").disableActiveCops();
    for (SceneObject* officer : scene().allTagged("policeCharacter")) officer->setActive(false);
    seconds(12);
    // Names each shot that is left instead of merely counting them, so that the failure tells
    // which weapon to look at.
    for (const shot* fired : scene().all<shot>()) ADD_FAILURE() << fired->object().name << " is still fired";
    // The helicopter that brings the care package may still be on its way, so its rotors are the
    // only ones allowed to be heard.
    const SceneObject* bringer = pickups().careHelicopter;
    for (const rotors* left : scene().all<rotors>())
        EXPECT_TRUE(&left->object() == bringer || left->share() == 0) << left->object().name << " hums";
}

}  // namespace
