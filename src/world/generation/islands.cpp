/*
 * Lays out the islands: how many there are, which level each gets, where their points lie and
 * which cells become land. The steps build on each other: determineContinents sizes the list,
 * placeContinents fills in the points, and determineTerrain paints discs around them and numbers
 * the land by the nearest point. All of them take from the same run of random draws, so an added,
 * dropped or reordered draw changes the map that follows.
 */
#include <algorithm>
#include <cmath>
#include <utility>

#include "world/generation/lattice.h"
#include "world/generation/worldGenerator.h"

namespace game {

namespace {

struct Direction {
    double x = 0, y = 0;
};

/// Cosine and sine of an angle in turns. Written out, since the libraries' own results differ in the last digit from
/// one machine to the next, and one cell more or less changes every later draw.
Direction directionOf(double turns) {
    // Brings any number of turns into one round: 2.3 and -0.7 both become 0.3.
    turns -= std::floor(turns);
    int quarter = static_cast<int>(turns * 4);
    // Only the part within the quarter goes into the series, which keeps the angle small enough
    // for 24 terms to suffice. For 0.3 the quarter is 1 and the rest 0.05 turns, about 0.314
    // radians.
    double angle = (turns - quarter * 0.25) * 6.283185307179586;
    double cosine = 0, sine = 0, term = 1;
    for (int n = 0; n < 24; n += 4) {  // the power series of both at once
        cosine += term;
        term *= angle / (n + 1);
        sine += term;
        term *= angle / (n + 2);
        cosine -= term;
        term *= angle / (n + 3);
        sine -= term;
        term *= angle / (n + 4);
    }
    // Turns the result back by whole quarters: 0.3 gives about (-0.309, 0.951).
    switch (quarter) {
        case 0:
            return {cosine, sine};
        case 1:
            return {-sine, cosine};
        case 2:
            return {-cosine, -sine};
        default:
            return {sine, -cosine};
    }
}

int squaredDistance(Cell a, Cell b) {
    return (a.i - b.i) * (a.i - b.i) + (a.j - b.j) * (a.j - b.j);
}

/// Calls with every cell that lies nearer to the centre than the radius.
template <class Visit>
void forEachCellOfDisc(Cell centre, int radius, Visit visit) {
    for (int i = centre.i - radius; i <= centre.i + radius; ++i) {
        int rest = radius * radius - (i - centre.i) * (i - centre.i);
        int half = static_cast<int>(std::sqrt(static_cast<double>(rest)));
        // Keeps out cells at exactly the radius. With radius 5 and i three off the centre, rest is
        // 16 and half drops from 4 to 3. In the outermost rows half becomes -1 and nothing is
        // visited, so radius 0 gives no cells.
        if (half * half >= rest) --half;
        for (int j = centre.j - half; j <= centre.j + half; ++j) visit(i, j);
    }
}

}  // namespace

void WorldGenerator::determineContinents() {
    // Drawn even when the count is fixed, so that both settings use up the same number of draws.
    float drawn = getRandom();
    int count = settings_.continents;
    if (settings_.useRandomContinentAmount) {
        int choices = settings_.maxContinents - settings_.minContinents + 1;
        count = settings_.minContinents + static_cast<int>(drawn * static_cast<float>(choices));
    }
    // The search for distinct levels would never end with more islands than themes.
    count = std::clamp(count, 1, levelThemes);  // each island needs a theme of its own
    // Odd counts from 5 up put one island in the middle, which is the last in the list: 5 gives a
    // ring of 4 and a middle one, while 3 gives a ring of 3.
    int middle = count == 1 || count == 3 ? 0 : count % 2;
    ringIslands_ = count - middle;
    map_.islands.resize(count);
    fillRandomContinentArray(count);
}

void WorldGenerator::fillRandomContinentArray(int count) {
    std::vector<int> levels;
    while (static_cast<int>(levels.size()) < count) {
        int level = random_.range(0, levelThemes);
        if (std::find(levels.begin(), levels.end(), level) == levels.end()) levels.push_back(level);
    }
    for (int p = 0; p < count; ++p) std::swap(levels[p], levels[random_.range(p, count)]);
    for (int row = 0; row < count; ++row) map_.islands[row].level = levels[row];
}

void WorldGenerator::placeContinents() {
    // The main point sits in the slot after those of the discs.
    constexpr int mainPoint = Island::discs;
    int sizeX = map_.gridSizeX, sizeY = map_.gridSizeY;
    for (int row = 0; row < ringIslands_; ++row) {
        float part = static_cast<float>(row + 1) / static_cast<float>(ringIslands_);
        float bend = getRandom();
        float out = getRandom() * static_cast<float>(sizeY) * 0.0625f;
        // Ring islands are spread evenly over the round, and bend shifts each by at most a
        // sixteenth of its own part. With four islands the second lies at 0.5 turns, give or take
        // 0.031.
        Direction direction = directionOf(part + part * (bend - 0.5f) * 0.125f);
        map_.islands[row].points[mainPoint] = {
            snapToStreets(static_cast<int>(direction.x * (out + sizeX / 4)) + sizeX / 2),
            snapToStreets(static_cast<int>(direction.y * (out + sizeY / 4)) + sizeY / 2)};
    }
    bool hasMiddleIsland = ringIslands_ < static_cast<int>(map_.islands.size());
    if (hasMiddleIsland) {
        map_.islands.back().points[mainPoint] = {snapToStreets(sizeX / 2 + 8), snapToStreets(sizeY / 2 + 8)};
    }

    auto placeDisc = [&](int row, int disc) {
        Island& island = map_.islands[row];
        // Gives each search its own allowance of hits; a used-up counter would let the next disc
        // pass unchecked.
        cityNearIteration_ = 0;
        Cell found = recursiveCoordinateAroundPoint(island.points[mainPoint], getRandom(), row);
        island.points[disc] = {snapToStreets(found.i), snapToStreets(found.j)};
    };
    // The main points must all stand by now, since cityNear measures against the points of all
    // islands.
    for (int row = 0; row < ringIslands_; ++row) {
        for (int disc = 0; disc < Island::discs; ++disc) {
            placeDisc(row, disc);
            if (hasMiddleIsland) placeDisc(ringIslands_, disc);  // again each time, now that more points stand
        }
    }
}

Cell WorldGenerator::recursiveCoordinateAroundPoint(Cell centre, float turn, int island) {
    // More islands bring the discs closer to their main point: with gridSizeY 4000 and four
    // islands the distance is 333.
    int distance = map_.gridSizeY / (static_cast<int>(map_.islands.size()) + 8);
    Cell candidate;
    do {
        // Ten steps make a full round, after which nearly the same candidates return. What ends a
        // hopeless search is the hit counter in cityNear.
        turn += 0.1f;
        Direction direction = directionOf(turn);
        candidate = {static_cast<int>(centre.i + direction.x * distance),
                     static_cast<int>(centre.j + direction.y * distance)};
    } while (cityNear(candidate, island));
    return candidate;
}

bool WorldGenerator::cityNear(Cell candidate, int island) {
    constexpr int hitsAllowed = 1000;
    // Whole-number division: a size of 4000 gives limits of 100 within an island and 400 between
    // islands, while below 2000 both are 0 and nothing counts as near.
    int scale = map_.gridSizeY / 2000;
    for (int row = 0; row < static_cast<int>(map_.islands.size()); ++row) {
        int limit = scale * (row == island ? 50 : 200);
        for (Cell point : map_.islands[row].points) {
            if (squaredDistance(point, candidate) >= limit * limit) continue;
            // The first 999 hits reject the candidate. From then on a hit is only logged, so false
            // can also mean that the search has given up.
            if (++cityNearIteration_ < hitsAllowed) return true;
            log_.information("failed to generate level properly, cities are too close somewhere");
        }
    }
    return false;
}

void WorldGenerator::determineTerrain() {
    constexpr int margin = 30;
    int sizeX = map_.gridSizeX, sizeY = map_.gridSizeY;
    int islands = static_cast<int>(map_.islands.size());
    for (Island& island : map_.islands) {
        for (int disc = 0; disc < Island::discs; ++disc) {
            Cell centre = island.points[disc];
            int size = sizeY / 10;
            // Radii shrink as islands are added. With sizeY 4000 and a draw of 0.5, four islands
            // give 600 * 8 / 4 = 1200.
            int radius = (size + static_cast<int>(getRandom() * static_cast<float>(size))) * 8 / islands;
            int room = std::min({sizeX - centre.i, sizeY - centre.j, centre.i, centre.j}) - margin;
            while (radius > room && radius > 0) radius -= 20;
            radius = std::max(radius, 0);
            island.squaredRadius[disc] = radius * radius;
            forEachCellOfDisc(centre, radius, [this](int i, int j) { map_.landMatrix.set(i, j, true); });
            forEachCellOfDisc(centre, static_cast<int>(static_cast<float>(radius) * 0.6f),
                              [this](int i, int j) { map_.region.set(i, j, Region::innerCountryside); });
        }
    }
    for (int i = 0; i < sizeX; ++i) {
        for (int j = 0; j < sizeY; ++j) {
            if (!map_.landMatrix(i, j)) continue;
            map_.waterMatrix.set(i, j, false);
            // The nearest point decides, not the disc that made the land, so where discs of two
            // islands overlap the boundary runs midway between their points. Cells without land
            // keep the values they had.
            map_.continentNumber.set(i, j, static_cast<uint8_t>(map_.islands[checkClosestCapital(i, j)].level));
        }
    }
}

int WorldGenerator::checkClosestCapital(int i, int j) const {
    int closest = 0;
    int best = map_.gridSizeX * map_.gridSizeX;
    for (int row = 0; row < static_cast<int>(map_.islands.size()); ++row) {
        for (Cell point : map_.islands[row].points) {
            int distance = squaredDistance(point, {i, j});
            // On a tie the earlier island keeps the cell.
            if (distance >= best) continue;
            best = distance;
            closest = row;
        }
    }
    return closest;
}

}  // namespace game
