/*
 * Reduces a finished world to figures that can be compared. `layerHashes` runs the bytes of the
 * layers, the picked tiles and the places of events through a hash that depends on their order.
 * `survey` counts cells by their codes and joins touching cells into groups with `Groups`, which
 * uses up its own copy of the tested cells, so the map stays as it was.
 */
#include "world/generation/worldSurvey.h"

#include <algorithm>

#include "world/generation/tilePicker.h"

namespace game {

namespace {

struct Hash {
    unsigned long long value = 0xcbf29ce484222325ull;  // FNV-1a
    // The value is multiplied after a byte is mixed in, so the same bytes in another order lead to
    // another hash as well.
    void add(uint8_t byte) { value = (value ^ byte) * 0x100000001b3ull; }
    void add(std::string_view text) {
        for (char letter : text) add(static_cast<uint8_t>(letter));
    }
};

unsigned long long hashOf(const Layer& layer) {
    Hash hash;
    for (uint8_t value : layer.cells()) hash.add(value);
    return hash.value;
}

/// Of what stands on every fifth cell, in each row on others.
unsigned long long hashOfTiles(const WorldMap& map) {
    Hash hash;
    platform::Random draws;
    // The first column shifts by two from row to row: 0, 2, 4, 1, 3, then 0 again. Five rows in a
    // row thus touch every column once between them.
    for (int i = 0; i < map.gridSizeX; ++i)
        for (int j = 2 * i % 5; j < map.gridSizeY; j += 5) {
            const Tile tile = pickTile(map, i, j, {}, draws);
            hash.add(tile.name);
            // A byte can't hold 270 degrees, so the rotation goes in as quarter turns: 270 becomes
            // 3.
            for (int number : {int{tile.source}, tile.region, tile.rotation / 90, tile.scale})
                hash.add(static_cast<uint8_t>(number));
            for (const TileSpawn& thing : tile.spawns) {
                hash.add(thing.type);
                // Places go in relative to the cell, and the cast wraps what is negative: an
                // offset of -1 becomes 255.
                for (int number : {int{thing.kind}, thing.i - i, thing.j - j, thing.rotation / 45, thing.amount,
                                   thing.region, thing.random})
                    hash.add(static_cast<uint8_t>(number));
            }
        }
    return hash.value;
}

/// Of the cells where something is to happen, in their order.
unsigned long long hashOfPlaces(const WorldMap& map) {
    Hash hash;
    const auto add = [&](Cell cell) {
        // The low byte and the one above it, since a coordinate may exceed 255: 2000 goes in as
        // 208 and 7.
        for (int number : {cell.i, cell.i >> 8, cell.j, cell.j >> 8}) hash.add(static_cast<uint8_t>(number));
    };
    for (const auto* places : {&map.reverbZones, &map.firePositions, &map.circuitPoints})
        for (Cell cell : *places) add(cell);
    for (const QuestionMark& mark : map.questionMarks) add(mark.cell);
    for (const TrainLine& line : map.trainLines) add(line.begin), add(line.end);
    add({map.vluchtAutoI, map.vluchtAutoJ});
    return hash.value;
}

/// Groups of cells that pass a test and touch along their sides.
class Groups {
public:
    template <class Test>
    Groups(const WorldMap& map, Test test) : map_(map) {
        // Outside the map `open_` reads as false, which stops a group at the edge without a check
        // of its own.
        open_.allocate(map.gridSizeX, map.gridSizeY, false);
        for (int i = 0; i < map.gridSizeX; ++i) {
            for (int j = 0; j < map.gridSizeY; ++j) open_.set(i, j, static_cast<bool>(test(i, j)));
        }
    }

    /// Takes the group around a cell away and gives its size.
    int take(Cell start) {
        if (!open_(start.i, start.j)) return 0;
        int size = 0;
        std::vector<Cell> front = {start};
        // Closed as soon as it is put on the stack, here and below, so that a cell reached from
        // two neighbours is counted once.
        open_.set(start.i, start.j, false);
        // A stack of its own instead of recursion, whose depth could grow with the number of cells
        // in the group.
        while (!front.empty()) {
            Cell cell = front.back();
            front.pop_back();
            ++size;
            for (Cell next : {Cell{cell.i + 1, cell.j}, Cell{cell.i - 1, cell.j}, Cell{cell.i, cell.j + 1},
                              Cell{cell.i, cell.j - 1}}) {
                if (!open_(next.i, next.j)) continue;
                open_.set(next.i, next.j, false);
                front.push_back(next);
            }
        }
        return size;
    }

