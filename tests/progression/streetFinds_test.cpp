/*
 * Plays runs in a test world and checks what lies in the streets to be picked up: coins, title
 * letters and heaps of garbage. The tests ask the managers for a thing, often with the same spawn
 * request that a street tile would send, bring it and the car together, let time pass and then
 * read the store, the scene and the message on the screen. A coin or heap counts as lying there
 * while it is active, a letter as long as it is in the scene at all.
 */
#include <map>
#include <set>

#include "core/keys.h"
#include "core/quests.h"
#include "emptyStreets.h"
#include "heard.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "platform/widgets/text.h"
#include "police/copsManager.h"
#include "progression/events/moneyInstantiater.h"
#include "progression/moneyManager.h"
#include "progression/moneyTrigger.h"
#include "progression/pickups/titleLetterTrigger.h"
#include "progression/questManager.h"
#include "progression/trashManager.h"
#include "vehicles/vehicleTable.h"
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
    // A car that rolled on could pick up coins by itself and spoil the counts below.
    car().get<platform::RigidBody>()->freeze();
    auto& coins = find<moneyManager>("moneyManager");
    const auto lying = [&] {
        const auto all = scene().all<moneyTrigger>();
        return std::ranges::count_if(all, [](const moneyTrigger* coin) { return coin->object().isActive(); });
    };
    const auto before = lying();
    const vec3 place = car().position() + car().forward() * 20.0f;
    coins.onSpawn({.kind = TileSpawn::coin, .i = cellAt(place).i, .j = cellAt(place).j});
    EXPECT_EQ(lying(), before + 1);
    scene().spawn(engine.resources.load("gebieden/bankItems/moneyBag"), place + vec3(0, 2, 0));
    // The bag starts 2 units up and needs a moment to burst, so its coin is awaited. The second
    // after that would show a bag that goes on giving.
    EXPECT_TRUE(until([&] { return lying() == before + 2; }, 3));
    seconds(1);
    EXPECT_EQ(lying(), before + 2) << "the bag brings more and more";
    EXPECT_TRUE(scene().all<moneyInstantiater>().empty()) << "it lies there still";

    std::map<int, std::set<const platform::Texture*>> looks;  // by what a coin brings
    // Puts a coin under the car and returns the money it brought. The texture has to be read
    // before the frames run, because the coin is gone after them; the coins at the place ahead
    // must still be there.
    const auto take = [&] {
        const int had = store().getInt(keys::money);
        coins.placeMoneyAt(car().position().x, car().position().z);
        const auto all = scene().all<moneyTrigger>();
        const auto coin = std::ranges::find_if(all, [&](const moneyTrigger* one) {
            return one->object().isActive() && glm::distance(one->object().position(), car().position()) < 2;
        });
        const auto* look = (*coin)->object().root().getInChildren<platform::MeshRenderer>()->material().texture.get();
        frames(3);
        EXPECT_EQ(lying(), before + 2);
        const int brought = store().getInt(keys::money) - had;
        looks[brought].insert(look);
        return brought;
    };
    const int earned = store().getInt(keys::sideQuestProgress(sideQuests::cashEarned));
    EXPECT_EQ(take(), 1);
    EXPECT_EQ(store().getInt(keys::sideQuestProgress(sideQuests::cashEarned)), earned + 1);
    // The worth now differs from coin to coin, hence the many tries. The 1 from level 0 is already
    // among the looks, so at least two other amounts have to turn up.
    find<copsManager>("copsManager").currentLevel = 10;
    for (int i = 0; i < 40; ++i) take();
    EXPECT_GE(looks.size(), 3u) << "they are worth no more for who is hunted by all";
    // One texture for each amount: the player can tell by the look what a coin brings.
    for (const auto& [worth, faces] : looks) EXPECT_EQ(faces.size(), 1u) << worth;

    // Without the police a coin brings 1 again, so the 2 below can come only from the vehicle.
    find<copsManager>("copsManager").currentLevel = 0;
    const auto& vehicles = engine.tables.get<VehicleTable>()[keys::legendary];
    // Found by its talent, since the number to select is its index in the legendary list and would
    // change with the order of the table.
    const auto transporter =
        std::ranges::find_if(vehicles, [](const auto& one) { return one.can(talents::doublesCoins); });
    store().set(keys::selectedRarity, static_cast<int>(keys::legendary));
    store().set(keys::selectedNumber, static_cast<int>(transporter - vehicles.begin()));
    EXPECT_EQ(take(), 2) << "the money transporter is his";

    // The car is now more than 15 units away from the two coins at the old place, which must be
    // moved or switched off within two frames.
    car().setPosition(place + vec3(70, 0, 0));
    frames(2);
    for (const moneyTrigger* coin : scene().all<moneyTrigger>())
        EXPECT_FALSE(coin->object().isActive() && glm::distance(coin->object().position(), place) < 15)
            << "left behind, it is missing elsewhere";
}

