// Roads are two cells wide: most pieces are half of one, with the verge at -x and the other half at +x.

#include "content/world/breakables.h"
#include "content/world/coastLooks.h"
#include "content/world/groundLooks.h"
#include "content/world/pieceBuilder.h"
#include "content/world/townGates.h"
#include "world/building/setupRailing.h"

namespace content {

namespace {

constexpr float out = PieceBuilder::half;
constexpr float line = 0.07f;  // half the width of the line between the two halves

void asphalt(PieceBuilder& m) {
    m.land(road);
}

/// A strip along the edge at -x, from one z to another.
void verge(PieceBuilder& m, float from = -out, float to = out) {
    float width = m.vergeWidth(), inner = width - out;
    if (m.isTown()) {
        m.flat(pavement, {-out, from}, {inner, to}, 0.01f);
        m.flat(kerb, {inner - 0.22f, from}, {inner, to}, 0.012f);
        m.flat(parking, {inner, from}, {inner + 1.9f, to}, 0.004f);
    } else {
        m.flat(grass, {-out, from}, {inner, to}, 0.006f);
        m.flat(roadLine, {inner + 0.18f, from}, {inner + 0.3f, to});
    }
}

void centreLine(PieceBuilder& m) {
    for (float z : {-2.0f, 2.0f}) m.flat(roadLine, {out - line, z - 1}, {out, z + 1});
}

/// A corner of the verge, at the signs given.
void vergeCorner(PieceBuilder& m, float x, float z) {
    float width = m.vergeWidth();
    auto square = [&](int slot, float size, float height) {
        m.flat(slot, {x * (out - size), z * (out - size)}, {x * out, z * out}, height);
    };
    if (m.isTown()) {
        square(kerb, width, 0.012f);
        square(pavement, width - 0.22f, 0.016f);
    } else {
        square(grass, width, 0.006f);
    }
}

/// What traffic and repairs have left, and what the side of the street is for.
void streetOf(PieceBuilder& m, int manner) {
    constexpr float wear = 0.003f, bays = -3.28f, lane = -1.6f;  // x of the parking strip, in towns
    enum { plain, parkingBays, cycleLane, cobbled };
    asphalt(m);
    verge(m);
    centreLine(m);
    for (float x : {-0.4f, 1.7f}) m.flat(roadDark, {x, -out}, {x + 0.3f, out}, wear);
    if (m.variant == 3) m.flat(roadDark, {0.2f, -1.8f}, {1.6f, 0.6f}, wear);
    if (m.variant == 4) m.flat(parking, {0.4f, -3.1f}, {2.9f, -1.4f}, wear + 0.002f);
    if (!m.isTown()) return;
    switch (manner) {
        case parkingBays:
            for (float z : {-out + 0.06f, 0.0f}) m.flat(roadLine, {bays, z - 0.06f}, {lane, z + 0.06f});
            return;
        case cycleLane:
            m.flat(brick, {bays, -out}, {lane - 0.2f, out}, 0.013f);
            for (float z : {-2.0f, 2.0f}) m.flat(roadLine, {lane - 0.14f, z - 0.8f}, {lane, z + 0.8f});
            return;
        case cobbled:
            m.flat(pavement, {bays, -out}, {lane, out}, 0.007f);
            for (float z = -3.75f; z < out; z += 0.5f)
                m.flat(kerb, {bays + 0.1f, z - 0.17f}, {lane - 0.1f, z + 0.17f}, 0.01f);
            return;
        default:
            return;
    }
}

void roadStraight(PieceBuilder& m) {
    constexpr int manners = 4;
    asphalt(m);
    verge(m);
    centreLine(m);
    m.with([looks = blockLooks(m.region, manners, streetOf)](SceneObject& piece) {
        piece.add<game::groundCover>().look = looks;
    });
}

void roadCornerInside(PieceBuilder& m) {
    asphalt(m);
    vergeCorner(m, -1, -1);
    centreLine(m);
    for (float x : {-2.0f, 2.0f}) m.flat(roadLine, {x - 1, out - line}, {x + 1, out});
}

/// Boards with arrows on the outside of a bend. Where a road ends at the shore, two such pieces close it.
void warningBoards(PieceBuilder& m) {
    constexpr float edge = 3.5f, height = 1, length = 6.6f;
    auto boards = [&m](vec3 foot, float yaw) {
        m.place(foot, yaw, [&] {
            for (float z : {-2.2f, 0.0f, 2.2f}) {
                m.box(fence, {0, 0, z}, {0.12f, 0.5f, 0.12f});
                m.box(red, {0, 0.38f, z}, {0.1f, 0.6f, 1.9f});
                for (float at : {-0.5f, 0.4f}) m.box(white, {0, 0.37f, z + at}, {0.14f, 0.62f, 0.4f}).lean(0, 0.2f);
            }
        });
    };
    const vec3 beside(edge, 0, -0.3f), ahead(-0.3f, 0, edge);
    m.breakable("boardsBeside", red, beside, {0.2f, height, length}, [&] { boards(beside, 0); });
    m.breakable("boardsAhead", red, ahead, {length, height, 0.2f}, [&] { boards(ahead, 90); });
}

void roadCornerOutside(PieceBuilder& m) {
    asphalt(m);
    m.place({0, 0, 0}, 180, [&] { verge(m); });
    m.place({0, 0, 0}, 90, [&] { verge(m, -out, out - m.vergeWidth()); });
    if (!m.isTown()) warningBoards(m);
}

/// A quarter of a junction, whose middle lies at -x and +z. Each quarter paints the whole ornament, so that they meet.
void junctionOf(PieceBuilder& m, int manner) {
    enum { plain, rosette, box, star };
    const vec3 middle(-out, -0.05f, out);
    auto disc = [&](int slot, float radius, int layer) {
        m.cylinder(slot, middle, radius, 0.053f + 0.003f * layer, Axis::y, 16);
    };
    asphalt(m);
    vergeCorner(m, 1, -1);
    switch (manner) {
        case rosette:
            disc(brick, 4.4f, 0);
            disc(pavementLight, 3.9f, 1);
            disc(road, 2.9f, 2);
            return disc(brick, 1.3f, 3);
        case box:  // to be kept clear
            for (float aside = -5.4f; aside < 5.5f; aside += 1.2f) {
                m.patch(yellow, {middle.x + aside, 0.004f, middle.z}, {0.12f, 10.92f});
                m.patch(yellow, {middle.x, 0.007f, middle.z + aside}, {10.92f, 0.12f});
            }
            return;
        case star:
            disc(roadLine, 3.9f, 0);
            disc(road, 3.6f, 1);
            for (float yaw : {0.0f, 45.0f}) m.cylinder(roadLine, middle, 3, 0.059f, Axis::y, 4).turn(yaw);
            return disc(brick, 1.5f, 3);
        default:
            return;
    }
}

void roadCross(PieceBuilder& m) {
    constexpr int manners = 4;
    asphalt(m);
    vergeCorner(m, 1, -1);
    if (!m.isTown()) return;
    m.with([looks = blockLooks(m.region, manners, junctionOf)](SceneObject& piece) {
        piece.add<game::groundCover>().look = looks;
    });
}

void roadT(PieceBuilder& m) {
    constexpr float edge = -3.75f, height = 0.7f;
    m.breakable("railing", red, {edge, 0, 0}, {0.15f, height, 8}, [&] {
        for (float z = -3.5f; z < 4; z += 1) m.box(fence, {edge, 0, z}, {0.12f, height - 0.1f, 0.12f});
        for (int n = 0; n < 8; ++n) m.box(n % 2 ? white : red, {edge, 0.3f, n - 3.5f}, {0.16f, 0.4f, 1});
    });
    m.with([](SceneObject& piece) { piece.add<game::setupRailing>(); });  // only where the road would lead into water
    asphalt(m);
    verge(m);
}

void roadSidewalk(PieceBuilder& m) {
    asphalt(m);
    verge(m);
    for (float x = -2.9f; x < 4; x += 1.2f) m.flat(roadLine, {x, 0.4f}, {x + 0.6f, 2.8f});
}

/// The drive of a large house, through the verge at -z.
void roadEntrance(PieceBuilder& m) {
    asphalt(m);
    m.place({0, 0, 0}, -90, [&] {
        verge(m, -out, -2);
        verge(m, 2, out);
        centreLine(m);
    });
    m.flat(path, {-2, -out}, {2, m.vergeWidth() - out}, 0.006f);
}

/// Over the middle of a river: the verge becomes a walk with a parapet, at +z, and the bank is at +x.
void roadBridge(PieceBuilder& m) {
    m.box(road, {0, -0.5f, -0.1f}, {8, 0.5f, 7.8f});  // ends inside the parapet
    m.box(quay, {3.6f, m.bed, 0}, {0.8f, -m.bed - 0.4f, 8});
    m.box(quay, {0, -0.75f, 3.8f}, {8, 0.79f, 0.4f});
    m.place({0, 0, 0}, 90, [&] {
        m.flat(pavementLight, {-out, -out}, {-3, out}, 0.01f);
        m.flat(kerb, {-3.2f, -out}, {-3, out}, 0.012f);
        centreLine(m);
    });
    m.box(fence, {0, 0, 3.8f}, {8, 0.62f, 0.2f});
    for (float x : {-4.0f, 0.0f, 4.0f}) m.box(kerb, {x, 0, 3.8f}, {x == 0 ? 0.4f : 0.2f, 0.75f, 0.34f});
    m.solid({0, -0.4f, 3.8f}, {8, 1.05f, 0.3f});
    if (m.isTown()) cover(m, townGateLook());
}

}  // namespace

std::span<const PieceRow> roadPieces() {
    static constexpr PieceRow rows[] = {
        {"roadStraight", roadStraight, {60, 60, 60, 60}},
        {"roadCornerInside", roadCornerInside, {4, 4, 4, 4}},
        {"roadCornerOutside", roadCornerOutside, {4, 4, 4, 4}},
        {"roadCross", roadCross, {12, 12, 12, 12}},
        {"roadT", roadT, {6, 6, 6, 6}},
        {"roadSidewalk", roadSidewalk, {16, 16, 4, 4}},
        {"roadEntrance", roadEntrance, {2, 2, 6, 2}},
        {"roadBridge", roadBridge, {8, 8, 8, 8}},
    };
    return rows;
}

}  // namespace content
