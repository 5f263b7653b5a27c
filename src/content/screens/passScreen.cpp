/*
 * Describes the season pass as trees of elements: a strip of slots that scrolls above a ruby bar,
 * a button to each track, and a panel on which an old rank makes way for a new one. addPassScreen
 * hangs two screens under one tagged holder, and both share its battlePassManager. The row of
 * slots starts empty; addPassTemplates registers the builders for single cells by name.
 */
#include "content/interface/style.h"
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/lobbyScreen.h"
#include "platform/engine.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/gridLayout.h"
#include "platform/widgets/scrollView.h"
#include "progression/battlePassManager.h"
#include "progression/passRewardBtn.h"
#include "progression/rubyCurve.h"

namespace content {

using platform::SceneObject;

namespace {

// In a height of 160 the slots reach from 4 to 112 below the top, and the bar, centred 28 above
// the bottom, from 15 to 41. That leaves 7 units between them, so these heights have to change
// together.
constexpr float slotWidth = 140, slotHeight = 108, barHeight = 26, stripHeight = 160;  // units

/// All slots in a row above the bar of rubies; it moves sideways.
Element track() {
    constexpr float length = slotWidth * game::rubyCurve::slots;
    Element slots = group("passSlots", {{0, 1}, {0, 1}, {0, 1}, {0, -4}, {length, slotHeight}}, {});
    // One column for each slot keeps them in a single row. The cells have the width that length is
    // reckoned from: ten slots would fill 1400 units.
    slots.setUp = [](SceneObject& object) {
        auto& grid = object.add<platform::GridLayout>();
        grid.columns = game::rubyCurve::slots;
        grid.cellSize = {slotWidth, slotHeight};
        grid.grow = false;
    };
    Element rubies{.kind = ElementKind::image,
                   .name = "passRubyMark",
                   .place = at({1, 0.5f}, {0, 0}, {112, 44}),
                   .sprite = "textInput",
                   .children = {picture("", at(left, {26, 0}, {32, 32}), "icon.ruby"),
                                label("rubyAmountText", fill(46, 10, 4, 4), 26, "0")}};
    // The pivot lies on the left edge, so a wider bar grows to the right. passFill starts at width
    // 0, and the ruby mark, anchored to its right end, moves along as it widens.
    const auto bar = [](float width) { return Place{{0, 0}, {0, 0}, {0, 0.5f}, {0, 28}, {width, barHeight}}; };
    return {.kind = ElementKind::scrollView,
            .place = fill(),
            .colour = vec4(0),
            .contentSize = {length, 0},
            .scrollAcross = true,
            .children = {
                std::move(slots),
                {.kind = ElementKind::image, .place = bar(length), .colour = vectorOf(ink::navy)},
                {.kind = ElementKind::image, .name = "passFill", .place = bar(0), .children = {std::move(rubies)}}}};
}

/// The strip reaches to both edges of the screen. A cover lies over it while the tracks change.
Element strip() {
    // Negative insets push both sides 400 units beyond the parent.
    const Place whole = fill(-400, -400, 0, 0);
    Element cover{.kind = ElementKind::image,
                  .name = "lockedOffPanel",
                  .place = whole,
                  .colour = vectorOf(ink::dark),
                  .touchable = true};
    cover.setUp = [](SceneObject& object) { object.add<platform::CanvasGroup>(); };
    return upright(group("", {{0, 0}, {1, 0}, {0.5f, 0}, {0, 112}, {0, stripHeight}},
                         {{.kind = ElementKind::image, .place = whole, .colour = vectorOf(ink::dark)},
                          track(),
                          hidden(std::move(cover))}),
                   {{0, 0}, {1, 0}, {0.5f, 0}, {0, 214}, {0, stripHeight}});
}

/// Leads to the other track.
Element way(const char* name, const char* text, const char* face, const char* click) {
    // Both ways take this same corner and start hidden; shown together, they would overlap.
    Element result = styled(button(name, edge(bottomLeft, {24, 24}, {200, 72}), text, click), face);
    result.textSize = 26;
    return hidden(upright(std::move(result), edge(bottomLeft, {24, 392}, {200, 72}), 1.2f));
}

Element sparks() {
    constexpr int count = 40;
    // Sits where rank() centres its shield, 50 above the middle, so the sparks fly from there.
    // Their sizes repeat as 10, 13, 16 and 19: for spark5, 5 % 4 is 1, which gives 13.
    Element result = group("particles", at(middle, {0, 50}, {2, 2}), {});
    std::vector<std::string> names;
    for (int i = 0; i < count; ++i) {
        names.push_back("spark" + std::to_string(i));
        result.children.push_back(
            {.kind = ElementKind::image, .name = names.back(), .place = at(middle, {0, 0}, vec2(10 + 3 * (i % 4)))});
    }
    result.setUp = burstOn("pop", names);
    return result;
}

// The arguments name the elements and don't fill them: the shield starts as rank.0 and the text
// empty.
Element rank(const char* parent, const char* icon, const char* text) {
    Element shield = picture(icon, at(middle, {0, 50}, {210, 210}), "rank.0");
    shield.setUp = popOn("pop");
    return group(parent, at(middle, {0, 0}, {500, 400}),
                 {std::move(shield), label(text, at(middle, {0, -100}, {500, 70}), 54, "")});
}

Element newRank() {
    Element panel{.kind = ElementKind::image,
                  .name = "rankRewardPanel",
                  .place = fill(-400, -400, -400, -400),
                  .colour = vectorOf(ink::dark, 0.92f),
                  .touchable = true,
                  .children = {rank("rankOldParent", "rankIconFrom", "rankTextFrom"), sparks(),
                               rank("rankNewParent", "rankIconNew", "rankTextNew")}};
    // An element holds one setUp, so this one adds the canvas group and then runs the animation's
    // own. The two parent names must match those given to rank() above.
    panel.setUp = [change = makeWayOn("animateRank", "rankOldParent", "rankNewParent")](SceneObject& object) {
        object.add<platform::CanvasGroup>();
        change(object);
    };
    return hidden(std::move(panel));
}

}  // namespace

void addPassTemplates(platform::Resources& resources) {
    const Element stripe{
        .kind = ElementKind::image, .place = at(bottom, {0, -6}, {72, 5}), .sprite = "scrollBar.handle"};
    Element slot =
        group("slot", at(middle, {0, 0}, {slotWidth, slotHeight}),
              {menuKey("present", at(middle, {0, 4}, {92, 92}), "button", "reward.0", "openReward", {stripe})});
    slot.setUp = [](SceneObject& object) { object.add<platform::CanvasGroup>(); };
    // The builder keeps its own copy of slot, since it may run after this function has returned.
    // The passRewardBtn comes first because dressElement takes its address; bindFields comes last,
    // when the children exist.
    resources.add("screens/passSlot", [slot](SceneObject& root) {
        auto& present = root.add<game::passRewardBtn>();
        platform::dressElement(root, slot, &present);
        present.bindFields(root);
    });
    resources.add("screens/passRank", [](SceneObject& root) {
        platform::dressElement(root, group("rank", at(middle, {0, 0}, {slotWidth, slotHeight}),
                                           {picture("", at(middle, {0, 4}, {84, 84}), "rank.0")}));
    });
}

void addPassScreen(SceneObject& parent) {
    SceneObject& holder = parent.scene().makeTagged("seasonPass", &parent);
    // Added before the screens, as both are built with a reference to it.
    auto& pass = holder.add<game::battlePassManager>();
    Element pro = way("proPassBtn", "pro track", "buttonPurple", "goPro");
    pro.children = {badge("proNotyObj", "")};
    SceneObject& tracks =
        addScreen(holder, "passTracks", 20,
                  {strip(), std::move(pro), way("freePassBtn", "free track", "buttonRed", "goFree")}, pass);
    SceneObject& ranks = addScreen(holder, "passRanks", 60, {newRank()}, pass);
    for (SceneObject* screen : {&tracks, &ranks}) measureByBoard(*screen);
}

}  // namespace content
