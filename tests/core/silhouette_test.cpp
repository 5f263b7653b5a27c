/*
 * Switches a silhouette on and off and checks that the model's mesh wears the shade and the
 * particles of its child are off meanwhile, and that both return afterwards.
 */
#include "core/silhouette.h"

#include <gtest/gtest.h>

#include "core/game.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"

using namespace game;

TEST(Silhouette, HidesAllButTheOutlineUntilItGoes) {
    Engine engine;
    SceneObject& model = engine.scene.make("model");
    auto& body = model.add<platform::MeshRenderer>();
    auto& smoke = engine.scene.make("smoke", &model).add<platform::ParticleSystem>();
    const auto paint = std::make_shared<platform::Material>();
    paint->colour = {1, 0.5f, 0.2f, 1};
    body.setSharedMaterial(paint);
    const auto shade = std::make_shared<platform::Material>();
    auto& outline = model.add<silhouette>(shade);
    // The second round would fail if the first had kept the shade as the material to put back.
    for (int visit = 0; visit < 2; ++visit) {
        outline.switchOn(true);
        engine.frame(0.02f);
        EXPECT_EQ(body.sharedMaterial(), shade);
        EXPECT_FALSE(smoke.isOn());
        outline.switchOn(false);
        EXPECT_EQ(body.sharedMaterial(), paint);
        EXPECT_TRUE(smoke.isOn());
    }
}
