#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "platform/render/gl/gl.h"
#include "platform/render/gl/view.h"
#include "platform/render/lamps.h"
#include "platform/render/model.h"

namespace platform {
class MeshRenderer;
class Stage;
}  // namespace platform

namespace platform::gl {

/// How lamps light the ground of the land that a view sees, drawn from above: however many there are, a surface looks
/// them all up at once.
class LightMap {
public:
    LightMap();

    /// Nothing by day, when no lamp makes a difference.
    void draw(const Stage& stage, const View& view);
    void forgetUnused();
    bool isLit() const { return !corners_.empty(); }
    /// Leads from a place, as the view counts it, to the map: begin (x, z), 1 / size, height of the view.
    const vec4& area() const { return area_; }

private:
    /// Neighbouring surfaces of one slot of a mesh.
    struct Lamp {
        uint8_t slot;
        Bounds bounds;
        vec3 ahead;
    };
    struct Lamps {
        std::weak_ptr<const Mesh> owner;
        std::vector<Lamp> all;
    };
    struct Corner {
        vec2 place;   // from the view
        vec2 within;  // -1 .. 1; of a beam x is 0 .. 1 along it
        vec3 colour;
        float isBeam;
    };

    void frame(const View& view);
    const std::vector<Lamp>& lampsOf(const std::shared_ptr<const Mesh>& mesh, const LampLights& lights);
    void addLamps(const MeshRenderer& renderer, const View& view, const LampLights& lights, float lampsOn);
    void addGlow(const vec3& place, float reach, const vec3& colour);
    void addBeam(const vec3& place, const vec3& ahead, const LampLight& light, const vec3& colour);
    void addQuad(const vec2& middle, const vec2& along, const vec2& across, const vec3& colour, bool isBeam);

    Program program_;
    Framebuffer frame_ = Framebuffer::make();
    TextureName map_ = TextureName::make();
    VertexArray array_ = VertexArray::make();
    Buffer buffer_ = Buffer::make();
    std::unordered_map<const Mesh*, Lamps> known_;
    std::vector<Corner> corners_;
    vec4 area_{0};
};

}  // namespace platform::gl
