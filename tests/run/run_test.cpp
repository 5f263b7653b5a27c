/*
 * Plays the whole game scene through taps, keys and calls to the manager, and reads the outcome
 * from widgets, the clock, the sound volume and the store. Run loads the main screen before each
 * test; most tests then call start, let time pass and end the run or load the scene again. The
 * store outlives such a load, which is how best scores, coins and settings are followed from one
 * run to the next. The traffic lights are the exception and need just an engine and a manager.
 */
#include <cmath>
#include <functional>
#include <sstream>

#include "core/deeds.h"
#include "core/keys.h"
#include "core/moments.h"
#include "core/purse.h"
#include "core/quests.h"
#include "emptyStreets.h"
#include "gameFixture.h"
#include "platform/audio/audioSource.h"
#include "platform/render/camera.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/text.h"
#include "police/copsManager.h"
#include "progression/events/ActivityEventManager.h"
#include "progression/moneyManager.h"
#include "progression/moneyTrigger.h"
#include "progression/pickupManager.h"
#include "progression/questBook.h"
#include "progression/questManager.h"
#include "run/gameManager.h"
#include "run/playerHearts.h"
#include "services/cameraScript.h"
#include "services/sharedSettings.h"
#include "services/soundManager.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/trafficManager.h"
#include "ui/gameGUI.h"
#include "ui/pointGui.h"
#include "ui/purseCounter.h"
#include "vehicles/drivingInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/rollingHubcap.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "world/building/thunderCloud.h"

using platform::Key;

namespace {

// The helpers look their objects up anew on each call, so they still fit after the scene has been
// loaded again; a reference kept across a load may not.
class Run : public GameTest {
protected:
    void SetUp() override { loadMainScreen(); }

