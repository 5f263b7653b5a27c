/*
 * Gathers the look of a map piece and, beside it, a list of functions that later give a real
 * object its colliders and components. While a piece is drawn there is no object yet, so methods
 * such as solid or openWater work out their numbers and queue the rest through `with`.
 * PieceDesign::show draws on first use, keeps the finished model and the list, and applies both to
 * each object it is given. The model comes first, because some additions look for its parts.
 */
#include "content/world/pieceBuilder.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "content/world/breakables.h"
#include "content/world/themes.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"
#include "vehicles/groundTable.h"
#include "vehicles/waterTrigger.h"
#include "world/building/ColorHolder.h"
#include "world/building/resetFence.h"

namespace content {

using platform::BoxCollider;
using Role = platform::Collider::Role;

// Hard ground ends early and queues nothing. The other kinds get a collider from -0.49 to 0.01,
// just above the hard ground at 0, so that wheels and feet meet it first.
void PieceBuilder::land(int slot, Ground kind, int sides) {
    constexpr float overlap = 0.005f;  // or the water shines through between two pieces
    const float side = 2 * (half + overlap);
    box(sides, {0, bed, 0}, {side, -bed, side}).ends(slot);
    if (kind == Ground::hard) return;
    with([kind](SceneObject& piece) {
        constexpr float thickness = 0.5f, above = 0.01f;  // the land shape, which is hard ground, lies at 0
        auto& ground = piece.add<BoxCollider>(vec3(2 * half, thickness, 2 * half), vec3(0, above - thickness / 2, 0),
                                              Role::ground);
        ground.setMaterial(kind == Ground::grass    ? &game::ground::grass
                           : kind == Ground::gravel ? &game::ground::gravel
                                                    : &game::ground::sand);
        // Sand sets neither flag and is left with the fixed colour.
        auto& mark = piece.add<game::ColorHolder>();
        mark.isLevelColorGrass = kind == Ground::grass;
        mark.isLevelColorGravel = kind == Ground::gravel;
        mark.setColor = {217, 189, 132, 255};
    });
}

void PieceBuilder::flat(int slot, vec2 from, vec2 to, float height) {
    constexpr float overlap = 0.015f;  // or one looks under its rim where the next piece begins
    // Coordinates inside the cell stay as they are; those at the edge or past it all end at 4.015
    // with their sign kept. A strip from -4 to -0.8 thus becomes 3.215 long, and its inner end
    // does not move.
    auto beyond = [](float at) { return std::abs(at) < half ? at : std::copysign(half + overlap, at); };
    from = {beyond(from.x), beyond(from.y)};
    to = {beyond(to.x), beyond(to.y)};
    vec2 middle = (from + to) * 0.5f;
    patch(slot, {middle.x, height, middle.y}, {std::abs(to.x - from.x), std::abs(to.y - from.y)});
}

// The corners are placed at once, since `place` counts only while the piece is drawn. Their order
// matters: x changes slowest, then y, then z, so 0 and 4 span the x side and 0 and 7 the diagonal.
// If the x side still runs along one axis, a box is enough: a size of 4 by 2 turned by 90 degrees
// is measured as 2 by 4. Any other angle needs a hull.
void PieceBuilder::solid(vec3 foot, vec3 size) {
    std::vector<vec3> corners;
    for (float x : {-0.5f, 0.5f})
        for (float y : {0.0f, 1.0f})
            for (float z : {-0.5f, 0.5f}) corners.push_back(placed(foot + vec3(x, y, z) * size));
    const vec3 edge = glm::abs(corners[4] - corners[0]);
    if (std::min(edge.x, edge.z) > 0.001f) return solidHull(corners);  // turned by no quarter
    const vec3 extent = glm::abs(corners[7] - corners[0]), middle = (corners[7] + corners[0]) * 0.5f;
    with([=](SceneObject& piece) { addWall(piece, middle.y + extent.y / 2).add<BoxCollider>(extent, middle); });
}

void PieceBuilder::pillar(vec3 foot, float radius, float height) {
    // Only the middle needs placing, since an upright cylinder is the same at any yaw.
    const vec3 middle = placed(foot + vec3(0, height / 2, 0));
    with([=](SceneObject& piece) { piece.add<platform::CylinderCollider>(radius, height, middle); });
}

// Takes points in the piece's coordinates and does not apply `place`; solid has already done so.
void PieceBuilder::solidHull(std::vector<vec3> points) {
    with([=](SceneObject& piece) { piece.add<platform::HullCollider>(points); });
}

namespace {

/// Rules know a collider by the tag of its object, so some have one of their own.
SceneObject& addTagged(SceneObject& piece, const char* tag) {
    // The child sits at the piece's origin, so colliders on it can use the piece's coordinates
    // unchanged.
    SceneObject& object = piece.scene().make(tag, &piece);
    object.setLocal(vec3(0), platform::noRotation);
    object.setTag(tag);
    return object;
}

}  // namespace

// The addition finds the part by name when the piece is shown, so names must differ within a
// piece. It keeps the pointer, not a copy of the text: pass a literal.
void PieceBuilder::breakable(const char* name, int slot, vec3 foot, vec3 size, const std::function<void()>& shapes) {
    part(name, foot, [&] { part(std::string(name) + "Look", shapes).tag = "hek"; });
    with([=](SceneObject& piece) {
        const platform::Colour colour = plainMaterial(piece.engine().stage)->texture->image().at(slot, 0);
        makeBreakable(*piece.findNamed(name), size,
                      platform::vec4(colour.red, colour.green, colour.blue, 255) / 255.0f);
        // One is enough for a piece with several breakable parts.
        if (!piece.get<game::resetFence>()) piece.add<game::resetFence>();
    });
}

// Foot and size are in the piece's coordinates; `place` has no effect here.
void PieceBuilder::shore(vec3 foot, vec3 size) {
    with([=](SceneObject& piece) {
        SceneObject& edge = addTagged(piece, "climbCollider");
        edge.setLayer(game::climb);  // from a beach beside it, too
        edge.add<BoxCollider>(size, foot + vec3(0, size.y / 2, 0));
    });
}

void PieceBuilder::shoreHull(std::vector<vec3> points) {
    with([=](SceneObject& piece) { addTagged(piece, "climbCollider").add<platform::HullCollider>(points); });
}

void PieceBuilder::openWater() {
    with([](SceneObject& piece) {
        constexpr float depth = 3;
        SceneObject& water = addTagged(piece, "water");
        // The top lies at the water level and the foot at -4.2, well below the bed.
        water.add<BoxCollider>(vec3(2 * half, depth, 2 * half), vec3(0, waterLevel - depth / 2, 0), Role::trigger);
        water.add<game::waterTrigger>();
    });
}

namespace {
constexpr float bankTop = 3.2f, bankFoot = 1.9f;  // x of the slope, from the land down to the bed
constexpr float low = -0.03f;                     // bodies that slide off the land must not catch on the bank
}  // namespace

// The box is 2.1 wide at the bed, from 1.9 to 4. Its top shrinks to 0.8 and leans out by 0.65, so
// it covers 3.2 to 4: the outer side stays upright and the inner one slopes.
void PieceBuilder::bank(int slot, float yaw) {
    const float width = half - bankFoot;
    place(vec3(0), yaw, [&] {
        box(slot, {half - width / 2, bed, 0}, {width, -bed, 2 * half})
            .taper((half - bankTop) / width, 1)
            .lean((bankTop - bankFoot) / 2, 0);
    });
    std::vector<vec3> corners;
    for (float z : {-half, half})
        for (vec2 p : {vec2(half, low), vec2(bankTop, low), vec2(bankFoot, bed), vec2(half, bed)})
            corners.push_back(platform::yawRotation(yaw) * vec3(p.x, p.y, z));
    // Turned by hand above, because shoreHull does not heed `place`.
    shoreHull(corners);
}

void PieceBuilder::bankCorner(int slot) {
    const float width = half - bankFoot, top = (half - bankTop) / width, shift = (bankTop - bankFoot) / 2;
    box(slot, {half - width / 2, bed, width / 2 - half}, {width, -bed, width}).taper(top, top).lean(shift, -shift);
    // An upright box over the outer half stands in for the slopes: x from 2.95 to 4, z from -4 to
    // -2.95.
    shore({half - width / 4, bed, width / 4 - half}, {width / 2, low - bed, width / 2});
}

/// Undersides and the rims of flat colours are left out, and ground is evenly light up to the edge of the cell.
platform::Model PieceBuilder::finish() const {
    constexpr float rim = 0.02f, edge = 0.02f;
    platform::Model model = build();
    for (platform::ModelPart& part : model.parts) {
        if (!part.mesh) continue;
        const platform::Mesh& whole = *part.mesh;
        auto mesh = std::make_shared<platform::Mesh>();
        // New index of each old vertex, or -1 while no kept triangle has used it. Vertices of
        // dropped triangles are thus left out.
        std::vector<int> place(whole.vertices.size(), -1);
        for (size_t i = 0; i < whole.indices.size(); i += 3) {
            const platform::MeshVertex* corner[3];
            for (int n = 0; n < 3; ++n) corner[n] = &whole.vertices[whole.indices[i + n]];
            // Here `low` is the lowest point of the triangle, not the height used by the banks.
            auto [low, high] = std::minmax({corner[0]->position.y, corner[1]->position.y, corner[2]->position.y});
            float up = corner[0]->normal.y;
            // Upright, ending near the ground and less than 0.1 tall. The sides of the land also
            // end at 0, but they are 2.2 tall and stay.
            bool isRim = std::abs(up) < 0.1f && std::abs(high + part.position.y) < rim && high - low < 0.1f;
            if (up < -0.9f || isRim) continue;
            for (int n = 0; n < 3; ++n) {
                uint32_t index = whole.indices[i + n];
                if (place[index] < 0) {
                    place[index] = static_cast<int>(mesh->vertices.size());
                    platform::MeshVertex vertex = *corner[n];
                    vec3 at = vertex.position + part.position;
                    // A vertex is copied once, so the first triangle that keeps it decides its
                    // shade.
                    if (up > 0.5f && std::max(std::abs(at.x), std::abs(at.z)) > half - edge) vertex.shade = 1;
                    mesh->vertices.push_back(vertex);
                }
                mesh->indices.push_back(place[index]);
            }
        }
        mesh->measure();
        // Must come last, since `whole` refers to the mesh that is replaced here.
        part.mesh = mesh;
    }
    return model;
}

void PieceDesign::show(SceneObject& root, const std::shared_ptr<platform::Material>& material) {
    constexpr float tall = 0.3f;  // what is lower throws no shadow worth its cost
    // Having no parts means not drawn yet. A piece whose model stays without parts is drawn again
    // on each call; its additions are replaced, not doubled.
    if (model_.parts.empty()) {
        // The builder is gone after this block while its additions live on, so they must capture
        // values and not the builder.
        PieceBuilder m(region_, variant_);
        draw_(m);
        model_ = m.finish();
        additions_ = m.additions();
    }
    platform::showModel(root, model_, material);
    for (auto* renderer : root.allInChildren<platform::MeshRenderer>(true))
        renderer->castsShadow = renderer->mesh->bounds.max.y > tall;
    // Runs after showModel, since breakable looks up parts by name, and after the loop above, so
    // renderers made by additions keep their own shadow setting.
    for (const auto& add : additions_) add(root);
}

}  // namespace content
