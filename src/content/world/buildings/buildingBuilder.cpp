/*
 * Draws the parts of a house from boxes, panels and profiles, with shapes chosen by theme. onWall
 * and onAllWalls move the drawing frame to a wall and run a callback, in which windows, entrance,
 * shopWindow, shade and signboard work in that wall's own coordinates. roofOver does the same for
 * the top of a house and hands on to one roof method. State around a call matters: tiles must be
 * set before roofOver, and windows and roofRoom draw from random, so reordering calls changes how
 * a house looks.
 */
#include "content/world/buildings/buildingBuilder.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "content/models/parts.h"

namespace content {

// Moves the frame from the middle of the box's footprint to the middle of one wall and passes on
// that wall's width. A footprint of 6.1 by 3.75 gives a wall facing along x an offset of 3.05 and
// a width of 3.75. Only quarter turns fit, and size.y isn't read.
void BuildingBuilder::onWall(vec3 foot, vec3 size, float yaw, const std::function<void(float width)>& draw) {
    vec3 out = platform::yawDirection(yaw);
    bool isSide = std::abs(out.x) > 0.5f;
    place(foot + out * ((isSide ? size.x : size.z) / 2), yaw, [&] { draw(isSide ? size.z : size.x); });
}

void BuildingBuilder::onAllWalls(vec3 foot, vec3 size, const std::function<void(float width)>& draw) {
    for (float yaw : {0.0f, 90.0f, 180.0f, 270.0f}) onWall(foot, size, yaw, draw);
}

// Splits the wall into equal parts with a window in the middle of each: 6 on a width of 15 stand
// 2.5 apart, from -6.25 to 6.25. A count of 0 draws nothing.
void BuildingBuilder::windows(float width, float y, vec2 size, int count) {
    for (int i = 0; i < count; ++i) {
        float x = ((i + 0.5f) / count - 0.5f) * width;
        // Drawn before the theme is looked at, so windows use up as many random numbers in one
        // theme as in another.
        int pane = random.range(0, 5) < 2 ? windowLit : window;
        auto board = [&](int slot, float out, vec2 from, vec2 extent) {
            panel({x + from.x, y + from.y, out}, extent, slot);
        };
        switch (theme) {
            case meadowTheme:  // white frames and shutters
                board(windowFrame, 0.02f, {0, -0.08f}, size + vec2(0.18f, 0.16f));
                for (float side : {-1.0f, 1.0f})
                    board(door, 0.03f, {side * (size.x * 0.5f + 0.28f), 0}, {0.34f, size.y});
                board(pane, 0.04f, {0, 0}, size);
                board(windowFrame, 0.05f, {0, 0}, {0.09f, size.y});
                break;
            case desertTheme:  // small arches, deep in thick walls
                board(wallDark, 0.02f, {0, -0.1f}, {size.x + 0.1f, size.y * 0.8f + 0.1f});
                board(pane, 0.03f, {0, 0}, {size.x * 0.8f, size.y * 0.7f});
                board(pane, 0.03f, {0, size.y * 0.7f}, {size.x * 0.6f, 0.14f});
                board(pane, 0.03f, {0, size.y * 0.7f + 0.14f}, {size.x * 0.32f, 0.1f});
                break;
            case winterTheme:  // warm light behind white crosses
                board(windowFrame, 0.02f, {0, -0.12f}, size + vec2(0.26f, 0.24f));
                // Every second window is lit for certain, and variant decides whether the odd or
                // the even ones; the rest keep their random pane.
                board(i % 2 == variant % 2 ? windowLit : pane, 0.04f, {0, 0}, size);
                board(windowFrame, 0.05f, {0, 0}, {0.1f, size.y});
                board(windowFrame, 0.05f, {0, size.y * 0.55f}, {size.x, 0.1f});
                break;
            case jungleTheme:  // open to the air, with bright leaves that fold away
                board(pane, 0.03f, {0, 0}, size);
                for (float side : {-1.0f, 1.0f}) {
                    board(awning, 0.04f, {side * (size.x * 0.5f + 0.16f), -0.05f}, {0.4f, size.y + 0.1f});
                    board(door, 0.05f, {side * (size.x * 0.5f + 0.16f), size.y * 0.35f}, {0.4f, 0.12f});
                }
                break;
            case canyonTheme:  // high sashes below a heavy lintel
                board(pane, 0.03f, {0, -0.1f}, {size.x * 0.85f, size.y + 0.25f});
                board(cornice, 0.05f, {0, size.y + 0.15f}, {size.x + 0.3f, 0.18f});
                board(wallDark, 0.05f, {0, size.y * 0.45f}, {size.x * 0.85f, 0.1f});
                break;
            default:  // pointed, in dark beams
                for (auto [slot, out, more] : {std::tuple<int, float, float>(roofDark, 0.02f, 0.22f),
                                               std::tuple<int, float, float>(pane, 0.04f, 0.0f)}) {
                    board(slot, out, {0, -more / 2}, {size.x + more, size.y * 0.75f + more / 2});
                    // A square turned by 45 degrees is as wide as its diagonal, so 0.7071 of the
                    // width makes its corners meet the board's edges. Its middle lies on the
                    // board's upper edge, which leaves the upper half as the point.
                    float tip = (size.x + more) * 0.7071f;
                    panel({x, y + size.y * 0.75f - tip / 2, out - 0.005f}, {tip, tip}, slot).turn(0, 0, 45);
                }
                break;
        }
    }
}

void BuildingBuilder::entrance(float x, vec2 size) {
    panel({x, -base, 0.03f}, {size.x + 0.3f, size.y + base + 0.15f}, theme == heatherTheme ? roofDark : windowFrame);
    panel({x, -base, 0.05f}, {size.x, size.y + base}, door);
    panel({x, size.y * 0.6f, 0.06f}, {size.x * 0.6f, size.y * 0.25f}, windowLit);
    // The step is as high as base, so its top is level with the floor at y 0.
    box(concrete, {x, -base, 0.35f}, {size.x + 0.6f, base, 0.7f});
}

// One pane for each full 1.6 units, but at least one: a width of 3.6 gives 2. They share the width
// less 0.12 and are each drawn 0.12 narrower, which leaves equal bars between them and at the
// edges.
void BuildingBuilder::shopWindow(float x, float width, float height) {
    panel({x, 0.25f, 0.02f}, {width, height}, windowFrame);
    int panes = std::max(1, static_cast<int>(width / 1.6f));
    float pane = (width - 0.12f) / panes;
    for (int i = 0; i < panes; ++i)
        panel({x + (i + 0.5f - panes / 2.0f) * pane, 0.37f, 0.04f}, {pane - 0.12f, height - 0.24f},
              (i + variant) % 3 == 0 ? windowLit : window);
}

void BuildingBuilder::shade(float x, float y, float width) {
    // A cloth that falls by drop on its way out to deep, with a hem along its front edge. The
    // panel is set upright around the middle of the slope and then tipped: 1.1 out and 0.55 down
    // give a length of 1.23 and a pitch of -63.4 degrees.
    auto slope = [&](int slot, float at, float wide, float deep, float drop) {
        float length = std::hypot(deep, drop), pitch = -std::atan2(deep, drop) * 57.2958f;
        panel({at, y - drop / 2 - length / 2, deep / 2 + 0.02f}, {wide, length}, slot).turn(0, pitch);
        panel({at, y - drop - 0.22f, deep + 0.02f}, {wide, 0.22f}, slot);
    };
    switch (theme) {
        case desertTheme:  // a cloth on two poles
            slope(awning, x, width, 1.9f, 0.5f);
            for (float side : {-1.0f, 1.0f})
                box(wood, {x + side * (width / 2 - 0.1f), -base, 1.85f}, {0.1f, y + base - 0.5f, 0.1f});
            break;
        case winterTheme:  // a small roof under snow
            box(darkWood, {x, y - 0.3f, 0.6f}, {width, 0.12f, 1.2f});
            box(roof, {x, y - 0.18f, 0.62f}, {width + 0.1f, 0.26f, 1.3f}).taper(0.96f, 0.9f);
            break;
        case jungleTheme:  // a veranda
        case canyonTheme:  // a boardwalk with a porch
            box(theme == jungleTheme ? roof : wood, {x, y - 0.1f, 0.85f}, {width, 0.14f, 1.7f});
            box(wood, {x, -base, 0.85f}, {width, base + 0.04f, 1.7f});
            for (float side : {-1.0f, 0.0f, 1.0f})
                box(theme == jungleTheme ? windowFrame : darkWood, {x + side * (width / 2 - 0.12f), 0, 1.6f},
                    {0.14f, y - 0.1f, 0.14f});
            break;
        default: {
            // The last bit makes the number odd, so both outer stripes get the same colour: a
            // width of 2.3 gives 4, raised to 5 stripes of 0.46.
            int stripes = std::max(3, static_cast<int>(width / 0.55f)) | 1;
            for (int i = 0; i < stripes; ++i)
                slope(i % 2 ? awningSecond : awning, x + (i + 0.5f - stripes / 2.0f) * width / stripes, width / stripes,
                      1.1f, 0.55f);
        }
    }
}

void BuildingBuilder::signboard(float x, float y, vec2 size, int colour, std::string_view text) {
    box(colour, {x, y, 0.08f}, {size.x, size.y, 0.16f});
    for (float line : {0.03f, size.y - 0.09f}) panel({x, y + line, 0.175f}, {size.x - 0.1f, 0.06f}, neon);
    if (!text.empty()) return addLetters(*this, signLight, text, {x, y + size.y * 0.2f, 0.18f}, size.y * 0.6f, 0, 0);
    // Too small to be read: two words
    panel({x - size.x * 0.2f, y + size.y * 0.3f, 0.17f}, {size.x * 0.42f, size.y * 0.4f}, signLight);
    panel({x + size.x * 0.24f, y + size.y * 0.3f, 0.17f}, {size.x * 0.3f, size.y * 0.4f}, signLight);
}

/// Two slopes with a ridge along z: `span` is the width of the house and how far the eaves reach beyond it.
void BuildingBuilder::chevron(int slot, vec2 span, float rise, float length, float thickness, float eaves) {
    // The slope carries on past the walls, so the eaves lie below their top: a rise of 1.575 over
    // a half width of 1.875 falls 0.84 per unit, and an overhang of 0.28 ends at -0.235. The rise
    // is divided by half of span.x, which must be above 0.
    float half = span.x / 2, steep = rise / half, out = half + span.y, low = -span.y * steep - eaves;
    place({0, 0, 0}, 90, [&] {  // a side view runs along z
        profile(slot,
                {{-out, low},
                 {-out, low + thickness},
                 {0, rise + thickness},
                 {out, low + thickness},
                 {out, low},
                 {0, rise}},
                length);
    });
}

// Turns the frame so that the roof methods can draw around 0 with the ridge along z. The height
// comes back through the captured variable, so place has to run the function before it returns.
float BuildingBuilder::roofOver(vec3 foot, vec2 plan, int wallSlot, float yaw) {
    float height = 0;
    place(foot, yaw, [&] {
        switch (theme) {
            case meadowTheme:
                height = tiledRoof(plan, wallSlot);
                break;
            case desertTheme:
                height = beamedRoof(plan, wallSlot);
                break;
            case winterTheme:
                height = snowyRoof(plan, wallSlot);
                break;
            case jungleTheme:
                height = palmRoof(plan);
                break;
            case canyonTheme:
                height = tinRoof(plan, wallSlot);
                break;
            default:
                height = curledRoof(plan, wallSlot);
                break;
        }
    });
    return height;
}

float BuildingBuilder::tiledRoof(vec2 plan, int wallSlot) {
    const float height = plan.x * 0.42f;
    gable(wallSlot, {0, 0, 0}, {plan.x, height, plan.y});
    chevron(tiles, {plan.x, 0.28f}, height, plan.y + 0.4f, 0.2f, 0);
    return height;
}

/// Flat, with the ends of its beams sticking out of the walls.
float BuildingBuilder::beamedRoof(vec2 plan, int wallSlot) {
    deck({0, 0, 0}, plan, wallSlot, flatRoof);
    for (float side : {-1.0f, 1.0f})
        for (float x = -plan.x / 2 + 0.6f; x < plan.x / 2; x += 1.1f)
            box(darkWood, {x, -0.35f, side * (plan.y / 2 + 0.18f)}, {0.16f, 0.16f, 0.36f});
    // Both sides must be longer than 5: a roof of 3.75 by 6.1 gets no room.
    if (std::min(plan.x, plan.y) > 5) roofRoom(plan, wallSlot);
    return 0.7f;
}

float BuildingBuilder::snowyRoof(vec2 plan, int wallSlot) {
    const float height = std::min(plan.x * 0.62f, 3.7f);
    gable(wallSlot, {0, 0, 0}, {plan.x, height, plan.y});
    // These boards reach 0.05 further than the layer on top, at the sides and at the ends, and so
    // show as an edge. The upper layer rises by their thickness of 0.12 more, to rest on them at
    // the ridge.
    chevron(darkWood, {plan.x, 0.45f}, height, plan.y + 0.9f, 0.12f, 0);
    chevron(tiles, {plan.x, 0.4f}, height + 0.12f, plan.y + 0.8f, 0.34f, 0);
    return height;
}

/// Palm leaves, far over the walls.
float BuildingBuilder::palmRoof(vec2 plan) {
    const float height = plan.x * 0.5f, lower = height * 0.55f;
    // The length gives up about the same distance as the width, not the same share, so that the
    // slopes look alike: a house of 4.6 by 15 narrows to 0.62 across but only to 0.88 lengthwise.
    // neck is 0.35 larger than that upper edge, so the top layer hangs over the lower one.
    const vec2 eaves = plan + 1.3f, narrowing(0.62f, 1 - 0.38f * plan.x / plan.y), neck = eaves * narrowing + 0.35f;
    box(tiles, {0, -0.25f, 0}, {eaves.x, lower + 0.25f, eaves.y}).taper(narrowing.x, narrowing.y);
    box(roofDark, {0, lower - 0.15f, 0}, {neck.x, height - lower + 0.15f, neck.y})
        .taper(0.05f, std::max(0.1f, 1 - 0.95f * neck.x / neck.y));
    return height;
}

/// A low tin roof behind a proud front.
float BuildingBuilder::tinRoof(vec2 plan, int wallSlot) {
    // The slopes are 0.3 shorter than the house, so their ends stay inside the two fronts, which
    // at 1.1 also hide the ridge at 0.92.
    chevron(tiles == roof ? roofDark : tiles, {plan.x - 0.2f, 0.13f}, 0.8f, plan.y - 0.3f, 0.12f, 0);
    gable(wallSlot, {0, 0, 0}, {plan.x, 0.8f, plan.y});
    for (float side : {-1.0f, 1.0f}) {
        const float z = side * (plan.y / 2 - 0.1f);
        box(wallSlot, {0, 0, z}, {plan.x, 1.1f, 0.22f});
        box(wallSlot, {0, 1.05f, z}, {plan.x * 0.55f, 0.55f, 0.24f});  // hides the edge of the one below
        box(cornice, {0, 1.6f, z}, {plan.x * 0.55f + 0.25f, 0.14f, 0.4f});
        for (float x : {-1.0f, 1.0f}) box(cornice, {x * plan.x * 0.39f, 1.1f, z}, {plan.x * 0.24f, 0.12f, 0.36f});
    }
    return 1.5f;
}

/// Steep, with eaves that curl outwards.
float BuildingBuilder::curledRoof(vec2 plan, int wallSlot) {
    const float height = std::min(plan.x * 0.85f, 3.9f);
    gable(wallSlot, {0, 0, 0}, {plan.x, height, plan.y});
    // The overhang is only 0.12 because the tilted boards that follow carry the eaves on outwards.
    chevron(tiles, {plan.x, 0.12f}, height, plan.y + 0.4f, 0.22f, 0);
    for (float side : {-1.0f, 1.0f})
        box(roofDark, {side * (plan.x / 2 + 0.22f), -0.32f, 0}, {0.6f, 0.2f, plan.y + 0.5f}).turn(0, 0, side * -32);
    box(gold, {0, height + 0.1f, plan.y / 2 + 0.1f}, {0.16f, 0.7f, 0.16f}).taper(0, 0);
    return height;
}

/// Where stairs come out, with a cloth to sit under beside it.
void BuildingBuilder::roofRoom(vec2 plan, int wallSlot) {
    // A room 2 wide with its middle 1.4 from the edges leaves 0.4 free, enough for the deck's wall
    // of 0.3. The cloth below uses -side and -z to stand at the opposite corner.
    const float x = plan.x / 2 - 1.4f, z = plan.y / 2 - 1.4f, side = random.range(0, 2) ? 1 : -1;
    if (random.range(0, 3) == 0) {
        turret({side * x, 0, z}, 1, 1, wallSlot);
    } else {
        box(wallSlot, {side * x, 0, z}, {2, 1.7f, 2}).ends(flatRoof);
        panel({side * x, 0, z - 1.03f}, {0.8f, 1.3f}, door).turn(180);
    }
    for (float at : {-1.0f, 1.0f}) box(wood, {at * 1.2f - side * x * 0.4f, 0, -z}, {0.12f, 1.5f, 0.12f});
    box(awning, {-side * x * 0.4f, 1.35f, -z + 0.5f}, {2.8f, 0.09f, 2}).turn(0, 14);
}

void BuildingBuilder::deck(vec3 foot, vec2 plan, int rim, int floor) {
    constexpr float wallHeight = 0.5f, thick = 0.3f;
    patch(floor, foot + vec3(0, 0.02f, 0), plan - thick);
    plan += 0.02f;  // or what ends at the same edge shines through in dots
    for (float side : {-1.0f, 1.0f}) {
        box(rim, foot + vec3(side * (plan.x - thick) / 2, 0, 0), {thick, wallHeight, plan.y});
        // Shorter by both thicknesses, so these walls fit between the other two without
        // overlapping at the corners.
        box(rim, foot + vec3(0, 0, side * (plan.y - thick) / 2), {plan.x - 2 * thick, wallHeight, thick});
    }
}

void BuildingBuilder::chimney(vec3 foot, float height) {
    box(brick, foot, {0.6f, height, 0.6f});
    box(theme == winterTheme ? roof : darkGrey, foot + vec3(0, height, 0), {0.74f, 0.16f, 0.74f});
}

void BuildingBuilder::turret(vec3 foot, float radius, float height, int wallSlot) {
    constexpr int sides = 8;
    cylinder(wallSlot, foot, radius, height, Axis::y, sides);
    vec3 top = foot + vec3(0, height, 0);
    switch (theme) {
        case desertTheme:
            // Sunk by a radius, so the lower half disappears in the wall and a dome remains.
            ball(awning, top - vec3(0, radius, 0), {radius * 2, radius * 2.2f, radius * 2}, 8);
            box(gold, top + vec3(0, radius * 1.1f, 0), {0.14f, 0.7f, 0.14f}).taper(0, 0);
            break;
        case canyonTheme:
            cylinder(wood, top + vec3(0, 0.2f, 0), radius * 1.15f, radius * 1.5f, Axis::y, sides);
            cylinder(roofDark, top + vec3(0, 0.2f + radius * 1.5f, 0), radius * 1.3f, radius * 0.7f, Axis::y, sides)
                .taper(0, 0);
            break;
        default: {
            float rise = radius * (theme == heatherTheme ? 2.4f : theme == winterTheme ? 2.1f : 1.6f);
            cylinder(roof, top - vec3(0, 0.1f, 0), radius * 1.28f, rise, Axis::y, sides).taper(0, 0);
            // The cone ends at rise - 0.1, so the spike starts 0.15 below its tip and covers it.
            box(gold, top + vec3(0, rise - 0.25f, 0), {0.14f, 0.7f, 0.14f}).taper(0, 0);
        }
    }
}

}  // namespace content
