/*
 * Presses the buttons of the listed screens twice in a moment, with keys, gamepad and mouse, and
 * fails if the second press uses a different one. Each entry of screens names a method that opens
 * a screen, and many of these build on one another: credits opens settings, which loads the main
 * screen. For each button GoesToNoOtherButton opens the screen anew and hands the button to
 * expectNothingElseUsed, which presses, listens to the others and compares standing.
 */
#include <map>
#include <string>

#include "collection/selection/characterSelectGui.h"
#include "collection/selection/selectionHalf.h"
#include "core/purse.h"
#include "gameFixture.h"
#include "platform/widgets/selectable.h"
#include "progression/questScreen.h"
#include "run/gameManager.h"
#include "ui/gameGUI.h"

using platform::Key;
using platform::Selectable;

namespace {

// Declared ahead because the two types need each other: Screen points to its methods, and it takes
// Screen as its parameter.
class SecondPress;
enum class Hand { keys, gamepad, mouse };

struct Screen {
    const char* name;
    void (SecondPress::*open)();
};

/// Somebody presses every button of every screen twice in a moment. The second press may only go to the same button:
/// whatever the first one has brought in its place, nobody has chosen.
class SecondPress : public GameTest, public testing::WithParamInterface<Screen> {
public:
    // Fills the store before a screen is loaded, with cards to spend and a vehicle and a character
    // that are owned and selected.
    SecondPress() {
        store().set("tutCompleted", 1);
        store().set("freeRubyAmount", 100);
        for (int rarity = 0; rarity < game::keys::mystery; ++rarity) store().set(game::keys::cards(rarity), 20);
        for (const auto& entries : {game::vehicleEntries, game::characterEntries}) {
            store().set(entries.owned(0, 0), 1);
            store().set(entries.selectedRarity, 0);
            store().set(entries.selectedNumber, 0);
        }
    }
    game::gameGUI& gui() { return find<game::gameGUI>("mainGui"); }
    game::characterSelectGui& garage() { return find<game::characterSelectGui>("characterSelectGui"); }

    // --- the screens
    void mainScreen() {
        loadMainScreen();
        press(Key::rightArrow);
    }
    // The comma runs its left side to the end first, so the screen is loaded before anything is
    // opened on it. Other methods below rely on this too.
    void mainQuests() { mainScreen(), gui().quests(); }
    void sideQuests() { mainQuests(), scene().all<game::questScreen>()[0]->goToSideQuests(); }
    void competition() { mainScreen(), gui().dailyComp(); }
    void settings() { mainScreen(), gui().settings(); }
    void credits() { settings(), gui().showCredits(); }
    void languages() { settings(), gui().showLanguage(); }
    void run() {
        mainScreen();
        find<game::gameManager>("gameManager").startGame();
        seconds(1);
    }
    void map() {
        run();
        gui().togglePause();
        ASSERT_TRUE(until([&] { return !gui().animating; }, 15));
    }
    void givingUp() { map(), gui().toggleExit(); }
    void endOfARun() {
        store().set("gamesPlayed", 5);  // a gift is due
        run();
        find<game::gameManager>("gameManager").gameOver(game::RunEnd::wrecked);
        ASSERT_TRUE(until([&] { return isShown("bestText"); }));
        seconds(1);
    }
    void selection() {
        load("characterSelectScene");
        seconds(1);
        press(Key::rightArrow);
    }
    void workshop() {
        selection();
        garage().vehicles->toggleUpgradePopup();
        seconds(1);
    }
    void wardrobe() {
        selection();
        garage().vehicles->playBtn();
        garage().characters->toggleUpgradePopup();
        seconds(1);
    }
    void prizeMachine() {
        load("winVehicle");
        seconds(1);
        press(Key::rightArrow);
    }

