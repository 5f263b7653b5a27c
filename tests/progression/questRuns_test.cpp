/*
 * Lets a robot play real runs to check quests that are fulfilled by driving: a taxi ride, garbage,
 * a fuel tanker and a trip around the world. Most tests start a run with begin(), may change
 * vehicles, and then call drive(), which steers until the stored progress of the quest rises, the
 * game is over or time runs out. Where success depends on the streets or on chance, a test starts
 * several runs and is content with one that succeeds.
 */
#include <glm/geometric.hpp>

#include "core/keys.h"
#include "core/quests.h"
#include "police/copsManager.h"
#include "progression/questManager.h"
#include "progression/trashManager.h"
#include "traffic/peasantInput.h"
#include "traffic/peasantManager.h"
#include "traffic/trafficManager.h"
#include "ui/pijlScript.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleBumber.h"
#include "world/cells.h"
#include "worldFixture.h"

using namespace game;

namespace {

constexpr int garbageTruck = 11;

/// Quests that are fulfilled on the way, done as a player does them: whatever they need must come by itself.
class QuestRuns : public WorldTest {
protected:
    void begin(int rarity, int number, int seed = 1) {
        // The choice of car has to be in the store before startRun(), and the scene's objects are
        // looked up after it. Without police and damage a run does not end early for reasons that
        // the quest has nothing to do with.
        store().set(keys::selectedRarity, rarity);
        store().set(keys::selectedNumber, number);
        startRun(seed);
        find<copsManager>("copsManager").disableCops = true;
        car().get<healthManager>()->isInvinsible = true;
    }
    /// As if the player had taken one off the street.
    void takeTaxi() {
        for (const TrafficZone& zone : find<trafficManager>("trafficManager").levelZones)
            for (SceneObject* taxi : zone.trafficList) {
                if (taxi->get<vehicleBumber>()->vehicleType != "taxi") continue;
                // The taxi takes over the place and direction of the player's car, which is moved
                // away first so that the two do not stand inside each other when the taxi becomes
                // active.
                taxi->setPose(car().position(), car().rotation());
                car().setPosition({0, 0, 0});
                taxi->setActive(true);
                manager->exitCar();
                manager->enterCar(*taxi);
                manager->playerCharacter->setActive(false);
                // begin() protected only the car that the run started with, so the new one needs
                // the same.
                taxi->get<healthManager>()->isInvinsible = true;
                return;
            }
        // FAIL() returns from this function only, and only works in one that returns void; the
        // calling test goes on.
        FAIL() << "no taxi in the streets";
    }
    int done(int quest) { return store().getInt("mainQuestProgress" + std::to_string(quest)); }

