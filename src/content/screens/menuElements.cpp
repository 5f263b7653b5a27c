#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "platform/engine.h"
#include "platform/widgets/selectable.h"
#include "ui/growingButton.h"

namespace content {

using platform::SceneObject;

namespace {

/// Nobody sees a way to a scene that isn't there.
Element leadingTo(std::string scene, Element element) {
    Element way = group("", fill(), {std::move(element)});
    way.setUp = [scene = std::move(scene)](SceneObject& object) { object.setActive(object.scene().isDefined(scene)); };
    return way;
}

/// Grows away from its left side (0) or its right one (1) when it has something to say.
Element growing(Element key, float keptSide, const char* words) {
    Place& place = key.place;
    place.pivot.x = keptSide;
    place.position.x += (keptSide - 0.5f) * place.size.x;
    const float edge = 16, beside = 82;  // units from the words to the sides
    key.children.push_back(
        hidden(label("words", fill(keptSide > 0 ? edge : beside, keptSide > 0 ? beside : edge, 8, 14), 24, words)));
    key.setUp = [keptSide](SceneObject& object) {
        object.add<game::growingButton>();
        auto& icon = *object.findNamed("icon")->get<platform::RectTransform>();
        const float middle = object.get<platform::RectTransform>()->size().x / 2;
        icon.setAnchors({keptSide, icon.anchorMin().y});
        icon.setAnchoredPosition({keptSide > 0 ? -middle : middle, 0});
    };
    return key;
}

/// An offer at the end of a run: what it is, and a button that takes it. While the button shows, a finger anywhere on
/// the panel presses it.
Element offer(const std::string& name, float x, const std::string& icon, Element take) {
    constexpr float width = 276, height = 68, margin = 7;  // units, the last from the button to the panel's rim
    const float beside = take.place.size.x + 2 * margin;
    take.children.push_back({.kind = ElementKind::image,
                             .name = "wholePanel",
                             .place = fill(take.place.size.x + margin - width, -margin, -margin, -margin),
                             .colour = vec4(0),
                             .touchable = true});
    take = calling(std::move(take));
    Element result{.kind = ElementKind::image,
                   .name = name,
                   .place = at(bottom, {x, 50}, {width, height}),
                   .active = false,
                   .sprite = "panel",
                   .touchable = true,
                   .children = {picture("", at(left, {36, 0}, {44, 44}), icon),
                                label(name + "Text", fill(64, beside, 6, 8), 20, ""), std::move(take)}};
    result.setUp = popOn("go");
    return result;
}

Element offer(const std::string& name, float x, const std::string& icon, const std::string& button,
              const std::string& click) {
    return offer(name, x, icon, menuKey(button, at(right, {-36, 0}, {58, 54}), "buttonGreen", "icon.forward", click));
}

/// Its key says how many coins it brings.
Element videoOffer() {
    Element take = button("btnVideoAd", at(right, {-56, 0}, {98, 54}), "+0", "mainGui.showVideoAd");
    return offer("bar1", -170, "icon.video", styled(std::move(take), "buttonGreen", "icon.coin"));
}

}  // namespace

/// The row of keys at the foot of the main screen. Two of them may grow, one at a time.
std::vector<Element> menuButtons() {
    Element garage = menuKey("characterSelectBtn", at(bottomLeft, {86, 45}, {152, 80}), "button", "icon.garage",
                             "selectCharacter", {badge("newItemsNoty", "newItemsNotyText")});
    Element prizes = menuKey("winFromMainBtn", at(bottomLeft, {211, 45}, {80, 80}), "buttonYellow", "icon.prizeMachine",
                             "winNewCharacter", {badge("winFromMainBtnNoty", "winFromMainBtnNotyText")});
    Element online = menuKey("brButton", at(bottomRight, {-135, 45}, {80, 80}), "buttonGreen", "icon.online", "openBR",
                             {picture("brButtonImage", at({1, 1}, {-10, -10}, {40, 40}), "rank.0")});
    Element quests = menuKey("btnQuests", at(bottomRight, {-220, 45}, {80, 80}), "buttonPurple", "icon.quests",
                             "quests", {badge("notyObj", "notyText")});
    return {leadingTo("characterSelectScene", calling(std::move(garage))),
            leadingTo("winVehicle", hidden(calling(growing(std::move(prizes), 0, "win a prize")))), std::move(online),
            calling(growing(std::move(quests), 1, "take your rewards"))};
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
                     button("promoBack", at(middle, {100, -76}, {180, 60}), "back", "goBack")}};
    result.setUp = popIn(0.5f);
    return result;
}

/// What the run brought. The rules show one offer on each side at most.
std::vector<Element> resultBars() {
    return {
        group("bars", fill(),
              {videoOffer(), offer("bar2", -170, "icon.gift", "btnGift", "mainGui.openGift"),
               leadingTo("winVehicle", offer("bar3", 116, "icon.prizeMachine", "btnWinCharacter", "winNewCharacter")),
               offer("barDailyCompProgress", 116, "icon.leaderboard", "btnCompProgress", "dailyComp"),
               offer("barDailyCompDone", 116, "icon.trophy", "btnCompRew", "dailyComp")},
              false)};
}

}  // namespace content
