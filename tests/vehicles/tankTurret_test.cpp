/*
 * Tries the tank's gun and the turret that picks its target. The gun is fired without a driver,
 * then with one, and judged by the sounds taken and by the wrecked police car. The turret is
 * watched through targetObject while tagged objects are put around the player's car, with short
 * runs between the changes so that it can choose again.
 */
#include "vehicles/tankTurret.h"

#include "content/sounds/soundScene.h"
#include "heard.h"
#include "platform/physics/rigidBody.h"
#include "vehicles/healthManager.h"
#include "vehicles/tankGun.h"
#include "vehicles/testGround.h"

using namespace game;

/// The army's tank: its driver fires, and whoever of the police is hit is wrecked.
TEST(TankGun, FiresForItsDriverAndLoadsAgain) {
    TestGround ground;
    content::makeSoundManager(ground.engine.scene);
    ground.run(0.1f);
    ground.body().freeze();
    SceneObject& tank =
        *ground.engine.scene.spawn(ground.engine.resources.load("gebieden/armyItems/tank"), {46, 0.1f, 12});
    SceneObject& police = *ground.engine.scene.spawn(ground.engine.resources.load("police/policeCar"), {46, 0.1f, 24});
    auto& gun = *tank.get<tankGun>();
    ground.run(0.2f);
    gun.shoot();
    ground.run(0.5f);
    EXPECT_EQ(takeSounds(ground.engine, "tankShoot"), 0) << "nobody is in it";
    tank.get<vehicleController>()->enter();
    tank.get<platform::RigidBody>()->freeze();
    EXPECT_FALSE(gun.canShoot()) << "it comes loaded";
    ground.run(gun.reloadTime + 0.1f);
    // No frame passes between the three calls, so a single load can answer just the first of them.
    for (int n = 0; n < 3; ++n) gun.shoot();
    ground.run(1.5f);
    EXPECT_EQ(takeSounds(ground.engine, "tankShoot"), 1) << "it fires faster than it loads";
    EXPECT_TRUE(police.get<healthManager>()->destroyed);
}

TEST(TankTurret, HoldsItsTargetUntilThatIsOutOfReachAndAimsAtWrecksToo) {
    TestGround ground(keys::mystery, 11);
    ground.run(0.5f);
    ground.body().setKinematic(true);
    const auto police = [&](float distance) -> SceneObject& {
        SceneObject& car = ground.engine.scene.makeTagged("copParent");
        car.setPosition(ground.car->position() + vec3(distance, 0, 0));
        return car;
    };
    const auto& turret = *ground.car->getInChildren<tankTurret>();
    SceneObject &first = police(12), &wreck = police(14);
    wreck.add<healthManager>().destroyed = true;
    ground.run(0.1f);
    EXPECT_EQ(turret.targetObject.get(), &first);
    // Nearer than the current target at 12, this one must not win the turret over.
    police(6).setActive(true);
    ground.run(0.1f);
    EXPECT_EQ(turret.targetObject.get(), &first) << "it turns to whoever is nearest";
    // Everything but the wreck goes to 16 units, while the wreck stays at 14; the test counts on
    // the reach ending between the two.
    for (SceneObject* one : ground.engine.scene.allTagged("copParent"))
        if (one != &wreck) one->setPosition(ground.car->position() + vec3(0, 0, 16));
    ground.run(0.1f);
    EXPECT_EQ(turret.targetObject.get(), &wreck);
}
