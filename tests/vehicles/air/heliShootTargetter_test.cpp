/*
 * Follows the attack helicopter's weapon from standing empty to firing. Police cars are put on the
 * target mark, and the test waits for the mark to notice them, for the lock and for the loading to
 * finish. Between shots the police are switched off, so the next lock has to start anew.
 */
#include "vehicles/air/heliShootTargetter.h"

#include "platform/physics/rigidBody.h"
#include "police/copsManager.h"
#include "vehicles/air/targetMarkTrigger.h"
#include "vehicles/healthManager.h"
#include "weapons/apacheRocket.h"
#include "weapons/firedShots.h"
#include "worldFixture.h"

using namespace game;

TEST_F(WorldTest, AttackHelicopterLocksPoliceAheadAndFiresFromEachLaunchPoint) {
    startRun(7);
    find<copsManager>("copsManager").disableActiveCops();
    press(platform::Key::w);
    const vec3 place = car().position() + car().forward() * 7.0f;
    SceneObject& heli = *scene().spawn(engine.resources.load("aircraft/apache"), {place.x, 1.4f, place.z});
    heli.get<healthManager>()->isInvinsible = true;
    auto& weapon = *heli.get<heliShootTargetter>();
    const SceneObject& mark = weapon.targetMark->object();
    // Spawns a police car right on the mark and freezes it, so it can't drive off before the mark
    // takes it as its target.
    const auto meetPolice = [&] {
        SceneObject& police = *scene().spawn(engine.resources.load("police/policeCar"), mark.position());
        police.get<platform::RigidBody>()->freeze();
        EXPECT_TRUE(until([&] { return weapon.targetMark->currentTarget == &police; }, 2));
        return &police;
    };
    SceneObject& first = *meetPolice();
    EXPECT_FALSE(weapon.targetMarkLocked->isActive()) << "on the ground, with nobody in it";
    manager->exitCar();
    manager->enterCar(heli);
    manager->playerCharacter->setActive(false);
    EXPECT_FALSE(weapon.canShoot());
    EXPECT_TRUE(until([&] { return weapon.targetMarkLocked->isActive(); }, 5));
    EXPECT_FALSE(weapon.canShoot()) << "it comes loaded";
    EXPECT_LT(glm::distance(weapon.targetMarkLocked->position(), first.position()), 1);
    ASSERT_TRUE(until([&] { return weapon.canShoot(); }, 9));
    first.setActive(false);
    frames(2);

    SceneObject& police = *meetPolice();
    press(platform::Key::space);
    EXPECT_FALSE(weapon.canShoot());
    FiredShots shots;
    int fired = 0;
    // Adds up the new shots over several frames, as the launch points needn't fire in the same
    // one.
    EXPECT_TRUE(until([&] { return (fired += shots.countNew(scene())) >= 2; }, 0.5f));
    police.setActive(false);
    frames(2);
    EXPECT_FALSE(weapon.targetMark->currentTarget) << "back in its pool";

    ASSERT_TRUE(until([&] { return weapon.canShoot(); }, 9));
    press(platform::Key::space);
    // A positive dot product means that the rocket is in front of the helicopter; this has to hold
    // in each of 80 frames.
    for (int i = 0; i < 80; ++i, frames(1))
        for (const apacheRocket* rocket : scene().all<apacheRocket>())
            ASSERT_GT(glm::dot(rocket->object().position() - heli.position(), heli.forward()), 0) << "fell behind";

    ASSERT_TRUE(until([&] { return weapon.canShoot() && scene().all<apacheRocket>().empty(); }, 9));
    // Twenty calls without a frame between them may launch only one rocket from each launch point.
    for (int i = 0; i < 20; ++i) weapon.shootOverNetwork(&first);
    seconds(1);
    EXPECT_EQ(scene().all<apacheRocket>().size(), weapon.apacheRocketLocation.size()) << "fires faster than it loads";
}
