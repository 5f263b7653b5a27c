/*
 * Lets vehicles throw water, oil, fireworks, presents and bottles, and shovel others over, and
 * checks when they do so and when they stop. The Gadgets fixture plays in a loaded world and picks
 * a vehicle by rarity and number through the store; the other tests freeze a car on the test
 * ground, where pace and aim can be measured. Objects are found by their component type, so
 * count() tells what is there now and not how many were thrown. The pace test therefore counts new
 * shots in each frame.
 */
#include "content/sounds/soundScene.h"
#include "heard.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "police/copsManager.h"
#include "vehicles/gadgets/TheFlipper.h"
#include "vehicles/gadgets/rocketLauncherVeh.h"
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
        // The choice has to be in the store before startRun(). Cops are disabled and the car is
        // made invincible so that the run outlasts expectThrown(), which can take 22 s.
        store().set("selectedRarity", rarity);
        store().set("selectedNumber", number);
        startRun(7);
        find<copsManager>("copsManager").disableActiveCops();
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
        // Time for what was thrown during the drive to vanish. If something lay about longer, the
        // next look would take it for a new throw.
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
    // The player's own presents have to be gone, or they would count for the traffic's car, which
    // is spawned on the same spot with the same rarity and number.
    seconds(1);
    SceneObject& other = *scene().spawn(engine.resources.load("cars/extraTraffic"), car().position(), car().rotation(),
                                        [](SceneObject& one) {
                                            one.get<setupVehicle>()->dressSet = VehicleDress{2, 3, 0, 0};
                                        });
    EXPECT_TRUE(until([&] { return count<presentExploder>() > 0; }, 5)) << "in the traffic";
    other.get<vehicleController>()->stopTheCar = true;
    // Lets the last present vanish before none may appear for 4 s.
    seconds(1);
    EXPECT_FALSE(until([&] { return count<presentExploder>() > 0; }, 4)) << "where somebody has stopped";
}

