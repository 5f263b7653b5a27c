/*
 * Draws small coasts as text, turns each into a WorldMap and asks roadToSea about every drawn
 * cell. The drawing is both input and expected result: digits and the letter o mark the cells that
 * must get an answer. The test writes the answers it gets into a copy of the row and compares the
 * two strings.
 */
#include "world/building/roadToSea.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <string>
#include <vector>

using namespace game;

namespace {

constexpr int inland = 8;  // cells that a row goes on to the left; to the right it goes on up to the edge of the map

/// Land as it is drawn: # road, digits road with a warning, s sand, o sand with the barrier, ~ sea, B bridge, H jetty,
/// . land.
WorldMap mapOf(const std::vector<std::string>& rows) {
    WorldMap map;
    map.allocate(40, 40);
    for (size_t row = 0; row < rows.size(); ++row)
        for (int x = 0; x < map.gridSizeX; ++x) {
            // Columns up to 8 repeat the first character and columns past the drawing repeat the
            // last, so x = 10 shows character 2.
            const char cell = rows[row][std::clamp(x - inland, 0, static_cast<int>(rows[row].size()) - 1)];
            // The top row gets the highest j and the bottom row j = 1.
            const int j = static_cast<int>(rows.size() - row);
            // Sand is water in both matrices, just like sea; only gebied tells them apart.
            const bool isSand = cell == 's' || cell == 'o', isSea = cell == '~' || cell == 'H';
            map.waterMatrix.set(x, j, isSea || isSand);
            map.landMatrix.set(x, j, !isSea && !isSand);
            map.wegMatrix.set(x, j, cell == '#' || cell == 'B' || std::isdigit(cell));
            map.riverMatrix.set(x, j, cell == 'B');
            map.gebied.set(x, j, isSand ? Area::beach : cell == 'H' ? Area::yachtHarbour : Area::none);
        }
    return map;
}

struct Coast {
    const char* name;
    std::vector<std::string> rows;
};

TEST(RoadToSea, IsMarkedOnlyWhereADriverWouldEndInTheWater) {
    const Coast coasts[] = {
        {"a dead end", {"..........~~", "##########~~", "####543210~~", "..........~~"}},
        {"a beach", {".........sss~", "#########sss~", "####54321sso~", ".........sss~"}},
        {"a coast road", {"......##~~", "......##~~", "########~~", "##5432#0~~", "........~~"}},
        {"a bend without its outer cell", {".....##~~", "#####B~~~", "####~~~~~"}},
        {"a jetty", {"..........~~", "##########~~", "##########HH", "..........~~"}},
        {"a bridge", {"..........~~~~....", "##########BBBB####", "##########BBBB####", "..........~~~~...."}},
        {"land beyond", {"..............~~", "##########....~~", "##########....~~", "..............~~"}},
    };
    for (const Coast& coast : coasts) {
        const WorldMap map = mapOf(coast.rows);
        for (size_t row = 0; row < coast.rows.size(); ++row) {
            std::string found = coast.rows[row];
            for (size_t i = 0; i < found.size(); ++i) {
                const auto road =
                    roadToSea(map, inland + static_cast<int>(i), static_cast<int>(coast.rows.size() - row));
                const bool isRoad = std::isdigit(found[i]);
                // The roads that end in water here run to the right, so yaw 0 is the one answer
                // accepted.
                EXPECT_EQ(road ? road->yaw : 0, 0) << coast.name;
                // A wrong answer shows up as a wrong character: a digit or o without an answer
                // becomes #, a # with one becomes a digit, any other cell with one becomes o.
                if (road || isRoad || found[i] == 'o')
                    found[i] = !road ? '#' : isRoad || found[i] == '#' ? static_cast<char>('0' + road->cellsLeft) : 'o';
            }
            EXPECT_EQ(found, coast.rows[row]) << coast.name;
        }
    }
}

}  // namespace
