/*
 * Draws one large ornament into the builder it is given. drawLandmark picks a function by number,
 * and that function puts boxes, cylinders and balls together in the cell's own coordinates. A
 * shape's position is the middle of its foot, so heights add up from the ground and each part
 * starts a little inside the one below, which leaves no gap. Parts with a front are modelled
 * towards +z and then turned as a group by `place`. The functions share no state, so one can be
 * changed without touching the others.
 */
#include "content/world/landmarks.h"

#include <cmath>

#include "content/world/themes.h"
#include "content/world/wildPlants.h"

namespace content {

namespace {

// Given to `place` as the yaw of whatever has a face: the hubcap, the dish, and the features of
// cactus and snowman. Inside such a block +z is the front.
constexpr float toCamera = 45;  ///< degrees; open land lies turned by a quarter

// The lower step ends at 0.2, where the upper one begins, and the top lies at 0.55. What stands on
// it starts at 0.4 or 0.5, so it is sunk in slightly.
void steps(PieceBuilder& m, float radius) {
    m.cylinder(kerb, {0, -0.05f, 0}, radius + 0.5f, 0.25f, Axis::y, 10);
    m.cylinder(concrete, {0, 0.2f, 0}, radius, 0.35f, Axis::y, 10);
}

/// The emblem of all who drive here.
void hubcap(PieceBuilder& m) {
    steps(m, 2.4f);
    m.place({0, 0.5f, 0}, toCamera, [&] {
        m.box(concrete, {0, 0, 0}, {2.2f, 0.9f, 1.3f}).taper(0.8f, 0.8f);
        // All round parts share one centre although their y differs, because y is the lowest
        // point: 0.4 + 2.7, 0.95 + 2.15, 1.25 + 1.85 and 2.5 + 0.6 all give 3.1. Whoever changes a
        // radius must move y against it. The lengths grow from 0.8 to 1.3, so each layer stands
        // out in front of the last.
        m.cylinder(tyre, {0, 0.4f, 0}, 2.7f, 0.8f, Axis::z, 16);
        m.cylinder(chrome, {0, 0.95f, 0}, 2.15f, 1, Axis::z, 16);
        m.cylinder(darkMetal, {0, 1.25f, 0}, 1.85f, 1.08f, Axis::z, 16);
        // Each bar crosses the whole wheel, so five of them, 36 degrees apart, make ten spokes.
        for (int n = 0; n < 5; ++n) m.box(chrome, {0, 1.3f, 0}, {0.5f, 3.6f, 1.16f}).turn(0, 0, n * 36.0f);
        m.cylinder(gold, {0, 2.5f, 0}, 0.6f, 1.3f, Axis::z, 10);
    });
}

void waterTower(PieceBuilder& m) {
    for (float x : {-1.5f, 1.5f})
        for (float z : {-1.5f, 1.5f}) {
            // The lean moves the top of a leg inwards by a fifth of its distance: from 1.5 at the
            // foot to 1.2 under the tank.
            m.box(darkMetal, {x, 0, z}, {0.24f, 4.2f, 0.24f}).lean(-x * 0.2f, -z * 0.2f);
            m.box(concrete, {x, 0, z}, {0.7f, 0.2f, 0.7f});
        }
    for (float y : {1.4f, 2.9f}) m.box(darkMetal, {0, y, 0}, {2.9f, 0.12f, 2.9f}).taper(0.98f, 0.98f);
    m.cylinder(awning, {0, 4.1f, 0}, 2, 0.8f, Axis::y, 12);
    m.cylinder(white, {0, 4.9f, 0}, 2, 0.8f, Axis::y, 12);
    m.cylinder(awning, {0, 5.7f, 0}, 2, 0.7f, Axis::y, 12);
    m.cylinder(roofDark, {0, 6.4f, 0}, 2.2f, 1.1f, Axis::y, 12).taper(0.06f, 0.06f);
}

/// A dish that listens to the sky.
void telescope(PieceBuilder& m) {
    steps(m, 1.9f);
    m.box(white, {0, 0.5f, 0}, {1.5f, 2, 1.5f}).taper(0.6f, 0.6f);
    m.place({0, 2.4f, 0}, toCamera, [&] {
        constexpr float tilt = 62;
        m.cylinder(lightGrey, {0, -0.3f, 0.4f}, 0.9f, 1.1f, Axis::y, 12).taper(3, 3).turn(0, tilt);
        // The three discs get smaller and each lies a little higher and further forward, so that
        // every one shows in front of the larger one behind it.
        m.cylinder(grey, {0, 0.35f, 1.1f}, 2.7f, 0.12f, Axis::y, 12).turn(0, tilt);
        m.cylinder(white, {0, 0.37f, 1.14f}, 2.45f, 0.14f, Axis::y, 12).turn(0, tilt);
        m.cylinder(lightGrey, {0, 0.4f, 1.18f}, 1.2f, 0.16f, Axis::y, 12).turn(0, tilt);
        // One value gives both the place and the angle: 1.6 stands at 0.8 and turns by 19.2
        // degrees, and the negative one mirrors that.
        for (float x : {-1.6f, 1.6f}) m.box(darkMetal, {x / 2, 0.5f, 1.7f}, {0.12f, 2, 0.12f}).turn(0, tilt, x * 12);
        m.ball(red, {0, 1.3f, 2.6f}, {0.6f, 0.6f, 0.6f}, 6);
    });
}

/// It came down here, long ago.
void aeroplane(PieceBuilder& m) {
    m.place({0, 0.3f, 0}, 70, [&] {
        m.cylinder(lightGrey, {0, 0, 0.3f}, 0.85f, 5.6f, Axis::z, 9).turn(0, 5);
        m.cylinder(awning, {0, 0.1f, 3.3f}, 0.75f, 0.9f, Axis::z, 9).taper(0.5f, 0.5f);
        m.box(awning, {0, 1.1f, 0.6f}, {7.4f, 0.16f, 1.5f}).turn(0, 0, 7);
        m.box(awning, {0, 0.8f, -2.4f}, {2.8f, 0.14f, 0.9f});
        m.box(awning, {0, 0.9f, -2.5f}, {0.16f, 1.6f, 1}).taper(1, 0.6f);
        m.box(glass, {0, 1.4f, 1.3f}, {0.9f, 0.55f, 1.3f}).taper(0.7f, 0.6f);
        m.box(darkMetal, {0, 0.75f, 3.85f}, {0.2f, 2.6f, 0.12f}).turn(0, 0, 35);
    });
    // Outside the block above, so these positions are in the cell and do not turn with the wreck.
    for (float x : {-2.4f, 1.8f}) addTuft(m, hedge, {x, 0, 1.9f}, 0.8f);
}

/// Somebody has collected them for years.
void tyreTower(PieceBuilder& m) {
    for (int row = 0; row < 6; ++row) {
        // Integer division makes two layers of each size: 3, 3, 2, 2, 1, 1 to a side, which is 28
        // tyres.
        const int across = 3 - row / 2;
        for (int n = 0; n < across * across; ++n) {
            // Subtracting half of the last index centres each layer: two to a side lie at -0.75
            // and 0.75. The spacing of 1.5 just exceeds the width of 1.48, so neighbours do not
            // cut into each other.
            const vec3 at((n % across - (across - 1) / 2.0f) * 1.5f, row * 0.55f,
                          (n / across - (across - 1) / 2.0f) * 1.5f);
            m.cylinder(row % 2 ? tyre : darkGrey, at, 0.74f, 0.55f, Axis::y, 8);
        }
    }
    m.box(wood, {0, 3.2f, 0}, {0.14f, 3, 0.14f});
    m.box(yellow, {0.75f, 5.2f, 0}, {1.4f, 0.9f, 0.08f});
}

// --- what only one island is proud of

void apple(PieceBuilder& m) {
    steps(m, 2);
    m.ball(red, {0, 0.4f, 0}, {4.2f, 3.9f, 4.2f}, 9);
    m.box(trunk, {0, 4, 0}, {0.3f, 1.2f, 0.3f}).lean(0.3f, 0);
    m.ball(leafLight, {0.9f, 4.5f, 0}, {1.7f, 0.35f, 0.8f}, 6);
}

void cactus(PieceBuilder& m) {  // with a hat
    m.cylinder(green, {0, 0, 0}, 1, 5, Axis::y, 9);
    for (float side : {-1.0f, 1.0f}) {
        // Arms at different heights keep it from looking like a cross. Their inner ends, at 0.7,
        // are hidden in the trunk of radius 1.
        const float y = side < 0 ? 1.8f : 2.6f;
        m.box(green, {side * 1.5f, y, 0}, {1.6f, 0.8f, 0.8f});
        m.box(green, {side * 2, y, 0}, {0.8f, 1.9f, 0.8f});
    }
    m.cylinder(yellow, {0, 4.8f, 0}, 2.1f, 0.3f, Axis::y, 12).taper(1.08f, 1.08f);
    m.cylinder(yellow, {0, 5, 0}, 1, 1.2f, Axis::y, 10).taper(0.6f, 0.6f);
    // The band is 0.03 wider than the foot of the crown, or the two surfaces would flicker through
    // each other.
    m.cylinder(red, {0, 5.05f, 0}, 1.03f, 0.3f, Axis::y, 10);
    m.place({0, 3.6f, 0}, toCamera, [&] {
        for (float x : {-0.42f, 0.42f}) m.box(black, {x, 0, 0.95f}, {0.65f, 0.45f, 0.2f});
        m.box(white, {0, -0.7f, 0.92f}, {0.9f, 0.2f, 0.2f});
    });
}

void snowman(PieceBuilder& m) {
    // Starts below the ground, so that the ball rests on a broad foot instead of a point.
    m.ball(white, {0, -0.4f, 0}, {4.2f, 3.4f, 4.2f}, 10);
    m.ball(white, {0, 2.2f, 0}, {3, 2.6f, 3}, 10);
    m.ball(white, {0, 4.2f, 0}, {2.1f, 2, 2.1f}, 9);
    m.cylinder(red, {0, 4.05f, 0}, 1.05f, 0.45f, Axis::y, 10);
    m.cylinder(black, {0, 5.85f, 0}, 1.2f, 0.16f, Axis::y, 10);
    m.cylinder(black, {0, 5.95f, 0}, 0.8f, 1.1f, Axis::y, 10);
    // Only what has a front is turned; the balls and the hat are round and can stay outside.
    m.place({0, 0, 0}, toCamera, [&] {
        m.cylinder(orange, {0, 4.9f, 1.5f}, 0.2f, 1.2f, Axis::z, 6).taper(0.1f, 0.1f);
        for (float x : {-0.4f, 0.4f}) m.box(black, {x, 5.35f, 0.92f}, {0.22f, 0.24f, 0.2f});
        for (float y : {2.6f, 3.3f}) m.box(black, {0, y, 1.45f}, {0.3f, 0.3f, 0.2f});
        m.box(red, {0.6f, 3, 1.35f}, {0.5f, 1.3f, 0.25f}).turn(0, 0, 8);
    });
}

void pineapple(PieceBuilder& m) {
    steps(m, 1.9f);
    for (int row = 0; row < 5; ++row) {
        // Half a wave makes the belly: the radii come to about 1.46, 1.74, 1.79, 1.61 and 1.25.
        // Layers are 0.82 high but 0.8 apart, so they overlap.
        const float radius = 1.15f + 0.65f * std::sin(0.5f + row * 0.62f);
        m.cylinder(row % 2 ? gold : yellow, {0, 0.5f + row * 0.8f, 0}, radius, 0.82f, Axis::y, 9);
    }
    for (int n = 0; n < 8; ++n)
        m.place({0, 4.4f, 0}, n * 45.0f, [&] {
            m.box(n % 2 ? leaf : leafLight, {0, 0, 0.5f}, {0.7f, 1.9f, 0.2f}).taper(0.1f, 1).turn(0, n % 2 ? 38 : 16);
        });
}

void dinosaur(PieceBuilder& m) {
    m.place({0, 0, 0}, 20, [&] {
        m.ball(green, {0, 1.1f, -0.2f}, {2.3f, 2.3f, 3.9f}, 8);
        for (float z : {-1.2f, 0.9f}) m.box(green, {0.7f, 0, z}, {0.6f, 1.8f, 0.7f}).both();
        m.box(green, {0, 2.2f, 1.7f}, {0.9f, 3.2f, 0.9f}).taper(0.6f, 0.6f).lean(0, 1);
        m.box(green, {0, 5.2f, 3}, {0.8f, 0.7f, 1.3f}).taper(0.9f, 0.8f);
        m.box(green, {0, 1.6f, -2.6f}, {0.9f, 0.8f, 2.6f}).taper(0.6f, 1).turn(0, 14);
        // The plates follow the curve of the back. The distance from 2.5 lowers them, so their
        // feet lie at 2.55, 2.77, 2.99 and then back down the same way.
        for (int n = 0; n < 6; ++n)
            m.box(orange, {0, 3.1f - std::abs(n - 2.5f) * 0.22f, 1.2f - n * 0.65f}, {0.14f, 0.7f, 0.5f}).taper(1, 0.1f);
        m.box(black, {0.41f, 5.55f, 3.2f}, {0.06f, 0.16f, 0.16f}).both();
    });
}

void mushrooms(PieceBuilder& m) {
    // Each row is x, z, radius of the cap, height of the stem. All else is a share of these, so a
    // new mushroom needs just a row.
    constexpr float places[][4] = {{0, 0, 2.6f, 3.4f}, {2.3f, -1.4f, 1.3f, 1.7f}, {-2, 1.9f, 1.1f, 1.3f}};
    for (auto [x, z, radius, height] : places) {
        m.cylinder(white, {x, 0, z}, radius * 0.36f, height, Axis::y, 8).taper(0.8f, 0.8f);
        m.cylinder(red, {x, height * 0.9f, z}, radius, radius * 0.75f, Axis::y, 10).taper(0.25f, 0.25f);
        for (int n = 0; n < 6; ++n)
            m.place({x, height * 0.9f, z}, n * 60.0f, [&] {
                // The cap loses three quarters of its radius over a height of three quarters of
                // its radius, so its side slopes by 45 degrees, and the spots are turned to match.
                // Another taper or height of the cap needs another angle here.
                m.cylinder(white, {0, radius * 0.28f, radius * 0.68f}, radius * 0.14f, radius * 0.12f, Axis::y, 6)
                    .turn(0, 45);
            });
    }
}

}  // namespace

// Kinds 0 to 4 look the same on all islands; from 5 on, the theme decides. Neither number is
// checked, so both must be in range.
void drawLandmark(PieceBuilder& m, int kind, int theme) {
    constexpr void (*everywhere[])(PieceBuilder&) = {hubcap, waterTower, telescope, aeroplane, tyreTower};
    // Indexed by theme, so the order must be that of the themes. A missing entry would still
    // compile and leave a null pointer to be called.
    constexpr void (*special[themeCount])(PieceBuilder&) = {apple, cactus, snowman, pineapple, dinosaur, mushrooms};
    // Keeps the last kind free for the special ones: adding to `everywhere` requires raising
    // landmarkKinds as well.
    static_assert(std::size(everywhere) + 1 == landmarkKinds);
    (kind + 1 < landmarkKinds ? everywhere[kind] : special[theme])(m);
}

}  // namespace content
