/*
 * Spawns vehicles and checks what they are given on the way: wheels, doors, engine, paint,
 * upgrades, lights and special powers. Selection, ownership, levels and paint come from the store
 * while a car is spawned, so a test has to write its keys first and call car() afterwards. The
 * store lasts for one test, which means that a selection made for one car still holds for the next
 * car() without numbers.
 */
#include "vehicles/setupVehicle.h"

#include <gtest/gtest.h>

#include "content/content.h"
#include "content/vehicles/vehicleRow.h"
#include "core/keys.h"
#include "listeners.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "vehicles/drivingInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/tankTurret.h"
#include "vehicles/timeMachine.h"
#include "vehicles/vehicleDoor.h"
#include "vehicles/vehiclePhysics.h"

using namespace game;

namespace {

class SetupVehicleTest : public testing::Test {
protected:
    platform::Engine engine;
    platform::Store& store = engine.store;

    void SetUp() override { content::addContent(engine); }

    SceneObject& car(const char* path = "cars/player") {
        return *engine.scene.spawn(engine.resources.load(path), {0, 1, 0});
    }
    // Writes the selection before it spawns, and leaves it in the store. The path is that of the
    // player's car whatever the numbers are; only the stored keys decide what it turns into.
    SceneObject& car(int rarity, int number) {
        store.set(keys::selectedRarity, rarity);
        store.set(keys::selectedNumber, number);
        return car();
    }
};

}  // namespace

TEST_F(SetupVehicleTest, EveryVehicleStandsOnFourWheelsAndCanDrive) {
    for (int rarity = 0; rarity < keys::rarities; ++rarity)
        for (int number = 0; number < static_cast<int>(content::vehicleTable()[rarity].size()); ++number) {
            SCOPED_TRACE(content::vehicleTable()[rarity][number].name);
            SceneObject& object = car(rarity, number);
            EXPECT_EQ(object.get<setupVehicle>()->raritySet, rarity);
            EXPECT_EQ(object.get<setupVehicle>()->numberSet, number);
            const auto& physics = *object.get<vehiclePhysics>();
            for (const auto& wheel : physics.wheels) {
                ASSERT_TRUE(wheel.object);
                EXPECT_GT(wheel.radius, 0.15f);
                EXPECT_LT(wheel.radius, 1);
            }
            // Force over mass is the acceleration, so a heavy vehicle needs more force to pass
            // than a light one.
            EXPECT_GT(physics.maxDriveForce / object.get<platform::RigidBody>()->mass(), 5) << "too weak to move";
            EXPECT_GT(object.get<healthManager>()->currentHealth, 0);
            for (const bool isLeft : {true, false}) {
                const Entrance entrance = Entrance::of(object, isLeft);
                const auto* door = entrance.door ? entrance.door->get<platform::MeshRenderer>() : nullptr;
                // Openings without a door, doors without a mesh and entrances of the open kind
                // have nothing that could swing, so they are passed over.
                if (!door || !door->mesh || entrance.kind == Entrance::Kind::open) continue;
                // How far the door's centre is from the vehicle's middle line, plus its height
                // above the vehicle's origin. Doors that swing out and doors that lift both raise
                // the sum: from 0.9 aside and 0.5 up, which is 1.4, swinging out to 1.3 aside
                // gives 1.8. One that turned inwards would lower it.
                const auto middle = [&] {
                    const vec3 place = object.toLocal(door->object().toWorld(door->mesh->bounds.centre()));
                    return std::abs(place.x) + std::max(place.y, 0.0f);
                };
                const float shut = middle();
                entrance.openDoor(1, true);
                EXPECT_GT(middle(), shut + 0.1f) << "its door opens inwards";
            }
            EXPECT_EQ(object.get<drivingInput>()->maxSpeedSelf, physics.maxSpeedForward);
            const VehicleStats& stats = content::vehicleTable()[rarity][number];
            EXPECT_EQ(physics.engineSound.clip, stats.engine);
            EXPECT_EQ(physics.engineSound.maxRpm, static_cast<float>(stats.rpm));
            EXPECT_EQ(physics.offRoad, stats.offRoad);
            EXPECT_EQ(physics.softness, stats.softness);
            object.destroy();
            // The frame lets the destroyed car go before the next one is spawned in the same
            // place.
            engine.frame(0.02f);
        }
}

