#pragma once

#include "core/game.h"

namespace game {

/// How a gun on a mount turns towards a place: freely around, but only a little up and down.
quat aimGun(const vec3& muzzle, const vec3& at, float mostPitch = 10);

}  // namespace game
