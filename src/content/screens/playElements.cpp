#include "content/interface/style.h"
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/keyHints.h"
#include "content/screens/screens.h"
#include "platform/engine.h"
#include "platform/widgets/canvasGroup.h"
#include "police/policeLightScriptGui.h"
#include "ui/besideText.h"

namespace content {

using platform::Text;

namespace {

Element gauge(std::string name, Place place, Ink ink, float max = 1, float value = 1) {
    return {.kind = ElementKind::slider,
            .name = std::move(name),
            .place = place,
            .colour = vectorOf(ink),
            .max = max,
            .value = value,
            .gauge = true};
}

/// The same with a sign beside it that tells what it measures.
Element gaugeOf(const char* icon, std::string name, Ink ink, float max = 1, float value = 1) {
    Element result = hidden(gauge(std::move(name), edge(bottom, {0, 20}, {240, 20}), ink, max, value));
    result.children = {picture("", at({0, 0.5f}, {-22, 0}, {36, 36}), icon)};
    return result;
}

Element star() {
    Element star = hidden(picture("star", at(middle, {0, 0}, {38, 38}), "icon.starRed"));
    star.setUp = [](platform::SceneObject& object) {
        auto& sprites = object.engine().interface.sprites;
        auto& light = object.add<game::policeLightScriptGui>();
        light.redLight = sprites.find("icon.starRed");
        light.blueLight = sprites.find("icon.starBlue");
        light.alien1 = sprites.find("icon.alien");
        light.alien2 = sprites.find("icon.alienPurple");
    };
    return star;
}

/// The wanted level. The police place the stars in lines as they show.
Element stars() {
    Element row = group("stars", fill(), {});
    for (int i = 0; i < 10; ++i) row.children.push_back(star());
    return upright(group("copStars", edge(top, {0, -66}, {40, 40}), {std::move(row)}), edge(top, {0, -82}, {40, 40}),
                   1.25f);
}

/// The player's health on foot, ten hearts at most, in lines of five: one long line would run over the stars. They fade
/// in when he gets out.
Element hearts(std::string name, const char* icon) {
    constexpr int inLine = 5;
    Element rows = group(std::move(name), edge(topLeft, {18, -72}, {135, 28}), {});
    for (int i = 0; i < 10; ++i) {
        const vec2 place(14 + 27 * (i % inLine), -27 * (i / inLine));
        Element heart = picture("heart", at({0, 0.5f}, place, {28, 28}), icon);
        heart.colour.a = 0;
        rows.children.push_back(hidden(std::move(heart)));
    }
    return upright(std::move(rows), edge(topLeft, {18, -92}, {135, 28}), 1.2f);
}

/// The place that a lost one leaves jumps, so that the loss is seen.
Element lostHearts() {
    Element row = hearts("lostHearths", "icon.heartEmpty");
    for (Element& place : row.children) place.setUp = popIn();
    return row;
}

/// What does the same on the keyboard and on a gamepad.
struct Twins {
    const char *key, *button;
};
constexpr Twins door{"E", "Y"}, cancel{"Q", "B"}, shoot{"space", "RT"};

Element key(std::string name, Place place, std::string sprite, std::string icon, std::string click, Twins twins) {
    return hidden(menuKey(std::move(name), place, std::move(sprite), std::move(icon), std::move(click),
                          {namedKey(topLeft, twins.key, twins.button)}));
}

/// A key with a gauge below it that shows how far it has loaded.
Element loading(const std::string& holder, vec2 place, Element button, std::string gaugeName, float max) {
    button.active = true;
    button.place = edge(top, {0, 0}, {84, 84});
    return group(
        holder, at(bottomRight, place, {84, 104}),
        {std::move(button), gauge(std::move(gaugeName), edge(bottom, {0, 0}, {84, 16}), ink::yellow, max, max)}, false);
}

/// A held power-up with a ring around it that closes with its level.
Element slot(const std::string& number, const std::string& animator, float x) {
    Element ring = picture("itemOutline" + number, fill(), "ring");
    ring.radial = true;
    Element arriving = picture("animItem" + number, fill(-12, -12, -12, -12), "");
    arriving.setUp = appearOn({"item" + number + "trigger"}, 1.1f);
    Element result =
        group(animator, fill(),
              {picture("", fill(), "ring.back"), std::move(ring), picture("item" + number, fill(13, 13, 13, 13), "")});
    result.setUp = brightAfter("animate1", "return1");
    return group("", edge(bottomLeft, {x, 0}, {66, 66}), {std::move(result), std::move(arriving)});
}

/// The best three of a match and the player's own place, with a crown beside the first.
Element matchScores() {
    Element rows = group("scoreGuiItems", fill(0, 0, 44, 0), {});
    for (int i = 0; i < 4; ++i) {
        Element row = label("rank", {topLeft, {1, 1}, topLeft, {0, -24.0f * static_cast<float>(i)}, {0, 24}}, 18, "");
        row.across = Text::Across::left;
        if (i == 0) row.children = {hidden(picture("crownIcon", at({0, 0.5f}, {110, -1.9f}, {22, 22}), "icon.crown"))};
        rows.children.push_back(std::move(row));
    }
    rows.setUp = [](platform::SceneObject& object) { object.add<platform::CanvasGroup>().alpha = 0; };
    Element own = label("myScoreMP", edge(topLeft, {0, 0}, {240, 42}), 36, "0", gold);
    own.across = Text::Across::left;
    return upright(hidden(group("mpPanel", edge(topLeft, {18, -104}, {240, 150}), {std::move(own), std::move(rows)})),
                   edge(topLeft, {18, -134}, {240, 150}), 1.2f);
}

/// What a message or an event is written on.
Element board(std::string name, Place place, std::vector<Element> children) {
    return {.kind = ElementKind::image,
            .name = std::move(name),
            .place = place,
            .sprite = "panel",
            .children = std::move(children)};
}

/// News of quests and power-ups, for a moment. The score and the stars above it stay in sight, and so does most of the
/// way ahead: a single word has a small board.
Element banner() {
    Element paper = board("questNotyPaper", at(middle, {0, 0}, {360, 34}), {});
    paper.setUp = [](platform::SceneObject& object) { object.add<game::aroundText>(); };
    Element result = group("questNotyAnimator", edge(top, {0, -133}, {360, 34}),
                           {std::move(paper), label("questNotyText", fill(12, 12, 3, 5), 19, "")});
    result.setUp = appearOn({"showNoty"}, 3);
    return upright(std::move(result), edge(topRight, {-16, -252}, {360, 40}), 1.2f);  // below the mini-map
}

/// The event that runs in the street: its points, its time and how far it has got. It has the place of the power-ups,
/// which are hidden meanwhile, and ends where the arrow to the target begins.
Element event() {
    constexpr vec2 size(200, 52);
    const auto icon = [](const char* name, float x, const char* sprite) {
        return picture(name, edge({0, 0.5f}, {x, 1}, {26, 26}), sprite);
    };
    Element score = label("activityScore", edge({0, 0.5f}, {38, 0}, {59, 36}), 27, "0", gold);
    Element timer = rightText(label("activityTimer", edge({1, 0.5f}, {-13, 0}, {84, 44}), 27, ""));
    Element progress = leftText(label("activityRightText", edge(bottom, {0, -20}, {size.x - 24, 20}), 20, ""));
    Element result = board("activityGuiObj", edge(topLeft, {16, -178}, size),  // below news
                           {icon("", 11, "icon.trophy"), std::move(score), icon("activityClock", 110, "icon.timer"),
                            std::move(timer), hidden(std::move(progress))});
    result.active = false;
    result.setUp = popOn("pop");
    return upright(std::move(result), edge(topLeft, {16, -222}, size), 1.2f);
}

/// Time almost stands still: get out of this vehicle.
Element getOut() {
    Element text = label("", fill(120, 16, 6, 8), 40, "get out", gold);
    Element prompt =
        board("getOutAnimator", at(middle, {0, -150}, {360, 110}),
              {picture("wreckedImage", at({0, 0.5f}, {66, 4}, {86, 86}), "icon.wreck"),
               hidden(picture("stuntImage", at({0, 0.5f}, {66, 4}, {86, 86}), "icon.item.speed")), std::move(text)});
    prompt.setUp = popOn("getOut");
    return group("almostWreckedPanel", fill(), {upright(std::move(prompt), at(middle, {0, -220}, {360, 110}), 1.4f)},
                 false);
}

/// Online: the way out, where nobody answers any more. Who plays on sees his car above it, and his buttons beside it.
/// Keys leave by the map: were this one selected, the next touch of a gamepad's gas would end the match.
Element disconnected() {
    Element panel = board("disconnectPanel", edge(bottom, {0, 12}, {400, 190}),
                          {label("", at(top, {0, -34}, {370, 44}), 32, "connection lost"),
                           label("disconnectReason", at(middle, {0, 8}, {370, 50}), 20, ""),
                           styled(button("", at(bottom, {0, 42}, {180, 58}), "leave", "restartLevel"), "buttonGreen")});
    panel.touchable = true;
    return grown(hidden(std::move(panel)));
}

}  // namespace

std::vector<Element> playSigns(bool isMatch) {
    Element items = group("itemObjectsGUI", edge(topLeft, {16, -158}, {144, 66}),
                          {slot("1", "itemAnimator", 0), slot("2", "itemAnimator2", 76)}, !isMatch);  // brings none
    return {stars(),
            lostHearts(),
            hearts("hearths", "icon.heart"),
            upright(std::move(items), edge(topLeft, {16, -222}, {144, 66}), 1.25f),
            matchScores(),
            event()};
}

std::vector<Element> playKeys() {
    Element breath = gaugeOf("icon.swimmer", "swimBalkje", ink::sky);
    breath.setUp = popOn("throb");
    const Place corner = at(bottomRight, {-60, 58}, {88, 84}), beside = at(bottomRight, {-148, 50}, {68, 68});
    return {
        std::move(breath),
        gaugeOf("icon.trophy", "tankerSlider", ink::orange, 30, 0),
        key("exitCarBtn", corner, "button", "icon.exitCar", "exitVehicle", door),
        key("enterVehicleBtn", corner, "buttonGreen", "icon.enterCar", "enteringVehicle", door),
        key("swapVehicleBtn", corner, "button", "icon.swapCar", "swapVehicle", door),
        upright(key("cancelBtn", beside, "buttonRed", "icon.close", "cancelEnter", cancel),
                at(bottomRight, {-166, 56}, {80, 80})),
        loading("heliShootObj", {-60, 162},
                key("heliShootButton", {}, "buttonRed", "icon.shoot", "useShootButton", shoot), "shootSlider", 1),
        loading("boostCopBtn", {-60, 162}, key("boostCopKey", {}, "buttonYellow", "icon.boost", "boostCopCar", shoot),
                "btnBoostCopSlider", 100),
        loading("spawnCopBtn", {-150, 162}, key("spawnCopKey", {}, "button", "icon.policeCar", "spawnInCopCar", shoot),
                "btnSpawnCopSlider", 100),
        getOut(),
        disconnected(),
        banner()};
}

}  // namespace content
