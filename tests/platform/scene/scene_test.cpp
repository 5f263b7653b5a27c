/*
 * Runs a real Engine with its Scene and checks what objects and components go through, from
 * creation to removal. A Witness component writes a line into a diary for each callback, and
 * taken() hands the lines out and empties the diary, so an expectation covers just what came since
 * the last call. Time passes only through engine.frame(), mostly in steps of 0.02 s from frames(),
 * which makes delays, routines and scene changes repeatable. The tests of transforms, time scale,
 * resources and calls by name read their results directly instead.
 */
#include "platform/scene/scene.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>
#include <memory>
#include <string>

#include "platform/engine.h"

using namespace platform;

namespace {

using Diary = std::vector<std::string>;

/// Writes down every call it gets.
struct Witness : Component {
    Witness(Diary& diary, std::string name, int priority = 0)
        : diary(diary), name(std::move(name)), priority(priority) {}
    void say(const char* what) { diary.push_back(name + " " + what); }

    void onCreate() override { say("create"); }
    void onEnable() override { say("enable"); }
    void onStart() override { say("start"); }
    void onDisable() override { say("disable"); }
    void onRemove() override { say("remove"); }
    int startPriority() const override { return priority; }

    void ring() { say("ring"); }
    void ringAgain() {
        say("ring");
        // Arms itself again until it has rung three times in all; `rings` is never set back, so a
        // cancelled call that didn't run doesn't count.
        if (++rings < 3) delay(&Witness::ringAgain, 0);
    }
    Routine count(Wait wait) {
        for (int i = 1;; ++i) {
            say(std::to_string(i).c_str());
            co_await wait;
        }
    }
    Routine endItself() {
        // Lives in the routine's own frame, so reading it after destroy() shows whether that frame
        // is still there.
        auto held = std::make_shared<int>(1);
        co_await nextFrame();
        object().destroy();
        say(*held == 1 ? "still whole" : "broken");
        co_await nextFrame();
        say("never");
    }

    Diary& diary;
    std::string name;
    int priority, rings = 0;
};

struct SceneTest : testing::Test {
    Diary diary;  // outlives the objects that write into it
    Engine engine;
    // Refers into `engine`, so it has to be declared after it.
    Scene& scene = engine.scene;

