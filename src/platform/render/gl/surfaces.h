#pragma once

#include <array>

#include "platform/render/gl/lightMap.h"
#include "platform/render/gl/shadowMap.h"
#include "platform/render/gl/view.h"
#include "platform/render/material.h"

namespace platform {
class Stage;
}

namespace platform::gl {

/// The programs that colour the land, and the light in which they do so.
class Surfaces {
public:
    Surfaces();

    /// Tells the programs what sun, lamps and haze make of what this view sees; `fine` softens the edges of shadows.
    void light(const Stage& stage, const View& view, const ShadowMap& shadows, const LightMap& lamps, bool fine);
    /// Draws what follows in two parts, until told to stop: what lies outside an opening in the picture, given by its
    /// middle and radius in pixels; and what lies within, as if it were glass. The ground and the feet of walls, up to
    /// the height of `foot` (from the viewer), never open, nor do walls that it stands before.
    void open(const vec3& opening, const vec3& foot, bool within);
    void close() { isOpen_ = false; }
    /// Lights what follows from all sides, whatever the hour: by a share from 0, as usual, to 1.
    void brighten(float share);

    const Program& programFor(const Material& material) const;
    /// Whether the program reads a material's pictures, so that it must be told of each material.
    bool takesPictures(const Program& program) const { return &program == &lit_->textured || &program == &unlit_; }
    /// Whether more than its numbers and its palette makes this material differ from others.
    static bool drawsPictures(const Material& material);

private:
    /// For lit things, at one level of quality.
    struct Lit {
        explicit Lit(const std::string& quality);
        Program solid, solidLamps, open, openLamps, textured, water;
    };
    std::array<const Program*, 7> programs() const;

    Lit plainLit_{""}, fineLit_{"SOFT "};
    const Lit* lit_ = &plainLit_;
    Program unlit_;
    TextureName noise_;
    vec3 sunlight_{0}, ambient_{0};
    bool hasLamps_ = false, isOpen_ = false;
};

}  // namespace platform::gl