    // Takes the groups away while it counts them, so a second call on the same object gives 0.
    int countAbove(int size) {
        int count = 0;
        for (int i = 0; i < map_.gridSizeX; ++i) {
            for (int j = 0; j < map_.gridSizeY; ++j) count += open_(i, j) && take({i, j}) > size;
        }
        return count;
    }

private:
    const WorldMap& map_;
    Layer open_;
};

int count(const Layer& layer, int from, int to) {
    return static_cast<int>(std::count_if(layer.cells().begin(), layer.cells().end(),
                                          [&](int value) { return value >= from && value <= to; }));
}

}  // namespace

std::vector<LayerHash> layerHashes(const WorldMap& map) {
    return {{"continentNumber", hashOf(map.continentNumber)},
            {"landMatrix", hashOf(map.landMatrix)},
            {"waterMatrix", hashOf(map.waterMatrix)},
            {"wegMatrix", hashOf(map.wegMatrix)},
            {"riverMatrix", hashOf(map.riverMatrix)},
            {"railwayMatrix", hashOf(map.railwayMatrix)},
            {"roadGrid", hashOf(map.roadGrid)},
            {"gebied", hashOf(map.gebied)},
            {"region", hashOf(map.region)},
            {"villageRoad", hashOf(map.villageRoad)},
            {"sidewalkMatrix", hashOf(map.sidewalkMatrix)},
            {"cityZoneMatrix", hashOf(map.cityZoneMatrix)},
            {"townZoneMatrix", hashOf(map.townZoneMatrix)},
            {"border", hashOf(map.border)},
            {"tiles", hashOfTiles(map)},
            {"places", hashOfPlaces(map)}};
}

WorldSurvey survey(const WorldMap& map, Cell start) {
    auto isRoad = [&](int i, int j) {
        return (map.wegMatrix(i, j) || map.roadGrid(i, j) || map.villageRoad(i, j)) && !map.waterMatrix(i, j);
    };
    // Leaves out groups of a single cell. A fresh `Groups` is made for each count, as counting
    // uses one up.
    auto countGroups = [&](auto test) { return Groups(map, test).countAbove(1); };
    WorldSurvey result;
    result.landCells = count(map.continentNumber, 0, levelThemes - 1);
    // Relies on the order of the region codes: whatever is not above `town` counts as built-up.
    result.towns = countGroups([&](int i, int j) { return map.region(i, j) <= Region::town; });
    result.cities = countGroups([&](int i, int j) { return map.region(i, j) == Region::city; });
    result.yachtHarbours = countGroups([&](int i, int j) { return map.gebied(i, j) == Area::yachtHarbour; });
    result.industrialHarbours = countGroups([&](int i, int j) { return map.gebied(i, j) == Area::industrialHarbour; });
    result.trainLines = static_cast<int>(map.trainLines.size());
    result.riverCells = count(map.riverMatrix, 1, 1);
    result.villageCells = count(map.villageRoad, 1, 1);
    result.specials = static_cast<int>(std::count_if(map.questionMarks.begin(), map.questionMarks.end(),
                                                     [](const QuestionMark& mark) { return !mark.notInCity; }));
    result.circuitCells = count(map.gebied, Area::finish, Area::lastCircuit);
    result.industryCells = count(map.gebied, Area::industry, Area::industry);
    for (int i = 0; i < map.gridSizeX; ++i) {
        for (int j = 0; j < map.gridSizeY; ++j) result.roadCells += isRoad(i, j);
    }
    // The 1.0 keeps a world without roads from dividing by zero, and a start that is not on a road
    // gives 0. With 900 of 1000 road cells connected to the start the share is 0.9.
    result.reachableRoads = Groups(map, isRoad).take(start) / std::max(1.0, static_cast<double>(result.roadCells));
    result.start = start;
    return result;
}

}  // namespace game
