#include "content/collection/selectionThings.h"

#include "content/models/palette.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"

namespace content {

using namespace platform;

namespace {

/// A die 1 unit long; opposite faces add up to seven.
Model drawDice() {
    constexpr float out = 0.5f, away = 0.23f, pip = 0.095f;
    ModelBuilder m;
    m.box(white, {0, 0, 0}, vec3(1)).bevel(0.1f);
    const auto face = [&](int number, vec3 normal, vec3 right, vec3 up) {
        const Axis axis = normal.x != 0 ? Axis::x : normal.y != 0 ? Axis::y : Axis::z;
        constexpr float thick = 0.006f;  // half of it sunk in: seen from the side, it would stick out
        const auto dot = [&](float x, float y) {
            const vec3 at = normal * out + right * (x * away) + up * (y * away) + vec3(0, out, 0);
            const float below = axis == Axis::y ? thick / 2 : pip;
            m.cylinder(number == 1 ? red : black, at - vec3(0, below, 0), pip, thick, axis, 10);
        };
        if (number % 2) dot(0, 0);
        if (number > 1) dot(-1, -1), dot(1, 1);
        if (number > 3) dot(-1, 1), dot(1, -1);
        if (number == 6) dot(-1, 0), dot(1, 0);
    };
    const vec3 x(1, 0, 0), y(0, 1, 0), z(0, 0, 1);
    face(1, y, x, z), face(6, -y, x, z);
    face(2, z, x, y), face(5, -z, x, y);
    face(3, x, z, y), face(4, -x, z, y);
    return m.build();
}

/// The stand under what was chosen, 2 units across; its rim takes the colour of the rarity.
Model drawPlate() {
    ModelBuilder m;
    m.cylinder(white, {0, -0.06f, 0}, 1, 0.06f, Axis::y, 32);
    m.cylinder(lightGrey, {0, -0.055f, 0}, 0.72f, 0.06f, Axis::y, 24);  // the shade of what stands there
    m.part("color", [&] { m.cylinder(white, {0, -0.16f, 0}, 1.1f, 0.1f, Axis::y, 32); });
    return m.build();
}

/// Rings of light behind what is selected: shades of one colour, which the rules give it. Smooth light would be
/// transparent, and cost more than all models together where there is no graphics card.
Model drawHalo() {
    ModelBuilder m;
    for (const auto& [slot, radius] : {std::pair{white, 1.35f}, {lightGrey, 1.95f}, {grey, 2.65f}})
        m.cylinder(slot, {0, -radius, radius}, radius, 0.1f, Axis::z, 40);
    return m.build();
}

void buildSparks(SceneObject& root) {
    auto& sparks = root.add<ParticleSystem>();
    sparks.looping = false;
    sparks.rate = 0;
    sparks.burst = 70;
    sparks.lifetime = {0.5f, 1.1f};
    sparks.speed = {2, 6};
    sparks.spread = 180;
    sparks.size = {0.08f, 0.22f};
    sparks.drag = 2;
    sparks.gravity = 3;
    sparks.glows = 1;
}

}  // namespace

void addSelectionThings(Engine& engine) {
    const auto add = [&](const char* path, Model (*draw)()) {
        engine.resources.add(path, [path, draw](SceneObject& root) {
            showModel(root, *root.engine().stage.model(path, draw), makeMaterial(makePalette()));
        });
    };
    add("collection/dice", drawDice);
    add("collection/plate", drawPlate);
    engine.resources.add("collection/halo", [](SceneObject& root) {
        showModel(root, *root.engine().stage.model("collection/halo", drawHalo),
                  makeMaterial(makePalette({{white, glowing(rgb(0xFFFFFF))},
                                            {lightGrey, glowing(rgb(0xE4E4E4))},
                                            {grey, glowing(rgb(0xCCCCCC))}})));
        root.get<MeshRenderer>()->castsShadow = false;
    });
    engine.resources.add("collection/sparks", buildSparks);
    engine.resources.add("collection/new", [](SceneObject& root) {
        addSprite(root, root.engine().interface.sprites.find("icon.new")->texture, vec2(0.7f)).facesCamera = true;
    });
}

}  // namespace content
