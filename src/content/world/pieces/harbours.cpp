// Jetties for yachts, and the paved quays of the industrial harbour.

#include "content/world/breakables.h"
#include "content/world/coastLooks.h"
#include "content/world/pieceBuilder.h"
#include "world/building/dryLand.h"

namespace content {

namespace {

constexpr float out = PieceBuilder::half, width = 2.4f;  // half of a jetty's

/// The walk along the shore lies on land.
std::shared_ptr<const platform::Mesh> promenade(const game::WorldMap& map, int i, int j) {
    static const auto land = [] {
        platform::ModelBuilder m;
        m.box(darkGrey, {0, PieceBuilder::bed, 0}, {2 * out, -0.03f - PieceBuilder::bed, 2 * out}).ends(quay);
        return m.build().parts.front().mesh;
    }();
    static const auto nothing = std::make_shared<const platform::Mesh>();
    return game::isDryLand(map, i, j) ? land : nothing;
}

/// Planks over the water from the middle to the sides named.
void jetty(PieceBuilder& m, bool east, bool west, bool north, bool south) {
    constexpr float thickness = 0.28f, low = 0.03f, depth = 0.9f;  // swimmers reach its side
    m.openWater();
    cover(m, promenade);
    auto deck = [&](vec2 from, vec2 to, bool alongX) {
        const vec2 middle = (from + to) * 0.5f, size = to - from;
        m.box(wood, {middle.x, -thickness, middle.y}, {size.x, thickness, size.y});
        m.shore({middle.x, -depth, middle.y}, {size.x, depth - low, size.y});
        const float length = alongX ? size.x : size.y;
        for (float at = 0.5f; at < length; at += 1) {  // the gaps between the planks
            const vec2 gap = alongX ? vec2(from.x + at, middle.y) : vec2(middle.x, from.y + at);
            const vec2 half = alongX ? vec2(0.04f, size.y / 2) : vec2(size.x / 2, 0.04f);
            m.flat(darkWood, gap - half, gap + half, 0.005f);
        }
    };
    auto pile = [&](float x, float z) { m.box(darkWood, {x, m.bed, z}, {0.3f, 0.35f - m.bed, 0.3f}); };
    deck({west ? -out : -width, -width}, {east ? out : width, width}, true);
    if (north) deck({-width, width}, {width, out}, false);
    if (south) deck({-width, -out}, {width, -width}, false);
    if (!north) pile(0, width);
    if (!south) pile(0, -width);
    if (!east) pile(width, 0);
    if (!west) pile(-width, 0);
}

void yHavenStraight(PieceBuilder& m) {
    jetty(m, true, true, false, false);
}
void yHavenCornerInside(PieceBuilder& m) {
    jetty(m, true, true, true, true);
}
void yHavenCornerOutside(PieceBuilder& m) {
    jetty(m, false, true, false, true);
}

/// Flat, since anything may stand on it. What trucks and years have left keeps large yards from being blank.
void haven2(PieceBuilder& m) {
    constexpr float slab = out - 0.06f;
    m.land(concrete, Ground::hard, darkGrey);
    m.flat(quay, {-slab, -slab}, {slab, slab}, 0.005f);
    switch (m.variant) {
        case 1:  // a slab that was laid anew
            m.flat(ballast, {-slab, -slab}, {0.8f, 0.4f}, 0.01f);
            return m.flat(concrete, {-slab, -slab}, {0.7f, 0.3f}, 0.015f);
        case 2:  // a gutter
            m.flat(darkGrey, {-2.4f, 1.2f}, {2.4f, 1.6f}, 0.01f);
            for (float x = -2.2f; x < 2.3f; x += 0.4f) m.flat(grey, {x - 0.06f, 1.2f}, {x + 0.06f, 1.6f}, 0.015f);
            return;
        case 3:  // where somebody has braked
            for (float x : {-0.9f, 0.6f}) m.flat(ballast, {x, -2.9f}, {x + 0.35f, 1.8f + x}, 0.01f);
            return;
        default:
            return;
    }
}

/// The fence is at +x.
void haven2Fence(PieceBuilder& m) {
    haven2(m);
    m.with([](SceneObject& piece) { addFence(piece, {out - 0.2f, 0, 0}, 0, 2 * out); });
}

void haven2FenceCorner(PieceBuilder& m) {
    haven2Fence(m);
    m.with([](SceneObject& piece) { addFence(piece, {0, 0, 0.2f - out}, 90, 2 * out); });
}

}  // namespace

std::span<const PieceRow> harbourPieces() {
    constexpr bool everywhere = true, plain = true;
    static constexpr PieceRow rows[] = {
        {"yHavenStraight", yHavenStraight, {0, 0, 0, 12}, everywhere, 1, plain},
        {"yHavenCornerInside", yHavenCornerInside, {0, 0, 0, 2}, everywhere, 1, plain},
        {"yHavenCornerOutside", yHavenCornerOutside, {0, 0, 0, 2}, everywhere, 1, plain},
        {"haven2", haven2, {0, 0, 0, 60}, everywhere, 6, plain},
        {"haven2Fence", haven2Fence, {0, 0, 0, 10}, everywhere, 1, plain},
        {"haven2FenceCorner", haven2FenceCorner, {0, 0, 0, 3}, everywhere, 1, plain},
    };
    return rows;
}

}  // namespace content
