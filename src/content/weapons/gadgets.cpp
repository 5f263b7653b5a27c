/*
 * Builds what special vehicles carry and throw: models drawn in code, templates for the thrown
 * things and the patches they leave, and the components that do the throwing. addThrownThings
 * registers the templates by name; addGadget gives a tagged vehicle part its component and loads
 * the matching template into it. Water balls and oil drops load a patch template in turn, so a
 * chain runs from vehicle part to thrown thing to puddle. The names used for registering and for
 * loading must stay the same.
 */
#include "content/models/palette.h"
#include "content/weapons/equipment.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "vehicles/gadgets/TheFlipper.h"
#include "vehicles/gadgets/druppelOlie.h"
#include "vehicles/gadgets/presentThrower.h"
#include "vehicles/gadgets/rocketLauncherVeh.h"
#include "vehicles/gadgets/slick.h"
#include "vehicles/gadgets/waterCanonShooter.h"
#include "weapons/mineTrigger.h"
#include "weapons/presentExploder.h"

namespace content {

using namespace platform;

namespace {

// --- models

Model parcel() {
    ModelBuilder m;
    m.box(white, {0, -0.3f, 0}, vec3(0.6f)).bevel(0.03f);
    // Both ribbons stand out a little from the 0.6 box. Their heights differ, 0.63 and 0.62, so
    // that their top faces do not coincide and flicker where they cross.
    for (bool across : {false, true})
        m.box(yellow, {0, -0.31f, 0}, across ? vec3(0.14f, 0.63f, 0.63f) : vec3(0.63f, 0.62f, 0.14f));
    // The factor turns the side into a tilt: -0.1 gives -25 and 0.1 gives 25, so the two loops of
    // the bow lean opposite ways.
    for (float x : {-0.1f, 0.1f}) m.box(yellow, {x, 0.3f, 0}, {0.2f, 0.1f, 0.1f}).turn(0, 0, x * 250);
    return m.build();
}

Model bottle() {
    ModelBuilder m;
    m.cylinder(green, {0, -0.25f, 0}, 0.15f, 0.34f, Axis::y, 8);
    m.cylinder(green, {0, 0.09f, 0}, 0.07f, 0.18f, Axis::y, 6);
    m.cylinder(white, {0, -0.15f, 0}, 0.16f, 0.14f, Axis::y, 8);
    m.box(lamp, {0, 0.26f, 0}, {0.1f, 0.16f, 0.1f});  // its burning rag
    return m.build();
}

Model waterBall() {
    ModelBuilder m;
    // 0.6 across, to match the radius of 0.3 that buildWaterBall gives the collider.
    m.ball(lightBlue, {0, -0.3f, 0}, vec3(0.6f), 7);
    return m.build();
}

Model oilDrop() {
    ModelBuilder m;
    m.ball(black, {0, -0.14f, 0}, {0.26f, 0.3f, 0.26f}, 6);
    return m.build();
}

// Centre and radius for a puddle of size 1; addPuddle multiplies all three, so the outline keeps
// its shape at any size.
struct Blot {
    float x, radius, z;
};
constexpr Blot blots[] = {
    {0, 1, 0}, {0.75f, 0.6f, 0.3f}, {-0.6f, 0.7f, 0.45f}, {0.2f, 0.65f, -0.75f}, {-0.55f, 0.5f, -0.6f}};

/// Several blots that run into each other, higher than those below.
void addPuddle(ModelBuilder& m, int slot, float size, float top) {
    // Each blot ends 0.004 above the last, so overlapping faces never share a height and flicker.
    // `top` is a copy, so the caller's value stays as it was; five blots add 0.02 in all.
    for (const Blot& blot : blots)
        m.cylinder(slot, {blot.x * size, -0.02f, blot.z * size}, blot.radius * size, top += 0.004f, Axis::y, 12);
}

Model waterPuddle() {
    ModelBuilder m;
    addPuddle(m, lightBlue, 1, 0.04f);
    return m.build();
}

/// As wide as a car, and its film shimmers, or nobody would see it on a dark road.
Model oilPuddle() {
    ModelBuilder m;
    // Layers start 0.03 apart, more than the 0.02 that one layer climbs: the first ends at 0.06,
    // the next begins above 0.07. Each is smaller than the one below, which leaves coloured rims
    // showing.
    addPuddle(m, black, 1.6f, 0.04f);
    addPuddle(m, purple, 1.2f, 0.07f);
    addPuddle(m, blue, 0.9f, 0.1f);
    addPuddle(m, black, 0.65f, 0.13f);
    return m.build();
}

void show(SceneObject& root, const char* name, Model (*draw)(), Surface surface = Surface::solid) {
    auto& stage = root.engine().stage;
    // Solid and wet things need separate keys, as their materials differ in surface and opacity.
    // Under one key they could not have different looks.
    const auto look = stage.material(surface == Surface::solid ? "gadgets" : "gadgets/wet", [&] {
        auto material = makeMaterial(makePalette());
        material->surface = surface;
        if (surface != Surface::solid) material->colour.a = 0.75f;
        return material;
    });
    // The name is part of the model's key, so two drawing functions must not use the same one.
    showModel(root, *stage.model(std::string("gadgets/") + name, draw), look);
}

// --- templates

template <class Shot>
Shot& addThrown(SceneObject& root, float radius, float mass) {
    // Presents, bottles, water balls and oil drops all carry this one tag, so code that looks for
    // it cannot tell them apart by it.
    root.setTag("rocket");
    root.add<RigidBody>(mass, 0.0f, 0.5f);
    root.add<SphereCollider>(radius);
    return root.add<Shot>();
}

void buildPresent(SceneObject& root, bool isBottle) {
    // Picks a whole call rather than arguments, because name and drawing function belong together.
    isBottle ? show(root, "bottle", bottle) : show(root, "present", parcel);
    auto& shot = addThrown<game::presentExploder>(root, 0.3f, 10);
    shot.isFlesje = isBottle;
    shot.explosionParticles = root.engine().resources.load("effects/explosion");
}

void buildPatch(SceneObject& root, bool isOil) {
    isOil ? show(root, "oilPuddle", oilPuddle) : show(root, "waterPuddle", waterPuddle, Surface::transparent);
    // The trigger stays just inside the drawn edge. The furthest blot reaches 0.75 + 0.7 = 1.45
    // from the middle, so water is drawn out to 1.45 and oil, at size 1.6, to 2.32, against radii
    // of 1.3 and 2.1. Change the puddle's size and this radius together.
    root.add<CylinderCollider>(isOil ? 2.1f : 1.3f, 1.0f, vec3(0, 0.4f, 0), Collider::Role::trigger);
    auto& patch = root.add<game::slick>();
    patch.lasts = isOil ? 6 : 3;
    patch.grows = isOil ? 0.025f : 0.5f;
}

void buildWaterBall(SceneObject& root) {
    show(root, "waterBall", waterBall);
    auto& ball = addThrown<game::slickDrop>(root, 0.3f, 20);
    ball.patch = root.engine().resources.load("effects/waterVlek");
    ball.sound = "waterSplash";
    // The drops get an object of their own, so that the shot can deal with its trail apart from
    // the ball that it shows.
    SceneObject& trail = root.scene().make("trail", &root);
    auto& drops = trail.add<ParticleSystem>();
    drops.rate = 60;
    drops.lifetime = {0.3f, 0.6f};
    drops.speed = {0.5f, 2};
    // Drops leave in all directions, and the gravity below then pulls them down behind the ball.
    drops.spread = 180;
    drops.size = {0.12f, 0.3f};
    drops.gravity = 9;
    drops.colourA = {vec4(0.85f, 0.95f, 1, 1), vec4(0.6f, 0.8f, 0.95f, 1)};
    drops.colourB = {vec4(1), vec4(0.7f, 0.88f, 1, 1)};
    ball.particles = trail;
}

void buildOilDrop(SceneObject& root) {
    show(root, "oilDrop", oilDrop);
    // Gives the drop its solid collider of 0.14, the size of what is seen. The trigger added
    // further down is a second, wider one of 0.3, so the drop has both.
    auto& drop = addThrown<game::slickDrop>(root, 0.14f, 5);
    drop.patch = root.engine().resources.load("effects/olieVlek");
    drop.lasts = 1;
    // Whoever drives into it before it has reached the street sets it off.
    root.add<SphereCollider>(0.3f, vec3(0), Collider::Role::trigger);
    auto& mine = root.add<game::mineTrigger>();
    // Marks the damage as coming from oil, on the same component that other mines can use.
    mine.byOil = true;
    mine.damage = 120;
    mine.explosionParticles = root.engine().resources.load("effects/smallExplosion");
}

/// Once, and all round.
ParticleSystem& addBurst(SceneObject& root, int count, Spread speed, Spread size) {
    auto& burst = root.add<ParticleSystem>();
    // Without looping and with a rate of 0, the burst is everything; unlike a puff, it keeps the
    // system's default for starting.
    burst.looping = false;
    burst.rate = 0;
    burst.burst = count;
    burst.lifetime = {0.3f, 1.0f};
    burst.speed = speed;
    burst.size = size;
    burst.spread = 180;
    burst.drag = 3;
    return burst;
}

void buildWarp(SceneObject& root) {
    auto& rays = addBurst(root, 70, {4, 14}, {0.2f, 0.6f});
    rays.glows = true;
    rays.colourA = {vec4(1.4f, 0.8f, 2, 1), vec4(0.5f, 0.2f, 0.9f, 1)};
    rays.colourB = {vec4(0.8f, 2, 0.8f, 1), vec4(0.2f, 0.8f, 0.4f, 1)};
}

/// Dust and fire along the ground, where somebody takes off with a jetpack.
void buildTakeOff(SceneObject& root) {
    root.setRotation(rotationOf(-90, 0));
    auto& ring = addBurst(root, 60, {4, 9}, {0.2f, 0.5f});
    // Narrows the burst from all round to just under a half sphere about the turned axis, so that
    // it spreads out flat and does not go into the ground.
    ring.spread = 88;
    ring.colourA = {vec4(1.6f, 1.1f, 0.5f, 1), vec4(0.6f, 0.58f, 0.55f, 1)};
    ring.colourB = {vec4(0.95f, 0.9f, 0.85f, 1), vec4(0.7f, 0.68f, 0.65f, 1)};
}

void addPresents(SceneObject& part, bool isBottle) {
    auto& thrower = part.add<game::presentThrower>();
    // The same thrower serves both loads; this flag and the prefab must agree, so both come from
    // `isBottle`.
    thrower.oilTruck = isBottle;
    thrower.presentPrefab = part.engine().resources.load(isBottle ? "weapons/bottle" : "weapons/present");
    // Bottles keep the component's own colour list; only presents are given these four.
    if (!isBottle)
        thrower.presentColors = {
            {0.9f, 0.25f, 0.2f, 1}, {0.3f, 0.7f, 0.35f, 1}, {0.3f, 0.55f, 0.95f, 1}, {0.75f, 0.4f, 0.9f, 1}};
}

}  // namespace

// Tests each tag by itself, so a part gets what its tags ask for, and a part with none of them
// stays unchanged. That lets equip call it for any part of a vehicle.
void addGadget(SceneObject& part) {
    auto& resources = part.engine().resources;
    if (part.hasTag("shovel")) {
        // Shifted forward by 0.9, so the trigger reaches out in front of the shovel. It is added
        // before the flipper, which shares the object.
        part.add<BoxCollider>(vec3(2.4f, 1.2f, 2), vec3(0, 0.4f, 0.9f), Collider::Role::trigger);
        part.add<game::TheFlipper>();
    }
    if (part.hasTag("waterCanon"))
        part.add<game::waterCanonShooter>().waterBallPrefab = resources.load("weapons/waterBall");
    if (part.hasTag("oilDrip")) part.add<game::druppelOlie>().oilDropPrefab = resources.load("weapons/oilDrop");
    if (part.hasTag("rocketLauncher"))
        part.add<game::rocketLauncherVeh>().rocketPrefab = resources.load("weapons/spinningRocket");
    // A part with both tags gets one thrower, and it throws bottles.
    if (part.hasTag("presents") || part.hasTag("bottles")) addPresents(part, part.hasTag("bottles"));
}

void addThrownThings(Engine& engine) {
    auto& resources = engine.resources;
    // The lambdas fix the flag, because a builder receives nothing but the root. Builders without
    // a choice to make are passed as they are.
    resources.add("weapons/present", [](SceneObject& root) { buildPresent(root, false); });
    resources.add("weapons/bottle", [](SceneObject& root) { buildPresent(root, true); });
    resources.add("weapons/waterBall", buildWaterBall);
    resources.add("weapons/oilDrop", buildOilDrop);
    // Water and oil patches come from one builder, and these are the names that the water ball and
    // the oil drop load.
    resources.add("effects/waterVlek", [](SceneObject& root) { buildPatch(root, false); });
    resources.add("effects/olieVlek", [](SceneObject& root) { buildPatch(root, true); });
    resources.add("effects/spaceWarp", buildWarp);
    resources.add("effects/takeOff", buildTakeOff);
}

}  // namespace content
