/*
 * Registers the police units as resources and assembles each from three tables: its look gives the
 * model, its row in policeUnits the numbers, and the livery of its force the colours and sounds.
 * The callback picks a builder by kind, and the builders share the steps for health, model and
 * lights. Health comes before lights, because the siren is handed to the healthManager found on
 * the root. Cars go through addUnitModel, which other code can also call to dress a vehicle of its
 * own. A new unit needs a look and a row under the same type, and its force needs a livery.
 */
#include "content/police/units.h"

#include <algorithm>
#include <map>

#include "content/air/aircraft.h"
#include "content/air/aircraftModels.h"
#include "content/models/palette.h"
#include "content/police/policeTables.h"
#include "content/police/unitModels.h"
#include "content/sounds/soundScene.h"
#include "content/vehicles/boats.h"
#include "content/vehicles/cars.h"
#include "content/vehicles/vehicleBody.h"
#include "content/vehicles/vehicleRow.h"
#include "content/weapons/weapons.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/render/light.h"
#include "platform/render/meshRenderer.h"
#include "police/boatInputCop.h"
#include "police/bomberBehaviour.h"
#include "police/copTurret.h"
#include "police/driveCopCar.h"
#include "police/helicopterBehaviour.h"
#include "police/policeLightsScript.h"
#include "vehicles/air/rotors.h"
#include "vehicles/healthManager.h"
#include "vehicles/vehicleModel.h"
#include "vehicles/vehiclePhysics.h"
#include "weapons/shootTank.h"

