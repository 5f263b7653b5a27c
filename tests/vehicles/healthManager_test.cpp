/*
 * Hurts, wrecks, drowns and reuses vehicles and checks what becomes of health, score, looks,
 * sounds and neighbours. Most tests build a TestGround, spawn a vehicle from its resource path and
 * then either set its health directly or let it crash or fall. Some effects must be there as soon
 * as setHealth returns, others only after the ground has run for a while, so the place of each
 * check among the runs matters. The last test uses the whole world instead, because it needs the
 * panels and the player getting out.
 */
#include "vehicles/healthManager.h"

#include "heard.h"
#include "listeners.h"
#include "platform/render/material.h"
#include "ui/gameGUI.h"
#include "vehicles/setupVehicle.h"
#include "vehicles/testGround.h"
#include "vehicles/vehicleController.h"
#include "worldFixture.h"

namespace game {

namespace {

/// How light the model is on the whole, 0 .. 255.
float lightness(const SceneObject& vehicle) {
    // The mean of red, green and blue over the pixels of textured parts: a single pixel of 30, 60
    // and 90 gives 180 / 3 = 60. Without a texture the count stays 0, and the divisor of at least
    // 1 makes the result 0 instead of a division by zero.
    double sum = 0, count = 0;
    for (const auto* part : vehicle.allInChildren<platform::MeshRenderer>(true)) {
        if (!part->look().texture) continue;
        for (const Colour& pixel : part->look().texture->image().pixels) {
            sum += pixel.red + pixel.green + pixel.blue;
            count += 3;
        }
    }
    return static_cast<float>(sum / std::max(count, 1.0));
}

}  // namespace

TEST(HealthManager, AWreckedPoliceCarPaysAndIsBlackUntilItIsUsedAgain) {
    TestGround ground;
    ground.place({200, 0, 80}, 0);
    ground.body().freeze();
    ground.run(0.1f);
    SceneObject& police = *ground.engine.scene.spawn(ground.engine.resources.load("police/policeCar"), {200, 0.1f, 90});
    auto& health = *police.get<healthManager>();
    // A reference, so that the checks below read the score as it is then; a copy would stay at its
    // first value.
    const auto& score = ground.engine.scene.find<gameManager>("gameManager")->score;
    ground.run(0.1f);
    const float clean = lightness(police);
    const SceneObject* lights = police.findTagged("sirene");
    ASSERT_TRUE(lights);
    // The last point of health still counts as whole: no pay and no black paint yet.
    health.setHealth(1);
    EXPECT_EQ(score, 0);
    EXPECT_EQ(lightness(police), clean);
    EXPECT_GT(health.scoreOnDestroy, 0);
    // The second round proves that coming back restores everything, the reward included: a vehicle
    // that still counted as wrecked would not bring the score to twice scoreOnDestroy.
    for (int wrecks = 1; wrecks <= 2; ++wrecks) {
        health.setHealth(-1);
        EXPECT_EQ(score, wrecks * health.scoreOnDestroy);
        EXPECT_LT(lightness(police), 0.7f * clean);
        EXPECT_FALSE(lights->isActive()) << "it howls and flashes on";
        police.setActive(false);
        police.setActive(true);
        EXPECT_TRUE(lights->isActive());
        EXPECT_EQ(health.currentHealth, health.maxHealth);
        EXPECT_EQ(lightness(police), clean);
    }
}

/// A borrowed family car bears more, but not for the next who meets it in the traffic.
TEST(HealthManager, ATrafficCarLastsLongerForThePlayer) {
    TestGround ground;
    ground.run(0.1f);
    SceneObject& taken = *ground.engine.scene.spawn(
        ground.engine.resources.load("building modules/level1/traffic/cat1/1"), {48, 0.1f, 20});
    auto& health = *taken.get<healthManager>();
    const int whole = health.currentHealth;
    health.setHealth(whole / 2);
    // Called twice because the second call must change nothing. With a whole of 100 the car has 50
    // left, and the driver's health makes that 150 of 300, still one half; tripling again would
    // give 450 of 900. The tolerance of 3 covers the half point that whole / 2 drops when whole is
    // odd.
    for (int n = 0; n < 2; ++n) health.setDriversHealth();
    EXPECT_NEAR(health.currentHealth, 1.5f * whole, 3);
    EXPECT_EQ(health.maxHealth, 3 * whole);
    taken.setActive(false);
    taken.setActive(true);
    EXPECT_EQ(health.currentHealth, whole);
}

TEST(HealthManager, WhoeverGetsOutAtTheLastMomentIsCelebrated) {
    TestGround ground;
    Witness witness(ground.engine.scene);
    // Two seconds pass first, so that a moment 1.5 s ago still lies within the run.
    ground.run(2);
    for (const float ago : {1.5f, 0.5f}) {
        SceneObject& left =
            *ground.engine.scene.spawn(ground.engine.resources.load("cars/extraTraffic"), {60, 0.1f, 60});
        // Pretends that the player got out that long ago. Half a second earns the praise, one and
        // a half seconds earn nothing.
        left.get<healthManager>()->gotOutTimer = static_cast<float>(ground.engine.clock.now()) - ago;
        left.get<healthManager>()->setHealth(-1);
        EXPECT_EQ(witness.told(), ago < 1 ? "close\ncall +500. quest 11 +1. " : "");
    }
}

/// The harder he rams somebody, the more he earns, and the more it costs both.
TEST(HealthManager, RammingPaysHurtsAndStopsTheOther) {
    struct Crash {
        int points, hurt, own;
        bool stops;
    };
    // Lets the player's car roll into a standing one and reports points, damage on both sides and
    // whether the other was told to stop. Each call has a ground of its own, so no score or damage
    // is carried from one crash to the next.
    const auto ram = [](float speed, bool isRammer) -> Crash {
        TestGround ground;
        SceneObject& other = *ground.engine.scene.spawn(
            ground.engine.resources.load("building modules/level1/traffic/cat1/1"), {200, 0.1f, 60});
        auto &health = *ground.car->get<healthManager>(), &his = *other.get<healthManager>();
        for (SceneObject* one : {ground.car, &other}) one->get<vehicleController>()->switchOn(false);  // they roll
        ground.car->get<setupVehicle>()->extraDamage = isRammer;
        ground.run(1.2f);  // new vehicles can't be hurt
        const int own = health.currentHealth, whole = his.currentHealth;
        ground.place({200, 0, 54.5f}, 0, speed);
        // The condition turns true once the other has lost health, so that the first blow is
        // measured. A mere touch may never do so, and then the half second is the limit.
        ground.run(0.5f, 60, [&] { return his.currentHealth < whole; });
        return {ground.engine.scene.find<gameManager>("gameManager")->score, whole - his.currentHealth,
                own - health.currentHealth, other.get<vehicleController>()->stopTheCar};
    };
    const Crash touch = ram(2, false), hit = ram(15, false), ramming = ram(15, true);
    EXPECT_EQ(touch.points, 0);
    EXPECT_FALSE(touch.stops);
    EXPECT_GT(hit.points, 2);
    EXPECT_GT(hit.hurt, 20);
    EXPECT_GT(hit.own, 20);
    EXPECT_TRUE(hit.stops);
    // extraDamage doubles what the other suffers and leaves the rammer's own damage as it was: if
    // a plain hit costs 40, ramming has to cost 38 to 42 more.
    EXPECT_NEAR(ramming.hurt, 2 * hit.hurt, 2);
    EXPECT_NEAR(ramming.own, hit.own, 2);
}

TEST(HealthManager, AFallOutOfTheWorldEndsTheRunForThePlayerOnly) {
    TestGround ground;
    Witness witness(ground.engine.scene);
    ground.run(0.1f);
    const vec3 beyondTheQuay(200, 3, 700);
    SceneObject& other = *ground.engine.scene.spawn(ground.engine.resources.load("cars/extraTraffic"), {230, 3, 700});
    // At 30 units a second, half a second takes a vehicle from 3 down to about -12 even without
    // gravity. The other one must get there, while the player's car has to be held above -6.
    other.get<platform::RigidBody>()->setVelocity({0, -30, 0});
    ground.place(beyondTheQuay, 0);
    ground.body().setVelocity({0, -30, 0});
    ground.run(0.5f);
    EXPECT_GT(ground.car->position().y, -6) << "so fast it would fall through the ground";
    EXPECT_LT(other.position().y, -10);
    EXPECT_EQ(witness.told(), "");
    // The end is not told at once: nothing was heard after the first half second, and only this
    // longer wait brings it.
    ground.run(2);
    EXPECT_EQ(witness.told(), "end. ");
    EXPECT_TRUE(ground.car->get<healthManager>()->destroyed);
    EXPECT_FALSE(other.get<healthManager>()->destroyed);
}

TEST(HealthManager, TheWorseACarIsTheThickerAndDarkerItSmokesUntilItBurns) {
    TestGround ground;
    ground.run(0.2f);
    ground.body().freeze();
    auto& health = *ground.car->get<healthManager>();
    struct Smoke {
        size_t puffs = 0;
        float red = 0, blue = 0, highest = 0;
    };
    // Sets the health to a share of the maximum, waits for the smoke to follow and sums up the
    // puffs in the air. Colours are divided by the number of puffs before they are added, so red
    // and blue are averages; without puffs the loop doesn't run and they stay 0.
    const auto smokeAt = [&](float part) {
        health.setHealth(static_cast<int>(part * static_cast<float>(health.maxHealth)));
        ground.run(3);
        const auto& system = *health.rook1;
        Smoke smoke{system.particles().size()};
        for (const auto& one : system.particles()) {
            const vec4 colour = system.colourOf(one) / static_cast<float>(smoke.puffs);
            smoke.red += colour.x;
            smoke.blue += colour.z;
            smoke.highest = std::max(smoke.highest, one.position.y);
            EXPECT_LT(glm::distance(one.position, ground.car->position()), 6);
        }
        return smoke;
    };
    // The three are worked out from left to right on the same car, so its health only falls: 70,
    // 40 and then 5 percent.
    const Smoke light = smokeAt(0.7f), dark = smokeAt(0.4f), fire = smokeAt(0.05f);
    EXPECT_GT(dark.puffs, light.puffs + 5);
    EXPECT_GT(fire.puffs, dark.puffs + 5);
    EXPECT_GT(light.highest, 1.5f);
    EXPECT_LT(dark.red, light.red - 0.1f);
    // Flames are told from smoke by their hue, since grey would have about as much blue as red.
    EXPECT_GT(fire.red, 1.5f * fire.blue);
}

/// What a wreck leaves behind, and what the player gets and feels of it.
TEST(HealthManager, AWreckBlowsUpAndIsTakenAway) {
    struct {
        const char *what, *path;
        float rises;  // units
        bool isFelt;
        const char* told;
    } const cases[] = {
        {"family car", "building modules/level1/traffic/cat1/1", 0, false, ""},
        {"police car", "police/policeCar", 0, false, "50. police wrecked. quest 0 +1. "},
        {"fuel tanker", "building modules/level1/traffic/cat2/4", 3, true, "100 points. "},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        TestGround ground;
        Witness witness(ground.engine.scene);
        ground.place({200, 0, 48}, 0);
        ground.body().freeze();
        ground.run(1);
        SceneObject& vehicle = *ground.engine.scene.spawn(ground.engine.resources.load(c.path), {200, 0.1f, 60});
        SceneObject& neighbour =
            *ground.engine.scene.spawn(ground.engine.resources.load(cases[0].path), {205, 0.1f, 60});
        ground.run(0.1f);
        // Throws away what was told and felt while the scene was set up, so that the checks below
        // see only what the wreck causes.
        witness.told();
        ground.engine.device.takeHaptic();
        const int whole = neighbour.get<healthManager>()->currentHealth;
        // No frame runs between this call and the next four checks, so the bang, the leap of the
        // tanker and the reward must all come from within setHealth. Only the harm to the
        // neighbour is left for later.
        vehicle.get<healthManager>()->setHealth(-1);
        EXPECT_EQ(takeSounds(ground.engine, "explosions"), 1);
        EXPECT_NEAR(vehicle.position().y, c.rises, 0.3f);
        EXPECT_EQ(witness.told(), c.told);
        EXPECT_EQ(neighbour.get<healthManager>()->currentHealth, whole) << "the blast takes a moment";
        std::vector<platform::Haptic> felt;
        ground.run(0.8f, 60, [&] {
            // Asked at every step, because one look at the end would miss how the pulses change.
            // Returning false lets the run go on for its full 0.8 s.
            if (const auto pulse = ground.engine.device.takeHaptic()) felt.push_back(*pulse);
            return false;
        });
        EXPECT_EQ(!felt.empty(), c.isFelt);
        // No pulse may be stronger than the one before it; equal ones pass, and so does the empty
        // list of the cases that aren't felt.
        EXPECT_TRUE(std::ranges::is_sorted(felt, std::greater())) << "it fades";
        EXPECT_LT(neighbour.get<healthManager>()->currentHealth, whole);
        EXPECT_TRUE(vehicle.isActive());
        ground.run(5);
        EXPECT_FALSE(vehicle.isActive());
    }
}

/// Until he has once done so.
TEST_F(WorldTest, WhoeverIsAlmostWreckedIsToldToGetOut) {
    startRun(7);
    seconds(1);
    auto& health = *car().get<healthManager>();
    // With a maximum of 300 the health goes to 150, then 15 and at last 10, so the final step is
    // worse than the one that brought up the panel.
    health.setHealth(health.maxHealth / 2);
    EXPECT_FALSE(isShown("almostWreckedPanel"));
    health.setHealth(health.maxHealth / 20);
    EXPECT_TRUE(isShown("almostWreckedPanel"));
    EXPECT_LT(engine.clock.scale(), 1);
    // Kept before he gets out, because the same vehicle is entered again below and health still
    // refers to it.
    SceneObject& vehicle = car();
    find<gameGUI>("mainGui").exitVehicle();
    manager->enterCar(vehicle);
    manager->playerCharacter->setActive(false);
    health.setHealth(health.maxHealth / 30);
    EXPECT_FALSE(isShown("almostWreckedPanel")) << "he knows it by now";
}

}  // namespace game
