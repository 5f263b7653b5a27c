/*
 * Builds the ground vehicles of the police, SWAT, TLI and army. Functions such as saloon(),
 * wagon() and truck() give a CarKit with a body, the helpers here add lights, markings, doors and
 * guns, and build() finishes the model; tank() instead shapes its body from a bare CarKit. The
 * helpers read heights and ends from the kit at the moment of the call, so the shape must hold the
 * right values by then. Forwards is +z, and each model gets one copPosition marker, from a helper
 * or by hand.
 */
#include "content/models/parts.h"
#include "content/police/unitModels.h"
#include "content/vehicles/families.h"

namespace content {

namespace {

/// Red to the left, blue to the right; they flash by turns, and are dull glass in between.
void addLightBar(CarKit& c, float z, float width = 0.96f) {
    const float foot = c.s.roof + 0.05f, half = width / 2;
    c.box(black, {0, foot - 0.02f, z}, {width + 0.06f, 0.06f, 0.3f});
    auto lamp = [&](int slot, float x, float size) {
        c.box(slot, {x, foot + 0.02f, z}, {half - 0.05f + size, 0.17f + size, 0.27f + size}).bevel(0.03f);
    };
    // The glass blocks lie outside the parts and are 0.03 smaller, so a coloured lamp covers its
    // glass while it shows and leaves it visible when hidden. At the default width a lamp is 0.43
    // wide and its glass 0.4.
    lamp(glass, -half / 2, -0.03f);
    lamp(glass, half / 2, -0.03f);
    c.part("redLight", [&] { lamp(sirenRed, -half / 2, 0); });
    c.part("blueLight", [&] { lamp(sirenBlue, half / 2, 0); });
}

/// Bars across the roof, one for each step within the police.
void addRoofBars(CarKit& c, int count, float z, float width, float length = 0.26f) {
    // Bars run backwards from z in steps of 0.46: three from 1.0 stand at 1.0, 0.54 and 0.08. With
    // more than one, length must stay below 0.46 or they merge.
    for (int i = 0; i < count; ++i)
        c.box(stripe, {0, c.s.roof + 0.03f, z - 0.46f * static_cast<float>(i)}, {width, 0.05f, length});
}

// Lays a thin panel on the bonnet, 0.016 above the body and sunk 0.05 into it. The height is taken
// only at the two ends with a straight line between, so both should lie on the same slope.
void addBonnetPanel(CarKit& c, int slot, float from, float to, float width, float x = 0) {
    const float a = c.bodyHeight(from), b = c.bodyHeight(to);
    c.profile(slot, {{from, a - 0.05f}, {from, a + 0.016f}, {to, b + 0.016f}, {to, b - 0.05f}}, width, x);
}

/// Where an officer gets out: beside the front door, looking away from the car.
void addCrewDoor(CarKit& c) {
    // With the screen foot of offRoader this gives z = 0.95 - 0.75 = 0.2, on the ground and 0.45
    // out from the side.
    c.marker("copPosition", {-c.side() - 0.45f, 0, c.s.screenFoot - 0.75f}, -90);
}

/// Two wings that close the back from edge to edge and swing outwards.
void addBackDoors(CarKit& c, float foot, float top, int slot) {
    // Each wing pivots at its outer edge, and its box reaches from 0.015 to half - 0.015, which
    // leaves a gap of 0.03 in the middle. This helper sets copPosition itself, behind the car and
    // looking back, so it takes the place of addCrewDoor().
    const float end = -c.front(), half = c.side() - 0.1f;
    for (float out : {-1.0f, 1.0f})
        c.part(out < 0 ? "backDoorLeft" : "backDoorRight", {out * half, foot, end}, [&] {
            c.box(slot, {out * half / 2, foot, end - 0.03f}, {half - 0.03f, top - foot, 0.06f});
            c.box(glass, {out * half / 2, foot + (top - foot) * 0.62f, end - 0.05f}, {half * 0.55f, 0.22f, 0.06f});
            c.box(chrome, {out * 0.1f, foot + 0.3f, end - 0.06f}, {0.04f, 0.22f, 0.06f});
        });
    c.marker("copPosition", {0, 0, end - 0.5f}, 180);
}

// The mount turns as "gunPivot" and carries "gun" within it, so the muzzle follows both the aim
// and the recoil. Everything inside is still placed in model coordinates from foot.
void addGun(CarKit& c, vec3 foot) {
    c.part("gunPivot", foot, [&] {
        c.cylinder(darkMetal, foot, 0.05f, 0.34f, Axis::y, 6);
        c.box(paintSecond, foot + vec3(0, 0.2f, 0.22f), {0.62f, 0.4f, 0.05f});
        c.part("gun", foot, [&] {  // recoils
            c.box(black, foot + vec3(0, 0.3f, 0), {0.16f, 0.18f, 0.5f});
            c.pipe(darkMetal, foot + vec3(0, 0.4f, 0.55f), 0.045f, 0.7f);
            c.marker("muzzle", foot + vec3(0, 0.4f, 0.95f));
        });
    });
}

// The five-sided disc has half the radius and lies 0.02 higher, or its top would share a plane
// with the larger one. foot belongs at the surface or slightly below it.
void addArmyDisc(CarKit& c, vec3 foot, float radius) {
    c.cylinder(stripe, foot, radius, 0.04f, Axis::y, 14);
    c.cylinder(paint, foot + vec3(0, 0.02f, 0), radius * 0.5f, 0.04f, Axis::y, 5);
}

// The base of both SUVs and both army jeeps: three of them copy it and change a few values, so an
// edit here reaches all four.
const CarShape offRoader{.length = 4.2f,
                         .width = 1.76f,
                         .sill = 0.38f,
                         .nose = 0.9f,
                         .bonnet = 0.98f,
                         .belt = 0.98f,
                         .tail = 0.98f,
                         .roof = 1.68f,
                         .screenFoot = 0.95f,
                         .roofFront = 0.6f,
                         .roofRear = -1.9f,
                         .backFoot = -2.02f,
                         .frontAxle = 1.32f,
                         .rearAxle = -1.28f,
                         .wheelRadius = 0.4f,
                         .inset = 0.08f};

// For cars with the usual lamps and rims. Models that choose their own must set upgrades to false
// again themselves.
constexpr Details plainCar{.upgrades = false};

}  // namespace

Model policeCar() {
    CarKit c = saloon({.length = 3.9f}, plainCar);
    c.grille(0.8f);
    addBonnetPanel(c, paintSecond, c.s.screenFoot + 0.05f, c.front() - 0.12f, 1.3f);
    c.band(paintSecond, 0.46f, 0.16f, 0, 2.2f);
    addLightBar(c, -0.1f);
    addRoofBars(c, 1, -0.52f, 1.1f);
    c.box(trim, {0, 0.3f, c.front() + 0.12f}, {0.9f, 0.34f, 0.06f});  // to push with
    addCrewDoor(c);
    return c.build();
}

Model policeSUV() {
    CarKit c = wagon(offRoader, {{-1.75f, -0.95f}, {-0.85f, -0.05f}, {0.05f, 0.72f}}, plainCar);
    c.grille(0.9f);
    c.band(paintSecond, 0.6f, 0.2f, 0, 2.6f);
    c.spareWheel({0, 0.95f, -c.front() - 0.08f});
    addLightBar(c, 0.3f, 1.1f);
    addRoofBars(c, 1, -0.9f, 1.3f, 0.5f);
    addCrewDoor(c);
    return c.build();
}

Model swatSUV() {
    // The roof is raised before wagon() builds the body, so that the body, the roof box and the
    // helpers agree on 1.85.
    CarShape shape = offRoader;
    shape.roof = 1.85f;
    CarKit c = wagon(shape, {{-1.6f, -1.05f}, {-0.85f, -0.2f}, {0.05f, 0.7f}}, plainCar);
    c.box(trim, {0, 0.34f, c.front() + 0.14f}, {1.5f, 0.62f, 0.1f});  // a ram
    c.band(paintSecond, 0.56f, 0.24f, 0, 1.8f);
    c.box(paintSecond, {0, shape.roof, -1.45f}, {0.84f, 0.16f, 0.6f}).bevel(0.05f);
    addLightBar(c, 0.3f, 1.1f);
    // The two bars stand at -0.3 and -0.76, between the light bar and the box whose front edge is
    // at -1.15.
    addRoofBars(c, 2, -0.3f, 1.4f, 0.24f);
    addCrewDoor(c);
    return c.build();
}

Model swatBus() {
    CarKit c = truck(5.2f, 1.5f, 2.0f, plainCar);
    const float rear = -c.front() + 0.06f, front = c.front() - 1.55f, top = 2.3f;
    c.cargo(paint, rear, front, top);
    // One box across the whole width makes the windows of both sides, as it sticks out 0.015 on
    // each.
    for (float z : {-1.5f, -0.6f, 0.3f}) c.box(glass, {0, 1.62f, z}, {c.s.width + 0.03f, 0.18f, 0.5f});
    for (float yaw : {-90.0f, 90.0f})
        addLetters(c, stripe, "SWAT", {yaw / 90 * (c.side() + 0.01f), 0.95f, -0.55f}, 0.46f, yaw, 0.03f);
    addLightBar(c, c.front() - 0.85f, 1.2f);
    // The light bar above had to use the height of the cab. From here on the roof is that of the
    // cargo body, so that the bars land on top of it.
    c.s.roof = top;
    addRoofBars(c, 2, -0.4f, 1.5f, 0.26f);
    addBackDoors(c, c.s.sill + 0.2f, top - 0.1f, paintSecond);
    return c.build();
}

Model tliCar() {
    CarKit c = saloon({.length = 4.1f,
                       .width = 1.76f,
                       .sill = 0.2f,
                       .nose = 0.54f,
                       .bonnet = 0.74f,
                       .belt = 0.8f,
                       .tail = 0.82f,
                       .roof = 1.18f,
                       .screenFoot = 0.72f,
                       .roofFront = 0,
                       .roofRear = -0.85f,
                       .backFoot = -1.6f,
                       .frontAxle = 1.3f,
                       .rearAxle = -1.24f,
                       .wheelWidth = 0.3f,
                       .inset = 0.17f},
                      {.front = Lights::slim, .rear = Lights::wide, .rims = Rims::spokes, .upgrades = false});
    // Three stripes 0.2 wide with gaps of 0.22, each following the slope of the bonnet.
    for (float x : {-0.42f, 0.0f, 0.42f}) addBonnetPanel(c, stripe, 0.95f, 1.75f, 0.2f, x);
    c.band(paintSecond, 0.3f, 0.16f, 0, 1.7f);
    c.spoiler(0.3f, -1.75f, 1.8f, paintSecond);
    addLightBar(c, -0.42f, 0.86f);
    addCrewDoor(c);
    return c.build();
}

Model tliBus() {
    CarKit c = bus(5.0f, 2.05f, plainCar);
    c.band(paintSecond, 0.5f, 0.34f, 0, 4.6f);
    addLightBar(c, 1.9f, 1.2f);
    addRoofBars(c, 3, 1.0f, 1.5f, 0.24f);
    c.cylinder(white, {0, 2.05f, -1.4f}, 0.1f, 0.2f, Axis::y, 6);  // a dish that listens
    // Opens from a radius of 0.22 to 0.44 and tilts. It starts 0.05 below the top of its foot, so
    // that the two stay joined.
    c.cylinder(white, {0, 2.2f, -1.4f}, 0.22f, 0.16f, Axis::y, 12).taper(2, 2).turn(0, 18);
    addBackDoors(c, c.s.sill + 0.1f, 1.95f, paintSecond);
    return c.build();
}

Model armyJeep() {
    CarShape shape = offRoader;
    shape.length = 3.9f;
    shape.roofRear = -0.55f;
    shape.backFoot = -0.6f;
    CarKit c = wagon(shape, {{-0.5f, 0.7f}}, {.front = Lights::round, .rear = Lights::round, .upgrades = false});
    // The canvas reaches forwards to -0.58 and so overlaps the cab, whose back is at -0.6. The
    // hoops in the next loop are 0.04 wider and end 0.04 higher, which keeps them visible.
    c.box(canvas, {0, 0.96f, -1.26f}, {1.66f, 0.78f, 1.36f}).bevel(0.1f);
    for (float z : {-0.72f, -1.26f, -1.8f}) c.box(paintSecond, {0, 0.98f, z}, {1.7f, 0.8f, 0.06f});
    c.spareWheel({0, 0.95f, -c.front() - 0.08f});
    addArmyDisc(c, {0, 1.72f, -1.26f}, 0.46f);
    addArmyDisc(c, {0, 0.93f, 1.42f}, 0.34f);
    addCrewDoor(c);
    return c.build();
}

Model armyJeepOpen() {
    CarShape shape = offRoader;
    shape.length = 3.8f;
    shape.roof = 1.1f;
    CarKit c = roadster(shape, 0.1f, {.front = Lights::round, .rear = Lights::round, .upgrades = false});
    for (float z : {-0.55f, -1.7f}) c.box(trim, {0.78f, 0.95f, z}, {0.06f, 0.3f, 0.06f}).both();
    // The rail spans -1.72 to -0.52 and so covers both posts, whose tops reach 0.02 into it.
    c.box(trim, {0.78f, 1.23f, -1.12f}, {0.06f, 0.05f, 1.2f}).both();
    addGun(c, {0, 0.96f, -1.1f});
    addArmyDisc(c, {0, 0.93f, 1.38f}, 0.34f);
    c.marker("copPosition", {-c.side() - 0.45f, 0, 0.1f}, -90);
    return c.build();
}

Model tank() {
    CarKit c({.length = 4.6f,
              .width = 1.8f,
              .sill = 0.5f,
              .nose = 0.8f,
              .bonnet = 0.95f,
              .belt = 0.95f,
              .tail = 0.95f,
              .roof = 1.6f,
              .frontAxle = 1.4f,
              .rearAxle = -1.4f,
              .wheelRadius = 0.36f,
              .wheelWidth = 0.4f});
    // The track covers x from 0.48 to 0.92 and is mirrored; the hull reaches 0.55 to either side,
    // so no gap shows between them.
    c.profile(black, {{-2.0f, 0.04f}, {1.7f, 0.04f}, {2.25f, 0.5f}, {2.1f, 0.78f}, {-2.15f, 0.78f}, {-2.3f, 0.5f}},
              0.44f, 0.7f)
        .bevel(0.03f)
        .both();
    // Six road wheels from -1.6 to 1.6 stand out from the tracks; the kit's own wheels are hidden
    // further down.
    for (int i = 0; i < 6; ++i) c.disc(darkMetal, {0.91f, 0.34f, -1.6f + 0.64f * i}, 0.24f, 0.07f, 8).both();
    c.profile(paint, {{-2.1f, 0.45f}, {-2.3f, 0.85f}, {-2.0f, 1.0f}, {1.3f, 1.0f}, {2.2f, 0.7f}, {1.9f, 0.45f}}, 1.1f)
        .bevel(0.05f);
    c.box(paintSecond, {0.69f, 0.78f, -0.1f}, {0.48f, 0.08f, 4.3f}).both();
    // The turret turns about a point on the hull's top at 1.0. The gun is nested in it, so barrel
    // and muzzle turn with the turret and recoil on their own.
    c.part("turret", {0, 1.0f, -0.25f}, [&] {
        c.box(paint, {0, 1.0f, -0.35f}, {1.3f, 0.52f, 1.7f}).taper(0.76f, 0.76f).bevel(0.06f);
        addArmyDisc(c, {0, 1.51f, -0.45f}, 0.36f);
        c.part("gun", {0, 1.26f, 0.3f}, [&] {  // recoils
            c.pipe(paint, {0, 1.26f, 1.1f}, 0.1f, 2.2f, 8);
            c.pipe(darkMetal, {0, 1.26f, 2.2f}, 0.14f, 0.32f, 8);
            c.marker("muzzle", {0, 1.26f, 2.45f});
        });
    });
    c.cylinder(headlight, {0.36f, 0.75f, 2.08f}, 0.09f, 0.08f, Axis::z, 8).both();
    c.hiddenWheels();
    c.noDoors(0);
    c.marker("copPosition", {-c.side() - 0.45f, 0, 0}, -90);
    return c.build();
}

}  // namespace content
