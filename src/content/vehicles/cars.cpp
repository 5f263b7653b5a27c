/*
 * Builds the cars of the streets and of the player and registers them by path. addChassis() gives
 * a root its colliders, physics, sound and effects; addTrafficChassis() and buildCollectionCar()
 * call it and then adjust the components it added, so it has to run before them. A street car then
 * gets its looks, either spawned from the collection or drawn from a shape, and wearInTraffic()
 * fits them and marks their colliders as traffic. addCars() walks through levels, categories and
 * slots, and picks model and paint by index, so the same slot gets the same car each time.
 */
#include "content/vehicles/cars.h"

#include <array>
#include <string>
#include <vector>

#include "content/vehicles/fuelTanker.h"
#include "content/vehicles/rampLorry.h"
#include "content/vehicles/vehicleBody.h"
#include "content/vehicles/vehicleRow.h"
#include "core/keys.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "traffic/driveTrafficCar.h"
#include "traffic/setupTrafficCar.h"
#include "vehicles/crashEffects.h"
#include "vehicles/drivingInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/setupVehicle.h"
#include "vehicles/tireTracks.h"
#include "vehicles/vehicleBumber.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "vehicles/vehicleModel.h"
#include "vehicles/vehiclePhysics.h"
#include "vehicles/vehicleSound.h"

