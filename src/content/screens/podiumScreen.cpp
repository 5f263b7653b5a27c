#include <tuple>

#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "ui/fadePanel.h"

namespace content {

using game::SceneObject;
using platform::at;
using platform::fill;
using platform::Text;

namespace {

constexpr vec2 middle(0.5f), top(0.5f, 1), bottom(0.5f, 0);

Element line(const char* name, const char* text, int row) {
    const float y = 62 - 38 * static_cast<float>(row);
    Element caption = label("", at(middle, {-90, y}, {260, 34}), 25, text);
    Element points = label(name, at(middle, {150, y}, {140, 34}), 25, "0", gold);
    caption.across = Text::Across::left;
    points.across = Text::Across::right;
    return group("", fill(), {std::move(caption), std::move(points)});
}

Element reward() {
    Element panel{.kind = platform::ElementKind::image,
                  .name = "rubyPanel",
                  .place = at(middle, {0, 0}, {520, 400}),
                  .active = false,
                  .sprite = "panel",
                  .touchable = true,
                  .setUp = [](SceneObject& object) { object.add<game::fadePanel>(); }};
    panel.children = {label("positionObj", at(top, {0, -48}, {300, 70}), 60, "", gold),
                      line("scoreText", "score", 0),
                      line("positionText", "place", 1),
                      line("survivalText", "survival", 2),
                      line("wantedPickupText", "wanted", 3),
                      line("totalText", "total", 4),
                      picture("", at(bottom, {-44, 46}, {54, 54}), "icon.ruby"),
                      label("rubyAmountText", at(bottom, {30, 46}, {100, 60}), 46, "+0")};
    return panel;
}

Element names() {
    Element panel = group("panelGameOver", fill(), {}, false);
    panel.setUp = [](SceneObject& object) { object.add<game::fadePanel>(); };
    for (const auto& [name, rank, x] : {std::tuple{"firstName", "firstRankIcon", 0.0f},
                                        {"secondName", "secondRankIcon", -225.0f},
                                        {"thirdName", "thirdRankIcon", 225.0f}}) {
        panel.children.push_back(picture(rank, at(bottom, {x, 92}, {44, 44}), "rank.0"));
        panel.children.push_back(label(name, at(bottom, {x, 50}, {210, 36}), 28, ""));
    }
    return panel;
}

}  // namespace

void addPodiumScreen(SceneObject& canvas, game::Component& owner) {
    addScreen(canvas, "podiumScreen", 30, {names(), reward()}, owner);
}

}  // namespace content
