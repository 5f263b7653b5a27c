/*
 * Sets up the typeface and registers by name the sprites that the interface is built from, each as
 * a function that draws it. Two kinds pass through here: pieces such as keys, plates, tabs and
 * bars, drawn in layers and handed to `sliced` with a border so that their middle can stretch, and
 * pictures of 100 by 100 units, which have no such border. One colour is enough for a whole key,
 * as `shade` derives its edges. `addKey` and `addPlate` add a family of states under one name with
 * suffixes. `addInterfaceStyle` runs it all, then lets the other picture files add theirs to the
 * same sprites.
 */
#include "content/interface/style.h"

#include "content/interface/icons.h"
#include "content/interface/onlinePictures.h"
#include "content/interface/prizePictures.h"
#include "content/interface/rewardPictures.h"
#include "content/interface/vehiclePictures.h"
#include "platform/widgets/interface.h"
#include "platform/widgets/typeface.h"

namespace content {

using namespace ink;
using platform::SpritePtr;

namespace {

constexpr float corner = 14;     // units; the radius of all corners
constexpr float fineness = 3;    // pixels to a unit, enough for a screen 2400 pixels wide
constexpr float iconPixels = 2;  // pixels to a unit of an icon, which is 100 units wide

// `border` is in units and becomes pixels here, so a border of 22 is 66 pixels of a 144 pixel key.
// It must reach past the rounded corners, or they would be stretched with the middle.
SpritePtr sliced(const Drawing& drawing, float border) {  // no shading: it would show steps where the middle stretches
    return platform::spriteOf(drawing.draw(fineness, 0, 0), border * fineness, fineness);
}

/// Towards white (share above 0) or black.
Ink shade(Ink ink, float share) {
    // Works on one of the three 8-bit parts. For a part of 100, a share of 0.2 gives 100 + 155 *
    // 0.2 = 131, and -0.5 gives 50. The share must stay within -1 and 1, or a part would leave 0
    // to 255 and spill into its neighbour.
    auto part = [&](int shift) {
        float value = static_cast<float>(ink >> shift & 255);
        return static_cast<Ink>(value + (share > 0 ? 255 - value : value) * share) << shift;
    };
    return part(16) | part(8) | part(0);
}

/// A raised key with a lip below; pressed, it sinks onto the lip.
SpritePtr key(Ink face, bool down = false, bool chosen = false) {
    constexpr float side = 48, lip = 6;
    // Pressed, `sunk` is 4: the face moves from 9..43 down to 5..39, so it keeps its height of 34
    // while the visible lip shrinks from 6 units to 2. A chosen key has a wider rim to make room
    // for the white ring.
    float sunk = down ? lip - 2 : 0, rim = chosen ? 4.5f : 3;
    Drawing drawing{vec2(side)};
    auto layer = [&](float inset, float raised, Ink ink) {
        // The radius shrinks with the inset, which keeps the corners of all layers concentric.
        drawing.box({inset, inset + raised}, {side - inset, side - inset - sunk}, corner - inset, ink);
    };
    // The order matters, as each layer covers the one before: outline, white ring, dark lip, light
    // edge, face.
    layer(0, 0, dark);
    if (chosen) layer(1.2f, 0, white);
    layer(rim, 0, shade(face, -0.38f));
    layer(rim, lip - sunk, shade(face, 0.28f));
    layer(rim + 2, lip - sunk - 2, face);
    // The light edge has the corner that ends furthest in, at 20 units from the bottom, so a
    // border of 22 holds it.
    return sliced(drawing, corner + 8);
}

/// A flat area with a rim.
SpritePtr plate(Ink fill, Ink rim, float radius = corner, float width = 3) {
    constexpr float side = 48;
    Drawing drawing{vec2(side)};
    drawing.box({0, 0}, {side, side}, radius, rim);
    drawing.box({width, width}, {side - width, side - width}, radius - width, fill);
    return sliced(drawing, radius + 4);
}

/// Goes around something.
SpritePtr frame(Ink ink, float width) {
    constexpr float side = 48;
    // The line is centred on its path, so the inset of half its width plus 1 leaves one unit free
    // outside it.
    const float inset = width / 2 + 1, radius = corner - inset;
    std::vector<vec2> way;
    for (int step = 0; step <= 28; ++step) {
        const float angle = static_cast<float>(step) / 28 * 6.2831853f;
        const vec2 out(std::cos(angle), std::sin(angle));
        // Walks a circle whose quarters are pushed apart into the four corners. Every seventh step
        // points along an axis, where one part of `out` should be 0 but comes out as a tiny
        // number; rounding makes its sign 0, which puts the point at the middle of a side. Without
        // it the point would jump to a corner, and the last one might miss the first. With a width
        // of 5, steps 0 and 28 both land at 44.5, 24.
        way.push_back(vec2(side / 2) + glm::sign(glm::round(out * 100.0f)) * (side / 2 - inset - radius) +
                      out * radius);
    }
    return sliced(Drawing{vec2(side)}.line(std::move(way), width, ink), corner + 4);
}

SpritePtr pill(Ink fill) {  // of a scroll bar
    constexpr float width = 8;
    return sliced(Drawing{vec2(width * 2)}.box({0, 0}, vec2(width * 2), width / 2, fill), width / 2);
}

SpritePtr bar(Ink fill, Ink rim) {
    constexpr float height = 24, width = 3;
    Drawing drawing{vec2(height * 2, height)};
    // A rim of 0 means none, so pure black can't be a rim here. The fill is inset by 3 units
    // either way, which lets "slider.fill" match the inside of "slider" at the same size.
    if (rim) drawing.box({0, 0}, {height * 2, height}, height / 2, rim);
    drawing.box({width, width}, {height * 2 - width, height - width}, height / 2 - width, fill);
    // Its light is soft: on some bars a number stands in white.
    if (!rim) drawing.box({width + 4, height - 9}, {height * 2 - width - 4, height - 6}, 1.5f, shade(fill, 0.3f));
    // Two borders of 12 use up the height of 24 and leave the middle 24 units of the length to
    // stretch.
    return sliced(drawing, height / 2);
}

void addKey(platform::Sprites& sprites, const std::string& name, Ink face) {
    sprites.add(name, [face] { return key(face); });
    sprites.add(name + ".highlighted", [face] { return key(shade(face, 0.2f)); });
    sprites.add(name + ".pressed", [face] { return key(face, true); });
    sprites.add(name + ".selected", [face] { return key(face, false, true); });
    // Disabled keys are grey whatever their face, so these two need no colour from outside.
    sprites.add(name + ".disabled", [] { return key(grey); });
    sprites.add(name + ".selected.disabled", [] { return key(grey, false, true); });
}

void addPlate(platform::Sprites& sprites, const std::string& name, Ink fill) {
    sprites.add(name, [fill] { return plate(fill, steel); });
    sprites.add(name + ".highlighted", [fill] { return plate(fill, sky); });
    sprites.add(name + ".selected", [fill] { return plate(fill, white, corner, 4); });
}

/// Open below, where it is joined to its panel.
SpritePtr tab(Ink fill, Ink rim) {
    // The box begins 30 units under the picture, so its lower corners, which end at -12, and its
    // lower rim are cut off.
    constexpr float side = 48, radius = 18, width = 3, below = -30;
    Drawing drawing{vec2(side)};
    drawing.box({0, below}, {side, side}, radius, rim);
    drawing.box({width, below}, {side - width, side - width}, radius - width, fill);
    return sliced(drawing, radius + 4);
}

}  // namespace

void addInterfaceStyle(platform::Interface& interface) {
    // The first draws Latin and Cyrillic; the second everything else, so it is made as heavy.
    interface.typeface().add("/usr/share/fonts/truetype/manrope/Manrope-ExtraBold.ttf", 0.04f);
    interface.typeface().add("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", 0.05f);

    // How the rules write progress: "3* 10" of a target, "20#00" hours, "^ ^ ^" for what is still secret.
    interface.typeface().showAs('*', '/');
    interface.typeface().showAs('#', ':');
    interface.typeface().showAs('^', '?');
    interface.typeface().showAs('_', '.');

    platform::Sprites& sprites = interface.sprites;
    addKey(sprites, "button", blue);
    addKey(sprites, "buttonGreen", green);
    addKey(sprites, "buttonYellow", 0xFFB31F);
    addKey(sprites, "buttonRed", red);
    addKey(sprites, "buttonPurple", purple);
    addKey(sprites, "buttonPink", 0xFF5C9D);
    addKey(sprites, "buttonGrey", grey);
    addKey(sprites, "dropdown", 0x4A5CA8);
    addPlate(sprites, "toggle", navy);
    addPlate(sprites, "textInput", navy);
    addPlate(sprites, "entry", 0x37437F);
    for (size_t level = 0; level < rarityStyles.size(); ++level) {  // keys and bars of presents
        // The bare "reward." names with a number belong to the presents from `addRewardPictures`,
        // so these carry a further suffix.
        const std::string name = "reward." + std::to_string(level);
        addKey(sprites, name + ".key", rarityStyles[level].colour);
        sprites.add(name + ".card",
                    [ink = rarityStyles[level].colour] { return plate(shade(ink, -0.5f), shade(ink, -0.1f)); });
        sprites.add(name + ".bar", [ink = rarityStyles[level].colour] { return bar(ink, 0); });
    }
    // An open tab shares its fill, rim and radius with "panel" below, so that the two look like
    // one piece; change them together.
    sprites.add("tab.open", [] { return tab(navy, 0x8FA8F5); });
    sprites.add("tab.open.selected", [] { return tab(navy, white); });
    sprites.add("tab", [] { return tab(0x33407E, 0x5468B8); });
    sprites.add("tab.highlighted", [] { return tab(0x4657AC, 0x8FA8F5); });
    sprites.add("tab.selected", [] { return tab(0x4657AC, white); });
    sprites.add("panel", [] { return plate(navy, 0x8FA8F5, 18); });
    sprites.add("card", [] { return plate(0x33407E, 0x5468B8); });
    sprites.add("card.mine", [] { return plate(0x4657AC, yellow); });
    sprites.add("card.wanted", [] { return plate(0xB5342C, 0xFF9C8C); });
    sprites.add("card.police", [] { return plate(0x2459C9, 0x9CC2FF); });
    sprites.add("card.frame", [] { return frame(yellow, 5); });
    sprites.add("card.frame.selected", [] { return frame(white, 5); });
    sprites.add("paint", [] { return plate(white, white, 7); });
    sprites.add("paint.frame", [] { return frame(white, 4); });
    sprites.add("priceTag", [] { return plate(dark, dark, 12); });
    sprites.add("tag.new", [] { return plate(0xF2407F, 0xFF9CC0, 12, 2); });
    sprites.add("tag.duplicate", [] { return plate(0x37437F, 0x5468B8, 12, 2); });
    sprites.add("slider", [] { return bar(navy, steel); });
    sprites.add("slider.highlighted", [] { return bar(navy, sky); });
    sprites.add("slider.selected", [] { return bar(navy, white); });
    sprites.add("slider.fill", [] { return bar(0xE8E8E8, 0); });

    sprites.add("scrollBar", [] { return pill(0x1A2148); });
    sprites.add("scrollBar.handle", [] { return pill(0x8FA8F5); });
    sprites.add("scrollBar.handle.selected", [] { return pill(white); });

    // Takes `draw` by value and moves it into the registered function, which thus owns its copy
    // and needs neither the caller's object nor the list of icons later.
    auto picture = [&](const std::string& name, std::function<void(Drawing&)> draw) {
        sprites.add(name, [draw = std::move(draw)] {
            Drawing drawing;
            draw(drawing);
            return platform::spriteOf(drawing.draw(iconPixels));
        });
    };
    for (const Icon& icon : icons()) picture("icon." + icon.name, icon.draw);
    picture("slider.knob", [](Drawing& d) { d.disc({50, 50}, 40, white).disc({50, 50}, 16, 0xD5DCF2); });
    picture("toggle.mark", [](Drawing& d) { d.line({{22, 52}, {42, 30}, {78, 72}}, 18, green); });
    picture("dropdown.arrow", [](Drawing& d) { d.shape({{16, 66}, {84, 66}, {50, 26}}, 5, white); });
    picture("badge", [](Drawing& d) { d.disc({50, 50}, 42, red); });
    picture("ring", [](Drawing& d) { d.ring({50, 50}, 40, 10, white); });
    picture("ring.back", [](Drawing& d) { d.disc({50, 50}, 42, navy); });
    addRewardPictures(sprites);
    addVehiclePictures(sprites);
    addOnlinePictures(sprites);
    addPrizePictures(sprites);
}

std::vector<std::string> iconNames() {
    std::vector<std::string> names;
    // The prefix must stay the same as where the icons are registered above, or these names would
    // find no sprite. The order is that of `icons()`.
    for (const Icon& icon : icons()) names.push_back("icon." + icon.name);
    return names;
}

}  // namespace content
