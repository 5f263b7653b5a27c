/*
 * Registers a crate, its splinters and the power-ups as named builders, and later fills a scene
 * with what delivers them and points at them. addPickups has to run first, because addCarePackages
 * loads by the names it registered. From there pickupManager holds the pieces together: prefabs,
 * tier colours, arrow, helicopter and sign, the last two inactive at first. The number of a kind
 * ties them: it is the place in icons and itemPrefab, the itemID of the trigger and, halved, the
 * place in tiers.
 */
#include "content/air/carePackage.h"

#include <string>

#include "content/air/aircraft.h"
#include "content/air/aircraftModels.h"
#include "content/models/palette.h"
#include "content/things.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"
#include "progression/pickupManager.h"
#include "progression/pickups/careHeliBehaviour.h"
#include "progression/pickups/kratjeCollission.h"
#include "progression/pickups/pickupItemTrigger.h"
#include "ui/pijlScriptItem.h"

namespace content {

using namespace platform;

namespace {

// Read at kind / 2, so kinds 6 and 7 take the last colour, and a ninth kind would read past the
// end.
constexpr uint32_t tiers[] = {0x5FD068, 0x41A5F5, 0xB068F0, 0xFFB52E};  // by two kinds each, from common to rare

// Each name serves twice: "heart" finds the sprite "icon.item.heart" and names the prefab
// "pickups/heart". Moving a name changes which itemID it has.
constexpr const char* icons[game::pickupManager::itemKinds] = {"heart",  "armour",  "engine",  "speed",
                                                               "gloves", "bullBar", "jetpack", "rocket"};

// A box is placed by the middle of its underside, so -0.55 below a height of 1.1 centres the crate
// on its origin, to match the collider of 1.1.
Model crate() {
    ModelBuilder m;
    m.box(wood, {0, -0.55f, 0}, vec3(1.1f)).bevel(0.04f);
    for (float z : {-0.36f, 0.0f, 0.36f}) m.box(darkWood, {0, -0.57f, z}, {1.14f, 1.14f, 0.12f});
    m.box(yellow, {0, -0.58f, 0}, {0.3f, 1.17f, 1.17f});
    return m.build();
}

Model itemCube() {
    ModelBuilder m;
    m.box(paint, {0, -0.6f, 0}, vec3(1.2f)).bevel(0.14f);
    return m.build();
}

/// What is in it shows on the sides that the camera sees.
Model itemFace() {
    // The panels stand at 0.605, just clear of the cube's sides at 0.6; in the same plane the two
    // would flicker through each other.
    ModelBuilder m;
    constexpr float size = 0.96f, out = 0.605f;
    m.panel({0, -size / 2, out}, {size, size});
    // Its middle is at height 0.605, and turning it about that lays it flat on the top of the
    // cube.
    m.panel({0, out - size / 2, 0}, {size, size}).turn(0, -90);
    return m.build();
}

Model mark() {
    ModelBuilder m;
    m.box(lightRed, {0, 0.42f, 0}, {0.3f, 0.8f, 0.2f}).taper(1.5f, 1);
    m.box(lightRed, {0, 0, 0}, {0.3f, 0.28f, 0.2f});
    return m.build();
}

void buildCrate(SceneObject& root) {
    showModel(root, *root.engine().stage.model("pickups/crate", crate), makeMaterial(makePalette()));
    root.add<RigidBody>(2000.0f, 0.0f, 0.5f);
    root.add<BoxCollider>(vec3(1.1f));
    // Loaded while a crate is being built, so the splinters have to be registered by then.
    root.add<game::kratjeCollission>().particlesKratje = root.engine().resources.load("effects/splinters");
}

void buildSplinters(SceneObject& root) {
    root.setRotation(rotationOf(-90, 0));
    auto& splinters = root.add<ParticleSystem>();
    splinters.looping = false;
    // With no steady stream and no loop, the burst of 26 is the whole effect.
    splinters.rate = 0;
    splinters.burst = 26;
    splinters.lifetime = {0.6f, 1.2f};
    splinters.speed = {3, 8};
    splinters.size = {0.12f, 0.4f};
    splinters.spread = 80;
    splinters.gravity = 16;
    splinters.endSize = 0.7f;
    splinters.colourA = {vec4(0.69f, 0.51f, 0.35f, 1), vec4(0.6f, 0.45f, 0.3f, 1)};
    splinters.colourB = {vec4(0.48f, 0.34f, 0.25f, 1), vec4(0.42f, 0.3f, 0.2f, 1)};
}

void buildItem(SceneObject& root, int kind) {
    Engine& engine = root.engine();
    root.setRotation(yawRotation(135));  // one side faces the camera
    auto& body = root.add<RigidBody>(50.0f);
    // Free to move but not to turn, so that the sides with the icon keep facing the camera.
    body.setFreedom(vec3(1), vec3(0));
    root.add<SphereCollider>(0.6f);
    root.setLayer(game::ignore);
    SceneObject& cube = root.scene().make("cube", &root);
    showModel(cube, *engine.stage.model("pickups/item", itemCube),
              makeMaterial(makePalette({{paint, glowing(rgb(tiers[kind / 2]), 0.35f)}})));
    SceneObject& face = root.scene().make("face", &root);
    // Every item gets a material of its own here, since its icon is the texture. If no sprite has
    // that name, the texture stays unset.
    auto look = makeMaterial(nullptr);
    if (const auto icon = engine.interface.sprites.find("icon.item." + std::string(icons[kind])))
        look->texture = icon->texture;
    look->surface = Surface::transparent;
    look->lit = false;
    showModel(face, *engine.stage.model("pickups/itemFace", itemFace), look);
    SceneObject& reach = root.scene().make("reach", &root);
    // Twice the radius of the solid sphere, so that somebody is noticed before he bumps into the
    // item.
    reach.add<SphereCollider>(1.2f, vec3(0), Collider::Role::trigger);
    reach.add<game::pickupItemTrigger>().itemID = kind;
}

/// Yellow as a parcel van, with the hatch below.
SceneObject& addHelicopter(Scene& scene, game::pijlScriptItem& arrow) {
    Engine& engine = scene.engine();
    SceneObject& root = scene.makeTagged("helicopter");
    auto& body = root.add<RigidBody>(2000.0f, 0.8f, 2.0f);
    body.setInertia(vec3(800));
    // Covers the cabin, from z -1.1 to 1.9, and leaves out the tail and the rotors.
    root.add<BoxCollider>(vec3(1.5f, 1.7f, 3), vec3(0, -0.4f, 0.4f));

    SceneObject& model = scene.make("model", &root);
    // The model has its ground at height 0, while the origin of an aircraft is higher up; this
    // brings the skids to where aircraftStands promises them.
    model.setLocalPosition({0, -aircraftStands, 0});
    showModel(
        model, *engine.stage.model("aircraft/supply", supplyHeli),
        makeMaterial(makePalette({{paint, rgb(0xFFC93C)}, {paintSecond, rgb(0x8A5F42)}, {stripe, rgb(0xFFF3DC)}})));
    addRotors(root, "heliSound");
    auto& pilot = root.add<game::careHeliBehaviour>();
    pilot.motorForce = 15000;
    pilot.kratjePrefab = engine.resources.load("pickups/crate");
    // Both names are given in supplyHeli, and have to change there and here together.
    pilot.kratjeTransformTarget = model.findTagged("cratePosition");
    pilot.luikPivot = model.findTagged("luik");
    pilot.arrowPickupItem = arrow;
    return root;
}

game::pijlScriptItem& addItemArrow(Scene& scene) {
    auto& arrow = scene.make("itemArrow").add<game::pijlScriptItem>();
    arrow.pijlObj = makePointer(arrow.object());
    // Looked up once, so the camera must be in the scene before the care packages are added.
    arrow.mainCamera = scene.find<Camera>("MainCamera");
    SceneObject& ring = scene.make("itemRing");
    ModelBuilder m;
    // Sixteen dashes, 22.5 degrees apart, close the circle of radius 0.5. They lie about 0.2 apart
    // and are 0.14 long, which leaves the gaps.
    for (int i = 0; i < 16; ++i)
        m.place(vec3(0), 22.5f * static_cast<float>(i), [&] { m.box(white, {0, 0, 0.5f}, {0.14f, 0.03f, 0.05f}); });
    showModel(ring, m.build(), makeMaterial(makePalette({{white, glowing(rgb(0xFFFFFF), 0.6f)}})));
    ring.get<MeshRenderer>()->castsShadow = false;
    ring.setActive(false);
    arrow.targetCircle = ring;
    return arrow;
}

}  // namespace

void addPickups(Engine& engine) {
    engine.resources.add("effects/splinters", buildSplinters);
    engine.resources.add("pickups/crate", buildCrate);
    // The lambda copies kind, because it may run long after the loop variable is gone.
    for (int kind = 0; kind < game::pickupManager::itemKinds; ++kind)
        engine.resources.add("pickups/" + std::string(icons[kind]), [=](SceneObject& root) { buildItem(root, kind); });
}

void addCarePackages(Scene& scene) {
    auto& pickups = scene.makeTagged("pickupManager").add<game::pickupManager>();
    for (size_t i = 0; i < pickups.rarity.size(); ++i) {
        const Colour colour = rgb(tiers[i]);
        // Brings bytes to the range 0 to 1: a red of 0x5F is 95, and becomes 0.37. The 255 makes
        // the colour opaque.
        pickups.rarity[i] = vec4(colour.red, colour.green, colour.blue, 255) / 255.0f;
    }
    for (size_t i = 0; i < pickups.itemPrefab.size(); ++i)
        pickups.itemPrefab[i] = scene.engine().resources.load("pickups/" + std::string(icons[i]));
    // The arrow comes first, because the pilot of the helicopter is handed a reference to it.
    pickups.showArrow = addItemArrow(scene);
    SceneObject& helicopter = addHelicopter(scene, *pickups.showArrow);
    helicopter.setActive(false);
    pickups.careHelicopter = helicopter;

    SceneObject& sign = scene.make("attention");
    showModel(sign, mark(), makeMaterial(makePalette()));
    sign.setActive(false);
    pickups.uitroepteken = sign;
}

}  // namespace content
