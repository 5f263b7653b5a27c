/*
 * Gives the player one power-up at a time through pickupManager::addItem, lets some frames pass
 * and checks the component that carries it out: the turret, the bull bar or the boxing gloves. The
 * fixture adds the equipment to a RunGround and freezes the car, so that targets can be set at
 * exact offsets from it. Several tests then leave and enter cars, because an item belongs to the
 * player and has to be taken off one vehicle and put on the next.
 */
#include <cmath>
#include <glm/geometric.hpp>

#include "avatar/characterAddOnManager.h"
#include "content/weapons/equipment.h"
#include "core/quests.h"
#include "platform/audio/audioSource.h"
#include "platform/render/lineRenderer.h"
#include "platform/render/particleSystem.h"
#include "police/bomberBehaviour.h"
#include "police/copCharacterInput.h"
#include "progression/pickupManager.h"
#include "run/runGround.h"
#include "vehicles/healthManager.h"
#include "weapons/bullBar.h"
#include "weapons/carWeaponManager.h"
#include "weapons/vehicleWeaponProjectile.h"

/// What power-ups do, one at a time.
namespace game {

namespace {

class HeldThings : public RunGround {
protected:
    // Made while the fixture is constructed, so the scene already has its pickup manager when
    // SetUp runs.
    pickupManager& pickups = scene.makeTagged("pickupManager").add<pickupManager>();

