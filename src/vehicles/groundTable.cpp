#include "vehicles/groundTable.h"

#include <algorithm>
#include <array>
#include <vector>

#include "world/building/ColorHolder.h"

namespace game {

namespace ground {
const platform::PhysicMaterial asphalt{"asphalt"}, earth{"earth"}, grass{"grass"}, gravel{"gravel"}, cobbles{"cobbles"},
    sand{"sand"};
}

namespace {

constexpr TireGround onAsphalt{&ground::asphalt, 1, 0, true, {160, 160, 160}};
constexpr TireGround onEarth{&ground::earth, 0.88f, 0.5f, false, {176, 138, 92}};
constexpr TireGround onGrass{&ground::grass, 0.85f, 0.8f, false, {130, 140, 90}};
constexpr TireGround onGravel{&ground::gravel, 0.82f, 0.6f, false, {170, 165, 155}};
constexpr TireGround onCobbles{&ground::cobbles, 0.95f, 0.2f, true, {150, 150, 150}};
constexpr TireGround onSand{&ground::sand, 0.75f, 1.5f, false, {232, 209, 154}};

// One table for each level theme; the places of grass, gravel and beach are fixed by the look-up below.
const std::array<std::vector<TireGround>, 6> tables = {{
    {onAsphalt, onEarth, onGrass, onGravel, onCobbles, onSand},
    {onAsphalt, onEarth, onGravel, onGrass, onCobbles, onSand},
    {onAsphalt, onEarth, onGrass, onGravel, onCobbles, onSand},
    {onAsphalt, onEarth, onGrass, onGravel, onCobbles, onSand},
    {onAsphalt, onEarth, onGrass, onGravel, onCobbles, onSand},
    {onAsphalt, onEarth, onGrass, onGravel, onCobbles, onSand},
}};

}  // namespace

const TireGround* groundUnder(const platform::PhysicMaterial* material, const ColorHolder& marker) {
    if (marker.isBeach) return &tables[0][5];
    if (marker.isGrass) return &tables[2][2];
    if (marker.isGravel && marker.activeLevel == 1) return &tables[1][2];
    for (const TireGround& entry : tables[static_cast<size_t>(std::clamp(marker.activeLevel, 0, 5))])
        if (entry.material == material) return &entry;
    return nullptr;
}

}  // namespace game
