#include "ui/competitionScreen.h"

#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "platform/engine.h"
#include "ui/dailyCompetition.h"
#include "ui/screenLabels.h"
#include "ui/setupLeaderboardItem.h"

namespace content {

using game::dailyCompetition;
using platform::SceneObject;
using platform::Text;

namespace {

/// What the places pay, from the first to the last.
Element places() {
    constexpr float height = 38, pitch = 44;
    const char* names[] = {"1", "2", "3", "4-20", "21-100"};
    Element column = group("places", at(middle, {-274, -52}, {156, 4 * pitch + height}), {});
    for (int i = 0; i < 5; ++i) {
        const int level = 4 - i;
        column.children.push_back(
            {.kind = ElementKind::image,
             .place = at(top, {0, -height / 2 - pitch * static_cast<float>(i)}, {156, height}),
             .sprite = "card",
             .children = {picture("", at(left, {20, 0}, {28, 28}), "reward." + std::to_string(level)),
                          label("", at(middle, {-8, 0}, {62, 26}), 18, names[i]),
                          across(label("", at(right, {-38, 0}, {60, 26}), 20,
                                       std::to_string(dailyCompetition::reward(level)), gold),
                                 Text::Across::right)}});
    }
    return upright(std::move(column), at({0.5f, 0.745f}, {0, 0}, column.place.size), 1.25f);
}

Element row(ElementKind kind) {
    return {.kind = kind, .name = "row", .place = at(middle, {0, 0}, {500, 60}), .setUp = popOn("pop")};
}

}  // namespace

/// The player's place among a hundred others.
Element competitionScreen() {
    Element board{.kind = ElementKind::image,
                  .place = at(middle, {84, -52}, {544, 284}),
                  .sprite = "panel",
                  .touchable = true,
                  .children = {list("leaderboardHolder", fill(14, 14, 16, 16), 1, {500, 60}, {0, 2})}};
    return runBy<game::competitionScreen>(hidden(group(
        "leaderboardListObject", fill(),
        {upright(label("", at(top, {0, -36}, {420, 44}), 34, "daily competition"), at(top, {0, -106}, {420, 44}), 1.2f),
         upright(label("timeText", at(top, {0, -70}, {420, 28}), 20, ""), at(top, {0, -148}, {420, 28}), 1.2f),
         places(), upright(std::move(board), {{0.5f, 0.099f}, {0.5f, 0.571f}, vec2(0.5f), {0, 0}, {544, 0}}, 1.25f),
         purse("")})));
}

void addCompetitionTemplates(platform::Resources& resources) {
    const auto add = [&](const char* path, Element element) {
        resources.add(path, [element = std::move(element)](SceneObject& root) {
            auto& item = root.add<game::setupLeaderboardItem>();
            platform::dressElement(root, element, &item);
            item.bindFields(root);
        });
    };
    Element plain = row(ElementKind::image);
    plain.children = {label("rank", at(left, {38, 0}, {60, 40}), 24, ""),
                      picture("vehicle", at(left, {106, 1}, {76, 50}), "icon.car"),
                      across(label("name", at(left, {268, 0}, {230, 40}), 22, ""), Text::Across::left),
                      across(label("score", at(right, {-70, 0}, {110, 40}), 24, ""), Text::Across::right)};
    add("screens/competitionRow", std::move(plain));
    Element claim = row(ElementKind::button);
    claim.click = "claimReward";
    claim.icon = "reward.0";
    claim.text = "claim reward";
    claim.textSize = 28;
    add("screens/competitionClaim", std::move(claim));
}

}  // namespace content
