/*
 * Finds straight stretches of coast, stamps a yacht or industrial harbour on them from fixed
 * layouts, and ties each to the road network. The scan first lets a candidate find its sea side,
 * because the layouts, the check for free space and the access road all depend on that direction.
 * Stamping changes gebied but not continentNumber, so the next cells along the same coast still
 * qualify as coast; the check for free space keeps harbours apart.
 */
#include <algorithm>
#include <array>
#include <iterator>

#include "world/generation/worldGenerator.h"

namespace game {

namespace {

/// Cells in a harbour's own frame: u counts out to sea, v along the coast.
struct Part {
    // Both ends are included: {4, 4, -8, 9} is one cell wide and 18 long.
    int uFrom, uTo, vFrom, vTo;
};
using HarbourLayout = std::array<Part, 10>;  // what is left over lies at (0, 0), which is harbour anyway

// Piers one cell wide. These and the quays stay within u 1 to 9 and v -10 to 9, which isHarbour
// has found to be sea; a larger layout needs a larger test there.
constexpr HarbourLayout jetties[] = {
    {{{4, 4, -8, 9}, {8, 8, -8, 9}, {1, 9, 0, 0}}},
    {{{4, 4, 0, 9}, {8, 8, -9, 0}, {3, 8, -8, -8}, {3, 8, -4, -4}, {1, 9, 0, 0}, {4, 9, 4, 4}, {4, 9, 8, 8}}},
    {{{4, 4, -9, 9}, {8, 8, 0, 6}, {4, 9, -8, -8}, {4, 9, -4, -4}, {1, 9, 0, 0}, {4, 9, 9, 9}}},
    {{{4, 4, -8, -1}, {4, 4, 2, 9}, {8, 8, -8, -1}, {8, 8, 2, 9}, {1, 9, -3, -3}, {1, 9, 4, 4}}},
    {{{4, 4, -8, -2},
      {4, 4, 3, 9},
      {8, 8, -8, -2},
      {8, 8, 3, 9},
      {4, 8, -8, -8},
      {1, 4, -2, -2},
      {1, 4, 3, 3},
      {4, 8, 9, 9}}},
    {{{4, 4, -8, -1},
      {4, 4, 1, 9},
      {8, 8, -4, -1},
      {8, 8, 1, 9},
      {4, 9, -8, -8},
      {1, 8, -4, -4},
      {1, 4, 5, 5},
      {4, 8, 9, 9}}},
    {{{4, 4, -8, -5},
      {4, 4, -2, 2},
      {4, 4, 5, 9},
      {8, 8, -8, -5},
      {8, 8, -2, 2},
      {8, 8, 5, 9},
      {1, 8, -5, -5},
      {1, 8, 0, 0},
      {1, 8, 5, 5}}},
    {{{4, 4, -8, -5},
      {4, 4, -2, 2},
      {4, 4, 5, 9},
      {8, 8, -8, 2},
      {8, 8, 5, 9},
      {4, 8, -8, -8},
      {1, 4, -5, -5},
      {1, 4, 0, 0},
      {1, 4, 5, 5},
      {4, 8, 9, 9}}},
    {{{4, 4, -9, -6}, {4, 4, -3, 3}, {4, 4, 6, 9}, {8, 8, -8, 9}, {1, 4, -9, -9}, {1, 8, 0, 0}, {1, 4, 9, 9}}},
};

constexpr HarbourLayout quays[] = {
    {{{1, 8, -3, -1}, {4, 6, -7, -4}, {5, 8, 0, 3}, {8, 8, 4, 9}}},
    {{{6, 9, -7, 2}, {1, 5, -1, 1}, {4, 5, 2, 7}, {6, 6, 3, 7}}},
    {{{1, 9, -3, 0}, {4, 4, -9, -4}, {4, 6, 1, 7}, {5, 8, -5, -4}, {7, 7, 1, 3}}},
    {{{4, 5, -9, -4}, {1, 3, -6, -4}, {6, 7, -5, -4}, {8, 9, 1, 5}, {1, 7, 3, 5}, {4, 5, 6, 9}}},
    {{{1, 5, -7, -5}, {6, 8, 1, 6}, {1, 5, 4, 6}}},
    {{{1, 9, -7, -5}, {1, 6, 4, 6}, {5, 6, -10, -8}, {5, 6, 7, 9}, {7, 8, -4, -2}}},
    {{{1, 7, -10, -9}, {6, 7, -8, -7}, {1, 4, -4, 1}, {8, 9, -1, 7}, {1, 7, 6, 7}}},
    {{{7, 9, -10, 1}, {1, 6, -8, -7}, {1, 3, -1, 1}, {1, 8, 7, 8}}},
    {{{7, 9, -10, -6}, {1, 6, -8, -6}, {1, 9, -1, 0}, {7, 9, 1, 2}, {1, 6, 5, 7}, {3, 4, 8, 9}}},
};

constexpr int layoutCount = 9;
// One draw picks from either table, so both need the same number of layouts.
static_assert(std::size(jetties) == layoutCount && std::size(quays) == layoutCount);

template <class Visit>
void forEachCellOf(const Part& part, Visit visit) {
    for (int u = part.uFrom; u <= part.uTo; ++u) {
        for (int v = part.vFrom; v <= part.vTo; ++v) visit(u, v);
    }
}

}  // namespace

/// A coast cell with the direction in which the sea lies.
struct WorldGenerator::Harbour {
    Cell cell;
    // A unit step along one axis, set by isHarbour. While it is zero, u has no effect in at().
    Cell sea;

