/*
 * Dresses a vehicle model by the tags of its parts, showing those of one upgrade level and
 * colouring the painted ones.
 */
#include "vehicles/vehicleLooks.h"

#include "platform/render/meshRenderer.h"
#include "vehicles/vehicleTable.h"

namespace game {

bool showUpgradeParts(SceneObject& model, int level, int layer) {
    std::vector<SceneObject*> parts;
    model.each([&](SceneObject& part) {
        if (part.tag().starts_with("update")) parts.push_back(&part);
    });
    bool found = false;
    // Parts are switched only after the walk through the model is over. Level 0 or less hides all
    // of them.
    for (SceneObject* part : parts) {
        const bool isShown = level > 0 && part->tag().starts_with("update" + std::to_string(level));
        part->setActive(isShown);
        if (isShown) part->setLayer(layer);
        found |= isShown;
    }
    return found;
}

Paintwork paintwork(const Engine& engine, int colorID) {
    const Paints& paints = engine.tables.get<Paints>();
    // Without a table the paint stays white.
    if (paints.empty()) return {};
    const Colour paint = paints[colorID >= 0 && colorID < static_cast<int>(paints.size()) ? colorID : 0];
    return {tint(paint, false), tint(paint, true), nullptr};
}

void paintModel(SceneObject& model, const Paintwork& paint) {
    model.each([&](SceneObject& part) {
        const std::string& tag = part.tag();
        if (!tag.starts_with("color") && tag.find("Color") == std::string::npos) return;
        auto* renderer = part.get<platform::MeshRenderer>();
        if (!renderer) return;
        // Comes first, so that texture and colour are set on the material the part ends up with.
        if (paint.material) renderer->setSharedMaterial(paint.material);
        renderer->material().texture = nullptr;
        // Only tags ending in "Dark" get the dark shade.
        renderer->material().colour = tag.ends_with("Dark") ? paint.dark : paint.light;
    });
}

}  // namespace game
