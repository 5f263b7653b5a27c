#include "content/interface/style.h"
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/lobbyScreen.h"
#include "platform/engine.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/gridLayout.h"
#include "platform/widgets/scrollView.h"
#include "progression/battlePassManager.h"
#include "progression/passRewardBtn.h"
#include "progression/rubyCurve.h"

namespace content {

using platform::SceneObject;

namespace {

constexpr float slotWidth = 140, slotHeight = 130, barHeight = 26;

/// All slots in a row above the bar of rubies; it moves sideways.
Element track() {
    constexpr float length = slotWidth * game::rubyCurve::slots;
    Element slots = group("passSlots", {{0, 1}, {0, 1}, {0, 1}, {0, -6}, {length, slotHeight}}, {});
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
                                label("passRubies", fill(46, 10, 4, 4), 26, "0")}};
    return {.kind = ElementKind::scrollView,
            .place = {{0, 0.5f}, {1, 0.5f}, vec2(0.5f), {0, -20}, {0, 200}},
            .sprite = "panel",
            .contentSize = {length, 0},
            .scrollAcross = true,
            .children = {std::move(slots),
                         {.kind = ElementKind::image,
                          .place = {{0, 0}, {0, 0}, {0, 0.5f}, {0, 34}, {length, barHeight}},
                          .colour = vectorOf(ink::dark)},
                         {.kind = ElementKind::image,
                          .name = "passFill",
                          .place = {{0, 0}, {0, 0}, {0, 0.5f}, {0, 34}, {1, barHeight}},
                          .children = {std::move(rubies)}}}};
}

Element newRank() {
    Element shield = picture("rankIconNew", at(middle, {0, 50}, {210, 210}), "rank.0");
    shield.setUp = popIn(0.3f);
    return hidden({.kind = ElementKind::image,
                   .name = "rankRewardPanel",
                   .place = fill(-400, -400, -400, -400),
                   .colour = vectorOf(ink::dark, 0.9f),
                   .touchable = true,
                   .children = {std::move(shield), label("rankTextNew", at(middle, {0, -100}, {500, 70}), 54, "")}});
}

Element panel() {
    const auto tab = [](const char* name, const char* text, const char* click, const char* number, float x) {
        Element result = button(name, at(middle, {x, 0}, {190, 72}), text, click);
        result.children = {badge(number, "")};
        return result;
    };
    return hidden(
        {.kind = ElementKind::image,
         .name = "seasonPassPanel",
         .place = fill(-400, -400, -400, -400),
         .colour = vectorOf(ink::dark),
         .touchable = true,
         .children = {
             group("", fill(400, 400, 400, 400),
                   {label("", at(top, {0, -50}, {400, 60}), 44, "season pass"),
                    picture("passRankIcon", at(top, {-110, -126}, {70, 70}), "rank.0"),
                    across(label("passRankText", at(top, {70, -126}, {260, 50}), 34, ""), platform::Text::Across::left),
                    label("passHolds", at(middle, {0, 106}, {700, 30}), 22, ""),
                    upright(label("passNext", at(bottom, {0, 161}, {700, 30}), 24, "", gold),
                            at(bottom, {0, 200}, {700, 30})),
                    upright(label("", at(bottom, {0, 132}, {700, 28}), 20, "every online match brings rubies"),
                            at(bottom, {0, 165}, {700, 30})),
                    track(),
                    grown(group("", at(bottom, {0, 76}, {410, 72}),
                                {tab("freePassBtn", "free", "goFree", "freeNotyObj", -108),
                                 tab("proPassBtn", "pro", "goPro", "proNotyObj", 108)})),
                    grown(iconButton("", edge(topLeft, {20, -20}, {68, 68}), "icon.back", "close")), newRank()})}});
}

}  // namespace

Element seasonPassButton() {
    Element result = button("", edge(bottomLeft, {24, 40}, {200, 72}), "season pass", "seasonPass.open");
    result.textSize = 26;
    result.children = {badge("passBadge", "")};
    return styled(std::move(result), "buttonPurple");
}

void addPassTemplates(platform::Resources& resources) {
    Element slot = group("slot", at(middle, {0, 0}, {slotWidth, slotHeight}),
                         {menuKey("present", at(middle, {0, 4}, {92, 92}), "button", "reward.0", "openReward"),
                          hidden(picture("check", at(middle, {0, 4}, {64, 64}), "toggle.mark"))});
    slot.setUp = [](SceneObject& object) { object.add<platform::CanvasGroup>(); };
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
    auto& pass = holder.add<game::battlePassManager>();
    addScreen(holder, "pass", 22, {panel()}, pass).get<platform::Canvas>()->reference = {740, 600};
}

}  // namespace content
