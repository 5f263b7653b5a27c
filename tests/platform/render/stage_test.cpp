/*
 * Checks what the stage's objects work out without a renderer or a window: what a camera sees,
 * projections, shared materials, model trees, particles and canvas batches. Each test gets a fresh
 * engine with one camera, and changes the scene or a component before asking it again. Particles
 * move on either through engine.frame(), which passes time to the whole engine, or through
 * advance() on one system. The pixel numbers rest on a view of 1280 by 720, whose middle is (640,
 * 360).
 */
#include "platform/render/stage.h"

#include <gtest/gtest.h>

#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/render/canvasRenderer.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"

using namespace platform;

namespace {

struct StageTest : testing::Test {
    Engine engine;
    // Has to follow the engine, since addCamera() makes its object in the engine's scene while the
    // fixture is being built.
    Camera& camera = addCamera();

    Camera& addCamera() {
        SceneObject& object = engine.scene.make("camera");
        object.setPose({100, 50, 100}, rotationOf(50, -45));
        Camera& camera = object.add<Camera>();
        camera.orthographic = true;
        camera.size = 14;
        return camera;
    }

    MeshRenderer& addCube(vec3 position) {
        SceneObject& object = engine.scene.make("cube");
        object.setPosition(position);
        MeshRenderer& cube = object.add<MeshRenderer>();
        cube.mesh = engine.stage
                        .model("cube",
                               [] {
                                   ModelBuilder m;
                                   // A box stands on its foot, so half its height below zero puts
                                   // the cube's middle at the object's position.
                                   m.box(0, {0, -0.5f, 0}, {1, 1, 1});
                                   return m.build();
                               })
                        ->parts[0]
                        .mesh;
        return cube;
    }
};

}  // namespace

TEST_F(StageTest, WhatACameraSeesCountsAsSeenWithoutAWindow) {
    vec3 middle = camera.toWorld({640, 360}, 60);
    vec3 right = camera.object().right();
    MeshRenderer& cube = addCube(middle);
    EXPECT_TRUE(cube.isSeen());
    // Half the width of the view is 14 * 1280 / 720 = 24.9. The cube's middle is past that, but it
    // reaches at least 0.5 back into view; at 27 no part of it does.
    cube.object().setPosition(middle + right * 25.2f);  // the right edge is 24.9 away
    EXPECT_TRUE(cube.isSeen());
    cube.object().setPosition(middle + right * 27.0f);
    EXPECT_FALSE(cube.isSeen());

    // Back in full view, so that each of the next checks fails to see the cube for one reason
    // alone: its layer, the camera that doesn't count, or the inactive object.
    cube.object().setPosition(middle);
    camera.layers = ~(1u << 3);
    cube.object().setLayer(3);
    EXPECT_FALSE(cube.isSeen());
    camera.layers = ~0u;
    camera.countsAsEye = false;
    EXPECT_FALSE(cube.isSeen());
    camera.countsAsEye = true;
    cube.object().setActive(false);
    EXPECT_FALSE(cube.isSeen());
}

TEST_F(StageTest, PixelsAndPlacesAgreeInBothKindsOfView) {
    for (bool orthographic : {true, false}) {
        camera.orthographic = orthographic;
        // A pixel goes out to a place in the world at depth 40 and back again. The z that returns
        // is that depth, in both kinds of view.
        vec3 pixel = camera.toScreen(camera.toWorld({900, 200}, 40));
        EXPECT_NEAR(pixel.x, 900, 0.1f);
        EXPECT_NEAR(pixel.y, 200, 0.1f);
        EXPECT_NEAR(pixel.z, 40, 0.01f);
        vec3 ahead = camera.object().position() + camera.object().forward() * 40.0f;
        EXPECT_GT(camera.toScreen(ahead + camera.object().right()).x, 641);  // right is right
        EXPECT_GT(camera.toScreen(ahead + camera.object().up()).y, 361);
    }
}

