#pragma once

#include "content/world/pieceBuilder.h"

namespace content {

/// Large things that stand alone between the fields, so that people can say where they have been. They fill one cell.
inline constexpr int landmarkKinds = 6;

void drawLandmark(PieceBuilder& m, int kind, int theme);

}  // namespace content
