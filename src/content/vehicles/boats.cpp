/*
 * Draws four boats and registers each as a drivable vehicle. The draw functions describe a boat
 * with its bow at +z, and boat() turns the result, so everything placed afterwards finds the stern
 * at +z. buildBoat joins a drawing to its colours and health, adds body, colliders and door
 * points, and calls addHull for floating, foam and engine sound. The model has to be shown before
 * addHull, which looks for the float markers below the root.
 */
#include "content/vehicles/boats.h"

#include "content/models/palette.h"
#include "content/sounds/soundScene.h"
#include "content/vehicles/boatKit.h"
#include "content/vehicles/vehicleBody.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "vehicles/boatHull.h"
#include "vehicles/boatInput.h"
#include "vehicles/healthManager.h"

namespace content {

using namespace platform;

namespace {

/// Long, low and loud.
Model speedboat() {
    // Arguments are length, width and deck height above the waterline; heights inside are counted
    // from b.deck, so the fittings follow when the deck moves.
    return boat(5.6f, 2, 0.5f, [](BoatKit& b) {
        b.hull(stripe);
        for (float x : {-0.22f, 0.22f}) b.box(stripe, {x, b.deck + 0.02f, 1.2f}, {0.2f, 0.07f, 1.3f});
        b.box(glass, {0, b.deck, 0.35f}, {1.3f, 0.42f, 0.06f}).lean(0, -0.24f);
        for (float z : {-0.5f, -1.4f})
            for (float x : {-0.36f, 0.36f}) b.box(white, {x, b.deck, z}, {0.46f, 0.42f, 0.46f}).bevel(0.06f);
        b.engines({-0.42f, 0.42f});
    });
}

/// A cruiser with a bridge on top of its cabin.
Model motorYacht() {
    return boat(7.6f, 2.6f, 0.8f, [](BoatKit& b) {
        b.hull(stripe);
        b.cabin(0.3f, 3.2f, 1, paint);
        b.box(paint, {0, b.deck + 1, -0.1f}, {1.5f, 0.5f, 1.5f}).taper(0.9f, 0.85f).bevel(0.05f);
        b.box(glass, {0, b.deck + 1.15f, 0.5f}, {1.4f, 0.45f, 0.06f}).lean(0, -0.15f);
        b.box(wood, {0, b.deck + 0.05f, -2.4f}, {1.9f, 0.06f, 1.5f});
        for (float x : {-0.5f, 0.5f}) b.box(cloth, {x, b.deck + 0.1f, -2.5f}, {0.5f, 0.22f, 1});
        b.cylinder(white, {0, b.deck + 1.5f, -0.6f}, 0.04f, 0.8f, Axis::y, 5);
        b.box(stripe, {0, b.deck + 2.1f, -0.8f}, {0.04f, 0.28f, 0.45f});
    });
}

// Both sails are flat triangles along the middle of the boat, given as pairs of z and height.
Model sailingBoat() {
    return boat(6.2f, 2.1f, 0.6f, [](BoatKit& b) {
        // Mast, boom and sails are all measured from these two, so moving the mast takes the
        // rigging along.
        constexpr float mast = 0.5f, top = 5.6f;  // z and height
        b.hull(stripe);
        b.cabin(0.5f, 1.8f, 0.5f, paint);
        b.cylinder(white, {0, b.deck, mast}, 0.07f, top - b.deck, Axis::y, 6);
        b.box(wood, {0, b.deck + 0.9f, mast - 1.25f}, {0.1f, 0.1f, 2.5f});
        // The sail's foot is at deck + 1.05, just above the boom, whose top is at deck + 1.
        b.profile(cloth, {{mast - 0.1f, top - 0.2f}, {mast - 0.1f, b.deck + 1.05f}, {mast - 2.4f, b.deck + 1.05f}},
                  0.06f);
        b.profile(stripe, {{mast + 0.15f, top - 1.2f}, {mast + 0.15f, b.deck + 0.8f}, {2.7f, b.deck + 0.4f}}, 0.05f);
        b.box(wood, {0, b.deck + 0.1f, -1.8f}, {1.5f, 0.2f, 0.3f});
        b.engines({0});
    });
}

/// A fishing boat with its wheelhouse and a catch on board.
Model fishingBoat() {
    return boat(5.4f, 2.2f, 0.65f, [](BoatKit& b) {
        b.hull(stripe);
        b.cabin(0.9f, 1.2f, 1.3f, white);
        b.box(stripe, {0, b.deck + 1.3f, 0.9f}, {1.4f, 0.1f, 1.4f});
        for (vec2 at : {vec2(-0.45f, -0.7f), {0.4f, -0.5f}, {-0.3f, -1.6f}})
            b.box(at.y < -1 ? orange : lightBlue, {at.x, b.deck + 0.05f, at.y}, {0.6f, 0.35f, 0.6f});
        b.cylinder(trim, {0, b.deck, -0.1f}, 0.05f, 2, Axis::y, 5);
        b.box(trim, {0, b.deck + 1.9f, -0.9f}, {0.06f, 0.06f, 1.7f}).turn(0, 12);
        b.engines({0});
    });
}

// What tells one boat from another; band fills the stripe slot, which each drawing uses for its
// hull line and trimmings.
struct BoatLook {
    Model (*draw)();
    uint32_t body, second, band;
    int health;
};
// The position is the number in the resource name, so {motorYacht, ...} is "boats/1". Reordering
// rows changes which boat a name gives.
constexpr BoatLook looks[] = {
    {speedboat, 0xF6F1E4, 0xD9483B, 0xE5392E, 1400},
    {motorYacht, 0xFAF7EF, 0x24427A, 0x2F62B8, 2400},
    {sailingBoat, 0xF4EEDF, 0x2C7A6B, 0xF2A531, 1400},
    {fishingBoat, 0x3C8FC2, 0xF4EEDF, 0xF2C94C, 1800},
};

/// Foam that stays behind on the water.
ParticleSystem& addWake(SceneObject& root, const vec3& at, Spread size) {
    SceneObject& wake = root.scene().make("wake", &root);
    // Turned by -90 degrees so that the foam sprays up from the water.
    wake.setLocal(at, rotationOf(-90, 0));
    auto& foamBits = wake.add<ParticleSystem>();
    // Nothing is emitted at first; the hull, which receives the system in waterParticles, is where
    // the foam is controlled.
    foamBits.rate = 0;
    foamBits.lifetime = {0.6f, 1.3f};
    foamBits.speed = {0.6f, 1.8f};
    foamBits.size = size;
    foamBits.spread = 60;
    foamBits.area = {0.5f, 0.4f, 0};
    foamBits.gravity = 4;
    foamBits.most = 500;
    foamBits.colourA = {vec4(1), vec4(0.75f, 0.9f, 0.95f, 1)};
    foamBits.colourB = {vec4(0.85f, 0.95f, 1, 1), vec4(0.65f, 0.84f, 0.92f, 1)};
    return foamBits;
}

}  // namespace

// Makes an object float and leave foam; space is its hull box in the root's own coordinates.
void addHull(SceneObject& root, const Bounds& space) {
    const vec3 size = space.size();
    constexpr float side = 3;  // as high as a cabin, and as deep: nobody slides over another's deck, however they rock
    // The fender keeps the hull's length and width but is 3 high. Around buildBoat's hull, centred
    // at 0.3, it reaches from -1.2 to 1.8.
    root.add<BoxCollider>(vec3(size.x, side, size.z), space.centre(), Collider::Role::fender);
    auto& hull = root.add<game::boatHull>();
    const std::vector<SceneObject*> floats = root.allTagged("float");
    // Stops at the shorter of the two lists. The order of the markers is kept, because the engines
    // push at the first two, those at the stern.
    for (size_t i = 0; i < floats.size() && i < hull.floatPositions.size(); ++i) hull.floatPositions[i] = floats[i];
    const float stern = size.z / 2;
    // Two large wakes leave the stern, 0.8 apart whatever the width. The next two are finer and
    // lie ahead of the middle, spaced by the hull's width.
    for (float x : {-0.4f, 0.4f}) hull.waterParticles.push_back(addWake(root, {x, 0, stern}, {0.25f, 0.6f}));
    for (float x : {-0.4f, 0.4f})
        hull.waterParticles.push_back(addWake(root, {x * size.x, 0, -0.3f * stern}, {0.15f, 0.35f}));
    hull.engineSound = addSource(root, "boatSound", 0.5f);
    hull.engineSound->playOnEnable = true;
}

namespace {

// number indexes looks and names both model and material, so boats of one kind ask the stage for
// the same ones.
void buildBoat(SceneObject& root, int number) {
    constexpr float mass = 8000;
    const BoatLook& look = looks[number];
    Stage& stage = root.engine().stage;
    const std::string name = "boats/" + std::to_string(number);
    const Model& shape = *stage.model(name, look.draw);
    const VehicleBody body = bodyOf(shape);
    Bounds hull = body.box;
    // Replaces the drawing's height by a slab 1 high around the waterline; all boxes below are
    // derived from it.
    hull.min.y = -0.2f, hull.max.y = 0.8f;  // it bumps with its hull, not with its mast
    const vec3 size = hull.size(), middle = hull.centre();

    root.setTag("yacht");
    root.setLayer(game::autos);
    root.add<RigidBody>(mass, 1.0f, 3.0f);
    root.add<BoxCollider>(size, middle);
    root.add<game::healthManager>().maxHealth = look.health;

    SceneObject& model = root.scene().make("model", &root);
    showModel(model, shape, stage.material(name, [&] {
        return makeMaterial(
            makePalette({{paint, rgb(look.body)}, {paintSecond, rgb(look.second)}, {stripe, rgb(look.band)}}));
    }));
    // A second box of the same size hangs below the model under its own tag, apart from the one on
    // the root that belongs to the rigid body.
    SceneObject& deck = root.scene().makeTagged("vehicleCollider", &model);
    deck.add<BoxCollider>(size, middle);

    addHull(root, hull);
    root.add<game::boatInput>().regionSteerAngle = {25, 0, 35};

    // Swimmers get in, and whoever stands on the jetty, right beside the hull, however wide that is.
    for (float x : {-1.0f, 1.0f}) {
        SceneObject& place = root.scene().makeTagged(x < 0 ? "leftDoorPoint" : "rightDoorPoint", &root);
        // 0.45 outside the hull: a boat 2 wide has its door points 1.45 from the middle.
        place.setLocal({middle.x + x * (size.x / 2 + 0.45f), 0, 0}, noRotation);
    }
    SceneObject& entry = root.scene().makeTagged("selectCollider", &root);
    entry.setLayer(game::carSelect);
    // Reaches 1.5 beyond the hull on each side, which takes in both door points, and from 1.5
    // below the waterline to 2.5 above it.
    entry.add<BoxCollider>(vec3(size.x + 3, 4, size.z + 3), vec3(0, 0.5f, 0), Collider::Role::trigger);
}

}  // namespace

// Registers one builder for each row of looks, so a new row needs no change here.
void addBoats(Engine& engine) {
    for (int number = 0; number < static_cast<int>(std::size(looks)); ++number)
        engine.resources.add("boats/" + std::to_string(number),
                             [number](SceneObject& root) { buildBoat(root, number); });
}

}  // namespace content
