/*
 * Collects faces and whole meshes in one mesh. Whatever is added first notes how many vertices
 * there are and shifts its indices by that number. The finished mesh is shared, not copied, so
 * adding more afterwards would change what was handed out.
 */
#include "content/world/facets.h"

#include <glm/geometric.hpp>

namespace content {

using platform::vec3;

void Facets::add(int slot, std::initializer_list<vec3> corners, float shade) {
    const vec3* at = corners.begin();
    // The first three corners alone give the normal, so they must not lie on one line.
    const vec3 normal = glm::normalize(glm::cross(at[1] - at[0], at[2] - at[0]));
    const auto first = static_cast<uint32_t>(mesh_->vertices.size());
    for (const vec3& corner : corners)
        mesh_->vertices.push_back(
            {.position = corner, .normal = normal, .slot = static_cast<uint8_t>(slot), .shade = shade});
    // A fan about the first corner: four corners give the triangles 0 1 2 and 0 2 3.
    for (uint32_t n = 2; n < corners.size(); ++n)
        for (std::vector<uint32_t>* indices : {&mesh_->indices, &mesh_->shadowIndices})
            indices->insert(indices->end(), {first, first + n - 1, first + n});
}

void Facets::add(const platform::Mesh& other, const vec3& at, float size) {
    const auto first = static_cast<uint32_t>(mesh_->vertices.size());
    for (platform::MeshVertex vertex : other.vertices) {
        vertex.position = at + vertex.position * size;
        mesh_->vertices.push_back(vertex);
    }
    for (uint32_t index : other.indices) mesh_->indices.push_back(first + index);
    // A mesh without shadow indices casts its shadow with its visible triangles.
    for (uint32_t index : other.shadowIndices.empty() ? other.indices : other.shadowIndices)
        mesh_->shadowIndices.push_back(first + index);
}

std::shared_ptr<const platform::Mesh> Facets::finish() {
    mesh_->measure();
    return mesh_;
}

}  // namespace content
