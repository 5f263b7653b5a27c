/*
 * Checks that extentOf gives the common bounds of a model's parts in the model's own space, and
 * leaves out a part on the ignore layer.
 */
#include "core/extent.h"

#include <gtest/gtest.h>

#include "core/layers.h"
#include "platform/render/meshRenderer.h"

using namespace game;

TEST(Extent, HoldsAllPartsAsTheModelSeesThem) {
    platform::Engine engine;
    SceneObject& model = engine.scene.make("model");
    const auto addBox = [&](const vec3& place) -> SceneObject& {
        SceneObject& part = engine.scene.make("part", &model);
        part.setLocalPosition(place);
        auto mesh = std::make_shared<platform::Mesh>();
        mesh->bounds = {vec3(-1, -2, -1), vec3(1, 2, 1)};
        part.add<platform::MeshRenderer>().mesh = mesh;
        return part;
    };
    EXPECT_EQ(extentOf(model).max, vec3(0)) << "nothing";
    addBox({0, 2, 0});
    // Turned on its side, the box of 2 by 4 by 2 reaches from 1 to 5 in x, which gives the 5
    // below.
    addBox({3, 2, 0}).setLocalRotation(platform::rotationOf(0, 0, 90));
    addBox({0, 50, 0}).setLayer(ignore);
    // Moving and turning the whole model must not change the result.
    model.setPose({100, 0, 100}, platform::yawRotation(90));
    const auto [low, high] = extentOf(model);
    EXPECT_LT(glm::distance(low, vec3(-1, 0, -1)), 0.01f);
    EXPECT_LT(glm::distance(high, vec3(5, 4, 1)), 0.01f);
}
