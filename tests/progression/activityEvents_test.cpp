/*
 * Plays the activities that begin when the player gets into a special vehicle, in whole worlds
 * loaded by seed. A table row names the world, the vehicle, a shortcut to victory and the texts to
 * expect; visit() loads that world and brings the player to the vehicle, and getIn() seats him,
 * which starts the activity. Some tests then force an end and compare the streets with their state
 * before, others play on with simulated keys or by moving the vehicle. Further tests cover the
 * duel, the army's gate and the plane. Progress in the store outlasts a world, so tests that
 * repeat an activity reset it themselves.
 */
#include <cmath>
#include <glm/geometric.hpp>
#include <map>
#include <optional>
#include <set>

#include "avatar/characterInput.h"
#include "core/quests.h"
#include "heard.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/camera.h"
#include "platform/render/particleSystem.h"
#include "platform/widgets/text.h"
#include "police/copsManager.h"
#include "progression/events/ActivityEventManager.h"
#include "progression/events/cowboyManager.h"
#include "progression/events/moneyInstantiater.h"
#include "progression/events/racingLine.h"
#include "progression/events/zombieBomb.h"
#include "progression/moneyManager.h"
#include "robotPlayer.h"
#include "services/cameraProjectionChange.h"
#include "services/soundManager.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/trafficManager.h"
#include "traffic/zombieInput.h"
#include "ui/gameGUI.h"
#include "ui/pijlScript.h"
#include "vehicles/eventVehicleInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "vehicles/vehiclePhysics.h"
#include "world/building/armyBaseDoorTrigger.h"
#include "world/building/lightManagerNew.h"
#include "world/building/zombieBuilding.h"
#include "world/cells.h"
#include "world/generation/tilePicker.h"
#include "worldFixture.h"

using namespace game;

namespace {

struct Game {
    const char* name;
    int seed;  ///< of a world that has it
    const char* vehicle;
    Activity activity;
    // A plain function pointer, so the lambdas of the table can't capture and must reach
    // everything through the manager.
    void (*win)(ActivityEventManager&);  ///< does at once what takes the player a minute
    int points;                          ///< that this brings at least
    const char *title, *panel;           ///< what the player reads as it begins
    const char* won = "mission succeeded";
    const char* song = nullptr;  ///< of its own
    // Has to be in the store before the world is loaded. The contract depends on it: without these
    // entries the same tank brings only its points.
    std::map<std::string, int> stored = {};
};

// Tests pick rows by index (0 contract, 1 race, 2 fires, 3 robbery, 4 outbreak), so a new row
// belongs at the end.
const Game games[] = {
    {"tank contract",
     1,
     "tank",
     Activity::contract,
     [](ActivityEventManager& events) {
         // Ten is the number on its panel, so the contract is fulfilled by the count itself,
         // without succeedMission().
         for (int i = 0; i < 10; ++i) events.addCopDestroyedByTank();
     },
     200,
     "keep that tank",
     "0 * 10 ",
     "mission succeeded",
     nullptr,
     {{"selectedRarityPerson", 4}, {"selectedNumberPerson", 2}}},
    {"race", 1, "circuitCar", Activity::race,
     [](ActivityEventManager& events) {
         events.addScore(500);
         events.succeedMission();
     },
     500, "quick\nrace", "lap 1*3", "race done"},
    {"fires", 1, "fireFightTruck", Activity::fires,
     [](ActivityEventManager& events) {
         events.addScore(300);
         events.succeedMission();
     },
     300, "fire fighter", "0 0*6"},
    {"robbery", 2, "sportCop", Activity::robbery,
     [](ActivityEventManager& events) {
         for (auto* car : events.scene().all<driveTrafficCar>())
             if (car->isVluchtAuto) car->get<healthManager>()->setHealth(-1);
     },
     500, "bank robbery", "0 ", "mission succeeded", "bankRoberyTrack"},
    {"outbreak", 2, "zombieCar", Activity::outbreak,
     [](ActivityEventManager& events) {
         // Reaching forty isn't the end of an outbreak: its clock has to run out, and then the
         // count decides. The same clock without the forty loses it.
         for (int i = 0; i < 40; ++i) events.smashZombie();
         events.timeLeft = 0;
     },
     200, "zombie smasher", "0 0*40", "survived", "zombieMissionTrack"},
};

class ActivityEventsTest : public WorldTest {
protected:
    ActivityEventManager* events = nullptr;

