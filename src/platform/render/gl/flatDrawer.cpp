/*
 * Turns lines and canvases into coloured, textured triangles and draws them with one shader
 * program. Both kinds are built as a fresh vertex list at each call; `send` uploads it with its
 * indices and sets program, matrix and blending, then `drawIndices` draws ranges of what was sent
 * last. The calls need that order, and textures are fetched for the first time before `send`.
 */
#include "platform/render/gl/flatDrawer.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/render/canvasRenderer.h"
#include "platform/render/gl/shaders.h"
#include "platform/render/lineRenderer.h"

namespace platform::gl {

// The vertex array keeps the attribute layout and the index buffer bound here, so later it is
// enough to bind the array. Colour bytes are normalized: 255 arrives in the shader as 1.
FlatDrawer::FlatDrawer(TextureStore& textures, Renderer::Counts& counts)
    : textures_(textures), counts_(counts), program_(shaders::flatVertex, shaders::flatFragment) {
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, texture)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), offset(offsetof(Vertex, colour)));
    for (int i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
}

void FlatDrawer::send(const std::vector<Vertex>& vertices, const std::vector<uint32_t>& indices, const mat4& toScreen) {
    program_.use();
    program_.set("toScreen", toScreen);
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(uint32_t)), indices.data(),
                 GL_STREAM_DRAW);
    blend(GL_ONE_MINUS_SRC_ALPHA);
}

// `first` and `count` are in indices, but the library wants the start in bytes: first 6 becomes
// byte 24.
void FlatDrawer::drawIndices(GLuint texture, size_t first, size_t count) {
    bindTexture(mainUnit, texture);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count), GL_UNSIGNED_INT, offset(first * sizeof(uint32_t)));
    ++counts_.calls;
}

void FlatDrawer::drawLine(const LineRenderer& line, const View& view) {
    const size_t count = line.points.size();
    if (count < 2) return;
    auto colourOf = [](const vec4& colour) {
        auto byte = [](float part) { return static_cast<uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
        return Colour{byte(colour.r), byte(colour.g), byte(colour.b), byte(colour.a)};
    };
    // Places are taken relative to the eye, so each one is also the line of sight to it, as needed
    // for `across`.
    std::vector<vec3> points;
    for (const vec3& point : line.points)
        points.push_back((line.inWorld ? point : line.object().toWorld(point)) - view.eye);
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    float length = 0;
    for (size_t i = 0; i < count; ++i) {
        // The ends have no neighbour on one side and use themselves, so `before` is zero at the
        // first point and `length` starts at 0.
        vec3 before = points[i] - points[i ? i - 1 : 0], after = points[std::min(i + 1, count - 1)] - points[i];
        vec3 along = normalized(normalized(before) + normalized(after));
        vec3 across = normalized(glm::cross(along, view.flat ? view.ahead : points[i]));
        // Width and colour change with the number of the point, not with the distance: of 5 points
        // the third has part 0.5. At least 2 points keep the divisor above zero.
        float part = static_cast<float>(i) / static_cast<float>(count - 1);
        across *= lerp(line.startWidth, line.endWidth, part) / 2;
        length += glm::length(before);
        Colour colour = colourOf(line.startColour + (line.endColour - line.startColour) * part);
        float place = length * line.textureScale;
        vertices.push_back({points[i] + across, {place, 0}, colour});
        vertices.push_back({points[i] - across, {place, 1}, colour});
        // Point i owns vertices 2i and 2i + 1, so points 0 and 1 are joined by triangles 0, 1, 2
        // and 2, 1, 3.
        uint32_t first = static_cast<uint32_t>(i) * 2;
        if (i + 1 < count)
            indices.insert(indices.end(), {first, first + 1, first + 2, first + 2, first + 1, first + 3});
    }
    const GLuint texture = textures_.get(line.texture);
    send(vertices, indices, view.toScreen);
    drawIndices(texture, 0, indices.size());
}

void FlatDrawer::drawCanvas(const CanvasRenderer& canvas, const mat4& toScreen, bool inWorld) {
    if (canvas.batches().empty()) return;
    std::vector<Vertex> vertices;
    vertices.reserve(canvas.vertices().size());
    for (const CanvasVertex& vertex : canvas.vertices())
        vertices.push_back({vec3(vertex.position, 0), vertex.texture, vertex.colour});
    for (const auto& batch : canvas.batches()) textures_.get(batch.texture);  // sends them while no state needs it
    if (!inWorld) glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    send(vertices, canvas.indices(), toScreen);
    for (const auto& batch : canvas.batches()) {
        if (batch.clip && !inWorld) {
            glEnable(GL_SCISSOR_TEST);
            // Both edges are rounded and then subtracted, so neighbouring clips meet without a
            // gap: x 10.4 with width 10.4 gives left 10, right 21, width 11. A negative size
            // becomes 0, which glScissor accepts.
            GLint left = std::lround(batch.clip->x), bottom = std::lround(batch.clip->y);
            glScissor(left, bottom, std::max(0l, std::lround(batch.clip->x + batch.clip->width) - left),
                      std::max(0l, std::lround(batch.clip->y + batch.clip->height) - bottom));
        }
        drawIndices(textures_.get(batch.texture), batch.firstIndex, batch.indexCount);
        glDisable(GL_SCISSOR_TEST);
    }
}

}  // namespace platform::gl
