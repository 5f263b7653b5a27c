#include "content/world/pieceBuilder.h"

namespace content {

namespace {

void plain(PieceBuilder& m) {
    m.land(sand);
}

void ocean(PieceBuilder& m) {
    m.openWater();
}

}  // namespace

std::span<const PieceRow> coastPieces() {
    static constexpr PieceRow rows[] = {
        {"ocean", ocean, {0, 0, 0, 150}, true},
        {"beach", plain, {0, 0, 0, 12}, true},
        {"beachCornerInside", plain, {0, 0, 0, 12}, true},
        {"beachCornerOutside", plain, {0, 0, 0, 12}, true},
        {"beachEntrance", plain, {0, 0, 0, 12}, true},
        {"beachInham", plain, {0, 0, 0, 12}, true},
        {"beachTussen", plain, {0, 0, 0, 12}, true},
        {"beachStraight", plain, {0, 0, 0, 12}, true},
        {"rock", plain, {0, 0, 0, 12}, true},
        {"rockCorner", plain, {0, 0, 0, 12}, true},
        {"rockStraight", plain, {0, 0, 0, 12}, true},
        {"rockLos", plain, {0, 0, 0, 12}, true},
        {"rockEnd", plain, {0, 0, 0, 12}, true},
        {"rockTussen", plain, {0, 0, 0, 12}, true},
    };
    return rows;
}

}  // namespace content
