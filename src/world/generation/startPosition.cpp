/*
 * Picks the road cells where players begin and the way they face there. findStart draws at random
 * until a kerb suits the rules, and loosens the rules when its tries run out. startAround draws
 * nothing: it settles the players one after another, so calls with the same map and arguments
 * agree on the cells whichever player they ask for. checkPlayerOrientation gives the facing at a
 * kerb, from which startAround also works out where a hunter belongs behind his prey.
 */
#include "world/generation/startPosition.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>
#include <vector>

namespace game {

namespace {

constexpr int margin = 10;

bool isKerb(const WorldMap& map, int i, int j) {
    return map.wegMatrix(i, j) && map.continentNumber(i, j) != oceanLevel && map.amountRoadsConnected(i, j, 1) <= 3 &&
           !map.isNearOcean(i, j, 10);
}

/// Searches the player's own strip of the first island.
std::optional<Cell> findInSlice(const WorldMap& map, const StartRules& rules, platform::Random& random) {
    int lastDraw = 1000;
    for (int n = 0; n < rules.myPosition; ++n) lastDraw = random.range(0, 1000);  // so that players' draws part here
    // Player 0 has drawn nothing yet, so the initial 1000 sends his search to higher j. For the
    // others a last draw below 500 turns it to lower j.
    int step = (lastDraw < 500 ? -1 : 1) * random.range(1, 3);
    int from = random.range(margin, map.gridSizeY - margin - 1);

    PlayBox box = playBox(map);
    // With a box from 100 to 500 and 4 players a strip is 100 wide, and player 2 searches i from
    // 300 to 399. It is at least one cell wide, however many players there are.
    int width = std::max(1, (box.royaleXMax - box.royaleXMin) / std::max(1, rules.playersAmount));
    int left = box.royaleXMin + rules.myPosition * width;
    for (int i = left; i < left + width; ++i) {
        for (int j = from; j > margin && j < map.gridSizeY - margin - 1; j += step) {
            if (isKerb(map, i, j)) return Cell{i, j};
        }
    }
    return std::nullopt;
}

/// Whether a run of a player alone may begin at a cell.
bool isStart(const WorldMap& map, const StartRules& rules, int i, int j) {
    int area = map.gebied(i, j), region = map.region(i, j);
    // Relies on the codes of the harbours, the beach and the rock lying side by side, 13 to 16.
    bool isCoast = area >= Area::yachtHarbour && area <= Area::rock;
    return region >= rules.regionMin && region <= rules.regionMax && !isCoast && isKerb(map, i, j);
}

/// The way that a vehicle faces at a kerb, as a step from cell to cell.
Cell aheadOf(const WorldMap& map, Cell kerb) {
    // The steps must agree with the yaws of checkPlayerOrientation, where the one left over is
    // -180.
    int yaw = checkPlayerOrientation(map, kerb.i, kerb.j);
    return yaw == 0 ? Cell{0, 1} : yaw == 90 ? Cell{1, 0} : yaw == -90 ? Cell{-1, 0} : Cell{0, -1};
}

// Takes the sign of the dot product: positive lies in front, while 0 is abreast and doesn't count.
// Facing {0, 1} at (100, 43), a place at (100, 50) gives 7.
bool looksTowards(const WorldMap& map, Cell kerb, Cell place) {
    const Cell ahead = aheadOf(map, kerb);
    return (place.i - kerb.i) * ahead.i + (place.j - kerb.j) * ahead.j > 0;
}

// Tests the cells in front, not the kerb itself, and no bounds. The margin of 10 in nearestKerb
// leaves room for the longest stretch asked for, getaway.
bool isStreetAhead(const WorldMap& map, Cell kerb, int cells) {
    Cell ahead = aheadOf(map, kerb);
    for (int n = 1; n <= cells; ++n) {
        int i = kerb.i + n * ahead.i, j = kerb.j + n * ahead.j;
        if (!map.wegMatrix(i, j) || map.waterMatrix(i, j)) return false;
    }
    return true;
}

/// The nearest to a cell that will do; none within some streets.
template <class Condition>
std::optional<Cell> nearestKerb(const WorldMap& map, Cell aim, Condition&& willDo) {
    constexpr int farthest = 60;  // cells
    // Hides the function isStart, so regions and coast play no part here. The margin is tested
    // before the map is read, which lets the aim itself lie off the map.
    const auto isStart = [&](Cell cell) {
        return cell.i > margin && cell.j > margin && cell.i < map.gridSizeX - margin - 1 &&
               cell.j < map.gridSizeY - margin - 1 && isKerb(map, cell.i, cell.j) && willDo(cell);
    };
    // Goes round the aim in growing squares, so distance is the larger of the two offsets. Within
    // a square the first hit wins.
    for (int far = 0; far < farthest; ++far)
        for (int along = -far; along <= far; ++along)
            for (const Cell cell : {Cell{aim.i + along, aim.j - far}, Cell{aim.i + along, aim.j + far},
                                    Cell{aim.i - far, aim.j + along}, Cell{aim.i + far, aim.j + along}})
                if (isStart(cell)) return cell;
    return std::nullopt;
}

/// Gates and trains would hold up whoever begins beside them.
bool isAtRailway(const WorldMap& map, Cell place) {
    constexpr int near = 3;  // cells
    for (int i = place.i - near; i <= place.i + near; ++i)
        for (int j = place.j - near; j <= place.j + near; ++j)
            if (map.railwayMatrix(i, j)) return true;
    return false;
}

/// Searches from a drawn cell to the map's far corner.
std::optional<Cell> findAnywhere(const WorldMap& map, const StartRules& rules, platform::Random& random) {
    // Looks just at cells with both coordinates at or above the draw. A high draw can miss good
    // starts elsewhere, which is why findStart repeats the search.
    int i0 = random.range(margin, map.gridSizeX - margin - 1);
    int j0 = random.range(margin, map.gridSizeY - margin - 1);
    int step = random.range(1, 3);
    for (int i = i0; i < map.gridSizeX - margin - 1; i += step) {
        for (int j = j0; j < map.gridSizeY - margin - 1; j += step) {
            if (isStart(map, rules, i, j)) return Cell{i, j};
        }
    }
    return std::nullopt;
}

}  // namespace

// The box around the discs of the first island, in cells; the map must have an island. Radii lose
// their fraction: a squared radius of 200 gives 14.
PlayBox playBox(const WorldMap& map) {
    const Island& island = map.islands.front();
    PlayBox box{9999, 0, 9999, 0};
    for (int disc = 0; disc < Island::discs; ++disc) {
        auto [x, y] = island.points[disc];
        int radius = static_cast<int>(std::sqrt(static_cast<double>(island.squaredRadius[disc])));
        box.royaleXMin = std::min(box.royaleXMin, x - radius);
        box.royaleXMax = std::max(box.royaleXMax, x + radius);
        box.royaleYMin = std::min(box.royaleYMin, y - radius);
        box.royaleYMax = std::max(box.royaleYMax, y + radius);
    }
    return box;
}

Cell findStart(const WorldMap& map, const StartRules& rules, platform::Random& random, platform::Log& log) {
    constexpr int sliceAttempts = 10, attempts = 200;
    for (int n = 0; n < attempts; ++n) {
        // The first 10 tries of a royale game keep to the player's strip and ignore the regions;
        // later ones search the whole map within them.
        bool inSlice = rules.isRoyale && n < sliceAttempts;
        if (rules.isRoyale && !inSlice) log.information("failed to find start location");
        if (auto cell = inSlice ? findInSlice(map, rules, random) : findAnywhere(map, rules, random)) return *cell;
    }
    log.warning("no start in the wanted regions");
    StartRules anyRegion;
    anyRegion.regionMax = Region::outerCountryside;
    for (int n = 0; n < attempts; ++n) {
        if (auto cell = findAnywhere(map, anyRegion, random)) return *cell;
    }
    // The last resort is returned untested and need not be a road.
    return map.islands.front().points.back();
}

// Settles the fleeing first, in their given order, then the hunters by number, and stops at the
// player asked for. If anyone before him finds no kerb, he gets none either. taken is a copy that
// grows with each start, so that later players keep their distance.
std::optional<Cell> startAround(const WorldMap& map, Cell place, int player, const std::vector<int>& fleeing,
                                std::vector<Cell> taken) {
    constexpr int between = 3, lead = 7;       // cells: two players; whoever flees and his hunters, who don't see him
    constexpr int straight = 4, getaway = 10;  // cells of street ahead of a hunter; of one who flees
    std::vector<Cell> hunted;
    const auto isFar = [](const std::vector<Cell>& others, Cell cell, int far) {
        return std::ranges::all_of(others, [&](Cell other) {
            return std::max(std::abs(other.i - cell.i), std::abs(other.j - cell.j)) >= far;
        });
    };
    const auto take = [&](Cell aim, int free, auto&& willDo) {
        const auto start = nearestKerb(map, aim, [&](Cell cell) {
            return isStreetAhead(map, cell, free) && !isAtRailway(map, cell) && isFar(taken, cell, between) &&
                   willDo(cell);
        });
        if (start) taken.push_back(*start);
        return start;
    };
    for (const int n : fleeing) {
        const auto start = take(place, getaway, [&](Cell cell) { return isFar(hunted, cell, lead); });
        if (!start || n == player) return start;
        hunted.push_back(*start);
    }
    // With nobody fleeing, the hunters still need something to head for: the nearest kerb, or else
    // the place itself.
    if (hunted.empty()) hunted.push_back(nearestKerb(map, place, [](Cell) { return true; }).value_or(place));
    // Needs no bound, because n reaches the player: had he been fleeing, the loop above would have
    // returned. A negative player would break this. Hunters take the prey in turn, so with two
    // hunted the third hunter gets the first again.
    for (int n = 0, hunter = 0;; ++n) {
        if (std::ranges::find(fleeing, n) != fleeing.end()) continue;
        const Cell prey = hunted[hunter++ % hunted.size()], ahead = aheadOf(map, prey);
        // Prey at (100, 50) that faces {0, 1} gives the aim (100, 43), exactly lead cells away,
        // which isFar still accepts.
        const Cell behind{prey.i - lead * ahead.i, prey.j - lead * ahead.j};
        const auto start = take(behind, straight,
                                [&](Cell cell) { return looksTowards(map, cell, prey) && isFar(hunted, cell, lead); });
        if (!start || n == player) return start;
    }
}

/// In a bend two sides have a kerb, but only with one of them on the right the road goes on ahead.
int checkPlayerOrientation(const WorldMap& map, int i, int j) {
    constexpr std::pair<Cell, int> kerbs[] = {{{1, 0}, 0}, {{-1, 0}, -180}, {{0, 1}, -90}, {{0, -1}, 90}};
    // The first round wants road ahead, the second settles for any side without road. Where road
    // is missing at +i and +j, side {1, 0} fails because its way ahead is blocked, and {0, 1}
    // gives -90, along the road to -i. With road on all four sides the result is 0.
    for (const bool goesOn : {true, false})
        for (const auto& [side, yaw] : kerbs)
            if (!map.wegMatrix(i + side.i, j + side.j) && (!goesOn || map.wegMatrix(i - side.j, j + side.i)))
                return yaw;
    return 0;
}

// Judges this one cell alone, not the room around it. Area::none also rules out ground set aside
// for plots, parks or specials.
bool canPlaceHeli(const WorldMap& map, int i, int j) {
    return map.gebied(i, j) == Area::none && !map.waterMatrix(i, j) && !map.riverMatrix(i, j) && !map.wegMatrix(i, j) &&
           !map.roadGrid(i, j);
}

}  // namespace game
