/*
 * Draws the trees and tufts that grow wild in each theme. addWildTree() picks a kind by theme and
 * seed, then turns and scales it into place, while the small functions above it each draw one kind
 * at the origin. All chance comes from a generator made from theme and seed, so the same pair
 * gives the same tree, and isCactus() can tell what it is without building it.
 */
#include "content/world/wildPlants.h"

#include "content/world/themes.h"
#include "platform/random.h"

namespace content {

using platform::Axis;
using platform::ModelBuilder;
using platform::vec3;

namespace {

void roundTree(ModelBuilder& m, platform::Random& random) {
    const float width = random.range(1.7f, 2.1f);
    m.box(trunk, {0, 0, 0}, {0.3f, 1.2f, 0.3f}).taper(0.7f, 0.7f);
    m.ball(leaf, {0, 0.8f, 0}, {width, 1.7f, width}, 6);
    m.ball(leafLight, {random.range(-0.3f, 0.3f), 1.75f, 0.1f}, {width * 0.65f, 1.15f, width * 0.65f}, 5);
}

void pine(ModelBuilder& m) {
    m.box(trunk, {0, 0, 0}, {0.3f, 0.7f, 0.3f});
    // The tiers start at 0.5, 1.3 and 2.1 with radii of 1.05, 0.8 and 0.55. Each is 1.25 high, so
    // it reaches into the next and leaves no gap. The lighter cone is slimer at its foot but sits
    // higher.
    for (int n = 0; n < 3; ++n) {
        const float radius = 1.05f - 0.25f * n, y = 0.5f + 0.8f * n;
        m.cylinder(leaf, {0, y, 0}, radius, 1.25f, Axis::y, 6).taper(0.1f, 0.1f);
        m.cylinder(leafLight, {0, y + 0.48f, 0}, radius * 0.68f, 0.8f, Axis::y, 6).taper(0.08f, 0.08f);
    }
}

void cactus(ModelBuilder& m, platform::Random& random) {
    const float height = random.range(1.5f, 2.3f);
    m.cylinder(hedge, {0, 0, 0}, 0.24f, height, Axis::y, 6).taper(0.85f, 0.85f);
    // The arms start at a share of the height, so they stay below the top: at the smallest height,
    // 1.5, this one ends at 0.6 + 0.75 = 1.35.
    m.box(hedge, {0.42f, height * 0.4f, 0}, {0.5f, 0.22f, 0.24f});
    m.box(hedge, {0.58f, height * 0.4f, 0}, {0.24f, 0.75f, 0.24f});
    m.box(hedge, {-0.4f, height * 0.55f, 0}, {0.5f, 0.2f, 0.22f});
    m.box(hedge, {-0.55f, height * 0.55f, 0}, {0.22f, 0.55f, 0.22f});
    m.box(flower, {0, height, 0}, {0.16f, 0.12f, 0.16f});
}

/// A thin trunk under a flat roof of leaves.
void umbrellaTree(ModelBuilder& m) {
    m.box(trunk, {0, 0, 0}, {0.26f, 1.9f, 0.26f}).taper(0.7f, 0.7f).lean(0.2f, 0.1f);
    // The crown sits at the point to which the lean has moved the trunk's top.
    m.cylinder(leaf, {0.2f, 1.75f, 0.1f}, 1.35f, 0.4f, Axis::y, 7).taper(0.75f, 0.75f);
    m.cylinder(leafLight, {0.1f, 2.1f, 0}, 0.75f, 0.3f, Axis::y, 6).taper(0.7f, 0.7f);
}

void palm(ModelBuilder& m, platform::Random& random) {
    // The crown below uses this same lean; otherwise the leaves would hang beside the trunk.
    const float lean = random.range(-0.5f, 0.5f);
    m.box(trunk, {0, 0, 0}, {0.3f, 2.5f, 0.3f}).taper(0.6f, 0.6f).lean(lean, 0.2f);
    for (int n = 0; n < 6; ++n)
        m.place({lean, 2.45f, 0.2f}, n * 60.0f, [&] {
            m.box(n % 2 ? leaf : leafLight, {0, -0.12f, 0.75f}, {0.5f, 0.1f, 1.5f}).taper(0.7f, 0.85f).turn(0, 22);
        });
    m.ball(trunk, {lean, 2.2f, 0.2f}, {0.4f, 0.35f, 0.4f}, 5);
}

void bloomingTree(ModelBuilder& m, platform::Random& random) {
    m.box(trunk, {0, 0, 0}, {0.28f, 1.3f, 0.28f}).taper(0.7f, 0.7f).lean(0.15f, 0);
    m.ball(leaf, {0.15f, 1, 0}, {1.9f, 1.3f, 1.9f}, 6);
    m.ball(leafLight, {-0.45f, 1.45f, random.range(-0.3f, 0.3f)}, {1.2f, 1, 1.2f}, 5);
    m.ball(leafDark, {0.65f, 1.35f, 0.3f}, {1, 0.85f, 1}, 5);
}

// Multiplying by 31 keeps the themes apart: seed 2 gives 63 in theme 1 and 64 in theme 2.
platform::Random randomOf(int theme, int seed) {
    return platform::Random(static_cast<uint64_t>(seed) * 31 + theme);
}

}  // namespace

// This has to stay the first draw, with the same range as `kind` in addWildTree(); a rare tree
// here is the one with kind 0 there. In the desert the cactus is the usual plant, in the canyon
// the rare one.
bool isCactus(int theme, int seed) {
    const bool isRare = randomOf(theme, seed).range(0, 3) == 0;
    return (theme == desertTheme && !isRare) || (theme == canyonTheme && isRare);
}

void addWildTree(ModelBuilder& m, int theme, vec3 at, float size, int seed) {
    platform::Random random = randomOf(theme, seed);
    // The order of draws is kind, angle, then the shape's own numbers. A draw added in between
    // changes every tree that follows from it.
    const int kind = random.range(0, 3);
    m.place(at, random.range(0.0f, 360.0f), size, [&] {
        // isCactus() uses a generator of its own, so asking does not advance this one. After it
        // the desert is left with its rare trees and the canyon with its usual ones.
        if (isCactus(theme, seed)) return cactus(m, random);
        switch (theme) {
            case desertTheme:
                return umbrellaTree(m);
            case winterTheme:
                return pine(m);
            case jungleTheme:
                return kind == 0 ? roundTree(m, random) : palm(m, random);
            case canyonTheme:
                return roundTree(m, random);
            case heatherTheme:
                return bloomingTree(m, random);
            default:
                // The meadow ends up here, as does any number without a case.
                return kind == 0 ? pine(m) : roundTree(m, random);
        }
    });
}

void addTuft(ModelBuilder& m, int slot, vec3 at, float size) {
    // Sunk by 0.02 and made as much taller, so no gap shows beneath it. The angle comes from the
    // place instead of from chance: at x 2, z 1 it is 217.
    m.box(slot, at + vec3(0, -0.02f, 0), {size, size * 0.45f + 0.02f, size * 0.8f})
        .taper(0.45f, 0.45f)
        .turn(at.x * 90 + at.z * 37);
}

}  // namespace content
