/*
 * Plays the game's screens with keys, mouse, finger and gamepad, and checks what gets selected,
 * what a press sets off and which screen comes next. A test loads a scene, sends input through the
 * engine, lets frames or seconds pass and then reads the phase, the selection and the widgets.
 * Many tests depend on timing: a press that comes too early, or a key still held from the run,
 * must not choose anything. The first direction key after loading shows the selection without
 * moving it, which is why several tests spend one press on that.
 */
#include <algorithm>
#include <utility>
#include <vector>

#include "collection/selection/characterSelectGui.h"
#include "collection/selection/selectionHalf.h"
#include "gameFixture.h"
#include "platform/widgets/dropdown.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/text.h"
#include "run/gameManager.h"
#include "ui/adsManager.h"
#include "ui/gameClip.h"
#include "ui/gameGUI.h"
#include "ui/vehicleChoice.h"
#include "vehicles/vehiclePhysics.h"

using platform::Key;
using platform::vec2;

/// Keys and mouse take turns on the screens of the game.
class Hands : public GameTest {
protected:
    // Looked up at each call, so it speaks for the scene that is loaded now.
    bool isRunning() { return find<game::gameManager>("gameManager").isGameStarted; }

    /// How far it answers around its middle, to the nearer side, in pixels.
    vec2 reachOf(platform::SceneObject& key) {
        const auto* canvas = key.getInParents<platform::Canvas>();
        // The centre of the key's own rectangle, taken to the world and from there to screen
        // pixels.
        const vec2 middle =
            canvas->toScreen(key.toWorld(platform::vec3(key.get<platform::RectTransform>()->local().centre(), 0)));
        const auto answers = [&](vec2 place) {
            // Only the topmost element counts, and it must belong to the same Selectable. A
            // neighbour lying over the key therefore cuts its reach short.
            const auto under = engine.interface.elementsAt(place);
            return !under.empty() &&
                   under.front()->getInParents<platform::Selectable>() == key.getInParents<platform::Selectable>();
        };
        vec2 reach(0);
        // Goes outwards pixel by pixel, first across and then up and down, while both sides
        // answer. If the left stops answering at 30 pixels and the right at 40, the reach is 30.
        // Multiplying by way keeps the other axis at the middle. A key covered at its middle has a
        // reach of zero.
        for (const vec2 way : {vec2(1, 0), vec2(0, 1)})
            while (answers(middle + way * reach) && answers(middle - way * reach)) reach += way;
        return reach;
    }
};

TEST_F(Hands, StartARunByWhicheverKeyOrButtonInvites) {
    loadMainScreen();
    press(Key::rightArrow);
    EXPECT_TRUE(isSelected("btnPlayNew")) << "the first key only shows where the keys begin";
    // Held for a second, the key does move on, in contrast to the single press before.
    hold(Key::rightArrow);
    seconds(1);
    release(Key::rightArrow);
    EXPECT_FALSE(isSelected("btnPlayNew"));
    click("btnPlayNew");
    EXPECT_TRUE(isRunning());

    // The words follow the device used last, and that is remembered when the main screen is loaded
    // again.
    const auto invitation = [&] { return widget("LenR").getInChildren<platform::Text>()->text; };
    loadMainScreen();
    EXPECT_EQ(invitation(), "click to start");
    tap(0.5f, 0.99f);
    EXPECT_FALSE(isShown("btnPlayNew"));
    loadMainScreen();
    EXPECT_EQ(invitation(), "tap to start");
}

TEST_F(Hands, AreToldHowToDriveAndToFly) {
    loadMainScreen();
    // The key stays down from here on. It must do nothing before the run, but give full throttle
    // as soon as Enter has started it, without a new press.
    hold(Key::upArrow);
    seconds(1);
    EXPECT_FALSE(isRunning()) << "before a run the key drives nothing";
    press(Key::enter);
    ASSERT_TRUE(isRunning());
    EXPECT_TRUE(isShown("drivingKeys"));
    EXPECT_FALSE(isShown("handHints") || isShown("flyingKeys"));
    const auto& car = *find<game::gameManager>("gameManager").carPlayer->get<game::vehiclePhysics>();
    EXPECT_EQ(car.throttleInput, 1);

    auto& run = find<game::gameManager>("gameManager");
    platform::SceneObject& craft =
        *scene().spawn(engine.resources.load("aircraft/heli"), car.object().position() + platform::vec3(0, 3, 0));
    // The car is left before the craft is entered; the hints then change from driving to flying.
    run.exitCar();
    run.enterCar(craft);
    frames(2);
    EXPECT_TRUE(isShown("flyingKeys"));
    EXPECT_FALSE(isShown("drivingKeys"));
}

