#pragma once

#include <array>
#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

#include "platform/render/gl/gl.h"
#include "platform/render/model.h"

namespace platform::gl {

/// From which side a thing is seen, in its own space: from above one of its four corners, or anyhow. Of a thing seen
/// from above a corner, more than half of the faces look away; they are left out before they cost anything.
enum Side { anySide, leftBack, rightBack, leftFront, rightFront, sideCount };

/// The side from which `towardsViewer` comes; `doubt` is how far off any of its parts may be.
Side sideOf(const vec3& towardsViewer, float doubt);

/// A part of a buffer, in bytes.
struct Room {
    size_t begin = 0, size = 0;
};

/// Where a mesh lies in the graphics memory that all meshes share.
struct StoredMesh {
    struct Range {
        size_t offset = 0;  // bytes
        GLsizei count = 0;
    };
    struct Form {
        GLint firstVertex = 0;
        std::array<Range, sideCount> seenFrom;
    };
    Form full, shadow;    ///< the latter has places only, and no small details
    uint32_t number = 0;  ///< unique, to sort by
    Room vertices, places, indices;
    std::weak_ptr<const Mesh> owner;
    int unseen = 0;  ///< how often it was spared since it was drawn last
};

/// Uploads each mesh once and forgets it some time after it was drawn last.
class MeshStore {
public:
    const StoredMesh& get(const std::shared_ptr<const Mesh>& mesh);
    void forgetUnused();

    /// Makes all meshes the source of what is drawn, in full or as shadows; instances come from the bound buffer.
    void bind(bool shadow) const { glBindVertexArray(shadow ? shadowArray_ : fullArray_); }

private:
    /// Graphics memory that grows only when no free part of it is large enough. It holds items of one size, so that
    /// each part begins at a whole item.
    class Heap {
    public:
        template <class Item>
        Room store(const std::vector<Item>& items);
        void free(const Room& room);
        GLuint name() const { return buffer_; }

    private:
        void grow(size_t least);

        Buffer buffer_;
        size_t size_ = 0;
        std::map<size_t, size_t> free_;  // size by place; neighbours are joined
    };

    void store(const Mesh& mesh, StoredMesh& entry);
    void free(const StoredMesh& entry);
    void describeVertices();

    std::unordered_map<const Mesh*, std::unique_ptr<StoredMesh>> meshes_;
    uint32_t lastNumber_ = 0;
    Heap vertices_, places_, indices_;
    VertexArray fullArray_ = VertexArray::make(), shadowArray_ = VertexArray::make();
};

}  // namespace platform::gl
