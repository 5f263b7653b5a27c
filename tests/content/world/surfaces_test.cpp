/*
 * Looks for spots where two faces of different slots lie in one plane and can be seen, because
 * there the drawn colour flickers. trianglesOf flattens a spawned thing into triangles,
 * flickeringPlace compares these in pairs, and isSeen drops the places that the camera cannot
 * reach. The test feeds them the templates of a list of folders, one thing at a time.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <optional>

#include "content/content.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"

using namespace platform;

namespace {

// ab and ac are edges that start at corner a, not corners themselves. normal has length one, and
// slot is that of the first corner.
struct Triangle {
    vec3 a, ab, ac, normal;
    int slot;

    /// How far a ray goes until it meets this.
    std::optional<float> distance(vec3 from, vec3 direction) const {
        // u and v are the shares along ab and ac; the ray meets the triangle when neither is
        // negative and their sum is at most 1. The distance is negative when the triangle lies
        // behind the start.
        const vec3 h = glm::cross(direction, ac), s = from - a, q = glm::cross(s, ab);
        const float area = glm::dot(ab, h), u = glm::dot(s, h) / area, v = glm::dot(direction, q) / area;
        // For a ray along the plane area is nearly 0 and the divisions give useless values, so
        // area is tested before u and v.
        if (std::abs(area) < 1e-7f || u < 0 || v < 0 || u + v > 1) return {};
        return glm::dot(ac, q) / area;
    }
};

std::vector<Triangle> trianglesOf(SceneObject& thing) {
    std::vector<Triangle> all;
    for (auto* renderer : thing.allInChildren<MeshRenderer>()) {
        const Mesh& mesh = *renderer->mesh;
        for (size_t n = 0; n < mesh.indices.size(); n += 3) {
            auto corner = [&](int k) {
                return renderer->object().toWorld(mesh.vertices[mesh.indices[n + k]].position) - thing.position();
            };
            const vec3 a = corner(0), ab = corner(1) - a, ac = corner(2) - a, normal = glm::cross(ab, ac);
            // The length is twice the area. Collapsed triangles are dropped, as their normal could
            // not be normalised.
            if (glm::length(normal) > 1e-4f)
                all.push_back({a, ab, ac, glm::normalize(normal), mesh.vertices[mesh.indices[n]].slot});
        }
    }
    return all;
}

/// The camera looks down at an angle, and things are turned by quarters.
bool isSeen(const std::vector<Triangle>& all, vec3 at, vec3 normal) {
    for (float yaw : {45.0f, 135.0f, 225.0f, 315.0f}) {
        const vec3 up = rotationOf(-50, yaw) * vec3(0, 0, 1);
        // A miss counts as 0, and the faces just below the starting point give negative distances,
        // so only something in front of the place hides it.
        if (glm::dot(up, normal) > 0.05f && std::ranges::none_of(all, [&](const Triangle& other) {
                return other.distance(at, up).value_or(0) > 0.001f;
            }))
            return true;
    }
    return false;
}

/// A place where two colours lie in one plane, so that now the one and now the other is drawn.
std::optional<vec3> flickeringPlace(SceneObject& thing) {
    // above is larger than apart, so that a point lifted off one face also lies over the other.
    constexpr float apart = 0.0015f, above = 0.004f, cellEdge = 3.97f;
    const bool isBelowAnother = thing.name.find("Sym/") != std::string::npos;  // a storey hides its top
    const std::vector<Triangle> all = trianglesOf(thing);
    for (const Triangle& one : all) {
        if (isBelowAnother && one.normal.y > 0.5f) continue;
        for (const Triangle& other : all) {
            // A face drops out against itself through the equal slot, and faces that look opposite
            // ways through their normals.
            if (one.slot == other.slot || glm::dot(one.normal, other.normal) < 0.9999f ||
                std::abs(glm::dot(one.normal, other.a - one.a)) > apart)
                continue;
            // One point near the middle and one towards each corner. Each pair comes up in both
            // orders, so a small face on a large one is found when the small one is sampled.
            for (vec2 share : {vec2(0.33f, 0.33f), vec2(0.15f, 0.15f), vec2(0.7f, 0.15f), vec2(0.15f, 0.7f)}) {
                const vec3 place = one.a + one.ab * share.x + one.ac * share.y, at = place + one.normal * above;
                const bool isBetweenPieces =
                    one.normal.y < 0.5f && std::max(std::abs(place.x), std::abs(place.z)) > cellEdge;
                if (!isBetweenPieces && other.distance(at, -one.normal) && isSeen(all, at, one.normal)) return place;
            }
        }
    }
    return {};
}

}  // namespace

TEST(Surfaces, OfTwoColoursNeverShareAPlane) {
    Engine engine;
    content::addContent(engine);
    std::vector<std::string> folders = {"pieces", "objects", "characters", "officers", "people"};
    for (const char* area : {"airport", "army", "bank", "circuit", "entertainmentPark", "industrie", "zombie"})
        folders.push_back(std::string("gebieden/") + area + "Items");
    for (int level = 1; level <= 6; ++level)
        for (int region = 0; region < 4; ++region)
            folders.push_back("building modules/level" + std::to_string(level) + "/region" + std::to_string(region));
    for (const std::string& folder : folders) {
        const auto things = engine.resources.loadAll(folder);
        // A misspelt or emptied folder would otherwise pass unnoticed.
        EXPECT_FALSE(things.empty()) << folder;
        for (Template recipe : things) {
            SceneObject* thing = engine.scene.spawn(recipe);
            if (auto at = flickeringPlace(*thing))
                ADD_FAILURE() << thing->name << " at " << at->x << ", " << at->y << ", " << at->z;
            thing->destroy();
        }
        engine.frame(0.02f);
    }
}
