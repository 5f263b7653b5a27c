#include "platform/physics/rigidBody.h"
#include "police/copsManager.h"
#include "vehicles/gadgets/TheFlipper.h"
#include "vehicles/gadgets/slick.h"
#include "vehicles/gadgets/waterCanonShooter.h"
#include "vehicles/healthManager.h"
#include "vehicles/setupVehicle.h"
#include "vehicles/testGround.h"
#include "vehicles/vehicleController.h"
#include "weapons/firedShots.h"
#include "weapons/legRocket.h"
#include "weapons/presentExploder.h"
#include "worldFixture.h"

using namespace game;

namespace {

/// Vehicles of the collection that carry something, by rarity and number.
class Gadgets : public WorldTest {
protected:
    void drive(int rarity, int number) {
        store().set("selectedRarity", rarity);
        store().set("selectedNumber", number);
        startRun(7);
        manager->copManager->disableActiveCops();
        car().get<healthManager>()->isInvinsible = true;
        press(platform::Key::w);
    }
    template <class T>
    int count() {
        return static_cast<int>(scene().all<T>().size());
    }
    /// Something of this kind comes out while somebody drives, and once he has got out only where it goes on.
    template <class T>
    void expectThrown(const char* name, bool goesOn = false) {
        EXPECT_TRUE(until([&] { return count<T>() > 0; }, 8)) << name;
        manager->exitCar();
        seconds(7);
        EXPECT_EQ(until([&] { return count<T>() > 0; }, 7), goesOn) << name << " without its driver";
    }
};

TEST_F(Gadgets, WorkByThemselvesWhileSomebodyDrives) {
    drive(2, 5);
    expectThrown<slick>("the fire engine's water");
    drive(3, 6);
    expectThrown<slick>("the spy's oil");
    drive(3, 1);
    expectThrown<legRocket>("the rocket car's firework", true);
    drive(2, 3);
    expectThrown<presentExploder>("the sleigh's presents");
    drive(4, 6);
    expectThrown<presentExploder>("the pirates' bottles");
}

TEST_F(Gadgets, WorkBeforeTheRunAndInTheTrafficToo) {
    store().set("selectedRarity", 2);
    store().set("selectedNumber", 3);
    loadWorld(7);
    EXPECT_TRUE(until([&] { return count<presentExploder>() > 0; }, 5)) << "on the main screen";
    car().setActive(false);
    seconds(1);
    SceneObject& other = *scene().spawn(engine.resources.load("cars/extraTraffic"), car().position(), car().rotation(),
                                        [](SceneObject& one) {
                                            one.get<setupVehicle>()->dressSet = VehicleDress{2, 3, 0, 0};
                                        });
    EXPECT_TRUE(until([&] { return count<presentExploder>() > 0; }, 5)) << "in the traffic";
    other.get<vehicleController>()->stopTheCar = true;
    seconds(1);
    EXPECT_FALSE(until([&] { return count<presentExploder>() > 0; }, 4)) << "where somebody has stopped";
}

TEST(GadgetsOnTestGround, KeepTheirPaceAndMostEndWithTheRun) {
    const struct {
        const char* what;
        int rarity, number;
        float every;  // s
        bool inTraffic, endsWithRun;
    } cases[] = {{"the fire engine's water", 2, 5, 2.5f, true, false},
                 {"the spy's oil", 3, 6, 2, false, false},
                 {"the rocket car's firework", 3, 1, 6, true, true},
                 {"the sleigh's presents", 2, 3, 1.25f, true, true},
                 {"the pirates' bottles", 4, 6, 2.5f, true, true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        TestGround ground(c.rarity, c.number);
        ground.body().freeze();
        FiredShots shots;
        const auto thrownIn = [&](float time) {
            int thrown = 0;
            ground.run(time, 60, [&] { return thrown += shots.countNew(ground.engine.scene), false; });
            return static_cast<float>(thrown);
        };
        ground.car->setActive(false);  // back out of a pool it doesn't throw twice as much
        ground.car->setActive(true);
        EXPECT_NEAR(thrownIn(30), 30 / c.every, 0.3f * 30 / c.every);
        bool& isPlayers = ground.car->get<healthManager>()->currentMainCar;
        isPlayers = false;
        EXPECT_EQ(thrownIn(10) > 0, c.inTraffic);
        isPlayers = true;
        ground.engine.scene.find<gameManager>("gameManager")->isGameOver = true;
        thrownIn(3);
        EXPECT_EQ(thrownIn(10) == 0, c.endsWithRun);
    }
}

TEST(GadgetsOnTestGround, AFireEngineSpraysAllAroundAndItsPuddlesSpread) {
    TestGround ground(2, 5);
    ground.body().freeze();
    const SceneObject& cannon = ground.car->getInChildren<waterCanonShooter>()->object();
    float left = 0, right = 0, smallest = INFINITY, largest = 0;
    ground.run(25, 60, [&] {
        const float side = (cannon.localRotation() * vec3(0, 0, 1)).x;
        left = std::min(left, side);
        right = std::max(right, side);
        for (const slick* puddle : ground.engine.scene.all<slick>()) {
            smallest = std::min(smallest, puddle->object().localScale().x);
            largest = std::max(largest, puddle->object().localScale().x);
        }
        return false;
    });
    EXPECT_GT(right - left, 0.3f);
    EXPECT_GT(largest, 1.5f * smallest);
}

TEST_F(Gadgets, SnowPloughThrowsOverWhatItMeets) {
    drive(3, 5);
    const vec3 place = car().position() + car().forward() * 18.0f + vec3(0, 0.4f, 0);
    SceneObject& police = *scene().spawn(engine.resources.load("police/policeCar"), place, car().rotation());
    police.get<platform::RigidBody>()->freeze();
    hold(platform::Key::upArrow);
    ASSERT_TRUE(until([&] { return glm::distance(police.position(), car().position()) < 9; }, 5));
    police.get<platform::RigidBody>()->release();
    const float height = police.position().y;
    const SceneObject& shovel = car().getInChildren<TheFlipper>()->object();
    float swing = 0;  // degrees
    EXPECT_TRUE(until(
        [&] {
            swing = std::max(swing, std::abs(platform::angleBetween(0, platform::anglesOf(shovel.localRotation()).x)));
            return police.position().y > height + 1;
        },
        5));
    EXPECT_GT(swing, 5) << "nothing is seen to throw it";
}

}  // namespace
