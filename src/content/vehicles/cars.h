#pragma once

#include <string>

namespace platform {
class Engine;
class SceneObject;
}  // namespace platform
namespace game {
class healthManager;
}

namespace content {

/// Offers whole vehicles: "cars/player" (the one that the player selected), "cars/extraTraffic" (any car of the
/// collection, driving by itself) and the traffic of every level theme.
void addCars(platform::Engine& engine);

/// What everything on wheels has, whoever drives it; the type gives its handling and its song.
game::healthManager& addChassis(platform::SceneObject& root, const std::string& type, float mass);

}  // namespace content
