#include "platform/render/gl/meshStore.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <map>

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

size_t MeshStore::Heap::append(const void* data, size_t size) {
    if (used_ + size > size_) {
        size_t larger = std::max(size_ * 2, used_ + size + (1u << 20));
        Buffer buffer = Buffer::make();
        glBindBuffer(GL_COPY_WRITE_BUFFER, buffer);
        glBufferData(GL_COPY_WRITE_BUFFER, static_cast<GLsizeiptr>(larger), nullptr, GL_STATIC_DRAW);
        if (used_) {
            glBindBuffer(GL_COPY_READ_BUFFER, buffer_);
            glCopyBufferSubData(GL_COPY_READ_BUFFER, GL_COPY_WRITE_BUFFER, 0, 0, static_cast<GLsizeiptr>(used_));
        }
        buffer_ = std::move(buffer);
        size_ = larger;
    }
    glBindBuffer(GL_COPY_WRITE_BUFFER, buffer_);
    glBufferSubData(GL_COPY_WRITE_BUFFER, static_cast<GLintptr>(used_), static_cast<GLsizeiptr>(size), data);
    used_ += size;
    return used_ - size;
}

const StoredMesh& MeshStore::get(const std::shared_ptr<const Mesh>& mesh) {
    auto& entry = meshes_[mesh.get()];
    if (entry && entry->owner.lock() == mesh) return *entry;
    if (entry) ++forgotten_;
    entry = std::make_unique<StoredMesh>();
    entry->owner = mesh;
    entry->number = ++lastNumber_;
    store(*mesh, *entry);
    describeVertices();
    return *entry;
}

void MeshStore::store(const Mesh& mesh, StoredMesh& entry) {
    std::vector<PackedVertex> vertices;
    std::vector<vec3> places, corners;
    for (const MeshVertex& vertex : mesh.vertices) {
        vertices.push_back(packed(vertex));
        places.push_back(vertex.position);
    }
    entry.full = storeIndices(mesh.indices, places);
    entry.full.firstVertex = static_cast<GLint>(
        vertices_.append(vertices.data(), vertices.size() * sizeof(PackedVertex)) / sizeof(PackedVertex));

    // A shadow needs no colours, so faces share their corners.
    std::map<std::array<float, 3>, uint32_t> known;
    std::vector<uint32_t> indices;
    for (uint32_t index : mesh.shadowIndices.empty() ? mesh.indices : mesh.shadowIndices) {
        const vec3& place = places[index];
        auto [corner, isNew] = known.try_emplace({place.x, place.y, place.z}, static_cast<uint32_t>(corners.size()));
        if (isNew) corners.push_back(place);
        indices.push_back(corner->second);
    }
    entry.shadow = storeIndices(indices, corners);
    entry.shadow.firstVertex =
        static_cast<GLint>(places_.append(corners.data(), corners.size() * sizeof(vec3)) / sizeof(vec3));
}

StoredMesh::Form MeshStore::storeIndices(const std::vector<uint32_t>& indices, const std::vector<vec3>& places) {
    StoredMesh::Form form;
    for (int side = anySide; side < sideCount; ++side) {
        std::vector<uint32_t> visible;
        for (size_t i = 0; i + 2 < indices.size(); i += 3) {
            vec3 a = places[indices[i]], b = places[indices[i + 1]], c = places[indices[i + 2]];
            if (canBeSeen(normalized(glm::cross(b - a, c - a)), static_cast<Side>(side)))
                visible.insert(visible.end(), indices.begin() + i, indices.begin() + i + 3);
        }
        form.seenFrom[side].count = static_cast<GLsizei>(visible.size());
        form.seenFrom[side].offset = indices_.append(visible.data(), visible.size() * sizeof(uint32_t));
    }
    return form;
}

void MeshStore::describeVertices() {
    bind(false);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_.name());
    glBindBuffer(GL_ARRAY_BUFFER, vertices_.name());
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(PackedVertex), offset(offsetof(PackedVertex, position)));
    glVertexAttribPointer(1, 4, GL_BYTE, GL_TRUE, sizeof(PackedVertex), offset(offsetof(PackedVertex, normalAndShade)));
    glVertexAttribPointer(2, 2, GL_UNSIGNED_SHORT, GL_TRUE, sizeof(PackedVertex),
                          offset(offsetof(PackedVertex, texture)));
    glVertexAttribIPointer(3, 1, GL_UNSIGNED_BYTE, sizeof(PackedVertex), offset(offsetof(PackedVertex, slot)));
    for (int i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
    bind(true);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_.name());
    glBindBuffer(GL_ARRAY_BUFFER, places_.name());
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(vec3), nullptr);
    glEnableVertexAttribArray(0);
    for (bool shadow : {false, true}) {
        bind(shadow);
        for (int i = 4; i < (shadow ? 7 : 9); ++i) {  // what differs by instance; the renderer says where it lies
            glEnableVertexAttribArray(i);
            glVertexAttribDivisor(i, 1);
        }
    }
}

void MeshStore::forgetUnused() {
    forgotten_ += std::erase_if(meshes_, [](const auto& entry) { return entry.second->owner.expired(); });
    if (forgotten_ < 200 || forgotten_ < meshes_.size()) return;
    forgotten_ = 0;
    for (Heap* heap : {&vertices_, &places_, &indices_}) heap->clear();
    for (auto& [mesh, entry] : meshes_)
        if (auto owner = entry->owner.lock()) store(*owner, *entry);
    describeVertices();
}

}  // namespace platform::gl