    // --- the buttons
    /// One of each name: rows are alike.
    std::map<std::string, Selectable*> buttons() {
        std::map<std::string, Selectable*> found;
        // emplace keeps the first button of a name and drops later ones. The map is sorted by
        // name, so the same index means the same button each time the screen is opened.
        for (auto* widget : scene().all<Selectable>())
            if (widget->isUsable() && engine.interface.isReachable(*widget))
                found.emplace(widget->object().name, widget);
        return found;
    }
    /// The mouse presses where the button was at first.
    void use(Hand hand, const glm::vec2& place) {
        if (hand == Hand::keys) return press(Key::enter);
        if (hand == Hand::gamepad) {
            engine.input.pressButton(0, platform::PadButton::south);
            frames(3);
            engine.input.releaseButton(0, platform::PadButton::south);
            return frames(2);
        }
        engine.input.mouseMoved(place);
        engine.input.mouseButton(false, true, place);
        frames(3);
        engine.input.mouseButton(false, false, place);
        frames(2);
    }
    /// What can be lost: coins, cards, where one is, and the game itself.
    std::string standing() {
        int cards = 0;
        for (int rarity = 0; rarity < game::keys::mystery; ++rarity) cards += store().getInt(game::keys::cards(rarity));
        const auto* gui = scene().find<game::gameGUI>("mainGui");
        return std::to_string(game::coins(engine)) + " coins, " + std::to_string(cards) + " cards, screen " +
               std::to_string(gui ? gui->gamePhase : 0) + (engine.device.quitRequested() ? ", gone" : "");
    }
    void expectNothingElseUsed(Selectable* button, Hand hand) {
        // The first press may destroy the button; a Ref can then still be asked, where the bare
        // pointer would dangle.
        const platform::Ref<Selectable> first = button;
        // The place is worked out before anything is pressed, since afterwards the button may have
        // moved or gone.
        const auto* canvas = first->object().getInParents<platform::Canvas>();
        const glm::vec2 place =
            canvas->toScreen(first->object().toWorld(platform::vec3(first->rect().local().centre(), 0)));
        engine.interface.selection.set(&first->object());
        use(hand, place);
        seconds(0.1f);
        // Listening starts only now, so that buttons brought in by the first press are heard too
        // and the first press itself is not. Hidden ones are included, as they may appear during
        // the second press.
        for (const auto* shown : scene().all<platform::Canvas>())
            for (auto* other : shown->object().allInChildren<Selectable>(true))
                if (other != first.get())
                    other->press.listen([this, other](const auto&) { used_ += other->object().name + " "; });
        const std::string before = standing();
        // Asked before the second press. A button that is still there may rightly act twice, so
        // only for one that has gone must coins, cards and screen stay the same.
        const bool isStillThere = first && first->isUsable();
        used_.clear();
        use(hand, place);
        EXPECT_EQ(used_, "");
        if (!isStillThere) EXPECT_EQ(standing(), before);
    }

private:
    std::string used_;  // all but the first button
};

constexpr Screen screens[] = {{"mainScreen", &SecondPress::mainScreen}, {"mainQuests", &SecondPress::mainQuests},
                              {"sideQuests", &SecondPress::sideQuests}, {"competition", &SecondPress::competition},
                              {"settings", &SecondPress::settings},     {"credits", &SecondPress::credits},
                              {"languages", &SecondPress::languages},   {"map", &SecondPress::map},
                              {"givingUp", &SecondPress::givingUp},     {"endOfARun", &SecondPress::endOfARun},
                              {"selection", &SecondPress::selection},   {"workshop", &SecondPress::workshop},
                              {"wardrobe", &SecondPress::wardrobe},     {"prizeMachine", &SecondPress::prizeMachine}};

}  // namespace

// googletest puts this name into that of the test, so it must be unique and made of letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(Screens, SecondPress, testing::ValuesIn(screens),
                         [](const auto& info) { return std::string(info.param.name); });

TEST_P(SecondPress, GoesToNoOtherButton) {
    for (const Hand hand : {Hand::keys, Hand::gamepad, Hand::mouse})
        for (size_t i = 0, count = 1; i < count; ++i) {  // each on a fresh screen
            // Earlier passes may have spent or changed these, so they are set anew before each
            // opening.
            store().set("money", 250);
            for (const char* key : {"mainQuestProgress1", "mainQuestProgress4"}) store().set(key, 1);
            (this->*GetParam().open)();
            frames(2);
            const auto all = buttons();
            // Known only once the screen is open; count begins at 1 to let the first pass run.
            // With 5 buttons i goes from 0 to 4. Without buttons, or with fewer than before, the
            // check stops the test before std::next runs past the end.
            count = all.size();
            ASSERT_LT(i, count);
            const auto& [name, button] = *std::next(all.begin(), static_cast<long>(i));
            SCOPED_TRACE(name + ", hand " + std::to_string(static_cast<int>(hand)));
            expectNothingElseUsed(button, hand);
        }
}
