/*
 * Opens the scenes of the game and uses their widgets as a player would: it presses keys, unfolds
 * lists, changes the shape of the screen and picks a language. A phase of the game is shown by
 * setting gamePhase and then calling checkPhase, and a few frames pass before anything is
 * measured. Faults show up either as failed expectations or as warnings in the engine's log.
 */
#include "content/screens/screens.h"

#include "gameFixture.h"
#include "platform/widgets/button.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/dropdown.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/slider.h"
#include "ui/gameGUI.h"

using namespace platform;

class Screens : public GameTest {};

TEST_F(Screens, HaveEveryWidgetThatRulesLookFor) {
    loadMainScreen();
    EXPECT_FALSE(engine.log.contains("the layout of the game lacks"));
}

/// A key whose operation nobody offers warns when it is pressed.
TEST_F(Screens, HaveSomebodyBehindEveryKey) {
    // Announced before the first press, because some keys do cause this warning.
    expectWarning("Not a web address");  // the pages are the vendor's
    for (const char* name : {"SceneBeforeBoot", "gameScene", "characterSelectScene", "winVehicle"}) {
        load(name);
        // Scenes without a mainGui skip the phases and go straight to their keys.
        if (auto* gui = scene().find<game::gameGUI>("mainGui"))
            for (const auto phase : {game::Phase::quests, game::Phase::dailyComp,
                                     game::Phase::waiting}) {  // each begins when it is first opened
                gui->gamePhase = phase;
                gui->checkPhase();
                frames(2);
            }
        for (const char* part : {"screens/gameClip", "screens/competitionClaim"})
            scene().spawn(engine.resources.load(part));
        // Pressing a key can remove others, so the keys are collected first and held by Ref, which
        // tests false once its button is gone.
        std::vector<Ref<Button>> keys;
        for (const auto* screen : scene().all<Canvas>())
            for (auto* key : screen->object().allInChildren<Button>(true)) keys.emplace_back(key);
        EXPECT_GE(keys.size(), 3u) << name;
        for (const auto& key : keys)
            if (key) key->onUse();
    }
}

TEST_F(Screens, ShowEveryButtonWholeAndUncoveredOnAnyShapeOfScreen) {
    loadMainScreen();
    auto& gui = *scene().find<game::gameGUI>("mainGui");
    // Screens of 4:3, 16:9 and about 21:9.
    constexpr std::pair<int, int> sizes[] = {{1024, 768}, {1280, 720}, {2560, 1080}};
    for (const auto phase : {game::Phase::waiting, game::Phase::settings, game::Phase::language, game::Phase::quests,
                             game::Phase::dailyComp, game::Phase::playing, game::Phase::gameover}) {
        gui.gamePhase = phase;
        gui.checkPhase();
        for (auto [width, height] : sizes) {
            engine.device.setScreenSize(width, height);
            frames(2);
            // Lists are unfolded before the buttons are gathered, and get two frames to do so.
            for (auto* list : scene().all<Dropdown>()) list->open();
            frames(2);
            int seen = 0;
            for (auto* button : scene().all<Selectable>()) {
                auto* canvas = button->object().getInParents<Canvas>();
                const auto* slider = dynamic_cast<Slider*>(button);
                // Left out are widgets outside a canvas, those that cannot be used now, and
                // sliders that merely display a value.
                if (!canvas || !button->isUsable() || (slider && slider->isGauge)) continue;
                const Rect place = button->rect().within(canvas->object());
                // Places are measured from the middle of the canvas, with half a unit of
                // tolerance: on a canvas 1280 wide, x must stay between -640.5 and 640.5.
                const vec2 edge = canvas->size() / 2.0f + 0.5f;
                const std::string name =
                    std::to_string(phase) + " " + std::to_string(width) + ": " + button->object().name;
                EXPECT_TRUE(glm::all(glm::greaterThan(place.min, -edge)) && glm::all(glm::lessThan(place.max, edge)))
                    << name;
                EXPECT_TRUE(engine.interface.isReachable(*button)) << name;
                EXPECT_TRUE(button->looks.selected) << name << " looks as ever when keys select it";
                ++seen;
            }
            // Without this, a phase whose buttons were all skipped would pass unnoticed.
            EXPECT_GE(seen, 1) << phase;
        }
    }
}

TEST_F(Screens, ShowTheChosenLanguageAfterALaunchSoThatAnyOtherCanBeChosen) {
    // The choice is stored before the screen loads, as it would be after an earlier run; 3 stands
    // for German here.
    store().set("taalID", 3);
    loadMainScreen();
    auto& list = *scene().find<game::gameGUI>("mainGui")->object().findNamed("btnEnglish")->get<Dropdown>();
    EXPECT_EQ(engine.texts.selected().code, "de");
    EXPECT_EQ(list.options[list.choice()], "Deutsch");
    list.choose(0);
    EXPECT_EQ(engine.texts.selected().code, "en");
}
