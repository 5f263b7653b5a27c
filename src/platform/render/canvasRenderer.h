#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "platform/math.h"
#include "platform/render/texture.h"

namespace platform {

class Stage;

/// A rectangle in pixels of the screen, or in units of a canvas that stands in the world.
struct CanvasArea {
    float x = 0, y = 0;  ///< its lower left corner
    float width = 0, height = 0;

    bool operator==(const CanvasArea&) const = default;
};

struct CanvasVertex {
    vec2 position{0};  ///< pixels from the lower left corner of the screen, y up
    vec2 texture{0};   ///< (0, 0) is the texture's top left, (1, 1) its bottom right
    Colour colour{255, 255, 255, 255};
};

/// The flat triangles of one canvas: the widget toolkit fills it, the renderer draws it, also between the cameras.
/// It needs no graphics: without a window it merely holds what would be drawn.
class CanvasRenderer {
public:
    explicit CanvasRenderer(Stage& stage);
    ~CanvasRenderer();
    CanvasRenderer(const CanvasRenderer&) = delete;

    /// Place among the cameras: drawn after every camera whose order is not higher. Equal canvases: the older first.
    int order = 100;
    bool visible = true;
    /// Set: the canvas stands in the world with this pose, seen by cameras like any other thing (name tags).
    std::optional<mat4> worldPose;
    int layer = 0;  ///< of a canvas in the world

    // --- what is drawn, in this order, until `clear`
    void clear();
    /// Triangles from vertices by index. A null texture is plain white.
    void triangles(std::span<const CanvasVertex> vertices, std::span<const uint32_t> indices,
                   const std::shared_ptr<Texture>& texture = nullptr);
    /// An upright rectangle that shows `part` of the texture (in 0..1, measured like `CanvasVertex::texture`).
    void rectangle(const CanvasArea& area, Colour colour, const std::shared_ptr<Texture>& texture = nullptr,
                   vec2 partFrom = {0, 0}, vec2 partTo = {1, 1});
    /// From now on nothing is drawn outside `area`; none lifts the limit. Clips of a turned canvas stay upright.
    void clip(std::optional<CanvasArea> area) { clip_ = area; }

    // --- for the renderer
    struct Batch {
        std::shared_ptr<Texture> texture;
        std::optional<CanvasArea> clip;
        size_t firstIndex = 0, indexCount = 0;
    };
    const std::vector<CanvasVertex>& vertices() const { return vertices_; }
    const std::vector<uint32_t>& indices() const { return indices_; }
    const std::vector<Batch>& batches() const { return batches_; }

private:
    Stage& stage_;
    std::vector<CanvasVertex> vertices_;
    std::vector<uint32_t> indices_;
    std::vector<Batch> batches_;
    std::optional<CanvasArea> clip_;
};

}  // namespace platform
