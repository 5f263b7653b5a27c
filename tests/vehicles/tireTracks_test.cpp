/*
 * Makes the player's car slide, start hard or stand still, and counts the particles that its tyre
 * marks, tyre smoke and exhaust have in the air. Slides are forced by setting the body's velocity
 * again and again while the nose keeps its own direction. The cases cover the surface, the
 * strength of the engine, steering and the kind of vehicle.
 */
#include "vehicles/tireTracks.h"

#include "content/sounds/soundScene.h"
#include "heard.h"
#include "platform/render/particleSystem.h"
#include "vehicles/groundTable.h"
#include "vehicles/tankdestroyerParticleManager.h"
#include "vehicles/testGround.h"

namespace game {

TEST(TireTracks, ASlideLeavesMarksOnTheStreetAndDustOnGrass) {
    TestGround ground;
    ground.run(0.5f);
    // The colour is just for show; the grass material is what the tyres meet. The pad reaches from
    // z = 410 to 470, around the second case's start at 430.
    ground.block({200, 0, 440}, {60, 0.05f, 60}, content::pavement)
        .get<platform::BoxCollider>()
        ->setMaterial(&ground::grass);
    const auto& marks = *ground.car->findNamed("tyre marks")->get<platform::ParticleSystem>();
    const auto& smoke = *ground.car->findNamed("tyre smoke")->get<platform::ParticleSystem>();
    const struct {
        const char* what;
        vec3 place, velocity;
        bool marks, smokes;
    } cases[] = {{"straight on", {200, 0.1f, 20}, {0, 0, 9}, false, false},
                 {"over grass", {200, 0.1f, 430}, {9, 0, 4}, false, true},
                 {"sideways", {190, 0.1f, 40}, {12, 0, 4}, true, true}};
    for (const auto& [what, place, velocity, isMarked, isSmoky] : cases) {
        SCOPED_TRACE(what);
        ground.place(place, 0);
        // A run of 0.02 s takes two frames of a sixtieth, so thirty passes make one second of
        // sliding. Without the repeated push the tyres would soon slow the car and end the slide.
        for (int n = 0; n < 30; ++n) {
            ground.body().setVelocity(velocity);
            ground.run(0.02f);
        }
        EXPECT_EQ(!marks.particles().empty(), isMarked);
        EXPECT_EQ(!smoke.particles().empty(), isSmoky);
        // The car slides about 12.6 units at most in that second. A trace farther off than 20
        // would have been drawn at the place from which it was moved, or on the way between.
        for (const auto* trace : {&marks, &smoke})
            for (const auto& one : trace->particles())
                EXPECT_LT(glm::distance(one.position, ground.car->position()), 20) << "where it never was";
        ground.place({200, 0.1f, 20}, 0);
        // Long enough for smoke to clear but not for marks, which must outlast the halt. This also
        // leaves the air clean for the next case.
        ground.run(1.1f);
        EXPECT_TRUE(smoke.particles().empty()) << "it hangs about";
        EXPECT_EQ(!marks.particles().empty(), isMarked);
    }
    // The last case was the one with marks, so there are some left to measure here.
    for (const auto& mark : marks.particles()) EXPECT_EQ(marks.sizeOf(mark), 1) << "as wide as the tyre";
    ground.run(8);
    EXPECT_TRUE(marks.particles().empty());
}

TEST(TireTracks, OnlyAStrongEngineSpinsItsWheelsAtTheStart) {
    constexpr std::pair<int, int> beetroot{0, 5}, apex{2, 2};
    for (const auto& [rarity, number] : {beetroot, apex})
        for (const bool steers : {false, true}) {
            TestGround ground(rarity, number);
            ground.press(platform::Key::upArrow);
            if (steers) ground.press(platform::Key::rightArrow);
            ground.run(0.6f);
            const auto& marks = *ground.car->findNamed("tyre marks")->get<platform::ParticleSystem>();
            // Of the four starts just one may leave marks: the strong engine going straight ahead.
            EXPECT_EQ(marks.particles().empty(), rarity == 0 || steers) << "who steers keeps them from it";
        }
}

TEST(TireTracks, AHovercraftLeavesNoneAndSlidesInSilence) {
    for (const int number : {1, 0}) {  // the other is a car
        TestGround ground(keys::epic, number);
        content::makeSoundManager(ground.engine.scene);
        ground.run(0.5f);
        for (int n = 0; n < 30; ++n) {
            ground.body().setVelocity({12, 0, 4});
            ground.run(0.02f);
        }
        // The car goes through the same slide as the hovercraft, which proves that the slide is
        // hard enough to leave traces and to be heard.
        const bool hovers = number == 1;
        for (const char* name : {"tyre marks", "tyre smoke"})
            EXPECT_EQ(ground.car->findNamed(name)->get<platform::ParticleSystem>()->particles().empty(), hovers);
        EXPECT_EQ(isHeard(ground.engine, "skid"), !hovers);
    }
}

TEST(TireTracks, ATanksExhaustsSmokeAsItMoves) {
    TestGround ground(keys::mystery, 11);
    ground.run(0.5f);
    const auto* exhaust = ground.car->getInChildren<tankdestroyerParticleManager>();
    ASSERT_TRUE(exhaust);
    const auto& smoke = *exhaust->get<platform::ParticleSystem>();
    // The second halt shows that the smoke also ends: three seconds after the drive none may be
    // left.
    for (const bool drives : {false, true, false}) {
        ground.place({200, 0, 20}, 0, drives ? 12 : 0);
        ground.car->get<drivingInput>()->stopTheCar = !drives;
        ground.run(3);
        EXPECT_EQ(!smoke.particles().empty(), drives);
    }
}

}  // namespace game
