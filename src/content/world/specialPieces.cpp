/*
 * Registers the pieces of the special areas as resources and provides the shapes they are drawn
 * with. For each ground variant and each row of the piece tables, addSpecialPieces makes a design
 * once and hands it to a callback, which shows it on the root object it receives. The shape
 * helpers build on each other: flatRing uses flatArc, which uses flatShape. Some helpers only
 * draw, others also add what is solid, so a caller has to know which it gets.
 */
#include "content/world/specialPieces.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "content/world/breakables.h"
#include "content/world/themes.h"
#include "platform/engine.h"
#include "platform/physics/collider.h"
#include "platform/render/meshRenderer.h"
#include "world/building/areaGround.h"

namespace content {

namespace {

void addGround(platform::Resources& resources, int variant) {
    struct Look {
        PieceDesign ground, things;
    };
    // The callback runs after this function has returned, so it shares ownership of the designs.
    // The pointer also lets it pass them on as non-const, which a captured copy would not allow.
    auto looks = std::make_shared<std::vector<Look>>();
    for (const GroundLook& row : areaGrounds())
        looks->push_back({PieceDesign(row.drawGround, 0, variant), PieceDesign(row.drawThings, 0, variant)});
    resources.add("gebieden/fill/" + std::to_string(variant), [looks](SceneObject& root) {
        auto part = [](const char* name, SceneObject& parent, PieceDesign& design) -> SceneObject& {
            SceneObject& object = parent.scene().make(name, &parent);
            object.setLocal(vec3(0), platform::noRotation);
            design.show(object, plainMaterial(parent.engine().stage));
            return object;
        };
        auto& ground = root.add<game::areaGround>();
        for (size_t i = 0; i < looks->size(); ++i) {
            SceneObject& floor = part("ground", root, (*looks)[i].ground);
            // Only the first look starts active. The things hang under their floor, so switching a
            // floor switches both.
            floor.setActive(i == 0);
            ground.parts[i] = {floor, part("things", floor, (*looks)[i].things)};
        }
    });
}

}  // namespace

void addSpecialPieces(platform::Resources& resources) {
    for (int variant = 0; variant < groundVariants; ++variant) addGround(resources, variant);
    for (auto rows : {circuitPieces(), industryPieces(), zombiePieces(), armyPieces(), airportPieces(),
                      amusementParkPieces(), bankPieces()})
        for (const SpecialRow& row : rows) {
            auto design = std::make_shared<PieceDesign>(row.draw);
            resources.add(std::string("gebieden/") + row.path,
                          [design](SceneObject& root) { design->show(root, plainMaterial(root.engine().stage)); });
        }
}

// Needs at least one point. The outline is built as an upright side view and turned 90 degrees
// onto the ground. The added middle makes up for a turn about the shape's own centre: an outline
// from x 0 to 2 has its centre at -1 when upright, and adding 1 brings it back to 0. Half the
// thickness is subtracted so that the top, not the centre, ends at height + 0.004.
void flatShape(PieceBuilder& m, int slot, const std::vector<vec2>& outline, float height) {
    constexpr float thickness = 0.05f, above = 0.004f;  // a patch lies that much higher, too
    float low = outline[0].x, high = low;
    std::vector<vec2> upright;  // a side view that is then laid down
    for (vec2 corner : outline) {
        low = std::min(low, corner.x), high = std::max(high, corner.x);
        upright.emplace_back(corner.y, -corner.x);
    }
    const float middle = (low + high) / 2;
    m.place({middle, height + above - thickness / 2 + middle, 0}, 0,
            [&] { m.profile(slot, upright, thickness).turn(0, 0, 90); });
}

void flatArc(PieceBuilder& m, int slot, vec2 centre, float inner, float outer, float fromYaw, float toYaw, float height,
             int steps) {
    std::vector<vec2> outline;
    auto add = [&](float radius, int step) {
        vec3 arm = platform::yawDirection(fromYaw + (toYaw - fromYaw) * static_cast<float>(step) / steps) * radius;
        outline.push_back(centre + vec2(arm.x, arm.z));
    };
    // The outer edge runs forwards and the inner one backwards, so the points form one closed line
    // that doesn't cross itself. Without an inner radius the centre closes it as a slice.
    for (int i = 0; i <= steps; ++i) add(outer, i);
    if (inner <= 0)
        outline.push_back(centre);
    else
        for (int i = steps; i >= 0; --i) add(inner, i);
    flatShape(m, slot, outline, height);
}

// One outline can't contain a hole, so the ring consists of two halves.
void flatRing(PieceBuilder& m, int slot, float inner, float outer, float height, int stepsOfHalf) {
    for (float yaw : {0.0f, 180.0f}) flatArc(m, slot, {0, 0}, inner, outer, yaw, yaw + 180, height, stepsOfHalf);
}

// The solid has the size of the plain box; bevelling or tapering the returned shape doesn't change
// it.
platform::ModelBuilder::Shape& block(PieceBuilder& m, int slot, vec3 foot, vec3 size) {
    m.solid(foot, size);
    return m.box(slot, foot, size);
}

void vault(PieceBuilder& m, int slot, vec3 foot, float halfWidth, float height, float length, float thickness) {
    constexpr int steps = 10;
    std::vector<vec2> outline;
    auto add = [&](float inset, int step) {
        float angle = 180.0f * static_cast<float>(step) / steps * platform::degreesToRadians;
        outline.emplace_back(std::cos(angle) * (halfWidth - inset), std::sin(angle) * (height - inset));
    };
    for (int i = 0; i <= steps; ++i) add(0, i);
    for (int i = steps; i >= 0; --i) add(thickness, i);
    m.place(foot, 90, [&] { m.profile(slot, outline, length); });
    // Only the two feet are solid, up to 60% of the height, so the passage between them stays
    // open.
    for (float side : {-1.0f, 1.0f})
        m.solid(foot + vec3(side * (halfWidth - 0.3f), 0, 0), {0.6f, height * 0.6f, length});
}

void octagon(PieceBuilder& m, int slot, vec3 foot, float halfWidth, float height, float taper) {
    // A cylinder's radius reaches its corners. Dividing by cos 22.5 puts the flat sides at
    // halfWidth: 0.95 needs a radius of about 1.03.
    const float radius = halfWidth / std::cos(22.5f * platform::degreesToRadians);
    m.cylinder(slot, foot, radius, height, Axis::y, 8).taper(taper, taper);
}

void solidOctagon(PieceBuilder& m, float halfWidth, float height) {
    const float radius = halfWidth / std::cos(22.5f * platform::degreesToRadians);
    std::vector<vec3> corners;
    for (int i = 0; i < 8; ++i)
        for (float y : {0.0f, height})
            corners.push_back(platform::yawDirection(22.5f + i * 45.0f) * radius + vec3(0, y, 0));
    // The callback copies the corners and the height, as the local values are gone if it runs
    // later.
    m.with([=](SceneObject& piece) { addWall(piece, height).add<platform::HullCollider>(corners); });
}

void addFlag(PieceBuilder& m, vec3 at, int slot, float height) {
    m.cylinder(metal, at, 0.05f, height, Axis::y, 5);
    m.ball(gold, at + vec3(0, height - 0.04f, 0), vec3(0.16f), 5);
    m.box(slot, at + vec3(0.52f, height - 0.75f, 0), {0.95f, 0.6f, 0.04f}).turn(0, 0, -4);
}

// The name doubles as the key of the model, so one name must always come with the same build
// function. The new object is returned for the caller to add its collider.
SceneObject& addMoving(SceneObject& parent, const char* name, vec3 at, platform::Model (*build)()) {
    SceneObject& part = parent.scene().make(name, &parent);
    part.setLocal(at, platform::noRotation);
    platform::Stage& stage = parent.engine().stage;
    platform::showModel(part, *stage.model(std::string("special/") + name, build), plainMaterial(stage));
    return part;
}

}  // namespace content
