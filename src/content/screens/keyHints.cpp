/*
 * Builds element trees that show which key or gamepad button does what. Small builders draw single
 * keys, arrows and words, forDevice pairs a keyboard picture with its gamepad counterpart, and the
 * row builders set such pairs side by side. Positions along a row are the middles of the keys,
 * counted in units from the row's left edge.
 */
#include "content/screens/keyHints.h"

#include <string_view>

#include "ui/deviceHints.h"

namespace content {

using platform::at;
using platform::fill;
using platform::SceneObject;

namespace {

constexpr float side = 40;

/// A key that shows an arrow, which points up until it is turned by so many degrees.
Element arrowKey(float x, float turn) {
    // The turn is applied to the arrow alone, so the button picture behind it stays upright.
    // Positive angles turn to the left: steering passes 90 for left and -90 for right.
    Element arrow{.kind = ElementKind::image,
                  .place = at({0.5f, 0.55f}, {0, 0}, {22, 22}),
                  .sprite = "icon.arrow",
                  .keepShape = true,
                  .setUp = [turn](SceneObject& object) { object.setLocalRotation(platform::rotationOf(0, 0, turn)); }};
    return {.kind = ElementKind::image,
            .place = at({0, 0.5f}, {x, 0}, {side, side}),
            .sprite = "button",
            .children = {std::move(arrow)}};
}

Element letterKey(float x, const char* letter) {
    return keyCap(at({0, 0.5f}, {x, 0}, {side, side}), letter);
}

/// The arrow keys to both sides, or the stick that does the same.
Element steering(float left, float right) {
    return forDevice(group("", fill(), {arrowKey(left, 90), arrowKey(right, -90)}),
                     picture("", at({0, 0.5f}, {(left + right) / 2, 0}, {64, 64}), "icon.stick"));
}

/// Beside the key that does it.
Element deed(float key, const char* word, float width = 86) {
    // Half a key is 20 units, so 25 leaves a gap of 5. For the key at 20 and a width of 86 the
    // word is centred at 88 and runs from 45 to 131, just short of the brake key, which begins at
    // 132.
    return leftText(label("", at({0, 0.5f}, {key + 25 + width / 2, 1}, {width, 34}), 23, word));
}

/// For what needs no gas.
Element brakingOnly(const std::string& name, const Place& place, const char* brakes) {
    constexpr float down = 50, left = 250, right = 292;
    return group(name, place,
                 {forDevice(arrowKey(down, 180), letterKey(down, "X")), steering(left, right), deed(down, brakes, 140),
                  deed(right, "steer")});
}

}  // namespace

Element keyCap(const Place& place, const char* text) {
    return {.kind = ElementKind::image,
            .place = place,
            .sprite = "button",
            .children = {label("", fill(4, 4, 2, 6), place.size.y * 0.55f, text)}};
}

Element forDevice(Element keys, Element buttons) {
    Element result = group("", fill(), {std::move(keys), std::move(buttons)});
    // The children are found by index, so the group above must list the keyboard's picture first
    // and the gamepad's second.
    result.setUp = [](SceneObject& object) {
        auto& hints = object.add<game::deviceHints>();
        hints.keys = object.child(0);
        hints.buttons = object.child(1);
    };
    return result;
}

Element namedKey(vec2 corner, const char* key, const char* button) {
    const auto cap = [corner](const char* text) {
        // "esc" gets the wide cap, while names of one or two characters get a square one.
        const float width = std::string_view(text).size() > 2 ? 72 : 30;
        return keyCap(at(corner, {0, 0}, {width, 30}), text);
    };
    return forDevice(cap(key), cap(button));
}

Element drivingKeys(const std::string& name, const Place& place) {
    constexpr float gas = 20, brake = 152, left = 306, right = 348;
    return group(name, place,
                 {forDevice(group("", fill(), {arrowKey(gas, 0), arrowKey(brake, 180)}),
                            group("", fill(), {letterKey(gas, "A"), letterKey(brake, "X")})),
                  steering(left, right), deed(gas, "drive"), deed(brake, "brake", 105), deed(right, "steer")});
}

Element flyingKeys(const std::string& name, const Place& place) {
    return brakingOnly(name, place, "land");
}

Element sailingKeys(const std::string& name, const Place& place) {
    return brakingOnly(name, place, "brake");
}

}  // namespace content
