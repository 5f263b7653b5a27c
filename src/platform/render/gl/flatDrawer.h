/*
 * Holds one shader program and one pair of buffers that lines and canvases share: each `send`
 * replaces what the one before left there.
 */
#pragma once

#include <vector>

#include "platform/render/gl/textureStore.h"
#include "platform/render/gl/view.h"
#include "platform/render/renderer.h"

namespace platform {
class CanvasRenderer;
class LineRenderer;
}  // namespace platform

namespace platform::gl {

/// Draws what is flat and shines by itself: lines in the world and canvases.
class FlatDrawer {
public:
    FlatDrawer(TextureStore& textures, Renderer::Counts& counts);

    void drawLine(const LineRenderer& line, const View& view);
    void drawCanvas(const CanvasRenderer& canvas, const mat4& toScreen, bool inWorld);

private:
    struct Vertex {
        // Relative to the eye for lines; for canvases z is 0 and x and y are in the canvas's own
        // units.
        vec3 position;
        vec2 texture;
        Colour colour;
    };

    void send(const std::vector<Vertex>& vertices, const std::vector<uint32_t>& indices, const mat4& toScreen);
    void drawIndices(GLuint texture, size_t first, size_t count);

    // Both are only referred to, so they have to outlive this.
    TextureStore& textures_;
    Renderer::Counts& counts_;
    Program program_;
    Buffer vertices_ = Buffer::make(), indices_ = Buffer::make();
    VertexArray array_ = VertexArray::make();
};

}  // namespace platform::gl
