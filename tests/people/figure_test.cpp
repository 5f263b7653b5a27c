/*
 * Checks the characters as the rules of the game use them: their parts and tags, the moves that
 * triggers lead to, and feet that keep to the ground. Each test spawns figures from the real
 * content, sets values and triggers on the Animator among their children, runs frames and then
 * reads the state by name. Triggers and states are plain strings, so a name changed in the content
 * or in the rules has to be changed here too. Most tests destroy a figure before they spawn the
 * next, so that each starts fresh.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "content/content.h"
#include "people/characterTable.h"
#include "platform/animation/animator.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"

using namespace game;

namespace {

// Stands in for the script that owns a character. It offers its methods by name, which is how the
// end of a move reaches it, and heard keeps the last one called.
class Listener : public Component {
public:
    Listener() {
        offer("getMoving", &Listener::getMoving);
        offer("climbEnded", &Listener::climbEnded);
    }
    void getMoving() { heard = "getMoving"; }
    void climbEnded() { heard = "climbEnded"; }
    std::string heard;
};

struct FigureTest : testing::Test {
    Engine engine;
    FigureTest() { content::addContent(engine); }

    SceneObject& person(const std::string& path) {
        return *engine.scene.spawn(engine.resources.load(path), vec3(0), platform::noRotation);
    }
};

/// How far the feet slide on the ground, as a share of the way.
float slideOf(SceneObject& walker, float speed) {
    auto& animator = *walker.getInChildren<platform::Animator>();
    animator.setFloat("Speed", speed);
    for (int i = 0; i < 60; ++i) walker.engine().frame(1 / 60.0f);  // it has found its pace
    SceneObject* shins[] = {walker.findNamed("shinL"), walker.findNamed("shinR")};
    const auto sole = [](SceneObject* shin) {
        // The sole is the lowest point of the shin's mesh, brought from the shin's own space into
        // the world.
        const platform::Bounds& foot = shin->get<platform::MeshRenderer>()->mesh->bounds;
        return shin->toWorld({0, foot.min.y, 0});
    };
    float slid = 0, way = 0;
    vec3 last[] = {sole(shins[0]), sole(shins[1])};
    for (int i = 0; i < 300; ++i) {
        // Shorter frames than in the game, 300 of them for 1.25 s: at speed 2 the body moves less
        // than 0.01 in each, so touching down and lifting off are caught closely.
        constexpr float time = 1 / 240.0f;
        walker.setPosition(walker.position() + vec3(0, 0, speed * time));
        walker.engine().frame(time);
        for (int side = 0; side < 2; ++side) {
            const vec3 now = sole(shins[side]);
            // The foot must be down at both ends of the frame, or the swing just before landing
            // would count as sliding. With both feet down the way is counted twice, as is the
            // sliding.
            if (now.y < 0.03f && last[side].y < 0.03f) {
                slid += std::abs(now.z - last[side].z);
                way += speed * time;
            }
            last[side] = now;
        }
    }
    // With no contact the division gives NaN, which fails the caller's comparison as well.
    EXPECT_GT(way, 0) << "no foot touches the ground";
    return slid / way;
}

}  // namespace

TEST_F(FigureTest, EveryCharacterHasWhatRulesLookFor) {
    // One number for each rarity, in the order of the table. A rarity or a character added to the
    // content needs its change here.
    constexpr size_t counts[] = {30, 14, 10, 8, 15};
    const auto& table = engine.tables.get<CharacterTable>();
    for (int rarity = 0; rarity < keys::rarities; ++rarity) {
        EXPECT_EQ(table[rarity].size(), counts[rarity]);
        for (size_t number = 0; number < table[rarity].size(); ++number) {
            SCOPED_TRACE(table[rarity][number].name);
            SceneObject& character =
                person("characters/" + std::string(keys::rarityLowerWord[rarity]) + std::to_string(number + 1));
            ASSERT_TRUE(character.child(0) && character.child(0)->get<platform::Animator>());
            // getInChildren gives a single renderer, and that one has to be the pelvis; a mesh
            // placed before it in the figure would break this.
            EXPECT_TRUE(character.getInChildren<platform::MeshRenderer>()->object().hasTag("pelvis"));
            for (const char* tag : {"pelvis", "handL", "handR", "rug", "parachuteLocation"})
                EXPECT_EQ(character.allTagged(tag).size(), 1u) << tag;
            size_t triangles = 0;
            // Three indices make a triangle, and the limit is for all meshes of a figure together:
            // 650 triangles are 1950 indices.
            for (auto* renderer : character.allInChildren<platform::MeshRenderer>())
                triangles += renderer->mesh->indices.size() / 3;
            EXPECT_LE(triangles, 650u);
            character.destroy();
        }
    }
}

TEST_F(FigureTest, FeetStayWhereTheyTouchTheGround) {
    for (const char* path : {"characters/common1", "characters/common2", "characters/common5", "characters/epic7"})
        for (float speed : {0.8f, 2.0f, 5.0f, 7.0f}) {
            SceneObject& walker = person(path);
            // Up to a fifth of the way is allowed: while the body moves on by 1 unit, a foot on
            // the ground may slip by 0.2.
            EXPECT_LT(slideOf(walker, speed), 0.2f) << path << " at " << speed;
            walker.destroy();
        }
}

// Rules set these by name, and a name that is missing only leaves a line in the log.
TEST_F(FigureTest, EveryTriggerOfTheRulesLeadsToAMove) {
    const std::string player = "characters/common1", officer = "officers/police/0",
                      pedestrian = "building modules/level1/region0/peasants/0", cowboy = "people/cowboy";
    // The spelling is part of the test: a trigger has to be written just as here to be found.
    // Several may lead to one state, as stapIn and stapInStrange do.
    const struct {
        std::string who;
        const char *trigger, *state;
    } rows[] = {
        {player, "stapIn", "stepIn"},     {player, "stapInStrange", "stepIn"}, {player, "carExit", "stepOut"},
        {player, "jumpToSwim", "dive"},   {player, "waterEntered", "swim"},    {player, "exitWater", "climbOut"},
        {player, "climb", "climb"},       {player, "openParachute", "glide"},  {player, "goJetPack", "fly"},
        {player, "jump", "jump"},         {player, "standUp", "getUp"},        {player, "idleCowboy", "faceOff"},
        {player, "shootCowboy", "draw"},  {officer, "goRun", "run"},           {officer, "runShoot", "aimAndRun"},
        {officer, "shootPistol", "aim"},  {officer, "hangOut", "hang"},        {officer, "stepOut", "stepOut"},
        {officer, "jumpOut", "jumpOut"},  {officer, "stapIn", "stepIn"},       {officer, "waterEntered", "swim"},
        {officer, "standUp", "getUp"},    {pedestrian, "taxiTrigger", "wave"}, {pedestrian, "dodge", "dodge"},
        {pedestrian, "jumpAway", "leap"}, {pedestrian, "exitCar", "stepOut"},  {pedestrian, "standUp", "getUp"},
        {cowboy, "shootCowboy", "draw"},  {cowboy, "die", "dropDead"}};
    for (const auto& [who, trigger, state] : rows) {
        SceneObject& shown = person(who);
        auto& animator = *shown.getInChildren<platform::Animator>();
        // Values that a move may depend on are set before the trigger, since a single frame has to
        // be enough to reach the state.
        if (who == pedestrian) animator.setBool("taxiPeasant", true);
        if (who == officer) animator.setFloat("Speed", 6);
        animator.setTrigger(trigger);
        engine.frame(0.02f);
        EXPECT_EQ(animator.state(), state) << who << " at " << trigger;
        shown.destroy();
    }
}

TEST_F(FigureTest, WhoRunsFromHisCarSoonMovesHisLegs) {
    auto& animator = *person("characters/common1").getInChildren<platform::Animator>();
    animator.setTrigger("carExit");
    animator.setFloat("Speed", 7);
    // 0.4 s in all: the step out of the car, which carExit begins, must have given way to running
    // by then.
    for (int i = 0; i < 20; ++i) engine.frame(0.02f);
    EXPECT_EQ(animator.state(), "run");
}

// The rules call for the end of a move again and again, also when there is nothing to end.
TEST_F(FigureTest, WhatEndsAMoveDoesNotEndTheNextOne) {
    constexpr const char* orders[][4] = {{"characters/common1", "land", "openParachute", "glide"},
                                         {"characters/common1", "swimErrorCancel", "jumpToSwim", "dive"},
                                         {"officers/swat/0", "goRagdoll", "standUp", "getUp"},
                                         {"officers/swat/0", "runShoot", "standUp", "getUp"}};
    for (const auto& [who, end, next, state] : orders) {
        SceneObject& shown = person(who);
        auto& animator = *shown.getInChildren<platform::Animator>();
        animator.setTrigger(end);
        engine.frame(0.02f);
        // The end is called for once with a frame after it and once together with the next move.
        // Neither may linger and cut that move short, so its state must still hold 0.1 s later.
        animator.setTrigger(end);
        animator.setTrigger(next);
        for (int i = 0; i < 5; ++i) engine.frame(0.02f);
        EXPECT_EQ(animator.state(), state) << who << " after " << end;
        shown.destroy();
    }
}

TEST_F(FigureTest, MovesTellTheirOwnerWhenTheyEnd) {
    constexpr const char* moves[][2] = {{"standUp", "getMoving"}, {"climb", "climbEnded"}};
    for (const auto& [trigger, told] : moves) {
        SceneObject& owner = engine.scene.make("owner");
        auto& listener = owner.add<Listener>();
        SceneObject& character = person("characters/common1");
        // The listener sits on the parent, not on the character, so the word has to travel up from
        // the animator.
        character.setParent(&owner);
        character.getInChildren<platform::Animator>()->setTrigger(trigger);
        // 1.5 s, enough for either move to end, tell its owner and go back to standing.
        for (int i = 0; i < 90; ++i) engine.frame(1 / 60.0f);
        EXPECT_EQ(listener.heard, told);
        EXPECT_EQ(character.getInChildren<platform::Animator>()->state(), "stand");
    }
}
