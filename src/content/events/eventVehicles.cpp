/*
 * Builds the vehicles that activity events put into the world: those the player drives, and the
 * car that flees from the bank. A player's vehicle gets its chassis, driving values and input from
 * addDrive, then a model, either a collection model in colours of its own or a police unit's, and
 * then its extras such as a cannon, a hose or a present thrower. The getaway car leaves addDrive
 * out and is set up as traffic. Parts are found by tag in the finished model, so the model has to
 * be there before its extras.
 */
#include "content/events/eventVehicles.h"

#include <string>

#include "content/models/palette.h"
#include "content/police/units.h"
#include "content/sounds/soundScene.h"
#include "content/vehicles/cars.h"
#include "content/vehicles/vehicleBody.h"
#include "content/vehicles/vehicleModels.h"
#include "content/vehicles/vehicleRow.h"
#include "content/weapons/equipment.h"
#include "content/weapons/weapons.h"
#include "core/keys.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "progression/events/moneyDropper.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/setupTrafficCar.h"
#include "vehicles/eventVehicleInput.h"
#include "vehicles/gadgets/presentThrower.h"
#include "vehicles/healthManager.h"
#include "vehicles/tankGun.h"
#include "vehicles/vehicleModel.h"
#include "vehicles/vehiclePhysics.h"

