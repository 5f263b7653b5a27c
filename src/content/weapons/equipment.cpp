/*
 * Builds the power-up equipment in code and hands its pieces to the game components that work with
 * them. Small functions draw the models, others wrap them in scene objects with particles, sounds
 * and triggers, and addEquipment wires the results into the weapon, add-on and bull bar
 * components. Turret, jetpack, gloves and bar start switched off. The tags given to parts while
 * drawing are the names by which they are found again while wiring.
 */
#include "content/weapons/equipment.h"

#include "avatar/boxTrigger.h"
#include "avatar/characterAddOnManager.h"
#include "content/models/palette.h"
#include "content/sounds/soundScene.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/lineRenderer.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "weapons/bullBar.h"
#include "weapons/carWeaponManager.h"

namespace content {

using namespace platform;

namespace {

Model turret() {
    ModelBuilder m;
    m.cylinder(darkMetal, vec3(0), 0.42f, 0.14f, Axis::y, 10);
    // The pivots are nested: what is drawn in vertPivot, the muzzle marker included, follows the
    // turns of both. addTurret looks these three names up, so rename them only together.
    m.part("horPivot", {0, 0.14f, 0}, [&] {
        m.cylinder(red, {0, 0.12f, 0}, 0.34f, 0.16f, Axis::y, 10);
        for (float x : {-0.26f, 0.26f}) m.box(darkMetal, {x, 0.24f, 0}, {0.1f, 0.3f, 0.3f});
        m.part("vertPivot", {0, 0.48f, 0}, [&] {
            m.cylinder(metal, {0, 0.34f, 0.1f}, 0.15f, 1.1f, Axis::z, 8).ends(black);
            m.cylinder(red, {0, 0.32f, 0.5f}, 0.17f, 0.2f, Axis::z, 8);
            m.marker("muzzle", {0, 0.48f, 0.75f});
        });
    });
    return m.build();
}

Model jetpack() {
    ModelBuilder m;
    for (float x : {-0.11f, 0.11f}) {
        m.cylinder(lightBlue, {x, -0.2f, -0.12f}, 0.1f, 0.42f, Axis::y, 8);
        m.cylinder(red, {x, 0.22f, -0.12f}, 0.1f, 0.14f, Axis::y, 8).taper(0.3f, 0.3f);
        m.cylinder(darkMetal, {x, -0.28f, -0.12f}, 0.11f, 0.08f, Axis::y, 8);
    }
    m.box(darkMetal, {0, -0.06f, -0.06f}, {0.3f, 0.12f, 0.08f});
    return m.build();
}

// The small ball at x = 0.12 is the thumb, which makes this a glove for one hand; addGlove mirrors
// it for the other.
Model glove() {
    ModelBuilder m;
    m.ball(red, {0, -0.26f, 0.03f}, {0.3f, 0.3f, 0.34f}, 7);
    m.ball(red, {0.12f, -0.18f, 0.08f}, vec3(0.14f), 5);
    m.cylinder(white, {0, -0.02f, 0}, 0.11f, 0.1f, Axis::y, 8);
    return m.build();
}

/// One unit wide.
Model ramBar() {
    ModelBuilder m;
    for (float y : {-0.2f, 0.05f, 0.3f}) m.box(chrome, {0, y, 0.2f}, {1, 0.1f, 0.1f}).bevel(0.02f);
    for (float x : {-0.36f, 0.0f, 0.36f}) m.box(chrome, {x, -0.26f, 0.16f}, {0.08f, 0.72f, 0.1f});
    return m.build();
}

SceneObject& addModel(SceneObject& root, Model (*draw)()) {
    showModel(root, draw(), makeMaterial(makePalette()));
    // Switched off once the model is in place; whoever receives the object has to switch it on.
    root.setActive(false);
    return root;
}

/// A puff that goes off with each `play`.
ParticleSystem& addPuff(SceneObject& root, int count, Spread speed, Spread size, const Fade& colour) {
    auto& puff = root.add<ParticleSystem>();
    // With no looping and a rate of 0, the burst is all that comes out, and only when it is
    // played.
    puff.playOnEnable = puff.looping = false;
    puff.rate = 0;
    puff.burst = count;
    puff.lifetime = {0.3f, 0.8f};
    puff.speed = speed;
    puff.size = size;
    // A narrow default; the gloves and the bull bar's burst widen it after the call.
    puff.spread = 35;
    puff.drag = 2;
    puff.colourA = puff.colourB = colour;
    return puff;
}
const Fade smoke{vec4(1.3f, 1, 0.6f, 1), vec4(0.65f, 0.63f, 0.6f, 1)},
    sparks{vec4(2, 1.6f, 0.5f, 1), vec4(1, 0.5f, 0.1f, 1)};

void addTurret(Scene& scene, game::carWeaponManager& gun) {
    SceneObject& weapon = scene.make("turret");
    addModel(weapon, turret);
    gun.activeWeapon = weapon;
    gun.horPivot = weapon.findTagged("horPivot", true);
    gun.vertPivot = weapon.findTagged("vertPivot", true);
    // Dereferenced without a check, so the turret must keep a part with this tag.
    SceneObject& muzzle = *weapon.findTagged("muzzle", true);
    addPuff(muzzle, 18, {1, 5}, {0.2f, 0.5f}, smoke).glows = true;
    // Shots start from the same object that carries the smoke, so the puff appears where the
    // rocket leaves.
    gun.projectileStartPosition = muzzle;
    gun.projectile = scene.engine().resources.load("weapons/turretRocket");
}

SceneObject& addFlames(SceneObject& jetpack) {
    // A child of the jetpack, so it moves with it and is active only while the jetpack is.
    SceneObject& flames = jetpack.scene().make("flames", &jetpack);
    flames.setLocal({0, -0.3f, -0.12f}, rotationOf(90, 0));
    auto& fire = flames.add<ParticleSystem>();
    fire.rate = 60;
    fire.lifetime = {0.2f, 0.45f};
    fire.speed = {2, 4};
    fire.size = {0.12f, 0.26f};
    // Wide enough for both nozzles, which sit 0.11 to either side, so one particle system serves
    // the pair.
    fire.area = {0.24f, 0.04f, 0};
    fire.glows = true;
    fire.colourA = {vec4(2, 1.7f, 0.7f, 1), vec4(1.4f, 0.4f, 0.05f, 1)};
    fire.colourB = {vec4(1.6f, 0.9f, 0.2f, 1), vec4(0.5f, 0.5f, 0.5f, 1)};
    // The sound hangs on the flames and starts as they become active, without a separate call.
    addSource(flames, "jetpackSound", 0.6f).playOnEnable = true;
    return flames;
}

SceneObject& addGlove(Scene& scene, bool isLeft) {
    SceneObject& hand = scene.make("glove");
    addModel(hand, glove);
    // A negative x scale mirrors the glove: the thumb goes from 0.12 to -0.12. Children of the
    // hand are mirrored too.
    if (isLeft) hand.setLocalScale({-1, 1, 1});
    hand.add<SphereCollider>(0.7f, vec3(0, -0.1f, 0.15f), Collider::Role::trigger);  // as far as an arm gets
    auto& trigger = hand.add<game::boxTrigger>();
    SceneObject& stars = scene.make("stars", &hand);
    auto& hit = addPuff(stars, 14, {3, 6}, {0.1f, 0.22f}, sparks);
    // Replaces the 35 that addPuff sets, so the stars fly well apart.
    hit.spread = 80;
    hit.glows = true;
    trigger.ps = hit;
    return hand;
}

void addBullBar(Scene& scene, game::bullBar& bar) {
    // Bar, ring, glow, burst and sound are separate objects without a parent here; the component
    // gets a reference to each.
    bar.bar = addModel(scene.make("bar"), ramBar);
    SceneObject& ring = scene.make("ring");
    auto& line = ring.add<LineRenderer>();
    line.startWidth = line.endWidth = 0.16f;
    ring.setActive(false);
    bar.bullBarImage = line;
    auto& glow = scene.make("glow").add<ParticleSystem>();
    glow.object().setRotation(rotationOf(-90, 0));
    // The glow loops at a steady rate, unlike the burst below, and so is held back by `emitting`
    // rather than by waiting for `play`.
    glow.emitting = false;
    glow.rate = 25;
    glow.lifetime = {0.4f, 0.8f};
    glow.speed = {0.6f, 1.6f};
    glow.size = {0.06f, 0.16f};
    glow.area = {4, 4, 0};
    glow.glows = true;
    glow.colourA = glow.colourB = sparks;
    bar.glow = glow;
    SceneObject& wave = scene.make("burst");
    wave.setRotation(rotationOf(-90, 0));
    auto& burst = addPuff(wave, 90, {12, 20}, {0.2f, 0.5f}, sparks);
    // Opens the burst to 90 about its turned axis, where 35 would give a narrow jet.
    burst.spread = 90;
    burst.glows = true;
    bar.explosionParticles = burst;
    bar.bullBarSound = addSource(scene.make("bullBarSound"), "bullBarSound");
}

}  // namespace

void addEquipment(Scene& scene) {
    // The turret's manager and the add-on manager share this object, while the bull bar gets its
    // own, found by its own tag.
    SceneObject& weapons = scene.makeTagged("equipment");
    addTurret(scene, weapons.add<game::carWeaponManager>());

    auto& addOns = weapons.add<game::characterAddOnManager>();
    addOns.jetpackAddOn = addModel(scene.make("jetpack"), jetpack);
    // Needs the jetpack from the line above, since the flames are made as its child.
    addOns.jetPackParticles = addFlames(*addOns.jetpackAddOn);
    addOns.boxingAddOnL = addGlove(scene, true);
    addOns.boxingAddOnR = addGlove(scene, false);

    addBullBar(scene, scene.makeTagged("bullBar").add<game::bullBar>());
}

}  // namespace content
