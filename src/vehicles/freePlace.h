#pragma once

#include "core/game.h"

namespace game {

/// Whether nothing stands where a car of usual length would. `ahead` is the way its nose points.
bool isFreeForCar(const Engine& engine, const vec3& place, const vec3& ahead);

}  // namespace game
