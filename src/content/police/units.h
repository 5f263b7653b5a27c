#pragma once

#include <string_view>

namespace platform {
class Engine;
class SceneObject;
}  // namespace platform

namespace content {

/// Offers every unit of the police as "police/" + type.
void addPoliceUnits(platform::Engine& engine);

/// Gives a vehicle the looks, the solid body and the lights of a police car.
platform::SceneObject& addUnitModel(platform::SceneObject& vehicle, std::string_view type);

}  // namespace content
