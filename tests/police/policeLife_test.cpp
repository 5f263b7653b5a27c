/*
 * Takes one unit of each listed type through four lives on the same object, switching it off and
 * on in between as a pool does. Each life begins with checks that health, grip and lights are
 * restored, and then gives the unit seven seconds to reach the player's car. The lives end
 * differently (sent away, in the player's hands, wrecked), so each new one has something else to
 * undo.
 */
#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "content/police/policeTables.h"
#include "police/copsManager.h"
#include "police/driveCopCar.h"
#include "police/hunter.h"
#include "police/policeUnits.h"
#include "vehicles/healthManager.h"
#include "vehicles/testGround.h"

namespace game {

/// One of each kind comes, hunts, is sent away and goes back to its pool, is wrecked the next time, and must be as good
/// as new whenever it comes again.
TEST(PoliceLife, BeginsAnewOutOfThePool) {
    for (const char* type : {"policeCar", "swatBus", "armyJeep", "armyBomber", "alienUfo"}) {
        SCOPED_TRACE(type);
        TestGround ground;
        ground.engine.scene.find<gameManager>("gameManager")->invinsible = true;
        auto& police = ground.engine.scene.makeTagged("copsManager").add<copsManager>();
        police.gameManager = *ground.engine.scene.find<gameManager>("gameManager");
        police.disableCops = true;
        ground.place({200, 0.1f, 200}, 0);
        ground.body().freeze();
        ground.car->get<healthManager>()->isInvinsible = true;
        const PoliceUnit& row = *content::policeUnits().find(type);
        const vec3 start{200, row.placeAt, 160};
        SceneObject& unit =
            *ground.engine.scene.spawn(ground.engine.resources.load("police/" + std::string(type)), start);
        auto& health = *unit.get<healthManager>();
        const int full = health.maxHealth;

        const auto distance = [&] {
            // Measured without height, or a flying unit right above the car would count as far
            // away.
            return glm::length(platform::vec2(unit.position().x - 200, unit.position().z - 200));
        };
        for (int life = 0; life < 4; ++life) {
            SCOPED_TRACE(life);
            // Moved while it is off, so that whatever starts on activation already finds it at its
            // start. The speed is cleared afterwards, lest the last life push it on.
            unit.setActive(false);
            unit.setPose(start, platform::noRotation);
            unit.setActive(true);
            unit.get<platform::RigidBody>()->setVelocity(vec3(0));
            EXPECT_EQ(health.currentHealth, full);
            if (row.kind == PoliceUnit::car) {
                EXPECT_EQ(unit.get<vehiclePhysics>()->tireFriction, row.driving.tireFriction);
            }
            EXPECT_TRUE(!health.policeLights || health.policeLights->isActive());
            // Begins above the limit; the unit itself starts 40 units away, at z 160 against 200.
            float nearest = 100;
            ground.run(7, 60, [&] {
                nearest = std::min(nearest, distance());
                return nearest < 15;
            });
            EXPECT_LT(nearest, 15) << "it doesn't hunt";
            if (life == 0) {
                for (const auto& part : unit.components())
                    if (auto* driver = dynamic_cast<hunter*>(part.get())) driver->sendAway();
                ground.run(8);
                // It has just been within 15 units, so 35 means that it really left; a unit
                // already back in its pool is inactive.
                EXPECT_TRUE(distance() > 35 || !unit.isActive()) << "it stays or comes back";
            }
            if (life == 1) health.setDriversHealth();  // the player has taken it for a while
            // Done at the end of each life, so the friction check of the next one meets a car that
            // has just slipped.
            if (auto* driver = unit.get<driveCopCar>()) driver->makeSlip();
            if (life == 3 && row.copType == "army" && row.kind == PoliceUnit::car) {
                // Life 2 ended as a wreck only a second before its reuse; a removal still pending
                // from then would fall due in this wait.
                ground.run(5);
                EXPECT_TRUE(unit.isActive()) << "what was to clear its wreck away takes it now";
            }
            if (life == 2) {
                health.setHealth(-1);
                ground.run(1);
            }
        }
    }
}

}  // namespace game
