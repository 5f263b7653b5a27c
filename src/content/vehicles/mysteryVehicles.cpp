/*
 * Builds vehicles out of things that mostly never were any, and lists them with their driving
 * values and the colours that they wear for the police. Many builders start from oddity(), which
 * supplies axles and wheels, and pile their shapes on top; others fill a CarKit themselves or
 * begin with saloon(). Those whose rollers or tracks are modelled by hand call hiddenWheels()
 * instead of showing wheels. Shapes are tied together by plain numbers: one often starts at the
 * height where another ends, so a change to one height has to be carried through its builder.
 * Colour slots matter twice, as the police lists in the table refer to them.
 */
#include <cmath>

#include "content/models/palette.h"
#include "content/vehicles/families.h"
#include "content/vehicles/vehicleRow.h"

namespace content {

namespace {

/// A frame on four wheels for things that never had an engine. Struts reach up to what stands higher than the axles.
CarKit oddity(float length, float width, float wheelRadius = 0.3f, Rims rims = Rims::plain, float underside = 0) {
    // Puts the axles 0.65 inside both ends: a length of 3.5 gives 1.1 and -1.1. Builders below
    // repeat the result as a number, so changing this rule would part their shapes from the
    // wheels.
    float axle = length / 2 - 0.65f;
    CarKit c({.length = length,
              .width = width,
              .sill = 0.2f,
              .nose = 0.6f,
              .bonnet = 0.7f,
              .belt = 0.7f,
              .tail = 0.7f,
              .roof = 1.2f,
              .screenFoot = 0.5f,
              .backFoot = 0.5f,
              .frontAxle = axle,
              .rearAxle = -axle,
              .wheelRadius = wheelRadius});
    for (float z : {axle, -axle}) {
        c.box(darkMetal, {0, wheelRadius - 0.06f, z}, {width - 0.2f, 0.1f, 0.12f});
        // The strut rises from the axle's height to 0.03 above the underside, so that it ends
        // inside the load. For the trolley that is 0.55 - 0.24 + 0.03 = 0.34. An underside that is
        // given must lie above the wheel radius, or the height shrinks to nothing; 0 means no
        // struts.
        if (underside > 0) c.box(darkMetal, {0, wheelRadius, z}, {0.3f, underside - wheelRadius + 0.03f, 0.14f});
    }
    // The wheels are made here, from the radius passed in. Changing c.s in a builder afterwards
    // comes too late for them.
    c.wheels(rims);
    return c;
}

// The tub is a solid block, and the rim round its edge makes it look hollow, with the water lying
// lower between the sides.
Model bathtime() {
    CarKit c = oddity(3.5f, 1.8f, 0.28f, Rims::chrome);
    c.profile(paint, {{-1.5f, 1.08f}, {-1.2f, 0.4f}, {1.1f, 0.4f}, {1.6f, 1.08f}}, 1.46f).bevel(0.12f);
    for (float x : {-0.76f, 0.76f}) c.box(white, {x, 1.02f, 0.02f}, {0.24f, 0.18f, 3.2f}).bevel(0.08f);  // the rim
    for (float z : {-1.58f, 1.62f}) c.box(white, {0, 1.02f, z}, {1.76f, 0.18f, 0.26f}).bevel(0.08f);
    // The water ends at 1.1 and the rim at 1.2, so it seems to stand inside. It is 1.34 wide
    // between sides that are 1.28 apart, so it reaches 0.03 into each and leaves no slit.
    c.box(water, {0, 1.04f, 0.02f}, {1.34f, 0.06f, 3.0f});
    // The sine scatters the foam sideways within 0.4 of the middle while z moves on evenly: 0,
    // 0.27, -0.4 for the first three. No random numbers are involved, so the tub looks the same
    // whenever it is built.
    for (int i = 0; i < 7; ++i)
        c.ball(white, {std::sin(i * 2.4f) * 0.4f, 0.96f, -1.25f + 0.14f * i}, {0.5f, 0.42f, 0.5f}, 6);
    c.ball(yellow, {0, 1.02f, 0.72f}, {0.86f, 0.62f, 1.1f}, 8);  // the duck is the captain
    c.box(yellow, {0, 1.34f, 0.24f}, {0.36f, 0.2f, 0.34f}).turn(0, 35).taper(0.6f, 0.4f);
    c.ball(yellow, {0, 1.42f, 1.0f}, {0.58f, 0.58f, 0.58f}, 8);
    c.box(orange, {0, 1.58f, 1.34f}, {0.3f, 0.1f, 0.26f});
    c.ball(black, {0.2f, 1.72f, 1.17f}, {0.12f, 0.14f, 0.12f}, 5).both();
    c.cylinder(chrome, {0.6f, 1.1f, -1.56f}, 0.05f, 1.5f, Axis::y, 6);  // and there is a shower
    c.box(chrome, {0.36f, 2.54f, -1.4f}, {0.56f, 0.07f, 0.08f}).turn(30);
    c.cylinder(chrome, {0.12f, 2.4f, -1.25f}, 0.2f, 0.12f, Axis::y, 8);
    c.rider({0, 0.95f, -0.5f});
    c.noDoors(0);
    // Rests on the front rim, whose top is 1.02 + 0.18 = 1.2.
    c.lightBar({0, 1.2f, 1.62f});
    return c.finish();
}

// The basket is made of single bars, so one can see through it. The chosen paint goes on the
// handle.
Model checkout() {  // a shopping trolley
    CarKit c = oddity(3.0f, 1.6f, 0.24f, Rims::plain, 0.55f);
    for (float y : {0.6f, 0.85f, 1.1f, 1.35f}) {
        // The basket widens upwards: nothing is added at 0.6, and 0.19 on each side at 1.35. Sides
        // and ends use the same value, so the bars keep meeting at the corners.
        float grow = (y - 0.6f) * 0.25f;
        c.box(chrome, {0.62f + grow, y, 0.1f}, {0.05f, 0.05f, 2.45f + grow * 2}).both();
        for (float end : {1.3f + grow, -1.1f - grow}) c.box(chrome, {0, y, end}, {1.3f + 2 * grow, 0.05f, 0.05f});
    }
    // The uprights lean outwards to follow the widening sides.
    for (int i = 0; i < 8; ++i)
        c.box(chrome, {0.62f, 0.6f, -1.0f + 0.31f * i}, {0.04f, 0.8f, 0.04f}).lean(0.18f, 0).both();
    // The floor lies at the underside of 0.55 that was passed to oddity(), which is where the
    // struts end. It is 0.07 thick, so the shopping stands at 0.62.
    c.box(metal, {0, 0.55f, 0.1f}, {1.3f, 0.07f, 2.4f});
    c.box(paint, {0, 1.5f, -1.5f}, {1.6f, 0.12f, 0.12f});
    c.box(chrome, {0.7f, 1.2f, -1.22f}, {0.07f, 0.36f, 0.07f}).lean(0, -0.25f).both();
    c.box(beige, {0.25f, 0.62f, 0.8f}, {0.5f, 0.9f, 0.4f});
    c.cylinder(green, {-0.3f, 0.62f, 0.9f}, 0.18f, 0.9f);
    c.box(red, {-0.3f, 0.62f, 0.35f}, {0.5f, 0.6f, 0.4f});
    c.ball(orange, {0.3f, 0.7f, 0.35f}, {0.5f, 0.5f, 0.5f});
    c.rider({0, 0.61f, -0.6f});
    c.noDoors(0);
    c.lightBar({0, 1.62f, -1.5f});
    return c.finish();
}

// The roller and the rear discs are the visible wheels. The kit's own are hidden, so its wheel
// radius need not match the 0.68 seen here.
Model flattener() {  // a steamroller
    CarKit c({.length = 4.2f,
              .width = 1.9f,
              .sill = 0.4f,
              .nose = 1.0f,
              .bonnet = 1.1f,
              .belt = 1.1f,
              .tail = 1.1f,
              .roof = 2.1f,
              .screenFoot = -0.2f,
              .backFoot = -1.5f,
              .frontAxle = 1.4f,
              .rearAxle = -1.2f,
              .wheelRadius = 0.6f});
    // A cylinder's y is its lowest point, so the roller touches the ground at 0. The hub has the
    // same axis, 0.34 + 0.34 = 0.68, and is 0.04 longer, so that it shows at both ends.
    c.cylinder(metal, {0, 0, 1.4f}, 0.68f, 1.7f, Axis::x, 18);
    c.cylinder(darkMetal, {0, 0.34f, 1.4f}, 0.34f, 1.74f, Axis::x, 10);
    c.box(paint, {0.93f, 0.6f, 1.0f}, {0.1f, 0.2f, 1.2f}).both();
    c.box(paint, {0, 0.6f, -0.1f}, {1.3f, 0.7f, 2.6f}).bevel(0.06f);
    // A disc is placed by its centre, unlike the cylinders: with y equal to its radius it stands
    // on the ground.
    c.disc(metal, {0.78f, 0.68f, -1.2f}, 0.68f, 0.4f, 16).both();
    c.cylinder(black, {0, 1.25f, 0.75f}, 0.14f, 1.0f);
    c.cylinder(gold, {0, 2.2f, 0.75f}, 0.2f, 0.14f);
    // The posts end at 2.2, inside the canopy that begins at 2.15.
    for (float z : {-0.1f, -1.4f}) c.box(black, {0.6f, 1.25f, z}, {0.07f, 0.95f, 0.07f}).both();
    c.box(paintDark, {0, 2.15f, -0.7f}, {1.6f, 0.1f, 1.9f}).bevel(0.04f);
    c.rider({0, 1.25f, -0.9f});
    c.hiddenWheels();
    c.noDoors(-0.7f);
    c.lightBar({0, 2.25f, -0.7f});
    return c.finish();
}

// One outline makes the whole fruit: along the belly from tail to nose, then back along the top.
Model bananaSplit() {
    // The axles lie at 1.35, where the belly has risen to about 0.61. Struts made for 0.62
    // therefore end inside the fruit.
    CarKit c = oddity(4.0f, 1.7f, 0.34f, Rims::disc, 0.62f);
    c.profile(yellow,
              {{-2.0f, 1.35f},
               {-1.7f, 0.75f},
               {-0.8f, 0.38f},
               {0.8f, 0.38f},
               {1.7f, 0.75f},
               {2.05f, 1.4f},
               {1.75f, 1.35f},
               {0.9f, 0.98f},
               {-0.9f, 0.98f},
               {-1.75f, 1.42f}},
              1.0f)
        .bevel(0.12f);
    c.box(brown, {0, 1.25f, 2.0f}, {0.24f, 0.34f, 0.2f}).lean(0, 0.1f);
    c.box(brown, {0, 1.28f, -1.95f}, {0.3f, 0.14f, 0.2f});
    c.box(black, {0, 0.95f, -0.1f}, {0.6f, 0.06f, 1.1f});
    c.box(glassLight, {0, 0.95f, 0.5f}, {0.7f, 0.34f, 0.04f}).lean(0, -0.15f);
    c.rider({0, 0.72f, -0.2f});
    c.noDoors(0);
    c.lightBar({0, 1.28f, 0.35f});
    return c.finish();
}

// Two stretched balls make the body. There is no rider; a glass canopy sits on the back instead.
Model finley() {  // a shark
    CarKit c = oddity(4.4f, 1.8f, 0.36f, Rims::plain, 0.8f);
    c.ball(paint, {0, 0.42f, 0.2f}, {1.5f, 1.06f, 4.3f}, 10);
    // The white ball is narrower but hangs 0.14 lower than the painted one, so it comes out
    // underneath as a belly and stays hidden above.
    c.ball(white, {0, 0.28f, 0.45f}, {1.3f, 0.8f, 3.5f}, 10);
    c.profile(paint, {{-0.75f, 1.2f}, {0.55f, 1.3f}, {-0.5f, 2.15f}, {-0.85f, 2.1f}}, 0.2f);  // what swimmers see first
    c.profile(paint, {{-1.5f, 0.85f}, {-2.6f, 1.95f}, {-2.15f, 0.95f}, {-2.45f, 0.3f}, {-1.6f, 0.75f}}, 0.2f);
    c.box(paint, {0, 0.62f, 0.5f}, {1.9f, 0.12f, 0.5f});  // breast fins that point backwards
    c.box(paint, {1.05f, 0.63f, 0.26f}, {0.6f, 0.1f, 0.36f}).turn(38).both();
    c.box(paint, {0.4f, 0.72f, -1.3f}, {0.6f, 0.09f, 0.3f}).turn(35).both();
    c.ball(white, {0.5f, 0.98f, 1.3f}, {0.26f, 0.28f, 0.32f}).both();
    c.ball(black, {0.58f, 1.05f, 1.36f}, {0.16f, 0.17f, 0.18f}).both();
    c.box(red, {0, 0.5f, 1.75f}, {0.76f, 0.22f, 0.5f}).bevel(0.05f);
    // Five teeth, 0.16 apart and 0.15 wide, so a thin gap stays between them. The taper takes the
    // width to nothing and keeps the depth, which makes them pointed when seen from the front.
    for (int i = 0; i < 5; ++i) c.box(white, {-0.32f + 0.16f * i, 0.56f, 2.0f}, {0.15f, 0.2f, 0.08f}).taper(0, 1);
    c.box(glass, {0, 1.2f, 0.72f}, {0.8f, 0.3f, 0.8f}).taper(0.7f, 0.5f);
    c.noDoors(0.2f);
    c.lightBar({0, 1.48f, 0.72f});
    return c.finish();
}

Model kickflip() {  // a skateboard
    CarKit c = oddity(4.2f, 1.5f, 0.27f, Rims::disc);
    c.profile(wood,
              {{-2.3f, 0.95f},
               {-1.6f, 0.6f},
               {1.6f, 0.6f},
               {2.3f, 0.95f},
               {2.3f, 1.03f},
               {1.6f, 0.7f},
               {-1.6f, 0.7f},
               {-2.3f, 1.03f}},
              1.3f);
    // The grip reaches from 0.69 to 0.72 and the wood ends at 0.7, so the black lies above the
    // deck and does not share a surface with it, which would flicker. The rider stands at the same
    // 0.72.
    c.box(black, {0, 0.69f, 0}, {1.26f, 0.03f, 3.2f});
    c.profile(paint, {{-0.9f, 0.715f}, {0.2f, 0.73f}, {-0.1f, 0.73f}, {0.9f, 0.73f}, {0.9f, 0.72f}}, 0.5f);
    // These mounts sit at 1.45, the axle position that oddity() works out from 4.2, and reach 0.02
    // into the deck.
    c.box(metal, {0, 0.28f, 1.45f}, {0.5f, 0.34f, 0.4f}).taper(1.2f, 1.2f);
    c.box(metal, {0, 0.28f, -1.45f}, {0.5f, 0.34f, 0.4f}).taper(1.2f, 1.2f);
    c.rider({0, 0.72f, 0});
    c.noDoors(0);
    c.lightBar({0, 0.72f, 1.2f});
    return c.finish();
}

Model scurvy() {  // a pirate ship
    CarKit c = oddity(4.6f, 1.9f, 0.38f, Rims::spokes, 0.5f);
    // The bow is a square turned by 45 degrees. Its side is 0.707 of the width, so its diagonal
    // equals the width and its corners meet the flanks. Its centre is where the straight part
    // ends, -0.35 + 1.45 = 1.1; a hull 1.4 wide comes to a point at 1.8.
    const auto planks = [&](int slot, float foot, float height, float width) {  // a hull with a pointed bow
        c.box(slot, {0, foot, -0.35f}, {width, height, 2.9f});
        c.box(slot, {0, foot, 1.1f}, {width * 0.707f, height, width * 0.707f}).turn(45);
    };
    // The layers overlap in height so that no slit opens between them: the first ends at 0.85 and
    // the second starts at 0.82. The last one ends at 1.2, just above the rail's 1.18, and shows
    // as the deck.
    planks(wood, 0.45f, 0.4f, 1.4f);
    planks(paint, 0.82f, 0.22f, 1.64f);
    planks(wood, 1.02f, 0.16f, 1.7f);
    planks(beige, 1.13f, 0.07f, 1.44f);
    c.box(wood, {0, 1.1f, -1.6f}, {1.76f, 0.62f, 0.95f}).bevel(0.05f);  // the captain's cabin
    c.box(paint, {0, 1.7f, -1.6f}, {1.84f, 0.08f, 1.0f});
    for (float x : {-0.5f, 0.0f, 0.5f}) c.box(gold, {x, 1.25f, -2.08f}, {0.3f, 0.34f, 0.05f});
    c.cylinder(darkWood, {0, 1.1f, 0.15f}, 0.08f, 2.5f, Axis::y, 6);
    c.cylinder(darkWood, {0, 3.1f, 0.15f}, 0.26f, 0.2f, Axis::y, 8);
    c.profile(white,  // the wind fills its sail
              {{0.22f, 1.5f},
               {0.66f, 1.7f},
               {0.84f, 2.2f},
               {0.62f, 2.7f},
               {0.22f, 2.9f},
               {0.5f, 2.62f},
               {0.7f, 2.2f},
               {0.54f, 1.76f}},
              2.1f);
    // Halfway up, the sail reaches from z = 0.7 to 0.84, so these two depths lie just behind and
    // just before it. The eyes are 0.02 thicker than the black and stand out on both faces.
    for (float z : {0.66f, 0.86f}) {  // a skull on both sides of it
        c.box(black, {0, 2.02f, z}, {0.7f, 0.36f, 0.05f}).bevel(0.02f);
        c.box(black, {0, 1.88f, z}, {0.4f, 0.16f, 0.05f});
        c.box(white, {0.16f, 2.12f, z}, {0.16f, 0.15f, 0.07f}).both();
    }
    c.box(darkWood, {0, 2.86f, 0.2f}, {2.2f, 0.09f, 0.09f});
    c.box(black, {0, 3.4f, -0.25f}, {0.05f, 0.46f, 0.8f});
    c.pipe(darkWood, {0, 1.25f, 2.1f}, 0.06f, 1.2f).turn(0, -12);
    for (float z : {-0.75f, -0.1f, 0.55f}) c.disc(black, {0.85f, 0.93f, z}, 0.12f, 0.34f, 8).both();
    c.rider({0, 1.76f, -1.6f});
    c.marker("bottles", {0, 2.2f, -1.9f});
    c.noDoors(0);
    // On top of the crow's nest, 3.1 + 0.2 = 3.3.
    c.lightBar({0, 3.3f, 0.15f});
    return c.finish();
}

// An ordinary saloon comes first, with its upgrades switched off in the options; head and arms are
// then laid on the finished car.
Model boltface() {  // the robot car: it never quite finished changing
    CarKit c = saloon({.length = 3.8f,
                       .width = 1.7f,
                       .sill = 0.3f,
                       .nose = 0.75f,
                       .bonnet = 0.88f,
                       .belt = 0.9f,
                       .tail = 0.9f,
                       .roof = 1.3f,
                       .screenFoot = 0.55f,
                       .roofFront = 0.1f,
                       .roofRear = -0.7f,
                       .backFoot = -1.1f},
                      {.front = Lights::square, .rims = Rims::spokes, .bumper = metal, .upgrades = false});
    c.box(metal, {0, 1.36f, -0.3f}, {0.3f, 0.14f, 0.3f});
    c.box(paint, {0, 1.48f, -0.3f}, {0.7f, 0.5f, 0.56f}).bevel(0.07f);  // the head
    // The face of the head lies at z = -0.02, so eyes and mouth are half sunk into it and stick
    // out by 0.035.
    c.box(lamp, {0.17f, 1.72f, -0.01f}, {0.18f, 0.12f, 0.05f}).both();
    c.box(black, {0, 1.54f, -0.01f}, {0.4f, 0.08f, 0.05f});
    c.box(metal, {0.4f, 1.62f, -0.3f}, {0.1f, 0.2f, 0.2f}).both();
    c.cylinder(red, {0, 1.98f, -0.3f}, 0.04f, 0.24f, Axis::y, 6);
    // Shoulder, arm and fist overlap along z, the shoulder ending at 0.45 where the arm has begun
    // at 0.4, so that each arm looks like one piece.
    c.box(metal, {0.98f, 0.75f, 0.3f}, {0.24f, 0.26f, 0.3f}).bevel(0.04f).both();  // arms along its sides
    c.box(paintDark, {1.0f, 0.62f, 0.85f}, {0.2f, 0.22f, 0.9f}).both();
    c.box(metal, {1.0f, 0.56f, 1.42f}, {0.26f, 0.32f, 0.28f}).bevel(0.05f).both();
    c.lightBar({0, 1.98f, -0.3f});
    return c.finish();
}

// The sofa is shorter than its wheelbase asks for, so a long plank below it joins the axles and
// carries the lamp behind the back.
Model loveseat() {  // a sofa
    CarKit c = oddity(2.9f, 1.9f, 0.26f);
    c.box(paint, {0, 0.4f, 0}, {1.8f, 0.4f, 1.6f}).bevel(0.08f);
    c.box(paint, {0, 0.6f, -0.7f}, {1.8f, 0.95f, 0.4f}).bevel(0.12f).lean(0, -0.12f);
    c.box(paint, {0.82f, 0.6f, 0.05f}, {0.3f, 0.55f, 1.5f}).bevel(0.1f).both();
    c.box(paintDark, {0.34f, 0.78f, 0.12f}, {0.64f, 0.2f, 1.25f}).bevel(0.06f).both();
    c.box(yellow, {0.4f, 0.96f, -0.35f}, {0.46f, 0.44f, 0.16f}).bevel(0.06f).turn(0, -15, 10);
    c.box(wood, {0, 0.34f, 0.1f}, {1.3f, 0.08f, 2.9f});
    c.cylinder(wood, {0.5f, 0.4f, -1.15f}, 0.05f, 1.5f, Axis::y, 6);
    c.cylinder(lamp, {0.5f, 1.85f, -1.15f}, 0.3f, 0.36f).taper(0.6f, 0.6f);
    // The rider sits over the left cushion, whose centre is also 0.34 from the middle, and leaves
    // the other seat free.
    c.rider({-0.34f, 0.95f, 0});
    c.noDoors(0);
    c.lightBar({0, 1.54f, -0.82f});
    return c.finish();
}

Model midnight() {  // a pumpkin
    CarKit c = oddity(3.2f, 1.8f, 0.4f, Rims::spokes);
    // 1.9 long, which is just the distance between the axles at 0.95 and -0.95.
    c.box(darkMetal, {0, 0.34f, 0}, {0.3f, 0.1f, 1.9f});
    // Four flattened balls through one centre, at 0, 45, 90 and 135 degrees. Each sticks out at
    // two opposite sides, so four of them give eight ribs.
    for (int i = 0; i < 4; ++i) c.ball(paint, {0, 0.4f, 0}, {1.9f, 1.4f, 0.95f}, 10).turn(45.0f * i);
    c.cylinder(leafDark, {0, 1.8f, 0}, 0.13f, 0.34f, Axis::y, 6).lean(0.1f, 0.1f);
    c.box(leaf, {0.2f, 1.82f, 0}, {0.5f, 0.05f, 0.3f}).turn(30, 0, -12);
    // The taper closes the width at the top and keeps the depth, which cuts triangular eyes. They
    // start inside the ribs and show where they come through.
    c.box(lamp, {0.26f, 1.15f, 0.75f}, {0.28f, 0.26f, 0.3f}).taper(0, 1).both();
    c.box(lamp, {0, 0.78f, 0.8f}, {0.7f, 0.14f, 0.3f});
    c.noDoors(0);
    c.lightBar({0, 1.74f, 0.32f});
    return c.finish();
}

// The body is a hand-made outline, yet the shape still has to be right: lights() is given no
// positions and depends on it.
Model bumpkin() {  // from the fair: slides as it pleases
    CarKit c({.length = 2.8f,
              .width = 1.8f,
              .sill = 0.16f,
              .nose = 0.62f,
              .bonnet = 0.74f,
              .belt = 0.78f,
              .tail = 0.95f,
              .roof = 1.0f,
              .screenFoot = 0.3f,
              .backFoot = 0.2f,
              .frontAxle = 0.8f,
              .rearAxle = -0.8f,
              .wheelRadius = 0.22f});
    // The bevel is half of the height of 0.26, so the rubber ring has a round edge.
    c.box(black, {0, 0.14f, 0}, {1.85f, 0.26f, 2.9f}).bevel(0.13f);
    // From the back this goes up over the seat, down to the floor at 0.6, up to the dash and down
    // the nose. The rider sits at that floor height, in the dip between -0.65 and 0.2.
    c.profile(paint,
              {{-1.38f, 0.3f},
               {-1.38f, 1.0f},
               {-0.8f, 1.0f},
               {-0.65f, 0.6f},
               {0.2f, 0.6f},
               {0.35f, 0.82f},
               {1.1f, 0.66f},
               {1.3f, 0.3f}},
              1.5f)
        .bevel(0.08f);
    c.box(yellow, {0, 0.4f, 0.3f}, {1.52f, 0.08f, 1.7f});
    c.cylinder(chrome, {0, 0.95f, -1.1f}, 0.035f, 1.5f, Axis::y, 6);
    c.box(chrome, {0, 2.42f, -1.0f}, {0.1f, 0.05f, 0.34f});
    c.ball(lamp, {0, 2.46f, -0.85f}, {0.14f, 0.14f, 0.14f}, 6);
    c.lights(Lights::round, Lights::round);
    c.steeringWheel({0, 0.92f, 0.15f});
    c.rider({0, 0.6f, -0.35f});
    c.hiddenWheels();
    c.noDoors(0);
    c.lightBar({0, 1.0f, -1.1f});
    return c.finish();
}

// Hull and tracks are fixed, the turret is one part and the gun another inside it. What must
// follow the turret has to be added within its lambda.
Model rumble() {  // a tank
    CarKit c({.length = 4.4f,
              .width = 2.0f,
              .sill = 0.5f,
              .nose = 0.8f,
              .bonnet = 0.95f,
              .belt = 0.95f,
              .tail = 0.95f,
              .roof = 1.6f,
              .screenFoot = 1.2f,
              .backFoot = -1.8f,
              .frontAxle = 1.3f,
              .rearAxle = -1.3f,
              .wheelRadius = 0.36f,
              .wheelWidth = 0.4f});
    // The outline of one track, 0.46 wide and 0.78 from the middle; both() makes the other one.
    c.profile(black, {{-1.9f, 0.04f}, {1.6f, 0.04f}, {2.15f, 0.5f}, {2.0f, 0.78f}, {-2.05f, 0.78f}, {-2.2f, 0.5f}},
              0.46f, 0.78f)
        .bevel(0.03f)
        .both();
    for (int i = 0; i < 5; ++i) c.disc(darkMetal, {1.0f, 0.36f, -1.5f + 0.72f * i}, 0.26f, 0.08f, 8).both();
    c.profile(paint, {{-2.1f, 0.45f}, {-2.2f, 0.85f}, {-1.9f, 1.0f}, {1.2f, 1.0f}, {2.1f, 0.7f}, {1.8f, 0.45f}}, 1.2f)
        .bevel(0.05f);
    c.box(paintDark, {0.78f, 0.78f, -0.1f}, {0.54f, 0.07f, 4.1f}).both();
    // Turns about a point at the foot of the turret. The light bar is added inside and turns
    // along; the coordinates remain those of the whole tank.
    c.part("pivot", {0, 1.0f, -0.2f}, [&] {
        c.box(paint, {0, 1.0f, -0.3f}, {1.3f, 0.5f, 1.6f}).taper(0.75f, 0.75f).bevel(0.06f);
        c.cylinder(paintDark, {0.25f, 1.48f, -0.5f}, 0.24f, 0.12f);
        c.lightBar({0, 1.5f, 0.05f});
        // Nested in the turret, so it follows the aim and can still slide back by itself. The
        // muzzle marker belongs to it and stays 0.05 ahead of the barrel's end at 2.3.
        c.part("gun", {0, 1.26f, 0.4f}, [&] {  // recoils
            c.pipe(paint, {0, 1.26f, 1.2f}, 0.09f, 1.9f, 8);
            c.pipe(darkMetal, {0, 1.26f, 2.15f}, 0.13f, 0.3f, 8);
            c.marker("muzzle", {0, 1.26f, 2.35f});
        });
    });
    // Two markers share this name, one for each pipe, so whoever looks it up must expect more than
    // one.
    for (float x : {-0.4f, 0.4f}) c.marker("exhaust", {x, 0.9f, -2.2f});
    c.cylinder(headlight, {0.45f, 0.75f, 2.0f}, 0.09f, 0.08f, Axis::z, 8).both();
    c.hiddenWheels();
    c.noDoors(0);
    return c.finish();
}

// Open all round: the chassis lies at the struts' underside of 0.6, and the seats come from
// openSeats(), without a rider() call here.
Model smallStep() {  // a moon rover
    CarKit c = oddity(3.8f, 1.8f, 0.46f, Rims::spokes, 0.6f);
    c.box(metal, {0, 0.6f, 0}, {1.2f, 0.16f, 3.0f});
    c.box(gold, {0, 0.75f, -1.1f}, {1.1f, 0.5f, 0.7f}).bevel(0.05f);
    c.box(gold, {0, 0.75f, 1.2f}, {0.8f, 0.3f, 0.5f});
    c.openSeats(-0.1f, 0.72f);
    c.cylinder(white, {0.35f, 0.95f, 1.3f}, 0.03f, 0.9f, Axis::y, 5);
    // The taper of 5 widens the radius from 0.1 to 0.5 at the top and so turns a short cylinder
    // into a dish. It starts at 1.8, below the end of the mast at 1.85.
    c.cylinder(white, {0.35f, 1.8f, 1.3f}, 0.1f, 0.22f, Axis::y, 12).taper(5, 5);
    c.box(blue, {0, 1.4f, -1.5f}, {1.7f, 0.05f, 0.8f}).turn(0, 25);
    c.box(white, {0, 1.1f, -1.45f}, {0.06f, 0.3f, 0.06f});
    // The mudguards lie at 0.92, twice the wheel radius of 0.46, and over the axles at 1.25. A new
    // radius or length must be carried over to both lines.
    c.box(paint, {0.78f, 0.92f, 1.25f}, {0.4f, 0.05f, 1.0f}).both();
    c.box(paint, {0.78f, 0.92f, -1.25f}, {0.4f, 0.05f, 1.0f}).both();
    c.lightBar({0, 1.25f, -0.85f});
    return c.finish();
}

Model teatime() {  // a cup on its saucer
    CarKit c = oddity(3.0f, 1.8f, 0.22f);
    c.cylinder(white, {0, 0.3f, 0}, 0.95f, 0.1f, Axis::y, 16).taper(1.25f, 1.25f);
    // The taper opens the cup from 0.55 at its foot to about 0.8 at 1.2, just inside the white rim
    // of 0.81.
    c.cylinder(paint, {0, 0.4f, 0}, 0.55f, 0.8f, Axis::y, 14).taper(1.45f, 1.45f);
    c.cylinder(white, {0, 1.14f, 0}, 0.81f, 0.08f, Axis::y, 14);
    c.cylinder(brown, {0, 1.2f, 0}, 0.72f, 0.04f, Axis::y, 14);
    // The handle is a single outline that runs out round its outer edge and comes back along the
    // inner one, which leaves the hole for a finger.
    c.profile(paint,
              {{-0.6f, 1.0f},
               {-1.2f, 1.05f},
               {-1.3f, 0.75f},
               {-0.95f, 0.5f},
               {-0.6f, 0.55f},
               {-0.6f, 0.65f},
               {-0.9f, 0.62f},
               {-1.15f, 0.8f},
               {-1.1f, 0.93f},
               {-0.6f, 0.9f}},
              0.14f);
    // The band has to follow the slope of the cup: at these heights the wall measures about 0.66
    // to 0.68, the band 0.67 to 0.69. It stands out by 0.01; changing the cup's taper could
    // swallow it.
    c.cylinder(gold, {0, 0.75f, 0}, 0.67f, 0.08f, Axis::y, 14).taper(1.03f, 1.03f);
    c.box(chrome, {0.45f, 1.15f, 0.35f}, {0.06f, 0.7f, 0.1f}).lean(0.2f, 0.15f);
    c.rider({0, 0.95f, 0});
    c.noDoors(0);
    c.lightBar({0, 1.22f, 0.62f});
    return c.finish();
}

// The tracks and hull are made by hand, but the cab comes from cabin() and so takes its
// measurements from the shape above.
Model demolisher() {  // a bulldozer with a ball of its own
    CarKit c({.length = 4.4f,
              .width = 1.9f,
              .sill = 0.5f,
              .nose = 1.0f,
              .bonnet = 1.1f,
              .belt = 1.1f,
              .tail = 1.1f,
              .roof = 2.0f,
              .screenFoot = 0.2f,
              .roofFront = 0.1f,
              .roofRear = -0.9f,
              .backFoot = -1.0f,
              .frontAxle = 1.2f,
              .rearAxle = -1.2f,
              .wheelRadius = 0.36f,
              .wheelWidth = 0.4f,
              .inset = 0.3f});
    c.profile(black, {{-1.7f, 0.04f}, {1.3f, 0.04f}, {1.7f, 0.4f}, {1.3f, 0.8f}, {-1.7f, 0.8f}, {-2.0f, 0.4f}}, 0.42f,
              0.72f)
        .bevel(0.05f)
        .both();
    for (int i = 0; i < 4; ++i) c.disc(yellow, {0.92f, 0.4f, -1.3f + 0.8f * i}, 0.24f, 0.08f, 8).both();
    c.box(paint, {0, 0.5f, 0.7f}, {0.95f, 0.65f, 1.4f}).bevel(0.06f);
    c.box(paint, {0, 0.5f, -0.9f}, {1.1f, 0.65f, 1.6f}).bevel(0.06f);
    c.cabin();
    c.profile(metal, {{1.95f, 0.04f}, {2.3f, 0.02f}, {2.1f, 0.5f}, {2.2f, 1.1f}, {2.05f, 1.1f}, {1.9f, 0.5f}}, 2.1f);
    c.box(yellow, {0.93f, 0.35f, 1.3f}, {0.1f, 0.16f, 1.5f}).both();
    // The jib leans back over the tail. Jib and rope both reach 3.0, and the rope's lower end at
    // 1.9 is sunk into the ball, whose top is at 2.0, so the three hang together.
    c.box(yellow, {0, 1.1f, -1.5f}, {0.2f, 1.9f, 0.2f}).lean(0, -0.5f);
    c.box(black, {0, 1.9f, -2.05f}, {0.04f, 1.1f, 0.04f});
    c.ball(darkMetal, {0, 1.2f, -2.05f}, {0.8f, 0.8f, 0.8f}, 9);
    c.cylinder(black, {0.3f, 1.1f, 0.9f}, 0.06f, 0.6f, Axis::y, 6);
    c.hiddenWheels();
    c.noDoors(-0.3f);
    c.lightBar({0, 2.05f, -0.4f});
    return c.finish();
}

// The police's: each row ends with what changes when they drive it in a match.
constexpr platform::Colour patrol = rgb(0x3258DC), navy = rgb(0x18286E), cap = rgb(0xF4F6F8), star = rgb(0xF5C443);

}  // namespace

// The fields go by position, so rows without a special trait still need the 0 before their police
// colours. Traits are combined with |, as the last row does. A pair names a slot and its new
// colour, and it only shows if the builder uses that slot: Bathtime turns the yellow duck navy and
// its orange beak to star. None of the lists names the paint slot. When a builder's slots change,
// its row here has to be looked at again.
const std::vector<VehicleRow> mysteryVehicles = {
    {"Bathtime", "casual", bathtime, paintIndex(sky), kartEngine, skittish, 27, 1.19f, 0.9f, 2400, 1200, 0,
     SlotColours{{yellow, navy}, {orange, star}}},
    {"Checkout", "sport", checkout, paintIndex(scarlet), electricEngine, skittish, 29, 0.91f, 0.95f, 2000, 700, 0,
     SlotColours{{chrome, patrol}, {metal, navy}, {beige, cap}, {green, navy}, {red, patrol}, {orange, star}}},
    {"Flattener", "vanOrTruck", flattener, paintIndex(leafGreen, rich), tankEngine, tractor, 22, 6.4f, 0.85f, 6000,
     6000, rams, SlotColours{{metal, cap}, {darkMetal, navy}, {gold, star}}},
    {"Banana Split", "casual", bananaSplit, paintIndex(lemon), kartEngine, skittish, 31, 1.46f, 0.92f, 2400, 1200, 0,
     SlotColours{{yellow, patrol}, {brown, cap}}},
    {"Finley", "sport", finley, paintIndex(sky, rich), sportsEngine, sports, 34, 2.06f, 1, 3000, 1500, 0,
     SlotColours{{glass, navy}, {red, navy}}},
    {"Kickflip", "sport", kickflip, paintIndex(magenta), electricEngine, nimble, 32, 0.91f, 1.1f, 2000, 600, 0,
     SlotColours{{wood, cap}, {black, navy}}},
    {"Scurvy", "vanOrTruck", scurvy, paintIndex(scarlet), lorryEngine, cruiser, 28, 2.29f, 0.8f, 4000, 2500, 0,
     SlotColours{{wood, cap}, {darkWood, navy}, {beige, patrol}, {gold, star}}},
    {"Boltface", "sport", boltface, paintIndex(royal), electricEngine, sports, 35, 2.32f, 1, 4000, 1600, lostRobot,
     SlotColours{{metal, cap}, {black, navy}}},
    {"Loveseat", "casual", loveseat, paintIndex(scarlet, deep), oldEngine, cruiser, 27, 1.1f, 0.85f, 2400, 1200, 0,
     SlotColours{{wood, cap}, {yellow, star}, {lamp, cap}}},
    {"Midnight", "casual", midnight, paintIndex(tangerine), hoverEngine, scrambler, 31, 1.6f, 0.92f, 2800, 1400, 0,
     SlotColours{{leafDark, navy}, {leaf, cap}}},
    {"Bumpkin", "casual", bumpkin, paintIndex(violet, clear), electricEngine, glider, 28, 4.8f, 0.85f, 3000, 3000,
     drifts, SlotColours{{yellow, cap}, {black, navy}}},
    {"Rumble", "vanOrTruck", rumble, paintIndex(lime, deep), tankEngine, tractor, 24, 5.94f, 0.95f, 7000, 6000, 0,
     SlotColours{{black, navy}, {darkMetal, cap}}},
    {"Small Step", "suv", smallStep, paintIndex(silver, milk), electricEngine, scrambler, 29, 1.14f, 1, 2600, 1000, 0,
     SlotColours{{metal, navy}, {gold, patrol}, {blue, navy}, {seat, cap}}},
    {"Teatime", "casual", teatime, paintIndex(rose, soft), hoverEngine, glider, 28, 4.8f, 0.85f, 2600, 3000, drifts,
     SlotColours{{white, cap}, {brown, navy}, {gold, star}}},
    {"Demolisher", "vanOrTruck", demolisher, paintIndex(amber), tankEngine, tractor, 24, 5.87f, 0.9f, 6500, 5500,
     rams | ownGrip, SlotColours{{yellow, cap}, {metal, cap}, {darkMetal, patrol}}},
};

}  // namespace content
