/*
 * Spawns the player prefab from a selection kept in the store and checks what it becomes: its
 * stats, speeds and material, and what it changes in the run around it. The fixture fills a fresh
 * engine with content, then select() writes rarity, number and skin before it spawns, because the
 * person is set up from those entries. Tests that need a run or a match put it in place before
 * they select anybody.
 */
#include "avatar/setupPerson.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

#include "avatar/characterInput.h"
#include "content/content.h"
#include "core/keys.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"
#include "platform/store/store.h"
#include "progression/pickupManager.h"
#include "run/gameManager.h"
#include "weapons/rockScript.h"

using namespace game;

namespace {

struct SetupPersonTest : testing::Test {
    Engine engine;
    SetupPersonTest() { content::addContent(engine); }

    // Each call adds another person to the scene and leaves the earlier ones there, so two of them
    // can be compared. The skin is stored for numbers from 0 and rarities below keys::rarities, as
    // its key is built from both.
    setupPerson& select(int rarity, int number, int skin = 0) {
        engine.store.set(keys::selectedRarityPerson, rarity);
        engine.store.set(keys::selectedNumberPerson, number);
        if (number >= 0 && rarity < keys::rarities) engine.store.set(keys::robberSkin(rarity, number), skin);
        return *engine.scene.spawn(engine.resources.load("people/player"))->get<setupPerson>();
    }
    // Gives the address of the shared material, so two looks are equal when they use the same
    // material object, not when they merely look alike.
    static const platform::Material* look(setupPerson& person) {
        return person.object().getInChildren<platform::SkinnedRenderer>(true)->sharedMaterial().get();
    }
};

}  // namespace

TEST_F(SetupPersonTest, MakesTheSelectedCharacterAndWaitsInTheCar) {
    setupPerson& person = select(keys::legendary, 0, 2);
    const CharacterStats& stats = engine.tables.get<CharacterTable>()[keys::legendary][0];
    const auto& walker = *person.get<characterInput>();
    EXPECT_FALSE(person.object().isActive());
    EXPECT_EQ(person.stats().name, stats.name);
    EXPECT_FLOAT_EQ(walker.maxSpeed, stats.maxSpeed + 0.5f);
    // A swimTime of 6 gives a speed of 3, and each unit more adds an eighth: 10 gives 3.5.
    EXPECT_FLOAT_EQ(walker.swimSpeed, 3 + (stats.swimTime - 6) * 0.125f);
    EXPECT_TRUE(walker.animObj && walker.pelvis);
    EXPECT_NE(look(person), look(select(keys::legendary, 0, 0))) << "skin 2 looks like skin 0";
}

TEST_F(SetupPersonTest, TheDiceChooseAmongTheOwnedButNotTheLast) {
    for (int number : {2, 5, 7}) engine.store.set(keys::characterOwned(keys::common, number), 1);
    std::set<int> seen;
    // The -1 equals no character's number, so the first throw is free. Later throws have two
    // numbers left to choose from, and forty of them are meant to bring up all three.
    for (int i = 0, last = -1; i < 40; ++i) {
        const int number = select(keys::common, keys::dice).numberSet;
        EXPECT_NE(number, last);
        seen.insert(last = number);
    }
    EXPECT_EQ(seen, (std::set<int>{2, 5, 7}));
}

TEST_F(SetupPersonTest, AnUnknownSelectionFallsBackToTheFirst) {
    EXPECT_EQ(select(9, 99).stats().name, engine.tables.get<CharacterTable>()[0][0].name);
}

TEST_F(SetupPersonTest, SpecialCharactersChangeTheRun) {
    auto& run = engine.scene.makeTagged("gameManager").add<gameManager>();
    std::map<int, float> pauses;  // s between two packages
    for (int number : {0, 2}) {
        run.playerCharacter = select(keys::legendary, number).object();
        // The second character must turn the flag off again, since both share one run.
        EXPECT_EQ(run.isPirate, number == 0);
        auto& pickups = engine.scene.make("pickups").add<pickupManager>();
        // The manager gets one frame before its pause is read.
        engine.frame(0.02f);
        pauses[number] = pickups.avarageCarePackageTime;
    }
    EXPECT_FLOAT_EQ(pauses[2], pauses[0] / 2);
}

TEST_F(SetupPersonTest, RocksFollowHimWhomTheDiceHaveChosenToo) {
    const auto thrower = std::ranges::find_if(engine.tables.get<CharacterTable>()[keys::legendary],
                                              [](const auto& one) { return one.can(knacks::throwsRocks); });
    const auto number = static_cast<int>(thrower - engine.tables.get<CharacterTable>()[keys::legendary].begin());
    // He is the one character given to the player, though of another rarity than the one selected:
    // the dice look through all rarities.
    engine.store.set(keys::characterOwned(keys::legendary, number), 1);
    for (const bool isMatch : {false, true}) {
        engine.scene.isMatch = isMatch;
        SceneObject& person = select(keys::common, keys::dice).object();
        person.setActive(true);
        for (int i = 0; i < 3; ++i) engine.frame(0.02f);
        EXPECT_EQ(engine.scene.all<rockScript>().empty(), isMatch);
        // Rocks left over from the first pass would spoil the check for none in the match.
        for (auto* rock : engine.scene.all<rockScript>()) rock->object().destroy();
        // The dice avoid the last number, and here there is no other to take, so the memory is
        // wiped before the second pass.
        engine.store.set(keys::lastRandomNumPerson, -1);
        person.destroy();
    }
}

TEST_F(SetupPersonTest, InAMatchAllAreEqualAndPoliceWearUniforms) {
    engine.scene.isMatch = true;
    setupPerson &quick = select(keys::common, 11), &slow = select(keys::common, 25);
    EXPECT_FLOAT_EQ(quick.get<characterInput>()->maxSpeed, 7);
    EXPECT_FLOAT_EQ(slow.get<characterInput>()->swimSpeed, quick.get<characterInput>()->swimSpeed);
    const auto* own = look(quick);
    quick.setCopSpeed(true);
    quick.setWantedTexture(false);
    // The police are a fifth faster: 7 * 1.2 = 8.4.
    EXPECT_FLOAT_EQ(quick.get<characterInput>()->maxSpeed, 8.4f);
    EXPECT_NE(look(quick), own);
    quick.setWantedTexture(true);
    EXPECT_EQ(look(quick), own);
}
