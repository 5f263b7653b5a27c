/*
 * Leads the game through its screens in each language and reports texts that CrowdedTexts finds
 * too tight. The fixture selects the language before a scene is loaded and opens the online mode,
 * and expectClear() repeats the check at several screen sizes. The tests cover the first start,
 * the main screen with its menus, a run to its end and the collection. Rare states are brought
 * about through stored values, direct calls or by showing widgets by hand, so that many texts are
 * on screen together.
 */
#include "crowdedTexts.h"

#include "collection/selection/characterSelectGui.h"
#include "collection/selection/selectionHalf.h"
#include "core/deeds.h"
#include "core/moments.h"
#include "gameFixture.h"
#include "launch/sceneLoader.h"
#include "platform/widgets/dropdown.h"
#include "police/copsManager.h"
#include "progression/events/ActivityEventManager.h"
#include "progression/questScreen.h"
#include "run/gameManager.h"
#include "run/runWatch.h"
#include "services/inputReminder.h"
#include "services/sharedSettings.h"
#include "ui/gameGUI.h"
#include "ui/presentReveal.h"
#include "ui/vehicleChoice.h"

using platform::Key;

namespace {

/// Long words need room: every screen in each language, wide and upright.
class Readable : public GameTest, public testing::WithParamInterface<int> {
protected:
    // The engine counts languages from 0 and the stored value from 1: German has index 2 and is
    // stored as 3.
    Readable() {
        engine.texts.select(GetParam());
        store().set("taalID", GetParam() + 1);
    }

    /// The online mode is open, and has its button.
    void SetUp() override {
        // The settings object is part of this scene, so it has to be loaded before the switches
        // can be set.
        load("SceneBeforeBoot");
        auto& shared = find<game::sharedSettings>("gameSettings");
        shared.forceEnableMP = true;
        shared.disableMP = false;
    }

    // Failures are collected instead of ending the test, and name the language, the screen and the
    // width. Three frames pass after a change of size before the texts are examined. The wide
    // screen is restored at the end.
    void expectClear(const std::string& screen,
                     std::initializer_list<std::pair<int, int>> sizes = {{1280, 720}, {1024, 768}, {720, 1280}}) {
        for (auto [width, height] : sizes) {
            engine.device.setScreenSize(width, height);
            frames(3);
            for (const std::string& crowd : CrowdedTexts::on(engine))
                ADD_FAILURE() << engine.texts.selected().code << ", " << screen << ", " << width << ": " << crowd;
        }
        engine.device.setScreenSize(1280, 720);
    }
    game::gameGUI& gui() { return find<game::gameGUI>("mainGui"); }
    game::gameManager& run() { return find<game::gameManager>("gameManager"); }
};

// Turns the index into the readable end of a test's name. The order must match that of the
// languages in the engine, and a range beyond 12 would read past the array.
std::string languageOf(const testing::TestParamInfo<int>& info) {
    constexpr const char* names[] = {"English",    "Dutch",   "German",  "French",    "Spanish",  "Italian",
                                     "Portuguese", "Russian", "Chinese", "Cantonese", "Japanese", "Korean"};
    return names[info.param];
}

}  // namespace

INSTANTIATE_TEST_SUITE_P(Languages, Readable, testing::Range(0, 12), languageOf);

TEST_P(Readable, BeforeTheFirstRun) {
    expectClear("age");
    auto& gate = *scene().all<game::sceneLoader>().front();
    // Sets all sliders of the scene, of which the age is one, before the choice is confirmed.
    for (auto* slider : scene().all<platform::Slider>()) slider->setValue(30);
    gate.confirmButton();
    expectClear("consent");
    gate.toggleAccept();
    press(Key::rightArrow);
    gate.confirmButton2();
    expectClear("hint on keys");

    loadMainScreen();
    // Stored after the main screen was loaded and before the game scene is, so that the run begins
    // with the lesson.
    store().set("tutCompleted", 0);
    store().set("money", 100);
    find<game::inputReminder>("inputReminder").lsaInput = false;  // keys would end the lesson
    load("gameScene");
    seconds(2);
    // The keyboard comes first, because the pad stays connected from then on.
    for (const bool hasPad : {false, true}) {
        if (hasPad) engine.input.connectPad(0);
        expectClear("lesson");
    }
    run().leftTouch();
    expectClear("lesson, right hand");
    run().rightToucht();
    expectClear("lesson, both hands");
}