    Diary taken() { return std::exchange(diary, {}); }
    void frames(int count) {
        for (int i = 0; i < count; ++i) engine.frame(0.02f);
    }
};

// The lower startPriority() starts first: b with 1 before a with 2. Both are created before either
// is enabled, and c, switched off while the scene is built, gets no call at all.
TEST_F(SceneTest, AWholeSceneStandsBeforeAnythingOfItRuns) {
    scene.define("street", [&](Scene& scene) {
        scene.make("a").add<Witness>(diary, "a", 2);
        scene.make("b").add<Witness>(diary, "b", 1);
        SceneObject& sleeper = scene.make("c");
        sleeper.add<Witness>(diary, "c");
        sleeper.setActive(false);
    });
    scene.load("street");
    frames(2);
    EXPECT_EQ(taken(), (Diary{"a create", "b create", "a enable", "b enable", "b start", "a start"}));
    EXPECT_EQ(scene.activeName(), "street");
}

TEST_F(SceneTest, TheMakersFieldsAreSetBeforeTheNewObjectRuns) {
    struct Reader : Component {
        int owner = 0, seen = 0;
        void onCreate() override { seen = owner; }
    };
    // Added with capitals and loaded without them: the case of a resource name doesn't matter.
    engine.resources.add("Cars/Red1", [](SceneObject& root) { root.add<Reader>(); });
    Template car = engine.resources.load("cars/red1");
    // The last argument runs before onCreate(), so `seen` copies 7 and not the initial 0.
    SceneObject* made = scene.spawn(car, {1, 2, 3}, noRotation, [](SceneObject& o) { o.get<Reader>()->owner = 7; });
    EXPECT_EQ(made->get<Reader>()->seen, 7);
    EXPECT_EQ(engine.resources.load("cars/green"), nullptr);
    EXPECT_EQ(scene.spawn(nullptr), nullptr);
}

// Under a parent that is off, a component isn't even created, and its object can't be found by
// tag. Creation comes once, with the first switching on; the second time brings only disable and
// enable, and start waits for a frame.
TEST_F(SceneTest, SwitchingAParentWakesAndSleepsAllBelow) {
    SceneObject& parent = scene.make("parent");
    parent.setActive(false);
    SceneObject& child = scene.make("child", &parent);
    child.setTag("thing");
    child.add<Witness>(diary, "child");
    EXPECT_TRUE(taken().empty());
    EXPECT_EQ(scene.findTagged("thing"), nullptr);
    parent.setActive(true);
    EXPECT_EQ(taken(), (Diary{"child create", "child enable"}));
    EXPECT_EQ(scene.findTagged("thing"), &child);
    parent.setActive(false);
    parent.setActive(true);
    frames(1);
    EXPECT_EQ(taken(), (Diary{"child disable", "child enable", "child start"}));
}

/// As a parachute that closes because its owner is gone.
TEST_F(SceneTest, WhatIsDestroyedWhileItsParentIsSwitchedOffIsSwitchedOffFirst) {
    struct Owner : Component {
        Ref<SceneObject> held;
        // Destroys the child in the middle of the parent's switching off. The child must still get
        // its disable before its remove, and each of them once.
        void onDisable() override { held->destroy(); }
    };
    SceneObject& parent = scene.make("parent");
    auto& owner = parent.add<Owner>();
    owner.held = scene.make("child", &parent);
    owner.held->add<Witness>(diary, "child");
    frames(1);
    taken();
    parent.setActive(false);
    EXPECT_EQ(taken(), (Diary{"child disable", "child remove"}));
}

// The callbacks come within destroy() itself, with no frame between, and both kinds of reference
// read none at once. The object count is only checked after a frame.
TEST_F(SceneTest, AfterDestructionEveryReferenceReadsNone) {
    SceneObject& object = scene.make("object");
    object.setTag("thing");
    Ref<SceneObject> reference = object;
    Ref<Witness> component = object.add<Witness>(diary, "w");
    taken();
    object.destroy();
    EXPECT_EQ(taken(), (Diary{"w disable", "w remove"}));
    EXPECT_FALSE(reference);
    EXPECT_EQ(component.get(), nullptr);
    EXPECT_EQ(scene.findTagged("thing"), nullptr);
    frames(1);
    EXPECT_EQ(scene.objectCount(), 0u);
    SceneObject& next = scene.make("next");  // may take the old one's slot
    EXPECT_TRUE(Ref<SceneObject>(next));
    // A reference must not come back to life by pointing to a new object in the same slot.
    EXPECT_FALSE(reference);
}

TEST_F(SceneTest, DelayedCallsOutliveSwitchingOffAndRunLaterThanTheFrameThatArmsThem) {
    SceneObject& object = scene.make("object");
    Witness& witness = object.add<Witness>(diary, "w");
    // Arming the same method twice gives two calls. At 0.02 s a frame, 0.05 s have passed with the
    // third frame, so four frames are enough for both.
    witness.delay(&Witness::ring, 0.05f);
    witness.delay(&Witness::ring, 0.05f);
    witness.delay(&Witness::ringAgain, 0.5f);
    object.setActive(false);
    taken();
    frames(4);
    EXPECT_EQ(taken(), (Diary{"w ring", "w ring"}));
    witness.cancelDelayed(&Witness::ringAgain);
    // These 0.8 s would reach the 0.5 s of ringAgain() if it were still armed.
    frames(40);
    EXPECT_TRUE(taken().empty());

    // With a delay of 0 the call comes in the next frame, and what it arms there waits for the one
    // after, so each frame brings one ring and not all three.
    witness.delay(&Witness::ringAgain, 0);
    frames(1);
    EXPECT_EQ(taken().size(), 1u);
    frames(1);
    EXPECT_EQ(taken().size(), 1u);
    engine.clock.setScale("pause", 0);
    witness.delay(&Witness::ring, 0.01f);
    frames(5);
    EXPECT_EQ(taken(), (Diary{"w ring"}));  // the one armed with 0 comes, the other waits for time to go on
}

// A routine speaks before its first wait, within run(). The frame of 0.05 s then holds two physics
// steps, hence "w 2" and "w 3" together.
TEST_F(SceneTest, RoutinesRunAtOnceToTheirFirstWaitAndEndWithTheirObject) {
    SceneObject& object = scene.make("object");
    Witness& witness = object.add<Witness>(diary, "w");
    frames(1);
    taken();
    RoutineId steps = witness.run(witness.count(nextPhysicsStep()));
    EXPECT_EQ(taken(), (Diary{"w 1"}));
    engine.frame(0.05f);
    EXPECT_EQ(taken(), (Diary{"w 2", "w 3"}));
    witness.endRoutine(steps);
    EXPECT_FALSE(witness.isRunning(steps));

    engine.clock.setScale("pause", 0);
    witness.run(witness.count(seconds(0.03f)));
    witness.run(witness.count(realSeconds(0.03f)));
    taken();
    // Game time stands still, so only the wait in real time ends: 0.03 s need two frames of 0.02
    // s.
    frames(2);
    EXPECT_EQ(taken(), (Diary{"w 2"}));
    engine.clock.clearScale("pause");
    // Switching off ends routines for good, unlike delayed calls; switching on again doesn't take
    // them up, though 0.1 s would be enough for both waits.
    object.setActive(false);
    object.setActive(true);
    taken();
    frames(5);
    EXPECT_TRUE(taken().empty());
}

TEST_F(SceneTest, ARoutineMayEndItsOwnObject) {
    Witness& witness = scene.make("object").add<Witness>(diary, "w");
    witness.run(witness.endItself());
    taken();
    frames(3);
    // The last entry comes after the object's own removal, and "never" doesn't follow it, as the
    // routine isn't resumed after its next wait.
    EXPECT_EQ(taken().back(), "w still whole");
}

TEST_F(SceneTest, KeptObjectsOutliveTheSceneAndPreparedScenesWait) {
    scene.define("one", [](Scene& scene) { scene.make("passing").setTag("passing"); });
    scene.define("two", [](Scene&) {});
    scene.make("kept").keepAcrossScenes();
    scene.load("one");
    frames(1);
    EXPECT_NE(scene.findTagged("passing"), nullptr);
    // However many frames pass, a prepared scene doesn't take over before activatePrepared() is
    // called; then "passing" goes and "kept" stays.
    scene.prepare("two");
    frames(3);
    EXPECT_EQ(scene.activeName(), "one");
    scene.activatePrepared();
    frames(1);
    EXPECT_EQ(scene.activeName(), "two");
    EXPECT_EQ(scene.objectCount(), 1u);
}

// Of all reasons the smallest scale counts: clearing 0.2 leaves the 0 of "pause", and without any
// reason the scale is 1.
TEST_F(SceneTest, TheSlowestReasonSetsTheTimeScale) {
    engine.clock.setScale("pause", 0);
    engine.clock.setScale("view", 0.2f);
    engine.clock.clearScale("view");
    EXPECT_EQ(engine.clock.scale(), 0);
    engine.clock.clearScale("pause");
    EXPECT_EQ(engine.clock.scale(), 1);
}

TEST_F(SceneTest, MirroredParentsMirrorWhatHangsUnderThem) {
    SceneObject& piece = scene.make("piece");
    SceneObject& sign = scene.make("sign", &piece);
    sign.setLocal({2, 0, 1}, yawRotation(30));
    // Mirroring turns (2, 0, 1) into (-2, 0, 1), the yaw of 90 turns that into (1, 0, 2), and the
    // parent's place makes it (101, 0, 2). The mirror also reverses the child's yaw: 90 - 30 = 60.
    piece.setLocal({100, 0, 0}, yawRotation(90), {-1, 1, 1});
    EXPECT_NEAR(sign.position().x, 101, 1e-4);  // local z looks along +x, local x is turned over and looks along +z
    EXPECT_NEAR(sign.position().z, 2, 1e-4);
    EXPECT_NEAR(sign.angles().y, 60, 1e-2);
    // The way back: a world yaw of 60 must give the local 30 again.
    sign.setRotation(yawRotation(60));
    EXPECT_NEAR(anglesOf(sign.localRotation()).y, 30, 1e-2);

    vec3 place = sign.position();
    // Leaving the parent keeps the place in the world, so the local one has to be worked out anew.
    sign.setParent(nullptr);
    EXPECT_NEAR(glm::length(sign.position() - place), 0, 1e-4);
}

TEST_F(SceneTest, OperationsCanBeCalledByTheNameUnderWhichTheyAreOffered) {
    struct Gun : Component {
        int rate = 0;
        std::string word;
        void shoot(int r, const std::string& w) { rate = r, word = w; }
    };
    Gun& gun = scene.make("gun").add<Gun>();
    gun.offer("shoot", &Gun::shoot);
    // The float 3.0f must arrive as the int that shoot() takes; an unknown name gives false and
    // changes nothing.
    EXPECT_TRUE(gun.call("shoot", {3.0f, std::string("bang")}));
    EXPECT_FALSE(gun.call("jump"));
    EXPECT_EQ(gun.rate, 3);
    EXPECT_EQ(gun.word, "bang");
}

}  // namespace
