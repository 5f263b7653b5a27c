/*
 * Keeps meshes in graphics memory, packed into three shared buffers: vertices, shadow corners and
 * indices. `get` looks a mesh up and on a miss packs it, sorts its triangles by the sides that can
 * see them, finds room in each heap and describes the vertex arrays again. `forgetUnused` gives
 * rooms back for later meshes. Ranges have their offsets in bytes from the start of the index
 * buffer, while the indices themselves count from `firstVertex`.
 */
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

// Fractions become whole numbers: a normal part of -1 is stored as -127, texture 0.5 as 32768.
// Normals and shade have to lie in -1..1 and texture places in 0..1, as larger values do not fit.
PackedVertex packed(const MeshVertex& vertex) {
    PackedVertex result{{vertex.position.x, vertex.position.y, vertex.position.z}, {}, {}, {vertex.slot, 0, 0, 0}};
    for (int i = 0; i < 3; ++i) result.normalAndShade[i] = static_cast<int8_t>(std::lround(vertex.normal[i] * 127));
    result.normalAndShade[3] = static_cast<int8_t>(std::lround(vertex.shade * 127));
    for (int i = 0; i < 2; ++i) result.texture[i] = static_cast<uint16_t>(std::lround(vertex.texture[i] * 65535));
    return result;
}

// A triangle counts for a side if its normal leans that way in x or z, or upwards, since `sideOf`
// names a side only for views from above. One such part is enough, so a triangle seen from just
// some places of that side is kept too.
bool canBeSeen(const vec3& normal, Side from) {
    if (from == anySide) return true;
    float x = from == rightBack || from == rightFront ? 1 : -1, z = from == leftFront || from == rightFront ? 1 : -1;
    constexpr float edge = 1e-4f;
    return normal.x * x > edge || normal.y > edge || normal.z * z > edge;
}

/// Appends the triangles that each side sees to `sorted`, and tells where.
std::array<StoredMesh::Range, sideCount> sortBySide(const std::vector<uint32_t>& indices,
                                                    const std::vector<vec3>& places, std::vector<uint32_t>& sorted) {
    std::array<StoredMesh::Range, sideCount> ranges;
    // A triangle is repeated for each side that sees it: one that faces up is in every range.
    for (int side = anySide; side < sideCount; ++side) {
        const size_t first = sorted.size();
        for (size_t i = 0; i + 2 < indices.size(); i += 3) {
            vec3 a = places[indices[i]], b = places[indices[i + 1]], c = places[indices[i + 2]];
            if (canBeSeen(normalized(glm::cross(b - a, c - a)), static_cast<Side>(side)))
                sorted.insert(sorted.end(), indices.begin() + i, indices.begin() + i + 3);
        }
        ranges[side] = {first * sizeof(uint32_t), static_cast<GLsizei>(sorted.size() - first)};
    }
    return ranges;
}

}  // namespace

// `v` leads from the thing to the viewer. Too close to a border between sides, the answer is
// everything: (3, 5, -2) is `rightBack` with doubt 1 but `anySide` with doubt 2.
Side sideOf(const vec3& v, float doubt) {
    if (v.y <= doubt || std::abs(v.x) <= doubt || std::abs(v.z) <= doubt) return anySide;
    return v.z > 0 ? (v.x > 0 ? rightFront : leftFront) : (v.x > 0 ? rightBack : leftBack);
}

template <class Item>
Room MeshStore::Heap::store(const std::vector<Item>& items) {
    const size_t size = items.size() * sizeof(Item);
    const auto find = [&] {
        return std::ranges::find_if(free_, [&](const auto& room) { return room.second >= size; });
    };
    // After `grow` the second search finds room, as it adds more than `size` bytes.
    if (find() == free_.end()) grow(size);
    const auto [begin, found] = *find();
    free_.erase(begin);
    if (found > size) free_.emplace(begin + size, found - size);
    glBindBuffer(GL_COPY_WRITE_BUFFER, buffer_);
    glBufferSubData(GL_COPY_WRITE_BUFFER, static_cast<GLintptr>(begin), static_cast<GLsizeiptr>(size), items.data());
    return {begin, size};
}