TEST_P(Readable, MainScreenAndWhatItLeadsTo) {
    store().set("canCollectPi", 1);
    store().set("money", 250);
    for (const char* gift : {"firstFree", "firstFreeHour"}) store().set(gift, 1);
    loadMainScreen();
    seconds(2);
    // Makes sure that the label is really there. Without this, a button that stays plain would
    // pass the check for crowded texts unnoticed.
    ASSERT_TRUE(widget("winFromMainBtn").findNamed("words")->isActive());
    expectClear("main screen with riches");
    for (const char* deed : {"mainQuestProgress1", "mainQuestProgress4", "mainQuestProgress14", "mainQuestClaimed2"})
        store().set(deed, 1);
    // Loaded a second time so that the screen is built with the deeds stored just now.
    loadMainScreen();
    seconds(2);
    ASSERT_TRUE(widget("btnQuests").findNamed("words")->isActive());
    expectClear("main screen with rewards");
    auto& shared = find<game::sharedSettings>("gameSettings");
    // Pointers to members let one loop fill the four links, before the settings are opened.
    for (auto link : {&game::sharedSettings::privacyLink, &game::sharedSettings::termsLink,
                      &game::sharedSettings::socialLink1, &game::sharedSettings::socialLink4})
        shared.*link = "https://example.org";
    gui().settings();
    expectClear("settings");
    expectClear("settings", {{640, 720}});
    gui().showCredits();
    // Moves the content up in steps of 150, so that lines further down come into view and are
    // checked as well.
    for (const float height : {0.0f, 150.0f, 300.0f, 450.0f}) {
        widget("creditsContent").setLocalPosition({0, height, 0});
        expectClear("credits");
    }
    gui().goBack();
    gui().showLanguage();
    expectClear("language");
    widget("btnEnglish").get<platform::Dropdown>()->open();
    expectClear("languages");
    widget("btnEnglish").get<platform::Dropdown>()->close();
    gui().goBack();
    gui().toggleClassic();
    gui().goBack();
    expectClear("classic mode");
    press(Key::rightArrow);
    expectClear("main screen by keys");

    gui().quests();
    // The tabs are given as pointers to methods and called on the first quest screen of the scene.
    for (auto tab : {&game::questScreen::goToMainQuests, &game::questScreen::goToSideQuests}) {
        (scene().all<game::questScreen>()[0]->*tab)();
        expectClear("quests");
    }
    gui().goBack();
    gui().dailyComp();
    seconds(3);
    expectClear("competition");
    expectClear("competition", {{640, 720}});
    gui().goBack();
    // The competition is opened once while it runs, then again after 21 hours have passed on the
    // device's clock. The clock isn't set back, so the rest of this test takes place at the later
    // time.
    engine.device.setClock(engine.device.now() + std::chrono::hours(21));
    gui().dailyComp();
    expectClear("finished competition");
    gui().goBack();

    auto& present = find<game::presentReveal>("presentReveal");
    // The present is checked closed and again after opening, with pauses for its movements in
    // between.
    present.bring({.title = gui().claimRewardString, .coins = 100, .stays = 0});
    seconds(1);
    expectClear("present");
    present.open();
    seconds(2.5f);
    expectClear("what was in it");
    present.goOn();

    shared.showStartupAd = true;
    store().set("showStartupAd", 1);
    load("gameScene");
    seconds(2);
    expectClear("promotion");
}

