// Pavements beside the streets of cities and towns, with the road at +x. In villages the same kinds are narrow lanes.

#include "content/world/groundLooks.h"
#include "content/world/pieceBuilder.h"
#include "content/world/wildPlants.h"

namespace content {

namespace {

// Builds the pavements of towns and, under the same piece names, the lanes of villages: apart from
// the entrance, each sidewalk piece asks isTown first and returns a village version if it is
// false. Town pieces lay slabs and then kerbs, and the straight one also hands pavementOf to
// blockLooks for patterned looks. Painted layers lie only millimetres apart, and their heights
// decide which one is seen, so a layer that covers another colour must lie higher.
constexpr float out = PieceBuilder::half, laneWidth = 2.2f;  // half

void slabs(PieceBuilder& m) {
    m.land(pavement);
    // Each slab reaches 1.88 from a centre at 2, which leaves a joint 0.24 wide along the middle
    // where the darker pavement shows through.
    for (float x : {-2.0f, 2.0f})
        for (float z : {-2.0f, 2.0f}) m.flat(pavementLight, {x - 1.88f, z - 1.88f}, {x + 1.88f, z + 1.88f}, 0.006f);
}

/// The kerb at +x.
void edge(PieceBuilder& m, float from = -out, float to = out) {
    m.flat(kerb, {out - 0.25f, from}, {out, to}, 0.012f);
}

void lane(PieceBuilder& m, bool east, bool west, bool north, bool south) {
    m.land(grass, Ground::grass);
    auto strip = [&](int slot, float half, float height) {
        m.flat(slot, {west ? -out : -half, -half}, {east ? out : half, half}, height);
        if (north) m.flat(slot, {-half, half}, {half, out}, height);
        if (south) m.flat(slot, {-half, -out}, {half, -half}, height);
    };
    // The path is 0.18 narrower and 0.002 higher than the kerb, so the kerb shows as a rim, also
    // across closed sides. At an open side the path's arm starts at 2.02 and covers the rim there,
    // which keeps the way through clear.
    strip(kerb, laneWidth, 0.008f);
    strip(path, laneWidth - 0.18f, 0.01f);
}

/// Things stand along the kerb and along the houses, so nothing here is tall.
void pavementOf(PieceBuilder& m, int manner) {
    // Seeded by the variant alone, so the flowers of one variant stand in the same places whenever
    // it is built.
    platform::Random random(m.variant + 4);
    // Keep the number of names equal to manners in sidewalkStraight; plain has no case and falls
    // to the default.
    enum { plain, green, brickwork, planted, chequered };
    slabs(m);
    edge(m);
    switch (manner) {
        case green:  // a lawn between walk and street
            m.flat(kerb, {1.5f, -out}, {3.7f, out}, 0.013f);
            m.flat(grass, {1.65f, -out}, {3.55f, out}, 0.016f);
            for (int n = 0; n < 5; ++n)
                addTuft(m, n % 2 ? flower : flowerSecond, {random.range(1.9f, 3.3f), 0, random.range(-3.7f, 3.7f)},
                        0.3f);
            return;
        case brickwork:
            for (float z = -3.5f; z < out; z += 1) m.flat(brick, {-out, z - 0.1f}, {1.4f, z + 0.1f}, 0.01f);
            return m.flat(brick, {1.4f, -out}, {1.9f, out}, 0.013f);
        case planted:  // beds along the houses
            m.flat(kerb, {-out, -3.3f}, {-2.5f, 3.3f}, 0.013f);
            // The bed's top is at 0.28, and the tufts start at 0.22 so that they grow out of it.
            m.box(hedge, {-3.25f, -0.02f, 0}, {1.2f, 0.3f, 6.2f}).taper(0.8f, 0.97f);
            for (float z = -2.6f; z < 3; z += 1.3f)
                addTuft(m, m.variant % 2 ? flower : flowerSecond, {-3.25f, 0.22f, z}, 0.4f);
            return;
        case chequered:
            // Squares of one metre cover x from -3 to 2, and those with an odd sum are painted: x
            // = 0, z = 1 fills -3 to -2 both ways.
            for (int x = 0; x < 5; ++x)
                for (int z = 0; z < 8; ++z)
                    if ((x + z) % 2) m.flat(kerb, {x - 3.0f, z - 4.0f}, {x - 2.0f, z - 3.0f}, 0.01f);
            return;
        default:
            return;
    }
}

void sidewalkStraight(PieceBuilder& m) {
    if (!m.isTown()) return lane(m, false, false, true, true);
    constexpr int manners = 5;
    slabs(m);
    edge(m);
    // The callback receives only the piece, so the looks are made beforehand and captured. As
    // pavementOf lays its own slabs and kerb, a look does not depend on those laid above.
    m.with([looks = blockLooks(m.region, manners, pavementOf)](SceneObject& piece) {
        piece.add<game::groundCover>().look = looks;
    });
}

void sidewalkCornerInside(PieceBuilder& m) {
    if (!m.isTown()) return lane(m, true, false, false, true);
    slabs(m);
    edge(m);
    // The turn by 90 degrees brings the second kerb to the side at -z.
    m.place({0, 0, 0}, 90, [&] { edge(m); });
}

void sidewalkCornerOutside(PieceBuilder& m) {
    if (!m.isTown()) return lane(m, true, false, false, true);
    slabs(m);
    m.flat(kerb, {out - 0.25f, out - 0.25f}, {out, out}, 0.012f);
}

void sidewalkCross(PieceBuilder& m) {
    if (!m.isTown()) return lane(m, true, true, true, true);
    sidewalkCornerInside(m);
}

/// A lane ends at a small green, around which one can turn.
void villageGreen(PieceBuilder& m) {
    constexpr float island = 1.35f;
    // Layers are 0.003 apart and start from a base sunk 0.05 into the ground: layer 6 ends at
    // 0.021 and layer 7 at 0.024, both above the lane's 0.01.
    const auto ring = [&](int slot, float radius, int layer) {
        m.cylinder(slot, {0, -0.05f, 0}, radius, 0.053f + 0.003f * layer, Axis::y, 14);
    };
    lane(m, false, true, false, false);
    ring(kerb, 3.85f, 6);
    ring(path, 3.65f, 7);
    // Opens the kerb ring where the lane comes in: 0.022 is above that ring but below the path
    // ring. The path ring's rim is near x = -3 at the strip's sides, so ending at -2.8 leaves no
    // gap.
    m.flat(path, {-out, 0.18f - laneWidth}, {-2.8f, laneWidth - 0.18f}, 0.022f);
    m.cylinder(kerb, {0, -0.05f, 0}, island + 0.15f, 0.17f, Axis::y, 10);
    m.cylinder(grass, {0, -0.05f, 0}, island, 0.2f, Axis::y, 10);
    // Placed before the switch, so every centrepiece shares it.
    m.pillar({0, 0, 0}, 0.7f, 2);
    switch (m.variant) {
        case 0:  // an old tree with a bench around it
            m.cylinder(wood, {0, 0.1f, 0}, 0.95f, 0.4f, Axis::y, 8);
            m.box(trunk, {0, 0, 0}, {0.6f, 2.2f, 0.6f}).taper(0.7f, 0.7f);
            m.ball(leafDark, {0, 1.5f, 0}, {3.4f, 2.4f, 3.4f}, 8);
            m.ball(leaf, {0.3f, 2.9f, -0.2f}, {2.4f, 1.6f, 2.4f}, 7);
            return;
        case 1:  // a fountain
            m.cylinder(rock, {0, 0, 0}, 1.15f, 0.6f, Axis::y, 10);
            m.cylinder(water, {0, 0.1f, 0}, 0.98f, 0.53f, Axis::y, 10);
            m.cylinder(rock, {0, 0.5f, 0}, 0.25f, 1.1f, Axis::y, 6);
            m.cylinder(rockDark, {0, 1.5f, 0}, 0.4f, 0.25f, Axis::y, 8).taper(1.6f, 1.6f);
            m.ball(foam, {0, 1.65f, 0}, {0.6f, 0.5f, 0.6f}, 6);
            return;
        case 2:  // a maypole
            m.box(white, {0, 0, 0}, {0.2f, 4.4f, 0.2f});
            for (int n = 0; n < 6; ++n)
                m.place({0, 0, 0}, n * 60.0f, [&] {
                    // Each ribbon starts 0.75 from the pole and leans in by 0.7, so its top ends
                    // beside the pole, within the wreath. Six is an even number, so the two
                    // colours alternate all the way round.
                    m.box(n % 2 ? flower : awning, {0, 0.3f, 0.75f}, {0.1f, 3.7f, 0.06f}).lean(0, -0.7f);
                });
            m.cylinder(leaf, {0, 3.9f, 0}, 0.55f, 0.25f, Axis::y, 9);
            return;
        default:  // somebody who is remembered here
            m.box(concrete, {0, 0.1f, 0}, {1.1f, 1, 1.1f}).taper(0.85f, 0.85f);
            m.box(door, {0, 1.1f, 0}, {0.5f, 0.9f, 0.4f});
            m.ball(door, {0, 1.95f, 0}, {0.42f, 0.45f, 0.42f}, 6);
            m.box(door, {0.3f, 1.6f, 0.3f}, {0.14f, 0.14f, 0.8f});
    }
}

void sidewalkEnd(PieceBuilder& m) {
    if (!m.isTown()) return villageGreen(m);
    slabs(m);
    edge(m);
}

void sidewalkT(PieceBuilder& m) {
    if (!m.isTown()) return lane(m, true, true, false, true);
    slabs(m);
    edge(m);
}

/// Half a main road, with a lane that comes in at -x.
void sidewalkEntrance(PieceBuilder& m) {
    m.land(road);
    const float verge = m.vergeWidth();
    // The verge and its line stop at the lane's sides to leave its mouth open. Both strips are
    // drawn outwards, so at side -1 the first corner has the larger z.
    for (float side : {-1.0f, 1.0f}) {
        m.flat(m.isTown() ? pavement : grass, {-out, side * laneWidth}, {verge - out, side * out}, 0.006f);
        m.flat(roadLine, {verge - out + 0.18f, side * laneWidth}, {verge - out + 0.3f, side * out});
    }
    m.flat(path, {-out, -laneWidth}, {verge - out, laneWidth}, 0.006f);
    // Only half the width of the centre line; the half of the road beyond +x has to supply the
    // rest.
    for (float z : {-2.0f, 2.0f}) m.flat(roadLine, {out - 0.07f, z - 1}, {out, z + 1});
}

}  // namespace

std::span<const PieceRow> streetPieces() {
    static constexpr PieceRow rows[] = {
        {"sidewalkStraight", sidewalkStraight, {50, 50, 40, 4}},
        {"sidewalkCornerInside", sidewalkCornerInside, {12, 12, 4, 4}},
        {"sidewalkCornerOutside", sidewalkCornerOutside, {4, 4, 6, 4}},
        {"sidewalkCross", sidewalkCross, {12, 12, 6, 4}},
        {"sidewalkEnd", sidewalkEnd, {2, 2, 6, 2}, false, 4},
        {"sidewalkT", sidewalkT, {12, 12, 6, 4}},
        {"sidewalkEntrance", sidewalkEntrance, {2, 2, 6, 2}},
    };
    return rows;
}

}  // namespace content
