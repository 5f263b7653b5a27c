/*
 * Makes the surfaces of coast cells: each look is a function that takes a map and a cell and
 * returns a mesh. Sand and marsh fill a repeating pattern of flat shapes once, and lookOf cuts a
 * cell's share out of it when that cell is first asked for. Rock is built from a grid of heights
 * that depends on which neighbours are open. Copies of a look share one store of finished meshes,
 * which has no lock. cover hangs a look on a piece, shows cell 0, 0 at first and passes the look
 * on to mapCover.
 */
#include "content/world/coastLooks.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <map>

#include "content/models/slots.h"
#include "content/world/facets.h"
#include "content/world/pieceBuilder.h"
#include "content/world/themes.h"
#include "content/world/wildPlants.h"
#include "platform/engine.h"
#include "platform/random.h"

namespace content {

using game::WorldMap;
using platform::Mesh;

namespace {

// Cells are drawn around their middle, with their borders at minus and plus this.
constexpr float out = PieceBuilder::half;

// --- rocks

constexpr int rockPeriod = 5;  ///< cells after which the same crags come again

/// 0..1, smooth between points that lie `spacing` units apart.
float noise(vec2 at, float spacing) {
    // Points of the noise grid within one repeat: with cells of 8 units and a spacing of 4 it is
    // 40 / 4 = 10. A spacing that does not divide the repeat would leave a seam.
    const int period = static_cast<int>(std::lround(rockPeriod * game::cellSize / spacing));
    const vec2 place = at / spacing, corner = glm::floor(place);
    vec2 share = place - corner;
    // Flattens the change near the grid points, so no creases show there: a share of 0.25 becomes
    // 0.156.
    share = share * share * (3.0f - 2.0f * share);
    auto value = [&](int x, int z) {
        // The second remainder is for negative places, where % gives a negative result: with a
        // period of 10, -1 becomes 9.
        const int a = ((static_cast<int>(corner.x) + x) % period + period) % period;
        const int b = ((static_cast<int>(corner.y) + z) % period + period) % period;
        // The value depends on the grid point and the period alone. Cells built at different times
        // therefore get the same height at a common border.
        return platform::Random(a * 7919 + b * 104729 + period).fraction();
    };
    return (value(0, 0) * (1 - share.x) + value(1, 0) * share.x) * (1 - share.y) +
           (value(0, 1) * (1 - share.x) + value(1, 1) * share.x) * share.y;
}

// Rock that a way or road crosses counts as open, so the crags step back from it.
bool isRock(const WorldMap& map, int i, int j) {
    return map.gebied(i, j) == game::Area::rock && !map.wegMatrix(i, j) && !map.roadGrid(i, j);
}

// Heights come first, then plants, then the faces. The indices are already reduced to the repeat,
// and `open` has a bit for each neighbour without rock, row by row, in the order rockLook sets
// them.
std::shared_ptr<const Mesh> makeRock(int i, int j, int open) {
    constexpr float lines[] = {-out, -openRock, -2.6f, -0.9f, 0.9f, 2.6f, openRock, out};
    constexpr int count = std::size(lines);
    const vec2 corner(i * game::cellSize, j * game::cellSize);
    auto edgeDistance = [open](vec2 at) {  // to the nearest cell without rock
        // Means that nothing open is near. The limit further down is then 0.8 + 1.3 * 9 = 12.5,
        // above the highest possible ridge of 6.2, and has no effect.
        float nearest = 9;
        for (int n = 0; n < 9; ++n) {
            if (!(open >> n & 1)) continue;
            const vec2 side(n % 3 - 1, n / 3 - 1);
            // The distance to the border on that side; an axis on which the neighbour is not
            // shifted counts as 0. With a border at 4, a point at x 2.6 is 1.4 from the neighbour
            // at +x. For a diagonal one both axes count.
            const vec2 away = glm::abs(side) * (out - at * side);
            nearest = std::min(nearest, glm::length(away));
        }
        return nearest;
    };
    vec3 points[count][count];
    for (int x = 0; x < count; ++x)
        for (int z = 0; z < count; ++z) {
            vec2 at(lines[x], lines[z]);
            const float edge = edgeDistance(at);
            // Takes in the two outermost grid lines on an open side, which are laid flat. The 0.01
            // makes up for rounding, as the inner line lies exactly on the limit.
            const bool isFoot = edge < out - openRock + 0.01f;
            const float ridge = 0.8f + 3.4f * noise(corner + at, 8) + 2 * noise(corner + at, 4);
            // Lets the rock rise by at most 1.3 per unit away from open land, so crags do not end
            // in a wall.
            float height = std::min(ridge, 0.8f + 1.3f * edge);
            constexpr float step = 0.9f;
            // Pulls heights towards steps of 0.9 to give ledges, but keeps a third of the slope:
            // 2.0 has its nearest step at 1.8 and becomes 0.7 + 1.17 = 1.87.
            height = 0.35f * height + 0.65f * step * std::floor(height / step + 0.5f);
            const bool isInside = x > 0 && z > 0 && x < count - 1 && z < count - 1;
            // Shifts points by up to 0.35 each way to hide the grid. Those on the border must
            // stay, or the mesh would tear from its neighbour's, and the foot keeps its straight
            // line.
            if (isInside && !isFoot)
                at += 0.7f * (vec2(noise(corner + at + 11.0f, 2), noise(corner + at + 23.0f, 2)) - 0.5f);
            points[x][z] = {at.x, isFoot ? 0.01f : height, at.y};
        }
    Facets facets;
    platform::Random random(i * 17 + j * 5 + open);
    PieceBuilder plants(game::Region::outerCountryside, 0);
    for (int n = random.range(0, 4); n > 0; --n) {
        const vec3& foot = points[random.range(2, count - 2)][random.range(2, count - 2)];
        if (foot.y > 1.5f) addTuft(plants, n % 2 ? leaf : leafDark, foot, random.range(0.6f, 1.2f));
    }
    if (auto mesh = plants.finish().parts.front().mesh) facets.add(*mesh);
    // Corners must come in the order that makes the normal point up, since its y decides the
    // colour.
    auto face = [&](const vec3& a, const vec3& b, const vec3& c) {
        const vec3 normal = glm::normalize(glm::cross(b - a, c - a));
        const float height = (a.y + b.y + c.y) / 3;
        const bool isOvergrown = noise(corner + vec2(a.x + b.x + c.x, a.z + b.z + c.z) / 3.0f + 5.0f, 4) > 0.45f;
        // Grass needs a slope under about 31 degrees, some height and a patch of noise. Otherwise
        // slopes up to about 52 degrees are rock and steeper ones rockDark.
        const int slot = normal.y > 0.86f && height > 1.3f && isOvergrown ? grass : normal.y > 0.62f ? rock : rockDark;
        // Low faces get less: 0.72 at the ground, rising to 1 at a height of 2.
        facets.add(slot, {a, b, c}, std::clamp(0.72f + 0.14f * height, 0.0f, 1.0f));
    };
    for (int x = 0; x + 1 < count; ++x)
        for (int z = 0; z + 1 < count; ++z) {
            const vec3 &a = points[x][z], &b = points[x][z + 1], &c = points[x + 1][z + 1], &d = points[x + 1][z];
            // The diagonal changes from square to square, or all the edges would run the same way.
            if ((x + z) % 2) {
                face(a, b, c);
                face(a, c, d);
            } else {
                face(a, b, d);
                face(b, c, d);
            }
        }
    return facets.finish();
}

// --- patterns that go on over many cells

/// A ground on which flat shapes lie, repeated after some cells. A cell gets what lies in it, cut off at its borders.
class Pattern {
public:
    // The period is counted in cells, and outlines are given in units from the pattern's origin.
    explicit Pattern(int period) : period_(period) {}