    /// Drives to whatever `goal` finds, and on along the streets while that is nothing. Never into the next run, where
    /// all that the test knows is gone.
    template <class Goal>
    bool drive(int quest, Goal&& goal, float atMost = 400) {
        RobotPlayer robot(engine);
        // Progress stays in the store from one run to the next within a test, so a rise is what
        // counts, not a certain value.
        const int before = done(quest);
        until(
            [&] {
                // Asked again on each turn, because the goal may appear, move or vanish while the
                // robot drives.
                SceneObject* there = goal();
                robot.prey = there;
                // Only a goal nearer than 45 is followed by the arrow. Otherwise the arrow's
                // target is cleared, so that it does not keep pointing at something that is gone.
                robot.followsArrow = there && glm::distance(there->position(), car().position()) < 45;
                find<pijlScript>("targetArrow").lookatTarget = robot.followsArrow ? there : nullptr;
                robot.play();
                return done(quest) > before || manager->isGameOver;
            },
            atMost);
        robot.letGo();
        // A run that ended or took too long without progress gives false, which lets callers try
        // again.
        return done(quest) > before;
    }
};

/// The robot knows no way round a river, and only one ride in four needs none: so it soon tries another passenger.
/// In this world its street leads through the town, where people wait.
TEST_F(QuestRuns, APassengerCallsTheTaxiAndPaysWhereHeWantsToGo) {
    bool hasPaid = false;
    for (int rides = 0; rides < 24 && !hasPaid; ++rides) {
        begin(keys::common, 0, 2);
        takeTaxi();
        // Each ride starts from the same seed, 2. Reseeding after the start gives every attempt
        // its own chances from there on.
        engine.random.reseed(rides);
        auto& quests = find<questManager>("questManager");
        SceneObject& ahead = scene().make("where the arrow points");
        // Works in two stages: first the waiting passenger is the goal, then, once he is aboard, a
        // marker that is moved along with the car. It stays 40 ahead in the direction of the
        // taxi's arrow, within the 45 at which drive() follows it.
        const auto goal = [&]() -> SceneObject* {
            if (!quests.isTransportingTaxi) return find<peasantManager>("peasantManager").activeTaxiPeasant;
            ahead.setPosition(car().position() + quests.taxiArrow->object().forward() * 40.0f);
            return &ahead;
        };
        hasPaid = drive(17, goal, 50);
    }
    EXPECT_TRUE(hasPaid);
}

TEST_F(QuestRuns, AnotherPassengerWaitsWhenOneWasLeftBehind) {
    begin(keys::common, 0);
    takeTaxi();
    peasantManager& people = find<peasantManager>("peasantManager");
    const Cell here = cellAt(car().position());
    // Two cells away from where the taxi stood at the start; the taxi is not driven in this test,
    // so the place stays right.
    const auto bringOne = [&] { people.placePeasant(here.i + 2, here.j, 0, 100, 0); };
    bringOne();
    for (int passenger = 0; passenger < 3; ++passenger) {
        ASSERT_TRUE(people.activeTaxiPeasant) << passenger;
        // Hiding him stands for driving off without him. The game has to notice this by itself
        // within the next frames.
        people.activeTaxiPeasant->setActive(false);
        frames(2);
        EXPECT_FALSE(people.taxiPeasantCircle->isActive()) << "it marks nobody";
        // Two are brought so that the count below can show that only one of them becomes the
        // passenger.
        bringOne();
        bringOne();
        frames(1);
        ASSERT_TRUE(people.activeTaxiPeasant && people.activeTaxiPeasant->isActive()) << passenger;
        EXPECT_EQ(std::ranges::count_if(scene().all<peasantInput>(), &peasantInput::isTaxiPeasant), 1);
    }
    manager->exitCar();
    for (auto* pedestrian : scene().all<peasantInput>()) pedestrian->object().setActive(false);
    for (int n = 0; n < 10; ++n) bringOne();
    // none_of is true for an empty list, so there must be people for the next check to mean
    // anything.
    EXPECT_FALSE(scene().all<peasantInput>().empty());
    EXPECT_TRUE(std::ranges::none_of(scene().all<peasantInput>(), &peasantInput::isTaxiPeasant)) << "no taxi is near";
}

TEST_F(QuestRuns, GarbageLiesOnTheWayOfWhoCollectsIt) {
    bool isCollected = false;
    for (int attempt = 0; attempt < 5 && !isCollected; ++attempt) {  // a river may lie between
        begin(keys::rare, garbageTruck);
        engine.random.reseed(attempt);
        isCollected = drive(18, [&]() -> SceneObject* {
            // Garbage that is not active counts as none, and the robot keeps to the streets until
            // some appears.
            SceneObject* garbage = find<trashManager>("moneyManager").instantiatedTrash;
            return garbage && garbage->isActive() ? garbage : nullptr;
        });
    }
    EXPECT_TRUE(isCollected);
}

TEST_F(QuestRuns, AFuelTankerComesAlongAndPaysWhoDaresToDriveIt) {
    begin(keys::common, 0);
    healthManager* tanker = nullptr;
    RobotPlayer robot(engine);
    ASSERT_TRUE(until(
        [&] {
            robot.play();
            for (auto* vehicle : scene().all<healthManager>())
                if (vehicle->tanker) tanker = vehicle;
            return tanker != nullptr;
        },
        400));
    manager->exitCar();
    manager->enterCar(tanker->object());
    manager->playerCharacter->setActive(false);
    tanker->isInvinsible = true;
    // A short ride that is broken off. If its four seconds still counted, the next ride would be
    // finished too early for the check at the end.
    seconds(4);
    manager->exitCar();
    frames(2);
    manager->enterCar(tanker->object());
    manager->playerCharacter->setActive(false);
    // From here on this name hides the fixture's begin() within the test.
    const double begin = engine.clock.now();
    EXPECT_TRUE(drive(
        22, [] { return nullptr; }, 35));
    EXPECT_GT(engine.clock.now() - begin, 29) << "in one go";
}

TEST_F(QuestRuns, WhoLeavesOverOneEdgeAndPassesHisStartHasBeenAroundTheWorld) {
    startRun(7);
    car().get<healthManager>()->isInvinsible = true;
    frames(5);
    const vec3 start = car().position();
    const auto goTo = [&](float x) {
        car().setPosition({x, 3, start.z});
        frames(3);
    };
    // Puts the car beyond the edge in x; the game has to bring it in again on the other side.
    goTo(static_cast<float>(cellSize * (world->gridSizeX - world->gridSizeCar + 1)));
    EXPECT_LT(car().position().x, 400) << "came in on the other side";
    EXPECT_EQ(done(mainQuests::aroundTheWorld), 0);
    // Crossing the edge alone was not enough: the quest is done once the car is past the x where
    // it started, here by 40.
    goTo(start.x + 40);
    EXPECT_EQ(done(mainQuests::aroundTheWorld), 1);
}

}  // namespace
