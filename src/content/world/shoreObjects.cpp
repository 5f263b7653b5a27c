/*
 * Draws what stands on beaches, in harbours and on railway platforms, and tells the module builder
 * what to choose from. A table joins each kind with its drawing, its colliders and its behaviour;
 * eachObject numbers the rows into paths, under which addShoreObjects registers templates.
 * setUpShoreObjects loads them again by those paths, so it has to run afterwards. Drawings and
 * colliders are written down separately: whoever moves a shape must also move its box in the
 * table.
 */
#include "content/world/shoreObjects.h"

#include <string>

#include "content/models/palette.h"
#include "content/world/harbourCrane.h"
#include "content/world/themes.h"
#include "content/world/wildPlants.h"
#include "platform/engine.h"
#include "platform/physics/collider.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "world/building/itemDrijver.h"
#include "world/building/moduleBuilderScript.h"

namespace content {

using namespace platform;

// Everything is drawn at full size, 7.5 units high, and scaled by place. A scale of 0.62 thus
// gives a tower of 4.65 units.
void addLighthouse(ModelBuilder& m, vec3 foot, float scale) {
    m.place(foot, 0, scale, [&] {
        m.cylinder(concrete, {0, 0, 0}, 1.7f, 0.5f, Axis::y, 10);
        for (int n = 0; n < 5; ++n) {
            // The taper makes the top of a ring as wide as the foot of the next: the first goes
            // from 1.25 to 1.13, a factor of 0.904. Five rings of 1.1 on a base of 0.5 end at 6,
            // where the gallery starts.
            const float low = 1.25f - 0.12f * n;
            m.cylinder(n % 2 ? white : red, {0, 0.5f + n * 1.1f, 0}, low, 1.1f, Axis::y, 10)
                .taper((low - 0.12f) / low, (low - 0.12f) / low);
        }
        m.cylinder(white, {0, 6, 0}, 1, 0.14f, Axis::y, 10);
        m.cylinder(lamp, {0, 6.14f, 0}, 0.45f, 0.75f, Axis::y, 8);
        m.cylinder(red, {0, 6.9f, 0}, 0.7f, 0.6f, Axis::y, 8).taper(0.1f, 0.1f);
    });
}

namespace {

/// A block that stops cars, as foot and size.
struct Solid {
    // The foot is the middle of the bottom face, as in the drawings; addShoreObjects lifts it by
    // half the height for the collider.
    vec3 foot, size;
};

struct ObjectRow {
    // Rows of one kind must follow each other, because eachObject starts counting again whenever
    // the kind changes.
    const char* kind;               ///< as the game asks for it
    void (*draw)(ModelBuilder& m);  ///< none: `add` shows it
    // May be empty; cars then drive through the object.
    std::vector<Solid> solids;
    bool isLoose = false;                      ///< light enough to be knocked over
    void (*add)(SceneObject& root) = nullptr;  ///< what it does
};

// --- beaches

void parasol(ModelBuilder& m) {
    m.cylinder(white, {0, 0, 0}, 0.05f, 1.7f, Axis::y, 5);
    m.cylinder(red, {0, 1.5f, 0}, 0.95f, 0.35f, Axis::y, 8).taper(0.1f, 0.1f);
    // The white cone begins just inside the red one and ends at 1.89, above the red tip at 1.85,
    // so it comes out as a white top.
    m.cylinder(white, {0, 1.62f, 0}, 0.62f, 0.27f, Axis::y, 8).taper(0.1f, 0.1f);
    m.box(lightBlue, {0.9f, 0, 0.3f}, {0.6f, 0.05f, 1.3f}).turn(12);
    m.box(yellow, {-0.8f, 0, -0.4f}, {0.6f, 0.05f, 1.3f}).turn(-20);
}

void deckChairs(ModelBuilder& m) {
    // x gives the place, the turn and the colour: the chair at -1 is turned by -10 degrees and
    // orange, that at 0.4 by 4 degrees and blue.
    for (float x : {-1.0f, 0.4f})
        m.place({x, 0, 0.5f}, x * 10, [&] {
            m.box(wood, {0, 0.2f, 0}, {0.62f, 0.06f, 1.1f});
            m.box(x < 0 ? orange : blue, {0, 0.26f, 0.1f}, {0.54f, 0.04f, 0.9f});
            m.box(x < 0 ? orange : blue, {0, 0.25f, -0.62f}, {0.54f, 0.7f, 0.05f}).turn(0, -25);
            for (float z : {-0.45f, 0.45f}) m.box(wood, {0, 0, z}, {0.6f, 0.2f, 0.07f});
        });
    m.ball(red, {1.6f, 0, -0.8f}, {0.45f, 0.45f, 0.45f}, 6);
}

void sandCastle(ModelBuilder& m) {
    m.box(sandDark, {0, 0, 0}, {1.3f, 0.3f, 1.3f}).taper(0.8f, 0.8f);
    for (float x : {-0.45f, 0.45f})
        for (float z : {-0.45f, 0.45f}) m.cylinder(sand, {x, 0, z}, 0.2f, 0.62f, Axis::y, 6).taper(0.8f, 0.8f);
    // Each storey starts inside the one below, so no gap shows: the keep at 0.25 in a base 0.3
    // high, the flagpole at 0.7 in a keep that ends at 0.8.
    m.box(sand, {0, 0.25f, 0}, {0.5f, 0.55f, 0.5f}).taper(0.8f, 0.8f);
    m.box(red, {0.1f, 1, 0}, {0.22f, 0.14f, 0.02f});
    m.box(wood, {0, 0.7f, 0}, {0.03f, 0.45f, 0.03f});
    // A taper above 1 widens the bucket towards its rim.
    m.cylinder(blue, {1.2f, 0, 0.5f}, 0.16f, 0.28f, Axis::y, 7).taper(1.25f, 1.25f);
}

void volleyball(ModelBuilder& m) {
    for (float z : {-2.6f, 2.6f}) m.box(yellow, {0, 0, z}, {0.1f, 1.7f, 0.1f});
    m.box(white, {0, 1.55f, 0}, {0.03f, 0.08f, 5.2f});
    m.box(white, {0, 1, 0}, {0.03f, 0.05f, 5.2f});
    // Five cords, from z = -2 to 2, fill the space between the two ropes at heights 1 and 1.55.
    for (float z = -2; z < 2.5f; z += 1) m.box(white, {0, 1, z}, {0.02f, 0.55f, 0.03f});
    m.ball(white, {1.5f, 0, 0.7f}, {0.35f, 0.35f, 0.35f}, 6);
}

// Between beach and land, which lies at +x.
void palms(ModelBuilder& m) {
    // The trunks' colliders in the table stand at the same two places.
    addWildTree(m, jungleTheme, {2.4f, 0, -2.1f}, 1.35f, 1);
    addWildTree(m, jungleTheme, {2.9f, 0, 1.7f}, 1.15f, 5);
    addTuft(m, hedge, {3.1f, 0, -0.3f}, 0.6f);
    addTuft(m, hedge, {3.4f, 0, 3}, 0.5f);
}

void lifeguard(ModelBuilder& m) {
    for (float x : {1.4f, 2.8f})
        for (float z : {-0.7f, 0.7f}) m.box(white, {x, 0, z}, {0.14f, 1.4f, 0.14f});
    m.box(wood, {2.1f, 1.35f, 0}, {1.9f, 0.12f, 1.9f});
    m.box(red, {2.2f, 1.47f, 0}, {1.3f, 1.1f, 1.4f});
    // The pane is set into the front wall at x = 1.55 and stands out by 0.04, which keeps the two
    // faces from flickering.
    m.box(glass, {1.54f, 1.85f, 0}, {0.06f, 0.5f, 1});
    m.box(white, {2.1f, 2.57f, 0}, {1.9f, 0.14f, 1.9f});
    m.box(wood, {0.9f, 0, 0}, {0.1f, 1.6f, 0.5f}).turn(0, 0, -25);
}

void kiosk(ModelBuilder& m) {
    m.box(white, {2.2f, 0, 0}, {2, 1.9f, 2.6f});
    m.box(glass, {1.22f, 0.9f, 0}, {0.1f, 0.7f, 2});
    m.box(wood, {1, 0.82f, 0}, {0.5f, 0.1f, 2.3f});
    // Six stripes of 0.5 make an awning from z = -1.5 to 1.5.
    for (int n = 0; n < 6; ++n)
        m.box(n % 2 ? white : lightBlue, {0.75f, 1.75f, -1.25f + n * 0.5f}, {1, 0.08f, 0.5f}).turn(0, 0, 14);
    m.box(lightBlue, {2.3f, 1.9f, 0}, {2.2f, 0.2f, 2.8f});
    m.cylinder(pink, {2.2f, 2.1f, 0}, 0.3f, 0.5f, Axis::y, 7).taper(1.3f, 1.3f);
    m.ball(white, {2.2f, 2.5f, 0}, {0.8f, 0.6f, 0.8f}, 6);
}

void bathingHuts(ModelBuilder& m) {
    const int colours[] = {red, lightBlue, yellow};
    for (int n = 0; n < 3; ++n) {
        const float z = -2.2f + n * 2.2f;
        m.box(colours[n], {2.6f, 0, z}, {1.6f, 1.5f, 1.6f});
        m.box(white, {1.78f, 0.1f, z}, {0.06f, 1.2f, 0.7f});
        // place turns the roof by a quarter as a whole. Its base is square, so it still covers the
        // hut with 0.15 to spare on each side.
        m.place({2.6f, 1.5f, z}, 90, [&] { m.gable(white, {0, 0, 0}, {1.9f, 0.7f, 1.9f}); });
    }
}

// --- industrial harbours

void container(ModelBuilder& m) {
    m.box(paint, {0, 0, 0}, {3.96f, 1.88f, 1.94f});
    // Five ribs, from -1.6 to 1.6; the limit of 1.8 leaves room for rounding. They are 0.06 deeper
    // than the body and so stand out by 0.03 on both long sides. Both paint slots get their
    // colours from the materials made in setUpShoreObjects.
    for (float x = -1.6f; x < 1.8f; x += 0.8f) m.box(paintDark, {x, 0.1f, 0}, {0.34f, 1.68f, 2});
    m.box(metal, {1.97f, 0.12f, 0}, {0.05f, 1.6f, 0.08f}).both();
}

void warehouse(ModelBuilder& m) {
    m.box(concrete, {0, 0, 0}, {7, 0.5f, 6});
    m.box(lightGrey, {0, 0.5f, 0}, {6.9f, 2.3f, 5.9f});
    // The quarter turn swaps the sides of the roof: it covers 7.3 along x and 6.3 along z, 0.2
    // beyond the walls on each side.
    m.place({0, 2.8f, 0}, 90, [&] { m.gable(rust, {0, 0, 0}, {6.3f, 1.1f, 7.3f}); });
    for (float x : {-2.0f, 1.0f}) {
        for (float z : {-2.98f, 2.98f}) m.box(blue, {x, 0, z}, {2, 2.1f, 0.1f});
    }
    m.box(yellow, {0, 2.3f, 2.97f}, {6.86f, 0.2f, 0.06f});
    m.box(window, {-3.46f, 1.2f, 0}, {0.06f, 0.8f, 3});
}

void officeBlock(ModelBuilder& m) {
    m.box(white, {-0.5f, 0, 0}, {4.6f, 4.6f, 5});
    // The strips run right through the block. They are wider than it along x but shorter along z,
    // so they show on the two faces across x alone.
    for (float y : {0.7f, 2.2f, 3.7f - 0.1f}) m.box(window, {-0.5f, y, 0}, {4.66f, 0.7f, 4.4f});
    m.box(blue, {-0.5f, 4.6f, 0}, {4.8f, 0.25f, 5.2f});
    m.box(concrete, {2.65f, 0, 0}, {1.7f, 0.12f, 5});
    m.cylinder(lightGrey, {2.9f, 0.1f, -1.4f}, 0.75f, 2.6f, Axis::y, 9);
    m.cylinder(lightGrey, {2.9f, 0.1f, 1.2f}, 0.75f, 2.6f, Axis::y, 9);
}

/// Bulk goods as they are tipped: a long ridge that has slid at its ends, between the walls of a bay.
void heap(ModelBuilder& m, int slot, int other) {
    constexpr float ridges[][4] = {{-1.7f, 0.2f, 2.9f, 2}, {0.5f, -0.4f, 3.4f, 2.5f}, {2.2f, 0.5f, 2.3f, 1.5f}};
    for (int n = 0; n < 3; ++n) {
        auto [x, z, width, height] = ridges[n];
        // The middle ridge has the main colour, the outer two the other. Number of sides, lean and
        // turn change with n, so that the three do not look alike: the lean along x goes from 0.2
        // through 0 to -0.2.
        m.cylinder(n == 1 ? slot : other, {x, -0.05f, z}, width * 0.85f, height, Axis::y, 7 + n)
            .taper(0.3f, 0.12f)
            .lean(0.2f * (1 - n), 0.15f)
            .turn(n * 40.0f);
    }
    for (float x : {-3.2f, -1.0f, 1.6f, 3.3f})  // what has rolled off
        m.box(x < 0 ? slot : other, {x, -0.02f, 2.7f + 0.2f * x * (x > 0 ? -1 : 1)}, {0.5f, 0.25f, 0.4f})
            .taper(0.6f, 0.6f)
            .turn(x * 50);
    m.box(concrete, {0, 0, -3.5f}, {7.6f, 1.5f, 0.4f});
    // These side walls have no collider; the bay in the table holds the back wall alone.
    for (float x : {-3.6f, 3.6f}) m.box(concrete, {x, 0, -1.7f}, {0.4f, 1.5f, 3.2f});
    for (float x : {-2.4f, 0.0f, 2.4f}) m.box(x == 0 ? yellow : darkGrey, {x, 1.5f, -3.5f}, {2.2f, 0.12f, 0.42f});
}
void coalHeap(ModelBuilder& m) {
    heap(m, black, darkGrey);
}
void sandHeap(ModelBuilder& m) {
    heap(m, sand, sandDark);
}
void gravelHeap(ModelBuilder& m) {
    heap(m, grey, ballast);
}

// The table takes functions that have no argument but the builder, hence one for each scale.
void harbourLight(ModelBuilder& m) {
    addLighthouse(m, {0, 0, 0}, 1.15f);
}
void jettyLight(ModelBuilder& m) {
    addLighthouse(m, {0, 0, 0}, 0.62f);
}

// --- yacht harbours; the jetty runs along x and is 4.8 units wide

/// At the edge of the jetty, so that the golf kart beside it can drive past.
void harbourHut(ModelBuilder& m) {
    m.box(lightBlue, {1.2f, 0, 1.6f}, {2.8f, 1.9f, 1.3f});
    m.box(white, {2, 0, 0.93f}, {0.8f, 1.5f, 0.08f});
    m.box(window, {0.7f, 0.8f, 1.6f}, {1.3f, 0.6f, 1.38f});
    m.gable(white, {1.2f, 1.9f, 1.6f}, {3.2f, 0.6f, 1.6f});
    // Shapes stand on their lowest point, so the smaller disc starts 0.12 higher, the difference
    // of the radii, to share the centre at 1.08. It also sits 0.04 further out, which leaves the
    // red as a ring.
    m.cylinder(red, {-0.26f, 0.8f, 1.6f}, 0.28f, 0.1f, Axis::x, 9);
    m.cylinder(white, {-0.3f, 0.92f, 1.6f}, 0.16f, 0.1f, Axis::x, 9);
}

void planters(ModelBuilder& m) {
    for (float x : {-2.0f, 2.0f}) {
        m.box(white, {x, 0, 0}, {1.8f, 0.45f, 0.9f});
        m.ball(hedge, {x, 0.2f, 0}, {1.6f, 0.8f, 0.9f}, 6);
        m.box(flower, {x + 0.3f, 0.88f, 0.1f}, {0.2f, 0.16f, 0.2f});
        m.box(flowerSecond, {x - 0.35f, 0.84f, -0.1f}, {0.2f, 0.16f, 0.2f});
    }
    m.box(wood, {0, 0.3f, 0}, {1.4f, 0.08f, 0.5f});
    m.box(darkMetal, {0.5f, 0, 0}, {0.08f, 0.3f, 0.4f}).both();
}

// --- railway platforms; the track lies at +z

constexpr float platformHeight = 0.32f;

// Takes two opposite corners on the ground, with z as the second number; from must be the smaller
// in both. From (-4, 2.7) to (4, 4) gives the middle (0, 3.35) and the size (8, 1.3), which is
// also how the table lists that collider.
void slab(ModelBuilder& m, vec2 from, vec2 to) {
    const vec2 middle = (from + to) * 0.5f, size = to - from;
    m.box(concrete, {middle.x, 0, middle.y}, {size.x, platformHeight, size.y}).ends(pavementLight);
}

void platformMain(ModelBuilder& m) {
    slab(m, {-4, -4}, {4, 4});
    // The line is sunk into the slab and rises 0.01 above it, so it does not flicker.
    m.box(yellow, {0, platformHeight - 0.05f, 3.5f}, {8, 0.06f, 0.16f});
}

/// An end of the platform: track and platform go on at -x and +z, or the other way round.
void platformCorner(ModelBuilder& m) {
    // Starts from the straight platform with its line at +z and adds the line at -x. The fences
    // close the other two sides.
    platformMain(m);
    m.box(yellow, {-3.5f, platformHeight - 0.05f, 0}, {0.16f, 0.06f, 8});
    m.box(fence, {3.85f, platformHeight, 0}, {0.08f, 0.7f, 8});
    m.box(fence, {0, platformHeight, -3.85f}, {8, 0.7f, 0.08f});
    addTuft(m, hedge, {2.9f, platformHeight, -2.9f}, 0.9f);
}

/// On the track itself: the edges that reach up to the trains.
void platformSides(ModelBuilder& m) {
    for (float side : {-1.0f, 1.0f}) {
        // The slabs leave the strip between z = -2.7 and 2.7 free for the track.
        slab(m, {-4, side > 0 ? 2.7f : -4.0f}, {4, side > 0 ? 4.0f : -2.7f});
        m.box(white, {0, platformHeight - 0.05f, side * 2.85f}, {8, 0.06f, 0.14f});
    }
}

/// Where a track ends; it comes from -x.
void bufferStop(ModelBuilder& m) {
    // Ballast and sleepers are flat and lie 0.01 apart in height, so the sleepers stay visible.
    m.patch(ballast, {-1.2f, 0.01f, 0}, {5.63f, 5});
    for (float x : {-3.333f, -2.0f, -0.667f, 0.667f}) m.patch(sleeper, {x, 0.02f, 0}, {0.36f, 4});
    // Two pairs of rails lie side by side, each with a buffer of its own. The rails run from the
    // edge at -4 to 0.8.
    for (float z : {-1.0625f, 1.0625f}) {
        for (float side : {-0.42f, 0.42f}) m.box(metal, {-1.6f, 0, z + side}, {4.8f, 0.12f, 0.08f});
        m.box(red, {1, 0.5f, z}, {0.3f, 0.5f, 1.6f});
        m.box(white, {0.98f, 0.6f, z}, {0.3f, 0.28f, 0.5f});
        m.box(darkMetal, {1.4f, 0, z}, {0.9f, 0.7f, 1}).taper(0.3f, 1).lean(-0.3f, 0);
    }
}

// The rows are static because the registered templates keep references to them.
const std::vector<ObjectRow>& objectRows() {
    static const std::vector<Solid> bay = {{{0, 0, -3.5f}, {7.6f, 1.5f, 0.4f}}};  // one drives through the heap itself
    static const std::vector<ObjectRow> rows = {
        {"beach", parasol, {{{0, 0, 0}, {0.3f, 1.8f, 0.3f}}}, true},
        {"beach", deckChairs, {}},
        {"beach", sandCastle, {}},
        {"beach", volleyball, {{{0, 0, 2.6f}, {0.2f, 1.7f, 0.2f}}, {{0, 0, -2.6f}, {0.2f, 1.7f, 0.2f}}}},
        {"beachEdge", palms, {{{2.4f, 0, -2.1f}, {0.4f, 2.5f, 0.4f}}, {{2.9f, 0, 1.7f}, {0.4f, 2.5f, 0.4f}}}},
        {"beachEdge", lifeguard, {{{2.1f, 0, 0}, {1.8f, 2.6f, 1.8f}}}},
        {"beachEdge", kiosk, {{{2, 0, 0}, {2.4f, 2.1f, 2.8f}}}},
        {"beachEdge", bathingHuts, {{{2.6f, 0, 0}, {1.6f, 2, 6}}}},
        {"iHavenContainer", container, {{{0, 0, 0}, {4, 1.9f, 2}}}},
        {"iHavenBuilding", warehouse, {{{0, 0, 0}, {7, 3.4f, 6}}}},
        {"iHavenBuilding",
         officeBlock,
         {{{-0.5f, 0, 0}, {4.6f, 4, 5}},
          {{2.9f, 0, -1.4f}, {1.3f, 2.7f, 1.3f}},
          {{2.9f, 0, 1.2f}, {1.3f, 2.7f, 1.3f}}}},
        {"iHavenStort", coalHeap, bay, false, addDumpSpot},
        {"iHavenStort", sandHeap, bay, false, addDumpSpot},
        {"iHavenStort", gravelHeap, bay, false, addDumpSpot},
        {"iHavenGrijper", nullptr, {{{0, 0, 0}, {2.4f, 5, 2.4f}}}, false, addGrabCrane},
        {"iHavenVuurToren", harbourLight, {{{0, 0, 0}, {3, 7, 3}}}},
        {"yHavenVuurtoren", jettyLight, {{{0, 0, 0}, {1.8f, 4, 1.8f}}}},
        {"yHavenHutje", harbourHut, {{{1.2f, 0, 1.6f}, {2.8f, 2.3f, 1.3f}}}},
        {"yHavenPlantsoen", planters, {{{2, 0, 0}, {1.8f, 0.6f, 0.9f}}, {{-2, 0, 0}, {1.8f, 0.6f, 0.9f}}}},
        {"perronMain", platformMain, {{{0, 0, 0}, {8, platformHeight, 8}}}},
        {"perronCorner",
         platformCorner,
         {{{0, 0, 0}, {8, platformHeight, 8}},
          {{3.85f, 0, 0}, {0.1f, 1, 7.8f}},  // one that stuck out beyond the other would catch who walks along
          {{0, 0, -3.85f}, {7.8f, 1, 0.1f}}}},
        {"trainStraightPerron",
         platformSides,
         {{{0, 0, 3.35f}, {8, platformHeight, 1.3f}}, {{0, 0, -3.35f}, {8, platformHeight, 1.3f}}}},
        {"perronEnd", bufferStop, {{{1.2f, 0, 0}, {1, 1, 4}}}},
    };
    return rows;
}

// The third beach row, for example, becomes objects/beach/3.
std::string pathOf(const ObjectRow& row, int number) {
    return std::string("objects/") + row.kind + "/" + std::to_string(number);
}

template <class Visit>
void eachObject(Visit visit) {
    const char* kind = "";
    int number = 0;
    for (const ObjectRow& row : objectRows()) {
        // The four beach rows get 1 to 4, then beachEdge starts at 1 again. If a kind came back
        // further down, its paths would repeat.
        number = std::string_view(kind) == row.kind ? number + 1 : 1;
        kind = row.kind;
        visit(row, pathOf(row, number));
    }
}

}  // namespace

void addShoreObjects(Resources& resources) {
    addSandEffect(resources);
    eachObject([&](const ObjectRow& row, const std::string& path) {
        // The path is copied, since it is a temporary in eachObject; the row outlives the template
        // and may be referred to.
        resources.add(path, [path, &row](SceneObject& root) {
            Stage& stage = root.engine().stage;
            root.setTag("smallObject");
            // A row without a drawing gets its looks from add, like the crane.
            if (row.draw) {
                auto model = stage.model(path, [&] {
                    ModelBuilder m(ModelBuilder::Stands::onGround);
                    row.draw(m);
                    return m.build();
                });
                showModel(root, *model, plainMaterial(stage));
            }
            if (row.add) row.add(root);
            // A slab 0.32 high with its foot at 0 gets the middle 0.16.
            for (const Solid& solid : row.solids)
                root.add<BoxCollider>(solid.size, solid.foot + vec3(0, solid.size.y / 2, 0));
            // What is not loose ends here with its colliders; in the table just the parasol goes
            // on.
            if (!row.isLoose) return;
            root.add<RigidBody>(20.0f, 0.5f, 1.0f);
            root.add<game::itemDrijver>();
        });
    });
}

// Expects the templates to be registered. Heaps and the crane are missing from the amounts, as
// their list is put together by hand below.
void setUpShoreObjects(game::moduleBuilderScript& builder) {
    constexpr std::pair<const char*, int> amounts[] = {
        // 0: one of each
        {"beach", 16},          {"beachEdge", 0},       {"iHavenContainer", 160},   {"iHavenBuilding", 16},
        {"iHavenVuurToren", 0}, {"yHavenVuurtoren", 0}, {"yHavenHutje", 0},         {"yHavenPlantsoen", 4},
        {"perronMain", 4},      {"perronCorner", 6},    {"trainStraightPerron", 8}, {"perronEnd", 4},
    };
    Resources& resources = builder.object().engine().resources;
    for (auto [kind, amount] : amounts) {
        builder.ownItems[kind].templates = resources.loadAll(std::string("objects/") + kind);
        builder.ownItems[kind].amount = amount;
    }
    // A harbour may need sixteen heaps and as many buildings at once; the crane comes when it has some to turn between.
    constexpr int heaps = 16, beforeCrane = 4;
    const std::vector<Template> kinds = resources.loadAll("objects/iHavenStort");
    std::vector<Template>& yard = builder.ownItems["iHavenStort"].templates;
    // Goes round the kinds in turn: of 16 heaps the first of three kinds gets six and the others
    // five each. At least one kind has to be there, or the remainder would divide by zero.
    for (int n = 0; n < heaps; ++n) yard.push_back(kinds[n % kinds.size()]);
    // Goes in after the heaps are listed, as the place before which it is put must exist. In a
    // list that was empty before, it becomes the fifth of 17.
    yard.insert(yard.begin() + beforeCrane, resources.load("objects/iHavenGrijper/1"));

    // The subtraction darkens all three channels by 0x14 at once: 0xC7503E becomes 0xB33C2A. A new
    // colour needs at least 0x14 in each channel, or it would borrow from the next one.
    for (uint32_t colour : {0xC7503E, 0x3F78B8, 0xE0A23C, 0x5E9E6A, 0x8C8D8E, 0xD97C3A})
        builder.containerMaterials.push_back(
            makeMaterial(makePalette({{paint, rgb(colour)}, {paintDark, rgb(colour - 0x141414)}})));
}

}  // namespace content
