/*
 * Makes one template for each distance, in cells, between a piece of road and the water, and hands
 * them to the module builder. The farthest piece gets the signs, those before the end get bands,
 * and the last one gets the barrier. addSeaBarriers has to come first, as setUpSeaBarriers loads
 * by the same paths.
 */
#include "content/world/seaBarriers.h"

#include <string>

#include "content/world/breakables.h"
#include "content/world/propBuilder.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "world/building/fenceTrigger.h"
#include "world/building/moduleBuilderScript.h"

namespace content {

namespace {

// Drawn on the right lane of a road that leads to +x, with the other lane at +z.
constexpr float middle = 4, width = 16;

void barrier(PropBuilder& m) {
    constexpr float edge = 3.4f, depth = 0.9f, height = 1.05f;
    constexpr int blocks = 8;
    m.breakable(red, {edge, 0, middle}, {depth, height, width}, [&] {
        for (int n = 0; n < blocks; ++n) {
            const float length = width / blocks;
            // Eight blocks of 2 units are centred on the middle: the first at z = -3, the last at
            // 11, so together they reach from -4 to 12.
            const vec3 at(edge, 0, middle + (n - (blocks - 1) / 2.0f) * length);
            m.box(n % 2 ? white : red, at, {depth, height, length}).taper(0.55f, 1);
            // Just the red blocks carry a lamp.
            if (n % 2) continue;
            m.box(darkGrey, at + vec3(0, height, 0), {0.2f, 0.35f, 0.2f});
            m.box(lightAmber, at + vec3(0, height + 0.3f, 0), {0.5f, 0.5f, 0.5f});
        }
    });
    // Additions run in the order in which they were registered, so this one, which changes the
    // trigger's settings, has to follow breakable.
    m.with([](SceneObject& thing) {
        auto& wall = *thing.getInChildren<game::fenceTrigger>();
        wall.breakSpeed = onlyFastCars;
        wall.fenceParticles->setLocalRotation(platform::rotationOf(-35, 90));
        auto& pieces = *wall.fenceParticles->get<platform::ParticleSystem>();  // fly out over the whole width
        pieces.area = {width, 0.7f, 0.5f};
        pieces.burst = 70;
        pieces.speed = {4, 16};
        pieces.spread = 30;
        pieces.size = {0.25f, 0.8f};
        pieces.lifetime = {1, 2};
        pieces.colourB = {platform::vec4(1), platform::vec4(0.8f, 0.8f, 0.8f, 1)};
    });
}

/// Bands across both lanes, more of them the nearer the end is.
void bands(PropBuilder& m, int cellsLeft) {
    constexpr float length = 12.4f, thickness = 0.8f;
    constexpr int fields = 8;
    for (float x : {0.0f, 2.0f}) {
        // With one or two cells left there are two bands, farther away a single one.
        if (x > 0 && cellsLeft > 2) continue;
        for (int n = 0; n < fields; ++n)
            m.patch(n % 2 ? white : red, {x, 0.016f, middle + (n - (fields - 1) / 2.0f) * length / fields},
                    {thickness, length / fields});
    }
}

/// A car that falls into the water, on both sides of a board.
void signs(PropBuilder& m) {
    // Both signs stand 7.2 units from the middle of the road, which puts the inner edges of their
    // boards at the ends of the bands, z = -2.2 and 10.2.
    for (float z : {-3.2f, 2 * middle + 3.2f}) {
        const vec3 at(0, 0, z);
        m.loose("lp", 20, at, {0.4f, 2.1f, 0.4f}, [&] {
            const vec3 board = at + vec3(0, 1.1f, 0);
            // From the red board on, each layer is 0.04 thicker than the one before, so the
            // picture shows on both sides.
            m.box(lightGrey, at, {0.16f, 1.2f, 0.16f});
            m.box(red, board, {0.12f, 2, 2});
            m.box(white, board + vec3(0, 0.18f, 0), {0.16f, 1.64f, 1.64f});
            m.box(blue, board + vec3(0, 0.18f, 0), {0.2f, 0.6f, 1.6f});
            m.box(black, board + vec3(0, 0.8f, 0), {0.24f, 0.4f, 0.95f}).turn(0, 35);
        });
    }
}

std::string pathOf(int cellsLeft) {
    return "pieces/roadToSea/" + std::to_string(cellsLeft);
}

}  // namespace

void addSeaBarriers(platform::Resources& resources) {
    for (int cellsLeft = 0; cellsLeft <= game::RoadToSea::sight; ++cellsLeft)
        resources.add(pathOf(cellsLeft), [cellsLeft](SceneObject& root) {
            PropBuilder m(meadowTheme, game::Region::outerCountryside, 0);
            if (cellsLeft == 0) barrier(m);
            if (cellsLeft == game::RoadToSea::sight) signs(m);
            if (cellsLeft > 0) bands(m, cellsLeft);
            // The model comes before the additions, which look for its parts by name.
            platform::showModel(root, m.build(), plainMaterial(root.engine().stage));
            for (const auto& add : m.additions()) add(root);
        });
}

void setUpSeaBarriers(game::moduleBuilderScript& builder) {
    // Both ends of the range count, so roadToSea needs sight + 1 entries.
    for (int cellsLeft = 0; cellsLeft <= game::RoadToSea::sight; ++cellsLeft)
        builder.roadToSea[cellsLeft].templates = {builder.object().engine().resources.load(pathOf(cellsLeft))};
}

}  // namespace content
