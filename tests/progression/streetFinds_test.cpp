#include "core/keys.h"
#include "core/quests.h"
#include "progression/pickups/titleLetterTrigger.h"
#include "progression/questManager.h"
#include "progression/trashManager.h"
#include "world/Grid.h"
#include "worldFixture.h"

using namespace game;

namespace {

TEST_F(WorldTest, TheLettersOfTheTitleLieInTheWorldOneByOne) {
    startRun(7);
    auto* quests = scene().find<questManager>("questManager");
    auto letters = [&] { return scene().all<titleLetterTrigger>(); };
    const int i = static_cast<int>(car().position().x) / cellSize, j = static_cast<int>(car().position().z) / cellSize;

    quests->addTitleLetter(i + 3, j);
    quests->addTitleLetter(i + 3, j + 1);
    ASSERT_EQ(letters().size(), 1u) << "the same letter lies there already";
    for (int collected = 1; collected <= 10; ++collected) {
        ASSERT_EQ(letters().size(), 1u) << collected;
        letters()[0]->object().setPosition(car().position());
        seconds(0.1f);
        EXPECT_EQ(store().getInt("mainQuestProgress0"), collected);
        EXPECT_TRUE(letters().empty()) << collected;
        quests->addTitleLetter(i + 3, j);
    }
    EXPECT_TRUE(letters().empty()) << "all are found";
}

TEST_F(WorldTest, ALetterLeftBehindMayLieElsewhere) {
    loadWorld(7);
    seconds(1);
    auto* quests = scene().find<questManager>("questManager");
    quests->addTitleLetter(1, 1);
    seconds(0.1f);
    EXPECT_TRUE(scene().all<titleLetterTrigger>().empty());
    EXPECT_EQ(quests->lastAdded, questManager::noLetter);
}

TEST_F(WorldTest, TheGarbageTruckFindsOneHeapAfterAnother) {
    constexpr int garbageTruck = 11;
    store().set(keys::selectedRarity, static_cast<int>(keys::rare));
    for (const int number : {garbageTruck, garbageTruck - 1}) {
        store().set(keys::selectedNumber, number);
        store().set(keys::mainQuestProgress(mainQuests::garbageman), 23);
        startRun(7);
        auto& garbage = *manager->trashManager;
        ASSERT_EQ(garbage.instantiatedTrash != nullptr, number == garbageTruck);
        if (!garbage.instantiatedTrash) continue;
        SceneObject& truck = car();
        manager->exitCar();
        garbage.placeTrash(truck.position().x, truck.position().z);
        EXPECT_FALSE(garbage.instantiatedTrash->isActive()) << "he carries nothing away on foot";
        manager->enterCar(truck);
        for (const int collected : {24, 25, 25}) {
            const vec3 place = car().position();
            garbage.instantiatedTrash->setActive(false);
            garbage.placeTrash(place.x, place.z);
            seconds(0.1f);
            EXPECT_EQ(store().getInt(keys::mainQuestProgress(mainQuests::garbageman)), collected);
        }
        EXPECT_FALSE(garbage.instantiatedTrash->isActive()) << "all is collected";
    }
}

}  // namespace
