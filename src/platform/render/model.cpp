/*
 * Measures meshes and models and looks up parts by name.
 */
#include "platform/render/model.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace platform {

void Mesh::measure() {
    if (vertices.empty()) return;
    bounds = {vertices[0].position, vertices[0].position};
    for (const MeshVertex& vertex : vertices) {
        bounds.min = glm::min(bounds.min, vertex.position);
        bounds.max = glm::max(bounds.max, vertex.position);
    }
    // The bounds must be complete by now, since the radius counts from their centre. It reaches
    // the farthest vertex, which may be nearer than the corners of the bounds.
    radius = 0;
    for (const MeshVertex& vertex : vertices)
        radius = std::max(radius, glm::distance(vertex.position, bounds.centre()));
}

const ModelPart* Model::find(std::string_view name) const {
    for (const ModelPart& part : parts)
        if (part.name == name) return &part;
    return nullptr;
}

size_t Model::triangles() const {
    size_t count = 0;
    for (const ModelPart& part : parts) count += part.mesh ? part.mesh->indices.size() / 3 : 0;
    return count;
}

Bounds Model::bounds() const {
    Bounds all;
    // Starting from the zero bounds would draw the origin in. A model without vertices keeps them.
    bool empty = true;
    std::vector<std::pair<vec3, quat>> poses;
    for (const ModelPart& part : parts) {
        // The parent's pose is already in the list because parents stand before their children.
        // Each pose leads from the part to the model.
        auto [position, rotation] = part.parent < 0 ? std::pair(vec3(0), quat(1, 0, 0, 0)) : poses[part.parent];
        poses.emplace_back(position + rotation * part.position, rotation * part.rotation);
        if (!part.mesh) continue;
        for (const MeshVertex& vertex : part.mesh->vertices) {
            vec3 point = poses.back().first + poses.back().second * vertex.position;
            all = empty ? Bounds{point, point} : Bounds{glm::min(all.min, point), glm::max(all.max, point)};
            empty = false;
        }
    }
    return all;
}

}  // namespace platform
