#pragma once

#include "platform/render/material.h"
#include "platform/render/model.h"

namespace platform {
class Engine;
}

namespace content {

/// The model of a vehicle of the collection, drawn once and then shared. Rarity 0 common .. 4 mystery.
const platform::Model& vehicleModel(int rarity, int number);

/// Its colours as it leaves the factory.
std::shared_ptr<platform::Texture> vehiclePalette(int rarity, int number);

/// Offers every vehicle of the collection as "vehicles/" + rarity word + number, counted from 1.
void addVehicleModels(platform::Engine& engine);

}  // namespace content
