#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "ui/gameGUI.h"

namespace content {

namespace {

/// The time that is left; its last seconds jump in the middle of the screen.
Element clock() {
    Element timer = group("mpTimer", edge(top, {0, -10}, {160, 50}),
                          {picture("timerIcon", at({0, 0.5f}, {15, 2}, {30, 30}), "icon.timer"),
                           label("mpTimerText", at(middle, {17, 0}, {126, 50}), 44, "")});
    timer.setUp = popOn("pop");
    return timer;
}

/// How many play on each side: a bar that is cut into as many parts.
Element team(const char* name, const char* caption, float side, vec4 colour, int marks) {
    constexpr float length = 177.0349f, besideClock = 84;
    Element bar{.kind = ElementKind::image,
                .name = name,
                .place = at(top, {side * (besideClock + length / 2), -42}, {length, 12}),
                .colour = colour};
    for (int i = 0; i < marks; ++i)
        bar.children.push_back({.kind = ElementKind::image,
                                .place = at({side < 0 ? 0.0f : 1.0f, 0.5f}, {0, 0}, {3, 14}),
                                .colour = {0.04f, 0.05f, 0.1f, 1}});
    return group(
        "", fill(),
        {std::move(bar), label("", at(top, {side * (besideClock + length / 2), -20}, {length, 26}), 19, caption)});
}

/// What the large number below it counts. In the last seconds the clock stands above the middle.
Element waiting() {
    return hidden(group("getReadyObj", fill(),
                        {{.kind = ElementKind::image,
                          .place = at(middle, {0, -60}, {390, 32}),
                          .sprite = "panel",
                          .children = {label("waitingForText", fill(12, 12, 3, 5), 22, "")}}}));
}

}  // namespace

game::SceneObject& addMatchScreen(game::gameGUI& gui) {
    Element assist = label("assistObj", at(middle, {0, -85}, {400, 60}), 44, "assist", gold);
    assist.setUp = popIn();
    return addScreen(gui.object(), "matchScreen", 8,
                     {hidden(group("teams", fill(),
                                   {team("copBars", "police", -1, {0.25f, 0.45f, 1, 1}, 15),
                                    team("wantedBars", "wanted", 1, {0.95f, 0.25f, 0.2f, 1}, 3)})),
                      clock(), waiting(), hidden(std::move(assist))},
                     gui);
}

}  // namespace content
