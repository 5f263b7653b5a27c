#pragma once

#include <array>
#include <memory>
#include <unordered_map>

#include "platform/render/gl/gl.h"
#include "platform/render/model.h"

namespace platform::gl {

/// From which side a thing is seen, in its own space: from above one of its four corners, or anyhow. Of a thing seen
/// from above a corner, more than half of the faces look away; they are left out before they cost anything.
enum Side { anySide, leftBack, rightBack, leftFront, rightFront, sideCount };

/// The side from which `towardsViewer` comes; `doubt` is how far off any of its parts may be.
Side sideOf(const vec3& towardsViewer, float doubt);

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
    std::weak_ptr<const Mesh> owner;
};

/// Uploads each mesh once and forgets it some time after its last owner has.
class MeshStore {
public:
    const StoredMesh& get(const std::shared_ptr<const Mesh>& mesh);
    void forgetUnused();

    /// Makes all meshes the source of what is drawn, in full or as shadows; instances come from the bound buffer.
    void bind(bool shadow) const { glBindVertexArray(shadow ? shadowArray_ : fullArray_); }

private:
    /// Graphics memory that grows at its end.
    class Heap {
    public:
        size_t append(const void* data, size_t size);
        GLuint name() const { return buffer_; }
        void clear() { used_ = 0; }

    private:
        Buffer buffer_;
        size_t used_ = 0, size_ = 0;
    };

    void store(const Mesh& mesh, StoredMesh& entry);
    StoredMesh::Form storeIndices(const std::vector<uint32_t>& indices, const std::vector<vec3>& places);
    void describeVertices();

    std::unordered_map<const Mesh*, std::unique_ptr<StoredMesh>> meshes_;
    uint32_t lastNumber_ = 0;
    size_t forgotten_ = 0;  // meshes whose memory is not used again yet
    Heap vertices_, places_, indices_;
    VertexArray fullArray_ = VertexArray::make(), shadowArray_ = VertexArray::make();
};

}  // namespace platform::gl
