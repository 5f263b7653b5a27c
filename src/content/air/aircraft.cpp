/*
 * Builds the flyable aircraft and the parachutes and registers a builder for each under its
 * resource name. An aircraft starts with addHull, which gives it a body, model, colliders, floats
 * and a zone for getting in; rotors, a handler and its own numbers follow. That order matters,
 * because rotors, wheels and rocket points are found by the tags of the model's parts, and later
 * steps fetch components that earlier ones added.
 */
#include "content/air/aircraft.h"

#include <algorithm>

#include "content/air/aircraftModels.h"
#include "content/models/palette.h"
#include "content/sounds/soundScene.h"
#include "content/vehicles/vehicleBody.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "vehicles/air/heliShootTargetter.h"
#include "vehicles/air/helicopterHandler.h"
#include "vehicles/air/planeHandler.h"
#include "vehicles/air/propScript.h"
#include "vehicles/air/rotors.h"
#include "vehicles/air/targetMarkTrigger.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleBumber.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "vehicles/vehiclePhysics.h"

namespace content {

using namespace platform;

namespace {

/// A parked aircraft that one can get into. Its model stands on the ground when the root is at its usual height.
SceneObject& addHull(SceneObject& root, const char* name, Model (*draw)(), const char* look,
                     std::shared_ptr<Texture> (*colours)()) {
    root.setLayer(game::autos);
    auto& body = root.add<RigidBody>(2000, 0.5f, 3);
    body.setInertia(vec3(5000));
    // A kinematic body isn't moved by gravity or knocks, so a parked aircraft stays where it was
    // put. Forces have no effect on it until this is switched off.
    body.setKinematic(true);
    root.add<game::healthManager>();

    Engine& engine = root.engine();
    const Model& shape = *engine.stage.model(std::string("aircraft/") + name, draw);
    SceneObject& model = root.scene().make("model", &root);
    model.setLocalPosition({0, -aircraftStands, 0});
    showModel(model, shape, engine.stage.material(look, [&] { return makeMaterial(colours()); }));
    VehicleBody solid = bodyOf(shape);
    // Wings touch nothing, or nobody could get to the door below them.
    constexpr float widest = 0.85f;
    // A wing tip at x = 4 is pulled in to 0.85, while a narrower hull keeps its width. Box and
    // corners are clamped alike so that both describe the same solid.
    for (vec3* corner : {&solid.box.min, &solid.box.max}) corner->x = std::clamp(corner->x, -widest, widest);
    for (vec3& corner : solid.corners) corner.x = std::clamp(corner.x, -widest, widest);
    addBody(model, solid);
    // It stands on what the body leaves out: skids and wheels.
    const vec3 size(solid.box.size().x - 0.1f, solid.box.max.y, solid.box.size().z - 0.1f);
    // Height is measured from the model's ground, which lies aircraftStands below the root. Taking
    // that off half the height puts the underside of the box exactly on the ground, whatever the
    // model's size. Its sides end 0.05 inside the clamped hull.
    root.add<BoxCollider>(size, vec3(solid.box.centre().x, size.y / 2 - aircraftStands, solid.box.centre().z));

    auto& water = root.add<game::vehicleEnterWaterBehaviour>();
    water.splash = engine.resources.load("effects/splash");
    water.bubbles = engine.resources.load("effects/bubbles");
    for (const vec3& corner :
         {vec3(-0.8f, 0.2f, 1.2f), vec3(0.8f, 0.2f, 1.2f), vec3(-0.8f, 0.2f, -1.6f), vec3(0.8f, 0.2f, -1.6f)}) {
        SceneObject& afloat = root.scene().make("float", &model);
        afloat.setLocalPosition(corner);
        water.wheels.emplace_back(afloat);
        // Goes in step with wheels: each float needs its factor at the same index.
        water.weightFactor.push_back(0.04f);
    }

    SceneObject& entry = root.scene().makeTagged("selectCollider", &root);
    entry.setLayer(game::carSelect);
    // Reaches 1.5 to either side, well past the 0.85 of the solid hull, so somebody standing next
    // to it is inside the zone. As a trigger it stops nobody.
    entry.add<BoxCollider>(vec3(3, 2.5f, 5), model.localPosition() + vec3(0, 1, 0), Collider::Role::trigger);
    return model;
}

std::shared_ptr<Texture> civilColours() {
    return makePalette({{paint, rgb(0xF6F1E4)}, {paintSecond, rgb(0xF08A2C)}, {stripe, rgb(0xF08A2C)}});
}

std::shared_ptr<Texture> armyColours() {
    return makePalette({{paint, rgb(0x7A8548)}, {paintSecond, rgb(0xA8995E)}, {stripe, rgb(0xF2E8C4)}});
}

Model aimingMark() {
    ModelBuilder m;
    for (int i = 0; i < 4; ++i)
        m.place(vec3(0), 90.0f * static_cast<float>(i), [&] {
            // Drawn once and repeated at 0, 90, 180 and 270 degrees, so a change here shows on all
            // four sides.
            m.box(white, {0, 0, 1.1f}, {0.14f, 0.04f, 0.7f});
            m.box(white, {1.05f, 0, 1.05f}, {0.5f, 0.04f, 0.14f}).turn(45);
        });
    return m.build();
}

Model lockMark() {
    ModelBuilder m;
    for (int i = 0; i < 4; ++i)
        m.place(vec3(0), 90.0f * static_cast<float>(i), [&] {
            // The two bars meet near (1.85, 1.85) and form one corner. Turned four times they make
            // a square frame, open between -0.7 and 0.7 in the middle of each side.
            m.box(red, {1.3f, 0, 1.85f}, {1.2f, 0.05f, 0.18f});
            m.box(red, {1.85f, 0, 1.3f}, {0.18f, 0.05f, 1.2f});
        });
    return m.build();
}

SceneObject& addMark(SceneObject& root, Model (*draw)(), uint32_t colour) {
    SceneObject& mark = root.scene().make("mark", &root);
    // Both palette entries get the same colour, so a mark takes the colour passed in whether its
    // model was drawn in white or in red.
    showModel(mark, draw(),
              makeMaterial(makePalette({{white, glowing(rgb(colour), 0.8f)}, {red, glowing(rgb(colour), 0.8f)}})));
    return mark;
}

void addRockets(SceneObject& root) {
    auto& targetter = root.add<game::heliShootTargetter>();
    SceneObject& aim = root.scene().make("aim", &root);
    aim.setLocalPosition({0, -0.8f, 10});
    // The mark lies 0.8 below the root; raising the trigger by the same 0.8 centres it at the
    // root's height again.
    aim.add<CylinderCollider>(1.6f, 3.0f, vec3(0, 0.8f, 0), Collider::Role::trigger);
    targetter.targetMark = aim.add<game::targetMarkTrigger>();
    targetter.targetMark->visible = addMark(aim, aimingMark, 0xFFFFFF);
    targetter.targetMarkLocked = addMark(root, lockMark, 0xFF3B2E);
    targetter.apacheRocket = root.engine().resources.load("weapons/rocket");
    // These points are parts of the model, so the hull has to be built before the rockets are
    // added; otherwise the list stays empty.
    for (SceneObject* point : root.allTagged("rocketPoint")) targetter.apacheRocketLocation.emplace_back(point);
}

std::shared_ptr<Texture> planeColours() {
    return makePalette({{paint, rgb(0xE8432E)}, {paintSecond, rgb(0xFFF3DC)}});
}

/// On the ground it is a car: the same wheels carry and steer it.
void buildPlane(SceneObject& root) {
    root.setTag("plane");
    SceneObject& model = addHull(root, "smallPlane", smallPlane, "smallPlane", planeColours);
    root.get<RigidBody>()->angularDrag = 6;
    root.get<game::healthManager>()->maxHealth = 2000;
    // Adds the rotors component that the next line fetches and dereferences without a check.
    addRotors(root, "planeSound");
    auto& propeller = *root.get<game::rotors>();
    propeller.full = 80;
    propeller.runsDown = 30;
    auto& wheels = root.add<game::vehiclePhysics>();
    wheels.tireEffects = false;
    // The order decides which index each wheel gets in vehiclePhysics. The model must carry all
    // four tags.
    constexpr const char* places[] = {"wheelFL", "wheelFR", "wheelRL", "wheelRR"};
    for (size_t i = 0; i < std::size(places); ++i) {
        wheels.wheels[i].object = model.findTagged(places[i]);
        wheels.wheels[i].radius = 0.3f;
    }
    root.add<game::planeHandler>().motorForce = 40000;
    root.add<game::vehicleBumber>().vehicleType = "sport";
    model.findTagged("Helm")->setActive(false);  // until somebody flies it
}

void buildHelicopter(SceneObject& root, const char* name, Model (*draw)(), std::shared_ptr<Texture> (*colours)(),
                     const char* sound) {
    root.setTag("helicopter");
    addHull(root, name, draw, name, colours);
    root.get<game::healthManager>()->wreckStays = true;
    addRotors(root, sound);
    root.add<game::helicopterHandler>();
}

}  // namespace

void addRotors(SceneObject& root, std::string_view sound) {
    root.each([](SceneObject& part) {
        const bool isTail = part.hasTag("tailRotor"), isPropeller = part.hasTag("propeller");
        if (!part.hasTag("rotor") && !isTail && !isPropeller) return;
        // A tail rotor turns about the x axis, a propeller about z and a main rotor about the
        // upright y. Parts with none of the three tags have already been left out.
        part.add<game::propScript>().axis = isTail ? vec3(1, 0, 0) : isPropeller ? vec3(0, 0, 1) : vec3(0, 1, 0);
    });
    root.add<game::rotors>().propSound = addSource(root, sound, 0.5f);
}

void addAircraft(Engine& engine) {
    const auto addParachute = [&](const char* name, Model (*draw)()) {
        // Name and function are copied into the builder, because references to the helper's
        // parameters would dangle once it has returned.
        engine.resources.add(std::string("people/") + name, [=](SceneObject& root) {
            showModel(root, *root.engine().stage.model(name, draw), makeMaterial(makePalette()));
        });
    };
    addParachute("parachute", parachute);
    addParachute("stuntParachute", stuntParachute);
    engine.resources.add("gebieden/airportItems/smallPlane", buildPlane);
    engine.resources.add("aircraft/heli", [](SceneObject& root) {
        buildHelicopter(root, "heli", civilHeli, civilColours, "heliSound");
        // Set after buildHelicopter, which creates the health manager through addHull.
        root.get<game::healthManager>()->maxHealth = 3000;
    });
    engine.resources.add("aircraft/apache", [](SceneObject& root) {
        buildHelicopter(root, "apache", apache, armyColours, "apacheSound");
        root.get<game::healthManager>()->maxHealth = 5000;
        addRockets(root);
    });
}

}  // namespace content