TEST_F(Hands, NeedOnlyAGamepadIntoARunAndOutOfIt) {
    using platform::PadButton;
    loadMainScreen();
    engine.input.connectPad(0);
    // Holds the button for three frames and leaves it for three, so that both the press and the
    // release are seen.
    const auto push = [&](PadButton button) {
        engine.input.pressButton(0, button);
        frames(3);
        engine.input.releaseButton(0, button);
        frames(3);
    };
    auto& gui = find<game::gameGUI>("mainGui");
    push(PadButton::right);  // shows where to begin
    push(PadButton::south);
    ASSERT_TRUE(isRunning());
    // The first round pauses and goes on again with the east button; the second leaves the loop
    // while paused, as the way out begins there. Each step waits for the animation to end before
    // the next button.
    for (const bool staysThere : {false, true}) {
        push(PadButton::start);
        ASSERT_TRUE(until([&] { return gui.pause && !gui.animating; }, 15));
        if (staysThere) break;
        push(PadButton::east);
        EXPECT_FALSE(gui.pause);
        ASSERT_TRUE(until([&] { return !gui.animating; }, 15));
    }
    push(PadButton::north);
    EXPECT_TRUE(isShown("exitPanel"));
    // Moves to the answer that leaves the run, since the panel doesn't open on it.
    push(PadButton::right);
    push(PadButton::south);
    ASSERT_TRUE(until([&] { return isSelected("restartBtn"); }));
    push(PadButton::south);
    // The GUI is looked up at each try and not taken from gui above, so this holds even if the
    // restart replaces the scene.
    EXPECT_TRUE(until([&] { return find<game::gameGUI>("mainGui").gamePhase == game::Phase::waiting; }));
}

// On the quest screen Enter must not press the way back, so the list stays. On the main screen the
// same key starts a run, although the mouse was used last.
TEST_F(Hands, PressTheMainKeyByEnterAfterTheMouseButNeverBack) {
    loadMainScreen();
    click("btnQuests");
    press(Key::enter);
    EXPECT_TRUE(isShown("questScrollObject"));
    click("returnBtn");
    press(Key::enter);
    EXPECT_TRUE(isRunning());
}

TEST_F(Hands, SteerWithTheFingerThatStartsTheRun) {
    loadMainScreen();
    const auto& car = *find<game::gameManager>("gameManager").carPlayer->get<game::vehiclePhysics>();
    // One touch on the left both starts the run and steers: it isn't lifted in between, and the
    // car must already turn left while it lasts.
    engine.input.touch(0, platform::TouchPhase::began, {100, 200});
    frames(10);
    ASSERT_TRUE(isRunning());
    EXPECT_LT(car.steerInput, -0.1f);
    engine.input.touch(0, platform::TouchPhase::ended, {100, 200});
    frames(10);
    EXPECT_GE(car.steerInput, -0.1f);
}

TEST_F(Hands, ReachThePauseByKeysWhoeverOpenedIt) {
    loadMainScreen();
    tap(0.5f, 0.5f);
    ASSERT_TRUE(isRunning());
    seconds(1);
    click("clearPauseBtn");
    ASSERT_TRUE(isShown("pauseReturn"));
    // The mouse has opened the pause, so nothing need be selected yet; the first key goes to the
    // button that resumes.
    press(Key::downArrow);
    EXPECT_TRUE(isSelected("pauseReturn"));
    EXPECT_FALSE(isShown("clearPauseBtn"));
    press(Key::enter);
    EXPECT_FALSE(find<game::gameGUI>("mainGui").pause);
}