void MeshStore::Heap::grow(size_t least) {
    // Half as much again, or the need plus 1 MiB if that is more: an empty heap asked for 3000
    // bytes gets 1051576.
    const size_t larger = size_ + std::max(size_ / 2, least + (1u << 20));
    Buffer buffer = Buffer::make();
    glBindBuffer(GL_COPY_WRITE_BUFFER, buffer);
    glBufferData(GL_COPY_WRITE_BUFFER, static_cast<GLsizeiptr>(larger), nullptr, GL_STATIC_DRAW);
    // The old bytes keep their offsets, so rooms given out before stay valid.
    if (size_) {
        glBindBuffer(GL_COPY_READ_BUFFER, buffer_);
        glCopyBufferSubData(GL_COPY_READ_BUFFER, GL_COPY_WRITE_BUFFER, 0, 0, static_cast<GLsizeiptr>(size_));
    }
    // The old buffer goes when this method ends; vertex arrays were set up with it, which is why
    // `get` describes them again.
    buffer_ = std::move(buffer);
    // Has to come before `size_` changes, as the new room begins at the old end.
    free({size_, larger - size_});
    size_ = larger;
}

void MeshStore::Heap::free(const Room& room) {
    if (room.size == 0) return;
    const auto joinNext = [&](auto place) {
        const auto next = std::next(place);
        if (next == free_.end() || place->first + place->second != next->first) return;
        place->second += next->second;
        free_.erase(next);
    };
    // Joining both ways leaves no free rooms side by side: with 0..100 and 150..200 free, giving
    // back 100..150 first makes 100..200, then 0..200.
    const auto place = free_.emplace(room.begin, room.size).first;
    joinNext(place);
    if (place != free_.begin()) joinNext(std::prev(place));
}

const StoredMesh& MeshStore::get(const std::shared_ptr<const Mesh>& mesh) {
    auto& entry = meshes_[mesh.get()];
    if (entry && entry->owner.lock() == mesh) {
        entry->unseen = 0;
        return *entry;
    }
    if (entry) free(*entry);  // of a mesh that is gone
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
    // A shadow needs no colours, so faces share their corners.
    std::map<std::array<float, 3>, uint32_t> known;
    std::vector<uint32_t> shadow;
    for (uint32_t index : mesh.shadowIndices.empty() ? mesh.indices : mesh.shadowIndices) {
        const vec3& place = places[index];
        // Only equal coordinates merge: a cube with 24 vertices, four for each face, has 8 corners
        // here.
        auto [corner, isNew] = known.try_emplace({place.x, place.y, place.z}, static_cast<uint32_t>(corners.size()));
        if (isNew) corners.push_back(place);
        shadow.push_back(corner->second);
    }
    std::vector<uint32_t> indices;
    entry.full.seenFrom = sortBySide(mesh.indices, places, indices);
    entry.shadow.seenFrom = sortBySide(shadow, corners, indices);

    entry.vertices = vertices_.store(vertices);
    entry.places = places_.store(corners);
    entry.indices = indices_.store(indices);
    // Each heap holds items of one size, so rooms begin at whole multiples of it and the division
    // leaves no rest.
    entry.full.firstVertex = static_cast<GLint>(entry.vertices.begin / sizeof(PackedVertex));
    entry.shadow.firstVertex = static_cast<GLint>(entry.places.begin / sizeof(vec3));
    for (StoredMesh::Form* form : {&entry.full, &entry.shadow})
        for (StoredMesh::Range& range : form->seenFrom) range.offset += entry.indices.begin;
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
    // Each vertex array remembers its own index buffer, so it is bound a second time for the
    // shadow's.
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

void MeshStore::free(const StoredMesh& entry) {
    vertices_.free(entry.vertices);
    places_.free(entry.places);
    indices_.free(entry.indices);
}

void MeshStore::forgetUnused() {
    std::erase_if(meshes_, [this](const auto& known) {
        StoredMesh& entry = *known.second;
        // A mesh that is gone is dropped at once; one still owned but not asked for stays 12 calls
        // and is freed in the 13th. `get` sets the count back to 0.
        if (!entry.owner.expired() && ++entry.unseen <= timesSpared) return false;
        free(entry);
        return true;
    });
}

}  // namespace platform::gl
