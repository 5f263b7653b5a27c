#include "platform/render/gl/meshStore.h"

#include <cmath>
#include <glm/geometric.hpp>

namespace platform::gl {

namespace {

struct PackedVertex {
    float position[3];
    int8_t normalAndShade[4];
    uint16_t texture[2];
    uint8_t slot[4];
};

PackedVertex packed(const MeshVertex& vertex) {
    PackedVertex result{{vertex.position.x, vertex.position.y, vertex.position.z}, {}, {}, {vertex.slot, 0, 0, 0}};
    for (int i = 0; i < 3; ++i) result.normalAndShade[i] = static_cast<int8_t>(std::lround(vertex.normal[i] * 127));
    result.normalAndShade[3] = static_cast<int8_t>(std::lround(vertex.shade * 127));
    for (int i = 0; i < 2; ++i) result.texture[i] = static_cast<uint16_t>(std::lround(vertex.texture[i] * 65535));
    return result;
}

bool canBeSeen(const vec3& normal, Side from) {
    if (from == anySide) return true;
    float x = from == rightBack || from == rightFront ? 1 : -1, z = from == leftFront || from == rightFront ? 1 : -1;
    constexpr float edge = 1e-4f;
    return normal.x * x > edge || normal.y > edge || normal.z * z > edge;
}

}  // namespace

Side sideOf(const vec3& v, float doubt) {
    if (v.y <= doubt || std::abs(v.x) <= doubt || std::abs(v.z) <= doubt) return anySide;
    return v.z > 0 ? (v.x > 0 ? rightFront : leftFront) : (v.x > 0 ? rightBack : leftBack);
}

const StoredMesh& MeshStore::get(const std::shared_ptr<const Mesh>& mesh) {
    auto& entry = meshes_[mesh.get()];
    if (entry && entry->owner.lock() == mesh) return *entry;
    entry = std::make_unique<StoredMesh>();
    entry->owner = mesh;
    entry->number = ++lastNumber_;

    std::vector<PackedVertex> vertices;
    for (const MeshVertex& vertex : mesh->vertices) vertices.push_back(packed(vertex));
    std::vector<uint32_t> indices;
    for (int side = anySide; side < sideCount; ++side) {
        size_t first = indices.size();
        for (size_t i = 0; i + 2 < mesh->indices.size(); i += 3) {
            auto corner = [&](size_t k) { return mesh->vertices[mesh->indices[i + k]].position; };
            vec3 normal = normalized(glm::cross(corner(1) - corner(0), corner(2) - corner(0)));
            if (canBeSeen(normal, static_cast<Side>(side)))
                indices.insert(indices.end(), mesh->indices.begin() + i, mesh->indices.begin() + i + 3);
        }
        entry->seenFrom[side] = {first * sizeof(uint32_t), static_cast<GLsizei>(indices.size() - first)};
    }

    entry->vertexArray = VertexArray::make();
    glBindVertexArray(entry->vertexArray);
    entry->vertices = Buffer::make();
    glBindBuffer(GL_ARRAY_BUFFER, entry->vertices);
    glBufferData(GL_ARRAY_BUFFER, vertices.size() * sizeof(PackedVertex), vertices.data(), GL_STATIC_DRAW);
    entry->indices = Buffer::make();
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, entry->indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof(uint32_t), indices.data(), GL_STATIC_DRAW);

    auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(PackedVertex), at(offsetof(PackedVertex, position)));
    glVertexAttribPointer(1, 4, GL_BYTE, GL_TRUE, sizeof(PackedVertex), at(offsetof(PackedVertex, normalAndShade)));
    glVertexAttribPointer(2, 2, GL_UNSIGNED_SHORT, GL_TRUE, sizeof(PackedVertex), at(offsetof(PackedVertex, texture)));
    glVertexAttribIPointer(3, 1, GL_UNSIGNED_BYTE, sizeof(PackedVertex), at(offsetof(PackedVertex, slot)));
    for (int i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
    for (int i = 4; i < 9; ++i) {  // what differs by instance; the renderer says where it lies
        glEnableVertexAttribArray(i);
        glVertexAttribDivisor(i, 1);
    }
    return *entry;
}

void MeshStore::forgetUnused() {
    std::erase_if(meshes_, [](const auto& entry) { return entry.second->owner.expired(); });
}

}  // namespace platform::gl
