/*
 * Registers a builder function for each projectile, mine and black hole under a "weapons/" name. A
 * builder fills an empty root object: it shows a model, adds body and collider where the thing
 * needs them, and then a game script with its effects. What is shot goes through one shared helper
 * that sets up flight without gravity, and the builders change mass, drag, gravity or explosion
 * afterwards, so the helper has to run first. Plain and alien variants share a builder and differ
 * by a flag.
 */
#include "content/weapons/weapons.h"

#include "content/models/palette.h"
#include "content/sounds/soundScene.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "weapons/apacheRocket.h"
#include "weapons/blackHoleScript.h"
#include "weapons/bulletScript.h"
#include "weapons/canonBallScript.h"
#include "weapons/legRocket.h"
#include "weapons/mineTrigger.h"
#include "weapons/rockScript.h"
#include "weapons/vehicleWeaponProjectile.h"

namespace content {

using namespace platform;

namespace {

/// Bright by day too, so that one sees who shoots, and from where. The aliens shoot with green fire.
std::shared_ptr<Material> look(Engine& engine, bool isAlien) {
    // The two palettes need two names, since the name is what tells the stage's materials apart.
    return engine.stage.material(isAlien ? "weapons/alien" : "weapons", [&] {
        return makeMaterial(isAlien ? makePalette({{lamp, glowing(rgb(0x8CFF5A), 0.9f)},
                                                   {metal, rgb(0xCFC4EE)},
                                                   {red, rgb(0x7A46C8)},
                                                   {darkMetal, rgb(0x5A3A94)}})
                                    : makePalette({{lamp, glowing(rgb(0xFFC93C), 0.9f)}}));
    });
}

// The model goes by its name alone, without the alien flag. So "bullet" and "rocket" are one shape
// each for both sides and differ in material, while the alien mine has a shape and a name of its
// own.
void show(SceneObject& root, const char* name, Model (*draw)(), bool isAlien = false) {
    showModel(root, *root.engine().stage.model(std::string("weapons/") + name, draw), look(root.engine(), isAlien));
}

// --- models; what flies, flies along +z

Model bullet() {
    ModelBuilder m;
    // Parts are placed by their underside, so a y of minus half the height centres the shape on
    // the line of flight: -0.07 for a height of 0.14. The other projectiles do the same.
    m.box(lamp, {0, -0.07f, 0}, {0.14f, 0.14f, 0.8f}).taper(0.8f, 1);
    return m.build();
}

Model cannonBall() {
    ModelBuilder m;
    m.ball(darkMetal, {0, -0.2f, 0}, {0.4f, 0.4f, 0.5f}, 7);
    m.box(lamp, {0, -0.1f, -0.25f}, {0.2f, 0.2f, 0.12f});
    return m.build();
}

Model bomb() {
    ModelBuilder m;
    m.ball(darkMetal, {0, -0.4f, 0.1f}, {0.8f, 0.8f, 1.5f}, 7);
    m.box(lightRed, {0, -0.41f, 0.3f}, {0.84f, 0.82f, 0.16f});
    // Each plate reaches through the body to both sides, so two of them, a quarter turn apart,
    // make four fins.
    for (float roll : {45.0f, 135.0f}) m.box(lightRed, {0, -0.42f, -0.66f}, {0.06f, 0.84f, 0.5f}).turn(0, 0, roll);
    return m.build();
}

Model rocket() {
    ModelBuilder m;
    m.cylinder(metal, {0, -0.12f, 0}, 0.12f, 0.8f, Axis::z, 7);
    m.cylinder(red, {0, -0.12f, 0.52f}, 0.12f, 0.26f, Axis::z, 7).taper(0.1f, 0.1f);
    for (float roll : {0.0f, 90.0f}) m.box(red, {0, -0.28f, -0.32f}, {0.03f, 0.56f, 0.26f}).turn(0, 0, roll);
    m.box(lamp, {0, -0.08f, -0.44f}, {0.16f, 0.16f, 0.12f});
    return m.build();
}

/// Flies backwards.
Model firework() {
    ModelBuilder m;
    // The half turn puts the yellow tip, drawn at +z, at the rear and the stick in front.
    m.place(vec3(0), 180, [&] {
        m.part("color", [&] { m.cylinder(red, {0, -0.16f, 0}, 0.16f, 0.8f, Axis::z, 8); });
        m.cylinder(yellow, {0, -0.18f, 0.52f}, 0.18f, 0.26f, Axis::z, 8).taper(0.1f, 0.1f);
        m.box(wood, {0, -0.2f, -0.7f}, {0.05f, 0.05f, 1.2f});
    });
    return m.build();
}

Model boulder() {
    ModelBuilder m;
    m.ball(rock, {0, -0.7f, 0}, {1.5f, 1.4f, 1.3f}, 6);
    m.ball(rockDark, {0.3f, -0.6f, 0.2f}, {1, 1, 1.1f}, 5);
    return m.build();
}

Model blackHole() {
    ModelBuilder m;
    m.ball(black, {0, -0.8f, 0}, vec3(1.6f), 9);
    // Each ring is 0.5 narrower than the last and lies 0.04 higher, or the wider one would cover
    // it: radius 2.6 at -0.3, 2.1 at -0.26, 1.6 at -0.22 and 1.1 at -0.18. Black and purple take
    // turns.
    for (int i = 0; i < 4; ++i) {  // rings that lead down into it
        const float height = -0.3f + 0.04f * static_cast<float>(i);
        m.cylinder(i % 2 ? purple : black, {0, height, 0}, 2.6f - 0.5f * static_cast<float>(i), 0.04f, Axis::y, 16);
    }
    return m.build();
}

constexpr float mineHeight = 0.765f, alienMineHeight = 2;  // above the ground, where the rules place them

/// Bright enough to be seen in time, at night too.
Model mine() {
    ModelBuilder m;
    // The root hangs at mineHeight above the ground, so the drawing is moved down by as much to
    // lie on the road. If the height here and the placing differ, the mine floats or sinks.
    m.place({0, -mineHeight, 0}, 0, [&] {
        m.cylinder(olive, vec3(0), 0.72f, 0.14f, Axis::y, 12).taper(0.88f, 0.88f);
        for (int i = 0; i < 6; ++i)
            m.place(vec3(0), 60.0f * i, [&] { m.box(yellow, {0, 0.08f, 0.46f}, {0.26f, 0.08f, 0.18f}); });
        m.cylinder(darkMetal, {0, 0.12f, 0}, 0.32f, 0.1f, Axis::y, 10);
        m.ball(lightRed, {0, 0.1f, 0}, vec3(0.42f, 0.36f, 0.42f), 7);
    });
    return m.build();
}

/// A spiked ball over a ring of light on the road.
Model alienMine() {
    ModelBuilder m;
    m.place({0, -alienMineHeight, 0}, 0, [&] {
        m.cylinder(lamp, vec3(0), 0.8f, 0.04f, Axis::y, 14);
        m.cylinder(black, {0, 0.01f, 0}, 0.66f, 0.04f, Axis::y, 14);
        m.ball(red, {0, 0.6f, 0}, vec3(0.8f), 7);
        m.ball(lamp, {0, 0.72f, 0}, vec3(0.86f, 0.56f, 0.86f), 7);
        // Three bars through the middle of the ball, 60 degrees apart, show as six spikes.
        for (float pitch : {0.0f, 60.0f, 120.0f}) m.box(metal, {0, 0.4f, 0}, {0.08f, 1.2f, 0.08f}).turn(30, pitch);
    });
    return m.build();
}

// --- templates

constexpr const char *explosion = "effects/smallExplosion", *alienExplosion = "effects/alienExplosion";

template <class Shot>
Shot& addShot(SceneObject& root, float radius, float mass, bool explodes = true) {
    // Every shot gets this tag, bullets and rocks too. The test of explodes is made at run time,
    // so each Shot type needs a member explosionParticles even where it stays unset, as for
    // bullets.
    root.setTag("rocket");
    auto& body = root.add<RigidBody>(mass, 0.0f, 0.5f);
    // Off for whatever flies straight. The cannon ball, the bomb and the rock turn it on again
    // after this call.
    body.gravity = false;
    root.add<SphereCollider>(radius);
    Shot& shot = root.add<Shot>();
    if (explodes) shot.explosionParticles = root.engine().resources.load(explosion);
    return shot;
}

/// What a rocket or shell leaves behind on its way.
SceneObject& addTrail(SceneObject& root, vec4 fire) {
    SceneObject& trail = root.scene().make("trail", &root);
    // Sits at the tail and is turned round, so that the smoke leaves against the direction of
    // flight. As a child of the root it travels along.
    trail.setLocal({0, 0, -0.45f}, yawRotation(180));
    auto& smoke = trail.add<ParticleSystem>();
    smoke.rate = 45;
    smoke.lifetime = {0.5f, 0.9f};
    smoke.speed = 0.4f;
    smoke.size = {0.18f, 0.32f};
    smoke.endSize = 2.6f;
    smoke.shape = ParticleSystem::Shape::ball;
    smoke.glows = 0.4f;
    // The colours run from fire over a warm tone to a pale grey whose alpha is 0, so the smoke
    // fades out and doesn't vanish at a stroke. colourA and colourB start alike and drift apart a
    // little, which varies the puffs.
    smoke.colourA = {fire, vec4(0.91f, 0.63f, 0.44f, 1), vec4(0.85f, 0.83f, 0.8f, 0)};
    smoke.colourB = {fire, vec4(0.8f, 0.62f, 0.5f, 1), vec4(0.7f, 0.68f, 0.66f, 0)};
    return trail;
}
constexpr vec4 yellowFire{1.4f, 1.1f, 0.6f, 1}, greenFire{0.7f, 1.4f, 0.5f, 1};

void buildBullet(SceneObject& root, bool isAlien) {
    show(root, "bullet", bullet, isAlien);
    // Without an explosion, as the false says. The flag goes to the script as well as to the look.
    auto& shot = addShot<game::bulletScript>(root, 0.08f, 0.1f, false);
    shot.isAlienBullet = isAlien;
}

/// It has two seconds to come round to its target and catch up. A little heavier, and whoever flies on is never hit.
void buildRocket(SceneObject& root, bool isAlien, float mass = 6.5f, float drag = 1) {
    show(root, "rocket", rocket, isAlien);
    auto& shot = addShot<game::apacheRocket>(root, 0.15f, mass);
    // Replaces the drag that addShot gave the body, so it must come after it. Mass and drag work
    // together: the defaults are 6.5 and 1, and "lightRocket" takes 2 and 2.
    root.get<RigidBody>()->drag = drag;
    shot.isAlienRocket = isAlien;
    // Takes the place of the small explosion that addShot has just set.
    if (isAlien) shot.explosionParticles = root.engine().resources.load(alienExplosion);
    shot.particles = addTrail(root, isAlien ? greenFire : yellowFire);
}

void buildTurretRocket(SceneObject& root) {
    show(root, "rocket", rocket);
    auto& shot = addShot<game::vehicleWeaponProjectile>(root, 0.15f, 3);
    root.get<RigidBody>()->drag = 3;  // nimble enough for a saucer
    shot.particles = addTrail(root, yellowFire);
    // Overrides the small explosion from addShot. A hit can need two more things, so the script
    // also gets the black hole and a separate effect for the saucer.
    shot.explosionParticles = root.engine().resources.load("effects/largeExplosion");
    shot.hole = root.engine().resources.load("weapons/blackHole");
    shot.explosionParticlesUFO = root.engine().resources.load("effects/spaceWarp");
}

void buildMine(SceneObject& root, bool isAlien) {
    root.setTag("mine");
    isAlien ? show(root, "alienMine", alienMine, true) : show(root, "mine", mine);
    const float height = isAlien ? alienMineHeight : mineHeight;
    // The centre lies half the height below the root, so the trigger reaches from the ground up to
    // the root: from 0 to 0.765 for the plain mine and from 0 to 2 for the alien one.
    root.add<CylinderCollider>(isAlien ? 0.8f : 0.6f, height, vec3(0, -height / 2, 0), Collider::Role::trigger);
    auto& trigger = root.add<game::mineTrigger>();
    trigger.explosionParticles = root.engine().resources.load(isAlien ? alienExplosion : explosion);
    trigger.damage = 120;  // whoever flees at the highest levels meets many
    // A plain mine is complete here. The alien one also gets a pull, with the same radius and
    // force as the black hole below, and reuses the explosion of its trigger.
    if (!isAlien) return;
    auto& hole = root.add<game::blackHoleScript>();
    hole.isAlien = true;
    hole.pullRadius = 6;
    hole.pullForce = 900000;
    hole.expParticles = trigger.explosionParticles;
}

/// Strong enough to hold a police car that is under way.
void buildBlackHole(SceneObject& root) {
    show(root, "blackHole", blackHole);
    // There is no body or collider here, unlike with the shots: the script and its dust are all
    // that the hole has besides its look.
    auto& hole = root.add<game::blackHoleScript>();
    hole.pullRadius = 6;
    hole.pullForce = 900000;
    auto& dust = root.add<ParticleSystem>();
    dust.area = {6, 0.2f, 6};
    dust.rate = 70;
    dust.lifetime = {0.3f, 0.6f};
    dust.speed = 0.5f;
    dust.gravity = -9;
    dust.size = {0.1f, 0.3f};
    dust.glows = 0.8f;
    dust.colourA = {vec4(0.62f, 0.35f, 0.95f, 1), vec4(0.2f, 0.1f, 0.35f, 1)};
    dust.colourB = {vec4(0.9f, 0.7f, 1, 1), vec4(0.4f, 0.2f, 0.6f, 1)};
}

}  // namespace

void addWeapons(Engine& engine) {
    // Registers a builder under its full name and builds nothing yet. Whoever loads a weapon must
    // use the same spelling, such as "weapons/lightRocket" for the officers.
    auto add = [&](const char* name, std::function<void(SceneObject&)> build) {
        engine.resources.add(std::string("weapons/") + name, std::move(build));
    };
    // The lambdas settle the extra arguments, as a registered builder takes the root alone.
    // buildTurretRocket and buildBlackHole already have that form and go in directly.
    add("bullet", [](SceneObject& root) { buildBullet(root, false); });
    add("alienBullet", [](SceneObject& root) { buildBullet(root, true); });
    add("rocket", [](SceneObject& root) { buildRocket(root, false); });
    add("alienRocket", [](SceneObject& root) { buildRocket(root, true); });
    add("lightRocket", [](SceneObject& root) { buildRocket(root, false, 2, 2); });  // starts from a standstill
    add("turretRocket", buildTurretRocket);
    add("mine", [](SceneObject& root) { buildMine(root, false); });
    add("alienMine", [](SceneObject& root) { buildMine(root, true); });
    add("cannonBall", [](SceneObject& root) {
        show(root, "cannonBall", cannonBall);
        auto& shot = addShot<game::canonBallScript>(root, 0.2f, 20);
        // A shell falls in an arc, so the gravity that addShot switched off comes back.
        root.get<RigidBody>()->gravity = true;
        shot.particles = addTrail(root, yellowFire);
    });
    add("bomb", [](SceneObject& root) {
        show(root, "bomb", bomb);
        // Uses the script of the cannon ball but is five times as heavy, 100 against 20, and has
        // no trail. Its falling sound starts as soon as it is enabled.
        addShot<game::canonBallScript>(root, 0.28f, 100);
        addSource(root, "bombFall", 0.4f).playOnEnable = true;
        root.get<RigidBody>()->gravity = true;
    });
    add("spinningRocket", [](SceneObject& root) {
        show(root, "spinningRocket", firework);
        addShot<game::legRocket>(root, 0.18f, 10).particles = addTrail(root, yellowFire);
    });
    add("rock", [](SceneObject& root) {
        show(root, "rock", boulder);
        addShot<game::rockScript>(root, 0.65f, 300);
        root.get<RigidBody>()->gravity = true;
    });
    add("blackHole", buildBlackHole);
}

}  // namespace content
