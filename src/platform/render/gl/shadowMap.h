#pragma once

#include "platform/render/gl/gl.h"
#include "platform/render/gl/view.h"

namespace platform {
class Light;
class Stage;
}  // namespace platform

namespace platform::gl {

class Pieces;

/// What the sun sees of the part of the land that a camera sees.
class ShadowMap {
public:
    ShadowMap();

    /// Leaves its pieces behind in `pieces`.
    void draw(const Stage& stage, const View& view, Pieces& pieces, bool fine);

    /// Leads from a place, as the view counts it, to one on the map and its depth.
    const mat4& fromWorld() const { return fromWorld_; }
    float texel() const { return 1.0f / static_cast<float>(size_); }

private:
    void setSize(int size);
    View fromSun(const Light& sun, const View& view) const;
    static void gather(const Stage& stage, const View& view, const View& fromSun, Pieces& pieces);

    Program depth_;
    Framebuffer frame_;
    TextureName map_;
    int size_ = 0;
    mat4 fromWorld_{1};
};

}  // namespace platform::gl