TEST_F(SetupVehicleTest, DicePickAnOwnedVehicleButNotTheLastOne) {
    // With two vehicles owned and the last one barred, a single choice is left each time, so the
    // outcome is certain although dice are thrown: 2/3, 0/0, 2/3 and so on.
    store.set(keys::selectedNumber, keys::dice);
    store.set(keys::vehicleOwned(0, 0), 1);
    store.set(keys::vehicleOwned(2, 3), 1);
    for (int turn = 0; turn < 6; ++turn) {
        const auto* setup = car().get<setupVehicle>();
        const bool isFirst = turn % 2 == 1;  // nothing stored reads as common 0, so the dice begin with the other
        EXPECT_EQ(setup->raritySet, isFirst ? 0 : 2);
        EXPECT_EQ(setup->numberSet, isFirst ? 0 : 3);
    }
}

/// The screen shows what the run began with, and whatever comes by later changes nothing about that.
TEST_F(SetupVehicleTest, TheScreenKnowsThePlayersVehicle) {
    const auto& screen = ToldScreen::in(engine.scene);
    car(2, 3);
    car("cars/extraTraffic");
    EXPECT_EQ(screen.usedRarity, 2);
    EXPECT_EQ(screen.usedNumber, 3);
}

TEST_F(SetupVehicleTest, BrokenSelectionsGiveTheFirstCar) {
    const int unknown = static_cast<int>(content::vehicleTable()[0].size());
    // The number is one past the end of its row or negative, or the rarity is too high or
    // negative. Both halves then fall back to 0, not just the broken one: 2 with -7 gives 0 and 0,
    // not 2 and 0.
    for (auto [rarity, number] : {std::pair{0, unknown}, {5, 0}, {-1, 2}, {2, -7}}) {
        const auto* setup = car(rarity, number).get<setupVehicle>();
        EXPECT_EQ(setup->raritySet, 0);
        EXPECT_EQ(setup->numberSet, 0);
    }
}

TEST_F(SetupVehicleTest, UpgradesShowTheirOwnPartsAndMakeTheCarBetter) {
    SceneObject& plain = car(1, 4);
    EXPECT_FALSE(plain.findTagged("update1"));
    // Speed, grip and health are copied while the level is still unset, as the measure for the
    // upgraded car.
    const float speed = plain.get<vehiclePhysics>()->maxSpeedForward;
    const float grip = plain.get<vehiclePhysics>()->tireFriction;
    const int health = plain.get<healthManager>()->maxHealth;

    store.set(keys::vehicleLevel(1, 4), 2);
    SceneObject& better = car(1, 4);
    // A level shows its own parts in place of the lower ones, so at level 2 the parts of level 1
    // must be missing too.
    EXPECT_FALSE(better.findTagged("update1"));
    EXPECT_TRUE(better.findTagged("update2"));
    EXPECT_FALSE(better.findTagged("update3"));
    EXPECT_FLOAT_EQ(better.get<vehiclePhysics>()->maxSpeedForward, speed * 1.1f);
    EXPECT_FLOAT_EQ(better.get<vehiclePhysics>()->tireFriction, grip * 1.1f);
    // Health is a whole number, so the product may be off by one where speed and grip have to
    // match.
    EXPECT_NEAR(better.get<healthManager>()->maxHealth, health * 1.3f, 1);

    // A third car of the same level must equal the second. If the factors were written into
    // numbers that cars share, this one would get them twice, for example 1.1 * 1.1 = 1.21.
    SceneObject& again = car(1, 4);
    EXPECT_EQ(again.get<vehiclePhysics>()->maxDriveForce, better.get<vehiclePhysics>()->maxDriveForce)
        << "the factors pile up from car to car";
}

TEST_F(SetupVehicleTest, PaintGoesOnPaintedPartsOnly) {
    auto colourOf = [](SceneObject& object, const char* tag) {
        return object.findTagged(tag)->get<platform::MeshRenderer>()->look().colour;
    };
    // The stored paint is one more than its place in the list, so 61 stands for colour 60.
    store.set(keys::paint(0, 0), 61);
    SceneObject& painted = car(0, 0);
    EXPECT_EQ(colourOf(painted, "color"), tint(content::paintColours()[60], false));
    EXPECT_EQ(colourOf(painted, "colorDark"), tint(content::paintColours()[60], true));
    // White leaves the texture as it is, which shows that the paint stayed off the tyres.
    EXPECT_EQ(colourOf(painted, "tyre"), vec4(1));
    store.set(keys::paint(0, 0), 4000);
    EXPECT_EQ(colourOf(car(0, 0), "color"), tint(content::paintColours()[0], false)) << "an unknown paint";
}

