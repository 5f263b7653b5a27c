/*
 * Draws fourteen vehicles from boxes, profiles and cylinders, and lists them in rareVehicles with
 * the engine and figures that go with each. A drawing starts from saloon, wagon or truck, or from
 * a bare CarKit with its own CarShape, then adds its details and returns what finish gives. The
 * kit keeps its shape in c.s, where later calls read it, so some functions change a field between
 * two calls and the order of those lines matters. Positions are {x, y, z} with the front at
 * positive z, while profile points are {z, y}.
 */
#include "content/models/parts.h"
#include "content/vehicles/families.h"
#include "content/vehicles/vehicleRow.h"

namespace content {

namespace {

Model hotfoot() {  // a hot rod
    // Fields left out of a CarShape keep its own defaults, and C++ wants the named ones in the
    // order of their declaration. s stays as it is here while the kit's c.s is changed below.
    CarShape s{.length = 3.7f,
               .width = 1.6f,
               .sill = 0.36f,
               .nose = 0.8f,
               .bonnet = 0.84f,
               .belt = 0.86f,
               .tail = 0.74f,
               .roof = 1.3f,
               .screenFoot = 0.15f,
               .roofFront = 0.05f,
               .roofRear = -0.75f,
               .backFoot = -0.95f,
               .frontAxle = 1.4f,
               .rearAxle = -1.15f,
               .wheelRadius = 0.42f,
               .wheelWidth = 0.36f};
    CarKit c(s);
    // The tub is 1.1 wide against the car's 1.6, so the wheels stand out beyond it.
    c.profile(paint, {{-1.85f, 0.4f}, {-1.7f, 0.74f}, {-0.95f, 0.86f}, {0.15f, 0.86f}, {0.2f, 0.36f}}, 1.1f)
        .bevel(0.07f);
    c.box(paint, {0, 0.36f, 0.85f}, {0.7f, 0.3f, 1.4f}).taper(0.8f, 1);
    c.box(chrome, {0, 0.34f, 1.58f}, {0.56f, 0.58f, 0.1f}).taper(0.8f, 1);
    c.engineBlock({0, 0.58f, 0.85f}, 1.1f);
    // cabin and doors take their width from c.s, so it is narrowed to 1.3 for these two calls and
    // then set back to 1.6 from s. Without the reset the wheels would be placed for the narrow
    // car.
    c.s.width = 1.3f;
    c.cabin();
    c.doors(0.0f, -0.75f);
    c.s.width = s.width;
    c.cylinder(chrome, {0.42f, 0.72f, 1.35f}, 0.13f, 0.14f, Axis::z, 8).both();
    c.cylinder(headlight, {0.42f, 0.75f, 1.43f}, 0.1f, 0.03f, Axis::z, 8).both();
    c.cylinder(tailLight, {0.42f, 0.6f, -1.8f}, 0.08f, 0.06f, Axis::z, 8).both();
    c.box(trim, {0, 0.38f, 1.4f}, {1.3f, 0.06f, 0.08f});
    // Each flame is 0.3 long and their centres are 0.3 apart, at 0.55, 0.25 and -0.05, so they
    // join without a gap. They widen to the rear, from 1.12 - 0.27 = 0.85 through 0.94 to 1.03,
    // and just the foremost passes 0.7 and turns yellow.
    for (float z : {0.9f, 0.6f, 0.3f})  // flames along the nose
        c.box(z > 0.7f ? yellow : orange, {0, 0.42f, z - 0.35f}, {1.12f - z * 0.3f, 0.12f, 0.3f});
    c.wheels(Rims::chrome);
    c.lightBar({0, 1.36f, -0.35f});
    c.upgrades();
    return c.finish();
}

Model kicker() {
    CarKit c = saloon({.length = 3.9f,
                       .sill = 0.26f,
                       .nose = 0.68f,
                       .bonnet = 0.82f,
                       .belt = 0.86f,
                       .tail = 0.9f,
                       .roof = 1.32f,
                       .screenFoot = 0.7f,
                       .roofFront = 0.1f,
                       .roofRear = -0.75f,
                       .backFoot = -1.25f,
                       .frontAxle = 1.25f,
                       .rearAxle = -1.2f,
                       .wheelRadius = 0.37f,
                       .wheelWidth = 0.3f},
                      {.front = Lights::slim, .rims = Rims::spokes});
    c.spoiler(0.24f, -1.7f, 1.6f, paintSecond);
    c.scoop(1.15f, 0.1f);
    // Centred on the car and 3.7 long against a body of 3.9, the band ends 0.1 short of nose and
    // tail.
    c.band(yellow, 0.4f, 0.14f, 0, 3.7f);
    c.box(black, {0, 1.34f, 0.0f}, {0.4f, 0.14f, 0.3f});
    return c.finish();
}

// The cab ends at -0.15, which leaves the bed behind it, at a height of 0.7, for the hydrant to
// stand on. wagon is told to leave the upgrades out, because they are added by hand at the end.
Model hydrant() {
    CarKit c = wagon({.length = 4.3f,
                      .sill = 0.4f,
                      .nose = 0.92f,
                      .bonnet = 1.0f,
                      .belt = 1.0f,
                      .tail = 1.0f,
                      .roof = 1.6f,
                      .screenFoot = 1.05f,
                      .roofFront = 0.7f,
                      .roofRear = -0.05f,
                      .backFoot = -0.15f,
                      .frontAxle = 1.35f,
                      .rearAxle = -1.25f,
                      .wheelRadius = 0.42f,
                      .inset = 0.07f,
                      .bed = 0.7f},
                     {{0.0f, 0.82f}}, {.bumper = chrome, .upgrades = false});
    c.band(yellow, 0.54f, 0.14f, 0, 4.0f);
    c.box(sirenRed, {0, 1.6f, 0.35f}, {1.1f, 0.18f, 0.22f});
    c.box(trim, {0, 0.45f, 2.22f}, {1.4f, 0.5f, 0.08f});
    // The whole hydrant hangs on this z and moves as one. Its parts overlap a little so that no
    // gap shows: the base reaches from 0.7 to 0.88, the shaft from 0.86 to 1.81, and the rim
    // starts at 1.78.
    const float z = -1.15f;  // what gave it its name, as tall as a man
    c.cylinder(yellow, {0, 0.7f, z}, 0.56f, 0.18f, Axis::y, 10);
    c.cylinder(yellow, {0, 0.86f, z}, 0.42f, 0.95f, Axis::y, 10);
    c.cylinder(white, {0, 1.78f, z}, 0.54f, 0.14f, Axis::y, 10);
    c.ball(yellow, {0, 1.62f, z}, {0.86f, 0.7f, 0.86f}, 9);
    c.cylinder(white, {0, 2.26f, z}, 0.12f, 0.16f, Axis::y, 5);
    // At 0.52 from the middle these stick out of a shaft with a radius of 0.42. The one after them
    // faces the rear.
    c.cylinder(white, {0.52f, 1.2f, z}, 0.21f, 0.3f, Axis::x, 8).both();
    c.cylinder(white, {0, 1.14f, z - 0.5f}, 0.26f, 0.24f, Axis::z, 8);
    c.lightBar({0, 1.65f, 0.1f});
    c.upgrades();
    return c.finish();
}

Model hooky() {  // a tow truck
    CarKit c = truck(4.7f, 1.5f, 1.8f, {.bumper = chrome});
    c.box(paint, {0, 0.6f, -0.85f}, {1.78f, 0.3f, 2.9f}).bevel(0.05f);
    // lean shifts the top of an upright box and leaves its foot where it is. Each arm thus rises
    // from z -0.6 to -1.7, where it meets the boom, which covers -2.4 to -1.5 before its tilt.
    c.box(trim, {0.3f, 0.85f, -0.6f}, {0.12f, 1.2f, 0.14f}).lean(-0.1f, -1.1f).both();
    c.box(yellow, {0, 1.85f, -1.95f}, {0.6f, 0.14f, 0.9f}).turn(0, 20);
    // The rope hangs from 0.95 + 1.08 = 2.03 near the boom's far end down to 0.95. The hook spans
    // 0.8 to 0.98, so the two touch; move one and the other has to follow.
    c.box(rope, {0, 0.95f, -2.33f}, {0.05f, 1.08f, 0.05f});
    c.box(chrome, {0, 0.8f, -2.33f}, {0.18f, 0.18f, 0.12f});
    c.box(indicator, {0, 1.8f, 1.6f}, {1.2f, 0.14f, 0.2f});
    c.lightBar({0, 1.82f, 1.25f});
    c.upgrades();
    return c.finish();
}

Model thunderhead() {
    CarKit c = saloon({.length = 4.4f,
                       .width = 1.82f,
                       .sill = 0.24f,
                       .nose = 0.74f,
                       .bonnet = 0.8f,
                       .belt = 0.86f,
                       .tail = 0.94f,
                       .roof = 1.24f,
                       .screenFoot = 0.15f,
                       .roofFront = -0.2f,
                       .roofRear = -0.9f,
                       .backFoot = -1.9f,
                       .frontAxle = 1.42f,
                       .rearAxle = -1.3f,
                       .wheelRadius = 0.4f,
                       .wheelWidth = 0.38f},
                      {.front = Lights::four, .rear = Lights::wide, .rims = Rims::spokes, .bumper = chrome});
    c.stripes(0.14f, 0.3f);
    // The screen's foot at 0.15 leaves 2.05 of the half length of 2.2 to the bonnet, and the
    // engine stands near the middle of that.
    c.engineBlock({0, 0.66f, 1.05f}, 0.9f);
    c.sidePipes(0.24f);
    return c.finish();
}

Model mercy() {  // an ambulance
    CarKit c = wagon({.length = 4.6f,
                      .sill = 0.32f,
                      .nose = 0.85f,
                      .bonnet = 0.98f,
                      .belt = 1.0f,
                      .tail = 1.0f,
                      .roof = 1.62f,
                      .screenFoot = 1.45f,
                      .roofFront = 1.0f,
                      .roofRear = 0.5f,
                      .backFoot = 0.45f,
                      .frontAxle = 1.5f,
                      .rearAxle = -1.35f,
                      .inset = 0.08f},
                     {{0.6f, 1.2f}}, {.upgrades = false});
    // Centred on -0.9 and 2.7 long, the box runs from -2.25 to 0.45, which is where the cab's
    // backFoot lies. Change one and the other has to change too, or a gap opens.
    c.box(white, {0, 0.5f, -0.9f}, {1.84f, 1.6f, 2.7f}).bevel(0.06f);
    // Stripe and cross go right through the body. Each is a hair wider than what it lies on, 1.86
    // and 1.87 over 1.84, so they show on both sides and no two faces share a plane and flicker.
    c.box(paint, {0, 0.9f, -0.9f}, {1.86f, 0.22f, 2.6f});
    c.box(red, {0, 1.4f, -0.9f}, {1.87f, 0.16f, 0.5f});
    // Both bars of the cross have their middle at the same height: 1.4 + 0.08 and 1.23 + 0.25 are
    // both 1.48.
    c.box(red, {0, 1.23f, -0.9f}, {1.87f, 0.5f, 0.16f});
    c.box(sirenRed, {-0.5f, 2.1f, 0.3f}, {0.5f, 0.14f, 0.24f});
    c.box(sirenBlue, {0.5f, 2.1f, 0.3f}, {0.5f, 0.14f, 0.24f});
    // The kit's shape still describes the low wagon with its roof at 1.62. Raised to the top of
    // the box, 0.5 + 1.6 = 2.1, it fits what is really there by the time upgrades is called.
    c.s.roof = 2.1f, c.s.belt = 2.1f, c.s.tail = 2.1f;
    c.lightBar({0, 2.1f, -0.1f});
    c.upgrades();
    return c.finish();
}

Model dunehopper() {
    CarShape s{.length = 3.2f,
               .width = 1.74f,
               .sill = 0.45f,
               .nose = 0.62f,
               .bonnet = 0.7f,
               .belt = 0.66f,
               .tail = 0.7f,
               .roof = 1.55f,
               .screenFoot = 0.6f,
               .roofFront = 0.2f,
               .roofRear = -0.5f,
               .backFoot = 0.5f,
               .frontAxle = 1.15f,
               .rearAxle = -1.05f,
               .wheelRadius = 0.5f,
               .wheelWidth = 0.4f};
    CarKit c(s);
    // The body is a narrow tub, 0.9 of the 1.74 in width, so the axles drawn further down lie open
    // on either side.
    c.profile(paint, {{-0.9f, 0.42f}, {-0.8f, 0.62f}, {0.5f, 0.66f}, {1.6f, 0.58f}, {1.55f, 0.42f}}, 0.9f).bevel(0.06f);
    c.openSeats(-0.15f, 0.6f);
    // Draws an upright box as tall as the way from one end to the other and leans its top over by
    // the rest, then mirrors it. From {0.5, 0.6, 0.7} to {0.42, 1.5, 0.15} that is a height of 0.9
    // with the top shifted by -0.08 and -0.55. The second point must be the higher one, since
    // way.y serves as the height.
    auto tube = [&](vec3 from, vec3 to) {  // of the cage
        vec3 way = to - from;
        c.box(yellow, from, {0.07f, way.y, 0.07f}).lean(way.x, way.z).both();
    };
    tube({0.5f, 0.6f, 0.7f}, {0.42f, 1.5f, 0.15f});
    tube({0.5f, 0.6f, -1.3f}, {0.42f, 1.5f, -0.5f});
    tube({0.5f, 0.6f, -0.5f}, {0.42f, 1.5f, -0.45f});
    // The rail joins the tops of the tubes: 0.75 long around -0.17, it covers -0.545 to 0.205, and
    // the tubes end at -0.5, -0.45 and 0.15. The cross bars are 0.9 wide to span from 0.42 on one
    // side to 0.42 on the other.
    c.box(yellow, {0.42f, 1.48f, -0.17f}, {0.07f, 0.07f, 0.75f}).both();
    for (float z : {0.15f, -0.5f}) c.box(yellow, {0, 1.48f, z}, {0.9f, 0.07f, 0.07f});
    for (float x : {-0.3f, -0.1f, 0.1f, 0.3f}) c.cylinder(headlight, {x, 1.55f, 0.2f}, 0.08f, 0.08f, Axis::z, 8);
    for (float z : {s.frontAxle, s.rearAxle}) c.box(darkMetal, {0, 0.46f, z}, {1.4f, 0.08f, 0.1f});
    c.engineBlock({0, 0.6f, -1.15f}, 0.95f);
    c.box(darkMetal, {0, 0.42f, -1.15f}, {0.3f, 0.2f, 0.7f});
    c.box(darkMetal, {0, 0.42f, -1.42f}, {1.0f, 0.08f, 0.12f});
    c.wheels(Rims::chrome);
    // The cage is open, so the roof is lowered from 1.55 to 0.8, close to the body, before
    // upgrades reads the shape. The light bar is given its own place on top of the cage.
    c.s.roof = 0.8f;
    c.lightBar({0, 1.55f, -0.17f});
    c.upgrades();
    return c.finish();
}

Model stretch() {
    CarKit c = saloon({.length = 6.0f,
                       .nose = 0.74f,
                       .bonnet = 0.84f,
                       .belt = 0.88f,
                       .tail = 0.84f,
                       .roof = 1.36f,
                       .screenFoot = 1.75f,
                       .roofFront = 1.25f,
                       .roofRear = -1.95f,
                       .backFoot = -2.35f,
                       .frontAxle = 2.25f,
                       .rearAxle = -2.05f},
                      {.front = Lights::wide, .rear = Lights::wide, .rims = Rims::chrome, .bumper = chrome});
    // Pillars divide the long side window. They stand from 0.86, just under the belt, to 1.32,
    // just under the roof, and lean inwards by 0.07 as the cabin narrows.
    for (float z : {0.7f, -0.2f, -1.1f}) c.box(paint, {0.67f, 0.86f, z}, {0.12f, 0.46f, 0.12f}).lean(-0.07f, 0).both();
    c.band(chrome, 0.5f, 0.04f, 0, 5.8f);
    c.box(chrome, {0, 0.75f, 2.5f}, {0.05f, 0.2f, 0.12f});
    return c.finish();
}

Model numberNine() {  // a stock car
    CarKit c = saloon({.length = 4.2f,
                       .width = 1.78f,
                       .sill = 0.18f,
                       .nose = 0.6f,
                       .bonnet = 0.76f,
                       .belt = 0.84f,
                       .tail = 0.86f,
                       .roof = 1.24f,
                       .screenFoot = 0.55f,
                       .roofFront = 0.05f,
                       .roofRear = -0.7f,
                       .backFoot = -1.35f,
                       .frontAxle = 1.35f,
                       .rearAxle = -1.3f,
                       .wheelRadius = 0.36f,
                       .wheelWidth = 0.34f},
                      {.front = Lights::wide, .rims = Rims::disc});
    c.band(yellow, 0.24f, 0.1f, 0, 4.0f);
    // A white patch from 0.36 to 0.78 as the ground for the number, which starts at 0.4 and is
    // 0.34 tall. Both are centred on z -0.25 and have to move together.
    c.band(white, 0.36f, 0.42f, -0.25f, 0.5f);
    // Each side gets its own digit turned outwards, since a mirrored one would read backwards. At
    // 0.92 it lies just outside half the width, 0.89, and is not swallowed by the door.
    for (float x : {-0.92f, 0.92f}) addLetters(c, black, "9", {x, 0.4f, -0.25f}, 0.34f, x < 0 ? -90 : 90, 0);
    c.box(white, {0, 1.27f, -0.32f}, {0.7f, 0.05f, 0.5f});
    c.box(yellow, {0, 1.28f, -0.42f}, {0.07f, 0.42f, 0.8f}).taper(1, 0.7f);  // keeps it on the ground when it spins
    return c.finish();
}

Model evermore() {  // the last ride
    CarKit c = wagon({.length = 5.0f,
                      .nose = 0.8f,
                      .bonnet = 0.9f,
                      .belt = 0.92f,
                      .tail = 0.92f,
                      .roof = 1.56f,
                      .screenFoot = 0.95f,
                      .roofFront = 0.5f,
                      .roofRear = -2.2f,
                      .backFoot = -2.4f,
                      .frontAxle = 1.65f,
                      .rearAxle = -1.55f,
                      .inset = 0.1f},
                     {{-2.1f, -0.55f}, {-0.1f, 0.7f}}, {.rims = Rims::chrome, .bumper = chrome});
    // The post covers the gap between the two side windows, from -0.55 to -0.1.
    c.box(chrome, {0.79f, 0.94f, -0.33f}, {0.06f, 0.5f, 0.06f}).both();
    // The coffin starts at the height of the belt, 0.92, and lies between -2.15 and -0.65, so it
    // can be seen through the rear side window from -2.1 to -0.55.
    c.box(wood, {0, 0.92f, -1.4f}, {0.6f, 0.34f, 1.5f}).bevel(0.1f);
    c.box(purple, {0, 1.57f, -1.0f}, {1.1f, 0.05f, 2.0f});
    // The flowers stand at -1.75, -1.25, -0.75 and -0.25, all on the cloth, which runs from -2 to
    // 0.
    for (int i = 0; i < 4; ++i)
        c.ball(i % 2 ? white : flower, {0.36f, 1.58f, -1.75f + 0.5f * i}, {0.3f, 0.24f, 0.3f}, 5).both();
    return c.finish();
}

Model skyscraper() {  // a lifted pickup
    CarKit c = wagon({.length = 4.6f,
                      .width = 1.8f,
                      .sill = 0.75f,
                      .nose = 1.22f,
                      .bonnet = 1.28f,
                      .belt = 1.3f,
                      .tail = 1.26f,
                      .roof = 1.92f,
                      .screenFoot = 0.95f,
                      .roofFront = 0.6f,
                      .roofRear = -0.75f,
                      .backFoot = -0.85f,
                      .frontAxle = 1.45f,
                      .rearAxle = -1.4f,
                      .wheelRadius = 0.58f,
                      .wheelWidth = 0.42f,
                      .inset = 0.07f,
                      .bed = 0.98f},
                     {{-0.65f, 0.0f}, {0.1f, 0.75f}}, {.rims = Rims::spokes, .bumper = chrome});
    c.grille(1.1f, chrome);
    for (float x : {-0.45f, -0.15f, 0.15f, 0.45f}) c.cylinder(headlight, {x, 1.88f, 0.5f}, 0.1f, 0.1f, Axis::z, 8);
    // The beams repeat frontAxle and rearAxle from the shape above, so a moved axle has to be
    // changed here as well.
    for (float z : {1.45f, -1.4f}) c.box(darkMetal, {0, 0.52f, z}, {1.3f, 0.12f, 0.14f});
    c.box(chrome, {0.8f, 1.2f, -0.95f}, {0.1f, 1.1f, 0.1f}).both();
    return c.finish();
}

Model binman() {  // a garbage truck
    CarKit c = truck(5.4f, 1.35f, 1.9f);
    c.cargo(paintSecond, -2.0f, 1.25f, 2.2f);
    for (float z : {0.9f, 0.2f, -0.5f, -1.2f}) c.box(paintDark, {0, 0.6f, z}, {1.88f, 1.55f, 0.1f});
    // The hopper at the rear reaches forward to -1.7 and so overlaps the cargo body, which begins
    // at -2.0. At 1.87 it is also slightly narrower than the ribs.
    c.profile(paint, {{-2.75f, 0.5f}, {-2.75f, 1.3f}, {-2.0f, 2.25f}, {-1.7f, 2.25f}, {-1.7f, 0.5f}}, 1.87f)
        .bevel(0.05f);
    c.box(black, {0, 0.65f, -2.74f}, {1.3f, 0.7f, 0.1f});
    c.box(yellow, {0, 0.5f, -2.8f}, {1.8f, 0.08f, 0.2f});
    c.box(indicator, {0, 1.9f, 1.9f}, {0.9f, 0.14f, 0.2f});
    c.box(green, {0.5f, 0.62f, -2.95f}, {0.4f, 0.6f, 0.34f});
    // Brings the shape in line with the body built on the truck before upgrades is called: the
    // belt at the hopper's top of 2.25, and the tail just above its rear edge at 1.3.
    c.s.backFoot = -1.9f, c.s.belt = 2.25f, c.s.tail = 1.36f;
    c.lightBar({0, 1.92f, 1.58f});
    c.upgrades();
    return c.finish();
}

Model furrow() {  // a tractor
    CarShape s{.length = 3.2f,
               .width = 1.7f,
               .sill = 0.5f,
               .nose = 1.05f,
               .bonnet = 1.1f,
               .belt = 1.1f,
               .tail = 0.9f,
               .roof = 1.95f,
               .screenFoot = 0.1f,
               .roofFront = 0.05f,
               .roofRear = -1.15f,
               .backFoot = -1.2f,
               .frontAxle = 1.05f,
               .rearAxle = -0.75f,
               .wheelRadius = 0.44f,
               .wheelWidth = 0.26f,
               .inset = 0.3f};
    CarKit c(s);
    c.box(paint, {0, 0.55f, 0.85f}, {0.74f, 0.52f, 1.5f}).bevel(0.05f);
    c.box(trim, {0, 0.6f, 1.6f}, {0.6f, 0.4f, 0.06f});
    c.box(underbody, {0, 0.4f, 0.15f}, {0.6f, 0.3f, 2.8f});
    c.box(underbody, {0, 0.45f, -1.3f}, {0.9f, 0.12f, 0.5f});
    c.box(darkMetal, {0, 0.4f, s.frontAxle}, {1.3f, 0.1f, 0.12f});
    c.box(paint, {0, 0.65f, -0.6f}, {1.0f, 0.4f, 1.1f});
    c.cabin();
    c.cylinder(chrome, {0.2f, 1.05f, 0.75f}, 0.05f, 0.7f, Axis::y, 6);
    c.cylinder(headlight, {0.28f, 0.82f, 1.62f}, 0.08f, 0.05f, Axis::z, 8).both();
    // A thin mudguard: the points go over the top at 1.3 and come back underneath at 1.24. From
    // -1.5 to -0.05 it clears the rear wheel, which with a radius of 0.62 around -0.75 takes up
    // -1.37 to -0.13.
    c.profile(paint, {{-1.5f, 0.95f}, {-1.1f, 1.3f}, {-0.4f, 1.3f}, {-0.05f, 1.0f}, {-0.4f, 1.24f}, {-1.1f, 1.24f}},
              0.36f, 0.74f)
        .both();
    c.doors(-0.1f, -0.5f);
    c.axle(s.frontAxle, Rims::disc);
    // axle reads the wheel size from c.s, so the small front wheels have to be drawn before this
    // line and the big rear ones after it. wheels would give both axles one size.
    c.s.wheelRadius = 0.62f, c.s.wheelWidth = 0.34f;
    c.axle(s.rearAxle, Rims::disc);
    c.lightBar({0, 2.0f, -0.5f});
    // Comes after cabin, which needs the real roof at 1.95, and before upgrades, which is to work
    // with a lower one.
    c.s.roof = 1.2f;
    c.upgrades();
    return c.finish();
}

Model detention() {  // for those who never handed in their homework
    // Half the length. The bumper, pipe and ball are placed from it, so they stay at the ends when
    // the bus grows; the windows, stripes and bars have fixed places and do not.
    const float end = 2.9f;
    CarKit c = wagon({.length = 2 * end,
                      .width = 1.84f,
                      .sill = 0.36f,
                      .nose = 0.95f,
                      .bonnet = 1.05f,
                      .belt = 1.1f,
                      .tail = 1.1f,
                      .roof = 2.05f,
                      .screenFoot = 1.95f,
                      .roofFront = 1.8f,
                      .roofRear = -2.8f,
                      .backFoot = -2.88f,
                      .frontAxle = 2.1f,
                      .rearAxle = -1.7f,
                      .wheelRadius = 0.4f,
                      .inset = 0.03f},
                     {{-2.7f, -2.0f}, {-1.88f, -1.18f}, {-1.06f, -0.36f}, {-0.24f, 0.46f}, {0.58f, 1.6f}},
                     {.front = Lights::round});
    // Ten stripes of 0.46 laid edge to edge, from -2.75 to 1.85, cover the roof between -2.8 and
    // 1.8.
    for (int i = 0; i < 10; ++i)  // the roof wears what its passengers wear
        c.box(i % 2 ? white : black, {0, 2.03f, -2.52f + 0.46f * i}, {1.74f, 0.07f, 0.46f});
    // Each bar is one box through the whole bus, 0.01 proud of the body on either side, so fifteen
    // boxes bar the windows left and right.
    for (int i = 0; i < 15; ++i) c.box(chrome, {0, 1.1f, -2.62f + 0.29f * i}, {1.86f, 0.8f, 0.05f});
    // The board runs from -1.2 to 1.6. The wheels, with a radius of 0.4 around -1.7 and 2.1, leave
    // -1.3 to 1.7 free.
    c.box(white, {0, 0.62f, 0.2f}, {1.9f, 0.24f, 2.8f});  // from wheel to wheel
    // Written once for each side so that both read the right way round. 0.955 puts the letters
    // just in front of the board, whose face is at 0.95.
    for (float yaw : {90.0f, -90.0f})
        addLetters(c, black, "DETENTION", {yaw > 0 ? 0.955f : -0.955f, 0.66f, 0.2f}, 0.16f, yaw, 0);
    c.box(darkMetal, {0, 0.4f, end + 0.12f}, {1.7f, 0.4f, 0.14f});
    c.pipe(darkMetal, {0, 0.5f, -end - 0.1f}, 0.05f, 0.3f);
    c.ball(black, {0, 0.18f, -end - 0.36f}, {0.56f, 0.56f, 0.56f}, 8);  // ball and chain
    c.grille(1.0f);
    return c.finish();
}

}  // namespace

// The values have no names here, so their order has to match the fields of VehicleRow. The third
// is the drawing function itself, not a call to it, so filling the table draws nothing. Binman
// alone gives a last value, collectsGarbage, and the other rows leave that field at its default.
// The vector is filled during start-up, so globals in other files must not count on finding it
// ready.
const std::vector<VehicleRow> rareVehicles = {
    {"Hotfoot", "sport", hotfoot, paintIndex(scarlet, rich), muscleEngine, muscle, 28, 1.51f, 0.7f, 1300, 1100},
    {"Kicker", "sport", kicker, paintIndex(royal), sportsEngine, sports, 28, 1.46f, 0.88f, 1350, 1200},
    {"Hydrant", "suv", hydrant, paintIndex(scarlet), muscleEngine, scrambler, 25, 1.88f, 0.7f, 2000, 1900},
    {"Hooky", "vanOrTruck", hooky, paintIndex(tangerine), lorryEngine, hauler, 23, 2.08f, 0.62f, 2400, 2600},
    {"Thunderhead", "sport", thunderhead, paintIndex(violet, rich), muscleEngine, muscle, 30, 1.94f, 0.7f, 1500, 1500},
    {"Mercy", "vanOrTruck", mercy, paintIndex(tangerine, full), lorryEngine, hauler, 26, 1.92f, 0.7f, 2100, 2100},
    {"Dunehopper", "suv", dunehopper, paintIndex(teal, clear), motorbikeEngine, scrambler, 26, 1.17f, 0.86f, 1250, 900},
    {"Stretch", "casual", stretch, paintIndex(silver, night), muscleEngine, cruiser, 26, 1.93f, 0.56f, 2000, 2300},
    {"Number Nine", "sport", numberNine, paintIndex(scarlet, full), muscleEngine, sports, 30, 1.81f, 0.85f, 1600, 1400},
    {"Evermore", "casual", evermore, paintIndex(silver, night), busEngine, cruiser, 25, 1.68f, 0.62f, 1900, 2000},
    {"Skyscraper", "suv", skyscraper, paintIndex(lime), muscleEngine, scrambler, 25, 2.35f, 0.7f, 2300, 2200},
    {"Binman", "vanOrTruck", binman, paintIndex(leafGreen), lorryEngine, hauler, 22, 2.53f, 0.56f, 3200, 3500,
     collectsGarbage},
    {"Furrow", "vanOrTruck", furrow, paintIndex(leafGreen, rich), tankEngine, tractor, 18, 3.02f, 0.95f, 2200, 2200},
    {"Detention", "bus", detention, paintIndex(tangerine), busEngine, coach, 23, 2.46f, 0.54f, 3400, 3800},
};

}  // namespace content
