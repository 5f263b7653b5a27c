// Pavements beside the streets of cities and towns, with the road at +x. In villages the same kinds are narrow lanes.

#include "content/world/pieceBuilder.h"

namespace content {

namespace {

constexpr float out = PieceBuilder::half, laneWidth = 2.2f;  // half

void slabs(PieceBuilder& m) {
    m.land(pavement);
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
    strip(kerb, laneWidth, 0.008f);
    strip(path, laneWidth - 0.18f, 0.01f);
}

void sidewalkStraight(PieceBuilder& m) {
    if (!m.isTown()) return lane(m, false, false, true, true);
    slabs(m);
    edge(m);
}

void sidewalkCornerInside(PieceBuilder& m) {
    if (!m.isTown()) return lane(m, true, false, false, true);
    slabs(m);
    edge(m);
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

void sidewalkEnd(PieceBuilder& m) {
    if (!m.isTown()) return lane(m, false, true, false, false);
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
    for (float side : {-1.0f, 1.0f}) {
        m.flat(m.isTown() ? pavement : grass, {-out, side * laneWidth}, {verge - out, side * out}, 0.006f);
        m.flat(roadLine, {verge - out + 0.18f, side * laneWidth}, {verge - out + 0.3f, side * out});
    }
    m.flat(path, {-out, -laneWidth}, {verge - out, laneWidth}, 0.006f);
    for (float z : {-2.0f, 2.0f}) m.flat(roadLine, {out - 0.07f, z - 1}, {out, z + 1});
}

}  // namespace

std::span<const PieceRow> streetPieces() {
    static constexpr PieceRow rows[] = {
        {"sidewalkStraight", sidewalkStraight, {50, 50, 40, 4}},
        {"sidewalkCornerInside", sidewalkCornerInside, {12, 12, 4, 4}},
        {"sidewalkCornerOutside", sidewalkCornerOutside, {4, 4, 6, 4}},
        {"sidewalkCross", sidewalkCross, {12, 12, 6, 4}},
        {"sidewalkEnd", sidewalkEnd, {2, 2, 6, 2}},
        {"sidewalkT", sidewalkT, {12, 12, 6, 4}},
        {"sidewalkEntrance", sidewalkEntrance, {2, 2, 6, 2}},
    };
    return rows;
}

}  // namespace content