TEST_F(SetupVehicleTest, MysteryVehiclesWearPoliceColoursAllOverAndTakeThemOff) {
    // Collects which material each textured part uses, as bare pointers that are only compared.
    // Taking the police colours off must bring back the very same materials; copies that look
    // alike would not do.
    const auto looksOf = [](SceneObject& vehicle) {
        std::vector<const platform::Material*> looks;
        for (auto* part : vehicle.allInChildren<platform::MeshRenderer>(true))
            if (part->look().texture) looks.push_back(part->sharedMaterial().get());
        return looks;
    };
    for (int number = 0; number < 15; ++number) {
        SCOPED_TRACE(number);
        SceneObject& vehicle = car(keys::mystery, number);
        auto& setup = *vehicle.get<setupVehicle>();
        const auto own = looksOf(vehicle);
        ASSERT_FALSE(own.empty());
        setup.setupVehicleAfterEnter(true);
        const auto police = looksOf(vehicle);
        // Ends the test if the counts differ, since the loop below uses the places of one list in
        // the other.
        ASSERT_EQ(police.size(), own.size());
        for (size_t i = 0; i < own.size(); ++i) EXPECT_NE(police[i], own[i]) << "part " << i;
        setup.setupVehicleAfterEnter(false);
        EXPECT_EQ(looksOf(vehicle), own);
    }
}

TEST_F(SetupVehicleTest, PoliceCarsCarryOneLightBarOnTheirRoof) {
    engine.resources.add("bar", [](SceneObject& bar) { bar.setTag("bar"); });
    SceneObject& vehicle = car(0, 0);
    // Shown twice on purpose: the second call must not put another bar on top of the first.
    for (int n = 0; n < 2; ++n) showPoliceLights(vehicle, engine.resources.load("bar"), true);
    ASSERT_EQ(vehicle.allTagged("bar").size(), 1u);
    EXPECT_GT(vehicle.toLocal(vehicle.findTagged("bar")->position()).y, 1);
    // Taking the bar off needs no model, so null is passed. The search comes after one more frame,
    // which lets the removal take effect.
    showPoliceLights(vehicle, nullptr, false);
    engine.frame(0.02f);
    EXPECT_FALSE(engine.scene.findTagged("bar"));
}

TEST_F(SetupVehicleTest, SpecialVehiclesKeepTheirPowers) {
    EXPECT_TRUE(car(2, 4).get<drivingInput>()->isDrift);
    EXPECT_LT(car(2, 4).get<vehiclePhysics>()->tireFriction, 0.8f);
    EXPECT_TRUE(car(3, 0).get<setupVehicle>()->extraDamage);
    EXPECT_TRUE(car(3, 3).getInChildren<timeMachine>());
    EXPECT_TRUE(car(3, 7).get<healthManager>()->secondChance);
    EXPECT_TRUE(car(4, 11).getInChildren<tankTurret>());
    // The counterpart to the lines above: a power that was given to every vehicle would show up
    // here.
    EXPECT_FALSE(car(0, 0).get<setupVehicle>()->extraDamage);
}

TEST_F(SetupVehicleTest, ExtraTrafficIsDrawnAndLeavesTheSelectionAlone) {
    car(1, 2);
    int mystery = 0;
    // With this person chosen, mystery vehicle 7 is expected in 15 to 45 of the 60 draws, far more
    // often than plain chance among so many vehicles would bring it.
    store.set(keys::selectedRarityPerson, 1);
    store.set(keys::selectedNumberPerson, 11);
    for (int i = 0; i < 60; ++i) {
        SceneObject& extra = car("cars/extraTraffic");
        EXPECT_TRUE(extra.get<drivingInput>()->canDeactivate);
        EXPECT_FALSE(extra.get<healthManager>()->currentMainCar);
        const auto* setup = extra.get<setupVehicle>();
        if (i == 0) {
            // The same vehicle is spawned as the player's own, to compare like with like: if the
            // extra one bears 100, his must bear more than 200.
            SceneObject& own = car(setup->raritySet, setup->numberSet);
            EXPECT_GT(own.get<healthManager>()->maxHealth, 2 * extra.get<healthManager>()->maxHealth);
            own.destroy();
            // The car just above changed the selection and what is kept as the last one. Spawning
            // 1/2 again puts both back, so that the checks at the end can tell whether the extra
            // cars left them alone.
            car(1, 2);
        }
        mystery += setup->raritySet == keys::mystery && setup->numberSet == 7;
        extra.destroy();
    }
    EXPECT_GT(mystery, 15) << "the robot car for the one who looks for it";
    EXPECT_LT(mystery, 45);
    EXPECT_EQ(store.getInt(keys::lastRandomRar), 1);
    EXPECT_EQ(store.getInt(keys::lastRandomNum), 2);
}
