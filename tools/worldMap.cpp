/// Saves the picture of a seed's world, or tells what is in the worlds of many seeds.

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <map>
#include <string>
#include <utility>

#include "platform/image/png.h"
#include "world/generation/startPosition.h"
#include "world/generation/terrainPicture.h"
#include "world/generation/tilePicker.h"
#include "world/generation/worldGenerator.h"
#include "world/generation/worldSurvey.h"

using namespace game;

namespace {

// Keeps the random source and the log beside the map, as findStart and pickTile go on drawing from
// the same source after generation.
struct World {
    platform::Random random;
    platform::Log log;
    WorldMap map;

    World(int seed, int islands) {
        WorldSettings settings;
        settings.uniqueLevelNumber = seed;
        // Zero islands leaves the number to the seed; any other value is handed on as it is.
        settings.useRandomContinentAmount = islands == 0;
        settings.continents = islands;
        map = WorldGenerator(settings, random, log).generate();
    }
};

int savePicture(int seed, int islands, const char* path) {
    auto start = std::chrono::steady_clock::now();
    // The map is taken out of a temporary World, whose random source and log end with this line.
    // The time covers the generation, not the hashes or the picture.
    WorldMap map = World(seed, islands).map;
    std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
    std::printf("%.2f seconds\n", seconds.count());
    for (const LayerHash& layer : layerHashes(map)) std::printf("%-16s %016llx\n", layer.name, layer.hash);

    platform::Image picture = paintMap(map, {}, 0);
    // Rows are swapped in pairs from the outside in, which is why the loop stops halfway. Of 5
    // rows, 0 changes with 4 and 1 with 3, while row 2 stays.
    for (int y = 0; y < picture.height / 2; ++y) {  // north up
        std::swap_ranges(&picture.at(0, y), &picture.at(0, y) + picture.width, &picture.at(0, picture.height - 1 - y));
    }
    if (platform::writePng(path, picture)) return 0;
    std::fprintf(stderr, "cannot write %s\n", path);
    return 1;
}

int listWorlds(int first, int count, int islands) {
    std::printf(
        "   seed    land towns cities yachts quays trains rivers villages specials circuit industry  roads "
        "reachable start\n");
    for (int seed = first; seed < first + count; ++seed) {
        // A fresh World for each seed, so that a row does not depend on the random draws of the
        // rows before it.
        World world(seed, islands);
        WorldSurvey s = survey(world.map, findStart(world.map, {}, world.random, world.log));
        std::printf("%7d %7d %5d %6d %6d %5d %6d %6d %8d %8d %7d %8d %6d %8.1f%% %d,%d\n", seed, s.landCells, s.towns,
                    s.cities, s.yachtHarbours, s.industrialHarbours, s.trainLines, s.riverCells, s.villageCells,
                    s.specials, s.circuitCells, s.industryCells, s.roadCells, 100 * s.reachableRoads, s.start.i,
                    s.start.j);
    }
    return 0;
}

/// Which pieces the world is laid with, how often, and where one of them lies.
int listTiles(int seed, int islands) {
    // Indexed with the region number of a cell, so the order must match those numbers and they
    // must lie between 0 and 3.
    constexpr const char* regions[] = {"city", "town", "inner countryside", "outer countryside"};
    struct Use {
        int count = 0;
        Cell example;
    };
    World world(seed, islands);
    std::map<std::pair<int, std::string>, Use> uses;
    for (int i = 0; i < world.map.gridSizeX; ++i) {
        for (int j = 0; j < world.map.gridSizeY; ++j) {
            Tile tile = pickTile(world.map, i, j, {}, world.random);
            if (tile.name == "ocean") continue;
            // Cells for which no piece was found are gathered under "(none)" in their region, so
            // gaps show up in the list as well.
            Use& use = uses[{world.map.region(i, j), tile.source == Tile::none ? "(none)" : tile.name}];
            // The first use is kept as the example, and later ones replace it with a chance that
            // falls as the count grows, so it need not lie near the corner where the loop starts.
            // The draws share their source with pickTile, so one more or less here can change the
            // pieces picked afterwards.
            if (++use.count == 1 || world.random.range(0, use.count) == 0) use.example = {i, j};
        }
    }
    // The map is ordered by its key, so the lines come by region and then by name.
    for (const auto& [key, use] : uses) {
        std::printf("%-18s %-26s %8d  %d,%d\n", regions[key.first], key.second.c_str(), use.count, use.example.i,
                    use.example.j);
    }
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    int islands = 0;  // as many as the seed has
    if (count > 2 && !std::strcmp(arguments[1], "--islands")) {
        islands = std::atoi(arguments[2]);
        // Drops the option and its number, so the checks below see the same places either way.
        // "--islands 3 7 a.png" goes from a count of 5 to 3, with "7" as arguments[1].
        count -= 2;
        arguments += 2;
    }
    if (count == 4 && !std::strcmp(arguments[1], "--list")) {
        return listWorlds(std::atoi(arguments[2]), std::atoi(arguments[3]), islands);
    }
    // Has to come before the picture, which also takes a count of 3 and would read "--tiles" as
    // seed 0.
    if (count == 3 && !std::strcmp(arguments[1], "--tiles")) return listTiles(std::atoi(arguments[2]), islands);
    if (count == 3) return savePicture(std::atoi(arguments[1]), islands, arguments[2]);
    std::fprintf(stderr,
                 "worldMap [--islands N] SEED FILE.png      saves the map, tells the time and a hash of every layer\n"
                 "worldMap [--islands N] --list SEED COUNT  counts what the worlds from this seed on hold\n"
                 "worldMap [--islands N] --tiles SEED       lists the pieces that the world is laid with\n");
    return 2;
}
