// Open ground, lawns and parks.

#include "content/world/breakables.h"
#include "content/world/groundLooks.h"
#include "content/world/pieceBuilder.h"

namespace content {

namespace {

// Builds tiles of open ground, paved in region 0 and grassy elsewhere, and lawns crossed by paths.
// The table at the end ties each piece name to a function that draws into the PieceBuilder it is
// handed. The park pieces share one function and differ only in the sides they pass to it.
constexpr float out = PieceBuilder::half;

void ground(PieceBuilder& m) {
    m.land(m.region == 0 ? pavement : grass, m.region == 0 ? Ground::hard : Ground::grass);
    m.with([looks = groundLooks(m.region)](SceneObject& piece) {
        auto& cover = piece.add<game::groundCover>();
        cover.look = looks;
        cover.makeFence = addRoadsideFence;
    });
}

// Follows the same surface rule as ground, so change both together, but adds no ground cover and
// thus no roadside fences.
void bare(PieceBuilder& m) {
    m.land(m.region == 0 ? pavement : grass, m.region == 0 ? Ground::hard : Ground::grass);
}

/// A path from the middle to each side that it leaves by.
void park(PieceBuilder& m, bool east, bool west, bool north, bool south) {
    constexpr float wide = 1.3f;
    m.land(grass, Ground::grass);
    // This strip includes the middle, so the other arms start at its edge, z = 1.3 or -1.3, and do
    // not overlap it.
    m.flat(path, {west ? -out : -wide, -wide}, {east ? out : wide, wide});
    if (north) m.flat(path, {-wide, wide}, {wide, out});
    if (south) m.flat(path, {-wide, -out}, {wide, -wide});
}

void parkStraight(PieceBuilder& m) {
    park(m, false, false, true, true);
}
void parkCorner(PieceBuilder& m) {
    park(m, true, false, true, false);
}
void parkT(PieceBuilder& m) {
    park(m, true, true, false, true);
}
void parkX(PieceBuilder& m) {
    park(m, true, true, true, true);
}

}  // namespace

std::span<const PieceRow> landPieces() {
    static constexpr PieceRow rows[] = {
        {"land", ground, {80, 80, 100, 150}},     {"land2", bare, {4, 40, 20, 4}},
        {"grass", ground, {10, 60, 4, 4}},        {"parkStraight", parkStraight, {4, 30, 4, 4}},
        {"parkCorner", parkCorner, {4, 8, 4, 4}}, {"parkT", parkT, {4, 6, 4, 4}},
        {"parkX", parkX, {1, 2, 1, 1}},
    };
    return rows;
}

}  // namespace content
