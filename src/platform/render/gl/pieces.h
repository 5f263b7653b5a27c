#pragma once

#include <vector>

#include "platform/render/gl/meshStore.h"
#include "platform/render/gl/textureStore.h"
#include "platform/render/gl/view.h"
#include "platform/render/material.h"
#include "platform/render/renderer.h"

namespace platform::gl {

class Surfaces;

/// What differs from one drawn thing to the next of the same mesh, as the shaders read it.
struct Instance {
    vec4 rows[3];
    vec4 colour;
    vec4 emissionAndPalette;
};

/// Solid pieces are drawn one kind after the other.
enum class Kind { usual, subject, cover };

/// The meshes that one view sees, drawn in as few calls as their order allows.
class Pieces {
public:
    explicit Pieces(Renderer::Counts& counts) : counts_(counts) {}

    void clear();
    /// What is returned may be changed until the next one is added.
    Instance& add(const View& view, const std::shared_ptr<const Mesh>& mesh, const Material& material, const mat4& pose,
                  Kind kind = Kind::usual);
    /// Puts them in order and sends them to the graphics; before drawing.
    void prepare();

    void drawSolid(const View& view, const Surfaces& surfaces) { draw(solid_, view, surfaces); }
    void drawSubject(const View& view, const Surfaces& surfaces) { draw(subject_, view, surfaces); }
    void drawCovers(const View& view, const Surfaces& surfaces) { draw(covers_, view, surfaces); }
    void drawWater(const View& view, const Surfaces& surfaces);  ///< after what is solid
    void drawFront(const View& view, const Surfaces& surfaces) { draw(front_, view, surfaces); }
    void drawClear(const View& view, const Surfaces& surfaces) { draw(clear_, view, surfaces); }
    /// Only their forms, with the program in use.
    void drawShadows(const View& view) { drawForms(solid_, view); }

    int count() const { return static_cast<int>(pieces_.size()); }
    TextureStore& textures() { return textures_; }
    void forgetUnused();

private:
    struct Piece {
        uint64_t order = 0;  // solid pieces of equal order share a call
        const StoredMesh* mesh = nullptr;
        const Material* material = nullptr;
        Side side = anySide;
        bool mirrored = false;
        float distance = 0;
        Instance instance;
    };
    struct Order {
        std::vector<uint32_t> pieces;
        size_t firstInstance = 0;
    };

    void drawForms(const Order& order, const View& view);
    Order& orderOf(const Material& material, Kind kind);
    void draw(const Order& order, const View& view, const Surfaces& surfaces);
    template <class Alike, class Begin>
    void drawRuns(const Order& order, const View& view, bool shadow, Alike alike, Begin begin);
    void drawRun(const Piece& first, size_t firstInstance, size_t count, bool shadow);
    void pointAtInstances(size_t first, bool shadow);
    void handOver(long triangles);

    Renderer::Counts& counts_;
    MeshStore meshes_;
    TextureStore textures_;
    std::vector<Piece> pieces_;
    Order solid_, subject_, covers_, water_, front_, clear_;
    std::vector<Instance> instances_;  // in the order of drawing
    Buffer instanceBuffer_ = Buffer::make();
    long waiting_ = 0;  // triangles that the graphics has been given but not told to draw
    const bool hasBaseInstance_ = epoxy_gl_version() >= 42 || epoxy_has_gl_extension("GL_ARB_base_instance");
    const bool isSoftware_ = isSoftware();
};

}  // namespace platform::gl
