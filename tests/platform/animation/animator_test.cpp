/*
 * Plays a small state machine on a soldier with one arm and checks when clip events fire, how
 * parameters steer the states, and where a posed part ends up. Clip events call the methods that
 * Gunner offers by name, so the sum in shots shows which events have fired. The tests set
 * parameters on the animator, let frames of 0.05 seconds pass, and then read the sum, the state or
 * the arm.
 */
#include "platform/animation/animator.h"

#include <gtest/gtest.h>

#include "platform/engine.h"

using namespace platform;

namespace {

class Gunner : public Component {
public:
    Gunner() {
        offer("shoot", &Gunner::shoot);
        offer("vanish", &Gunner::vanish);
    }
    void shoot(int rounds) { shots += rounds; }
    void vanish() { object().setActive(false); }
    int shots = 0;
};

// An empty name as the start of a transition stands for any state. The rounds 1, 2 and 4 add up
// differently for each set of events, so a total of 3 means that the first two fired and the last
// has not.
std::shared_ptr<const StateMachine> machine() {
    StateMachine machine{
        .parts = {"arm"},
        .parameters = {{"shoot"}, {"vanish"}, {"Speed", ParameterKind::number, 1}, {"walking", ParameterKind::flag}},
        .states = {{"idle"},
                   {"shoot",
                    {.length = 0.5f,
                     .pose = [](Pose& pose) { pose[0].turn.x = 90, pose[0].move.y = 1; },
                     .events = {{0, "shoot", 1}, {0.2f, "shoot", 2}, {0.5f, "shoot", 4}}}},
                   {"walk", {.length = 0.5f, .loops = true, .events = {{0.25f, "shoot", 10}}}, "Speed"},
                   {"vanish", {.length = 0.1f, .events = {{0.1f, "vanish"}}}}},
        .transitions = {{"", "shoot", {{"shoot"}}, false, 0},
                        {"shoot", "idle", {}, true, 0},
                        {"idle", "walk", {{"walking"}}},
                        {"walk", "idle", {{"walking", Condition::Test::isNotSet}}},
                        {"", "vanish", {{"vanish"}}}}};
    return std::make_shared<StateMachine>(std::move(machine));
}

struct AnimatorTest : testing::Test {
    Engine engine;
    SceneObject& object = engine.scene.make("soldier");
    SceneObject& arm = engine.scene.make("arm", &object);
    Gunner& gunner = object.add<Gunner>();
    Animator& animator = object.add<Animator>(machine());

    void pass(float seconds) {
        // The thousandth taken off keeps rounding from adding a frame: 0.1 seconds give 0.099,
        // then 0.049, so two frames.
        for (float end = seconds - 0.001f; end > 0; end -= 0.05f) engine.frame(0.05f);
    }
};

}  // namespace

TEST_F(AnimatorTest, EventsFireOnceEachAndAClipEnds) {
    pass(0.1f);
    EXPECT_EQ(gunner.shots, 0);
    animator.setTrigger("shoot");
    EXPECT_TRUE(animator.isSet("shoot"));
    pass(0.05f);
    EXPECT_FALSE(animator.isSet("shoot"));  // used up
    EXPECT_EQ(gunner.shots, 1);
    animator.setTrigger("shoot");  // it shoots already: the trigger waits
    pass(0.4f);
    EXPECT_EQ(gunner.shots, 3);
    EXPECT_TRUE(animator.isSet("shoot"));
    // Left set, the trigger would start a second shot once the first clip ends, and the total
    // would pass 7.
    animator.resetTrigger("shoot");
    pass(0.5f);
    EXPECT_EQ(gunner.shots, 7);
    EXPECT_EQ(animator.state(), "idle");
}

TEST_F(AnimatorTest, LoopsFollowSpeedFlagsAndNumbers) {
    animator.setBool("walking", true);
    // The loop lasts 0.5 seconds and adds 10 each time, so 2 seconds give 40. At Speed 2, one
    // second gives the same again.
    pass(2);
    EXPECT_EQ(gunner.shots, 40);
    animator.setFloat("Speed", 2);
    pass(1);
    EXPECT_EQ(gunner.shots, 80);
    // This is the animator's own speed, not the parameter called Speed; at 0 the loop stands
    // still.
    animator.speed = 0;
    pass(1);
    EXPECT_EQ(gunner.shots, 80);
    animator.speed = 1;
    animator.setBool("walking", false);
    pass(0.1f);
    EXPECT_EQ(animator.state(), "idle");
    animator.setBool("Speed", true);  // another kind: logged, without effect
    EXPECT_FLOAT_EQ(animator.value("Speed"), 2);
    EXPECT_TRUE(engine.log.contains("has no Speed"));
    EXPECT_EQ(animator.parameters().size(), 4u);
}

TEST_F(AnimatorTest, PartsReturnToWhereRulesPutThem) {
    arm.setLocalPosition({3, 0, 0});
    animator.setTrigger("shoot");
    pass(0.1f);
    // The pose is added to the arm's own place: 1 in height on top of x 3.
    EXPECT_EQ(arm.localPosition(), vec3(3, 1, 0));
    EXPECT_NEAR(arm.forward().y, -1, 0.001f);
    animator.switchOn(false);  // something else takes the arm
    arm.setLocalPosition({9, 9, 9});
    pass(0.1f);
    EXPECT_EQ(arm.localPosition(), vec3(9, 9, 9));
    animator.switchOn(true);
    // The place given while the animator was off is dropped, and the one remembered from before
    // carries the pose again, without waiting for a frame.
    EXPECT_EQ(arm.localPosition(), vec3(3, 1, 0));  // at once
    pass(1);
    EXPECT_EQ(arm.localPosition(), vec3(3, 0, 0));
    // Moved while no clip poses it, the arm takes this as its new place and returns there after
    // the next shot.
    arm.setLocalPosition({5, 0, 0});
    animator.setTrigger("shoot");
    pass(1);
    EXPECT_EQ(arm.localPosition(), vec3(5, 0, 0));
}

TEST_F(AnimatorTest, AnEventMaySwitchTheObjectOffAndItBeginsAnew) {
    animator.setTrigger("vanish");
    pass(0.3f);
    EXPECT_FALSE(object.isActive());
    EXPECT_EQ(animator.state(), "idle");
    // The trigger is kept while the object is off and takes effect in the first frame after its
    // return.
    animator.setTrigger("shoot");  // set before it appears
    object.setActive(true);
    pass(0.05f);
    EXPECT_EQ(animator.state(), "shoot");
}
