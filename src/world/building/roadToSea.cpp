#include "world/building/roadToSea.h"

#include "world/building/dryLand.h"

namespace game {

namespace {

enum class Ground { road, sand, water, other };

Ground groundAt(const WorldMap& map, Cell cell) {
    const int area = map.gebied(cell.i, cell.j);
    if (area == Area::yachtHarbour || area == Area::industrialHarbour) return Ground::other;
    if (!isDryLand(map, cell.i, cell.j)) return Ground::water;
    if (area == Area::beach) return Ground::sand;
    return map.wegMatrix(cell.i, cell.j) ? Ground::road : Ground::other;
}

/// The way that a road might lead, seen from one of its cells.
struct Way {
    Cell ahead, left;
    int yaw;
};

std::optional<int> cellsLeft(const WorldMap& map, Cell from, const Way& way) {
    constexpr int widestBeach = 7, straight = 3;  // cells
    auto at = [&](int ahead, int left) {
        return groundAt(
            map, {from.i + ahead * way.ahead.i + left * way.left.i, from.j + ahead * way.ahead.j + left * way.left.j});
    };
    auto bothAre = [&](Ground ground, int ahead) { return at(ahead, 0) == ground && at(ahead, 1) == ground; };

    int end = 0;  // the last cells of the road
    while (end <= RoadToSea::sight && bothAre(Ground::road, end + 1)) ++end;
    while (end > -widestBeach && bothAre(Ground::sand, end)) --end;
    if (end > RoadToSea::sight || !bothAre(Ground::road, end)) return {};
    int shore = end;
    while (shore < end + widestBeach && bothAre(Ground::sand, shore + 1)) ++shore;

    auto beyond = [&](Ground ground) { return at(shore + 1, 0) == ground || at(shore + 1, 1) == ground; };
    if (!beyond(Ground::water) || beyond(Ground::other)) return {};
    auto isStraight = [&](int ahead) {
        return bothAre(Ground::road, ahead) && at(ahead, -1) != Ground::road && at(ahead, 2) != Ground::road;
    };
    for (int lane : {0, 1}) {  // one of them may go on for a cell, but not around a bend
        const bool goesOn = at(shore + 1, lane) == Ground::road;
        if (goesOn && (at(shore + 2, lane) == Ground::road || at(shore + 1, 3 * lane - 1) == Ground::road)) return {};
    }
    for (int n = 2; n < 2 + straight; ++n)  // on its last two cells a road may turn off along the coast
        if (!isStraight(end - n)) return {};
    if (shore == 0) return 0;
    if (end < 0 || !isStraight(0)) return {};
    return end + (shore > end);
}

}  // namespace

std::optional<RoadToSea> roadToSea(const WorldMap& map, int i, int j) {
    static constexpr Way ways[] = {
        {{1, 0}, {0, 1}, 0}, {{0, -1}, {1, 0}, 90}, {{-1, 0}, {0, -1}, 180}, {{0, 1}, {-1, 0}, 270}};
    for (const Way& way : ways)
        if (std::optional<int> left = cellsLeft(map, {i, j}, way); left && *left <= RoadToSea::sight)
            return RoadToSea{way.yaw, *left};
    return {};
}

}  // namespace game