TEST_F(StageTest, AProjectionOfItsOwnStaysUntilReset) {
    mat4 flat = camera.projection();
    camera.orthographic = false;
    mat4 deep = camera.projection();
    camera.orthographic = true;
    // A mixture equals neither of the two projections that the camera works out itself, so the
    // check can't pass by chance if the matrix is ignored.
    camera.setProjection((flat + deep) * 0.5f);
    EXPECT_TRUE(camera.orthographic);
    EXPECT_EQ(camera.projection(), (flat + deep) * 0.5f);
    camera.resetProjection();
    EXPECT_EQ(camera.projection(), flat);
}

TEST_F(StageTest, AMaterialIsSharedUntilOneRendererChangesItsOwn) {
    MeshRenderer &a = addCube({0, 0, 0}), &b = addCube({1, 0, 0});
    auto shared = std::make_shared<Material>();
    a.setSharedMaterial(shared);
    b.setSharedMaterial(shared);
    shared->colour = {1, 0, 0, 1};
    EXPECT_EQ(b.look().colour.r, 1);
    // Asking for material() gives this renderer a copy of its own before the change, so the other
    // one still sees red as 1. Reading through look() leaves the material shared, as the check on
    // sharedMaterial() shows.
    a.material().colour.r = -2;
    EXPECT_EQ(b.look().colour.r, 1);
    EXPECT_EQ(b.sharedMaterial(), shared);
    EXPECT_NE(a.sharedMaterial(), shared);
}

TEST_F(StageTest, AModelBecomesATreeOfObjects) {
    ModelBuilder m;
    m.box(0, {0, 0, 0}, {1, 1, 1});
    m.part("wheelRL", {-1, 0.5f, -1}, [&] { m.box(0, {-1, 0, -1}, {0.2f, 1, 1}); });
    SceneObject& car = engine.scene.make("car");
    showModel(car, m.build(), makeMaterial(nullptr));
    // A width of 1 shows that the wheel's box, which reaches x = -1.1, went into an object of its
    // own and not into the body's mesh.
    EXPECT_EQ(car.getInChildren<MeshRenderer>()->mesh->bounds.size().x, 1);
    SceneObject* wheel = car.findTagged("wheelRL");
    ASSERT_TRUE(wheel);
    EXPECT_EQ(wheel->position(), vec3(-1, 0.5f, -1));
}

TEST_F(StageTest, ParticlesComeAndGo) {
    SceneObject& object = engine.scene.make("smoke");
    ParticleSystem& smoke = object.add<ParticleSystem>();
    smoke.rate = 50;
    smoke.lifetime = 0.5f;
    // 60 frames are 1.2 seconds, longer than one lifetime, so as many particles die as are born
    // and 50 * 0.5 = 25 remain.
    for (int i = 0; i < 60; ++i) engine.frame(0.02f);
    EXPECT_NEAR(smoke.particles().size(), 25, 2);
    smoke.emitting = false;
    for (int i = 0; i < 30; ++i) engine.frame(0.02f);
    EXPECT_TRUE(smoke.particles().empty());

    smoke.emitting = true;
    smoke.looping = false;
    smoke.duration = 0.2f;
    smoke.burst = 7;
    smoke.play();
    // The burst is there as soon as play() returns, before any time has passed.
    EXPECT_EQ(smoke.particles().size(), 7u);
    // Past the duration of 0.2 but within the lifetime of 0.5: nothing new is made, yet the
    // particles already out keep the system alive.
    smoke.advance(0.3f);
    EXPECT_FALSE(smoke.isPlaying());
    EXPECT_TRUE(smoke.isAlive());
    smoke.advance(1);
    EXPECT_FALSE(smoke.isAlive());
}

