// The window of tiles that stands around the player.

#include "core/run.h"
#include "platform/physics/rigidBody.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"
#include "world/building/moduleBuilderScript.h"
#include "world/building/positionerVeg.h"
#include "world/cells.h"
#include "world/generation/tilePicker.h"
#include "world/gridListener.h"

namespace game {

void Grid::generateInitial(int xPosFirst, int zPosFirst) {
    run(buildWindow(xPosFirst, zPosFirst));
}

platform::Routine Grid::buildWindow(int i, int j) {
    activeLevelInt = continentNumber(i, j);
    if (activeLevelInt == oceanLevel) activeLevelInt = determineClosestContinent(i, j);
    if (moduleBuilder) {
        moduleBuilder->activeLevel = activeLevelInt;
        moduleBuilder->loadInitial();
    }
    for (GridListener* one : listeners_) one->onTheme(activeLevelInt, true);
    co_await endOfFrame();  // the sets are loaded by then

    std::vector<Cell> cells;
    for (int a = 0; a < gridSizeCar; ++a)
        for (int b = 0; b < gridSizeCar; ++b) cells.push_back({i - gridSizeCar / 2 + a, j - gridSizeCar / 2 + b});
    relay(cells);
    initialGenerated = true;
    if (!scene().isMatch && playerStart)
        if (auto* body = playerStart->get<platform::RigidBody>()) body->setKinematic(false);
}

/// The land that most resembles "here" for a cell at sea: the last one met on the nearest ring that has any.
int Grid::determineClosestContinent(int i, int j) const {
    static constexpr Cell directions[] = {{0, 1}, {1, 1}, {-1, 1}, {1, 0}, {-1, 0}, {0, -1}, {1, -1}, {-1, -1}};
    for (int distance = 1; distance < std::max(gridSizeX, gridSizeY); ++distance) {
        int found = oceanLevel;
        for (auto [di, dj] : directions) {
            int level = continentNumber(i + di * distance, j + dj * distance);
            if (level != oceanLevel) found = level;
        }
        if (found != oceanLevel) return found;
    }
    return 0;
}

/// Moves the window so that its centre is the cell at a place of the world.
void Grid::maakMatrix(int xPos, int zPos) {
    const int side = gridSizeCar, x = xPos / cellSize, z = zPos / cellSize;
    auto cellsThatEnter = [side](int from, int to) {  // numbers in the window, the one next to the kept part first
        std::vector<int> entering;
        int count = std::min(std::abs(to - from), side);
        for (int n = count; n > 0; --n) entering.push_back(to > from ? side - n : n - 1);
        return entering;
    };
    std::vector<Cell> cells;
    int oldX = xPositieOud / cellSize, oldZ = zPositieOud / cellSize;
    for (int a : cellsThatEnter(oldX, x))
        for (int n = 0; n < side; ++n)
            cells.push_back({x - side / 2 + a, oldZ - side / 2 + (x > oldX ? side - 1 - n : n)});
    relay(cells);
    cells.clear();
    for (int b : cellsThatEnter(oldZ, z))
        for (int n = 0; n < side; ++n)
            cells.push_back({x - side / 2 + (z > oldZ ? side - 1 - n : n), z - side / 2 + b});
    relay(cells);
    xPositieOud = x * cellSize;
    zPositieOud = z * cellSize;
}

/// A cell that enters takes the holder of the one that leaves on the other side.
SceneObject& Grid::holderOf(Cell cell) {
    auto within = [this](int n) { return ((n % gridSizeCar) + gridSizeCar) % gridSizeCar; };
    if (holders_.empty())
        for (int n = 0; n < gridSizeCar * gridSizeCar; ++n) holders_.emplace_back(scene().make("tile"));
    return *holders_[within(cell.i) * gridSizeCar + within(cell.j)];
}

void Grid::relay(const std::vector<Cell>& cells) {
    if (cells.empty()) return;
    for (Cell cell : cells) recycleCube(holderOf(cell));  // all first, so that their pieces can be laid again
    for (Cell cell : cells) lay(cell);
    if (moduleBuilder) moduleBuilder->dropLeftovers();
}

void Grid::recycleCube(SceneObject& holder) {
    auto free = [](SceneObject& piece) {
        piece.setActive(false);
        piece.setParent(nullptr, false);
    };
    for (auto* part : holder.allInChildren<positionerVeg>()) part->leaveRemains();
    holder.setActive(false);
    while (SceneObject* piece = holder.child(0)) {
        if (piece->hasTag(moduleBuilderScript::buildingHolder)) {
            while (SceneObject* block = piece->child(0)) free(*block);
            piece->destroy();
        } else {
            free(*piece);
        }
    }
}

void Grid::lay(Cell cell) {
    auto [i, j] = cell;
    SceneObject& holder = holderOf(cell);
    holder.setPosition(middleOf(cell));
    holder.setActive(true);
    if (!moduleBuilder) return;

    TileConditions conditions;
    conditions.isRoyale = scene().isMatch;
    conditions.isGameStarted = gameManager && gameManager->isGameStarted;
    conditions.wantedLevel = wantedLevel;
    conditions.isGarbageTruck = isGarbageTruck;
    conditions.isCowboy = isCowboy;
    conditions.activeLevelInt = activeLevelInt;
    // Online a house has to stand there for every player, from whichever side he comes.
    if (scene().isMatch) engine().tileRandom.reseed(static_cast<uint64_t>(i) * gridSizeY + j);
    Tile tile = pickTile(*this, i, j, conditions, engine().tileRandom);

    auto plain = [&](std::string_view name) {
        return moduleBuilder->getGlobalItem(continentNumber(i, j), region(i, j), name, true, i, j);
    };
    SceneObject* piece = nullptr;
    vec3 turn(0, tile.rotation, 0);
    switch (tile.source) {
        case Tile::global:
            piece = moduleBuilder->getGlobalItem(tile.level, tile.region, tile.name, tile.hasHeli, i, j);
            break;
        case Tile::special:
            piece = moduleBuilder->getGebiedItem(tile.name);
            break;
        case Tile::building:
            piece = moduleBuilder->buildSimpleBuildingAtLocation(tile.region, i, j, turn);
            if (SceneObject* ground = piece ? plain("fillB") : nullptr) place(*ground, *piece, 0, tile.scale);
            break;
        case Tile::building2x2:
            piece = moduleBuilder->build2x2AtLocation(tile.region, i, j, turn);
            break;
        case Tile::none:
            break;
    }
    if (!piece) {
        piece = plain("fill");
        engine().log.information("CANT GET ITEM, NO CODE OR NOT CACHED: " + tile.name);
    }
    if (piece) place(*piece, holder, tile.rotation, tile.scale);

    layShore(cell, holder);
    for (const TileSpawn& thing : tile.spawns)
        for (GridListener* one : listeners_) one->onSpawn(thing);
    for (GridListener* one : listeners_) one->onCell(*this, cell);
    for (SceneObject* yacht : holder.allTagged("yacht"))
        yacht->setParent(nullptr);  // it sails on when its tile is gone
}

/// The ground itself is a plane, under which one could swim: a wall on each side of a water cell that has land beyond.
/// Under a road bridge the river flows on.
void Grid::layShore(Cell cell, SceneObject& holder) {
    struct Side {
        int di, dj, yaw;
    };
    if (isDryLand(*this, cell.i, cell.j)) return;
    for (Side side : {Side{1, 0, 0}, Side{0, -1, 90}, Side{-1, 0, 180}, Side{0, 1, 270}}) {
        const int i = cell.i + side.di, j = cell.j + side.dj;
        if (!isDryLand(*this, i, j) || riverMatrix(i, j)) continue;
        if (SceneObject* wall = moduleBuilder->shore.takeOrGrow(scene(), engine().tileRandom))
            place(*wall, holder, side.yaw, 1);
    }
}

void Grid::place(SceneObject& piece, SceneObject& holder, int rotation, int scale) {
    piece.setParent(&holder, false);
    piece.setLocal(vec3(0), platform::yawRotation(static_cast<float>(rotation)), vec3(scale, 1, 1));
}

}  // namespace game