    bool facesAlongI() const { return sea.i != 0; }

    /// The map cell that lies u steps out to sea and v steps along the coast.
    Cell at(int u, int v) const {
        // v rises with the map coordinate on either side, so opposite coasts get mirrored layouts.
        // From {50, 80}, at(3, 2) is {47, 82} with the sea at {-1, 0} and {52, 83} with the sea at
        // {0, 1}.
        return facesAlongI() ? Cell{cell.i + u * sea.i, cell.j + v} : Cell{cell.i + v, cell.j + u * sea.j};
    }
};

void WorldGenerator::addHarbours() {
    // The margins keep isHarbour on the map, since it looks up to ten cells away in each
    // direction.
    for (int i = 10; i <= map_.gridSizeX - 12; ++i) {
        for (int j = 10; j <= map_.gridSizeY - 12; ++j) {
            if (map_.continentNumber(i, j) == oceanLevel) continue;
            Harbour harbour{{i, j}, {}};
            if (isHarbour(harbour)) addHarbourPoint(harbour);
        }
    }
}

/// True on a long straight coast that faces the open sea, away from the middle of the map. Sets the harbour's side.
bool WorldGenerator::isHarbour(Harbour& harbour) const {
    auto isOcean = [this](Cell cell) { return map_.continentNumber(cell.i, cell.j) == oceanLevel; };
    auto [i, j] = harbour.cell;
    int middleX = map_.gridSizeX / 2, middleY = map_.gridSizeY / 2;
    // The first side that matches is final. On a corner with sea on two sides, the other isn't
    // tried when this one fails the test below.
    if (i > middleX && isOcean({i + 1, j})) {
        harbour.sea = {1, 0};
    } else if (j < middleY && isOcean({i, j - 1})) {
        harbour.sea = {0, -1};
    } else if (j > middleY && isOcean({i, j + 1})) {
        harbour.sea = {0, 1};
    } else if (i < middleX && isOcean({i - 1, j})) {
        harbour.sea = {-1, 0};
    } else {
        return false;
    }
    for (int v = -10; v <= 9; ++v) {
        // The row behind the coast must be land and the ten rows before it sea. The coast row
        // itself isn't tested, apart from the cell the harbour starts from.
        if (isOcean(harbour.at(-1, v))) return false;
        for (int u = 1; u <= 10; ++u) {
            if (!isOcean(harbour.at(u, v))) return false;
        }
    }
    return true;
}

void WorldGenerator::addHarbourPoint(const Harbour& harbour) {
    bool isYachtHarbour = random_.range(0, 100) > 50;
    int depth = random_.range(8, 15);
    // An industrial harbour depends on the order of the Area codes: lower ones than
    // plotBehindSidewalk rule it out. Both draws are already used up by then.
    if (!isYachtHarbour && map_.gebied(harbour.cell.i, harbour.cell.j) < Area::plotBehindSidewalk) return;

    bool isFree = true;
    // Wider and deeper than what gets built, which leaves room between harbours.
    forEachCellOf({-20, 8, -15, 14}, [&](int u, int v) {
        Cell cell = harbour.at(u, v);
        int area = map_.gebied(cell.i, cell.j);
        isFree = isFree && map_.contains(cell) && area != Area::yachtHarbour && area != Area::industrialHarbour;
    });
    if (!isFree) return;

    auto build = [&](const Part& part) {
        forEachCellOf(part, [&](int u, int v) {
            Cell cell = harbour.at(u, v);
            map_.gebied.set(cell.i, cell.j, isYachtHarbour ? Area::yachtHarbour : Area::industrialHarbour);
        });
    };
    // The base on land, 20 cells along the coast. A yacht harbour has the coast row only; an
    // industrial one with depth 10 covers u -9 to 0. Both include (0, 0), where the unused parts
    // of a layout fall.
    build(isYachtHarbour ? Part{0, 0, -9, 10} : Part{1 - depth, 0, -10, 9});
    for (const Part& part : (isYachtHarbour ? jetties : quays)[random_.range(0, layoutCount)]) build(part);
    roadFromHarbour(harbour);
}

/// An access road: inland to the next line of the streets' half pitch, then straight on over land, towards the middle
/// of the map, until it meets a road.
void WorldGenerator::roadFromHarbour(const Harbour& harbour) {
    constexpr int pitch = 6;
    auto [i, j] = harbour.cell;
    // Rounding down moves inland unless the sea lies towards falling coordinates, where one pitch
    // is added: 100 becomes 96, or 102 with the sea at -1.
    auto inland = [](int coordinate, int sea) { return coordinate / pitch * pitch + (sea < 0 ? pitch : 0); };
    Cell start = {inland(i, harbour.sea.i), inland(j, harbour.sea.j)};

    auto join = [&](Cell step) {
        auto isLand = [this](int i, int j) { return map_.continentNumber(i, j) != oceanLevel; };
        Cell cell = start;
        while (!map_.wegMatrix(cell.i, cell.j)) {
            // The second cell is the one that the road's width will cover. Nothing is laid until a
            // road is met, so a failed attempt leaves no stub.
            if (!isLand(cell.i, cell.j) || !isLand(cell.i + std::abs(step.j), cell.j + std::abs(step.i))) return false;
            cell = {cell.i + step.i, cell.j + step.j};
        }
        layHarbourRoad(start, cell);
        return true;
    };
    Cell alongI = {i < map_.gridSizeX / 2 ? 1 : -1, 0}, alongJ = {0, j < map_.gridSizeY / 2 ? 1 : -1};
    // Decides which direction is tried first. On a map 4000 wide, i = 900 is 1100 from the middle,
    // more than 1000, so the road tries i first.
    bool isFarOut = std::abs(i - map_.gridSizeX / 2) > map_.gridSizeX / 4;
    if (!join(isFarOut ? alongI : alongJ) && !join(isFarOut ? alongJ : alongI)) log_.information("Geen weg gevonden");
    // The piece from the start to the coast, laid even when no road was found. It must come after
    // the joins: it can mark the start as road, and a join would then stop at once.
    layHarbourRoad(start, harbour.facesAlongI() ? Cell{i, start.j} : Cell{start.i, j});
}

/// A straight road, two cells wide, between two cells that share a row or a column.
void WorldGenerator::layHarbourRoad(Cell from, Cell to) {
    if (from == to) return;
    // The extra width goes to the axis the road doesn't run along: {10, 30} to {14, 30} fills i 10
    // to 14 and j 30 to 31. Cells that share neither coordinate would give a filled block.
    int wideJ = from.j == to.j, wideI = !wideJ;
    for (int i = std::min(from.i, to.i); i <= std::max(from.i, to.i) + wideI; ++i) {
        for (int j = std::min(from.j, to.j); j <= std::max(from.j, to.j) + wideJ; ++j) map_.wegMatrix.set(i, j, true);
    }
}

}  // namespace game
