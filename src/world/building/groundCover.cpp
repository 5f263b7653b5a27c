#include "world/building/groundCover.h"

#include "platform/physics/collider.h"
#include "platform/render/meshRenderer.h"

namespace game {

void groundCover::lay(const Place& place) {
    auto* renderer = get<platform::MeshRenderer>();
    if (!renderer || !look) return;
    constexpr float tall = 0.3f;  // units
    const Look& shown = look(place);
    renderer->mesh = shown.mesh;
    renderer->castsShadow = shown.mesh->bounds.max.y > tall;
    layTrunks(shown);
    layFence(shown);
}

void groundCover::layTrunks(const Look& shown) {
    constexpr float radius = 0.22f, height = 2;  // units
    while (trunks_.size() < shown.trunks.size()) {
        SceneObject& trunk = scene().make("trunk", &object());
        trunk.setTag("boom");
        trunk.add<platform::CapsuleCollider>(radius, height, vec3(0, height / 2, 0));
        trunks_.emplace_back(trunk);
    }
    for (size_t n = 0; n < trunks_.size(); ++n) {
        const bool isUsed = n < shown.trunks.size();
        if (isUsed) trunks_[n]->setLocal(vec3(shown.trunks[n].x, 0, shown.trunks[n].y), platform::noRotation);
        trunks_[n]->setActive(isUsed);
    }
}

void groundCover::layFence(const Look& shown) {
    if (shown.fence && !fence_) fence_ = makeFence(object());
    if (!fence_) return;
    fence_->setActive(shown.fence != nullptr);
    auto* renderer = fence_->getInChildren<platform::MeshRenderer>();
    if (!shown.fence || !renderer) return;
    renderer->mesh = shown.fence;
    renderer->setSharedMaterial(get<platform::MeshRenderer>()->sharedMaterial());
}

}  // namespace game
