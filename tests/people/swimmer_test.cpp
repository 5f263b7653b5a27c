/*
 * Sends a runner through small scenes of boxes and ready-made pieces, and checks how he dives,
 * swims, climbs out and gets over walls. Runner looks ahead in each physics step and moves
 * straight forward in each frame, so what a scene puts in front of him decides what he does. The
 * tests build the scene first, then let game time pass with runs() until a condition holds, and
 * read his flags, his place and his animation state. Each test is played at 30 and at 60 frames
 * per second, so waits are given in seconds and never in frames.
 */
#include "people/swimmer.h"

#include <gtest/gtest.h>

#include "content/content.h"
#include "core/layers.h"
#include "platform/animation/animator.h"
#include "platform/engine.h"
#include "platform/render/particleSystem.h"
#include "vehicles/waterTrigger.h"

using namespace game;
using platform::BoxCollider;
using platform::Collider;

namespace {

/// Runs straight on.
class Runner : public swimmer {
public:
    Runner() : swimmer({}) {}
    void onPhysicsStep() override { lookAhead(); }
    void onFrame() override {
        animator()->setFloat("Speed", speed);
        go(object().forward() * speed);
    }
};

/// At different frame rates.
class SwimmerTest : public testing::TestWithParam<int> {
protected:
    Engine engine;
    SceneObject& root = engine.scene.make("runner");
    Runner* runner = nullptr;

    void SetUp() override {
        content::addContent(engine);
        root.add<platform::CharacterController>(0.2f, 1.2f);
        runner = &root.add<Runner>();
        // The figure hangs under root, which is why move() looks for the Animator among the
        // children.
        engine.scene.spawn(engine.resources.load("characters/common1"))->setParent(&root, false);
    }
    // The foot is the middle of the underside, and the collider is lifted by half its height. A
    // foot at y -2 with height 2 gives a top at y 0, level with where he runs.
    SceneObject& box(const char* tag, vec3 foot, vec3 size, Collider::Role role = Collider::Role::solid) {
        SceneObject& object = engine.scene.makeTagged(tag);
        object.add<BoxCollider>(size, foot + vec3(0, size.y / 2, 0), role);
        return object;
    }
    // Plays frames until done() holds or the time is up, and tells which of the two it was. The
    // condition is asked after each frame, so one that holds already still costs a frame. At 30
    // frames per second, 4 seconds are at most 120 frames. A condition that is always false just
    // lets time pass.
    template <class Done>
    bool runs(float seconds, Done done) {
        for (int i = 0; i < seconds * static_cast<float>(GetParam()); ++i) {
            engine.frame(1.0f / static_cast<float>(GetParam()));
            if (done()) return true;
        }
        return false;
    }
    std::string move() { return root.getInChildren<platform::Animator>()->state(); }
};

}  // namespace

TEST_P(SwimmerTest, DivesInSwimsAcrossAndClimbsOutAgain) {
    // Along z, the land ends at 10, the water reaches from 10 to 22 with its surface at y -1.2,
    // the bank to climb stands at 22 to 22.4, and the far land begins at 22.5.
    box("land", {0, -2, -15}, {20, 2, 50});
    box("water", {0, -4.2f, 16}, {20, 3, 12}, Collider::Role::trigger).add<waterTrigger>();
    box("climbCollider", {0, -4, 22.2f}, {20, 3.9f, 0.4f});
    box("land", {0, -2, 42.5f}, {20, 2, 40});

    ASSERT_TRUE(runs(4, [&] { return runner->isJumpingWater; }));
    EXPECT_LT(root.position().z, 10) << "he falls in instead of diving";
    runs(0.1f, [] { return false; });
    EXPECT_EQ(move(), "dive");
    ASSERT_TRUE(runs(2, [&] { return runner->isInWater; }));
    runs(1, [] { return false; });
    EXPECT_EQ(move(), "swim");
    // Asked once in the water and once ashore, so it proves both that the ripples start and that
    // they stop.
    const auto ripples = [&] {
        return std::ranges::any_of(engine.scene.all<platform::ParticleSystem>(), [&](const auto* drops) {
            return drops->emitting && &drops->object().root() != &root;  // his footprints are his own
        });
    };
    EXPECT_TRUE(ripples());
    EXPECT_LT(runner->speed, 5.5f) << "nobody swims as fast as he runs";
    EXPECT_NEAR(root.position().y, runner->waterLevel, 0.1f);
    // exitWater holds only while he climbs out; a second after he has passed z 24 all three flags
    // must be down again.
    ASSERT_TRUE(runs(6, [&] { return runner->exitWater; }));
    ASSERT_TRUE(runs(3, [&] { return root.position().z > 24; }));
    runs(1, [] { return false; });
    EXPECT_FALSE(runner->isInWater || runner->isJumpingWater || runner->exitWater);
    EXPECT_NEAR(root.position().y, 0, 0.05f);
    EXPECT_EQ(move(), "run");
    EXPECT_FALSE(ripples());
}

