// Rivers are two cells wide: most pieces are half of one, with the bank at +x.

#include "content/world/pieceBuilder.h"

namespace content {

namespace {

int bankSlot(const PieceBuilder& m) {
    return m.isTown() ? quay : grass;
}

void waterStraight(PieceBuilder& m) {
    m.openWater();
    m.bank(bankSlot(m));
}

/// Where two rivers meet: only a corner of land, at +x and -z.
void waterCornerInside(PieceBuilder& m) {
    m.openWater();
    m.bankCorner(bankSlot(m));
}

/// The outer side of a bend: the river goes on at -x and -z.
void waterCornerOutside(PieceBuilder& m) {
    m.openWater();
    m.bank(bankSlot(m));
    m.bank(bankSlot(m), -90);
}

}  // namespace

std::span<const PieceRow> riverPieces() {
    static constexpr PieceRow rows[] = {
        {"waterStraight", waterStraight, {10, 40, 40, 40}},
        {"waterStraightVlonder", waterStraight, {1, 4, 4, 4}},
        {"waterStraightVlonderJump", waterStraight, {1, 4, 6, 6}},
        {"waterCornerInside", waterCornerInside, {4, 8, 6, 6}},
        {"waterCornerOutside", waterCornerOutside, {4, 8, 6, 6}},
        {"sidewalkBridge", waterStraight, {4, 8, 4, 4}},
    };
    return rows;
}

}  // namespace content
