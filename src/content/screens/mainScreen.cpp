/*
 * Builds the main menu and the curtain that covers it while loading. The functions before
 * addMainScreen each describe one part as an element tree, with places for a lying and an upright
 * screen, and attach behaviour through setUp, which runs once the object exists. addMainScreen
 * nests these parts into one screen, where their order decides what covers what, and then adds the
 * curtain as a second screen far above it.
 */
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "launch/checkFade.h"
#include "platform/engine.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/dropdown.h"
#include "platform/widgets/gridLayout.h"
#include "ui/LocaleDropdown.h"
#include "ui/gameGUI.h"
#include "ui/pageLinks.h"
#include "ui/storeWarning.h"

namespace content {

namespace {

const vec4 dark(0.04f, 0.06f, 0.14f, 0.72f);

Element title() {
    Element words = group("title", edge(top, {0, -56}, {760, 100}),
                          {label("gameName1", at(middle, {-118, 0}, {420, 90}), 84, "HUBCAP", gold),
                           label("gameName2", at(middle, {206, 0}, {270, 90}), 84, "HEAT", red)});
    // Set on the group, so that both words move as one; they are separate labels only because
    // their colours differ.
    words.setUp = sway();
    return upright(std::move(words), edge(top, {0, -96}, {760, 100}));  // below the points
}

/// The first run begins with a lesson: steer with one hand, then the other,
/// brake with both. A key skips it.
Element lesson() {
    // Fractions of the screen, not units: on one 1000 units wide the hands stand at 220 and 780,
    // and the words at about a third of its height, below the hands.
    constexpr float left = 0.22f, right = 0.78f, words = 0.34f;  // the car is in the middle
    auto hand = [](float x) {
        return Element{.kind = ElementKind::image,
                       .place = at({x, 0.5f}, {0, 0}, {84, 84}),
                       .sprite = "icon.hand",
                       .keepShape = true,
                       .setUp = breathe()};
    };
    auto steer = [&](std::string name, std::string text, float x) {
        return group(std::move(name), fill(),
                     {hand(x), label("", at({x, words}, {0, 0}, {340, 40}), 26, std::move(text))}, false);
    };
    Element both =
        group("bothTut", fill(),
              {hand(left), hand(right), label("", at({0.5f, words}, {0, 0}, {400, 40}), 26, "use both to brake"),
               label("mouseBrakes", at({0.5f, words}, {0, -32}, {500, 30}), 18, "with the mouse: the right button")},
              false);
    // Between the keys of the main screen, or above them.
    const Place between{bottomLeft, bottomRight, bottom, {-5, 18}, {-524, 44}};
    // The place between the keys is the screen's width less 524 units, shifted 5 to the left: 257
    // stay free on the left and 267 on the right. Both lines fill the same group and have no
    // names, so they must not show together, and their order, keys before gamepad, is all that
    // tells them apart.
    Element others =
        group("otherHands", between,
              {label("", fill(), 18, "or press any key"), label("", fill(), 18, "or press A on the gamepad")});
    return group("tutMain", fill(),
                 {steer("leftTut", "steer left", left), steer("rightTut", "steer right", right), std::move(both),
                  upright(std::move(others), edge(bottom, {0, 108}, {500, 30}), 1.3f)},
                 false);
}

/// Marked until it has been used.
Element classicButton(const Place& place) {
    // The badge keeps its own size and hangs over the button's right edge. There is room for it
    // because settingsPage puts this button in the right column.
    Element result = settingButton("classicBtn", place, "icon.classic", "classic mode", "toggleClassic");
    Element mark = badge("newClassic", "");
    mark.place = at(right, {20, 2}, mark.place.size);  // clear of the box, and of the buttons above and below
    result.children.push_back(std::move(mark));
    return result;
}

Element settingsPage() {
    constexpr float width = 290, height = 50, gap = 9;
    // Columns 0 and 1 are centred 154 units to the left and right of the middle, which leaves 18
    // between buttons 290 wide. Rows count downwards in steps of 59: 84, 25, -34, -93, -152.
    auto cell = [&](int column, int row) {
        return at(middle, {(column - 0.5f) * (width + gap * 2), 84 - row * (height + gap)}, {width, height});
    };
    // Side 0 or 1, measured from the middle of the cell. Each half is 140.5 wide and centred 74.75
    // from the middle, so the two and the gap of 9 fill exactly the 290 of a whole cell.
    auto half = [&](int side) {  // two small ones in one cell
        return at(middle, {(side - 0.5f) * (width + gap) / 2, 0}, {(width - gap) / 2, height});
    };
    // Upright, all stand in one column over the whole height.
    auto inColumn = [](int row, Element element) {
        // Rows are placed by fractions of the height, so they spread out on a taller screen: row 0
        // at 0.85, row 9 at 0.112. An eleventh row would come to 0.03, at the very edge.
        return upright(std::move(element),
                       at({0.5f, 0.85f - 0.082f * static_cast<float>(row)}, {0, 0}, {width, height}), 1.5f, 1.5f);
    };
    auto plain = [&](std::string name, Place place, std::string icon, std::string text, std::string click) {
        Element result = button(std::move(name), place, std::move(text), std::move(click));
        result.icon = std::move(icon);
        return result;
    };
    // Both buttons sit in a group that fills one cell, so they move into the single column
    // together, as one row.
    auto links = group("", cell(1, 4),
                       {plain("privacyBtn", half(0), "", "privacy policy", "openPrivacy"),
                        plain("termsBtn", half(1), "", "terms of use", "openTerms")});
    Element pages = group("pages", at(bottom, {0, 24}, {240, 36}), {});
    const char* icons[] = {"icon.globe", "icon.video", "icon.online", "icon.link"};
    // The four icons stand at -90, -30, 30 and 90; at 52 wide they leave 8 between them and fit
    // the group's 240. The clicks count from 1 although the icons count from 0, so the first one
    // calls openSocial1.
    for (int i = 0; i < 4; ++i)
        pages.children.push_back(hidden(iconButton("", at(middle, {60 * (static_cast<float>(i) - 1.5f), 0}, {52, 36}),
                                                   icons[i], "openSocial" + std::to_string(i + 1))));
    pages.setUp = [](platform::SceneObject& object) { object.add<game::pageLinks>(); };
    // Each entry has two positions: the number given to inColumn holds for an upright screen, the
    // cell for a lying one. The angled view, for example, is fourth in the column but at the top
    // right of the two columns. A new entry needs a free spot in both.
    return group(
        "settingsPage", fill(),
        {upright(std::move(pages), at(bottom, {0, 40}, {240, 36}), 1.5f, 1.5f),
         upright(label("settingsTexts", at(middle, {0, 160}, {400, 60}), 44, "settings"), at(top, {0, -54}, {400, 60}),
                 1.2f),
         inColumn(0, settingButton("muteBtn", cell(0, 0), "icon.sound", "sound", "toggleMute")),
         inColumn(1, settingButton("noMusicBtn", cell(0, 1), "icon.music", "music", "toggleNoMusic")),
         inColumn(2, settingButton("batteryBtn", cell(0, 2), "icon.battery", "save battery", "toggleBattery")),
         inColumn(3, settingButton("angleBtn", cell(1, 0), "icon.angledView", "angled view", "toggleAngleView")),
         inColumn(4, settingButton("topDownBtn", cell(1, 1), "icon.topView", "top view", "toggleTopDown")),
         inColumn(5, classicButton(cell(1, 2))),
         inColumn(6, plain("languageBtn", cell(0, 3), "icon.language", "language", "showLanguage")),
         inColumn(7, plain("creditsBtn", cell(1, 3), "icon.credits", "credits", "showCredits")),
         inColumn(8, std::move(links)),
         inColumn(9, plain("withdrawCBtn", cell(0, 4), "icon.privacy", "withdraw consent", "withdrawConsent"))});
}

Element credits() {
    // The line break is part of the text: the label is 60 high, for two lines of size 20.
    constexpr const char* libraries =
        "SDL, Bullet, OpenAL, FreeType, SQLite,\nENet, libsodium, hiredis, GLM, libpng, JSON for Modern C++";
    Element content =
        group("creditsContent", at(middle, {0, 0}, {600, 400}),
              {label("", at(middle, {0, 130}, {600, 60}), 44, "HUBCAP HEAT"),
               label("", at(middle, {0, 70}, {600, 50}), 24, "an arcade car chase through a blocky world"),
               label("", at(middle, {0, 0}, {600, 34}), 20, "made with"),
               label("libraries", at(middle, {0, -46}, {600, 60}), 20, libraries),
               label("", at(middle, {0, -130}, {600, 50}), 28, "thank you for playing")});
    return group("creditsObject", fill(), {grown(std::move(content), 1.18f)}, false);
}

Element languages(const platform::Engine& engine) {
    const platform::Texts& texts = engine.texts;
    // So high that all languages find room below it, in keys for a finger.
    Element list{
        .kind = ElementKind::dropdown, .name = "btnEnglish", .place = at(middle, {0, 180}, {420, 44}), .textSize = 22};
    // The size before adding is the index that this locale is about to get, so the selected one
    // becomes the list's value. The comparison is by address, so the loop must go by reference: a
    // copy would never match. A choice in the store counts from 1, with 0 for none, and overrides
    // this: a stored 3 selects index 2.
    for (const platform::Locale& locale : texts.locales()) {
        if (&locale == &texts.selected()) list.value = static_cast<float>(list.options.size());
        list.options.push_back(locale.name);
    }
    // After a launch the player's own choice is applied only once the screens stand.
    if (const int chosen = engine.store.getInt("taalID")) list.value = static_cast<float>(chosen - 1);
    // The dropdown's own list layout is taken out before the grid goes in, so that two layouts
    // don't arrange the same entries. Two cells of 201, the 4 between them and 7 on both sides
    // make 420, the width of the dropdown, which gives two columns.
    list.setUp = [](platform::SceneObject& object) {
        object.get<platform::Dropdown>()->changed.bind(object.add<game::LocaleDropdown>(), "setLanguage");
        platform::SceneObject& entries = *object.findNamed("list");
        entries.remove(*entries.get<platform::ListLayout>());
        auto& grid = entries.add<platform::GridLayout>();
        grid.cellSize = {201, 50};
        grid.spacing = {4, 4};
        grid.padding = {7, 7, 7, 7};
    };
    return group("languagePanel", fill(), {upright(std::move(list), at(top, {0, -130}, {420, 44}), 1.55f)}, false);
}

}  // namespace

game::SceneObject& addMainScreen(game::gameGUI& gui) {
    // Both warnings start hidden and share one line, so there is room for only one at a time.
    Element notSaved =
        group("", edge(top, {0, -162}, {600, 30}),
              {hidden(label("notSaved", fill(), 20, "your progress can't be saved", gold)),
               hidden(label("begunAnew", fill(), 20, "your progress was damaged, some of it is lost", gold))});
    notSaved.setUp = [](platform::SceneObject& object) { object.add<game::storeWarning>(); };
    Element play = styled(button("btnPlayNew", edge(bottom, {0, 108}, {220, 64}), "play", "gameManager.onTouchBegin"),
                          "buttonGreen", "icon.play");
    play = upright(std::move(play), edge(bottom, {0, 118}, {220, 64}));  // where the text below it is larger
    Element start = group("LenR", edge(bottom, {0, 116}, {420, 44}),
                          {label("", fill(), 34, "tap to start"), label("", fill(), 34, "click to start")});
    // Touches pass through the text to what lies beneath it. An element has just one setUp, so the
    // animation, itself a function for an object, is called from within this one.
    start.setUp = [](platform::SceneObject& object) {
        object.add<platform::CanvasGroup>().blocksTouches = false;
        breathe()(object);
    };
    Element competition = hidden(
        menuKey("competitionBtn", edge(topLeft, {78, -12}, {52, 52}), "button", "icon.leaderboard", "dailyComp"));
    Element classic = grown(label("hardcoreModeText", edge(bottom, {0, 86}, {400, 20}), 20, "classic mode", gold));
    Element back = iconButton("returnBtn", edge(topLeft, {16, -16}, {56, 56}), "icon.back", "goBack");
    // The order of the children matters. The dark layer comes after the menu's own parts and
    // covers them, but before the quest, competition, settings, credits and language pages, which
    // stay bright above it. The settings and back buttons follow the pages, so they can still be
    // reached. The promotion and the lesson are outside mainPanel, so they don't vanish when it is
    // hidden.
    game::SceneObject& screen =
        addScreen(gui.object(), "menu", 10,
                  {group("mainPanel", fill(),
                         {group("menuRow", fill(), menuButtons()),
                          upright(std::move(competition), edge(topLeft, {100, -12}, {52, 52}), 1.35f),
                          title(),
                          std::move(start),
                          std::move(play),
                          std::move(classic),
                          {.kind = ElementKind::image,
                           .name = "transparantLayer",
                           .place = fill(-400, -400, -400, -400),
                           .active = false,
                           .colour = dark,
                           .touchable = true},
                          std::move(notSaved),
                          questScreen(),
                          competitionScreen(),
                          settingsPage(),
                          credits(),
                          languages(gui.engine()),
                          iconButton("settingsBtn", at(bottomRight, {-45, 45}, {80, 80}), "icon.settings", "settings"),
                          grown(std::move(back))}),
                   promotion(), lesson()},
                  gui);
    // From here on this name hides the colour that the dark layer above uses, so the curtain has
    // to be declared after the menu is built.
    Element dark = loadingScreen();
    // Relies on the text being the first child that loadingScreen lists.
    dark.children[0].active = gui.scene().isMatch;  // a run loads too quickly to read it
    // At 100 against the menu's 10, the curtain lies above everything in it. Despite its name it
    // isn't the main screen: the caller gets the menu back.
    game::SceneObject& curtain = addScreen(gui.object(), "mainCanvas", 100, {std::move(dark)}, gui);
    // The effect is applied by hand, since the curtain's root comes from addScreen and not from an
    // element with a setUp.
    cover()(curtain);
    curtain.add<game::checkFade>();
    return screen;
}

}  // namespace content