TEST_F(Hands, LeaveTheWreckItsMoment) {
    loadMainScreen();
    tap(0.5f, 0.5f);
    seconds(1);
    find<game::gameManager>("gameManager").gameOver(game::RunEnd::wrecked);
    seconds(0.5f);
    // A key pressed half a second after the crash must not call up the buttons ahead of their
    // time.
    press(Key::upArrow);
    for (const char* later : {"gameName1", "restartBtn", "settingsBtn"}) EXPECT_FALSE(isShown(later)) << later;
    ASSERT_TRUE(until([&] { return isShown("restartBtn"); }, 3));
    frames(2);
    EXPECT_TRUE(isSelected("restartBtn"));
    // The restart button comes before the result, so Enter can be pressed in between.
    EXPECT_FALSE(isShown("bestText"));
    press(Key::enter);  // who has seen enough doesn't wait for the result
    EXPECT_TRUE(until([&] { return find<game::gameGUI>("mainGui").gamePhase == game::Phase::waiting; }, 2));
    // Leaving early must not carry a changed speed of time into the next run.
    EXPECT_FLOAT_EQ(engine.clock.scale(), 1);
}

TEST_F(Hands, ThatStillDriveChooseNothingAfterTheRun) {
    loadMainScreen();
    store().set("money", 150);  // the prize machine is offered
    press(Key::rightArrow);
    press(Key::enter);
    seconds(1);
    // Held since before the crash and still down when the result appears. It mustn't move the
    // selection from restartBtn to the offer, however long it stays down; after a release the next
    // press does.
    hold(Key::upArrow);
    find<game::gameManager>("gameManager").gameOver(game::RunEnd::wrecked);
    ASSERT_TRUE(until([&] { return isShown("bestText"); }));
    seconds(1);
    EXPECT_TRUE(isSelected("restartBtn"));
    release(Key::upArrow);
    frames(2);
    press(Key::upArrow);
    EXPECT_FALSE(isSelected("restartBtn")) << "a new press counts";
}

/// The gas of a gamepad is the key that presses buttons.
TEST_F(Hands, ThatGoOnSteppingOnTheGasSeeTheScoreFirst) {
    loadMainScreen();
    engine.input.connectPad(0);
    // Six frames down and eighteen up, like a driver who keeps tapping the pedal.
    const auto tapGas = [&] {
        engine.input.pressButton(0, platform::PadButton::south);
        frames(6);
        engine.input.releaseButton(0, platform::PadButton::south);
        frames(18);
    };
    const auto phase = [&] { return find<game::gameGUI>("mainGui").gamePhase; };
    // The first driver keeps tapping through the crash, the second has let go. Neither may have
    // restarted when the check of the phase comes, though the first has tapped twice more since
    // the button appeared.
    for (const bool drivesOn : {true, false}) {
        find<game::gameManager>("gameManager").startGame();
        tapGas();
        find<game::gameManager>("gameManager").gameOver(game::RunEnd::wrecked);
        while (!isShown("restartBtn")) drivesOn ? tapGas() : frames(1);
        for (int i = 0; drivesOn && i < 2; ++i) tapGas();
        EXPECT_EQ(phase(), game::Phase::gameover) << "it takes him a second to see";
        frames(2);
        // The first driver gets up to three more taps, the second a single one. Tapping stops once
        // the phase has changed, or a further tap would act on the next screen.
        for (int i = 0; i < (drivesOn ? 3 : 1); ++i)
            if (phase() == game::Phase::gameover) tapGas();
        EXPECT_NE(phase(), game::Phase::gameover) << "who has let go restarts as soon as he can";
        if (drivesOn) loadMainScreen();
    }
}

