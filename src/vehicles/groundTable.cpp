/*
 * Defines the surfaces' materials and how tyres fare on each, and finds a row by the material's
 * address. A copy with the same name would therefore match none.
 */
#include "vehicles/groundTable.h"

#include <algorithm>
#include <iterator>

namespace game {

namespace ground {
const platform::PhysicMaterial asphalt{"asphalt"}, earth{"earth"}, grass{"grass"}, gravel{"gravel"}, cobbles{"cobbles"},
    sand{"sand"};
}

namespace {

constexpr TireGround grounds[] = {
    {&ground::asphalt, 1, 0, true, {160, 160, 160}},        {&ground::earth, 0.88f, 0.5f, false, {176, 138, 92}},
    {&ground::grass, 0.85f, 0.8f, false, {130, 140, 90}},   {&ground::gravel, 0.82f, 0.6f, false, {170, 165, 155}},
    {&ground::cobbles, 0.95f, 0.2f, true, {150, 150, 150}}, {&ground::sand, 0.75f, 1.5f, false, {232, 209, 154}}};

}  // namespace

const TireGround* groundUnder(const platform::PhysicMaterial* material) {
    const auto* ground = std::ranges::find(grounds, material, &TireGround::material);
    // Null is in no row, so a collider without a material is nothing special.
    return ground == std::end(grounds) ? nullptr : ground;
}

}  // namespace game
