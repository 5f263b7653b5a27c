// Where the land meets the sea. These pieces look alike on all islands.

#include <vector>

#include "content/world/coastLooks.h"
#include "content/world/pieceBuilder.h"
#include "content/world/shoreObjects.h"
#include "content/world/themes.h"
#include "content/world/wildPlants.h"
#include "platform/render/meshRenderer.h"
#include "world/building/rockRandomizer.h"
#include "world/building/rockRandomizerBeach.h"

namespace content {

namespace {

constexpr float out = PieceBuilder::half;

void ocean(PieceBuilder& m) {
    m.openWater();
}

/// Sand that slopes down into the water all round. The slopes reach out below the neighbours: where there is land they
/// are hidden, so that the piece need not know which of its sides lies at the sea.
void beach(PieceBuilder& m) {
    constexpr float wet = -0.75f, floor = -1.9f, wetReach = 1.3f, reach = 3.2f;  // units, heights and distances
    auto slope = [&](int slot, float from, float to, float wide, float narrow) {
        m.box(slot, {0, from, 0}, {2 * (out + wide), to - from, 2 * (out + wide)})
            .taper((out + narrow) / (out + wide), (out + narrow) / (out + wide));
    };
    m.land(sand, Ground::sand, sand);
    slope(sandDark, floor, wet, reach, wetReach);
    slope(sand, wet, 0, wetReach, 0);
    for (int side = 0; side < 4; ++side)  // where the waves run out
        m.place({0, 0, 0}, side * 90.0f, [&] {
            m.patch(foam, {out + 2.3f, m.waterLevel + 0.01f, 0}, {0.5f, 2 * out + 5});
        });
    std::vector<vec3> corners;
    for (float x : {-1.0f, 1.0f})
        for (float z : {-1.0f, 1.0f}) {
            corners.push_back({x * out, -0.03f, z * out});
            corners.push_back({x * (out + reach), floor, z * (out + reach)});
        }
    m.shoreHull(corners);

    static const game::mapCover::Look look = sandLook();
    cover(m, look);
}

/// A rock that a behaviour sizes and places each time it is laid: one unit wide, between two heights.
struct LooseRock {
    int slot;
    float from, to;
    vec2 taper;
};

std::vector<platform::Ref<SceneObject>> looseRocks(SceneObject& piece, SceneObject& parent,
                                                   std::initializer_list<LooseRock> shapes) {
    std::vector<platform::Ref<SceneObject>> rocks;
    auto* colours = piece.getInChildren<game::mapCover>();
    for (const LooseRock& shape : shapes) {
        SceneObject& block = parent.scene().make("rock", &parent);
        block.setLocal(vec3(0), platform::noRotation);
        platform::ModelBuilder m;
        m.cylinder(shape.slot, {0, shape.from, 0}, 0.55f, shape.to - shape.from, Axis::y, 6)
            .taper(shape.taper.x, shape.taper.y)
            .lean(0.08f, -0.05f);
        platform::showModel(block, m.build(), plainMaterial(piece.engine().stage));
        colours->painted.emplace_back(*block.get<platform::MeshRenderer>());
        rocks.emplace_back(block);
    }
    return rocks;
}

void beachWithStones(PieceBuilder& m) {
    beach(m);
    if (m.variant > 0) return;
    m.with([](SceneObject& piece) {
        SceneObject& stones = piece.scene().make("stones", &piece);
        stones.setLocal(vec3(0, 0.32f, 0), platform::noRotation);
        piece.add<game::rockRandomizerBeach>().rocks =
            looseRocks(piece, stones, {{rock, -0.5f, 0.5f, {0.8f, 0.7f}}, {rockDark, -0.5f, 0.5f, {0.7f, 0.8f}}});
    });
}

/// A way down from the land at +x.
void beachEntrance(PieceBuilder& m) {
    beach(m);
    if (m.variant == 0) {  // planks
        for (float x = -3.4f; x < out; x += 0.8f)
            m.flat(x < -2 ? rope : wood, {x - 0.34f, -1.5f}, {x + 0.34f, 1.5f}, 0.02f);
        for (float z : {-1.8f, 1.8f})
            for (float x : {0.4f, 3.4f}) m.box(darkWood, {x, 0, z}, {0.16f, 0.7f, 0.16f});
        return;
    }
    constexpr float steps[][2] = {{3.2f, 0.3f}, {2, -0.2f}, {0.7f, 0.1f}, {-0.6f, -0.5f}, {-1.9f, -0.2f}};
    for (auto [x, z] : steps) m.cylinder(rockDark, {x, -0.05f, z}, 0.45f, 0.08f, Axis::y, 6).ends(rock);
    for (float z : {-1.5f, 1.5f}) {
        for (float x : {0.2f, 2.0f, 3.8f}) m.box(wood, {x, 0, z}, {0.12f, 0.6f, 0.12f});
        if (m.variant == 1) m.box(rope, {2, 0.42f, z}, {3.6f, 0.07f, 0.07f});
    }
    if (m.variant == 1) return;
    m.box(white, {3.4f, 0, 1.9f}, {0.12f, 1.5f, 0.12f});  // a lifebelt
    m.cylinder(red, {3.3f, 0.75f, 1.9f}, 0.4f, 0.12f, Axis::x, 9);
    m.cylinder(white, {3.25f, 0.95f, 1.9f}, 0.2f, 0.16f, Axis::x, 9);
}

/// Rocks between two corners (x, z), which a car cannot climb.
void massif(PieceBuilder& m, vec2 from, vec2 to) {
    constexpr float top = 3;
    const vec2 middle = (from + to) * 0.5f, size = to - from;
    m.land(rockDark, Ground::hard, rockDark);
    m.solid({middle.x, 0, middle.y}, {size.x, top, size.y});
    static const game::mapCover::Look look = rockLook();
    cover(m, look);
}

/// Boulders in the water or on the shore, at a side that is open.
void boulders(PieceBuilder& m, float yaw) {
    m.place({0, 0, 0}, yaw, [&] {
        m.box(rockDark, {-3.7f, m.bed, -2.3f}, {1.5f, -m.bed - 0.5f, 1.7f}).taper(0.7f, 0.7f).turn(20);
        m.box(rock, {-3.9f, m.bed, 1.2f}, {1.2f, -m.bed - 0.2f, 1.3f}).taper(0.6f, 0.7f).turn(-15);
        m.box(rockDark, {-3.8f, m.bed, 3}, {0.9f, -m.bed - 0.7f, 1}).taper(0.7f, 0.7f);
    });
}

/// Some have crags that stand out from the ridge.
void rockFull(PieceBuilder& m) {
    massif(m, {-out, -out}, {out, out});
    if (m.variant % 2) return;
    m.with([](SceneObject& piece) {
        auto& heap = piece.add<game::rockRandomizer>();
        heap.is4Sided = true;
        // The first two come out a quarter as high, and all of them stand on heights around 3.
        heap.rocks = looseRocks(
            piece, piece,
            {{rock, -12, 6, {0.45f, 0.3f}}, {rockDark, -12, 3, {0.3f, 0.5f}}, {rock, -3, 1.6f, {0.2f, 0.3f}}});
    });
}
void rockStraight(PieceBuilder& m) {
    massif(m, {-openRock, -out}, {out, out});
    boulders(m, 0);
}
void rockCorner(PieceBuilder& m) {
    massif(m, {-openRock, -openRock}, {out, out});
    boulders(m, 0);
    boulders(m, -90);
}
void rockTussen(PieceBuilder& m) {
    massif(m, {-out, -openRock}, {out, openRock});
    boulders(m, 90);
    boulders(m, -90);
}
/// The tip of a cape; a light warns of some.
void rockEnd(PieceBuilder& m) {
    massif(m, {-openRock, -openRock}, {out, openRock});
    for (float yaw : {0.0f, 90.0f, -90.0f}) boulders(m, yaw);
    if (m.variant > 0) return;
    m.cylinder(concrete, {0.4f, 0, 0}, 2.3f, 3.3f, Axis::y, 9).taper(0.85f, 0.85f);
    addLighthouse(m, {0.4f, 3.2f, 0}, 1);
}

/// A boat that has found the rock in the dark, and the mark that was set up after that.
void stranded(PieceBuilder& m) {
    m.place({-0.6f, 2.1f, 0.8f}, 35, [&] {
        m.profile(blue, {{-2.9f, 0.9f}, {-2.4f, -0.3f}, {1.6f, -0.3f}, {3.2f, 1.2f}, {2.9f, 1.3f}, {-2.9f, 1.1f}}, 1.9f)
            .turn(0, 14, -17);
        m.box(white, {0.2f, 1, -0.6f}, {1.3f, 1.1f, 1.5f}).turn(0, 14, -17);
        m.box(window, {0.2f, 1.45f, -0.6f}, {1.36f, 0.4f, 1.2f}).turn(0, 14, -17);
        m.box(wood, {0.3f, 1.8f, -0.9f}, {0.1f, 1.9f, 0.1f}).turn(0, 14, -17);
    });
    m.cylinder(darkMetal, {2, 1.2f, -1.8f}, 0.12f, 3.2f, Axis::y, 6);
    m.cylinder(red, {2, 4.2f, -1.8f}, 0.45f, 0.7f, Axis::y, 7).taper(0.1f, 0.1f);
    m.ball(lamp, {2, 3.85f, -1.8f}, {0.4f, 0.4f, 0.4f}, 6);
}

void rockLos(PieceBuilder& m) {
    massif(m, {-openRock, -openRock}, {openRock, openRock});
    for (float yaw : {0.0f, 90.0f, 180.0f, -90.0f}) boulders(m, yaw);
    if (m.variant == 0) stranded(m);
}

}  // namespace

std::span<const PieceRow> coastPieces() {
    constexpr bool everywhere = true, plain = true;
    static constexpr PieceRow rows[] = {
        {"ocean", ocean, {0, 0, 0, 150}, everywhere, 1, plain},
        {"beach", beachWithStones, {0, 0, 0, 30}, everywhere, 3, plain},
        {"beachStraight", beach, {0, 0, 0, 12}, everywhere, 3, plain},
        {"beachCornerInside", beach, {0, 0, 0, 6}, everywhere, 1, plain},
        {"beachCornerOutside", beach, {0, 0, 0, 6}, everywhere, 1, plain},
        {"beachEntrance", beachEntrance, {0, 0, 0, 6}, everywhere, 3, plain},
        {"beachInham", beach, {0, 0, 0, 0}, everywhere, 1, plain},
        {"beachTussen", beach, {0, 0, 0, 0}, everywhere, 1, plain},
        {"rock", rockFull, {0, 0, 0, 18}, everywhere, 4, plain},
        {"rockStraight", rockStraight, {0, 0, 0, 14}, everywhere, 1, plain},
        {"rockCorner", rockCorner, {0, 0, 0, 8}, everywhere, 1, plain},
        {"rockLos", rockLos, {0, 0, 0, 2}, everywhere, 2, plain},
        {"rockEnd", rockEnd, {0, 0, 0, 4}, everywhere, 3, plain},
        {"rockTussen", rockTussen, {0, 0, 0, 4}, everywhere, 1, plain},
    };
    return rows;
}

}  // namespace content
