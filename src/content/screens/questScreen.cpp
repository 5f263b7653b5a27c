/*
 * Builds the book of quests and registers the templates that fill it. questScreen gives back a
 * hidden element, run by the component of the same name, with two tabs over a list that holds no
 * cards yet. addQuestTemplates stores three builders under their paths: a quest's card and two
 * headings. Their elements are made once, when they are registered, and dress a new object
 * whenever a builder runs. Cards, headings and the cells of the list share the size of 500 by 60,
 * so a change to one concerns them all.
 */
#include "progression/questScreen.h"

#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/screens.h"
#include "platform/engine.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/gridLayout.h"
#include "platform/widgets/slider.h"
#include "progression/setupQuestScript.h"
#include "ui/screenLabels.h"

namespace content {

using platform::SceneObject;
using platform::Text;

namespace {

Element tab(const char* name, const char* text, const char* click, const char* number, float x) {
    Element result = styled(button(name, at(bottom, {x, 39.5f}, {160, 70}), text, click), "tab");
    result.textSize = 22;
    result.children = {badge(number, "")};
    // Counts on button having made a child named "text" by the time setUp runs.
    result.setUp = [](SceneObject& object) { object.findNamed("text")->get<Text>()->wraps = false; };
    return result;
}

/// A quest's name above its bar. The key that opens its present stands beyond the right edge.
Element card() {
    // The centre is 31.5 past the edge and the width 59, so the key spans from 2 to 61 beyond the
    // card. The key to claim and its dull counterpart share this place: the first starts hidden,
    // the second shown.
    const Place keyPlace = at(right, {31.5f, 0}, {59, 58});
    // The bar is as wide as the card less 28, so 472 of 500. Its middle is 18 above the foot and
    // its height 20, so it spans 8 to 28; the name above begins at 30.
    Element progress{.kind = ElementKind::slider,
                     .name = "questSlider",
                     .place = {{0, 0}, {1, 0}, {0.5f, 0.5f}, {0, 18}, {-28, 20}},
                     .gauge = true,
                     .setUp =
                         [](SceneObject& object) {
                             auto& slider = *object.get<platform::Slider>();
                             slider.filled->object().name = "sliderFill";
                             slider.navigation.automatic = false;  // keys pass it by
                         },
                     .children = {label("sliderProgressText", fill(), 16, "")}};
    Element claim = hidden(menuKey("canClaimButton", keyPlace, "buttonGreen", "reward.0", "claimQuest"));
    claim.setUp = breathe();
    claim = reaching(std::move(claim), vec2(5));
    Element later{.kind = ElementKind::image,
                  .name = "cantClaimButtons",
                  .place = keyPlace,
                  .sprite = "textInput",
                  .children = {picture("icon", fill(11, 11, 10, 12), "reward.0")}};
    return {.kind = ElementKind::image,
            .name = "questCard",
            .place = at(middle, {0, 0}, {500, 60}),
            .sprite = "card",
            .setUp = [](SceneObject& object) { object.add<platform::CanvasGroup>(); },
            .children = {leftText(label("questName", {{0, 1}, {1, 1}, {0.5f, 1}, {0, -4}, {-32, 26}}, 18, "")),
                         std::move(progress), std::move(later), std::move(claim)}};
}

Element header(const char* text) {
    return {.place = at(middle, {0, 0}, {500, 60}), .children = {label("", fill(0, 0, 20, 0), 26, text, gold)}};
}

}  // namespace

/// Two tabs over a list of cards.
Element questScreen() {
    constexpr float gap = 7;
    // Half the gap is taken off the top margin here and given back as padding below: 12 - 3.5 =
    // 8.5, and 8.5 + 3.5 = 12. The first card stays where it was, but the view begins 3.5 higher
    // and leaves room for the touch area of its key.
    Element cards = list("questContentHolder", fill(14, 14, 12 - gap / 2, 12), 1, {500, 60}, {63, gap});
    // The list's own setUp is kept and runs first, because it has to make the GridLayout that the
    // next step looks for.
    cards.setUp = [makeList = std::move(cards.setUp)](SceneObject& view) {
        makeList(view);
        view.getInChildren<platform::GridLayout>()->padding.top = gap / 2;  // the first key reaches as far as others
    };
    // The tabs stand on the top edge of the panel and sink 6 into it. They are 160 wide, so with
    // middles at 80 and -85 they span 0 to 160 and -165 to -5, the main quests on the left.
    Element book{.kind = ElementKind::image,
                 .place = at(middle, {0, -45}, {672, 336}),
                 .sprite = "panel",
                 .touchable = true,
                 .children = {group("", {top, top, bottom, {0, -6}, {664, 74}},
                                    {tab("sideQuestButton", "side quests", "goToSideQuests", "notySide", 80),
                                     tab("mainQuestButton", "main quests", "goToMainQuests", "notyMain", -85)}),
                              std::move(cards)}};
    return runBy<game::questScreen>(hidden(
        group("questScrollObject", fill(), {upright(std::move(book), standing(580, 179, 51, 1.2f), 1.2f), purse("")})));
}

void addQuestTemplates(platform::Resources& resources) {
    resources.add("screens/questCard", [card = card()](SceneObject& root) {
        // The order matters: the component has to exist to be given to dressElement as owner, and
        // bindFields finds its parts by name only after they are built.
        auto& quest = root.add<game::setupQuestScript>();
        platform::dressElement(root, card, &quest);
        quest.bindFields(root);
    });
    // The heading is made while the loop runs and kept in the builder, so nothing refers to the
    // loop's variables later. The labels are collected after dressing, when there are some.
    for (const auto& [path, text] : {std::pair{"screens/comingSoon", "coming soon"}, {"screens/claimed", "completed"}})
        resources.add(path, [header = header(text)](SceneObject& root) {
            platform::dressElement(root, header);
            root.add<game::screenLabels>().collect();
        });
}

}  // namespace content