    /// A run in a world that has this vehicle, and the player beside it.
    eventVehicleInput& visit(const Game& game) {
        loadWorld(game.seed);
        manager->startGame();
        scene().findTagged("thunder")->destroy();
        events = &find<ActivityEventManager>("activityEventManager");
        // The tank's own activity is Activity::tank; it becomes a contract only when he gets in.
        const Activity activity = game.activity == Activity::contract ? Activity::tank : game.activity;
        const Cell cell = placeOf(game.vehicle);
        // A cell is 8 units wide, and he starts 14 units further along z: cell (10, 5) puts him at
        // (80, 0.4, 54).
        car().setPosition(vec3(8 * cell.i, 0.4f, 8 * cell.j + 14));
        if (!until([&] { return vehicle(activity); }, 2))  // the dice bring some of them only now and then
            find<trafficManager>("trafficManager").placeGebiedItem(cell.i, cell.j, 0, game.vehicle, 1);
        // The tests work on a reference, so without a vehicle there is nothing to go on with.
        if (!vehicle(activity)) throw std::runtime_error("nobody has brought the " + std::string(game.vehicle));
        return *vehicle(activity);
    }
    std::string text(const char* name) { return widget(name).getInChildren<platform::Text>(true)->text; }
    // Changes vehicles at once, without the walk between them. The character is switched off by
    // hand, because the tests take an active one to mean that he is on foot.
    void getIn(eventVehicleInput& vehicle) {
        manager->exitCar();
        manager->enterCar(vehicle.object());
        manager->playerCharacter->setActive(false);
    }

    /// What a game must leave as it was.
    struct Streets {
        bool policeComes, starsShow, starsBlink, itemsShow, panelShows, arrowPoints;
        bool mayGetOut;
        // The comparison is exact, so the yaw is rounded to whole degrees: 44.9998 and 45 must
        // count as the same view.
        float timeScale, cameraYaw;
        bool operator==(const Streets&) const = default;
    };
    Streets streets() {
        const auto& police = find<copsManager>("copsManager");
        return {!police.disableCops,
                isShown("stars"),
                police.canBlink,
                isShown("itemObjectsGUI"),
                isShown("activityGuiObj"),
                bool(find<pijlScript>("targetArrow").lookatTarget),
                !find<gameGUI>("mainGui").zombieActive,
                engine.clock.scale(),
                std::round(scene().findTagged("MainCamera")->angles().y)};
    }

private:
    // Inactive vehicles are passed over, as they aren't in the streets. Null means that none has
    // come yet, which visit() waits on.
    eventVehicleInput* vehicle(Activity activity) {
        for (auto* one : scene().all<eventVehicleInput>())
            if (one->object().isActive() && one->activity == activity) return one;
        return nullptr;
    }
    // Picks the contents of each special tile until one brings this type. The draws come from a
    // Random of its own, so the search takes none from the engine. Without a match it returns a
    // default cell, where visit() can still place the vehicle itself.
    Cell placeOf(std::string_view type) {
        platform::Random draws;
        for (int i = 0; i < world->gridSizeX; ++i)
            for (int j = 0; j < world->gridSizeY; ++j)
                if (world->gebied(i, j) >= Area::firstSpecial)
                    for (const TileSpawn& spawn : pickTile(*world, i, j, {}, draws).spawns)
                        if (spawn.type == type) return {i, j};
        return {};
    }
};

// Runs parallel to endNames. The first entry must stay the victory, since the test treats index 0
// as won and all others as lost.
void (*const ends[])(const Game&, ActivityEventManager&, gameManager&) = {
    [](const Game& game, ActivityEventManager& events, gameManager&) { game.win(events); },
    [](const Game&, ActivityEventManager& events, gameManager&) { events.timeLeft = 0; },
    [](const Game&, ActivityEventManager& events, gameManager& run) {
        run.exitCar();
        // Ten would fulfil the contract if he still sat in the tank.
        for (int i = 0; i < 10; ++i) events.addCopDestroyedByTank();  // which he has left
    },
    [](const Game&, ActivityEventManager&, gameManager& run) {
        run.carPlayer->get<vehicleEnterWaterBehaviour>()->enteredWater();
    },
    [](const Game&, ActivityEventManager&, gameManager& run) { run.carPlayer->get<healthManager>()->setHealth(-1); },
};
constexpr const char* endNames[] = {"won", "out of time", "left half way", "in the sea", "wrecked"};

}  // namespace