TEST_F(Hands, LeaveTheFreeGiftToOpen) {
    // Stored before the screen loads, so that the gift is due at the end of this run.
    store().set("gamesPlayed", 5);
    loadMainScreen();
    press(Key::rightArrow);
    press(Key::enter);
    find<game::gameManager>("gameManager").gameOver(game::RunEnd::wrecked);
    ASSERT_TRUE(until([&] { return isShown("btnGift"); }));
    seconds(1);
    const int before = store().getInt("money");
    engine.interface.selection.set(&widget("btnGift"));
    press(Key::enter);
    seconds(0.5f);
    press(Key::enter);  // opens it
    // Six more presses within about a second, while the gift is being opened: they must neither
    // restart the run nor leave the screen.
    for (int i = 0; i < 6; ++i) {
        seconds(0.15f);
        press(Key::enter);
    }
    EXPECT_EQ(find<game::gameGUI>("mainGui").gamePhase, game::Phase::gameover);
    // The amount isn't fixed, so it is enough that there is more money than before.
    EXPECT_GT(store().getInt("money"), before);
}

TEST_F(Hands, ReachEveryButtonByKeys) {
    loadMainScreen();
    press(Key::rightArrow);
    auto& gui = find<game::gameGUI>("mainGui");
    auto& selection = engine.interface.selection;
    // Two shapes of the screen times four phases: the links between the buttons have to work in
    // each of these eight layouts.
    for (auto [width, height] : {std::pair{1280, 720}, {720, 1280}})
        for (const auto phase :
             {game::Phase::waiting, game::Phase::settings, game::Phase::language, game::Phase::gameover}) {
            engine.device.setScreenSize(width, height);
            // The phase is set directly, and checkPhase() then brings the screen in line with it.
            gui.gamePhase = phase;
            gui.checkPhase();
            frames(3);
            std::vector<platform::SceneObject*> reached{selection.get()};
            // Searches outwards from the selected button. The list grows while it is walked, hence
            // an index instead of an iterator, which push_back could invalidate.
            for (size_t i = 0; i < reached.size(); ++i)
                for (auto way : {platform::Direction::up, platform::Direction::down, platform::Direction::left,
                                 platform::Direction::right}) {
                    // Set again for each direction, since the move before may have gone elsewhere.
                    selection.set(reached[i]);
                    selection.move(way);
                    if (std::ranges::count(reached, selection.get()) == 0) reached.push_back(selection.get());
                }
            // A button that can't be used at present need not be reached.
            for (auto* button : gui.object().allInChildren<platform::Selectable>())
                EXPECT_TRUE(!button->isUsable() || std::ranges::count(reached, &button->object()))
                    << phase << " " << width << ": " << button->object().name;
        }
}

TEST_F(Hands, LeaveTheLanguagesStepByStep) {
    loadMainScreen();
    engine.input.connectPad(0);
    const auto pressB = [&] {
        engine.input.pressButton(0, platform::PadButton::east);
        frames(2);
        engine.input.releaseButton(0, platform::PadButton::east);
        frames(2);
    };
    auto& gui = find<game::gameGUI>("mainGui");
    auto& list = *widget("btnEnglish").get<platform::Dropdown>();
    gui.settings();
    // The same way back is taken with Escape and then with the gamepad's east button: the first
    // press closes the open list and stays on the screen, the second goes to the settings.
    for (const bool byKeys : {true, false}) {
        gui.showLanguage();
        frames(2);
        EXPECT_FALSE(list.isOpen());
        press(Key::downArrow);  // shows where the keys are
        press(Key::downArrow);
        press(Key::enter);
        EXPECT_TRUE(list.isOpen());
        for (const auto phase : {game::Phase::language, game::Phase::settings}) {
            byKeys ? press(Key::escape) : pressB();
            EXPECT_EQ(gui.gamePhase, phase);
        }
    }
    for (int i = 0; i < 2; ++i) press(Key::escape);
    EXPECT_FALSE(engine.device.quitRequested()) << "the second press was too quick to be meant for the main screen";
    // Four presses 0.2 seconds apart, the first of them after a short rest, are enough to be asked
    // to quit.
    for (int i = 0; i < 4; ++i) {
        seconds(0.2f);
        press(Key::escape);
    }
    EXPECT_TRUE(engine.device.quitRequested()) << "who goes on pressing means it";
}

