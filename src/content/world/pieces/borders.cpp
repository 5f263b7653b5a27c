#include "content/world/pieceBuilder.h"

namespace content {

namespace {

void plain(PieceBuilder& m) {
    m.land(mud);
}

void waterStraight(PieceBuilder& m) {
    m.openWater();
    m.bank(mud);
}

void waterCornerInside(PieceBuilder& m) {
    m.openWater();
    m.bankCorner(mud);
}

void waterCornerOutside(PieceBuilder& m) {
    waterStraight(m);
    m.bank(mud, -90);
}

}  // namespace

std::span<const PieceRow> borderPieces() {
    static constexpr PieceRow rows[] = {
        {"borderMain", plain, {0, 0, 0, 12}, true},
        {"borderEdge", plain, {0, 0, 0, 12}, true},
        {"borderRoad", plain, {0, 0, 0, 12}, true},
        {"borderTrain", plain, {0, 0, 0, 12}, true},
        {"borderTrainBridge", plain, {0, 0, 0, 12}, true},
        {"borderTrainCross", plain, {0, 0, 0, 12}, true},
        {"borderWaterCornerInside", waterCornerInside, {0, 0, 0, 12}, true},
        {"borderWaterCornerOutside", waterCornerOutside, {0, 0, 0, 12}, true},
        {"borderWaterStraight", waterStraight, {0, 0, 0, 12}, true},
    };
    return rows;
}

}  // namespace content
