// Buildings that fill two by two cells. They are drawn from the middle of their plot, which is 16 units wide, with the
// street at +z.

#include "content/models/parts.h"
#include "content/world/buildings/houses.h"
#include "content/world/items/furniture.h"

namespace content {

namespace {

using B = BuildingBuilder;

constexpr float plot = 16;

// The drawn box is sunk 0.1 into the land and made 0.1 taller, so its top stays at foot.y +
// size.y: walls of 3.6 run from -0.1 to 3.6 and no gap shows below them. The solid keeps the plain
// measures, and roofs and decks are set at the height given here.
void hall(B& m, vec3 foot, vec3 size, int slot = wall) {
    m.box(slot, foot - vec3(0, 0.1f, 0), size + vec3(0, 0.1f, 0));
    m.solid(foot, size);
}

/// On the walls that do not look at the street, since the camera sees half of all buildings from behind.
void windowsBehind(B& m, vec3 foot, vec3 size, float y, vec2 pane) {
    // The number of windows is the length of the wall over this, cut to a whole number: 14 units
    // give 5 and 6.4 give 2. A wall shorter than 2.6 would ask for none.
    constexpr float apart = 2.6f;
    // Yaw 0 is the street front, which the callers fill themselves.
    for (float yaw : {90.0f, -90.0f, 180.0f})
        m.onWall(foot, size, yaw, [&](float width) { m.windows(width, y, pane, static_cast<int>(width / apart)); });
}

/// A patch: a box that stands out of the land by so little has a dotted edge.
void ground(B& m, int slot) {
    // The land lies at 0.02 and what the buildings paint on it starts at 0.04, with different
    // colours a hundredth apart. Two colours at one height would flicker.
    constexpr float overlap = 0.03f;  // or one looks under its rim
    m.patch(slot, {0, 0.02f, 0}, {plot + overlap, plot + overlap});
}

// Bays have a line on both sides, so there is one line more than bays. For 5 bays they lie from -6
// to 6 around the middle, 2.4 apart, on asphalt 12.4 wide.
void parkingBays(B& m, vec3 at, int count) {
    constexpr float width = 2.4f;
    m.patch(parking, at + vec3(0, 0.04f, 0), {count * width + 0.4f, 5});
    for (int i = 0; i <= count; ++i) m.patch(roadLine, at + vec3((i - count / 2.0f) * width, 0.05f, 0), {0.12f, 4.4f});
}

// --- towns

void church(B& m) {
    ground(m, grass);
    // Runs from z 2 to 8, so it begins under the tower and ends at the edge of the plot.
    m.patch(path, {0, 0.04f, 5}, {2, 6});
    hall(m, {0, 0, -2}, {6.5f, 3.6f, 9});
    for (float yaw : {90.0f, -90.0f})
        m.onWall({0, 0, -2}, {6.5f, 0, 9}, yaw, [&](float width) { m.windows(width, 1, {0.9f, 1.9f}, 4); });
    m.roofOver({0, 3.6f, -2}, {6.5f, 9});
    // The tower stands from z 1.6 to 4.2 while the nave ends at 2.5, so they run into each other
    // and leave no seam.
    hall(m, {0, 0, 2.9f}, {3, 7, 2.6f}, wallSecond);
    // Inside onWall, x runs along the wall from its middle, y goes up and z points out of it. A
    // panel is placed by its lower edge, and its small z lifts it off what lies behind.
    m.onWall({0, 0, 2.9f}, {3, 0, 2.6f}, 0, [&](float) {
        m.entrance(0, {1.3f, 2.3f});
        m.panel({0, 5, 0.03f}, {1.1f, 1.1f}, cornice);
        // The hands meet near the middle of the face, which spans y 5 to 6.1. One points up and
        // one to the right, so it is three o'clock.
        m.panel({0, 5.5f, 0.05f}, {0.12f, 0.45f}, black);
        m.panel({0.15f, 5.45f, 0.05f}, {0.4f, 0.12f}, black);
    });
    m.turret({0, 7, 2.9f}, 1.3f, 1.4f, wallSecond);
    // The cast drops the half, which gives the trees the numbers -9, -1, 1 and 9, each a different
    // one.
    for (float x : {-5.5f, 5.5f})
        for (float z : {-4.0f, 4.0f}) addStreetTree(m, {x, 0, z}, 1.4f, static_cast<int>(x + z));
}

void school(B& m) {
    ground(m, pavementLight);
    hall(m, {0, 0, -4.2f}, {14, 3.6f, 6.4f});
    m.onWall({0, 0, -4.2f}, {14, 0, 6.4f}, 0, [&](float) {
        // Each group spans x 1.9 to 6.7 on its side, which keeps the windows clear of the porch,
        // 1.7 to either side of the middle.
        for (float x : {-4.3f, 4.3f}) m.place({x, 0, 0}, 0, [&] { m.windows(4.8f, 1, {1.1f, 1.5f}, 3); });
    });
    windowsBehind(m, {0, 0, -4.2f}, {14, 0, 6.4f}, 1, {1.1f, 1.5f});
    // A roof turned by 90 takes its measures in the other order, depth before width. The same
    // holds for the other turned roofs here.
    m.roofOver({0, 3.6f, -4.2f}, {6.4f, 14}, wall, 90);
    hall(m, {0, 0, -0.6f}, {3.4f, 4.6f, 1.6f}, wallSecond);
    m.onWall({0, 0, -0.6f}, {3.4f, 0, 1.6f}, 0, [&](float) {
        m.entrance(0, {1.7f, 2.3f});
        m.signboard(0, 2.7f, {3.2f, 0.8f}, sign, "SCHOOL");
    });
    m.roofOver({0, 4.6f, -0.6f}, {3.4f, 1.8f}, wallSecond);
    m.patch(wallSecond, {-3.5f, 0.04f, 4}, {7, 5.4f});  // the court
    m.patch(roadLine, {-3.5f, 0.05f, 4}, {0.14f, 5.2f});
    m.patch(roadLine, {-3.5f, 0.05f, 4}, {1.6f, 1.6f});
    // Covers the inside of the square below it, and the line there too, so that a frame 0.15 wide
    // is left.
    m.patch(wallSecond, {-3.5f, 0.06f, 4}, {1.3f, 1.3f});
    // The drawing inside loose keeps the coordinates of the plot, unlike that inside onWall or
    // place. The box given to loose and the parts drawn must therefore be moved together.
    for (float x : {-6.8f, -0.2f})
        m.loose("lp", 120, {x, 0, 4}, {0.3f, 2.5f, 0.3f}, [&] {
            m.box(lightGrey, {x, 0, 4}, {0.15f, 2.4f, 0.15f});
            m.box(white, {x, 2.2f, 4}, {0.12f, 0.8f, 1.1f});
        });
    m.loose("lp", 200, {2.6f, 0, 5.5f}, {0.3f, 5, 0.3f}, [&] {
        m.box(lightGrey, {2.6f, 0, 5.5f}, {0.14f, 5.5f, 0.14f});
        m.box(awning, {3.4f, 4.4f, 5.5f}, {1.6f, 1, 0.06f});
    });
    addStreetTree(m, {6.2f, 0, 2.6f}, 1.4f, 3);
    addStreetTree(m, {6.2f, 0, 6}, 1.2f, 4);
}

void supermarket(B& m) {
    ground(m, pavement);
    hall(m, {0, 0, -4}, {15, 4, 7}, wallSecond);
    m.onWall({0, 0, -4}, {15, 0, 7}, 0, [&](float) {
        for (float x : {-4.6f, 4.6f}) m.shopWindow(x, 5, 2);
        m.panel({0, 0, 0.03f}, {2.6f, 2.4f}, windowLit);
        m.box(awning, {0, 2.6f, 0.55f}, {15, 0.22f, 1.1f});
        m.box(cornice, {0, 2.95f, 0.16f}, {9, 1.7f, 0.3f});
        m.signboard(0, 3.05f, {8.4f, 1.5f}, awning, "SUPER");
    });
    windowsBehind(m, {0, 0, -4}, {15, 0, 7}, 2, {1.2f, 0.9f});
    m.deck({0, 4, -4}, {15, 7}, wallDark);
    for (float x : {-4.0f, 0.5f}) m.box(lightGrey, {x, 4, -4.5f}, {1.8f, 0.9f, 1.4f}).ends(darkGrey);
    // The asphalt covers x -7.7 to 4.7, which leaves the strip at x 6.6 free for the trolleys.
    parkingBays(m, {-1.5f, 0, 5}, 5);
    m.box(blue, {6.6f, 0, 3.2f}, {1.6f, 0.1f, 2.6f});
    for (float z : {2.4f, 3.1f, 3.8f})
        m.loose("trash", 20, {6.6f, 0, z}, {0.7f, 0.9f, 0.5f}, [&] {
            m.box(metal, {6.6f, 0.3f, z}, {0.7f, 0.6f, 0.5f});
        });
}

void cinema(B& m) {
    ground(m, pavementLight);
    hall(m, {0, 0, -1.6f}, {13, 6.2f, 11.5f});
    m.deck({0, 6.2f, -1.6f}, {13, 11.5f}, wallDark);
    m.box(lightGrey, {-3, 6.2f, -3.5f}, {2.4f, 0.9f, 2});
    m.onWall({0, 0, -1.6f}, {13, 0, 11.5f}, 0, [&](float) {
        for (float x : {-2.0f, 2.0f}) m.panel({x, 0, 0.03f}, {2.6f, 2.3f}, windowLit);
        // Frame, poster and picture lie at 0.03, 0.05 and 0.06, each smaller than the one behind
        // it. The sign of x picks the colours.
        for (float x : {-5.0f, 5.0f}) {  // what is on
            m.panel({x, 0.5f, 0.03f}, {1.9f, 2.4f}, gold);
            m.panel({x, 0.65f, 0.05f}, {1.6f, 2.1f}, x < 0 ? purple : lightBlue);
            m.panel({x, 0.9f, 0.06f}, {0.8f, 0.9f}, x < 0 ? yellow : red);
        }
        m.box(awning, {0, 2.7f, 0.9f}, {9, 0.9f, 1.8f});
        addLetters(m, white, "MOVIES", {0, 2.88f, 1.82f}, 0.55f, 0, 0);
        // The strips are 0.1 wider than the canopy at each end and overlap its lower and upper
        // edge, so they show as bright rims all round.
        m.box(lamp, {0, 2.62f, 0.9f}, {9.2f, 0.14f, 2});
        m.box(lamp, {0, 3.55f, 0.9f}, {9.2f, 0.14f, 2});
        m.box(awning, {0, 3.7f, 0.3f}, {1.5f, 4.4f, 0.6f});
        // The panels climb from 4 to 7.69 on a fin that ends at 8.1, well above the roof at 6.2.
        for (int i = 0; i < 4; ++i) m.panel({0, 4 + i * 0.98f, 0.62f}, {0.9f, 0.75f}, i % 2 ? lamp : white);
    });
    windowsBehind(m, {0, 0, -1.6f}, {13, 0, 11.5f}, 3.4f, {1.1f, 1.5f});
}

void fillingStation(B& m) {
    ground(m, parking);
    hall(m, {0, 0, -5.2f}, {13, 3.2f, 4.6f});
    m.onWall({0, 0, -5.2f}, {13, 0, 4.6f}, 0, [&](float) {
        // From left to right the window takes x -5.8 to 0.2, the door 0.65 to 1.95 and the gate
        // 2.9 to 5.9. Widening one means moving the others.
        m.shopWindow(-2.8f, 6, 1.9f);
        m.entrance(1.3f, {1.3f, 2.2f});
        m.panel({4.4f, 0, 0.03f}, {3, 2.5f}, lightGrey);  // a workshop's gate
        for (float y : {0.6f, 1.2f, 1.8f}) m.panel({4.4f, y, 0.05f}, {3, 0.1f}, grey);
    });
    windowsBehind(m, {0, 0, -5.2f}, {13, 0, 4.6f}, 1, {1, 1.2f});
    m.deck({0, 3.2f, -5.2f}, {13, 4.6f}, awning);
    for (float x : {-3.6f, 3.6f}) {
        m.box(pavementLight, {x, 0, 2}, {1.6f, 0.2f, 3.4f});
        m.box(white, {x, 0, 2}, {0.4f, 4, 0.4f});
        m.solid({x, 0, 2}, {0.5f, 4, 0.5f}, "solid");
        for (float z : {1.0f, 3.0f}) {
            // The pumps stand at 0.2, the top of the kerb drawn above.
            m.loose("solid", 120, {x, 0.2f, z}, {0.7f, 1.5f, 0.7f}, [&] {
                m.box(awning, {x, 0.2f, z}, {0.7f, 1.5f, 0.6f});
                m.box(white, {x, 1.05f, z}, {0.74f, 0.45f, 0.45f});
            });
        }
    }
    m.box(white, {0, 4, 2}, {11, 0.25f, 6.4f});
    m.box(awning, {0, 4.2f, 2}, {11.3f, 0.5f, 6.7f});
    // The canopy's top is at 4.2 + 0.5 = 4.7, so the paint lies just over it and the stripe just
    // over that.
    m.patch(white, {0, 4.71f, 2}, {10.2f, 5.6f});
    m.patch(awning, {0, 4.73f, 2}, {1.6f, 5.64f});
    m.box(white, {7, 0, 6.5f}, {1.3f, 4.4f, 0.3f});
    m.solid({7, 0, 6.5f}, {1.3f, 4.4f, 0.4f}, "lp");
    // The sign is 0.3 thick, so 0.17 from its middle is just outside either face. The yaw of 180
    // repeats the panels on the back, and the topmost one gets the colour of the canopy.
    for (int i = 0; i < 4; ++i)
        for (float yaw : {0.0f, 180.0f})
            m.place({7, 0, 6.5f}, yaw, [&] { m.panel({0, 1 + i * 0.8f, 0.17f}, {1, 0.55f}, i == 3 ? awning : black); });
}

void fireStation(B& m) {
    ground(m, pavementLight);
    hall(m, {-1.6f, 0, -2.5f}, {11.5f, 4.2f, 9}, brick);
    m.onWall({-1.6f, 0, -2.5f}, {11.5f, 0, 9}, 0, [&](float) {
        // These are measured from the middle of the hall, which stands at x -1.6. On the plot the
        // gates are at -5.2, -1.6 and 2, where the drives are laid further down.
        for (float x : {-3.6f, 0.0f, 3.6f}) {
            m.panel({x, 0, 0.02f}, {3.1f, 3.1f}, white);
            m.panel({x, 0, 0.04f}, {2.7f, 2.9f}, red);
            m.panel({x, 1.7f, 0.06f}, {2.3f, 0.5f}, glassLight);
        }
        m.signboard(0, 3.2f, {3.4f, 0.85f}, red, "FIRE");
    });
    windowsBehind(m, {-1.6f, 0, -2.5f}, {11.5f, 0, 9}, 1.4f, {1.1f, 1.5f});
    m.roofOver({-1.6f, 4.2f, -2.5f}, {9, 11.5f}, brick, 90);
    hall(m, {6, 0, -3}, {3, 7.4f, 3}, wall);
    m.onAllWalls({6, 0, -3}, {3, 0, 3}, [&](float width) { m.windows(width, 5.4f, {0.9f, 1.2f}, 1); });
    m.roofOver({6, 7.4f, -3}, {3, 3});
    m.patch(yellow, {-1.6f, 0.05f, 4.6f}, {11, 0.3f});
    for (float x : {-5.2f, -1.6f, 2.0f}) m.patch(parking, {x, 0.04f, 4.8f}, {2.8f, 5.2f});
}

/// A bath in the open; on the ice of the winter island one skates.
void pool(B& m) {
    const bool isIce = m.theme == winterTheme;
    ground(m, pavementLight);
    m.box(white, {0, 0, -0.5f}, {11.4f, 0.16f, 7.4f});
    // The basin is a full block 0.16 high, and the water is painted on top of it. What stays
    // uncovered is a rim of 0.4.
    m.patch(isIce ? lightBlue : water, {0, 0.17f, -0.5f}, {10.6f, 6.6f});
    for (float z : {-2.2f, -0.5f, 1.2f}) m.patch(isIce ? white : lightBlue, {0, 0.18f, z}, {10.4f, 0.14f});
    hall(m, {0, 0, -6.3f}, {13, 2.6f, 2.6f}, wallSecond);
    m.onWall({0, 0, -6.3f}, {13, 0, 2.6f}, 0, [&](float width) {
        // The spacing is 13 / 7.5 = 1.73, so the outer doors stand at 5.2 from the middle and end
        // at 5.75, inside the wall's 6.5.
        for (int i = 0; i < 7; ++i) m.panel({(i - 3) * width / 7.5f, 0, 0.03f}, {1.1f, 2}, i % 2 ? awning : door);
    });
    windowsBehind(m, {0, 0, -6.3f}, {13, 0, 2.6f}, 0.9f, {0.8f, 1});
    m.roofOver({0, 2.6f, -6.3f}, {2.6f, 13}, wallSecond, 90);
    for (float x : {6.2f, 7.2f})  // a slide
        for (float z : {-0.95f, -0.05f}) m.box(white, {x, 0, z}, {0.14f, 2.6f, 0.14f});
    m.box(awning, {6.7f, 1.9f, -0.5f}, {1.2f, 0.14f, 1.1f});
    // At 28 degrees a length of 3.2 falls by about 1.5, from the platform at 1.9 to a little above
    // the water.
    m.box(yellow, {4.9f, 1.15f, -0.5f}, {3.2f, 0.12f, 0.9f}).turn(0, 0, 28);
    for (float z : {-0.98f, -0.02f}) m.box(yellow, {4.9f, 1.15f, z}, {3.2f, 0.4f, 0.1f}).turn(0, 0, 28);
    for (float y : {0.4f, 0.9f, 1.4f}) m.box(white, {7.2f, y, -0.5f}, {0.1f, 0.1f, 0.9f});
    // Covers the platform and its posts; the chute is drawn without a solid.
    m.solid({6.7f, 0, -0.5f}, {1.2f, 2.3f, 1.1f}, "solid");
    for (int i = 0; i < 5; ++i) {
        vec3 at(i * 2.6f - 5.2f, 0, 5.4f);
        m.loose("trash", 6, at, {0.8f, 0.5f, 1.6f}, [&] {
            m.box(white, at + vec3(0, 0.2f, 0), {0.7f, 0.12f, 1.6f});
            m.box(i % 2 ? awning : door, at + vec3(0, 0.32f, -0.5f), {0.7f, 0.5f, 0.1f}).turn(0, -30);
        });
    }
}

// --- between the fields

void farm(B& m) {
    ground(m, grass);
    m.patch(path, {-1, 0.04f, 2.5f}, {9, 8.5f});
    // Overlaps the first path from z 5 to 6.75 at the same height, which cannot be seen because
    // the colours are equal.
    m.patch(path, {-1, 0.04f, 6.5f}, {3, 3});
    // Hides the colour slot of the same name for the rest of the function: the barn and the silo's
    // cap are rust or wood.
    const int red = m.theme == meadowTheme || m.theme == winterTheme ? rust : wood;
    hall(m, {-3.4f, 0, -4}, {7, 3.2f, 7}, red);  // the barn
    m.onWall({-3.4f, 0, -4}, {7, 0, 7}, 0, [&](float) {
        m.panel({0, 0, 0.02f}, {3.2f, 2.9f}, white);
        m.panel({0, 0.1f, 0.04f}, {2.9f, 2.65f}, darkWood);
        // The lower edge is at -0.45 so that the middle of the 3.7 long board comes to 1.4, the
        // middle of the door, where the two cross.
        for (float roll : {-42.0f, 42.0f}) m.panel({0, -0.45f, 0.05f}, {0.18f, 3.7f}, white).turn(0, 0, roll);
    });
    m.roofOver({-3.4f, 3.2f, -4}, {7, 7}, red);
    m.cylinder(lightGrey, {2, 0, -5.2f}, 1.5f, 5.6f, Axis::y, 9);
    m.cylinder(red, {2, 5.6f, -5.2f}, 1.6f, 1.2f, Axis::y, 9).taper(0.2f, 0.2f);
    m.pillar({2, 0, -5.2f}, 1.5f, 5, "solid");
    hall(m, {5, 0, 2}, {4.6f, 2.8f, 5});  // the house
    // The front door looks at the yard, towards -x, and not at the street.
    m.onWall({5, 0, 2}, {4.6f, 0, 5}, -90, [&](float) {
        m.entrance(0);
        for (float x : {-1.6f, 1.6f}) m.place({x, 0, 0}, 0, [&] { m.windows(1, 0.9f, {0.8f, 1.1f}, 1); });
    });
    m.onWall({5, 0, 2}, {4.6f, 0, 5}, 0, [&](float width) { m.windows(width, 0.9f, {0.8f, 1.1f}, 2); });
    m.roofOver({5, 2.8f, 2}, {4.6f, 5});
    for (int i = 0; i < 3; ++i) {
        // The first two bales lie at z 1.2 and 2.5. The third is 1.1 higher at z 1.85, midway
        // between them.
        vec3 at(-6.3f + i * 0.4f, i == 2 ? 1.1f : 0.0f, 1.2f + (i == 2 ? 0.65f : i * 1.3f));
        m.loose("trash", 60, at, {1.2f, 1.1f, 1.1f},
                [&] { m.cylinder(crop, at, 0.62f, 1.2f, Axis::x, 8).ends(cropDark); });
    }
    m.box(fence, {-5.2f, 0.75f, 7.4f}, {5, 0.12f, 0.1f});
    for (float x : {-7.6f, -6.0f, -4.4f, -2.8f}) m.box(fence, {x, 0, 7.4f}, {0.14f, 1, 0.14f});
}

/// Boards and trunks beside a long open shed.
void sawmill(B& m) {
    ground(m, earth);
    m.patch(path, {0, 0.04f, 4}, {13, 7});
    m.box(wood, {0, 3, -4.4f}, {13, 0.2f, 6});
    for (float x : {-6.2f, -2.1f, 2.1f, 6.2f})
        for (float z : {-7.0f, -1.8f}) {
            m.box(darkWood, {x, 0, z}, {0.3f, 3, 0.3f});
            m.solid({x, 0, z}, {0.3f, 3, 0.3f}, "boom");
        }
    m.roofOver({0, 3.2f, -4.4f}, {6, 13}, wood, 90);
    // Rows of 4, 3 and 2 trunks. Each row starts 0.45 further in, half the spacing of 0.9, so its
    // trunks rest in the gaps of the row below.
    for (int row = 0; row < 3; ++row)
        for (int i = 0; i < 4 - row; ++i)
            m.cylinder(trunk, {-4.2f, row * 0.75f, 1.6f + i * 0.9f + row * 0.45f}, 0.44f, 5, Axis::x, 7).ends(rope);
    m.solid({-4.2f, 0, 3}, {5, 2, 3.6f}, "boom");
    for (float z : {2.0f, 4.2f})
        for (int i = 0; i < 3; ++i) m.box(i % 2 ? rope : wood, {4, i * 0.4f, z}, {4.4f, 0.36f, 1.5f});
    // One solid for both stacks, so the gap between them is closed as well.
    m.solid({4, 0, 3.1f}, {4.4f, 1.2f, 3.7f}, "boom");
}

}  // namespace

std::span<const LargeBuilding> townLandmarks() {
    // Static, because the span only points at the array and outlives the call.
    static constexpr LargeBuilding all[] = {church, school, supermarket, cinema, fillingStation, fireStation, pool};
    return all;
}

std::span<const LargeBuilding> villageLandmarks() {
    static constexpr LargeBuilding all[] = {farm, fillingStation, sawmill};
    return all;
}

void trainStation(BuildingBuilder& m) {
    constexpr float floor = 0.32f;  // of the platform
    // Everything stands on the platform and not on the land, so this building lays no ground and
    // its walls are not sunk.
    const vec3 foot(0, floor, -1.6f), size(7, 3.2f, 3.8f);
    m.box(wallSecond, foot, size);
    m.solid(foot, size);
    m.onWall(foot, size, 0, [&](float) {
        m.entrance(0, {1.5f, 2.2f});
        for (float x : {-2.2f, 2.2f}) m.place({x, 0, 0}, 0, [&] { m.windows(1.4f, 0.9f, {1, 1.4f}, 1); });
    });
    m.onWall(foot, size, 180, [&](float width) { m.windows(width, 0.9f, {1, 1.4f}, 4); });
    m.roofOver(foot + vec3(0, size.y, 0), {size.z, size.x}, wallSecond, 90);
    // Begins at the front wall, z 0.3, and reaches 3.1; the posts below carry its outer edge.
    m.box(roofDark, {0, floor + 2.75f, 1.7f}, {7.6f, 0.16f, 2.8f});
    for (float x : {-3.4f, 3.4f}) m.box(windowFrame, {x, floor, 2.8f}, {0.16f, 2.75f, 0.16f});
    m.cylinder(white, {0, floor + 3, 2.9f}, 0.5f, 0.16f, Axis::z, 10);
    m.panel({0, floor + 3.45f, 3}, {0.1f, 0.4f}, black);
}

}  // namespace content