TEST_F(ActivityEventsTest, AfterEachEndOfEachGameAllIsAsBefore) {
    Ears& ears = Ears::in(scene());
    std::optional<Streets> before;
    const auto expectAsBefore = [&] {
        // The waiting only gives things time to settle; the comparison after it is the one that
        // reports, with both states.
        until([&] { return streets() == before; }, 3);  // a new star blinks
        EXPECT_EQ(streets(), before);
    };
    for (const Game& game : games)
        for (size_t end = 0; end < std::size(ends); ++end) {
            SCOPED_TRACE(std::string(game.name) + ", " + endNames[end]);
            for (const auto& [key, value] : game.stored) store().set(key, value);
            for (int quest = 0; quest < 17; ++quest) store().set(keys::mainQuestProgress(quest), 1);  // no arrow
            eventVehicleInput& vehicle = visit(game);
            ears.forget();
            ASSERT_TRUE(until([&] { return isShown("stars"); }, 5));  // the first one blinks
            // Taken once, before the very first game, so all later ones are held against the same
            // state and small leftovers can't add up unnoticed.
            if (!before) before = streets();
            expectAsBefore();  // whatever ended the last run
            getIn(vehicle);
            EXPECT_EQ(text("eventTextObj"), game.title);
            ASSERT_TRUE(events->runs(game.activity));
            ASSERT_TRUE(until([&] { return isShown("activityGuiObj"); }, 20));
            ASSERT_TRUE(events->runs(game.activity)) << "it is over before it began";
            EXPECT_TRUE(until([&] { return engine.clock.scale() == 1; }, 3)) << "after its title";

            const bool isRace = game.activity == Activity::race;  // its place changes at any moment
            // The panel is the score, a space and the right text: "0" and "0*6" give "0 0*6". The
            // robbery has nothing on the right, hence its "0 " with a space at the end.
            EXPECT_EQ((isRace ? "" : text("activityScore") + " ") + text("activityRightText"), game.panel);
            EXPECT_EQ(isShown("activityClock"), !isRace);
            EXPECT_EQ(isShown("stars"), game.activity == Activity::contract) << "nobody else is after him";
            // The display is one ahead of timeLeft: with 59 left it reads 60.
            EXPECT_TRUE(isRace || text("activityTimer") == std::to_string(events->timeLeft + 1));
            EXPECT_TRUE(!game.song || ears.heard(game.song));
            const int score = manager->score, left = events->timeLeft;
            if (end == 0) {
                find<gameGUI>("mainGui").togglePause();
                seconds(4);
                // One second may still pass for a tick that was already under way; four would mean
                // that the pause is ignored.
                EXPECT_GE(events->timeLeft, left - 1) << "the clock runs while the player looks at the map";
                find<gameGUI>("mainGui").togglePause();
                // More than that one second has to go by now, so a late tick can't pass for a
                // running clock.
                ASSERT_TRUE(until([&] { return events->timeLeft < left - 1; }, 10)) << "it does not go on";
            }
            ends[end](game, *events, *manager);
            frames(2);
            if (manager->playerCharacter->isActive()) {
                // Leaving the car ends the race at once, while the other games wait for him to
                // come back.
                EXPECT_EQ(events->runs(game.activity), game.activity != Activity::race) << "only a race needs its car";
            }
            // Such a game would go on for as long as its clock does, so the clock is run out for
            // him.
            if (!until([&] { return !events->eventActive; }, 3)) events->timeLeft = 0;  // he may go on on foot
            EXPECT_TRUE(until([&] { return !events->eventActive; }, 3));
            if (!manager->isGameOver) {
                EXPECT_EQ(text("activityTimer"), end == 0 ? game.won : "mission failed");
                EXPECT_FALSE(isShown("activityClock"));
                // The sound must come with each defeat and must be missing after a victory.
                EXPECT_EQ(ears.heard("failMission"), end != 0);
            }
            if (end == 0) {
                EXPECT_TRUE(until([&] { return text("questNotyText").ends_with(" completed"); }, 3));
            }
            seconds(4);
            if (end == 0) {
                // Looked at after some seconds and only as a lower limit, because other points may
                // come in meanwhile.
                EXPECT_GE(manager->score, score + game.points);
            }
            // Some ends finish the whole run. Then there are no streets to compare here, and the
            // check after the next visit takes over.
            if (manager->isGameOver) {
                EXPECT_FALSE(isShown("activityGuiObj"));
            } else {
                expectAsBefore();
            }
        }
}

// Plays each game twice in the same world, so that whatever the first turn leaves on the panel or
// in the manager shows in the second.
TEST_F(ActivityEventsTest, TheNextOneOfARunShowsWhatTheFirstDid) {
    for (const Game& game : games) {
        for (const auto& [key, value] : game.stored) store().set(key, value);
        eventVehicleInput& vehicle = visit(game);
        vehicle.get<healthManager>()->isInvinsible = true;
        vehicle.get<platform::RigidBody>()->freeze();  // or he drives away from it
        for (const char* turn : {"the first", "the next"}) {
            SCOPED_TRACE(std::string(game.name) + ", " + turn);
            // The flag is set again by hand, because a vehicle that has already had its game would
            // not start another.
            vehicle.canActivateEvent = true;  // as in another one of its kind
            getIn(vehicle);
            const bool isRace = game.activity == Activity::race;
            EXPECT_TRUE(isRace || text("activityScore") + " " + text("activityRightText") == game.panel);
            ASSERT_TRUE(until([&] { return isShown("activityGuiObj"); }, 20));
            if (isRace) {  // he is the first each time
                // The car is frozen and can't race, so it is set down 90 units along the track,
                // ahead of rivals who have only just started.
                vehicle.object().setPosition(racingLine(events->targetPoints).at(90).middle + vec3(0, 0.5f, 0));
                EXPECT_TRUE(until([&] { return events->score == 500; }, 2)) << "he doesn't learn his place";
            } else {
                EXPECT_TRUE(isShown("activityClock"));
                EXPECT_EQ(text("activityTimer"), std::to_string(events->timeLeft + 1));
            }
            if (game.activity == Activity::outbreak) {
                EXPECT_TRUE(until([&] { return !scene().all<zombieInput>().empty(); }, 3)) << "nobody comes";
            }
            game.win(*events);
            ASSERT_TRUE(until([&] { return !isShown("activityGuiObj"); }, 10));
            // A wreck left over from this turn would stand in the way of the next.
            seconds(6);  // until wrecks are gone
        }
    }
}

