/*
 * Draws ten vehicles out of boxes, cylinders and outlines, and lists them in one table with their
 * paint, engine and driving numbers. A drawing function starts from a bare CarKit or from a family
 * such as saloon or truck, which has already put on lights, doors and wheels. It then adds its own
 * shapes and ends with finish, which yields the Model. Measures run with x across, y up and z
 * along the vehicle, front at +z. The kit carries its measures in c.s, and some functions change
 * them between calls, so the order of those calls matters.
 */
#include "content/vehicles/families.h"
#include "content/vehicles/vehicleRow.h"

namespace content {

namespace {

Model javelin() {  // engine behind the seats, nose like a blade
    CarKit c = saloon({.length = 4.2f,
                       .width = 1.84f,
                       .sill = 0.16f,
                       .nose = 0.42f,
                       .bonnet = 0.72f,
                       .belt = 0.86f,
                       .tail = 0.84f,
                       .roof = 1.1f,
                       .screenFoot = 0.95f,
                       .roofFront = 0.1f,
                       .roofRear = -0.4f,
                       .backFoot = -1.5f,
                       .frontAxle = 1.3f,
                       .rearAxle = -1.25f,
                       .wheelRadius = 0.36f,
                       .wheelWidth = 0.34f,
                       .inset = 0.2f},
                      {.front = Lights::slim, .rear = Lights::wide, .rims = Rims::spokes});
    c.box(black, {0.8f, 0.46f, -0.65f}, {0.2f, 0.3f, 0.5f}).lean(0, -0.2f).both();
    // Three slats step down behind the roof, their height tied to z: at -0.55 it is 1.23 - 0.209 =
    // 1.021, at -0.95 it is 0.869. Moving a slat along z therefore keeps it on the same slope.
    for (float z : {-0.55f, -0.75f, -0.95f}) c.box(trim, {0, 1.23f + 0.38f * z, z}, {1.0f, 0.05f, 0.1f});
    c.spoiler(0.26f, -1.85f, 1.8f, paintDark);
    c.exhausts(0.2f, 0.4f, 0.08f);
    return c.finish();
}

Model puddlejumper() {  // a hovercraft
    CarShape s{.length = 4.2f,
               .width = 1.9f,
               .sill = 0.2f,
               .nose = 0.66f,
               .bonnet = 0.7f,
               .belt = 0.7f,
               .tail = 0.7f,
               .roof = 1.2f,
               .screenFoot = 0.95f,
               .roofFront = 0.5f,
               .roofRear = -0.3f,
               .backFoot = -0.45f,
               .frontAxle = 1.1f,
               .rearAxle = -1.1f,
               .wheelRadius = 0.3f,
               .inset = 0.35f};
    // A bare kit: none of the families fits, so lights, doors, wheels, light bar and upgrades are
    // all called for below.
    CarKit c(s);
    // The two tiers overlap, as they start 0.2 apart and are 0.22 tall. The upper one is a little
    // smaller, 1.782 wide against 1.842, so the skirt narrows upwards.
    for (float y : {0.06f, 0.26f}) {  // the skirt
        c.box(trim, {0, y, 0}, {1.86f - y * 0.3f, 0.22f, 4.1f - y * 0.4f}).bevel(0.1f);
    }
    c.box(trim, {0, 0.1f, 0}, {1.6f, 0.34f, 4.16f});
    // Outline points are (z, y) pairs, and the last number is the width across. The hull is 1.5
    // wide, well inside the skirt.
    c.profile(paint, {{-2.08f, 0.46f}, {-2.08f, 0.68f}, {1.5f, 0.72f}, {2.1f, 0.46f}}, 1.5f).bevel(0.05f);
    c.cabin();
    c.cylinder(black, {0, 0.74f, -1.55f}, 0.62f, 0.34f, Axis::z, 16);
    c.cylinder(paint, {0, 0.68f, -1.4f}, 0.68f, 0.1f, Axis::z, 16).ends(darkMetal);
    c.cylinder(darkMetal, {0, 0.76f, -1.74f}, 0.6f, 0.03f, Axis::z, 16);
    // Each bar runs right across the hub and looks the same after half a turn, so three bars at
    // steps of 60 degrees show six blades.
    for (float turn : {0.0f, 60.0f, 120.0f}) c.box(white, {0, 0.8f, -1.77f}, {0.12f, 1.08f, 0.03f}).turn(0, 0, turn);
    c.box(paintDark, {0.28f, 0.66f, -1.93f}, {0.05f, 1.19f, 0.3f}).both();
    c.lights(Lights::round, Lights::square);
    // The doors belong on the hull, which is 1.5 wide, and not out at the 1.9 of the whole craft.
    // The local s still holds 1.9 and gives it back right after, so that the later calls work with
    // the full width again.
    c.s.width = 1.5f;
    c.doors(0.5f, 0.0f);
    c.s.width = s.width;
    // Takes the place of wheels; the row in the table carries trackless to match.
    c.hiddenWheels();
    c.lightBar({0, 1.25f, 0.1f});
    c.upgrades();
    return c.finish();
}

Model apex() {  // one seat, open wheels
    CarShape s{.length = 4.2f,
               .width = 1.8f,
               .sill = 0.14f,
               .nose = 0.3f,
               .bonnet = 0.5f,
               .belt = 0.56f,
               .tail = 0.5f,
               .roof = 0.9f,
               .screenFoot = 0.4f,
               .roofFront = 0.2f,
               .roofRear = -0.3f,
               .backFoot = 0.3f,
               .frontAxle = 1.3f,
               .rearAxle = -1.25f,
               .wheelRadius = 0.36f,
               .wheelWidth = 0.38f};
    CarKit c(s);
    // The outline peaks at 0.86 behind the driver and drops to 0.56 between z -0.3 and 0.35. That
    // dip is the cockpit: the black box and the rider below are placed in it.
    c.profile(
         paint,
         {{-1.7f, 0.2f}, {-1.7f, 0.46f}, {-0.4f, 0.86f}, {-0.3f, 0.56f}, {0.35f, 0.56f}, {2.0f, 0.3f}, {2.0f, 0.2f}},
         0.56f)
        .bevel(0.06f);
    c.box(paintDark, {0.42f, 0.16f, -0.5f}, {0.5f, 0.3f, 1.3f}).taper(0.8f, 0.8f).both();
    c.box(black, {0.44f, 0.22f, 0.14f}, {0.36f, 0.2f, 0.06f}).both();
    c.box(white, {0, 0.14f, 2.05f}, {1.74f, 0.05f, 0.4f});
    c.box(paint, {0.85f, 0.14f, 2.05f}, {0.05f, 0.24f, 0.42f}).both();
    c.box(white, {0, 0.95f, -1.85f}, {1.3f, 0.06f, 0.4f}).turn(0, -10);
    c.box(paint, {0.65f, 0.5f, -1.85f}, {0.05f, 0.58f, 0.46f}).both();
    c.box(trim, {0, 0.4f, -1.7f}, {0.08f, 0.57f, 0.2f});
    // The axle places are read from the shape, so these bars follow when an axle is moved.
    for (float z : {s.frontAxle, s.rearAxle}) c.box(trim, {0, 0.34f, z}, {1.3f, 0.05f, 0.08f});
    c.box(black, {0, 0.5f, 0.0f}, {0.42f, 0.08f, 0.6f});
    c.rider({0, 0.36f, -0.1f});
    // There is no door to open on this one; the call stands where others have doors.
    c.noDoors(0);
    c.box(tailLight, {0, 0.3f, -1.72f}, {0.12f, 0.16f, 0.05f});
    c.wheels(Rims::disc);
    c.lightBar({0, 0.86f, -0.42f});
    // The names of these parts are plain strings, so the compiler will not notice a misspelt one.
    c.part("update1", [&] { c.box(black, {0, 0.22f, 2.15f}, {1.7f, 0.04f, 0.24f}); });
    c.part("update2", [&] { c.box(paint, {0, 1.12f, -1.9f}, {1.3f, 0.05f, 0.3f}).turn(0, -12); });
    // Draws the wing parts of update1 and update2 once more and adds a fin, so it is complete
    // without the other two showing. A change to either wing has to be made here as well.
    c.part("update3", [&] {
        c.box(paint, {0, 1.12f, -1.9f}, {1.3f, 0.05f, 0.3f}).turn(0, -12);
        c.box(paint, {0, 0.7f, -1.1f}, {0.04f, 0.4f, 1.1f}).taper(1, 0.4f).lean(0, -0.3f);
        c.box(black, {0, 0.22f, 2.15f}, {1.7f, 0.04f, 0.24f});
    });
    return c.finish();
}

Model jingle() {  // a sleigh
    CarShape s{.length = 3.8f,
               .width = 1.6f,
               .sill = 0.4f,
               .nose = 0.9f,
               .bonnet = 0.8f,
               .belt = 0.7f,
               .tail = 1.3f,
               .roof = 1.4f,
               .screenFoot = 0.6f,
               .roofFront = 0.5f,
               .roofRear = -1.2f,
               .backFoot = 0.5f,
               .frontAxle = 1.0f,
               .rearAxle = -1.0f,
               .wheelRadius = 0.3f};
    CarKit c(s);
    c.profile(paint,
              {{-1.6f, 0.45f},
               {-1.85f, 0.9f},
               {-1.8f, 1.4f},
               {-1.5f, 1.45f},
               {-1.3f, 0.95f},
               {0.5f, 0.85f},
               {1.1f, 1.25f},
               {1.5f, 1.2f},
               {1.2f, 0.6f},
               {0.9f, 0.45f}},
              1.3f)
        .bevel(0.05f);
    // One runner, 0.1 thick and 0.6 off the middle, mirrored by both. The outline goes forward
    // along the top edge, curls up to 0.6 at the front and comes back 0.06 lower along the ground.
    c.profile(gold,
              {{-1.7f, 0.02f},
               {1.3f, 0.02f},
               {1.75f, 0.25f},
               {1.8f, 0.6f},
               {1.9f, 0.6f},
               {1.88f, 0.2f},
               {1.4f, -0.04f},
               {-1.7f, -0.04f}},
              0.1f, 0.6f)
        .both();
    // The struts share the runners' 0.6 offset. They are 0.5 tall from y 0 and so end inside the
    // hull, whose floor is at 0.45.
    for (float z : {-1.1f, 0.0f, 0.9f}) c.box(gold, {0.6f, 0, z}, {0.07f, 0.5f, 0.07f}).both();
    c.box(gold, {0, 0.82f, -0.2f}, {1.34f, 0.05f, 1.9f});
    c.box(canvas, {0, 0.9f, -1.0f}, {0.9f, 0.9f, 0.8f}).bevel(0.3f);
    c.box(red, {0.3f, 1.6f, -0.9f}, {0.3f, 0.3f, 0.3f});
    c.marker("presents", {0, 2, -1.1f});
    c.box(green, {-0.25f, 1.65f, -1.1f}, {0.36f, 0.24f, 0.3f});
    c.openSeats(0.05f, 0.75f);
    c.cylinder(headlight, {0.45f, 0.95f, 1.45f}, 0.1f, 0.08f, Axis::z, 8).both();
    c.hiddenWheels();
    // Sits on the backrest: its top edge rises from 1.4 at z -1.8 to 1.45 at z -1.5, which is
    // 1.425 at -1.65.
    c.lightBar({0, 1.44f, -1.65f});
    c.part("update1", [&] { c.box(gold, {0, 1.2f, 1.3f}, {1.0f, 0.1f, 0.1f}); });
    c.part("update2", [&] { c.ball(gold, {0, 1.17f, 1.25f}, {0.3f, 0.3f, 0.3f}); });
    // Repeats the ball of update2 and adds exhausts, but leaves out the bar of update1.
    c.part("update3", [&] {
        c.ball(gold, {0, 1.17f, 1.25f}, {0.3f, 0.3f, 0.3f});
        c.exhausts(0.35f, 0.75f, 0.14f);
    });
    return c.finish();
}

Model sideways() {  // the drift car
    CarKit c = saloon({.length = 4.1f,
                       .width = 1.8f,
                       .sill = 0.18f,
                       .nose = 0.62f,
                       .bonnet = 0.74f,
                       .belt = 0.8f,
                       .tail = 0.84f,
                       .roof = 1.18f,
                       .screenFoot = 0.6f,
                       .roofFront = 0.0f,
                       .roofRear = -0.75f,
                       .backFoot = -1.4f,
                       .frontAxle = 1.32f,
                       .rearAxle = -1.25f,
                       .wheelRadius = 0.36f,
                       .wheelWidth = 0.36f},
                      {.front = Lights::slim, .rear = Lights::four, .rims = Rims::chrome});
    c.spoiler(0.5f, -1.85f, 1.85f, paint);
    // The stripe is one outline through the whole car, seen on both sides. The saloon already has
    // its doors, so the stripe is made wider than the body by overDoors; at the bare width the
    // doors would cover it.
    c.profile(pink, {{-1.9f, 0.3f}, {-1.3f, 0.7f}, {1.3f, 0.36f}, {1.9f, 0.25f}}, c.s.width + CarKit::overDoors);
    c.box(black, {0, 0.67f, 1.2f}, {0.7f, 0.05f, 0.5f}).turn(0, 5);
    c.exhausts(0.6f, 0.35f, 0.11f);
    return c.finish();
}

Model ladderjack() {  // a fire engine
    // Half the length is 2.9 and the cab takes 1.7 of it, so the cab's back wall is at z 1.2 and
    // what is loaded has to stay behind that.
    CarKit c = truck(5.8f, 1.7f, 1.9f, {.bumper = chrome});
    // From -2.85 to 1.15 the load keeps 0.05 clear of the tail end and of the cab.
    c.cargo(paint, -2.85f, 1.15f, 1.75f);
    c.box(white, {0, 1.05f, -0.85f}, {1.86f, 0.14f, 3.95f});
    for (float z : {-0.95f, -0.1f, 0.75f}) c.box(lightGrey, {0, 0.66f, z}, {1.83f, 0.34f, 0.7f});
    c.box(lightGrey, {0.3f, 1.9f, -0.7f}, {0.07f, 0.1f, 4.4f}).both();
    // Ten rungs, from z -2.7 to -2.7 + 0.45 * 9 = 1.35. The rails run from -2.9 to 1.5, so both
    // ends stick out a little past the last rung.
    for (int i = 0; i < 10; ++i) c.box(lightGrey, {0, 1.92f, -2.7f + 0.45f * i}, {0.6f, 0.05f, 0.06f});
    c.cylinder(darkMetal, {0, 1.72f, -2.2f}, 0.42f, 0.2f);
    // A part of its own, given with a point close to the breech of the barrel. The barrel is 1.0
    // long around z -2.55 and so lies mostly behind that point.
    c.part("waterCanon", {0, 2.15f, -2.2f}, [&] {  // looks back
        c.cylinder(metal, {0, 2.05f, -2.55f}, 0.13f, 1.0f, Axis::z, 8);
        c.box(red, {0, 1.86f, -2.15f}, {0.4f, 0.46f, 0.4f});
    });
    for (float x : {-0.5f, 0.5f}) c.box(sirenRed, {x, 1.9f, 2.1f}, {0.5f, 0.15f, 0.24f});
    // The kit still has the measures of an empty truck, whose tail is at 0.62. They are raised to
    // the 1.75 of the load before upgrades is called.
    c.s.roof = 1.75f, c.s.belt = 1.75f, c.s.tail = 1.75f;
    // The truck put its light bar at z 2.9 - 0.85 = 2.05, just where the siren boxes now stand;
    // this places it behind them.
    c.lightBar({0, 1.92f, 1.75f});
    c.upgrades();
    return c.finish();
}

Model endurance() {  // built for a day and a night of racing
    CarShape s{.length = 4.5f,
               .width = 1.86f,
               .sill = 0.12f,
               .nose = 0.36f,
               .bonnet = 0.56f,
               .belt = 0.66f,
               .tail = 0.68f,
               .roof = 1.0f,
               .screenFoot = 0.75f,
               .roofFront = 0.2f,
               .roofRear = -0.3f,
               .backFoot = -1.3f,
               .frontAxle = 1.4f,
               .rearAxle = -1.35f,
               .wheelRadius = 0.36f,
               .wheelWidth = 0.36f,
               .inset = 0.42f};
    // The saloon calls upgrades itself, since the details leave that switched on. What follows is
    // only dressing and must not ask for them again.
    CarKit c = saloon(s, {.front = Lights::slim, .rear = Lights::wide, .rims = Rims::disc});
    c.box(paint, {0, 0.66f, -1.2f}, {0.06f, 0.5f, 1.7f}).taper(1, 0.6f).lean(0, -0.3f);  // the fin
    c.box(white, {0, 1.05f, -2.1f}, {1.84f, 0.06f, 0.36f}).turn(0, -8);
    // The end plates carry the wing: they start at 0.5 and are 0.62 tall, so they reach 1.12, past
    // the wing at 1.05. At x 0.9 they also meet its tips at 0.92.
    c.box(paint, {0.9f, 0.5f, -2.05f}, {0.06f, 0.62f, 0.46f}).both();
    c.band(yellow, 0.2f, 0.1f, 0, 4.2f);
    return c.finish();
}

Model topdeck() {  // a double-decker
    CarKit c = bus(5.0f, 1.95f, {.front = Lights::round});
    // The upper deck stands on the bus roof at 1.95 and is 1.05 tall, which gives the 3.0 used for
    // the measures and the light bar below. Change one and the others must follow.
    c.box(paint, {0, 1.95f, 0}, {1.81f, 1.05f, 4.92f}).bevel(0.08f);
    // Each pane is a box through the whole deck and serves both sides. It is 1.83 wide against
    // 1.81, so the glass stands 0.01 proud of the wall; with equal widths the two faces would fall
    // together.
    for (int i = 0; i < 5; ++i) c.box(glass, {0, 2.22f, -1.9f + 0.95f * i}, {1.83f, 0.5f, 0.82f});
    // The same trick lengthwise: 4.94 against 4.92 makes the front and the rear window out of one
    // box.
    c.box(glass, {0, 2.22f, 0}, {1.5f, 0.5f, 4.94f});
    c.box(white, {0, 1.98f, 0}, {1.83f, 0.12f, 4.94f});
    c.box(black, {0, 1.72f, 2.36f}, {0.9f, 0.2f, 0.1f});
    c.s.roof = c.s.belt = c.s.tail = 3.0f;
    // The bus had set the bar at 1.99, which is now inside the upper deck.
    c.lightBar({0, 3.0f, 1.7f});
    c.upgrades();
    return c.finish();
}

Model mixer() {  // concrete
    CarKit c = truck(5.2f, 1.4f, 1.85f);
    c.box(paintSecond, {0, 0.6f, -0.8f}, {1.5f, 0.2f, 3.4f});
    // The drum is two cones set wide end to wide end. This one runs from z 0.55 back to -0.75, the
    // next from -0.75 to -2.25, turned by 180 so that it narrows towards the tail. The painted
    // ring at -0.75 covers the seam.
    c.cylinder(white, {0, 0.78f, -0.1f}, 0.72f, 1.3f, Axis::z, 12).taper(0.75f, 0.75f);
    c.cylinder(white, {0, 0.78f, -1.5f}, 0.72f, 1.5f, Axis::z, 12).turn(180).taper(0.45f, 0.45f);
    c.cylinder(paint, {0, 0.76f, -0.75f}, 0.74f, 0.34f, Axis::z, 12);
    c.box(paint, {0, 0.75f, -2.35f}, {0.9f, 0.6f, 0.1f});
    c.box(metal, {0, 0.9f, -2.5f}, {0.4f, 0.08f, 0.8f}).turn(0, -35);
    // The truck's own rear axle is at -2.6 + 0.95 = -1.65; this one goes 1.0 ahead of it.
    c.extraAxle(-0.65f);
    c.s.roof = 1.6f, c.s.belt = 1.6f, c.s.tail = 1.2f;
    c.upgrades();
    return c.finish();
}

Model crawler() {  // wheels before, tracks behind
    // Upgrades are switched off here because the canvas is not on yet; they are called at the end,
    // when the kit knows its height.
    CarKit c = wagon({.length = 4.4f,
                      .width = 1.8f,
                      .sill = 0.5f,
                      .nose = 0.95f,
                      .bonnet = 1.1f,
                      .belt = 1.12f,
                      .tail = 1.05f,
                      .roof = 1.75f,
                      .screenFoot = 0.7f,
                      .roofFront = 0.5f,
                      .roofRear = -0.45f,
                      .backFoot = -0.5f,
                      .frontAxle = 1.5f,
                      .rearAxle = -1.1f,
                      .wheelRadius = 0.44f,
                      .wheelWidth = 0.34f,
                      .inset = 0.1f,
                      .bed = 0.85f},
                     {{-0.3f, 0.5f}}, {.bumper = darkMetal, .upgrades = false});
    c.profile(black,
              {{-2.0f, 0.1f},
               {-2.2f, 0.35f},
               {-1.95f, 0.72f},
               {-0.3f, 0.72f},
               {-0.05f, 0.35f},
               {-0.25f, 0.02f},
               {-1.8f, 0.02f}},
              0.4f, 0.78f)
        .bevel(0.04f)
        .both();
    // Rollers 0.65 apart, the middle one at the rear axle's z of -1.1. They are set near the outer
    // face of the track so that they show.
    for (float z : {-1.75f, -1.1f, -0.45f}) c.disc(darkMetal, {0.96f, 0.34f, z}, 0.22f, 0.1f, 8).both();
    c.box(canvas, {0, 1.0f, -1.35f}, {1.5f, 0.7f, 1.6f}).taper(0.85f, 1).bevel(0.08f);
    c.cylinder(darkMetal, {0, 0.75f, 2.25f}, 0.16f, 0.9f, Axis::x, 8);
    // The canvas starts at 1.0 and is 0.7 tall, hence 1.7.
    c.s.belt = c.s.tail = 1.7f;
    c.upgrades();
    return c.finish();
}

}  // namespace

// The fields are filled by position, so two swapped numbers still compile. The drawing functions
// are handed over, not called. Flags come last and are left out where there are none; the two rows
// with trackless are the two whose models call hiddenWheels.
const std::vector<VehicleRow> epicVehicles = {
    {"Javelin", "sport", javelin, paintIndex(amber), sportsEngine, sports, 34, 1.98f, 1, 1900, 1300},
    {"Puddlejumper", "suv", puddlejumper, paintIndex(sky), lorryEngine, glider, 28, 1.5f, 0.8f, 2000, 1500,
     trackless | hovers},
    {"Apex", "sport", apex, paintIndex(scarlet), raceEngine, racing, 35, 1.65f, 1.15f, 1500, 900},
    {"Jingle", "casual", jingle, paintIndex(scarlet, rich), hoverEngine, glider, 28, 1.28f, 0.95f, 1900, 1200,
     trackless | ownGrip},
    {"Sideways", "sport", sideways, paintIndex(teal, full), sportsEngine, glider, 31, 4.8f, 0.85f, 1900, 3000, drifts},
    {"Ladderjack", "vanOrTruck", ladderjack, paintIndex(scarlet), lorryEngine, hauler, 28, 3.47f, 0.72f, 3800, 3800},
    {"Endurance", "sport", endurance, paintIndex(royal, full), raceEngine, racing, 34, 1.76f, 1.1f, 1900, 1100},
    {"Topdeck", "bus", topdeck, paintIndex(scarlet, rich), busEngine, coach, 25, 2.85f, 0.64f, 4200, 4400},
    {"Mixer", "vanOrTruck", mixer, paintIndex(tangerine), lorryEngine, hauler, 25, 3.43f, 0.66f, 4200, 4500},
    {"Crawler", "suv", crawler, paintIndex(lime, deep), tankEngine, scrambler, 26, 2.77f, 0.85f, 3200, 2600},
};

}  // namespace content
