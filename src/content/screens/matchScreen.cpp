#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "managers/gameGUI.h"

namespace content {

using platform::at;
using platform::edge;
using platform::fill;

namespace {

constexpr vec2 top(0.5f, 1), middle(0.5f), bottom(0.5f, 0);

/// The time that is left; its last seconds jump in the middle of the screen.
Element clock() {
    Element timer = group(
        "mpTimer", edge(top, {0, -10}, {150, 50}),
        {picture("timerIcon", at({0, 0.5f}, {14, 2}, {34, 34}), "icon.timer"), label("mpTimerText", fill(), 44, "")});
    timer.setUp = popOn("pop");
    return timer;
}

/// How many play on each side: a bar that is cut into as many parts.
Element team(const char* name, float side, vec4 colour, int marks) {
    constexpr float length = 177.0349f, fromMiddle = 209.1774f;
    Element bar{.kind = ElementKind::image,
                .name = name,
                .place = at(top, {side * (fromMiddle - length / 2), -35}, {length, 14}),
                .colour = colour};
    for (int i = 0; i < marks; ++i)
        bar.children.push_back({.kind = ElementKind::image,
                                .place = at({side < 0 ? 0.0f : 1.0f, 0.5f}, {0, 0}, {3, 14}),
                                .colour = {0.04f, 0.05f, 0.1f, 1}});
    return bar;
}

Element waiting() {
    return hidden(group("getReadyObj", fill(),
                        {{.kind = ElementKind::image,
                          .place = at(middle, {0, 186}, {440, 60}),
                          .sprite = "panel",
                          .children = {label("waitingForText", fill(14, 14, 4, 8), 30, "")}}}));
}

}  // namespace

game::SceneObject& addMatchScreen(game::gameGUI& gui) {
    Element assist = label("assistObj", at(middle, {0, 120}, {400, 60}), 44, "assist", gold);
    assist.setUp = popIn();
    return addScreen(gui.object(), "matchScreen", 8,
                     {team("copBars", -1, {0.25f, 0.45f, 1, 1}, 15), team("wantedBars", 1, {0.95f, 0.25f, 0.2f, 1}, 3),
                      clock(), waiting(), hidden(std::move(assist))},
                     gui);
}

}  // namespace content