TEST_F(ActivityEventsTest, ARunThatEndsInTheRaceCarIsPaidForItsPlace) {
    getIn(visit(games[1]));
    // The score of a race is the worth of his present place, so it is above 0 as soon as he has
    // one.
    ASSERT_TRUE(until([&] { return events->score > 0; }, 5));
    const int score = manager->score;
    seconds(1.5f);
    // A run normally pays for time as well; during a race the score must stand still.
    EXPECT_EQ(manager->score, score) << "he is paid for the time too";
    const int place = events->score;
    manager->gameOver(RunEnd::done);
    // Exactly the worth of his place is added, neither twice nor with anything on top.
    EXPECT_EQ(manager->score, score + place);
    EXPECT_FALSE(events->eventActive);
}

TEST_F(ActivityEventsTest, TheRaceForgivesWhoComesBackToItsTrack) {
    eventVehicleInput& mine = visit(games[1]);
    Ears& ears = Ears::in(scene());
    getIn(mine);
    const racingLine line(events->targetPoints);
    frames(2);
    const auto start = line.at(0);
    for (const auto& car : events->raceCars) {
        // The way ahead is the right side turned by a quarter: right (1, 0, 0) gives ahead (0, 0,
        // 1).
        const vec3 place = car->position() - start.middle, ahead(-start.right.z, 0, start.right.x);
        EXPECT_LT(glm::length(place), 9) << "he doesn't stand at the line";
        EXPECT_LT(std::abs(glm::dot(start.right, place)), racingLine::halfWidth);
        // A cosine of 0.9 allows about 26 degrees off the track's direction.
        EXPECT_GT(glm::dot(ahead, car->forward()), 0.9f);
        for (const auto& other : events->raceCars)
            EXPECT_TRUE(car == other || glm::distance(car->position(), other->position()) > 3);
    }
    EXPECT_TRUE(ears.heard("raceCount"));
    const auto grid = [&] {
        std::vector<vec3> places;
        for (const auto& car : events->raceCars) places.push_back(car->position());
        return places;
    };
    const std::vector<vec3> before = grid();
    seconds(0.7f);
    // Small movements are allowed, as the cars may still settle on their wheels during the
    // countdown.
    for (size_t i = 0; i < before.size(); ++i)
        EXPECT_LT(glm::distance(before[i], grid()[i]), 0.3f) << "he starts early";
    seconds(3.3f);
    mine.get<healthManager>()->isInvinsible = true;
    mine.get<platform::RigidBody>()->freeze();
    // The comparison yields the index: 1 if the player's car is the first, otherwise 0, so this is
    // a rival in either case.
    const SceneObject& racer = *events->raceCars[events->raceCars[0].get() == &mine.object()];
    float farthest = 0;  // that the racer gets from what he runs against, 6 units ahead
    vec3 ahead(0);
    // Holds the player's car over the track for a while and tells whether the race still runs. At
    // 0.5 he is on the track, at 60 he has left it. Meanwhile it records how far the rival gets
    // from the wall.
    const auto stay = [&](float height, float time) {
        mine.object().setPosition(line.at(60).middle + vec3(0, height, 0));
        for (float passed = 0; passed < time; passed += 0.5f, seconds(0.5f))
            farthest = std::max(farthest, glm::distance(racer.position(), ahead));
        return events->eventActive;
    };
    EXPECT_TRUE(stay(0.5f, 0.5f));
    EXPECT_EQ(events->score, 500) << "he is the first";

    SceneObject& wall = scene().make("wall");
    ahead = racer.position() + racer.forward() * 6.0f;
    wall.setPose(ahead, racer.rotation());
    wall.add<platform::BoxCollider>(vec3(4, 4, 1));
    // The call above measured from the origin, as the wall wasn't there yet, so that value is
    // dropped.
    farthest = 0;
    // Seven seconds away are forgiven, and half a second on the track starts the count anew. The
    // next seven are forgiven too, but four more without a return make eleven, which ends the
    // race.
    EXPECT_TRUE(stay(60, 7));
    EXPECT_TRUE(stay(0.5f, 0.5f));
    EXPECT_TRUE(stay(60, 7)) << "the first time still counts";
    EXPECT_FALSE(stay(60, 4));
    // He began 6 units from the middle of the wall, so he can only be 8 away after having moved
    // off from it.
    EXPECT_GT(farthest, 8) << "he never backs away from what he has run against";

    seconds(4);
    for (const auto& car : events->raceCars)
        EXPECT_LT(glm::length(car->get<platform::RigidBody>()->velocity()), 1) << "he drives on without a race";
    manager->exitCar();
    // A car of the finished race must not start another one when he gets into it again.
    manager->enterCar(*events->raceCars[0]);
    manager->playerCharacter->setActive(false);
    EXPECT_FALSE(events->eventActive) << "it begins anew";
}

/// So whoever keeps up with them does too.
TEST_F(ActivityEventsTest, TheLastOfTheRaceStillComesHome) {
    visit(games[1]);
    SceneObject& mine = *events->raceCars.front();
    const SceneObject& last = *events->raceCars.back();
    getIn(*mine.get<eventVehicleInput>());
    const racingLine line(events->targetPoints);
    mine.get<platform::RigidBody>()->freeze();
    // Frozen beside the start, he takes no part, so the race runs its course among the others.
    mine.setPosition(line.placeAt(0, 20));
    float way = 0;
    const auto isOver = [&] {
        // follow() needs the last result to find the next one. The way keeps growing past the end
        // of a lap, which is why it can be compared with three lengths below.
        way = line.follow(way, last.position());
        return !events->eventActive;
    };
    EXPECT_TRUE(until(isOver, 150));
    EXPECT_GT(way, 3 * line.length());
}

