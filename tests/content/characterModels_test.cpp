/*
 * Searches the character models for places where two differently coloured triangles lie in one
 * plane and can be seen. facesOf() flattens the parts of a model into triangles in the space of
 * the whole model. The test compares them in pairs, clips one against the other with overlapOf()
 * and drops pairs that share next to nothing. For a pair that remains, it casts two rays from the
 * middle of the shared area through Face::isHitBy(): only if other faces stop both is the pair
 * allowed, since then it counts as hidden.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <glm/geometric.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

#include "content/characters/characterRow.h"
#include "content/characters/skins.h"

using namespace platform;

namespace {

struct Face {
    std::array<vec3, 3> corners;
    vec3 normal;
    int slot;

    /// The side of an edge that its inside lies on.
    vec3 inwards(size_t edge) const { return glm::cross(normal, corners[(edge + 1) % 3] - corners[edge]); }
    // A ray along the plane makes the slope zero and the distance infinite or NaN, so the slope
    // test is what rejects it. The sign of the slope doesn't matter: a face stops rays from its
    // back as well as from its front.
    bool isHitBy(const vec3& from, const vec3& way) const {
        const float slope = glm::dot(normal, way), distance = glm::dot(corners[0] - from, normal) / slope;
        if (std::abs(slope) < 1e-6f || distance <= 0) return false;
        for (size_t edge = 0; edge < 3; ++edge)
            if (glm::dot(inwards(edge), from + way * distance - corners[edge]) < 0) return false;
        return true;
    }
};

std::vector<Face> facesOf(const Model& model) {
    std::vector<Face> faces;
    std::vector<mat4> poses;
    for (const ModelPart& part : model.parts) {
        // A part takes the pose of its parent from the list, so parents must stand before their
        // children in model.parts. Parts without a mesh add a pose too, which keeps the indices of
        // both lists equal.
        const mat4 above = part.parent < 0 ? mat4(1) : poses[part.parent];
        const mat4& pose = poses.emplace_back(glm::translate(above, part.position) * glm::mat4_cast(part.rotation));
        for (size_t i = 0; part.mesh && i < part.mesh->indices.size(); i += 3) {
            Face face;
            for (size_t k = 0; k < 3; ++k) {
                const MeshVertex& vertex = part.mesh->vertices[part.mesh->indices[i + k]];
                face.corners[k] = vec3(pose * vec4(vertex.position, 1));
                face.slot = vertex.slot;
            }
            const auto& [a, b, c] = face.corners;
            // The normal follows the order of the corners, and inwards() relies on that: its
            // vectors point into the triangle whichever way round it is wound.
            face.normal = glm::cross(b - a, c - a);
            // Triangles without an area have no direction, and normalising theirs would give NaN.
            if (glm::length(face.normal) < 1e-7f) continue;
            face.normal = glm::normalize(face.normal);
            faces.push_back(face);
        }
    }
    return faces;
}

/// What two faces of one plane have in common.
std::vector<vec3> overlapOf(const Face& one, const Face& other) {
    // Starts with the whole first triangle and cuts off what lies outside each edge of the other.
    // What remains is a convex outline, or an empty list if they don't meet.
    std::vector<vec3> rest(one.corners.begin(), one.corners.end());
    for (size_t edge = 0; edge < 3; ++edge) {
        std::vector<vec3> inside;
        for (size_t i = 0; i < rest.size(); ++i) {
            const vec3 &from = rest[i], &to = rest[(i + 1) % rest.size()];
            const float a = glm::dot(from - other.corners[edge], other.inwards(edge));
            const float b = glm::dot(to - other.corners[edge], other.inwards(edge));
            if (a >= 0) inside.push_back(from);
            // The edge crosses the border here. With a = 3 and b = -1 the cut lies at 3 / 4 of the
            // way from `from` to `to`.
            if ((a >= 0) != (b >= 0)) inside.push_back(glm::mix(from, to, a / (a - b)));
        }
        rest = inside;
    }
    return rest;
}

float areaOf(const std::vector<vec3>& outline) {
    vec3 sum(0);
    // Adds up a fan of triangles around the first corner. Fewer than three corners give 0, so an
    // empty overlap is dropped by the caller.
    for (size_t i = 2; i < outline.size(); ++i) sum += glm::cross(outline[i - 1] - outline[0], outline[i] - outline[0]);
    return glm::length(sum) / 2;
}

}  // namespace

// Where two colours share a plane, they flicker, or show as a row of dots.
TEST(CharacterModels, HaveNoTwoColoursInOnePlane) {
    for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
        for (const content::CharacterRow& row : content::characterRows(rarity)) {
            const std::vector<Face> faces = facesOf(content::drawPerson(row.outfit));
            const auto palette = content::paletteOf(row.colours);
            const auto colour = [&](const Face& face) { return palette->image().at(face.slot, 0); };
            for (auto one = faces.begin(); one != faces.end(); ++one)
                for (auto other = faces.begin(); other != one; ++other) {
                    // Faces that look down are left out. The others must point the same way to
                    // within about 1.8 degrees, so two faces back to back don't count.
                    if (one->normal.y < -0.9f || glm::dot(one->normal, other->normal) < 0.9995f ||
                        std::abs(glm::dot(one->corners[0] - other->corners[0], other->normal)) > 0.001f ||
                        colour(*one) == colour(*other))
                        continue;
                    const std::vector<vec3> overlap = overlapOf(*one, *other);
                    if (areaOf(overlap) < 0.0002f) continue;
                    vec3 middle(0);
                    for (const vec3& corner : overlap) middle += corner / static_cast<float>(overlap.size());
                    // The eye stands slightly off the plane, so that the rays don't start on the
                    // very faces that are compared. The second ray leans upwards from the normal.
                    const vec3 eye = middle + 0.005f * one->normal, above = one->normal + vec3(0, 0.8f, 0);
                    const auto isCovered = [&](const vec3& way) {
                        return std::ranges::any_of(faces, [&](const Face& face) { return face.isHitBy(eye, way); });
                    };
                    EXPECT_TRUE(isCovered(one->normal) && isCovered(above))
                        << row.name << ", at " << middle.x << ", " << middle.y << ", " << middle.z;
                }
        }
}