namespace content {

using namespace platform;
using game::Activity;

namespace {

/// How one drives. The first entry adds 4 to the speed, 1000 to the force and, until he steers, 0.4 to the grip.
struct EventDrive {
    // Handed to the driver component, so that it knows which event the vehicle belongs to.
    Activity activity;
    const char* type;  ///< its song
    EngineKind engine;
    float maxSpeed, force, grip, handling;  ///< units/s, engine's force, then as in `vehiclePhysics`
    int mass, health;
};

/// All but its model.
void addDrive(SceneObject& root, const EventDrive& drive) {
    root.setTag("eventVehicle");
    root.setLayer(game::autos);
    // The chassis comes first: the physics component fetched below is used without a check, so it
    // must exist by then.
    auto& health = addChassis(root, drive.type, static_cast<float>(drive.mass));
    health.maxHealth = drive.health;
    auto& physics = *root.get<game::vehiclePhysics>();
    physics.maxSpeedForward = drive.maxSpeed;
    physics.maxDriveForce = drive.force;
    // Braking force follows the mass, so a heavy vehicle slows down as well as a light one: 35000
    // for the tank's 3500, 8000 for the clown car's 800.
    physics.maxBrakeForce = 10.0f * static_cast<float>(drive.mass);
    physics.tireFriction = drive.grip;
    physics.handlingBias = drive.handling;
    physics.engineSound.clip = drive.engine;
    auto& driver = root.add<game::eventVehicleInput>();
    driver.activity = drive.activity;
    // Grip and handling go to the driver as well as to the physics, so that the driver knows the
    // normal values when it changes them for a while. Both places must get the same numbers.
    driver.tireFrictionSet = drive.grip;
    driver.handlingBiasBegin = drive.handling;
}

/// A model of the collection in colours of its own, and without what has to be won.
SceneObject& addModel(SceneObject& root, int rarity, int number, const char* name, const SlotColours& colours) {
    const Model& shape = vehicleModel(rarity, number);
    SceneObject& model = root.scene().make("model", &root);
    // The material is kept under the name, so each set of colours needs a name of its own; that is
    // why the race cars pass one per team.
    showModel(model, shape, root.engine().stage.material(std::string("events/") + name, [&] {
        return makeMaterial(makePalette(colours));
    }));
    addBody(model, bodyOf(shape));
    game::fitModel(root, model);
    // Parts whose tag begins with "update" are gathered first and switched off after the walk, so
    // nothing changes in the tree while each() goes through it.
    std::vector<SceneObject*> hidden;
    model.each([&](SceneObject& part) {
        if (part.tag().starts_with("update")) hidden.push_back(&part);
    });
    for (SceneObject* part : hidden) part->setActive(false);
    return model;
}

// --- army base

void buildTank(SceneObject& root) {
    addDrive(root, {Activity::tank, "vanOrTruck", tankEngine, 17, 42000, 1.4f, 0.8f, 3500, 9000});
    SceneObject& model = addUnitModel(root, "tank");
    // The tank model must have a part tagged "gun", as the result is used without a check.
    addCannon(*model.findTagged("gun"));
    root.add<game::tankGun>();
}

// --- circuit

constexpr uint32_t teams[][2] = {{0xE23A2E, 0xFFF6E0}, {0x2E6FD8, 0xFFD94A}, {0xF2C230, 0x2B2D33},
                                 {0x36A85A, 0xFFFFFF}, {0xF07AA8, 0x3A3D6B}, {0x35C2C9, 0xE8502E}};

void buildRaceCar(SceneObject& root, size_t team) {
    addDrive(root, {Activity::race, "sport", raceEngine, 24, 15000, 1.2f, 0.95f, 900, 2500});
    // One name per row of teams. A seventh team needs a seventh name here, since the registration
    // below runs over the teams and not over this list.
    static constexpr const char* names[] = {"team0", "team1", "team2", "team3", "team4", "team5"};
    constexpr int formula = 2;
    addModel(root, game::keys::epic, formula, names[team],
             {{paint, rgb(teams[team][0])}, {paintDark, rgb(teams[team][1])}, {white, rgb(teams[team][1])}});
    root.get<game::healthManager>()->isInvinsible = true;  // or one wreck would leave the grid without a race
}

// --- industry

void addHose(SceneObject& cannon) {
    SceneObject& jet = cannon.scene().make("water", &cannon);
    // Turned right round and tipped by 14 degrees, so the jet leaves in an arc.
    jet.setLocal({0, 0, -0.9f}, rotationOf(-14, 180));
    auto& water = jet.add<ParticleSystem>();
    // The jet is set up complete but off, and waits for something else to switch it on.
    water.emitting = false;
    water.rate = 110;
    // Well above what the jet needs: 110 a second that live at most 0.75 s make about 83 at once.
    water.most = 300;
    water.lifetime = {0.5f, 0.75f};
    water.speed = {13, 16};
    water.spread = 3;
    water.size = {0.16f, 0.3f};
    water.endSize = 1.8f;
    water.gravity = 9;
    water.shape = ParticleSystem::Shape::ball;
    water.colourA = {vec4(1), vec4(0.72f, 0.9f, 1, 1), vec4(0.6f, 0.82f, 0.95f, 0)};
    water.colourB = {vec4(1), vec4(0.85f, 0.95f, 1, 1), vec4(0.7f, 0.88f, 0.98f, 0)};
    water.glows = 0.2f;
    addSource(jet, "waterJet", 0.6f);
}

void buildFireEngine(SceneObject& root) {
    addDrive(root, {Activity::fires, "vanOrTruck", lorryEngine, 20, 70000, 2, 0.85f, 3000, 6000});
    constexpr int fireEngine = 5;
    SceneObject& model = addModel(root, game::keys::epic, fireEngine, "fireEngine", {{paint, rgb(0xDE3226)}});
    // The hose becomes a child of the cannon part, so it follows where the cannon points. The
    // model must have a part with this tag.
    addHose(*model.findTagged("waterCanon"));
}

// --- the zombies' ruin

void buildSmasher(SceneObject& root) {
    addDrive(root, {Activity::outbreak, "suv", muscleEngine, 20, 40000, 1.2f, 0.8f, 2600, 9000});
    constexpr int monsterTruck = 0;
    // Yellow and orange are replaced besides the paint, so the accents of the collection model
    // change as well.
    addModel(root, game::keys::legendary, monsterTruck, "smasher",
             {{paint, rgb(0x4A5A3C)}, {paintDark, rgb(0x33402A)}, {yellow, rgb(0xB8E04A)}, {orange, rgb(0xD8402E)}});
}

// --- amusement park

void buildClownCar(SceneObject& root) {
    addDrive(root, {Activity::clown, "casual", kartEngine, 20, 12000, 1.3f, 1, 800, 3000});
    constexpr int bubble = 8;
    SceneObject& model = addModel(root, game::keys::common, bubble, "clownCar",
                                  {{paint, rgb(0xF5C443)}, {paintDark, rgb(0xE2483B)}, {trim, rgb(0x3F78D8)}});
    SceneObject& boot = root.scene().makeTagged("presents", &model);
    boot.setLocalPosition({0, 1.5f, -0.9f});
    // The present thrower is there only after this call, so its switch can't be set earlier. It
    // starts switched off and the presents wait until something allows them.
    addGadget(boot);
    boot.get<game::presentThrower>()->canThowPresent = false;
}

// --- bank

void buildPoliceCar(SceneObject& root) {
    addDrive(root, {Activity::robbery, "sport", sportsEngine, 25, 19000, 1.25f, 0.9f, 1200, 3500});
    // The siren part is off when the car is built.
    addUnitModel(root, "policeCar").findTagged("sirene")->setActive(false);
}

// Driven by the traffic component instead of a player's input, hence no addDrive and no
// "eventVehicle" tag. Speed, force and grip stay as the chassis sets them; just health and engine
// sound are changed here.
void buildGetawayCar(SceneObject& root) {
    root.setTag("trafficParent");
    root.setLayer(game::trafficParent);
    addChassis(root, "sport", 1400).maxHealth = 450;  // a minute of ramming, and more than two walls
    root.get<game::vehiclePhysics>()->engineSound.clip = muscleEngine;
    root.add<game::driveTrafficCar>().isVluchtAuto = true;
    root.add<game::setupTrafficCar>();
    constexpr int brawny = 22;
    SceneObject& model = addModel(root, game::keys::common, brawny, "getaway",
                                  {{paint, rgb(0x26282E)}, {paintDark, rgb(0x17181C)}, {stripe, rgb(0xF5C443)}});
    // The collider comes with the body that addModel adds, so it can be found only now. It gets
    // the tag and layer of traffic, while the root carries those of the traffic parent.
    SceneObject& solid = *model.findTagged("vehicleCollider");
    solid.setTag("traffic");
    solid.setLayer(game::traffic);
    auto& thrower = root.scene().make("loot", &model).add<game::moneyDropper>();
    thrower.smallMoneyPrefab = root.engine().resources.load("gebieden/bankItems/moneyBag");
    for (float side : {-0.9f, 0.9f}) {
        SceneObject& window = root.scene().make("window", &model);
        window.setLocalPosition({side, 0.3f, 0});
        // Bags drop from two points, 0.9 to either side. The windows are children of the model, so
        // they move along with the car.
        thrower.dropPosition.emplace_back(window);
    }
}

}  // namespace

void addEventVehicles(Engine& engine) {
    Resources& resources = engine.resources;
    resources.add("gebieden/armyItems/tank", buildTank);
    for (size_t team = 0; team < std::size(teams); ++team)
        resources.add("gebieden/circuitItems/car" + std::to_string(team),
                      [=](SceneObject& root) { buildRaceCar(root, team); });
    resources.add("gebieden/industrieItems/fireFightTruck", buildFireEngine);
    resources.add("gebieden/zombieItems/sombieSmasher", buildSmasher);
    resources.add("gebieden/entertainmentParkItems/clownCar", buildClownCar);
    resources.add("gebieden/bankItems/sportCop", buildPoliceCar);
    resources.add("gebieden/bankItems/vluchtAuto", buildGetawayCar);
}

}  // namespace content
