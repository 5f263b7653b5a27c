/*
 * Builds vehicle models and sets their looks by the tags and names of their parts. The stored
 * choice becomes a VehicleDress, the model is loaded by rarity and number, then upgrade parts are
 * switched and painted parts coloured. Police looks and the light bar are separate steps that can
 * be applied and taken back on a finished model.
 */
#include "vehicles/dressedVehicle.h"

#include <string>
#include <vector>

#include "platform/render/meshRenderer.h"
#include "platform/store/store.h"
#include "vehicles/vehicleTable.h"
#include "vehicles/vehicleValues.h"

namespace game {

VehicleDress storedVehicle(const platform::Store& store, const CollectionPick& pick) {
    const auto [rarity, number] = pick;
    const bool hasUpgrades = rarity != keys::mystery;
    // Paints are stored counting from 1: a stored 3 is index 2. A stored 0 becomes -1, for which
    // paintwork() takes the first colour.
    return {rarity, number, hasUpgrades ? store.getInt(keys::vehicleLevel(rarity, number)) : 0,
            store.getInt(keys::paint(rarity, number)) - 1};
}

SceneObject* makeVehicle(Scene& scene, int rarity, int number) {
    // The models' names count from 1, so number 0 loads the one ending in 1. The rarity indexes
    // the word table unchecked and must be valid.
    const std::string path = "vehicles/" + std::string(keys::rarityLowerWord[rarity]) + std::to_string(number + 1);
    return scene.spawn(scene.engine().resources.load(path));
}

SceneObject* makeVehicle(Scene& scene, const VehicleDress& dress) {
    SceneObject* model = makeVehicle(scene, dress.rarity, dress.number);
    if (model) dressVehicle(*model, dress);
    return model;
}

void dressVehicle(SceneObject& model, const VehicleDress& dress) {
    showUpgradeParts(model, dress.level, model.layer());
    paintModel(model, paintwork(model.engine(), dress.paint));
}

bool showUpgradeParts(SceneObject& model, int level, int layer) {
    // Gathered first, so that no part is switched while each() is still walking the model.
    std::vector<SceneObject*> parts;
    model.each([&](SceneObject& part) {
        if (part.tag().starts_with("update")) parts.push_back(&part);
    });
    bool found = false;
    for (SceneObject* part : parts) {
        // Level 0 hides every upgrade part. The tag is compared by its beginning, so "update1"
        // would also match a level 10; levels end at 3.
        const bool isShown = level > 0 && part->tag().starts_with("update" + std::to_string(level));
        part->setActive(isShown);
        if (isShown) part->setLayer(layer);
        found |= isShown;
    }
    return found;
}

Paintwork paintwork(const Engine& engine, int paint) {
    const Paints& paints = engine.tables.get<Paints>();
    // Without a table the parts turn white, the default of Paintwork.
    if (paints.empty()) return {};
    const Colour colour = paints[paint >= 0 && paint < static_cast<int>(paints.size()) ? paint : 0];
    return {tint(colour, false), tint(colour, true)};
}

void paintModel(SceneObject& model, const Paintwork& paint) {
    model.each([&](SceneObject& part) {
        const std::string& tag = part.tag();
        if (!tag.starts_with("color") && tag.find("Color") == std::string::npos) return;
        auto* renderer = part.get<platform::MeshRenderer>();
        if (!renderer) return;
        // The texture has to go, or it would mix with the plain colour.
        renderer->material().texture = nullptr;
        renderer->material().colour = tag.ends_with("Dark") ? paint.dark : paint.light;
    });
}

void setMysteryCopTexture(SceneObject& model, bool isCop) {
    const auto* values = model.get<vehicleValues>();
    if (!values || !values->isMystery) return;
    // An ID outside the table throws here instead of reading past its end.
    const MysteryLook& looks = model.engine().tables.get<MysteryLooks>().at(values->mysteryID);
    const auto &before = isCop ? looks.own : looks.police, &now = isCop ? looks.police : looks.own;
    // Swaps just the parts that wear the opposite look, so other materials stay and a repeated
    // call changes nothing.
    for (auto* part : model.allInChildren<platform::MeshRenderer>(true))
        if (part->sharedMaterial() == before) part->setSharedMaterial(now);
}

void showPoliceLights(SceneObject& model, Template lights, bool on) {
    constexpr std::string_view name = "policeLights";
    SceneObject* bar = model.findNamed(name);
    // The bar is known by the name it gets below, so switching on twice doesn't add a second one.
    if (!on && bar) bar->destroy();
    if (!on || bar) return;
    const auto places = model.allTagged("plLoc");
    // A model without a "plLoc" part gets no bar; with several, the last one found carries it.
    bar = places.empty() ? nullptr : model.scene().spawn(lights);
    if (!bar) return;
    bar->name = name;
    bar->setParent(places.back(), false);
}

}  // namespace game