/// The ruin is as it was when they are gone.
TEST_F(ActivityEventsTest, ZombiesComeOutOfTheRuinWhileBarrelsFall) {
    eventVehicleInput& truck = visit(games[4]);
    truck.object().setRotation(platform::yawRotation(truck.object().angles().y + 90));
    getIn(truck);
    truck.get<platform::RigidBody>()->freeze();  // or it drives off, and the ruin is taken down
    truck.get<healthManager>()->isInvinsible = true;
    const auto ruins = scene().all<zombieBuilding>();
    // A world may hold several ruins, but only the active one stands in the streets.
    const auto found = std::ranges::find_if(ruins, [](const auto* one) { return one->object().isActive(); });
    ASSERT_NE(found, ruins.end());
    const zombieBuilding& ruin = **found;
    // Counts active zombies only, so those that are switched off don't pass for somebody coming
    // out.
    const auto out = [&] {
        std::vector<const platform::SceneObject*> all;
        for (const auto* one : scene().all<zombieInput>())
            if (one->object().isActive()) all.push_back(&one->object());
        return all;
    };
    // Taken while the outbreak is already running, so at the end the mood must be a different one.
    const auto light = find<lightManagerNew>("lightPivot").mood;
    EXPECT_TRUE(light);
    EXPECT_TRUE(ruin.eventActive);
    // Nobody may come in the first 11 seconds, and the first must be there within the 8 after
    // them.
    seconds(11);
    EXPECT_TRUE(out().empty()) << "they come before he is ready";
    EXPECT_TRUE(scene().all<zombieBomb>().empty());
    ASSERT_TRUE(until([&] { return !out().empty(); }, 8));
    // They run against the ruin's forward direction, give or take some 26 degrees.
    EXPECT_LT(glm::dot(out().front()->forward(), ruin.object().forward()), -0.9f) << "they don't run into the garden";
    // Barrels are told apart by their x alone, which is enough to show that they don't all fall on
    // one spot.
    std::set<float> places;  // where barrels fall
    float largest = 0;       // mark on the ground: it grows until one strikes
    bool flashes = false;    // the ruin
    // The flash is short, so it is looked for after every single frame and remembered.
    for (int i = 0; i < 480; ++i, frames(1), flashes |= ruin.activeBuildingColorObject->isActive())
        for (const zombieBomb* bomb : scene().all<zombieBomb>()) {
            places.insert(bomb->object().position().x);
            largest = std::max(largest, bomb->targetMark->localScale().x);
        }
    EXPECT_GT(places.size(), 3u);
    EXPECT_GT(largest, 0.9f);
    EXPECT_TRUE(flashes);
    EXPECT_GT(out().size(), 5u);
    events->smashZombie();
    // One zombie is worth 5 points and counts as one of forty; all forty make the 200 points of
    // the table.
    EXPECT_EQ(text("activityScore") + " " + text("activityRightText"), "5 1*40");
    events->timeLeft = 0;
    seconds(2);
    EXPECT_TRUE(out().empty());
    EXPECT_FALSE(ruin.eventActive);
    EXPECT_NE(find<lightManagerNew>("lightPivot").mood, light);
}

/// The hint to get out slows time until he does.
TEST_F(ActivityEventsTest, NobodyIsToldToGetOutAmongZombies) {
    eventVehicleInput& truck = visit(games[4]);
    getIn(truck);
    seconds(3);  // the title
    find<gameGUI>("mainGui").almostWrecked();
    SceneObject& eye = *scene().findTagged("MainCamera");
    const bool before = eye.get<platform::Camera>()->orthographic;
    auto& views = *eye.get<cameraProjectionChange>();
    // Everything that could hold the view in place is cleared first, so that only the outbreak
    // itself can keep changeView() from turning it.
    views.alwaysAV = false;  // he has fixed no view
    store().set("angleView", 0);
    views.changeView();
    seconds(2);
    // The hint would show in the clock, as it slows time; a scale of 1 means that it didn't come.
    EXPECT_EQ(engine.clock.scale(), 1);
    EXPECT_EQ(eye.get<platform::Camera>()->orthographic, before) << "the view turns in the middle of the fight";
}

