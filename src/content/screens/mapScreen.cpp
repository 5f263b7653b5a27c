#include <array>
#include <string_view>

#include "content/interface/style.h"
#include "content/screens/elements.h"
#include "content/screens/keyHints.h"
#include "content/screens/screens.h"
#include "platform/widgets/selectable.h"
#include "ui/gameGUI.h"

namespace content {

namespace {

/// Arrow keys move the map, not the selection.
Element fixedButton(Element button) {
    button.setUp = [](platform::SceneObject& object) {
        object.get<platform::Selectable>()->navigation.automatic = false;
    };
    return button;
}

/// What sets the goal, and brings the map nearer and further: the keys, each beside a picture of its deed. They keep to
/// a corner, so that nothing on the map hides below them.
Element keyHints(const std::array<const char*, 3>& keys) {
    constexpr const char* icons[] = {"icon.mapPin", "icon.nearer", "icon.further"};
    Element column = group("", edge(bottomRight, {-14, 14}, {112, 114}), {});
    for (size_t i = 0; i < keys.size(); ++i) {
        const float y = -18 - 39 * static_cast<float>(i), width = std::string_view(keys[i]).size() > 2 ? 72 : 36;
        column.children.push_back(keyCap(at({1, 1}, {-36 - width / 2, y}, {width, 36}), keys[i]));
        column.children.push_back(picture("", at({1, 1}, {-15, y}, {30, 30}), icons[i]));
    }
    return column;
}

/// Who gives up a match leaves it, for nobody waits for him there; a run ends with its result.
Element question(bool isMatch) {
    Element panel{.kind = ElementKind::image,
                  .name = "exitPanel",
                  .place = fill(-400, -400, -400, -400),
                  .active = false,
                  .colour = vectorOf(ink::dark, 0.6f),
                  .touchable = true};
    Element board{
        .kind = ElementKind::image, .place = at(middle, {0, 0}, {420, 190}), .sprite = "panel", .touchable = true};
    board.children = {
        label("", at(middle, {0, 46}, {380, 50}), 30, "do you want to give up?"),
        button("cancelExitBtn", at(middle, {-95, -34}, {170, 56}), "no", "toggleExit"),
        styled(button("", at(middle, {95, -34}, {170, 56}), "yes", isMatch ? "restartLevel" : "gameOverViaGameManager"),
               "buttonRed")};
    panel.children = {upright(std::move(board), at(middle, {0, 0}, {420, 190}), 1.5f)};
    return panel;
}

/// The seconds until it goes on, over a street that waits in the dark. What shows how the run stands lies above and
/// stays bright; the number keeps clear of it, and of the player in the middle.
Element countDown() {
    return {.kind = ElementKind::image,
            .name = "transparantLayerPause",
            .place = fill(-400, -400, -400, -400),
            .active = false,
            .colour = vectorOf(ink::dark, 0.55f),
            .children = {upright(label("pauseCounter", at(middle, {0, -116}, {200, 100}), 90, "3", gold),
                                 at(middle, {0, -180}, {200, 100}), 1.5f)}};
}

}  // namespace

game::SceneObject& addMapScreen(game::gameGUI& gui) {
    const bool isMatch = gui.scene().isMatch;
    // A match has its teams and points at the upper left.
    const Place corner = isMatch ? edge(bottomLeft, {16, 44}, {130, 46}) : edge(topLeft, {16, -16}, {130, 46});
    const Place whenUpright = edge(bottomLeft, {16, 150}, {130, 46});  // above, there is no room beside a long score
    Element giveUp = styled(button("stopGameBtn", corner, "give up", "toggleExit"), "dropdown");
    const Place beside = at({1, 0.5f}, {26, 0}, {36, 36});
    giveUp.children = {forDevice(keyCap(beside, "E"), keyCap(beside, "Y"))};
    // In a match the map only shows where one is.
    Element uses = group("", fill(), {});
    if (!isMatch) uses.children = {forDevice(keyHints({"space", "R", "F"}), keyHints({"X", "RT", "LT"}))};
    Element panel = group(
        "mapPanel", fill(),
        {std::move(uses), hidden(picture("mapCross", at(middle, {0, 0}, {40, 40}), "icon.aim")),
         upright(fixedButton(styled(button("pauseReturn", edge(bottom, {0, 16}, {230, 64}), "continue", "togglePause"),
                                    "buttonGreen", "icon.play")),
                 edge(bottom, {0, 40}, {230, 64}), 1.4f),
         upright(fixedButton(std::move(giveUp)), whenUpright, 1.5f),
         grown(group("", edge(bottomLeft, {16, 10}, {200, 24}),
                     {rightText(label("", edge(bottomLeft, {0, 0}, {106, 24}), 16, "map seed")),
                      leftText(label("mapInfo", edge(bottomLeft, {106, 0}, {94, 24}), 16, ""))})),
         question(isMatch)},
        false);
    addScreen(gui.object(), "countDown", 1, {countDown()}, gui);
    return addScreen(gui.object(), "mapScreen", 20, {std::move(panel)}, gui);
}

}  // namespace content
