#pragma once

#include <string_view>

namespace platform {
class Engine;
class SceneObject;
}  // namespace platform

namespace content {

/// Offers what the player can fly: "aircraft/heli", "aircraft/apache" and the plane of the airport, all of them parked.
void addAircraft(platform::Engine& engine);

/// Makes the rotors and propellers of a model turn, with their sound. They hang below the root.
void addRotors(platform::SceneObject& root, std::string_view sound);

/// Wheels or skids stand so far below the origin of an aircraft.
inline constexpr float aircraftStands = 1.397f;

}  // namespace content
