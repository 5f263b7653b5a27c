/*
 * Builds small models through ModelBuilder and measures the finished meshes: volume, bounds,
 * normals, triangle count, shade and shadow indices. Nothing is drawn, so neither an engine nor a
 * window is needed. Each test describes its shapes first and then calls build(), which hands out
 * the Model to look into. Shapes added outside a named part end up in parts[0], where most of the
 * checks read them.
 */
#include "platform/render/modelBuilder.h"

#include <gtest/gtest.h>

#include <cmath>
#include <glm/geometric.hpp>

using namespace platform;

namespace {

/// The space inside closed triangles; negative when they look inwards, wrong when one is missing.
float volumeOf(const Mesh& mesh) {
    float volume = 0;
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        auto corner = [&](size_t k) { return mesh.vertices[mesh.indices[i + k]].position; };
        // Adds the signed volume of the tetrahedron between the origin and this triangle. In a
        // closed mesh whatever lies outside the shape cancels out, so it doesn't matter where the
        // origin is.
        volume += glm::dot(corner(0), glm::cross(corner(1), corner(2))) / 6;
    }
    return volume;
}

// An L with its corners counterclockwise: 3 by 1 below and 1 by 1 on top make an area of 4, so a
// depth of 2 gives a volume of 8.
const std::vector<vec2> hook = {{0, 0}, {3, 0}, {3, 1}, {1, 1}, {1, 2}, {0, 2}};

}  // namespace

