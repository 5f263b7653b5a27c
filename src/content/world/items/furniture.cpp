/*
 * Draws the furniture of the street, nearly all of it as loose things that are separate from the
 * piece they stand on. The shapes come from functions that refer to the caller's variables, so
 * they have to run before the call returns. Things with a front are drawn about their own origin
 * and then moved and turned by `place`; the others add `at` to each position themselves. Theme and
 * variant of the builder choose materials and shapes. Street trees are not loose but are
 * registered as a tree or a cactus.
 */
#include "content/world/items/furniture.h"

#include "content/world/wildPlants.h"

namespace content {

void addBench(PropBuilder& m, vec3 at, float yaw) {
    const bool isStone = m.theme == desertTheme;
    m.loose("solid", 50, at, {0.7f, 0.8f, 0.7f}, [&] {
        // `loose` needs the spot as well, as the shapes in here are given relative to it. Both
        // calls must get the same `at`.
        m.place(at, yaw, [&] {
            for (float x : {-0.6f, 0.6f}) m.box(isStone ? wallDark : darkMetal, {x, 0, 0}, {0.12f, 0.42f, 0.5f});
            m.box(isStone ? wallDark : wood, {0, 0.4f, 0.04f}, {1.7f, 0.1f, 0.55f});
            // The back stands at -z, so an unturned bench faces +z.
            m.box(isStone ? awning : wood, {0, 0.5f, -0.24f}, {1.7f, 0.42f, 0.09f}).lean(0, -0.08f);
        });
    });
}

void addBin(PropBuilder& m, vec3 at) {
    m.loose("trash", 12, at, {0.5f, 0.9f, 0.5f}, [&] {
        m.cylinder(green, at, 0.27f, 0.75f, Axis::y, 7).taper(1.1f, 1.1f);
        // The bin widens to 0.27 * 1.1 = 0.297 at the top, and the lid of 0.31 still overhangs it.
        m.cylinder(darkGrey, at + vec3(0, 0.75f, 0), 0.31f, 0.12f, Axis::y, 7).taper(0.7f, 0.7f);
    });
}

void addLamp(PropBuilder& m, vec3 at, float yaw) {
    m.loose("lp", 280, at, {0.3f, 3.4f, 0.3f}, [&] {
        m.place(at, yaw, [&] {
            m.box(pole, {0, 0, 0}, {0.34f, 0.3f, 0.34f}).taper(0.6f, 0.6f);
            // Arms to one side reach along +z, which `yaw` then turns. The foot above is the same
            // for all themes.
            switch (m.theme) {
                case meadowTheme:  // a modern arm
                    m.box(pole, {0, 0.2f, 0}, {0.13f, 3.3f, 0.13f});
                    // The arm runs from -0.1 to 1.2, so it starts just behind the post. The lamp
                    // ends at 3.4, right where the arm begins.
                    m.box(pole, {0, 3.4f, 0.55f}, {0.12f, 0.1f, 1.3f});
                    m.box(lamp, {0, 3.3f, 0.95f}, {0.24f, 0.1f, 0.5f});
                    break;
                case jungleTheme:  // paper lanterns on a cane
                    m.box(wood, {0, 0, 0}, {0.14f, 3, 0.14f});
                    m.box(wood, {0, 2.9f, 0}, {0.1f, 0.1f, 1.7f});
                    for (float z : {-0.7f, 0.7f}) m.ball(z < 0 ? lamp : lightRed, {0, 2.3f, z}, {0.5f, 0.55f, 0.5f}, 6);
                    break;
                case canyonTheme:  // a board with bulbs
                    m.box(darkWood, {0, 0, 0}, {0.18f, 2.9f, 0.18f});
                    m.box(darkWood, {0, 2.6f, 0.4f}, {0.1f, 0.12f, 0.9f});
                    m.box(lamp, {0, 2.15f, 0.7f}, {0.26f, 0.4f, 0.26f});
                    m.box(darkMetal, {0, 2.52f, 0.7f}, {0.36f, 0.1f, 0.36f}).taper(0.4f, 0.4f);
                    break;
                // Desert and winter come here, as does any theme without a case of its own. In
                // winter the cap takes the slot that addSnowman uses for its snow.
                default: {  // an old lantern
                    m.box(pole, {0, 0.2f, 0}, {0.14f, 2.3f, 0.14f});
                    m.box(lamp, {0, 2.5f, 0}, {0.34f, 0.5f, 0.34f}).taper(1.35f, 1.35f);
                    m.box(m.theme == winterTheme ? roof : pole, {0, 3, 0}, {0.62f, 0.3f, 0.62f}).taper(0.15f, 0.15f);
                }
            }
        });
    });
}

void addSign(PropBuilder& m, vec3 at, float yaw, int board, int mark) {
    m.loose("lp", 20, at, {0.3f, 2.1f, 0.3f}, [&] {
        m.place(at, yaw, [&] {
            m.box(lightGrey, {0, 0, 0}, {0.1f, 1.6f, 0.1f});
            // Odd variants get a square board, even ones a round one.
            if (m.variant % 2)
                m.box(board, {0, 1.5f, 0.03f}, {0.7f, 0.7f, 0.07f});
            else
                m.cylinder(board, {0, 1.5f, 0.03f}, 0.38f, 0.07f, Axis::z, 8);
            m.panel({0, 1.68f, 0.08f}, {0.36f, 0.34f}, mark);
            // The back of the square board is at 0.03 - 0.035 = -0.005. Turned round, the panel
            // lies at -0.02, so it stands off by 0.015, just as the one in front does.
            m.place({0, 0, 0}, 180, [&] { m.panel({0, 1.68f, 0.02f}, {0.36f, 0.34f}, mark); });
        });
    });
}

void addCone(PropBuilder& m, vec3 at) {
    m.loose("trash", 3, at, {0.36f, 0.7f, 0.36f}, [&] {
        m.box(orange, at, {0.46f, 0.07f, 0.46f});
        m.cylinder(orange, at + vec3(0, 0.06f, 0), 0.18f, 0.66f, Axis::y, 6).taper(0.25f, 0.25f);
        // At this height the cone has narrowed to 0.135, so the band of 0.145 shows by 0.01.
        m.cylinder(white, at + vec3(0, 0.28f, 0), 0.145f, 0.16f, Axis::y, 6).taper(0.8f, 0.8f);
    });
}

void addTub(PropBuilder& m, vec3 at, float height) {
    m.loose("solid", 220, at, {0.9f, 0.8f, 0.9f}, [&] {
        const int pot = m.theme == desertTheme || m.theme == canyonTheme ? brick
                        : m.theme == winterTheme                         ? darkWood
                                                                         : concrete;
        m.box(pot, at, {0.8f, 0.55f, 0.8f}).taper(1.2f, 1.2f);
        // The plant starts at 0.35, below the rim at 0.55, so that its foot is hidden in the pot.
        // A height of 1.5 gives a size of 0.5.
        addWildTree(m, m.theme, at + vec3(0, 0.35f, 0), height / 3, m.variant);
    });
}

void addParasol(PropBuilder& m, vec3 at, int colour) {
    m.loose("trash", 9, at, {0.8f, 2, 0.8f}, [&] {
        m.box(white, at, {0.09f, 2.2f, 0.09f});
        m.cylinder(white, at + vec3(0, 0.68f, 0), 0.5f, 0.07f, Axis::y, 7);
        m.cylinder(colour, at + vec3(0, 1.85f, 0), 1.15f, 0.45f, Axis::y, 8).taper(0.08f, 0.08f);
    });
    // Each chair is loose by itself, so it can be knocked over without the table. `side` also puts
    // its back on the outer edge, which makes both chairs face the table.
    for (float side : {-1.0f, 1.0f}) {
        vec3 chair = at + vec3(0.2f * side, 0, 1.15f * side);
        m.loose("trash", 4, chair, {0.45f, 0.8f, 0.45f}, [&] {
            m.box(colour, chair + vec3(0, 0.36f, 0), {0.46f, 0.07f, 0.46f});
            m.box(colour, chair + vec3(0, 0.4f, 0.2f * side), {0.46f, 0.45f, 0.07f});
            m.box(white, chair, {0.3f, 0.36f, 0.3f}).taper(0.4f, 0.4f);
        });
    }
}

void addBarrel(PropBuilder& m, vec3 at) {
    m.loose("trash", 25, at, {0.6f, 0.9f, 0.6f}, [&] {
        m.cylinder(wood, at, 0.32f, 0.9f, Axis::y, 8).ends(darkWood);
        // The hoops are 0.02 wider than the barrel, so that they stand out from it.
        for (float y : {0.14f, 0.66f}) m.cylinder(darkMetal, at + vec3(0, y, 0), 0.34f, 0.1f, Axis::y, 8);
    });
}

void addCrate(PropBuilder& m, vec3 at, int content) {
    m.loose("trash", 8, at, {0.8f, 0.5f, 0.6f}, [&] {
        m.box(wood, at, {0.85f, 0.45f, 0.65f});
        // The test is for negative numbers because 0 may be a slot too. The filling starts 0.05
        // below the rim and rises 0.11 above it.
        m.box(content < 0 ? darkWood : content, at + vec3(0, 0.4f, 0), {0.72f, 0.16f, 0.52f}).taper(0.8f, 0.7f);
    });
}

void addSnowman(PropBuilder& m, vec3 at) {
    m.loose("trash", 25, at, {1, 1.9f, 1}, [&] {
        // The balls overlap, and the lowest sinks 0.1 into the ground, so that the figure looks
        // joined and rests firmly. The nose points to +x, and there is no yaw to turn it.
        m.ball(roof, at + vec3(0, -0.1f, 0), {1.2f, 1.1f, 1.2f}, 7);
        m.ball(roof, at + vec3(0, 0.75f, 0), {0.85f, 0.8f, 0.85f}, 7);
        m.ball(roof, at + vec3(0, 1.35f, 0), {0.6f, 0.58f, 0.6f}, 7);
        m.box(orange, at + vec3(0.4f, 1.56f, 0), {0.4f, 0.12f, 0.12f});
        m.cylinder(black, at + vec3(0, 1.82f, 0), 0.33f, 0.08f, Axis::y, 7);
        m.cylinder(black, at + vec3(0, 1.86f, 0), 0.22f, 0.36f, Axis::y, 7);
        m.cylinder(red, at + vec3(0, 1.3f, 0), 0.36f, 0.16f, Axis::y, 7);
    });
}

void addStreetTree(PropBuilder& m, vec3 at, float size, int seed) {
    const auto shapes = [&] { addWildTree(m, m.theme, at, size, seed); };
    // isCactus gets the same theme and seed as addWildTree, so that what is registered matches
    // what is drawn.
    isCactus(m.theme, seed) ? m.cactus(at, shapes) : m.tree(at, shapes);
}

}  // namespace content