/// Drives as somebody who knows the circuit: he looks well ahead, lifts his foot in time and seldom brakes.
TEST_F(ActivityEventsTest, TheRaceCanBeWonByKeys) {
    for (int seed : {1, 3, 12}) {
        SCOPED_TRACE(seed);
        // The rows are constant, so a copy carries the other seed.
        Game race = games[1];
        race.seed = seed;
        eventVehicleInput& mine = visit(race);
        getIn(mine);
        const racingLine line(events->targetPoints);
        // Sends a press or a release only when the key changes, so a key held over many frames is
        // pressed once.
        const auto hold = [&](platform::Key key, bool on) {
            if (engine.input.isHeld(key) != on) on ? engine.input.pressKey(key) : engine.input.releaseKey(key);
        };
        std::map<const platform::SceneObject*, float> others;  // how far they are
        for (const auto& car : events->raceCars)
            if (car.get() != &mine.object()) others[car.get()] = 0;
        float way = 0;
        EXPECT_TRUE(until(
            [&] {
                for (auto& [car, his] : others) his = line.follow(his, car->position());
                // He looks further ahead the faster he drives: at a speed of 20 it is 5.5 + 9 =
                // 14.5 units. This still uses the way of the last frame, which is renewed just
                // below.
                const float speed = mine.get<vehiclePhysics>()->speed(), ahead = way + 5.5f + 0.45f * speed;
                way = line.follow(way, mine.object().position());
                const vec3 to = line.placeAt(ahead, line.at(ahead).aside) - mine.object().position();
                const float off = platform::angleBetween(mine.object().angles().y, platform::yawOf(to));
                // The speed is read a fifth of a second ahead, 4 units at a speed of 20, so he
                // slows down before the bend and not in it.
                const float wanted = line.at(way + 0.2f * speed).speed;
                // Between the two limits he rolls: where 20 is wanted, he speeds up below 19 and
                // brakes above 26.
                hold(platform::Key::upArrow, speed < 0.95f * wanted);
                hold(platform::Key::downArrow, speed > 1.3f * wanted);
                // Within 5 degrees he steers neither way, or he would sway from side to side.
                hold(platform::Key::leftArrow, off < -5);
                hold(platform::Key::rightArrow, off > 5);
                return !events->eventActive;
            },
            120));
        engine.input.loseFocus();  // takes the hands off the keys
        // At least three rivals must have driven half of the three laps, or the victory would only
        // show that they got stuck.
        EXPECT_GE(std::ranges::count_if(others, [&](const auto& one) { return one.second > 1.5f * line.length(); }), 3)
            << "nobody races him";
        EXPECT_EQ(store().getInt("mainQuestProgress1"), 1);
        // Otherwise the victory in this world would count for the next one as well.
        store().set("mainQuestProgress1", 0);
    }
}

TEST_F(ActivityEventsTest, ADuelIsFoughtOnFootAndOnce) {
    store().set("selectedRarityPerson", 1);
    store().set("selectedNumberPerson", 1);
    loadWorld(1);
    manager->startGame();
    auto& duels = *find<moneyManager>("moneyManager").get<cowboyManager>();
    Ears& ears = Ears::in(scene());
    // Reports a cowboy on the very cell where the player is, and tells a second later whether the
    // duel has begun.
    const auto cowboyComes = [&] {
        const Cell place = cellAt(manager->controlled()->position());
        duels.onSpawn({.kind = TileSpawn::cowboy, .i = place.i, .j = place.j});
        seconds(1);
        return manager->playerCharacter->get<characterInput>()->cowboyEvent;
    };
    EXPECT_FALSE(cowboyComes()) << "he challenges a car";
    manager->exitCar();
    seconds(1);  // nothing hurts him
    // Kept from before the duel, which turns him by a quarter to one side or the other.
    const float yaw = manager->playerCharacter->angles().y;
    EXPECT_TRUE(cowboyComes());
    EXPECT_NEAR(std::abs(platform::angleBetween(yaw, manager->playerCharacter->angles().y)), 90, 5)
        << "he doesn't stand sideways";
    auto& player = *manager->playerCharacter->get<characterInput>();
    // A hit takes control from him in the middle of the duel; further down he must have it back.
    player.hitByVehicle();  // on that road
    EXPECT_TRUE(player.characterDisabled);
    EXPECT_EQ(text("eventTextObj"), "cowboy standoff");
    EXPECT_TRUE(ears.heard("westernShort"));
    EXPECT_TRUE(find<copsManager>("copsManager").disableCops) << "the police disturb them";
    seconds(6);
    EXPECT_TRUE(ears.heard("westernShot"));
    EXPECT_EQ(text("questNotyText"), "cowboy standoff completed");
    EXPECT_FALSE(player.characterDisabled) << "he never gets up";
    EXPECT_EQ(store().getInt("mainQuestProgress14"), 1);
    EXPECT_FALSE(player.cowboyEvent);
    EXPECT_FALSE(find<copsManager>("copsManager").disableCops);
    // Asked on foot once more, so this time only the finished duel can be the reason.
    EXPECT_FALSE(cowboyComes()) << "he is dead";
}

/// They burn all over the industry, some of it on the other side of a river.
TEST_F(ActivityEventsTest, EachFireIsWithinReachOfTheLastOne) {
    for (const int draws : {1, 2, 3}) {
        eventVehicleInput& truck = visit(games[2]);
        const vec3 begin = truck.object().position();
        auto& places = events->firePositionsList;
        // Three places lie 3000 units away and twelve in a row of 25-unit steps, up to 300. The
        // near ones are more than the six that a game needs, so no far one has to be chosen.
        places.assign(3, begin + vec3(3000, 0, 0));
        for (int i = 1; i <= 12; ++i) places.push_back(begin + vec3(0, 0, 25.0f * static_cast<float>(i)));
        // Reseeded just before he gets in, because the fires are chosen then; each round tries
        // another choice.
        engine.random.reseed(draws);
        getIn(truck);
        ASSERT_TRUE(events->runs(Activity::fires));
        for (const auto* flames : scene().all<platform::ParticleSystem>())
            EXPECT_LT(flames->object().position().x, begin.x + 2000) << "on the way there the engine loses it";
    }
}

