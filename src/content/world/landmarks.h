#pragma once

#include <vector>

#include "content/world/pieceBuilder.h"

namespace content {

/// Large things that stand alone between the fields, so that people can say where they have been. They fill one cell.
inline constexpr int landmarkKinds = 6;

/// Adds what stops a car, as x and z.
void drawLandmark(PieceBuilder& m, int kind, int theme, std::vector<vec2>& trunks);

}  // namespace content
