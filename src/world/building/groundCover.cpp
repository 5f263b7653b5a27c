#include "world/building/groundCover.h"

#include "platform/physics/collider.h"
#include "platform/render/meshRenderer.h"

namespace game {

void groundCover::lay(const Place& place) {
    auto* renderer = get<platform::MeshRenderer>();
    if (!renderer || !look) return;
    constexpr float tall = 0.3f, trunkRadius = 0.22f, trunkHeight = 2;  // units
    const Look& shown = look(place);
    renderer->mesh = shown.mesh;
    renderer->castsShadow = shown.mesh->bounds.max.y > tall;

    while (trunks_.size() < shown.trunks.size()) {
        SceneObject& trunk = scene().make("trunk", &object());
        trunk.setTag("boom");
        trunk.add<platform::CapsuleCollider>(trunkRadius, trunkHeight, vec3(0, trunkHeight / 2, 0));
        trunks_.emplace_back(trunk);
    }
    for (size_t n = 0; n < trunks_.size(); ++n) {
        const bool isUsed = n < shown.trunks.size();
        if (isUsed) trunks_[n]->setLocal(vec3(shown.trunks[n].x, 0, shown.trunks[n].y), platform::noRotation);
        trunks_[n]->setActive(isUsed);
    }
}

}  // namespace game
