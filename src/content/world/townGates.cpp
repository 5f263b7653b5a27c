/*
 * Decides for a cell of the map whether a name arch stands there, and supplies its mesh. The
 * function that townGateLook() returns first asks wayOut() for a direction; without one it gives
 * an empty mesh. Otherwise townAt() finds the town, whose number picks a name, and arch() builds
 * the mesh the first time that this name is needed in this direction. Later cells get the stored
 * mesh.
 */
#include "content/world/townGates.h"

#include <map>
#include <string_view>

#include "content/models/parts.h"
#include "content/world/pieceBuilder.h"

namespace content {

using game::Cell;
using game::WorldMap;

namespace {

// A town finds its name by position in this list, so inserting or removing one renames towns.
constexpr std::string_view names[] = {"AXLEBURY",    "GEARWICK", "HUBTON",   "PISTON VALE", "CLUTCHFORD",  "SPARKWELL",
                                      "DRIFTON",     "BRAKELEY", "HONKTON",  "MUFFLETON",   "GASKET BAY",  "FENDERBY",
                                      "VALVETON",    "BUMPERBY", "RIMSTEAD", "CHOKE HILL",  "TREADWICK",   "OILFORD",
                                      "TORQUE CITY", "SKIDDLEY", "WIPERTON", "BONNETBURY",  "TURBO FALLS", "DIPSTICK"};

/// Every town has grown around a point of its island.
int townAt(const WorldMap& map, int i, int j) {
    // Points are numbered through all islands in turn, and the number of the nearest is the
    // town's. Distances stay squared, as only their order counts; at a tie the earlier point wins.
    int number = 0, nearest = 0, best = map.gridSizeX * map.gridSizeX;
    for (const game::Island& island : map.islands)
        for (Cell point : island.points) {
            const int distance = (point.i - i) * (point.i - i) + (point.j - j) * (point.j - j);
            if (distance < best) {
                best = distance;
                nearest = number;
            }
            ++number;
        }
    return nearest;
}

/// The way out of town, on the lane that carries the arch; nowhere on all other cells.
Cell wayOut(const WorldMap& map, int i, int j) {
    // An empty Cell can stand for "none", since no direction below is (0, 0).
    if (map.region(i, j) != game::Region::town || !map.riverMatrix(i, j) || !map.wegMatrix(i, j)) return {};
    for (Cell way : {Cell{1, 0}, Cell{-1, 0}, Cell{0, 1}, Cell{0, -1}}) {
        // The step across the road: (0, 1) for a way along i, (1, 0) for one along j.
        const Cell aside{way.j != 0, way.i != 0};
        // Of two lanes side by side, only the one with road on its +aside and none on its other
        // side passes, so a gate gets one arch and not two.
        const bool isFirstLane = map.wegMatrix(i + aside.i, j + aside.j) && !map.wegMatrix(i - aside.i, j - aside.j);
        // This relies on the order of the Region enum: what comes after town counts as outside.
        const bool leadsOut =
            map.wegMatrix(i + way.i, j + way.j) && map.region(i + way.i, j + way.j) > game::Region::town;
        if (isFirstLane && leadsOut) return way;
    }
    return {};
}

std::shared_ptr<const platform::Mesh> arch(std::string_view name, bool alongI) {
    constexpr float span = 15.4f, clear = 5.4f, board = 1.7f;
    platform::ModelBuilder m;
    // The other lane lies at +z or at +x, and the camera sees what looks towards +x and -z.
    m.place(alongI ? vec3(0, 0, PieceBuilder::half) : vec3(PieceBuilder::half, 0, 0), alongI ? 90 : 180, [&] {
        for (float x : {-span / 2, span / 2}) {
            m.box(concrete, {x, -0.4f, 0}, {0.9f, 1.2f, 0.9f});
            // The post ends at 7.3, just above the board's upper edge at 7.1, where the lamp is
            // set.
            m.box(pole, {x, 0.8f, 0}, {0.4f, clear + board - 0.6f, 0.4f});
            m.ball(lamp, {x, clear + board + 0.1f, 0}, {0.6f, 0.6f, 0.6f}, 7);
        }
        m.box(sign, {0, clear, 0}, {span, board, 0.3f});
        for (float y : {clear - 0.12f, clear + board}) m.box(white, {0, y, 0}, {span + 0.3f, 0.14f, 0.42f});
        // The letters start at 0.17, just before the board's face at 0.15.
        addLetters(m, white, name, {0, clear + 0.28f, 0.17f}, 1.15f, 0, 0.08f);
    });
    // Only the first part's mesh is handed on, so all shapes above have to end up in that one
    // part.
    return m.build().parts.front().mesh;
}

}  // namespace

game::mapCover::Look townGateLook() {
    struct Arches {
        // Keyed by name and axis: the two opposite ways along one axis share a mesh.
        std::map<std::pair<int, bool>, std::shared_ptr<const platform::Mesh>> known;
        std::shared_ptr<const platform::Mesh> none = std::make_shared<platform::Mesh>();
    };
    // The store is held by a shared pointer, so copies of this function use the same one.
    return [arches = std::make_shared<Arches>()](const WorldMap& map, int i, int j) {
        const Cell way = wayOut(map, i, j);
        if (way == Cell{}) return arches->none;
        const int world = map.islands.front().points.front().i;  // another town bears the name in another world
        // Town 20 in a world whose first point has i = 10 gives 30 % 24 = 6, "DRIFTON".
        const int number = (townAt(map, i, j) + world) % static_cast<int>(std::size(names));
        auto& mesh = arches->known[{number, way.i != 0}];
        if (!mesh) mesh = arch(names[number], way.i != 0);
        return mesh;
    };
}

}  // namespace content
