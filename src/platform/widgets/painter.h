#pragma once

#include <span>
#include <vector>

#include "platform/render/canvasRenderer.h"
#include "platform/widgets/rect.h"

namespace platform {

class SceneObject;

/// Draws widgets onto a canvas: takes shapes in the coordinates of one widget after the other.
class Painter {
public:
    /// `toCanvas` takes points of the world to pixels; a unit is `pixels` long. 0: unknown, as in the world.
    Painter(CanvasRenderer& out, const mat4& toCanvas, float pixels)
        : out_(out), toCanvas_(toCanvas), pixels_(pixels) {}

    /// In how many pixels letters of a size should be drawn.
    int letterPixels(float size) const;

    /// From now on shapes are given as seen from this object.
    void moveTo(const SceneObject& object);

    void rectangle(const Rect& place, const vec4& colour, const std::shared_ptr<Texture>& texture = nullptr,
                   const Rect& part = {{0, 0}, {1, 1}});
    /// A fan around its first corner. Texture corners are measured from the top left.
    void fan(std::span<const vec2> corners, std::span<const vec2> texture, const vec4& colour,
             const std::shared_ptr<Texture>& picture);

    // --- what holds until it is taken back, in reverse order
    void fade(float alpha);
    void endFade() { alphas_.pop_back(); }
    void clip(const Rect& place);  ///< nothing shows outside; of a turned widget, the upright rectangle around it
    void endClip();
    void grow(float factor, vec2 about);
    void endGrow() { shapes_.pop_back(); }

private:
    vec2 toPixels(vec2 point) const;

    CanvasRenderer& out_;
    mat4 toCanvas_;
    float pixels_;
    mat4 object_{1};
    std::vector<float> alphas_;
    std::vector<Rect> clips_;
    std::vector<vec3> shapes_;  // pixels: offset x and y, factor
    std::vector<CanvasVertex> vertices_;
    std::vector<uint32_t> indices_;
};

}  // namespace platform
