/*
 * Assembles the podium as trees of elements, which stay plain values that can be changed until
 * addPodiumScreen hands them to addScreen. Two screens come out of it. The backdrop holds a plane,
 * a light and the turning rays, and its canvas is placed at the cameras. The front holds the signs
 * of the three places with a crown, and the panel of results. Both of these get a fadePanel from
 * setUp, on the outermost object of their group.
 */
#include "content/interface/style.h"
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "platform/widgets/canvas.h"
#include "services/fadePanel.h"

namespace content {

using game::SceneObject;
using platform::Text;

namespace {

// Rows step down by 38 from 36 above the middle: row 0 lies at 36, row 4 at 36 - 152 = -116. Texts
// are 34 high, so 4 stay free between rows, and row 4 ends at -133, inside the panel, whose lower
// edge is at -170. The number carries the name, since it is what changes; the caption has none.
Element line(const char* name, const char* text, int row) {
    const float y = 36 - 38 * static_cast<float>(row);
    Element caption = label("", at(middle, {-90, y}, {260, 34}), 25, text);
    Element points = label(name, at(middle, {150, y}, {140, 34}), 25, "0", gold);
    caption.across = Text::Across::left;
    points.across = Text::Across::right;
    return group("", fill(), {std::move(caption), std::move(points)});
}

Element sparks() {
    Element result = group("counterParticles", at(middle, {238, 0}, {2, 2}), {});
    std::vector<std::string> names;
    for (int i = 0; i < 6; ++i) {
        names.push_back("spark" + std::to_string(i));
        result.children.push_back({.kind = platform::ElementKind::image,
                                   .name = names.back(),
                                   .place = at(middle, {0, 0}, vec2(7)),
                                   .colour = gold});
    }
    // sparkle gets the very names that the children carry, spark0 to spark5. One loop makes both,
    // so a different count keeps them in step.
    result.setUp = sparkle(names);
    return result;
}

Element reward() {
    Element panel{.kind = platform::ElementKind::image,
                  .name = "rubyPanel",
                  .place = at(middle, {0, 0}, {520, 340}),
                  .active = false,
                  .sprite = "panel",
                  .touchable = true,
                  .setUp = [](SceneObject& object) { object.add<game::fadePanel>(); }};
    // The place, and what it brought.
    Element place = label("positionObj", at(top, {-110, -54}, {220, 70}), 60, "", gold);
    Element rubies = label("rubiesWon", at(top, {140, -54}, {140, 60}), 46, "+0");
    // Both texts lean towards the ruby that lies between them, so the three stay together however
    // short the texts are.
    place.across = Text::Across::right;
    rubies.across = Text::Across::left;
    panel.children = {std::move(place),
                      picture("", at(top, {34, -54}, {54, 54}), "icon.ruby"),
                      std::move(rubies),
                      line("scoreText", "score", 0),
                      line("positionText", "place", 1),
                      line("survivalText", "survival", 2),
                      line("wantedPickupText", "stars taken", 3),
                      line("totalText", "total", 4),
                      sparks()};
    return panel;
}

/// On the front of a block, whose top it follows: the place, and who it is.
Element sign(const std::string& place, const char* number) {
    Element card{.kind = platform::ElementKind::image,
                 .name = place + "Card",
                 .place = at(middle, {0, -88}, {208, 68}),
                 .sprite = "card"};
    card.children = {label("", at(left, {28, 2}, {40, 56}), 46, number, gold),
                     leftText(label(place + "Name", at(left, {112, 2}, {118, 32}), 24, "")),
                     picture(place + "RankIcon", at(right, {-22, 2}, {32, 32}), "rank.0")};
    // The outer group has no size: it is a bare point to follow the block with, and the card hangs
    // 88 below it. For "first" the names become firstSign, firstCard, firstName and firstRankIcon.
    return group(place + "Sign", at(middle, {0, 0}, vec2(0)), {std::move(card)});
}

Element signs() {
    Element crown = hidden(picture("winnersCrown", at(top, {0, -58}, {72, 72}), "icon.crown"));
    crown.setUp = popIn();
    crown = upright(std::move(crown), at(middle, {0, 190}, {72, 72}), 1.3f);  // right above the winner
    Element panel = group("panelGameOver", fill(),
                          {sign("third", "3"), sign("second", "2"), sign("first", "1"), std::move(crown)}, false);
    panel.setUp = [](SceneObject& object) { object.add<game::fadePanel>(); };
    return panel;
}

}  // namespace

void addPodiumScreen(SceneObject& canvas, game::Component& owner) {
    Element plane{.kind = platform::ElementKind::image, .place = fill(), .colour = vectorOf(0x2B3A7C)};
    Element light{.kind = platform::ElementKind::image,
                  .place = at(middle, {0, 10}, vec2(1000)),
                  .sprite = "glow",
                  .colour = vec4(1, 1, 1, 0.3f)};
    auto& back = addScreen(canvas, "podiumBack", 55, {std::move(plane), std::move(light), rays()}, owner);
    // Counts on addScreen having put a Canvas on the object that it returns.
    back.get<platform::Canvas>()->place = platform::Canvas::Place::cameras;
    addScreen(canvas, "podiumScreen", 30, {signs(), reward()}, owner);
}

}  // namespace content