TEST_F(WorldTest, TheLettersOfTheTitleLieInTheWorldOneByOne) {
    startRun(7);
    auto* quests = scene().find<questManager>("questManager");
    Ears& ears = Ears::in(scene());
    auto letters = [&] { return scene().all<titleLetterTrigger>(); };
    const int i = static_cast<int>(car().position().x) / cellSize, j = static_cast<int>(car().position().z) / cellSize;

    quests->addTitleLetter(i + 3, j);
    // Only one letter may lie in the world at a time, even if another cell asks for one.
    quests->addTitleLetter(i + 3, j + 1);
    ASSERT_EQ(letters().size(), 1u) << "the same letter lies there already";
    for (int collected = 1; collected <= 10; ++collected) {
        ASSERT_EQ(letters().size(), 1u) << collected;
        letters()[0]->object().setPosition(car().position());
        seconds(0.1f);
        EXPECT_EQ(store().getInt("mainQuestProgress0"), collected);
        EXPECT_TRUE(letters().empty()) << collected;
        EXPECT_TRUE(ears.heard("titleLetter")) << collected;
        // Otherwise the sound of this letter would count for the next one too.
        ears.forget();
        if (collected == 7) {
            // Six letters of the first word and one of the second; the wide gap between the words
            // stays.
            EXPECT_EQ(widget("questNotyText").get<platform::Text>()->text, "H U B C A P    H ");
        }
        // After the tenth this must add nothing, which is what the check behind the loop sees.
        quests->addTitleLetter(i + 3, j);
    }
    EXPECT_TRUE(letters().empty()) << "all are found";
    EXPECT_EQ(widget("questNotyText").get<platform::Text>()->text, "collect all title letters completed");
}

TEST_F(WorldTest, ALetterLeftBehindMayLieElsewhere) {
    loadWorld(7);
    seconds(1);
    auto* quests = scene().find<questManager>("questManager");
    quests->addTitleLetter(1, 1);
    seconds(0.1f);
    EXPECT_TRUE(scene().all<titleLetterTrigger>().empty());
    // Taking the letter away isn't enough: as long as it counted as added, it would not be free to
    // lie in another cell.
    EXPECT_EQ(quests->lastAdded, questManager::noLetter);
}

TEST_F(WorldTest, NoLetterLiesInAHouse) {
    startRun(7);
    auto& quests = find<questManager>("questManager");
    const Cell cell = cellAt(car().position() + car().forward() * 24.0f);
    SceneObject& house = scene().make("house");
    house.setPosition(middleOf(cell));
    house.add<platform::BoxCollider>(vec3(6));
    // The number is both the count expected and the switch for the house: with 0 it stands there,
    // with 1 it is gone. The blocked try has to come first, as a letter once placed would spoil
    // the count of 0.
    for (const size_t letters : {0, 1}) {
        house.setActive(letters == 0);
        quests.onSpawn({.kind = TileSpawn::titleLetter, .i = cell.i, .j = cell.j});
        EXPECT_EQ(scene().all<titleLetterTrigger>().size(), letters);
    }
}

TEST_F(WorldTest, TheGarbageTruckFindsOneHeapAfterAnother) {
    constexpr int garbageTruck = 11;
    const std::string progress = keys::mainQuestProgress(mainQuests::garbageman);
    store().set(keys::selectedRarity, static_cast<int>(keys::rare));
    // The second number is a vehicle of the same rarity that collects nothing. Vehicle and
    // progress are stored before startRun, because the heap is made, or not, when the run is set
    // up.
    for (const int number : {garbageTruck, garbageTruck - 1}) {
        store().set(keys::selectedNumber, number);
        store().set(progress, 23);
        startRun(7);
        auto& garbage = find<trashManager>("moneyManager");
        ASSERT_EQ(garbage.instantiatedTrash != nullptr, number == garbageTruck);
        if (!garbage.instantiatedTrash) continue;
        SceneObject& truck = car();
        manager->exitCar();
        garbage.placeTrash(truck.position().x, truck.position().z);
        EXPECT_FALSE(garbage.instantiatedTrash->isActive()) << "he carries nothing away on foot";
        manager->enterCar(truck);
        // Asks for a heap that many units ahead and tells whether it lies there afterwards.
        const auto bring = [&](float ahead) {  // as the street's pieces do
            const Cell cell = cellAt(car().position() + car().forward() * ahead);
            garbage.onSpawn({.kind = TileSpawn::trash, .i = cell.i, .j = cell.j});
            return garbage.instantiatedTrash->isActive();
        };
        truck.get<platform::RigidBody>()->freeze();
        // The manager hears of every kind of spawn given to it and must pass over a coin, even
        // right under the truck.
        garbage.onSpawn({.kind = TileSpawn::coin, .i = cellAt(truck.position()).i, .j = cellAt(truck.position()).j});
        EXPECT_FALSE(garbage.instantiatedTrash->isActive());
        EXPECT_TRUE(bring(90));
        frames(2);
        EXPECT_FALSE(garbage.instantiatedTrash->isActive()) << "too far away";
        // Progress starts at 23. The first heap makes it 24 and the second 25, which completes the
        // quest; the third request is refused, and progress stays at 25 though the inactive heap
        // is moved to the truck.
        for (const int collected : {24, 25, 25}) {
            EXPECT_EQ(bring(16), collected == 24 || store().getInt(progress) == 24) << collected;
            garbage.instantiatedTrash->setPosition(truck.position());
            seconds(0.1f);
            EXPECT_EQ(store().getInt(progress), collected);
            EXPECT_FALSE(garbage.instantiatedTrash->isActive()) << "it lies there still";
            const std::string& news = widget("questNotyText").get<platform::Text>()->text;
            EXPECT_EQ(news, collected == 24 ? "24 * 25 garbageman" : "garbageman completed");
        }
    }
}

}  // namespace
