#include "content/police/policeTables.h"

namespace content {

using game::PoliceUnit;

// The player's own cars run at 16 to 30 units/s. Thousands of trial chases gave the values for driving: weaker police
// are shaken off at the first corner, stronger or heavier ones end a good driver's run too soon. Boats all have the
// same engines: the lighter they are, the faster. The player's run at 20.
const game::PoliceUnits& policeUnits() {
    using enum PoliceUnit::Kind;
    // clang-format off
    static const game::PoliceUnits units = {{
        // type             force     kind        1 .. 10 stars  online: left to players
        //                                                       |    spare crew health score  mass height shot  power, speed, grip, bias, most, beside him; drag
        {"policeCar",       "police", car,        {"2200000000"}, false,   2,   1,   900,   50,   750,     1,   0, {10000, 23.5f, 1.5f, 0.65f, 0.8f, 0}},
        {"policeSUV",       "police", car,        {"0300000000"}, false,   1,   1,  1100,   60,   850,     1,   0, {6000, 16, 1.2f, 0.5f, 0.7f, 0}},
        {"policeBoat",      "police", boat,       {"1233000000"}, false,   1,   0,  1000,   60,  1200,     0},
        {"policeHeli",      "police", helicopter, {"0100000000"}, true,    1,   0,  1000,  200,  2000,     9},
        {"roadBlockPolice", "police", roadBlock,  {"0100000000"}, true},
        {"swatSUV",         "swat",   car,        {"0033000000"}, false,   1,   1,  1400,   80,   950,     1,   0, {10000, 21, 1.4f, 0.65f, 0.8f, 0}},
        {"swatBus",         "swat",   car,        {"0012200000"}, false,   1,   1,  2200,  100,  1400,     1,   0, {16000, 21, 1.5f, 0.6f, 0.8f, 0}},
        {"swatHeli",        "swat",   helicopter, {"0011100000"}, true,    1,   4,  1300,  200,  2000,     9,   0, {}, 1.5f},
        {"roadBlockSwat",   "swat",   roadBlock,  {"0011100000"}, true},
        {"tliCar",          "tli",    car,        {"0000340000"}, false,   1,   1,  1500,  100,   700,     1,   0, {10500, 24, 1.5f, 0.65f, 0.8f, 0}},
        {"tliBus",          "tli",    car,        {"0000021000"}, false,   1,   1,  2600,  120,  1600,     1,   0, {21000, 23, 1.5f, 0.7f, 0.9f, 0}},
        {"tliBoat",         "tli",    boat,       {"0000222000"}, false,   1,   0,  1500,  100,  1000,     0},
        {"tliHeli",         "tli",    helicopter, {"0000010000"}, true,    1,   4,  1500,  200,  2000,     9,   0, {}, 1.5f},
        {"roadBlockTli",    "tli",    roadBlock,  {"0000011000"}, true},
        {"armyJeep",        "army",   car,        {"0000002332"}, false,   1,   1,  1800,  120,  1200,     1,   0, {20000, 28, 1.7f, 0.85f, 0.9f, 25000}},
        {"armyJeepOpen",    "army",   car,        {"0000001220"}, false,   1,   1,  1800,  120,  1200,     1,  50, {20000, 28, 1.7f, 0.85f, 0.9f, 25000}},
        {"tank",            "army",   car,        {"0000000134"}, false,   1,   1,  5000,  200,  3600,     1, 200, {28000, 13, 1.9f, 0.85f, 0.9f, 62000}},
        {"apache",          "army",   helicopter, {"0000000110"}, true,    1,   0,  2000,  200,  2000,    13, 500},
        {"armyBoat",        "army",   boat,       {"0000001355"}, false,   1,   0,  2000,  120,  1000,     0,  50},
        {"armyBomber",      "army",   bomber,     {"0000000010"}, false,   1,   0,  2000,  200,  4000,    17},
        {"armyCarier",      "army",   helicopter, {"0000001110"}, false,   1,   4,  2500,  200,  2000,     9},
        {"roadBlockArmy",   "army",   roadBlock,  {"0000000110"}, true},
        {"alienUfo",        "alien",  saucer,     {"0000000004"}, false,   1,   0,  1500,  200,  2000,    17, 500},
        {"alienMothership", "alien",  helicopter, {"0000000001"}, false,   0,   4,  4000,  200,  2000,     9},
    }};
    // clang-format on
    return units;
}

// Enough of each kind that crews can get out instead of pushing the player about, and that one of them may arrest him.
// They fire slowly, or who stands still would be shot to pieces before that.
const game::Officers& officers() {
    static const game::Officers kinds = {{
        {.type = "police", .amount = 3, .shootPistol = true, .fireRate = 3},
        {.type = "swat", .amount = 4, .extraFrom = 3, .extraUntil = 4, .fireRate = 3},
        {.type = "tli", .amount = 3, .extraFrom = 5, .extraUntil = 7, .fireRate = 3},
        {.type = "army", .amount = 2, .extraFrom = 8, .extraUntil = 9, .fireRate = 2},
        {.type = "alien", .amount = 2, .extraFrom = 10, .extraUntil = 10, .fireRate = 2},
        {.type = "rocketMan", .amount = 3, .wanted = {"0011122233"}, .damage = 50},
    }};
    return kinds;
}

}  // namespace content
