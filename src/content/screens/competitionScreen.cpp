/*
 * Lays out the daily competition and registers the templates for the rows of its list. The panel
 * is built through `runBy`, so the screen component owns the buttons and binds its fields once the
 * children exist. Rows are made apart from it, each with an item component of its own.
 */
#include "ui/competitionScreen.h"

#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "platform/engine.h"
#include "ui/setupLeaderboardItem.h"

namespace content {

using platform::SceneObject;

namespace {

Element row(ElementKind kind) {
    return {.kind = kind, .name = "row", .place = at(middle, {0, 0}, {500, 60}), .setUp = popOn("pop")};
}

}  // namespace

/// The player's place among a hundred others.
Element competitionScreen() {
    // The rows have 284 units of height and take 62 each with the gap, so four fit and a fifth
    // shows in part, which hints at scrolling.
    Element board{.kind = ElementKind::image,
                  .place = at(middle, {0, -40}, {544, 316}),
                  .sprite = "panel",
                  .touchable = true,
                  .children = {list("leaderboardHolder", fill(14, 14, 16, 16), 1, {500, 60}, {0, 2})}};
    return runBy<game::competitionScreen>(hidden(group(
        "leaderboardListObject", fill(),
        {upright(label("", at(top, {0, -36}, {420, 44}), 34, "daily competition"), at(top, {0, -106}, {420, 44}), 1.2f),
         upright(label("timeText", at(top, {0, -70}, {420, 28}), 20, ""), at(top, {0, -148}, {420, 28}), 1.2f),
         upright(std::move(board), standing(544, 182, 51, 1.25f), 1.25f), purse("")})));
}

void addCompetitionTemplates(platform::Resources& resources) {
    const auto add = [&](const char* path, Element element) {
        // The template keeps its own copy of the element and can be built many times. The item
        // must exist before dressing, because it owns the click "claimReward", and its fields can
        // be bound only after dressing has made the children.
        resources.add(path, [element = std::move(element)](SceneObject& root) {
            auto& item = root.add<game::setupLeaderboardItem>();
            platform::dressElement(root, element, &item);
            item.bindFields(root);
        });
    };
    // Both templates come from `row`, so they fit the list's cell of 500 by 60 and know the same
    // trigger "pop"; a change of size belongs in both places.
    Element plain = row(ElementKind::image);
    plain.children = {label("rank", at(left, {38, 0}, {60, 40}), 24, ""),
                      picture("vehicle", at(left, {106, 1}, {76, 50}), "icon.car"),
                      leftText(label("name", at(left, {268, 0}, {230, 40}), 22, "")),
                      rightText(label("score", at(right, {-70, 0}, {110, 40}), 24, ""))};
    add("screens/competitionRow", std::move(plain));
    Element claim = row(ElementKind::button);
    claim.click = "claimReward";
    claim.icon = "reward.0";
    claim.text = "claim reward";
    claim.textSize = 28;
    add("screens/competitionClaim", std::move(claim));
}

}  // namespace content
