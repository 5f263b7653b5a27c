// Where the land meets the sea. These pieces look alike on all islands.

#include <vector>

#include "content/world/pieceBuilder.h"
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

    platform::Random random(m.variant + 5);
    for (int n = 0; n < 3; ++n) {  // what the wind has drawn
        const vec2 at(random.range(-2.8f, 2.8f), random.range(-3.2f, 3.2f));
        m.flat(sandDark, at - vec2(0.9f, 0.07f), at + vec2(0.9f, 0.07f));
    }
}

/// Blocks that a behaviour sizes and places each time.
std::vector<platform::Ref<SceneObject>> looseRocks(SceneObject& parent, std::initializer_list<int> slots) {
    platform::Stage& stage = parent.engine().stage;
    std::vector<platform::Ref<SceneObject>> rocks;
    for (int slot : slots) {
        const float sunk = 0.5f + 0.02f * rocks.size();  // so that no two tops lie at the same height
        SceneObject& block = parent.scene().make("rock", &parent);
        block.setLocal(vec3(0), platform::noRotation);
        platform::showModel(block,
                            *stage.model("rock" + std::to_string(slot) + std::to_string(rocks.size()),
                                         [=] {
                                             platform::ModelBuilder m;
                                             m.box(slot, {0, -sunk, 0}, {1, 1, 1}).taper(0.9f, 0.9f);
                                             return m.build();
                                         }),
                            plainMaterial(stage));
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
        piece.add<game::rockRandomizerBeach>().rocks = looseRocks(stones, {rock, rockDark});
    });
}

/// A way down from the land at +x, made of planks.
void beachEntrance(PieceBuilder& m) {
    beach(m);
    for (float x = -3.4f; x < out; x += 0.8f)
        m.flat(x < -2 ? rope : wood, {x - 0.34f, -1.5f}, {x + 0.34f, 1.5f}, 0.02f);
    for (float z : {-1.8f, 1.8f})
        for (float x : {0.4f, 3.4f}) m.box(darkWood, {x, 0, z}, {0.16f, 0.7f, 0.16f});
}

/// A massif between two corners (x, z). Where it ends, broken pieces lie at its foot.
void massif(PieceBuilder& m, vec2 from, vec2 to, bool is4Sided = false) {
    constexpr float top = 3, ledge = 1.5f, step = 0.35f;
    const vec2 middle = (from + to) * 0.5f, size = to - from;
    auto inset = [](float edge) { return std::abs(edge) < out ? step : 0.0f; };  // only where it is open
    const vec2 low = from + vec2(inset(from.x), inset(from.y)), high = to - vec2(inset(to.x), inset(to.y));
    m.land(rockDark, Ground::hard,
           rockDark);  // also a ledge on the sides that are open, since there may be land as well as sea
    m.box(rockDark, {middle.x, -0.1f, middle.y}, {size.x, ledge + 0.1f, size.y}).ends(rock);
    m.box(rock, {(low.x + high.x) / 2, ledge, (low.y + high.y) / 2}, {high.x - low.x, top - ledge, high.y - low.y});
    m.solid({middle.x, 0, middle.y}, {size.x, top, size.y});
    m.with([is4Sided](SceneObject& piece) {
        auto& heap = piece.add<game::rockRandomizer>();
        heap.is4Sided = is4Sided;
        heap.rocks = looseRocks(piece, {rockDark, rock, rock});
    });
}

/// Boulders in the water or on the shore, at a side that is open.
void boulders(PieceBuilder& m, float yaw) {
    m.place({0, 0, 0}, yaw, [&] {
        m.box(rockDark, {-3.7f, m.bed, -2.3f}, {1.5f, -m.bed - 0.5f, 1.7f}).taper(0.7f, 0.7f).turn(20);
        m.box(rock, {-3.9f, m.bed, 1.2f}, {1.2f, -m.bed - 0.2f, 1.3f}).taper(0.6f, 0.7f).turn(-15);
        m.box(rockDark, {-3.8f, m.bed, 3}, {0.9f, -m.bed - 0.7f, 1}).taper(0.7f, 0.7f);
    });
}

constexpr float open = 3.4f;  // how far a massif reaches on a side that is open

/// Crags that rise above the plateau.
void rockFull(PieceBuilder& m) {
    massif(m, {-out, -out}, {out, out}, true);
    platform::Random random(m.variant + 3);
    for (int n = 0; n < m.variant; ++n) {
        const vec3 at(random.range(-2.4f, 2.4f), 2.9f, random.range(-2.4f, 2.4f));
        const vec3 size(random.range(1.8f, 3.4f), random.range(0.9f, 1.9f), random.range(1.8f, 3.2f));
        m.box(n % 2 ? rock : rockDark, at, size).taper(0.75f, 0.7f).lean(0.15f, -0.1f).ends(rock);
        m.solid(at, size);
    }
    for (int n = 0; n < 2; ++n)
        addTuft(m, leafDark, {random.range(-3.4f, 3.4f), 3, random.range(-3.4f, 3.4f)}, random.range(0.5f, 0.9f));
}
void rockStraight(PieceBuilder& m) {
    massif(m, {-open, -out}, {out, out});
    boulders(m, 0);
}
void rockCorner(PieceBuilder& m) {
    massif(m, {-open, -open}, {out, out});
    boulders(m, 0);
    boulders(m, -90);
}
void rockTussen(PieceBuilder& m) {
    massif(m, {-out, -open}, {out, open});
    boulders(m, 90);
    boulders(m, -90);
}
void rockEnd(PieceBuilder& m) {
    massif(m, {-open, -open}, {out, open});
    for (float yaw : {0.0f, 90.0f, -90.0f}) boulders(m, yaw);
}
void rockLos(PieceBuilder& m) {
    massif(m, {-open, -open}, {open, open});
    for (float yaw : {0.0f, 90.0f, 180.0f, -90.0f}) boulders(m, yaw);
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
        {"beachEntrance", beachEntrance, {0, 0, 0, 6}, everywhere, 1, plain},
        {"beachInham", beach, {0, 0, 0, 0}, everywhere, 1, plain},
        {"beachTussen", beach, {0, 0, 0, 0}, everywhere, 1, plain},
        {"rock", rockFull, {0, 0, 0, 18}, everywhere, 4, plain},
        {"rockStraight", rockStraight, {0, 0, 0, 14}, everywhere, 1, plain},
        {"rockCorner", rockCorner, {0, 0, 0, 8}, everywhere, 1, plain},
        {"rockLos", rockLos, {0, 0, 0, 2}, everywhere, 1, plain},
        {"rockEnd", rockEnd, {0, 0, 0, 4}, everywhere, 1, plain},
        {"rockTussen", rockTussen, {0, 0, 0, 4}, everywhere, 1, plain},
    };
    return rows;
}

}  // namespace content
