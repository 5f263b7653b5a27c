// Rivers are two cells wide: most pieces are half of one, with the bank at +x.

#include "content/world/coastLooks.h"
#include "content/world/pieceBuilder.h"
#include "content/world/wildPlants.h"
#include "vehicles/vlonderJumpTrigger.h"

namespace content {

namespace {

constexpr float out = PieceBuilder::half;

int bankSlot(const PieceBuilder& m) {
    return m.isTown() ? quay : grass;
}

/// Whether a street runs straight to the bank of this water, from beyond the road along it.
bool endsStreet(const game::WorldMap& map, int i, int j, game::Cell inland) {
    constexpr int farthest = 4, length = 6;  // cells
    const auto isStreet = [&](int n) {
        const int a = i + n * inland.i, b = j + n * inland.j;
        return map.wegMatrix(a, b) || map.roadGrid(a, b);
    };
    if (map.waterMatrix(i + inland.i, j + inland.j) || map.riverMatrix(i + inland.i, j + inland.j)) return false;
    int begin = 1;
    while (begin < farthest && !isStreet(begin)) ++begin;
    for (int n = begin; n < begin + length; ++n)
        if (!isStreet(n)) return false;
    return true;
}

/// White and red, flat enough to drive over.
std::shared_ptr<const platform::Mesh> stripes(float yaw) {
    constexpr float width = 0.75f, height = 0.14f;
    platform::ModelBuilder m;
    m.place(vec3(0), yaw, [&] {
        for (int n = 0; n < 8; ++n)
            m.box(n % 2 ? white : red, {out - width / 2, -0.02f, static_cast<float>(n) - 3.5f}, {width, height, 1});
    });
    return m.build().parts.front().mesh;
}

/// The edge of a quay is striped where a street leads to it, so that one sees from afar where the ground ends.
std::shared_ptr<const platform::Mesh> quayEdge(const game::WorldMap& map, int i, int j) {
    static const std::shared_ptr<const platform::Mesh> edges[] = {stripes(0), stripes(90), stripes(180), stripes(270)},
                                                       plain = std::make_shared<const platform::Mesh>();
    constexpr game::Cell ways[] = {{1, 0}, {0, -1}, {-1, 0}, {0, 1}};  // of those edges
    for (size_t side = 0; side < std::size(ways); ++side)
        if (endsStreet(map, i, j, ways[side])) return edges[side];
    return plain;
}

void reeds(PieceBuilder& m, int count) {
    if (m.isTown()) return;
    platform::Random random(m.variant + 21);
    for (int n = 0; n < count; ++n)
        m.box(n % 2 ? leafDark : hedge, {random.range(1.6f, 2.3f), m.waterLevel - 0.3f, random.range(-3.6f, 3.6f)},
              {0.22f, 0.95f, 0.22f})
            .taper(0.3f, 0.3f)
            .lean(random.range(-0.15f, 0.15f), 0);
}

void waterStraight(PieceBuilder& m) {
    m.openWater();
    m.bank(bankSlot(m));
    if (m.isTown()) cover(m, quayEdge);
    if (m.variant > 0) reeds(m, m.variant * 5);
}

/// Where two rivers meet: only a corner of land, at +x and -z.
void waterCornerInside(PieceBuilder& m) {
    m.openWater();
    m.bankCorner(bankSlot(m));
}

/// The outer side of a bend: the river goes on at -x and -z.
void waterCornerOutside(PieceBuilder& m) {
    m.openWater();
    m.bank(bankSlot(m));
    m.bank(bankSlot(m), -90);
}

/// Planks between two corners (x, z), which keep their own colour on every island.
void boardwalk(PieceBuilder& m, vec2 from, vec2 to) {
    constexpr float thickness = 0.22f, low = 0.03f, depth = 0.9f;  // swimmers reach its side
    const vec2 middle = (from + to) * 0.5f, size = to - from;
    m.part("vlonder", [&] {
        m.box(wood, {middle.x, -thickness, middle.y}, {size.x, thickness, size.y});
        for (float z = from.y + 0.5f; z < to.y; z += 1)
            m.flat(darkWood, {from.x, z - 0.04f}, {to.x, z + 0.04f}, 0.005f);
        for (float z : {from.y + 0.5f, middle.y, to.y - 0.5f})
            m.box(darkWood, {from.x + 0.15f, m.bed, z}, {0.24f, 0.5f - m.bed, 0.24f});
    });
    m.shore({middle.x, -depth, middle.y}, {size.x, depth - low, size.y});
}

void waterStraightVlonder(PieceBuilder& m) {
    waterStraight(m);
    boardwalk(m, {0.8f, -out}, {3.2f, out});
}

/// A ramp from the bank towards the other side.
void waterStraightVlonderJump(PieceBuilder& m) {
    constexpr float foot = 3.6f, end = -0.6f, height = 1.25f, width = 1.9f, thickness = 0.2f;
    waterStraight(m);
    m.part("vlonder", [&] {
        m.place({0, 0, 0}, -90, [&] {  // the side view runs along x
            m.profile(wood, {{-foot, 0}, {-end, height}, {-end, height - thickness}, {-foot, -thickness}}, 2 * width);
            for (int n = 0; n < 3; ++n)  // stripes that narrow towards the jump
                m.box(yellow, {0, height * (0.26f + 0.25f * n), -foot + 1.1f + 1.05f * n}, {3 - 0.9f * n, 0.05f, 0.35f})
                    .turn(0, -16.5f);
            for (float x = -width; x <= width; x += width) {
                m.box(darkWood, {x, m.bed, -end - 0.2f}, {0.24f, height - 0.1f - m.bed, 0.24f});
                m.box(darkWood, {x, m.bed, -1.5f}, {0.24f, 0.5f - m.bed, 0.24f});
            }
        });
    });
    for (float side : {-1.0f, 1.0f}) {  // flags, to be seen from afar
        const vec3 at(2.9f, 0, side * 2.6f);
        m.breakable(side < 0 ? "flagLeft" : "flagRight", yellow, at, {0.2f, 2.4f, 0.2f}, [&] {
            m.box(white, at, {0.12f, 2.5f, 0.12f});
            m.box(side < 0 ? orange : red, at + vec3(0.42f, 1.75f, 0), {0.8f, 0.6f, 0.06f}).taper(0.9f, 1);
        });
    }
    std::vector<vec3> corners;
    for (float z : {-width, width})
        for (vec2 p : {vec2(foot, -0.03f), vec2(end, height), vec2(end, height - thickness), vec2(foot, -thickness)})
            corners.push_back({p.x, p.y, z});
    m.solidHull(corners);
    m.with([](SceneObject& piece) {
        SceneObject& jump = piece.scene().make("jump", &piece);
        jump.setLocal({end, height, 0}, platform::noRotation);
        jump.add<platform::BoxCollider>(vec3(0.6f, 1.6f, 2 * width), vec3(0.3f, 0.8f, 0),
                                        platform::Collider::Role::trigger);
        jump.add<game::vlonderJumpTrigger>();
    });
}

/// Beside a road bridge, which lies at -z: a footbridge. The other half may belong to a town or to the countryside.
void sidewalkBridge(PieceBuilder& m) {
    constexpr float edge = 2.4f;  // z of the railing: a car that slides in crosswise has to get out again
    waterStraight(m);
    m.box(quay, {0, -0.5f, (edge - out) / 2}, {2 * out, 0.51f, edge + out}).ends(pavementLight);
    m.solid({0, -0.5f, (edge - out) / 2}, {2 * out, 0.47f, edge + out});
    m.box(kerb, {0, 0, edge - 0.15f}, {2 * out, 0.65f, 0.24f});
    m.solid({0, 0, edge - 0.15f}, {2 * out, 0.65f, 0.24f});
}

}  // namespace

std::span<const PieceRow> riverPieces() {
    static constexpr PieceRow rows[] = {
        {"waterStraight", waterStraight, {10, 40, 40, 40}, false, 3},
        {"waterStraightVlonder", waterStraightVlonder, {1, 4, 4, 4}},
        {"waterStraightVlonderJump", waterStraightVlonderJump, {1, 4, 6, 6}},
        {"waterCornerInside", waterCornerInside, {4, 8, 6, 6}},
        {"waterCornerOutside", waterCornerOutside, {4, 8, 6, 6}},
        {"sidewalkBridge", sidewalkBridge, {4, 8, 6, 6}},
    };
    return rows;
}

}  // namespace content
