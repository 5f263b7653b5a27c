/*
 * Builds thirty cars out of simple solids and ends with a table of them. A builder starts a kit,
 * either through a helper for a body style or as a bare CarKit, puts its own parts on it and
 * returns what finish() gives. The table keeps the builders as function pointers, so listing a car
 * does not draw it. They share one frame: x runs across, y up and z along the car, with the front
 * at positive z. No state passes between builders, but inside one the order counts wherever a
 * proportion is changed between two calls.
 */
#include <cmath>

#include "content/models/parts.h"
#include "content/vehicles/families.h"
#include "content/vehicles/vehicleRow.h"

namespace content {

namespace {

// The named fields have to stay in the order in which their struct declares them, or the code does
// not compile; a field that is left out keeps its default. This holds for the shapes and for the
// options behind them, such as `front` here.
Model pip() {  // from a driving school
    CarKit c = saloon({.length = 3.1f,
                       .tail = 0.84f,
                       .roof = 1.4f,
                       .screenFoot = 0.75f,
                       .roofFront = 0.25f,
                       .roofRear = -1.05f,
                       .backFoot = -1.42f,
                       .frontAxle = 0.98f,
                       .rearAxle = -0.95f},
                      {.front = Lights::round});
    c.grille(0.5f);
    // The y of a part is its underside, not its middle, which is how the parts here meet: this
    // foot stands on the roof at 1.4 and ends at 1.46, and the board above begins at 1.44, so that
    // no gap shows.
    c.box(trim, {0, 1.4f, -0.75f}, {0.5f, 0.06f, 0.22f});
    c.box(white, {0, 1.44f, -0.75f}, {0.66f, 0.62f, 0.1f}).bevel(0.03f);
    // One letter for each side of the board. The board is 0.1 thick around z = -0.75, so its faces
    // are at -0.70 and -0.80; the letters stand 0.01 in front of them, as they would flicker if
    // they shared a plane. Comparing yaw with 0 is exact here, because it comes straight from the
    // list.
    for (float yaw : {0.0f, 180.0f}) addLetters(c, red, "L", {0, 1.54f, yaw == 0 ? -0.69f : -0.81f}, 0.42f, yaw, 0);
    return c.finish();
}

Model parkway() {  // moving house, one trip after the other
    CarKit c = saloon({.length = 3.9f}, {.bumper = chrome});
    c.grille(0.8f, chrome);
    // Seven strips, each 0.215 wide and moved by as much, cover x from about -0.75 to 0.75.
    // Testing the remainder for "not zero" matters: -3 % 2 is -1, so a test for 1 would miss the
    // odd strips on the left. The outline is a list of z and y, along the top to the rear and back
    // underneath.
    for (int stripe = -3; stripe <= 3; ++stripe)  // a mattress that hangs down at both ends
        c.profile(stripe % 2 ? white : lightBlue,
                  {{0.95f, 1.2f},
                   {1.05f, 1.38f},
                   {0.2f, 1.66f},
                   {-0.9f, 1.66f},
                   {-1.75f, 1.32f},
                   {-1.65f, 1.14f},
                   {-0.85f, 1.4f},
                   {0.2f, 1.4f}},
                  0.215f, 0.215f * static_cast<float>(stripe));
    // Straps: 1.54 wide against 1.505 for the mattress, and 1.69 high against 1.66, so they show
    // on top and at the sides. A thicker mattress needs larger straps.
    for (float z : {-0.75f, 0.05f}) c.box(brown, {0, 1.36f, z}, {1.54f, 0.33f, 0.06f});
    c.lightBar({0, 1.68f, -0.35f});
    return c.finish();
}

Model longhaul() {  // all that a family needs for two weeks
    // The pairs after the shape are stretches of z along the side, from the rear to the front.
    // They stay between backFoot and screenFoot, here -2.0 and 0.95, and leave a narrow gap
    // between neighbours.
    CarKit c = wagon({.length = 4.2f,
                      .screenFoot = 0.95f,
                      .roofFront = 0.4f,
                      .roofRear = -1.8f,
                      .backFoot = -2.0f,
                      .frontAxle = 1.32f,
                      .rearAxle = -1.3f},
                     {{-1.75f, -0.85f}, {-0.75f, 0.0f}, {0.08f, 0.7f}});
    // The rack is given by its middle and its length: -0.7 and 1.9 reach from z = -1.65 to 0.25,
    // which stays on the roof between -1.8 and 0.4.
    c.roofRack(-0.7f, 1.9f);
    // Four cases side by side, all starting at 1.48 but with different heights; their tops are at
    // 1.88, 1.98, 1.84 and 2.04.
    c.box(brown, {-0.34f, 1.48f, -0.2f}, {0.6f, 0.4f, 0.9f}).bevel(0.05f);
    c.box(red, {0.33f, 1.48f, -0.35f}, {0.56f, 0.5f, 0.62f}).bevel(0.05f);
    c.box(blue, {0.3f, 1.48f, -1.15f}, {0.64f, 0.36f, 0.8f}).bevel(0.05f);
    c.box(yellow, {-0.36f, 1.48f, -1.1f}, {0.5f, 0.56f, 0.7f}).bevel(0.05f);
    // Lies across the lower cases, sunk into the higher ones, and ends at 1.86 + 0.26 = 2.12. The
    // light bar below uses that number, so both have to change together.
    c.box(beige, {0.0f, 1.86f, -0.45f}, {0.8f, 0.26f, 0.5f}).turn(14).bevel(0.05f);
    c.ball(white, {0.24f, 1.8f, -1.2f}, {0.5f, 0.5f, 0.5f}, 8);  // a beach ball
    for (float z : {-0.35f, -1.1f}) c.box(black, {0, 1.5f, z}, {1.26f, 0.47f, 0.05f});
    c.grille();
    c.lightBar({0, 2.12f, -0.45f});
    return c.finish();
}

// A pickup: `bed` gives the height of the loading floor, and the cabin ends at z = -0.35, far
// ahead of the rear axle. The crate stands at 0.64, just above the floor at 0.62, and well behind
// the cabin.
Model dusty() {
    CarKit c = wagon({.length = 4.2f,
                      .sill = 0.36f,
                      .nose = 0.84f,
                      .bonnet = 0.92f,
                      .belt = 0.92f,
                      .tail = 0.92f,
                      .roof = 1.5f,
                      .screenFoot = 0.85f,
                      .roofFront = 0.45f,
                      .roofRear = -0.25f,
                      .backFoot = -0.35f,
                      .frontAxle = 1.3f,
                      .rearAxle = -1.25f,
                      .wheelRadius = 0.4f,
                      .bed = 0.62f},
                     {{-0.2f, 0.65f}});
    c.grille(0.8f, chrome);
    c.box(wood, {0.3f, 0.64f, -1.2f}, {0.5f, 0.34f, 0.5f});
    return c.finish();
}

// The side has one stretch, from z = 0.1 forwards. The panel in the second colour covers -1.6 to
// -0.3 and so stays clear of it; a longer panel would run into it.
Model postie() {
    CarKit c = wagon({.length = 3.8f,
                      .nose = 0.78f,
                      .bonnet = 0.92f,
                      .belt = 0.95f,
                      .tail = 0.95f,
                      .roof = 1.9f,
                      .screenFoot = 1.2f,
                      .roofFront = 0.7f,
                      .roofRear = -1.75f,
                      .backFoot = -1.82f,
                      .frontAxle = 1.2f,
                      .rearAxle = -1.15f,
                      .inset = 0.03f},
                     {{0.1f, 0.95f}}, {.front = Lights::round});
    c.box(paintSecond, {0, 1.2f, -0.95f}, {1.68f, 0.4f, 1.3f});
    return c.finish();
}

// Nose and tail are far lower than the belt in the middle, 0.64 against 0.98, and the inset is
// large, which makes the round shape.
Model beetroot() {
    CarKit c = saloon({.length = 3.3f,
                       .width = 1.6f,
                       .nose = 0.64f,
                       .bonnet = 0.92f,
                       .belt = 0.98f,
                       .tail = 0.64f,
                       .roof = 1.45f,
                       .screenFoot = 0.55f,
                       .roofFront = 0.25f,
                       .roofRear = -0.45f,
                       .backFoot = -1.05f,
                       .frontAxle = 1.05f,
                       .rearAxle = -1.05f,
                       .inset = 0.2f},
                      {.front = Lights::round, .rear = Lights::round, .rims = Rims::chrome, .bumper = chrome});
    // The leaves start at 1.42, a little inside the roof at 1.45, so that they seem to grow out of
    // it. A taper above 1 widens a part towards its top. They fill z from -0.42 to -0.30, which
    // leaves room for the light bar at 0.12.
    c.box(leaf, {0, 1.42f, -0.36f}, {0.22f, 0.8f, 0.12f}).taper(1.6f, 1);  // its greens
    c.box(leafDark, {0.13f, 1.42f, -0.36f}, {0.18f, 0.62f, 0.12f}).taper(1.7f, 1).lean(0.36f, 0).both();
    c.lightBar({0, 1.5f, 0.12f});
    return c.finish();
}

// Open, so `roof` is just 0.9, little above the belt at 0.78. The folded canvas lies at the height
// of the tail, 0.74, around z = -0.95, where backFoot is.
Model breeze() {
    CarKit c = roadster({.length = 3.6f,
                         .nose = 0.64f,
                         .bonnet = 0.76f,
                         .belt = 0.78f,
                         .tail = 0.74f,
                         .roof = 0.9f,
                         .screenFoot = 0.55f,
                         .roofFront = 0.5f,
                         .roofRear = -0.9f,
                         .backFoot = -0.95f},
                        -0.15f, {.front = Lights::round, .rims = Rims::chrome, .bumper = chrome});
    c.box(canvas, {0, 0.74f, -0.95f}, {1.3f, 0.14f, 0.3f}).bevel(0.05f);
    return c.finish();
}

Model trailhand() {
    CarKit c = wagon({.length = 3.7f,
                      .sill = 0.42f,
                      .nose = 0.98f,
                      .bonnet = 1.0f,
                      .belt = 1.0f,
                      .tail = 1.0f,
                      .roof = 1.66f,
                      .screenFoot = 0.65f,
                      .roofFront = 0.5f,
                      .roofRear = -1.7f,
                      .backFoot = -1.78f,
                      .frontAxle = 1.15f,
                      .rearAxle = -1.15f,
                      .wheelRadius = 0.42f,
                      .inset = 0.05f},
                     {{-1.6f, -0.75f}, {-0.6f, 0.45f}}, {.front = Lights::round});
    c.spareWheel({0, 0.95f, -1.95f});
    c.roofRack(-0.7f, 1.4f);
    return c.finish();
}

// With a length of 2.5 the front is at 1.25 and the screen begins at 1.05, so there is hardly a
// bonnet. The small wheels keep the axles near the ends: 0.72 + 0.26 = 0.98 still lies inside the
// body.
Model bubble() {
    CarKit c = saloon({.length = 2.5f,
                       .width = 1.45f,
                       .nose = 0.6f,
                       .bonnet = 0.72f,
                       .belt = 0.76f,
                       .tail = 0.55f,
                       .roof = 1.42f,
                       .screenFoot = 1.05f,
                       .roofFront = 0.35f,
                       .roofRear = -0.35f,
                       .backFoot = -0.95f,
                       .frontAxle = 0.72f,
                       .rearAxle = -0.78f,
                       .wheelRadius = 0.26f,
                       .wheelWidth = 0.2f,
                       .inset = 0.08f},
                      {.front = Lights::round, .rims = Rims::chrome, .bumper = chrome});
    return c.finish();
}

Model cabby() {  // so high that one can keep one's hat on
    CarKit c = saloon({.length = 4.1f,
                       .nose = 0.74f,
                       .bonnet = 0.9f,
                       .belt = 0.96f,
                       .tail = 0.78f,
                       .roof = 1.74f,
                       .screenFoot = 0.7f,
                       .roofFront = 0.45f,
                       .roofRear = -1.3f,
                       .backFoot = -1.45f,
                       .frontAxle = 1.28f,
                       .rearAxle = -1.25f,
                       .inset = 0.1f},
                      {.front = Lights::four, .rims = Rims::chrome, .bumper = chrome});
    // The sign reaches from z = -0.03 to 0.23. The words below stand 0.005 in front of each face,
    // at 0.235 and -0.035, so moving or deepening the sign means changing these as well.
    c.box(yellow, {0, 1.78f, 0.1f}, {1.0f, 0.26f, 0.26f});
    for (float yaw : {0.0f, 180.0f})
        addLetters(c, black, "TAXI", {0, 1.83f, yaw == 0 ? 0.235f : -0.035f}, 0.17f, yaw, 0);
    // The squares are 0.28 long and 0.28 apart, so they touch without overlapping. The middles run
    // from -1.5 to -1.5 + 0.28 * 10 = 1.3, the band thus from -1.64 to 1.44; with an odd number it
    // begins and ends in white.
    for (int i = 0; i < 11; ++i)  // the checkered band
        c.band(i % 2 ? black : white, 0.62f, 0.12f, -1.5f + 0.28f * i, 0.28f);
    c.grille(0.8f, chrome);
    return c.finish();
}

// The screen starts at 1.35, close to the front at 1.95, and the roof goes on almost to the rear,
// which leaves room for three stretches along the side.
Model moover() {
    CarKit c = wagon({.length = 3.9f,
                      .nose = 0.7f,
                      .bonnet = 0.9f,
                      .belt = 0.95f,
                      .tail = 0.95f,
                      .roof = 1.62f,
                      .screenFoot = 1.35f,
                      .roofFront = 0.5f,
                      .roofRear = -1.7f,
                      .backFoot = -1.88f,
                      .frontAxle = 1.25f,
                      .rearAxle = -1.2f,
                      .inset = 0.08f},
                     {{-1.75f, -1.0f}, {-0.9f, -0.15f}, {-0.05f, 0.9f}}, {.front = Lights::slim});
    c.grille(0.5f);
    return c.finish();
}

// Nearly a box: the screen begins at 1.92 with the front at 2.0. `upgrades` is switched off in the
// options because the builder calls upgrades() itself, after its spare wheel and tent are in
// place; leaving the option on as well would ask for them twice.
Model daisy() {
    CarKit c = wagon({.length = 4.0f,
                      .nose = 1.0f,
                      .bonnet = 1.02f,
                      .belt = 1.04f,
                      .tail = 1.04f,
                      .roof = 1.8f,
                      .screenFoot = 1.92f,
                      .roofFront = 1.6f,
                      .roofRear = -1.85f,
                      .backFoot = -1.95f,
                      .frontAxle = 1.3f,
                      .rearAxle = -1.2f,
                      .inset = 0.05f},
                     {{-1.8f, -1.05f}, {-0.95f, -0.2f}, {-0.1f, 0.7f}, {0.8f, 1.7f}},
                     {.front = Lights::round, .rims = Rims::chrome, .bumper = white, .upgrades = false});
    c.box(paintSecond, {0, 1.82f, -0.2f}, {1.5f, 0.1f, 3.3f}).bevel(0.04f);
    c.box(canvas, {0, 1.9f, -0.5f}, {1.1f, 0.3f, 1.6f}).taper(0.8f, 1);  // the tent on its roof
    // A thin plate between the front and the spare wheel: it covers z from 1.97 to 2.02, across
    // the front at 2.0, and carries the wheel at 2.05.
    c.profile(paintSecond, {{1.97f, 0.72f}, {2.02f, 0.72f}, {2.02f, 1.0f}, {1.97f, 1.0f}}, 0.9f);
    c.spareWheel({0, 0.85f, 2.05f});
    c.lightBar({0, 1.93f, 0.95f});
    c.upgrades();
    return c.finish();
}

// None of the helpers suits this shape, so the body is put together by hand. That makes the
// builder responsible for doors, wheels and upgrades too; without the calls at its end they would
// be missing.
Model flicker() {  // from the days of silent films
    CarShape s{.length = 3.4f,
               .width = 1.5f,
               .sill = 0.42f,
               .nose = 0.95f,
               .bonnet = 0.98f,
               .belt = 1.0f,
               .tail = 0.98f,
               .roof = 1.85f,
               .screenFoot = 0.5f,
               .roofFront = 0.42f,
               .roofRear = -1.2f,
               .backFoot = -1.25f,
               .frontAxle = 1.2f,
               .rearAxle = -1.1f,
               .wheelRadius = 0.46f,
               .wheelWidth = 0.13f};
    CarKit c(s);
    c.box(paint, {0, 0.42f, 1.0f}, {0.8f, 0.52f, 1.1f}).taper(0.9f, 1).bevel(0.05f);
    c.box(gold, {0, 0.44f, 1.58f}, {0.72f, 0.54f, 0.08f}).taper(0.85f, 1);
    c.box(paint, {0, 0.42f, -0.38f}, {1.2f, 0.56f, 1.8f}).bevel(0.05f);
    c.box(glassLight, {0, 0.96f, -0.38f}, {1.1f, 0.8f, 1.6f});
    // Posts at both ends and in the middle of the glass, which reaches from z = -1.18 to 0.42.
    // They stand out a little at the side and end at 1.80, inside the roof that begins at 1.76.
    for (float z : {0.43f, -0.38f, -1.2f}) c.box(paintDark, {0.56f, 0.96f, z}, {0.07f, 0.84f, 0.08f}).both();
    c.box(black, {0, 1.76f, -0.36f}, {1.3f, 0.1f, 1.9f}).bevel(0.04f);
    // Mudguards, placed from the axles so that they follow when an axle moves. The outline goes
    // over the wheel and returns 0.05 higher, which makes a thin sheet. Its lower edge at 0.96
    // clears a wheel with a radius of 0.46, whose top is at 0.92.
    for (float z : {s.frontAxle, s.rearAxle})
        c.profile(black,
                  {{z - 0.62f, 0.6f},
                   {z - 0.4f, 0.96f},
                   {z + 0.4f, 0.96f},
                   {z + 0.62f, 0.7f},
                   {z + 0.4f, 1.01f},
                   {z - 0.4f, 1.01f}},
                  0.24f, 0.64f)
            .both();
    c.box(wood, {0.66f, 0.4f, 0.05f}, {0.22f, 0.06f, 1.3f}).both();
    // A lying cylinder is also placed by its lowest point. To share a middle with the lamp, the
    // smaller lens has to start higher by the difference of the radii: 0.84 + 0.14 and 0.87 + 0.11
    // are both 0.98.
    c.cylinder(gold, {0.48f, 0.84f, 1.45f}, 0.14f, 0.16f, Axis::z, 10).both();
    c.cylinder(headlight, {0.48f, 0.87f, 1.54f}, 0.11f, 0.03f, Axis::z, 10).both();
    c.box(trim, {0, 0.42f, -1.4f}, {1.0f, 0.08f, 0.5f});
    c.box(brown, {0, 0.5f, -1.44f}, {0.9f, 0.47f, 0.34f}).bevel(0.04f);  // a trunk at the back
    // The cabin box is 1.2 wide, but the car with its mudguards 1.5. The doors have to lie on the
    // cabin, so the width is narrowed for this one call; with 1.5 they would float beside it.
    c.s.width = 1.2f;
    c.doors(0.35f, -0.3f);
    // Has to come before wheels(), which needs the full width again to put the wheels under the
    // mudguards.
    c.s.width = s.width;
    c.wheels(Rims::spokes);
    c.lightBar({0, 1.86f, 0});
    c.upgrades();
    return c.finish();
}

// The belt rises towards the rear, 0.76, 0.82, 0.86, and the rear screen is long, from z = -0.6 to
// -1.65, which gives the sloping back.
Model swish() {
    CarKit c = saloon({.length = 3.9f,
                       .sill = 0.24f,
                       .nose = 0.6f,
                       .bonnet = 0.76f,
                       .belt = 0.82f,
                       .tail = 0.86f,
                       .roof = 1.22f,
                       .screenFoot = 0.7f,
                       .roofFront = 0.0f,
                       .roofRear = -0.6f,
                       .backFoot = -1.65f,
                       .frontAxle = 1.28f,
                       .rearAxle = -1.2f},
                      {.front = Lights::slim, .rear = Lights::wide, .rims = Rims::spokes});
    c.grille(0.9f);
    // The housing ends at z = 1.62 + 0.1 = 1.72. The lens is 0.02 deep around 1.73, so its back
    // touches that face; both are needed when the lamps are moved.
    c.box(paint, {0.52f, 0.64f, 1.62f}, {0.34f, 0.2f, 0.2f}).both();  // lamps that pop up
    c.box(headlight, {0.52f, 0.68f, 1.73f}, {0.26f, 0.12f, 0.02f}).both();
    return c.finish();
}

Model driftwood() {
    CarKit c = wagon({.length = 4.0f,
                      .nose = 0.78f,
                      .bonnet = 0.9f,
                      .belt = 0.92f,
                      .tail = 0.92f,
                      .roof = 1.5f,
                      .screenFoot = 0.7f,
                      .roofFront = 0.4f,
                      .roofRear = -1.75f,
                      .backFoot = -1.85f,
                      .frontAxle = 1.28f,
                      .rearAxle = -1.2f,
                      .inset = 0.09f},
                     {{-1.65f, -0.95f}, {-0.85f, -0.2f}, {-0.1f, 0.5f}},
                     {.front = Lights::round, .rims = Rims::chrome, .bumper = chrome});
    // Two wooden fields, 1.08 long, cover -1.79 to -0.71 and -0.64 to 0.44.
    for (float z : {-1.25f, -0.1f}) c.band(wood, 0.5f, 0.34f, z, 1.08f);
    // The posts are 0.07 wide and fill exactly the gap between the fields and their outer ends:
    // the middle one goes from -0.71 to -0.64. They begin 0.02 lower and end 0.02 higher than the
    // fields, like a frame.
    for (float z : {-1.825f, -0.675f, 0.475f}) c.band(darkWood, 0.48f, 0.38f, z, 0.07f);
    // Two surfboards. The turn is in degrees and comes from the position: -2.4 for the left one
    // and 1.6 for the right one, so that they don't lie quite parallel.
    for (float x : {-0.3f, 0.2f})
        c.box(x < 0 ? yellow : lightBlue, {x, 1.63f, -0.6f}, {0.4f, 0.07f, 2.6f}).bevel(0.03f).turn(x * 8);
    c.roofRack(-0.6f, 1.2f);
    return c.finish();
}

// The loading floor ends at 0.62 + 0.08 = 0.70, where the lowest pallet starts. The truck helper
// is followed by a call of upgrades() at the end, once the load is known.
Model pallet() {
    CarKit c = truck(4.5f, 1.35f, 1.75f);
    c.box(trim, {0, 0.62f, -0.78f}, {1.8f, 0.08f, 3.0f});
    // Piles up `count` pallets around z. One takes 0.2 in height: bearers of 0.12, then boards
    // from 0.11 on, so that the two overlap by 0.01. With a count of 0 the loop does nothing.
    const auto stack = [&](float z, int count) {
        for (int i = 0; i < count; ++i) {
            const float y = 0.7f + 0.2f * static_cast<float>(i);
            for (float x : {-0.7f, 0.0f, 0.7f}) c.box(darkWood, {x, y, z}, {0.14f, 0.12f, 1.26f});
            const bool isTop = i == count - 1;  // only there one sees between the boards
            // Five boards of 0.19 at steps of 0.275 leave gaps of 0.085. Below the top one a
            // single solid box stands in for them, which saves four boxes for each hidden pallet.
            for (float along : {-0.55f, -0.275f, 0.0f, 0.275f, 0.55f})
                if (isTop) c.box(along == 0 ? beige : wood, {0, y + 0.11f, z + along}, {1.62f, 0.07f, 0.19f});
            if (!isTop) c.box(wood, {0, y + 0.11f, z}, {1.62f, 0.1f, 1.3f});
        }
    };
    // The stacks reach from z = -0.67 to 0.63 and from -2.15 to -0.85, so they stay apart and on
    // the floor, which ends at -2.28 and 0.72.
    stack(-0.02f, 7);
    stack(-1.5f, 4);
    // The height of the rear stack: its fourth pallet starts at 0.7 + 0.6 = 1.3 and its boards end
    // at 1.3 + 0.11 + 0.07 = 1.48. It has to be set before upgrades(), which otherwise would go by
    // the lower body and end up in the load. Change it with the number of pallets.
    c.s.belt = c.s.tail = 1.48f;
    c.upgrades();
    return c.finish();
}

// The canvas roof rests on four posts. They end at 0.7 + 0.8 = 1.5, inside the canvas from 1.48 to
// 1.54, and the light bar starts on top of it at 1.54.
Model sandy() {
    CarShape s{.length = 3.1f,
               .width = 1.6f,
               .sill = 0.36f,
               .nose = 0.72f,
               .bonnet = 0.8f,
               .belt = 0.74f,
               .tail = 0.72f,
               .roof = 1.4f,
               .screenFoot = 0.5f,
               .roofFront = 0.4f,
               .roofRear = -0.7f,
               .backFoot = -0.9f,
               .frontAxle = 1.0f,
               .rearAxle = -1.0f,
               .wheelRadius = 0.42f,
               .wheelWidth = 0.36f};
    CarKit c = roadster(s, -0.2f, {.front = Lights::round, .rims = Rims::chrome, .bumper = chrome});
    for (float z : {0.35f, -0.75f}) c.box(chrome, {0.68f, 0.7f, z}, {0.06f, 0.8f, 0.06f}).both();
    c.box(canvas, {0, 1.48f, -0.2f}, {1.5f, 0.06f, 1.25f});
    c.engineBlock({0, 0.55f, -1.45f}, 0.7f);
    c.lightBar({0, 1.54f, -0.2f});
    return c.finish();
}

// Put together by hand like Flicker. The wings make up the full width of 1.76, while the cabin
// between them is 1.5 wide, and both numbers are needed further down.
Model duchess() {  // of the days when one had a chauffeur
    CarShape s{.length = 4.7f,
               .width = 1.76f,
               .sill = 0.4f,
               .nose = 1.02f,
               .bonnet = 1.04f,
               .belt = 1.04f,
               .tail = 0.9f,
               .roof = 1.66f,
               .screenFoot = 0.35f,
               .roofFront = 0.2f,
               .roofRear = -1.45f,
               .backFoot = -1.6f,
               .frontAxle = 1.55f,
               .rearAxle = -1.4f,
               .wheelRadius = 0.42f,
               .wheelWidth = 0.2f,
               .inset = 0.14f};
    CarKit c(s);
    c.box(paint, {0, 0.42f, 1.2f}, {0.86f, 0.6f, 1.8f}).taper(0.8f, 1).bevel(0.06f);  // the long bonnet
    c.box(chrome, {0, 0.42f, 2.12f}, {0.7f, 0.72f, 0.12f}).bevel(0.04f);
    c.box(gold, {0, 1.14f, 2.12f}, {0.08f, 0.2f, 0.14f}).taper(0.4f, 2);
    c.box(paint, {0, 0.42f, -0.65f}, {1.5f, 0.64f, 2.0f}).bevel(0.08f);
    c.box(glass, {0, 1.02f, -0.62f}, {1.4f, 0.6f, 1.8f}).taper(0.9f, 0.9f);
    c.box(paintSecond, {0, 1.58f, -0.66f}, {1.38f, 0.12f, 1.78f}).bevel(0.05f);
    c.box(paint, {0, 0.5f, -1.95f}, {1.26f, 0.42f, 0.7f}).bevel(0.1f);
    // The outline climbs over the wheel and comes back along a lower arc. That arc is at 0.88
    // above the axle, just over the wheel with its top at 0.84. Each wing is 0.4 wide around x =
    // 0.68 and so ends at 0.88, half of the car's width.
    for (float z : {s.frontAxle, s.rearAxle})  // wings that stand apart from the body
        c.profile(paintSecond,
                  {{z - 0.72f, 0.44f},
                   {z - 0.5f, 0.86f},
                   {z - 0.2f, 0.98f},
                   {z + 0.22f, 0.98f},
                   {z + 0.52f, 0.8f},
                   {z + 0.66f, 0.48f},
                   {z + 0.42f, 0.72f},
                   {z, 0.88f},
                   {z - 0.42f, 0.72f}},
                  0.4f, 0.68f)
            .both();
    c.box(paintSecond, {0.72f, 0.38f, 0.1f}, {0.3f, 0.08f, 1.8f}).both();
    // Ball and lens share a middle at 0.99: 0.84 + 0.15 and 0.89 + 0.1. The lens sits at z = 2.13,
    // near the front of the ball, which ends at 2.15.
    for (float x : {-0.5f, 0.5f}) c.ball(chrome, {x, 0.84f, 2.0f}, {0.3f, 0.3f, 0.3f}, 8);
    c.cylinder(headlight, {0.5f, 0.89f, 2.13f}, 0.1f, 0.04f, Axis::z, 8).both();
    c.cylinder(tyre, {0.62f, 0.44f, 0.72f}, 0.3f, 0.18f, Axis::x, 12).ends(white).both();  // spare wheels
    c.box(tailLight, {0.36f, 0.6f, -2.3f}, {0.14f, 0.14f, 0.05f}).both();
    c.box(chrome, {0, 0.4f, 2.25f}, {1.5f, 0.1f, 0.18f});
    c.box(chrome, {0, 0.4f, -2.27f}, {1.5f, 0.12f, 0.14f});
    // Doors belong on the cabin, 1.5 wide, and wheels under the wings; hence the narrower width
    // for doors() and the full one again for wheels().
    c.s.width = 1.5f;
    c.doors(0.2f, -0.6f);
    c.s.width = s.width;
    c.wheels(Rims::chrome);
    c.lightBar({0, 1.72f, -0.6f});
    // Lowers the belt from 1.04 to the height of the tail, close to the top of the trunk at 0.92,
    // just for upgrades(). It has to stay behind the calls that build the rest, which go by the
    // true proportions.
    c.s.belt = c.s.tail = 0.9f;
    c.upgrades(false);
    return c.finish();
}

Model gravel() {  // on high wheels, with a spare one on its roof: the next workshop is a desert away
    CarKit c = saloon({.length = 3.5f,
                       .width = 1.76f,
                       .sill = 0.42f,
                       .nose = 0.82f,
                       .bonnet = 0.92f,
                       .belt = 0.94f,
                       .tail = 0.92f,
                       .roof = 1.48f,
                       .screenFoot = 0.7f,
                       .roofFront = 0.2f,
                       .roofRear = -1.1f,
                       .backFoot = -1.6f,
                       .frontAxle = 1.12f,
                       .rearAxle = -1.1f,
                       .wheelRadius = 0.44f,
                       .wheelWidth = 0.34f},
                      {.front = Lights::four, .rims = Rims::disc});
    // Four extra lamps in a row, 0.3 apart. With a radius of 0.13 there is a gap of 0.04 between
    // them, so a larger lamp needs wider steps. Lens and housing share a middle at 0.93.
    for (float x : {-0.45f, -0.15f, 0.15f, 0.45f}) {
        c.cylinder(black, {x, 0.8f, 1.6f}, 0.13f, 0.12f, Axis::z, 8);
        c.cylinder(headlight, {x, 0.83f, 1.67f}, 0.1f, 0.03f, Axis::z, 8);
    }
    // Lying flat, so the radius plays no part in its height: it starts at 1.52, above the roof at
    // 1.48. The rim is as thick but 0.02 higher, so it shows on top.
    c.cylinder(tyre, {0, 1.52f, -0.8f}, 0.34f, 0.2f, Axis::y, 12);
    c.cylinder(rim, {0, 1.54f, -0.8f}, 0.18f, 0.2f, Axis::y, 10);
    c.stripes(0, 0.5f, paintSecond);
    c.band(white, 0.54f, 0.3f, 0, 0.5f);
    return c.finish();
}

// The shape is used unchanged, but the upgrades wait until the load is on: the option turns them
// off in wagon(), and the builder calls them at its end.
Model hayseed() {
    const CarShape s{.length = 4.1f,
                     .width = 1.6f,
                     .sill = 0.4f,
                     .nose = 0.9f,
                     .bonnet = 1.0f,
                     .belt = 1.0f,
                     .tail = 0.7f,
                     .roof = 1.62f,
                     .screenFoot = 0.6f,
                     .roofFront = 0.45f,
                     .roofRear = -0.25f,
                     .backFoot = -0.35f,
                     .frontAxle = 1.3f,
                     .rearAxle = -1.2f,
                     .wheelRadius = 0.42f,
                     .wheelWidth = 0.2f,
                     .inset = 0.14f,
                     .bed = 0.66f};
    CarKit c =
        wagon(s, {{-0.15f, 0.4f}}, {.front = Lights::round, .rims = Rims::chrome, .bumper = chrome, .upgrades = false});
    // Boards 0.13 high at steps of 0.2 leave gaps of 0.07, through which the load shows. The sides
    // are mirrored; the tailgate needs one piece because it spans the whole width.
    for (float y : {0.78f, 0.98f, 1.18f}) {
        c.box(wood, {0.76f, y, -1.2f}, {0.06f, 0.13f, 1.65f}).both();
        c.box(wood, {0, y, -2.0f}, {1.5f, 0.13f, 0.06f});
    }
    // The posts stand slightly further in than the boards, 0.70 against 0.76, and carry them from
    // inside.
    for (float z : {-1.9f, -1.2f, -0.5f}) c.box(darkWood, {0.7f, 0.64f, z}, {0.07f, 0.66f, 0.07f}).both();
    c.box(field, {0, 0.7f, -1.2f}, {1.3f, 0.62f, 1.4f}).bevel(0.15f);
    // The top of the hay, 0.7 + 0.62 = 1.32, in place of the real belt and tail, so that
    // upgrades() clears the load. A higher load needs a higher number here.
    c.s.belt = c.s.tail = 1.32f;
    c.upgrades();
    return c.finish();
}

Model plumber() {
    CarKit c = wagon({.length = 4.3f,
                      .nose = 0.85f,
                      .bonnet = 1.0f,
                      .belt = 1.02f,
                      .tail = 1.02f,
                      .roof = 2.1f,
                      .screenFoot = 1.5f,
                      .roofFront = 1.0f,
                      .roofRear = -2.02f,
                      .backFoot = -2.08f,
                      .frontAxle = 1.4f,
                      .rearAxle = -1.35f,
                      .inset = 0.03f},
                     {{0.5f, 1.25f}});
    // The rack reaches from z = -1.7 to 0.7. Ladder and pipes have nearly the same middle but are
    // longer: the ladder goes from -2.1 to 1.1 and hangs over by 0.4 at each end.
    c.roofRack(-0.5f, 2.4f);
    c.box(metal, {0.35f, 2.22f, -0.5f}, {0.36f, 0.07f, 3.2f});
    c.pipe(orange, {-0.3f, 2.26f, -0.5f}, 0.07f, 3.0f);
    c.pipe(lightGrey, {-0.5f, 2.26f, -0.6f}, 0.06f, 2.6f);
    c.band(paintSecond, 0.62f, 0.18f, -0.1f, 3.8f);
    return c.finish();
}

// A cart without a cabin: body, seats, roof, lights and wheels are called one by one. The posts go
// from 0.6 to 1.7, into the roof at 1.66, and the light bar stands on the roof's top, 1.74.
Model fairway() {
    CarShape s{.length = 2.4f,
               .width = 1.3f,
               .sill = 0.28f,
               .nose = 0.8f,
               .bonnet = 0.84f,
               .belt = 0.56f,
               .tail = 0.66f,
               .roof = 1.7f,
               .screenFoot = 0.62f,
               .roofFront = 0.5f,
               .roofRear = -0.85f,
               .backFoot = 0.55f,
               .frontAxle = 0.78f,
               .rearAxle = -0.75f,
               .wheelRadius = 0.25f,
               .wheelWidth = 0.2f};
    CarKit c(s);
    c.body();
    c.openSeats(-0.12f, 0.5f);
    for (float z : {0.62f, -0.8f}) c.box(white, {0.56f, 0.6f, z}, {0.06f, 1.1f, 0.06f}).both();
    c.box(paintSecond, {0, 1.66f, -0.1f}, {1.3f, 0.08f, 1.7f}).bevel(0.03f);
    for (float x : {-0.3f, 0.3f}) {
        c.cylinder(x < 0 ? green : blue, {x, 0.58f, -0.62f}, 0.15f, 0.6f);
        // Two clubs in each bag. The same offset goes to x and to z, which sets them on a diagonal
        // so that they can be told apart from the side and from behind. They start at 1.16, just
        // inside the bag that ends at 1.18.
        for (float d : {-0.05f, 0.06f}) c.cylinder(metal, {x + d, 1.16f, -0.62f + d}, 0.02f, 0.25f, Axis::y, 4);
    }
    c.lights(Lights::round, Lights::square);
    c.wheels(Rims::chrome);
    c.lightBar({0, 1.74f, -0.1f});
    c.upgrades();
    return c.finish();
}

// A long bonnet and a short cabin: the screen begins at z = 0.35, while the front is at 2.15.
// Scoop and side pipes come on top of what the helper builds.
Model brawny() {
    CarKit c = saloon({.length = 4.3f,
                       .width = 1.76f,
                       .sill = 0.26f,
                       .nose = 0.76f,
                       .bonnet = 0.84f,
                       .belt = 0.86f,
                       .tail = 0.86f,
                       .roof = 1.26f,
                       .screenFoot = 0.35f,
                       .roofFront = -0.05f,
                       .roofRear = -0.85f,
                       .backFoot = -1.7f,
                       .frontAxle = 1.4f,
                       .rearAxle = -1.3f,
                       .wheelRadius = 0.36f,
                       .wheelWidth = 0.3f},
                      {.front = Lights::four, .rear = Lights::wide, .rims = Rims::spokes, .bumper = chrome});
    c.grille(1.2f);
    c.scoop(1.05f, 0.3f, 0.62f);
    c.sidePipes();
    return c.finish();
}

Model scoops() {
    CarKit c = wagon({.length = 3.9f,
                      .nose = 0.8f,
                      .bonnet = 0.95f,
                      .belt = 0.98f,
                      .tail = 0.98f,
                      .roof = 2.0f,
                      .screenFoot = 1.4f,
                      .roofFront = 0.95f,
                      .roofRear = -1.8f,
                      .backFoot = -1.86f,
                      .frontAxle = 1.25f,
                      .rearAxle = -1.15f,
                      .inset = 0.04f},
                     {{0.35f, 1.15f}}, {.front = Lights::round, .rims = Rims::chrome, .bumper = white});
    c.box(glassLight, {0, 1.1f, -0.75f}, {1.64f, 0.6f, 1.5f});
    c.box(awning, {0.92f, 1.7f, -0.75f}, {0.4f, 0.05f, 1.7f}).turn(0, 0, -18).both();
    c.band(white, 0.5f, 0.2f, 0, 3.7f);
    // The half turn puts the narrow end of the tapered cylinder at the bottom, as a cone needs it.
    // Without it the ice cream would stand on a tip.
    c.cylinder(cargo, {0, 1.96f, -0.6f}, 0.3f, 0.8f).turn(0, 180).taper(0.15f, 0.15f);
    // Each ball starts inside the one below it: pink ends at 3.18 and white starts at 2.95, white
    // ends at 3.39 and the cherry starts at 3.32. Making one smaller means lowering those above
    // it.
    c.ball(pink, {0, 2.58f, -0.6f}, {0.72f, 0.6f, 0.72f});
    c.ball(white, {0, 2.95f, -0.6f}, {0.52f, 0.44f, 0.52f});
    c.ball(red, {0, 3.32f, -0.6f}, {0.18f, 0.18f, 0.18f}, 5);
    c.lightBar({0, 2.05f, 0.2f});
    return c.finish();
}

Model retired() {  // left the force long ago
    CarKit c = saloon({.length = 4.2f,
                       .nose = 0.74f,
                       .bonnet = 0.84f,
                       .belt = 0.88f,
                       .tail = 0.86f,
                       .roof = 1.38f,
                       .screenFoot = 0.75f,
                       .roofFront = 0.2f,
                       .roofRear = -0.75f,
                       .backFoot = -1.25f,
                       .frontAxle = 1.32f,
                       .rearAxle = -1.28f});
    c.band(white, 0.36f, 0.46f, 0, 1.0f);
    // A doughnut stands where the lights were.
    constexpr int bites = 10;
    // A standing ring with a radius of 0.36. Because of the minus before the cosine, piece 0 is
    // the lowest, at 1.74 - 0.36 = 1.38, just the height of the roof; piece 5 is the highest, at
    // 2.10. Neighbours are about 0.22 apart and 0.3 wide, so the ring has no gaps.
    for (int i = 0; i < bites; ++i) {
        // In radians, as sin and cos need it, with 6.2832 for the full circle: piece 1 is at
        // 0.628. turn() wants degrees, hence the factor 57.3 below, which gives 36 and lays the
        // piece along the ring.
        const float turn = 6.2832f * static_cast<float>(i) / bites;
        c.box(pink, {0.36f * std::sin(turn), 1.74f - 0.36f * std::cos(turn), -0.6f}, {0.3f, 0.26f, 0.26f})
            .turn(0, 0, turn * 57.3f);
    }
    c.box(black, {0, 0.24f, 2.15f}, {0.9f, 0.5f, 0.1f});
    // A searchlight on one side, so there is deliberately no mirrored twin here.
    c.cylinder(chrome, {0.75f, 0.8f, 0.75f}, 0.1f, 0.14f, Axis::z, 8);
    return c.finish();
}

Model scout() {
    CarKit c = roadster({.length = 3.3f,
                         .width = 1.55f,
                         .sill = 0.42f,
                         .nose = 0.94f,
                         .bonnet = 0.96f,
                         .belt = 0.9f,
                         .tail = 0.9f,
                         .roof = 1.4f,
                         .screenFoot = 0.5f,
                         .roofFront = 0.4f,
                         .roofRear = -0.7f,
                         .backFoot = 0.4f,
                         .frontAxle = 1.05f,
                         .rearAxle = -1.0f,
                         .wheelRadius = 0.42f},
                        -0.15f, {.front = Lights::round});
    for (float x : {-0.24f, -0.12f, 0.0f, 0.12f, 0.24f}) c.box(black, {x, 0.6f, 1.64f}, {0.06f, 0.26f, 0.06f});
    // The roll bar: the posts end at 1.45, inside the crossbar from 1.42 on. Their outer faces are
    // at 0.6 + 0.035 = 0.635, and so are the ends of the bar, which is 1.27 wide.
    c.box(trim, {0.6f, 0.85f, -0.75f}, {0.07f, 0.6f, 0.07f}).both();
    c.box(trim, {0, 1.42f, -0.75f}, {1.27f, 0.07f, 0.07f});
    c.spareWheel({0, 0.8f, -1.75f});
    return c.finish();
}

Model nipper() {  // today's catch
    CarKit c = truck(3.4f, 1.05f, 1.5f, {.front = Lights::round});
    c.box(white, {0, 0.6f, -0.55f}, {1.76f, 0.26f, 2.2f});
    c.box(foam, {0, 0.84f, -0.55f}, {1.56f, 0.08f, 2.0f});
    c.ball(red, {0, 0.86f, -0.62f}, {1.3f, 0.62f, 0.95f}, 9);  // a crab on ice
    // The legs spread like a fan, with turns of 20, 0 and -20 degrees from the rear to the front.
    // They begin at x = 0.53, inside the body that reaches to 0.65, and end far outside it.
    for (int leg = 0; leg < 3; ++leg)
        c.box(orange, {0.78f, 0.98f, -0.9f + 0.24f * leg}, {0.5f, 0.09f, 0.1f}).turn(20.0f - 20 * leg, 0, -24).both();
    c.box(red, {0.6f, 1.08f, -0.1f}, {0.16f, 0.14f, 0.6f}).turn(24).both();
    c.ball(red, {0.62f, 1.04f, 0.2f}, {0.46f, 0.32f, 0.5f}, 7).both();
    c.box(orange, {0.52f, 1.12f, 0.5f}, {0.12f, 0.14f, 0.36f}).turn(-18).both();
    c.box(orange, {0.76f, 1.12f, 0.48f}, {0.12f, 0.14f, 0.36f}).turn(14).both();
    // Stalk, eye and pupil overlap: the stalk ends at 1.58 and the eye starts at 1.52. The pupil
    // is moved forwards by 0.06, so that it comes out of the front of the eye.
    for (float x : {-0.2f, 0.2f}) {
        c.cylinder(red, {x, 1.3f, -0.24f}, 0.05f, 0.28f, Axis::y, 5);
        c.ball(white, {x, 1.52f, -0.24f}, {0.2f, 0.2f, 0.2f}, 6);
        c.ball(black, {x, 1.56f, -0.18f}, {0.11f, 0.12f, 0.12f}, 5);
    }
    // The rim of the box, 0.6 + 0.26 = 0.86, and not the top of the crab. It has to be set before
    // upgrades(), which reads it.
    c.s.belt = c.s.tail = 0.86f;
    c.upgrades();
    return c.finish();
}

// Very low: the sill is at 0.14 and the wheels have a radius of 0.3. The band runs nearly the
// whole length, 4.4 of 4.6. The fins start at 0.68, inside the body whose tail is at 0.74.
Model lowboy() {
    CarKit c = saloon({.length = 4.6f,
                       .width = 1.78f,
                       .sill = 0.14f,
                       .nose = 0.66f,
                       .bonnet = 0.7f,
                       .belt = 0.72f,
                       .tail = 0.74f,
                       .roof = 1.14f,
                       .screenFoot = 0.4f,
                       .roofFront = 0.05f,
                       .roofRear = -0.8f,
                       .backFoot = -1.15f,
                       .frontAxle = 1.45f,
                       .rearAxle = -1.35f,
                       .wheelRadius = 0.3f},
                      {.front = Lights::four, .rims = Rims::chrome, .bumper = chrome});
    c.band(chrome, 0.4f, 0.05f, 0, 4.4f);
    c.box(paint, {0.82f, 0.68f, -2.0f}, {0.07f, 0.26f, 0.7f}).taper(1, 0.3f).lean(0, -0.2f).both();
    return c.finish();
}

Model recess() {
    CarKit c = bus(4.6f, 1.95f);
    c.band(black, 0.7f, 0.08f, 0, 4.3f);
    c.band(black, 0.5f, 0.05f, 0, 4.3f);
    // A sign on one side, at negative x, so it isn't mirrored.
    c.box(red, {-0.98f, 0.8f, 1.2f}, {0.06f, 0.3f, 0.3f});
    c.box(paint, {0, 1.9f, 2.1f}, {0.9f, 0.22f, 0.3f});
    c.upgrades();
    return c.finish();
}

Model weekender() {
    CarKit c = wagon({.length = 3.7f,
                      .nose = 0.72f,
                      .bonnet = 0.86f,
                      .belt = 0.9f,
                      .tail = 0.9f,
                      .roof = 1.48f,
                      .screenFoot = 0.9f,
                      .roofFront = 0.35f,
                      .roofRear = -1.3f,
                      .backFoot = -1.8f,
                      .frontAxle = 1.15f,
                      .rearAxle = -1.12f},
                     {{-1.5f, -0.65f}, {-0.55f, 0.6f}}, {.front = Lights::slim});
    // A box on the roof, from 1.46, slightly inside the roof at 1.48, to 1.82, where the light bar
    // starts.
    c.box(black, {0, 1.46f, -0.4f}, {0.9f, 0.36f, 1.5f}).bevel(0.1f).taper(0.9f, 0.8f);
    c.lightBar({0, 1.82f, -0.4f});
    // The bicycle hangs across the car, so its wheels turn around z and stand side by side in x.
    // The grey disc has the same middle, 0.99, and is 0.01 thicker than the black one, so it shows
    // on both faces and leaves a black tyre around it.
    for (float x : {-0.38f, 0.38f}) {  // a bicycle at the back
        c.cylinder(black, {x, 0.72f, -1.98f}, 0.27f, 0.04f, Axis::z, 12);
        c.cylinder(lightGrey, {x, 0.77f, -1.98f}, 0.22f, 0.05f, Axis::z, 12);
        // The tubes come closer together than the wheels, at about 0.21 from the middle, and lean
        // by different angles, which makes a frame out of two pieces.
        c.box(red, {x * 0.55f, 0.95f, -1.98f}, {0.05f, 0.36f, 0.07f}).turn(0, 0, x < 0 ? 35 : -20);
    }
    c.box(trim, {0.2f, 0.82f, -1.92f}, {0.05f, 0.06f, 0.2f}).both();
    c.box(red, {0, 1.22f, -1.98f}, {0.5f, 0.05f, 0.07f});
    c.box(black, {0.27f, 1.26f, -1.98f}, {0.2f, 0.06f, 0.08f});
    c.box(black, {-0.28f, 1.26f, -1.98f}, {0.06f, 0.05f, 0.34f});
    return c.finish();
}

}  // namespace

// The fields go by position, so two swapped numbers of the same kind still compile. What a row
// leaves out at its end keeps its default; Flicker alone gives the last one. The vector is filled
// when the program starts, so nothing that runs during static initialization elsewhere may count
// on it. A builder without a row here can't be reached, since the functions above are local to
// this file.
const std::vector<VehicleRow> commonVehicles = {
    {"Pip", "casual", pip, paintIndex(scarlet), familyEngine, family, 21, 0.8f, 0.74f, 1000, 1000},
    {"Parkway", "casual", parkway, paintIndex(royal, clear), familyEngine, family, 22, 0.95f, 0.7f, 1100, 1250},
    {"Longhaul", "casual", longhaul, paintIndex(leafGreen, deep), familyEngine, cruiser, 22, 1.09f, 0.62f, 1250, 1500},
    {"Dusty", "suv", dusty, paintIndex(tangerine, rich), lorryEngine, scrambler, 21, 1.2f, 0.64f, 1350, 1500},
    {"Postie", "vanOrTruck", postie, paintIndex(amber), familyEngine, hauler, 20, 1.05f, 0.62f, 1300, 1450},
    {"Beetroot", "casual", beetroot, paintIndex(magenta, rich), oldEngine, nimble, 20, 0.72f, 0.78f, 1000, 900},
    {"Breeze", "sport", breeze, paintIndex(sky, soft), familyEngine, sports, 24, 0.91f, 0.8f, 900, 1000},
    {"Trailhand", "suv", trailhand, paintIndex(lime, deep), lorryEngine, scrambler, 21, 1.28f, 0.66f, 1450, 1600},
    {"Bubble", "casual", bubble, paintIndex(teal, soft), kartEngine, nimble, 18, 0.64f, 0.95f, 800, 650},
    {"Cabby", "taxi", cabby, paintIndex(lemon), familyEngine, family, 24, 1.18f, 0.74f, 1250, 1350},
    {"Moover", "casual", moover, paintIndex(violet, soft), familyEngine, hauler, 21, 1.09f, 0.64f, 1300, 1500},
    {"Daisy", "vanOrTruck", daisy, paintIndex(tangerine, clear), oldEngine, cruiser, 18, 1.03f, 0.58f, 1400, 1500},
    {"Flicker", "casual", flicker, paintIndex(silver, night), oldEngine, scrambler, 17, 0.75f, 0.66f, 900, 900,
     oldFilm},
    {"Swish", "sport", swish, paintIndex(rose), sportsEngine, sports, 25, 1.13f, 0.84f, 950, 1100},
    {"Driftwood", "casual", driftwood, paintIndex(teal), muscleEngine, cruiser, 22, 1.1f, 0.62f, 1250, 1450},
    {"Pallet", "vanOrTruck", pallet, paintIndex(royal), lorryEngine, hauler, 19, 1.42f, 0.56f, 1800, 2200},
    {"Sandy", "suv", sandy, paintIndex(lemon, clear), motorbikeEngine, scrambler, 22, 0.85f, 0.8f, 900, 800},
    {"Duchess", "casual", duchess, paintIndex(scarlet, deep), muscleEngine, cruiser, 23, 1.44f, 0.64f, 1500, 1800},
    {"Gravel", "sport", gravel, paintIndex(leafGreen), sportsEngine, scrambler, 24, 1.07f, 0.85f, 1000, 1000},
    {"Hayseed", "vanOrTruck", hayseed, paintIndex(teal, rich), oldEngine, scrambler, 19, 1.22f, 0.6f, 1450, 1600},
    {"Plumber", "vanOrTruck", plumber, paintIndex(silver, milk), lorryEngine, hauler, 20, 1.23f, 0.56f, 1600, 1900},
    {"Fairway", "casual", fairway, paintIndex(leafGreen, soft), electricEngine, nimble, 16, 0.5f, 0.95f, 750, 500},
    {"Brawny", "sport", brawny, paintIndex(tangerine), muscleEngine, muscle, 26, 1.71f, 0.66f, 1200, 1500},
    {"Scoops", "vanOrTruck", scoops, paintIndex(rose, pastel), familyEngine, hauler, 19, 1.1f, 0.56f, 1400, 1600},
    {"Retired", "casual", retired, paintIndex(silver, night), muscleEngine, muscle, 25, 1.49f, 0.7f, 1400, 1500},
    {"Scout", "suv", scout, paintIndex(lime, rich), lorryEngine, scrambler, 21, 1.1f, 0.74f, 1200, 1200},
    {"Nipper", "vanOrTruck", nipper, paintIndex(sky), kartEngine, nimble, 19, 0.75f, 0.8f, 1050, 900},
    {"Lowboy", "casual", lowboy, paintIndex(magenta), muscleEngine, cruiser, 22, 1.34f, 0.6f, 1250, 1600},
    {"Recess", "bus", recess, paintIndex(amber, clear), busEngine, coach, 19, 1.6f, 0.5f, 2600, 3000},
    {"Weekender", "casual", weekender, paintIndex(sky, deep), familyEngine, family, 22, 0.95f, 0.7f, 1100, 1250},
};

}  // namespace content