TEST(GadgetsOnTestGround, KeepTheirPaceAndMostEndWithTheRun) {
    const struct {
        const char* what;
        int rarity, number;
        float every;  // s
        bool inTraffic, endsWithRun;
        const char* sound;
        bool isColourful = false;
    } cases[] = {{"the fire engine's water", 2, 5, 2.5f, true, false, "waterShoot"},
                 {"the spy's oil", 3, 6, 2, false, false, "oilDrip"},
                 {"the rocket car's firework", 3, 1, 6, true, true, "rocketLaunch"},
                 {"the sleigh's presents", 2, 3, 1.25f, true, true, "clownWoosh", true},
                 {"the pirates' bottles", 4, 6, 2.5f, true, true, "clownWoosh"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        TestGround ground(c.rarity, c.number);
        ground.body().freeze();
        content::makeSoundManager(ground.engine.scene);
        FiredShots shots;
        std::set<float> colours;
        // Counts new shots and their sounds frame by frame; the totals have to match, so each
        // throw is heard once. On the way it collects the red part of each colour, and more than
        // one value means that the things differ.
        const auto thrownIn = [&](float time) {
            int thrown = 0, heard = 0;
            ground.run(time, 60, [&] {
                thrown += shots.countNew(ground.engine.scene);
                heard += takeSounds(ground.engine, c.sound);
                for (const shot* one : ground.engine.scene.all<shot>())
                    if (const auto* look = one->object().getInChildren<platform::MeshRenderer>())
                        colours.insert(look->look().colour.x);
                return false;
            });
            EXPECT_EQ(heard, thrown);
            return static_cast<float>(thrown);
        };
        ground.car->setActive(false);  // back out of a pool it doesn't throw twice as much
        ground.car->setActive(true);
        // With one throw every 2.5 s, 12 are expected in 30 s, and the tolerance of 30 percent
        // lets 9 to 15 pass.
        EXPECT_NEAR(thrownIn(30), 30 / c.every, 0.3f * 30 / c.every);
        EXPECT_EQ(colours.size() > 1, c.isColourful);
        // A reference, so writing to it changes the car itself: false makes it one of the traffic,
        // true the player's again.
        bool& isPlayers = ground.car->get<healthManager>()->currentMainCar;
        isPlayers = false;
        EXPECT_EQ(thrownIn(10) > 0, c.inTraffic);
        isPlayers = true;
        ground.engine.scene.find<gameManager>("gameManager")->isGameOver = true;
        // Its count is dropped: whatever was under way when the run ended may still come out. Only
        // the next 10 s decide.
        thrownIn(3);
        EXPECT_EQ(thrownIn(10) == 0, c.endsWithRun);
    }
}

TEST(GadgetsOnTestGround, AFireEngineSpraysAllAroundAndItsPuddlesSpread) {
    TestGround ground(2, 5);
    ground.body().freeze();
    const SceneObject& cannon = ground.car->getInChildren<waterCanonShooter>()->object();
    // Extremes over the whole run. The starting values lose against the first puddle, and 0 for
    // both sides is the cannon pointing straight ahead.
    float left = 0, right = 0, smallest = INFINITY, largest = 0;
    size_t balls = 0;
    ground.run(25, 60, [&] {
        // The sideways part of the direction in which the cannon points, relative to its mount:
        // negative on one side and positive on the other.
        const float side = (cannon.localRotation() * vec3(0, 0, 1)).x;
        left = std::min(left, side);
        right = std::max(right, side);
        balls = std::max(balls, ground.engine.scene.all<slickDrop>().size());
        for (const slick* puddle : ground.engine.scene.all<slick>()) {
            smallest = std::min(smallest, puddle->object().localScale().x);
            largest = std::max(largest, puddle->object().localScale().x);
        }
        return false;
    });
    EXPECT_GT(right - left, 0.3f);
    EXPECT_GT(largest, 1.5f * smallest);
    // At least one ball was seen, and never two at once.
    EXPECT_EQ(balls, 1u) << "they lie about in their puddles";
}

TEST(GadgetsOnTestGround, OilRunsDownFromTheRoofOnWhichItFell) {
    TestGround ground;
    ground.body().freeze();
    ground.run(0.1f);
    const vec3 above = ground.car->position() + vec3(0, 2.5f, 0);
    ground.engine.scene.spawn(ground.engine.resources.load("weapons/oilDrop"), above);
    const auto puddles = [&] { return ground.engine.scene.all<slick>(); };
    // Ends with the first puddle, so that its height is read where it came to be. Were it on the
    // roof, it would be far above 0.2.
    ground.run(3, 60, [&] { return !puddles().empty(); });
    ASSERT_FALSE(puddles().empty());
    EXPECT_LT(puddles()[0]->object().position().y, 0.2f);
}

TEST(GadgetsOnTestGround, AFireworkIsAimedBeforeItFliesAndTheNextOneLiesFlat) {
    TestGround ground(3, 1);
    ground.body().freeze();
    const SceneObject& launcher = ground.car->getInChildren<rocketLauncherVeh>()->object();
    const auto tilt = [&] { return platform::anglesOf(launcher.localRotation()).x; };
    const auto isLoaded = [&] { return launcher.getInChildren<platform::MeshRenderer>()->isOn(); };
    // Twice, since the second rocket must start from a flat launcher: a tilt that wasn't taken
    // back would show in the first round's last check or in the second round.
    for (int n = 0; n < 2; ++n) {
        // Ends when the rocket's mesh goes off, which is the launch. At that moment the launcher
        // still has to be tilted by more than 30 degrees.
        ground.run(8, 60, [&] { return !isLoaded(); });
        EXPECT_FALSE(isLoaded());
        EXPECT_GT(tilt(), 30);
        ground.run(2.2f);
        EXPECT_TRUE(isLoaded());
        EXPECT_NEAR(tilt(), 0, 0.1f);
    }
}

TEST(GadgetsOnTestGround, AShovelThrowsOverOneAfterTheOtherWhileSomebodyDrives) {
    TestGround ground(3, 5);
    ground.body().freeze();
    ground.run(0.1f);
    auto& shovel = *ground.car->getInChildren<TheFlipper>();
    const auto meet = [&](const char* who) {
        SceneObject& other = *ground.engine.scene.spawn(ground.engine.resources.load(who), {40, 5, 40});
        SceneObject* side = other.findTagged("cop");
        // The trigger is called by hand, with the other vehicle up at (40, 5, 40), so no real
        // collision adds to the throw. Police cars have a part tagged "cop"; for the rest the one
        // tagged "traffic" is taken.
        shovel.onTrigger(*(side ? side : other.findTagged("traffic"))->get<Collider>());
        ground.run(0.02f);
        // Read after a single step. Gravity alone would make it negative, so above 3 only the
        // shovel can have thrown it.
        const float rise = other.get<platform::RigidBody>()->velocity().y;
        other.destroy();
        return rise;
    };
    content::makeSoundManager(ground.engine.scene);
    const auto isUp = [&] { return std::abs(platform::angleBetween(0, shovel.object().angles().x)) > 5; };
    EXPECT_GT(meet("police/policeCar"), 3);
    EXPECT_EQ(takeSounds(ground.engine, "boosterSound"), 1);
    EXPECT_LT(meet("police/policeCar"), 1) << "it is still up";
    EXPECT_TRUE(isUp());
    ground.run(0.6f);
    EXPECT_FALSE(isUp());
    EXPECT_GT(meet("building modules/level1/traffic/cat1/1"), 3);
    // The shovel has to be down again first, or the missing throw below could be due to that and
    // not to stopTheCar.
    ground.run(0.6f);
    ground.car->get<vehicleController>()->stopTheCar = true;
    EXPECT_LT(meet("police/policeCar"), 1);
}

TEST_F(Gadgets, SnowPloughThrowsOverWhatItMeets) {
    drive(3, 5);
    const vec3 place = car().position() + car().forward() * 18.0f + vec3(0, 0.4f, 0);
    SceneObject& police = *scene().spawn(engine.resources.load("police/policeCar"), place, car().rotation());
    // Held in place until the car is within 9 units, so that it can't roll away before they meet.
    // It has to be released before the shovel comes, as a frozen body wouldn't rise.
    police.get<platform::RigidBody>()->freeze();
    hold(platform::Key::upArrow);
    ASSERT_TRUE(until([&] { return glm::distance(police.position(), car().position()) < 9; }, 5));
    police.get<platform::RigidBody>()->release();
    const float height = police.position().y;
    const SceneObject& shovel = car().getInChildren<TheFlipper>()->object();
    float swing = 0;  // degrees
    EXPECT_TRUE(until(
        [&] {
            // Keeps the widest swing of the whole wait, because the shovel may be down again by
            // the time the police car is high enough.
            swing = std::max(swing, std::abs(platform::angleBetween(0, platform::anglesOf(shovel.localRotation()).x)));
            return police.position().y > height + 1;
        },
        5));
    EXPECT_GT(swing, 5) << "nothing is seen to throw it";
}

}  // namespace
