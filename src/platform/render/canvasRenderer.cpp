/*
 * Gathers a canvas's triangles into shared vertex and index lists, split into batches by texture
 * and clip area. Drawing order is kept, because new triangles can join just the last batch. The
 * stage holds a plain pointer to the renderer from construction to destruction.
 */
#include "platform/render/canvasRenderer.h"

#include "platform/render/stage.h"

namespace platform {

CanvasRenderer::CanvasRenderer(Stage& stage) : stage_(stage) {
    stage_.canvases.push_back(this);
}
CanvasRenderer::~CanvasRenderer() {
    std::erase(stage_.canvases, this);
}

// Drops the clip area as well, so it has to be set again before refilling.
void CanvasRenderer::clear() {
    vertices_.clear();
    indices_.clear();
    batches_.clear();
    clip_.reset();
}

void CanvasRenderer::triangles(std::span<const CanvasVertex> vertices, std::span<const uint32_t> indices,
                               const std::shared_ptr<Texture>& texture) {
    // Equal if neither has a clip area, or both have the same one.
    auto sameClip = [&](const Batch& batch) {
        return batch.clip.has_value() == clip_.has_value() && (!clip_ || *batch.clip == *clip_);
    };
    if (batches_.empty() || batches_.back().texture != texture || !sameClip(batches_.back()))
        batches_.push_back({texture, clip_, indices_.size(), 0});
    batches_.back().indexCount += indices.size();
    // Callers count from 0: with 4 vertices already stored, their index 2 becomes 6.
    uint32_t first = static_cast<uint32_t>(vertices_.size());
    vertices_.insert(vertices_.end(), vertices.begin(), vertices.end());
    for (uint32_t index : indices) indices_.push_back(first + index);
}

void CanvasRenderer::rectangle(const CanvasArea& area, Colour colour, const std::shared_ptr<Texture>& texture,
                               vec2 partFrom, vec2 partTo) {
    float right = area.x + area.width, top = area.y + area.height;
    // `partFrom` belongs to the top left corner and `partTo` to the bottom right, so y in the
    // texture runs against y on the canvas.
    const CanvasVertex corners[] = {{{area.x, area.y}, {partFrom.x, partTo.y}, colour},
                                    {{right, area.y}, partTo, colour},
                                    {{right, top}, {partTo.x, partFrom.y}, colour},
                                    {{area.x, top}, partFrom, colour}};
    const uint32_t indices[] = {0, 1, 2, 0, 2, 3};
    triangles(corners, indices, texture);
}

}  // namespace platform