/// All that may come together while one drives or walks.
TEST_P(Readable, ARunAndItsEnd) {
    store().set("money", 250);
    loadMainScreen();
    press(Key::rightArrow);
    press(Key::enter);
    ASSERT_TRUE(run().isGameStarted);
    // Eight calls, for star 1 to 8.
    for (int star = 1; star < 9; ++star) find<game::copsManager>("copsManager").addStar();
    seconds(3.5f);  // they blink
    // Looks up a text in the selected language. A key that is missing gives an empty text, which
    // can't crowd anything.
    const auto tell = [&](const char* key) { return engine.texts.look("string table", key).value_or(""); };
    // Switches widgets on by name, or off if the second argument is false.
    const auto show = [&](std::initializer_list<const char*> parts, bool on = true) {
        for (const char* part : parts) widget(part).setActive(on);
    };
    // Otherwise they would hide at once what doesn't fit the moment.
    const auto obey = [&](bool on) {
        run().get<game::runWatch>()->switchOn(on);
        gui().get<game::vehicleChoice>()->switchOn(on);
    };
    // Has to come before the widgets are shown by hand, and stays in force until obey(true) below.
    obey(false);
    show({"activityGuiObj", "activityRightText", "heliShootObj", "heliShootButton", "exitCarBtn"});
    find<game::ActivityEventManager>("activityEventManager").showProgress(tell("2"));
    game::tellNews(scene(), tell("346") + " " + tell("12"), true);
    // A score of seven wide digits takes up a lot of room.
    gui().addScore(8'888'888, nullptr);
    gui().addScoreBig(1500, nullptr);
    expectClear("bonus");
    // The warnings are shown one at a time, each hidden again before the next, so they aren't
    // measured against each other.
    for (const char* warning : {"restrictedPanel", "almostWreckedPanel"}) {
        show({warning});
        expectClear(warning);
        show({warning}, false);
    }
    run().exitCar();
    show({"exitCarBtn"}, false);
    // These belong to walking and swimming, and replace the button for leaving the car that was
    // hidden just before.
    show({"swapVehicleBtn", "cancelBtn", "swimBalkje"});
    expectClear("on foot");
    // The titles serve as keys for the translated texts. The first key contains a line break.
    for (const char* title : {"close\ncall", "cowboy standoff"}) {
        find<game::Moments>("MainCamera").rotateCamEffect({255, 255, 255, 255}, tell(title), true, 1500);
        seconds(0.6f);
        expectClear("title");
    }
    // Hands the widgets back to the game, and gives it four seconds to settle before the map is
    // opened.
    obey(true);
    seconds(4);

    show({"activityGuiObj"}, false);

    // Escape opens the map, a second press starts the count-down back to the game, and a third
    // opens the pause again. Between them the test waits until the interface has stopped moving.
    press(Key::escape);
    ASSERT_TRUE(until([&] { return !gui().animating; }, 15));
    expectClear("map");
    press(Key::escape);
    ASSERT_TRUE(until([&] { return isShown("pauseCounter"); }, 15));
    expectClear("count-down");
    ASSERT_TRUE(until([&] { return !gui().animating; }));
    press(Key::escape);
    ASSERT_TRUE(until([&] { return !gui().animating; }, 15));
    gui().toggleExit();
    expectClear("giving up");
    gui().gameOverViaGameManager();
    // The end comes in stages: first the reason, then the result with its offers. Each is awaited
    // before its texts are checked.
    ASSERT_TRUE(until([&] { return isShown("gameOverText"); }));
    seconds(0.7f);
    expectClear("reason");
    ASSERT_TRUE(until([&] { return isShown("bestText"); }));
    seconds(1);
    expectClear("offers");
    // The offers don't all appear by themselves in one run, so the bars checked before are swapped
    // for the others.
    show({"bar1", "bar3"}, false);
    show({"bar2", "btnGift", "barDailyCompProgress"});
    expectClear("other offers");
}

TEST_P(Readable, Collection) {
    // Marks the first entry of the first rarity as owned, for vehicles and characters alike, so
    // both lists have something to select.
    for (const auto& entries : {game::vehicleEntries, game::characterEntries}) store().set(entries.owned(0, 0), 1);
    load("characterSelectScene");
    seconds(1);
    expectClear("selection");
    auto& selection = find<game::characterSelectGui>("characterSelectGui");
    // Both halves go through the same steps: open and close the workshop, look at an entry that
    // isn't owned, return and choose. The pauses of a second let the movements finish.
    for (game::selectionHalf* half : {selection.vehicles.get(), selection.characters.get()}) {
        half->toggleUpgradePopup();
        seconds(1);
        expectClear("workshop");
        half->toggleUpgradePopup();
        seconds(1);
        half->list->moveDown();
        seconds(1);
        expectClear("what isn't owned");
        // Back to the owned entry, since that is the one to be chosen next.
        half->list->moveUp();
        seconds(1);
        half->playBtn();
        seconds(1);
        expectClear("one is chosen");
        half->playBtn();
    }

    // Stored before the scene is loaded, so that the machine finds the money when it starts.
    store().set("money", 100);
    load("winVehicle");
    seconds(1);
    expectClear("prize machine");
    press(Key::rightArrow);
    press(Key::enter);
    auto& machine = *scene().findTagged("slotManager");
    // The play button is awaited for up to 16 seconds, as the prizes are checked once it is
    // active.
    ASSERT_TRUE(until([&] { return machine.findNamed("playBtn")->isActive(); }, 16));
    seconds(1);
    expectClear("prizes");
}
