/*
 * Builds models out of simple shapes and lists them in one table beside their driving values. A
 * builder fills a CarKit with a shape, adds boxes, cylinders, outlines, parts and markers in the
 * coordinates of the whole vehicle, and hands back what finish() makes of them. Negative x is the
 * left side, y goes up from the ground and z points to the nose. The kit's shape c.s is shared
 * state that calls without measurements of their own depend on, so several builders change it
 * halfway and the order of their lines matters. The table names the builders as functions instead
 * of calling them.
 */
#include <cmath>

#include "content/vehicles/families.h"
#include "content/vehicles/vehicleRow.h"

namespace content {

namespace {

// The shell is built narrow, and the kit's shape is then altered twice: first for the wheels, then
// for the upgrades. Moving a call across one of those assignments changes the numbers it works
// from.
Model stomper() {  // a monster truck
    CarKit c({.length = 4.4f,
              .width = 1.5f,
              .sill = 1.15f,
              .nose = 1.6f,
              .bonnet = 1.68f,
              .belt = 1.7f,
              .tail = 1.66f,
              .roof = 2.3f,
              .screenFoot = 0.8f,
              .roofFront = 0.45f,
              .roofRear = -0.6f,
              .backFoot = -0.7f,
              .frontAxle = 1.4f,
              .rearAxle = -1.4f,
              .wheelRadius = 0.8f,
              .inset = 0.07f,
              .bed = 1.4f});
    // Switched off ahead of body(), so that it already holds when the shell is made.
    c.arches = false;
    c.body();
    c.solidCabin({{-0.5f, 0.6f}});
    c.lights();
    c.bumpers(chrome);
    c.doors(0.5f, -0.4f);
    c.lightBar({0, 2.36f, -0.2f});
    // The shell stands at its width of 1.5 by now, so this moves nothing but what follows: half
    // the width grows from 0.75 to 1.05 and the fat wheels stand outside the body.
    c.s.width = 2.1f, c.s.wheelWidth = 0.62f;
    c.wheels(Rims::chrome);
    // These are the two axle positions from the shape above, written out again. Whoever moves an
    // axle must change them here too.
    for (float z : {1.4f, -1.4f}) {
        c.box(yellow, {0, 0.72f, z}, {1.3f, 0.16f, 0.2f});
        // The lean changes its sign with z, so the struts of both axles tilt towards the middle of
        // the truck.
        c.box(yellow, {0.42f, 0.8f, z}, {0.1f, 0.5f, 0.1f}).lean(0.1f, z > 0 ? -0.2f : 0.2f).both();
    }
    // The comparison with 0.35f is exact because z comes from the same literal; a computed z could
    // miss it and leave no yellow flame. The width starts from the shell's 1.5, not from
    // c.s.width, which is 2.1 here, and overDoors lifts the flames off the flanks.
    for (float z : {0.75f, 0.35f, -0.05f})  // flames between the wheels
        c.profile(z == 0.35f ? yellow : orange, {{z, 1.22f}, {z - 0.62f, 1.56f}, {z - 0.36f, 1.22f}},
                  1.5f + CarKit::overDoors);
    for (float x : {-0.36f, -0.12f, 0.12f, 0.36f}) c.cylinder(headlight, {x, 2.27f, 0.35f}, 0.09f, 0.1f, Axis::z, 8);
    c.engineBlock({0, 1.6f, 1.3f}, 0.8f);
    // The wheels are finished, so the small radius shrinks none of them. Both values are there for
    // the calls below.
    c.s.width = 1.6f, c.s.wheelRadius = 0.1f;
    c.upgrades(false);
    return c.finish();
}

// A tube with a cone in front and a nozzle behind. CarKit's body() is not used, so the visible
// hull comes from the measurements written out below.
Model comet() {  // built for one straight line
    CarShape s{.length = 6.0f,
               .width = 1.7f,
               .sill = 0.16f,
               .nose = 0.5f,
               .bonnet = 0.7f,
               .belt = 0.7f,
               .tail = 0.7f,
               .roof = 1.1f,
               .screenFoot = 0.9f,
               .roofFront = 0.5f,
               .roofRear = 0.1f,
               .backFoot = -0.5f,
               .frontAxle = 1.7f,
               .rearAxle = -1.9f,
               .wheelRadius = 0.34f,
               .wheelWidth = 0.24f};
    CarKit c(s);
    // A cylinder's y is its lowest point, also when it lies down, so y and radius change together
    // to keep one axis at 0.58: 0.16 + 0.42 here, 0.2 + 0.38 for the nozzle, 0.28 + 0.3 for the
    // flame, 0.14 + 0.44 for the bands. This piece ends at z = 1.5, where the cone begins that
    // reaches 3.0, half the length.
    c.cylinder(paint, {0, 0.16f, -0.6f}, 0.42f, 4.2f, Axis::z, 12);
    c.cylinder(paint, {0, 0.16f, 2.25f}, 0.42f, 1.5f, Axis::z, 12).taper(0.08f, 0.08f);
    c.ball(glass, {0, 0.62f, 0.6f}, {0.56f, 0.56f, 1.4f}, 10);
    c.cylinder(darkMetal, {0, 0.2f, -2.85f}, 0.38f, 0.4f, Axis::z, 12);
    c.cylinder(orange, {0, 0.28f, -3.06f}, 0.3f, 0.06f, Axis::z, 12);
    c.profile(paintSecond, {{-2.7f, 0.8f}, {-2.9f, 2.0f}, {-2.45f, 2.0f}, {-1.4f, 0.9f}}, 0.09f);
    c.box(paintSecond, {0, 1.95f, -2.7f}, {1.2f, 0.07f, 0.4f});
    c.box(paint, {0, 0.3f, s.rearAxle}, {1.5f, 0.12f, 0.7f}).taper(1, 0.8f);
    c.box(paint, {0, 0.3f, s.frontAxle}, {1.4f, 0.1f, 0.5f});
    for (float z : {-2.0f, -1.0f, 1.4f}) c.cylinder(paintSecond, {0, 0.14f, z}, 0.44f, 0.16f, Axis::z, 12);
    // The part turns about the point given here, while its shapes keep the coordinates of the
    // whole car. The barrel's axis runs through that point: 1.04 + 0.16 = 1.2.
    c.part("rocketLauncher", {0, 1.2f, -0.8f}, [&] {  // looks back
        c.cylinder(paint, {0, 1.04f, -0.7f}, 0.16f, 0.8f, Axis::z, 8).ends(yellow);
        c.ball(yellow, {0, 1.02f, -1.12f}, {0.34f, 0.36f, 0.5f}, 6);
        c.box(darkMetal, {0, 0.9f, -0.8f}, {0.1f, 0.3f, 0.2f});
    });
    c.noDoors(0.6f);
    c.wheels(Rims::disc);
    c.lightBar({0, 1.02f, 1.42f});
    // The lambdas capture the kit by reference, so they have to run before this builder returns.
    c.part("update1", [&] { c.pipe(chrome, {0.5f, 0.42f, -1.6f}, 0.12f, 1.8f, 8).both(); });
    c.part("update2", [&] { c.pipe(chrome, {0.52f, 0.42f, -1.6f}, 0.17f, 2.2f, 8).both(); });
    c.part("update3", [&] {
        c.pipe(chrome, {0.54f, 0.45f, -1.8f}, 0.22f, 2.6f, 8).both();
        // The pipe above is centred on z = -1.8 and ends at -3.1. The flame spans -3.16 to -3.08,
        // so it plugs the end and sticks out a little.
        c.pipe(orange, {0.54f, 0.45f, -3.12f}, 0.16f, 0.08f, 8).both();
        c.box(paint, {0, 0.5f, 1.9f}, {1.5f, 0.05f, 0.36f});
    });
    return c.finish();
}

// The coach is modelled by hand between the axles, and the kit's shape is bent to fit it wherever
// a helper such as doors() or exhausts() has to join in.
Model majesty() {  // a golden coach without horses
    CarShape s{.length = 4.6f,
               .width = 1.7f,
               .sill = 0.7f,
               .nose = 1.0f,
               .bonnet = 1.1f,
               .belt = 1.15f,
               .tail = 1.1f,
               .roof = 2.1f,
               .screenFoot = 0.8f,
               .roofFront = 0.7f,
               .roofRear = -1.0f,
               .backFoot = -1.05f,
               .frontAxle = 1.55f,
               .rearAxle = -1.45f,
               .wheelRadius = 0.56f,
               .wheelWidth = 0.14f,
               .inset = 0.2f};
    CarKit c(s);
    c.profile(paint, {{-0.8f, 0.6f}, {-1.1f, 1.0f}, {-1.15f, 1.95f}, {0.85f, 1.95f}, {0.8f, 1.0f}, {0.5f, 0.6f}}, 1.3f)
        .bevel(0.08f);
    c.box(glassLight, {0, 1.2f, -0.15f}, {1.32f, 0.56f, 1.4f});
    c.box(gold, {0, 1.16f, -0.15f}, {1.39f, 0.06f, 2.05f});
    c.box(gold, {0, 1.94f, -0.15f}, {1.5f, 0.1f, 2.2f}).bevel(0.04f);
    c.box(gold, {0, 2.04f, -0.15f}, {1.0f, 0.2f, 1.5f}).taper(0.4f, 0.4f);
    c.ball(red, {0, 2.22f, -0.15f}, {0.3f, 0.3f, 0.3f}, 8);
    // Four spikes on the corners of the roof: a taper of 0 draws the upper end of a cylinder to a
    // point.
    for (float x : {-0.65f, 0.65f})
        for (float z : {-1.1f, 0.8f}) c.cylinder(gold, {x, 2.0f, z}, 0.1f, 0.3f, Axis::y, 6).taper(0, 0);
    // The outline runs along the top of the beam to the front and back underneath. The last two
    // numbers are its thickness and its distance from the middle; both() adds the twin at the
    // other side.
    c.profile(gold,
              {{-1.9f, 0.6f},
               {-1.6f, 1.1f},
               {-1.0f, 0.75f},
               {1.2f, 0.75f},
               {1.9f, 1.2f},
               {2.1f, 0.9f},
               {1.3f, 0.55f},
               {-1.2f, 0.55f}},
              0.12f, 0.35f)
        .both();
    c.box(seat, {0, 0.95f, 1.5f}, {1.0f, 0.45f, 0.5f}).bevel(0.05f);
    c.rider({0, 1.35f, 1.45f});
    c.ball(headlight, {0.5f, 1.3f, 0.87f}, {0.2f, 0.3f, 0.2f}, 6).both();
    // For the doors the kit has to look like the coach, not like the frame: 1.34 is just wider
    // than its body of 1.3, and 1.95 is the height at which that body ends.
    c.s.width = 1.34f;
    c.s.belt = c.s.bonnet = 1.95f;
    c.doors(0.25f, -0.5f);
    // Back to 1.7 from the local shape before the wheels are placed, or they would end up under
    // the coach. Belt and bonnet stay at 1.95 for the calls below.
    c.s.width = s.width;
    for (float z : {s.frontAxle, s.rearAxle}) c.box(gold, {0, 0.52f, z}, {1.6f, 0.18f, 0.1f});
    c.wheels(Rims::spokes);
    c.s.length = 4.1f;  // its pipes begin where the frame ends
    c.lightBar({0, 2.04f, 0.78f});
    c.part("update1", [&] { c.box(gold, {0, 0.5f, -1.9f}, {1.2f, 0.1f, 0.4f}); });
    c.part("update2", [&] { c.exhausts(0.4f, 0.7f, 0.12f); });
    // Repeats the pipes of update2 with a larger last value and adds fins, so this stage is
    // complete by itself.
    c.part("update3", [&] {
        c.exhausts(0.4f, 0.7f, 0.16f);
        c.profile(paint, {{-0.9f, 1.3f}, {-0.9f, 1.7f}, {-2.2f, 2.3f}, {-1.8f, 1.5f}}, 0.08f, 0.66f).both();
    });
    return c.finish();
}

Model yesterday() {  // the time machine: a wedge inside a great golden clock
    CarShape s{.length = 4.1f,
               .width = 1.8f,
               .sill = 0.2f,
               .nose = 0.54f,
               .bonnet = 0.76f,
               .belt = 0.82f,
               .tail = 0.82f,
               .roof = 1.16f,
               .screenFoot = 0.75f,
               .roofFront = -0.05f,
               .roofRear = -0.55f,
               .backFoot = -1.6f,
               .frontAxle = 1.3f,
               .rearAxle = -1.25f,
               .wheelRadius = 0.36f,
               .wheelWidth = 0.3f,
               .inset = 0.2f};
    CarKit c(s);
    c.trails = true;
    c.body();
    c.cabin();
    c.lights(Lights::four, Lights::wide);
    c.bumpers();
    c.wheels(Rims::disc);
    c.marker("StrangeDoor", {0, 1, 0});
    // One pass for each side, with x as the sign that mirrors positions. The names come out as
    // leftDoor and leftDoorPoint, rightDoor and rightDoorPoint; the points lie outside the body,
    // at 1.35, and are turned opposite ways.
    for (float x : {-1.0f, 1.0f}) {  // its doors hang from the roof
        std::string name = x < 0 ? "left" : "right";
        // The hinge lies high and inward, at 0.6 and 1.14, while the panel hangs further out and
        // lower, so a turn about it lifts the door like a wing.
        c.part(name + "Door", {x * 0.6f, 1.14f, 0}, [&] {
            c.box(paint, {x * 0.895f, 0.34f, 0}, {0.04f, 0.46f, 1.0f});
            c.box(metal, {x * 0.91f, 0.5f, 0}, {0.04f, 0.06f, 1.0f});
        });
        c.marker(name + "DoorPoint", {x * 1.35f, 0, 0}, x < 0 ? 90.0f : -90.0f);
    }
    // Sixteen steps of 22.5 degrees round a circle of radius 1.12, starting at the top. A step
    // measures about 0.44 along the circle and a segment 0.46, so neighbours overlap and leave no
    // gaps.
    for (int i = 0; i < 16; ++i) {  // the ring that it leaps through
        float angle = 22.5f * static_cast<float>(i) * 3.14159f / 180;
        vec3 at(1.12f * std::sin(angle), 0.78f + 1.12f * std::cos(angle), -1.05f);
        // Leaves out what would sink into the road. Step 5 is at 0.78 - 0.43 = 0.35 and stays,
        // step 6 at -0.01 goes; steps 6 to 10 are dropped and the ring stands open below.
        if (at.y < 0.25f) continue;
        // A box is placed by its foot, so half its height is taken off to centre it on the circle.
        // The roll is negative because the steps run towards positive x.
        c.box(gold, at - vec3(0, 0.07f, 0), {0.46f, 0.14f, 0.3f}).turn(0, 0, -22.5f * static_cast<float>(i));
        // Taking away a negative z moves the lamp forwards: it reaches 0.18 ahead of the ring's
        // middle, the gold only 0.15.
        if (i % 2 == 0) c.box(lamp, at - vec3(0, 0.06f, -0.14f), {0.12f, 0.12f, 0.08f});
    }
    c.cylinder(white, {0, 0.6f, 1.25f}, 0.42f, 0.14f, Axis::y, 14);  // a clock on the bonnet
    // The dial ends at 0.6 + 0.14 = 0.74, and the hands lie on it from there.
    c.box(black, {0.08f, 0.74f, 1.25f}, {0.26f, 0.02f, 0.05f}).turn(35);
    c.box(red, {0, 0.74f, 1.36f}, {0.04f, 0.03f, 0.3f});
    c.cylinder(gold, {0.35f, 0.8f, -1.65f}, 0.13f, 0.45f, Axis::y, 8).taper(0.6f, 0.6f).both();
    c.marker("biggyExplosion", {0, 0.5f, 2.2f});
    c.lightBar({0, 1.22f, -0.3f});
    c.upgrades(false);
    return c.finish();
}

// The two axles carry different wheels, so they are built one at a time with axle() and the shape
// is changed between them.
Model quarterMile() {  // a dragster
    CarShape s{.length = 6.2f,
               .width = 1.8f,
               .sill = 0.2f,
               .nose = 0.34f,
               .bonnet = 0.5f,
               .belt = 0.6f,
               .tail = 0.6f,
               .roof = 1.1f,
               .screenFoot = -0.3f,
               .roofFront = -0.4f,
               .roofRear = -1.2f,
               .backFoot = -1.3f,
               .frontAxle = 2.6f,
               .rearAxle = -1.9f,
               .wheelRadius = 0.55f,
               .wheelWidth = 0.5f};
    CarKit c(s);
    c.profile(paint, {{-2.1f, 0.3f}, {-2.1f, 0.7f}, {-1.2f, 0.95f}, {-0.5f, 0.72f}, {3.0f, 0.34f}, {3.0f, 0.22f}}, 0.6f)
        .bevel(0.05f);
    c.engineBlock({0, 0.55f, -1.75f}, 1.25f);
    for (float z : {-1.4f, -1.65f, -1.9f, -2.15f})
        c.cylinder(chrome, {0.5f, 0.6f, z}, 0.06f, 0.6f, Axis::y, 6).turn(0, -20, -35).both();
    c.box(black, {0, 0.72f, -0.75f}, {0.44f, 0.1f, 0.7f});
    c.rider({0, 0.5f, -0.85f});
    // The cage's front bars lean back and its rear bars forward, so they close over the driver; z
    // < -1 picks out the rear pair.
    for (float z : {-0.35f, -1.2f})
        c.box(chrome, {0.26f, 0.7f, z}, {0.05f, 0.75f, 0.05f}).lean(-0.05f, z < -1 ? 0.2f : -0.3f).both();
    c.box(paint, {0, 1.7f, -2.5f}, {1.7f, 0.07f, 0.6f}).turn(0, -12);
    c.box(trim, {0.3f, 0.6f, -2.1f}, {0.05f, 1.15f, 0.08f}).lean(0.1f, -0.35f).both();
    c.ball(white, {0, 0.5f, -2.22f}, {0.4f, 0.4f, 0.4f});  // the parachute's bag
    c.noDoors(-0.8f);
    // Must come before the next line, while the kit still holds the big wheels of 0.55 by 0.5.
    c.axle(s.rearAxle, Rims::chrome);
    c.s.width = 1.5f, c.s.wheelRadius = 0.32f, c.s.wheelWidth = 0.16f;
    c.axle(s.frontAxle, Rims::spokes);
    c.box(trim, {0, 0.29f, s.frontAxle}, {1.3f, 0.06f, 0.08f});
    c.lightBar({0, 0.64f, 0.3f});
    c.part("update1", [&] { c.box(black, {0, 0.16f, 3.05f}, {1.3f, 0.05f, 0.3f}); });
    // Shared by two stages: update3 calls it again, because it has to show the second wing along
    // with its own additions.
    auto secondWing = [&] {
        c.box(yellow, {0, 1.95f, -2.6f}, {1.5f, 0.06f, 0.4f}).turn(0, -12);
        c.box(yellow, {0.75f, 1.7f, -2.55f}, {0.04f, 0.4f, 0.44f}).both();
    };
    c.part("update2", secondWing);
    c.part("update3", [&] {
        secondWing();
        c.box(black, {0, 0.16f, 3.05f}, {1.5f, 0.05f, 0.4f});
        c.pipe(chrome, {0.2f, 0.95f, -2.3f}, 0.12f, 0.8f, 8).both();
    });
    return c.finish();
}

Model avalanche() {  // a snow plough that nothing stops
    CarKit c = truck(5.4f, 1.7f, 2.15f, {.bumper = yellow});
    c.cargo(darkMetal, -2.6f, 0.9f, 1.7f);
    c.box(white, {0, 1.5f, -0.85f}, {1.5f, 0.5f, 3.2f}).taper(0.7f, 0.9f);
    // A part of its own, so that the blade can move about its mount without the truck. The arms
    // that hold it are added after the part and stay with the truck.
    c.part("shovel", {0, 0.5f, 2.7f}, [&] {
        c.profile(yellow, {{2.75f, 0.08f}, {3.2f, 0.1f}, {3.0f, 0.6f}, {3.15f, 1.2f}, {2.95f, 1.15f}, {2.8f, 0.6f}},
                  2.3f);
        for (float x : {-0.9f, -0.45f, 0.0f, 0.45f, 0.9f}) c.box(black, {x, 0.1f, 3.15f}, {0.14f, 0.16f, 0.16f});
    });
    c.box(darkMetal, {0.5f, 0.45f, 2.8f}, {0.12f, 0.14f, 0.4f}).both();
    for (float x : {-0.6f, 0.6f}) c.cylinder(indicator, {x, 2.13f, 1.9f}, 0.1f, 0.2f);
    c.extraAxle(-0.75f, Rims::disc);
    c.box(yellow, {0, 0.75f, -0.85f}, {1.88f, 0.2f, 3.4f});
    // Cab and load are already built, so these heights reshape nothing; they are set for
    // upgrades().
    c.s.roof = 2.0f, c.s.belt = 1.9f, c.s.tail = 1.9f;
    c.upgrades();
    return c.finish();
}

Model incognito() {  // a spy's car
    CarKit c = saloon({.length = 4.4f,
                       .width = 1.8f,
                       .sill = 0.2f,
                       .nose = 0.6f,
                       .bonnet = 0.78f,
                       .belt = 0.8f,
                       .tail = 0.66f,
                       .roof = 1.2f,
                       .screenFoot = 0.3f,
                       .roofFront = -0.15f,
                       .roofRear = -0.65f,
                       .backFoot = -1.75f,
                       .frontAxle = 1.4f,
                       .rearAxle = -1.3f,
                       .wheelRadius = 0.38f,
                       .inset = 0.2f},
                      {.front = Lights::round, .rear = Lights::round, .rims = Rims::chrome, .bumper = chrome});
    c.box(chrome, {0, 0.36f, 2.2f}, {0.9f, 0.2f, 0.08f});
    c.pipe(darkMetal, {0.62f, 0.48f, 2.3f}, 0.07f, 0.4f).both();
    c.box(darkMetal, {0.62f, 0.78f, -0.9f}, {0.22f, 0.2f, 1.0f}).both();
    // The tubes lie partly sunk in the box, which ends at z = -0.4, and their front halves stick
    // out to -0.25.
    for (float x : {0.57f, 0.68f}) c.pipe(red, {x, 0.94f, -0.4f}, 0.05f, 0.3f).both();
    c.box(black, {0, 1.26f, -0.4f}, {0.6f, 0.04f, 0.4f});
    c.exhausts(0.35f, 0.3f, 0.1f);
    c.box(darkMetal, {0, 0.8f, -1.87f}, {1.2f, 0.5f, 0.06f});
    c.marker("oilDrip", {0, 0.3f, -2.5f});
    return c.finish();
}

Model shortFuse() {  // the exploding bus
    CarKit c = bus(5.0f, 1.8f, {.front = Lights::round, .rims = Rims::disc});
    // Bomb, cap and fuse form one part, hinged at the height of the roof. Its collar starts at
    // 1.76, slightly sunk into the roof at 1.8, so no gap shows.
    c.part("boomBus", {0, 1.8f, 0}, [&] {
        c.cylinder(darkMetal, {0, 1.76f, -0.25f}, 0.86f, 0.2f, Axis::y, 12);
        c.ball(black, {0, 1.56f, -0.25f}, {2.1f, 2.0f, 2.1f}, 11);
        c.ball(lightGrey, {-0.5f, 2.9f, 0.16f}, {0.4f, 0.36f, 0.4f}, 6);  // its gleam
        c.cylinder(darkMetal, {0, 3.42f, -0.25f}, 0.3f, 0.26f, Axis::y, 8);
        c.cylinder(rope, {0, 3.6f, -0.42f}, 0.08f, 0.55f, Axis::y, 5).turn(0, -36);
        c.ball(lightAmber, {0, 3.98f, -0.75f}, {0.42f, 0.42f, 0.42f}, 6);
        c.ball(lightRed, {0.06f, 4.16f, -0.86f}, {0.26f, 0.26f, 0.26f}, 5);
    });
    // These stay outside the part, so they do not move with the bomb.
    for (float end : {1.75f, -1.95f})  // red sticks before and behind it
        for (float x : {-0.6f, -0.2f, 0.2f, 0.6f})
            c.cylinder(red, {x, 1.78f, end}, 0.18f, 0.8f, Axis::z, 8).ends(beige);
    // Bands as long as their spacing, so they meet without gaps from -2.36 to 2.32. Even ones are
    // yellow, which puts yellow at both ends.
    for (int i = 0; i < 9; ++i) c.band(i % 2 ? black : yellow, 0.5f, 0.3f, -2.1f + 0.52f * i, 0.52f);
    c.s.roof = c.s.belt = c.s.tail = 1.8f;
    c.lightBar({0, 2.14f, 1.75f});
    c.upgrades();
    return c.finish();
}

}  // namespace

// The fields go by position, so a new value belongs at its exact place; the flag at the end may be
// left out. A const at namespace scope is private to its file unless an extern declaration
// precedes it, so the include that declares this table has to stay. A builder appears here by
// name, without brackets.
const std::vector<VehicleRow> legendaryVehicles = {
    {"Stomper", "suv", stomper, paintIndex(leafGreen), muscleEngine, scrambler, 30, 3.66f, 0.9f, 4200, 3000, rams},
    {"Comet", "sport", comet, paintIndex(royal), hoverEngine, muscle, 36, 2.97f, 0.85f, 2800, 1500},
    {"Majesty", "casual", majesty, paintIndex(violet), electricEngine, cruiser, 31, 1.92f, 0.9f, 3800, 1800,
     doublesCoins},
    {"Yesterday", "sport", yesterday, paintIndex(teal, deep), electricEngine, sports, 35, 2.13f, 1, 3200, 1400},
    {"Quarter Mile", "sport", quarterMile, paintIndex(magenta), raceEngine, muscle, 36, 3.09f, 0.8f, 2900, 1500},
    {"Avalanche", "vanOrTruck", avalanche, paintIndex(tangerine), tankEngine, hauler, 29, 4.46f, 0.78f, 5500, 4500,
     rams},
    {"Incognito", "sport", incognito, paintIndex(leafGreen, night), sportsEngine, sports, 34, 2.29f, 1.05f, 3400, 1500},
    {"Short Fuse", "bus", shortFuse, paintIndex(scarlet, rich), busEngine, coach, 30, 3.84f, 0.72f, 5000, 4200, bursts},
};

}  // namespace content
