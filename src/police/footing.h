#pragma once

#include <optional>

#include "core/game.h"

namespace game {

/// Where somebody would stand who gets off at a place; none where there is water, a house, a wall or a vehicle.
/// `vehicle` is what he comes from.
std::optional<vec3> footingAt(SceneObject& vehicle, const vec3& place);

}  // namespace game
