/*
 * Holds the layouts of the city specials as letter drawings, each with a table that says what a
 * letter stands for. plannedPiece reads a layout when a special is laid, and generateSpecialAt
 * stores just the area code of each piece in the map. specialPieceAt goes the other way: from that
 * code and the cell's coordinates it finds the piece again, with its name, rotation and vehicle.
 * Both hand out entries of these constant tables, which last as long as the program.
 */
#include "world/generation/specialPlans.h"

#include <algorithm>
#include <array>
#include <span>

namespace game {

namespace {

using Plan = std::array<std::string_view, specialSize>;  // a row along i, its letters along j

constexpr Plan zombiePlan = {
    "............",  //
    "............",  //
    "............",  //
    "............",  //
    "............",  //
    ".....Z......",  //
    "............",  //
    "............",  //
    "............",  //
    "............",  //
    "............",  //
    "............",
};
constexpr SpecialPiece zombiePieces[] = {
    {'.', Area::zombies},
    {'Z', Area::zombies, "zombieBuilding", 0, 1, "zombieCar", 0, 6},
};

// The walls run along rows and columns 2 and 9, with a door of two leaves halfway along each side.
// The runway takes rows 4 and 5, and each piece in row 5 is the mirror image of the one in row 4.
constexpr Plan armyPlan = {
    "..|......|..",  //
    "..|......|..",  //
    "--o--<>--o--",  //
    "..|.tBbhF|..",  //
    "==|(====)|==",  //
    "~~^[~~~~]^~~",  //
    "..v....HHv..",  //
    "..|w...Cc|..",  //
    "..|wTT+Ss|..",  //
    "--o--<>--o--",  //
    "..|......|..",  //
    "..|......|..",
};
// Letters that differ in rotation or mirroring share an area code, as the four door letters do
// with 64. The code alone therefore doesn't tell the piece; its place in the plan does.
constexpr SpecialPiece armyPieces[] = {
    {'.', Area::plainGround},       {'o', 51, "armyWatchTower", 180},
    {'-', 52, "armyWall"},          {'|', 52, "armyWall", 180},
    {'<', 64, "armyDoor", 90, -1},  {'>', 64, "armyDoor"},
    {'^', 64, "armyDoor", 180, -1}, {'v', 64, "armyDoor", 180},
    {'(', 53, "runWayEnd", 0},  // the runway is two cells wide
    {'=', 53, "runWay", 0},         {')', 53, "runWayEnd", 180, -1},
    {'[', 53, "runWayEnd", 0, -1},  {'~', 53, "runWay", 0, -1},
    {']', 53, "runWayEnd", 180},    {'C', 54, "basketBall", 0},
    {'c', 54, "basketBall", 180},   {'S', 55, "footBall", 0},
    {'s', 55, "footBall", 180},     {'H', 56, "armyHutje"},
    {'+', 57, "armyHospital"},      {'T', 58, "tankGarage", 90, 1, "tank", 90},
    {'w', 59, "armyWeapons"},       {'F', 60, "armyFabriek", 0},
    {'h', 61, "armyHeliPlatform"},  {'B', 62, "army2Part", 0},
    {'b', 62, "army2Part", 180},    {'t', 63, "armyAirTower", 180},
};

constexpr Plan airportPlan = {
    "............",  //
    "............",  //
    "....X--bBL..",  //
    "....e....|..",  //
    "..HHr==REX..",  //
    "..HH!ll!t...",  //
    "..TTTssTP...",  //
    "..SSSSSSS...",  //
    "............",  //
    "..*.*.*.*...",  //
    "............",  //
    "............",
};
// S, s and P share code 82: s is S mirrored, for the other half of the runway, and P is s with a
// plane on it.
constexpr SpecialPiece airportPieces[] = {
    {'.', Area::plainGround},
    {'-', 71, "airportGang"},
    {'|', 71, "airportGang", 0},
    {'L', 72, "airportGangCorner", 0},
    {'X', 73, "airportGangX"},
    {'B', 74, "airportBuilding", 0},
    {'b', 74, "airportBuilding", 180},
    {'e', 75, "airportGangEntrance"},
    {'E', 75, "airportGangEntrance", 180},
    {'H', 76, "airportHangar", 0},
    {'r', 77, "airportRoadCorner", 0},
    {'R', 77, "airportRoadCorner"},
    {'=', 78, "airportRoad", 0},
    {'!', 78, "airportRoad"},
    {'l', 79, "airportLightsDown"},
    {'t', 80, "airportTower"},
    {'S', 82, "airportRunway", 0},
    {'s', 82, "airportRunway", 0, -1},
    {'P', 82, "airportRunway", 0, -1, "smallPlane", 180},
    {'*', 83, "airportLights", 0},
    {'T', 84, "airportRoadT"},
};

constexpr Plan amusementPlan = {
    "..|......|..",  //
    "..|......|..",  //
    "--o--<>--o--",  //
    "..|.i..iW|..",  //
    "..|i....i|..",  //
    "..^....C.^..",  //
    "..v......v..",  //
    "..|i....i|..",  //
    "..|.i..i.|..",  //
    "--o--<>--o--",  //
    "..|......|..",  //
    "..|......|..",
};
constexpr SpecialPiece amusementPieces[] = {
    {'.', Area::firstAmusementPark},
    {'o', 87, "entWallCorner", 180},
    {'<', 88, "entDoor", 90, -1},
    {'>', 88, "entDoor"},
    {'^', 88, "entDoor", 180, -1},
    {'v', 88, "entDoor", 180},
    {'-', 89, "entWall"},
    {'|', 89, "entWall", 180},
    {'i', 90, "entItem"},
    {'W', 91, "ferrisWheel"},
    {'C', Area::clownCar, "clownCarPlatform", 0, 1, "clownCar", 0},
};

// generateSpecialAt puts the escape car at row 8, column 5, so a building drawn there would share
// its cell.
constexpr Plan bankPlan = {
    "............",  //
    "............",  //
    "............",  //
    "............",  //
    "....P.......",  //
    "......B.....",  //
    "............",  //
    "............",  //
    "............",  //
    "............",  //
    "............",  //
    "............",
};
constexpr SpecialPiece bankPieces[] = {
    {'.', Area::bankGround},
    {'P', Area::bankCop, "fill", 90, 1, "sportCop", 90},
    {'B', Area::bankBuilding, "bank"},
};

struct PlannedSpecial {
    const Plan& plan;
    std::span<const SpecialPiece> pieces;
};

/// In the order of Special::Kind, from 1.
constexpr PlannedSpecial specials[] = {
    {zombiePlan, zombiePieces},       {armyPlan, armyPieces}, {airportPlan, airportPieces},
    {amusementPlan, amusementPieces}, {bankPlan, bankPieces},
};

// Every letter of a plan needs an entry in its table, because the result of the search is
// dereferenced untested.
const SpecialPiece& pieceOf(const PlannedSpecial& special, int row, int column) {
    return *std::ranges::find(special.pieces, special.plan[row].at(column), &SpecialPiece::letter);
}

}  // namespace

// The kind counts from 1; Special::none would index before the first special.
const SpecialPiece& plannedPiece(int kind, int row, int column) {
    return pieceOf(specials[kind - 1], row, column);
}

const SpecialPiece* specialPieceAt(int area, int i, int j) {
    // Gives back the rows and columns of generateSpecialAt if that was called with f and h at 1
    // modulo 12. Coordinate 25 gives (25 + 11) % 12 = 0, the first row, and 24 gives 11, the last.
    constexpr int lowest = 1;  // of a city's blocks, which lie side by side
    const int row = (i + specialSize - lowest) % specialSize, column = (j + specialSize - lowest) % specialSize;
    // The first plan that has this code at this place wins, so specials must not share codes.
    // plainGround is the exception: the army base may answer for the airport, which holds as long
    // as their '.' entries are alike.
    for (const PlannedSpecial& special : specials)
        if (const SpecialPiece& piece = pieceOf(special, row, column); piece.area == area) return &piece;
    return nullptr;
}

}  // namespace game
