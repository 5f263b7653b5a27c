/*
 * Holds the driving and sound presets and the paint list, and combines the presets with a row's
 * own numbers into full vehicle stats. A row names only an engine kind and a manner; its
 * constructor looks both up and copies their values into the stats. vehicleRows picks the list for
 * a rarity, and vehicleTable gathers the stats of all lists for the rules. The table and the
 * paints are built on first use and then shared.
 */
#include "vehicles/vehicleTable.h"

#include <algorithm>
#include <cmath>

#include "content/vehicles/vehicleRow.h"

namespace content {

namespace {

struct EngineSound {
    int gears;
    float pitch;
    int rpm, rpmRatio;
    float volume;
};

// In the order of `EngineKind`, which is the index: electricEngine is 8 and finds the single gear
// and 12000 rpm of the ninth entry. A new kind needs its entry at the same place. Being constexpr,
// the list is ready before the global rows are constructed from it.
constexpr EngineSound engineSounds[] = {
    {5, 1.6f, 6500, 16, 1},     {4, 1.5f, 6000, 14, 1.2f},  {6, 1.9f, 8500, 18, 1},    {6, 1.3f, 3500, 10, 1.1f},
    {4, 1.3f, 3200, 10, 1},     {3, 1.4f, 3800, 12, 1},     {3, 1.8f, 9000, 22, 0.9f}, {5, 1.7f, 8000, 18, 1},
    {1, 2.0f, 12000, 24, 0.8f}, {7, 2.2f, 12000, 20, 1.1f}, {4, 1.2f, 2800, 9, 1.2f},  {1, 1.8f, 9000, 18, 0.9f},
};

/// By `Manner`, named like the fields that they fill.
struct Driving {
    float driveSlip, cornerBraking, stopping, softness, steadiness, offRoad;
};

// The order must follow `Manner`, since the constructor uses the enum's value as the index.
constexpr Driving manners[] = {
    {4, 1, 15, 1, 1, 0},               // family
    {4, 0.7f, 11, 0.8f, 1, 0},         // nimble
    {6, 0.6f, 14, 0.6f, 0.9f, 0},      // sports
    {5, 0.4f, 14, 0.4f, 1, 0},         // racing
    {12, 0.9f, 18, 1.2f, 0.65f, 0},    // muscle
    {5, 1.2f, 17, 2.2f, 0.8f, 0},      // cruiser
    {6, 0.8f, 15, 1.7f, 0.8f, 0.9f},   // scrambler
    {3, 1.1f, 17, 1.6f, 1, 0.2f},      // hauler
    {2, 1.2f, 18, 1.8f, 1, 0},         // coach
    {2, 0.8f, 9, 1.2f, 1, 1},          // tractor
    {5, 1, 18, 1.3f, 1, 0.6f},         // glider
    {8, 0.6f, 14, 1.5f, 0.55f, 0.3f},  // skittish
};

}  // namespace

VehicleRow::VehicleRow(const char* name, const char* type, platform::Model (*draw)(), int paint, EngineKind engine,
                       Manner manner, float maxSpeed, float motorPower, float handling, int health, int mass,
                       unsigned abilities, SlotColours police)
    : draw(draw), police(std::move(police)) {
    const EngineSound& sound = engineSounds[engine];
    const Driving& driving = manners[manner];
    // Copies the presets, so later changes to one vehicle's stats cannot reach others with the
    // same engine or manner.
    stats = {.name = name,
             .type = type,
             .motorPower = motorPower,
             .maxSpeed = maxSpeed,
             .handling = handling,
             .driveSlip = driving.driveSlip,
             .cornerBraking = driving.cornerBraking,
             .stopping = driving.stopping,
             .softness = driving.softness,
             .steadiness = driving.steadiness,
             .offRoad = driving.offRoad,
             .health = health,
             .mass = mass,
             .paint = paint,
             .abilities = abilities,
             .engine = engine,
             .gears = sound.gears,
             .pitch = sound.pitch,
             .rpm = sound.rpm,
             .rpmRatio = sound.rpmRatio,
             .volume = sound.volume};
}

const std::vector<VehicleRow>& vehicleRows(int rarity) {
    const std::vector<VehicleRow>* rows[] = {&commonVehicles, &rareVehicles, &epicVehicles, &legendaryVehicles,
                                             &mysteryVehicles};
    // A rarity out of range falls to the nearest list: -1 gives the common vehicles, 7 the mystery
    // ones.
    return *rows[std::clamp(rarity, 0, 4)];
}

// Keeps the order of the rows, so rarity and number mean the same vehicle here as in vehicleRows.
// It copies the stats once, so the row lists must be initialised before the first call.
const game::VehicleTable& vehicleTable() {
    static const auto table = [] {
        game::VehicleTable table;
        for (int rarity = 0; rarity < game::keys::rarities; ++rarity)
            for (const VehicleRow& row : vehicleRows(rarity)) table[rarity].push_back(row.stats);
        return table;
    }();
    return table;
}

const game::Paints& paintColours() {
    static const auto colours = [] {
        // One short of `hues`: silver has no entry and must not be looked up here. It takes 210
        // degrees and a very weak colour instead.
        constexpr float degrees[hues - 1] = {6, 24, 40, 52, 82, 130, 168, 198, 218, 262, 300, 338};
        constexpr float lightness[shades] = {0.2f, 0.32f, 0.43f, 0.54f, 0.62f, 0.71f, 0.81f, 0.9f};
        game::Paints colours;
        // Shades outside, hues inside, as paintIndex counts: sky in full is 3 * 13 + 7 = 46.
        for (float light : lightness)
            for (int hue = 0; hue < hues; ++hue) {
                float colourful = hue == silver ? 0.03f : 0.62f * std::min(light, 1 - light);
                auto channel = [&](float shift) {
                    float at = std::fmod(shift + (hue == silver ? 210 : degrees[hue]) / 30, 12.0f);
                    // The usual conversion from hue, saturation and lightness, with offsets 0, 8
                    // and 4 for red, green and blue. Scarlet in full has light 0.54 and colourful
                    // 0.285; for red `at` is 0.2, the inner term stops at -1, and the value is
                    // 0.825, or 210. Green comes to 80 and blue to 65.
                    float value = light - colourful * std::max(-1.0f, std::min({at - 3, 9 - at, 1.0f}));
                    return static_cast<uint8_t>(std::lround(255 * std::clamp(value, 0.0f, 1.0f)));
                };
                colours.push_back({channel(0), channel(8), channel(4), 255});
            }
        return colours;
    }();
    return colours;
}

}  // namespace content
