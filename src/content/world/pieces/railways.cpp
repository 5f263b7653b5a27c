#include "content/world/pieceBuilder.h"

namespace content {

namespace {

void plain(PieceBuilder& m) {
    m.land(ballast);
}

}  // namespace

std::span<const PieceRow> railPieces() {
    static constexpr PieceRow rows[] = {
        {"trainStraight", plain, {0, 0, 0, 12}, true},        {"trainStraightRoad", plain, {0, 0, 0, 12}, true},
        {"trainStraightRoadDif", plain, {0, 0, 0, 12}, true}, {"trainCross", plain, {0, 0, 0, 12}, true},
        {"trainBridge", plain, {0, 0, 0, 12}, true},
    };
    return rows;
}

}  // namespace content
