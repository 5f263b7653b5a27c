/*
 * Turns the rows of the vehicle collection into loadable scene objects. addVehicleModels registers
 * one builder for each row; the builder takes the shared drawing and body from a cache, shows the
 * model, adds the collider and values, and then equips the parts according to their tags. A part's
 * tag in the drawing therefore decides which components it gets. Materials are made at
 * registration and shared by the copies of a vehicle, and the looks of the mystery vehicles are
 * gathered on the way and stored as a table at the end.
 */
#include "content/vehicles/vehicleModels.h"

#include <map>

#include "content/models/palette.h"
#include "content/vehicles/vehicleBody.h"
#include "content/vehicles/vehicleRow.h"
#include "content/weapons/equipment.h"
#include "content/weapons/weapons.h"
#include "core/keys.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "vehicles/dressedVehicle.h"
#include "vehicles/hoverCraftFloater.h"
#include "vehicles/tankTurret.h"
#include "vehicles/tankdestroyerParticleManager.h"
#include "vehicles/timeMachine.h"
#include "vehicles/vehicleValues.h"

namespace content {

namespace {

// Takes 30 off each channel and stops at 0. Without that floor, a channel of 20 would wrap round
// to 246 and the dark paint would come out bright. Alpha is always full.
platform::Colour darkened(platform::Colour colour) {
    auto less = [](uint8_t channel) { return static_cast<uint8_t>(channel > 30 ? channel - 30 : 0); };
    return {less(colour.red), less(colour.green), less(colour.blue), 255};
}

/// The time machine leaves burning tracks and a flash.
void addFire(platform::SceneObject& part) {
    auto& fire = part.add<platform::ParticleSystem>();
    // One function serves both effects: the flash is a single burst of 60 with no steady rate, the
    // tracks loop at a rate of 45 with no burst.
    const bool isFlash = part.hasTag("biggyExplosion");
    // Nothing burns when the vehicle is merely shown; it has to be started.
    fire.playOnEnable = false;
    fire.glows = 1;
    fire.looping = !isFlash;
    fire.rate = isFlash ? 0 : 45;
    fire.burst = isFlash ? 60 : 0;
    fire.lifetime = {0.4f, isFlash ? 0.8f : 1.6f};
    fire.speed = isFlash ? platform::Spread(4, 12) : platform::Spread(0.2f, 0.8f);
    fire.spread = 180;
    fire.size = {0.15f, isFlash ? 0.7f : 0.4f};
    fire.gravity = -1;
    fire.colourA = {platform::vec4(1, 0.85f, 0.4f, 1), platform::vec4(0.95f, 0.3f, 0.05f, 1)};
    fire.colourB = {platform::vec4(0.6f, 0.85f, 1, 1), platform::vec4(1, 0.5f, 0.1f, 1)};
}

void addExhaust(platform::SceneObject& part) {
    part.setRotation(platform::rotationOf(-50, 180));
    auto& smoke = part.add<platform::ParticleSystem>();
    smoke.lifetime = {0.4f, 0.8f};
    smoke.speed = {0.5f, 1.5f};
    smoke.size = {0.15f, 0.3f};
    smoke.endSize = 2;
    smoke.shape = platform::ParticleSystem::Shape::ball;
    smoke.colourA = {platform::vec4(0.3f, 0.29f, 0.28f, 1), platform::vec4(0.5f, 0.49f, 0.48f, 1)};
    smoke.colourB = {platform::vec4(0.4f, 0.39f, 0.38f, 1), platform::vec4(0.6f, 0.59f, 0.58f, 1)};
    part.add<game::tankdestroyerParticleManager>();
}

/// Parts that do something by themselves once somebody drives.
void equip(platform::SceneObject& part) {
    if (part.hasTag("trail") || part.hasTag("biggyExplosion")) addFire(part);
    // Comes after addFire, so the part already has its particle system when the time machine is
    // added.
    if (part.hasTag("biggyExplosion")) part.add<game::timeMachine>();
    if (part.hasTag("pivot")) part.add<game::tankTurret>();
    if (part.hasTag("gun")) addCannon(part);
    if (part.hasTag("exhaust")) addExhaust(part);
    if (part.hasTag("boomBus")) addDynamite(part);
    // Called for each part without a check here, because addGadget looks at the tags itself and
    // leaves other parts alone.
    addGadget(part);
}

void addFloater(platform::SceneObject& vehicle) {
    constexpr float thickness = 0.3f;
    platform::SceneObject& carrier = vehicle.scene().make("floater", &vehicle);
    // Switched off from the start; the floater component below receives the carrier.
    carrier.setActive(false);
    carrier.setLayer(game::floater);
    // Lowered by half its thickness, so that the upper face lies level with the carrier's origin,
    // whatever the thickness.
    carrier.add<platform::BoxCollider>(platform::vec3(5, thickness, 8), platform::vec3(0, -thickness / 2, 0));
    vehicle.add<game::hoverCraftFloater>().floater = carrier;
}

struct Drawn {
    platform::Model model;
    VehicleBody body;
};

/// Drawing is slow, and a vehicle's shape never changes.
const Drawn& drawn(int rarity, int number) {
    // A map keeps its entries in place when others are added, so the references handed out by this
    // function and by vehicleModel stay valid. A vector that grows would break them.
    static std::map<std::pair<int, int>, Drawn> vehicles;
    // Inserts an empty entry only if the key is new; a vehicle seen before skips both the drawing
    // and the search for its body.
    auto [entry, isNew] = vehicles.try_emplace({rarity, number});
    if (isNew) {
        entry->second.model = vehicleRows(rarity).at(number).draw();
        entry->second.body = bodyOf(entry->second.model);
    }
    return entry->second;
}

}  // namespace

const platform::Model& vehicleModel(int rarity, int number) {
    return drawn(rarity, number).model;
}

std::shared_ptr<platform::Texture> vehiclePalette(int rarity, int number) {
    // The row stores a place in the paint list, not a colour, so the order of that list must match
    // paintIndex.
    const platform::Colour colour = paintColours()[vehicleRows(rarity)[number].stats.paint];
    return makePalette({{paint, colour}, {paintDark, darkened(colour)}});
}

void addVehicleModels(platform::Engine& engine) {
    // Filled in row order, so that a vehicle's mysteryID is also its place in this list: a factory
    // look and a police look for each.
    game::MysteryLooks mysteryLooks;
    for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
        for (size_t number = 0; number < vehicleRows(rarity).size(); ++number) {
            auto material = platform::makeMaterial(vehiclePalette(rarity, static_cast<int>(number)));
            if (rarity == game::keys::mystery)
                mysteryLooks.push_back(
                    {material, platform::makeMaterial(makePalette(vehicleRows(rarity)[number].police))});
            std::string path = "vehicles/" + std::string(game::keys::rarityLowerWord[rarity]);
            // Captures by value, because the builder outlives this loop. The copied material is a
            // shared pointer, so the copies of a vehicle share one material.
            engine.resources.add(path + std::to_string(number + 1), [=](platform::SceneObject& root) {
                const Drawn& vehicle = drawn(rarity, static_cast<int>(number));
                platform::showModel(root, vehicle.model, material);
                auto& values = addBody(root, vehicle.body);
                values.isMystery = rarity == game::keys::mystery;
                // The ID counts from 0 while the path counts from 1: the mystery vehicle whose
                // path ends in 3 has ID 2. Other rarities get 0, so isMystery must be checked
                // first.
                values.mysteryID = values.isMystery ? static_cast<int>(number) : 0;
                root.each([](platform::SceneObject& part) {
                    equip(part);
                    if (part.tag().starts_with("update")) part.setLayer(game::ignore);  // until it is won
                });
                // Added after the walk over the parts, so the carrier keeps the floater layer and
                // is not equipped itself.
                if (vehicleRows(rarity)[number].stats.can(game::talents::hovers)) addFloater(root);
                if (auto* rider = root.findTagged("Helm")) rider->setActive(false);  // until somebody drives
            });
        }
    engine.tables.set(mysteryLooks);
}

}  // namespace content
