#pragma once

#include <string>
#include <utility>
#include <vector>

#include "content/interface/anchors.h"
#include "platform/engine.h"
#include "platform/widgets/layout.h"

/// Short forms for what screens are mostly made of. Names are those of the fields that rules look for.
namespace content {

using platform::at;
using platform::edge;
using platform::Element;
using platform::ElementKind;
using platform::fill;
using platform::Place;
using platform::vec2;
using platform::vec4;
using namespace anchors;

inline const vec4 white(1), gold(1, 0.8f, 0.2f, 1), red(0.93f, 0.26f, 0.2f, 1);

inline Element label(std::string name, Place place, float size, std::string text, vec4 colour = white) {
    return {.kind = ElementKind::text,
            .name = std::move(name),
            .place = place,
            .colour = colour,
            .text = std::move(text),
            .textSize = size};
}

inline Element button(std::string name, Place place, std::string text, std::string click) {
    return {.kind = ElementKind::button,
            .name = std::move(name),
            .place = place,
            .text = std::move(text),
            .textSize = place.size.y * 0.42f,
            .click = std::move(click)};
}

inline Element iconButton(std::string name, Place place, std::string icon, std::string click) {
    return {.kind = ElementKind::button,
            .name = std::move(name),
            .place = place,
            .icon = std::move(icon),
            .click = std::move(click)};
}

inline Element group(std::string name, Place place, std::vector<Element> children, bool active = true) {
    return {.name = std::move(name), .place = place, .active = active, .children = std::move(children)};
}

inline Element picture(std::string name, Place place, std::string sprite) {
    return {.kind = ElementKind::image,
            .name = std::move(name),
            .place = place,
            .sprite = std::move(sprite),
            .keepShape = true};
}

/// The same button with another face and, if wanted, an icon.
inline Element styled(Element button, std::string sprite, std::string icon = {}) {
    button.sprite = std::move(sprite);
    button.icon = std::move(icon);
    return button;
}

inline Element leftText(Element text) {
    text.across = platform::Text::Across::left;
    return text;
}
inline Element rightText(Element text) {
    text.across = platform::Text::Across::right;
    return text;
}

/// A key with an icon, in a colour of its own.
inline Element menuKey(std::string name, Place place, std::string sprite, std::string icon, std::string click,
                       std::vector<Element> children = {}) {
    Element result = iconButton(std::move(name), place, std::move(icon), std::move(click));
    result.sprite = std::move(sprite);
    result.children = std::move(children);
    return result;
}

/// Switched off until a rule shows it.
inline Element hidden(Element element) {
    element.active = false;
    return element;
}

/// On screens that are higher than wide it lies at `place`, grown by `scale`; by less where the screen isn't `tall`
/// times as high as wide.
Element upright(Element element, const Place& place, float scale = 1, float tall = 1);

/// For `upright`, with the same scale: as high as the screen, but for these margins.
inline Place standing(float width, float above, float below, float scale) {
    return {{0.5f, 1 - 1 / scale}, {0.5f, 1}, {0.5f, 1}, {0, -above}, {width, -(above + below) / scale}};
}

/// The same place there, but larger: a unit is shorter on the narrower screen, and a finger isn't.
inline Element grown(Element element, float scale = 1.35f) {
    const Place place = element.place;
    return upright(std::move(element), place, scale);
}

/// Answers fingers that miss it by so many units, too: on a phone it would be too small to hit.
Element reaching(Element key, vec2 further);

/// The player's coins in the upper right corner, where every screen has them; some have other things at its very edge.
/// New ones come in by so many at once.
Element purse(std::string name, float fromEdge = 12, int step = 1);

/// Spikes that let the light behind a prize break out of the middle.
Element rays();

/// A button that costs coins, with the price on a dark tag. `amount` names the text that holds it.
Element priced(Element button, std::string amount, int price);

/// Blinks while something waits behind it, and its icon waves.
Element calling(Element key);

/// A number on a red disc at a button's corner: something waits there.
Element badge(std::string name, std::string number);

/// Plain dark with a word on it, "matchLoads", so that nobody takes it for a fault.
Element loadingScreen();

/// A list in a window. `name` is that of the object which holds the rows.
Element list(std::string name, Place place, int columns, vec2 cell, vec2 spacing);

/// The panel has a component of its own, which offers the operations of its buttons and finds its fields below it.
template <class Screen>
Element runBy(Element panel) {
    panel.setUp = [children = std::exchange(panel.children, {})](platform::SceneObject& object) {
        auto& screen = object.add<Screen>();
        for (const Element& child : children) platform::buildElement(object, child, &screen);
        for (const std::string& name : screen.bindFields(object))
            object.engine().log.error("the layout of " + object.name + " lacks " + name);
    };
    return panel;
}

/// A button with an icon that shows by a mark whether its setting is on.
Element settingButton(std::string name, Place place, std::string icon, std::string text, std::string click);

/// A canvas over the whole screen with these elements; `owner` offers the operations of its buttons,
/// which pop when they are used.
platform::SceneObject& addScreen(platform::SceneObject& parent, std::string name, int order,
                                 const std::vector<Element>& elements, platform::Component& owner);

}  // namespace content
