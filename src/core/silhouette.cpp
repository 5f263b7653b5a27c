#include "core/silhouette.h"

#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "platform/render/stage.h"

namespace game {

void silhouette::onEnable() {
    const auto dark = engine().stage.material("silhouette", [] {
        auto material = std::make_shared<platform::Material>();
        material->colour = {0.05f, 0.06f, 0.16f, 1};
        return material;
    });
    for (auto* part : object().allInChildren<platform::MeshRenderer>(true)) {
        own_.emplace_back(part, part->sharedMaterial());
        part->setSharedMaterial(dark);
    }
    for (auto* smoke : object().allInChildren<platform::ParticleSystem>(true)) smoke->switchOn(false);
}

void silhouette::onDisable() {
    for (const auto& [part, material] : own_)
        if (part) part->setSharedMaterial(material);
    own_.clear();
    for (auto* smoke : object().allInChildren<platform::ParticleSystem>(true)) smoke->switchOn(true);
}

}  // namespace game
