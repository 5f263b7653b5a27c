#pragma once

#include <vector>

#include "core/game.h"

/// What comes and goes waits in a pool, switched off. None where all are out.
namespace game {

using Pool = std::vector<Ref<SceneObject>>;

SceneObject* firstFree(const Pool& pool);
/// Looks from a random place on, so that all of them get their turn.
SceneObject* anyFree(const Pool& pool, platform::Random& random);
/// Switches off who is farther from the place than so many units.
void takeBack(const Pool& pool, const vec3& place, float beyond);

}  // namespace game