TEST_F(ActivityEventsTest, TheFireEngineFindsAndQuenchesSixFires) {
    eventVehicleInput& truck = visit(games[2]);
    truck.get<healthManager>()->isInvinsible = true;  // it is thrown about on heaps and cranes
    getIn(truck);
    const auto& water = *truck.object().findTagged("waterCanon")->getInChildren<platform::ParticleSystem>();
    EXPECT_FALSE(water.emitting) << "far from any fire";
    bool hasSprayed = false;
    // Begins at the lowest possible cosine, so the first measurement replaces it.
    float straightest = -1;  // the jet's way to the fire, as a cosine
    std::set<int> places;
    std::set<std::string> progress;  // that he reads
    int points = 0;                  // before the last one is out
    platform::Ref<platform::SceneObject> last;
    EXPECT_TRUE(until(
        [&] {
            // Nothing is pointed at once the last fire is out, so the last known one is kept for
            // the checks at the end.
            platform::SceneObject* fire = find<pijlScript>("targetArrow").lookatTarget;
            if (fire) last = fire;
            // Makes one number of both coordinates, so the same fire counts once: x 120 and z 340
            // give 1200340.
            if (fire) places.insert(static_cast<int>(fire->position().x * 10000 + fire->position().z));
            // Sets the truck down at the fire in each frame, so this tests the quenching and not
            // the drive.
            if (fire) truck.object().setPosition(fire->position() + vec3(0, 1, 0));
            hasSprayed |= water.emitting;
            if (events->eventActive) progress.insert(text("activityRightText"));
            points = std::max(points, events->score);
            if (fire && water.emitting) {
                // Heights are left out, as the jet only has to point the right way on the map.
                const vec3 way = platform::normalized(platform::level(fire->position() - water.object().position()));
                straightest = std::max(straightest, glm::dot(water.object().forward(), way));
            }
            return !events->eventActive;
        },
        40));
    EXPECT_TRUE(hasSprayed);
    EXPECT_EQ(places.size(), 6u);
    // Five fires at 50 points; the sixth ends the game, whose row asks for 300.
    EXPECT_EQ(points, 250);
    // "6*6" is never read, because the game is over with the last fire.
    EXPECT_EQ(progress, (std::set<std::string>{"0*6", "1*6", "2*6", "3*6", "4*6", "5*6"}));
    // A cosine of 0.8 is about 37 degrees.
    EXPECT_GT(straightest, 0.8f) << "it sprays elsewhere";
    EXPECT_FALSE(water.emitting) << "nothing burns any more";
    ASSERT_TRUE(last && last->isActive()) << "its last smoke vanishes in sight";
    EXPECT_FALSE(last->getInChildren<platform::ParticleSystem>()->particles().empty());
    EXPECT_EQ(store().getInt("mainQuestProgress5"), 1) << events->timeLeft << " s were left";
}

/// Who drives well puts them out in eight worlds of ten.
TEST_F(ActivityEventsTest, TheFiresCanBeWonByKeys) {
    int won = 0;
    // The row's seed is the counter: it begins at 1, so six worlds are played, and half of them
    // must be won.
    for (Game game = games[2]; game.seed <= 6; ++game.seed) {
        getIn(visit(game));
        RobotPlayer robot(engine);
        robot.followsArrow = true;
        // The comma lets the robot act in every frame before the end is asked for.
        until([&] { return robot.play(), !events->eventActive; }, 70);
        // Keys still held would go on steering in the next world.
        robot.letGo();
        won += store().getInt("mainQuestProgress5");
        store().set("mainQuestProgress5", 0);
    }
    EXPECT_GE(won, 3);
}

TEST_F(ActivityEventsTest, AGameIsLostWithTheVehicleThatItNeeds) {
    for (const Game& game : {games[0], games[2], games[4]}) {
        for (const auto& [key, value] : game.stored) store().set(key, value);
        eventVehicleInput& vehicle = visit(game);
        getIn(vehicle);
        ASSERT_TRUE(events->runs(game.activity));
        // Getting out alone doesn't end these games, so what ends them below is the loss of the
        // vehicle.
        manager->exitCar();
        vehicle.object().setActive(false);  // the sea has closed over it
        frames(2);
        EXPECT_FALSE(events->eventActive) << game.name;
    }
}

/// Only one character makes a contract of it.
TEST_F(ActivityEventsTest, WhoeverTakesATankIsPaidForItAtOnce) {
    // The entries of the row are left out of the store on purpose, so the tank brings its points
    // and title but no game.
    eventVehicleInput& tank = visit(games[0]);
    const int score = manager->score;
    getIn(tank);
    frames(2);
    EXPECT_GE(manager->score, score + gameManager::tankPoints);
    EXPECT_EQ(text("eventTextObj"), "thats a tank");
    EXPECT_FALSE(events->eventActive);
    EXPECT_TRUE(until([&] { return text("questNotyText") == "thats a tank completed"; }, 5));
}

