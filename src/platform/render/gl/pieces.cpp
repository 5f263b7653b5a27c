/*
 * Gathers what one view sees, sorts it and draws each run of alike neighbours with one instanced
 * call. `add` stores a piece and puts its index into one of six lists; `prepare` sorts the lists
 * and lays all instances in one buffer in that same order; the drawing methods walk a list and
 * find its instances by position alone. So the calls must come as `clear`, `add`, `prepare`, then
 * drawing: what is added or changed after `prepare` doesn't reach the buffer. Pieces hold bare
 * pointers to meshes and materials, which must live until the last drawing.
 */
#include "platform/render/gl/pieces.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

#include "platform/render/gl/surfaces.h"

namespace platform::gl {

// The lists hold indices into `pieces_`, so they are emptied together with it.
void Pieces::clear() {
    pieces_.clear();
    for (Order* order : {&solid_, &subject_, &covers_, &water_, &front_, &clear_}) order->pieces.clear();
}

// Pieces point straight into the mesh store, so none gathered before this may be drawn if its mesh
// is dropped here.
void Pieces::forgetUnused() {
    meshes_.forgetUnused();
    textures_.forgetUnused();
}

// The returned reference points into a vector, which may move when the next piece is added.
Instance& Pieces::add(const View& view, const std::shared_ptr<const Mesh>& mesh, const Material& material,
                      const mat4& pose, Kind kind) {
    Piece& piece = pieces_.emplace_back();
    piece.mesh = &meshes_.get(mesh);
    piece.material = &material;
    vec3 place = vec3(pose[3]) - view.eye;
    auto exact = [](float part) {  // a quarter turn leaves traces where 0 and 1 should be
        float whole = std::round(part);
        return std::abs(part - whole) < 1e-6f ? whole : part;
    };
    // glm keeps matrices by column, so the first index is the axis. Only the axes are rounded; the
    // place, counted from the eye, stays as it is.
    for (int row = 0; row < 3; ++row)
        piece.instance.rows[row] = {exact(pose[0][row]), exact(pose[1][row]), exact(pose[2][row]), place[row]};
    piece.instance.colour = material.colour;
    piece.instance.emissionAndPalette =
        vec4(material.emission, static_cast<float>(textures_.paletteRow(material.texture)));
    // A negative determinant turns the winding of the triangles round; `drawRuns` makes up for it.
    piece.mirrored = glm::determinant(glm::mat3(pose)) < 0;
    piece.distance = glm::dot(place, view.ahead);

    // In a flat view all rays are parallel, so the direction is the same everywhere; otherwise it
    // leads from the middle of the mesh to the eye.
    vec3 middle = vec3(pose * vec4(mesh->bounds.centre(), 1)) - view.eye, towards = view.flat ? -view.ahead : -middle;
    glm::mat3 axes(pose);
    // These products turn the direction into the mesh's own space without an inverse, which is
    // enough as only a common factor is left over.
    vec3 local(glm::dot(axes[0], towards), glm::dot(axes[1], towards), glm::dot(axes[2], towards));
    // A wide ground begins behind all that lies on it.
    if (view.flat) piece.distance += glm::dot(glm::abs(local), mesh->bounds.size()) / 2;
    // At a scale of 2, an eye 6 units away is 3 mesh units away, but `local` comes out as 12: 3
    // times 4. The radius is multiplied by the same 4, so both compare.
    float size = glm::dot(axes[1], axes[1]);  // `local` has grown by it
    piece.side = sideOf(local, view.flat ? 1e-3f : mesh->radius * size);

    // Plain materials all count as texture 0, so their pieces can lie side by side and share a
    // call.
    uint32_t texture = Surfaces::drawsPictures(material) ? textures_.get(material.texture) : 0;
    // The tall first: they hide what is lower, which then costs only what is seen of it.
    uint64_t lowness = 255 - static_cast<uint64_t>(std::clamp(mesh->bounds.size().y * 16, 0.0f, 255.0f));
    // From the top bit: 8 bits lowness, 24 texture, 24 mesh number, then the side, and mirroring
    // in the lowest. A mesh 5 units high gets 255 - 80 = 175 and comes before one of 2 units with
    // 223; from about 16 units on all get 0.
    piece.order = (lowness << 56) | (static_cast<uint64_t>(texture & 0xFFFFFF) << 32) |
                  (static_cast<uint64_t>(piece.mesh->number & 0xFFFFFF) << 8) |
                  (static_cast<uint64_t>(piece.side) << 1) | piece.mirrored;
    orderOf(material, kind).pieces.push_back(static_cast<uint32_t>(pieces_.size() - 1));
    return piece.instance;
}

// The tests go by rank: water and other clear surfaces keep their lists whatever their kind, and a
// cover that draws pictures counts as solid.
Pieces::Order& Pieces::orderOf(const Material& material, Kind kind) {
    if (material.surface == Surface::water) return water_;
    if (material.surface != Surface::solid) return clear_;
    if (material.inFront) return front_;
    if (kind == Kind::subject) return subject_;
    return kind == Kind::cover && !Surfaces::drawsPictures(material) ? covers_ : solid_;
}

void Pieces::prepare() {
    for (Order* order : {&solid_, &subject_, &covers_, &front_})
        std::sort(order->pieces.begin(), order->pieces.end(), [&](uint32_t a, uint32_t b) {
            // `std::sort` may swap equals; the index keeps them in the order of adding.
            return pieces_[a].order < pieces_[b].order || (pieces_[a].order == pieces_[b].order && a < b);
        });
    // Blending needs the far ones first, so here distance counts and not the key.
    for (Order* order : {&water_, &clear_})
        std::stable_sort(order->pieces.begin(), order->pieces.end(),
                         [&](uint32_t a, uint32_t b) { return pieces_[a].distance > pieces_[b].distance; });
    instances_.clear();
    for (Order* order : {&solid_, &subject_, &covers_, &water_, &front_, &clear_}) {
        // With 3 solid pieces and 2 of the subject, the covers begin at instance 5.
        order->firstInstance = instances_.size();
        for (uint32_t i : order->pieces) instances_.push_back(pieces_[i].instance);
    }
    glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(instances_.size() * sizeof(Instance)), instances_.data(),
                 GL_STREAM_DRAW);
    textures_.uploadPalettes();
}

