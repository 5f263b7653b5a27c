/*
 * Builds the particle effects of explosions, shots, crashes and water, and offers them under names
 * that begin with "effects/". Explosions, smoke, sparks and debris are described as Burst values,
 * which add() turns into child emitters of the root. Water and the rising heart instead set up a
 * ParticleSystem on the root itself, and the hubcap is a model with a component that moves it.
 * Where a builder sets the life of its root, that time is a little longer than its longest-lived
 * particle, so a longer particle life means a longer root life too.
 */
#include "content/effects.h"

#include "content/models/palette.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "vehicles/rollingHubcap.h"

/// All effects have one manner. Fire and solid things are blocks, smoke and dust are balls of few faces, sparks are
/// streaks. Heat goes from near white through orange to brown, and throws light. Things end by shrinking, not by
/// fading.
namespace content {

using namespace platform;

namespace {

using Shape = ParticleSystem::Shape;

/// Things of one kind that fly off together.
struct Burst {
    Shape shape;
    // The whole number comes out in one go, because add() sets the rate to 0 and turns looping
    // off.
    int count;
    Spread life, speed, size;  // s, units/s, units
    // Colours as 0xRRGGBB at the start, in the middle and at the end of a particle's life.
    uint32_t first, half, last;
    float glow = 0;
    // Negative gravity makes things rise, which is how smoke is done here.
    float gravity = 0, drag = 0;  // units/s², part of the speed per second
    float grows = 1;              // to this part of the first size
    float bounce = 0, stretch = 0, delay = 0;
};

// Inside this unnamed namespace the name hides the palette slot of the same name. Models below
// must therefore write content::white, or they would pass this colour number where a slot is
// wanted.
constexpr uint32_t white = 0xFFFBE8;
constexpr uint32_t spark[] = {0xFFFBE0, 0xFFC24A, 0xF2602A};
constexpr uint32_t puff[] = {0xD8D3CC, 0xB9B4AD, 0x9A958F};  // thin smoke

/// The colours of an explosion while it cools, and of the light that it throws. One sees whose it is.
struct Fire {
    uint32_t hot, half, burnt;
    vec3 light;
};
constexpr Fire earthly{0xFFF3B0, 0xFF9A2E, 0x6B2A1E, {1, 0.55f, 0.22f}};
constexpr Fire alien{0xE4FFB8, 0x7CF04A, 0x5A2E9C, {0.5f, 1, 0.3f}};

// Turns the three hex colours into the form that particles take. Dividing by 255 brings a colour
// byte into the range 0 to 1: the green of 0xFF9A2E is 154, so it becomes 0.60 at brightness 1 and
// 0.52 at 0.86. The first two colours are opaque, and the last has alpha 0.
Fade fadeOf(const Burst& burst, float brightness) {
    auto colour = [&](uint32_t hex, float alpha) {
        const Colour c = rgb(hex);
        return vec4(vec3(c.red, c.green, c.blue) * (brightness / 255), alpha);
    };
    return {colour(burst.first, 1), colour(burst.half, 1), colour(burst.last, 0)};
}

// Makes one child emitter per call, so an effect can stack several bursts that share nothing but
// the root. The emitter is returned for what Burst has no field for, such as a light or an area.
// The spread is a separate argument because it describes the direction and not the particles.
ParticleSystem& add(SceneObject& root, const Burst& burst, float spread = 85) {
    SceneObject& object = root.scene().make("burst", &root);
    object.setTag("particles");
    // The pitch of -90 turns the spray from straight ahead to upwards, and 0.4 lifts it off the
    // ground. A builder that wants another direction has to reset this afterwards, as
    // buildMuzzleFire does.
    object.setLocal({0, 0.4f, 0}, rotationOf(-90, 0));
    auto& particles = object.add<ParticleSystem>();
    particles.shape = burst.shape;
    particles.looping = false;
    particles.rate = 0;
    particles.burst = burst.count;
    particles.lifetime = burst.life;
    particles.speed = burst.speed;
    particles.size = burst.size;
    particles.spread = spread;
    particles.colourA = fadeOf(burst, 1);
    // The second fade is the first at 86 percent brightness, which gives the particles of one
    // burst some variety without a second set of colours.
    particles.colourB = fadeOf(burst, 0.86f);
    particles.glows = burst.glow;
    particles.gravity = burst.gravity;
    particles.drag = burst.drag;
    particles.endSize = burst.grows;
    particles.bounce = burst.bounce;
    particles.stretch = burst.stretch;
    particles.delay = burst.delay;
    return particles;
}

/// `k` is 0.9 for a rocket or a mine, 1.3 for a car, 1.8 for a tanker: a car that drives over a mine must not hide it.
void buildExplosion(SceneObject& root, float k, const Fire& fire = earthly) {
    // Scales a count more gently than k itself and cuts off the fraction. For 26 blocks, k = 0.9
    // gives 26 * 0.84 = 21, k = 1.3 gives 26 * 1.08 = 28 and k = 1.8 gives 26 * 1.38 = 35. Size
    // and reach grow in step with k instead, so a large explosion gets bigger pieces rather than
    // far more of them.
    const auto many = [&](int count) { return static_cast<int>(static_cast<float>(count) * (0.3f + 0.6f * k)); };
    auto& flash = add(root, {.shape = Shape::ball,
                             .count = 1,
                             .life = 0.1f,
                             .speed = 0,
                             .size = 3.2f * k,
                             .first = white,
                             .half = white,
                             .last = fire.hot,
                             .glow = 1});
    // The light hangs on the flash alone, since that is a single ball; the other bursts add none.
    // It lasts 0.6 s although the ball is gone after 0.1 s, so it goes on shining over the blocks
    // of fire. Its reach is 8.1 units for k = 0.9 and 16.2 for k = 1.8.
    flash.light = {.colour = fire.light, .reach = 9 * k, .lasts = 0.6f};
    add(root, {.shape = Shape::block,
               .count = many(26),
               .life = {0.35f, 0.75f},
               .speed = {4 * k, 12 * k},
               .size = {0.4f * k, 0.95f * k},
               .first = fire.hot,
               .half = fire.half,
               .last = fire.burnt,
               .glow = 1,
               .drag = 5});
    // The smoke waits 0.1 s, exactly the life of the flash, so it doesn't cover it. It then rises,
    // swells to one and a half times its size and outlives the fire by about a second.
    add(root, {.shape = Shape::ball,
               .count = many(16),
               .life = {0.9f, 1.8f},
               .speed = {k, 4 * k},
               .size = {0.8f * k, 1.5f * k},
               .first = 0x8A6A50,
               .half = 0x8C847C,
               .last = 0xA8A19A,
               .glow = 0.2f,
               .gravity = -3.2f,
               .drag = 1.5f,
               .grows = 1.5f,
               .delay = 0.1f});
    add(root, {.shape = Shape::block,
               .count = many(12),
               .life = {0.3f, 0.7f},
               .speed = {12, 22},
               .size = 0.1f,
               .first = white,
               .half = fire.hot,
               .last = fire.half,
               .glow = 1,
               .gravity = 9,
               .stretch = 0.03f});
    // Dark scraps of metal. Just their number follows k; size and speed stay the same, as a scrap
    // of a tanker is no bigger than one of a car. The narrower spread of 50 throws them higher,
    // and they fall fast and bounce.
    add(root,
        {.shape = Shape::plate,
         .count = many(8),
         .life = {1.4f, 2.4f},
         .speed = {6, 13},
         .size = {0.3f, 0.8f},
         .first = 0x3A3D44,
         .half = 0x3A3D44,
         .last = 0x2B2D33,
         .gravity = 20,
         .bounce = 0.35f},
        50);
}

/// Hides that a wreck is taken away.
void buildLastSmoke(SceneObject& root) {
    auto& smoke = add(root, {.shape = Shape::ball,
                             .count = 22,
                             .life = {0.5f, 1.1f},
                             .speed = {2, 7},
                             .size = {1.2f, 2},
                             .first = 0x5A5652,
                             .half = 0x7C756E,
                             .last = 0xA8A19A,
                             .glow = 0.1f,
                             .gravity = -2,
                             .drag = 4,
                             .grows = 0.3f});
    smoke.area = {2.6f, 2.6f, 0.8f};  // all of the car at once, whichever way it stands
    // The longest puff lives 1.1 s, so none is cut off.
    root.destroyAfter(1.2f);
}

/// A tongue of fire out of a cannon, and the smoke that it leaves.
void buildMuzzleFire(SceneObject& root) {
    // The spread of 12 keeps the fire a narrow tongue, while the smoke behind it gets 30 and
    // slower particles.
    auto& fire = add(root,
                     {.shape = Shape::block,
                      .count = 14,
                      .life = {0.1f, 0.25f},
                      .speed = {5, 16},
                      .size = {0.25f, 0.55f},
                      .first = white,
                      .half = earthly.half,
                      .last = earthly.burnt,
                      .glow = 1,
                      .drag = 3},
                     12);
    fire.light = {.colour = earthly.light, .reach = 5, .lasts = 0.15f};
    auto& smoke = add(root,
                      {.shape = Shape::ball,
                       .count = 8,
                       .life = {0.5f, 1},
                       .speed = {1, 5},
                       .size = {0.4f, 0.7f},
                       .first = puff[0],
                       .half = puff[1],
                       .last = puff[2],
                       .glow = 0.15f,
                       .gravity = -1.5f,
                       .drag = 3,
                       .grows = 1.6f},
                      30);
    // add() has placed both emitters above the root and pointed them up. Here they go back to the
    // root's own place and direction, so whoever spawns the effect aims it by turning the root.
    for (ParticleSystem* ahead : {&fire, &smoke}) ahead->object().setLocal(vec3(0), rotationOf(0, 0));
}

/// Metal on metal, or on a wall.
void buildSparks(SceneObject& root) {
    auto& sparks = add(root, {.shape = Shape::block,
                              .count = 12,
                              .life = {0.2f, 0.45f},
                              .speed = {7, 15},
                              .size = 0.09f,
                              .first = spark[0],
                              .half = spark[1],
                              .last = spark[2],
                              .glow = 1,
                              .gravity = 14,
                              .stretch = 0.035f});
    // One light for the whole effect, on the streaks; the flash and the dust below bring none.
    sparks.light = {.colour = {1, 0.82f, 0.5f}, .reach = 2.5f, .lasts = 0.1f};
    add(root, {.shape = Shape::ball,
               .count = 1,
               .life = 0.08f,
               .speed = 0,
               .size = 0.7f,
               .first = white,
               .half = white,
               .last = 0xFFD060,
               .glow = 1});
    add(root, {.shape = Shape::ball,
               .count = 4,
               .life = {0.4f, 0.8f},
               .speed = {0.8f, 2},
               .size = {0.25f, 0.45f},
               .first = puff[0],
               .half = puff[1],
               .last = puff[2],
               .glow = 0.15f,
               .gravity = -1,
               .drag = 2,
               .grows = 1.8f});
    // The dust lasts longest, at most 0.8 s.
    root.destroyAfter(1);
}

/// Plates of white, which take the paint of the car, and its glass.
void buildDebris(SceneObject& root) {
    // This replaces the tag "particles" that add() gave with "color", which marks the plates as
    // something to be painted. They are near white so that the paint comes out true. The glass
    // below keeps the tag from add() and with it its own blue.
    add(root,
        {.shape = Shape::plate,
         .count = 8,
         .life = {1.6f, 2.6f},
         .speed = {4, 9},
         .size = {0.3f, 0.7f},
         .first = 0xFFFFFF,
         .half = 0xFFFFFF,
         .last = 0xD0D0D0,
         .gravity = 20,
         .bounce = 0.35f},
        60)
        .object()
        .setTag("color");
    add(root,
        {.shape = Shape::block,
         .count = 6,
         .life = {1.2f, 2},
         .speed = {4, 9},
         .size = {0.08f, 0.16f},
         .first = 0xBFE6F2,
         .half = 0x9FD0E0,
         .last = 0x9FD0E0,
         .glow = 0.2f,
         .gravity = 20,
         .bounce = 0.3f},
        60);
    root.destroyAfter(3);
}

Model heart() {
    ModelBuilder m;
    for (float side : {-0.22f, 0.22f}) m.box(content::white, {side, 0.1f, 0}, {0.44f, 0.34f, 0.24f}).taper(0.6f, 1);
    m.box(content::white, {0, -0.4f, 0}, {0.12f, 0.5f, 0.24f}).taper(7.3f, 1);
    return m.build();
}

/// Red chips, and a heart that rises; who spawns it places that one, so that it faces the camera.
void buildLostHeart(SceneObject& root) {
    constexpr uint32_t red = 0xFF3B3B;
    add(root, {.shape = Shape::block,
               .count = 12,
               .life = {0.35f, 0.6f},
               .speed = {2, 5},
               .size = {0.12f, 0.24f},
               .first = white,
               .half = red,
               .last = 0xB0202A,
               .glow = 1,
               .gravity = 12});
    auto& rising = root.add<ParticleSystem>();
    // Just the mesh of the first part is taken, so anything that heart() put into a further named
    // part would not show.
    rising.mesh = root.engine().stage.model("effects/heart", heart)->parts[0].mesh;
    // With rate 0 no stream of hearts comes out by itself.
    rising.rate = 0;
    rising.lifetime = 1;
    rising.size = 0.8f;
    rising.endSize = 0.5f;
    rising.gravity = -3;
    rising.glows = 1;
    rising.colourA = rising.colourB = {vec4(1, 0.2f, 0.2f, 1), vec4(1, 0.2f, 0.2f, 1)};
    root.destroyAfter(1.2f);
}

// A disc around the x axis with a cross on both faces, since a plain round disc would hardly show
// that it turns. Heights again give the underside, so starting at minus the radius centres the
// disc on the origin and it turns about its middle. The bars lie at 0.03 * 1.6 = 0.048, far enough
// out to stand proud of the chrome, which ends at 0.05.
Model hubcap() {
    ModelBuilder m;
    m.cylinder(darkMetal, {0, -0.3f, 0}, 0.3f, 0.05f, Axis::x, 10);
    for (float side : {0.03f, -0.03f}) {
        m.cylinder(chrome, {side, -0.25f, 0}, 0.25f, 0.04f, Axis::x, 10);
        m.box(content::white, {side * 1.6f, -0.07f, 0}, {0.03f, 0.14f, 0.4f});
        m.box(content::white, {side * 1.6f, -0.2f, 0}, {0.03f, 0.4f, 0.14f});
    }
    return m.build();
}

void buildHubcap(SceneObject& root) {
    const auto look = root.engine().stage.material("effects/hubcap", [] {
        return makeMaterial(makePalette({{chrome, glowing(rgb(0xE9EEF0), 0.25f)}}));
    });
    showModel(root, *root.engine().stage.model("effects/hubcap", hubcap), look);
    root.add<game::rollingHubcap>();
}

// One builder for two looks. A splash throws 34 drops at once, adds a thin stream and lets them
// fall; bubbles come in a steady stream without a burst and drift upwards. It sets no end for the
// root, so whoever spawns it has to stop or remove it.
void buildWater(SceneObject& root, bool isSplash) {
    auto& drops = root.add<ParticleSystem>();
    root.setRotation(rotationOf(-90, 0));
    drops.shape = Shape::ball;
    drops.colourA = {vec4(1), vec4(0.85f, 0.93f, 0.96f, 1), vec4(0.55f, 0.8f, 0.88f, 0)};
    drops.colourB = {vec4(1), vec4(0.9f, 0.97f, 1, 1), vec4(0.7f, 0.87f, 0.93f, 0)};
    drops.glows = 0.15f;
    drops.speed = isSplash ? Spread(3, 8) : Spread(0.3f, 1);
    drops.size = isSplash ? Spread(0.14f, 0.5f) : Spread(0.1f, 0.3f);
    drops.lifetime = {0.5f, 0.9f};
    drops.endSize = 1;
    drops.gravity = isSplash ? 17 : -0.5f;
    drops.spread = isSplash ? 35 : 50;
    // After the turn by -90 the second side lies along the ground, so water comes up over a patch
    // 1.4 wide and 2.6 long.
    drops.area = {1.4f, 2.6f, 0};
    drops.rate = isSplash ? 10 : 25;
    drops.burst = isSplash ? 34 : 0;
}

}  // namespace

// A builder receives nothing but the root, so lambdas fix the size, the fire or the kind of water
// where one function serves several names. Another name with this prefix, "effects/toxicSplash",
// is registered with the event things.
void addEffects(Engine& engine) {
    Resources& resources = engine.resources;
    resources.add("effects/smallExplosion", [](SceneObject& root) { buildExplosion(root, 0.9f); });
    resources.add("effects/alienExplosion", [](SceneObject& root) { buildExplosion(root, 0.9f, alien); });
    resources.add("effects/explosion", [](SceneObject& root) { buildExplosion(root, 1.3f); });
    resources.add("effects/largeExplosion", [](SceneObject& root) { buildExplosion(root, 1.8f); });
    resources.add("effects/lastSmoke", buildLastSmoke);
    resources.add("effects/muzzleFire", buildMuzzleFire);
    resources.add("effects/sparks", buildSparks);
    resources.add("effects/debris", buildDebris);
    resources.add("effects/hubcap", buildHubcap);
    resources.add("effects/lostHeart", buildLostHeart);
    resources.add("effects/splash", [](SceneObject& root) { buildWater(root, true); });
    resources.add("effects/bubbles", [](SceneObject& root) { buildWater(root, false); });
}

}  // namespace content
