/*
 * Checks what a jump ramp does to a vehicle that enters its trigger: the launch velocity, the
 * spin, and the sounds, messages and quest progress that follow. RampTest calls onTrigger directly
 * and reads the body at once, while the messages are gathered by a Witness. The Leap tests instead
 * let whole flights run on a TestGround, from take-off to landing. Quest news arrives with a
 * delay, so seconds must pass before it is asked for.
 */
#include "vehicles/vlonderJumpTrigger.h"

#include <glm/geometric.hpp>

#include "gameFixture.h"
#include "heard.h"
#include "listeners.h"
#include "people/characterTable.h"
#include "platform/physics/physics.h"
#include "testDrives.h"
#include "vehicles/healthManager.h"

using namespace game;

namespace {

class RampTest : public GameTest {
protected:
    Witness witness{scene()};
    ToldRun& game = scene().makeTagged("gameManager").add<ToldRun>();

    // Without a started run the ramps launch but tell nothing, which one test checks by clearing
    // this flag.
    void SetUp() override { game.isGameStarted = true; }

    /// Drives into the end of a ramp along x and tells how the vehicle leaves it.
    vec3 jump(bool isTruck, bool isPlayer, float speed) {
        auto& ramp = scene().make("ramp").add<vlonderJumpTrigger>();
        ramp.isTruck = isTruck;
        // Turns the ramp from z to x, the direction in which the car is moving.
        ramp.object().setRotation(platform::yawRotation(90));
        SceneObject& car = *scene().spawn(engine.resources.load("cars/extraTraffic"), {0, 50, 0});
        car.get<healthManager>()->currentMainCar = isPlayer;
        auto& body = *car.get<platform::RigidBody>();
        body.setVelocity({speed, 0, 0});
        // A spin given beforehand shows whether the ramp clears it: an ordinary jump must bring it
        // down to 0.
        body.setAngularVelocity({0, 2, 0});
        ramp.onTrigger(*car.get<platform::BoxCollider>());
        // No frame has passed since the trigger, so gravity and contacts have not yet changed the
        // result.
        const vec3 left = body.velocity();
        spin = glm::length(body.angularVelocity());
        car.destroy();
        // A car that stands still is not thrown, but the sound plays for it too. Taking the sound
        // leaves the next jump to start from none.
        EXPECT_EQ(takeSounds(engine, "boosterSound"), 1);
        return left;
    }
    float spin = 0;  // radians/s
};

}  // namespace

TEST_F(RampTest, LaunchesByKindOfRampAndDriver) {
    struct Case {
        bool isTruck, isPlayer;
        float speed;
        vec3 leaves;
    };
    // On a plain ramp the player leaves at 45 degrees with at least 20 each way, and with 30 when
    // he arrives at 30. Off a lorry, the figures are 1.5 times the speed ahead and 0.75 times
    // upwards: 40 gives 60 and 30.
    for (const Case& c : {
             Case{false, true, 0, {0, 0, 0}},  // who stands is not thrown
             {false, true, 5, {20, 20, 0}},
             {false, true, 22, {20, 20, 0}},  // brought down to what slow ones get
             {false, true, 30, {30, 30, 0}},
             {false, false, 40, {20, 20, 0}},  // traffic lands near by
             {true, true, 20, {30, 15, 0}},
             {true, false, 40, {60, 30, 0}},
         }) {
        const vec3 leaves = jump(c.isTruck, c.isPlayer, c.speed);
        EXPECT_NEAR(glm::distance(leaves, c.leaves), 0, 0.01f) << c.speed << (c.isTruck ? " off a lorry" : "");
    }
}

TEST_F(RampTest, OnlyTheBigAirTurnsOverAndCountsOnce) {
    jump(false, true, 20);
    EXPECT_EQ(spin, 0);
    EXPECT_EQ(store().getInt("mainQuestProgress10"), 0);
    jump(false, false, 40);
    EXPECT_EQ(store().getInt("mainQuestProgress10"), 0) << "for traffic";
    EXPECT_EQ(witness.told(), "");
    // The second big air is announced like the first, but the stored progress stays at 1 and
    // completion is not reported again.
    for (const char* news : {"main quest completed. ", ""}) {
        jump(false, true, 30);
        EXPECT_GT(spin, 3);
        EXPECT_EQ(store().getInt("mainQuestProgress10"), 1);
        EXPECT_EQ(witness.told(), "quest 10 +1. big air +150. ");
        // Completion is told only after a while. The text was emptied just before, so what comes
        // now is that news alone.
        seconds(2.1f);
        EXPECT_EQ(witness.told(), news);
    }
}

