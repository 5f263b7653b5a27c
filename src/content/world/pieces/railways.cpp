// Two tracks lie side by side along x.

#include <cmath>

#include "content/world/pieceBuilder.h"

namespace content {

namespace {

constexpr float out = PieceBuilder::half;
constexpr float trackAt = 1.0625f, gauge = 0.42f;  // z of a track's middle, half the distance of its rails
constexpr float bedWidth = 2.5f;                   // half

void rails(PieceBuilder& m, float height) {
    for (float track : {-trackAt, trackAt})
        for (float side : {-gauge, gauge}) m.box(metal, {0, height - 0.1f, track + side}, {2 * out, 0.16f, 0.08f});
}

void track(PieceBuilder& m) {
    m.flat(ballast, {-out, -bedWidth}, {out, bedWidth}, 0.01f);
    for (float x : {-3.333f, -2.0f, -0.667f, 0.667f, 2.0f, 3.333f}) m.patch(sleeper, {x, 0.02f, 0}, {0.36f, 4});
    rails(m, 0.06f);
}

void trainStraight(PieceBuilder& m) {
    m.land(grass, Ground::grass);
    track(m);
}

void trainCross(PieceBuilder& m) {
    m.land(ballast, Ground::gravel);
    m.place({0, 0, 0}, 45, [&] {  // timbers that carry both tracks
        for (float x : {-1.8f, -0.6f, 0.6f, 1.8f}) m.box(sleeper, {x, -0.04f, 0}, {0.36f, 0.07f, 6 - 2 * std::abs(x)});
    });
    for (float yaw : {0.0f, 90.0f})
        m.place({0, 0, 0}, yaw, [&] {
            for (float x : {-3.333f, 3.333f}) m.box(sleeper, {x, -0.04f, 0}, {0.36f, 0.07f, 4});
            rails(m, 0.06f);
        });
}

/// Half a road along z, with its verge at +x, that the tracks cross.
void trainStraightRoad(PieceBuilder& m) {
    const float verge = m.vergeWidth();
    m.land(road);
    m.flat(ballast, {out - verge, -bedWidth}, {out, bedWidth}, 0.01f);
    for (float side : {-1.0f, 1.0f}) {
        m.flat(m.isTown() ? pavement : grass, {out - verge, side * bedWidth}, {out, side * out}, 0.006f);
        m.flat(roadLine, {-out, side * 3.1f}, {out - verge, side * 3.4f});
    }
    m.flat(sleeper, {-out, -2}, {out - verge, 2}, 0.01f);
    rails(m, -0.03f);
}

/// Half a bridge over a river that flows along x. The track runs along z, from the bank at -z.
void trainBridge(PieceBuilder& m) {
    constexpr float width = 2.5f, height = 1.1f;  // half the deck's width; of the girders
    m.openWater();
    m.bank(m.isTown() ? quay : grass, 90);
    m.box(darkMetal, {0, -0.45f, 0}, {2 * width, 0.46f, 2 * out});  // covers the bank
    m.solid({0, -0.45f, 0}, {2 * width, 0.42f, 2 * out});
    m.box(quay, {0, m.bed, out - 0.5f}, {2 * width + 0.6f, -m.bed - 0.45f, 1});
    m.place({0, 0, 0}, 90, [&] {
        for (float x : {-3.333f, -2.0f, -0.667f, 0.667f, 2.0f, 3.333f})
            m.box(sleeper, {x, -0.04f, 0}, {0.36f, 0.08f, 4});
        rails(m, 0.06f);
    });
    for (float side : {-1.0f, 1.0f}) {
        const float x = side * (width - 0.1f);
        m.box(rust, {x, height - 0.16f, 0}, {0.16f, 0.16f, 2 * out});
        for (float z = -3.6f; z < out; z += 2.4f) m.box(rust, {x, 0, z}, {0.16f, height, 0.16f});
        for (float z : {-2.4f, 0.0f, 2.4f}) m.box(rust, {x, 0.35f, z}, {0.1f, 0.1f, 2.4f}).turn(0, z > 0 ? 20 : -20);
        m.solid({x, 0, 0}, {0.16f, height, 2 * out});  // behind the deck's edge, or swimmers catch on it as they rise
    }
}

}  // namespace

std::span<const PieceRow> railPieces() {
    static constexpr PieceRow rows[] = {
        {"trainStraight", trainStraight, {4, 10, 16, 16}},
        {"trainStraightRoad", trainStraightRoad, {2, 4, 4, 4}},
        {"trainStraightRoadDif", trainStraightRoad, {0, 0, 0, 0}},
        {"trainCross", trainCross, {1, 1, 1, 1}},
        {"trainBridge", trainBridge, {1, 2, 2, 2}},
    };
    return rows;
}

}  // namespace content