void Pieces::drawWater(const View& view, const Surfaces& surfaces) {
    glEnable(GL_BLEND);
    // Water is tested against depth but doesn't write it, so one sheet can't cut out another. The
    // mask must come back on, as it also governs clearing.
    glDepthMask(GL_FALSE);
    draw(water_, view, surfaces);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
}

void Pieces::drawForms(const Order& order, const View& view) {
    drawRuns(
        order, view, true, [](const Piece&, const Piece&) { return true; }, [](const Piece&) {});
}

void Pieces::draw(const Order& order, const View& view, const Surfaces& surfaces) {
    const Program* used = nullptr;
    const Material* prepared = nullptr;
    const bool isClear = &order == &clear_ || &order == &water_;
    // Plain solid materials differ in what each instance carries, such as colour, so they may
    // share a call. Clear ones may not, as the blending depends on the material.
    auto alike = [&](const Piece& a, const Piece& b) {
        return a.material == b.material ||
               (!isClear && !Surfaces::drawsPictures(*a.material) && !Surfaces::drawsPictures(*b.material));
    };
    auto begin = [&](const Piece& piece) {
        const Material& material = *piece.material;
        const Program& program = surfaces.programFor(material);
        if (&program != used) program.use();
        // These settings belong to a program, so a change of program needs them again even for the
        // same material.
        if (surfaces.takesPictures(program) && (&program != used || &material != prepared)) {
            bool palette = material.texture && material.texture->isPalette();
            GLuint main = textures_.get(palette ? nullptr : material.texture),
                   shine = textures_.get(material.emissionTexture);
            bindTexture(mainUnit, main);
            bindTexture(emissionUnit, shine);
            program.set("textureScaleAndOffset", vec4(material.textureScale, material.textureOffset));
            program.set("cutOut", isClear ? 0.004f : 0.5f);
        }
        if (isClear) blend(material.surface == Surface::glowing ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
        used = &program;
        prepared = &material;
    };
    drawRuns(order, view, false, alike, begin);
}

/// Neighbours of the same order that are `alike` share a call; `begin` prepares it.
template <class Alike, class Begin>
void Pieces::drawRuns(const Order& order, const View& view, bool shadow, Alike alike, Begin begin) {
    const std::vector<uint32_t>& pieces = order.pieces;
    if (pieces.empty()) return;
    meshes_.bind(shadow);
    pointAtInstances(0, shadow);
    for (size_t i = 0, end; i < pieces.size(); i = end) {
        const Piece& first = pieces_[pieces[i]];
        auto joins = [&](const Piece& next) { return next.order == first.order && alike(first, next); };
        // Keys A, A, B give the runs 0 to 2 and 2 to 3. In the lists sorted by distance, equal
        // keys join only where they happen to be neighbours.
        for (end = i + 1; end < pieces.size() && joins(pieces_[pieces[end]]); ++end) {
        }
        begin(first);
        // Clockwise is the front by default; a mirrored mesh or a flipped view reverses it, and
        // both together cancel out.
        glFrontFace(first.mirrored != view.flipped ? GL_CCW : GL_CW);
        drawRun(first, order.firstInstance + i, end - i, shadow);
    }
}

void Pieces::drawRun(const Piece& first, size_t firstInstance, size_t count, bool shadow) {
    const StoredMesh::Form& form = shadow ? first.mesh->shadow : first.mesh->full;
    const StoredMesh::Range& range = form.seenFrom[first.side];
    // Without a base instance in the call, the attributes themselves must be moved to the start of
    // each run.
    if (!hasBaseInstance_) pointAtInstances(firstInstance, shadow);
    if (hasBaseInstance_)
        glDrawElementsInstancedBaseVertexBaseInstance(GL_TRIANGLES, range.count, GL_UNSIGNED_INT, offset(range.offset),
                                                      static_cast<GLsizei>(count), form.firstVertex,
                                                      static_cast<GLuint>(firstInstance));
    else
        glDrawElementsInstancedBaseVertex(GL_TRIANGLES, range.count, GL_UNSIGNED_INT, offset(range.offset),
                                          static_cast<GLsizei>(count), form.firstVertex);
    long triangles = static_cast<long>(range.count) / 3 * static_cast<long>(count);
    ++counts_.calls;
    counts_.triangles += triangles;
    handOver(triangles);
}

/// Tells the bound meshes where the instances begin.
void Pieces::pointAtInstances(size_t first, bool shadow) {
    // `glVertexAttribPointer` takes the buffer that is bound at this moment, so this must come
    // first.
    glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer_);
    // An instance has 80 bytes, so row 1 of instance 2 begins at 176. Shadows need only the three
    // rows of the pose.
    for (int i = 0; i < (shadow ? 3 : 5); ++i)
        glVertexAttribPointer(4 + i, 4, GL_FLOAT, GL_FALSE, sizeof(Instance),
                              offset(first * sizeof(Instance) + i * sizeof(vec4)));
}

/// Software graphics fills in nothing before it is told to, so it is told to now and then: its other threads then work
/// while this one goes on.
void Pieces::handOver(long triangles) {
    constexpr long portion = 10000;
    // The sum runs on across calls and lists: two runs of 6000 triangles make 12000, and the
    // second one flushes.
    waiting_ += triangles;
    if (!isSoftware_ || waiting_ < portion) return;
    waiting_ = 0;
    glFlush();
}

}  // namespace platform::gl
