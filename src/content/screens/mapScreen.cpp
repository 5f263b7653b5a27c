#include <array>
#include <string_view>

#include "content/interface/style.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "managers/gameGUI.h"
#include "platform/widgets/selectable.h"

namespace content {

using platform::at;
using platform::edge;
using platform::fill;

namespace {

constexpr vec2 bottom(0.5f, 0), bottomLeft(0, 0), topRight(1, 1), top(0.5f, 1), middle(0.5f), topLeft(0, 1);

/// Arrow keys move the map, not the selection.
Element fixedButton(Element button) {
    button.setUp = [](platform::SceneObject& object) {
        object.get<platform::Selectable>()->navigation.automatic = false;
    };
    return button;
}

/// What sets the goal, brings the map nearer and further, and gives up: the keys, each beside a picture of its deed.
Element keyHints(const char* name, const std::array<const char*, 4>& keys) {
    constexpr const char* icons[] = {"icon.mapPin", "icon.nearer", "icon.further", "icon.whiteFlag"};
    Element row = hidden(group(name, edge(topRight, {-14, -20}, {300, 36}), {}));
    float x = 0;
    for (size_t i = keys.size(); i-- > 0;) {
        const float width = std::string_view(keys[i]).size() > 2 ? 70 : 34;
        Element cap{
            .kind = ElementKind::image, .place = edge({1, 0.5f}, {x - 32, 0}, {width, 34}), .sprite = "dropdown"};
        cap.children = {label("", fill(4, 4, 2, 7), 17, keys[i])};
        row.children.push_back(std::move(cap));
        row.children.push_back(picture("", edge({1, 0.5f}, {x, 0}, {30, 30}), icons[i]));
        x -= width + 42;
    }
    return row;
}

Element question() {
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
        styled(button("", at(middle, {95, -34}, {170, 56}), "yes", "gameOverViaGameManager"), "buttonRed")};
    panel.children = {upright(std::move(board), at(middle, {0, 0}, {420, 190}), 1.5f)};
    return panel;
}

}  // namespace

game::SceneObject& addMapScreen(game::gameGUI& gui) {
    Element hint{.kind = ElementKind::image,
                 .name = "mapHint",
                 .place = edge(top, {0, -16}, {360, 46}),
                 .sprite = "panel",
                 .colour = vec4(1, 1, 1, 0.9f),
                 .children = {label("", fill(16, 16, 4, 6), 21, "tap the map to set a goal")}};
    Element panel = group(
        "mapPanel", fill(),
        {std::move(hint), keyHints("mapKeys", {"space", "R", "F", "E"}), keyHints("mapPad", {"X", "RT", "LT", "Y"}),
         hidden(picture("mapCross", at(middle, {0, 0}, {40, 40}), "icon.aim")),
         upright(fixedButton(styled(button("pauseReturn", edge(bottom, {0, 16}, {230, 64}), "drive on", "togglePause"),
                                    "buttonGreen", "icon.play")),
                 edge(bottom, {0, 40}, {230, 64}), 1.4f),
         upright(fixedButton(styled(button("stopGameBtn", edge(topLeft, {16, -16}, {130, 46}), "give up", "toggleExit"),
                                    "dropdown")),
                 edge(topLeft, {16, -16}, {130, 46}), 1.2f),
         label("mapInfo", edge(bottomLeft, {16, 10}, {200, 24}), 16, ""), question()},
        false);
    Element counter = group("transparantLayerPause", fill(),
                            {label("pauseCounter", at(middle, {0, 112}, {200, 110}), 90, "3", gold)}, false);
    return addScreen(gui.object(), "mapScreen", 20, {std::move(panel), std::move(counter)}, gui);
}

}  // namespace content
