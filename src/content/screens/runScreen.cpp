#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/keyHints.h"
#include "content/screens/screens.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/canvasGroup.h"
#include "ui/besideText.h"
#include "ui/gameGUI.h"

namespace content {

namespace {

/// What to do at once, and the seconds that are left for it: below the player, since news come above him.
Element warning(std::string name, std::string counter, std::string text) {
    Element panel = group(std::move(name), at(middle, {0, -62}, {560, 60}),  // above the one to get out
                          {rightText(label("", edge(left, {0, 0}, {340, 40}), 28, std::move(text), red)),
                           leftText(label(std::move(counter), edge(right, {0, 0}, {200, 60}), 50, "10"))},
                          false);
    return upright(std::move(panel), at(middle, {0, -100}, {560, 60}), 1.25f);
}

Element moment() {
    Element panel = group("eventCanvas", edge(top, {0, -40}, {600, 170}),
                          {label("eventTextObj", edge(top, {0, -18}, {400, 92}), 56, ""),  // below the points
                           label("scoreTextObj", edge(bottom, {0, 0}, {300, 52}), 44, "", gold)});
    panel.setUp = appearOn({"multiAnim", "eventAnim"}, 2.2f);
    return upright(std::move(panel), at(middle, {0, 100}, {600, 170}));
}

Element endOfRun() {
    Element best = hidden(label("bestText", at(middle, {0, -28}, {400, 46}), 34, ""));
    best.setUp = popIn();
    Element again = styled(button("restartBtn", at(middle, {0, -92}, {260, 72}), "restart", "restartLevel"),
                           "buttonGreen", "icon.again");
    again.setUp = popIn();
    again = calling(std::move(again));
    return group("gameOverPanel", fill(),
                 {grown(group("", at(middle, {0, 0}, {600, 300}), {std::move(best), std::move(again)}), 1.4f),
                  group("offers", fill(), resultBars())});
}

/// How to drive or fly: two hands at the sides of the screen, or keys.
Element drivingHints() {
    auto hand = [](float x) {
        return Element{.kind = ElementKind::image,
                       .place = at({x, 0.35f}, {0, 0}, {64, 64}),  // between the keys and the car
                       .sprite = "icon.hand",
                       .keepShape = true,
                       .setUp = breathe()};
    };
    const Place below = edge(bottom, {0, 12}, {450, 46});
    Element hints = group("mainLR", fill(),
                          {group("handHints", fill(), {hand(0.22f), hand(0.78f)}), drivingKeys("drivingKeys", below),
                           flyingKeys("flyingKeys", below), sailingKeys("sailingKeys", below)},
                          false);
    hints.setUp = [](platform::SceneObject& object) { object.add<platform::CanvasGroup>(); };
    return hints;
}

/// The streets around, below the coins.
Element miniMap(bool isMatch) {
    const vec2 place(-16, isMatch ? -98 : -58), size(isMatch ? 120 : 138);  // a match has keys below it
    Element map{.kind = ElementKind::image,
                .name = "map",
                .place = edge(topRight, place, size),
                .active = isMatch,  // a run shows it when it begins
                .sprite = "priceTag",
                .children = {{.kind = ElementKind::rawImage, .place = fill(5, 5, 5, 5)}}};
    map.setUp = [](platform::SceneObject& object) { object.add<platform::CanvasGroup>(); };
    return grown(std::move(map), 1.25f);
}

}  // namespace

game::SceneObject& addRunScreen(game::gameGUI& gui) {
    // Beside the points that it is added to: below them are the stars.
    Element bonus = rightText(hidden(label("bonusScore", at(middle, {0, 0}, {150, 46}), 34, "", gold)));
    bonus.setUp = [](game::SceneObject& object) { object.add<game::besideText>().gap = 8; };
    Element score = label("score", edge(top, {0, -10}, {340, 54}), 46, "0");
    score.children = {std::move(bonus)};
    const bool isMatch = gui.scene().isMatch;
    Element reason = hidden(label("gameOverText", edge(top, {0, -62}, {700, 110}), 84, "", red));
    reason.setUp = popIn();
    if (isMatch) {  // whose mini-map stays to the end
        reason.place = edge(top, {0, -10}, {390, 150});
        reason = upright(std::move(reason), edge(top, {0, -72}, {370, 190}));
    }
    std::vector<Element> acting = playKeys();
    acting.insert(acting.end(),
                  {grown(iconButton("clearPauseBtn", edge(topLeft, {16, -12}, {52, 52}), "icon.pause", "togglePause")),
                   warning("restrictedPanel", "restrictedCounterObj", "come down!"), moment(), drivingHints()});
    return addScreen(
        gui.object(), "hud", 5,
        {grown(std::move(score), 1.25f), purse("money", isMatch ? 54 : 12),  // a match shows its teams above
         miniMap(isMatch), group("signs", fill(), playSigns(isMatch)), group("acting", fill(), std::move(acting)),
         std::move(reason), endOfRun()},
        gui);
}

void addVehicleSign(game::gameGUI& gui) {
    game::SceneObject& sign = gui.scene().make("vehicleSign", &gui.object());
    auto& canvas = sign.add<platform::Canvas>();
    canvas.place = platform::Canvas::Place::world;
    canvas.rect().setSizeDelta({200, 60});
    platform::buildElement(sign, label("enteringText", fill(), 23, ""));
    sign.setActive(false);
}

}  // namespace content
