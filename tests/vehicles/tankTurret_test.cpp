#include "vehicles/tankTurret.h"

#include "vehicles/healthManager.h"
#include "vehicles/testGround.h"

using namespace game;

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
    police(6).setActive(true);
    ground.run(0.1f);
    EXPECT_EQ(turret.targetObject.get(), &first) << "it turns to whoever is nearest";
    for (SceneObject* one : ground.engine.scene.allTagged("copParent"))
        if (one != &wreck) one->setPosition(ground.car->position() + vec3(0, 0, 16));
    ground.run(0.1f);
    EXPECT_EQ(turret.targetObject.get(), &wreck);
}
