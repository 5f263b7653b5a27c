/*
 * Puts together the look of one piece of open land, or of the strip beside a road. The ground and
 * its fixed growth are drawn into a PieceBuilder, while single plants go into Plants: as one
 * merged mesh and, where a car can knock them over, also as a list. drawPlot then joins both and
 * hands back the whole, the list and what is left without the trees. Random choices come from a
 * seed made of plot and variant, so the same arguments give the same arrangement.
 */
#include "content/world/plots.h"

#include <map>

#include "content/world/breakables.h"
#include "content/world/facets.h"
#include "content/world/landmarks.h"
#include "content/world/pieceBuilder.h"
#include "content/world/themes.h"
#include "content/world/wildPlants.h"

namespace content {

using Look = game::groundCover::Look;

namespace {

constexpr float out = PieceBuilder::half;

/// Darker and lighter places, so that a meadow is no carpet. Their rims stand upright, and so are left out: slanting
/// ones would show as dots.
void patches(PieceBuilder& m, platform::Random& random) {
    for (int n = random.range(0, 4); n > 0; --n) {
        // The reach shrinks as the radius grows, so that no rim gets further than 3.8 units from
        // the middle along x or z.
        const float radius = random.range(0.5f, 1.7f), reach = 3.8f - radius;
        const vec3 at(random.range(-reach, reach), -0.05f, random.range(-reach, reach));
        // The height depends on n so that overlapping patches do not share a top: it lies at 0.005
        // for n = 1 and at 0.008 for n = 2.
        m.cylinder(n % 2 ? meadow : grassDark, at, radius, 0.052f + 0.003f * n, Axis::y, 7);
    }
}

void tufts(PieceBuilder& m, platform::Random& random, int slot, int count, float size) {
    for (int n = 0; n < count; ++n)
        addTuft(m, slot, {random.range(-3.6f, 3.6f), 0, random.range(-3.6f, 3.6f)}, size * random.range(0.7f, 1.2f));
}

void rows(PieceBuilder& m, int slot, int count, vec2 size) {
    for (int n = 0; n < count; ++n) {
        // Strips lie in the middle of equal lanes, which leaves half a lane at both edges, so that
        // the spacing carries on into a like piece beside it. With 8 strips the first is at -7/8
        // of out and the last at 7/8.
        const float x = (n + 0.5f) * 2 * out / count - out;
        m.box(slot, {x, -0.02f, 0}, {size.x, size.y, 2 * out}).taper(0.6f, 1);
    }
}

/// A plot is put together from its ground and from plants that are drawn once each.
struct Plants {
    int theme;
    Facets mesh{};
    std::vector<game::groundCover::Tree> trees{};

