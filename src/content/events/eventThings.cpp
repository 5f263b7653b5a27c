/*
 * Builds the props of the activity events: fires, money bags, the bank's alarm, and the fence,
 * barrels and splashes of the zombie ruin. Small functions draw models, show() hangs them on an
 * object in a shared material, and the build functions add physics, particles, sound or game
 * components. The registered names are the link to the rest: the events and the getaway car load
 * these things by the same strings.
 */
#include "content/events/eventThings.h"

#include "content/models/palette.h"
#include "content/sounds/soundScene.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "progression/events/moneyInstantiater.h"
#include "progression/events/zombieBomb.h"

namespace content {

using namespace platform;

namespace {

// The models of this group share the one material "events", in which light green glows. Giving
// light green to a new model here therefore makes it shine.
void show(SceneObject& object, const char* name, Model (*draw)()) {
    Stage& stage = object.engine().stage;
    showModel(object, *stage.model(std::string("events/") + name, draw), stage.material("events", [] {
        return makeMaterial(makePalette({{lightGreen, glowing(rgb(0x9CFF4A), 1)}}));
    }));
}

// --- fire

ParticleSystem& addRising(SceneObject& root, float height, Spread life, Spread speed, Spread size) {
    SceneObject& object = root.scene().make("burning", &root);
    // Pitched by -90 so that particles go up, which also lays the 3 by 3 area flat on the ground.
    object.setLocal({0, height, 0}, rotationOf(-90, 0));
    auto& rising = object.add<ParticleSystem>();
    rising.rate = 8;  // as long as it takes to put it out, in tenths of a second: a pass at full speed is enough
    rising.lifetime = life;
    rising.speed = speed;
    rising.size = size;
    rising.spread = 14;
    rising.area = {3, 3, 0};
    rising.gravity = -2;
    return rising;
}

void addFlames(SceneObject& root) {
    auto& flames = addRising(root, 0.6f, {0.7f, 1.4f}, {2, 5}, {0.8f, 1.7f});
    flames.colourA = {vec4(1.3f, 1.1f, 0.5f, 1), vec4(1.2f, 0.55f, 0.12f, 1), vec4(0.5f, 0.15f, 0.08f, 0)};
    flames.colourB = {vec4(1.2f, 0.8f, 0.25f, 1), vec4(1, 0.35f, 0.08f, 1), vec4(0.3f, 0.12f, 0.1f, 0)};
    flames.glows = 1;
}

void addSmoke(SceneObject& root) {
    // Smoke begins at 3.5, well above the flames at 0.6, so it crowns the fire instead of hiding
    // it.
    auto& smoke = addRising(root, 3.5f, {1.6f, 2.8f}, {2, 4}, {0.9f, 1.6f});
    smoke.shape = ParticleSystem::Shape::ball;
    smoke.endSize = 2;
    smoke.colourA = {vec4(0.32f, 0.3f, 0.3f, 1), vec4(0.42f, 0.4f, 0.39f, 1), vec4(0.55f, 0.53f, 0.52f, 0)};
    smoke.colourB = {vec4(0.25f, 0.24f, 0.24f, 1), vec4(0.36f, 0.34f, 0.33f, 1), vec4(0.5f, 0.48f, 0.47f, 0)};
}

/// High enough to be seen on a heap, and behind a crane.
void buildFire(SceneObject& root) {
    // The fire is made denser with more emitters rather than a higher rate, because the rate also
    // decides how long it takes to put out.
    for (int n = 0; n < 3; ++n) addFlames(root);
    for (int n = 0; n < 2; ++n) addSmoke(root);
}

// --- bank

Model moneyBag() {
    ModelBuilder m;
    m.ball(beige, {0, -0.35f, 0}, {0.75f, 0.7f, 0.75f}, 7);
    m.cylinder(rope, {0, 0.25f, 0}, 0.16f, 0.1f, Axis::y, 7);
    m.cylinder(beige, {0, 0.33f, 0}, 0.2f, 0.14f, Axis::y, 7).taper(1.4f, 1.4f);
    m.cylinder(gold, {0, -0.2f, 0.3f}, 0.2f, 0.12f, Axis::z, 8);
    return m.build();
}

void buildMoneyBag(SceneObject& root) {
    show(root, "moneyBag", moneyBag);
    root.setTag("noHit");
    root.add<RigidBody>(5, 0.1f, 1.0f);
    // Fits the sack, which is 0.7 high and centred on the origin because it starts at -0.35. The
    // neck sticks out above the sphere.
    root.add<SphereCollider>(0.35f);
    root.add<game::moneyInstantiater>();
}

void buildAlarm(SceneObject& root) {
    root.setPosition({0, 5, 0});
    AudioSource& bell = addSource(root, "bankSirene", 0.4f);
    bell.playOnEnable = true;
}

// --- zombies

/// A broken fence around the ruin; they come through its gaps, out of open graves.
Model graveyardFence() {
    ModelBuilder m(ModelBuilder::Stands::onGround);
    constexpr float radius = 15;
    constexpr int posts = 56;
    for (int i = 0; i < posts; ++i) {
        // The 56 places form four groups of 14. The first four of a group stay empty as a gap,
        // which leaves 10 posts per group and 40 in all.
        if (i % 14 < 4) continue;
        const float yaw = 360.0f * static_cast<float>(i) / posts;
        m.place(yawDirection(yaw) * radius, yaw, [&] {
            // Looks random but is the same each time: the remainder runs from 0 to 16, so the lean
            // is between -8 and 8 degrees. Post 4 gives 148 % 17 - 8 = 4, post 6 gives 222 % 17 -
            // 8 = -7.
            const float lean = static_cast<float>(i * 37 % 17 - 8);
            m.box(darkMetal, {0, 0, 0}, {0.12f, 1.5f, 0.12f}).turn(0, 0, lean);
            m.box(darkMetal, {0.4f, 0, 0}, {0.09f, 1.3f, 0.09f}).turn(0, 0, -lean);
            // Posts stand about 1.68 apart along the circle, and a rail of 1.7 reaches the next
            // one. The last post of a group gets none, or its rail would hang into the gap.
            if (i % 14 < 13) m.box(darkMetal, {0.75f, 0.9f, 0}, {1.7f, 0.08f, 0.08f}).turn(0, 0, lean / 3);
        });
    }
    for (int i = 0; i < 4; ++i) {
        // Places 0 to 3 of a group are empty, so 1.5 is the middle of the gap. For the second
        // grave that is 15.5 / 56 of a circle, or 99.6 degrees.
        const float yaw = 360.0f * (static_cast<float>(14 * i) + 1.5f) / posts;
        m.place(yawDirection(yaw) * radius, yaw, [&] {
            m.cylinder(lightGreen, {0, 0.02f, 0}, 1.3f, 0.04f, Axis::y, 10);
            // Smaller than the green disc and 0.02 higher, so a glowing rim remains around a black
            // hole. The mark of the bomb is drawn the same way.
            m.cylinder(black, {0, 0.04f, 0}, 0.95f, 0.04f, Axis::y, 9);
            m.ball(trunk, {1.5f, -0.3f, 0.4f}, {1.3f, 0.9f, 1.1f}, 6);
            m.box(rock, {0, 0, 1.6f}, {0.9f, 1.2f, 0.25f}).turn(0, -8);
        });
        // Set outside place(), so it needs the full position on the circle. There is one marker
        // per grave, and moving the graves moves them too.
        m.marker("zombiePosition", yawDirection(yaw) * radius);
    }
    return m.build();
}

Model barrel() {
    ModelBuilder m;
    m.cylinder(yellow, {0, -0.5f, 0}, 0.4f, 1, Axis::y, 8).ends(lightGreen);
    m.cylinder(black, {0, -0.12f, 0}, 0.42f, 0.24f, Axis::y, 8);
    return m.build();
}

Model mark() {
    ModelBuilder m;
    m.cylinder(lightGreen, {0, 0.03f, 0}, 1.8f, 0.04f, Axis::y, 14);
    m.cylinder(black, {0, 0.05f, 0}, 1.5f, 0.04f, Axis::y, 14);
    return m.build();
}

void buildBomb(SceneObject& root) {
    auto& fall = root.add<game::zombieBomb>();
    fall.bomb = root.scene().make("barrel", &root);
    // The barrel starts 22 above the place where it will land, tilted so that it doesn't fall like
    // a pillar.
    fall.bomb->setLocal({0, 22, 0}, rotationOf(30, 40, 20));
    show(*fall.bomb, "barrel", barrel);
    fall.targetMark = root.scene().make("mark", &root);
    // The mark starts as a dot of radius 1.8 * 0.05 = 0.09 on the ground. Its height keeps scale
    // 1, so the two discs stay apart.
    fall.targetMark->setLocalScale({0.05f, 1, 0.05f});
    show(*fall.targetMark, "mark", mark);
    // This name is registered after the bomb itself, so a bomb may be built only when
    // addEventThings is done.
    fall.bombParticles = root.engine().resources.load("effects/toxicSplash");
}

void buildToxicSplash(SceneObject& root) {
    root.setRotation(rotationOf(-90, 0));
    auto& splash = root.add<ParticleSystem>();
    splash.looping = false;
    splash.rate = 0;
    splash.burst = 26;
    splash.lifetime = {0.4f, 0.9f};
    splash.speed = {3, 9};
    splash.spread = 70;
    splash.size = {0.25f, 0.7f};
    splash.gravity = 9;
    splash.glows = 0.8f;
    splash.colourA = {vec4(0.75f, 1, 0.35f, 1), vec4(0.3f, 0.6f, 0.15f, 1)};
    splash.colourB = {vec4(0.95f, 1, 0.6f, 1), vec4(0.4f, 0.7f, 0.2f, 1)};
    splash.light = {.colour = {0.5f, 1, 0.25f}, .reach = 5, .lasts = 0.4f};
    // Longer than the 0.9 s that a drop can live and the 0.4 s of the light.
    root.destroyAfter(1.2f);
}

}  // namespace

void addEventThings(Engine& engine) {
    Resources& resources = engine.resources;
    resources.add("gebieden/industrieItems/fire", buildFire);
    resources.add("gebieden/bankItems/moneyBag", buildMoneyBag);
    resources.add("gebieden/bankItems/alarm", buildAlarm);
    resources.add("gebieden/zombieItems/fence",
                  [](SceneObject& root) { show(root, "graveyardFence", graveyardFence); });
    resources.add("gebieden/zombieItems/bomb", buildBomb);
    resources.add("effects/toxicSplash", buildToxicSplash);
}

}  // namespace content
