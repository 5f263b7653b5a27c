/*
 * Draws a vehicle as named parts and markers from the measures in `s`, then splits off its paint
 * so that it can be tinted. bodyHeight() and topHeight() turn the side view into a height at a
 * given z, and doors, mirrors, scoop, spoiler and upgrades place themselves by these. So the
 * measures, `arches` and `trails` must be set before the drawing calls that read them, and
 * extraAxle() must come before sidePipes() and upgrades(), which measure the gap between the
 * wheels. finish() comes last: it builds the model and moves the painted triangles into child
 * parts.
 */
#include "content/vehicles/carKit.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

namespace content {

using platform::Mesh;
using platform::ModelPart;

// Joins tail, belt, bonnet and nose by straight lines. With the default shape, z 1.325 lies
// halfway between screenFoot 0.8 and the front at 1.85, which gives (0.82 + 0.68) / 2 = 0.75. A
// pickup's bed is not considered: behind the cabin the result is still the line from belt to tail.
float CarKit::bodyHeight(float z) const {
    auto along = [&](float z0, float y0, float z1, float y1) { return y0 + (y1 - y0) * (z - z0) / (z1 - z0); };
    if (z > s.screenFoot) return along(s.screenFoot, s.bonnet, front(), s.nose);
    if (z < s.backFoot) return along(s.backFoot, s.belt, -front(), s.tail);
    return along(s.backFoot, s.belt, s.screenFoot, s.bonnet);
}

// With the default shape, z 0.5 is halfway down the windscreen: 1.36 - 0.54 * 0.3 / 0.6 = 1.09. An
// upright screen, where roofFront equals screenFoot, does not divide by zero, because the first
// line has then already returned for the z that would reach the slope; the same holds at the rear.
float CarKit::topHeight(float z) const {
    if (z >= s.screenFoot || z <= s.backFoot) return bodyHeight(z);
    if (z > s.roofFront) return s.roof - (s.roof - s.bonnet) * (z - s.roofFront) / (s.screenFoot - s.roofFront);
    if (z < s.roofRear) return s.roof - (s.roof - s.belt) * (s.roofRear - z) / (s.roofRear - s.backFoot);
    return s.roof;
}

void CarKit::body() {
    float end = front();
    // Points are (z, height) and go round in one direction, from the rear underside over the top
    // to the front underside, so a point added between must keep that order.
    std::vector<vec2> outline = {{-end + 0.15f, s.sill}, {-end, s.sill + 0.08f}};
    if (s.bed > 0) {
        // Two points at the same z, first at bed height and then at the belt, make the upright
        // wall behind the cabin. The sides and the tailgate are boxes of their own that start 0.1
        // below the floor, so that no gap shows.
        outline.insert(outline.end(), {{-end, s.bed}, {s.backFoot, s.bed}});
        // backFoot is negative, so adding it to `end` gives the length of the bed: -1.35 + 1.85 =
        // 0.5 with the default measures, centred on z -1.6.
        float middle = (s.backFoot - end) / 2, length = s.backFoot + end;
        box(paint, {side() - 0.06f, s.bed - 0.1f, middle}, {0.12f, s.tail - s.bed + 0.1f, length}).both();
        box(paint, {0, s.bed - 0.1f, -end + 0.05f}, {s.width, s.tail - s.bed + 0.1f, 0.1f});
        box(trim, {0, s.bed - 0.04f, middle}, {s.width - 0.22f, 0.06f, length - 0.08f});
    } else {
        outline.push_back({-end, s.tail});
    }
    outline.insert(
        outline.end(),
        {{s.backFoot, s.belt}, {s.screenFoot, s.bonnet}, {end, s.nose}, {end, s.sill + 0.08f}, {end - 0.15f, s.sill}});
    profile(paint, outline, s.width).bevel(0.06f);
    box(underbody, {0, s.sill - 0.07f, 0}, {s.width - 0.2f, 0.1f, s.length - 0.5f});
    if (!arches) return;
    arch(s.frontAxle);
    arch(s.rearAxle);
}

/// A flared fender with the dark space around the wheel. Where the body stands high, both end at its underside.
void CarKit::arch(float z) {
    // `inner` and `outer` are offsets from the side of the car, negative towards its middle.
    auto half = [&](int slot, float radius, float inner, float outer) {
        // How far the underside stands above the axle. It may not exceed `radius`, as asin() takes
        // no more than 1. With a sill of 0.5 and a radius of 0.46, 0.16 / 0.46 starts the arc
        // about 20 degrees up, exactly at the sill; with a low sill it is a full half circle with
        // a short straight foot.
        const float above = std::max(s.sill - s.wheelRadius, 0.0f);
        std::vector<vec2> outline;
        if (above == 0) outline = {{z + radius, s.wheelRadius - 0.06f}, {z - radius, s.wheelRadius - 0.06f}};
        const float from = std::asin(above / radius);
        for (int i = 0; i <= 6; ++i) {
            float angle = from + (3.14159f - 2 * from) * static_cast<float>(i) / 6;
            outline.push_back({z - radius * std::cos(angle), s.wheelRadius + radius * std::sin(angle)});
        }
        profile(slot, outline, outer - inner, side() + (inner + outer) / 2).both();
    };
    // The flare reaches 0.02 outside the body and at least 0.3 into it, or as deep as a wider
    // tyre.
    half(paint, s.wheelRadius + 0.12f, -std::max(0.3f, s.wheelWidth), 0.02f);
    half(black, s.wheelRadius + 0.05f, -0.29f, 0.025f);  // between flare and tyre, and not on the bonnet
}

void CarKit::wheelSpace(float z) {
    disc(black, {side() - 0.13f, s.wheelRadius, z}, s.wheelRadius + 0.07f, 0.3f, 14).both();
}

// Each window is a pair (rear z, front z) and must be in that order, since its outline is drawn
// from the first to the second.
void CarKit::solidCabin(std::initializer_list<vec2> windows, bool rearWindow) {
    float width = s.width - 2 * s.inset;
    // The lower corners are sunk 0.03 into the body, so that no slit opens between the two.
    vec2 back(s.backFoot, s.belt - 0.03f), rear(s.roofRear, s.roof), head(s.roofFront, s.roof),
        foot(s.screenFoot, s.bonnet - 0.03f);
    profile(paint, {back, rear, head, foot}, width).bevel(0.05f);
    // A pane lies on the slope between two corners, a little outside it.
    auto pane = [&](vec2 low, vec2 high) {
        vec2 along = glm::normalize(high - low), out(along.y, -along.x);
        // Of the two directions across the slope, the outer one points the way in which the foot
        // lies from the roof: forward for the windscreen, backward for the rear window.
        if (out.x * (low.x - high.x) < 0) out = -out;
        vec2 a = low + along * 0.1f, b = high - along * 0.08f;
        profile(glass, {a, b, b + out * 0.02f, a + out * 0.02f}, width - 0.18f);
    };
    pane(foot, head);
    if (rearWindow) pane(back, rear);
    for (vec2 window : windows) {
        // The pane stays 0.11 below the roof line, but its top never falls under its foot at belt
        // + 0.05, even where the slope of the roof comes down to the body.
        auto top = [&](float z) { return std::max(s.belt + 0.06f, topHeight(z) - 0.11f); };
        float a = window.x, b = window.y, low = s.belt + 0.05f;
        std::vector<vec2> outline = {{a, low}, {a, top(a)}};
        // Where a window passes a corner of the roof, its top edge needs a point there to bend
        // with it. From z 0 to 0.5 on the default shape, the top runs at 1.25 as far as 0.2 and
        // then falls to 0.98.
        for (float corner : {s.roofRear, s.roofFront})
            if (corner > a && corner < b) outline.push_back({corner, top(corner)});
        outline.insert(outline.end(), {{b, top(b)}, {b, low}});
        // One slab goes through the whole cabin and stands out 0.01 on either side, which gives
        // both windows at once.
        profile(glass, outline, width + 0.02f);
    }
}

void CarKit::cabin() {
    // `lean` is the share of the width that is left at the roof, not an angle.
    float width = s.width - 2 * s.inset, lean = 0.86f;
    float middle = (s.roofFront + s.roofRear) / 2, length = s.roofFront - s.roofRear;
    // The glass narrows towards the roof; the painted roof lies on it, and pillars divide it.
    float foot = s.backFoot, head = s.screenFoot, low = std::min(s.belt, s.bonnet) - 0.04f;
    // Shrinks the top of the box to the length of the roof: 1.05 / 2.15, about 0.49, by default.
    // The lean below then shifts that top from the middle of the foot to the middle of the roof,
    // here by -0.05.
    float farZ = length / (head - foot);
    box(glass, {0, low, (head + foot) / 2}, {width, s.roof - low, head - foot})
        .taper(lean, farZ)
        .lean(0, middle - (head + foot) / 2);
    box(paint, {0, s.roof - 0.03f, middle}, {width * lean + 0.05f, 0.08f, length + 0.08f}).bevel(0.03f);
    float pillar = s.roofRear + length * 0.45f;
    // The pillar leans in by half the width that the glass loses, about 0.1 by default, and so
    // follows its side.
    box(paint, {width / 2 - 0.01f, low, pillar}, {0.05f, s.roof - low, 0.1f}).lean(-width * (1 - lean) / 2, 0).both();
}

void CarKit::lights(Lights frontStyle, Lights rearStyle) {
    // `out` is 1 at the front and -1 at the rear; it pushes the round lamp out of its chrome ring,
    // away from the car.
    auto draw = [&](Lights style, int slot, float z, float y, float out) {
        float x = side() - 0.3f;
        switch (style) {
            case Lights::square:
                box(slot, {x, y - 0.08f, z}, {0.3f, 0.16f, 0.06f}).both();
                break;
            case Lights::round:
                cylinder(chrome, {x, y - 0.14f, z}, 0.14f, 0.05f, Axis::z).both();
                cylinder(slot, {x, y - 0.11f, z + out * 0.02f}, 0.11f, 0.06f, Axis::z).both();
                break;
            case Lights::wide:
                box(slot, {0, y - 0.045f, z}, {s.width - 0.24f, 0.09f, 0.05f});
                break;
            case Lights::slim:
                box(slot, {x - 0.02f, y - 0.03f, z}, {0.4f, 0.09f, 0.08f}).turn(0, 0, 12).both();
                break;
            case Lights::four:
                // Two lamps 0.24 apart, mirrored, make the four.
                for (float inner : {0.0f, 0.24f})
                    cylinder(slot, {x - inner + 0.06f, y - 0.09f, z}, 0.09f, 0.06f, Axis::z, 8).both();
                break;
        }
    };
    // The bumper ends at sill + 0.13. A low nose would put the lamps behind it: a nose of 0.6
    // gives 0.44, which is raised to 0.48 with the default sill.
    const float aboveBumper = s.sill + 0.2f;
    draw(frontStyle, headlight, front(), std::max(s.nose - 0.16f, aboveBumper), 1);
    draw(rearStyle, tailLight, -front(), std::max(s.tail - 0.16f, aboveBumper), -1);
    box(plate, {0, s.sill + 0.14f, -front()}, {0.36f, 0.11f, 0.04f});
}

void CarKit::bumpers(int slot) {
    for (float end : {front(), -front()}) box(slot, {0, s.sill, end}, {s.width + 0.02f, 0.13f, 0.16f}).bevel(0.04f);
}

void CarKit::grille(float width, int slot) {
    box(slot, {0, s.nose - 0.26f, front()}, {width, 0.16f, 0.05f});
}

void CarKit::mirrors() {
    box(paintDark, {side() + 0.04f, bodyHeight(s.screenFoot - 0.2f) - 0.08f, s.screenFoot - 0.25f},
        {0.16f, 0.2f, 0.08f})
        .both();
}

// The outer face of a door lies 0.01 outside the body and that of a band 0.016, so the band covers
// the door without the two surfaces flickering. It belongs to the part being drawn, not to the
// door.
CarKit::Shape& CarKit::band(int slot, float foot, float height, float z, float length) {
    return box(slot, {0, foot, z}, {s.width + overDoors, height, length});
}

void CarKit::doors(float frontEdge, float rearEdge) {
    float low = s.sill + 0.07f, high = bodyHeight((frontEdge + rearEdge) / 2) - 0.05f;
    for (float x : {-1.0f, 1.0f}) {
        std::string name = x < 0 ? "left" : "right";
        // The second argument is the point the part hangs from, here the front edge, so the door
        // swings there. The shapes inside keep the coordinates of the car.
        part(name + "Door", {x * side(), low, frontEdge}, [&] {
            float length = frontEdge - rearEdge, middle = (frontEdge + rearEdge) / 2;
            box(paint, {x * (side() - 0.005f), low, middle}, {0.03f, high - low, length});
            box(chrome, {x * (side() + 0.02f), high - 0.12f, rearEdge + 0.12f}, {0.03f, 0.03f, 0.14f});
        });
        marker(name + "DoorPoint", {x * (side() + 0.45f), 0, (frontEdge + rearEdge) / 2}, x < 0 ? 90.0f : -90.0f);
    }
}

// Uses the names that doors() gives its parts, so that a lookup of a door or of the place beside
// it still finds something. Call one or the other, not both.
void CarKit::noDoors(float z) {
    marker("NoDoor", {0, s.belt, z});
    for (float x : {-1.0f, 1.0f}) {
        std::string name = x < 0 ? "left" : "right";
        marker(name + "Door", {x * side(), s.belt, z});
        marker(name + "DoorPoint", {x * (side() + 0.45f), 0, z}, x < 0 ? 90.0f : -90.0f);
    }
}

void CarKit::rider(vec3 foot) {
    part("Helm", [&] {
        box(trousers, foot + vec3(0, 0, 0.12f), {0.34f, 0.14f, 0.4f});
        box(shirt, foot + vec3(0, 0.08f, -0.06f), {0.38f, 0.38f, 0.22f}).bevel(0.04f);
        for (float x : {-0.2f, 0.2f}) box(shirt, foot + vec3(x, 0.26f, 0.12f), {0.1f, 0.1f, 0.4f});
        box(skin, foot + vec3(0, 0.47f, -0.04f), {0.26f, 0.26f, 0.24f}).bevel(0.04f);
        box(accent, foot + vec3(0, 0.62f, -0.05f), {0.3f, 0.15f, 0.3f}).bevel(0.05f);
    });
}

// The rider sits 0.16 above the foot of the seat, which is the height of its cushion. This also
// calls noDoors(), so doors() must not be added.
void CarKit::openSeats(float z, float y) {
    for (float x : {-0.34f, 0.34f}) seat({x, y, z});
    steeringWheel({-0.34f, y + 0.4f, z + 0.46f});
    rider({-0.34f, y + 0.16f, z});
    noDoors(z);
}

void CarKit::lightBar(vec3 foot) {
    marker("plLoc", foot);
}

CarKit::Shape& CarKit::cargo(int slot, float rear, float front, float top, float width) {
    float foot = s.sill + 0.2f;
    // The width 0 stands for that of the car.
    if (width == 0) width = s.width;
    return box(slot, {0, foot, (rear + front) / 2}, {width, top - foot, front - rear}).bevel(0.04f);
}

// `x` also decides which face carries the rim: `out` points away from the car on either side.
void CarKit::wheel(const std::string& tag, float x, float z, Rims rims) {
    float r = s.wheelRadius, w = s.wheelWidth, out = x < 0 ? -1.0f : 1.0f;
    vec3 middle(x, r, z);
    auto shapes = [&] {
        disc(tyre, middle, r, w, 14);
        // Rim layers are stacked outwards so that each shows over the one below. For plain rims,
        // the rim ends 0.02 and the hub 0.04 outside the tyre.
        vec3 face = middle + vec3(out * (w / 2 - 0.03f), 0, 0);
        switch (rims) {
            case Rims::plain:
                disc(rim, face, r * 0.58f, 0.1f, 10);
                disc(darkMetal, face + vec3(out * 0.03f, 0, 0), r * 0.2f, 0.08f, 6);
                break;
            case Rims::spokes:
                disc(black, face, r * 0.68f, 0.08f, 12);
                // A bar crosses the whole rim, so three of them 60 degrees apart look like six
                // spokes.
                for (int spoke = 0; spoke < 3; ++spoke)
                    box(rim, face + vec3(out * 0.02f, -r * 0.62f, 0), {0.08f, r * 1.24f, r * 0.2f})
                        .turn(0, 60.0f * spoke);
                break;
            case Rims::disc:
                disc(paintSecond, face, r * 0.72f, 0.09f, 12);
                disc(paint, face + vec3(out * 0.02f, 0, 0), r * 0.3f, 0.08f, 8);
                break;
            case Rims::chrome:
                disc(white, face, r * 0.78f, 0.08f, 12);
                disc(chrome, face + vec3(out * 0.01f, 0, 0), r * 0.55f, 0.1f, 10);
                break;
        }
    };
    // The marker stays where the wheel hangs; the tyre in it turns and steers.
    part(tag, middle, [&] {
        // Lies on the ground under the wheel, and outside the tyre part so that it does not roll
        // with it.
        if (trails && z < 0) marker("trail", middle - vec3(0, r, 0));
        part("tyre", middle, shapes);
    });
}

void CarKit::wheels(Rims rims) {
    axle(s.frontAxle, rims);
    axle(s.rearAxle, rims);
}

// The sign of z chooses the names, so the front axle must lie at a positive z and the rear one
// must not. The outer face of the tyre stands 0.03 outside the body.
void CarKit::axle(float z, Rims rims) {
    float x = side() - s.wheelWidth / 2 + 0.03f;
    wheel(z > 0 ? "wheelFL" : "wheelRL", -x, z, rims);
    wheel(z > 0 ? "wheelFR" : "wheelRR", x, z, rims);
}

// Gives the bare markers the names that axle() gives its wheels, for use instead of wheels().
void CarKit::hiddenWheels() {
    float x = side() - s.wheelWidth / 2;
    for (float z : {s.frontAxle, s.rearAxle})
        for (float out : {-1.0f, 1.0f})
            marker(std::string("wheel") + (z > 0 ? "F" : "R") + (out < 0 ? "L" : "R"), {out * x, s.wheelRadius, z});
}

// The last call decides what betweenWheels() takes as the rear end, so with several extra axles
// the foremost must be drawn last.
void CarKit::extraAxle(float z, Rims rims) {
    float x = side() - s.wheelWidth / 2 + 0.03f;
    wheelSpace(z);
    wheel("wheelExtra", -x, z, rims);
    wheel("wheelExtra", x, z, rims);
    foremostRearAxle_ = z;
}

// With default measures the length is 2.3 - 0.68 = 1.62 around z 0. An extra axle at -0.5 leaves
// 0.97 around 0.325.
std::pair<float, float> CarKit::betweenWheels() const {
    const float rear = foremostRearAxle_.value_or(s.rearAxle);
    return {(s.frontAxle + rear) / 2, s.frontAxle - rear - 2 * s.wheelRadius};
}

// `height` counts from bodyHeight(). On a pickup that line runs above the open bed, so the posts
// are made longer and start at the floor.
void CarKit::spoiler(float height, float z, float width, int slot) {
    float foot = bodyHeight(z) - 0.03f, ground = s.bed > 0 ? s.bed - 0.03f : foot;
    box(trim, {width * 0.32f, ground, z}, {0.06f, foot + height - ground, 0.16f}).both();
    box(slot, {0, foot + height - 0.02f, z - 0.03f}, {width, 0.06f, 0.34f}).turn(0, -8);
    box(slot, {width / 2, foot + height - 0.09f, z - 0.03f}, {0.05f, 0.2f, 0.38f}).both();
}

void CarKit::scoop(float z, float height, float width) {
    float foot = bodyHeight(z) - 0.06f;
    box(paintDark, {0, foot, z}, {width, height + 0.06f, 0.6f}).taper(0.85f, 0.7f).lean(0, 0.05f);
    box(black, {0, foot + 0.07f, z + 0.26f}, {width * 0.8f, height * 0.6f, 0.08f});
}

// The black piece ends 0.01 behind the chrome and so looks like the dark opening of the pipe.
void CarKit::exhausts(float x, float y, float radius) {
    pipe(chrome, {x, y, -front() + 0.05f}, radius, 0.34f, 8).both();
    pipe(black, {x, y, -front() - 0.1f}, radius * 0.7f, 0.06f, 8).both();
}

void CarKit::sidePipes(float y) {
    const auto [middle, length] = betweenWheels();
    pipe(chrome, {side() + 0.03f, y, middle}, 0.055f, length - 0.1f).both();
}

void CarKit::roofRack(float z, float length) {
    float width = s.width - 2 * s.inset - 0.3f;
    for (float bar : {z - length / 2, z, z + length / 2}) box(trim, {0, s.roof + 0.09f, bar}, {width, 0.04f, 0.06f});
    box(trim, {width / 2, s.roof - 0.02f, z}, {0.05f, 0.15f, length + 0.1f}).both();
}

// Strips reach from 0.05 under the surface to 0.012 above it, so they neither sink in nor float.
// The defaults cover x 0.11 to 0.27 on either side.
void CarKit::stripes(float gap, float width, int slot) {
    auto lay = [&](float from, float to, float yFrom, float yTo) {
        float x = gap / 2 + width / 2;
        profile(slot, {{from, yFrom - 0.05f}, {from, yFrom + 0.012f}, {to, yTo + 0.012f}, {to, yTo - 0.05f}}, width, x)
            .both();
    };
    float end = front() - 0.02f;
    lay(s.screenFoot, end, s.bonnet, s.nose);
    lay(-end, s.backFoot, s.tail, s.belt);
    // The roof that cabin() paints ends 0.05 above s.roof, hence the higher line.
    lay(s.roofRear - 0.03f, s.roofFront + 0.03f, s.roof + 0.05f, s.roof + 0.05f);
}

void CarKit::spareWheel(vec3 middle) {
    cylinder(tyre, middle - vec3(0, 0.3f, 0), 0.3f, 0.18f, Axis::z, 12);
    cylinder(rim, middle - vec3(0, 0.16f, 0.03f), 0.16f, 0.18f, Axis::z, 10);
}

void CarKit::engineBlock(vec3 foot, float scale) {
    place(foot, 0, scale, [&] {
        box(darkMetal, {0, 0, 0}, {0.46f, 0.3f, 0.6f}).bevel(0.04f);
        box(chrome, {0.17f, 0.24f, 0}, {0.16f, 0.16f, 0.56f}).turn(0, 0, -30).both();
        box(red, {0, 0.3f, 0}, {0.26f, 0.12f, 0.4f});
        cylinder(chrome, {0, 0.42f, 0}, 0.17f, 0.1f);
        for (float z : {-0.2f, 0.0f, 0.2f})
            cylinder(chrome, {0.36f, 0.05f, z}, 0.035f, 0.3f, Axis::y, 6).turn(0, 0, 35).both();
    });
}

// The slot needs its namespace here, since within the class `seat` means this method.
void CarKit::seat(vec3 foot) {
    box(content::seat, foot, {0.46f, 0.16f, 0.44f}).bevel(0.04f);
    box(content::seat, foot + vec3(0, 0.12f, -0.2f), {0.46f, 0.46f, 0.12f}).lean(0, -0.08f).bevel(0.04f);
}

void CarKit::steeringWheel(vec3 middle) {
    cylinder(black, middle - vec3(0, 0.13f, 0), 0.13f, 0.03f, Axis::z, 8).turn(0, 25);
    box(trim, middle + vec3(0, -0.45f, 0.25f), {0.05f, 0.45f, 0.05f}).lean(0, -0.25f);  // from the floor
}

// As a level shows nothing of the others, each of them draws the lip again.
void CarKit::upgrades(bool bonnetIsFree) {
    float end = front();
    auto lip = [&] {
        const auto [middle, length] = betweenWheels();
        box(trim, {0, s.sill - 0.06f, end + 0.04f}, {s.width + 0.04f, 0.07f, 0.2f});
        box(trim, {side() + 0.01f, s.sill - 0.05f, middle}, {0.08f, 0.1f, length}).both();
    };
    // At least 0.22 inside the rear end, and no further back than 0.6 behind the rear axle: -1.63
    // by default.
    float wing = std::max(-end + 0.22f, s.rearAxle - 0.6f);
    part("update1", [&] {
        lip();
        const float width = s.width - (s.bed > 0 ? 0.1f : 0.3f);  // that of a pickup lies on the sides of its bed
        box(paint, {0, topHeight(wing) - 0.03f, wing}, {width, 0.09f, 0.18f}).turn(0, 14);
    });
    part("update2", [&] {
        lip();
        // The difference is 0 behind the cabin. On a van, whose roof covers this z, it lifts the
        // wing above the roof.
        spoiler(topHeight(wing) - bodyHeight(wing) + 0.22f, wing, s.width - 0.25f, paintDark);
        exhausts(0.4f, s.sill + 0.02f, 0.07f);
    });
    part("update3", [&] {
        lip();
        spoiler(topHeight(wing) - bodyHeight(wing) + 0.4f, wing, s.width + 0.05f, paint);
        exhausts(0.4f, s.sill + 0.02f, 0.09f);
        sidePipes(s.sill - 0.02f);
        // The scoop is 0.6 long and needs a bonnet longer than that.
        if (bonnetIsFree && s.screenFoot < end - 0.6f) scoop((s.screenFoot + end) / 2, 0.18f, 0.55f);
    });
}

namespace {

/// Takes the triangles of one slot out of a mesh.
std::shared_ptr<const Mesh> takeSlot(Mesh& from, int slot) {
    Mesh taken;
    std::vector<uint32_t> left;
    // New index of each vertex, -1 until it is first taken. Triangles 0 1 2 and 0 2 3 thus give
    // four vertices and the indices 0 1 2 0 2 3, not six vertices.
    std::vector<int> moved(from.vertices.size(), -1);
    for (size_t i = 0; i < from.indices.size(); i += 3) {
        // The first corner speaks for the whole triangle, so its three vertices must share a slot.
        if (from.vertices[from.indices[i]].slot != slot) {
            left.insert(left.end(), {from.indices[i], from.indices[i + 1], from.indices[i + 2]});
            continue;
        }
        for (size_t k = 0; k < 3; ++k) {
            int& index = moved[from.indices[i + k]];
            if (index < 0) {
                index = static_cast<int>(taken.vertices.size());
                taken.vertices.push_back(from.vertices[from.indices[i + k]]);
            }
            taken.indices.push_back(index);
        }
    }
    // Leaves `from` as it was. Otherwise only its indices shrink; the vertices stay, so the
    // remaining indices are still right.
    if (taken.indices.empty()) return nullptr;
    from.indices = std::move(left);
    taken.measure();
    return std::make_shared<const Mesh>(std::move(taken));
}

/// "color" on the car itself, "update2Color" in the parts of an upgrade.
std::string paintTag(const std::string& partTag, bool dark) {
    std::string tag = partTag.starts_with("update") ? partTag + "Color" : "color";
    return dark ? tag + "Dark" : tag;
}

}  // namespace

Model CarKit::finish() const {
    Model model = build();
    // Counted before the loop, as painted parts are appended to the same list and must not be
    // split again.
    size_t parts = model.parts.size();
    for (size_t i = 0; i < parts; ++i) {
        if (!model.parts[i].mesh) continue;
        // A copy, since the mesh of a part is shared and constant.
        Mesh rest = *model.parts[i].mesh;
        for (auto [slot, dark] : {std::pair{paint, false}, {paintDark, true}}) {
            auto mesh = takeSlot(rest, slot);
            if (!mesh) continue;
            ModelPart painted;
            painted.name = painted.tag = paintTag(model.parts[i].tag, dark);
            // Hangs the paint on the part it came from, so that it moves along with a door or an
            // upgrade.
            painted.parent = static_cast<int>(i);
            painted.mesh = mesh;
            model.parts.push_back(std::move(painted));
        }
        rest.measure();
        // A part that was all paint keeps its place without a mesh, because its painted children
        // refer to it by index.
        model.parts[i].mesh = rest.indices.empty() ? nullptr : std::make_shared<const Mesh>(std::move(rest));
    }
    return model;
}

}  // namespace content
