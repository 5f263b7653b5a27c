#pragma once

#include "world/building/groundCover.h"

namespace content {

class PieceBuilder;

/// What the open land of a region looks like at a place. The looks are made as they are first seen, and shared.
using GroundLooks = std::function<const game::groundCover::Look&(const game::groundCover::Place&)>;
GroundLooks groundLooks(int region);

/// Looks of a piece by the block that it lies in, so that every street has a manner of its own. `variant` of the
/// builder differs from cell to cell.
GroundLooks blockLooks(int region, int manners, void (*draw)(PieceBuilder& m, int manner));

}  // namespace content
