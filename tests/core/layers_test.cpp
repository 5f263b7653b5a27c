/*
 * Drops a body of one layer onto a fixed box of another and checks whether it is held, for a table
 * of pairs under the rules that applyLayers sets. Each pair has its own engine, so no earlier box
 * is in the way.
 */
#include "core/layers.h"

#include <gtest/gtest.h>

#include "platform/physics/rigidBody.h"

using namespace game;

/// Each falls onto something that is fixed there.
TEST(Layers, SayWhoStandsOnWhatAndWhoFallsThrough) {
    const struct {
        ObjectLayer who, ground;
        bool stands;
    } cases[] = {{character, defaultLayer, true},
                 {character, trainCollider, true},
                 {peasant, trainCollider, true},
                 {character, train, false},
                 {character, floater, false},
                 {swimming, floater, false},
                 {swimming, character, false},
                 {swimming, defaultLayer, true},
                 {autos, floater, true},
                 {autos, trainCollider, false},
                 {train, train, false},
                 {train, trainCollider, false},
                 {ignoreRays, trainCollider, false},
                 {character, carSelect, false},
                 {autos, autos, true}};
    for (const auto& [who, ground, stands] : cases) {
        Engine engine;
        applyLayers(engine.physics);
        const auto add = [&](ObjectLayer layer, float y) -> SceneObject& {
            SceneObject& box = engine.scene.make("box");
            box.setLayer(layer);
            box.setPosition({0, y, 0});
            box.add<platform::BoxCollider>(vec3(2));
            return box;
        };
        add(ground, 0);
        // Both boxes are 2 high. The lower one ends at 1, so a body that is held comes to rest
        // with its middle near 2, and one that falls through is below 1 after the 1.2 seconds.
        SceneObject& body = add(who, 3);
        body.add<platform::RigidBody>(50.0f);
        for (int i = 0; i < 60; ++i) engine.frame(0.02f);
        EXPECT_EQ(body.position().y > 1, stands) << who << " on " << ground;
    }
}
