/*
 * Swaps the material of each mesh for the shade while enabled and puts the noted ones back
 * afterwards.
 */
#include "core/silhouette.h"

#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"

namespace game {

void silhouette::onEnable() {
    for (auto* part : object().allInChildren<platform::MeshRenderer>(true)) {
        own_.emplace_back(part, part->sharedMaterial());
        part->setSharedMaterial(shade_);
    }
    for (auto* smoke : object().allInChildren<platform::ParticleSystem>(true)) smoke->switchOn(false);
}

void silhouette::onDisable() {
    // A part may be gone by now, hence the check.
    for (const auto& [part, material] : own_)
        if (part) part->setSharedMaterial(material);
    // The next enabling notes everything anew; old pairs would pile up.
    own_.clear();
    for (auto* smoke : object().allInChildren<platform::ParticleSystem>(true)) smoke->switchOn(true);
}

}  // namespace game
