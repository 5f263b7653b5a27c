#pragma once

#include <array>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "content/models/slots.h"
#include "platform/physics/collider.h"
#include "platform/random.h"
#include "platform/render/modelBuilder.h"
#include "platform/scene/sceneObject.h"

namespace platform {
struct Material;
}

namespace content {

using platform::Axis;
using platform::SceneObject;
using platform::vec2;
using platform::vec3;

/// What wheels and feet feel on a piece. Hard ground needs no mark.
enum class Ground { hard, grass, gravel, sand };

/// A piece of the map in the making. It fills the cell from -4 to 4 on x and z, with the ground at y 0 and the water at
/// `waterLevel`; the game turns it, and mirrors some along x. Whatever reaches an edge must look the same on every
/// piece that can lie there.
class PieceBuilder : public platform::ModelBuilder {
public:
    static constexpr float half = 4, waterLevel = -1.2f, bed = -2.2f;

    PieceBuilder(int region, int variant) : ModelBuilder(Stands::free), region(region), variant(variant) {}

    const int region;   ///< game::Region: the same kind looks different in a town and between fields
    const int variant;  ///< of several looks that are drawn at random

    bool isTown() const { return region <= 1; }
    /// How far the verge of a road reaches in from the edge: fields come closer than pavements.
    float vergeWidth() const { return isTown() ? 0.5f : 1.5f; }

    /// Dry land under the whole cell, down to the bed of the waters beside it.
    void land(int slot, Ground kind = Ground::hard, int sides = earth);
    /// A colour on the ground, between two corners (x, z). Higher ones cover lower ones.
    void flat(int slot, vec2 from, vec2 to, float height = 0.008f);

    // --- what bodies touch. The land carries them by itself; these stand on it or over water.
    void solid(vec3 foot, vec3 size);  ///< heeds `place`
    /// The same round, so that cars glance off.
    void pillar(vec3 foot, float radius, float height);
    void solidHull(std::vector<vec3> points);
    /// A part of its own that breaks when a car runs into it, and stands again when the piece is laid anew. Its
    /// splinters have the plain colour of a slot.
    void breakable(const char* name, int slot, vec3 foot, vec3 size, const std::function<void()>& shapes);
    /// The same at the water, where swimmers climb out.
    void shore(vec3 foot, vec3 size);
    void shoreHull(std::vector<vec3> points);
    /// Water under the whole cell, for whoever falls in.
    void openWater();
    // --- rivers are two cells wide, so a piece has its bank on one side, or land at one corner only
    void bank(int slot, float yaw = 0);  ///< along +x, turned
    void bankCorner(int slot);           ///< at +x and -z

    /// Components that the piece's object gets.
    void with(std::function<void(SceneObject& piece)> add) { additions_.push_back(std::move(add)); }

    /// The look without what nobody sees or what would show where two pieces meet.
    platform::Model finish() const;
    const std::vector<std::function<void(SceneObject&)>>& additions() const { return additions_; }

private:
    std::vector<std::function<void(SceneObject&)>> additions_;
};

/// A piece that is drawn when its first copy is made.
class PieceDesign {
public:
    explicit PieceDesign(void (*draw)(PieceBuilder&), int region = 0, int variant = 0)
        : draw_(draw), region_(region), variant_(variant) {}
    /// Gives an object the piece's look, colliders and components.
    void show(SceneObject& root, const std::shared_ptr<platform::Material>& material);

private:
    void (*draw_)(PieceBuilder&);
    int region_, variant_;
    platform::Model model_;  // without parts until it is drawn
    std::vector<std::function<void(SceneObject&)>> additions_;
};

/// How one kind of piece is made.
struct PieceRow {
    const char* kind;
    void (*draw)(PieceBuilder& m);
    std::array<int, 4> amount;    ///< copies made ahead, by region; more are made when they run out
    bool sameEverywhere = false;  ///< one model for all regions
    int variants = 1;
    bool isPlain = false;  ///< keeps its colours on all islands
};

// By topic, each in a source of its own.
std::span<const PieceRow> roadPieces();
std::span<const PieceRow> streetPieces();  ///< pavements, and the lanes of villages
std::span<const PieceRow> landPieces();
std::span<const PieceRow> riverPieces();
std::span<const PieceRow> railPieces();
std::span<const PieceRow> coastPieces();
std::span<const PieceRow> harbourPieces();
std::span<const PieceRow> borderPieces();

}  // namespace content
