/*
 * Shapes the shores of islands that already have their numbers: bites of sea are taken out of the
 * coast, strips are marked where two islands meet, shores become beach or rock, and water is dug
 * around towns. The first three passes share one scan, which hands land cells to a visitor that
 * stamps squares. Visitors write to the map while the scan runs, so a bite changes what later
 * cells see. Beaches clear border marks, which works only for marks set before.
 */
#include <algorithm>

#include "world/generation/worldGenerator.h"

namespace game {

namespace {

/// The eight neighbours, in the order in which a coast cell looks for the sea.
constexpr Cell neighbours[] = {{1, -1}, {1, 0}, {1, 1}, {0, -1}, {0, 1}, {-1, -1}, {-1, 0}, {-1, 1}};

/// Calls with every cell of the square of 2 × half cells a side that has (i, j) at its middle.
template <class Visit>
void forEachCellOfSquare(int i, int j, int half, Visit visit) {
    // The upper ends are left out: half = 3 around i = 10 covers 7 to 12, and half = 0 visits
    // nothing.
    for (int k = i - half; k < i + half; ++k) {
        for (int l = j - half; l < j + half; ++l) visit(k, l);
    }
}

constexpr int stretch = 8;  // cells

/// Whether a stretch of cells along j lies within one island, or in the ocean, with all that surrounds it.
bool isPlain(const WorldMap& map, int i, int j) {
    // Cells along j lie side by side in memory, and a step in i is gridSizeY cells. The pointer
    // starts at j - 1, so i and j must be at least 1.
    const uint8_t* before = &map.continentNumber.cells()[static_cast<size_t>(i) * map.gridSizeY + j - 1];
    // Comparing a run with itself shifted by one cell shows that its values are all equal: here
    // the ten from j - 1 to j + 8.
    const auto isLike = [&](const uint8_t* other, int count) { return std::equal(before, before + count, other); };
    return isLike(before + 1, stretch + 1) && isLike(before - map.gridSizeY, stretch + 2) &&
           isLike(before + map.gridSizeY, stretch + 2);
}

/// Calls with every land cell that may have a neighbour of another level, up to the map's outermost ring.
template <class Visit>
void forEachEdgeCell(const WorldMap& map, Visit visit) {
    for (int i = 1; i < map.gridSizeX - 1; ++i) {
        for (int j = 1; j < map.gridSizeY - 1; ++j) {
            if (j + stretch < map.gridSizeY && isPlain(map, i, j)) {
                // The loop adds the eighth step. The cells skipped, j to j + 7, have only
                // neighbours of their own level.
                j += stretch - 1;
            } else if (map.continentNumber(i, j) != oceanLevel) {
                visit(i, j);
            }
        }
    }
}

bool isFarFromEdge(const WorldMap& map, int i, int j, int distance) {
    return std::min(i, j) > distance && i < map.gridSizeX - 1 - distance && j < map.gridSizeY - 1 - distance;
}

}  // namespace

void WorldGenerator::grillEdges() {
    forEachEdgeCell(map_, [this](int i, int j) {
        int oceans = 0;
        for (Cell n : neighbours) oceans += map_.continentNumber(i + n.i, j + n.j) == oceanLevel;
        // A straight shore has three sea neighbours, which is enough; a lone sea cell at a corner
        // isn't.
        if (oceans > 2) addEdgePoint(i, j);
    });
}

void WorldGenerator::addEdgePoint(int i, int j) {
    if (random_.range(0, 100) > settings_.grillChance) return;
    int half = random_.range(settings_.grillRadiusMin, settings_.grillRadiusMax) / 2;
    forEachCellOfSquare(i, j, half, [this](int k, int l) {
        map_.continentNumber.set(k, l, oceanLevel);
        map_.landMatrix.set(k, l, false);
        map_.waterMatrix.set(k, l, true);
    });
}

void WorldGenerator::addBorders() {
    forEachEdgeCell(map_, [this](int i, int j) {
        int level = map_.continentNumber(i, j);
        bool touchesOther = std::any_of(std::begin(neighbours), std::end(neighbours), [&](Cell n) {
            int other = map_.continentNumber(i + n.i, j + n.j);
            return other != level && other != oceanLevel;
        });
        if (!touchesOther) return;
        int size = random_.range(settings_.borderRadiusMin, settings_.borderRadiusMax);
        if (!isFarFromEdge(map_, i, j, size)) return;
        forEachCellOfSquare(i, j, size / 2, [this](int k, int l) { map_.border.set(k, l, true); });
    });
}

void WorldGenerator::addBeaches() {
    forEachEdgeCell(map_, [this](int i, int j) {
        const Cell* sea = std::find_if(std::begin(neighbours), std::end(neighbours),
                                       [&](Cell n) { return map_.continentNumber(i + n.i, j + n.j) == oceanLevel; });
        if (sea == std::end(neighbours)) return;
        // The first match counts, and the first two entries are (1, -1) and (1, 0). Sea at (1, 1)
        // alone gives rock.
        bool isBeach = sea < neighbours + 2;  // the sea lies towards rising i
        int size = random_.range(settings_.beachRadiusMin, settings_.beachRadiusMax);
        if (!isFarFromEdge(map_, i, j, size)) return;
        forEachCellOfSquare(i, j, size / 2, [&](int k, int l) {
            // Beach wins where squares overlap: rock leaves it alone, while beach replaces rock
            // laid earlier.
            if (!isBeach && map_.gebied(k, l) == Area::beach) return;
            map_.gebied.set(k, l, isBeach ? Area::beach : Area::rock);
            map_.border.set(k, l, false);
        });
    });
}

void WorldGenerator::makeWaterBorder() {
    auto isTown = [this](int i, int j) { return map_.region(i, j) == Region::town; };
    auto isCountryside = [this](int i, int j) { return map_.region(i, j) >= Region::innerCountryside; };
    // Leaves region alone, so the tests for town and countryside give the same answers during the
    // whole scan.
    auto dig = [this](int i, int j) {
        map_.riverMatrix.set(i, j, true);
        map_.landMatrix.set(i, j, false);
    };
    for (int i = 2; i < map_.gridSizeX - 2; ++i) {
        for (int j = 2; j < map_.gridSizeY - 2; ++j) {
            if (!isTown(i, j)) continue;
            bool isEdge = isCountryside(i - 1, j) || isCountryside(i + 1, j) || isCountryside(i, j + 1) ||
                          isCountryside(i, j - 1);
            if (!isEdge || map_.isNearBorder(i, j)) continue;
            dig(i, j);
            for (int side : {-1, 1}) {
                if (!isCountryside(i + side, j)) continue;
                dig(i + side, j);
                // At an outer corner the diagonal cell is dug too. With town at (10, 10) and
                // countryside at (11, 10) and (10, 11), digging (11, 11) joins the two arms.
                if (isCountryside(i, j + 1)) dig(i + side, j + 1);
                if (isCountryside(i, j - 1)) dig(i + side, j - 1);
            }
            for (int side : {-1, 1}) {
                if (!isCountryside(i, j + side)) continue;
                dig(i, j + side);
                // At an inner corner the town cell beside this one is dug as well, so that the
                // water doesn't hang together by a diagonal alone.
                if (isTown(i - 1, j + side)) dig(i - 1, j);
                if (isTown(i + 1, j + side)) dig(i + 1, j);
            }
        }
    }
}

}  // namespace game
