/*
 * Drives the main menu and the pages it opens. Values a test needs at the start are stored before
 * loadMainScreen, so the screen comes up with them. The test then changes money, network answers,
 * input devices or game time, and lets frames or seconds pass where the screen needs them to
 * follow. Checks read widgets by name, from plain visibility to widths, positions and the links
 * between keys.
 */
#include <set>

#include "core/keys.h"
#include "core/purse.h"
#include "gameFixture.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/text.h"
#include "run/gameManager.h"
#include "services/sharedSettings.h"
#include "services/soundManager.h"
#include "ui/blinkingButton.h"
#include "ui/gameGUI.h"
#include "ui/menuSignals.h"
#include "ui/onlineEntry.h"

using namespace game;
using platform::Key;

namespace {

class MainScreen : public GameTest {
protected:
    gameGUI& gui() { return find<gameGUI>("mainGui"); }
    // The lookup has to reach hidden texts too: the reward count is read as "0" while its badge
    // isn't shown.
    std::string text(const char* name) { return widget(name).getInChildren<platform::Text>(true)->text; }
    bool calls(const char* name) { return widget(name).get<blinkingButton>()->calls; }
    float width(const char* name) { return widget(name).get<platform::RectTransform>()->size().x; }
    void use(SceneObject& key) {
        // A fatal assertion inside a helper leaves the helper alone. A hidden key is reported by
        // name and not used, but the test goes on with its next line.
        ASSERT_TRUE(key.isActive()) << key.name;
        key.get<platform::Selectable>()->onUse();
    }
};

}  // namespace

TEST_F(MainScreen, CountsAndCallsForWhatCanBeTaken) {
    store().set(keys::money, 180);
    // One new vehicle and one new character are marked, which together make the "2" on the badge.
    store().set(keys::vehicleNew(1, 2), 1);
    store().set(keys::characterNew(0, 3), 1);
    loadMainScreen();
    auto& signals = *gui().get<menuSignals>();
    EXPECT_EQ(text("winFromMainBtnNoty"), "7");
    EXPECT_EQ(text("newItemsNoty"), "2");
    EXPECT_TRUE(isShown("newItemsNoty") && calls("winFromMainBtn") && calls("characterSelectBtn"));
    // Two rewards leave the quests button narrow and three widen it, so the limit for words lies
    // between them. The 1.5 seconds give the width time to settle before it is measured.
    for (const int rewards : {0, 2, 3}) {
        signals.countRewards(rewards);
        seconds(1.5f);
        EXPECT_EQ(isShown("notyObj"), rewards > 0);
        EXPECT_EQ(text("notyObj"), std::to_string(rewards));
        EXPECT_EQ(calls("btnQuests"), rewards > 0);
        EXPECT_EQ(width("btnQuests") > 200, rewards == 3) << "many are told in words";
    }
    // The loop ended with three rewards, so the quests button still holds the wide place. More
    // money doesn't take it away.
    earn(engine, 100);
    seconds(1.5f);
    EXPECT_LT(width("winFromMainBtn"), 100) << "there is room for the words of one";
    // With no rewards left the quests button shrinks below 100, and now the other one has room to
    // grow past 200.
    signals.countRewards(0);
    seconds(1.5f);
    EXPECT_LT(width("btnQuests"), 100);
    EXPECT_GT(width("winFromMainBtn"), 200);
    press(Key::rightArrow);
    EXPECT_LT(width("winFromMainBtn"), 100) << "keys have no use for words";

    // Opening the settings hides the four keys of the menu, and going back brings them all again.
    for (const bool isAway : {true, false}) {
        isAway ? gui().settings() : gui().goBack();
        frames(2);
        for (const char* key : {"winFromMainBtn", "competitionBtn", "characterSelectBtn", "btnQuests"})
            EXPECT_EQ(isShown(key), !isAway) << key;
    }
    // Of 180 at the start and 100 earned, 10 are left. That is too little for the button to stay.
    spend(engine, 270);
    store().set(keys::vehicleNew(1, 2), 0);
    store().set(keys::characterNew(0, 3), 0);
    // The marks were cleared straight in the store, so the screen is told to count them again.
    gui().checkNewItemsAmount();
    frames(2);
    EXPECT_FALSE(isShown("winFromMainBtn") || isShown("newItemsNoty") || calls("characterSelectBtn"));
}

