#include "content/interface/style.h"
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "platform/engine.h"
#include "platform/widgets/gridLayout.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/slider.h"
#include "ui/screenLabels.h"

namespace content {

using platform::at;
using platform::edge;
using platform::fill;
using platform::SceneObject;
using platform::Text;

namespace {

constexpr vec2 bottom(0.5f, 0), bottomLeft(0, 0), bottomRight(1, 0), top(0.5f, 1), middle(0.5f), topLeft(0, 1),
    left(0, 0.5f), right(1, 0.5f);

/// Nobody sees a way to a scene that isn't there.
Element leadingTo(std::string scene, Element element) {
    Element way = group("", fill(), {std::move(element)});
    way.setUp = [scene = std::move(scene)](SceneObject& object) { object.setActive(object.scene().isDefined(scene)); };
    return way;
}

/// An offer at the end of a run: what it is, and a button that takes it.
Element offer(const std::string& name, float x, const std::string& icon, const std::string& button,
              const std::string& click) {
    Element take = menuKey(button, at(right, {-36, 0}, {58, 54}), "buttonGreen", "icon.forward", click);
    Element result{.kind = ElementKind::image,
                   .name = name,
                   .place = at(bottom, {x, 50}, {276, 68}),
                   .active = false,
                   .sprite = "panel",
                   .touchable = true,
                   .children = {picture("", at(left, {36, 0}, {44, 44}), icon),
                                label(name + "Text", fill(64, 72, 6, 8), 20, ""), std::move(take)}};
    result.setUp = popOn("go");
    return result;
}

}  // namespace

/// The row of keys at the foot of the main screen. The rules let two of them grow sideways, and count on their places.
std::vector<Element> menuButtons() {
    Element garage = menuKey("characterSelectBtn", at(bottomLeft, {86, 45}, {152, 80}), "button", "icon.garage",
                             "selectCharacter", {badge("newItemsNoty", "newItemsNotyText")});
    Element prizes = menuKey("winFromMainBtn", at(bottomLeft, {211, 45}, {80, 80}), "buttonYellow", "icon.prizeMachine",
                             "winNewCharacter", {badge("winFromMainBtnNoty", "winFromMainBtnNotyText")});
    Element online = menuKey("brButton", at(bottomRight, {-135, 45}, {80, 80}), "buttonGreen", "icon.online", "openBR",
                             {picture("brButtonImage", at({1, 1}, {-10, -10}, {40, 40}), "rank.0")});
    Element quests = menuKey("btnQuests", at(bottomRight, {-220, 45}, {80, 80}), "buttonPurple", "icon.quests",
                             "quests", {badge("notyObj", "notyText")});
    return {leadingTo("characterSelectScene", std::move(garage)), leadingTo("winVehicle", hidden(std::move(prizes))),
            std::move(online), std::move(quests)};
}

/// The daily competition: the player's place among a hundred others.
Element competitionScreen() {
    Element board{.kind = ElementKind::image,
                  .name = "leaderboardListObject",
                  .place = at(middle, {0, -24}, {548, 280}),
                  .active = false,
                  .sprite = "panel",
                  .touchable = true,
                  .children = {label("", at(top, {0, 58}, {500, 40}), 32, "daily competition", gold),
                               label("timeText", at(top, {0, 22}, {500, 28}), 20, ""),
                               list("leaderboardHolder", fill(18, 18, 15, 15), 1, {500, 60}, {0, 2})}};
    return upright(std::move(board), {{0.5f, 0.12f}, {0.5f, 0.74f}, vec2(0.5f), {0, 0}, {548, 0}}, 1.25f);
}

Element promotion() {
    Element result{
        .kind = ElementKind::image,
        .name = "promoAd",
        .place = at(middle, {0, 0}, {460, 250}),
        .active = false,
        .sprite = "panel",
        .touchable = true,
        .children = {picture("", at(middle, {0, 46}, {110, 110}), "icon.garage"),
                     styled(button("", at(middle, {-100, -76}, {180, 60}), "play", "openPromoAd"), "buttonGreen"),
                     button("", at(middle, {100, -76}, {180, 60}), "back", "goBack")}};
    result.setUp = popOn("go");
    return result;
}

/// What the run brought. The rules show one offer on each side at most.
std::vector<Element> resultBars() {
    return {
        group("bars", fill(),
              {offer("bar1", -170, "icon.video", "btnVideoAd", "mainGui.showVideoAd"),
               offer("bar2", -170, "icon.gift", "btnGift", "mainGui.openGift"),
               leadingTo("winVehicle", offer("bar3", 116, "icon.prizeMachine", "btnWinCharacter", "winNewCharacter")),
               notYet(offer("barDailyCompProgress", 116, "icon.leaderboard", "btnCompProgress", "dailyComp")),
               notYet(offer("barDailyCompDone", 116, "icon.trophy", "btnCompRew", "dailyComp"))},
              false)};
}

namespace {

/// A row of the daily competition.
Element competitionRow(ElementKind kind, const char* sprite) {
    return {.kind = kind,
            .name = "row",
            .place = at(middle, {0, 0}, {500, 60}),
            .sprite = sprite,
            .children = {label("rank", at(left, {38, 2}, {60, 40}), 24, "1", gold),
                         picture("vehicle", at(left, {96, 2}, {46, 46}), "icon.car"),
                         across(label("name", at(left, {236, 2}, {210, 40}), 22, ""), Text::Across::left),
                         across(label("score", at(right, {-70, 2}, {110, 40}), 24, "0"), Text::Across::right)}};
}

}  // namespace

void addScreenTemplates(platform::Resources& resources) {
    auto add = [&](const char* path, const Element& element) {
        resources.add(path, [element](SceneObject& root) {
            platform::dressElement(root, element);
            root.add<game::screenLabels>().collect();
        });
    };
    add("screens/competitionRow", competitionRow(ElementKind::image, "card"));
    add("screens/competitionClaim", competitionRow(ElementKind::button, "buttonGreen"));
}

}  // namespace content
