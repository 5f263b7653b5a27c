/*
 * Measures a model by its meshes: `extentOf` gathers their corners into a box in the model's own
 * space, and `reachOf` projects that box on a direction.
 */
#include "core/extent.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "core/layers.h"
#include "platform/render/meshRenderer.h"

namespace game {

platform::Bounds extentOf(const SceneObject& model) {
    // Starts inside out, so the first corner sets both ends. If no part counts it stays so, which
    // the last line detects by x alone.
    platform::Bounds all{vec3(1e9f), vec3(-1e9f)};
    for (const auto* part : model.allInChildren<platform::MeshRenderer>()) {
        if (!part->mesh || part->object().layer() == ignore) continue;
        const auto& [low, high] = part->mesh->bounds;
        for (int corner = 0; corner < 8; ++corner) {
            const vec3 point(corner & 1 ? high.x : low.x, corner & 2 ? high.y : low.y, corner & 4 ? high.z : low.z);
            const vec3 seen = model.toLocal(part->object().toWorld(point));
            all.min = glm::min(all.min, seen);
            all.max = glm::max(all.max, seen);
        }
    }
    return all.min.x > all.max.x ? platform::Bounds{} : all;
}

float reachOf(const SceneObject& model, const vec3& way) {
    const auto [low, high] = extentOf(model);
    const vec3 seen = model.toLocal(model.position() + way);
    // On each axis the side farther along the way counts: z from -2 to 3 with `seen` (0, 0, -1)
    // gives max(2, -3) = 2.
    return glm::dot(glm::max(seen * low, seen * high), vec3(1));
}

}  // namespace game
