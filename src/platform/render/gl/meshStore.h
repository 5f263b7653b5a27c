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

/// A mesh in graphics memory.
struct StoredMesh {
    struct Range {
        size_t offset = 0;  // bytes
        GLsizei count = 0;
    };
    VertexArray vertexArray;
    Buffer vertices, indices;
    std::array<Range, sideCount> seenFrom;
    uint32_t number = 0;  ///< small and unique, to sort by
    std::weak_ptr<const Mesh> owner;
};

/// Uploads each mesh once and forgets it some time after its last owner has.
class MeshStore {
public:
    const StoredMesh& get(const std::shared_ptr<const Mesh>& mesh);
    void forgetUnused();

private:
    std::unordered_map<const Mesh*, std::unique_ptr<StoredMesh>> meshes_;
    uint32_t lastNumber_ = 0;
};

}  // namespace platform::gl
