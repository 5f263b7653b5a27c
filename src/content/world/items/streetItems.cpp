// Pavements have the road at +x and houses behind -x; village lanes run along z and are 4.4 units wide.

#include "content/models/parts.h"
#include "content/world/items/furniture.h"
#include "content/world/items/items.h"
#include "content/world/wildPlants.h"

namespace content {

namespace {

using M = PropBuilder;

constexpr float kerbside = 3.1f, wallside = -3;

/// Most pavements have a tree or a lamp besides what makes them special.
void line(M& m, float treeAt, float lampAt) {
    // The tree's place also feeds its last argument, cut to a whole number towards zero: with
    // variant 1, a tree at 2.6 passes 3 + 2 = 5 and one at -2.8 passes 3 - 2 = 1. Callers give
    // tree and lamp opposite signs, which keeps the middle of the pavement free for their own
    // things.
    addStreetTree(m, {kerbside - 0.1f, 0, treeAt}, 1.1f, m.variant * 3 + static_cast<int>(treeAt));
    addLamp(m, {kerbside + 0.35f, 0, lampAt}, 90);
}

// --- things to sit on, to read and to run over

void resting(M& m) {
    addBench(m, {kerbside, 0, -1}, -90);
    addBench(m, {kerbside, 0, 1.2f}, -90);
    addBin(m, {kerbside, 0, 2.4f});
    line(m, -3, 3.4f);
}

void cafe(M& m) {
    addParasol(m, {wallside + 0.6f, 0, -2}, awning);
    // Odd variants get two parasols of the same colour, even ones a second colour here.
    addParasol(m, {wallside + 0.6f, 0, 1.6f}, m.variant % 2 ? awning : door);
    addTub(m, {wallside, 0, 3.4f}, 1.6f);
    line(m, 2.6f, -3);
}

void bicycles(M& m) {
    line(m, 3.2f, -2.6f);
    constexpr int colours[] = {red, blue, yellow, green};
    for (int i = 0; i < 4; ++i) {
        // The bicycles stand 0.75 apart, from z = -1.2 to 1.05. Each is a loose object of its own,
        // so one can be moved without the others.
        vec3 at(kerbside - 0.3f, 0, i * 0.75f - 1.2f);
        m.loose("bike", 12, at, {1.7f, 0.9f, 0.3f}, [&] {
            for (float x : {-0.5f, 0.5f}) {
                m.cylinder(black, at + vec3(x, 0, 0), 0.34f, 0.08f, Axis::z, 8);
                // The disc starts 0.1 higher because its radius is 0.1 smaller, which gives it the
                // same middle as the tyre, at 0.34. It is also thicker, 0.1 against 0.08, and so
                // shows on both sides.
                m.cylinder(lightGrey, at + vec3(x, 0.1f, 0), 0.24f, 0.1f, Axis::z, 7);
            }
            // Four bicycles share four colours, so each colour appears once and the variant only
            // shifts the order. The next box needs the same index, or the frame gets two colours.
            m.box(colours[(i + m.variant) % 4], at + vec3(-0.05f, 0.45f, 0), {0.95f, 0.1f, 0.09f});
            m.box(colours[(i + m.variant) % 4], at + vec3(-0.2f, 0.4f, 0), {0.09f, 0.42f, 0.09f});
            m.box(black, at + vec3(-0.2f, 0.82f, 0), {0.32f, 0.08f, 0.18f});
            m.box(black, at + vec3(0.42f, 0.9f, 0), {0.09f, 0.08f, 0.55f});
        });
    }
}

void letterBox(M& m) {
    line(m, 3.3f, -3.3f);
    vec3 post(kerbside, 0, -1.5f), paper(kerbside, 0, 0.2f), tap(kerbside + 0.2f, 0, 2);
    m.loose("solid", 200, post, {0.6f, 1.2f, 0.6f}, [&] {
        m.box(red, post, {0.6f, 1.05f, 0.55f});
        // The cylinder's middle is at 0.78 + 0.275 = 1.055, about the top of the box, and its
        // radius is half the box's depth. So its upper half forms a rounded top. The slot below is
        // at -x, on the side of the pavement.
        m.cylinder(red, post + vec3(0, 0.78f, 0), 0.275f, 0.6f, Axis::x, 8);
        m.box(white, post + vec3(-0.31f, 0.78f, 0), {0.04f, 0.12f, 0.36f});
    });
    m.loose("newp", 20, paper, {0.6f, 1.1f, 0.7f}, [&] {
        m.box(blue, paper + vec3(0, 0.25f, 0), {0.55f, 0.85f, 0.65f});
        m.box(darkMetal, paper, {0.3f, 0.25f, 0.4f});
        m.box(white, paper + vec3(-0.26f, 0.55f, 0), {0.06f, 0.42f, 0.5f});
    });
    m.loose("solid", 200, tap, {0.4f, 0.8f, 0.4f}, [&] {  // a hydrant
        m.cylinder(red, tap, 0.17f, 0.62f, Axis::y, 7);
        m.ball(red, tap + vec3(0, 0.48f, 0), {0.36f, 0.32f, 0.36f}, 6);
        m.box(yellow, tap + vec3(0, 0.32f, 0), {0.2f, 0.16f, 0.52f});
    });
}

void busStop(M& m) {
    vec3 at(kerbside - 0.6f, 0, 0);
    m.loose("solid", 300, at, {0.3f, 2.4f, 3.4f}, [&] {
        for (float z : {-1.7f, 1.7f}) m.box(darkMetal, at + vec3(0, 0, z), {0.14f, 2.4f, 0.14f});
        m.box(glassLight, at + vec3(-0.05f, 0.5f, 0), {0.07f, 1.6f, 3.3f});
        // The roof is moved towards the road and covers x from -0.25 to 1.25 around the stop, with
        // the seat beneath it. The loose box above is just 0.3 thick and follows the glass wall,
        // not the roof.
        m.box(awning, at + vec3(0.5f, 2.4f, 0), {1.5f, 0.14f, 3.8f});
        m.box(wood, at + vec3(0.25f, 0.42f, -0.4f), {0.45f, 0.09f, 2});
    });
    addSign(m, {kerbside + 0.2f, 0, 2.7f}, 180, blue, white);
}

void kiosk(M& m) {
    line(m, 2.8f, -2.8f);
    vec3 at(wallside + 0.6f, 0, 0);
    m.loose("solid", 350, at, {2, 2.3f, 2.6f}, [&] {
        m.box(door, at, {2, 0.95f, 2.6f});
        m.box(window, at + vec3(0, 0.95f, 0), {1.9f, 0.9f, 2.5f});
        m.box(white, at + vec3(0.2f, 0.9f, 0), {2.1f, 0.09f, 2.4f});
        // Five strips of 0.62 are centred by (i - 2), from -1.24 to 1.24. With an odd number both
        // outer strips have the same colour. They start at 1.85, where the window ends: 0.95 +
        // 0.9.
        for (int i = 0; i < 5; ++i)
            m.box(i % 2 ? awningSecond : awning, at + vec3(0.25f, 1.85f, (i - 2) * 0.62f), {2.9f, 0.42f, 0.62f})
                .taper(0.2f, 1);
        m.ball(m.theme == winterTheme ? orange : pink, at + vec3(0, 2.2f, 0), {0.75f, 0.75f, 0.75f}, 7);
    });
    addCrate(m, at + vec3(1.9f, 0, -1.3f), orange);
}

/// Goods of the land under a cloth.
void marketStall(M& m) {
    line(m, -2.8f, 2.8f);
    // One row for each theme, in the order of the theme values, since m.theme is the index. The
    // crates beside the stall use the same row, so they hold what the stall sells.
    constexpr int goods[themeCount][3] = {{red, green, orange},  {orange, gold, purple}, {lightBlue, brown, white},
                                          {yellow, pink, green}, {rust, gold, brown},    {purple, pink, lightBlue}};
    vec3 at(wallside + 0.7f, 0, 0);
    m.loose("trash", 250, at, {1.3f, 1, 3}, [&] {
        m.box(wood, at, {1.2f, 0.8f, 3.2f});
        for (int i = 0; i < 3; ++i)
            m.box(goods[m.theme][i], at + vec3(0.05f, 0.8f, i - 1.0f), {1, 0.22f, 0.85f}).taper(0.85f, 0.8f);
        for (float z : {-1.55f, 1.55f}) m.box(wood, at + vec3(0.5f, 0, z), {0.11f, 2, 0.11f});
        // The strips tilt by 14 degrees about their middle, so the cloth is lower on the side of
        // the road and higher near the houses.
        for (int i = 0; i < 5; ++i)
            m.box(i % 2 ? awningSecond : awning, at + vec3(0.15f, 1.95f, (i - 2) * 0.7f), {1.9f, 0.1f, 0.7f})
                .turn(0, 0, -14);
    });
    addCrate(m, at + vec3(1.6f, 0, 1.1f), goods[m.theme][m.variant % 3]);
    // The shift by one, wrapped at 3, gives this crate other goods than the first: variant 2 takes
    // entry 2 there and entry 0 here.
    addCrate(m, at + vec3(1.5f, 0, -1.2f), goods[m.theme][(m.variant + 1) % 3]);
}

/// What only one island has.
void curiosity(M& m) {
    // A theme without a case of its own, such as heatherTheme, gets the well at the end.
    switch (m.theme) {
        case meadowTheme:  // a cargo of flowers
            for (float z : {-1.5f, 0.0f, 1.5f}) {
                vec3 at(kerbside, 0, z);
                m.loose("trash", 30, at, {0.9f, 0.7f, 1.2f}, [&] {
                    m.box(wood, at, {0.8f, 0.45f, 1.25f});
                    // One x moves the flowers in both directions, so they lie slantwise across the
                    // crate: 0.18 in x and 0.39 in z from its middle. Comparing z with 0 is exact
                    // here, as the list holds that very value.
                    for (float x : {-0.3f, 0.0f, 0.3f})
                        m.ball(z == 0 ? flowerSecond : flower, at + vec3(x * 0.6f, 0.35f, x * 1.3f),
                               {0.5f, 0.42f, 0.5f}, 5);
                });
            }
            break;
        case desertTheme:  // jars
            for (int i = 0; i < 4; ++i) {
                // The remainder sends the jars to two columns in turn, x = -3 and -2.1, while z
                // goes on by 0.9, which makes a zigzag.
                vec3 at(wallside + (i % 2) * 0.9f, 0, i * 0.9f - 1.4f);
                m.loose("newp", 15, at, {0.6f, 0.9f, 0.6f}, [&] {
                    m.ball(i % 2 ? brick : wallSecond, at, {0.75f, 0.8f, 0.75f}, 7);
                    m.cylinder(i % 2 ? brick : wallSecond, at + vec3(0, 0.7f, 0), 0.18f, 0.25f, Axis::y, 6)
                        .taper(1.4f, 1.4f);
                });
            }
            break;
        case winterTheme:
            addSnowman(m, {wallside + 0.5f, 0, 0.5f});
            break;
        case jungleTheme:  // a totem
            m.tree({kerbside - 0.2f, 0, 0}, [&] {
                for (int i = 0; i < 3; ++i) {
                    const int colours[] = {rust, door, gold};
                    // The blocks are 0.9 high but 0.95 apart, so a narrow gap parts the faces.
                    // Eyes and mouth lie at -0.41, just outside the block's side at -0.4, and look
                    // away from the road.
                    vec3 at(kerbside - 0.2f, i * 0.95f, 0);
                    m.box(colours[i], at, {0.8f, 0.9f, 0.8f});
                    m.box(white, at + vec3(-0.41f, 0.5f, 0.2f), {0.06f, 0.2f, 0.18f});
                    m.box(white, at + vec3(-0.41f, 0.5f, -0.2f), {0.06f, 0.2f, 0.18f});
                    m.box(black, at + vec3(-0.41f, 0.16f, 0), {0.06f, 0.14f, 0.5f});
                }
                m.box(flower, {kerbside - 0.2f, 2.3f, 0}, {0.16f, 0.3f, 2}).taper(1, 0.5f);
            });
            break;
        case canyonTheme:  // a hitching rail with barrels
            m.breakable(wood, {kerbside, 0, 0}, {0.25f, 0.9f, 3}, [&] {
                for (float z : {-1.4f, 0.0f, 1.4f}) m.box(darkWood, {kerbside, 0, z}, {0.16f, 1, 0.16f});
                m.box(wood, {kerbside, 0.8f, 0}, {0.13f, 0.13f, 3.4f});
            });
            addBarrel(m, {wallside, 0, -1});
            addBarrel(m, {wallside, 0, -0.2f});
            break;
        default:  // a well with a pointed roof
            m.pillar({wallside + 0.8f, 0, 0}, 0.8f, 1, "solid");
            m.cylinder(rock, {wallside + 0.8f, 0, 0}, 0.8f, 0.8f, Axis::y, 8).ends(water);
            // The posts start at 0.6, inside the stone ring, and end at 2, a little above the foot
            // of the roof at 1.95, so no gap shows at either end.
            for (float z : {-0.7f, 0.7f}) m.box(darkWood, {wallside + 0.8f, 0.6f, z}, {0.14f, 1.4f, 0.14f});
            m.box(roof, {wallside + 0.8f, 1.95f, 0}, {1.6f, 0.9f, 2}).taper(0.05f, 0.6f);
    }
}

// --- what stands upright

void lamps(M& m) {
    addLamp(m, {kerbside + 0.3f, 0, 0}, 90);
    if (m.variant % 2) addBin(m, {kerbside, 0, 1.4f});
}

void trees(M& m) {
    addLamp(m, {kerbside + 0.35f, 0, 0}, 90);
    for (float z : {-2.5f, 2.5f}) {
        m.box(earth, {kerbside - 0.4f, 0, z}, {1.3f, 0.03f, 1.3f});
        // Doubling the variant leaves room for the side: variant 1 passes 2 and 3, variant 2
        // passes 4 and 5, so the two trees differ and no value comes back in another variant.
        addStreetTree(m, {kerbside - 0.4f, 0, z}, 1.35f, m.variant * 2 + (z > 0));
    }
}

void tubs(M& m) {
    for (float z : {-2.5f, 0.0f, 2.5f}) addTub(m, {kerbside, 0, z}, 2);
}

/// A round pillar with posters.
void posters(M& m) {
    vec3 at(kerbside - 0.3f, 0, 0);
    m.loose("solid", 300, at, {1, 2.6f, 1}, [&] {
        m.cylinder(darkGrey, at, 0.62f, 0.3f, Axis::y, 8);
        m.cylinder(white, at + vec3(0, 0.3f, 0), 0.55f, 2, Axis::y, 8);
        constexpr int colours[] = {red, yellow, blue, pink, green, orange};
        for (int i = 0; i < 6; ++i)
            m.place(at, i * 60.0f + 22, [&] {
                // The panels lie 0.58 from the middle, outside the white pillar's 0.55. Every
                // second poster hangs 0.3 higher, and six posters over six colours means that none
                // is repeated.
                m.panel({0, 0.55f + i % 2 * 0.3f, 0.58f}, {0.45f, 1.1f}, colours[(i + m.variant) % 6]);
            });
        m.cylinder(door, at + vec3(0, 2.3f, 0), 0.68f, 0.5f, Axis::y, 8).taper(0.2f, 0.2f);
    });
}

// --- village lanes

constexpr float laneside = 2.9f;

// The lane's edge is at 2.2, so things at laneside, 2.9, stand 0.7 outside it. Negative laneside
// is the other verge.
void laneBench(M& m) {
    addBench(m, {laneside, 0, 1}, -90);
    addStreetTree(m, {laneside + 0.4f, 0, -1.4f}, 1.2f, m.variant);
    addTuft(m, flower, {-laneside, 0, -2}, 0.4f);
    addTuft(m, flowerSecond, {-laneside - 0.3f, 0, -1}, 0.35f);
}

void laneCart(M& m) {
    vec3 at(-laneside - 0.1f, 0, 0);
    m.loose("trash", 60, at, {1.2f, 1, 2}, [&] {
        // The tapers go opposite ways: the body widens upwards to 1.15 of its width, while the
        // load on it narrows to a heap. The load starts at 0.85, inside the body, which ends at
        // 0.9.
        m.box(wood, at + vec3(0, 0.5f, 0), {1.1f, 0.4f, 2}).taper(1.15f, 1.05f);
        m.box(m.theme == winterTheme ? darkWood : crop, at + vec3(0, 0.85f, 0), {1, 0.4f, 1.8f}).taper(0.6f, 0.7f);
        for (float x : {-0.62f, 0.62f}) m.cylinder(darkWood, at + vec3(x, 0, -0.2f), 0.42f, 0.1f, Axis::x, 8);
        m.box(darkWood, at + vec3(0, 0.45f, 1.5f), {0.1f, 0.1f, 1.2f});
    });
    addCrate(m, {laneside + 0.2f, 0, 1.5f}, leaf);
    addBarrel(m, {laneside, 0, 0.4f});
}

void laneLamp(M& m) {
    addLamp(m, {laneside, 0, 0}, -90);
    if (m.variant % 2) addTuft(m, hedge, {-laneside - 0.2f, 0, 1.5f}, 0.7f);
}

void laneWood(M& m) {  // firewood, stacked
    vec3 at(laneside + 0.4f, 0, 0);
    m.loose("boom", 250, at, {0.9f, 1, 2.4f}, [&] {
        // Rows of 5, 4 and 3 logs, each centred by (4 - row) / 2, so that a log rests over the gap
        // between two below. The division must be in floats: row 1 needs 1.5, and whole numbers
        // would give 1 and push the row aside. The rise of 0.38 is less than a log's thickness of
        // 0.44 because the logs sink into those gaps.
        for (int row = 0; row < 3; ++row)
            for (int i = 0; i < 5 - row; ++i)
                m.cylinder(i % 2 ? trunk : darkWood, at + vec3(0, row * 0.38f, (i - (4 - row) / 2.0f) * 0.46f), 0.22f,
                           0.9f, Axis::x, 6)
                    .ends(rope);
    });
}

}  // namespace

std::span<const ItemRow> streetItems() {
    // Static for the sake of the span, which refers to this array after the function has returned.
    static constexpr ItemRow rows[] = {
        {"stoep", resting, 0, 1},       {"stoep", cafe, 0, 1, 2},   {"stoep", bicycles, 0, 1},
        {"stoep", letterBox, 0, 1},     {"stoep", busStop, 0, 1},   {"stoep", kiosk, 0, 1},
        {"stoep", marketStall, 0, 1},   {"stoep", curiosity, 0, 1}, {"stoepVB", lamps, 0, 1, 2},
        {"stoepVB", trees, 0, 1, 2},    {"stoepVB", tubs, 0, 1},    {"stoepVB", posters, 0, 0},
        {"stoep", laneBench, 2, 3, 2},  {"stoep", laneCart, 2, 3},  {"stoep", laneWood, 2, 3},
        {"stoepVB", laneLamp, 2, 3, 2},
    };
    return rows;
}

}  // namespace content
