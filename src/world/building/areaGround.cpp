/*
 * Whenever it is enabled, a routine finds the area of the cell it stands in and shows the ground
 * that suits it. The things go by the cells instead: they are shown if none of the nine cells
 * around and including its own holds a large piece.
 */
#include "world/building/areaGround.h"

#include "world/Grid.h"
#include "world/cells.h"

namespace game {

namespace {

areaGround::Look lookOf(int area) {
    if (area == Area::zombies) return areaGround::wasteland;
    if (area >= Area::firstAmusementPark && area <= Area::lastAmusementPark) return areaGround::fairground;
    if (area >= Area::bankCop && area <= Area::bankBuilding) return areaGround::marble;
    return areaGround::apron;
}

/// A piece that reaches over the cells around it stands here.
bool isLarge(const WorldMap& map, int i, int j) {
    const int area = map.gebied(i, j);
    // Large pieces repeat each twelve cells both ways: (18, 6) has one, (18, 7) has none.
    if (area == Area::zombies) return i % 12 == 6 && j % 12 == 6;
    return area == Area::clownCar || area == Area::bankBuilding;
}

}  // namespace

Routine areaGround::choose() {
    co_await endOfFrame();  // it is switched on before it has its place
    auto* map = find<Grid>("gridManager");
    const auto [i, j] = cellAt(object().position());
    // Without a map it falls back to the apron, and the place counts as free.
    const Look look = map ? lookOf(map->gebied(i, j)) : apron;
    bool isFree = true;
    for (int di = -1; di <= 1; ++di)
        for (int dj = -1; dj <= 1; ++dj) isFree = isFree && !(map && isLarge(*map, i + di, j + dj));
    for (int n = 0; n < lookCount; ++n) {
        if (parts[n].ground) parts[n].ground->setActive(n == look);
        if (parts[n].things) parts[n].things->setActive(isFree);
    }
}

}  // namespace game
