/*
 * Builds the shared elements of screens and puts finished lists of them onto a canvas. An Element
 * is only a description; what needs the real object, such as components or text margins, waits in
 * its `setUp` until the object is built. Some helpers chain an earlier `setUp`, others replace it,
 * so the order of wrapping matters. `addScreen` builds everything for one owner and then rewires
 * the buttons.
 */
#include "content/screens/elements.h"

#include "content/screens/animations.h"
#include "platform/widgets/button.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/gridLayout.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/uprightPlace.h"
#include "services/sounds.h"
#include "ui/blinkingButton.h"
#include "ui/purseCounter.h"

namespace content {

using platform::SceneObject;

Element upright(Element element, const Place& place, float scale, float tall) {
    // The earlier step is kept and runs first, so this can wrap an element that already has one.
    // An empty function would throw when called, hence the test. Helpers that simply assign
    // `setUp`, such as `priced` and `settingButton`, must therefore be applied before this one,
    // not after.
    element.setUp = [before = std::move(element.setUp), lying = element.place, place, scale,
                     tall](SceneObject& object) {
        if (before) before(object);
        object.add<platform::UprightPlace>(lying, place, scale, tall);
    };
    return element;
}

Element reaching(Element key, vec2 further) {
    // Negative margins make the invisible child larger than the key: with {30, 8}, a slider of 520
    // by 44 answers over 580 by 60.
    key.children.push_back({.kind = ElementKind::image,
                            .name = "reach",
                            .place = platform::fill(-further.x, -further.x, -further.y, -further.y),
                            .colour = vec4(0),
                            .touchable = true});
    return key;
}

Element purse(std::string name, float fromEdge, int step) {
    Element amount = label(std::move(name), platform::edge({1, 1}, {-52, -fromEdge}, {116, 40}), 30, "0");
    amount.across = platform::Text::Across::right;
    amount.children = {picture("coin", platform::at({1, 0.5f}, {20, 0}, {32, 32}), "icon.coin")};
    // Set before `grown`, which chains it; the other way round, the larger place would be lost.
    amount.setUp = [step](SceneObject& object) { object.add<game::purseCounter>().step = step; };
    return grown(std::move(amount), 1.25f);
}

Element priced(Element button, std::string amount, int price) {
    // For a button 64 high the tag is 32 high and 76.8 wide, and ends 14.4 before the right edge.
    // The text then has to end 101.2 before that edge: width, margin and 10 more.
    const float height = button.place.size.y * 0.5f, width = height * 2.4f, margin = height * 0.45f;
    Element tag{.kind = ElementKind::image,
                .place = platform::at({1, 0.54f}, {-margin - width / 2, 0}, {width, height}),
                .sprite = "priceTag"};
    tag.children = {label(std::move(amount), platform::fill(8, height, 2, 4), height * 0.72f, std::to_string(price)),
                    picture("", platform::at({1, 0.5f}, {-height * 0.6f, 0}, vec2(height * 0.72f)), "icon.coin")};
    button.children.push_back(std::move(tag));
    // Replaces any step the button had, and needs a child called "text", so it suits only buttons
    // with a text.
    button.setUp = [room = width + margin](SceneObject& object) {  // the text ends before the tag
        auto& text = *object.findNamed("text")->get<platform::RectTransform>();
        text.setOffsets(text.offsetMin() + vec2(4, 0), {-room - 10, text.offsetMax().y});
    };
    return button;
}

Element calling(Element key) {
    key.setUp = [before = std::move(key.setUp)](SceneObject& object) {
        if (before) before(object);
        object.add<game::blinkingButton>();
        // An icon is optional here; without one, only the button blinks.
        if (SceneObject* icon = object.findNamed("icon")) waveWhile("setOn")(*icon);
    };
    return key;
}

Element badge(std::string name, std::string number) {
    return hidden(
        group(std::move(name), platform::at({1, 1}, {-8, -8}, {32, 32}),
              {picture("", platform::fill(), "badge"), label(std::move(number), platform::fill(3, 3, 3, 3), 19, "1")}));
}

Element loadingScreen() {
    return {.kind = ElementKind::image,
            .name = "cover",
            .place = platform::fill(),
            .colour = {0.04f, 0.05f, 0.1f, 1},
            .children = {label("matchLoads", platform::at({0.5f, 0.5f}, {0, 0}, {600, 60}), 40, "loading")}};
}

Element list(std::string name, Place place, int columns, vec2 cell, vec2 spacing) {
    // The object that holds the rows exists only once the scroll view has been made, so it gets
    // its name and grid here. The view itself has "View" added to its name, so a search for `name`
    // finds the holder and not the view.
    return {.kind = ElementKind::scrollView, .name = name + "View", .place = place, .setUp = [=](SceneObject& view) {
                SceneObject& content = view.get<platform::ScrollView>()->content->object();
                content.name = name;
                auto& grid = content.add<platform::GridLayout>();
                grid.columns = columns;
                grid.cellSize = cell;
                grid.spacing = spacing;
            }};
}

Element settingButton(std::string name, Place place, std::string icon, std::string text, std::string click) {
    Element result = button(std::move(name), place, std::move(text), std::move(click));
    result.icon = std::move(icon);
    // For a height of 54 the box is 27 wide and lies 13.5 to 40.5 units from the right edge; the
    // text ends at 54, clear of it.
    const float side = place.size.y * 0.5f;
    result.children = {{.kind = ElementKind::image,
                        .name = "box",
                        .place = platform::at({1, 0.54f}, {-side, 0}, vec2(side)),
                        .sprite = "toggle",
                        .children = {{.kind = ElementKind::image,
                                      .name = "mark",
                                      .place = platform::fill(3, 3, 3, 3),
                                      .active = false,
                                      .sprite = "toggle.mark"}}}};
    result.setUp = [height = place.size.y](SceneObject& object) {  // the text ends before the box
        auto& text = *object.findNamed("text")->get<platform::RectTransform>();
        text.setOffsets(text.offsetMin(), {-height, text.offsetMax().y});
    };
    return result;
}

namespace {

/// A key pops before it does anything: one effect cuts off the last, and what the key does may have a sound of its own.
void popFirst(platform::Button& button) {
    // Takes the original listeners out and puts them back behind the sound, so that the sound
    // comes first. Done twice to the same button, it would play twice.
    const platform::Signal deed = std::exchange(button.click, {});
    button.click.listen([&button](const platform::Value&) { game::playSound(button.scene(), "btnPop"); });
    button.click.listen([&button, deed](const platform::Value& value) { deed.send(button, value); });
}

}  // namespace

// The elements are built in the order of the list, with `owner` as the target of their click
// names. The object is returned so that callers can go on working with it.
SceneObject& addScreen(SceneObject& parent, std::string name, int order, const std::vector<Element>& elements,
                       platform::Component& owner) {
    SceneObject& object = parent.scene().make(std::move(name), &parent);
    auto& canvas = object.add<platform::Canvas>();
    canvas.order = order;
    canvas.reference = {720, 450};
    for (const Element& element : elements) platform::buildElement(object, element, &owner);
    // Must follow the building, since the clicks have to be connected before they can be wrapped.
    // Buttons that join the canvas later, such as rows of a list, don't pass through here.
    for (auto* button : object.allInChildren<platform::Button>(true)) popFirst(*button);
    return object;
}

}  // namespace content
