#pragma once

#include "platform/render/camera.h"
#include "platform/render/gl/gl.h"
#include "platform/render/renderer.h"

namespace platform::gl {

/// Works over a finished picture. It goes from one target to the other, and comes back by exchanging them.
class ScreenPasses {
public:
    explicit ScreenPasses(Renderer::Counts& counts);

    void setSize(int width, int height) { spare_ = Target(width, height, true); }
    const Target& spare() const { return spare_; }  ///< free while a picture is drawn

    /// Takes the steps out of slanted edges.
    void smooth(Target& screen);
    /// The effects of a camera, on its part of the picture; `time` in seconds.
    void addEffects(const Camera& camera, Target& screen, float time);

private:
    void pass(const Program& program, const Target& from, const Target& to, const vec4& part);
    void blur(Target& screen, const vec4& part, float reach);

    Renderer::Counts& counts_;
    Program smoothing_, blurring_, effects_;
    VertexArray noArray_ = VertexArray::make();
    Target spare_;
};

}  // namespace platform::gl
