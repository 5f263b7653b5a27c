/*
 * Draws small objects of a run and registers coin, trash and storm cloud under resource names.
 * Each registered builder receives a root object and gives it a model and material; the two
 * pickups also get a trigger sphere and the game component that goes with it. Models are drawn in
 * palette slots, so one shape can take several colourings. The pointer is not registered but made
 * directly below its owner.
 */
#include "content/things.h"

#include "content/models/palette.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "progression/moneyTrigger.h"
#include "progression/pickups/trashTrigger.h"

namespace content {

using namespace platform;

namespace {

// Parts are placed by their lowest point, so radius 0.45 at height -0.45 centres on the origin.
// Each inner part is 0.04 thicker than the one around it and stands out on both faces.
Model coin() {
    ModelBuilder m;
    m.cylinder(gold, {0, -0.45f, 0}, 0.45f, 0.14f, Axis::z, 12).ends(gold);
    m.cylinder(accent, {0, -0.34f, 0}, 0.34f, 0.18f, Axis::z, 12);
    m.box(gold, {0, -0.18f, 0}, {0.12f, 0.36f, 0.22f});
    return m.build();
}

/// Bags and a crate, as a garbage man finds them.
Model trash() {
    ModelBuilder m;
    m.ball(darkGrey, {-0.5f, -0.7f, 0.1f}, {1.1f, 1.1f, 1}, 7);
    m.ball(green, {0.45f, -0.7f, -0.35f}, {1, 1, 0.9f}, 7);
    m.ball(darkGrey, {0.1f, -0.7f, 0.6f}, {0.9f, 0.8f, 0.9f}, 7);
    m.box(yellow, {-0.5f, 0.36f, 0.1f}, {0.22f, 0.14f, 0.22f});
    m.box(yellow, {0.45f, 0.26f, -0.35f}, {0.2f, 0.14f, 0.2f});
    m.box(wood, {0.75f, -0.7f, 0.6f}, {0.7f, 0.5f, 0.6f});
    return m.build();
}

// The two greys are slots that the cloud's own palette in addThings recolours.
Model stormCloud() {
    ModelBuilder m;
    m.ball(darkGrey, {0, -0.5f, 0}, {3.4f, 1.5f, 2.4f}, 8);
    m.ball(grey, {-1.5f, -0.4f, 0.3f}, {2.2f, 1.2f, 1.9f}, 7);
    m.ball(grey, {1.5f, -0.45f, -0.2f}, {2.5f, 1.3f, 2}, 7);
    m.ball(darkGrey, {0.5f, 0, 0.5f}, {2, 1.4f, 1.8f}, 7);
    return m.build();
}

// A coin starts with the first, common look; the model has no colour of its own, so another look
// needs just another texture.
void buildCoin(SceneObject& root) {
    showModel(root, *root.engine().stage.model("pickups/coin", coin), makeMaterial(coinLooks()[0]));
    constexpr float reach = 2.6f;  // units: at full speed nobody aims better than half a lane
    root.add<SphereCollider>(reach, vec3(0), Collider::Role::trigger);
    root.add<game::moneyTrigger>();
}

void buildTrash(SceneObject& root) {
    showModel(root, *root.engine().stage.model("pickups/trash", trash), makeMaterial(makePalette()));
    root.add<SphereCollider>(1.2f, vec3(0), Collider::Role::trigger);
    root.add<game::trashTrigger>();
}

}  // namespace

// The index is the rarity. Replacing gold and accent is enough, since the coin uses no other
// slots.
std::array<std::shared_ptr<Texture>, 4> coinLooks() {
    auto look = [](uint32_t rim, uint32_t face) {
        return makePalette({{gold, glowing(rgb(rim), 0.15f)}, {accent, glowing(rgb(face), 0.15f)}});
    };
    return {look(0xE0A52E, 0xF9D35A), look(0x2F78C4, 0x7CC0F2), look(0x7A3FB0, 0xC58AF0), look(0xD2541E, 0xFFB04A)};
}

// The arrow points along +z and stays hidden until the caller activates the returned object.
SceneObject& makePointer(SceneObject& owner) {
    SceneObject& visible = owner.scene().make("arrow", &owner);
    ModelBuilder m;
    m.box(white, {0, -0.1f, -0.5f}, {0.5f, 0.2f, 1});
    // The profile is drawn upright and turned to lie flat, with its tip at z 0.9.
    m.profile(white, {{0, -0.7f}, {0.9f, 0}, {0, 0.7f}}, 0.2f).turn(0, 0, 90);
    auto look = makeMaterial(makePalette({{white, glowing(rgb(0xFFFFFF), 0.85f)}}));  // bright in any shadow
    // The palette is white so that this tint alone decides the colour.
    look->colour = {1, 0.78f, 0.24f, 1};
    look->inFront = true;  // houses would hide the way
    showModel(visible, m.build(), look);
    visible.setActive(false);
    return visible;
}

void addThings(Engine& engine) {
    engine.resources.add("pickups/coin", buildCoin);
    engine.resources.add("pickups/trash", buildTrash);
    // The cloud is scenery here: it gets neither collider nor trigger.
    engine.resources.add("effects/stormCloud", [](SceneObject& root) {
        showModel(root, *root.engine().stage.model("effects/stormCloud", stormCloud),
                  makeMaterial(makePalette({{darkGrey, rgb(0x2B2E3D)}, {grey, rgb(0x41465A)}})));
    });
}

}  // namespace content
