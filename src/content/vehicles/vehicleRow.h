#pragma once

#include <vector>

#include "content/models/palette.h"
#include "platform/render/model.h"
#include "vehicles/vehicleTable.h"

namespace content {

using namespace game::talents;

/// Columns of the paint list, and its rows from dark to light.
enum Hue { scarlet, tangerine, amber, lemon, lime, leafGreen, teal, sky, royal, violet, magenta, rose, silver, hues };
enum Shade { night, deep, rich, full, clear, soft, pastel, milk, shades };
constexpr int paintIndex(Hue hue, Shade shade = full) {
    return int(shade) * int(hues) + int(hue);
}

/// Places in the list of engine sounds.
enum EngineKind {
    familyEngine,
    muscleEngine,
    sportsEngine,
    lorryEngine,
    busEngine,
    oldEngine,
    kartEngine,
    motorbikeEngine,
    electricEngine,
    raceEngine,
    tankEngine,
    hoverEngine
};

/// How a vehicle goes about its driving, whatever its speed and strength: what a player feels in the first corner.
enum Manner {
    family,     ///< does all of it well enough
    nimble,     ///< small and light: turns and stops at once
    sports,     ///< flat, quick, and glad to slide a little
    racing,     ///< sticks to the road
    muscle,     ///< its tail comes round with the throttle
    cruiser,    ///< a sofa on soft springs: leans, nods and floats
    scrambler,  ///< bounces across fields as if they were roads
    hauler,     ///< slow to turn, hard to stop by others
    coach,      ///< asks to be planned ahead, and clears its way
    tractor,    ///< pulls from the first moment, turns on the spot, minds no ground
    glider,     ///< barely touches the ground
    skittish,   ///< was never meant for roads
};

/// A vehicle of the collection with the function that draws it.
struct VehicleRow {
    /// Speed in units/s, drive force / 12500, handling, health, mass in kg.
    VehicleRow(const char* name, const char* type, platform::Model (*draw)(), int paint, EngineKind engine,
               Manner manner, float maxSpeed, float motorPower, float handling, int health, int mass,
               unsigned abilities = 0, SlotColours police = {});

    game::VehicleStats stats;
    platform::Model (*draw)();
    SlotColours police;  ///< what the police of a match make of a mystery vehicle, whose painted parts are few
};

extern const std::vector<VehicleRow> commonVehicles, rareVehicles, epicVehicles, legendaryVehicles, mysteryVehicles;

/// By rarity, 0 common .. 4 mystery.
const std::vector<VehicleRow>& vehicleRows(int rarity);

// What the rules know of them.
const game::VehicleTable& vehicleTable();
const game::Paints& paintColours();

}  // namespace content
