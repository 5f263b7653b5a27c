/*
 * Fills both pools at the start with inactive mines and then only moves those about: a cell takes
 * the first free one and switches it on, and in each frame those far from the player are taken
 * back. When a pool has none free, nothing is placed.
 */
#include "weapons/mijnenManager.h"

#include "core/run.h"
#include "world/Grid.h"

namespace game {

namespace {
constexpr float armyMineHeight = 0.765f, alienMineHeight = 2;  // units; the models hang below
constexpr float takenBackAfter = 50;                           // units from the player
}  // namespace

void mijnenManager::onStart() {
    armyMineList_ = cacheMines(armyMine, armyMineAmount);
    alienMineList_ = cacheMines(alienMine, alienMineAmount);
}

Pool mijnenManager::cacheMines(Template mine, int amount) {
    Pool pool;
    for (int i = 0; i < amount; ++i) {
        SceneObject* object = scene().spawn(mine);
        // A template that gives no object ends the filling; the pool stays empty, and placing has
        // no effect.
        if (!object) break;
        object->setActive(false);
        pool.emplace_back(object);
    }
    return pool;
}

void mijnenManager::placeMineAt(float i, float j) {
    SceneObject* mine = firstFree(armyMineList_);
    if (!mine) return;
    mine->setPosition({i, armyMineHeight, j});
    mine->setActive(true);
}

void mijnenManager::placeAlienMineAt(float i, float j) {
    auto& random = engine().random;
    // Both offsets are drawn before the pool is asked, so the dice advance equally whether or not
    // a mine is free.
    const float x = i + random.range(-3.0f, 3.0f), z = j + random.range(-3.0f, 3.0f);
    SceneObject* mine = firstFree(alienMineList_);
    if (!mine) return;
    mine->setPosition({x, alienMineHeight, z});
    mine->setActive(true);
}

void mijnenManager::onFrame() {
    const auto* manager = find<Run>("gameManager");
    const SceneObject* player = manager ? manager->controlled() : nullptr;
    if (!player) return;
    for (const Pool* pool : {&armyMineList_, &alienMineList_}) takeBack(*pool, player->position(), takenBackAfter);
}

/// At high wanted levels the army, and at the last the aliens, mine the land ahead.
void mijnenManager::onCell(const Grid& map, Cell cell) {
    const int level = scene().isMatch ? 0 : map.wantedLevel;
    // A match counts as level 0, so its cells get no mines.
    if (level < 7 || map.railwayMatrix(cell.i, cell.j) || map.waterMatrix(cell.i, cell.j) ||
        map.riverMatrix(cell.i, cell.j))
        return;
    const int draw = engine().random.range(0, 100);
    const float x = cell.i * cellSize, z = cell.j * cellSize;
    if (level == 10 && draw <= 9) placeAlienMineAt(x, z);
    // The bound rises with the level: draws up to 4 at level 7, up to 9 at level 8, up to 14 at
    // level 9.
    if (level < 10 && draw <= 4 + 5 * (level - 7)) placeMineAt(x, z);
}

}  // namespace game