TEST_F(Hands, ThatHammerEscapeAfterARunStayInTheGame) {
    // Once with a rest between the presses, once as fast as the frames allow.
    for (const float pause : {0.4f, 0.0f}) {
        loadMainScreen();
        find<game::gameManager>("gameManager").startGame();
        find<game::gameManager>("gameManager").gameOver(game::RunEnd::wrecked);
        const auto isBack = [&] {
            // May be null while scenes change, so the result is tested before use.
            auto* run = scene().find<game::gameManager>("gameManager");
            return run && run->sceneLoaded && !run->isGameOver;
        };
        // Each try is a full press of Escape, a rest and then the check. The loop ends as soon as
        // the main screen is back, and by then no press may have counted as a wish to quit.
        EXPECT_TRUE(until([&] { return hold(Key::escape), release(Key::escape), seconds(pause), isBack(); }));
        EXPECT_FALSE(engine.device.quitRequested()) << pause;
    }
}

TEST_F(Hands, FindCardsInThePlayersLanguage) {
    // The language is stored before loading. The card is spawned later and must still come out
    // translated, as must the texts the GUI holds itself.
    store().set("taalID", 3);
    loadMainScreen();
    platform::SceneObject* card = scene().spawn(engine.resources.load("screens/claimed"));
    frames(2);
    EXPECT_EQ(card->getInChildren<platform::Text>()->text, "geschafft");
    EXPECT_NE(find<game::gameGUI>("mainGui").cashEarned, "cash earned");
}

TEST_F(Hands, FindTheRunWaitingWhenTheWindowReturns) {
    loadMainScreen();
    scene().applicationPause(true);
    EXPECT_FALSE(find<game::gameGUI>("mainGui").pause) << "nothing to lose yet";
    tap(0.5f, 0.5f);
    seconds(1);
    scene().applicationPause(true);
    scene().applicationPause(false);
    // The window is back, but time stands still until the player resumes, so two seconds of frames
    // leave the clock unchanged.
    const double then = engine.clock.now();
    seconds(2);
    EXPECT_EQ(engine.clock.now(), then);
    EXPECT_TRUE(isShown("pauseReturn"));
}

TEST_F(Hands, HitOnAPhoneWhatTheyAimAt) {
    // A missing or hidden key ends only this call, and the keys after it are still measured.
    const auto expectLarge = [&](const char* name, platform::SceneObject* key) {
        ASSERT_TRUE(key && key->isActive()) << name;
        const vec2 reach = reachOf(*key);
        // The shorter of the two directions decides: 29 pixels to each side make about 58 across,
        // on a screen 540 wide.
        EXPECT_GE(std::min(reach.x, reach.y), 29) << name;
    };
    // Set before the scene loads, so the layout is made for the narrow screen from the start.
    engine.device.setScreenSize(540, 960);
    load("SceneBeforeBoot");
    platform::SceneObject& slider = scene().all<platform::Slider>().front()->object();
    expectLarge("age", slider.findNamed("knob"));

    // Gives a quest the progress it needs to have a present waiting.
    store().set("mainQuestProgress1", 1);
    loadMainScreen();
    find<game::gameGUI>("mainGui").quests();
    frames(3);
    expectLarge("present of a quest", &widget("canClaimButton"));
    find<game::gameGUI>("mainGui").goBack();
    find<game::adsManager>("adsManager").showAd({"+40", "icon.coin"}, [] {});
    frames(3);
    expectLarge("end of the video", scene().all<game::gameClip>().front()->object().findNamed("clipClose"));

    loadMainScreen();
    tap(0.5f, 0.5f);
    find<game::gameGUI>("mainGui").get<game::vehicleChoice>()->switchOn(false);
    // Both buttons are shown at once, so that swapVehicleBtn would count if it covered part of
    // cancelBtn.
    for (const char* key : {"cancelBtn", "swapVehicleBtn"}) widget(key).setActive(true);
    frames(3);
    expectLarge("stay out", &widget("cancelBtn"));

    for (const char* key : {"selectedRarity", "selectedNumber"}) store().set(key, 0);
    load("characterSelectScene");
    seconds(1);
    expectLarge("workshop",
                find<game::characterSelectGui>("characterSelectGui").vehicles->object().findNamed("popupToggle"));
}