    void add(const std::shared_ptr<const platform::Mesh>& plant, vec2 at, float size = 1) {
        mesh.add(*plant, {at.x, 0, at.y}, size);
    }
    // Shapes are kept per theme and kind, at size 1 and at the origin; add scales and moves them.
    // Seeds 3 and 9 both give kind 3. A seed must not be negative, as the remainder would then be
    // negative too.
    void addTree(vec2 at, float size, int seed) {
        constexpr int kinds = 6;
        static std::map<std::pair<int, int>, std::shared_ptr<const platform::Mesh>> trees;
        auto& tree = trees[{theme, seed % kinds}];
        if (!tree) {
            platform::ModelBuilder m(platform::ModelBuilder::Stands::onGround);
            addWildTree(m, theme, vec3(0), 1, seed % kinds);
            tree = m.build().parts.front().mesh;
        }
        addLoose(tree, at, size, isCactus(theme, seed % kinds) ? letCactusBurst : letTreeFall);
    }
    /// Something that a car knocks over.
    void addLoose(const std::shared_ptr<const platform::Mesh>& tree, vec2 at, float size,
                  void (*makeLoose)(SceneObject&)) {
        // A loose plant is in the merged mesh as well as in the list. That is why drawPlot also
        // hands back a ground without it.
        add(tree, at, size);
        trees.push_back({tree, at, size, makeLoose});
    }
};

std::shared_ptr<const platform::Mesh> sunflower() {
    platform::ModelBuilder m(platform::ModelBuilder::Stands::onGround);
    m.box(leaf, {0, 0, 0}, {0.5f, 0.55f, 0.5f}).taper(0.2f, 0.2f);
    m.patch(yellow, {0, 0.58f, 0}, {0.62f, 0.62f});
    // The same square turned by 45 degrees makes a star of eight points. The small steps in height
    // keep the layers from flickering through each other.
    m.patch(yellow, {0, 0.585f, 0}, {0.62f, 0.62f}).turn(45);
    m.patch(brown, {0, 0.6f, 0}, {0.28f, 0.28f});
    return m.build().parts.front().mesh;
}

void draw(PieceBuilder& m, Plot plot, Plants& plants) {
    // The enum's order is part of the seed, and the order of the calls below decides what each
    // number is used for; changing either changes the looks. Variants below 10 stay clear of the
    // next plot: meadowLand (1) with variant 10 would give 203, as does flowerLand (2) with
    // variant 0.
    platform::Random random(static_cast<uint64_t>(plot) * 100 + m.variant * 10 + 3);
    const int ground = m.region == 0 ? pavement : plot == cornField ? cropDark : plot == tilledField ? earth : grass;
    m.land(ground);
    // The list grows with each tree, so those of one plot take successive kinds. An orchard of
    // variant 1 has the seeds 5 to 8, which are the kinds 5, 0, 1 and 2.
    auto tree = [&](vec2 at, float size) {
        plants.addTree(at, size, m.variant * 5 + static_cast<int>(plants.trees.size()));
    };
    switch (plot) {
        case bare:
            return;
        case meadowLand:
            patches(m, random);
            tufts(m, random, grassDark, 4, 0.35f);
            if (m.variant == 0) tree(vec2(random.range(-2.5f, 2.5f), random.range(-2.5f, 2.5f)), 1.3f);
            return;
        case flowerLand:
            patches(m, random);
            tufts(m, random, flower, 7, 0.3f);
            return tufts(m, random, flowerSecond, 7, 0.26f);
        case cornField:
            return rows(m, crop, 8, {0.62f, 0.34f});
        case tilledField:
            return rows(m, tilled, 8, {0.6f, 0.13f});
        case vineyard:
            patches(m, random);
            return rows(m, hedge, 4, {0.6f, 0.5f});
        case grove:
            patches(m, random);
            tufts(m, random, hedge, 3, 0.5f);
            for (vec2 corner : {vec2(-1.9f, -2), vec2(2, -1.4f), vec2(-0.3f, 2)}) {
                // The three places are far enough apart that shifts of up to 1 unit still leave
                // about 1.4 units between trunks.
                const vec2 at = corner + vec2(random.range(-1.0f, 1.0f), random.range(-1.0f, 1.0f));
                tree(at, random.range(1.1f, 1.5f));
            }
            return;
        case orchard:
            for (float x : {-2.0f, 2.0f})
                for (float z : {-2.0f, 2.0f}) tree({x, z}, 0.95f);
            return;
        case sunflowers: {
            const auto plant = sunflower();
            constexpr float apart = 1.333f;
            // If out is 4, this gives six by six plants, the outer ones half a step from the edge.
            // The shift of at most 0.15 hides the grid.
            for (float x = -3.333f; x < out; x += apart)
                for (float z = -3.333f; z < out; z += apart)
                    plants.add(plant, {x + random.range(-0.15f, 0.15f), z + random.range(-0.15f, 0.15f)});
            return;
        }
        case pumpkins:
            tufts(m, random, leafDark, 12, 0.8f);
            for (int n = 0; n < 7; ++n)
                m.ball(orange, {random.range(-3.4f, 3.4f), -0.1f, random.range(-3.4f, 3.4f)}, vec3(0.8f, 0.62f, 0.8f),
                       7);
            return;
        case landmark:
            return drawLandmark(m, m.variant, plants.theme);
        case stones:
            patches(m, random);
            tufts(m, random, rock, 4, 0.6f);
            return tufts(m, random, rockDark, 3, 0.8f);
        case square:
            // Each slab is 3.76 wide, so a joint of 0.24 shows the ground between two of them.
            for (float x : {-2.0f, 2.0f})
                for (float z : {-2.0f, 2.0f}) m.flat(pavementLight, {x - 1.88f, z - 1.88f}, {x + 1.88f, z + 1.88f});
            return;
        case lawnSquare:
            // The grass lies 0.005 higher and is 0.2 smaller on each side, so the kerb remains as
            // a rim.
            m.flat(kerb, {-3.2f, -3.2f}, {3.2f, 3.2f}, 0.04f);
            return m.flat(grass, {-3, -3}, {3, 3}, 0.045f);
        case planters:
            for (float x : {-2.0f, 2.0f})
                for (float z : {-2.0f, 2.0f}) {
                    m.box(kerb, {x, -0.05f, z}, {1.6f, 0.2f, 1.6f});
                    m.box(hedge, {x, 0, z}, {1.3f, 0.18f, 1.3f}).taper(0.85f, 0.85f);
                }
            return;
        case lawn:
            return patches(m, random);
        case flowerBeds:
            for (float x : {-2.0f, 2.0f}) {
                m.box(hedge, {x, -0.02f, 0}, {1.5f, 0.18f, 5.6f}).taper(0.85f, 0.95f);
                // The limit lies beyond the last tuft at 2.4, so rounding in the repeated sum
                // cannot drop it. The tufts start 0.02 below the top of the bed, which is at 0.16.
                for (float z = -2.4f; z < 2.6f; z += 0.8f)
                    addTuft(m, z < 0 ? flower : flowerSecond, {x, 0.14f, z}, 0.4f);
            }
            return;
        case shrubs:
            patches(m, random);
            tufts(m, random, hedge, 3, 0.9f);
            return tufts(m, random, leafLight, 2, 0.7f);
        case garden:
            patches(m, random);
            tufts(m, random, hedge, 2, 0.7f);
            return tree(vec2(random.range(-2.2f, 2.2f), random.range(-2.2f, 2.2f)), 1.35f);
    }
}

}  // namespace

// Must name the plots for which draw plants a tree or passes the theme on. meadowLand counts as a
// whole, though just its variant 0 has a tree.
bool hasPlants(Plot plot) {
    return plot == grove || plot == orchard || plot == garden || plot == meadowLand || plot == landmark;
}

Look drawPlot(int region, Plot plot, int theme, int variant) {
    PieceBuilder m(region, variant);
    Plants plants{theme};
    draw(m, plot, plants);
    const auto ground = m.finish().parts.front().mesh;
    plants.mesh.add(*ground);
    const auto whole = plants.mesh.finish();
    // Without loose trees nothing can go missing, so the whole serves as the remaining ground too.
    return {whole, nullptr, plants.trees, plants.trees.empty() ? whole : ground, plot == landmark};
}

Look drawRoadside(Roadside side, int theme) {
    constexpr float row = 2.7f, edge = 3.55f, length = 2 * out, sag = 5;  // units; degrees
    Plants plants{theme};
    platform::ModelBuilder pole, fenceShape;
    switch (side) {
        case avenue:
            // Both trees have the same seed and size, which makes an even row.
            for (float z : {-2.0f, 2.0f}) plants.addTree({row, z}, 1.45f, 3);
            break;
        case poles:
            pole.box(trunk, {0, 0, 0}, {0.2f, 4.6f, 0.2f});
            for (float y : {3.7f, 4.2f}) pole.box(trunk, {0, y, 0}, {1.3f, 0.13f, 0.13f});
            // The two halves tilt by opposite angles, so their far ends are equally high and meet
            // those of the next pole.
            for (float x : {-0.55f, 0.55f})  // half of each span, which comes down with its pole
                for (float side : {-1.0f, 1.0f})
                    pole.box(black, {x, 4.14f, side * out / 2}, {0.035f, 0.035f, out}).turn(0, side * sag);
            plants.addLoose(pole.build().parts.front().mesh, {edge, 0}, 1, letTreeFall);
            break;
        case fenced:
            for (float z = -3.5f; z < out; z += 1.4f) fenceShape.box(fence, {0, 0, z}, {0.16f, 0.85f, 0.16f});
            for (float y : {0.3f, 0.62f}) fenceShape.box(fence, {0, y, 0}, {0.08f, 0.13f, length});
            break;
        case hedged:
            // The extra 0.04 makes hedges of neighbouring pieces overlap, so that no gap shows.
            fenceShape
                .box(theme == desertTheme || theme == canyonTheme ? rock : hedge, {0, 0, 0},
                     {0.6f, 0.75f, length + 0.04f})
                .taper(0.8f, 1);
            break;
        default:
            break;
    }
    // There is no ground here, so an empty mesh is what remains once the trees are gone. The first
    // part is read for sides without a fence too, so an empty builder has to yield one.
    return {plants.mesh.finish(), fenceShape.build().parts.front().mesh, plants.trees, Facets().finish()};
}

}  // namespace content
