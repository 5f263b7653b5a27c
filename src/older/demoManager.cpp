/*
 * Builds a demonstration street from a grid of bit layers, three blocks long, and moves cars along
 * it. A build first marks lines of road, pavement, water and rail in layers_, then lets large
 * buildings claim cells, and only then spawns pieces, each chosen and turned by the layers of its
 * cell and neighbours. One cell can carry several layers, which is how bridges and level crossings
 * arise. Traffic stands apart from the grid: addTraffic places the cars, and each car's controller
 * moves it frame by frame.
 */
#include "older/demoManager.h"

#include <algorithm>

#include "world/building/moduleBuilderScript.h"

namespace game {

namespace {

constexpr float loop = 220;  // units that the cars drive

}  // namespace

// The bounds test lets callers ask about neighbours beyond the grid, which count as empty. One
// shared bit is enough for a yes.
bool demoManager::has(int i, int j, int layers) const {
    return i >= 0 && j >= 0 && i < length() && j < gridSize && layers_[i * gridSize + j] & layers;
}

// Cells that pass have all eight neighbours in the grid. put2x2 relies on this, because mark
// writes without a bounds check.
bool demoManager::isInside(Cell cell) const {
    return cell.i > 0 && cell.j > 0 && cell.i < length() - 1 && cell.j < gridSize - 1;
}

// Sizing layers_ comes first, since mark and has index into it. A second call draws a new layout
// but leaves the objects spawned earlier in the scene.
void demoManager::build() {
    layers_.assign(length() * gridSize, 0);
    buildGrid();
}

void demoManager::buildGrid() {
    layLines();
    auto each = [&](auto visit) {
        for (int i = 0; i < length(); ++i)
            for (int j = 0; j < gridSize; ++j) visit(Cell{i, j});
    };
    // Large buildings need a full pass of their own: they claim neighbouring cells, some of which
    // a single pass would already have filled with pavement or land. They also set the inrit bit
    // that putRoad looks for.
    each([&](Cell cell) { put2x2(cell); });
    each([&](Cell cell) {
        if (has(cell.i, cell.j, road)) putRoad(cell);
        if (has(cell.i, cell.j, stoep) && !has(cell.i, cell.j, building2x2)) putStoep(cell);
        putBuilding(cell);
        putLand(cell);
        if (has(cell.i, cell.j, water)) putWater(cell);
        if (has(cell.i, cell.j, trein)) putTrein(cell);
    });
}

/// A street across each block and one along all, each two cells wide between pavements; then a pavement beside each, a
/// canal and a railway.
void demoManager::layLines() {
    // Each street is drawn from the middle part of its block, so its pavements and the lines
    // beside it find room. With g = 16 the bounds are 6 and 9.
    platform::Random& random = engine().random;
    const int g = gridSize, margin = g / 4;
    int across[3];
    for (int block = 0; block < 3; ++block) {
        const int row = across[block] = block * g + random.range(margin + 2, g - margin - 3);
        for (int j = 0; j < g; ++j) {
            for (int lane : {row, row + 1}) mark(lane, j, road);
            for (int side : {row - 1, row + 2}) mark(side, j, stoep);
        }
    }
    const int along = random.range(margin + 2, g - margin - 3);
    for (int i = 0; i < length(); ++i) {
        for (int lane : {along, along + 1}) mark(i, lane, road);
        for (int side : {along - 1, along + 2}) mark(i, side, stoep);
    }

    // Both helpers keep clear of a street at line and line + 1 with pavements at line - 1 and line
    // + 2. behind starts at line + 4, leaving one free cell. The canal and the railway pass a gap
    // of 3, the extra pavements 4.
    const auto before = [&](int line, int gap) { return random.range(1, line - gap); };
    const auto behind = [&](int line) { return random.range(line + 4, g - 3); };
    int paved[3];
    for (int block = 0; block < 3; ++block)
        paved[block] = across[block] > g / 2 ? before(across[block], 4) : behind(across[block]);
    const int canal = across[2] > g / 2 ? behind(across[2]) : before(across[2], 3);
    const bool isFar = along > g / 2;
    const int rails = isFar ? behind(along) : before(along, 3);
    const int pavedAlong = isFar ? before(along, 4) : behind(along);
    for (int k = 0; k < g; ++k) {
        for (int row : paved) mark(row, k, stoep);
        mark(k, pavedAlong, stoep);
        mark(canal, k, water);
        mark(canal + 1, k, water);
        mark(k, rails, trein);
    }
    // Where streets cross, one street's pavement was marked over the other's road. Road wins, so
    // this must follow all marking. Water and rail bits stay, because they select the bridge and
    // crossing pieces.
    for (uint8_t& cell : layers_)
        if (cell & road) cell &= static_cast<uint8_t>(~stoep);
}

// --- what surrounds a cell

int demoManager::checkRoadConnected(Cell cell) const {
    // Counts the eight cells around. In a two-wide street a straight cell has 5, one just before a
    // crossing 6, and each of the four crossing cells 7, hence the limit of 7 in putRoad.
    int roads = 0;
    for (int i = cell.i - 1; i <= cell.i + 1; ++i)
        for (int j = cell.j - 1; j <= cell.j + 1; ++j) roads += (i != cell.i || j != cell.j) && has(i, j, road);
    return roads;
}

bool demoManager::isNextTo(Cell cell, int layers) const {
    return has(cell.i + 1, cell.j, layers) || has(cell.i - 1, cell.j, layers) || has(cell.i, cell.j + 1, layers) ||
           has(cell.i, cell.j - 1, layers);
}

int demoManager::amountStoepConnected(Cell cell) const {
    if (!isInside(cell)) return 0;
    return has(cell.i + 1, cell.j, stoep) + has(cell.i - 1, cell.j, stoep) + has(cell.i, cell.j + 1, stoep) +
           has(cell.i, cell.j - 1, stoep);
}

// True when neither opposite pair of neighbours is complete, so a cell with one pavement neighbour
// or none passes too.
bool demoManager::checkifCorner(Cell cell) const {
    const auto [i, j] = cell;
    return isInside(cell) && !(has(i + 1, j, stoep) && has(i - 1, j, stoep)) &&
           !(has(i, j + 1, stoep) && has(i, j - 1, stoep));
}

// The result indexes the yaw tables of putRoad and putStoep, whose fifth entry serves the case of
// 4. For the crossing cell with the lowest i and j, only {-1, -1} lacks a road, giving 3 and a yaw
// of -180.
int demoManager::openCorner(Cell cell) const {
    constexpr Cell corners[] = {{1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
    const auto* open = std::find_if(std::begin(corners), std::end(corners),
                                    [&](Cell by) { return !has(cell.i + by.i, cell.j + by.j, road); });
    return static_cast<int>(open - corners);
}

// --- pieces

void demoManager::put(std::string_view piece, Cell cell, float height, int yaw) {
    auto found = pieces.find(piece);
    // A piece missing from the scene values is left out without stopping the build.
    if (found == pieces.end()) return;
    const vec3 place(cellSize * cell.i, height, cellSize * cell.j);
    scene().spawn(found->second, place, platform::yawRotation(static_cast<float>(yaw)));
}

/// Large buildings stand with their entrance at a pavement along a street.
void demoManager::put2x2(Cell cell) {
    const auto [i, j] = cell;
    if (!isInside(cell) || !has(i, j, stoep) || isNextTo(cell, building2x2)) return;
    constexpr int likely = 10;
    if (engine().random.range(0, 100) >= likely || !has(i + 1, j, stoep) || !has(i - 1, j, stoep)) return;
    constexpr int taken = water | building2x2 | trein;
    if (has(i + 1, j, taken) || has(i - 1, j, taken)) return;
    // The building grows away from the street. With the road at j + 1, side is 1, and a start at
    // (20, 9) takes (20, 9), (21, 9), (20, 8) and (21, 8).
    const int side = has(i, j + 1, road) ? 1 : has(i, j - 1, road) ? -1 : 0;  // of the street
    if (side == 0) return;
    for (int di : {0, side})
        for (int dj : {0, -side}) mark(i + di, j + dj, building2x2);
    mark(i, j, inrit);
    const vec3 turn(0, 90 * side, 0);
    // i / gridSize is the block: row 20 of a 16-cell grid lies in block 1. The cells stay claimed
    // even if no building comes back.
    SceneObject* holder = moduleBuilder ? moduleBuilder->build2x2AtLocation(i / gridSize, i, j, turn) : nullptr;
    if (holder) holder->setPose(vec3(cellSize * i, 0, cellSize * j), platform::yawRotation(turn.y));
}

void demoManager::putRoad(Cell cell) {
    const auto [i, j] = cell;
    constexpr float height = -0.0625f;
    if (checkRoadConnected(cell) >= 7) {
        constexpr int yaws[] = {90, 0, -90, -180, 0};
        return put("roadCross", cell, height, yaws[openCorner(cell)]);
    }
    // Here putWater or putTrein supplies the piece that carries the road.
    if (has(i, j, water | trein)) return;
    int yaw = 0;
    // The yaw follows the side without road, and a later match overrides an earlier one. The index
    // tests keep the grid's border from counting as such a side where the street simply ends.
    if (j >= 1 && !has(i, j - 1, road)) yaw = 90;
    if (j < gridSize - 1 && !has(i, j + 1, road)) yaw = -90;
    if (i > 0 && !has(i - 1, j, road)) yaw = 0;
    if (i < length() - 1 && !has(i + 1, j, road)) yaw = 180;
    if (isInside(cell) && isNextTo(cell, inrit)) return put("stoepTsplit2x2", cell, height, yaw);
    put("roadRecht", cell, height, yaw);
    addSmallObject(cell, height, "road", roadObjectsChance, yaw);
}

void demoManager::putStoep(Cell cell) {
    const auto [i, j] = cell;
    const int connected = amountStoepConnected(cell);
    // Corners go first. Three or four neighbours always include an opposite pair, so the later
    // cases lose nothing. Cells at the grid's edge count 0 neighbours and end up as straight
    // pieces.
    if (checkifCorner(cell)) {
        constexpr int yaws[] = {0, -90, -180, 90, 0};
        return put("stoepCorner", cell, 0, yaws[openCorner(cell)]);
    }
    if (connected == 3) {
        const int yaw = !has(i - 1, j, stoep) ? 0 : !has(i + 1, j, stoep) ? 180 : !has(i, j + 1, stoep) ? 90 : -90;
        return put("stoepTsplit", cell, 0, yaw);
    }
    if (connected == 4) return put("stoepCross", cell, 0, 0);
    if (has(i, j, water | trein)) return;
    const int yaw = has(i - 1, j, stoep) ? -90 : i <= 6 && has(i + 1, j, stoep) ? 90 : 0;
    put("stoepRecht", cell, 0, yaw);
    addSmallObject(cell, 0, "stoep", stoepObjectsChance, yaw);
}

void demoManager::putBuilding(Cell cell) {
    const auto [i, j] = cell;
    if (!isInside(cell) || has(i, j, road | stoep | water | building2x2 | trein)) return;
    // A building marks no layer, so putLand still lays ground under it.
    if (engine().random.range(0, 100) >= buildingChance || !moduleBuilder) return;
    int yaw = 0;
    // The yaw points to the pavement, j - 1 first. With onlyBuildFaceSide set, only pavement at j
    // - 1 or i - 1 brings a building.
    if (has(i, j - 1, stoep))
        yaw = -90;
    else if (!onlyBuildFaceSide && has(i, j + 1, stoep))
        yaw = 90;
    else if (!onlyBuildFaceSide && has(i + 1, j, stoep))
        yaw = 180;
    else if (!has(i - 1, j, stoep))
        return;
    const vec3 turn(0, yaw, 0);
    if (SceneObject* holder = moduleBuilder->buildSimpleBuildingAtLocation(i / gridSize, i, j, turn))
        holder->setPose(vec3(cellSize * i, 0, cellSize * j), platform::yawRotation(turn.y));
}

void demoManager::putLand(Cell cell) {
    if (has(cell.i, cell.j, road | stoep | water | building2x2 | trein)) return;
    put("land", cell, 0, 0);
    addSmallObject(cell, 0, "land", landObjectsChance, 0);
}

void demoManager::putWater(Cell cell) {
    const auto [i, j] = cell;
    constexpr float height = -0.875f;
    // The canal is two cells wide: the row with water at i + 1 is turned round, so the two banks
    // face opposite ways.
    const int yaw = has(i + 1, j, water) ? 180 : 0;
    if (has(i, j, road))
        put("waterBridge", cell, height, yaw);
    else if (has(i, j, stoep))
        put("stoepBridge", cell, height, yaw);
    else if (!has(i, j, trein))
        put("water", cell, height, yaw);
    addSmallObject(cell, height, "water", waterObjectsChance, yaw);
}

void demoManager::putTrein(Cell cell) {
    const auto [i, j] = cell;
    if (has(i, j, water)) return put("treinBridge", cell, 0.75f, has(i + 1, j, water) ? 180 : 0);
    if (has(i, j, road)) return put("roadTrein", cell, -0.0625f, 0);
    put(has(i, j, stoep) ? "stoepTrein" : "trein", cell, -0.0625f, 0);
}

/// Something to look at, from the world's own small objects: on land anywhere, else at the side.
void demoManager::addSmallObject(Cell cell, float height, std::string_view kind, int chance, int yaw) {
    platform::Random& random = engine().random;
    if (random.range(0, 100) >= chance || !moduleBuilder) return;
    SceneObject* thing = moduleBuilder->getObjectFromList(0, kind);
    if (!thing) return;
    const int quarter = random.range(1, 5);
    const float u = random.range(0.0f, 2.0f), v = random.range(0.0f, 2.0f);
    constexpr float edge = 3.5f;
    const bool isAcross = yaw == 90 || yaw == -90;
    vec3 by(u, 0.0625f, v);
    if (kind == "land") yaw = 90 * quarter;
    // Cancels the height added below, so things in water always sit at -1.5625: from -0.875 the
    // offset is -0.6875.
    if (kind == "water") by.y = -1.5625f - height;
    if (kind == "stoep") {
        const int isFar = random.range(0, 2);
        (isAcross ? by.z : by.x) = isFar ? -edge : edge;
        yaw += 180 - 180 * isFar;
    }
    if (kind == "road") {
        (isAcross ? by.z : by.x) = yaw == 90 || yaw == 0 ? -edge : edge;
        if (!isAcross) yaw -= 180;
    }
    thing->setPose(vec3(cellSize * cell.i, height, cellSize * cell.j) + by,
                   platform::yawRotation(static_cast<float>(yaw)));
}

// --- traffic

void demoManager::addTraffic(int richting, int location) {
    // The order of yaws must match hasArrived in onFrame, because the index found here becomes the
    // controller's richting: -90 gives 3, towards +x.
    constexpr int cars = 5, yaws[] = {0, 90, 180, -90};
    platform::Random& random = engine().random;
    const auto* axis = std::find(std::begin(yaws), std::end(yaws), richting);
    float way = 0;
    for (int n = 0; n < cars; ++n) {
        // The gap adds up even when no car is delivered, so the next one just stands further on.
        way += static_cast<float>(random.range(16, 48));
        SceneObject* car = moduleBuilder ? moduleBuilder->getObjectFromList(0, "traffic") : nullptr;
        if (!car) continue;
        const float lane = static_cast<float>(cellSize * location) + (random.range(0, 2) ? 1.5f : -1.5f);
        if (axis == std::end(yaws)) continue;
        const bool isAlongZ = richting == 0 || richting == 180;
        car->setPose(isAlongZ ? vec3(lane, 0, way) : vec3(way, 0, lane),
                     platform::yawRotation(static_cast<float>(richting)));
        if (auto* controller = car->get<demoTrafficController>())
            controller->richting = static_cast<int>(axis - std::begin(yaws));
    }
}

/// Its model looks backwards.
void demoTrafficController::onFrame() {
    const vec3 ahead = object().forward();
    vec3 place = object().position() - ahead * (speed * engine().clock.frameTime());
    const bool hasArrived[] = {place.z<0, place.x<0, place.z> loop, place.x> loop};
    // ahead points against the travel, so adding it sets the car back one loop and keeps the
    // overshoot: heading for -z, -0.5 becomes 219.5. richting must lie in 0 to 3.
    if (hasArrived[richting]) place += ahead * loop;
    object().setPosition(place);
}

}  // namespace game
