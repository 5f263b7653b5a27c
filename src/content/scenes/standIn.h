#pragma once

#include "core/gameManager.h"

namespace content {

/// A few streets and a car, as long as the world and the garage are not there.
void addStandInWorld(platform::Scene& scene, game::gameManager& manager);

}  // namespace content
