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

constexpr const char *beWanted = "don't let them catch you", *bePolice = "stop the wanted player and take his car";

/// Before the start: what the player is, and what he has to do.
Element role(const char* name, const char* card, const char* role, const char* deed) {
    Element result{.kind = ElementKind::image,
                   .name = name,
                   .place = at(bottom, {0, 110}, {460, 92}),
                   .sprite = card,
                   .children = {label("", at({0.5f, 1}, {0, -30}, {430, 42}), 34, role, gold),
                                label("", at({0.5f, 0}, {0, 25}, {430, 32}), 22, deed)}};
    return upright(hidden(std::move(result)), at(bottom, {0, 320}, {460, 92}), 1.35f);
}

/// The same during the match: low enough to leave the road free, but above the hints on the keys.
Element task(const char* name, const char* card, const char* deed) {
    Element result{.kind = ElementKind::image,
                   .name = name,
                   .place = at(bottom, {0, 76}, {430, 36}),
                   .sprite = card,
                   .children = {label("", fill(12, 12, 3, 5), 21, deed)}};
    return upright(hidden(std::move(result)), at(bottom, {0, 285}, {430, 36}), 1.35f);  // above the keys of the police
}

/// What the large number below it counts. The clock above stays in sight.
Element waiting() {
    return hidden(group("getReadyObj", fill(),
                        {{.kind = ElementKind::image,
                          .place = at(middle, {0, 153}, {390, 32}),
                          .sprite = "panel",
                          .children = {label("waitingForText", fill(12, 12, 3, 5), 22, "")}}}));
}

}  // namespace

game::SceneObject& addMatchScreen(game::gameGUI& gui) {
    Element assist = label("assistObj", at(middle, {0, 120}, {400, 60}), 44, "assist", gold);
    assist.setUp = popIn();
    return addScreen(
        gui.object(), "matchScreen", 8,
        {hidden(group("teams", fill(),
                      {team("copBars", "police", -1, {0.25f, 0.45f, 1, 1}, 15),
                       team("wantedBars", "wanted", 1, {0.95f, 0.25f, 0.2f, 1}, 3)})),
         clock(), waiting(), role("roleOfWanted", "card.wanted", "you are wanted", beWanted),
         role("roleOfPolice", "card.police", "you are the police", bePolice),
         task("taskAsWanted", "card.wanted", beWanted), task("taskAsPolice", "card.police", bePolice),
         task("taskToFetch", "card.police", "take the star and become the wanted one"), hidden(std::move(assist))},
        gui);
}

}  // namespace content