    /// Higher layers cover lower ones; within one, shapes that meet must have the same colour.
    void add(int layer, int slot, std::vector<vec2> outline) { shapes_.push_back({slot, layer, std::move(outline)}); }
    // A rough oval. `size` is the reach from the middle, not the full width, and is applied before
    // the turn by yaw. Each corner draws a number, so one more blob changes everything laid after
    // it from the same random.
    void blob(int layer, int slot, vec2 middle, vec2 size, float yaw, platform::Random& random) {
        constexpr int sides = 9;
        std::vector<vec2> outline;
        for (int n = 0; n < sides; ++n) {
            const float angle = n * 6.28319f / sides, reach = random.range(0.8f, 1.1f);
            const vec2 p = vec2(std::sin(angle), std::cos(angle)) * size * reach;
            outline.push_back(
                middle + vec2(p.x * std::cos(yaw) + p.y * std::sin(yaw), p.y * std::cos(yaw) - p.x * std::sin(yaw)));
        }
        add(layer, slot, std::move(outline));
    }
    float side() const { return static_cast<float>(period_ * game::cellSize); }

    void cut(Facets& facets, int i, int j) const;

private:
    struct Shape {
        int slot, layer;
        std::vector<vec2> outline;  // clockwise from above, convex
    };
    int period_;
    std::vector<Shape> shapes_;
};

/// What of a convex shape lies on one side of a line.
std::vector<vec2> clip(const std::vector<vec2>& shape, vec2 normal, float limit) {
    // Keeps the points whose dot product with normal is at most limit. An empty shape stays empty.
    std::vector<vec2> kept;
    for (size_t n = 0; n < shape.size(); ++n) {
        const vec2 a = shape[n], b = shape[(n + 1) % shape.size()];
        const float from = limit - glm::dot(a, normal), to = limit - glm::dot(b, normal);
        if (from >= 0) kept.push_back(a);
        // Where an edge crosses the line, the crossing is added: from x 2 to 6 with a limit of 4,
        // the shares are 2 and -2 and the point is halfway, at 4. As one of them is negative and
        // the other is not, the division is never by 0.
        if ((from >= 0) != (to >= 0)) kept.push_back(a + (b - a) * (from / (from - to)));
    }
    return kept;
}

void Pattern::cut(Facets& facets, int i, int j) const {
    // Layers are 0.003 apart, so layer 3 lies at 0.013: too flat to notice, but enough that
    // colours do not flicker.
    constexpr float lowest = 0.004f, step = 0.003f;
    const vec2 middle(i % period_ * game::cellSize, j % period_ * game::cellSize);
    for (const Shape& whole : shapes_)
        for (int wrap = 0; wrap < 9; ++wrap) {
            std::vector<vec2> shape = whole.outline;
            for (vec2& corner : shape) corner += vec2(wrap % 3 - 1, wrap / 3 - 1) * side() - middle;
            // One cut for each border leaves what is inside the cell, or nothing.
            for (vec2 normal : {vec2(1, 0), vec2(-1, 0), vec2(0, 1), vec2(0, -1)})
                if (!shape.empty()) shape = clip(shape, normal, out);
            const float height = lowest + step * whole.layer;
            // A fan of triangles from the first corner, which is why outlines have to be convex.
            // Fewer than three corners give no triangle.
            for (size_t k = 2; k < shape.size(); ++k)
                facets.add(whole.slot,
                           {vec3(shape[0].x, height, shape[0].y), vec3(shape[k - 1].x, height, shape[k - 1].y),
                            vec3(shape[k].x, height, shape[k].y)});
        }
}

/// A look for each cell of a pattern, drawn when it is first seen. `stand` adds what has some height.
game::mapCover::Look lookOf(Pattern pattern, int period, void (*stand)(PieceBuilder& m, platform::Random& random)) {
    // Held by a pointer, so that copies of the look fill the same store and a const call can still
    // add to it.
    auto known = std::make_shared<std::map<std::pair<int, int>, std::shared_ptr<const Mesh>>>();
    return [=](const WorldMap&, int i, int j) {
        // A reference into the map: a new entry starts empty, and the assignment at the end fills
        // it. `period` must be that of the pattern, or cells would get another's mesh.
        std::shared_ptr<const Mesh>& mesh = (*known)[{i % period, j % period}];
        if (mesh) return mesh;
        Facets facets;
        pattern.cut(facets, i, j);
        if (stand) {
            PieceBuilder m(game::Region::outerCountryside, 0);
            // The seed comes from the place within the repeat, so a cell has the same plants
            // however late it is first seen.
            platform::Random random(i % period * 31 + j % period + 5);
            stand(m, random);
            for (const platform::ModelPart& part : m.finish().parts)
                if (part.mesh) facets.add(*part.mesh);
        }
        return mesh = facets.finish();
    };
}

/// Tussocks and reeds, and now and then a dead tree.
void marshPlants(PieceBuilder& m, platform::Random& random) {
    const int clumps = random.range(0, 4);
    for (int n = 0; n < clumps; ++n) {
        const vec3 at(random.range(-3.0f, 3.0f), 0, random.range(-3.0f, 3.0f));
        addTuft(m, n % 2 ? grassDark : hedge, at, random.range(0.6f, 1.3f));
        for (int stalk = 0; stalk < 4; ++stalk) {
            const vec3 foot = at + vec3(random.range(-0.6f, 0.6f), 0, random.range(-0.6f, 0.6f));
            const float height = random.range(0.7f, 1.3f);
            m.box(hedge, foot, {0.07f, height, 0.07f});
            m.box(trunk, foot + vec3(0, height, 0), {0.13f, 0.3f, 0.13f});
        }
    }
    // Goes on to the tree only when the draw is 0.
    if (random.range(0, 6)) return;
    const vec3 foot(random.range(-2.0f, 2.0f), 0, random.range(-2.0f, 2.0f));
    m.place(foot, random.range(0.0f, 360.0f), [&] {
        m.box(darkWood, {0, 0, 0}, {0.34f, 2.4f, 0.34f}).taper(0.5f, 0.5f).lean(0.3f, -0.1f);
        m.box(darkWood, {-0.3f, 1.4f, 0}, {0.9f, 0.14f, 0.14f}).turn(30, 0, 35);
        m.box(darkWood, {0.5f, 1.1f, -0.1f}, {0.8f, 0.13f, 0.13f}).turn(-25, 0, -40);
    });
}

}  // namespace

void cover(PieceBuilder& m, game::mapCover::Look look) {
    m.with([look = std::move(look)](SceneObject& piece) {
        platform::Stage& stage = piece.engine().stage;
        SceneObject& ground = piece.scene().make("cover", &piece);
        ground.setLocal(vec3(0), platform::noRotation);
        auto& renderer = ground.add<platform::MeshRenderer>();
        // Something to show before the piece lies on a map.
        renderer.mesh = look(WorldMap(), 0, 0);
        renderer.setSharedMaterial(plainMaterial(stage));
        auto& laid = ground.add<game::mapCover>();
        laid.look = look;
        for (int theme = 0; theme < themeCount; ++theme) laid.materials[theme] = themeMaterial(stage, theme);
        // A piece may have no renderer of its own, and then nothing is listed here.
        if (auto* below = piece.get<platform::MeshRenderer>()) laid.painted.emplace_back(below);
    });
}

game::mapCover::Look sandLook() {
    constexpr int period = 6;
    Pattern beach(period);
    // A fixed seed, so each call lays out the same beach. The draws come one after another, and a
    // change here moves all that follows.
    platform::Random random(3);
    auto anywhere = [&] { return vec2(random.range(0.0f, beach.side()), random.range(0.0f, beach.side())); };
    for (int n = 0; n < 9; ++n) {  // dunes: a shadow, and the crest beside it
        const vec2 at = anywhere(), size(random.range(2.5f, 6.0f), random.range(1.0f, 2.2f));
        const float yaw = random.range(0.2f, 0.9f);
        beach.blob(0, sandDark, at, size, yaw, random);
        // Slightly smaller and moved towards +x and +z, so the dark shape below shows along the
        // opposite side.
        beach.blob(1, sand, at + vec2(0.7f, 0.8f), size * 0.94f, yaw, random);
    }
    auto strip = [&](int layer, int slot, vec2 at, float length, float width, float yaw) {
        // Both are halves: along is length / 2, and scaling its perpendicular by width / length
        // makes across width / 2. The length must not be 0.
        const vec2 along = vec2(std::sin(yaw), std::cos(yaw)) * length / 2.0f,
                   across = vec2(along.y, -along.x) * width / length;
        beach.add(layer, slot, {at - along - across, at + along - across, at + along + across, at - along + across});
    };
    for (int n = 0; n < 6; ++n) {  // ripples
        const vec2 at = anywhere();
        const float yaw = random.range(0.7f, 1.3f);
        // Each ripple lies a little beside the last and is turned by another 0.08, so a group fans
        // out. They may cross, having one colour.
        for (int k = random.range(3, 6); k > 0; --k)
            strip(2, sandDark, at + vec2(0.25f * k, -0.7f * k), random.range(1.6f, 3.4f), 0.13f, yaw + 0.08f * k);
    }
    for (int n = 0; n < 3; ++n) {  // somebody has walked here
        const vec2 from = anywhere();
        float yaw = random.range(0.0f, 6.28f);
        vec2 at = from;
        // 22 steps of 0.75 make a track of 16.5 units. The heading drifts a little at each step,
        // and prints fall 0.16 to the left and right of it in turn. A track that leaves the
        // pattern comes in again on the other side.
        for (int k = 0; k < 22; ++k) {
            at += vec2(std::sin(yaw), std::cos(yaw)) * 0.75f;
            yaw += random.range(-0.15f, 0.15f);
            const vec2 aside = vec2(std::cos(yaw), -std::sin(yaw)) * (k % 2 ? 0.16f : -0.16f);
            strip(2, sandDark, at + aside, 0.34f, 0.17f, yaw);
        }
    }
    for (int n = 0; n < 26; ++n)
        strip(3, n % 3 ? white : n % 2 ? pink : orange, anywhere(), 0.22f, 0.16f, n);  // shells
    return lookOf(std::move(beach), period, nullptr);
}

game::mapCover::Look marshLook(bool isLow) {
    constexpr int period = 6;
    Pattern marsh(period);
    platform::Random random(8);
    auto anywhere = [&] { return vec2(random.range(0.0f, marsh.side()), random.range(0.0f, marsh.side())); };
    // Lengths lie between least and most, and the width is 0.4 to 0.9 of the length. `lay` decides
    // what is put there.
    auto pools = [&](int count, float least, float most, auto lay) {
        for (int n = 0; n < count; ++n) {
            const float length = random.range(least, most);
            lay(anywhere(), vec2(length, length * random.range(0.4f, 0.9f)), random.range(0.0f, 3.0f));
        }
    };
    pools(5, 1.5f, 4, [&](vec2 at, vec2 size, float yaw) { marsh.blob(0, grassDark, at, size, yaw, random); });
    pools(8, 1.5f, 4.5f, [&](vec2 at, vec2 size, float yaw) { marsh.blob(1, tilled, at, size, yaw, random); });
    // Each puddle gets a muddy rim, 0.35 larger and one layer below. The two outlines draw their
    // own corners, so the rim is uneven, and it merges with the other mud, which has the same
    // colour and layer.
    pools(12, 0.8f, 4.2f, [&](vec2 at, vec2 size, float yaw) {
        marsh.blob(1, tilled, at, size + 0.35f, yaw, random);
        marsh.blob(2, puddle, at, size, yaw, random);
    });
    // Low marsh has the same pools, as the seed does not change, but nothing stands in it.
    return lookOf(std::move(marsh), period, isLow ? nullptr : marshPlants);
}

game::mapCover::Look rockLook() {
    // The key is the place within the repeat and the open neighbours, since both shape the mesh.
    auto known = std::make_shared<std::map<std::array<int, 3>, std::shared_ptr<const Mesh>>>();
    return [known](const WorldMap& map, int i, int j) {
        int open = 0;  // neighbours without rock, a bit each
        // Neighbours are looked up at the true place on the map, and only the mesh uses the
        // reduced one: cell 7 looks at 6 to 8 but is kept under 2. Bit 4 is the cell itself and
        // stays 0.
        for (int n = 0; n < 9; ++n)
            if (n != 4 && !isRock(map, i + n % 3 - 1, j + n / 3 - 1)) open |= 1 << n;
        std::shared_ptr<const Mesh>& mesh = (*known)[{i % rockPeriod, j % rockPeriod, open}];
        if (!mesh) mesh = makeRock(i % rockPeriod, j % rockPeriod, open);
        return mesh;
    };
}

}  // namespace content
