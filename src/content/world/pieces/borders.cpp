// The wild strip of mud between two islands that touch.

#include "content/world/coastLooks.h"
#include "content/world/pieceBuilder.h"
#include "content/world/themes.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "world/building/borderEdgeScript.h"
#include "world/building/borderScript.h"

namespace content {

namespace {

// From the middle of the cell to its edge. Passed to `flat`, it makes a colour reach slightly past
// the edge.
constexpr float out = PieceBuilder::half;

/// Beside rails and roads nothing stands upright.
void marsh(PieceBuilder& m, bool isLow = true) {
    // Both looks are made on the first call and shared by all later ones.
    static const game::mapCover::Look low = marshLook(true), high = marshLook(false);
    m.land(mud, Ground::gravel);
    cover(m, isLow ? low : high);
}

void borderMain(PieceBuilder& m) {
    marsh(m, false);
    m.with([](SceneObject& piece) {
        SceneObject& bubbles = piece.scene().make("bubbles", &piece);
        // The area below is wide in x and y and has no depth in z; this turn lays it flat on the
        // mud.
        bubbles.setLocal(vec3(0), platform::rotationOf(-90, 0));
        auto& particles = bubbles.add<platform::ParticleSystem>();
        particles.rate = 3;
        particles.speed = {0.4f, 0.9f};
        particles.size = {0.12f, 0.3f};
        particles.lifetime = {0.5f, 0.9f};
        particles.area = vec3(1.2f, 1.2f, 0);
        particles.gravity = 2;
        particles.most = 6;
        particles.colourA = particles.colourB =
            platform::Fade{platform::vec4(0.42f, 0.36f, 0.3f, 1), platform::vec4(0.5f, 0.42f, 0.34f, 1)};
        // The script gets the emitter it is to work with, so the child has to exist first.
        piece.add<game::borderScript>().particleMud = bubbles;
    });
}

/// The outer side is at -z: from there the ground of the island reaches in.
void borderEdge(PieceBuilder& m) {
    marsh(m);
    m.with([](SceneObject& piece) {
        auto& edge = piece.add<game::borderEdgeScript>();
        // The strips get no position here; both are handed to the script through objectsToSet.
        for (int n = 0; n < 2; ++n) {
            SceneObject& strip = piece.scene().make("strip", &piece);
            strip.setTag("levelColor");
            platform::Stage& stage = piece.engine().stage;
            platform::showModel(
                strip,
                *stage.model("strip",
                             [] {
                                 platform::ModelBuilder m;
                                 // Reaches from -1.04 to 1 in z: the extra 0.04 is the part that
                                 // laps over.
                                 m.patch(grass, {0, -0.11f, -0.02f}, {4, 2.04f});  // laps over the island
                                 return m.build();
                             }),
                themeMaterial(stage, meadowTheme));
            edge.objectsToSet.emplace_back(strip);
        }
    });
}

/// A road that comes from -z and breaks off.
void borderRoad(PieceBuilder& m) {
    marsh(m);
    // Higher than the usual 0.008 of `flat`, so it covers other colours on the ground. Three sides
    // run to the edge; the fourth, at -0.8, is where the road breaks off.
    m.flat(road, {-out, -out}, {out, -0.8f}, 0.012f);
    constexpr vec2 slabs[] = {{-3, -0.2f}, {-0.6f, 0.5f}, {1.8f, -0.1f}, {3.2f, 0.9f}, {0.6f, 2.2f}};
    // The angle comes from x, so no two slabs lie alike: -27 degrees at -3, 16.2 at 1.8. They are
    // sunk to -0.1 and show 0.03 above the ground.
    for (vec2 at : slabs) m.box(road, {at.x, -0.1f, at.y}, {1.7f, 0.13f, 1.3f}).turn(at.x * 9);
    // The size covers the shapes below: the rail is 4.4 wide and ends at 0.35 + 0.3 = 0.65. Keep
    // them in step when either changes.
    m.breakable("barrier", red, {0, 0, -0.2f}, {4.4f, 0.65f, 0.2f}, [&] {
        m.box(fence, {0, 0.35f, -0.2f}, {4.4f, 0.3f, 0.1f});
        // Slightly higher and deeper than the rail, so that the red lies on its surface instead of
        // flickering in it.
        for (float x : {-1.4f, 0.0f, 1.4f}) m.box(red, {x, 0.35f, -0.2f}, {0.6f, 0.31f, 0.12f});
        for (float x : {-1.9f, 1.9f}) m.box(fence, {x, 0, -0.2f}, {0.14f, 0.4f, 0.4f});
    });
}

void track(PieceBuilder& m, float yaw) {
    m.place({0, 0, 0}, yaw, [&] {
        // Six sleepers over 8 units are 1.333 apart, and the outer ones keep half of that to the
        // edge. The rhythm therefore continues across the joint with the next piece.
        for (float x : {-3.333f, -2.0f, -0.667f, 0.667f, 2.0f, 3.333f})
            m.box(sleeper, {x, -0.05f, 0}, {0.36f, 0.09f, 4});
        // Placed evenly about the middle, so the rails also meet those of a neighbour that is
        // turned by half.
        for (float z : {-1.4825f, -0.6425f, 0.6425f, 1.4825f}) m.box(rust, {0, -0.05f, z}, {2 * out, 0.17f, 0.08f});
    });
}

void borderTrain(PieceBuilder& m) {
    marsh(m);
    track(m, 0);
}

void borderTrainCross(PieceBuilder& m) {
    marsh(m);
    track(m, 0);
    // Sleepers and rails are symmetrical, so the same track turned by a quarter is all a crossing
    // needs.
    track(m, 90);
}

// There is no land under this piece, so the deck needs a collider of its own to carry anything.
void borderTrainBridge(PieceBuilder& m) {
    m.openWater();
    m.bank(mud, 90);
    m.box(darkWood, {0, -0.4f, 0}, {5, 0.41f, 2 * out});  // covers the bank
    // Ends at -0.03, the same height as the collider of the bank, while the visible deck reaches
    // 0.01.
    m.solid({0, -0.4f, 0}, {5, 0.37f, 2 * out});
    track(m, 90);
}

void borderWaterStraight(PieceBuilder& m) {
    m.openWater();
    m.bank(mud);
}

void borderWaterCornerInside(PieceBuilder& m) {
    m.openWater();
    m.bankCorner(mud);
}

void borderWaterCornerOutside(PieceBuilder& m) {
    // Brings the water along, so openWater must not be called again here; that would add a second
    // trigger.
    borderWaterStraight(m);
    // The second bank overlaps the first at the corner, which leaves land along two sides.
    m.bank(mud, -90);
}

}  // namespace

std::span<const PieceRow> borderPieces() {
    constexpr bool everywhere = true, plain = true;
    // Copies are made ahead for the last region only, and all regions share one model. The table
    // is static because the span returned below merely points to it.
    static constexpr PieceRow rows[] = {
        {"borderMain", borderMain, {0, 0, 0, 30}, everywhere, 1, plain},
        {"borderEdge", borderEdge, {0, 0, 0, 20}, everywhere, 1, plain},
        {"borderRoad", borderRoad, {0, 0, 0, 2}, everywhere, 1, plain},
        {"borderTrain", borderTrain, {0, 0, 0, 4}, everywhere, 1, plain},
        {"borderTrainBridge", borderTrainBridge, {0, 0, 0, 1}, everywhere, 1, plain},
        {"borderTrainCross", borderTrainCross, {0, 0, 0, 1}, everywhere, 1, plain},
        {"borderWaterCornerInside", borderWaterCornerInside, {0, 0, 0, 2}, everywhere, 1, plain},
        {"borderWaterCornerOutside", borderWaterCornerOutside, {0, 0, 0, 2}, everywhere, 1, plain},
        {"borderWaterStraight", borderWaterStraight, {0, 0, 0, 6}, everywhere, 1, plain},
    };
    return rows;
}

}  // namespace content