    void SetUp() override {
        // The equipment goes into the scene before the base class sets up the run. The fields are
        // bound after that, and before any test adds an item.
        content::addEquipment(scene);
        RunGround::SetUp();
        pickups.bindFields(layout);
        makeCharacter();
        ground.body().freeze();
    }
    carWeaponManager& gun() { return *scene.find<carWeaponManager>("equipment"); }
    // A standing target: frozen and with its controller switched off, it stays at the given offset
    // from the car. Tests that want it thrown must release it first.
    SceneObject& police(const vec3& away) {
        SceneObject& unit = *scene.spawn(engine.resources.load("police/policeCar"), car.position() + away);
        unit.get<platform::RigidBody>()->freeze();
        unit.get<vehicleController>()->switchOn(false);
        return unit;
    }
};

TEST_F(HeldThings, GoWithHimFromCarToCar) {
    SceneObject& other = *scene.spawn(engine.resources.load("cars/extraTraffic"), {200, 0.3f, 220});
    seconds(0.1f);
    const auto power = [](const SceneObject& vehicle) { return vehicle.get<vehiclePhysics>()->maxDriveForce; };
    const float own = power(car), others = power(other);
    for (const auto item : {pickupManager::turret, pickupManager::enginePower, pickupManager::bullBar}) {
        // Each item shows in another place: the turret by the root of its mounted weapon, the
        // engine by a drive force above that vehicle's own, the bull bar by its active object and
        // the flag in the vehicle's health. isMounted is asked first, so that the weapon isn't
        // looked at while there is none on a car.
        const auto isOn = [&](SceneObject& vehicle) {
            if (item == pickupManager::turret) return gun().isMounted() && &gun().activeWeapon->root() == &vehicle;
            if (item == pickupManager::enginePower) return power(vehicle) > (&vehicle == &car ? own : others) + 1;
            return scene.find<bullBar>("bullBar")->activeObject == &vehicle && vehicle.get<healthManager>()->hasBullBar;
        };
        SCOPED_TRACE(item);
        // Drops the item of the previous round, so that each one is checked alone and starts from
        // a car without it.
        pickups.resetItems();
        run.enterCar(car);
        EXPECT_FALSE(isOn(car));
        pickups.addItem(item);
        seconds(0.05f);
        EXPECT_TRUE(isOn(car));
        run.exitCar();
        seconds(0.05f);
        EXPECT_FALSE(isOn(car) || isOn(other));
        run.enterCar(other);
        seconds(0.05f);
        EXPECT_TRUE(isOn(other));
        EXPECT_FALSE(isOn(car));
        run.exitCar();
        run.enterCar(car);
        // No frame has passed since he got in, so entering the car must itself put the item on.
        EXPECT_TRUE(isOn(car));
    }
}

TEST_F(HeldThings, TheBullBarClosesItsRingAndBurstsOnce) {
    pickups.addItem(pickupManager::bullBar);
    bullBar& bar = *scene.find<bullBar>("bullBar");
    seconds(0.1f);
    ASSERT_TRUE(bar.bar->isActive());
    EXPECT_EQ(bar.bar->parent(), &car);
    EXPECT_GT(bar.bar->localPosition().z, 1.2f);
    EXPECT_FLOAT_EQ(bar.bar->localScale().x, car.get<platform::BoxCollider>()->size().x);
    // The ring round the car shows the load: it gains points and opacity while the bar reloads.
    // The glow comes on only with the full ring of 33 points.
    const auto ring = [&] { return bar.bullBarImage->points.size(); };
    const auto glows = [&] { return bar.bullBarImage->startColour.a; };
    const size_t begins = ring();
    const float pale = glows();
    EXPECT_FALSE(bar.glow->emitting);
    seconds(bar.reloadTime / 2);
    EXPECT_GT(ring(), begins + 8);
    EXPECT_GT(glows(), pale + 0.2f);
    EXPECT_LT(glm::distance(bar.bullBarImage->points[0], car.position()), 3);
    seconds(bar.reloadTime / 2 + 0.1f);
    EXPECT_EQ(ring(), 33u);
    EXPECT_TRUE(bar.glow->emitting);
    EXPECT_LT(glm::distance(bar.glow->object().position(), car.position()), 1);

    SceneObject& struck = police({0, 0.3f, 5});
    // The helper has frozen it, and a frozen body wouldn't be thrown.
    struck.get<platform::RigidBody>()->release();
    bar.explode();
    // A copy of the place, kept for comparison: the later checks tell by it whether the particles
    // have been moved to a new burst.
    const vec3 burst = bar.explosionParticles->object().position();
    EXPECT_LT(glm::distance(burst, car.position()), 0.1f);
    EXPECT_TRUE(bar.explosionParticles->isPlaying());
    EXPECT_TRUE(bar.bullBarSound->isPlaying());
    EXPECT_NEAR(bar.bullBarSound->volume, 1, 0.01f);
    EXPECT_NEAR(bar.bullBarSound->pitch, 1, 0.01f);
    EXPECT_EQ(bar.bullBarSound->object().position(), burst);
    seconds(0.05f);
    EXPECT_GT(struck.get<platform::RigidBody>()->velocity().y, 2);
    EXPECT_FALSE(bar.glow->emitting);
    // The car is moved away so that a burst which shouldn't happen would show by its different
    // place.
    car.setPosition(car.position() + vec3(0, 0, 12));
    seconds(0.5f);
    bar.explode();
    EXPECT_EQ(bar.explosionParticles->object().position(), burst) << "it has not recovered";
    seconds(bar.reloadTime / 3);
    bar.explode();
    // A burst before the bar is full is allowed once it has partly recovered, but it sounds
    // quieter and higher than the full one with volume and pitch near 1.
    EXPECT_LT(bar.bullBarSound->volume, 0.5f) << "it was half loaded";
    EXPECT_GT(bar.bullBarSound->pitch, 1.2f);

    seconds(bar.reloadTime);
    SceneObject& next = police({0, 0.3f, 8});
    ground.body().release();
    // The last burst was already 12 units beyond the first, where the car had been moved. Only a
    // burst at more than 13 proves that driving into the police car set the bar off without a call
    // to explode.
    ground.run(1, 60, [&] {
        ground.body().setVelocity({0, 0, 12});
        return bar.explosionParticles->object().position().z > burst.z + 13;
    });
    EXPECT_GT(bar.explosionParticles->object().position().z, burst.z + 13) << "it hits somebody, and nothing happens";
    next.destroy();
    run.exitCar();
    seconds(0.1f);
    EXPECT_FALSE(bar.bar->isActive() || bar.bullBarImage->object().isActive() || bar.glow->emitting);
}

TEST_F(HeldThings, TheTurretFollowsTheNearestAndReloads) {
    pickups.addItem(pickupManager::turret);
    carWeaponManager& gun = this->gun();
    seconds(0.1f);
    EXPECT_FALSE(gun.canShoot());
    // A shot asked of an unloaded gun must be ignored, not kept for later.
    gun.shoot();
    EXPECT_TRUE(scene.all<vehicleWeaponProjectile>().empty());
    EXPECT_GT(gun.activeWeapon->position().y, 0.9f);
    seconds(1);
    EXPECT_GT(gun.vertPivot->forward().y, 0.12f) << "it rests with its barrel up";
    SceneObject& ufo = scene.makeTagged("ufo");
    // It is some 21.9 units away, just nearer than the police car at 24, so the turret has to
    // choose it and raise its barrel.
    ufo.setPosition(car.position() + vec3(20, 9, 0));  // farther than cars may be
    police({-24, 0.3f, 0});
    seconds(1.5f);
    EXPECT_GT(gun.horPivot->forward().x, 0.95f);
    EXPECT_GT(gun.vertPivot->forward().y, 0.2f) << "it aims below it";
    // At 9 units this one is nearer than both others, and the turret must swing round to it.
    police({0, 0.3f, -9});
    seconds(1.5f);
    EXPECT_LT(gun.horPivot->forward().z, -0.95f);
    ASSERT_TRUE(gun.canShoot());
    gun.shoot();
    EXPECT_EQ(sounds().fxSource->clip, engine.audio.clip("rocketLaunch"));
    EXPECT_TRUE(gun.projectileStartPosition->get<platform::ParticleSystem>()->isPlaying());
    EXPECT_FALSE(gun.canShoot());
    ASSERT_EQ(scene.all<vehicleWeaponProjectile>().size(), 1u);
    seconds(0.02f);
    // The recoil moves the barrel back along its own z axis by more than 0.2 and lets it return
    // within half a second.
    const float kicked = gun.vertPivot->localPosition().z;
    EXPECT_LT(kicked, -0.2f);
    seconds(0.5f);
    EXPECT_NEAR(gun.vertPivot->localPosition().z, 0, 0.01f);
    EXPECT_TRUE(until([&] { return gun.canShoot(); }, gun.reloadTime + 0.5f));
    // Fired just before he gets out: the turret would need its reload time now, but being mounted
    // again makes it ready within 0.1 s.
    gun.shoot();
    run.exitCar();
    run.enterCar(car);
    seconds(0.1f);
    EXPECT_TRUE(gun.canShoot()) << "in another car it is loaded";
    seconds(4);
    EXPECT_TRUE(scene.all<vehicleWeaponProjectile>().empty());
    // The gun was loaded a moment ago, so it is the end of the run that forbids shooting.
    run.gameOver(RunEnd::done);
    seconds(0.1f);
    EXPECT_FALSE(gun.canShoot());
}

TEST_F(HeldThings, ARocketAtASaucerTakesTheOthersNearbyWithIt) {
    std::vector<SceneObject*> swarm;
    // The first three are 8 units apart and the fourth is 38 beyond them. The rocket's effect must
    // pass from one to the next, yet not cross the wide gap.
    for (const float away : {6.0f, 14.0f, 22.0f, 60.0f}) {
        const vec3 place = car.position() + vec3(0, 12, away);
        swarm.push_back(scene.spawn(engine.resources.load("police/alienUfo"), place));
        swarm.back()->get<bomberBehaviour>()->switchOn(false);  // it stays there
    }
    pickups.addItem(pickupManager::turret);
    seconds(0.6f);
    gun().shoot();
    ASSERT_EQ(scene.all<vehicleWeaponProjectile>().size(), 1u);
    ASSERT_TRUE(until([&] { return sounds().fxSource->clip == engine.audio.clip("spaceWarp"); }, 2.5f));
    // Checked at the moment the warp is heard: the third saucer must still be there, as they go
    // one after another.
    EXPECT_TRUE(swarm[2]->isActive()) << "all at once";
    seconds(1.2f);
    EXPECT_TRUE(scene.all<vehicleWeaponProjectile>().empty()) << "nobody sees it any more, but it is there";
    for (const SceneObject* one : swarm) EXPECT_EQ(one->isActive(), one == swarm.back());
    EXPECT_EQ(deeds.deeds[mainQuests::alienHunter], 3);
    // He leaves first, so that the turret is no longer part of the car when that is destroyed.
    run.exitCar();
    car.destroy();
    EXPECT_TRUE(gun().activeWeapon) << "it is gone with the car";
}

TEST_F(HeldThings, AGloveStrikesOncePerSecondAndShowsIt) {
    pickups.addItem(pickupManager::boxing);
    run.exitCar();
    characterInput& boxer = *run.playerCharacter->get<characterInput>();
    boxer.cowboyEvent = true;  // he stands
    seconds(1.3f);
    EXPECT_TRUE(boxer.canBox);
    characterAddOnManager& addOns = *scene.find<characterAddOnManager>("equipment");
    ASSERT_TRUE(addOns.boxingAddOnL->isActive() && addOns.boxingAddOnR->isActive());
    // Puts an activated officer within reach of the gloves and returns the part of him that tells
    // whether he has been knocked down.
    const auto stand = [&](const vec3& away) -> person& {
        SceneObject* one = scene.spawn(engine.resources.load("officers/police/0"), boxer.object().position() + away);
        one->get<copCharacterInput>()->activateCharacter();
        return *one->get<person>();
    };
    boxer.inputMultiplier = 0;
    person& first = stand({0.6f, 0.05f, 0.2f});
    ASSERT_TRUE(until([&] { return first.characterDisabled; }, 1));
    EXPECT_TRUE(isHeard(engine, "punchBoxing"));
    seconds(0.05f);
    const auto* moves = boxer.object().getInChildren<platform::Animator>();
    EXPECT_TRUE(moves->state() == "punchLeft" || moves->state() == "punchRight") << moves->state();
    EXPECT_TRUE(std::ranges::any_of(scene.all<platform::ParticleSystem>(), [&](const auto* stars) {
        return stars->isPlaying() && glm::distance(stars->object().position(), first.object().position()) < 1.5f;
    }));
    // Removed, so that a victim lying there can't draw the next blow.
    first.object().destroy();
    // Longer than the second a glove needs between two blows.
    seconds(1.2f);
    // With one glove left, the blow at the second officer uses up the only one ready. The third
    // then stands untouched for 0.4 s, where a second glove might have struck him.
    addOns.boxingAddOnL->setActive(false);
    person& second = stand({0.6f, 0.05f, 0.2f});
    ASSERT_TRUE(until([&] { return second.characterDisabled; }, 1));
    second.object().destroy();
    person& third = stand({0.6f, 0.05f, 0.2f});
    seconds(0.4f);
    EXPECT_FALSE(third.characterDisabled) << "both at once";
    EXPECT_FALSE(boxer.characterDisabled) << "he boxed himself";
}

}  // namespace

}  // namespace game