TEST_F(MainScreen, TheTitleMakesWayForTheInvitation) {
    loadMainScreen();
    load("gameScene");
    const auto title = [&] { return widget("gameName1").get<platform::Text>()->colour.a; };
    const auto invitation = [&] { return widget("LenR").get<platform::CanvasGroup>()->alpha; };
    // The title is still whole after 0.7 seconds. One second later the two have changed places,
    // with neither left half faded.
    seconds(0.7f);
    EXPECT_EQ(title(), 1);
    EXPECT_EQ(invitation(), 0);
    seconds(1);
    EXPECT_EQ(title(), 0);
    EXPECT_EQ(invitation(), 1);
    EXPECT_FALSE(isShown("tutMain") || isShown("hardcoreModeText"));

    // The phase is checked by hand after the switch, so that the words for the classic mode show
    // at once, without a new load.
    gui().toggleClassic();
    gui().checkPhase();
    EXPECT_TRUE(isShown("hardcoreModeText"));
    EXPECT_FALSE(isShown("itemObjectsGUI")) << "classic runs have no power-ups";

    store().set("tutCompleted", 0);  // the lesson names the devices that are there
    load("gameScene");
    seconds(2);
    const SceneObject& others = widget("otherHands");
    // The first child goes with the mouse and the second with the pad. At most one of them is
    // active, and a touch leaves both off.
    const auto named = [&] { return std::pair(others.child(0)->isActive(), others.child(1)->isActive()); };
    tap(0.8f, 0.5f);
    EXPECT_TRUE(isShown("leftTut") && !isShown("bothTut")) << "one hand after the other";
    engine.input.mouseMoved({640, 400});
    // A frame passes between press and release, so that the button is seen held down before it
    // comes up.
    engine.input.mouseButton(false, true, {640, 400});
    frames(1);
    engine.input.mouseButton(false, false, {640, 400});
    frames(2);
    EXPECT_TRUE(isShown("tutMain") && widget("mouseBrakes").isSwitchedOn());
    EXPECT_EQ(named(), std::pair(true, false));
    // The pad takes over as soon as it is connected, without a key of it being pressed.
    engine.input.connectPad(1);
    frames(2);
    EXPECT_EQ(named(), std::pair(false, true));
    engine.input.disconnectPad(1);
    // With the pad gone a tap makes touch the device in use, and the hints for the mouse go as
    // well.
    tap(0.5f, 0.99f);
    frames(2);
    EXPECT_EQ(named(), std::pair(false, false)) << "only a finger";
    EXPECT_FALSE(widget("mouseBrakes").isSwitchedOn());
}