    game::gameManager& manager() { return find<game::gameManager>("gameManager"); }
    game::gameGUI& gui() { return find<game::gameGUI>("mainGui"); }
    game::healthManager& car() { return *manager().carPlayer->get<game::healthManager>(); }
    void start() {
        manager().startGame();
        frames(1);
        // A failed assertion leaves only this helper, not the test that called it; the test goes
        // on with a run that hasn't begun.
        ASSERT_TRUE(manager().isGameStarted);
    }
};

TEST_F(Run, FromATapToGameOverAndAgain) {
    EXPECT_EQ(gui().gamePhase, game::Phase::waiting);
    tap(0.5f, 0.4f);
    EXPECT_TRUE(manager().isGameStarted);
    EXPECT_EQ(gui().gamePhase, game::Phase::playing);
    EXPECT_TRUE(isShown("itemObjectsGUI"));
    seconds(3);
    const int score = manager().score;
    EXPECT_GE(score, 2);

    // Health below zero ends the run within the call, whereas exactly zero leaves it a short
    // delay.
    car().setHealth(-1);
    EXPECT_TRUE(manager().isGameOver);
    EXPECT_TRUE(until([&] { return isShown("bestText"); }));
    EXPECT_EQ(store().getInt("bestScore"), manager().score);
    EXPECT_FLOAT_EQ(engine.clock.scale(), 1);

    EXPECT_FALSE(isShown("itemObjectsGUI"));
    // Measured before the key is pressed, since the volume has to drop below half of it within 0.4
    // s.
    const float loud = engine.audio.volume.value();
    press(Key::escape);
    seconds(0.4f);
    EXPECT_LT(engine.audio.volume.value(), loud / 2) << "the old run fades";
    EXPECT_TRUE(until([&] { return gui().gamePhase == game::Phase::waiting; }));
    EXPECT_EQ(manager().score, 0);
    EXPECT_GE(manager().bestScore, score);
    seconds(1);
    tap(0.5f, 0.4f);
    EXPECT_TRUE(manager().isGameStarted);

    // The new run is seconds old at most, so its score lies below the stored best, and ending it
    // must not overwrite that.
    const int best = store().getInt("bestScore");
    manager().gameOver(game::RunEnd::done);
    EXPECT_EQ(store().getInt("bestScore"), best) << "a worse run leaves it";
}

/// Whatever the player has had, done and suffered ends with his run.
TEST_F(Run, TheNextOneBeginsLikeTheFirst) {
    // Starts a run, lets 1 s pass and writes its state into one string, so that two runs can be
    // compared at once. What wavers a little is made coarse: points count as below 20 or not,
    // health and volume are rounded to tenths.
    const auto portrait = [&] {
        start();
        seconds(1);
        const game::gameManager& run = manager();
        const auto& seen = find<game::cameraScript>("MainCamera").get<platform::Camera>()->effects;
        const auto& held = find<game::pickupManager>("pickupManager");
        std::ostringstream all;
        all << "no points yet " << (run.score < 20) << ", stars " << find<game::copsManager>("copsManager").currentLevel
            << " " << run.currentCopLevel << ", aliens " << run.alienActive << ", struck " << run.electrified
            << ", bus used " << run.hasUsedBB << ", drives " << run.isInVehicle() << ", hearts "
            << find<game::playerHearts>("gameManager").currentHealth << ", health "
            << std::lround(10.0f * car().currentHealth / car().maxHealth) << ", time " << engine.clock.scale()
            << ", view " << seen.vignette.on << seen.grade.on << seen.hurt.on << ", holds " << held.chosenItem[0] << " "
            << held.chosenItem[1] << " " << held.itemLevel[0] << held.hasArmor << held.hasExtraEngine << held.hasBoolBar
            << ", event " << find<game::ActivityEventManager>("activityEventManager").eventActive << ", stars shown "
            << isShown("itemObjectsGUI") << ", loud " << std::lround(10 * engine.audio.volume.value());
        return all.str();
    };
    const std::string first = portrait();
    // Each entry is one way to spoil a run: what it is called in a failure, what happens, and how
    // long it may act before the run is ended.
    const struct {
        const char* had;
        std::function<void()> happens;
        float lasts;  ///< s
    } runs[] = {
        {"lost hearts on foot",
         [&] {
             manager().exitCar();
             seconds(1.2f);
             manager().removeHearth(true, true);
             find<game::cameraScript>("MainCamera").get<platform::Camera>()->effects.vignette = {true, 0.4f};
         },
         0.1f},
        {"all stars and the aliens",
         [&] {
             for (int n = 0; n < 10; ++n) find<game::copsManager>("copsManager").addStar();
             manager().alienActive = true;
         },
         1},
        {"power-ups, a second chance and a storm",
         [&] {
             auto& held = find<game::pickupManager>("pickupManager");
             for (const int kind : {game::pickupManager::armour, game::pickupManager::enginePower}) held.addItem(kind);
             manager().hasUsedBB = manager().electrified = true;
         },
         0.5f},
        {"slow motion", [&] { engine.clock.setScale("a moment", 0.3f); }, 0.1f},
    };
    // The portrait at the end of each round has already started the next run, and the next entry
    // happens to that one. Taking the portrait out, or starting another run here, would break this
    // chain.
    for (const auto& [had, happens, lasts] : runs) {
        SCOPED_TRACE(std::string("after a run with ") + had);
        happens();
        seconds(lasts);
        manager().gameOver(game::RunEnd::done);
        seconds(2);
        press(Key::escape);
        ASSERT_TRUE(until([&] { return gui().gamePhase == game::Phase::waiting; }));
        seconds(1.5f);
        EXPECT_EQ(portrait(), first);
    }
}

TEST_F(Run, TheExplodingBusSurvivesItsFirstEndOnly) {
    store().set(game::keys::selectedRarity, int{game::keys::legendary});
    // The choice of vehicle is stored before the main screen is loaded, so that the loaded scene
    // can take it over.
    store().set(game::keys::selectedNumber, 7);
    for (const bool isArrest : {false, true}) {
        SCOPED_TRACE(isArrest);
        // Loaded anew for both kinds of end, because the second chance is used up within a run.
        // The first end leaves half of the full health, the second one is final.
        loadMainScreen();
        start();
        const auto end = [&] { isArrest ? manager().gameOver(game::RunEnd::arrested) : car().setHealth(-1); };
        end();
        EXPECT_FALSE(manager().isGameOver);
        EXPECT_EQ(car().currentHealth, car().maxHealth / 2);
        end();
        EXPECT_TRUE(manager().isGameOver);
    }
}

TEST_F(Run, BeginsAfterTheLessonForBothHands) {
    store().set("tutCompleted", 0);
    load("gameScene");
    seconds(2);
    // A tap on the right half, at 0.8 of the width, while the lesson still asks for the left one:
    // it must not lead on.
    tap(0.8f, 0.5f);
    EXPECT_FALSE(isShown("rightTut")) << "the left hand comes first";
    tap(0.2f, 0.5f);
    tap(0.8f, 0.5f);
    seconds(10);
    // A single finger isn't enough for the last step, even after a long wait.
    tap(0.5f, 0.5f);
    EXPECT_TRUE(isShown("bothTut"));
    EXPECT_FALSE(isShown("rightTut"));
    const platform::vec2 screen(engine.device.screenWidth(), engine.device.screenHeight());
    for (const int finger : {0, 1})
        engine.input.touch(finger, platform::TouchPhase::began, screen * platform::vec2(finger ? 0.8f : 0.2f, 0.5f));
    frames(2);
    EXPECT_FALSE(isShown("tutMain"));
    // Lifting the fingers that ended the lesson must not count as the tap that starts the run; a
    // new tap does.
    for (const int finger : {0, 1}) engine.input.touch(finger, platform::TouchPhase::ended, screen / 2.0f);
    frames(2);
    EXPECT_FALSE(manager().isGameStarted);
    tap(0.5f, 0.5f);
    EXPECT_TRUE(manager().isGameStarted);
}

TEST_F(Run, OnlyTheMainScreenStartsIt) {
    gui().settings();
    // With the settings open the phase isn't waiting, so the call has no effect until escape leads
    // back.
    manager().startGame();
    EXPECT_FALSE(manager().isGameStarted);
    press(Key::escape);
    EXPECT_EQ(gui().gamePhase, game::Phase::waiting);
    start();
    load("gameScene");
    const auto& view = find<platform::Camera>("MainCamera");
    const platform::vec3 place = view.toScreen(manager().carPlayer->position());
    // Within 100 pixels of (640, 360), looked at right after loading: the camera must not need
    // time to find the car.
    EXPECT_TRUE(std::abs(place.x - 640) < 100 && std::abs(place.y - 360) < 100) << "he finds his car at once";
    tap(0.5f, 0.4f);
    EXPECT_FALSE(manager().isGameStarted) << "while the picture is still dark";
}

TEST_F(Run, TimeWaitsForWhoShouldGetOut) {
    start();
    // Both warnings share a panel and differ in its picture. They are called through pointers to
    // members, so that one loop goes through the same steps for the near wreck and for the stunt.
    for (const auto warn : {&game::gameGUI::almostWrecked, &game::gameGUI::showStuntGui}) {
        const bool isStunt = warn == &game::gameGUI::showStuntGui;
        (gui().*warn)();
        ASSERT_TRUE(until([&] { return isShown("almostWreckedPanel"); }, 1));
        EXPECT_EQ(isShown("stuntImage"), isStunt);
        EXPECT_EQ(isShown("wreckedImage"), !isStunt);
        EXPECT_LT(engine.clock.scale(), 0.5f);
        // Kept from before he gets out, so that he can get back into the same one for the second
        // round.
        platform::SceneObject& vehicle = *manager().carPlayer;
        gui().exitVehicle();
        EXPECT_FALSE(isShown("almostWreckedPanel"));
        EXPECT_EQ(engine.clock.scale(), 1);
        seconds(1);
        manager().enterCar(vehicle);
        seconds(1);
    }
    EXPECT_EQ(store().getInt("didStunt"), 1);
}

TEST_F(Run, WantedLevelRisesOneStepForEachScoreAboveItsThreshold) {
    start();
    // The thresholds are replaced by small ones. 30 + 10 = 40 doesn't exceed 40, so the level
    // stays at 1. 40 + 50 = 90 exceeds both 40 and 60 but raises it by one step, and the next
    // point, 91, brings the step that was left.
    manager().currentCopScore = {0, 40, 60, 1000};
    manager().score = 30;
    manager().addScore(10);
    EXPECT_EQ(manager().currentCopLevel, 1) << "exactly the threshold is not enough";
    manager().addScore(50);
    EXPECT_EQ(manager().currentCopLevel, 2) << "one step at a time";
    manager().addScore(1);
    EXPECT_EQ(manager().currentCopLevel, 3);
}

TEST_F(Run, BonusesThatCountAtOnceAllReachTheScore) {
    start();
    const int before = gui().scoreAmount;
    manager().addScore(100);
    seconds(0.3f);
    // These two arrive 0.3 s after the first, while it may still be counting. The sum has to be at
    // least 100 + 200 + 99 = 399; it may be more, since points by seconds come in as well.
    manager().addScore(200);
    manager().addScore(99);
    seconds(5);
    EXPECT_GE(gui().scoreAmount - before, 399);
    // After the counting, the number on the screen and the manager's score have to agree again.
    EXPECT_EQ(gui().scoreAmount, manager().score);
    EXPECT_FALSE(isShown("bonusScore"));
}

TEST_F(Run, ASpecialMomentIsToldAndPaid) {
    start();
    emptyStreets(manager());  // who drives past closely makes a moment of his own
    const int before = manager().score;
    for (const bool isPaid : {false, true}) {
        // The same moment is shown without and with a reward. The colour is given from 0 to 255
        // and arrives at the text from 0 to 1, so {255, 0, 0} becomes opaque red.
        find<game::Moments>("MainCamera").rotateCamEffect({255, 0, 0}, "wow", isPaid, isPaid ? 500 : 0);
        const auto& title = *widget("eventTextObj").getInChildren<platform::Text>(true);
        EXPECT_EQ(title.text, "wow");
        EXPECT_EQ(title.colour, platform::vec4(1, 0, 0, 1));
        EXPECT_EQ(isShown("scoreTextObj"), isPaid);
        frames(20);
        EXPECT_LT(engine.clock.scale(), 1);
        seconds(6);
        EXPECT_EQ(engine.clock.scale(), 1);
        // Points by seconds also come in while this waits, so the unpaid round is asked to stay
        // below 500 more, not to stay the same.
        EXPECT_EQ(manager().score >= before + 500, isPaid);
    }
    EXPECT_EQ(widget("scoreTextObj").getInChildren<platform::Text>(true)->text, "500");
}

TEST_F(Run, EveryPartOfTheWayCountsForTheQuests) {
    start();
    // Read from the store while the run is on, so the distance has to be written as he drives and
    // not just at the end.
    const auto far = [&] { return store().getInt(game::keys::sideQuestProgress(game::sideQuests::distanceDriven)); };
    seconds(2);
    // The first 2 s are left out: what counts is that the next 3 s add at least 10.
    const int before = far();
    seconds(3);
    EXPECT_GE(far(), before + 10);
}

TEST_F(Run, PointsRiseFromWhereTheyWereEarnedAndFade) {
    scene().all<game::pointGui>().front()->showScore(50, &car().object());
    const auto shown = scene().all<game::scoreGuiEffect>();
    ASSERT_EQ(shown.size(), 1u);
    const float height = shown[0]->object().position().y;
    frames(20);
    EXPECT_GT(shown[0]->object().position().y, height + 0.3f);
    // The list is fetched anew on each frame; the pointers in shown must not be used once the
    // effect is gone.
    EXPECT_TRUE(until([&] { return scene().all<game::scoreGuiEffect>().empty(); }, 4));
}

TEST_F(Run, WhatIsStillCountedWhenTheRunEndsCounts) {
    start();
    manager().addScore(500);
    seconds(2);  // some of it has been counted
    // Two more sums come in while part of the 500 may still be counting. The end has to gather all
    // three, 500 + 200 + 100 = 800. The limit of 820 leaves room for points by seconds, but not
    // for a sum booked twice.
    gui().addExtraScore(200);
    gui().addScoreCounting(100);
    manager().gameOver(game::RunEnd::done);
    const int points = manager().score;
    EXPECT_GE(points, 800);
    EXPECT_LT(points, 820) << "nothing twice";
    press(Key::escape);  // into the next run, before the result shows
    ASSERT_TRUE(until([&] { return gui().gamePhase == game::Phase::waiting; }, 1));
    // Leaving early must not lose anything: all four entries have to hold the same final score,
    // although the result was not waited for.
    for (const char* key : {"bestScore", "dailyScore", "sideQuestProgress1", "sideQuestProgress5"})
        EXPECT_EQ(store().getInt(key), points) << key;
}

TEST_F(Run, CoinsAreStoredBeforeTheyAreCounted) {
    const int before = store().getInt("money");
    auto& counter = *widget("money").get<game::purseCounter>();
    // A reference to the text itself, so it shows at the end what the counter has written by then.
    const std::string& read = counter.get<platform::Text>()->text;
    manager().addMoney(4, true);
    EXPECT_EQ(store().getInt("money"), before + 4);
    frames(2);
    // The store has all 4 coins at once, while the counter goes up one by one: 1 more after two
    // frames, 4 more after a second. The sound's pitch, 4/3, belongs to the fourth coin.
    EXPECT_EQ(counter.shown(), before + 1);
    seconds(1);
    EXPECT_EQ(counter.shown(), before + 4);
    EXPECT_EQ(read, std::to_string(before + 4));
    EXPECT_FLOAT_EQ(scene().find<platform::AudioSource>("addCoinSound")->pitch, 4 / 3.0f) << "up the scale";

    // One coin too many: the purse refuses and keeps everything, otherwise the next payment of
    // exactly what is there would fail.
    EXPECT_FALSE(game::spend(engine, before + 5));
    EXPECT_TRUE(game::spend(engine, before + 4)) << "what is paid is gone at once";
    frames(1);
    EXPECT_EQ(counter.shown(), 0);
}

TEST_F(Run, HidesNoMoreOfTheWayThanTheNewsNeeds) {
    auto& quests = find<game::questManager>("questManager");
    // Shows a text and returns the width of the paper. The two frames let the layout follow the
    // new text before it is measured.
    const auto widthFor = [&](const char* news) {
        quests.showNotification(news, false);
        frames(2);
        return widget("questNotyPaper").get<platform::RectTransform>()->size().x;
    };
    const float wide = widthFor("distance driven completed");
    // The short text comes between two long ones on purpose: the paper has to shrink for it, and
    // then grow back to precisely the first width.
    EXPECT_LT(widthFor("armour"), wide / 2);
    EXPECT_FLOAT_EQ(widthFor("distance driven completed"), wide) << "a short one before leaves it its room";
}

TEST_F(Run, ADeedIsNewsUntilItsQuestIsDone) {
    auto& quests = find<game::questManager>("questManager");
    const auto& news = *widget("questNotyText").get<platform::Text>();
    const auto count = static_cast<int>(engine.tables.get<game::QuestTable>().mainQuests.size());
    // Goes through the main quests by number, with both ways of counting a deed. For a target of
    // 3, the way that tells each deed gives news at 1, 2 and 3, the other one at 3 alone; the
    // fourth deed is silent in both.
    for (int quest = 0; quest < count; ++quest)
        for (const bool tellsEach : {false, true}) {  // as passengers and garbage do
            store().set(game::keys::mainQuestProgress(quest), 0);
            const int target = game::QuestBook(engine).main(quest).target;
            for (int deed = 1; deed <= target + 1; ++deed) {
                // Empties the text first, so that anything in it afterwards comes from this deed.
                quests.showNotification("", false);
                tellsEach ? quests.countMainQuest(quest, true) : game::tellDeed(scene(), quest);
                EXPECT_EQ(!news.text.empty(), deed == target || (tellsEach && deed < target)) << quest << ", " << deed;
            }
        }
}

TEST_F(Run, ACoinInTheWayIsTakenAlsoAfterTheEnd) {
    start();  // until then the car turns where it likes
    // 15 units behind him, out of his way. The car spawned there stands on the coin for a second
    // and must not take it.
    const platform::vec3 aside = manager().carPlayer->position() - manager().carPlayer->forward() * 15.0f;
    find<game::moneyManager>("moneyManager").placeMoneyAt(aside.x, aside.z);
    platform::SceneObject& other = *scene().spawn(engine.resources.load("cars/player"), aside);
    seconds(1);
    ASSERT_EQ(scene().all<game::moneyTrigger>().size(), 1u) << "others leave it to him";
    // Coin and car are removed, so that the count of one coin below means the new one ahead.
    scene().all<game::moneyTrigger>().front()->object().root().destroy();
    other.destroy();
    frames(1);

    const int before = store().getInt("money");
    // 6 units ahead, so that he reaches it by driving on; no key is pressed.
    const platform::vec3 ahead = manager().carPlayer->position() + manager().carPlayer->forward() * 6.0f;
    find<game::moneyManager>("moneyManager").placeMoneyAt(ahead.x, ahead.z);
    ASSERT_EQ(scene().all<game::moneyTrigger>().size(), 1u);
    EXPECT_TRUE(until([&] { return store().getInt("money") > before; }, 4));
    EXPECT_TRUE(scene().all<game::moneyTrigger>().empty());

    // The run is over from here on, and coins are still paid. This one is placed right where the
    // car is.
    manager().gameOver(game::RunEnd::done);
    const int atTheEnd = store().getInt("money");
    const platform::vec3 place = manager().carPlayer->position();
    find<game::moneyManager>("moneyManager").placeMoneyAt(place.x, place.z);
    EXPECT_TRUE(until([&] { return store().getInt("money") > atTheEnd; }, 2));

    store().set(game::keys::selectedRarity, int{game::keys::legendary});
    store().set(game::keys::selectedNumber, 2);  // whoever owns this one is paid double, whatever he sits in
    const int before2 = store().getInt("money");
    find<game::moneyManager>("moneyManager").placeMoneyAt(place.x, place.z);
    // Read while the coin still exists, since taking it removes it. A coin of rarity 2 is worth 3,
    // so the owner of this vehicle gets 6.
    const int worth = scene().all<game::moneyTrigger>().front()->rarity + 1;
    EXPECT_TRUE(until([&] { return store().getInt("money") > before2; }, 2));
    EXPECT_EQ(store().getInt("money"), before2 + 2 * worth);
}

TEST_F(Run, CarsOfTheCollectionDriveAmongTheTraffic) {
    const auto& cars = find<game::trafficManager>("trafficManager").mainCarList;
    ASSERT_EQ(cars.size(), 5u);
    platform::SceneObject &own = *manager().carPlayer, &car = *cars[0];
    const auto& leader = *own.get<game::drivingInput>();
    auto& follower = *car.get<game::drivingInput>();
    // The follower takes over the leader's position in the streets, direction and target, so that
    // it has a way to go from where it is put. Without them it would stand beside the road plan of
    // its own last drive.
    follower.xPos = leader.xPos, follower.yPos = leader.yPos;
    follower.currentDirection = leader.currentDirection;
    follower.currentTarget = leader.currentTarget;
    const platform::vec3 begin = own.position() - own.forward() * 6.0f;
    car.setPose(begin, own.rotation());
    // Switched on after pose and route are set, so that its first frame already starts from there.
    car.setActive(true);
    EXPECT_TRUE(until([&] { return glm::distance(car.position(), begin) > 8; }, 6));
}

TEST_F(Run, WhoLooksForHisRobotFindsItByGettingIn) {
    start();
    store().set(game::keys::selectedRarity, 4);
    store().set(game::keys::selectedNumber, 7);
    // Spawned 9 units above his own car, so that the two don't overlap.
    platform::SceneObject& robot =
        *scene().spawn(engine.resources.load("cars/player"), manager().carPlayer->position() + platform::vec3(0, 9, 0));
    // The same robot is entered twice. With character 0 the quest must stay at 0, with character
    // 11 it goes to 1; a deed counted in the first round would show up at once.
    for (const int character : {0, 11}) {
        store().set(game::keys::selectedRarityPerson, 1);
        store().set(game::keys::selectedNumberPerson, character);
        manager().exitCar();
        manager().enterCar(robot);
        EXPECT_EQ(store().getInt("mainQuestProgress21"), character == 11);
    }
}

TEST_F(Run, StandingStillDrawsTheLightning) {
    find<game::copsManager>("copsManager").disableCops = true;  // they would be faster
    start();
    platform::SceneObject& vehicle = *manager().carPlayer;
    // The car would drive on by itself and so escape the lightning. Freezing its body keeps it in
    // place, and setPosition can still move it.
    vehicle.get<platform::RigidBody>()->freeze();
    seconds(9);
    auto& storm = find<game::thunderCloud>("thunder");
    EXPECT_TRUE(storm.goToTarget) << "there is time to leave";
    // Moving 6 units is enough to call the cloud off and start the wait anew: no end within the
    // next 14 s, but within 3 s after that.
    vehicle.setPosition(vehicle.position() + platform::vec3(0, 0, 6));
    frames(2);
    EXPECT_FALSE(storm.goToTarget);
    seconds(14);
    EXPECT_FALSE(manager().isGameOver);
    EXPECT_TRUE(until([&] { return manager().isGameOver; }, 3));
    EXPECT_TRUE(manager().electrified);
}

TEST_F(Run, WhoDrivesIntoTheSeaIsOutSoon) {
    start();
    // Called directly, so that the car needn't be driven to the shore. He is still inside after 1
    // s and out by 2.5 s, and the run goes on with him on foot.
    manager().carPlayer->get<game::vehicleEnterWaterBehaviour>()->enteredWater();
    seconds(1);
    EXPECT_TRUE(manager().isInVehicle()) << "there is time to see it float";
    seconds(1.5f);
    EXPECT_FALSE(manager().isInVehicle());
    EXPECT_TRUE(manager().playerCharacter->isActive());
    EXPECT_TRUE(car().disableEntering) << "it sinks";
    EXPECT_FALSE(manager().isGameOver);
}

TEST_F(Run, InClassicRunsTheSeaIsTheEnd) {
    // Set before the run starts. In this mode entering the water ends the run within the call
    // itself, with no time to get out.
    gui().classicMode = true;
    start();
    manager().carPlayer->get<game::vehicleEnterWaterBehaviour>()->enteredWater();
    EXPECT_TRUE(manager().isGameOver);
}

TEST_F(Run, PauseStopsTimeAndGivingUpEndsTheRun) {
    start();
    press(Key::escape);
    const double now = engine.clock.now();
    seconds(1);
    // Compared exactly, since frames go on being played in the pause but must add nothing to game
    // time.
    EXPECT_EQ(engine.clock.now(), now);
    press(Key::escape);
    EXPECT_TRUE(until([&] { return engine.clock.now() > now + 0.5; })) << "time stands still after the pause";
    press(Key::escape);
    // Paused again first: giving up from the pause has to end the run and bring up the button to
    // restart, so time may not stay stopped.
    gui().gameOverViaGameManager();
    EXPECT_TRUE(until([&] { return isShown("restartBtn"); }));
}

TEST_F(Run, WhoStaysUpHighIsWarnedAndThenWrecked) {
    start();
    platform::SceneObject& vehicle = *manager().carPlayer;
    // Keeps the car from driving off the roof during the long waits.
    vehicle.get<game::drivingInput>()->stopTheCar = true;
    platform::SceneObject& roof = scene().make("roof");
    roof.setPosition(vehicle.position() + platform::vec3(0, 30, 0));
    roof.add<platform::BoxCollider>(platform::vec3(200, 2, 200));
    // The roof is 2 units thick and centred 30 above the car, so its top is at 31; the car is set
    // down 1 unit above that.
    const platform::vec3 street = vehicle.position(), up = street + platform::vec3(0, 32, 0);
    vehicle.setPosition(up);
    seconds(3.8f);
    EXPECT_FALSE(isShown("restrictedPanel"));
    seconds(0.4f);
    EXPECT_TRUE(isShown("restrictedPanel"));
    // About 9 s on the roof so far, short of a wreck. Going down hides the warning, and the second
    // stay ends the run between 13.5 and 14.2 s.
    seconds(5);
    vehicle.setPosition(street);
    frames(2);
    EXPECT_FALSE(isShown("restrictedPanel"));
    vehicle.setPosition(up);
    seconds(13.5f);
    EXPECT_FALSE(manager().isGameOver) << "the second time he has less of it";
    seconds(0.7f);
    EXPECT_TRUE(manager().isGameOver);
    EXPECT_FALSE(isShown("restrictedPanel"));
}

TEST_F(Run, SettingsLastAndOneViewIsFixedAtMost) {
    // Both views are switched on, one after the other. The second has to switch the first one off
    // in the store, hence 0 and 1.
    gui().toggleTopDown();
    gui().toggleAngleView();
    EXPECT_EQ(store().getInt("topDown"), 0);
    EXPECT_EQ(store().getInt("angleView"), 1);
    gui().toggleTopDown();
    gui().toggleMute();
    seconds(1);
    load("gameScene");
    seconds(2);
    // Read 2 s after loading, so that a volume that rises at the start of a scene would be heard
    // by now.
    EXPECT_EQ(engine.audio.volume.value(), 0);
    EXPECT_FALSE(scene().findTagged("MainCamera")->get<platform::Camera>()->orthographic);
}

TEST_F(Run, EachKeyOfTheSettingsTurnsItsOwn) {
    find<game::sharedSettings>("gameSettings").socialLink2 = "https://pages.test";
    // The loop expects all six settings to begin at 0, so this one is switched off if it was on.
    if (store().getInt("angleView")) gui().toggleAngleView();
    gui().settings();
    seconds(1);
    const std::pair<const char*, const char*> keys[] = {{"muteBtn", "mute"},       {"noMusicBtn", "noMusic"},
                                                        {"batteryBtn", "battery"}, {"angleBtn", "angleView"},
                                                        {"topDownBtn", "topDown"}, {"classicBtn", "classicMode"}};
    for (const auto& [key, own] : keys)
        for (const bool on : {true, false}) {
            const bool wasMarked = widget(key).findNamed("mark")->isActive();
            click(key);
            EXPECT_NE(widget(key).findNamed("mark")->isActive(), wasMarked) << key;
            // After the first click its own setting is 1 and the other five are 0; after the
            // second all are 0 again, which is what the next key starts from.
            for (const auto& [other, setting] : keys) EXPECT_EQ(store().getInt(setting), on && own == setting) << key;
        }
    for (size_t page = 0; page < 4; ++page) EXPECT_EQ(widget("pages").child(page)->isActive(), page == 1) << page;

    click("creditsBtn");
    const auto& names = widget("creditsContent");
    const auto risen = [&] { return names.localPosition().y; };
    EXPECT_TRUE(until([&] { return risen() > 550; }, 30));
    // The names rise past 550 and then have to be back below 50 within 5 s, so they jump to the
    // start instead of moving back slowly or going on.
    EXPECT_TRUE(until([&] { return risen() < 50; }, 5)) << "and from the beginning again";
    // Two steps back: the first leaves the credits, the second the settings.
    press(Key::escape);
    press(Key::escape);
    EXPECT_FALSE(widget("pages").child(1)->isActive());
}

TEST_F(Run, SoundAndMusicObeyTheirSwitchesAtOnceAndLater) {
    const auto hasMusic = [&] { return !find<game::soundManager>("soundManager").musicSource->mute; };
    const auto hasSound = [&] { return engine.audio.volume.value() > 0; };
    // The first round switches both off, the second both on again. Between the two toggles music
    // and sound differ, which shows that neither switch moves the other; after loading, both have
    // to be as they were left.
    for (const bool on : {false, true}) {
        gui().toggleNoMusic();
        EXPECT_EQ(hasMusic(), on);
        EXPECT_EQ(hasSound(), !on) << "the one switch is not the other";
        gui().toggleMute();
        EXPECT_EQ(hasSound(), on);
        load("gameScene");
        seconds(1);
        EXPECT_EQ(hasMusic(), on);
        EXPECT_EQ(hasSound(), on);
    }
}

TEST_F(Run, WithoutProgressTheNextSceneIsTheFirst) {
    // Classic mode is switched on first, so that deleting the progress has something to undo. The
    // next scene then has the lesson, the 100 coins of a first start and a filled list of names.
    gui().toggleClassic();
    gui().deletePrefs();
    load("gameScene");
    EXPECT_TRUE(isShown("tutMain"));
    EXPECT_EQ(game::coins(engine), 100);
    EXPECT_FALSE(gui().classicMode);
    EXPECT_FALSE(store().getText("nameList40").empty());
}

TEST_F(Run, ClassicRunsHaveABestScoreOfTheirOwn) {
    store().set("bestScore", 5);
    // Both bests are stored before loading, and 20 points beat either of them. The classic one has
    // to rise, while the ordinary best and its quest stay untouched.
    store().set("bestScoreHC", 10);
    load("gameScene");
    gui().toggleClassic();
    start();
    manager().addScore(20);
    manager().gameOver(game::RunEnd::done);
    press(Key::escape);  // into the next run, before the result shows
    ASSERT_TRUE(until([&] { return gui().gamePhase == game::Phase::waiting; }, 1));
    EXPECT_EQ(store().getInt("bestScore"), 5);
    EXPECT_EQ(store().getInt("sideQuestProgress5"), 0);
    EXPECT_GE(store().getInt("bestScoreHC"), 20);
}

TEST_F(Run, TheWelcomeGiftComesOnce) {
    // Marks the gift as not yet given. Of the two loads after it, the first adds 100 coins and the
    // second none, and the counter shows them as soon as the scene is there.
    store().set("bonus-0", 0);
    const int before = store().getInt("money");
    for (int start = 0; start < 2; ++start) {
        load("gameScene");
        EXPECT_EQ(store().getInt("money"), before + 100) << "at start " << start;
        EXPECT_EQ(widget("money").get<game::purseCounter>()->shown(), before + 100);
    }
}

/// Each of the four sides in turn, with a pause in which nobody may go.
TEST(TrafficLights, GoOnForEver) {
    platform::Engine engine;
    auto& run = engine.scene.makeTagged("gameManager").add<game::gameManager>();
    std::vector<int> phases;
    // 650 frames of 0.1 s make 65 s. A direction is noted when it differs from the last one, so
    // the list holds the changes and not the frames.
    for (int i = 0; i < 650; ++i, engine.frame(0.1f))
        if (phases.empty() || phases.back() != run.allowedDirection) phases.push_back(run.allowedDirection);
    // Drops the values that aren't multiples of 90, which leaves the four sides. In 65 s the list
    // covers one full round and the first side of the next.
    std::erase_if(phases, [](int phase) { return phase % 90; });
    EXPECT_EQ(phases, (std::vector{90, 180, 270, 0, 90}));
}

// --- damage

/// The player's car runs into another one from behind.
TEST_F(Run, AHardHitEndsTheOthersDriveAndHurtsUnlessItHasJustArrived) {
    start();
    find<game::copsManager>("copsManager").disableCops = true;
    // Place and direction are kept from the start, so that both rounds begin in the same spot,
    // however far the cars were thrown.
    const platform::vec3 street = manager().carPlayer->position();
    const platform::quat along = manager().carPlayer->rotation();
    seconds(2);
    const auto drivers = scene().all<game::driveTrafficCar>();
    ASSERT_FALSE(drivers.empty());
    game::driveTrafficCar& driver = *drivers[0];
    game::emptyStreets(manager());  // nobody may get between them
    // Switched on after the streets have been emptied, so that this one driver is there whatever
    // happened to the others.
    driver.object().setActive(true);
    for (const bool hasJustArrived : {false, true}) {
        platform::SceneObject &own = *manager().carPlayer, &other = driver.object();
        const auto& health = *other.get<game::healthManager>();
        own.setPose(street, along);
        other.setPose(own.position() - own.forward() * 12.0f, own.rotation());
        // The other car waits 12 units behind for longer than new vehicles are spared, so in the
        // first round it can be hurt. Switching it off and on makes it a new arrival for the
        // second.
        seconds(1.1f);  // behind him, since it may have come just now too
        if (hasJustArrived) other.setActive(false), other.setActive(true);
        const int before = health.currentHealth;
        own.setPose(street, along);
        other.setPose(own.position() + own.forward() * 9.0f, own.rotation());
        // At 30 units a second the 9 units between the centres take 0.3 s, so the hit falls well
        // within the half second that follows. The driver stops in both rounds, but loses health
        // only in the first.
        own.get<platform::RigidBody>()->setVelocity(own.forward() * 30.0f);
        seconds(0.5f);
        EXPECT_TRUE(driver.stopTheCar);
        EXPECT_EQ(health.currentHealth < before, !hasJustArrived);
        other.setPosition(other.position() + platform::vec3(0, 20, 0));  // the next touch has to be a new one
        seconds(0.4f);
    }
}

TEST_F(Run, HealthOfTheCarShowsAsSmokeAndFire) {
    start();
    auto& health = car();
    health.setHealth(health.maxHealth * 9 / 10);
    EXPECT_FALSE(health.rook1);
    health.setHealth(health.maxHealth / 2);
    // An assertion, because the smoke doesn't exist before the damage and is used right below. It
    // glows weakly at half health and fully at a fifth; after a repair it remains but stops
    // emitting.
    ASSERT_TRUE(health.rook1);
    EXPECT_TRUE(health.rook1->emitting);
    EXPECT_LT(health.rook1->glows, 0.5f);
    health.setHealth(health.maxHealth / 5);
    EXPECT_EQ(health.rook1->glows, 1);
    health.setHealth(health.maxHealth);
    EXPECT_FALSE(health.rook1->emitting);
}

TEST_F(Run, TheWreckLeapsAndLosesItsHubcaps) {
    start();
    frames(10);
    // The height is taken after a few frames on the road, as the measure for the leap: more than
    // 1.5 units above it, and then back to less than 1.
    const float height = car().object().position().y;
    car().setHealth(-1);
    float highest = height;
    EXPECT_TRUE(until([&] {
        highest = std::max(highest, car().object().position().y);
        return highest > height + 1.5f;
    }));
    // Counted while the wreck is still in the air, before the hubcaps have had long to roll away.
    EXPECT_EQ(engine.scene.all<game::rollingHubcap>().size(), 2u);
    EXPECT_TRUE(until([&] { return car().object().position().y < height + 1; })) << "it comes down again";
}

TEST_F(Run, AtExactlyZeroHealthTheRunEndsALittleLater) {
    start();
    // Unlike a value below zero, exactly zero doesn't end the run within the call or the next two
    // frames, but it does within about 0.6 s.
    car().setHealth(0);
    frames(2);
    EXPECT_FALSE(manager().isGameOver);
    seconds(0.6f);
    EXPECT_TRUE(manager().isGameOver);
}

TEST_F(Run, AWreckHurtsAndThrowsWhatIsNearButSparesThePlayer) {
    start();
    seconds(1.1f);  // new vehicles can't be hurt at once
    std::vector<game::healthManager*> others;
    // Leaves out the player's own car and those whose wrecks stay, since the test later waits for
    // a wreck to be switched off.
    for (auto* health : scene().all<game::healthManager>())
        if (!health->currentMainCar && !health->wreckStays) others.push_back(health);
    ASSERT_GE(others.size(), 2u);
    const platform::vec3 place = manager().carPlayer->position() + platform::vec3(4, 0, 0);
    others[0]->object().setPosition(place);
    // The first car stands 4 units beside the player and the second another 4 along, so the wreck
    // is equally far from both. The second has to lose at least 300, the player less than 100.
    others[1]->object().setPosition(place + platform::vec3(0, 0, 4));
    frames(2);
    const int playerHealth = car().currentHealth;
    others[0]->setHealth(-1);
    EXPECT_TRUE(others[0]->destroyed);
    seconds(0.7f);
    EXPECT_LE(others[1]->currentHealth, others[1]->maxHealth - 300);
    EXPECT_GT(car().currentHealth, playerHealth - 100);
    EXPECT_TRUE(until([&] { return !others[0]->object().isActive(); }, 6)) << "wrecks go back to their pool";
    // Taking the wreck out of the pool again has to make a whole car of it, with full health and
    // no longer destroyed. Otherwise the second explosion below could not happen.
    others[0]->object().setActive(true);
    EXPECT_FALSE(others[0]->destroyed);
    EXPECT_EQ(others[0]->currentHealth, others[0]->maxHealth);

    others[0]->tanker = true;
    const int score = manager().score;
    others[0]->setHealth(-1);
    // A tanker brings at least 100 points on top of what its destruction is worth; the wait gives
    // the screen time to count them.
    EXPECT_TRUE(until([&] { return manager().score >= score + others[0]->scoreOnDestroy + 100; }, 4));
}

}  // namespace
