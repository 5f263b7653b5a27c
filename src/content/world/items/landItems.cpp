// Lawns of towns, parks, and the open land between them: small scenes that make a place worth passing.

#include "content/models/parts.h"
#include "content/world/items/animals.h"
#include "content/world/items/furniture.h"
#include "content/world/items/items.h"
#include "content/world/wildPlants.h"

namespace content {

namespace {

using M = PropBuilder;

// --- parks: the path runs along z and is 2.6 units wide

void parkBench(M& m) {
    addBench(m, {2.1f, 0, 0}, -90);
    addLamp(m, {2, 0, 2.2f}, -90);
    addStreetTree(m, {-2.8f, 0, -1.8f}, 1.3f, m.variant);
    // The path covers x from -1.3 to 1.3. The hedge's near side lies at -2.4 + 0.35 = -2.05, which
    // leaves 0.75 free beside the path; keep such a margin when you widen it.
    m.box(hedge, {-2.4f, 0, 2}, {0.7f, 0.6f, 2.4f});
}

void flowerBeds(M& m) {
    for (float x : {-2.7f, 2.7f}) {
        m.box(earth, {x, 0, 0}, {1.5f, 0.12f, 5});
        // Tufts 0 and 3 are plain leaf. The others alternate between two flower colours, and
        // adding (x > 0) swaps these in the right bed: tuft 1 is flower on the left and
        // flowerSecond on the right. The plants zigzag 0.3 to either side of the bed's middle
        // while z runs from -2 to 2.
        for (int i = 0; i < 6; ++i)
            addTuft(m,
                    i % 3 == 0          ? leaf
                    : (i + (x > 0)) % 2 ? flower
                                        : flowerSecond,
                    {x + (i % 2 - 0.5f) * 0.6f, 0.1f, i * 0.8f - 2}, 0.6f);
    }
    addStreetTree(m, {2.8f, 0, -3.2f}, 1.1f, m.variant + 4);
}

// --- lawns between the houses of a town

void playground(M& m) {
    m.patch(sand, {0, 0.02f, 0}, {6.4f, 6.4f});
    // Shapes inside loose keep the coordinates of the whole scene, so -1.4 comes back in them. To
    // move the slide, change the anchor and the shapes together.
    m.loose("solid", 250, {-1.4f, 0, 0}, {0.9f, 1.6f, 1}, [&] {  // a slide
        m.box(red, {-1.4f, 0, 0}, {0.9f, 1.5f, 0.9f});
        // The chute turns about its middle and falls 2.9 * sin(31) = 1.5 over its length. That is
        // the height of the red tower, so it leads from the tower's top down to the ground at +x.
        m.box(yellow, {0.35f, 0.7f, 0}, {2.9f, 0.12f, 0.8f}).turn(0, 0, -31);
        m.box(blue, {-1.4f, 2.1f, 0}, {1.2f, 0.6f, 1.2f}).taper(0.1f, 0.1f);
        for (float x : {-1.8f, -1.0f}) m.box(white, {x, 1.5f, -0.4f}, {0.1f, 0.7f, 0.1f});
    });
    m.loose("solid", 120, {0.2f, 0, 2.2f}, {3.1f, 2, 0.3f}, [&] {  // swings
        for (float x : {-1.2f, 1.6f}) m.box(blue, {x, 0, 2.2f}, {0.14f, 2, 0.14f});
        m.box(blue, {0.2f, 1.95f, 2.2f}, {3.1f, 0.14f, 0.14f});
        for (float x : {-0.4f, 0.8f}) {
            m.box(red, {x, 0.5f, 2.2f}, {0.55f, 0.08f, 0.3f});
            // The ropes end at 0.55 + 1.4 = 1.95, the underside of the beam. Raise the seats or
            // the beam and this length has to follow.
            for (float side : {-0.22f, 0.22f}) m.box(white, {x + side, 0.55f, 2.2f}, {0.05f, 1.4f, 0.05f});
        }
    });
    m.cylinder(green, {0.3f, 0, -2.2f}, 0.95f, 0.28f, Axis::y, 8).ends(yellow);  // a roundabout
    m.box(white, {0.3f, 0.28f, -2.2f}, {0.12f, 0.5f, 0.12f});
}

void pond(M& m) {
    m.cylinder(rock, {0, -0.1f, 0}, 2.9f, 0.16f, Axis::y, 10);
    // The top lies at -0.1 + 0.2 = 0.1, above the rock's 0.06, or the rock would cover it. The
    // smaller radius leaves a rim 0.3 wide.
    m.cylinder(m.theme == winterTheme ? lightBlue : water, {0, -0.1f, 0}, 2.6f, 0.2f, Axis::y, 10);
    if (m.theme == winterTheme) {
        // One number gives both the place and the angle: strips at (-0.8, -0.8) turned by -40
        // degrees and at (0.6, 0.6) turned by 30. They reach up to 0.12, just clear of the ice at
        // 0.1.
        for (float z : {-0.8f, 0.6f}) m.box(white, {z, 0.09f, z}, {1.6f, 0.03f, 0.12f}).turn(z * 50);
    } else {
        // Three white birds on a slanted line, as z follows x: -0.9 gives -0.72 and 0.8 gives
        // 0.64. Bodies start at 0.08, slightly under the water's surface, so that they seem to
        // float.
        for (float x : {-0.9f, 0.1f, 0.8f}) {
            m.box(white, {x, 0.08f, x * 0.8f}, {0.3f, 0.2f, 0.45f}).taper(0.7f, 0.8f);
            m.box(white, {x, 0.2f, x * 0.8f + 0.2f}, {0.14f, 0.28f, 0.14f});
            m.box(orange, {x, 0.34f, x * 0.8f + 0.32f}, {0.1f, 0.07f, 0.14f});
        }
    }
    // The turned frame puts each tuft 2.7 from the middle, on the rim between 2.6 and 2.9. The
    // uneven angles keep the plants from looking like a pattern.
    for (float angle : {20.0f, 150.0f, 260.0f})
        m.place({0, 0, 0}, angle, [&] { addTuft(m, leafLight, {0, 0, 2.7f}, 0.8f); });
    addStreetTree(m, {-3.2f, 0, 3.1f}, 1.2f, m.variant);
}

void statue(M& m) {
    m.pillar({0, 0, 0}, 0.85f, 2.8f, "solid");
    m.cylinder(pavementLight, {0, -0.1f, 0}, 2.5f, 0.14f, Axis::y, 8);
    m.box(concrete, {0, 0, 0}, {1.7f, 0.35f, 1.7f});
    m.box(concrete, {0, 0.35f, 0}, {1.1f, 0.9f, 1.1f});
    // The whole figure shares this one colour, so a new theme needs a choice here and nowhere
    // below.
    const int metal = m.theme == desertTheme ? gold : m.theme == heatherTheme ? white : door;
    m.box(metal, {0, 1.25f, 0}, {0.5f, 0.8f, 0.35f});  // a driver with a wheel held high
    m.box(metal, {0, 2.05f, 0}, {0.34f, 0.36f, 0.34f});
    // Leaning by 18 degrees brings the arm's upper end to about x = 0.5 and y = 2.68. That is
    // inside the wheel, whose middle is at (0.55, 2.85), so the two stay joined.
    m.box(metal, {0.35f, 1.75f, 0}, {0.16f, 0.95f, 0.16f}).turn(0, 0, -18);
    m.cylinder(metal, {0.55f, 2.45f, 0}, 0.4f, 0.12f, Axis::z, 8);
    for (float angle : {45.0f, 135.0f, 225.0f, 315.0f})
        m.place({0, 0, 0}, angle, [&] { m.box(hedge, {0, 0, 2.3f}, {1.3f, 0.45f, 0.5f}); });
}

void picnic(M& m) {
    vec3 table(0.5f, 0, 0);
    m.loose("trash", 30, table, {1.2f, 0.8f, 1.8f}, [&] {
        m.box(wood, table + vec3(0, 0.7f, 0), {0.9f, 0.09f, 1.9f});
        for (float x : {-0.75f, 0.75f}) m.box(wood, table + vec3(x, 0.38f, 0), {0.35f, 0.08f, 1.9f});
        for (float z : {-0.6f, 0.6f}) m.box(darkWood, table + vec3(0, 0, z), {1.6f, 0.7f, 0.1f}).taper(0.4f, 1);
    });
    m.patch(awning, {-1.8f, 0.03f, 1}, {1.6f, 1.6f});
    addStreetTree(m, {-2.4f, 0, -2}, 1.5f, m.variant);
    addStreetTree(m, {2.9f, 0, 2.6f}, 1.2f, m.variant + 1);
}

void garden(M& m) {
    for (int row = 0; row < 3; ++row) {
        // Rows lie at z = -1.5, 0 and 1.5. The last one ends at 1.95, just before the hut's roof,
        // which begins at 3 - 0.85 = 2.15.
        m.box(tilled, {0, 0, row * 1.5f - 1.5f}, {5, 0.1f, 0.9f});
        for (int i = 0; i < 5; ++i)
            addTuft(m, row == 0 ? leafLight : row == 1 ? orange : leaf, {i - 2.0f, 0.08f, row * 1.5f - 1.5f}, 0.5f);
    }
    const vec3 hut(2.6f, 0, 3);
    m.loose("trash", 300, hut, {1.8f, 1.9f, 1.4f}, [&] {
        m.box(wallSecond, hut, {1.8f, 1.5f, 1.4f});
        m.box(roof, hut + vec3(0, 1.5f, 0), {2.1f, 0.6f, 1.7f}).taper(0.1f, 1);
    });
}

// --- the countryside

void hayBales(M& m) {
    for (int i = 0; i < 4; ++i) {
        // Integer division and remainder make two columns of two: i % 2 picks the column and i / 2
        // the row. The second column is shifted by 0.7 in z, which gives (-1.6, -1), (1, -0.3),
        // (-1.6, 1.4) and (1, 2.1).
        vec3 at(i % 2 * 2.6f - 1.6f, 0, i / 2 * 2.4f - 1 + i % 2 * 0.7f);
        // The lambda holds at by reference, and at ends with this pass of the loop, so this relies
        // on loose running it before it returns.
        m.loose("trash", 60, at, {1.3f, 1.2f, 1.2f},
                [&] { m.cylinder(crop, at, 0.65f, 1.2f, Axis::x, 8).ends(cropDark); });
    }
}

void shed(M& m) {
    const int wallSlot = m.theme == winterTheme || m.theme == meadowTheme ? rust : wood;
    m.solid({0.5f, 0, 0.5f}, {3.6f, 2.6f, 4.4f}, "solid");
    m.box(wallSlot, {0.5f, 0, 0.5f}, {3.6f, 2, 4.4f});
    m.gable(wallSlot, {0.5f, 2, 0.5f}, {3.6f, 1.3f, 4.4f});
    // The angle follows the gable: a rise of 1.3 over half the width, 1.8, is about 36 degrees.
    // Each slab passes the ridge by a little and hangs some 0.35 beyond its wall. Change the
    // gable's size and the angle, length and height here must change too.
    for (float side : {-1.0f, 1.0f})
        m.box(roof, {0.5f + side * 1.05f, 2.42f, 0.5f}, {2.72f, 0.16f, 4.9f}).turn(0, 0, side * -36);
    // This origin is on the wall at -z, 0.5 - 2.2 = -1.7, and the half turn makes local +z point
    // outwards. The panels lie at 0.03, 0.05 and 0.06 so that the later ones show in front of the
    // earlier.
    m.place({0.5f, 0, -1.7f}, 180, [&] {
        m.panel({0, 0, 0.03f}, {1.9f, 1.8f}, white);
        m.panel({0, 0.08f, 0.05f}, {1.7f, 1.64f}, darkWood);
        // The bars start below the ground but turn about their middle, -0.2 + 1.1 = 0.9, which is
        // also the middle of the door. Once turned they span about 0.11 to 1.69 in height and stay
        // within it.
        for (float roll : {-44.0f, 44.0f}) m.panel({0, -0.2f, 0.06f}, {0.12f, 2.2f}, white).turn(0, 0, roll);
    });
    addBarrel(m, {-2, 0, -1});
    addCrate(m, {-2.2f, 0, 0.6f}, crop);
}

/// A wheel in the wind, on a mast of struts, with its trough.
void windPump(M& m) {
    m.tree({0, 0, 0}, [&] {
        // The lean goes against the sign of x and z, so the four legs close in towards the top:
        // 0.6 from the middle at the foot, 0.15 at 4.6.
        for (float x : {-0.6f, 0.6f})
            for (float z : {-0.6f, 0.6f}) m.box(fence, {x, 0, z}, {0.13f, 4.6f, 0.13f}).lean(-x * 0.75f, -z * 0.75f);
        // The frames shrink with height to follow the leaning legs: 1.06 wide at 1.2 and 0.76 at
        // 2.7.
        for (float y : {1.2f, 2.7f}) m.box(fence, {0, y, 0}, {1.3f - y * 0.2f, 0.1f, 1.3f - y * 0.2f});
        m.place({0, 4.7f, 0.35f}, 0, [&] {
            constexpr float hub = 0.2f, blade = 0.95f;
            m.cylinder(darkMetal, {0, -hub, 0}, hub, 0.14f, Axis::z, 8);
            for (int i = 0; i < 12; ++i) {
                // A box is placed by its foot but turns about its middle. So the middle is worked
                // out first, 0.2 + 0.475 = 0.675 from the hub and rotated with the blade, and half
                // a blade is taken off again to find the foot. Blade 3, at 90 degrees, has its
                // middle at (-0.675, 0). The taper widens it from 0.1 to 0.6 at the rim.
                const vec3 middle = platform::rotationOf(0, 0, i * 30.0f) * vec3(0, hub + blade / 2, 0);
                m.box(i % 2 ? white : red, middle - vec3(0, blade / 2, 0), {0.1f, blade, 0.06f})
                    .taper(6, 1)
                    .turn(0, 0, i * 30.0f);
            }
        });
        m.box(red, {0, 4.5f, -0.8f}, {0.08f, 0.6f, 0.9f});
    });
    const vec3 trough(1.9f, 0, 0.4f), size(0.9f, 0.5f, 2.2f);
    m.loose("trash", 80, trough, size, [&] { m.box(wood, trough, size).ends(water); });
}

/// What grazes there, with its trough.
void herd(M& m) {
    // The theme is the index, so rows must stand in the order of the theme values. A row left out
    // at the end would compile and be filled with the animal whose value is zero.
    constexpr Animal kinds[themeCount][2] = {{Animal::cow, Animal::horse},  {Animal::camel, Animal::goat},
                                             {Animal::deer, Animal::sheep}, {Animal::goat, Animal::cow},
                                             {Animal::horse, Animal::cow},  {Animal::sheep, Animal::deer}};
    // The first element spells out vec3 so that the type of the list can be deduced; the bare
    // braces after it depend on that.
    for (vec3 at : {vec3(-1.8f, 0, -1.2f), {1.2f, 0, 0.2f}, {-0.6f, 0, 2.2f}})
        addAnimal(m, kinds[m.theme][m.variant % 2], at);
    const vec3 trough(2.7f, 0, -2.6f), size(0.7f, 0.35f, 1.6f);
    m.loose("trash", 60, trough, size,
            [&] { m.box(wood, trough, size).ends(m.theme == winterTheme ? crop : water).turn(20); });
    addTuft(m, leaf, {-2.8f, 0, 2.9f}, 0.5f);
}

void rocks(M& m) {
    m.pillar({-0.6f, 0, 0}, 1.05f, 1.5f, "solid");
    // The stone starts 0.1 below the ground, so its lower edge stays hidden, and it narrows to 0.6
    // of its width at the top.
    m.box(rock, {-0.6f, -0.1f, 0}, {2.6f, 1.7f, 2.1f}).taper(0.6f, 0.65f).lean(0.15f, 0.1f).turn(25);
    const vec3 small(1.2f, 0, 0.9f);
    m.loose("solid", 350, small, {1.1f, 0.8f, 1}, [&] {
        m.box(rockDark, small, {1.4f, 0.85f, 1.2f}).taper(0.6f, 0.6f).turn(-15);
    });
    m.box(rock, {0.9f, -0.1f, -1.5f}, {1, 0.6f, 0.9f}).taper(0.6f, 0.6f).turn(40);
    addTuft(m, leaf, {-2, 0, 1.3f}, 0.7f);
    addTuft(m, leafLight, {2.2f, 0, -0.4f}, 0.5f);
}

void camp(M& m) {
    const int cloth = m.theme == desertTheme ? white : m.theme == canyonTheme ? beige : orange;
    m.loose("trash", 20, {-1, 0, 0.6f}, {2, 1.4f, 2.6f}, [&] {
        m.gable(cloth, {-1, 0, 0.6f}, {2.4f, 1.7f, 2.9f});
        m.panel({-1, 0, 2.07f}, {0.7f, 0.9f}, darkGrey);
        // The tent is 2.9 deep, so each end lies 1.45 from its middle and 1.47 puts the dark
        // opening just outside. The half turn makes this one face the back.
        m.place({-1, 0, 0.6f}, 180, [&] { m.panel({0, 0, 1.47f}, {0.7f, 0.9f}, darkGrey); });
    });
    for (int i = 0; i < 6; ++i)
        m.place({1.7f, 0, 0.8f}, i * 60.0f, [&] { m.box(rock, {0, 0, 0.55f}, {0.34f, 0.24f, 0.3f}); });
    m.box(lightAmber, {1.7f, 0, 0.8f}, {0.5f, 0.65f, 0.5f}).taper(0.1f, 0.1f);
    const vec3 seat(1.9f, 0, -0.9f), size(1.6f, 0.36f, 0.36f);
    m.loose("trash", 80, seat, size, [&] { m.box(trunk, seat, size).turn(12); });
    addCrate(m, {-1.9f, 0, -1.8f});
}

void beehives(M& m) {
    if (m.theme == winterTheme) {  // nothing hums there
        // The square in z sets the snowmen on a shallow curve: about 0.52, -0.48 and 0.94.
        for (float x : {-1.6f, 0.2f, 1.9f}) addSnowman(m, {x, 0, x * x * 0.4f - 0.5f});
        return;
    }
    constexpr int colours[] = {yellow, lightBlue, pink, white};
    for (int i = 0; i < 4; ++i) {
        vec3 at(-1.5f + i % 2 * 2.4f, 0, -1 + i / 2 * 2.2f);
        m.loose("trash", 15, at, {0.8f, 1, 0.8f}, [&] {
            m.box(wood, at, {0.5f, 0.25f, 0.5f});
            m.box(colours[i], at + vec3(0, 0.25f, 0), {0.75f, 0.7f, 0.75f});
            m.box(cornice, at + vec3(0, 0.95f, 0), {0.9f, 0.2f, 0.9f}).taper(0.8f, 0.8f);
        });
    }
    // Multiplying by 37 and taking the remainder by 5 gives 0, 2, 4, 1, 3: a scattered look
    // without chance, the same on each build, and no two plants share a z.
    for (int i = 0; i < 5; ++i)
        addTuft(m, i % 2 ? flower : flowerSecond, {i * 1.3f - 2.6f, 0, (i * 37 % 5) - 2.2f}, 0.45f);
}

// --- landmarks of one island each

void windmill(M& m) {
    m.pillar({0, 0, 0}, 1.7f, 6, "solid");
    m.cylinder(brick, {0, 0, 0}, 1.9f, 1.4f, Axis::y, 8).taper(0.92f, 0.92f);
    m.cylinder(white, {0, 1.4f, 0}, 1.65f, 4, Axis::y, 8).taper(0.65f, 0.65f);
    m.cylinder(roof, {0, 5.4f, 0}, 1.25f, 1.2f, Axis::y, 8).taper(0.25f, 0.25f);
    m.place({0, 5.3f, 1.45f}, 0, [&] {
        // Two bars make four sails: each runs 3.2 to both sides of the axle, and the angles are 90
        // degrees apart. The foot must stay at minus half the length, or the bar no longer turns
        // about the axle.
        for (float roll : {20.0f, 110.0f}) {
            m.box(darkWood, {0, -3.2f, 0}, {0.16f, 6.4f, 0.12f}).turn(0, 0, roll);
            m.box(awningSecond, {0, -3.1f, 0.03f}, {0.75f, 6.2f, 0.05f}).turn(0, 0, roll);
        }
    });
    m.panel({0, 0, 1.85f}, {0.9f, 1.3f}, door);
}

void caravan(M& m) {  // tents and a camel
    m.pillar({-1, 0, 0}, 1.6f, 2, "trash");
    m.cylinder(awning, {-1, 0, 0}, 1.9f, 1.3f, Axis::y, 8).taper(0.95f, 0.95f);
    m.cylinder(white, {-1, 1.2f, 0}, 2.1f, 1.3f, Axis::y, 8).taper(0.05f, 0.05f);
    m.panel({-1, 0, 1.85f}, {0.9f, 1.1f}, darkGrey);
    addAnimal(m, Animal::camel, {2.3f, 0, 0.6f});
}

void igloo(M& m) {
    m.pillar({0, 0, 0}, 1.7f, 1.5f, "solid");
    // Most of the ball's lower half is under the ground. Its middle is at -1.7 + 1.8 = 0.1, so a
    // dome of 1.9 high remains in sight.
    m.ball(roof, {0, -1.7f, 0}, {3.8f, 3.6f, 3.8f}, 10);
    m.box(roof, {0, 0, 1.9f}, {1.3f, 1.1f, 1.2f}).taper(0.8f, 1);
    m.panel({0, 0, 2.52f}, {0.7f, 0.8f}, darkGrey);
    vec3 sled(2.6f, 0, 1.4f);
    m.loose("trash", 15, sled, {0.8f, 0.4f, 1.8f}, [&] {
        m.box(red, sled + vec3(0, 0.24f, 0), {0.75f, 0.1f, 1.7f});
        for (float x : {-0.3f, 0.3f}) m.box(wood, sled + vec3(x, 0, 0.1f), {0.1f, 0.24f, 2});
    });
}

void temple(M& m) {  // a ruin that the plants take back
    m.solid({0, 0, 0}, {5.2f, 2, 5.2f}, "solid");
    // Steps of 0.7 high and 5.4, 4.2, 3 and 1.8 wide end at 2.8, where the block on top begins.
    // Another step means raising that block and the gold one.
    for (int i = 0; i < 4; ++i)
        m.box(i % 2 ? rock : rockDark, {0, i * 0.7f, 0}, {5.4f - i * 1.2f, 0.7f, 5.4f - i * 1.2f}).taper(0.94f, 0.94f);
    m.box(rock, {0, 2.8f, 0}, {1.5f, 1.1f, 1.5f});
    m.box(gold, {0, 3.9f, 0}, {0.7f, 0.5f, 0.7f}).taper(0.2f, 0.2f);
    // Thinned to a twentieth in depth and leaned back by 0.7, the box becomes a wedge: its back
    // stays nearly upright while its front slopes up from z = 2.85 towards the temple.
    m.box(pavementLight, {0, 0, 2.1f}, {1.1f, 2.6f, 1.5f}).taper(1, 0.05f).lean(0, -0.7f);
    addTuft(m, leaf, {-2, 1.4f, 1.2f}, 1);
    addTuft(m, leafLight, {1.6f, 0.7f, -2.3f}, 1);
}

void oilPump(M& m) {
    m.pillar({0, 0, 0}, 1.2f, 2.5f, "solid");
    m.box(concrete, {0, 0, 0}, {2, 0.25f, 4.4f});
    m.box(darkMetal, {0, 0.25f, 0}, {0.9f, 2.4f, 1.3f}).taper(0.3f, 0.2f);
    // Tilting by 12 degrees lowers the +z end by 2.1 * sin(12) = 0.44, to about 2.24. The head
    // below spans 1.5 to 2.8 and so still covers that end.
    m.box(rust, {0, 2.5f, 0.1f}, {0.34f, 0.36f, 4.2f}).turn(0, 12);
    m.box(rust, {0, 1.5f, 2.1f}, {0.4f, 1.3f, 0.5f});
    m.box(darkMetal, {0, 0.25f, 2.2f}, {0.1f, 1.6f, 0.1f});
    m.box(rust, {0, 0.25f, -1.7f}, {1, 0.8f, 0.9f});
    addBarrel(m, {2, 0, -1});
    addBarrel(m, {2.2f, 0, -0.1f});
}

void standingStones(M& m) {
    for (int i = 0; i < 7; ++i) {
        // Seven steps of 51.4 degrees close the circle. The anchor is computed in the scene's
        // coordinates while the stone is drawn in a turned frame, so both need the same angle and
        // the same 2.6. A lintel belongs to its stone's loose object.
        m.loose("solid", 300, platform::yawDirection(i * 51.4f) * 2.6f, {0.5f, 1.7f, 0.5f}, [&] {
            m.place({0, 0, 0}, i * 51.4f, [&] {
                m.box(i % 2 ? rock : rockDark, {0, 0, 2.6f}, {0.8f, 1.6f + i % 3 * 0.35f, 0.5f}).taper(0.75f, 0.8f);
                if (i % 3 == 0) m.box(rock, {0.75f, 1.75f, 2.5f}, {2.1f, 0.4f, 0.6f}).turn(12);
            });
        });
    }
    m.box(flower, {0, 0, 0}, {0.9f, 0.35f, 0.9f}).taper(0.6f, 0.6f);
}

// --- yards and alleys of cities

void alley(M& m) {
    m.loose("solid", 150, {-1.8f, 0, 0}, {1.2f, 1.2f, 2}, [&] {
        m.box(green, {-1.8f, 0.1f, 0}, {1.2f, 1, 2});
        m.box(darkGrey, {-1.8f, 1.1f, 0}, {1.3f, 0.12f, 2.1f});
    });
    addCrate(m, {0, 0, 1.6f});
    addBin(m, {0.4f, 0, -1.2f});
}

}  // namespace

std::span<const ItemRow> landItems() {
    // The returned span only points at these rows, so they must be static to outlive the call.
    static constexpr ItemRow rows[] = {
        {"parkLane", parkBench, 0, 3, 2},
        {"parkLane", flowerBeds},
        {"land", playground, 0, 1},
        {"land", pond, 0, 1},
        {"land", statue, 0, 1},
        {"land", picnic, 0, 1, 2},
        {"land", garden, 0, 1},
        {"land", hayBales, 2, 3},
        {"land", shed, 2, 3},
        {"land", windPump, 2, 3},
        {"land", herd, 2, 3, 2},
        {"land", rocks, 2, 3},
        {"land", camp, 2, 3},
        {"land", beehives, 2, 3},
        {"land", windmill, 2, 3, 1, meadowTheme},
        {"land", caravan, 2, 3, 1, desertTheme},
        {"land", igloo, 2, 3, 1, winterTheme},
        {"land", temple, 2, 3, 1, jungleTheme},
        {"land", oilPump, 2, 3, 1, canyonTheme},
        {"land", standingStones, 2, 3, 1, heatherTheme},
        {"steeg", alley, 0, 1},
    };
    return rows;
}

}  // namespace content
