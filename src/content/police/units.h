#pragma once

#include <cstdint>
#include <string_view>

namespace platform {
class Engine;
class Light;
class SceneObject;
}  // namespace platform

namespace content {

/// Offers every unit of the police as "police/" + type.
void addPoliceUnits(platform::Engine& engine);

/// Gives a vehicle the looks, the solid body and the lights of a police car.
platform::SceneObject& addUnitModel(platform::SceneObject& vehicle, std::string_view type);

/// Lets a lamp of a siren (0xRRGGBB) shine on the street, that many units beside it.
platform::Light& addSirenLight(platform::SceneObject& lamp, uint32_t colour, float side);

}  // namespace content