TEST_P(SwimmerTest, SwimsAsSoonAsHeWasThrownIntoTheWater) {
    box("water", {0, -4.2f, 0}, {40, 3, 40}, Collider::Role::trigger).add<waterTrigger>();
    root.setPosition({0, -0.8f, 0});
    // He starts as a ragdoll just above the surface, and within 1.2 seconds one and the same frame
    // must find him swimming and in control again.
    runner->makeRagdoll(false);
    EXPECT_TRUE(runs(1.2f, [&] { return runner->isInWater && !runner->characterDisabled; }));
}

/// Arrow keys lead him slantwise to every quay, the banks of rivers slope, and officers and poles float there too.
TEST_P(SwimmerTest, ClimbsOutHoweverHeComesToTheBank) {
    SceneObject& bank = engine.scene.makeTagged("climbCollider");
    std::vector<vec3> corners;
    // Each pair is z and y, so the face rises from z 9.4 at the bottom to 10.7 at the top. The
    // bank is 120 wide, so that he still meets it when he comes at 45 degrees.
    for (float x : {-60.0f, 60.0f})
        for (glm::vec2 p : {glm::vec2(10.7f, -0.03f), {9.4f, -2.2f}, {12, -0.03f}, {12, -2.2f}})
            corners.push_back({x, p.y, p.x});
    bank.add<platform::HullCollider>(corners);
    box("land", {0, -2.03f, 41}, {120, 2, 60});
    // Both boxes stretch along the whole bank just in front of it, so no course leads round them;
    // only their layers tell them from the shore.
    box("policeCharacter", {0, -1.5f, 9.9f}, {120, 1.2f, 0.2f}).setLayer(character);
    box("pole", {0, -1.5f, 9.9f}, {120, 1.2f, 0.2f}).setLayer(floater);
    // No water box lies here: the layer, the height and triggerWater() put him into the water by
    // hand.
    root.setLayer(swimming);
    for (const float yaw : {0.0f, 45.0f, -45.0f}) {
        SCOPED_TRACE(yaw);
        root.setPose({0, runner->waterLevel, 0}, platform::yawRotation(yaw));
        runner->triggerWater();
        ASSERT_TRUE(runner->isInWater);
        ASSERT_TRUE(runs(12, [&] { return runner->exitWater; }));
        EXPECT_TRUE(runs(3, [&] { return root.position().z > 12 && !runner->exitWater; }));
        // Even from 45 degrees, a turn of less than 31 leaves him below 76, still heading away
        // from the water.
        EXPECT_LT(std::abs(platform::angleBetween(root.angles().y, yaw)), 31) << "he may jump in again";
        EXPECT_FALSE(runner->isInWater || runner->isJumpingWater);
    }
}

TEST_P(SwimmerTest, SwimsPastWhatLeavesNoRoomOnTheShore) {
    const auto lay = [&](const char* path, const vec3& at, float yaw = 0) {
        engine.scene.spawn(engine.resources.load(path), at, platform::yawRotation(yaw));
    };
    lay("pieces/waterStraightVlonderJump/region0", vec3(0));
    lay("pieces/trainBridge/region0", {0, 0, 8}, -90);
    lay("pieces/sidewalkBridge/region0", {0, 0, -8});
    lay("harbour/containerShip", {-12, 0, 0});
    box("climbCollider", {4.2f, -4, 0}, {0.4f, 3.9f, 80});
    box("land", {24, -2, 0}, {40, 2, 80});
    constexpr struct {
        const char* to;
        float x, yaw;
    } ways[] = {{"under the ramp", -3, 90},
                {"slantwise, where a flag stands beside it", -2, 63},
                {"into the corner at the bridge", -6, 135},
                {"into the corner at the railway bridge", -6, 45},
                {"against the ship", -18, 90}};
    // The shore begins at x 4, so x above 5 means that he stands on it. Yaw 90 leads straight to
    // it, 45 and 135 slantwise towards one bridge or the other, and the last way begins beyond the
    // ship.
    for (const auto& [to, x, yaw] : ways) {
        root.setPose({x, runner->waterLevel, 0}, platform::yawRotation(yaw));
        runner->triggerWater();
        EXPECT_TRUE(runs(15, [&] { return root.position().x > 5; })) << to;
    }
}

/// The sand slopes down beside it: he looked under its planks, and dived.
TEST_P(SwimmerTest, ClimbsFromABeachOntoAJetty) {
    engine.scene.spawn(engine.resources.load("pieces/yHavenStraight"), vec3(0));
    box("sand", {0, -2.8f, -12.4f}, {8, 2, 20});
    // The top of the sand lies at y -0.8 and ends at z -2.4, so he starts standing on the beach.
    root.setPosition({0, -0.8f, -8});
    bool dives = false;
    // The comma keeps a dive of any frame in mind, while only the place ends the run.
    EXPECT_TRUE(runs(6, [&] { return dives |= runner->isJumpingWater, root.position().z > 0; }));
    EXPECT_FALSE(dives);
    EXPECT_NEAR(root.position().y, 0, 0.1f);
}