TEST_F(StageTest, AnEffectBeginsAnewWheneverItIsSwitchedOn) {
    SceneObject& object = engine.scene.make("blast");
    ParticleSystem& blast = object.add<ParticleSystem>();
    blast.playOnEnable = blast.looping = false;
    blast.rate = 15;
    blast.burst = 7;
    blast.delay = 0.1f;
    blast.light = {.colour = vec3(1), .reach = 5, .lasts = 0.4f};
    const auto pass = [&](int frames) {
        for (int i = 0; i < frames; ++i) engine.frame(0.02f);
    };
    std::vector<size_t> first;
    // Each round first compares 40 frames with the very first run and then leaves behind a life
    // cut off after this many frames, for the next round to start from. At 15 a second a frame
    // adds 0.3 of a particle, so even a leftover fraction would shift the counts.
    for (const int life : {3, 9, 30, 200}) {  // frames after which it ends
        blast.play();
        EXPECT_EQ(blast.flashing(), 1);
        std::vector<size_t> parts;
        for (int i = 0; i < 40; ++i) {
            pass(1);
            parts.push_back(blast.particles().size());
        }
        if (first.empty()) first = parts;
        EXPECT_EQ(parts, first) << "in the life before the one of " << life << " frames";
        object.setActive(false);
        object.setActive(true);
        blast.play();
        pass(life);
        object.setActive(false);
        pass(5);
        object.setActive(true);
        // Since playOnEnable is off, switching the object on must neither start the effect nor
        // bring back particles of the life that was cut off.
        EXPECT_FALSE(blast.isAlive());
        pass(10);
        EXPECT_TRUE(blast.particles().empty()) << "of its last life";
    }
}

TEST_F(StageTest, PartsThatFlyOffLaterBounceOnTheGround) {
    SceneObject& object = engine.scene.make("crash");
    object.setPose({0, 3, 0}, rotationOf(-90, 0));
    ParticleSystem& parts = object.add<ParticleSystem>();
    parts.rate = 0;
    parts.speed = 5;
    parts.burst = 5;
    parts.delay = 0.1f;
    parts.lifetime = 3;
    // Thrown up at 5 against a gravity of 20, a part that flies straight is back at its starting
    // height after 0.5 seconds. The 50 frames last 1 second, which leaves time for the delay and a
    // bounce, and the lifetime of 3 keeps all five parts.
    parts.gravity = 20;
    parts.bounce = 0.4f;
    parts.play();
    EXPECT_TRUE(parts.particles().empty());
    bool rises = false;
    for (int i = 0; i < 50; ++i) {
        // Has to be read before the frame: falling before it and rising after it means that the
        // part bounced within that frame. The ground is at the object's own height of 3.
        const bool fell = !parts.particles().empty() && parts.particles()[0].velocity.y < -1;
        engine.frame(0.02f);
        for (const auto& part : parts.particles()) EXPECT_GE(part.position.y, 3);
        rises = rises || (fell && parts.particles()[0].velocity.y > 0);
    }
    EXPECT_EQ(parts.particles().size(), 5u);
    EXPECT_TRUE(rises);
}

TEST_F(StageTest, ACanvasJoinsWhatDrawsAlike) {
    CanvasRenderer canvas(engine.stage);
    auto atlas = std::make_shared<Texture>(4, 4);
    canvas.rectangle({0, 0, 10, 10}, {}, atlas);
    canvas.rectangle({20, 0, 10, 10}, {}, atlas);
    canvas.clip(CanvasArea{0, 0, 5, 5});
    canvas.rectangle({0, 0, 10, 10}, {}, atlas);
    canvas.clip({});
    canvas.rectangle({0, 0, 10, 10}, {});
    ASSERT_EQ(canvas.batches().size(), 3u);
    // The first two rectangles share a texture and have no clip, so they join into 2 * 6 = 12
    // indices. The clip starts a second batch, and lifting it together with the texture a third.
    EXPECT_EQ(canvas.batches()[0].indexCount, 12u);
    EXPECT_TRUE(canvas.batches()[1].clip);
    // Indices count through the vertices of the whole canvas and don't start again at 0 with each
    // batch.
    EXPECT_EQ(canvas.indices().back(), canvas.vertices().size() - 1);
}
