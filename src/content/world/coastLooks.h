#pragma once

#include "world/building/mapCover.h"

namespace content {

class PieceBuilder;

/// Lays such a ground on a piece, which takes the colours of its island with it.
void cover(PieceBuilder& m, game::mapCover::Look look);

/// How far rocks reach towards a cell without any. Before them lies a ledge, onto which swimmers climb.
constexpr float openRock = 3.4f;  // units from the middle

/// Crags that rise from the edges of the rocks, and go on from cell to cell.
game::mapCover::Look rockLook();
/// What wind and waves have drawn on a beach.
game::mapCover::Look sandLook();
/// Pools and tussocks of the strip between two islands. Where the ground of an island reaches in, it stays low.
game::mapCover::Look marshLook(bool isLow);

}  // namespace content
