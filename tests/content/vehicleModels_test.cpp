/*
 * Checks the vehicle models both as data, by counting tagged parts and measuring bounds, and as
 * spawned objects, by testing their triangles against each other. The geometric tests gather a
 * car's triangles in world space with one upgrade at a time, then either shoot segments through
 * them or join those that touch into pieces. A car passes the latter when a single piece remains.
 * The models must be added to an engine before its resources can offer them.
 */
#include "content/vehicles/vehicleModels.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <glm/geometric.hpp>
#include <numeric>
#include <set>
#include <sstream>

#include "content/vehicles/vehicleRow.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"

using namespace platform;

namespace {

using Triangle = std::array<vec3, 3>;

/// All of a vehicle, but of its upgrades only one.
std::vector<Triangle> trianglesOf(SceneObject& vehicle, const std::string& upgrade) {
    std::vector<Triangle> triangles;
    for (const MeshRenderer* renderer : vehicle.allInChildren<MeshRenderer>(true)) {
        const std::string& tag = renderer->object().tag();
        // Parts whose tag does not begin with "update" belong to the car whatever the upgrade. Of
        // the others just the chosen level stays.
        if (!renderer->mesh || (tag.starts_with("update") && !tag.starts_with(upgrade))) continue;
        const auto& [vertices, indices] = std::tie(renderer->mesh->vertices, renderer->mesh->indices);
        for (size_t i = 0; i < indices.size(); i += 3) {
            Triangle& triangle = triangles.emplace_back();
            // World space makes corners of different parts comparable, since each part has its own
            // placement.
            for (size_t k = 0; k < 3; ++k) triangle[k] = renderer->object().toWorld(vertices[indices[i + k]].position);
        }
    }
    return triangles;
}

// Whether the segment passes through the triangle. Its ends must lie on different sides of the
// plane, and the line must pass the three edges in the same sense. For corners (0,0,0), (1,0,0),
// (0,1,0) and a segment from (0.2,0.2,1) to (0.2,0.2,-1), the ends differ and the three edge tests
// all give false, so it crosses.
bool crosses(const vec3& from, const vec3& to, const Triangle& t) {
    // Tells on which side of the plane through a, b and c the point d lies; a point exactly in the
    // plane counts as not above.
    auto side = [](const vec3& a, const vec3& b, const vec3& c, const vec3& d) {
        return glm::dot(glm::cross(b - a, c - a), d - a) > 0;
    };
    const bool first = side(from, to, t[0], t[1]);
    return side(t[0], t[1], t[2], from) != side(t[0], t[1], t[2], to) && first == side(from, to, t[1], t[2]) &&
           first == side(from, to, t[2], t[0]);
}

/// Whether an edge of one, or what stands upright on its corners, ends in the other; a small gap does not count.
bool touches(const Triangle& one, const Triangle& other) {
    constexpr float gap = 0.02f;
    // The normal of the first triangle, cut to the length of the gap. It finds surfaces that lie
    // flat against each other, whose edges never cross.
    const vec3 up = gap * glm::normalize(glm::cross(one[1] - one[0], one[2] - one[0]));
    for (size_t k = 0; k < 3; ++k) {
        // The edge is lengthened by the gap at both ends, so one of length 1 is tested as 1.04.
        const vec3 &from = one[k], &to = one[(k + 1) % 3], more = gap * glm::normalize(to - from);
        if (crosses(from - more, to + more, other) || crosses(from - up, from + up, other)) return true;
    }
    return false;
}

/// Into how many pieces it falls apart when nothing holds them but touch: a corner of each.
std::vector<vec3> piecesOf(const std::vector<Triangle>& triangles) {
    // Each triangle points to another of its piece, and the one that points to itself stands for
    // the piece. At first each is a piece of its own.
    std::vector<size_t> next(triangles.size());
    std::iota(next.begin(), next.end(), size_t{0});
    // Follows the pointers to the triangle that stands for the piece, and shortens the chain on
    // the way so that later searches are quicker.
    auto pieceOf = [&](size_t i) {
        while (next[i] != i) i = next[i] = next[next[i]];
        return i;
    };
    // Boxes around the triangles, widened by the same 0.02 as the gap in touches, so that the
    // quick test does not discard a pair that nearly meets.
    std::vector<Bounds> spaces;
    for (const Triangle& t : triangles)
        spaces.push_back({glm::min(t[0], glm::min(t[1], t[2])) - 0.02f, glm::max(t[0], glm::max(t[1], t[2])) + 0.02f});
    for (size_t i = 0; i < triangles.size(); ++i)
        for (size_t k = 0; k < i; ++k) {
            // Skips pairs whose boxes are apart along some axis, and pairs already joined, before
            // the costly test.
            if (!glm::all(glm::lessThanEqual(spaces[i].min, spaces[k].max)) ||
                !glm::all(glm::lessThanEqual(spaces[k].min, spaces[i].max)) || pieceOf(i) == pieceOf(k))
                continue;
            // Asked both ways, because touches tries the edges of its first triangle alone.
            if (!touches(triangles[i], triangles[k]) && !touches(triangles[k], triangles[i])) continue;
            // Joins whole pieces by linking their representatives; linking i and k themselves
            // would tear them from their earlier partners.
            next[pieceOf(i)] = pieceOf(k);
        }
    std::vector<vec3> pieces;
    // With pointers 0, 0, 1, 3, 3 the triangles 0 and 3 stand for themselves, which makes two
    // pieces. No triangles give none.
    for (size_t i = 0; i < triangles.size(); ++i)
        if (pieceOf(i) == i) pieces.push_back(triangles[i][0]);
    return pieces;
}

std::string placesOf(const std::vector<vec3>& points) {
    std::ostringstream text;
    for (const vec3& point : points) text << " (" << point.x << ", " << point.y << ", " << point.z << ")";
    return text.str();
}

}  // namespace