TEST_F(MainScreen, TheOnlineModeComesAndGoesWithTheService) {
    // The rank has to be stored before the load. It picks the sprite "rank.5" that the button is
    // compared with below.
    store().set("mpRank", 5);
    loadMainScreen();
    auto& shared = find<sharedSettings>("gameSettings");
    const auto& music = *find<soundManager>("soundManager").musicSource;
    const auto place = [&] { return widget("btnQuests").get<platform::RectTransform>()->anchoredPosition().x; };
    const auto way = [&](const char* name) -> platform::Navigation& {
        return widget(name).get<platform::Selectable>()->navigation;
    };
    EXPECT_FALSE(isShown("brButton"));
    // Measured while the online button is absent. The quests button must return to exactly this
    // place once the mode is switched off.
    const float alone = place();
    // The answer changes while the menu is already open, so the button can come only if the
    // settings are fetched again within the 12 seconds.
    engine.network.settings.own = R"({"mpenabled": true})";
    EXPECT_TRUE(until([&] { return isShown("brButton"); }, 12)) << "it asks again and again";
    EXPECT_LT(place(), alone - 50) << "the quests make room";
    // The new button stands between quests and settings in the key order as well, so both
    // neighbours must point at it. When it goes they have to be joined again, or the arrow keys
    // would lead to a hidden key.
    EXPECT_EQ(way("btnQuests").right, widget("brButton").get<platform::Selectable>());
    EXPECT_EQ(way("settingsBtn").left, widget("brButton").get<platform::Selectable>());
    EXPECT_EQ(widget("brButtonImage").get<platform::SpriteImage>()->sprite, engine.interface.sprites.find("rank.5"));

    EXPECT_TRUE(music.isOn());
    frames(2);
    click("brButton");
    EXPECT_FALSE(isShown("menu") || isShown("hud") || music.isOn());
    // Behind the online page the menu must take no input: a tap may not start a run, and escape
    // may not quit.
    tap(0.5f, 0.5f);
    press(Key::escape);
    EXPECT_FALSE(find<gameManager>("gameManager").isGameStarted || engine.device.quitRequested());
    gui().get<onlineEntry>()->closeBR();
    EXPECT_TRUE(isShown("menu") && isShown("hud") && music.isOn());
    // An arrow key first puts the selection in use. Without it there would be no place to go back
    // to after closing.
    press(Key::rightArrow);
    gui().openBR();
    gui().get<onlineEntry>()->closeBR();
    EXPECT_TRUE(isSelected("brButton")) << "keys go on where they were";

    engine.network.settings.own = R"({"mpenabled": false})";
    // The settings are fetched first and checked afterwards, since the check goes by what the last
    // fetch brought.
    shared.fetchAgain();
    gui().checkIfMPEnabled();
    EXPECT_FALSE(isShown("brButton"));
    EXPECT_EQ(place(), alone);
    EXPECT_EQ(way("btnQuests").right, widget("settingsBtn").get<platform::Selectable>());
    EXPECT_EQ(way("settingsBtn").left, widget("btnQuests").get<platform::Selectable>());

    gui().startMPRoutine();
    EXPECT_TRUE(isShown("matchLoads"));
    EXPECT_FALSE(isShown("btnQuests") || isShown("score"));
    seconds(0.7f);
    EXPECT_EQ(engine.audio.volume.value(), 0) << "it fades before the match";
}

TEST_F(MainScreen, EachPageHasItsKeyAndConsentCanBeWithdrawn) {
    store().set("canCollectPi", 1);
    loadMainScreen();
    auto& shared = find<sharedSettings>("gameSettings");
    std::string opened;
    // The browser is replaced by a function that keeps the address. It holds a reference to the
    // string above, which therefore has to live as long as the test uses the keys.
    engine.device.browser = [&](const std::string& address) { opened = address; };
    gui().settings();
    frames(2);
    EXPECT_FALSE(isShown("privacyBtn") || isShown("termsBtn") || widget("pages").child(0)->isActive());
    // Each address is kept as a pointer into the settings beside its key. The loop below can fill
    // it in through the pointer, and the last loop compares with the same string.
    std::vector<std::pair<std::string*, SceneObject*>> pages{{&shared.privacyLink, &widget("privacyBtn")},
                                                             {&shared.termsLink, &widget("termsBtn")}};
    std::string* const own[] = {&shared.socialLink1, &shared.socialLink2, &shared.socialLink3, &shared.socialLink4};
    for (int page = 0; page < 4; ++page) pages.emplace_back(own[page], widget("pages").child(page));
    for (size_t page = 0; page < pages.size(); ++page) *pages[page].first = "https://" + std::to_string(page) + ".test";
    // The page is left and opened again, so that it is built up with the new addresses before the
    // keys are used.
    gui().goBack();
    gui().settings();
    frames(2);
    for (const auto& [address, key] : pages) {
        use(*key);
        EXPECT_EQ(opened, *address);
    }
    use(widget("withdrawCBtn"));
    EXPECT_TRUE(until([&] { return scene().activeName() == "SceneBeforeBoot"; }, 1));
    // Consent was stored as 1 at the start, so the 0 shows that withdrawing wrote it. The chosen
    // age is cleared too, and the refusal is noted under a key of its own.
    for (const auto& [key, value] : {std::pair("hasChosenAge", 0), {"canCollectPi", 0}, {"dontCollectPI", 1}})
        EXPECT_EQ(store().getInt(key), value) << key;
}