TEST(ModelBuilder, ShapesAreClosedAndLookOutwards) {
    struct Case {
        const char* name;
        std::function<void(ModelBuilder&)> build;
        float volume, tolerance;
    };
    const Case cases[] = {
        {"box",
         [](auto& m) {
             m.box(0, {3, 1, 2}, {2, 3, 4});
         },
         24, 0.01f},
        {"tapered and leaning",
         [](auto& m) {
             // Halving the top in one direction leaves an average width of 0.75, and 24 * 0.75 =
             // 18. Leaning shifts the layers sideways and keeps the volume.
             m.box(0, {3, 1, 2}, {2, 3, 4}).taper(0.5f, 1).lean(1, 2);
         },
         18, 0.01f},
        {"turned",
         [](auto& m) {
             m.box(0, {3, 1, 2}, {2, 3, 4}).turn(30, 40, 50);
         },
         24, 0.01f},
        {"bevelled",
         [](auto& m) {
             // Each of the 12 edges loses a prism of 0.1 * 0.1 / 2 * 2 = 0.01, so 8 - 0.12 = 7.88;
             // the tolerance takes up the corners, where the cuts meet.
             m.box(0, {0, 0, 0}, {2, 2, 2}).bevel(0.1f);
         },
         7.88f, 0.02f},
        {"wedge",
         [](auto& m) {
             m.wedge(0, {0, 0, 0}, {2, 3, 4});
         },
         12, 0.01f},
        {"cylinder",
         [](auto& m) {
             m.cylinder(0, {0, 0, 0}, 1, 2, Axis::x, 60);
         },
         6.28f, 0.03f},
        {"cone",
         [](auto& m) {
             m.cylinder(0, {0, 0, 0}, 1, 3, Axis::z, 60).taper(0, 0);
         },
         3.14f, 0.02f},
        {"ball",
         [](auto& m) {
             m.ball(0, {1, 0, 0}, {2, 2, 2}, 60);
         },
         4.19f, 0.03f},
        {"rough ball",
         [](auto& m) {
             m.ball(0, {1, 0, 0}, {2, 2, 2}, 7);
         },
         3, 0.6f},
        {"profile", [](auto& m) { m.profile(0, hook, 2, 5); }, 8, 0.01f},
        {"profile the other way round",
         [](auto& m) {
             m.profile(0, {hook.rbegin(), hook.rend()}, 2);
         },
         8, 0.01f},
        {"bevelled profile", [](auto& m) { m.profile(0, hook, 2).bevel(0.05f); }, 7.95f, 0.03f},
        {"two sides",
         [](auto& m) {
             m.wedge(0, {3, 0, 0}, {2, 3, 4}).both();
         },
         24, 0.01f},
        {"mirrored, placed and scaled",
         [](auto& m) {
             m.place({1, 2, 3}, 70, 2, [&] {
                 // One wedge holds 0.5, and the scale of 2 makes that 0.5 * 8 = 4. The original
                 // stays beside its reflection, which gives 8; a reflection that looked inwards
                 // would count as -4 and bring the sum to 0.
                 m.mirrored([&] { m.place({5, 0, 0}, 20, [&] { m.wedge(0, {0, 0, 0}, {1, 1, 1}); }); });
             });
         },
         8, 0.01f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        ModelBuilder m;
        c.build(m);
        Model model = m.build();
        ASSERT_TRUE(model.parts[0].mesh);
        EXPECT_NEAR(volumeOf(*model.parts[0].mesh), c.volume, c.tolerance);
        for (const MeshVertex& v : model.parts[0].mesh->vertices) EXPECT_NEAR(glm::length(v.normal), 1, 0.001f);
    }
}

TEST(ModelBuilder, ShapesStandOnTheirFoot) {
    ModelBuilder m;
    m.cylinder(0, {3, 1, -2}, 0.5f, 4, Axis::x, 16);
    Bounds bounds = m.build().bounds();
    EXPECT_NEAR(bounds.min.y, 1, 0.02f);
    EXPECT_NEAR(bounds.min.x, 1, 0.01f);
    EXPECT_NEAR(bounds.max.x, 5, 0.01f);
    EXPECT_NEAR(bounds.centre().z, -2, 0.02f);
}

TEST(ModelBuilder, PartsKeepTheirPlaceInTheModelAndTurnAboutTheirPivot) {
    ModelBuilder m;
    // Pivots and feet are given in model coordinates, even inside a nested part. The barrel's box
    // covers z from 0.5 to 2.5; less its pivot at 0.5, the mesh begins at 0.
    m.part("turret", {0, 2, 0}, [&] {
        m.box(0, {0, 2, 0}, {1, 1, 1});
        m.part("barrel", {0, 2.5f, 0.5f}, [&] { m.box(0, {0, 2.4f, 1.5f}, {0.2f, 0.2f, 2}); });
    });
    m.part("plate", [&] { m.box(0, {0, 0, 2}, {1, 1, 0.1f}); }).tag = "color";
    m.marker("exit", {2, 0, 0}, 90);
    Model model = m.build();

    const ModelPart* barrel = model.find("barrel");
    ASSERT_TRUE(barrel);
    EXPECT_EQ(model.parts[barrel->parent].name, "turret");
    EXPECT_EQ(barrel->tag, "barrel");
    EXPECT_NEAR(barrel->position.z, 0.5f, 1e-5f);
    EXPECT_NEAR(barrel->mesh->bounds.min.z, 0, 1e-5f);
    EXPECT_NEAR(barrel->mesh->bounds.min.y, -0.1f, 1e-5f);
    EXPECT_EQ(model.find("plate")->tag, "color");
    EXPECT_NEAR(model.bounds().max.z, 2.5f, 1e-5f);
    vec3 ahead = model.find("exit")->rotation * vec3(0, 0, 1);
    EXPECT_NEAR(ahead.x, 1, 1e-5f);
}

TEST(ModelBuilder, LeavesOutHiddenFacesAndDarkensJoints) {
    ModelBuilder m(ModelBuilder::Stands::onGround);
    m.box(0, {0, 0, 0}, {4, 1, 4});
    m.box(1, {0, 1, 0}, {1, 1, 1});
    Model model = m.build();
    EXPECT_EQ(model.triangles(), 20u);  // both undersides are gone

    // Averages the shade of the upper box's vertices at one height. If there were none, 0 / 0
    // would give a NaN, which fails both comparisons below.
    auto shadeAt = [&](float height) {
        float sum = 0;
        int count = 0;
        for (const MeshVertex& v : model.parts[0].mesh->vertices)
            if (v.slot == 1 && std::abs(v.position.y - height) < 0.01f) sum += v.shade, ++count;
        return sum / static_cast<float>(count);
    };
    EXPECT_LT(shadeAt(1), 0.8f);
    EXPECT_GT(shadeAt(2), 0.95f);
}

// Water in a tub and the tub's rim fill nearly the same space: only the smaller one may leave the shadow to the other.
TEST(ModelBuilder, OfTwoShapesThatCoverEachOtherOneThrowsTheShadow) {
    ModelBuilder m;
    m.box(0, {0, 1, 0}, {1.5f, 0.1f, 3});
    m.box(0, {0, 1.05f, 0}, {1.3f, 0.1f, 2.8f});
    const std::shared_ptr<const Mesh> mesh = m.build().parts[0].mesh;
    ASSERT_FALSE(mesh->shadowIndices.empty());
    float widest = 0;
    // The larger box reaches x = 0.75 and the smaller 0.65, so the widest shadow corner tells
    // which of them was kept.
    for (uint32_t index : mesh->shadowIndices) widest = std::max(widest, mesh->vertices[index].position.x);
    EXPECT_FLOAT_EQ(widest, 0.75f);
    EXPECT_LT(mesh->shadowIndices.size(), mesh->indices.size());
}
