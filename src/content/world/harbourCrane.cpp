/*
 * Makes the crane, the spots where goods are dumped and the sand that flies at both. The crane's
 * model consists of nested parts, which addGrabCrane finds by name and hands to the component that
 * moves them; a part renamed in one place must be renamed in the other. Both kinds of sand get
 * their look from addSand and differ in rate, speed and area. The dump spot loads its effect by
 * the name under which addSandEffect registers it.
 */
#include "content/world/harbourCrane.h"

#include "content/models/slots.h"
#include "content/world/themes.h"
#include "platform/engine.h"
#include "platform/physics/collider.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "vehicles/havenStortTrigger.h"
#include "vehicles/sandParticlesOnVehicle.h"
#include "world/building/havenStortGrijper.h"

namespace content {

using namespace platform;

namespace {

constexpr float reach = 8, high = 8.8f;  // the heaps lie on the next cells

/// It hangs from the hook at the end of the arm. The crane lengthens the cable about its middle.
Model grabCrane() {
    ModelBuilder m;
    m.box(concrete, {0, 0, 0}, {3, 0.4f, 3});
    for (float x : {-0.7f, 0.7f})
        for (float z : {-0.7f, 0.7f}) m.box(yellow, {x, 0.4f, z}, {0.2f, high - 1, 0.2f}).lean(-0.4f * x, -0.4f * z);
    // The braces shrink from 1.26 at a height of 2 to 0.98 at 6, to follow the legs as they lean
    // inwards.
    for (float y : {2.0f, 4.0f, 6.0f}) m.box(yellow, {0, y, 0}, {1.4f - 0.07f * y, 0.14f, 1.4f - 0.07f * y});
    // The vector is the origin about which the part moves. Shapes inside are still placed in the
    // coordinates of the whole model, which is why `high` and `reach` recur at every level.
    m.part("pivot", {0, high, 0}, [&] {
        m.cylinder(darkMetal, {0, high - 0.7f, 0}, 0.7f, 0.3f, Axis::y, 10);
        m.box(yellow, {0, high - 0.4f, -0.2f}, {1.4f, 1.1f, 1.9f}).bevel(0.05f);
        m.box(glass, {0, high, 0.72f}, {1.1f, 0.5f, 0.1f});
        for (float x : {-0.3f, 0.3f}) m.box(yellow, {x, high + 0.1f, reach / 2}, {0.16f, 0.24f, reach + 0.4f});
        for (float z = 1.4f; z < reach; z += 1.1f) m.box(yellow, {0, high + 0.12f, z}, {0.7f, 0.14f, 0.14f});
        m.box(darkGrey, {0, high - 0.5f, -2}, {1.3f, 0.9f, 1});
        m.part("hook", {0, high, reach}, [&] {
            // The ropes run from `high` - 2.5 up to `high`, so their middle lies 1.25 below the
            // hook, almost exactly at this origin. Change their length and the origin has to move
            // with it.
            m.part("kabel", {0, high - 1.248f, reach}, [&] {
                for (float x : {-0.12f, 0.12f}) m.box(black, {x, high - 2.5f, reach}, {0.05f, 2.5f, 0.05f});
            });
            m.part("grijper", {0, high - 3.185f, reach}, [&] {
                const float foot = high - 3.5f;
                for (float side : {-1.0f, 1.0f})
                    m.box(darkMetal, {0, foot, reach + 0.32f * side}, {1, 0.6f, 0.5f})
                        .taper(1, 0.5f)
                        .turn(0, side * 18);
                m.box(yellow, {0, foot + 0.6f, reach}, {0.7f, 0.25f, 0.7f});
                // A part of its own, since the crane is given the load separately from the grab.
                m.part("load", [&] { m.ball(sandDark, {0, foot - 0.2f, reach}, {1, 0.7f, 1}, 7); });
            });
        });
    });
    return m.build();
}

// Sets only what both effects have in common. Rate, speed and area are left to the caller.
ParticleSystem& addSand(SceneObject& object) {
    auto& grains = object.add<ParticleSystem>();
    grains.lifetime = {0.5f, 1};
    grains.size = {0.12f, 0.4f};
    grains.gravity = 9.8f;
    grains.colourA = {vec4(0.85f, 0.74f, 0.52f, 1), vec4(0.7f, 0.6f, 0.42f, 1)};
    grains.colourB = {vec4(0.6f, 0.5f, 0.36f, 1), vec4(0.5f, 0.42f, 0.3f, 1)};
    return grains;
}

}  // namespace

void addGrabCrane(SceneObject& foundation) {
    Stage& stage = foundation.engine().stage;
    // The model has to be shown first, because the lookups below search for its parts.
    showModel(foundation, *stage.model("objects/grabCrane", grabCrane), plainMaterial(stage));
    auto& crane = foundation.add<game::havenStortGrijper>();
    crane.rotatePivot = foundation.findNamed("pivot");
    crane.kabel = foundation.findNamed("kabel");
    crane.grijper = foundation.findNamed("grijper");
    crane.grijperCube = foundation.findNamed("load");
    // As a child of the grab, the sand goes wherever the grab swings.
    SceneObject& dropped = foundation.scene().make("dropped", crane.grijper);
    dropped.setLocal({0, -0.4f, 0}, rotationOf(90, 0));
    auto& grains = addSand(dropped);
    // It neither starts by itself nor repeats, so the sand waits until it is played. One run gives
    // about 90 * 0.7 = 63 grains.
    grains.playOnEnable = grains.looping = false;
    grains.rate = 90;
    grains.duration = 0.7f;
    grains.speed = {1, 3};
    grains.area = {0.6f, 0.6f, 0};
}

void addDumpSpot(SceneObject& heap) {
    SceneObject& spot = heap.scene().makeTagged("stortTrigger", &heap);
    spot.setLocal(vec3(0), noRotation);
    // The box is 2 high and its middle is 1 up, so it stands on the ground of the heap.
    spot.add<BoxCollider>(vec3(6, 2, 5), vec3(0, 1, 0), Collider::Role::trigger);
    spot.add<game::havenStortTrigger>().particlePrefab = heap.engine().resources.load("effects/sandParticles");
}

void addSandEffect(Resources& resources) {
    resources.add("effects/sandParticles", [](SceneObject& root) {
        root.setTag("sandParticles");
        root.setRotation(rotationOf(-90, 0));
        auto& grains = addSand(root);
        grains.rate = 80;
        grains.speed = {2, 5};
        grains.spread = 60;
        grains.area = {1.6f, 3, 0};
        root.add<game::sandParticlesOnVehicle>();
    });
}

}  // namespace content
