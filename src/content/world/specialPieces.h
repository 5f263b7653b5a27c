#pragma once

#include <span>
#include <vector>

#include "content/world/pieceBuilder.h"

namespace platform {
class Resources;
}

namespace content {

/// Makes the pieces of the special areas known, as templates "gebieden/...".
void addSpecialPieces(platform::Resources& resources);

struct SpecialRow {
    const char* path;  ///< after "gebieden/"
    void (*draw)(PieceBuilder& m);
};

// One source for each area.
std::span<const SpecialRow> circuitPieces();
std::span<const SpecialRow> industryPieces();
std::span<const SpecialRow> zombiePieces();
std::span<const SpecialRow> armyPieces();
std::span<const SpecialRow> airportPieces();
std::span<const SpecialRow> amusementParkPieces();
std::span<const SpecialRow> bankPieces();

/// The plain cells of an area, in several looks (`m.variant`).
struct GroundLook {
    void (*drawGround)(PieceBuilder& m);
    void (*drawThings)(PieceBuilder& m);
};
constexpr int groundVariants = 6;
/// In the order of game::areaGround::Look.
std::span<const GroundLook> areaGrounds();

// --- what the areas share

// Their ground: concrete slabs, earth, the chequers of the amusement park, and marble.
void slabs(PieceBuilder& m);
void wasteland(PieceBuilder& m);
void chequers(PieceBuilder& m);
void marble(PieceBuilder& m);
/// A flat colour of any outline (x, z).
void flatShape(PieceBuilder& m, int slot, const std::vector<vec2>& outline, float height = 0.008f);
/// A part of a flat ring; angles as yaws.
void flatArc(PieceBuilder& m, int slot, vec2 centre, float inner, float outer, float fromYaw, float toYaw,
             float height = 0.008f, int steps = 6);
/// The same all round the middle of the piece.
void flatRing(PieceBuilder& m, int slot, float inner, float outer, float height, int stepsOfHalf = 8);
/// A block that also stops cars.
platform::ModelBuilder::Shape& block(PieceBuilder& m, int slot, vec3 foot, vec3 size);
/// A hall along z under a round roof, open at both ends; it stops cars at its sides only.
void vault(PieceBuilder& m, int slot, vec3 foot, float halfWidth, float height, float length, float thickness = 0.25f);
/// The mark of a level corner that looks alike from all sides: eight walls, two of which fences run into.
void octagon(PieceBuilder& m, int slot, vec3 foot, float halfWidth, float height, float taper = 1);
void solidOctagon(PieceBuilder& m, float halfWidth, float height);  ///< what stops bodies at one
/// So dry that it breaks when a car runs into it. Each of a piece has a name of its own.
void addDeadTree(PieceBuilder& m, const char* name, vec3 at, float yaw, float size);
void addFlag(PieceBuilder& m, vec3 at, int slot, float height = 3.4f);

/// A part of a piece that moves: a model of its own, so that no side of it is left out.
SceneObject& addMoving(SceneObject& parent, const char* name, vec3 at, platform::Model (*build)());

}  // namespace content
