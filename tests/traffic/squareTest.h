/*
 * Gives tests a small flat town without a loaded world: content, sounds, land, a grid, a run and a
 * camera, all made in SetUp. Time passes only when a test asks for it, in frames of 1/60 s,
 * through seconds, until or pace. Objects placed by a test thus stay as they are until it lets
 * frames run.
 */
#pragma once

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "content/content.h"
#include "content/sounds/soundScene.h"
#include "core/layers.h"
#include "heard.h"
#include "listeners.h"
#include "platform/animation/animator.h"
#include "platform/render/camera.h"
#include "testTown.h"

namespace game {

/// An empty square in a town, seen from above, with the player beside it.
class SquareTest : public testing::Test {
protected:
    // 436 / 8 = 54.5, the middle of cell 54 on the grid of 8 units.
    static constexpr vec3 here{436, 0, 436};  // in the middle of a block

    // Stands before scene, which refers into it; members are initialised in this order.
    Engine engine;
    Scene& scene = engine.scene;
    // Null until SetUp, so initialisers in derived fixtures cannot use these pointers yet.
    TestTown* town = nullptr;
    ToldRun* run = nullptr;
    SceneObject *player = nullptr, *eye = nullptr;

    void SetUp() override {
        content::addContent(engine);
        applyLayers(engine.physics);
        content::makeSoundManager(scene);
        // 120 by 120 cells of 8 units, with land in every one.
        scene.makeTagged("land").add<platform::Land>(120, 120, 8.0f, [](int, int) { return true; });
        town = &scene.makeTagged("gridManager").add<TestTown>();
        player = &scene.make("player");
        player->setPosition(here + vec3(30, 0, 0));
        run = &scene.makeTagged("gameManager").add<ToldRun>();
        run->carPlayer = player;
        eye = &scene.make("eye");
        eye->setPose(here + vec3(0, 60, 0), platform::rotationOf(90, 0));
        eye->add<platform::Camera>();
        seconds(0.1f);
    }
    void seconds(float time) {
        // The half frame absorbs rounding: 0.1 s gives 6 frames even if the product comes out
        // slightly above 6.
        for (int i = 0; i < time * 60 - 0.5f; ++i) engine.frame(1 / 60.0f);
    }
    template <class Holds>
    bool until(Holds&& holds, float atMost) {
        // Asks before each frame, so a condition that already holds costs no time. It is asked
        // once more at the end and should have no side effects.
        for (float time = 0; time < atMost && !holds(); time += 1 / 60.0f) engine.frame(1 / 60.0f);
        return holds();
    }
    static std::string move(const Component& who) { return who.object().getInChildren<platform::Animator>()->state(); }
    /// Units/s within the next half second.
    float pace(const Component& who) {
        const vec3 before = who.object().position();
        seconds(0.5f);
        // Twice the way covered in half a second, without height: 1.5 units give 3.
        return 2 * glm::length((who.object().position() - before) * vec3(1, 0, 1));
    }
    SceneObject& car(const vec3& place) {
        SceneObject& vehicle = *scene.spawn(engine.resources.load("cars/extraTraffic"), place);
        vehicle.get<platform::RigidBody>()->freeze();
        return vehicle;
    }
};

}  // namespace game