// Rules look for these parts by tag: a car without them cannot be driven, entered, painted or upgraded.
TEST(VehicleModels, HaveEveryPartThatRulesLookFor) {
    for (int rarity = 0; rarity < 5; ++rarity)
        for (size_t number = 0; number < content::vehicleTable()[rarity].size(); ++number) {
            const game::VehicleStats& stats = content::vehicleTable()[rarity][number];
            SCOPED_TRACE(stats.name);
            const Model& model = content::vehicleModel(rarity, static_cast<int>(number));
            // A multiset keeps duplicates, so a second wheel with the same tag fails as a missing
            // one does.
            std::multiset<std::string> tags;
            for (const ModelPart& part : model.parts) tags.insert(part.tag);
            for (const char* wheel : {"wheelFL", "wheelFR", "wheelRL", "wheelRR"})
                EXPECT_EQ(tags.count(wheel), 1u) << wheel;
            for (const char* door : {"leftDoor", "rightDoor", "leftDoorPoint", "rightDoorPoint"})
                EXPECT_EQ(tags.count(door), 1u) << door;
            EXPECT_TRUE(tags.count("color")) << "takes no paint";
            // The last rarity, 4, need not have upgrades.
            if (rarity < 4) {
                for (std::string level : {"update1", "update2", "update3"}) EXPECT_TRUE(tags.count(level)) << level;
            }
            EXPECT_LT(model.triangles(), 2500u);
            Bounds bounds = model.bounds();
            EXPECT_GT(bounds.min.y, -0.1f) << "sinks into the road";
            EXPECT_LT(bounds.size().x, 2.9f) << "wider than a lane";
        }
}

// On roofs, cargo and riders' heads there is little room for it.
TEST(VehicleModels, CarryTheLightBarOfThePoliceInTheOpen) {
    Engine engine;
    content::addVehicleModels(engine);
    for (Template recipe : engine.resources.loadAll("vehicles")) {
        SceneObject* car = engine.scene.spawn(recipe);
        const std::vector<SceneObject*> places = car->allTagged("plLoc");
        ASSERT_FALSE(places.empty()) << recipe->path;
        for (const char* upgrade : {"update1", "update2", "update3"})
            for (const float side : {-0.2f, 0.2f}) {
                // Two lamps, 0.2 to either side of the last place tagged plLoc and 0.2 above it.
                // From each, the next 3 units upwards must be free.
                const vec3 lamp = places.back()->position() + vec3(side, 0.2f, 0);
                const std::vector<Triangle> triangles = trianglesOf(*car, upgrade);
                EXPECT_TRUE(std::ranges::none_of(
                    triangles, [&](const Triangle& triangle) { return crosses(lamp, lamp + vec3(0, 3, 0), triangle); }))
                    << recipe->path << " with " << upgrade;
            }
    }
}

TEST(VehicleModels, AreOfferedByPathWithTheirWheelsOnTheGround) {
    Engine engine;
    content::addVehicleModels(engine);
    // Compared with the number of templates, this shows a row of the table that got no model, or
    // two that share a path.
    size_t all = 0;
    for (int rarity = 0; rarity < 5; ++rarity) all += content::vehicleTable()[rarity].size();
    EXPECT_EQ(engine.resources.loadAll("vehicles").size(), all);
    SceneObject* car = engine.scene.spawn(engine.resources.load("vehicles/Rare3"));
    ASSERT_TRUE(car);
    SceneObject* left = car->findTagged("wheelFL");
    SceneObject* right = car->findTagged("wheelRR");
    ASSERT_TRUE(left && right);
    // Left is negative x and the front is positive z, so front left and rear right together settle
    // both axes.
    EXPECT_LT(left->position().x, 0);
    EXPECT_GT(left->position().z, 0);
    EXPECT_GT(right->position().x, 0);
    EXPECT_LT(right->position().z, 0);
}

TEST(VehicleModels, HaveNothingThatHangsInTheAir) {
    Engine engine;
    content::addVehicleModels(engine);
    for (Template recipe : engine.resources.loadAll("vehicles")) {
        SceneObject* car = engine.scene.spawn(recipe);
        // One upgrade at a time, so that a part cannot pass by resting on another level that is
        // not shown with it.
        for (const char* upgrade : {"update1", "update2", "update3"}) {
            const std::vector<vec3> pieces = piecesOf(trianglesOf(*car, upgrade));
            EXPECT_EQ(pieces.size(), 1u) << recipe->path << " with " << upgrade << ", look at " << placesOf(pieces);
        }
    }
}
