#include "content/world/pieceBuilder.h"

namespace content {

namespace {

void plain(PieceBuilder& m) {
    m.land(concrete);
}

void jetty(PieceBuilder& m) {
    m.openWater();
    m.box(wood, {0, -0.3f, 0}, {8, 0.3f, 8});
    m.solid({0, -0.3f, 0}, {8, 0.3f, 8});
}

}  // namespace

std::span<const PieceRow> harbourPieces() {
    static constexpr PieceRow rows[] = {
        {"yHavenStraight", jetty, {0, 0, 0, 12}, true},      {"yHavenCornerInside", jetty, {0, 0, 0, 12}, true},
        {"yHavenCornerOutside", jetty, {0, 0, 0, 12}, true}, {"haven2", plain, {0, 0, 0, 12}, true},
        {"haven2Fence", plain, {0, 0, 0, 12}, true},         {"haven2FenceCorner", plain, {0, 0, 0, 12}, true},
    };
    return rows;
}

}  // namespace content
