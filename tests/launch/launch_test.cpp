/*
 * Goes through the first screens with the real engine: choosing an age, giving or refusing
 * consent, and reaching gameScene with the expected values stored. The tests load a start scene,
 * act through keys, widgets or the loader's own methods, and run frames so that the game can
 * respond. What came of it is read from the store, the active scene and the device. Where a scene
 * is loaded twice, the store carries over, and the second load plays the part of the next launch.
 */
#include "core/keys.h"
#include "gameFixture.h"
#include "launch/sceneLoader.h"
#include "platform/widgets/dropdown.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/text.h"
#include "services/sharedSettings.h"
#include "ui/gameGUI.h"
#include "vehicles/dressedVehicle.h"
#include "vehicles/vehicleTable.h"

using platform::Key;

namespace {

class Launch : public GameTest {
protected:
    // Looks the loader up anew at each call, since a test may load the scene again and an older
    // reference would then be stale.
    game::sceneLoader& gate() {
        auto found = scene().all<game::sceneLoader>();
        if (found.empty()) throw std::runtime_error("no gate");
        return *found.front();
    }
    // Sets every slider in the scene and calls the loader directly, so this does not show that the
    // button itself works; use("ageConfirm") does.
    void setAge(float years) {
        for (auto* slider : scene().all<platform::Slider>()) slider->setValue(years);
        gate().confirmButton();
        frames(1);
    }
    platform::SceneObject& part(const char* name) { return *gate().object().findNamed(name); }
    /// Presses a key of the first screens, if one can.
    void use(const char* name) {
        // A failed assertion leaves only use(), not the test that called it, which goes on with
        // its next step.
        ASSERT_TRUE(part(name).isActive()) << name;
        part(name).get<platform::Selectable>()->onUse();
        frames(1);
    }
    // Waits for up to 2 seconds of game time, about 120 frames. A test that expects false
    // therefore also lets that time pass before its next step.
    bool reachesGame() {
        return until([&] { return scene().activeName() == "gameScene"; }, 2);
    }
};

TEST_F(Launch, A15YearOldGoesStraightOn) {
    load("SceneBeforeBoot");
    // The highest age that passes without a question; 16 is asked, as a later test shows.
    setAge(15);
    EXPECT_TRUE(reachesGame());
    EXPECT_EQ(store().getInt("dontCollectPI"), 1);
}

TEST_F(Launch, ArrowsAndEnterAreEnough) {
    load("SceneBeforeBoot");
    // Each press adds one year, which makes the 3 that is checked below.
    for (int year = 0; year < 3; ++year) press(Key::rightArrow);
    press(Key::enter);
    EXPECT_FALSE(store().has("playerAge")) << "the slider has nothing to press";
    press(Key::downArrow);
    press(Key::enter);
    EXPECT_EQ(store().getInt("playerAge"), 3);
    // The condition presses Enter whenever it is asked, running three frames each time. until()
    // asks once more for its result, so a last Enter still falls after the game scene has come.
    EXPECT_TRUE(until([&] {
        press(Key::enter);  // the hint on how to drive
        return scene().activeName() == "gameScene";
    }));
}

TEST_F(Launch, AGamepadIsEnoughToo) {
    load("SceneBeforeBoot");
    engine.input.connectPad(0);
    // Holds the button and leaves it alone for three frames each, so that pushes in a row count as
    // separate ones.
    const auto push = [&](platform::PadButton button) {
        engine.input.pressButton(0, button);
        frames(3);
        engine.input.releaseButton(0, button);
        frames(3);
    };
    for (int year = 0; year < 3; ++year) push(platform::PadButton::right);
    push(platform::PadButton::down);
    push(platform::PadButton::south);
    EXPECT_EQ(store().getInt("playerAge"), 3);
}

TEST_F(Launch, TheAgeThatIsShownIsTheOneThatCounts) {
    load("SceneBeforeBoot");
    // Cutting 15.6 down to 15 would let this player straight through without the question.
    setAge(15.6f);  // the label says 16
    EXPECT_EQ(store().getInt("playerAge"), 16);
    EXPECT_FALSE(reachesGame());
}

TEST_F(Launch, A16YearOldIsAskedForConsent) {
    load("SceneBeforeBoot");
    setAge(16);
    EXPECT_FALSE(reachesGame());
    // The store still knows the age from the first load, so the age screen must stay away and only
    // consent is left to give.
    load("SceneBeforeBoot");
    EXPECT_FALSE(gate().object().findNamed("ageCanvas")->isActive()) << "the next launch goes on from there";
    gate().toggleAccept();
    gate().confirmButton2();
    EXPECT_TRUE(reachesGame());
    EXPECT_EQ(store().getInt("canCollectPi"), 1);
    EXPECT_EQ(store().getInt("dontCollectPI"), 0);
}

TEST_F(Launch, ConsentIsGivenByATickAndByNothingElse) {
    load("SceneBeforeBoot");
    for (auto* slider : scene().all<platform::Slider>()) slider->setValue(30);
    frames(1);
    EXPECT_EQ(part("ageLabel").getInChildren<platform::Text>()->text, "30");
    EXPECT_FALSE(part("bootLogo").isActive()) << "it stands where the questions are";
    use("ageConfirm");
    // The tick and the OK button come and go together, and the error button takes their place, so
    // exactly one way on is offered at a time.
    const auto expectConsent = [&](bool isGiven) {
        EXPECT_EQ(part("hasAcceptedButton").isActive(), isGiven);
        EXPECT_EQ(part("okButton").isActive(), isGiven);
        EXPECT_EQ(part("errorButton").isActive(), !isGiven);
    };
    expectConsent(false);
    use("acceptButton");
    expectConsent(true);
    use("acceptButton");
    expectConsent(false);
    // Going on without the tick is allowed, but it has to be stored as a refusal: canCollectPi 0
    // and dontCollectPI 1.
    use("errorButton");
    EXPECT_TRUE(part("bootLogo").isActive());
    EXPECT_FALSE(part("consentCanvas").isActive());
    EXPECT_TRUE(reachesGame());
    EXPECT_EQ(store().getInt("canCollectPi"), 0);
    EXPECT_EQ(store().getInt("dontCollectPI"), 1);
}

TEST_F(Launch, OffersThePolicyWhereThereIsOne) {
    // Starts after the age question, so that the policy button can be reached at once.
    store().set("hasChosenAge", 1);
    std::string opened;
    // Catches the address, so that the test can compare it and no real browser is needed.
    engine.device.browser = [&](const std::string& address) { opened = address; };
    for (const char* page : {"", "https://pages.test"}) {
        load("SceneBeforeBoot");
        // The settings can be found only once a scene is loaded, so the link is set after the
        // first load and judged by the screen of the second.
        find<game::sharedSettings>("gameSettings").privacyLink = page;
        load("SceneBeforeBoot");
        EXPECT_EQ(part("policyBtn").isActive(), *page != 0);
    }
    use("policyBtn");
    EXPECT_EQ(opened, "https://pages.test");
    EXPECT_FALSE(reachesGame()) << "reading is no answer";
    gate().closeApp();
    EXPECT_TRUE(engine.device.quitRequested());
}

TEST_F(Launch, WhoUsesKeysIsToldHowToDrive) {
    load("SceneBeforeBoot");
    // One step right makes the age 1, down moves to the button and Enter confirms. The hint then
    // holds the game back until the next Enter.
    for (Key key : {Key::rightArrow, Key::downArrow, Key::enter}) press(key);
    EXPECT_EQ(store().getInt("dontCollectPI"), 1) << "one year old";
    EXPECT_FALSE(reachesGame());
    press(Key::enter);
    EXPECT_TRUE(reachesGame());
    EXPECT_TRUE(until([&] { return isShown("btnPlayNew"); }));
}

TEST_F(Launch, IsNotAskedAgainAndOwnsTheFirstCar) {
    store().set("dontCollectPI", 1);
    load("SceneBeforeBoot");
    EXPECT_TRUE(reachesGame());
    EXPECT_EQ(store().getInt(game::keys::vehicleOwned(0, 0)), 1);
    EXPECT_EQ(store().getInt(game::keys::selectedNumber), game::keys::dice);
    EXPECT_EQ(store().getInt("angleView"), 1);
    const auto& vehicles = engine.tables.get<game::VehicleTable>();
    // Goes through the whole table, since each vehicle, and not just the owned one, must start
    // with the paint its table entry names.
    for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
        for (size_t number = 0; number < vehicles[rarity].size(); ++number)
            EXPECT_EQ(game::storedVehicle(store(), {rarity, static_cast<int>(number)}).paint,
                      vehicles[rarity][number].paint);
}

TEST_F(Launch, LeavesWhatThePlayerHasWonAndChosen) {
    store().set("dontCollectPI", 1);
    load("SceneBeforeBoot");
    const std::pair<std::string_view, int> progress[] = {{"freeRubyAmount", 500},
                                                         {"proRubyAmount", 40},
                                                         {game::keys::selectedRarity, 2},
                                                         {game::keys::selectedNumber, 3}};
    for (const auto& [key, value] : progress) {
        // Proves that the first launch writes this key itself. Otherwise the second could not
        // overwrite it, and the check below would pass for nothing.
        EXPECT_TRUE(store().has(key)) << key;
        store().set(key, value);
    }
    store().set(game::keys::paint(0, 0), 33);
    load("SceneBeforeBoot");
    EXPECT_TRUE(reachesGame());
    for (const auto& [key, value] : progress) EXPECT_EQ(store().getInt(key), value) << key;
    EXPECT_EQ(store().getInt(game::keys::paint(0, 0)), 33);
}

TEST_F(Launch, KeepsTheViewThatWasChosenBefore) {
    loadMainScreen();
    // A first launch stores 1, as another test shows, so one toggle makes it 0. A default written
    // again at the second start would show up as 1.
    find<game::gameGUI>("mainGui").toggleAngleView();
    scene().findTagged("gameSettings")->destroy();  // as the end of the game does
    loadMainScreen();
    EXPECT_EQ(store().getInt("angleView"), 0);
}

TEST_F(Launch, BringsBackTheLanguageThatWasChosenFromTheList) {
    store().set("taalID", 3);
    store().set("doItAgain", 1);  // left by the launch before
    loadMainScreen();
    EXPECT_EQ(engine.texts.selected().code, "de");
    auto& gui = find<game::gameGUI>("mainGui");
    gui.settings();
    gui.showLanguage();
    // taalID is here one more than the place in the list: choosing place 1 stores 2.
    for (auto* list : scene().all<platform::Dropdown>()) list->choose(1);
    EXPECT_EQ(engine.texts.selected().code, "nl");
    EXPECT_EQ(store().getInt("taalID"), 2);
}

TEST_F(Launch, BringsBackTheLanguageInEachOfTwoWindows) {
    store().set("taalID", 3);
    load("SceneBeforeBoot");
    // The flag appears only between the two loads, after this window has passed its own start, and
    // the stored language must come through all the same.
    store().set("doItAgain", 1);  // by the other one, whose game scene has just begun
    loadMainScreen();
    EXPECT_EQ(engine.texts.selected().code, "de");
}

TEST_F(Launch, FitsFrameRateAndQualityToTheScreen) {
    struct Case {
        int width, height, monitor, battery, frameRate, quality, lowSpec;
    };
    // The last three numbers are what is expected. A screen of 1280 by 720 gets 40 frames and
    // counts as low, unless the monitor side is 1920. Saving battery gives 30 frames and the lower
    // quality, but does not mark the device as low.
    for (const Case& c : {Case{1920, 1080, 0, 0, 60, 1, 0}, Case{1280, 720, 0, 0, 40, 0, 1},
                          Case{1280, 720, 1920, 0, 60, 1, 0}, Case{1920, 1080, 0, 1, 30, 0, 0}}) {
        engine.device.setScreenSize(c.width, c.height);
        engine.device.setMonitorSide(c.monitor);
        store().set("battery", c.battery);
        load("splashScene");
        EXPECT_EQ(engine.device.targetFrameRate, c.frameRate);
        EXPECT_EQ(engine.device.qualityLevel, c.quality);
        EXPECT_EQ(store().getInt("lowSpecDevice"), c.lowSpec);
    }
}

TEST_F(Launch, SavesBatteryAsSoonAsThePlayerWantsIt) {
    loadMainScreen();
    auto& gui = find<game::gameGUI>("mainGui");
    // Read rather than written as a number, so the test holds for whatever rate suits the screen
    // it runs with.
    const int before = engine.device.targetFrameRate;
    gui.toggleBattery();
    EXPECT_EQ(engine.device.targetFrameRate, 30);
    gui.toggleBattery();
    EXPECT_EQ(engine.device.targetFrameRate, before);
}

}  // namespace
