/*
 * Puts victims round a centre, sets off one ready-made blast through game::explode and reads what
 * each victim recorded: immediate damage, delayed damage and whether it was pushed. Who is spared
 * depends on the victim's tag and on whether it is an army tank, so the first test is a table of
 * such pairs. The later ones cover mass, distance and scaled blasts.
 */
#include "weapons/blast.h"

#include "weapons/victim.h"

namespace {

using game::Blast;
using Blasts = WeaponTest;

TEST_F(Blasts, SparesWhomItsRowNames) {
    struct Case {
        const char* what;
        const Blast& blast;
        const char* tag;
        bool armyTank, isPushed;
        int damage;  // at 5 units
    };
    // A copy, so that raising the damage to 1600 leaves the shared cannonBall as it is for the
    // other tests.
    Blast byEventTank = game::blasts::cannonBall;
    byEventTank.damage = 1600;
    const Case cases[] = {
        {"a mine and a police car", game::blasts::mine, "copParent", false, true, 60},
        {"a mine and a tank", game::blasts::mine, "copParent", true, false, 0},
        {"a mine and what weapons can't reach", game::blasts::mine, "noHit", false, false, 0},
        {"a police rocket and a helicopter in flight", game::blasts::homingRocket, "helicopter", false, true, 8},
        {"a shell and a traffic car", byEventTank, "trafficParent", false, true, 0},
        {"a shell and a tank", byEventTank, "copParent", true, false, 1600},
        {"a time jump and a car of the collection", game::blasts::timeJump, "mainCar", false, false, 0},
        {"a bottle and a traffic car", game::blasts::bottle, "trafficParent", false, false, 40},
        {"a zombies' bomb and a police car", game::blasts::zombieBomb, "copParent", false, false, 0},
        {"a zombies' bomb and an event vehicle", game::blasts::zombieBomb, "eventVehicle", false, false, 200},
    };
    for (size_t i = 0; i < std::size(cases); ++i) {
        const Case& c = cases[i];
        // Each case gets its own centre 100 units on, out of the way of the victims left by
        // earlier rows; hence exactly one victim is expected per blast, even where that one is
        // spared.
        const vec3 centre(100.0f * static_cast<float>(i), 0, 0);
        // Blasts of short reach are tried at 4 units. Under the byDistance law the table's figure
        // is then scaled: 60 at 5 units becomes 60 * 5 / 4 = 75 at 4.
        const float distance = c.blast.reach < 5.5f ? 4 : 5;
        const Victim& victim = put(c.tag, centre + vec3(distance, 0, 0), c.armyTank);
        EXPECT_EQ(game::explode(scene(), centre, c.blast).size(), 1u) << c.what;
        EXPECT_EQ(victim.damage, c.blast.law == Blast::byDistance ? int(c.damage * 5 / distance) : c.damage) << c.what;
        EXPECT_EQ(isPushed(victim), c.isPushed) << c.what;
    }
}

TEST_F(Blasts, KeepWhatIsLightInSight) {
    const Victim& vehicle = put("trafficParent", {0, 0, 4});
    const Victim& bench = put("", {0, 0, -4});
    bench.object().get<platform::RigidBody>()->setMass(10);
    game::explode(scene(), vec3(0), game::blasts::mine);
    frames(2);
    const auto speed = [](const Victim& one) {
        return glm::length(one.object().get<platform::RigidBody>()->velocity());
    };
    EXPECT_GT(speed(bench), speed(vehicle));
    EXPECT_LT(speed(bench), 30);
}

TEST_F(Blasts, SparesHelicoptersThatOneCanEnter) {
    Victim& parked = put("helicopter", {3, 0, 0});
    // This tagged object is what sets the helicopter apart from the one in the table above, which
    // the same rocket does hurt and push.
    scene().makeTagged("selectCollider", &parked.object());
    game::explode(scene(), vec3(0), game::blasts::homingRocket);
    EXPECT_EQ(parked.damage, 0);
    EXPECT_FALSE(isPushed(parked));
    game::explode(scene(), vec3(0), game::blasts::alienRocket);
    // Integer division throughout: 500 / 12 is 41, and 41 / 3 gives 13. The 3 is also its distance
    // from the centre.
    EXPECT_EQ(parked.damage, 500 / 12 / 3);
    EXPECT_TRUE(isPushed(parked));
}

TEST_F(Blasts, WrecksHurtInStepsAndAfterAWhile) {
    const Victim& close = put("trafficParent", {3.5f, 0, 0});
    const Victim& far = put("trafficParent", {0, 0, 7.5f});
    const Victim& inTheMiddle = put("trafficParent", vec3(0));
    game::explode(scene(), vec3(0), game::blasts::wreck);
    // Wrecks book their harm as delayed, never as damage at once: 400 at 3.5 units, 700 in the
    // very centre, and at 7.5 only a push.
    EXPECT_EQ(close.delayed, 400);
    EXPECT_EQ(far.delayed, 0);
    EXPECT_TRUE(isPushed(far));
    EXPECT_EQ(inTheMiddle.delayed, 700);
    EXPECT_EQ(close.damage, 0);
}

TEST_F(Blasts, OfABetterJetpackHurtAsMuchMoreAtAnyDistance) {
    const Victim& close = put("trafficParent", {1.5f, 0, 0});
    const Victim& far = put("trafficParent", {0, 0, 6.5f});
    game::explode(scene(), vec3(0), game::blasts::jetpack.times(2));
    // The unscaled figures lie on a line, 186 - 12 * distance: 168 at 1.5 units and 108 at 6.5.
    // The factor multiplies the result, not the slope alone.
    EXPECT_EQ(close.delayed, 2 * 168);
    EXPECT_EQ(far.delayed, 2 * 108);

    // Each throw has its own x, so neither blast touches the other's victim and it doesn't matter
    // which call is evaluated first.
    const auto thrown = [&](float x, float factor) {
        const Victim& victim = put("trafficParent", {x, 0, 4});
        game::explode(scene(), {x, 0, 0}, game::blasts::jetpack.times(factor));
        frames(2);
        return glm::length(victim.object().get<platform::RigidBody>()->velocity());
    };
    EXPECT_GT(thrown(100, 2), 1.5f * thrown(200, 1));
}

}  // namespace
