/*
 * Adds three screens around the prize machine to the object of the gui: a backdrop, a front with
 * keys and the labels of three prizes, and a dark curtain that the gui keeps a hold of. The keys
 * and the lever reach the machine through the names "slotManager", "spin" and
 * "showVideoBeforeSpin", which are plain strings, so renaming a method there means changing them
 * here. Paying and watching a video are two keys on one spot, the second of them hidden at first.
 */
#include "collection/prizes/characterWinGui.h"
#include "content/interface/style.h"
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "core/prize.h"
#include "platform/widgets/button.h"
#include "platform/widgets/canvas.h"
#include "ui/blinkingButton.h"

namespace content {

using platform::SceneObject;

namespace {

// An element has room for one setUp, so the one it came with is kept inside the new one and runs
// first; assigning directly would lose it. The test is for keys that had none.
Element blinking(Element key) {
    key.setUp = [before = std::move(key.setUp)](SceneObject& object) {
        if (before) before(object);
        object.add<game::blinkingButton>().calls = true;
    };
    return key;
}

/// Below a prize: its name, and whether the player had it already.
std::vector<Element> labelsOf(int slot) {
    // Slots count from 0 and names from 1: slot 0 gives nameText1 at -228, slot 2 gives nameText3
    // at 228.
    const std::string number = std::to_string(slot + 1);
    const float x = 228.0f * static_cast<float>(slot - 1);
    Element name = label("nameText" + number, at(middle, {x, -84}, {216, 34}), 26, "");
    name.setUp = popIn();
    // The first slot has no status, so there is no newText1 to look for; the tags begin with
    // newText2.
    if (slot == 0) return {std::move(name)};
    Element status = group("newText" + number, at(middle, {x, -116}, {120, 28}), {});
    // Both tags fill the same group and have no names. Their order tells them apart: "new" is
    // child 0, "duplicate" child 1.
    for (const char* word : {"new", "duplicate"})
        status.children.push_back({.kind = ElementKind::image,
                                   .place = fill(),
                                   .sprite = std::string("tag.") + word,
                                   .children = {label("", fill(6, 6, 1, 3), 18, word)}});
    status.setUp = popIn(0.15f);
    return {std::move(name), std::move(status)};
}

/// The machine's lever can be pulled too. Keys have no use for a second key of the same kind.
Element lever() {
    // An opacity of 0 leaves the image unseen while it still takes touches, over the lever that
    // the machine itself shows.
    Element area{.kind = ElementKind::image,
                 .name = "spinButton2",
                 .place = at(middle, {152, 10}, {90, 150}),
                 .colour = vec4(1, 1, 1, 0),
                 .touchable = true};
    area.setUp = [](SceneObject& object) {
        auto& button = object.add<platform::Button>();
        button.click.bind("slotManager", "spin");
        button.navigation.automatic = false;
    };
    return area;
}

}  // namespace

void addPrizeScreens(game::characterWinGui& gui) {
    Element plane{.kind = ElementKind::image, .name = "colorPlane", .place = fill(), .colour = vectorOf(0x2B3A7C)};
    Element light{.kind = ElementKind::image,
                  .place = at(middle, {0, 10}, vec2(1000)),
                  .sprite = "glow",
                  .colour = vec4(1, 1, 1, 0.3f)};
    auto& back = addScreen(gui.object(), "prizeBack", -10, {std::move(plane), std::move(light), rays()}, gui);
    back.get<platform::Canvas>()->place = platform::Canvas::Place::cameras;

    Element garage = styled(button("garageBtn", at(bottomLeft, {82, 48}, {132, 68}), "", "garageButton"), "button");
    garage.icon = "icon.garage";
    // The name is that of the whole group, so switching it hides the badge together with its
    // number.
    garage.children = {hidden(group("newAmountText", at({1, 1}, {-8, -8}, {32, 32}),
                                    {picture("", fill(), "badge"), label("", fill(3, 3, 3, 3), 19, "1")}))};
    Element play = iconButton("playBtn", at(bottomRight, {-82, 48}, {132, 68}), "icon.play", "playBtn");
    play.sprite = "buttonGreen";
    const Place middleKey = at(bottom, {0, 50}, {240, 74});
    // Both ways to spin share the place, the look and the price from game::turnPrice; they differ
    // in their names and in what a click calls.
    auto spin = [&](const char* name, const char* amount, const char* click) {
        Element key = priced(styled(button(name, middleKey, "spin", click), "buttonYellow"), amount, game::turnPrice);
        key.textSize = 34;
        return key;
    };
    Element video = hidden(spin("spinAdButton", "adRestMoney", "slotManager.showVideoBeforeSpin"));
    // Added to the children rather than assigned, which would drop those that priced or styled may
    // have put there.
    video.children.push_back(picture("", at({0, 1}, {4, -4}, {44, 44}), "icon.video"));

    Element leave = iconButton("returnBtn", edge(topLeft, {16, -16}, {56, 56}), "icon.back", "playBtn");
    std::vector<Element> front{grown(std::move(leave)),
                               purse("moneyText"),
                               lever(),
                               std::move(garage),
                               blinking(spin("spinButton", "spinPriceText", "slotManager.spin")),
                               blinking(std::move(video)),
                               std::move(play)};
    // Each slot gives one or two labels, and they join the front one by one: five in all.
    for (int slot = 0; slot < 3; ++slot)
        for (Element& element : labelsOf(slot)) front.push_back(std::move(element));
    addScreen(gui.object(), "prizeFront", 5, front, gui);

    SceneObject& curtain = addScreen(
        gui.object(), "mainCanvas", 100,
        {{.kind = ElementKind::image, .name = "cover", .place = fill(), .colour = vec4(0.04f, 0.05f, 0.1f, 1)}}, gui);
    cover()(curtain);
    gui.curtain = curtain;
}

}  // namespace content