namespace content {

using namespace platform;
using game::PoliceUnit;

namespace {

/// What is special about a unit beyond its row.
struct Look {
    std::string_view type;
    Model (*draw)();
    const char* vehicleType = "";  ///< of what the player can drive
    EngineKind engine = familyEngine;
};

// Boats and aircraft leave the last two fields at their defaults, since only buildCar reads them.
constexpr Look looks[] = {
    {"policeCar", policeCar, "sport", familyEngine},
    {"policeSUV", policeSUV, "suv", lorryEngine},
    {"policeBoat", policeBoat},
    {"policeHeli", policeHeli},
    {"swatSUV", swatSUV, "suv", lorryEngine},
    {"swatBus", swatBus, "vanOrTruck", lorryEngine},
    {"swatHeli", swatHeli},
    {"tliCar", tliCar, "sport", sportsEngine},
    {"tliBus", tliBus, "bus", busEngine},
    {"tliBoat", tliBoat},
    {"tliHeli", tliHeli},
    {"armyJeep", armyJeep, "suv", muscleEngine},
    {"armyJeepOpen", armyJeepOpen, "suv", muscleEngine},
    {"tank", tank, "vanOrTruck", tankEngine},
    {"apache", apache},
    {"armyBoat", armyBoat},
    {"armyBomber", armyBomber},
    {"armyCarier", armyCarier},
    {"alienUfo", alienUfo},
    {"alienMothership", alienMothership},
};

/// What all units of a force have in common.
struct Livery {
    uint32_t body, second, roof, leftLamp, rightLamp;  ///< 0xRRGGBB
    const char* siren;
    const char* rotors;  ///< their sound
};

// Keyed by copType and read with at(), which throws for a force that has no entry.
const std::map<std::string_view, Livery> liveries = {
    {"police", {0xF4F6F8, 0x2466D8, 0x2466D8, 0xF03A30, 0x3A6FF0, "sirene", "heliSound"}},
    {"swat", {0x343A49, 0x566074, 0xF4F6F8, 0xF03A30, 0x3A6FF0, "sireneYelp", "heliSound"}},
    {"tli", {0xDA2438, 0x30333C, 0xF4F6F8, 0xFFF4E8, 0xFF5040, "sireneHiLo", "heliSound"}},
    {"army", {0x7A8548, 0xA8995E, 0xF2E8C4, 0xF03A30, 0x3A6FF0, "sireneArmy", "apacheSound"}},
    {"alien", {0xCFC4EE, 0x7A46C8, 0x8CFF5A, 0x8CFF5A, 0xD25CFF, "sireneHiLo", "ufoSound"}},
};

/// Marks glow a little, or dark roofs are lost at night.
std::shared_ptr<Texture> coloursOf(const Livery& livery) {
    constexpr float mark = 0.4f, siren = 0.8f;
    // The inks name places on the model rather than final colours: sirenRed takes the left lamp's
    // colour, which for "tli" is the whitish 0xFFF4E8. The second colour fills three inks, so a
    // model may use whichever it needs.
    return makePalette({{paint, rgb(livery.body)},
                        {paintDark, rgb(livery.second)},
                        {paintSecond, rgb(livery.second)},
                        {stripe, glowing(rgb(livery.roof), mark)},
                        {sirenRed, glowing(rgb(livery.leftLamp), siren)},
                        {sirenBlue, glowing(rgb(livery.rightLamp), siren)},
                        {lightGreen, glowing(rgb(0x8CFF5A), siren)},
                        {shirt, rgb(livery.body)},
                        {accent, rgb(livery.second)}});
}

const Model& shape(SceneObject& root, const Look& look) {
    // The builders measure their colliders on this model and addModel shows it under the same key,
    // so solid body and picture agree. The reference relies on the stage keeping the model.
    return *root.engine().stage.model("police/" + std::string(look.type), look.draw);
}

/// Hangs the model below the unit, in the colours of its force.
SceneObject& addModel(SceneObject& root, const PoliceUnit& unit, const Look& look) {
    // The key is the force, not the type, so all units of a force ask for the same material.
    const auto colours = root.engine().stage.material(
        "police/" + std::string(unit.copType), [&] { return makeMaterial(coloursOf(liveries.at(unit.copType))); });
    SceneObject& model = root.scene().make("model", &root);
    showModel(model, shape(root, look), colours);
    return model;
}

/// Gathers the lamps and adds the siren.
void addLights(SceneObject& model, const PoliceUnit& unit) {
    SceneObject* red = model.findTagged("redLight");
    SceneObject* blue = model.findTagged("blueLight");
    // A model with fewer than both lamps gets no siren at all: no blinking, no sound and nothing
    // for the healthManager to hold.
    if (!red || !blue) return;
    const Livery& livery = liveries.at(unit.copType);
    SceneObject& bar = model.scene().makeTagged("sirene", &model);
    // Both lamps move below the bar, so that lamps, lights and sound hang on one object that can
    // be handed over as a whole.
    for (SceneObject* lamp : {red, blue}) lamp->setParent(&bar);
    auto& lights = bar.add<game::policeLightsScript>();
    lights.redLight = {red};
    lights.blueLight = {blue};
    lights.red = {addSirenLight(*red, livery.leftLamp, -1)};
    lights.blue = {addSirenLight(*blue, livery.rightLamp, 1)};
    lights.swatLights = unit.copType == "swat";
    lights.lightsOFF = unit.kind == PoliceUnit::helicopter;  // it flies too high to light up the street
    AudioSource& source = addSource(bar, livery.siren, 0.5f);
    source.playOnEnable = true;
    source.pitch = model.engine().random.range(0.96f, 1.04f);  // two of them never sound as one
    // Looks at the root of the hierarchy, so the model must already hang on the vehicle and the
    // healthManager must already be there. A root without one keeps its siren but gets no link.
    if (auto* health = model.root().get<game::healthManager>()) health->policeLights = bar;
}

void addHealth(game::healthManager& health, const PoliceUnit& unit) {
    health.maxHealth = unit.copHealth;
    health.scoreOnDestroy = unit.score;
    health.armyTank = unit.type == "tank";
}

void buildCar(SceneObject& root, const PoliceUnit& unit, const Look& look) {
    root.setTag("copParent");
    root.setLayer(game::autos);
    // The chassis comes first: it leaves the vehiclePhysics that the next line needs, and gives
    // back the healthManager to fill.
    addHealth(addChassis(root, look.vehicleType, static_cast<float>(unit.mass)), unit);
    auto& physics = *root.get<game::vehiclePhysics>();
    physics.maxSpeedForward = unit.driving.maxSpeed;
    physics.maxDriveForce = unit.driving.copMotorForce;
    // Scales with mass, so the braking force per unit of mass is 20 for light and heavy cars
    // alike; a mass of 1500 gives 30000.
    physics.maxBrakeForce = 20.0f * static_cast<float>(unit.mass);
    physics.tireFriction = unit.driving.tireFriction;
    physics.handlingBias = unit.driving.copHandlingBias;
    physics.engineSound.clip = look.engine;
    // Keeps a pointer into the table of units, which therefore has to outlive the car.
    root.add<game::driveCopCar>().unit = &unit;

    SceneObject& model = addUnitModel(root, unit.type);
    if (SceneObject* gun = model.findTagged("gun"))
        unit.type == "tank" ? addCannon(*gun) : addMachineGun(*gun, 10, unit.shotDamage);
    // Comes after the gun has been armed, as a shootTank has to exist somewhere below the turret
    // by now to take the damage.
    if (SceneObject* turret = model.findTagged("turret")) {
        turret->getInChildren<game::shootTank>()->damage = unit.shotDamage;
        turret->add<game::copTurret>();
    }
}

/// Officers come down a rope, or rockets out of its launch points. It turns more nimbly than what the player flies.
void buildHelicopter(SceneObject& root, const PoliceUnit& unit, const Look& look) {
    root.setTag("helicopter");
    auto& body = root.add<RigidBody>(static_cast<float>(unit.mass), unit.drag, 0.8f);
    // The same for every helicopter whatever its mass, so an equal torque turns them all equally
    // fast.
    body.setInertia(vec3(2000));
    const Bounds space = bodyOf(shape(root, look)).box;
    root.add<BoxCollider>(space.size(), space.centre());
    addHealth(root.add<game::healthManager>(), unit);
    SceneObject& model = addModel(root, unit, look);
    addLights(model, unit);
    addRotors(root, liveries.at(unit.copType).rotors);
    // Needs the rotors component on the root, so it has to follow addRotors.
    if (unit.copType == "alien") root.get<game::rotors>()->full = 2;

    auto& helicopter = root.add<game::helicopterBehaviour>();
    helicopter.unit = &unit;
    // With placeAt 10, a helicopter that does shot damage aims for height 14 and one that does
    // none for 11.
    const float climbs = unit.shotDamage > 0 ? 4 : 1;  // those with rockets stay clear of the rotors below them
    helicopter.targetHeight = helicopter.targetHeightSet = unit.placeAt + climbs;
    helicopter.motorForce = 15000;
    if (unit.characterAmount > 0) helicopter.copPosition = model.findTagged("copPosition");
    helicopter.rope = model.findTagged("rope");
    for (SceneObject* point : model.allTagged("rocketPoint")) helicopter.apacheRocketLocation.emplace_back(point);
    // Without launch points no rocket is loaded and apacheRocket stays as it was.
    if (!helicopter.apacheRocketLocation.empty())
        helicopter.apacheRocket = root.engine().resources.load("weapons/rocket");
}

void addBomber(SceneObject& root, const PoliceUnit& unit) {
    // buildCraft has dealt with boats before it comes here, so whatever is not a saucer counts as
    // a plane.
    const bool isUfo = unit.kind == PoliceUnit::saucer;
    root.setTag(isUfo ? "ufo" : "plane");
    auto& pilot = root.add<game::bomberBehaviour>();
    pilot.isUfo = isUfo;
    pilot.rocketDamage = unit.shotDamage;
    pilot.bomb = root.engine().resources.load("weapons/bomb");
    pilot.apacheRocket = root.engine().resources.load("weapons/alienRocket");
    addSource(root, isUfo ? "ufoSound" : "bomberSound", 0.6f).playOnEnable = true;
}

/// A boat, a bomber or a saucer.
void buildCraft(SceneObject& root, const PoliceUnit& unit, const Look& look) {
    root.add<RigidBody>(static_cast<float>(unit.mass), 0.5f, 3.0f);
    const Bounds space = bodyOf(shape(root, look)).box;
    root.add<BoxCollider>(space.size(), space.centre());
    // Has to precede addLights below, which links the siren to this component.
    addHealth(root.add<game::healthManager>(), unit);
    SceneObject& model = addModel(root, unit, look);
    if (unit.kind == PoliceUnit::boat) {
        root.setTag("copBoat");
        addHull(root, space);
        root.add<game::boatInputCop>();
        // Inertia is small about the upright axis and large about the other two, so the boat yaws
        // readily but resists rolling and pitching.
        root.get<RigidBody>()->setInertia({2000, 150, 2000});  // or it would circle round whoever turns
    } else {
        addBomber(root, unit);
    }
    addLights(model, unit);
    if (SceneObject* gun = model.findTagged("gun")) addMachineGun(*gun, 15, unit.shotDamage);
}

}  // namespace

Light& addSirenLight(SceneObject& lamp, uint32_t colour, float side) {
    SceneObject& source = lamp.scene().make("light", &lamp);
    // The light is a child of its own, so it can sit beside the lamp while still moving with it.
    source.setLocalPosition({side, 0, 0});
    auto& light = source.add<Light>();
    light.kind = Light::Kind::lamp;
    // Takes the three bytes apart and scales them to 0..1: 0xF03A30 gives 240, 58 and 48, hence
    // about 0.94, 0.23 and 0.19.
    light.colour = vec3(colour >> 16 & 255, colour >> 8 & 255, colour & 255) / 255.0f;
    light.range = 5;
    return light;
}

SceneObject& addUnitModel(SceneObject& vehicle, std::string_view type) {
    // The type must be listed both here and in policeUnits, since both results are dereferenced at
    // once.
    const Look& look = *std::ranges::find(looks, type, &Look::type);
    const PoliceUnit& unit = *policeUnits().find(type);
    SceneObject& model = addModel(vehicle, unit, look);
    addBody(model, bodyOf(shape(vehicle, look)));
    // The solid body arrives with the tag "vehicleCollider" and is renamed, so later code has to
    // look for it as "cop".
    model.findTagged("vehicleCollider")->setTag("cop");
    game::fitModel(vehicle, model);
    addLights(model, unit);
    return model;
}

void addPoliceUnits(Engine& engine) {
    // The callbacks hold references into this table, which works because it lives as long as the
    // program.
    for (const Look& look : looks)
        engine.resources.add("police/" + std::string(look.type), [&look](SceneObject& root) {
            // Looked up when a unit is built, not when it is registered, so registering does not
            // touch the table of units.
            const PoliceUnit& unit = *policeUnits().find(look.type);
            if (unit.kind == PoliceUnit::car) return buildCar(root, unit, look);
            // Whatever is neither car nor helicopter ends up in buildCraft, which tells boats from
            // flying craft itself.
            unit.kind == PoliceUnit::helicopter ? buildHelicopter(root, unit, look) : buildCraft(root, unit, look);
        });
}

}  // namespace content
