#pragma once

#include <vector>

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

/// A vehicle of the collection with the function that draws it.
struct VehicleRow {
    /// Speed in units/s, drive force / 12500, handling, health, mass in kg.
    VehicleRow(const char* name, const char* type, platform::Model (*draw)(), int paint, EngineKind engine,
               float maxSpeed, float motorPower, float handling, int health, int mass, unsigned abilities = 0);

    game::VehicleStats stats;
    platform::Model (*draw)();
};

extern const std::vector<VehicleRow> commonVehicles, rareVehicles, epicVehicles, legendaryVehicles, mysteryVehicles;

/// By rarity, 0 common .. 4 mystery.
const std::vector<VehicleRow>& vehicleRows(int rarity);

// What the rules know of them.
const game::VehicleTable& vehicleTable();
const game::Paints& paintColours();

}  // namespace content
