#pragma once

#include <string>

#include "content/models/palette.h"
#include "platform/render/model.h"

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

/// The same for what drives in the streets by itself. `engine` is its sound.
game::healthManager& addTrafficChassis(platform::SceneObject& root, const std::string& type, int mass, int health,
                                       int engine);
void wearInTraffic(platform::SceneObject& root, platform::SceneObject& model);
/// A model of its own, for what nobody can win.
void wearInTraffic(platform::SceneObject& root, const std::string& name, platform::Model (*draw)(),
                   const SlotColours& colours);

}  // namespace content