TEST_F(ActivityEventsTest, TheArmysGateOpensForTheTankAndBreaksUnderOthers) {
    eventVehicleInput& tank = visit(games[0]);
    const auto* gate = scene().all<armyBaseDoorTrigger>().front();
    const platform::SceneObject& wing = *gate->scharnier->findNamed("wing");
    const auto comeFrom = [&](platform::SceneObject& vehicle, float distance, float speed) {
        const vec3 ahead = gate->object().forward();
        // In the gate's own space: 2 units to the side, the given distance before it, and heading
        // through it.
        vehicle.setPose(gate->object().toWorld({2, 0.4f, -distance}), platform::yawRotation(gate->object().angles().y));
        vehicle.get<platform::RigidBody>()->setVelocity(ahead * speed);
    };
    // From 6 units away at a speed of 15 he is at the gate in 0.4 seconds.
    comeFrom(car(), 6, 15);
    EXPECT_TRUE(until([&] { return !wing.isActive(); }, 2)) << "it is a wall";
    EXPECT_FALSE(gate->isOpen) << "it opens for everybody";
    // He started at z -6 in the gate's space, so beyond 2 he has passed through it.
    EXPECT_TRUE(until([&] { return gate->object().toLocal(car().position()).z > 2; }, 2)) << "he is stopped";
    car().setPosition(car().position() + vec3(0, 0, 20));
    car().get<platform::RigidBody>()->freeze();  // or he drives on, and the base is taken down behind him
    // The tank stands still 9 units off, so the gate has to open by itself and can't have been
    // rammed.
    comeFrom(tank.object(), 9, 0);
    const auto turned = [&] {
        return std::abs(platform::angleBetween(gate->scharnier->angles().y, gate->object().angles().y));
    };
    // A degree less than a right angle, as the hinge need not end at exactly 90.
    EXPECT_TRUE(until([&] { return turned() > 89; }, 8));
}

TEST_F(ActivityEventsTest, WhoeverSitsDownInAPlaneIsAPilot) {
    const std::string progress = "mainQuestProgress" + std::to_string(mainQuests::pilot);
    startRun(7);
    SceneObject* plane =
        scene().spawn(engine.resources.load("gebieden/airportItems/smallPlane"), car().position() + vec3(0, 1.4f, 9));
    // Shows that the plane's mere presence earns nothing, only sitting down in it.
    EXPECT_EQ(store().getInt(progress), 0);
    manager->exitCar();
    manager->enterCar(*plane);
    EXPECT_EQ(store().getInt(progress), 1);
}

TEST_F(ActivityEventsTest, TheRobbersAreCaughtInTheSeaOrByTakingTheirCar) {
    for (const bool isTaken : {true, false}) {
        // The first way of catching them must not answer for the second.
        store().set("mainQuestProgress4", 0);
        getIn(visit(games[3]));
        const auto drivers = scene().all<driveTrafficCar>();
        const auto robbers = std::ranges::find_if(drivers, &driveTrafficCar::isVluchtAuto);
        ASSERT_NE(robbers, drivers.end());
        SceneObject& getaway = (*robbers)->object();
        ASSERT_FALSE(store().getInt("mainQuestProgress4"));
        if (isTaken) {
            manager->exitCar();
            manager->enterCar(getaway);
        } else {
            // Called directly, which spares the chase to the shore.
            getaway.get<vehicleEnterWaterBehaviour>()->enteredWater();
        }
        EXPECT_TRUE(until([&] { return store().getInt("mainQuestProgress4") == 1; }, 8)) << isTaken;
    }
}

/// Whoever follows the arrow and drives into the robbers again and again is to stop them at the second try at the
/// latest.
TEST_F(ActivityEventsTest, TheRobbersCanBeWrecked) {
    int won = 0;
    // Six worlds are at hand and two victories are enough, so up to four may be lost.
    for (int seed : {9, 12, 14, 20, 22, 23}) {  // in some worlds they get away
        if (won == 2) break;
        Game robbery = games[3];
        robbery.seed = seed;
        eventVehicleInput& mine = visit(robbery);
        // He rams them again and again, and his own car must outlast that.
        mine.get<healthManager>()->isInvinsible = true;
        getIn(mine);
        EXPECT_TRUE(mine.object().findTagged("sirene")) << "nobody hears him come";
        RobotPlayer driver(engine);
        driver.followsArrow = true;
        size_t bags = 0, thrown = 0;
        until(
            [&] {
                const size_t now = scene().all<moneyInstantiater>().size();
                // Counts the frames in which there are more bags than in the one before: 0, 1, 1,
                // 2, 1 adds two. Bags that vanish don't lower it.
                thrown += now > std::exchange(bags, now);
                return driver.play(), !events->eventActive;
            },
            110);
        EXPECT_GT(thrown, 2u) << "they throw away no more of their loot";
        driver.letGo();
        won += store().getInt("mainQuestProgress4");
        store().set("mainQuestProgress4", 0);
    }
    // The loop stops at the second victory, so the number can't be higher.
    EXPECT_EQ(won, 2);
}