TEST_F(RampTest, ALorryMakesAStuntOfAnyJumpAndOneCharacterIsToldHow) {
    jump(true, true, 20);
    const std::string words = witness.told();
    // Any of three words may be chosen, but the score is 80 for each.
    EXPECT_TRUE(words == "awesome +80. " || words == "epic +80. " || words == "niceee +80. ") << words;
    scene().isMatch = true;
    jump(true, true, 20);
    // Outside a match this jump would be told as big air, so silence here covers both kinds of
    // ramp.
    jump(false, true, 30);
    EXPECT_EQ(witness.told(), "") << "in a match";
    scene().isMatch = false;
    game.isGameStarted = false;
    jump(true, true, 20);
    jump(false, true, 30);
    EXPECT_EQ(witness.told(), "") << "behind the first screen";
    game.isGameStarted = true;

    const auto& characters = engine.tables.get<CharacterTable>();
    for (int rarity = 0; rarity < keys::rarities; ++rarity)
        for (int number = 0; characters.has(rarity, number); ++number) {
            store().set(keys::selectedRarityPerson, rarity);
            store().set(keys::selectedNumberPerson, number);
            // Raising rarity to its limit ends the search, and the selection written last, a
            // character who does stunts, stays in the store.
            if (chosenCan(engine, knacks::doesStunts)) rarity = keys::rarities;
        }
    jump(false, true, 20);
    EXPECT_EQ(witness.told(), "do a stunt. ");
    // Once this is stored, the hint is no longer given.
    store().set("didStunt", 1);
    jump(false, true, 20);
    EXPECT_EQ(witness.told(), "") << "he knows";
}

/// Over two cells of water, and in front of what the laid world shows.
TEST(Leap, TurnsAFastCarOverOnceAndPutsItOnItsWheelsBeyondTheRiver) {
    TestGround ground;
    content::makeSoundManager(ground.engine.scene);
    SceneObject& car = *ground.car;
    car.get<healthManager>()->currentMainCar = true;
    auto& ramp = ground.engine.scene.make("ramp").add<vlonderJumpTrigger>();
    ground.place({40, 1.3f, 100}, 0, 26);
    const vec3 start = car.position();
    ramp.onTrigger(*car.get<platform::BoxCollider>());

    bool wasOnItsRoof = false;
    // Flies without a condition first, since the wheels may still count as grounded at the start
    // and would end the next run at once. The 0.3 seconds are added back to the time.
    ground.run(0.3f);
    const float time = 0.3f + ground.run(5, 60, [&] {
        // Remembers whether the car was ever within about 26 degrees of upside down; the landing
        // check alone could not tell a full turn from none.
        wasOnItsRoof |= car.up().y < -0.9f;
        return ground.physics().wheels[0].isGrounded && car.position().y < 1;
    });
    EXPECT_TRUE(wasOnItsRoof);
    EXPECT_GT(car.up().y, 0.95f);
    EXPECT_NEAR(time, 1.3f, 0.15f);
    const float way = glm::distance(start, car.position());
    EXPECT_GT(way, 22);
    EXPECT_LT(way, 36);
    EXPECT_TRUE(isHeard(ground.engine, "carHit")) << "it lands with a thud";
    EXPECT_GT(viewShakes(ground, 0.2f), 0.3f);
}

TEST(Leap, CarriesWhoeverDrivesUpALorryOverItsCab) {
    for (float speed : {12.0f, 25.0f}) {
        TestGround ground;
        content::makeSoundManager(ground.engine.scene);
        SceneObject& lorry =
            *ground.engine.scene.spawn(ground.engine.resources.load("building modules/level1/traffic/cat2/5"));
        // Stops here if the content at this path is no longer a lorry with a ramp, as the flight
        // would then prove nothing.
        ASSERT_TRUE(lorry.findNamed("ramp")) << "that is another car";
        // The lorry must stand still while the car, 16 units behind it, drives up.
        lorry.get<driveTrafficCar>()->switchOn(false);
        lorry.setPosition({40, 0.3f, 116});
        ground.place({40, 0.3f, 100}, 0, speed);
        // Being past 122 is not enough: the car must also have come down, so that its attitude is
        // judged after landing.
        ground.run(4, 60, [&] { return ground.car->position().z > 122 && ground.car->position().y < 0.5f; });
        EXPECT_GT(ground.car->position().z, 122) << speed;
        EXPECT_GT(ground.car->up().y, 0.9f) << speed;
    }
}
