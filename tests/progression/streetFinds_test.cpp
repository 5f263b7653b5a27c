#include "core/keys.h"
#include "core/quests.h"
#include "emptyStreets.h"
#include "platform/physics/rigidBody.h"
#include "progression/moneyManager.h"
#include "progression/moneyTrigger.h"
#include "progression/pickups/titleLetterTrigger.h"
#include "progression/questManager.h"
#include "progression/trashManager.h"
#include "world/Grid.h"
#include "world/cells.h"
#include "world/generation/tilePicker.h"
#include "worldFixture.h"

using namespace game;

namespace {

/// The bags that robbers throw burst, and leave one each.
TEST_F(WorldTest, CoinsLieInTheStreetsUntilTheyAreTaken) {
    startRun(7);
    emptyStreets(*manager);
    car().get<platform::RigidBody>()->freeze();
    auto& coins = *manager->moneyManager;
    const auto lying = [&] {
        const auto all = scene().all<moneyTrigger>();
        return std::ranges::count_if(all, [](const moneyTrigger* coin) { return coin->object().isActive(); });
    };
    const auto before = lying();
    const vec3 place = car().position() + car().forward() * 20.0f;
    coins.onSpawn({.kind = TileSpawn::coin, .i = cellAt(place).i, .j = cellAt(place).j});
    EXPECT_EQ(lying(), before + 1);
    scene().spawn(engine.resources.load("gebieden/bankItems/moneyBag"), place + vec3(0, 2, 0));
    EXPECT_TRUE(until([&] { return lying() == before + 2; }, 3));
    seconds(1);
    EXPECT_EQ(lying(), before + 2) << "the bag brings more and more";

    const int earned = store().getInt(keys::sideQuestProgress(sideQuests::cashEarned));
    coins.placeMoneyAt(car().position().x, car().position().z);
    seconds(0.1f);
    EXPECT_EQ(lying(), before + 2);
    EXPECT_GT(store().getInt(keys::sideQuestProgress(sideQuests::cashEarned)), earned);
}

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