namespace content {

using namespace platform;
using game::VehicleStats;

// Returns the health component so that callers can set it; they fetch the others with get() and
// use them unchecked, which relies on their being added here.
game::healthManager& addChassis(SceneObject& root, const std::string& type, float mass) {
    root.add<RigidBody>(mass, 0.0f, 0.5f);
    root.add<BoxCollider>(vec3(1.6f, 0.8f, 3.5f), vec3(0, 0.8f, 0));
    // Has the same centre as the box above but reaches 0.05 further at the sides and ends and 0.1
    // further up and down, so it is the first to meet an obstacle.
    root.add<BoxCollider>(vec3(1.7f, 1, 3.6f), vec3(0, 0.8f, 0), Collider::Role::fender);
    root.add<game::vehiclePhysics>();
    root.add<game::vehicleSound>();
    root.add<game::tireTracks>();
    root.add<game::vehicleBumber>().vehicleType = type;
    auto& water = root.add<game::vehicleEnterWaterBehaviour>();
    water.splash = root.engine().resources.load("effects/splash");
    water.bubbles = root.engine().resources.load("effects/bubbles");
    auto& crash = root.add<game::crashEffects>();
    crash.sparks = root.engine().resources.load("effects/sparks");
    crash.debris = root.engine().resources.load("effects/debris");
    crash.hubcap = root.engine().resources.load("effects/hubcap");
    // Where a person on foot may tap to get in.
    SceneObject& entry = root.scene().makeTagged("selectCollider", &root);
    entry.setLayer(game::carSelect);
    // Stands on the ground and reaches 0.5 past either side of the body, so a tap need not hit the
    // car exactly.
    entry.add<BoxCollider>(vec3(2.6f, 2, 4.8f), vec3(0, 1, 0), Collider::Role::trigger);
    return root.add<game::healthManager>();
}

// `engine` is the number of the sound clip of the engine, not a measure of power.
game::healthManager& addTrafficChassis(SceneObject& root, const std::string& type, int mass, int health, int engine) {
    root.setTag("trafficParent");
    root.setLayer(game::trafficParent);
    game::healthManager& shell = addChassis(root, type, static_cast<float>(mass));
    shell.maxHealth = health;
    root.get<game::vehicleBumber>()->isTraffic = true;
    root.get<game::vehiclePhysics>()->engineSound.clip = engine;
    root.add<game::driveTrafficCar>();
    root.add<game::setupTrafficCar>();
    return shell;
}

// Only parts tagged "vehicleCollider" change tag and layer; the rest of the model keeps its own,
// which later steps use to find paint and upgrades.
void wearInTraffic(SceneObject& root, SceneObject& model) {
    game::fitModel(root, model);
    model.each([](SceneObject& part) {
        if (!part.hasTag("vehicleCollider")) return;
        part.setTag("traffic");
        part.setLayer(game::traffic);
    });
}

void wearInTraffic(SceneObject& root, const std::string& name, Model (*draw)(), const SlotColours& colours) {
    Stage& stage = root.engine().stage;
    const Model& shape = *stage.model("traffic/" + name, draw);
    SceneObject& model = root.scene().make("model", &root);
    showModel(model, shape, stage.material("traffic/" + name, [&] { return makeMaterial(makePalette(colours)); }));
    // The model gets its shape and body before the other overload fits it to the root and looks
    // through its parts.
    addBody(model, bodyOf(shape));
    wearInTraffic(root, model);
}

namespace {

// One builder for two cars: the player's own, and one that stands in the streets with `byTraffic`
// set. They differ in the flags below and in health.
void buildCollectionCar(SceneObject& root, bool byTraffic) {
    root.setTag("mainCar");
    root.setLayer(game::autos);
    auto& health = addChassis(root, "casual", 1200);
    health.currentMainCar = !byTraffic;
    health.wreckStays = true;
    root.get<game::vehicleEnterWaterBehaviour>()->startVehicle = !byTraffic;
    // Its weight hangs from a marker, which the bumper moves while it lies on its side.
    SceneObject& weight = root.scene().make("centre of mass", &root);
    auto& bumper = *root.get<game::vehicleBumber>();
    bumper.useCOMBackup = true;
    // Bumper and physics must share this one object, or moving it would not shift the weight.
    bumper.COMObject = weight;
    auto& physics = *root.get<game::vehiclePhysics>();
    physics.centreOfMassMode = game::vehiclePhysics::CentreOfMass::marker;
    physics.centreOfMassMarker = weight;
    root.add<game::drivingInput>().gameStarted = byTraffic;  // the player's own waits for its set-up
    auto& setup = root.add<game::setupVehicle>();
    setup.byTraffic = byTraffic;
    if (!byTraffic && !root.scene().isMatch) setup.healthMultiplier = 2.5f;  // a run lasts minutes, and all hunt him
}

/// A car of the streets: a model of the collection, in a paint that does not stand out.
struct TrafficCar {
    // Row and column of vehicleTable(), both from 0. The model's path counts from 1, so number 13
    // loads the one that ends in 14.
    int rarity, number;
};
using enum game::keys::Rarity;

// Numbers are used as indices without a check, so each must exist in the row of its rarity.
constexpr TrafficCar pip{common, 0}, parkway{common, 1}, longhaul{common, 2}, dusty{common, 3}, postie{common, 4},
    beetroot{common, 5}, breeze{common, 6}, trailhand{common, 7}, bubble{common, 8}, cabby{common, 9},
    moover{common, 10}, daisy{common, 11}, swish{common, 13}, driftwood{common, 14}, pallet{common, 15},
    sandy{common, 16}, duchess{common, 17}, gravel{common, 18}, hayseed{common, 19}, plumber{common, 20},
    brawny{common, 22}, scoops{common, 23}, scout{common, 25}, nipper{common, 26}, lowboy{common, 27},
    recess{common, 28}, weekender{common, 29}, hooky{rare, 3}, mercy{rare, 5}, stretch{rare, 7}, binman{rare, 11},
    furrow{rare, 12}, detention{rare, 13}, ladderjack{epic, 5}, topdeck{epic, 7}, mixer{epic, 8},
    avalanche{legendary, 5};

/// By level theme and category: common cars, less common ones, rare sights. They come again in other paints until there
/// are as many as a busy street needs.
constexpr size_t trafficCars[] = {12, 6, 2}, lessCommon = 1;
// Indexed by level, then category. No list may be empty, since the slot is taken modulo its size.
// Eight common models fill twelve slots, so the first four come twice; the four less common ones
// fill exactly the slots that the two lorries leave.
const std::array<std::array<std::vector<TrafficCar>, 3>, 6> streets = {{
    {{{pip, cabby, parkway, longhaul, weekender, moover, swish, bubble},
      {postie, plumber, cabby, recess},
      {topdeck, binman}}},
    {{{sandy, cabby, breeze, driftwood, parkway, scout, lowboy, beetroot},
      {dusty, daisy, cabby, scoops},
      {hooky, stretch}}},
    {{{dusty, cabby, trailhand, brawny, longhaul, hayseed, parkway, scout},
      {pallet, recess, cabby, dusty},
      {mixer, furrow}}},
    {{{trailhand, cabby, longhaul, gravel, weekender, pip, moover, parkway},
      {postie, trailhand, cabby, recess},
      {avalanche, mercy}}},
    {{{nipper, cabby, bubble, pip, swish, moover, gravel, parkway},
      {nipper, postie, cabby, pallet},
      {detention, ladderjack}}},
    {{{beetroot, cabby, duchess, breeze, pip, driftwood, longhaul, lowboy},
      {daisy, plumber, cabby, hayseed},
      {stretch, binman}}},
}};

// addCars() steps through these by 7. With twelve paints that step shares no factor with the
// count, so the twelve common slots of a level get twelve different ones. A count of 14 would
// leave just two.
constexpr int streetPaints[] = {paintIndex(silver, milk),    paintIndex(royal, deep),      paintIndex(silver, clear),
                                paintIndex(scarlet, rich),   paintIndex(silver, deep),     paintIndex(sky, soft),
                                paintIndex(leafGreen, deep), paintIndex(amber, pastel),    paintIndex(teal, rich),
                                paintIndex(silver, night),   paintIndex(tangerine, clear), paintIndex(violet, soft)};

void buildTrafficCar(SceneObject& root, TrafficCar car, int paint) {
    const VehicleStats& stats = vehicleTable()[car.rarity][car.number];
    // Cars of the streets have half the health of the same model in the collection, rounded down.
    addTrafficChassis(root, stats.type, stats.mass, stats.health / 2, stats.engine);
    root.get<game::driveTrafficCar>()->isTaxi = stats.type == "taxi" || stats.type == "bus";
    const std::string word(game::keys::rarityLowerWord[car.rarity]);
    SceneObject* model =
        root.scene().spawn(root.engine().resources.load("vehicles/" + word + std::to_string(car.number + 1)));
    // Without a model the chassis stays as it is, unpainted and with nothing to show.
    if (!model) return;
    wearInTraffic(root, *model);
    // Relies on `common` being the lowest rarity.
    const bool keepsPaint = stats.type == "taxi" || car.rarity > common;  // known by its colour
    std::vector<SceneObject*> upgrades;
    model->each([&](SceneObject& part) {
        // The prefix also finds the painted children of an upgrade, such as "update2Color". They
        // are gathered first and switched off after the walk, so that it does not alter what it is
        // passing through.
        if (part.tag().starts_with("update")) upgrades.push_back(&part);
        auto* renderer = part.get<MeshRenderer>();
        if (!renderer || keepsPaint || !part.tag().starts_with("color")) return;
        // The texture goes, so that the plain colour alone decides the look.
        renderer->material().texture = nullptr;
        renderer->material().colour = game::tint(paintColours()[paint], part.hasTag("colorDark"));
    });
    for (SceneObject* part : upgrades) part->setActive(false);
}

}  // namespace

void addCars(Engine& engine) {
    Resources& resources = engine.resources;
    resources.add("cars/player", [](SceneObject& root) { buildCollectionCar(root, false); });
    resources.add("cars/extraTraffic", [](SceneObject& root) { buildCollectionCar(root, true); });
    for (size_t level = 0; level < streets.size(); ++level)
        for (size_t category = 0; category < 3; ++category)
            for (size_t i = 0; i < trafficCars[category]; ++i) {
                // Level and category count from 1 in the path, slots from 0: the last less common
                // slot of the first level is "building modules/level1/traffic/cat2/5".
                const std::string path = "building modules/level" + std::to_string(level + 1) + "/traffic/cat" +
                                         std::to_string(category + 1) + "/" + std::to_string(i);
                // With six slots, slot 4 has 2 left and becomes the tanker, slot 5 has 1 left and
                // becomes the ramp lorry.
                const size_t left = trafficCars[category] - i;  // the last two of the less common are the same anywhere
                if (category == lessCommon && left <= 2) {
                    resources.add(path, left == 1 ? buildRampLorry : buildFuelTanker);
                    continue;
                }
                const auto& models = streets[level][category];
                const TrafficCar car = models[i % models.size()];
                // Level and category shift the start, so streets do not all begin with the same
                // paint. In the first level, common slots 2 and 10 share a model but get paints 2
                // and 10 of the list: 14 % 12 and 70 % 12.
                const int paint = streetPaints[(level * 5 + category * 3 + i * 7) % std::size(streetPaints)];
                // Captures by value, as the builder outlives this turn of the loop.
                resources.add(path, [=](SceneObject& root) { buildTrafficCar(root, car, paint); });
            }
}

}  // namespace content