TEST_P(SwimmerTest, StaysDryWhereHeStandsAtTheEdge) {
    box("jetty", {0, -2, 0}, {3, 2, 3});
    box("water", {0, -4.2f, 0}, {40, 3, 40}, Collider::Role::trigger).add<waterTrigger>();
    // The jetty ends at z 1.5, only 0.7 ahead of him: with speed 0 the water in front must not
    // tempt him, with speed 6 it must.
    root.setPosition({0, 0, 0.8f});
    runner->speed = 0;
    EXPECT_FALSE(runs(2, [&] { return runner->isJumpingWater; }));
    runner->speed = 6;
    EXPECT_TRUE(runs(1, [&] { return runner->isJumpingWater; }));
}

TEST_P(SwimmerTest, KeepsRunningAlongANarrowCanal) {
    box("land", {0, -2, 0}, {20, 2, 60});
    // The canal is 1.5 wide and ends at z 10.75, so beyond z 12 he has crossed it. A jump would
    // end the run early and fail the next check.
    box("water", {0, 0, 10}, {20, 0.1f, 1.5f}, Collider::Role::trigger);
    runs(3, [&] { return runner->isJumpingWater; });
    EXPECT_FALSE(runner->isJumpingWater);
    EXPECT_GT(root.position().z, 12);

    // At 8 wide it does tempt him to jump, but land lies under it and it has no waterTrigger, so
    // the jump has to end without his ever swimming.
    box("water", {0, 0, 24}, {20, 0.1f, 8}, Collider::Role::trigger);  // too shallow to swim in
    ASSERT_TRUE(runs(3, [&] { return runner->isJumpingWater; }));
    EXPECT_TRUE(runs(3, [&] { return !runner->isJumpingWater; })) << "he dives for ever";
}

TEST_P(SwimmerTest, ClimbsWallsUpToHisHead) {
    constexpr struct {
        float height;
        bool isClimbed;
    } walls[] = {{0.4f, true}, {0.75f, true}, {1.05f, true}, {1.4f, false}};
    box("land", {0, -2, 0}, {20, 2, 100});
    for (const auto& [height, isClimbed] : walls) {
        SCOPED_TRACE(height);
        root.setPosition({0, 0, 0});
        // The height is shortened by the same amount, so the top still lies exactly at the height
        // in the table.
        constexpr float foot = 0.06f;  // quays lie a little lower than the walls beside them
        SceneObject& wall = box("Jump", {0, foot, 6}, {20, height - foot, 1});
        wall.setLayer(climb);
        bool hasClimbed = false;
        float highest = 0;
        EXPECT_EQ(runs(6,
                       [&] {
                           // Highest point and climbing are gathered in each frame, and only z
                           // beyond 9 ends the run. At the wall of 1.4 the time must run out,
                           // which gives the false that the table expects.
                           return highest = std::max(highest, root.position().y), hasClimbed |= move() == "climb",
                                  root.position().z > 9;
                       }),
                  isClimbed);
        EXPECT_EQ(hasClimbed, isClimbed);
        EXPECT_LT(highest, height + 0.2f) << "he climbs into the air";
        wall.destroy();
        // Time to finish a climb, so that the flags are read at rest and the next wall finds him
        // ready.
        runs(1, [] { return false; });
        EXPECT_FALSE(runner->isClimbing || runner->isPreClimbing);
        EXPECT_TRUE(runner->canTurn) << "he runs straight on for ever";
    }
}

TEST_P(SwimmerTest, ClimbsTheParapetOfABridgeBeforeHeDives) {
    box("land", {0, -2, -7}, {20, 2, 30});
    // The parapet stands from z 7.5 to 7.9, and land and water meet right behind it at z 8, so he
    // sees both at nearly the same time.
    box("Jump", {0, 0, 7.7f}, {20, 0.6f, 0.4f}).setLayer(climb);
    box("water", {0, -4.2f, 24}, {20, 3, 32}, Collider::Role::trigger).add<waterTrigger>();
    ASSERT_TRUE(runs(3, [&] { return runner->isPreClimbing || runner->isJumpingWater; }));
    // Before the middle of the parapet, a dive in any frame fails; past it, he has the rest of the
    // 3 seconds to get into the water.
    EXPECT_FALSE(runs(3, [&] { return runner->isJumpingWater && root.position().z < 7.7f; })) << "he lies in the air";
    EXPECT_TRUE(runner->isInWater);
}

INSTANTIATE_TEST_SUITE_P(FrameRates, SwimmerTest, testing::Values(30, 60));
