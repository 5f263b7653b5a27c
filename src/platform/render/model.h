#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/math.h"

namespace platform {

struct Bounds {
    vec3 min{0}, max{0};

    vec3 centre() const { return (min + max) * 0.5f; }
    vec3 size() const { return max - min; }
};

struct MeshVertex {
    vec3 position{0};
    vec3 normal{0, 1, 0};
    vec2 texture{0};   ///< place in the main texture, (0, 0) at its top left; used when the texture is no palette
    uint8_t slot = 0;  ///< which colour of the palette
    float shade = 1;   ///< 1 in the open, less where surfaces meet
};

/// Triangles that are drawn in one go. Seen from outside, cross(b - a, c - a) points at the viewer.
struct Mesh {
    std::vector<MeshVertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<uint32_t> shadowIndices;  ///< what is large enough to throw a shadow worth drawing; empty: all
    Bounds bounds;
    float radius = 0;  ///< of the sphere around the middle of the bounds

    void measure();
};

/// A piece of a model that rules address: by name, by tag, or as the thing that turns about its pivot.
struct ModelPart {
    std::string name;
    std::string tag;
    int parent = -1;                   ///< index in the model; -1: the root
    vec3 position{0};                  ///< of the pivot, seen from the parent's pivot
    quat rotation{1, 0, 0, 0};         ///< relative to the parent
    std::shared_ptr<const Mesh> mesh;  ///< relative to the pivot; none for a mere marker
};

/// A tree of parts; parents stand before their children, the root is the first.
struct Model {
    std::vector<ModelPart> parts;

    const ModelPart* find(std::string_view name) const;
    size_t triangles() const;
    Bounds bounds() const;
};

}  // namespace platform
